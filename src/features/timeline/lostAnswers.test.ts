/*
 * Describes writes for `testLostAnswers`, one row for each server method, and runs them as the
 * manager on a sandboxed app. In a row, `press` makes the write, `held` reads what the server
 * holds, and `open` gives the reads that come before it.
 */
import { type LostAnswer, testLostAnswers } from '@test/lostAnswers';
import { appOnSandbox } from '@test/sandbox';
import { getActividad, getActividadesEscritasPorPersona } from '@/features/activities/actions/reads';
import type { ActivityRecord } from '@/features/activities/records';
import { demoActivities } from '../../../sandbox/features/activities/demoActivities';
import { demoGroups } from '../../../sandbox/features/nets/demoNets';
import type { ComposerParams } from './compose/choices';
import { publish } from './compose/publication';
import { deleteDraft, getDrafts, saveDraft } from './drafts/actions';
import type { DraftRecord } from './drafts/DraftUtils';

const app = await appOnSandbox();
const { callAs } = app.sandbox;

const shared = demoActivities.formOnly;
/**
 * Borrows method and parameters from the app's own read action but calls the sandbox directly, so
 * the result comes from the server and not from the store.
 */
const own = async () => {
  const { method, params } = getActividadesEscritasPorPersona({ idPersonaEscribe: 1, numActividades: 500 });
  return (await callAs<{ arrayActividades: ActivityRecord[] }>('manager', method, params)).arrayActividades;
};
const drafts = async () =>
  (await callAs<{ borradores: DraftRecord[] }>('manager', 'borradores_listBorradores')).borradores;

const rows: LostAnswer[] = [
  {
    method: 'compartir_transferirFormulario',
    open: () => [getActividad({ idActividad: shared })],
    // Takes the activity from the state it is given, which is why this row reads it in `open`. Its
    // net and form then go into the publication.
    press: ({ activities }) => {
      const activity = activities.activities[shared] as ActivityRecord;
      const place = { selectedNet: activity.red, selectedGroup: demoGroups.withForms } as ComposerParams;
      return publish(
        { ...place, shareForm: { activity, form: activity.formulario ?? {} } },
        { titulo: '', content: '<p>El parte</p>', files: [], users: [] },
      );
    },
    held: own,
  },
  {
    method: 'borradores_saveBorrador',
    press: () => saveDraft({ publicId: 'draft_1', doc: { idEntidad: 3, timestamp: 5 } }),
    held: drafts,
  },
  {
    method: 'borradores_deleteBorrador',
    open: () => [getDrafts()],
    press: () => deleteDraft({ publicId: 'draft_nuevoMensaje_B2' }),
    held: drafts,
  },
];

testLostAnswers(
  app,
  rows.map((row) => ({ who: 'manager', ...row })),
);
