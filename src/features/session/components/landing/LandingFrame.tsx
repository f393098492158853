/*
 * Lays out a landing form: the caller's fields and then its consents in a scrolling column, with
 * cancel and accept in the footer. It holds no state, so the caller decides when the form is ready
 * and when it is busy.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { FormScroll } from '@/components/ui/form/FormScroll';
import { Loading } from '@/components/ui/Loading';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { AppStyles } from '@/components/ui/theme';
import { goBack } from '@/core/navigation/navigation';
import { t } from '@/i18n';

type Props = { ready: boolean; busy: boolean; onConfirm: () => void; consents: ReactNode; children: ReactNode };

/**
 * Accept needs `ready` and is blocked while `busy`, which keeps a second press from sending the
 * form twice. Cancel is not disabled meanwhile and goes back.
 */
export function LandingFrame({ ready, busy, onConfirm, consents, children }: Props) {
  return (
    <View style={AppStyles.container}>
      <FormScroll contentContainerStyle={styles.column}>
        {children}
        <View style={styles.consents}>{consents}</View>
      </FormScroll>
      <FooterScreen
        cancelBtnText={t('MSG_cancelar')}
        cancelBtnAction={goBack}
        confirmBtnText={t('MSG_aceptar')}
        confirmBtnAction={onConfirm}
        confirmBtnDisabled={!ready || busy}
      />
      {busy && <Loading styleWrapper={AppStyles.loadingWrapper} />}
    </View>
  );
}

const styles = StyleSheet.create({
  column: { width: '100%', maxWidth: 600, alignSelf: 'center', padding: 6, paddingBottom: 20 },
  consents: { marginHorizontal: 10, marginTop: 8 },
});
