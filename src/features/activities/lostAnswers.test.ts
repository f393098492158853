/*
 * Builds the cases for `testLostAnswers` from a range of writes on activities. A case names the
 * server method, gives the action that a press stands for and has `held` read from the sandbox
 * what the server now holds, so a repeat can show up as a second change. `rows` describes writes
 * to an existing activity by its id and one counted value; the mapping at the end turns them into
 * full cases. Publishing a new activity has no id to start from, so it is written out apart and
 * looks at the whole list.
 */
import { type LostAnswer, testLostAnswers } from '@test/lostAnswers';
import { appOnSandbox } from '@test/sandbox';
import { beforeEach } from 'vitest';
import type { RootState } from '@/core/store/store';
import { demoActivities } from '../../../sandbox/features/activities/demoActivities';
import { type StoredFile, storeFile } from '../../../sandbox/features/files/storedFiles';
import * as marks from './actions/marks';
import { getActividad, getActividadesEscritasPorPersona } from './actions/reads';
import * as writes from './actions/writes';
import type { ActivityRecord } from './records';

/**
 * Awaited at the top level, because `callAs` and the call of `testLostAnswers` need the app while
 * the module loads.
 */
const app = await appOnSandbox();
const { callAs } = app.sandbox;

const { none, closed, held, withFiles, toRate, two } = demoActivities;

/**
 * `cerradas` is set because one case closes its thread and another begins with `closed`, and both
 * are read afterwards. An empty answer gives undefined, which each `counts` has to accept.
 */
const read = async (idActividad: number) => {
  const params = { idsActividades: idActividad, cerradas: true };
  const [activity] = await callAs<ActivityRecord[]>('regular', 'actividades_getActividadesDeIdsActividades', params);
  return activity;
};
/**
 * The limit of 500 has to exceed what person 2 has written, or an added activity might not change
 * the length of the result.
 */
const own = async () => {
  const { method, params } = getActividadesEscritasPorPersona({ idPersonaEscribe: 2, numActividades: 500 });
  return (await callAs<{ arrayActividades: ActivityRecord[] }>('regular', method, params)).arrayActividades;
};

type Row = Omit<LostAnswer, 'open' | 'press' | 'held'> & {
  on?: number;
  press: (thread: { idActividad: number }, tokenParaPublicar: string) => ReturnType<LostAnswer['press']>;
  /** What one press changes by one. */
  counts: (activity: ActivityRecord | undefined) => unknown;
};

/**
 * Kept between the presses of one test, so a repeated press names the same stored file; a fresh
 * file each time would make the two requests differ.
 */
let upload: StoredFile | undefined;
beforeEach(() => {
  upload = undefined;
});

const said = { texto: '<p>Sí, a las <b>ocho</b>, <mencion>1</mencion></p>', ficheros: '[]' };
const place = { idRed: 1, idGrupo: 4 };

/** The composer asks for a token when it opens. Here each session stands for one composer. */
const composition = ({ user }: RootState) => String(user.token);

const rows: Row[] = [
  {
    method: 'comentarios_addComentario',
    makes: true,
    press: ({ idActividad }, tokenParaPublicar) =>
      writes.addActivity({ ...said, ...place, idActividad, tokenParaPublicar }),
    counts: (thread) => thread?.comentarios,
  },
  {
    method: 'actividades_updateActividad',
    press: ({ idActividad }) => writes.updateActivity({ ...said, idActividad, titulo: 'Luz & sombra' }),
    mayComeTwice: true,
    counts: (thread) => thread?.historial,
  },
  {
    method: 'actividades_cerrarActividad',
    press: ({ idActividad }) => writes.openCloseActivity({ ...said, idActividad, action: 'close' }),
    // Closing sends `said` along, and the comments are what gets counted: a second closing comment
    // would raise the number, whereas `cerrada` would look the same.
    counts: (thread) => thread?.comentarios,
  },
  {
    method: 'actividades_abrirActividad',
    on: closed,
    press: ({ idActividad }) => writes.openCloseActivity({ ...said, idActividad, action: 'open' }),
    counts: (thread) => thread?.comentarios,
  },
  {
    method: 'actividades_deleteActividad',
    vanishes: true,
    press: ({ idActividad }) => writes.deleteActivityComment({ idActividad }),
    counts: (thread) => !!thread,
  },
  {
    method: 'actividades_addFormularioAActividad',
    press: ({ idActividad }) => writes.addFormToActivity({ idActividad, idFormularioPlantilla: 1 }),
    counts: (thread) => !!thread?.formulario,
  },
  {
    method: 'actividades_addFicheros',
    press: ({ idActividad }) => {
      upload ??= storeFile(app.sandbox.world, { idPersona: 2, name: 'a.txt', bytes: Buffer.from('A'), tipoFichero: 1 });
      const fichero = { nombreFichero: 'Acta.txt', nombreFicheroServer: upload.serverFileName };
      return writes.addFileToActivity({ idActividad, fichero });
    },
    counts: (thread) => thread?.ficheros,
  },
  {
    method: 'actividades_setAnotacion',
    press: ({ idActividad }) => writes.addActivityNote({ idActividad, texto: 'Llevar el plano' }),
    counts: (thread) => !!thread?.miAnotacion,
  },
  {
    method: 'actividades_setAnotacion',
    name: 'none',
    on: withFiles,
    press: ({ idActividad }) => writes.deleteActivityNote({ idActividad }),
    counts: (thread) => !!thread?.miAnotacion,
  },
  {
    method: 'actividades_setMeGustaActividad',
    press: ({ idActividad }) => marks.setLikeMe({ idActividad, like: true }),
    counts: (thread) => thread?.personasMeGusta,
  },
  {
    method: 'actividades_setValoracion',
    on: toRate,
    press: ({ idActividad }) => marks.ratingActivity({ idActividad, puntuacion: 1 }),
    counts: (thread) => thread?.valoracion?.puntuacion,
  },
  {
    method: 'actividades_setBanderaActividad',
    press: ({ idActividad }) => marks.setFlag({ idActividad, idBanderaActual: 0, idBanderaNueva: 1 }),
    counts: (thread) => thread?.idBandera,
  },
  {
    method: 'actividades_setBanderaActividad',
    name: 'broadcast',
    press: ({ idActividad }) => marks.setFlag({ idActividad, idBanderaActual: 0, idBanderaNueva: 4 }),
    // Flag 4 goes into `banderasNegras`, apart from the person's own `idBandera`, so this case
    // looks at the list.
    counts: (thread) => thread?.banderasNegras,
  },
  {
    method: 'actividades_desbloquearActividad',
    on: held,
    press: ({ idActividad }) => marks.lockActivity({ idActividad, lock: false }),
    counts: (thread) => !!thread?.personaBloquea,
  },
  {
    method: 'actividades_silenciarActividad',
    press: ({ idActividad }) => marks.muteActivity({ idActividad, mute: true }),
    counts: (thread) => !!thread?.silenciada,
  },
  {
    method: 'actividades_setActividadLeida',
    on: two,
    press: ({ idActividad }) => marks.setRead({ idActividad, markAsReaded: true }),
    // `idNotificacion` is null when nothing is pending, so marking as read takes this from true to
    // false.
    counts: (thread) => !!thread?.idNotificacion,
  },
];

testLostAnswers(app, [
  {
    method: 'actividades_addActividad',
    makes: true,
    press: (state) =>
      writes.addActivity({ ...said, ...place, titulo: 'Replanteo', tokenParaPublicar: composition(state) }),
    held: own,
  },
  ...(rows.map(({ on = none, press, counts, ...row }) => ({
    ...row,
    // `on` falls back to `none`, so a row names an activity only where it needs a particular one,
    // such as `held` for unlocking.
    open: () => [getActividad({ idActividad: on })],
    press: (state) => press({ idActividad: on }, composition(state)),
    // `counts` may return a number, a boolean, a list or undefined; the cast only satisfies the
    // type of `held` and changes no value.
    held: async () => counts(await read(on)) as unknown[] | number,
  })) satisfies LostAnswer[]),
]);
