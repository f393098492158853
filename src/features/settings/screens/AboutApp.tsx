/*
 * Shows the name, version, build and registration text that getAppInfo returns, with the logo
 * between them, on a gradient page that scrolls when the content is taller than the screen.
 */
import { Image, ScrollView, StyleSheet, Text, View } from 'react-native';
import { BackgroundLinearGradient } from '@/components/ui/screen/BackgroundLinearGradient';
import { AppColors } from '@/components/ui/theme';
import { getAppInfo } from '@/core/appInfo';
import { t } from '@/i18n';
import { logoQuelva } from '@/images/images';

export function AboutApp() {
  // Read on each render and not kept in state, as nothing here changes it. Version and build are
  // selectable, so they can be copied.
  const { appName, appVersion, appBuild, appRegister } = getAppInfo();
  return (
    <BackgroundLinearGradient>
      <ScrollView style={styles.page} contentContainerStyle={styles.content}>
        <Text role="heading" style={[styles.text, styles.name]}>
          {appName}
        </Text>
        <Text selectable style={styles.text}>{`${t('MSG_version')} ${appVersion}`}</Text>
        <Text selectable style={styles.text}>{`${t('MSG_compilacion')} ${appBuild}`}</Text>
        <View style={styles.plate}>
          <Image aria-hidden source={logoQuelva} style={styles.logo} />
        </View>
        <Text style={[styles.text, styles.register]}>{appRegister}</Text>
      </ScrollView>
    </BackgroundLinearGradient>
  );
}

/**
 * flexGrow lets short content fill the page and be centred, while longer content still scrolls. In
 * a style array the later entry wins, so the name is drawn at 32 and the registration at 13
 * instead of the 17 of text.
 */
const styles = StyleSheet.create({
  page: { alignSelf: 'stretch' },
  content: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', gap: 6, padding: 24 },
  text: { fontSize: 17, textAlign: 'center', color: AppColors.white },
  name: { marginBottom: 6, fontSize: 32, fontWeight: 'bold' },
  // The logo is drawn for light grounds.
  plate: { marginVertical: 28, padding: 24, borderRadius: 20, backgroundColor: AppColors.white },
  logo: { width: 189, height: 56 },
  register: { fontSize: 13 },
});
