/*
 * Draws a net's picture and the two headings built around a net's name. NetPicture chooses between
 * the remote image, coloured initials and a glyph, and remembers an address that failed to load.
 * NetBar sets that picture beside the name, while NetLine is text alone.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { IconText } from '@/components/ui/badges/IconText';
import { Icon } from '@/components/ui/icons/Icon';
import { FastImageQuelva } from '@/components/ui/images/FastImageQuelva';
import { AppColors, AppStyles } from '@/components/ui/theme';
import { normalizeQuelvaUrlImage } from '@/core/utils/imageUrl';
import { initialsOf } from '@/core/utils/text/initials';
import { t } from '@/i18n';
import type { NetRecord } from '../records';

/**
 * Only the fields drawn, so that a draft which isn't a full record yet can be shown too.
 */
type Look = Pick<NetRecord, 'nombre' | 'urlImagen' | 'color1' | 'color2'>;

/** A net's picture; without one its initials in its colours, and a glyph when neither can be had. */
export function NetPicture({ net: { nombre, urlImagen, color1, color2 }, size }: { net: Look; size: number }) {
  // Keeps the address that failed rather than a flag, so a different address is tried without any
  // reset.
  const [broken, setBroken] = useState<string>();
  const square = { width: size, height: size };
  // The order of the cases matters: a picture that fails to load falls to the glyph, not to the
  // initials, because those need an absent address as well as a colour. At size 50 the glyph is 45
  // wide.
  return (
    <View aria-hidden style={[AppStyles.containerCentered, square, styles.picture, { borderRadius: size / 6 }]}>
      {urlImagen && urlImagen !== broken ? (
        <FastImageQuelva
          source={{ uri: normalizeQuelvaUrlImage(urlImagen) }}
          onError={() => setBroken(urlImagen)}
          style={square}
        />
      ) : color1 && !urlImagen ? (
        <IconText title={initialsOf(nombre || 'S N')} backgroundColor={color1} textColor={color2} size={size} />
      ) : (
        <Icon font="glyphicons" name="cluster" size={size - 5} color={AppColors.primary} />
      )}
    </View>
  );
}

/** Heads the screens that change a net. */
export function NetBar({ net }: { net: NetRecord }) {
  // The `!!` keeps a numeric 0 from being rendered as bare text, which React Native doesn't allow
  // outside a Text.
  return (
    <View style={styles.bar}>
      <View>
        <NetPicture net={net} size={50} />
        {!!net.favorita && <Icon name="star" solid size={15} color={AppColors.favorite} style={styles.star} />}
      </View>
      <Text role="heading" numberOfLines={1} style={styles.name}>
        {net.nombre}
      </Text>
    </View>
  );
}

/** Heads the screens of a net's members. */
export function NetLine({ net }: { net: NetRecord }) {
  // The inner Text inherits size and weight from the outer one and changes only the colour.
  return (
    <Text role="heading" numberOfLines={1} style={styles.line}>
      {t('MSG_red')}: <Text style={styles.lineName}>{net.nombre}</Text>
    </Text>
  );
}

/**
 * Must stand above `styles`, which spreads it while the module loads.
 */
const rule = { borderBottomWidth: 1, borderBottomColor: AppColors.sidebarHeaderSection };

/**
 * The star's negative offsets are relative to the View around the picture and let it overhang the
 * corner by 6. `flex: 1` on the name gives it the remaining width, so that a long one is cut to a
 * single line.
 */
const styles = StyleSheet.create({
  picture: { overflow: 'hidden' },
  bar: { ...rule, flexDirection: 'row', alignItems: 'center', gap: 14, paddingHorizontal: 16, paddingVertical: 10 },
  star: { position: 'absolute', top: -6, left: -6 },
  name: { flex: 1, fontSize: 18, fontWeight: '600', color: AppColors.primary },
  line: {
    ...rule,
    flexShrink: 0,
    padding: 12,
    fontSize: 16,
    fontWeight: 'bold',
    textAlign: 'center',
    color: AppColors.secondary,
  },
  lineName: { color: AppColors.primary },
});
