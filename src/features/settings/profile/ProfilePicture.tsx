/*
 * Shows the person's picture with, where changing is allowed, a pencil button that starts the
 * choice of a new one. The state belongs to the form hook and comes in as picture: uri is what to
 * draw, choose opens the choice, and progress exists while an upload is running. As long as
 * progress is set, a dialog lies over the screen, and closing it cancels the upload.
 */
import { StyleSheet, Text, View } from 'react-native';
import { UserQuelvaAvatar } from '@/components/ui/avatar/UserQuelvaAvatar';
import { IconButton } from '@/components/ui/controls/IconButton';
import { AppModal } from '@/components/ui/overlays/AppModal';
import { UploadingProgress } from '@/components/ui/progress/UploadingProgress';
import { TOUCH_TARGET } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { t } from '@/i18n';
import type { ProfileForm } from './useProfileForm';

export function ProfilePicture({ picture, canChange }: { picture: ProfileForm['picture']; canChange: boolean }) {
  // A missing uri reaches the avatar as an empty string. progress does two jobs: its presence
  // opens the dialog, and its contents feed the progress bar and the cancel action.
  const { uri, progress, choose } = picture;
  return (
    <View testID="profile-picture" style={styles.frame}>
      <UserQuelvaAvatar size={120} source={{ uri: uri ?? '' }} borderColor={AppColors.white} />
      {canChange && (
        <IconButton
          icon="pencil"
          solid
          size={20}
          color={AppColors.white}
          label={t('MVL_cambiar_foto_de_perfil')}
          onPress={choose}
          style={styles.pencil}
        />
      )}
      {progress && (
        <AppModal
          variant="dialog"
          label={t('MVL_foto_de_perfil')}
          closeOnBackdrop={false}
          onClose={progress.cancelUpload}
          style={styles.dialog}
        >
          <Text style={styles.title}>{t('MVL_foto_de_perfil')}</Text>
          <UploadingProgress {...progress} width={280} />
        </AppModal>
      )}
    </View>
  );
}

/**
 * Half of TOUCH_TARGET as radius makes the pencil button a circle, and the negative offsets let it
 * overhang the corner of the frame.
 */
const styles = StyleSheet.create({
  frame: { alignSelf: 'center', marginVertical: 6 },
  pencil: {
    position: 'absolute',
    right: -8,
    bottom: -4,
    width: TOUCH_TARGET,
    height: TOUCH_TARGET,
    borderRadius: TOUCH_TARGET / 2,
    borderWidth: 3,
    borderColor: AppColors.lightGray,
    backgroundColor: AppColors.primary,
  },
  dialog: { gap: 8, maxWidth: 320, paddingTop: 20 },
  title: { fontSize: 18, fontWeight: '500', textAlign: 'center', color: AppColors.secondary },
});
