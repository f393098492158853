/*
 * Edits the colours, sizes, visible data and background of a card on a working copy of the
 * configuration in the route. The controls write into `look` through `set`, and the caller learns
 * of it only on accept. One colour picker serves all swatches and gradient stops: `picking` holds
 * the colour it starts from and the function that takes the chosen one. A background picture is
 * uploaded, and its address then comes in through `onFile`.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import { CheckBox } from '@/components/ui/controls/CheckBox';
import { Slider } from '@/components/ui/controls/Slider';
import { Switch } from '@/components/ui/controls/Switch';
import { InputForm } from '@/components/ui/form/InputForm';
import { pickFiles } from '@/components/ui/outside/pickFiles';
import { UploadingProgress } from '@/components/ui/progress/UploadingProgress';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { GroupedPage } from '@/components/ui/screen/RowGroup';
import { ColorPickerModal } from '@/containers/ColorPickerModal';
import type { ScreenProps } from '@/core/navigation/params';
import { useUploadQueue } from '@/features/files/attach/useUploadQueue';
import { typeFiles } from '@/features/files/FilesUtils';
import { t } from '@/i18n';
import { controlStyles, GradientStops, Section, Setting, SizeStepper, Swatch } from '../cards/appearanceControls';
import { CardGradient } from '../cards/CardGradient';
import { type CardConfiguration, DEFAULT_CONFIGURATION } from '../cards/cardDesign';

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    contactCardConfigureColors: {
      configuration: CardConfiguration;
      /**
       * Gets the whole configuration, not just what was changed.
       */
      handleSetData: (accepted: CardConfiguration) => void;
    };
  }
}

type Key = keyof CardConfiguration;
/**
 * The keys whose value has the given type: `KeyOf<boolean>` takes in `showCompany` but not
 * `companySize`. This stops a checkbox from being tied to a colour or a size at compile time.
 */
type KeyOf<Value> = { [Name in Key]: CardConfiguration[Name] extends Value ? Name : never }[Key];

/**
 * Each row has a title and the keys for visibility, colour and size, in the order in which the
 * sections below unpack them. `as const` keeps the keys as literals; as plain strings they would
 * not fit `check`, `color` and `size`.
 */
const TEXTS = [
  [t('MVL_nombre_de_la_organizacion'), 'showCompany', 'companyColor', 'companySize'],
  [t('MVL_nombre_del_usuario'), 'showUserName', 'userNameColor', 'userNameSize'],
  [t('MVL_cargo_que_ocupa_en_la_organizacion'), 'showUserPosition', 'userPositionColor', 'userPositionSize'],
] as const;

/**
 * Drops keys that the default configuration does not have, so that they do not travel back to the
 * caller on accept. It only filters: a default key that is absent stays absent.
 */
const knownKeysOf = (configuration: CardConfiguration) =>
  Object.fromEntries(
    Object.entries(configuration).filter(([key]) => Object.hasOwn(DEFAULT_CONFIGURATION, key)),
  ) as CardConfiguration;

export function ContactCardConfigureColors({ navigation, route }: ScreenProps<'contactCardConfigureColors'>) {
  const [look, setLook] = useState(() => knownKeysOf(route.params.configuration));
  // The colour picker is on screen exactly while this is set.
  const [picking, setPicking] = useState<{ color: string; take: (color: string) => void }>();
  // An answer without an address leaves the picture as it was. The callback may name `set` before
  // its declaration because it runs later.
  const { queue, progress } = useUploadQueue({
    onFile: ({ urlFileTMP }) => urlFileTMP && set('useImageUri', urlFileTMP),
  });
  // The type parameter ties the value to its key. The updater form lets an upload that ends late
  // add its address without undoing what was changed meanwhile.
  const set = <Name extends Key>(key: Name, value: CardConfiguration[Name]) =>
    setLook((before) => ({ ...before, [key]: value }));
  const { linearGradientColors: colors, linearGradianAngleCenter: centre } = look;

  /** Everybody in the organisation loads this picture, so its address must be the platform's and not this phone's. */
  async function choosePicture() {
    // When nothing is picked, `picked` is undefined and no upload starts.
    const [picked] = await pickFiles({ pickOnlyPhotos: true });
    if (picked) await queue.add([picked], { tipoFichero: typeFiles.nets });
  }

  function pickStop(index: number) {
    // Copies the list with one stop replaced: blue for index 1 of [red, green, white] gives [red,
    // blue, white]. State must not be changed in place.
    const take = (color: string) =>
      set('linearGradientColors', [...colors.slice(0, index), color, ...colors.slice(index + 1)]);
    setPicking({ color: colors[index] ?? '#FFFFFF', take });
  }

  function accept() {
    // With `useImage` off, an address still held in the configuration goes out as null.
    route.params.handleSetData({ ...look, useImageUri: look.useImage ? look.useImageUri : null });
    navigation.goBack();
  }

  // `check`, `color` and `size` are plain functions called while rendering, not components. They
  // tie a control to one key of `look`, and the key's type decides which of them accepts it.
  const check = (key: KeyOf<boolean>, label = t('MSG_mostrar')) => (
    <CheckBox label={label} checked={look[key]} onChange={(on) => set(key, on)} style={controlStyles.row} />
  );
  // The swatch does not change the colour itself. It fills `picking`, and the picker's choice is
  // then written under the same key.
  const color = (key: KeyOf<string>, label = t('MSG_color_texto')) => (
    <Setting label={label}>
      <Swatch
        label={label}
        color={look[key]}
        onPress={() => setPicking({ color: look[key], take: (chosen) => set(key, chosen) })}
      />
    </Setting>
  );
  const size = (key: KeyOf<number>, label = t('MVL_tamano_texto')) => (
    <SizeStepper label={label} size={look[key]} onChange={(next) => set(key, next)} />
  );
  // `max` is in the unit of the value: 360 for the angle in degrees, 1 for the `y` of the centre.
  const slider = (label: string, value: number, max: number, onChange: (value: number) => void) => (
    <View style={styles.slider}>
      <Text style={styles.sliderLabel}>{label}</Text>
      <Slider label={label} value={value} max={max} onChange={onChange} />
    </View>
  );

  // A picture background leaves out the gradient and the plain colour. Without one, the switch
  // chooses between those two, and both keep their values in `look`, so switching back and forth
  // loses nothing.
  const background = look.useImage ? (
    <Section title={t('MVL_seleccionar_imagen_de_fondo')}>
      <View style={styles.picture}>
        <InputForm id="useImageUri" label={t('MVL_imagen_de_fondo')} value={look.useImageUri ?? ''} editable={false} />
        <Button type="outline" title={t('MVL_seleccionar')} disabled={!!progress} onPress={choosePicture} />
      </View>
    </Section>
  ) : (
    <Section title={t('MSG_color_de_fondo')}>
      <Switch
        label={t('MVL_usar_gradiente_para_el_fondo')}
        value={look.useGradient}
        onValueChange={(on) => set('useGradient', on)}
        style={controlStyles.row}
      >
        <Text style={controlStyles.label}>{t('MVL_usar_gradiente_para_el_fondo')}</Text>
      </Switch>
      {look.useGradient ? (
        <View style={styles.gradient}>
          <View style={controlStyles.row}>
            <View style={styles.preview}>
              <CardGradient configuration={look} />
            </View>
            <GradientStops colors={colors} onPick={pickStop} onChange={(next) => set('linearGradientColors', next)} />
          </View>
          {slider(t('MVL_angulo_del_degradado'), look.linearGradientAngle, 360, (angle) =>
            set('linearGradientAngle', angle),
          )}
          {slider(t('MVL_extension_del_degradado'), centre.y, 1, (y) =>
            set('linearGradianAngleCenter', { ...centre, y }),
          )}
        </View>
      ) : (
        color('cardBackgroundColor', t('MSG_color_de_fondo'))
      )}
    </Section>
  );

  // Accepting is blocked while an upload is in progress, otherwise the configuration could leave
  // without the address of its new picture. The titles of `TEXTS` serve as React keys, so they
  // must differ from one another.
  return (
    <>
      <GroupedPage>
        {background}
        {TEXTS.map(([title, shown, ink, letters]) => (
          <Section key={title} title={title}>
            {check(shown)}
            {color(ink)}
            {size(letters)}
          </Section>
        ))}
        <Section title={t('MVL_otros_datos')}>
          {check('showUserEmail', t('MVL_mostrar_email'))}
          {check('showUserPhone', t('MVL_mostrar_telefono'))}
          {color('listElementsTextColor')}
          {size('listElementsTextSize')}
          {color('listElementsIconColor', t('MVL_color_icono'))}
          {size('listElementsIconSize', t('MVL_tamano_icono'))}
        </Section>
      </GroupedPage>
      {progress && <UploadingProgress show {...progress} />}
      <FooterScreen
        cancelBtnText={t('MSG_cancelar')}
        cancelBtnAction={navigation.goBack}
        confirmBtnText={t('MSG_aceptar')}
        confirmBtnAction={accept}
        confirmBtnDisabled={!!progress}
      />
      {picking && (
        <ColorPickerModal
          modalVisible
          color={picking.color}
          onSelectItem={picking.take}
          onCloseModal={() => setPicking(undefined)}
        />
      )}
    </>
  );
}

/**
 * `overflow: 'hidden'` cuts the gradient to the rounded corners of its preview.
 */
const styles = StyleSheet.create({
  picture: { padding: 12 },
  gradient: { gap: 8, paddingVertical: 14 },
  preview: { width: 100, height: 100, overflow: 'hidden', borderRadius: 10 },
  slider: { paddingHorizontal: 14 },
  sliderLabel: { fontSize: 14, color: controlStyles.label.color },
});
