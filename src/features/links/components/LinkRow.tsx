/*
 * Draws one link as a row: its address, description, action and expiry, with a button for further
 * options. A press on the texts decodes the short address and opens its target, while the button
 * offers a menu that depends on whether the link has expired. Opening and closing share one
 * `submit`, whose `busy` disables the options button and puts a spinner in place of its icon.
 */
import { memo } from 'react';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { Icon } from '@/components/ui/icons/Icon';
import { copyText } from '@/components/ui/outside/copyText';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { offer } from '@/components/ui/sheet/menuEntries';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { useToday } from '@/components/ui/useToday';
import { push } from '@/core/navigation/navigation';
import { formatDate, isToday } from '@/core/utils/dates';
import { t } from '@/i18n';
import { closeLinks } from '../actions';
import { decodeLink } from '../decodeLink';
import type { LinkRecord } from '../records';

/** The lifetime, in hours, that stands for "never". */
const ENDLESS = 657_000;

/**
 * The order of the checks matters: an expired link says so even when its lifetime was endless or
 * its date is missing.
 */
function Expiry({ link: { caducado, caducidad, fechaCaducidad } }: { link: LinkRecord }) {
  // The result goes unused. `isToday` below depends on the current day, which no prop carries.
  useToday();
  if (caducado) return <Text style={[styles.expiry, { color: AppColors.error }]}>{t('MSG_caducado')}</Text>;
  // `Number` lets the hours arrive as text too: 657000 and "657000" both count as endless. Without
  // a date there is nothing to format, so nothing is drawn.
  if (Number(caducidad) === ENDLESS || !fechaCaducidad) return null;

  return (
    <Text style={[styles.expiry, isToday(fechaCaducidad) && styles.today]}>
      {formatDate(fechaCaducidad, 'L\nHH:mm')}
    </Text>
  );
}

/**
 * `memo` compares the `link` object by identity. The links slice keeps the objects of the links it
 * does not change, so closing one link leaves the other rows undrawn.
 */
export const LinkRow = memo(function LinkRow({ link }: { link: LinkRecord }) {
  const { busy, submit } = useSubmit();
  const { idLink, URLShort = '', password, descripcion, entidad, caducado } = link;

  // Both copy entries are there in either state. An expired link then gets one entry, to reopen
  // it, which leads to the same `changeLink` screen as editing does; an open link can be edited or
  // closed. Only the link is passed on, so that screen has to load the lifetimes itself.
  async function openOptions() {
    const edit = () => push('changeLink', { link });
    await offer([
      { name: t('MSG_copiar_enlace'), run: () => copyText(URLShort, t('MSG_enlace_copiado_en_el_portapapeles')) },
      { name: t('MSG_copiar_contrasena'), run: () => copyText(password, t('MSG_password_copiado_en_el_portapapeles')) },
      ...(caducado
        ? [{ name: t('MSG_reabrir'), run: edit }]
        : [
            { name: `${t('MSG_ver')} / ${t('MSG_editar')}`, run: edit },
            { name: t('MSG_cerrar'), run: () => submit(closeLinks(idLink)) },
          ]),
    ]);
  }

  return (
    <View style={styles.row}>
      <Touchable
        role="link"
        label={descripcion || URLShort}
        onPress={() => submit(decodeLink({ url: URLShort }))}
        style={styles.texts}
      >
        <Text numberOfLines={1} style={styles.address}>
          {URLShort}
        </Text>
        {!!descripcion && (
          <Text numberOfLines={1} style={styles.description}>
            {descripcion}
          </Text>
        )}
        <Text style={styles.action}>
          <Text style={styles.bold}>{t('MVL_accion')}: </Text>
          {t('MSG_ver')} {entidad?.nombreInterfaz}
        </Text>
      </Touchable>
      <Expiry link={link} />
      <Touchable
        label={`${t('MSG_opciones')}: ${descripcion || URLShort}`}
        onPress={openOptions}
        disabled={busy}
        style={styles.options}
      >
        {busy ? (
          <ActivityIndicator aria-hidden color={AppColors.primary} />
        ) : (
          <Icon name="ellipsis-vertical" size={20} color={AppColors.closeIconColor} />
        )}
      </Touchable>
    </View>
  );
});

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', paddingLeft: 16 },
  texts: { flex: 1, gap: 2, paddingVertical: 10, paddingRight: 8 },
  address: { fontSize: 14, color: AppColors.link },
  description: { fontSize: 15, color: AppColors.textPrimary },
  action: { fontSize: 13, color: AppColors.closeIconColor },
  bold: { fontWeight: 'bold' },
  expiry: { fontSize: 13, textAlign: 'right', color: AppColors.textPrimary },
  today: { fontWeight: 'bold', color: AppColors.warning },
  options: { alignItems: 'center', alignSelf: 'stretch' },
});
