/*
 * Form that creates a folder, or edits one when the route brings `folder`. useEdits holds the
 * values and the edits apart: creating sends the values, editing sends the edits. Saving goes
 * through useSubmit, which also receives goBack, and a name that is already taken is told in an
 * alert.
 */
import { useEffect } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { Breadcrumb } from '@/components/ui/breadcrumb/Breadcrumb';
import { palette } from '@/components/ui/ColorUtils';
import { InputForm } from '@/components/ui/form/InputForm';
import { SelectForm } from '@/components/ui/form/SelectForm';
import { useEdits } from '@/components/ui/form/useEdits';
import { useHeader } from '@/components/ui/headers/useHeader';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { AppStyles } from '@/components/ui/theme';
import { goBack } from '@/core/navigation/navigation';
import type { ScreenProps } from '@/core/navigation/params';
import { t } from '@/i18n';
import { addFolder, isNameTaken, updateFolder } from '../actions/folders';

/**
 * Folders keep the palette's key, while the select shows the colour itself, so both travel
 * together.
 */
const SWATCHES = Object.entries(palette).map(([id, color]) => ({ id, color }));

export function NewFolder({ route }: ScreenProps<'newFolder'>) {
  // `level` is whatever else the route carries, and it goes whole to addFolder or updateFolder. A
  // new param meant only for this screen has to be taken out here.
  const { folder, breadcrumbRoutes, handleShowFolderSelector, ...level } = route.params;
  // A new folder starts as 'blue'. The colour of an existing one is looked up too, so a key that
  // the palette lacks becomes undefined and the select shows none chosen.
  const { values, edits, change } = useEdits({
    nombre: folder?.nombre ?? '',
    color: SWATCHES.find(({ id }) => id === (folder ? folder.color : 'blue'))?.id,
  });
  const { busy, submit } = useSubmit();
  useHeader({ title: folder && t('MSG_editar_carpeta') });
  // All the work is in the cleanup: the callback runs when the screen goes away, whether the
  // folder was saved or not. It would also run if the route brought a different function.
  useEffect(() => () => void handleShowFolderSelector?.(), [handleShowFolderSelector]);

  async function save() {
    const outcome = await submit(folder ? updateFolder(level, folder, edits) : addFolder(level, values), goBack);
    // The outcome may be undefined, hence the comparison with false. Other failures get no alert
    // here.
    if (outcome?.ok === false && isNameTaken(outcome.failure)) {
      void showAlert(t('MSG_atencion'), t('MSG_error_ya_existe_una_carpeta_con_ese_mismo_nombre'));
    }
  }

  // A name of spaces alone keeps the button disabled, since trim leaves nothing of it. Closing the
  // colour sheet without a choice changes nothing.
  return (
    <View style={AppStyles.container}>
      {breadcrumbRoutes && <Breadcrumb routes={breadcrumbRoutes} />}
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.form}>
        <InputForm
          id="name"
          label={t('MSG_nombre_de_la_carpeta')}
          placeholder={t('MSG_nombre')}
          value={values.nombre}
          onChangeText={(_, nombre) => change({ nombre })}
        />
        <SelectForm
          id="color"
          label={t('MSG_seleccionar_color')}
          isColorSelector
          selectedItemValue={SWATCHES.find(({ id }) => id === values.color)?.color}
          handleOpenSelect={() => chooseOption(SWATCHES).then((chosen) => chosen && change({ color: chosen.id }))}
        />
      </ScrollView>
      <FooterScreen
        confirmBtnText={t(folder ? 'MSG_guardar' : 'MSG_crear_carpeta')}
        confirmBtnDisabled={!values.nombre.trim()}
        confirmBtnBusy={busy}
        confirmBtnAction={save}
      />
    </View>
  );
}

const styles = StyleSheet.create({ form: { paddingVertical: 16, paddingHorizontal: 6 } });
