/*
 * Draws one net as a tile with picture, name, border, corner icons, unread badge and status
 * ribbon. The record is first reduced to a few values: unread count, status, blocked flag and type
 * mark. Both the visible parts and the spoken label are built from these, so the two agree.
 * Memoisation and a selector that returns a single number keep a tile from rendering again when
 * only another net's counter changes.
 */
import { memo } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Badge } from '@/components/ui/Badge';
import type { GlyphName } from '@/components/ui/icons/glyphs';
import { Icon } from '@/components/ui/icons/Icon';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { useAppSelector } from '@/core/store/hooks';
import { t } from '@/i18n';
import {
  esRedEncuesta,
  esRedFinanciera,
  esRedMailings,
  estaRedCifrada,
  getNetStatus,
  isNetBlocked,
} from '../../NetUtils';
import type { NetRecord } from '../../records';
import { NetPicture } from '../NetHeading';

type Props = {
  net: NetRecord;
  pictureSize: number;
  /** Marked as read on this screen: no counter, whatever the counters say. */
  isRead: boolean;
  onPress: (net: NetRecord) => void;
  onLongPress?: (net: NetRecord) => void;
};

/**
 * The order of the tests decides which mark wins, since a tile shows at most one. A survey gets
 * the clipboard even if it is encrypted. The financial test runs only inside the encrypted branch,
 * so a financial net without encryption gets no piggy bank and falls through to the mailings test.
 */
function typeMark(net: NetRecord): { name: GlyphName; color: string } | undefined {
  if (esRedEncuesta(net)) return { name: 'clipboard-list', color: AppColors.redEncuesta };
  if (estaRedCifrada(net)) {
    return esRedFinanciera(net)
      ? { name: 'piggy-bank', color: AppColors.redFinanciera }
      : { name: 'file-lock', color: AppColors.redEncriptada };
  }
  return esRedMailings(net) ? { name: 'envelopes', color: AppColors.link } : undefined;
}

export const NetItem = memo(function NetItem({ net, pictureSize, isRead, onPress, onLongPress }: Props) {
  // Muted nets and nets marked as read count as 0, and so does a net without an entry in the
  // counters. For a muted net this also keeps the badge out of the top right corner, which the
  // mute icon uses.
  const unread = useAppSelector(({ notifications }) =>
    isRead || net.silenciada ? 0 : (notifications.notifications?.numNotificacionesPorRed?.[net.idRed] ?? 0),
  );
  const status = getNetStatus(net);
  const blocked = isNetBlocked(net);
  const type = typeMark(net);
  // Blocked outranks favourite, here as in the top left corner, where the lock takes the star's
  // place.
  const borderColor = blocked ? AppColors.darkGray : net.favorita ? AppColors.favorite : AppColors.sidebarHeaderSection;
  // Entries that don't apply are false, undefined or 0 and are filtered out before joining. A net
  // named Ventas with 3 unread and no other state reads as "Ventas, 3"; with none unread, just
  // "Ventas".
  const spoken = [
    net.nombre,
    blocked && t('MSG_red_bloqueada'),
    status.color && t(status.labelNet),
    net.silenciada ? t('MVL_notificaciones_silenciadas') : unread,
  ];

  // Flags from the record are turned into booleans with !! before they guard an element, because
  // React Native can't render a bare 0 or string outside a Text.
  return (
    <Touchable
      label={spoken.filter(Boolean).join(', ')}
      onPress={() => onPress(net)}
      onLongPress={onLongPress && (() => onLongPress(net))}
      style={[styles.tile, { borderColor }, !!(net.oculta || status.color) && styles.dimmed]}
    >
      <NetPicture net={net} size={pictureSize} />
      <View style={styles.nameBox}>
        <Text numberOfLines={2} maxFontSizeMultiplier={1.2} style={styles.name}>
          {net.nombre}
        </Text>
      </View>
      {blocked ? (
        <Icon name="lock-keyhole" solid size={16} color={AppColors.darkGray} style={styles.topLeft} />
      ) : (
        !!net.favorita && <Icon name="star" solid size={16} color={AppColors.favorite} style={styles.topLeft} />
      )}
      {type && <Icon {...type} solid size={18} style={styles.left} />}
      {!!net.silenciada && <Icon name="volume-xmark" size={16} color={AppColors.darkGray} style={styles.topRight} />}
      {unread > 0 && <Badge value={unread} size={18} style={styles.topRight} />}
      {status.color && (
        <Text numberOfLines={1} allowFontScaling={false} style={[styles.ribbon, { backgroundColor: status.color }]}>
          {t(status.labelNet)}
        </Text>
      )}
    </Touchable>
  );
});

/**
 * The type icon and the ribbon overlap at mid height. The ribbon is rendered later, so it lies on
 * top. The tile's hidden overflow clips it to the rounded corners.
 */
const styles = StyleSheet.create({
  tile: { flex: 1, alignItems: 'center', overflow: 'hidden', paddingTop: 9, borderWidth: 1, borderRadius: 12 },
  dimmed: { backgroundColor: AppColors.lightGray, opacity: 0.6 },
  nameBox: { flex: 1, alignSelf: 'stretch', justifyContent: 'center', paddingHorizontal: 4 },
  name: { fontSize: 13, lineHeight: 15, textAlign: 'center', color: AppColors.textPrimary },
  topLeft: { position: 'absolute', top: 6, left: 6 },
  topRight: { position: 'absolute', top: 5, right: 5 },
  left: { position: 'absolute', top: '38%', left: 5 },
  ribbon: {
    position: 'absolute',
    top: '40%',
    right: 0,
    left: 0,
    paddingVertical: 2,
    fontSize: 12,
    fontWeight: 'bold',
    textAlign: 'center',
    color: AppColors.white,
  },
});
