/*
 * Lets the person tick files from the app's own clipboard, which lives in the store, and hands the
 * ticked ones back to the caller. The opener waits on an overlay: confirming resolves it with the
 * chosen records, and closing it ends in an empty list. Ticks are local to the open chooser,
 * whereas removing a file changes the store at once and is not undone by closing. Viewing a file
 * downloads it and then closes the chooser, so that path ends without a choice.
 */
import dayjs from 'dayjs';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { BusyCover } from '@/components/ui/BusyCover';
import { Button } from '@/components/ui/controls/Button';
import { RemoveButton } from '@/components/ui/controls/IconButton';
import { HeaderModal } from '@/components/ui/headers/HeaderModal';
import { AppModal } from '@/components/ui/overlays/AppModal';
import { type OverlayControls, openOverlay } from '@/components/ui/overlays/openOverlay';
import { showToast } from '@/components/ui/overlays/showToast';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { List } from '@/components/ui/screen/List';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { AppStyles } from '@/components/ui/theme';
import { useToday } from '@/components/ui/useToday';
import { CheckRow } from '@/containers/picker/CheckRow';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { flipped } from '@/core/utils/flipped';
import type { Id } from '@/core/utils/sameId';
import { type TextKey, t } from '@/i18n';
import { FileIconList } from '../components/FileIconList';
import { handeDownloadFile } from '../download/downloads';
import { viewFileOrAlert } from '../download/handleFileViewer';
import { typeFiles } from '../FilesUtils';
import { type CopiedFileRecord, filesSlice } from '../filesSlice';

const TITLE = t('MVL_portapapeles_quelva');

const ORIGINS: Record<number, TextKey> = {
  [typeFiles.activity]: 'MSG_actividad',
  [typeFiles.comment]: 'MSG_comentario',
  [typeFiles.message]: 'MSG_mensaje',
  [typeFiles.task]: 'MSG_tarea',
  [typeFiles.chat]: 'MSG_chat',
};

/**
 * A kind with no entry in ORIGINS leaves the origin blank in the first line. fromNow and the LLL
 * format come from the dayjs plugins relativeTime and localizedFormat, so both must be registered
 * before a row is drawn.
 */
function linesOf({ tipoArchivo = 0, copiedAt }: CopiedFileRecord) {
  const origin = ORIGINS[tipoArchivo];
  return [
    t('MVL_copiado_desde', { origen: origin ? t(origin) : '' }),
    t('MVL_copiado', { hace: dayjs(copiedAt).fromNow() }),
    dayjs(copiedAt).format('LLL'),
  ];
}

/** Opens the app's own clipboard. Gives the chosen files, lowest id first; none when it is closed. */
export const chooseCopiedFiles = async () =>
  (await openOverlay<CopiedFileRecord[]>((controls) => <CopyToQuelvaFiles {...controls} />)) ?? [];

function CopyToQuelvaFiles({ resolve, dismiss }: OverlayControls<CopiedFileRecord[]>) {
  useToday();
  const dispatch = useAppDispatch();
  // Object.values lists integer-like keys in ascending order, whatever the order of copying. The
  // rows are shown reversed but the answer keeps this order: with ids 4, 9 and 12 the rows run 12,
  // 9, 4, and ticking 12 and then 4 resolves with 4, 12.
  const copied = Object.values(useAppSelector(({ files }) => files.ficherosCopiados));
  const [checked, setChecked] = useState<ReadonlySet<Id>>(new Set());
  // Filtered from the store's files, not built from the ticks, so a file removed after it was
  // ticked drops out of the answer and no longer enables the confirm button.
  const chosen = copied.filter(({ idFichero }) => checked.has(idFichero));
  const { busy, submit } = useSubmit();

  async function view(file: CopiedFileRecord) {
    const outcome = await submit(handeDownloadFile(file), (path) => {
      dismiss();
      return viewFileOrAlert({ path, displayName: file.nombre ?? '' });
    });
    // A cancelled download stays silent, and so does an undefined outcome; other failures show
    // their text.
    if (outcome?.ok === false && outcome.failure.kind !== 'cancelled') showToast(outcome.failure.text);
  }

  return (
    <AppModal label={TITLE} onClose={dismiss}>
      <HeaderModal title={TITLE} onCloseModal={dismiss} />
      <View style={AppStyles.container}>
        <List
          data={[...copied].reverse()}
          keyExtractor={({ idFichero }) => String(idFichero)}
          contentContainerStyle={styles.list}
          ListEmptyComponent={<EmptyState icon="clipboard" title={t('MVL_no_hay_archivos')} />}
          renderItem={({ item }) => (
            <View>
              <CheckRow
                picture={<FileIconList file={item} iconSize={36} />}
                title={item.nombre ?? ''}
                lines={linesOf(item)}
                height={132}
                checked={checked.has(item.idFichero)}
                onPress={() => setChecked(flipped(checked, item.idFichero))}
              />
              <View style={styles.buttons}>
                <Button type="clear" title={t('MSG_ver')} onPress={() => view(item)} />
                <RemoveButton
                  of={item.nombre}
                  onPress={() => dispatch(filesSlice.actions.FILES_REMOVE_FROM_CLIPBOARD(item))}
                />
              </View>
            </View>
          )}
        />
        {busy && <BusyCover />}
      </View>
      <FooterScreen
        addMarginBottom
        cancelBtnText={t('MSG_cerrar')}
        cancelBtnAction={dismiss}
        confirmBtnText={t('MSG_aceptar')}
        confirmBtnDisabled={!chosen.length}
        confirmBtnAction={() => resolve(chosen)}
      />
    </AppModal>
  );
}

/**
 * The buttons lie over the lower right corner of the 132 high row, so they add no height to it and
 * a press on them does not flip the tick. The growing list lets the empty state fill the screen.
 */
const styles = StyleSheet.create({
  list: { flexGrow: 1 },
  buttons: { position: 'absolute', right: 6, bottom: 0, flexDirection: 'row' },
});
