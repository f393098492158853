/// <reference types="expo/types/metro-require" />
import { type ComponentType, useSyncExternalStore } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { Providers } from '@/app/Providers';
import { Icon } from '@/components/ui/icons/Icon';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors, AppStyles } from '@/components/ui/theme';

/**
 * Metro gathers the matching files when it bundles, so a new `.tsx` file placed directly in
 * `sections` appears without being registered here. Subfolders are left out.
 */
const files = require.context('./sections', false, /\.tsx$/);
/**
 * Turns './Avatars.tsx' into 'Avatars', the name used in the address.
 */
const names = files.keys().map((file) => file.slice('./'.length, -'.tsx'.length));

/**
 * Stays outside the component so that its identity is stable; a new function at each render would
 * make React subscribe again each time.
 */
function onHashChange(listener: () => void) {
  window.addEventListener('hashchange', listener);
  return () => window.removeEventListener('hashchange', listener);
}

/** `/gallery/#Name` shows the file `sections/Name.tsx` over the whole page; any other address lists them all. */
export function Gallery() {
  // Drops the leading '#'. With no hash the name is empty, matches no section and leads to the
  // index.
  const name = useSyncExternalStore(onHashChange, () => window.location.hash.slice(1));
  // The key remounts the providers when the name changes, so state held in them does not pass from
  // one section to the next.
  return <Providers key={name}>{names.includes(name) ? <Section name={name} /> : <Index />}</Providers>;
}

/** A section that fills the page keeps its own scrolling; a longer one scrolls here. */
function Section({ name }: { name: string }) {
  // Loads the module by the key the context knows. An unknown key would throw, which is why the
  // caller checks `names` first.
  const Content = files<{ default: ComponentType }>(`./${name}.tsx`).default;
  return (
    <ScrollView style={AppStyles.container} contentContainerStyle={styles.section} keyboardShouldPersistTaps="handled">
      <Content />
    </ScrollView>
  );
}

/**
 * Pressing an entry only changes the hash; the resulting event makes `Gallery` draw the section.
 */
function Index() {
  return (
    <ScrollView style={AppStyles.container}>
      <Text role="heading" style={[AppStyles.h1, styles.heading]}>
        Quelva components
      </Text>
      <View style={styles.entries}>
        {names.map((name) => (
          <Touchable
            key={name}
            role="link"
            label={name}
            style={styles.entry}
            onPress={() => window.location.assign(`#${name}`)}
          >
            <Text style={styles.name}>{name}</Text>
            <Icon name="chevron-right" size={16} color={AppColors.darkGray} />
          </Touchable>
        ))}
      </View>
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  section: { flex: 1 },
  heading: { padding: 16, color: AppColors.primary },
  entries: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, paddingHorizontal: 16, paddingBottom: 16 },
  entry: {
    flexDirection: 'row',
    flexGrow: 1,
    flexBasis: 170,
    paddingHorizontal: 12,
    borderRadius: 8,
    backgroundColor: AppColors.lightGray,
  },
  name: { flex: 1, fontSize: 16, color: AppColors.textPrimary },
});
