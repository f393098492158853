/*
 * Shows the stored announcement in a modal while the app is active, the route isn't the login and
 * no gate is due. When one of these conditions fails, the message unmounts; when they hold again,
 * it mounts afresh and waits out its delay once more.
 */
import { useEffect, useState } from 'react';
import { ScrollView, StyleSheet, Text } from 'react-native';
import { HTMLRender } from '@/components/editor/html/HTMLRender';
import { HeaderModal } from '@/components/ui/headers/HeaderModal';
import { AppModal } from '@/components/ui/overlays/AppModal';
import { useInsets } from '@/components/ui/screen/useInsets';
import { AppColors } from '@/components/ui/theme';
import { appSlice, type InfoMessage } from '@/core/appSlice';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { isGateDue } from '@/features/session/gates/gateState';
import { t } from '@/i18n';

const SHOW_DELAY_MS = 1500;

function Message({ message }: { message: InfoMessage }) {
  const dispatch = useAppDispatch();
  const { bottom } = useInsets();
  const [visible, setVisible] = useState(false);
  // Leaving within the 1500 ms clears the timer, so the modal doesn't open late. The effect runs
  // once per mount, so a message replaced meanwhile doesn't start a new wait.
  useEffect(() => {
    const timer = setTimeout(() => setVisible(true), SHOW_DELAY_MS);
    return () => clearTimeout(timer);
  }, []);
  // Closing goes through the store and not through `visible`: local state is lost on unmounting,
  // and the announcement would come back.
  const close = () => dispatch(appSlice.actions.APP_RESET_INFO_MESSAGE());
  return (
    <AppModal visible={visible} onClose={close} label={t('MSG_atencion')}>
      <HeaderModal title={t('MSG_atencion')} onCloseModal={close} />
      <ScrollView contentContainerStyle={{ padding: 16, paddingBottom: 16 + bottom }}>
        <Text style={styles.title}>{message.title}</Text>
        <HTMLRender text={message.html} />
      </ScrollView>
    </AppModal>
  );
}

/** The platform's latest announcement. It comes back after any interruption, until the person has closed it. */
export function InfoMessageModal() {
  const message = useAppSelector((state) => {
    const { currentStateApp, infoMessage } = state.app;
    return currentStateApp === 'active' && state.router.routeName !== 'login' && !isGateDue(state) && infoMessage;
  });
  return message && <Message message={message} />;
}

const styles = StyleSheet.create({
  title: { marginBottom: 12, fontSize: 18, fontWeight: 'bold', textAlign: 'center', color: AppColors.primary },
});
