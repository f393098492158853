/*
 * Saves a new or edited event through a thunk that may stop to ask the user something. For a
 * repeating event it first settles the scope, then sends with the collision check on, and sends
 * again with the check off only if the user insists. Backing out of either question ends in
 * CANCELLED.
 */
import { confirm } from '@/components/ui/overlays/confirm';
import type { Id } from '@/core/utils/sameId';
import { t } from '@/i18n';
import { CANCELLED, type ServerAction } from '@/service/callServer';
import { addEventCalendar, type EventOwner, type EventParams, editEventCalendar } from '../../actions/events';
import { askScope } from '../event/removeEvent';

type Edited = { idEvento: Id; isRepeated: boolean };

/** Adds or changes an event, with the questions on the way: which of a series is meant, and whether it may collide. */
export const sendEvent =
  (params: EventParams & EventOwner, edited?: Edited): ServerAction =>
  async (dispatch) => {
    const scope = edited?.isRepeated
      ? await askScope('', t('MVL_cambiar_este_evento'), t('MVL_cambiar_todos_los_eventos_en_adelante'))
      : {};
    // A new or non-repeating event has the scope {}, which is truthy and adds no fields when
    // spread, so just a dismissed question stops here.
    if (!scope) return CANCELLED;
    const send = (comprobarColisiones: boolean) => {
      const event = { ...params, comprobarColisiones };
      return dispatch(
        edited ? editEventCalendar({ ...event, ...scope, idEvento: edited.idEvento }) : addEventCalendar(event),
      );
    };

    const first = await send(true);
    // A failure, or a reply without collisions, is final and goes back as it came.
    if (!first.ok || first.data.collisions.length === 0) return first;
    const insists = await confirm(
      t('MSG_ya_ha_confirmado_otro_evento_para_esa_misma_fecha_con_titulo'),
      first.data.collisions.map(({ titulo }) => `- ${titulo}\n`).join(''),
      {
        acceptText: t(edited ? 'MSG_actualizar_el_evento_de_todos_modos' : 'MSG_crear_el_evento_de_todos_modos'),
        cancelable: false,
      },
    );
    return insists ? send(false) : CANCELLED;
  };
