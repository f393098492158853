/*
 * Edits the two colours and the two pictures of a net, in a draft that the caller owns. A picture
 * can be picked from the generic ones, uploaded or removed, and each way ends in a call to
 * `change` under the picture's kind. The kind last chosen is kept in state, since the upload, the
 * preview in the row and the progress dialog all depend on it. The generic images open in an
 * overlay that hands back the picked one.
 */
import { useState } from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import { ItemForm } from '@/components/ui/form/ItemForm';
import { SelectForm } from '@/components/ui/form/SelectForm';
import { HeaderModal } from '@/components/ui/headers/HeaderModal';
import { FastImageQuelva } from '@/components/ui/images/FastImageQuelva';
import { AppModal } from '@/components/ui/overlays/AppModal';
import { openOverlay } from '@/components/ui/overlays/openOverlay';
import { UploadingProgress } from '@/components/ui/progress/UploadingProgress';
import { List } from '@/components/ui/screen/List';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { useLoad } from '@/components/ui/screen/useLoad';
import { menuIcon } from '@/components/ui/sheet/menuEntries';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { ColorPickerModal } from '@/containers/ColorPickerModal';
import { useAppSelector } from '@/core/store/hooks';
import { sameId } from '@/core/utils/sameId';
import { usePictureUpload } from '@/features/files/attach/usePictureUpload';
import { getURLFileFromFileNameServer, typeFiles } from '@/features/files/FilesUtils';
import { t } from '@/i18n';
import { getGenericNetImages } from '../../actions/netServices';
import { esRedEntorno, getBackgrounNetColors, privacity } from '../../NetUtils';
import type { NetRecord } from '../../records';
import { NetPicture } from '../NetHeading';
import type { FormProps, NetLook, Picture } from './netDraft';

/**
 * These are also keys of the draft, so a kind can both read its picture and name the field to
 * change.
 */
type Kind = 'imagen' | 'imagenPublica';

/**
 * The width of a generic image with its margins, 60 + 5 + 5; change it together with
 * `styles.generic`.
 */
const CELL = 70;
/**
 * `as const` keeps the literal types, which lets t() accept the values as text keys.
 */
const LABELS = { imagen: 'MSG_imagen_privada', imagenPublica: 'MSG_imagen_publica' } as const;

/** The colours and pictures of a net: of `net`, or without it of one that is being created. */
export function NetImagesForm({
  draft,
  change,
  canEdit,
  net,
  netName,
}: FormProps<NetLook> & { net?: NetRecord; netName?: string }) {
  const isManager = useAppSelector(({ user }) => !!user.user?.gestor);
  // Which picture an upload belongs to; choosePicture sets it.
  const [uploadsTo, setUploadsTo] = useState<Kind>('imagen');
  const { sendingUri, progress, choose } = usePictureUpload(typeFiles.nets, ({ uri, fileName }) =>
    change({ [uploadsTo]: { uri, name: fileName } }),
  );
  const [picksColor, setPicksColor] = useState(false);
  // A net being created has colours. An existing one has none if it is an environment's net, or if
  // it is the principal net and the person is a manager; for someone else, the principal net keeps
  // them.
  const hasColors = !net || (!esRedEntorno(net) && !(net.principal && isManager));
  // A net being created has no privacy to check yet, so it counts as public.
  const isPublic = !net || sameId(net.privacidad?.idPrivacidad, privacity.public);

  // On a net that exists, choosing colours means choosing the square of initials.
  const setColor = (color: Partial<NetLook>) => change({ ...color, ...(net && { imagen: null, imagenPublica: null }) });

  async function chooseBackground() {
    const chosen = await chooseOption(getBackgrounNetColors());
    // Closing the sheet without a choice leaves both the colours and the pictures alone.
    if (chosen) setColor({ color1: chosen.color });
  }

  async function choosePicture(chosenKind: Kind) {
    // Undefined and null differ here: undefined means that nothing was picked and is ignored,
    // while null is a real change that takes the picture away.
    const set = (picture?: Picture) => picture !== undefined && change({ [chosenKind]: picture });
    const source = await chooseOption([
      { id: 1, name: t('MSG_imagenes_genericas'), icon: menuIcon('image'), run: () => pickGenericImage().then(set) },
      { id: 2, name: t('MSG_subir_una_foto'), icon: menuIcon('image'), run: choose },
      { id: 3, name: t('MSG_eliminar'), icon: menuIcon('trash-can'), run: () => set(null) },
    ]);
    // Set before the chosen source runs, so that the row's preview and the dialog's title refer to
    // the right picture while a photo is being sent.
    setUploadsTo(chosenKind);
    // There is no source when the sheet was closed without a choice, and nothing runs.
    await source?.run();
  }

  // The label doubles as the field's id, so the two colour rows need different labels.
  const colorRow = (label: string, color: string, onPress: () => void) => (
    <SelectForm
      id={label}
      label={label}
      isColorSelector
      selectedItemValue={color}
      reading={!canEdit}
      disabled={!canEdit}
      handleOpenSelect={onPress}
    />
  );

  function pictureRow(kind: Kind) {
    // While a photo is being sent, its own row shows the local file and the other row keeps its
    // picture. With neither a file nor a picture in the draft, NetPicture falls back to the
    // initials in the draft's colours, so a colour change is seen at once.
    const urlImagen = (kind === uploadsTo && sendingUri) || draft[kind]?.uri;
    return (
      <ItemForm label={t(LABELS[kind])} reading>
        <View style={styles.picture}>
          <NetPicture net={{ nombre: netName, urlImagen, color1: draft.color1, color2: draft.color2 }} size={100} />
          {canEdit && <Button type="outline" title={t('MSG_cambiar')} onPress={() => choosePicture(kind)} />}
        </View>
      </ItemForm>
    );
  }

  // The public picture needs both conditions: a net without colours of its own shows only the
  // first picture, even if it is public. The colour picker stays mounted and is shown through its
  // `modalVisible` flag.
  return (
    <>
      {hasColors && colorRow(t('MSG_color_de_fondo'), draft.color1, chooseBackground)}
      {hasColors && colorRow(t('MSG_color_de_las_iniciales'), draft.color2, () => setPicksColor(true))}
      {pictureRow('imagen')}
      {hasColors && isPublic && pictureRow('imagenPublica')}
      <ColorPickerModal
        modalVisible={picksColor}
        color={draft.color2}
        onSelectItem={(color2) => setColor({ color2 })}
        onCloseModal={() => setPicksColor(false)}
      />
      {/* A dialog, so that nothing is saved before the server has the photo. */}
      {progress && (
        <AppModal
          variant="dialog"
          label={t(LABELS[uploadsTo])}
          closeOnBackdrop={false}
          onClose={progress.cancelUpload}
          style={styles.dialog}
        >
          <Text style={styles.title}>{t(LABELS[uploadsTo])}</Text>
          <UploadingProgress {...progress} width={280} />
        </AppModal>
      )}
    </>
  );
}

/**
 * Closing the overlay without picking must give undefined, which `set` in choosePicture ignores;
 * null would remove the picture.
 */
const pickGenericImage = () =>
  openOverlay<Picture>(({ resolve, dismiss }) => <GenericImagePickerModal onPick={resolve} onClose={dismiss} />);

function GenericImagePickerModal({ onPick, onClose }: { onPick: (picture: Picture) => void; onClose: () => void }) {
  const names = useAppSelector(({ nets }) => nets.genericImages);
  const idEntorno = useAppSelector(({ user }) => user.user?.entorno?.idEntorno);
  // A list already held isn't read again, but an empty one is. An empty list still counts as
  // present below, so the grid is drawn during that read.
  const load = useLoad(names?.length ? undefined : getGenericNetImages);
  // A width of 390 gives floor(390 / 70) = 5 columns. The minimum of 1 matters for a window
  // narrower than one cell, since a list can't have 0 columns.
  const columns = Math.max(1, Math.floor(useWindowDimensions().width / CELL));
  const title = t('MSG_seleccionar_imagen');

  // The position gives each image a distinct spoken label, counted from 1, as the picture itself
  // is hidden from screen readers. Picking hands back the address for the preview together with
  // the server's file name.
  function drawCell({ item: name, index }: { item: string; index: number }) {
    const uri = getURLFileFromFileNameServer({ fileNameServer: name, typeFile: typeFiles.nets, idEntorno });
    return (
      <Touchable label={`${t('MSG_imagenes_genericas')} ${index + 1}`} onPress={() => onPick({ uri, name })}>
        <FastImageQuelva aria-hidden source={{ uri }} style={styles.generic} />
      </Touchable>
    );
  }

  // The column count is the key because a React Native list can't change `numColumns` while
  // mounted; turning the device builds a new one. The grid is exactly as wide as its cells, 5 × 70
  // = 350 in the example, which lets `alignSelf` centre it.
  return (
    <AppModal label={title} onClose={onClose}>
      <HeaderModal title={title} onCloseModal={onClose} />
      {names ? (
        <List
          key={columns}
          data={names}
          numColumns={columns}
          keyExtractor={(name) => name}
          renderItem={drawCell}
          contentContainerStyle={[styles.grid, { width: columns * CELL }]}
          ListFooterComponent={ListFinalMark}
        />
      ) : (
        <NotLoaded load={load} icon="image" failureText={t('MVL_no_se_ha_podido_cargar_la_lista')} />
      )}
    </AppModal>
  );
}

/**
 * The size and margin of `generic` must add up to CELL, or the rows no longer fit the computed
 * width.
 */
const styles = StyleSheet.create({
  picture: { flexDirection: 'row', alignItems: 'center', gap: 24, paddingVertical: 12 },
  dialog: { alignItems: 'center', gap: 12, padding: 20 },
  title: { fontSize: 18, fontWeight: '500', color: AppColors.secondary },
  grid: { alignSelf: 'center', paddingTop: 10 },
  generic: { width: 60, height: 60, margin: 5, borderRadius: 10 },
});
