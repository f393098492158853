/*
 * Draws the coloured band that introduces a chart: the organisation's name, the chart's name, a
 * round logo and an optional description. The colour fills the band and also tints the building
 * icon that stands in when there is no logo, so that icon matches its surroundings.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Icon } from '@/components/ui/icons/Icon';
import { ImageQuelva } from '@/components/ui/images/ImageQuelva';
import { AppColors, AppStyles } from '@/components/ui/theme';
import { normalizeQuelvaUrlImage } from '@/core/utils/imageUrl';
import type { ChartData, ChartEntry } from '../../records';

interface Props {
  organization: NonNullable<ChartData['organizacion']>;
  chart: ChartEntry;
  /**
   * Comes separately from the chart because the caller has already replaced a missing colour with
   * the default.
   */
  color: string;
}

export function ChartBand({ organization: { nombre, urlImagen }, chart, color }: Props) {
  return (
    <View style={[styles.band, { backgroundColor: color }]}>
      <Text role="heading" numberOfLines={1} style={[styles.text, styles.organization]}>
        {nombre}
      </Text>
      <Text numberOfLines={1} style={styles.text}>{`- ${chart.nombre} -`}</Text>
      <View style={[AppStyles.containerCentered, styles.circle]}>
        {urlImagen ? (
          <ImageQuelva source={{ uri: normalizeQuelvaUrlImage(urlImagen) }} resizeMode="contain" style={styles.logo} />
        ) : (
          <Icon name="building" size={40} color={color} />
        )}
      </View>
      {!!chart.descripcion && (
        <Text numberOfLines={2} style={styles.text}>
          {chart.descripcion}
        </Text>
      )}
    </View>
  );
}

/**
 * The circle's radius is half its side of 80. A square logo of 56 has a diagonal of about 79, so
 * its corners just fit inside the circle without being clipped.
 */
const styles = StyleSheet.create({
  band: { alignItems: 'center', gap: 2, paddingHorizontal: 24, paddingVertical: 16 },
  text: { maxWidth: '100%', fontSize: 14, lineHeight: 20, textAlign: 'center', color: AppColors.white },
  organization: { fontSize: 20, lineHeight: 26, fontWeight: '600' },
  circle: {
    width: 80,
    height: 80,
    marginVertical: 8,
    borderRadius: 40,
    overflow: 'hidden',
    backgroundColor: AppColors.white,
  },
  logo: { width: 56, height: 56 },
});
