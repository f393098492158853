import { afterAction } from '@/core/store/afterAction';
import type { RootState, Thunk } from '@/core/store/store';
import { createRereads } from '@/core/utils/rereads';
import type { Id } from '@/core/utils/sameId';
import { sortByKeys } from '@/core/utils/sortByKeys';
import { bestUserName } from '@/core/utils/UserUtils';
import { cryptedPass, headerOf } from '@/features/nets/passwords';
import type { NetRecord } from '@/features/nets/records';
import { callServer, type Outcome, type ServerAction } from '@/service/callServer';
import type { Page, PageRequest } from '@/service/paging';
import type { Params } from '@/service/records';
import { surely } from '@/service/soon';
import { hasWithheldText } from '../ActivityUtils';
import { ACTIVITY_CHANGES, activitiesSlice, generateKey, type OwnedView, TIMELINE_VIEW } from '../activitiesSlice';
import type { ActivityReaderRecord, ActivityRecord, AudienceMemberRecord, PostId } from '../records';

const BY_IDS = 'actividades_getActividadesDeIdsActividades';
const DEFAULT_PAGE = 5;

/** A request carries one password at most, so what came locked although its own is known is read again. */
const unlockKnown = (state: RootState, activities: ActivityRecord[], sent?: string) =>
  activities
    .filter(({ cifradaSinPassword, idActividad, red }) => {
      const known = cifradaSinPassword && cryptedPass(state, { idActividad, idRed: red?.idRed });
      return known && known !== sent;
    })
    .map(({ idActividad }) => getActividad({ idActividad }));

type OneActivity = {
  idActividad: Id;
  /** For the net's password, where the phone may not hold the activity yet. */
  idRed?: number;
  passwordDeCifrado?: string;
  /** The fresh record keeps the phone's read marks of the activity and of that comment. */
  keepMarksOf?: PostId;
  /** Those of them that are on show and lack it get it on top. */
  views?: string[];
};

/** Gives nothing when the activity is gone, or not for this person. */
export const getActividad =
  ({
    idActividad,
    idRed,
    passwordDeCifrado,
    keepMarksOf,
    views = [],
  }: OneActivity): ServerAction<ActivityRecord | undefined> =>
  (dispatch, getState) => {
    const password = passwordDeCifrado || cryptedPass(getState(), { idActividad, idRed });
    return dispatch(
      callServer(
        BY_IDS,
        { idsActividades: idActividad, cerradas: true },
        {
          header: headerOf(password),
          keepPushed: ACTIVITY_CHANGES,
          pick: ([activity]: ActivityRecord[] = []) => activity,
          store: (activity, state) =>
            activity && [
              activitiesSlice.actions.ACTIVITIES_GET_ACTIVITY_SUCCESS({ activity, keepMarksOf, views }),
              ...(passwordDeCifrado ? [] : unlockKnown(state, [activity], password)),
            ],
        },
      ),
    );
  };

/** The server holds back a text until its receipt is acknowledged, which these do for many posts at once. */
for (const type of ['ACTIVITIES_MARK_READED_THREAD', 'ACTIVITIES_DELETE_NOTIFICATIONS_NET_GROUP_SUCCESS'] as const) {
  afterAction(type, (_, { before, after, dispatch }) => {
    for (const activity of Object.values(after.activities.activities)) {
      const isMarked = activity && activity !== before.activities.activities[activity.idActividad];
      if (isMarked && hasWithheldText(activity)) {
        void dispatch(getActividad({ idActividad: activity.idActividad }));
      }
    }
  });
}

const reread = createRereads();

/** For whoever knows that an activity has changed. However often it is asked, one read runs and one waits. */
export const rereadActivity =
  (idActividad: Id): Thunk =>
  (dispatch) =>
    void reread(idActividad, () => dispatch(surely(getActividad({ idActividad, views: [TIMELINE_VIEW] }))));

/** For an activity that the server may have taken from the person without a push that the lists follow. */
export const forgetIfGone =
  (idActividad: Id): Thunk<Promise<void>> =>
  async (dispatch) => {
    const read = await dispatch(getActividad({ idActividad }));
    if (read.ok && !read.data)
      dispatch(activitiesSlice.actions.ACTIVITIES_DELETE_ACTIVITY_COMMENT_SUCCESS({ idActividad }));
  };

/** Brings what the person has just published into the lists on show. */
export const showPublished = (idActividad: Id, idRed?: number) =>
  surely(
    getActividad({ idActividad, idRed, views: [TIMELINE_VIEW, ...(idRed ? [generateKey({ net: { idRed } })] : [])] }),
  );

export type ActivityPage = ServerAction<Page<number, Id>>;
type PageOfView = PageRequest<Id> & OwnedView;
type NetName = Pick<NetRecord, 'idRed' | 'entorno'>;

/** A list as the server knows it. It is plain data, since a list starts anew whenever its query changes. */
export type ActivityQuery = { method: string; params: Params; idRed?: number; idActivity?: Id };

type ListParams = Params & { red?: NetName; tags?: string[] };

function listQuery(method: string, { red, tags: _, ...params }: ListParams, defaults: Params): ActivityQuery {
  const net = red ? { idRed: red.idRed, idEntornoRed: red.entorno?.idEntorno } : {};
  const common = { version: 2, numActividades: DEFAULT_PAGE, cerradas: false };
  return { method, idRed: red?.idRed, params: { ...common, ...defaults, ...net, ...params } };
}

const ANYWHERE = { idRed: 0, idEntornoRed: 0, idsGrupos: 0, idActividadOffset: 0 };

export const getActividadDePersonaQuelvaHoy = (params: ListParams) =>
  listQuery('actividades_getActividadDePersonaQuelvaHoy', params, {
    idRed: null,
    idEntornoRed: null,
    idBandera: 0,
    tags: params.tags?.join(',') ?? null,
  });
export const getActividadesDePersonaRedGrupo = (params: ListParams) =>
  listQuery('actividades_getActividadesDePersonaRedGrupo', params, { ...ANYWHERE, tags: params.tags?.join(',') ?? '' });
export const getActividadesBloqueadasPorPersona = (params: ListParams & { idPersonaBloquea?: Id }) =>
  listQuery('actividades_getActividadesBloqueadasPorPersona', params, ANYWHERE);
export const getActividadesConPersonaMencionada = (params: ListParams & { idPersonaMencionada?: Id }) =>
  listQuery('actividades_getActividadConPersonaMencionada', params, ANYWHERE);
export const getActividadesEscritasPorPersona = (params: ListParams & { idPersonaEscribe: Id }) =>
  listQuery('actividades_getActividadEscritasPorPersona', params, { ...ANYWHERE, soloNuevas: false });

type ByIds = { idsActividades: Id[]; cerradas?: boolean | number; idRed?: number; idActivity?: Id };

export const getActividadesPorIds = ({ idsActividades, cerradas = true, ...where }: ByIds): ActivityQuery => ({
  method: BY_IDS,
  params: { idsActividades: idsActividades.join(','), cerradas, idActividadOffset: 0 },
  ...where,
});

type PageAnswer = { arrayActividades?: ActivityRecord[]; idActividadOffsetNext?: Id };
type Picked = Page<number, Id> & { activities: ActivityRecord[] };

/** One page of a query, into the caller's view. `first` is for a caller that pages by marks of its own. */
export const getActivityPage =
  ({ mark, stillWanted, view, owner }: PageOfView, query: ActivityQuery, first = mark === undefined): ActivityPage =>
  async (dispatch, getState): Promise<Outcome<Page<number, Id>>> => {
    const store = (activities: ActivityRecord[]) =>
      activitiesSlice.actions.ACTIVITIES_GET_SUCCESS({ view, owner, first, activities });
    if (query.params.idsActividades === '') {
      dispatch(store([]));
      return { ok: true, data: { ids: [] } };
    }
    const password = cryptedPass(getState(), { idActividad: query.idActivity, idRed: query.idRed });
    const params = mark === undefined ? query.params : { ...query.params, idActividadOffset: mark };
    return dispatch(
      callServer<Picked, PageAnswer | ActivityRecord[] | undefined>(query.method, params, {
        header: headerOf(password),
        stillWanted,
        keepPushed: ACTIVITY_CHANGES,
        pick(data = []) {
          const page: PageAnswer = Array.isArray(data) ? { arrayActividades: data } : data;
          const { arrayActividades: activities = [], idActividadOffsetNext: next } = page;
          return { activities, ids: activities.map(({ idActividad }) => idActividad), next: next || null };
        },
        store: ({ activities }, state) => [store(activities), ...unlockKnown(state, activities, password)],
      }),
    );
  };

type Totals = { leida?: number; noLeida?: number; sinNotificacion?: number };

export const getReadedDatesToActivity = (post: PostId) =>
  callServer('actividades_getFechaLeida', post, {
    pick: (data?: { arrayIntegrantes?: ActivityReaderRecord[]; totalPorTipos?: Totals }) => ({
      members: data?.arrayIntegrantes ?? [],
      totalByTypes: data?.totalPorTipos,
    }),
  });

type Place = { idRed?: Id; idGrupo?: Id; idPersonaHiloPrivado?: Id; idActividad?: Id | null; idIdentidad?: Id | null };

/** Who will see a publication in that place. */
export const getUsersCanBeMentioned = (place: Place) =>
  callServer('actividades_quienVeraEsta', place, {
    pick: (data?: { arrayIntegrantes?: AudienceMemberRecord[]; mostrarIdentidad?: boolean }) => ({
      users: sortByKeys(data?.arrayIntegrantes ?? [], (person) => bestUserName(person)),
      mostrarIdentidad: !!data?.mostrarIdentidad,
    }),
  });
