/*
 * Reads and changes the scopes of tickets with their sections and supervisors. Scopes end up in
 * the incidences slice, while sections and supervisors are handed to the caller only. After a
 * change the store is updated from the answer, from the parameters or by reading the scope again.
 * Some saves have a `lookUp`, which reads the server's data to learn whether the change was made,
 * and `repeatable` marks those that do no harm when sent twice.
 */
import type { Id } from '@/core/utils/sameId';
import { callServer, saveOnServer } from '@/service/callServer';
import { found, holds, newSince } from '@/service/found';
import { afterReading, thenRead } from '@/service/soon';
import { incidencesSlice, SCOPE_CHANGES, type ScopesRecord } from '../incidencesSlice';
import type { IncidenceScopeRecord, IncidenceSectionRecord, ScopePersonRecord } from '../records';

const { actions } = incidencesSlice;

type Scope = { idAmbito: Id };
type Saved = { ambito?: IncidenceScopeRecord } | undefined;

export type ScopeFields = Record<'nombre' | 'descripcion' | 'resumen' | 'bgColor' | 'fgColor' | 'gravedades', string> &
  Record<'idPrivacidad' | 'visibilidadPorDefecto', number | undefined>;

export const getScopes = () =>
  callServer<ScopesRecord | undefined>(
    'incidencias_getAmbitos',
    {},
    {
      // The person's environment comes from the state and is spread last, so it wins over a field
      // of that name in the answer.
      store: (read, { user }) => actions.INCIDENCES_GET_SCOPES({ ...read, userEnvironment: user.user?.entorno }),
      keepPushed: SCOPE_CHANGES,
    },
  );

export const getScopeById = ({ idAmbito }: Scope) =>
  callServer<ScopesRecord | undefined>(
    'incidencias_getAmbitos',
    { idAmbito },
    {
      // Asking by id still answers with a list. An empty one stores an undefined scope, which the
      // reducer has to expect.
      store: (read) => actions.INCIDENCES_GET_SCOPE_BY_ID({ scope: read?.arrayAmbitos?.[0] }),
      keepPushed: SCOPE_CHANGES,
    },
  );

/**
 * The scopes are read before adding if the store has none, because the `lookUp` tells the new
 * scope by comparing with those known earlier. It isn't marked repeatable, as a second sending
 * could add a second scope.
 */
export const addScope = (fields: ScopeFields) =>
  afterReading(
    ({ incidences }) => !!incidences.scopes,
    getScopes(),
    saveOnServer<Saved>(
      'incidencias_addAmbito',
      { ...fields, returnObject: true },
      {
        store: (saved) => actions.INCIDENCES_ADD_SCOPE({ scope: saved?.ambito }),
        lookUp: found(getScopes(), (read, { before }) => {
          // The store groups the scopes by environment and the answer is one list, hence the
          // `flat`.
          const { scopes } = before.incidences;
          const added = newSince(scopes && Object.values(scopes).flat(), read?.arrayAmbitos ?? [], 'idAmbito');
          // With ids 1 and 2 before and 1, 2 and 3 now, only 3 is a candidate, and it must also
          // have the name that was sent, or someone else's new scope could pass for this one.
          const ambito = added.find((one) => holds(one, { nombre: fields.nombre }));
          // Wrapped like the server's own answer, so `store` can treat both alike.
          return ambito && { ambito };
        }),
      },
    ),
  );

/**
 * Sending the same fields again leaves the same scope, hence `repeatable`. The store is brought up
 * to date by the read that follows.
 */
export const updateScope = (fields: Scope & ScopeFields) =>
  thenRead(
    saveOnServer('incidencias_updateAmbito', { ...fields, returnObject: true }, { repeatable: true }),
    getScopeById(fields),
  );

export const archiveScope = (scope: Scope & { idEntornoAmbito?: Id }) =>
  saveOnServer(
    'incidencias_archivarAmbito',
    { idAmbito: scope.idAmbito },
    {
      // Gets the whole argument, including `idEntornoAmbito`, which isn't sent to the server. In
      // the `lookUp` only an empty list proves the archiving; an answer without a list gives
      // undefined, which is not 0.
      store: () => actions.INCIDENCES_ARCHIVE_SCOPE(scope),
      repeatable: true,
      lookUp: found(getScopeById(scope), (read) => read?.arrayAmbitos?.length === 0),
    },
  );

export const subscribeUnsubscribeScope = ({ idAmbito, suscribir }: Scope & { suscribir: boolean }) =>
  saveOnServer<Saved>(
    suscribir ? 'incidencias_suscribirAmbito' : 'incidencias_desuscribirAmbito',
    { idAmbito },
    {
      // Both methods may answer with the scope, so one action serves for subscribing and
      // unsubscribing.
      store: (saved, { user }) =>
        actions.INCIDENCES_UPDATE_SCOPE({ scope: saved?.ambito, idEntorno: user.user?.entorno?.idEntorno }),
      repeatable: true,
    },
  );

export const getSections = ({ idAmbito }: Scope) =>
  callServer(
    'incidencias_getSecciones',
    { idAmbito },
    { pick: (data?: { arraySecciones?: IncidenceSectionRecord[] }) => data?.arraySecciones ?? [] },
  );

export type SectionChanges = {
  seccionesParaAnadir: Pick<IncidenceSectionRecord, 'nombre' | 'resumen'>[];
  seccionesParaEditar: Pick<IncidenceSectionRecord, 'idSeccion' | 'nombre' | 'resumen'>[];
  seccionesParaEliminar: Id[];
};

/**
 * Each list travels as JSON text in a parameter of its own name. Edits and removals can be sent
 * twice, but an addition would be made twice, so `repeatable` holds only when nothing is added.
 */
export const editScopeSection = ({ idAmbito, ...changes }: Scope & SectionChanges) =>
  saveOnServer(
    'incidencias_editarSeccionesDeAmbito',
    {
      idAmbito,
      ...Object.fromEntries(Object.entries(changes).map(([name, list]) => [name, JSON.stringify(list)])),
    },
    {
      repeatable: changes.seccionesParaAnadir.length === 0,
      lookUp: found(getSections({ idAmbito }), (sections) => {
        const has = (section: Partial<IncidenceSectionRecord>) => sections.some((held) => holds(held, section));
        const { seccionesParaAnadir: added, seccionesParaEditar: edited, seccionesParaEliminar: removed } = changes;
        // Done means that the added and edited sections are there with their new values and the
        // removed ones are gone. Empty lists pass.
        return [...added, ...edited].every(has) && !removed.some((idSeccion) => has({ idSeccion }));
      }),
    },
  );

export const getUsersCanSuperviseScope = ({ idAmbito }: Scope) =>
  callServer(
    'incidencias_getPersonas',
    { idAmbito },
    { pick: (data?: { arrayPersonas?: ScopePersonRecord[] }) => data?.arrayPersonas ?? [] },
  );

/**
 * The ids 7 and 9 are sent as "7,9". `store` gives a read of the scope instead of a plain action,
 * so the supervisors shown come from the server.
 */
const changeSupervisors =
  (method: string) =>
  ({ idAmbito, idsPersonas }: Scope & { idsPersonas: number[] }) =>
    saveOnServer(
      method,
      { idAmbito, idsPersonas: idsPersonas.join(',') },
      {
        store: () => getScopeById({ idAmbito }),
        repeatable: true,
      },
    );

export const addSupervisorsScope = changeSupervisors('incidencias_setSupervisores');
export const removeSupervisorsScope = changeSupervisors('incidencias_unsetSupervisores');
