/*
 * Renders the form for a scope's name, initials, description, privacy, default ticket visibility
 * and two colours. The values live in the parent: detailsOf produces the starting set, and each
 * field reports its change as a partial object for the parent to merge. Selects show the name of
 * the current option and open a chooser, while the initials colour has its own modal.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { BoldText } from '@/components/ui/BoldText';
import { renderFormElement } from '@/components/ui/form/renderFormElement';
import { InfoTextBox } from '@/components/ui/screen/InfoTextBox';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { AppColors, pageColumn } from '@/components/ui/theme';
import { ColorPickerModal } from '@/containers/ColorPickerModal';
import { getBackgrounNetColors } from '@/features/nets/NetUtils';
import { type TextKey, t } from '@/i18n';
import type { ScopeFields } from '../../actions/scopes';
import type { IncidenceScopeRecord } from '../../records';

/**
 * Classifications are left out, so no field here can change them.
 */
type Details = Omit<ScopeFields, 'gravedades'>;

/**
 * This id and the next serve both as option ids and as defaults for a new scope, so a new form
 * starts with options that exist in the lists.
 */
const PRIVATE_SCOPE = 2;
const PRIVATE_TICKETS = -111001;

/**
 * A function, so that the labels are translated when the form needs them instead of once at module
 * load.
 */
const choices = () => ({
  idPrivacidad: [
    { id: PRIVATE_SCOPE, name: t('MSG_privada') },
    { id: 1, name: t('MSG_publica') },
  ],
  visibilidadPorDefecto: [
    { id: -111000, name: t('MVL_publicos') },
    { id: PRIVATE_TICKETS, name: t('MVL_privados') },
  ],
});

/**
 * Only the part of resumen before the first hyphen is editable: "AB-12" gives "AB", and text
 * without a hyphen is kept whole. The private defaults apply just when there is no scope; an
 * existing scope with no privacy or visibility keeps undefined, so its select shows no value
 * instead of a guessed one.
 */
export const detailsOf = (scope?: IncidenceScopeRecord): Details => ({
  nombre: scope?.nombre ?? '',
  resumen: scope?.resumen?.split('-')[0] ?? '',
  descripcion: scope?.descripcion ?? '',
  idPrivacidad: scope ? scope.privacidad?.idPrivacidad : PRIVATE_SCOPE,
  visibilidadPorDefecto: scope ? scope.visibilidadPorDefecto?.id : PRIVATE_TICKETS,
  bgColor: scope?.bgColor ?? AppColors.primary,
  fgColor: scope?.fgColor ?? '#ffffff',
});

export function ScopeDetailsForm({
  details,
  onChange,
  isNew,
}: {
  details: Details;
  onChange: (changes: Partial<Details>) => void;
  isNew: boolean;
}) {
  const [pickingInk, setPickingInk] = useState(false);
  // Undefined means that nothing was picked and is not reported. An empty string does pass, which
  // is what lets the user clear a text field.
  const change = (name: keyof Details, value: string | number | undefined) =>
    value !== undefined && onChange({ [name]: value });

  // The extra settings are spread last, so they add to the common ones and would override them on
  // a clash.
  const input = (name: 'nombre' | 'resumen' | 'descripcion', label: TextKey, placeholder: TextKey, more: object) =>
    renderFormElement({
      type: 'input',
      name,
      label: t(label),
      placeholder: t(placeholder),
      value: details[name],
      action: change,
      ...more,
    });

  // The stored id is turned into its label for display: idPrivacidad 2 shows the private label,
  // and an id outside the options shows nothing. Leaving the chooser without a choice gives
  // undefined, which change ignores.
  function select(name: keyof ReturnType<typeof choices>, label: string, canEdit: boolean) {
    const options = choices()[name];
    const value = options.find(({ id }) => id === details[name])?.name;
    const action = async () => change(name, (await chooseOption(options))?.id);
    return renderFormElement({ type: 'select', name, label, required: true, value, canEdit, action });
  }

  // Unlike select, this shows the stored colour itself as the value and leaves the way of picking
  // to the caller.
  const color = (name: 'bgColor' | 'fgColor', label: TextKey, action: () => void) =>
    renderFormElement({
      type: 'select',
      name,
      label: t(label),
      required: true,
      isColorSelector: true,
      value: details[name],
      canEdit: true,
      action,
    });

  // Privacy can be set only while the scope is new; default visibility stays editable. The
  // background comes from a fixed set of options, of which only the colour is kept. Taps that a
  // field handles work while the keyboard is open, without a first tap to close it.
  return (
    <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.form}>
      {input('nombre', 'MSG_nombre', 'MSG_nombre_para_el_nuevo_ambito', { required: true })}
      {input('resumen', 'MSG_siglas', 'MSG_siglas_para_su_referencia__INCIDENCIAS', { required: true, maxLength: 2 })}
      {input('descripcion', 'MSG_descripcion', 'MSG_descripcion_del_ambito', { multiline: true, autoGrow: true })}
      {select('idPrivacidad', t('MSG_privacidad'), isNew)}
      <InfoTextBox message={<BoldText text={t('MVL_privacidad_del_ambito_DESC')} />} />
      {select('visibilidadPorDefecto', t('MVL_visibilidad_por_defecto_de_los_tickets'), true)}
      {color('bgColor', 'MSG_color_de_fondo', async () =>
        change('bgColor', (await chooseOption(getBackgrounNetColors()))?.color),
      )}
      {color('fgColor', 'MSG_color_de_las_iniciales', () => setPickingInk(true))}
      <ColorPickerModal
        modalVisible={pickingInk}
        color={details.fgColor}
        onSelectItem={(ink) => change('fgColor', ink)}
        onCloseModal={() => setPickingInk(false)}
      />
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  form: { ...pageColumn, padding: 10, paddingTop: 16 },
});
