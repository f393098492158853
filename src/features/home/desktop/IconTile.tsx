/*
 * Draws a desktop icon as a tile with a picture or glyph, its name, a count of pending
 * notifications and a mark for mail shortcuts. The count is not part of the icon's record: it is
 * looked up in the notification counters of the store, by the ids in the icon's params. For a
 * folder the counts of its members are added up.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Badge } from '@/components/ui/Badge';
import { flagsColors } from '@/components/ui/ColorUtils';
import { typeEntities as kinds } from '@/components/ui/EntitiesUtils';
import type { GlyphName } from '@/components/ui/icons/glyphs';
import { Icon } from '@/components/ui/icons/Icon';
import { FastImageQuelva } from '@/components/ui/images/FastImageQuelva';
import { AppColors } from '@/components/ui/theme';
import { useAppSelector } from '@/core/store/hooks';
import type { RootState } from '@/core/store/store';
import { normalizeQuelvaUrlImage } from '@/core/utils/imageUrl';
import { isMailShortcut } from './iconActions';
import type { DesktopIconRecord } from './records';

const GLYPHS: Partial<Record<number, GlyphName>> = {
  [kinds.actividad]: 'file-lines',
  [kinds.comentario]: 'file-lines',
  [kinds.mensaje]: 'envelope',
  [kinds.carpeta]: 'folder-open',
  [kinds.libreta]: 'book',
  [kinds.tarea]: 'check',
  [kinds.evento]: 'calendar-days',
  [kinds.conversacion]: 'comment',
  [kinds.busqueda]: 'magnifying-glass',
  [kinds.chatSoporte]: 'glyph-quelva-chat-soporte-generico_small',
  [kinds.url]: 'earth-africa',
  [kinds.areaTrabajo]: 'chalkboard',
  [kinds.metaformulario]: 'glyph-quelva-metaformularios',
  [kinds.ticketIncidencia]: 'bug',
  // These three have a picture; the glyph stands in for a missing one.
  [kinds.red]: 'cluster',
  [kinds.persona]: 'user',
  [kinds.fichero]: 'file',
};
/**
 * Typed as unknown so that includes accepts any idEntidad.
 */
const PICTURED: unknown[] = [kinds.red, kinds.persona, kinds.fichero];

/**
 * Gives 0 for a missing icon, for missing counters and for kinds other than a person or a network,
 * so callers can add the results without checks.
 */
function pendingOf(state: RootState, icon: DesktopIconRecord | undefined): number {
  const counters = state.notifications.notifications;
  const { idRed, idGrupo, idPersona = '' } = icon?.params ?? {};
  if (icon?.idEntidad === kinds.persona) return counters?.numNotificacionesPorPersona?.[idPersona] ?? 0;
  if (icon?.idEntidad !== kinds.red) return 0;
  // Without a group the icon stands for the network as a whole. With one the key joins both ids,
  // so network 5 and group 12 look up '5:12'.
  if (idGrupo === undefined) return counters?.numNotificacionesPorRed?.[idRed ?? ''] ?? 0;
  return counters?.numNotificacionesPorRedGrupo?.[`${idRed}:${idGrupo}`] ?? 0;
}

/** A folder counts what its members count. */
export function badgeOf(state: RootState, icon: DesktopIconRecord): number {
  if (!icon.esCarpeta) return pendingOf(state, icon);
  const { icons, levels } = state.icons;
  // Members with 2, 0 and 3 pending give 5. The sum goes one level deep, and an id whose record is
  // absent adds 0.
  return (levels?.[icon.idIcono] ?? []).reduce<number>((sum, id) => sum + pendingOf(state, icons[id]), 0);
}

function Picture({ icon, size }: { icon: DesktopIconRecord; size: number }) {
  const { idEntidad = 0, urlImagen, esCarpeta, bandera, cerrada } = icon;
  // Needs both an address and one of the three kinds; an image address on another kind is ignored.
  if (urlImagen && PICTURED.includes(idEntidad)) {
    // Half the size as radius makes a person's picture a circle, while the others get slightly
    // rounded corners.
    const frame = { width: size, height: size, borderRadius: idEntidad === kinds.persona ? size / 2 : 5 };
    return (
      <FastImageQuelva
        accessibilityLabel=""
        source={{ uri: normalizeQuelvaUrlImage(urlImagen) }}
        resizeMode="cover"
        style={frame}
      />
    );
  }
  // Being a folder takes precedence over the kind, and a kind without an entry in the table gets
  // the question mark.
  const name = esCarpeta ? 'briefcase' : (GLYPHS[idEntidad] ?? 'question');
  // Closed outranks a flag. The resulting colour is used just for the 'file-lines' glyph, that is
  // for activities and comments; other glyphs stay white.
  const stateColor = cerrada ? AppColors.darkGray : bandera ? flagsColors[bandera] : undefined;
  return <Icon name={name} solid size={size} color={(name === 'file-lines' && stateColor) || AppColors.white} />;
}

export function IconTile({ icon, scale }: { icon: DesktopIconRecord; scale: number }) {
  // The selector returns a number, so a change in the counters redraws this tile only if its own
  // total differs.
  const count = useAppSelector((state) => badgeOf(state, icon));
  // A scale of 0.8 gives a padding of 4 and a picture of 44. The name, badge and mail mark keep
  // their size.
  return (
    <View style={[styles.tile, { padding: 5 * scale }]}>
      <Picture icon={icon} size={55 * scale} />
      <View style={styles.nameBox}>
        <Text numberOfLines={2} style={styles.name}>
          {icon.nombre}
        </Text>
      </View>
      {count > 0 && <Badge value={count} size={18} style={styles.badge} />}
      {isMailShortcut(icon) && <Icon name="at" solid size={25} color={AppColors.secondary} style={styles.mail} />}
    </View>
  );
}

const styles = StyleSheet.create({
  tile: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 5,
    backgroundColor: 'rgba(5, 0, 0, 0.3)',
  },
  nameBox: {
    alignSelf: 'stretch',
    justifyContent: 'center',
    minHeight: 32,
    marginTop: 6,
    padding: 2,
    borderRadius: 5,
    backgroundColor: AppColors.lightGray,
  },
  name: { fontSize: 12, lineHeight: 14, textAlign: 'center', color: AppColors.textPrimary },
  badge: { position: 'absolute', top: 2, right: 2 },
  mail: { position: 'absolute', top: 2, left: 2 },
});
