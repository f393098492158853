/*
 * Shows when the account was last accessed and how many failed attempts came before, either as a
 * card or folded into a round button. Closing the card stores the access date it showed, and the
 * next mount compares that with the current date to choose the form. The card also links to the
 * privacy policy and, where configured, shows the app's register text.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { IconButton } from '@/components/ui/controls/IconButton';
import { Icon } from '@/components/ui/icons/Icon';
import { openOutside } from '@/components/ui/outside/openOutside';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { AppConfig } from '@/core/AppConfig';
import type { PersonRecord } from '@/core/records';
import { readText, remove, write } from '@/core/storage/database';
import { t } from '@/i18n';
import { IconHome } from '../components/IconHome';

const PURPLE = '#673AB7';
/** Holds the access whose card was closed. */
const KEY = 'hideInfoLogin';

/** The last access to the account. Closed, it stays closed until there has been another. */
export function InfoLogin({ loginData }: { loginData: NonNullable<PersonRecord['datosLogin']> }) {
  // The defaults cover undefined fields only, so a record without a count shows 0 attempts.
  const { ultimoAccesoExitoso: strDate = '', numIntentosErroneosAntesDeIntentoExitoso: attempts = 0 } = loginData;
  // Read once, when mounted. If the card for 09/03 was closed, 09/03 is stored and it starts
  // folded; after an access on 10/03 the two differ and it starts open. A new date arriving while
  // it is mounted does not unfold it.
  const [open, setOpen] = useState(() => readText(KEY) !== strDate);
  // Storage and state change together. Unfolding removes the stored date, so the card is also open
  // at the next mount; folding writes the date of this access, not a plain yes or no, which is
  // what lets a later access open it again.
  function unfold(show: boolean) {
    if (show) remove(KEY);
    else write(KEY, strDate);
    setOpen(show);
  }

  if (!open) {
    return (
      <View style={styles.folded}>
        <IconHome label={t('MSG_ultimo_acceso')} name="user-shield" bgColor={PURPLE} onPress={() => unfold(true)} />
      </View>
    );
  }
  // One text serves as both the visible link and its accessible label.
  const policy = `${t('MSG_mostrar')} ${t('MSG_politica_de_privacidad')}`;
  return (
    <View style={styles.card}>
      <View style={styles.strip}>
        <Icon name="user-shield" light size={25} color={AppColors.white} />
      </View>
      <View style={styles.panel}>
        <Text style={styles.title}>{t('MSG_actividad_reciente__INCIDENCIAS')}:</Text>
        <Text style={styles.label}>{t('MSG_ultimo_acceso')}</Text>
        <Text style={styles.value}>{strDate}</Text>
        <Text style={styles.label}>
          {t('MSG_numero_de_reintentos')}: <Text style={styles.value}>{attempts}</Text>
        </Text>
        <Touchable
          compact
          role="link"
          label={policy}
          onPress={() => openOutside(`${AppConfig.publicSiteUrl}/politicas/aviso-legal`)}
        >
          <Text style={styles.link}>{policy}</Text>
        </Touchable>
        {!!AppConfig.appRegister && <Text style={styles.register}>{AppConfig.appRegister}</Text>}
      </View>
      <IconButton
        icon="xmark"
        color={AppColors.closeIconColor}
        label={t('MVL_ocultar_ultimo_acceso')}
        onPress={() => unfold(false)}
        style={styles.close}
      />
    </View>
  );
}

/**
 * `folded` is taller than its button, and "box-none" lets touches around the button through to
 * what lies beneath. `close` lies over the card's corner and takes no room from the panel.
 */
const styles = StyleSheet.create({
  folded: { height: 100, justifyContent: 'center', pointerEvents: 'box-none' },
  card: {
    width: 265,
    flexDirection: 'row',
    overflow: 'hidden',
    borderTopLeftRadius: 8,
    borderBottomLeftRadius: 8,
    backgroundColor: AppColors.white,
    boxShadow: '0 2px 8px rgba(0, 0, 0, 0.2)',
  },
  strip: { width: 46, alignItems: 'center', justifyContent: 'center', backgroundColor: PURPLE },
  panel: { flex: 1, gap: 2, padding: 10 },
  title: { fontSize: 14, fontWeight: 'bold', color: AppColors.primary },
  label: { fontSize: 13, fontWeight: 'bold', color: AppColors.textPrimary },
  value: { fontSize: 12, fontWeight: 'normal', color: AppColors.textPrimary },
  link: { fontSize: 13, color: AppColors.link },
  register: { fontSize: 10, textAlign: 'right', color: AppColors.closeIconColor },
  close: { position: 'absolute', top: 0, right: 0 },
});
