/*
 * Displays the theme: its text styles on a sample sentence and its colours as named swatches.
 * Fonts and colours are read from the theme objects by their entries, so one added there appears
 * here without further work. The styles from `AppStyles` are picked by hand and have to be added
 * one by one.
 */
import { StyleSheet, Text, TextInput, View } from 'react-native';
import { AppColors, AppFonts, AppStyles } from '@/components/ui/theme';
import { Specimen } from '../Specimen';

export default function Theme() {
  return (
    <>
      <Specimen title="Text styles" style={styles.texts}>
        {Object.entries(AppFonts).map(([name, style]) => (
          <Text key={name} style={style}>
            {name}: El veloz murciélago, ação
          </Text>
        ))}
        <Text style={AppStyles.headerTitle}>Header title</Text>
        <Text style={AppStyles.formLabel}>Form label</Text>
        <Text style={AppStyles.baseText}>Body text</Text>
        <TextInput aria-label="Input" defaultValue="Input text" style={AppStyles.formInputStyle} />
      </Specimen>
      <Specimen title="Palette" row>
        {Object.entries(AppColors).map(([name, backgroundColor]) => (
          <View key={name} style={styles.color}>
            <View style={[styles.swatch, { backgroundColor }]} />
            <Text style={styles.name}>{name}</Text>
          </View>
        ))}
      </Specimen>
    </>
  );
}

/**
 * The fixed width makes the swatches line up in columns whatever the length of their names, and
 * the border keeps a colour visible that equals the background.
 */
const styles = StyleSheet.create({
  texts: { paddingHorizontal: 12, gap: 4 },
  color: { width: 112, alignSelf: 'flex-start' },
  swatch: { height: 32, borderRadius: 6, borderWidth: 1, borderColor: AppColors.actionButtonOpacity },
  name: { fontSize: 11, color: AppColors.textSecondary },
});
