/*
 * Lays out the forms that precede a session: a background, a scrolling column and a white card
 * with logo, title, hint and the form itself as children. The ScrollView lets a tap reach a button
 * while the keyboard is open, where the default would spend the first tap on closing it. The frame
 * holds no state and knows nothing of the form inside.
 */
import type { ReactNode } from 'react';
import { Image, ScrollView, StyleSheet, Text, View } from 'react-native';
import { BackgroundImageQuelva } from '@/components/ui/background/BackgroundImageQuelva';
import { PlatformAwareKeyboardSpacer } from '@/components/ui/screen/PlatformAwareKeyboardSpacer';
import { useInsets } from '@/components/ui/screen/useInsets';
import { AppColors } from '@/components/ui/theme';
import { logoQuelva } from '@/images/images';

type Props = { title: string; hint: string; testID?: string; children: ReactNode };

/** A card on the picture of the day, for the forms that come before a session. */
export function LoginFrame({ title, hint, testID, children }: Props) {
  // The insets are added to the 20 points of margin, so a top inset of 47 gives a padding of 67
  // and the card stays clear of the system bars.
  const { top, bottom } = useInsets();
  return (
    <BackgroundImageQuelva>
      <ScrollView
        keyboardShouldPersistTaps="handled"
        testID={testID}
        contentContainerStyle={[styles.column, { paddingTop: top + 20, paddingBottom: bottom + 20 }]}
      >
        <View style={styles.card}>
          <Image aria-label="Quelva" source={logoQuelva} resizeMode="contain" style={styles.logo} />
          <View style={styles.texts}>
            <Text role="heading" style={styles.title}>
              {title}
            </Text>
            <Text style={styles.hint}>{hint}</Text>
          </View>
          {children}
        </View>
      </ScrollView>
      <PlatformAwareKeyboardSpacer />
    </BackgroundImageQuelva>
  );
}

/**
 * The growing column centres a short card and still scrolls a tall one. On a window 390 wide the
 * card takes 350, after 20 of padding on either side; on a wide one it stops at 400.
 */
const styles = StyleSheet.create({
  column: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', paddingHorizontal: 20 },
  card: {
    width: '100%',
    maxWidth: 400,
    gap: 14,
    padding: 24,
    paddingTop: 32,
    borderRadius: 24,
    backgroundColor: AppColors.white,
    boxShadow: '0 12px 40px rgba(23, 35, 61, 0.3)',
  },
  logo: { alignSelf: 'center', width: 162, height: 48 },
  texts: { gap: 4, marginVertical: 8 },
  title: { fontSize: 21, lineHeight: 28, fontWeight: '500', textAlign: 'center', color: AppColors.secondary },
  hint: { fontSize: 15, lineHeight: 21, textAlign: 'center', color: AppColors.closeIconColor },
});
