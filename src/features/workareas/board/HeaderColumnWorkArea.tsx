/*
 * Shows a list's name with its count and menu button, or a form in their place while the name is
 * being changed. The parent chooses the list through `renaming`, and this component keeps only a
 * name that could not be saved. Submitting closes the form before the server answers, and a
 * refusal opens it again with the typed name. The form also serves for naming a new list.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Badge } from '@/components/ui/Badge';
import { Button } from '@/components/ui/controls/Button';
import { OptionsButton } from '@/components/ui/controls/IconButton';
import { InputForm } from '@/components/ui/form/InputForm';
import { AppColors } from '@/components/ui/theme';
import { useAppDispatch } from '@/core/store/hooks';
import { t } from '@/i18n';
import { renameColumnWorkArea } from '../actions';
import type { WorkAreaColumnRecord } from '../records';

export type HeaderOptions = {
  idAreaTrabajo: number;
  /** The list whose name is being changed. */
  renaming?: number;
  /**
   * Called when the form closes, on cancelling as well as on submitting, so it does not mean that
   * the name was saved.
   */
  onRenamed: () => void;
  /** Left out for whoever may not edit. */
  onMenu?: (column: WorkAreaColumnRecord) => void;
};

type Props = HeaderOptions & { column: WorkAreaColumnRecord; count?: number };

export function HeaderColumnWorkArea({ column, count, idAreaTrabajo, renaming, onRenamed, onMenu }: Props) {
  const dispatch = useAppDispatch();
  const { idColumna, nombre: name = '' } = column;

  // The new name shows at once. If it does not hold, the form comes back with it.
  const [unsaved, setUnsaved] = useState<string>();

  // A form that came back after a refusal may be open while `renaming` points to another list or
  // to none. Closing it must not end that other edit.
  function close() {
    setUnsaved(undefined);
    if (renaming === idColumna) onRenamed();
  }

  async function rename(nombre: string) {
    close();
    // An unchanged name closes the form without a call to the server.
    if (nombre === name) return;
    if (!(await dispatch(renameColumnWorkArea({ idAreaTrabajo, idColumna, nombre }))).ok) setUnsaved(nombre);
  }

  // The form reads `name` only when it mounts. Closing it first is what lets it start again with
  // the refused name.
  if (renaming === idColumna || unsaved)
    return <FormNameColumn name={unsaved ?? name} onSubmit={rename} onCancel={close} />;
  return (
    <View style={[styles.header, !onMenu && styles.withoutMenu]}>
      <Text role="heading" numberOfLines={2} style={styles.name}>
        {name}
      </Text>
      {count !== undefined && <Badge value={count} color={AppColors.primary} style={styles.count} />}
      {onMenu && <OptionsButton of={name} onPress={() => onMenu(column)} />}
    </View>
  );
}

type FormProps = {
  /** Left out for a new list. */
  name?: string;
  busy?: boolean;
  onSubmit: (nombre: string) => void;
  onCancel: () => void;
};

/**
 * Only an undefined `name` means a new list. An empty one still counts as editing, so the labels
 * stay those of a change.
 */
export function FormNameColumn({ name, busy, onSubmit, onCancel }: FormProps) {
  const [nombre, setNombre] = useState(name ?? '');
  const isEdition = name !== undefined;
  const label = t(isEdition ? 'MSG_editar_nombre_de_la_lista' : 'MSG_nombre_de_la_nueva_lista');
  // The keyboard can submit too, and the disabled button does not cover that, so an empty name is
  // stopped here.
  const submit = () => nombre && onSubmit(nombre);
  return (
    <View style={styles.form}>
      <InputForm
        id="columnName"
        label={label}
        placeholder={label}
        value={nombre}
        onChangeText={(_, text) => setNombre(text)}
        editable={!busy}
        onSubmitEditing={submit}
        autoFocus
      />
      <View style={styles.buttons}>
        <Button type="clear" color={AppColors.error} title={t('MSG_cancelar')} onPress={onCancel} />
        <Button
          color={AppColors.success}
          title={t(isEdition ? 'MSG_editar' : 'MSG_anadir')}
          disabled={!nombre}
          busy={busy}
          onPress={submit}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', minHeight: 50, paddingLeft: 14 },
  withoutMenu: { paddingRight: 12 },
  name: { flex: 1, minWidth: 0, marginRight: 8, fontSize: 16, fontWeight: 'bold', color: AppColors.secondary },
  count: { alignSelf: 'center' },
  form: { paddingHorizontal: 2, paddingVertical: 12 },
  buttons: { flexDirection: 'row', justifyContent: 'flex-end', gap: 4, marginTop: -8, paddingHorizontal: 10 },
});
