/*
 * Reads tickets, by page or singly, and sends the changes made to them. Many changes go through
 * `change`, which saves and then reads the ticket again, so that the store gets the server's
 * version. Where an answer can get lost, a `lookUp` reads the ticket and searches for the effect
 * of the change, in some cases through `heard`, which also takes a way to read the id from a push.
 * Results are outcomes to be tested for `ok` before their data is used, and the steps that follow
 * a save rely on that test.
 */
import type { RootState } from '@/core/store/store';
import { createRereads } from '@/core/utils/rereads';
import { type Id, sameId } from '@/core/utils/sameId';
import { sleep } from '@/core/utils/sleep';
import { TASK_CHANGES, tasksSlice } from '@/features/tasks/tasksSlice';
import { t } from '@/i18n';
import {
  CANCELLED,
  type CallOptions,
  callServer,
  DONE,
  type LookUp,
  type ServerAction,
  saveOnServer,
} from '@/service/callServer';
import { heard } from '@/service/echoes';
import { found, foundWhole, holds, newSince } from '@/service/found';
import type { Page, PageRequest } from '@/service/paging';
import { addingTo, thenRead } from '@/service/soon';
import { getDefaultParams, type ListParams } from '../IncidencesUtils';
import { incidencesSlice, TICKET_CHANGES } from '../incidencesSlice';
import type { IncidenceRecord } from '../records';

const { actions } = incidencesSlice;

/**
 * `foundHidden` recognises the refusal by comparing with this very text, so both sides must use
 * the constant.
 */
export const NO_ACCESS = t('MVL_actualmente_no_tienes_acceso_al_ticket');

/** The server filters after it pages. After a page of so few, the next is asked for unprompted, but not at once. */
const FEW_TICKETS = 3;
const PAUSE_AFTER_FEW_MS = 1000;

/**
 * Where the next page starts. `afterFew` is a note for the client and is taken out before the rest
 * is sent.
 */
type Mark = { paginacionClaveFecha: unknown; paginacionNumero: number; afterFew?: boolean };

type TicketsPage = {
  arrayTickets?: IncidenceRecord[];
  noExistenMasTickets?: boolean;
  paginacionClaveFecha?: unknown;
  paginacionSiguienteNumero?: number;
};

function nextMark({ arrayTickets, noExistenMasTickets, ...keys }: TicketsPage): Mark | undefined {
  // The list ends when the server says so or gives no next number, and also after an answer
  // without data, which arrives here as an empty object.
  if (noExistenMasTickets || !keys.paginacionSiguienteNumero) return undefined;
  return {
    paginacionClaveFecha: keys.paginacionClaveFecha ?? null,
    paginacionNumero: keys.paginacionSiguienteNumero,
    afterFew: !!arrayTickets && arrayTickets.length < FEW_TICKETS,
  };
}

export const getIncidences =
  ({ mark, stillWanted }: PageRequest<Mark>, params: ListParams): ServerAction<Page<number, Mark>> =>
  async (dispatch) => {
    // Without a mark the first page is asked for, number 1 with a null date key.
    const { afterFew, ...page } = mark ?? { paginacionClaveFecha: null, paginacionNumero: 1 };
    if (afterFew) await sleep(PAUSE_AFTER_FEW_MS);
    // Checked after the pause, because the list may have been left or filtered anew while it
    // lasted; then nothing is sent.
    if (!stillWanted()) return CANCELLED;
    return dispatch(
      callServer(
        'incidencias_getTickets',
        { ...params, ...page },
        {
          pick(data?: TicketsPage) {
            const incidences = data?.arrayTickets ?? [];
            // The list gets only ids, while the tickets go to the store, so a ticket read again
            // later needs no change to the pages.
            return { incidences, ids: incidences.map(({ idTicket }) => idTicket), next: nextMark(data ?? {}) };
          },
          // A missing mark tells the reducer that this is the first page and not a continuation.
          store: ({ incidences }) => actions.INCIDENCES_GET_INCIDENCES({ incidences, isFirst: !mark }),
          keepPushed: [...TICKET_CHANGES, 'INCIDENCES_NEW_INCIDENCE'],
          stillWanted,
        },
      ),
    );
  };

/** A ticket that the person may not see is a refusal with the text `NO_ACCESS`, which nobody has told yet. */
export const getIncidenceById =
  ({ idTicket }: { idTicket: Id }): ServerAction<IncidenceRecord> =>
  async (dispatch) => {
    // The list method also serves for one ticket, asked for by its id and in full.
    const outcome = await dispatch(
      callServer(
        'incidencias_getTickets',
        { idsTickets: idTicket, ticketCompleto: true },
        {
          pick: (data?: TicketsPage) => data?.arrayTickets?.[0],
          // Without a ticket nothing is stored. Its tasks go to the tasks slice first, so they are
          // there when the ticket arrives.
          store: (incidence) =>
            incidence && [
              tasksSlice.actions.TASKS_ADD_TASKS({ tasks: incidence.tareas ?? [] }),
              actions.INCIDENCES_GET_INCIDENCE_BY_ID({ incidence }),
            ],
          keepPushed: [...TICKET_CHANGES, ...TASK_CHANGES],
        },
      ),
    );
    if (!outcome.ok) return outcome;
    // The call can succeed and still bring no ticket. That becomes a refusal here, so callers get
    // either a ticket or a failure, and other failures pass unchanged above.
    return outcome.data
      ? { ok: true, data: outcome.data }
      : { ok: false, failure: { kind: 'refused', text: NO_ACCESS } };
  };

/**
 * One instance for the module, so that rereads of a ticket asked for from different places meet
 * under its id.
 */
const reread = createRereads();

export const rereadIncidence =
  (idTicket: Id): ServerAction =>
  async (dispatch) => {
    // The outcome of the read is dropped and `DONE` given regardless, so a failed refresh doesn't
    // look like a failed change.
    await reread(idTicket, () => dispatch(getIncidenceById({ idTicket })));
    return DONE;
  };

type Ticket = { idTicket: Id };

/** The answer to a change doesn't carry the ticket. */
const change = <Result>(method: string, params: Ticket, options: CallOptions<Result> = { repeatable: true }) =>
  thenRead(saveOnServer(method, params, options), getIncidenceById(params));

export type NewTicket = {
  idAmbito: Id;
  idSeccion: Id;
  titulo: string;
  texto: string;
  fechaHora: string;
  gravedad: number;
  ficheros?: string;
};

/**
 * Searches in two steps: the first page of the person's own tickets for the title, then that
 * ticket in full for author, date and text. The title alone could belong to an older ticket.
 */
const foundTicket =
  ({ idAmbito, titulo, texto }: NewTicket): LookUp<Ticket> =>
  (attempt) => {
    const environments = Object.entries(attempt.before.incidences.scopes ?? {});
    // The new ticket names only its scope, so the environment is looked for among the scopes
    // stored before the attempt. If none has it, `Number(undefined)` is NaN, which
    // `getDefaultParams` turns into -1.
    const idEntorno = environments.find(([, scopes]) => scopes.some((scope) => sameId(scope.idAmbito, idAmbito)))?.[0];
    const ofMine = { ...getDefaultParams({ idEntorno: Number(idEntorno) }), paginacionClaveFecha: null };
    return foundWhole(
      found(callServer<TicketsPage | undefined>('incidencias_getTickets', { ...ofMine, paginacionNumero: 1 }), (page) =>
        page?.arrayTickets?.find((ticket) => holds(ticket, { titulo })),
      ),
      (newest) =>
        found(
          getIncidenceById(newest),
          (ticket, { isFresh }) => isFresh(ticket.persona, ticket.fecha) && holds(ticket, { texto }) && ticket,
        ),
    )(attempt);
  };

/** Gives the new ticket, or nothing when it is filed but could not be read back. */
export const addTicket =
  (ticket: NewTicket): ServerAction<IncidenceRecord | undefined> =>
  async (dispatch) => {
    const saved = await dispatch(
      saveOnServer<Ticket | undefined>('incidencias_addTicket', ticket, {
        analytics: true,
        // Tells the list below, as the push may never come.
        store: () => actions.INCIDENCES_NEW_INCIDENCE(),
        lookUp: heard(({ idTicket }: Partial<Ticket>) => (idTicket ? { idTicket } : undefined), foundTicket(ticket)),
      }),
    );
    if (!saved.ok) return saved;
    // A ticket that was filed but can't be read gives success without data. Reporting a failure
    // would lead the person to file it again.
    const read = saved.data?.idTicket ? await dispatch(getIncidenceById(saved.data)) : undefined;
    return { ok: true, data: read?.ok ? read.data : undefined };
  };

/**
 * Opening a ticket clears its mark of news in the store with the same action that pushes use,
 * without reading the ticket again.
 */
export const accessIncidence = ({ idTicket }: Ticket) =>
  callServer(
    'incidencias_visitarTicket',
    { idTicket },
    { store: () => actions.INCIDENCES_UPDATE_NOVELTY_INCIDENCE_SOCKET({ idTicket, tieneNovedades: false }) },
  );

export const updateIncidence = (params: Ticket & { idVisibilidad: number }) =>
  change('incidencias_updateTicket', params);

/**
 * Takes the state last, so it can be applied both to the current state and to the one from before
 * an attempt.
 */
const commentsOf =
  ({ idTicket }: Ticket) =>
  ({ incidences }: RootState) =>
    incidences.incidences[idTicket]?.comentarios;

/**
 * The comments known before sending are needed to tell a new one, so the save is given the
 * selector for them and the read that fills it. Only a comment with a new id, a fresh author and
 * date and the same text counts as the one sent, since the same words may have been written
 * earlier. It isn't marked repeatable, as that could post it twice.
 */
export const addIncidenceComment = (params: Ticket & { texto: string; ficheros?: string }) =>
  thenRead(
    addingTo(
      commentsOf(params),
      getIncidenceById(params),
      saveOnServer('incidencias_comentarTicket', params, {
        lookUp: heard(
          undefined,
          found(getIncidenceById(params), ({ comentarios = [] }, { before, isFresh }) =>
            newSince(commentsOf(params)(before) ?? [], comentarios, 'idComentario').some(
              (comment) => isFresh(comment.persona, comment.fecha_str) && holds(comment, { texto: params.texto }),
            ),
          ),
        ),
      }),
    ),
    getIncidenceById(params),
  );

/** Who takes back a report of a private ticket no longer sees it. */
const foundHidden =
  (ticket: Ticket): LookUp<unknown> =>
  () =>
  async (dispatch) => {
    const read = await dispatch(getIncidenceById(ticket));
    // A ticket that can still be read proves nothing about the report, hence no data.
    if (read.ok) return { ok: true, data: undefined };
    // Losing access shows that the report was taken back. Other failures, such as a lost
    // connection, are passed on because they leave the question open.
    return read.failure.text === NO_ACCESS ? { ok: true, data: true } : read;
  };

/**
 * `addVote` only chooses the method and isn't sent. Just the withdrawal can hide the ticket, so
 * only it has the special `lookUp`.
 */
export const voteIncidence = ({ addVote, ...ticket }: Ticket & { addVote: boolean }) =>
  addVote
    ? change('incidencias_masUno', ticket)
    : change('incidencias_menosUno', ticket, { repeatable: true, lookUp: foundHidden(ticket) });

/** The server refuses to give a ticket twice, even to the same person, or to take it from who has given it back. */
const changeHandler = (method: string, { idTicket }: Ticket, isMine: boolean) =>
  change(
    method,
    { idTicket },
    {
      repeatable: true,
      lookUp: found(
        getIncidenceById({ idTicket }),
        ({ personaAsignada }, { isMe }) => isMe(personaAsignada) === isMine,
      ),
    },
  );

/**
 * With true, a lost answer counts as done once `personaAsignada` is this person.
 */
export const assignIncidence = (ticket: Ticket) => changeHandler('incidencias_asignarTicket', ticket, true);

/**
 * With false, it counts as done once the ticket is no longer this person's, whoever has it then.
 */
export const unassignIncidence = (ticket: Ticket) => changeHandler('incidencias_desasignarTicket', ticket, false);

/**
 * Picks out the id, so other fields of a ticket record passed in aren't sent.
 */
export const forceCloseIncidence = ({ idTicket }: Ticket) => change('incidencias_forzarCerrarTicket', { idTicket });

export const forceOpenIncidence = ({ idTicket }: Ticket) => change('incidencias_forzarAbrirTicket', { idTicket });

export const cloneIncidence = (params: Ticket & { idPersonaClonar: Id }) =>
  saveOnServer(
    'incidencias_clonarTicket',
    { ...params, quitarReporte: 1 },
    {
      // The store learns of the clone first, then the original is read again because its reporters
      // have changed. A failure of that read doesn't touch the outcome. In the `lookUp`, a missing
      // list of reporters proves nothing, whereas an empty one does.
      store: () => [actions.INCIDENCES_CLONED_INCIDENCE_SUCCESS(params), rereadIncidence(params.idTicket)],
      // Who gets a ticket of their own no longer reports this one.
      lookUp: heard(
        undefined,
        found(
          getIncidenceById(params),
          ({ personasHanVotado: reporters }) =>
            !!reporters && !reporters.some(({ idPersona }) => sameId(idPersona, params.idPersonaClonar)),
        ),
      ),
    },
  );

/** With `automatica` the server makes the task from the ticket. */
export const addTaskIncidence = ({ task, ...params }: Ticket & { automatica: boolean; task?: object }) =>
  change<{ idTarea?: Id } | undefined>(
    'incidencias_addTarea',
    { ...params, ...task },
    {
      lookUp: heard(
        ({ idTarea }: { idTarea?: Id }) => (idTarea ? { idTarea } : undefined),
        found(getIncidenceById(params), ({ tareas = [] }, { isFresh }) =>
          tareas.find(({ personaAsigna, fecha }) => isFresh(personaAsigna, fecha)),
        ),
      ),
    },
  );

/**
 * Two saves in a row, not one transaction: if making the task fails, the ticket stays assigned and
 * the caller gets the failure of the task.
 */
export const assignWithTask =
  (ticket: Ticket): ServerAction =>
  async (dispatch) => {
    const assigned = await dispatch(assignIncidence(ticket));
    // When assigning fails no task is asked for, and that failure is returned as it is.
    return assigned.ok ? dispatch(addTaskIncidence({ idTicket: ticket.idTicket, automatica: true })) : assigned;
  };
