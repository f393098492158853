/*
 * Draws one desktop icon by id, as a note or as a tile, and handles its press, its long-press menu
 * and its shake. Opening, moving and deleting go through one shared submit, whose busy flag puts a
 * cover over the icon. The record is read from the store here, so the parent passes only an id and
 * measurements.
 */
import { memo, useEffect, useState } from 'react';
import { Animated, Easing, StyleSheet } from 'react-native';
import { BusyCover } from '@/components/ui/BusyCover';
import { typeEntities } from '@/components/ui/EntitiesUtils';
import { confirm } from '@/components/ui/overlays/confirm';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { offer, option } from '@/components/ui/sheet/menuEntries';
import { Touchable } from '@/components/ui/Touchable';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import type { Id } from '@/core/utils/sameId';
import { t } from '@/i18n';
import { animationDriver } from '@/platform/animationDriver';
import { deleteDesktopIcon, moveIconOutFolder, removeIconAnimation } from './actions';
import { IconNote } from './IconNote';
import { IconTile } from './IconTile';
import { openIcon } from './iconActions';

/**
 * iconSize leaves out the margin: the icon takes up iconSize + 2 * iconOffset in each direction.
 */
type Props = { id: Id; iconSize: number; resizeFactor: number; iconOffset: number };

/**
 * Starts and ends at 0, so the icon comes to rest where it was.
 */
const SHAKE = { inputRange: [0, 0.08, 0.25, 0.41, 0.58, 0.75, 0.92, 1], outputRange: [0, -10, 10, -10, 10, -5, 5, 0] };

/** Plays the shake that the server has asked for, once. */
function useShake(id: Id, asked: boolean | undefined) {
  const dispatch = useAppDispatch();
  const [progress] = useState(() => new Animated.Value(0));
  useEffect(() => {
    if (!asked) return;
    // An earlier shake has left the value at 1, so it must go back to 0 to play again.
    progress.setValue(0);
    Animated.timing(progress, {
      toValue: 1,
      duration: 1000,
      easing: Easing.inOut(Easing.ease),
      ...animationDriver,
    }).start();
    // Clears the request as soon as the shake starts, so that a remount does not repeat it. The
    // effect then runs again and returns early; it has no cleanup, so the animation plays on.
    dispatch(removeIconAnimation(id));
  }, [asked, id, progress, dispatch]);
  return { transform: [{ translateX: progress.interpolate(SHAKE) }] };
}

/**
 * The props are plain values, so memo spares an icon whose id and measurements are unchanged when
 * the grid redraws.
 */
export const IconDesktop = memo(function IconDesktop({ id, iconSize, resizeFactor, iconOffset }: Props) {
  const icon = useAppSelector(({ icons }) => icons.icons[id]);
  const { busy, submit } = useSubmit();
  const shake = useShake(id, icon?.animate);
  // The record can be gone while the id is still listed. The return has to come after the hooks,
  // which must run in the same order on each render.
  if (!icon) return null;
  const isNote = icon.idEntidad === typeEntities.pagina;

  async function remove() {
    if (await confirm(t('MSG_eliminar_icono'), undefined, { cancelable: false }))
      await submit(deleteDesktopIcon({ idIcono: id }));
  }
  // The entry for moving out is built only for an icon inside a folder: an idCarpeta of 0, '0' or
  // undefined turns into 0 or NaN and stops there.
  const openOptions = () =>
    offer([
      Number(icon.idCarpeta) &&
        option('move', t('MSG_sacar_del_proyecto'), 'folder-arrow-up', () =>
          submit(moveIconOutFolder({ idIcono: id })),
        ),
      option('eliminar', t('MSG_eliminar'), 'trash-can', remove),
    ]);

  return (
    <Animated.View style={[{ width: iconSize, height: iconSize, margin: iconOffset }, shake]}>
      <Touchable
        label={(isNote && icon.titulo) || icon.nombre || t('MSG_ver')}
        onPress={() => submit(openIcon(icon))}
        onLongPress={openOptions}
        style={styles.cell}
      >
        {isNote ? <IconNote icon={icon} /> : <IconTile icon={icon} scale={1 - resizeFactor} />}
      </Touchable>
      {busy && <BusyCover />}
    </Animated.View>
  );
});

const styles = StyleSheet.create({ cell: { flex: 1, overflow: 'hidden' } });
