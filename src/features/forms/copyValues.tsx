/*
 * Carries values from one activity's form to another's in two separate steps. Copying hands over
 * only the id of the source form; pasting reads that id from the store, asks which fields match in
 * the target, and opens a chooser with them. The chooser works on local state alone and returns
 * the fields that stay ticked, which are then sent. A paste that succeeds has the activity read
 * again, so copying has to come first and the reread last.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { HeaderModal } from '@/components/ui/headers/HeaderModal';
import { Icon } from '@/components/ui/icons/Icon';
import { AppModal } from '@/components/ui/overlays/AppModal';
import { openOverlay } from '@/components/ui/overlays/openOverlay';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { List } from '@/components/ui/screen/List';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { SeparatorItem } from '@/components/ui/screen/SeparatorItem';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import type { Thunk } from '@/core/store/store';
import { rereadActivity } from '@/features/activities/actions/reads';
import type { ActivityRecord } from '@/features/activities/records';
import { t } from '@/i18n';
import { CANCELLED, DONE, type ServerAction } from '@/service/callServer';
import { copyValuesForm, pasteValuesForm, prepareCopyValuesForm } from './actions/forms';
import type { MatchingFieldRecord } from './records';

/**
 * No values are read here. The source form is named by its id alone, and its fields are first
 * looked at when `prepareCopyValuesForm` runs for a paste.
 */
export const copyForm =
  ({ formulario }: ActivityRecord): Thunk =>
  (dispatch) => {
    // An activity without a form, or whose form has no id yet, is passed over without a message.
    if (!formulario?._idActividadFormulario) return;
    dispatch(copyValuesForm({ idActividadFormulario: formulario._idActividadFormulario }));
    void showAlert(t('MSG_formulario_copiado'), `(${formulario.plantillaFormulario?.nombre ?? ''})`);
  };

/**
 * Lets a caller show its reason and end in a single return. The alert isn't awaited, so the
 * outcome is there at once.
 */
function tell(text: string) {
  void showAlert(text);
  return CANCELLED;
}

/** Lets the person choose among the fields that match, and pastes those. The chooser stays while a paste fails. */
export const pasteIntoForm =
  ({ idActividad, formulario }: ActivityRecord): ServerAction =>
  async (dispatch, getState) => {
    const idActividadFormularioOrigen = getState().forms.copyValuesIdActividadFormulario;
    const idActividadFormulario = formulario?._idActividadFormulario;
    // One message covers both gaps: nothing copied so far, or a target activity that has no form.
    if (!idActividadFormularioOrigen || !idActividadFormulario)
      return tell(t('MVL_no_ha_copiado_valores_de_un_formulario'));
    const matched = await dispatch(
      prepareCopyValuesForm({ idActividadFormularioOrigen, idActividadFormularioDestino: idActividadFormulario }),
    );
    // The failure is handed on untouched, so whoever dispatched this decides how to show it.
    if (!matched.ok) return matched;
    if (matched.data.length === 0) return tell(t('MSG_los_campos_no_coinciden'));

    // The paste runs inside `accept`, before the overlay gives its result, so a result here means
    // that the values have been pasted.
    const pasted = await openOverlay<MatchingFieldRecord[]>(
      ({ resolve, dismiss, busy }) => (
        <FieldsToCopyForm fields={matched.data} copyFields={resolve} cancelCopy={dismiss} busy={busy} />
      ),
      { accept: async (fields) => (await dispatch(pasteValuesForm({ idActividadFormulario, fields }))).ok },
    );
    // Dismissing gives no list. Confirming with every box unticked gives an empty array, which is
    // truthy and therefore not taken for a dismissal.
    if (!pasted) return CANCELLED;
    // Not awaited: the success message doesn't wait for the activity to be read again.
    dispatch(rereadActivity(idActividad));
    void showAlert(t('MVL_valores_pegados_correctamente'));
    return DONE;
  };

type Props = {
  fields: MatchingFieldRecord[];
  /**
   * Receives the fields still ticked, not the ones taken out.
   */
  copyFields: (kept: MatchingFieldRecord[]) => void;
  cancelCopy: () => void;
  busy: boolean;
};

function FieldsToCopyForm({ fields, copyFields, cancelCopy, busy }: Props) {
  // Holds the fields that the person has unticked. Starting empty, it shows every field ticked
  // without having to copy `fields` into state.
  const [left, setLeft] = useState<MatchingFieldRecord[]>([]);
  const title = t('MVL_campos_para_copiar_en_el_formulario');

  function row({ item }: { item: MatchingFieldRecord }) {
    // Compared by identity, which holds because the rows are the very objects of `fields`, and
    // that array stays the same while the chooser is open.
    const ticked = !left.includes(item);
    // The same three pairs make the visible lines and the spoken label, so both say the same. A
    // row is read out as name, current value and new value, joined by full stops.
    const lines = [
      [t('MVL_nombre_del_componente'), item.nombre],
      [t('MVL_valor_actual'), item.actual.valor],
      [t('MVL_nuevo_valor'), item.nuevo.valor],
    ];
    return (
      <Touchable
        role="checkbox"
        aria-checked={ticked}
        label={lines.map((line) => line.join(': ')).join('. ')}
        onPress={() => setLeft(ticked ? [...left, item] : left.filter((one) => one !== item))}
        style={styles.row}
      >
        <Icon name={ticked ? 'check-square' : 'square'} size={22} color={AppColors.primary} />
        <View style={styles.lines}>
          {lines.map(([name, value]) => (
            <Text key={name} numberOfLines={1} style={styles.line}>
              <Text style={styles.name}>{name}: </Text>
              {value}
            </Text>
          ))}
        </View>
      </Touchable>
    );
  }

  // Confirming filters `fields` itself, so the order of the list is kept whatever order the boxes
  // were tapped in. With fields A, B and C and B unticked, `copyFields` gets A and C.
  return (
    <AppModal label={title} onClose={cancelCopy}>
      <HeaderModal title={title} titleLines={2} onCloseModal={cancelCopy} />
      <List
        data={fields}
        keyExtractor={({ actual }) => String(actual.idActividadFormularioComponente)}
        renderItem={row}
        ItemSeparatorComponent={SeparatorItem}
        ListFooterComponent={ListFinalMark}
      />
      <FooterScreen
        addMarginBottom
        cancelBtnText={t('MVL_cancelar')}
        cancelBtnAction={cancelCopy}
        confirmBtnText={t('MSG_aceptar')}
        confirmBtnAction={() => copyFields(fields.filter((field) => !left.includes(field)))}
        confirmBtnBusy={busy}
      />
    </AppModal>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 14, paddingHorizontal: 16, paddingVertical: 10 },
  lines: { flex: 1, gap: 2 },
  line: { fontSize: 14, color: AppColors.textPrimary },
  name: { color: AppColors.textSecondary },
});
