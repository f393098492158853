/*
 * Builds and offers the menu of one sidebar row from its id and its muted mark. The group taken
 * from the id decides which entries there are, and the same group number goes into the requests
 * that they dispatch.
 */
import { confirm } from '@/components/ui/overlays/confirm';
import { offer, option } from '@/components/ui/sheet/menuEntries';
import type { Dispatch } from '@/core/store/store';
import { deleteNotificationByNetAndGroup, setMuteNet } from '@/features/nets/actions/netWrites';
import { GENERAL_GROUP } from '@/features/nets/GroupUtils';
import { getNotifications } from '@/features/notifications/actions';
import { t } from '@/i18n';
import { groupIdOf } from './categories';

/** The options of a row in a net's sidebar. Those that stand for the whole net only mark it as read. */
export function openNetOptions(dispatch: Dispatch, idRed: number, { id, muted }: { id: string; muted?: boolean }) {
  // The general group becomes 0, and the short menu below depends on that.
  const idGrupo = groupIdOf(id) === GENERAL_GROUP ? 0 : groupIdOf(id);
  async function markRead() {
    const question = t('MSG_marcar_como_leidas_las_actividades_DETALLE_PREGUNTA');
    if (await confirm(t('MSG_marcar_como_leidas'), question, { cancelable: false })) {
      const marked = await dispatch(deleteNotificationByNetAndGroup({ idRed, idGrupo }));
      // A cancelled question or a failed request skips this reading.
      if (marked.ok) await dispatch(getNotifications());
    }
  }
  if (!idGrupo) return offer([option('leer-red', t('MSG_marcar_red_como_leida'), 'check', markRead)]);

  // Uses the muted value from when the menu was opened: a muted group sends mute false, any other
  // sends true.
  const toggle = () => dispatch(setMuteNet({ idRed, idGrupo, mute: !muted }));
  return offer([
    option('leer-grupo', t('MSG_marcar_grupo_como_leido'), 'check', markRead),
    muted
      ? option('activar-notificaciones', t('MSG_activar_notificaciones'), 'volume-up', toggle)
      : option('silenciar-notificaciones', t('MSG_silenciar_notificaciones'), 'volume-mute', toggle),
  ]);
}
