/*
 * Collects the names and the picture that the server still requires from the signed-in person. The
 * sections decide which blocks appear and in what order, while the person's record fills in the
 * names already known. Typed text is kept apart from those names and merged on each render, and
 * the merged values serve the inputs, the completeness check and the save. Confirming sends the
 * names and any chosen picture through one submit, which is also given `onSaved`; cancelling
 * leaves for the login screen.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { UserQuelvaAvatar } from '@/components/ui/avatar/UserQuelvaAvatar';
import { Button } from '@/components/ui/controls/Button';
import { floatingLabel } from '@/components/ui/form/FormLabel';
import { FormScroll } from '@/components/ui/form/FormScroll';
import { InputForm } from '@/components/ui/form/InputForm';
import { UploadingProgress } from '@/components/ui/progress/UploadingProgress';
import { FailureNotice } from '@/components/ui/screen/FailureNotice';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { AppColors, AppStyles } from '@/components/ui/theme';
import type { PersonRecord } from '@/core/records';
import { cleanName } from '@/core/utils/UserUtils';
import { useProfilePicture } from '@/features/files/attach/useProfilePicture';
import { t } from '@/i18n';
import type { ServerAction } from '@/service/callServer';
import { updateProfileAvatar } from '../../actions/profile';
import { leaveForLogin } from '../../actions/signOut';
import { getUserData } from '../../actions/userData';
import { type SectionToFill, savePersonalData } from '../../actions/welcome';

type Props = { user: PersonRecord; sections: SectionToFill[]; onSaved: () => void };

export function FormUserRequiredData({ user, sections, onSaved }: Props) {
  const picture = useProfilePicture();
  const [typed, setTyped] = useState<Record<string, string>>({});
  const { busy, failure, submit } = useSubmit();

  // The block name serves as the React key below, so a name that comes twice is kept once, at its
  // first place: foto, basico, foto gives foto, basico.
  const blocks = [...new Set(sections.map(({ nombre }) => nombre))];
  const listed = sections.flatMap(({ campos }) => campos ?? []);
  // Only fields of type "string" become text inputs, and only when a "basico" section was sent.
  // The list is drawn from all the sections, not from that one alone.
  const fields = blocks.includes('basico') ? listed.filter(({ tipo }) => tipo === 'string') : [];
  const known = {
    nombre: cleanName(user.nombre),
    apellido1: cleanName(user.apellido1),
    apellido2: cleanName(user.apellido2),
  };
  // Typed text wins over the known name even when it is empty, so clearing a prefilled "Ana"
  // leaves the field empty instead of bringing "Ana" back.
  const values: typeof known & Partial<typeof typed> = { ...known, ...typed };
  // Spaces alone do not fill a required field, and one with no known or typed value counts as
  // empty. With no fields to show, the form is complete from the start.
  const isComplete = fields.every(({ campo, obligatorio }) => !obligatorio || values[campo]?.trim());

  // Both requests run side by side, and the picture is sent only if there is a file name. After a
  // failed picture the next attempt sends the names again too, which savePersonalData allows by
  // being marked repeatable.
  const save: ServerAction = async (dispatch) => {
    const { nombre, apellido1, apellido2 } = values;
    const { fileName } = picture;
    const [names, avatar] = await Promise.all([
      dispatch(savePersonalData({ nombre, apellido1, apellido2 })),
      fileName ? dispatch(updateProfileAvatar({ fileName })) : undefined,
    ]);
    // Saved names are worth reading back even if the picture failed. The reload is not awaited, so
    // its own outcome does not affect the result of the save.
    if (names.ok) void dispatch(getUserData());
    // One result stands for both requests: a failure of the names comes first, then the picture's
    // outcome if one was sent, else the success of the names. Names saved with a failed picture
    // therefore count as a failure.
    return names.ok ? (avatar ?? names) : names;
  };

  // The error text needs `campo in typed`, so a required field complains only once it has been
  // edited and then left blank. An untouched form opens without errors, though its confirm button
  // stays disabled.
  const texts = (
    <View key="basico">
      {fields.map(({ campo, etiqueta = campo, obligatorio }) => {
        const value = values[campo] ?? '';
        return (
          <InputForm
            key={campo}
            id={campo}
            {...floatingLabel(etiqueta, value, obligatorio)}
            value={value}
            autoCapitalize="words"
            editable={!busy}
            errorMessage={!!obligatorio && campo in typed && !value.trim() && t('MSG_campo_requerido')}
            onChangeText={(key, text) => setTyped((before) => ({ ...before, [key]: text }))}
          />
        );
      })}
    </View>
  );

  // The progress takes the button's place, so no other picture can be chosen from here during an
  // upload. Confirming is held back for the same time.
  const photo = (
    <View key="foto" style={styles.picture}>
      <UserQuelvaAvatar size={100} source={{ uri: picture.uri ?? '' }} />
      {picture.progress ? (
        <UploadingProgress {...picture.progress} width={280} />
      ) : (
        <Button type="outline" icon="camera" title={t('MVL_seleccionar')} disabled={busy} onPress={picture.choose} />
      )}
    </View>
  );

  return (
    <View style={AppStyles.container}>
      <FailureNotice text={failure && t('MVL_no_se_han_podido_guardar_los_cambios')} />
      <FormScroll contentContainerStyle={styles.page}>
        <Text role="heading" style={styles.title}>
          {t('MSG_bienvenido_a')} <Text style={styles.organisation}>{user.entorno?.nombre}</Text>
        </Text>
        <Text style={styles.lead}>{t('MSG_rellena_los_siguientes_datos_para_continuar_DOSPUNTOS')}</Text>
        {blocks.map((block) => (block === 'basico' ? texts : block === 'foto' && photo))}
      </FormScroll>
      <FooterScreen
        cancelBtnText={t('MSG_cancelar_y_salir')}
        cancelBtnAction={leaveForLogin}
        confirmBtnText={t('MSG_aceptar')}
        confirmBtnAction={() => submit(save, onSaved)}
        confirmBtnDisabled={!isComplete || !!picture.progress}
        confirmBtnBusy={busy}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { alignSelf: 'center', width: '100%', maxWidth: 520, paddingHorizontal: 14, paddingVertical: 24 },
  title: { fontSize: 22, fontWeight: 'bold', textAlign: 'center', color: AppColors.secondary },
  organisation: { color: AppColors.highlight },
  lead: { marginTop: 8, marginBottom: 20, fontSize: 15, textAlign: 'center', color: AppColors.closeIconColor },
  picture: { alignItems: 'center', gap: 12, marginVertical: 8 },
});
