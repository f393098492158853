import { type Id, sameId } from '@/core/utils/sameId';
import { callServer, type ServerAction, saveOnServer } from '@/service/callServer';
import { found, holds, newSince } from '@/service/found';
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
      store: (read, { user }) => actions.INCIDENCES_GET_SCOPES({ ...read, userEnvironment: user.user?.entorno }),
      keepPushed: SCOPE_CHANGES,
    },
  );

export const getScopeById = ({ idAmbito }: Scope) =>
  callServer<ScopesRecord | undefined>(
    'incidencias_getAmbitos',
    { idAmbito },
    {
      store: (read) => actions.INCIDENCES_GET_SCOPE_BY_ID({ scope: read?.arrayAmbitos?.[0] }),
      keepPushed: SCOPE_CHANGES,
    },
  );

const inScope = (idAmbito: Id, isDone: (scope?: IncidenceScopeRecord) => boolean) => ({
  lookUp: found(getScopeById({ idAmbito }), (read) => isDone(read?.arrayAmbitos?.[0])),
});

export const addScope = (fields: ScopeFields) =>
  saveOnServer<Saved>(
    'incidencias_addAmbito',
    { ...fields, returnObject: true },
    {
      store: (saved) => actions.INCIDENCES_ADD_SCOPE({ scope: saved?.ambito }),
      lookUp: found(getScopes(), (read, { before }) => {
        const { scopes } = before.incidences;
        const held = scopes && Object.values(scopes).flat();
        const ambito = newSince(held, read?.arrayAmbitos ?? [], 'idAmbito').find((one) => one.nombre === fields.nombre);
        return ambito && { ambito };
      }),
    },
  );

export const updateScope =
  (fields: Scope & ScopeFields): ServerAction =>
  async (dispatch) => {
    const outcome = await dispatch(
      saveOnServer('incidencias_updateAmbito', { ...fields, returnObject: true }, { repeatable: true }),
    );
    if (outcome.ok) await dispatch(getScopeById(fields));
    return outcome;
  };

export const archiveScope = (scope: Scope & { idEntornoAmbito?: Id }) =>
  saveOnServer(
    'incidencias_archivarAmbito',
    { idAmbito: scope.idAmbito },
    { store: () => actions.INCIDENCES_ARCHIVE_SCOPE(scope), ...inScope(scope.idAmbito, (held) => !held) },
  );

export const subscribeUnsubscribeScope = ({ idAmbito, suscribir }: Scope & { suscribir: boolean }) =>
  saveOnServer<Saved>(
    suscribir ? 'incidencias_suscribirAmbito' : 'incidencias_desuscribirAmbito',
    { idAmbito },
    {
      store: (saved, { user }) =>
        actions.INCIDENCES_UPDATE_SCOPE({ scope: saved?.ambito, idEntorno: user.user?.entorno?.idEntorno }),
      lookUp: found(getScopeById({ idAmbito }), (read) => {
        const [ambito] = read?.arrayAmbitos ?? [];
        return ambito && !ambito.noSuscrito === suscribir && { ambito };
      }),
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

export const editScopeSection = ({ idAmbito, ...changes }: Scope & SectionChanges) =>
  saveOnServer(
    'incidencias_editarSeccionesDeAmbito',
    {
      idAmbito,
      ...Object.fromEntries(Object.entries(changes).map(([name, list]) => [name, JSON.stringify(list)])),
    },
    {
      lookUp: found(getSections({ idAmbito }), (sections) => {
        const has = (section: Partial<IncidenceSectionRecord>) => sections.some((held) => holds(held, section));
        const { seccionesParaAnadir: added, seccionesParaEditar: edited, seccionesParaEliminar: removed } = changes;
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

const changeSupervisors =
  (method: string, supervise: boolean) =>
  ({ idAmbito, idsPersonas }: Scope & { idsPersonas: number[] }) =>
    saveOnServer(
      method,
      { idAmbito, idsPersonas: idsPersonas.join(',') },
      {
        store: () => getScopeById({ idAmbito }),
        lookUp: found(getUsersCanSuperviseScope({ idAmbito }), (persons) =>
          idsPersonas.every((id) => persons.some((one) => sameId(one.idPersona, id) && !!one.supervisor) === supervise),
        ),
      },
    );

export const addSupervisorsScope = changeSupervisors('incidencias_setSupervisores', true);
export const removeSupervisorsScope = changeSupervisors('incidencias_unsetSupervisores', false);
