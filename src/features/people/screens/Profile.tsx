/*
 * Shows the signed-in person's profile and lets them edit it in place. `useProfileForm` holds the
 * state, and its `mode` decides which two header buttons appear and whether the picture can be
 * changed. The same `mayDiscard` question guards both leaving the screen and cancelling an edit,
 * as either would lose what was typed.
 */
import { useLayoutEffect } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { CloseIcon } from '@/components/ui/headers/CloseIcon';
import { EditIcon } from '@/components/ui/headers/EditIcon';
import { GoBackIcon } from '@/components/ui/headers/GoBackIcon';
import { SaveIcon } from '@/components/ui/headers/SaveIcon';
import { mayDiscard } from '@/components/ui/overlays/mayDiscard';
import { FailureNotice } from '@/components/ui/screen/FailureNotice';
import { PlatformAwareKeyboardSpacer } from '@/components/ui/screen/PlatformAwareKeyboardSpacer';
import { GroupedPage } from '@/components/ui/screen/RowGroup';
import { useLoad } from '@/components/ui/screen/useLoad';
import { TOUCH_TARGET } from '@/components/ui/Touchable';
import { AppColors, AppStyles } from '@/components/ui/theme';
import type { ScreenProps } from '@/core/navigation/params';
import { useLeaveGuard } from '@/core/navigation/useLeaveGuard';
import { getTimeZones } from '@/features/entities/actions';
import { t } from '@/i18n';
import { ProfileCards } from '../components/profile/ProfileCards';
import { ProfilePicture } from '../components/profile/ProfilePicture';
import { useProfileForm } from '../components/profile/useProfileForm';

export function Profile({ navigation }: ScreenProps<'profile'>) {
  const form = useProfileForm();
  useLeaveGuard(form.isChanged, mayDiscard);

  // The result is not used here, so a failure of this load does not show in the notice below,
  // which reports the form's own.
  useLoad(getTimeZones);

  // The header's buttons must act on what was typed last, so they are set after every change.
  useLayoutEffect(() => {
    // An unchanged form leaves editing without a question. With changes, `endEditing` runs only
    // after `mayDiscard` has answered yes; a no keeps the form as it is.
    const cancel = async () => {
      if (!form.isChanged || (await mayDiscard())) form.endEditing();
    };
    const back = <GoBackIcon onPress={() => navigation.goBack()} />;
    // Picks the left and right button by mode. While saving there is a spinner in place of the
    // save button, so a second save cannot be started from the header, and going back is offered
    // instead of cancelling.
    const [left, right] = {
      reading: [back, <EditIcon key="edit" onPress={form.startEditing} />],
      editing: [<CloseIcon key="cancel" onPress={cancel} />, <SaveIcon key="save" onPress={form.save} />],
      saving: [back, <Saving key="saving" />],
    }[form.mode];
    // A layout effect runs before the screen is painted, so the buttons change together with the
    // mode.
    navigation.setOptions({ headerLeft: () => left, headerRight: () => right });
  }, [form, navigation]);

  return (
    <View style={AppStyles.container}>
      <FailureNotice text={form.failure} />
      <GroupedPage>
        <ProfilePicture picture={form.picture} canChange={form.mode === 'editing' && form.canModify} />
        <ProfileCards form={form} />
      </GroupedPage>
      <PlatformAwareKeyboardSpacer />
    </View>
  );
}

/**
 * Takes the size of a touch target, the room that a header button would need.
 */
function Saving() {
  return (
    <ActivityIndicator
      aria-label={t('MSG_guardando_cambios_TRESPUNTOS')}
      color={AppColors.primary}
      style={styles.saving}
    />
  );
}

const styles = StyleSheet.create({ saving: { width: TOUCH_TARGET, height: TOUCH_TARGET } });
