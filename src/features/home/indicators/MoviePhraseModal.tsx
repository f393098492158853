/*
 * Puts a film button on the home tab that opens a full black screen with the film quote of the
 * hour. The quote is fetched on the press and kept in state until the modal closes.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, Text } from 'react-native';
import { HeaderModal } from '@/components/ui/headers/HeaderModal';
import { Icon } from '@/components/ui/icons/Icon';
import { AppModal } from '@/components/ui/overlays/AppModal';
import { AppColors } from '@/components/ui/theme';
import { t } from '@/i18n';
import { IconHome } from '../components/IconHome';
import type { FilmQuoteRecord } from './filmQuotes';
import { quoteOfTheHour } from './quoteOfTheHour';

const AMBER = '#F57F17';

export function MoviePhraseModal() {
  // The quote is wrapped in an object so that "open without a quote" differs from "closed". If
  // `quoteOfTheHour` returns undefined, the state is `{ quote: undefined }`: the modal still
  // opens, with the film icon alone.
  const [shown, setShown] = useState<{ quote?: FilmQuoteRecord }>();
  // Clears the quote along with the visibility, so the next press asks for it again. While the
  // modal stays open the quote does not change, even when the hour does.
  const close = () => setShown(undefined);
  const label = t('MVL_frase_de_pelicula');
  return (
    <>
      <IconHome
        label={label}
        name="film"
        color={AMBER}
        bgColor={AppColors.black}
        onPress={() => setShown({ quote: quoteOfTheHour() })}
      />
      <AppModal visible={!!shown} onClose={close} label={label} style={styles.screen}>
        <HeaderModal
          title=" "
          onCloseModal={close}
          backgroundColor={AppColors.black}
          textColor={AMBER}
          showHeaderBorderBottom={false}
        />
        <ScrollView contentContainerStyle={styles.body}>
          <Icon name="film" solid size={160} color={AMBER} />
          {shown?.quote && (
            <>
              <Text style={styles.quote}>
                <Text style={styles.mark}>“ </Text>
                {shown.quote.frase}
                <Text style={styles.mark}> ”</Text>
              </Text>
              <Text style={styles.film}>{shown.quote.pelicula}</Text>
            </>
          )}
        </ScrollView>
      </AppModal>
    </>
  );
}

const styles = StyleSheet.create({
  screen: { backgroundColor: AppColors.black },
  body: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', gap: 24, padding: 24, paddingBottom: 80 },
  quote: { fontSize: 28, lineHeight: 42, textAlign: 'center', color: AppColors.white },
  mark: { fontSize: 40, color: AppColors.highlight },
  film: { fontSize: 25, textAlign: 'center', color: AMBER },
});
