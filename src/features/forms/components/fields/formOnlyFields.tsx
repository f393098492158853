/*
 * Draws the fields that need more from the form than a value: pictures, files, tables,
 * registration in a net and the signature. They take their value and state from useField and reach
 * the rest through its form, which can be missing and is therefore read with care. A picked
 * picture is kept as a value, while registering and signing are handed over to the form's own
 * functions. Files and tables are only counted here, and a press opens another screen for them.
 */
import { useState } from 'react';
import { Image, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import type { GlyphName } from '@/components/ui/icons/glyphs';
import { Icon } from '@/components/ui/icons/Icon';
import { ImageQuelva } from '@/components/ui/images/ImageQuelva';
import { Loading } from '@/components/ui/Loading';
import { confirm } from '@/components/ui/overlays/confirm';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { LoadHint } from '@/components/ui/screen/LoadHint';
import { useLoad } from '@/components/ui/screen/useLoad';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors, AppStyles, pageColumn } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import { normalizeQuelvaUrlImage } from '@/core/utils/imageUrl';
import { getNetsByType } from '@/features/nets/actions/nets';
import { useNetsByType } from '@/features/nets/hooks';
import { idTipoRed } from '@/features/nets/NetUtils';
import { t } from '@/i18n';
import { filesOf, filterTableRegisters, idOf, isRequired, numberProperty } from '../../FormsUtils';
import { type FieldProps, useField } from '../formDraft';
import { FieldFrame, fieldStyles } from './FieldFrame';

/**
 * Shows a picture and, when IMAGEN_FIJA is 0, a button to pick another. The fixed kind gets
 * neither the button nor the required mark.
 */
export function ImageForm({ component, label }: FieldProps) {
  const { value, hasError, isReadOnly, keep, onFinished, form } = useField(component);
  // At most nine tenths of the window or of the page column, whichever is narrower.
  const room = Math.min(useWindowDimensions().width, pageColumn.maxWidth) * 0.9;
  const canSelect = numberProperty(component, 'IMAGEN_FIJA') === 0;
  const height = numberProperty(component, 'ALTO', 50);
  // A width of 0 takes the height instead, which gives a square.
  const width = numberProperty(component, 'ANCHO', 50) || height;
  // Shrinks a picture that is too wide and never enlarges one, with the same factor for both
  // sides. With room for 360, a picture of 600 by 300 gets 0.6 and is drawn at 360 by 180.
  const scale = width > room ? room / width : 1;
  const size = { width: width * scale, height: height * scale };
  const sending = form?.pictures.sending;
  // The picture being sent may belong to another field. The veil covers only the field it belongs
  // to, while the button is disabled in every picture field until the sending ends.
  const isSending = sending?.id === idOf(component);
  // In order of preference: the picture being sent, a copy held under the saved address, and the
  // saved address itself.
  const uri = isSending ? sending.uri : (form?.pictures.copies[value] ?? normalizeQuelvaUrlImage(value));

  // Without an address, or without a form, the earlier value stays. The new one is kept before
  // onFinished is called, so whoever is told finds it in place.
  async function pick() {
    const address = await form?.pictures.pick(idOf(component));
    if (!address) return;
    keep(address);
    onFinished?.(component);
  }

  return (
    <FieldFrame isRequired={canSelect && isRequired(component)} hasError={hasError}>
      <View style={styles.centred}>
        {uri ? (
          <ImageQuelva aria-label={label} source={{ uri }} resizeMode="contain" style={size} />
        ) : (
          <View style={[size, styles.noPicture]} />
        )}
        {canSelect && (
          <Button type="outline" title={t('MVL_seleccionar')} disabled={isReadOnly || !!sending} onPress={pick} />
        )}
        {isSending && <Loading styleWrapper={[AppStyles.loadingWrapper, styles.veil]} />}
      </View>
    </FieldFrame>
  );
}

type BarProps = FieldProps & { route: 'formFiles' | 'formTable'; icon: GlyphName; text: string };

/**
 * The common look of the file and table fields: a bar with a text that leads to another screen.
 */
function Bar({ component, label, route, icon, text }: BarProps) {
  const { hasError, keep, form } = useField(component);
  function open() {
    keep();
    // The next screen gets the place and the component's id, not the component. Without a form
    // there is no place to give, and nothing opens.
    if (form) push(route, { place: form.place, idComponent: idOf(component) });
  }
  return (
    <FieldFrame isRequired={isRequired(component)} hasError={hasError}>
      <Touchable
        label={`${label}: ${text}`}
        onPress={open}
        style={[fieldStyles.box, styles.bar, hasError && fieldStyles.wrong]}
      >
        <Icon name={icon} size={20} color={AppColors.primary} />
        <Text style={fieldStyles.text}>{text}</Text>
        <Icon name="angle-right" size={18} color={AppColors.closeIconColor} />
      </Touchable>
    </FieldFrame>
  );
}

/**
 * Zero gives the text for none as it stands. Otherwise the noun follows a number and is put in
 * lower case: with "Row" and "Rows", 1 gives "1 row" and 3 gives "3 rows".
 */
const counted = (count: number, none: string, one: string, many: string) =>
  count === 0 ? none : `${count} ${(count === 1 ? one : many).toLowerCase()}`;

/**
 * The count is taken from the component itself and not from the draft, so it changes when the
 * component does.
 */
export function FilesForm(props: FieldProps) {
  const count = counted(filesOf(props.component).length, t('MVL_no_hay_archivos'), t('MSG_archivo'), t('MSG_archivos'));
  return <Bar {...props} route="formFiles" icon="list" text={`${t('MSG_ver_archivos')} (${count})`} />;
}

/**
 * Counts the rows that filterTableRegisters lets through, the same ones that the look-ups of the
 * row calls compare.
 */
export function TableForm(props: FieldProps) {
  const count = counted(
    filterTableRegisters(props.component).length,
    t('MVL_no_hay_registros'),
    t('MVL_registro'),
    t('MVL_registros'),
  );
  return <Bar {...props} route="formTable" icon="table" text={`${t('MVL_ver_tabla')} (${count})`} />;
}

/**
 * Lets the user choose a net and register the form in it. The choice lives in local state and does
 * not go through keep; a read-only field shows its value instead.
 */
export function RegisterForm({ component }: FieldProps) {
  const { value, isReadOnly, form } = useField(component);
  const { nets } = useNetsByType(idTipoRed.registro);
  // A read-only field offers no choice of net, so it gives no action to load them.
  const load = useLoad(isReadOnly ? undefined : getNetsByType, { tipo: idTipoRed.registro });
  const [net, setNet] = useState<{ id: number; name?: string }>();
  const name = net?.name ?? t('MSG_seleccionar_red');

  async function choose() {
    // The nets may not be there yet, in which case undefined is passed on. Closing the sheet
    // without a choice keeps the net chosen before.
    const chosen = await chooseOption(nets?.map(({ idRed, nombre }) => ({ id: idRed, name: nombre })));
    if (chosen) setNet(chosen);
  }

  async function register() {
    // Stops before the confirmation, since the registration below needs the id of a net.
    if (!net) return void showAlert(t('MVL_debe_seleccionar_una_red'));
    const { idFormularioPlantillaComponente, idActividadFormularioComponente } = component;
    // The question warns that a registered form can no longer be edited, so nothing is handed on
    // until it is accepted.
    if (
      await confirm(t('MVL_registrar_formulario'), t('MVL_si_registra_el_formulario_no_podra_volver_a_editarlo'), {
        cancelable: false,
      })
    ) {
      form?.register({ idRedRegistro: net.id, idFormularioPlantillaComponente, idActividadFormularioComponente });
    }
  }

  return (
    <>
      <FieldFrame>
        {isReadOnly ? (
          <Text selectable style={[fieldStyles.text, styles.registered]}>
            {value}
          </Text>
        ) : (
          <>
            <Touchable label={name} onPress={choose} style={fieldStyles.box}>
              <Text numberOfLines={1} style={[fieldStyles.text, fieldStyles.link]}>
                {name}
              </Text>
            </Touchable>
            <Button title={t('MSG_registrar')} onPress={register} />
          </>
        )}
      </FieldFrame>
      <LoadHint loads={[load]} />
    </>
  );
}

/**
 * Once there is a value its image takes the place of the button, so this field offers no second
 * signing. The value serves directly as the source of the image.
 */
export function SignForm({ component }: FieldProps) {
  const { value, hasError, form } = useField(component);
  const title = t('MSG_firma_grafometrica');
  return (
    <FieldFrame hasError={hasError}>
      <View style={styles.centred}>
        <View style={[styles.signature, styles.signatureBox, hasError && fieldStyles.wrong]}>
          {value ? (
            <Image aria-label={title} source={{ uri: value }} resizeMode="contain" style={styles.signature} />
          ) : (
            <Button color={AppColors.signed} icon="signature" title={title} onPress={() => form?.sign(component)} />
          )}
        </View>
      </View>
    </FieldFrame>
  );
}

/**
 * The signature's box and its image share one size, so the layout does not move when the button
 * gives way to the image.
 */
const styles = StyleSheet.create({
  centred: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'center', gap: 12 },
  noPicture: { borderRadius: 8, backgroundColor: AppColors.sidebarHeaderSection },
  veil: { backgroundColor: AppColors.darkGrayWithOpacity },
  bar: { backgroundColor: AppColors.fileForm },
  registered: { fontWeight: 'bold' },
  signature: { width: 300, height: 150 },
  signatureBox: {
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    borderWidth: 1,
    borderRadius: 8,
    borderColor: AppColors.borderInputColor,
  },
});
