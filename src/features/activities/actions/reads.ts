import { afterAction } from '@/core/store/afterAction';
import type { RootState, Thunk } from '@/core/store/store';
import { createRereads } from '@/core/utils/rereads';
import { type Id, sameId } from '@/core/utils/sameId';
import { sortByKeys } from '@/core/utils/sortByKeys';
import { bestUserName } from '@/core/utils/UserUtils';
import { cryptedPass } from '@/features/nets/passwords';
import type { NetRecord } from '@/features/nets/records';
import { callServer, type Outcome, type ServerAction } from '@/service/callServer';
import type { Page, PageRequest } from '@/service/paging';
import type { Params } from '@/service/records';
import { hasWithheldText } from '../ActivityUtils';
import {
  ACTIVITY_CHANGES,
  activitiesSlice,
  generateKey,
  type OwnedView,
  TIMELINE_VIEW,
  type ViewIdentity,
} from '../activitiesSlice';
import type { ActivityReaderRecord, ActivityRecord, AudienceMemberRecord, PostId } from '../records';

const BY_IDS = 'actividades_getActividadesDeIdsActividades';
const DEFAULT_PAGE = 5;

const headerOf = (password?: string) => (password ? { 'crypted-pass': password } : undefined);

/** A request carries one password at most, so what came locked although its own is known is read again. */
const unlockKnown = (state: RootState, activities: ActivityRecord[], sent?: string) =>
  activities
    .filter(({ cifradaSinPassword, idActividad, red }) => {
      const known = cifradaSinPassword && cryptedPass(state, { idActividad, idRed: red?.idRed });
      return known && known !== sent;
    })
    .map(({ idActividad }) => getActividad({ idActividad, idActivity: idActividad }));

type OneActivity = ViewIdentity & {
  idActividad: Id;
  passwordDeCifrado?: string;
  /** The fresh record keeps the phone's read marks of the activity and of that comment. */
  keepMarksOf?: PostId;
  /** In place of the one view that the other fields name. */
  views?: string[];
};
type Answered = { activity: ActivityRecord | null; hasPasswordError: boolean };

/** Reads one activity. The view that the caller names, or else the general timeline, gets it on top if it lacks it. */
export const getActividad =
  ({ idActividad, passwordDeCifrado, keepMarksOf, views, ...view }: OneActivity): ServerAction<Answered> =>
  (dispatch, getState) => {
    const password = passwordDeCifrado || cryptedPass(getState(), { idActividad, idRed: view.net?.idRed });
    return dispatch(
      callServer<Answered, ActivityRecord[] | null>(
        BY_IDS,
        { idsActividades: idActividad, cerradas: true },
        {
          header: headerOf(password),
          keepPushed: ACTIVITY_CHANGES,
          pick: (list) => ({
            activity: list?.[0] ?? null,
            hasPasswordError: !!password && !!list?.[0]?.cifradaSinPassword,
          }),
          store({ activity }, state) {
            if (!activity) return;
            const net = sameId(view.net?.idRed, activity.red?.idRed) ? view.net : undefined;
            const fetched = { activity, keepMarksOf, views: views ?? [generateKey({ ...view, net })] };
            return [
              activitiesSlice.actions.ACTIVITIES_GET_ACTIVITY_SUCCESS(fetched),
              ...(passwordDeCifrado ? [] : unlockKnown(state, [activity], password)),
            ];
          },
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
        void dispatch(getActividad({ idActividad: activity.idActividad, views: [] }));
      }
    }
  });
}

const reread = createRereads();

/** For whoever knows that an activity has changed. However often it is asked, one read runs and one waits. */
export const rereadActivity =
  (idActividad: Id): Thunk =>
  (dispatch) =>
    void reread(idActividad, () => dispatch(getActividad({ idActividad })));

/** For an activity that the server may have taken from the person without a push that the lists follow. */
export const forgetIfGone =
  (idActividad: Id): Thunk<Promise<void>> =>
  async (dispatch) => {
    const read = await dispatch(getActividad({ idActividad, views: [] }));
    if (read.ok && !read.data.activity)
      dispatch(activitiesSlice.actions.ACTIVITIES_DELETE_ACTIVITY_COMMENT_SUCCESS({ idActividad }));
  };

/** Brings what the person has just published into the lists on show. */
export const showPublished = (idActividad: Id, idRed?: number) =>
  getActividad({ idActividad, net: idRed ? { idRed } : undefined, views: [TIMELINE_VIEW, `net-${idRed}`] });

export type ActivityPage = ServerAction<Page<number, Id>>;
export type PageOfView = PageRequest<Id> & OwnedView;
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

type PageAnswer = { arrayActividades?: ActivityRecord[]; idActividadOffsetNext?: Id | null };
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
      callServer<Picked, PageAnswer | ActivityRecord[] | null>(query.method, params, {
        header: headerOf(password),
        stillWanted,
        keepPushed: ACTIVITY_CHANGES,
        pick(data) {
          const page: PageAnswer = Array.isArray(data) ? { arrayActividades: data } : (data ?? {});
          const activities = page.arrayActividades ?? [];
          return {
            activities,
            ids: activities.map(({ idActividad }) => idActividad),
            next: page.idActividadOffsetNext || null,
          };
        },
        store: ({ activities }, state) => [store(activities), ...unlockKnown(state, activities, password)],
      }),
    );
  };

type Totals = { leida?: number; noLeida?: number; sinNotificacion?: number };

export const getReadedDatesToActivity = ({ idActividad, idComentario }: PostId) =>
  callServer(
    'actividades_getFechaLeida',
    { idActividad, idComentario: idComentario ?? undefined },
    {
      pick: (data: { arrayIntegrantes?: ActivityReaderRecord[]; totalPorTipos?: Totals } | null) => ({
        members: data?.arrayIntegrantes ?? [],
        totalByTypes: data?.totalPorTipos,
      }),
    },
  );

type Place = { idRed?: Id; idGrupo?: Id } & Partial<
  Record<'idActividad' | 'idIdentidad' | 'idPersonaHiloPrivado', Id | null>
>;

/** Who will see a publication in that place. */
export const getUsersCanBeMentioned = ({ idPersonaHiloPrivado, ...place }: Place) =>
  callServer(
    'actividades_quienVeraEsta',
    { ...place, idPersonaHiloPrivado: idPersonaHiloPrivado || undefined },
    {
      pick: (data: { arrayIntegrantes?: AudienceMemberRecord[]; mostrarIdentidad?: boolean } | null) => ({
        users: sortByKeys(data?.arrayIntegrantes ?? [], (person) => bestUserName(person)),
        mostrarIdentidad: !!data?.mostrarIdentidad,
      }),
    },
  );
