/*
 * Runs a metaform against the server page by page and gathers the answers into one map of rows
 * that are ready to show and search. The offset in each successful answer leads to the next
 * request, until an answer comes without one. The status is the shared switch: pausing changes it,
 * and the page loop checks it whenever an answer arrives.
 */
import type { Dispatch } from '@/core/store/store';
import { sanitizeTextToSearch } from '@/core/utils/TextUtils';
import { t } from '@/i18n';
import { executeMetaForm, type MetaformRun } from '../actions/metaforms';
import type { MetaformAnswerRecord, MetaformRecord } from '../records';

export type ResultRow = MetaformAnswerRecord & { idActividad: number; valueToFilter: string };

export type MetaformResults = {
  /** By activity. The run fills it in place: copying it for each page would cost more than the pages. */
  metaFormData: Map<number, ResultRow>;
  /**
   * Summed from the counts that the server sends with the pages, not read from the size of the
   * map.
   */
  metaFormTotal: number;
  metaFormBytes: number;
  status: 'running' | 'paused' | 'finished';
};

export function shownText(row: MetaformAnswerRecord, idColumn: string) {
  const value = row.datos?.[idColumn];
  return value ? String(value.valor || '') : t('MSG_el_campo_no_existe');
}

/**
 * Text to be searched for needs the same folding, or it may not match valueToFilter.
 */
export const fold = (text: string) => sanitizeTextToSearch(text.trim());

type Request = Omit<MetaformRun, 'idMetaformulario' | 'idEjecucionMetaformulario'> & { idPersona?: number };

/** Asks page after page and reports after each. Gives the function that stops it; a failed page stops it too. */
export function runMetaform(
  dispatch: Dispatch,
  metaForm: MetaformRecord,
  request: Request,
  report: (results: MetaformResults) => void,
) {
  const { idMetaformulario } = metaForm;
  // The password is taken out of the filters so that later pages do not repeat it; the person only
  // goes into the run id.
  const { idPersona, passwordDeCifrado, ...filters } = request;
  // Made once per run and sent with every page, which ties the pages together.
  const idEjecucionMetaformulario = `${Date.now()}${idMetaformulario}${idPersona}${Math.random().toString(16).slice(2)}`;
  const columns = Object.values(metaForm.campos ?? {});
  let results: MetaformResults = { metaFormData: new Map(), metaFormTotal: 0, metaFormBytes: 0, status: 'running' };

  // The results object is new at each report although its map is not, so a receiver has to compare
  // the object, not the map, to notice a change.
  function update(change: Partial<MetaformResults>) {
    results = { ...results, ...change };
    report(results);
  }
  // Does nothing unless the run is going, so a finished run cannot turn into a paused one.
  const pause = () => void (results.status === 'running' && update({ status: 'paused' }));

  async function askFrom(page: Pick<MetaformRun, 'passwordDeCifrado' | 'idActividadOffset'>) {
    const outcome = await dispatch(
      executeMetaForm({ idMetaformulario, idEjecucionMetaformulario, ...filters, ...page }),
    );
    // The run may have been paused while this page was on its way; its rows are then dropped. A
    // failed page pauses the run and keeps the rows gathered so far.
    if (!outcome.ok || results.status !== 'running') return pause();
    const { datosPorActividades, nextIdActividadOffset: next, ...totals } = outcome.data ?? {};
    for (const [id, row] of Object.entries(datosPorActividades ?? {})) {
      // A line break between the cells, so that no search matches across two.
      const valueToFilter = columns.map(({ _id }) => fold(shownText(row, _id))).join('\n');
      // Object keys are text, so the id becomes a number for both the map and the row. An activity
      // that comes again replaces its earlier row.
      results.metaFormData.set(Number(id), { ...row, idActividad: Number(id), valueToFilter });
    }
    update({
      metaFormTotal: results.metaFormTotal + (totals.totalActividadesFormulariosDespuesDeFiltrar || 0),
      metaFormBytes: results.metaFormBytes + (totals.totalBytesDespuesDeFiltrar || 0),
      status: next ? 'running' : 'finished',
    });
    if (next) void askFrom({ idActividadOffset: next });
  }

  // This first report is made before the caller has received the pause function.
  report(results);
  void askFrom({ passwordDeCifrado });
  return pause;
}
