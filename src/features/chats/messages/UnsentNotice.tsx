import { StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import { AppColors } from '@/components/ui/theme';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { t } from '@/i18n';
import { retryMessage } from '../actions/outbox';
import { discardMessage, findEntry } from '../actions/outboxEntries';

/** Under a message of the outbox, once a try has failed. */
export function UnsentNotice({ localId }: { localId: string }) {
  const dispatch = useAppDispatch();
  const failed = useAppSelector((state) => !!findEntry(state, localId)?.failure);
  return (
    failed && (
      <NotSent retry={() => dispatch(retryMessage(localId))} discard={() => dispatch(discardMessage(localId))} />
    )
  );
}

/** `what` names something that has no bubble to stand under. */
export function NotSent({ what, retry, discard }: { what?: string; retry: () => void; discard: () => void }) {
  const looks = { type: 'clear', style: styles.button, titleStyle: styles.title } as const;
  return (
    <View style={styles.line}>
      <Text role="alert" style={styles.text}>
        {what && `${what}: `}
        {t('MVL_no_enviado')}
      </Text>
      <Button {...looks} title={t('MVL_volver_a_intentar')} onPress={retry} />
      <Button {...looks} title={t('MSG_eliminar')} color={AppColors.buttonCancel} onPress={discard} />
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end', paddingHorizontal: 6 },
  text: { flexShrink: 1, marginRight: 4, fontSize: 13, fontWeight: '500', color: AppColors.buttonRed },
  button: { paddingHorizontal: 8 },
  title: { fontSize: 13 },
});
