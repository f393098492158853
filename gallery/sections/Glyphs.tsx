/*
 * Draws the glyphs listed in the generated map, one section per font, each with its name below.
 * The names come from the keys of the map, so a glyph added to the JSON appears without a change
 * here.
 */
import { StyleSheet, Text, View } from 'react-native';
import glyphMaps from '@/components/ui/icons/fonts/glyphMaps.generated.json';
import type { GlyphName, IconFont } from '@/components/ui/icons/glyphs';
import { Icon } from '@/components/ui/icons/Icon';
import { AppColors } from '@/components/ui/theme';
import { Specimen } from '../Specimen';

/**
 * Object.keys returns plain strings, hence the cast to GlyphName. Names of the general font are
 * drawn three times, as light, regular and solid; those of the other fonts once.
 */
function Font({ title, font }: { title: string; font: IconFont }) {
  return (
    <Specimen title={title} row>
      {(Object.keys(glyphMaps[font]) as GlyphName[]).map((name) => (
        <View key={name} style={styles.cell}>
          <View style={styles.styles}>
            {font === 'general' && <Icon name={name} light size={26} color={AppColors.secondary} />}
            <Icon name={name} font={font} size={26} color={AppColors.secondary} />
            {font === 'general' && <Icon name={name} solid size={26} color={AppColors.secondary} />}
          </View>
          <Text style={styles.name}>{name}</Text>
        </View>
      ))}
    </Specimen>
  );
}

export default function Glyphs() {
  return (
    <>
      <Font title="Glyphicons" font="glyphicons" />
      <Font title="Quelva" font="quelva" />
      <Font title="General: light, regular, solid" font="general" />
    </>
  );
}

/**
 * The fixed width keeps columns aligned whatever the length of a name.
 */
const styles = StyleSheet.create({
  cell: { width: 112, alignItems: 'center', alignSelf: 'flex-start', gap: 2 },
  styles: { flexDirection: 'row', gap: 6 },
  name: { fontSize: 11, textAlign: 'center', color: AppColors.textSecondary },
});
