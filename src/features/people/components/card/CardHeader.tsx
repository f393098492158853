/*
 * Heads a person's card with the name and, where they exist, the alias and the mood. All of it
 * goes into the shared PersonHeader, the optional lines as its children.
 */
import { StyleSheet, Text, View } from 'react-native';
import { getMoodColor, getMoodFontAwesomeIcon } from '@/components/ui/EntitiesUtils';
import { Icon } from '@/components/ui/icons/Icon';
import type { PersonRecord } from '@/core/records';
import { bestUserName, cleanName, getUserMood } from '@/core/utils/UserUtils';
import { HeaderLine, PersonHeader } from '../PersonHeader';

/**
 * The name is asked for without the alias, because the alias gets a line of its own.
 */
export function CardHeader({ person }: { person: PersonRecord }) {
  const alias = cleanName(person.alias);
  const mood = getUserMood(person);
  // Worked out even without a mood, hence the optional chaining; the icon and the phrase share it.
  const color = getMoodColor(mood?.nivel);
  return (
    <PersonHeader person={person} name={bestUserName(person, { alias: false })} bandHeight={200}>
      {!!alias && <HeaderLine text={`( ${alias} )`} />}
      {mood && (
        <View style={styles.mood}>
          <Icon name={getMoodFontAwesomeIcon(mood.nivel)} size={25} color={color} />
          <Text style={[styles.phrase, { color }]}>{mood.frase}</Text>
        </View>
      )}
    </PersonHeader>
  );
}

const styles = StyleSheet.create({
  mood: { flexDirection: 'row', alignItems: 'center', gap: 8, maxWidth: '100%', marginTop: 4 },
  phrase: { flexShrink: 1, fontSize: 16, fontWeight: '500' },
});
