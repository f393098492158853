/*
 * Profile screen, which joins the form hook to the header, the picture and the cards. form.mode
 * decides which buttons the header has: reading leads to editing through the pencil, and editing
 * ends by closing or saving. All the form state lives in useProfileForm; here it is just passed
 * down, and leaving is guarded while there are unsaved changes.
 */
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { CloseIcon } from '@/components/ui/headers/CloseIcon';
import { EditIcon } from '@/components/ui/headers/EditIcon';
import { SaveIcon } from '@/components/ui/headers/SaveIcon';
import { useHeader } from '@/components/ui/headers/useHeader';
import { mayDiscard } from '@/components/ui/overlays/mayDiscard';
import { FailureNotice } from '@/components/ui/screen/FailureNotice';
import { GroupedPage } from '@/components/ui/screen/RowGroup';
import { useLoad } from '@/components/ui/screen/useLoad';
import { TOUCH_TARGET } from '@/components/ui/Touchable';
import { AppColors, AppStyles } from '@/components/ui/theme';
import { useLeaveGuard } from '@/core/navigation/useLeaveGuard';
import { getTimeZones } from '@/features/entities/actions';
import { t } from '@/i18n';
import { ProfileCards } from '../profile/ProfileCards';
import { ProfilePicture } from '../profile/ProfilePicture';
import { useProfileForm } from '../profile/useProfileForm';

export function Profile() {
  const form = useProfileForm();
  useLeaveGuard(form.isChanged, mayDiscard);

  useLoad(getTimeZones);

  async function cancel() {
    // With nothing changed, editing ends without a question; otherwise mayDiscard has to agree
    // first.
    if (!form.isChanged || (await mayDiscard())) form.endEditing();
  }
  // While saving, the spinner takes the place of the save button and there is no close button, so
  // the header offers neither a second save nor a cancel.
  useHeader(
    {
      reading: { right: <EditIcon onPress={form.startEditing} /> },
      editing: { left: <CloseIcon onPress={cancel} />, right: <SaveIcon onPress={form.save} /> },
      saving: { right: <Saving /> },
    }[form.mode],
  );

  return (
    <View style={AppStyles.container}>
      <FailureNotice text={form.failure} />
      <GroupedPage>
        <ProfilePicture picture={form.picture} canChange={form.mode === 'editing' && form.canModify} />
        <ProfileCards form={form} />
      </GroupedPage>
    </View>
  );
}

function Saving() {
  return (
    <ActivityIndicator
      aria-label={t('MSG_guardando_cambios_TRESPUNTOS')}
      color={AppColors.primary}
      style={styles.saving}
    />
  );
}

/**
 * The spinner takes up as much room as a touch target.
 */
const styles = StyleSheet.create({ saving: { width: TOUCH_TARGET, height: TOUCH_TARGET } });
