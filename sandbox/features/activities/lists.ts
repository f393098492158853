/*
 * Answers queries about threads: filtered lists, threads by id, who has read a post and who would
 * see one. The lists share a single pipeline built by listMethod, in which the common filter runs
 * first, then the condition particular to the method, then sorting by latest news, paging and
 * conversion to records. Visibility is tested in that common filter, so a new list method has to
 * supply only its own condition. The unread notices are gathered once per call and passed down to
 * both the condition and the records.
 */
import { ageOf, DAY, readTime } from '../../core/clock';
import { type Call, type Feature, method } from '../../core/feature';
import {
  fixed,
  flag,
  int,
  ints,
  optional,
  type ParamsOf,
  type Reader,
  type Shape,
  text,
  wrongParam,
} from '../../core/params';
import { listedPerson } from '../../directory/personRecord';
import { personById } from '../../directory/persons';
import { groupMembers, myGroup } from '../nets/access';
import { pendingOf } from '../notifications/ledger';
import { ACTIVITY, type Activity, allActivities, audienceOf, maySee, myPost, type Post } from './model';
import { isNoticeOf, noticeOf } from './publish';
import { activityRecord, dateOf, unreadOf } from './records';
import { tagsOn } from './tags';

const OPEN = 0;
const ALL = 1;
const CLOSED = 2;

/**
 * Three states in one parameter: "2" asks for closed threads only, any other value that reads as
 * true for both kinds, and false for open ones.
 */
const closedFilter: Reader<number> = (value, name) => (String(value) === '2' ? CLOSED : flag(value, name) ? ALL : OPEN);

const listParams = {
  version: fixed(2),
  numActividades: int,
  cerradas: closedFilter,
  idActividadOffset: optional(int),
  idRed: optional(int),
  idsGrupos: optional(ints),
  tags: optional(text),
  conTareas: flag,
  sinTareas: flag,
  soloTareasParaMi: flag,
  fechaCreacionDesde: optional(text),
  fechaCreacionHasta: optional(text),
  maxFechaHasta: optional(text),
};

type Query = ParamsOf<typeof listParams>;

const postsOf = (activity: Activity): Post[] => [activity, ...activity.comments];
/**
 * A post can be pending as new or as edited, under different notice ids, so both are tried.
 */
const isUnread = (unread: Set<string>, post: Post) =>
  unread.has(noticeOf(post, 'nuevo')) || unread.has(noticeOf(post, 'editado'));

/**
 * Reads the dates, groups and tags once and returns the test that is applied to each thread.
 */
function matcher({ world, me }: Call, query: Query) {
  // A day starts at midnight in the caller's time zone. A missing date takes the given default,
  // while one that cannot be read is refused as a wrong parameter.
  const day = (date: string | undefined, absent: number) =>
    date ? (readTime(`${date} 00:00:00`, me.timeZone) ?? wrongParam(date)) : absent;
  const from = day(query.fechaCreacionDesde, 0);
  // The extra day makes the last date inclusive: up to the 10th means before the 11th at midnight.
  // Without a date it stays Infinity.
  const until = day(query.fechaCreacionHasta, Infinity) + DAY;
  // No day is added here, so news from that date itself is left out.
  const newsBefore = day(query.maxFechaHasta, Infinity);
  // Zeros are dropped, and a list with nothing else in it means any group.
  const groups = query.idsGrupos?.filter(Boolean) ?? [];
  const tags = query.tags ? query.tags.split(',') : [];
  // Paging compares the offset with `lastNews`, strictly, and an offset of 0 or none starts from
  // the newest. Several tags must all be present. The lookups of tags and visibility come last, so
  // they run just for threads that passed the simpler tests.
  return (activity: Activity) =>
    (!query.idRed || activity.idRed === query.idRed) &&
    (!groups.length || groups.includes(activity.idGrupo)) &&
    (query.cerradas === ALL || activity.closed === (query.cerradas === CLOSED)) &&
    activity.lastNews < Math.min(query.idActividadOffset || Infinity, newsBefore) &&
    activity.fecha >= from &&
    activity.fecha < until &&
    tags.every((wanted) => tagsOn(world, me, ACTIVITY, activity.idActividad).some(({ tag }) => tag === wanted)) &&
    maySee(world, activity, me.idPersona);
}

type WithTasks = { idNotificacion: unknown; tareas?: { personasAsignadas: { idPersona: number }[] }[] };

/**
 * Considers the tasks of the thread and its comments together. Tasks assigned to the caller take
 * precedence, then `conTareas`, then `sinTareas`; with none of them set, all records pass.
 */
function passesTaskFilter({ me }: Call, query: Query, posts: WithTasks[]) {
  const tasks = posts.flatMap(({ tareas }) => tareas ?? []);
  if (query.soloTareasParaMi)
    return tasks.some(({ personasAsignadas }) => personasAsignadas.some(({ idPersona }) => idPersona === me.idPersona));
  return query.conTareas ? tasks.length > 0 : !query.sinTareas || tasks.length === 0;
}

/**
 * `chooses` receives the method's own parameters, typed from `shape`, and what is needed to judge
 * unread posts.
 */
const listMethod = <S extends Shape>(
  shape: S,
  chooses: (activity: Activity, params: ParamsOf<S>, reading: { me: number; unread: Set<string> }) => boolean,
) =>
  method({ ...listParams, ...shape }, (call, params) => {
    const query = params as Query;
    const reading = { me: call.me.idPersona, unread: unreadOf(call) };
    const found = [...allActivities(call.world).values()]
      .filter(matcher(call, query))
      .filter((activity) => chooses(activity, params as ParamsOf<S>, reading))
      .sort((a, b) => b.lastNews - a.lastNews);
    // The offset for the next page is the `lastNews` of the last thread here, despite its name.
    // With 45 found and 20 asked for, it is that of the 20th, and the next call continues with
    // older news. It is null when nothing remains.
    const page = found.slice(0, query.numActividades);
    return {
      // Tasks are looked at after paging, so a page may be empty and still have a next one.
      arrayActividades: page
        .map((activity) => activityRecord(call, activity, reading.unread))
        .filter((record) => passesTaskFilter(call, query, [record, ...record.comentarios])),
      idActividadOffsetNext: found.length > page.length ? page.at(-1)?.lastNews : null,
    };
  });

const ids = { idActividad: int, idComentario: optional(text) };

export const listMethods: Feature['methods'] = {
  actividades_getActividadDePersonaQuelvaHoy: listMethod(
    { idBandera: int },
    (activity, { idBandera }, { me, unread }) => {
      // Value 4 asks for broadcast threads, whoever broadcast them. Other non-zero values are
      // compared with the caller's own flag, and 0 means threads with something unread.
      if (idBandera === 4) return activity.broadcasters.size > 0;
      return idBandera
        ? activity.flags.get(me) === idBandera
        : postsOf(activity).some((post) => isUnread(unread, post));
    },
  ),
  actividades_getActividadesDePersonaRedGrupo: listMethod({}, () => true),
  actividades_getActividadesBloqueadasPorPersona: listMethod(
    { idPersonaBloquea: int },
    ({ holder }, { idPersonaBloquea }) => holder === idPersonaBloquea,
  ),
  actividades_getActividadConPersonaMencionada: listMethod({ idPersonaMencionada: int }, (activity, params) =>
    postsOf(activity).some(({ mentions }) => mentions.includes(params.idPersonaMencionada)),
  ),
  actividades_getActividadEscritasPorPersona: listMethod(
    { idPersonaEscribe: int, soloNuevas: flag },
    (activity, { idPersonaEscribe, soloNuevas }, { unread }) =>
      postsOf(activity).some((post) => post.idPersona === idPersonaEscribe && (!soloNuevas || isUnread(unread, post))),
  ),

  actividades_getActividadesDeIdsActividades: method({ idsActividades: ints, cerradas: fixed(true) }, (call, params) =>
    params.idsActividades.flatMap((id) => {
      // Ids that are unknown or not visible to the caller are left out without an error, and the
      // rest keep the order in which they were asked for.
      const activity = allActivities(call.world).get(id);
      return activity && maySee(call.world, activity, call.me.idPersona) ? [activityRecord(call, activity)] : [];
    }),
  ),

  actividades_getFechaLeida: method(ids, (call, params) => {
    const { activity, post } = myPost(call, params);
    const readers = audienceOf(call.world, activity)
      .filter((id) => id !== post.idPersona)
      .map((id) => {
        // A notice still pending overrides any stored reading mark, so a post edited after being
        // read shows as unread again and without a date.
        const unread = pendingOf(call.world, id).some((entry) => isNoticeOf(post, entry.id));
        const readAt = unread ? undefined : post.readers.get(id);
        return {
          ...listedPerson(call, personById(call.world, id)),
          sinNotificacion: !post.readers.has(id),
          notificacionNoLeida: unread,
          ...(readAt && {
            fechaLeidaNotificacion: dateOf(call, readAt).replaceAll('/', '-'),
            antiguedadLeidaNotificacion: ageOf(call, readAt),
          }),
        };
      });
    // Percentages are rounded one by one, so three equal thirds show as 33 each and add up to 99.
    // With no readers the divisor is 1, giving 0 rather than NaN.
    const share = (counts: (reader: (typeof readers)[number]) => boolean) =>
      Math.round((100 * readers.filter(counts).length) / (readers.length || 1));
    return {
      arrayIntegrantes: readers,
      totalPorTipos: {
        leida: share((reader) => !reader.sinNotificacion && !reader.notificacionNoLeida),
        noLeida: share((reader) => reader.notificacionNoLeida),
        sinNotificacion: share((reader) => reader.sinNotificacion),
      },
    };
  }),

  actividades_quienVeraEsta: method(
    {
      idRed: int,
      idGrupo: int,
      idActividad: optional(int),
      idIdentidad: optional(int),
      idPersonaHiloPrivado: optional(int),
    },
    (call, { idRed, idGrupo, idActividad, idIdentidad, idPersonaHiloPrivado: other }) => {
      const { world, me } = call;
      const { net, group } = myGroup(call, idRed, idGrupo);
      // An existing thread may have a narrower audience than its group, so it is asked directly,
      // once myPost has accepted the caller. A thread not yet written falls back on the group's
      // members. For a private one, the filter below then leaves the other person and the caller.
      const members = idActividad
        ? audienceOf(world, myPost(call, { idActividad }).activity)
        : groupMembers(world, group);
      return {
        arrayIntegrantes: members
          .filter((id) => !other || id === other || id === me.idPersona)
          .map((id) => {
            // Undefined when the member has no seat or the seat has no identity, which
            // `tieneIdentidad` turns into false.
            const identidad = net.identities.find((one) => one.idIdentidad === group.seats.get(id)?.idIdentidad);
            // Nobody can mention themselves, and a blind supervisor is listed but cannot be
            // mentioned.
            const puedeSerMencionado = id !== me.idPersona && net.roles.get(id) !== 'blindSupervisor';
            return {
              ...listedPerson(call, personById(world, id)),
              puedeSerMencionado,
              tieneIdentidad: !!identidad,
              identidad,
            };
          }),
        mostrarIdentidad: !!group.idIdentidad && !idIdentidad,
      };
    },
  ),
};
