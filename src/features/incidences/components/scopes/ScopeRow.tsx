/*
 * Shows one scope with its picture, description and status lines, and an options menu built from
 * the user's permissions. Editing entries navigate to other screens, while muting, unmuting and
 * archiving are submitted from the row, which is covered while that runs. Archiving first asks for
 * confirmation and then for the password. The password prompt and the status line are exported for
 * use elsewhere.
 */
import { StyleSheet, Text, View } from 'react-native';
import { BusyCover } from '@/components/ui/BusyCover';
import { OptionsButton } from '@/components/ui/controls/IconButton';
import type { GlyphName } from '@/components/ui/icons/glyphs';
import { Icon } from '@/components/ui/icons/Icon';
import { ImageQuelva } from '@/components/ui/images/ImageQuelva';
import { confirm } from '@/components/ui/overlays/confirm';
import { ListItemTitle } from '@/components/ui/screen/ListItemTitle';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { offer, offered, option } from '@/components/ui/sheet/menuEntries';
import { AppColors } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import { normalizeQuelvaUrlImage } from '@/core/utils/imageUrl';
import { confirmWithPassword } from '@/features/session/password/PasswordConfirmationModal';
import { t } from '@/i18n';
import { archiveScope, subscribeUnsubscribeScope } from '../../actions/scopes';
import type { IncidenceScopeRecord } from '../../records';

/**
 * Callers should await the answer and go on only if it is truthy, as archive does. The text is
 * translated on each call.
 */
export const askPassword = () =>
  confirmWithPassword({ infoText: t('MSG_para_confirmar_la_operacion_introduzca_su_contrasena') });

export function ScopeRow({ scope }: { scope: IncidenceScopeRecord }) {
  const { idAmbito, nombre, permisos, esSupervisor, noSuscrito } = scope;
  const { busy, submit } = useSubmit();
  // Returns a handler instead of sending at once, so subscribe(true) can be placed in the menu and
  // nothing is submitted until the entry is pressed.
  const subscribe = (suscribir: boolean) => () => submit(subscribeUnsubscribeScope({ idAmbito, suscribir }));

  // The order matters: the password is requested only after the user has agreed, and the request
  // is sent only if both steps succeed. Declining either one leaves the scope untouched.
  async function archive() {
    const agreed = await confirm(`${t('MSG_archivar_ambito')}: "${nombre}"`, undefined, { cancelable: false });
    if (agreed && (await askPassword()))
      await submit(archiveScope({ idAmbito, idEntornoAmbito: scope.entorno?.idEntorno }));
  }

  // Built on each render because its length also decides whether the options button appears. One
  // permission covers both sections and supervisors. Only supervisors get a notification entry,
  // and just one of the two: a missing noSuscrito counts as subscribed, so muting is offered.
  const options = offered([
    permisos?.puedeEditar &&
      option('edit_scope', t('MSG_editar_ambito'), 'pencil', () => push('newScopeIncidences', { scope })),
    permisos?.puedeCrearSecciones &&
      option('edit_sections', t('MSG_gestionar_secciones__INCIDENCIAS'), 'bars', () =>
        push('incidencesManageScopeSections', { scope }),
      ),
    permisos?.puedeCrearSecciones &&
      option('edit_supervisors', t('MSG_gestionar_supervisores__incidencias'), 'user-headset', () =>
        push('incidencesManageScopeUsers', { scope }),
      ),
    esSupervisor &&
      noSuscrito &&
      option('unmute_notifications', t('MSG_recibir_notificaciones__INCIDENCIAS'), 'volume', subscribe(true)),
    esSupervisor &&
      !noSuscrito &&
      option('mute_notifications', t('MSG_no_recibir_notificaciones__INCIDENCIAS'), 'volume-xmark', subscribe(false)),
    permisos?.puedeArchivar && option('archive_scope', t('MSG_archivar_ambito'), 'trash-can', archive),
  ]);

  // The double negations turn an empty string or a missing value into false; a bare string
  // directly inside a View is an error in React Native. The muted line depends on noSuscrito
  // alone, so it can appear for someone who is not a supervisor. The cover comes last in order to
  // be drawn over the rest of the row.
  return (
    <View style={styles.row}>
      <ImageQuelva source={{ uri: normalizeQuelvaUrlImage(scope.urlImagen ?? '') }} style={styles.picture} />
      <View style={styles.texts}>
        <ListItemTitle>{nombre}</ListItemTitle>
        {!!scope.descripcion && (
          <ListItemTitle subtitle numberOfLines={2}>
            {scope.descripcion}
          </ListItemTitle>
        )}
        {!!esSupervisor && <Line icon="user-headset" text={t('MVL_eres_supervisor_del_ambito')} />}
        {scope.privacidad?.idPrivacidad === 1 && <Line icon="globe" text={t('MVL_ambito_publico')} />}
        {!!noSuscrito && <Line icon="volume-xmark" text={t('MVL_ambito_silenciado')} />}
      </View>
      {options.length > 0 && <OptionsButton of={nombre} onPress={() => offer(options)} />}
      {busy && <BusyCover />}
    </View>
  );
}

/**
 * One colour tints both the icon and the text, so a caller changes them together.
 */
export function Line({ icon, text, color = AppColors.primary }: { icon: GlyphName; text: string; color?: string }) {
  return (
    <View style={styles.line}>
      <Icon name={icon} size={14} color={color} />
      <Text style={[styles.lineText, { color }]}>{text}</Text>
    </View>
  );
}

/**
 * The text column takes the remaining width, which keeps the options button at the right edge
 * however short the texts are.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    gap: 14,
    paddingLeft: 16,
    paddingVertical: 12,
    borderBottomWidth: 1,
    borderBottomColor: AppColors.sidebarHeaderSection,
  },
  picture: { width: 40, height: 40, borderRadius: 6 },
  texts: { flex: 1, gap: 2 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  lineText: { fontSize: 13 },
});
