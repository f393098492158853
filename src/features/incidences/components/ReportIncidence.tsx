/*
 * Shows one ticket's vote count, a button that adds or withdraws the user's own vote, and, for
 * users who may supervise it, a menu of management actions. Ownership and the vote flag pick one
 * look, which colours the counter and the button and names the button. Votes and most menu choices
 * go through the same submit, so its busy flag swaps the count for a spinner and disables both
 * buttons together. The new state is not written here: it arrives through the incidence prop.
 */
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { idAccion, typeEntities } from '@/components/ui/EntitiesUtils';
import type { GlyphName } from '@/components/ui/icons/glyphs';
import { Icon } from '@/components/ui/icons/Icon';
import { confirm } from '@/components/ui/overlays/confirm';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { offer, option } from '@/components/ui/sheet/menuEntries';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import { useAppSelector } from '@/core/store/hooks';
import { sameId } from '@/core/utils/sameId';
import { type TextKey, t } from '@/i18n';
import type { ServerAction } from '@/service/callServer';
import { forceCloseIncidence, forceOpenIncidence, updateIncidence, voteIncidence } from '../actions/tickets';
import {
  canChangeVisibility0,
  canChangeVisibility1,
  canChangeVisibility2,
  canSupervise,
  isOpen,
  visibility,
} from '../IncidencesUtils';
import type { IncidenceRecord } from '../records';

/**
 * Each entry holds the counter background, the darker button background and the label key, in the
 * order in which the component destructures them. The const assertion keeps the keys as literals,
 * so t can check them; a reordered entry would put a colour where the text belongs.
 */
const LOOKS = {
  own: [AppColors.incidenceVoteMime, AppColors.incidenceVoteBottomMime, 'MSG_tuyo'],
  reported: [AppColors.incidenceVoteReport, AppColors.incidenceVoteBottomReport, 'MSG_reportado__INCIDENCIAS'],
  other: [AppColors.incidenceVote, AppColors.incidenceVoteBottom, 'MSG_reportar__INCIDENCIAS'],
} as const;

/** How many are affected, the button to be counted among them, and the supervisor's menu. */
export function ReportIncidence({ incidence }: { incidence: IncidenceRecord }) {
  const { idTicket, heVotado, contadores } = incidence;
  // Both ids are optional, so for a ticket without a persona or a session without a user the
  // result rests on how sameId treats undefined.
  const isOwn = useAppSelector(({ user }) => sameId(incidence.persona?.idPersona, user.user?.idPersona));
  const { busy, submit } = useSubmit();
  // Ownership is tested before the vote: a user's own ticket gets the 'own' look even if heVotado
  // is set, which matches the button being disabled for owners.
  const [light, dark, text] = LOOKS[isOwn ? 'own' : heVotado ? 'reported' : 'other'];

  // The question and the request both derive from heVotado, so they agree: when it is true the
  // user is asked about withdrawing and addVote is sent as false; when it is false or undefined,
  // addVote is true.
  async function toggleReport() {
    const question = t(heVotado ? 'MSG_dejar_de_reportar__INCIDENCIAS' : 'MSG_reportar__INCIDENCIAS');
    if (await confirm(question, undefined, { cancelable: false }))
      await submit(voteIncidence({ idTicket, addVote: !heVotado }));
  }

  // Builds the menu afresh on each press, so the entries reflect the ticket as it was at the last
  // render.
  const manage = () => {
    // The action argument is created while the menu is being built and is handed to submit only
    // when the entry is pressed. Creators passed here must therefore do no work when merely
    // called.
    const entry = (id: string, name: TextKey, glyph: GlyphName, action: ServerAction) =>
      option(id, t(name), glyph, () => submit(action));
    const show = (idVisibilidad: number) => updateIncidence({ idTicket, idVisibilidad });
    // A visibility entry whose check fails leaves a falsy value in the array. Force-close and
    // force-open exclude each other through isOpen, and the link entry is unconditional, so there
    // are at least two entries. The link entry navigates instead of submitting and leaves busy
    // alone.
    return offer([
      canChangeVisibility0(incidence) &&
        entry('ticket_publico', 'MSG_convertir_en_ticket_publico__INCIDENCIAS', 'users', show(visibility.publica)),
      canChangeVisibility1(incidence) &&
        entry(
          'ticket_privado',
          'MSG_convertir_en_ticket_privado__INCIDENCIAS',
          'user-secret',
          show(visibility.privada),
        ),
      canChangeVisibility2(incidence) &&
        entry('ticket_span', 'MSG_marcar_como_spam__INCIDENCIAS', 'trash-can', show(visibility.spam)),
      isOpen(incidence)
        ? entry(
            'ticket_forzar-cierre',
            'MSG_forzar_cierre_del_ticket__INCIDENCIAS',
            'lock-keyhole',
            forceCloseIncidence({ idTicket }),
          )
        : entry(
            'ticket_forzar-apertura',
            'MSG_forzar_apertura_del_ticket__INCIDENCIAS',
            'unlock-keyhole',
            forceOpenIncidence({ idTicket }),
          ),
      option('ticket_create-link', t('MSG_crear_enlace'), 'share-nodes', () =>
        push('newLink', { entity: incidence, idEntity: typeEntities.ticketIncidencia, idAction: idAccion.abrir }),
      ),
    ]);
  };

  // A ticket without contadores shows 0. The supervisor button sits outside the rounded box and
  // borrows the dark colour of the current look for its border.
  return (
    <View style={styles.column}>
      <View style={styles.box}>
        <View style={[styles.count, { backgroundColor: light }]}>
          {busy ? (
            <ActivityIndicator aria-label={t('MVL_cargando')} color={AppColors.secondary} />
          ) : (
            <Text style={styles.number}>{contadores?.numVotos ?? 0}</Text>
          )}
        </View>
        <Touchable
          plain={isOwn}
          compact
          label={t(text)}
          disabled={isOwn || busy}
          onPress={toggleReport}
          style={[styles.cell, { backgroundColor: dark }]}
        >
          <Text style={styles.text}>{t(text)}</Text>
        </Touchable>
      </View>
      {canSupervise(incidence) && (
        <Touchable
          compact
          label={t('MSG_gestionar')}
          disabled={busy}
          onPress={manage}
          style={[styles.cell, styles.manage, { borderColor: dark }]}
        >
          <Text style={styles.text}>{t('MSG_gestionar')}</Text>
        </Touchable>
      )}
      {!!incidence.tieneNovedades && (
        <View style={styles.news}>
          <Icon name="sun" solid size={12} color={AppColors.error} />
          <Text style={styles.newsText}>{t('MSG_novedades')}</Text>
        </View>
      )}
    </View>
  );
}

/**
 * The box clips its children, which rounds the outer corners of the two coloured cells. The
 * counter has a fixed height, so swapping the number for the spinner does not move the button
 * below.
 */
const styles = StyleSheet.create({
  column: { width: 85, gap: 6 },
  box: { borderRadius: 8, overflow: 'hidden' },
  count: { alignItems: 'center', justifyContent: 'center', height: 44 },
  number: { fontSize: 20, fontWeight: 'bold', color: AppColors.secondary },
  cell: { alignItems: 'center', justifyContent: 'center', minHeight: 34 },
  manage: { borderWidth: 1, borderRadius: 8 },
  text: { fontSize: 13, textAlign: 'center', color: AppColors.secondary },
  news: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 3 },
  newsText: { fontSize: 12, color: AppColors.error },
});
