import { sanitizeTextToSearch } from '@/core/utils/TextUtils';
import { t } from '@/i18n';
import type { SectionChanges } from './actions/scopes';
import type { ClassificationRecord, IncidenceSectionRecord } from './records';

/** The server's text of classifications has no way to carry its own two separators. */
export const classificationName = (typed: string) => typed.replace(/[,:]/g, ' ').trim();

/** `names` has the most severe first. A weight of -1 removes a classification. */
export function writeClassifications(names: readonly string[], before: readonly ClassificationRecord[] = []) {
  const kept = names.map((name, index) => `${name}:${names.length - index}`);
  const removed = before.filter(({ nombre }) => !names.includes(nombre)).map(({ nombre }) => `${nombre}:-1`);
  return [...kept, ...removed].join(',');
}

/** The error for a name that is there already, whatever its case and accents. */
export function repeatedError(name: string, others: readonly string[], typed = name) {
  const fold = (text: string) => sanitizeTextToSearch(text.trim());
  return (
    others.some((other) => fold(other) === fold(name)) &&
    t('MVL_el_texto_ya_fue_introducido_previamente', { texto: typed })
  );
}

export type WorkingSection = IncidenceSectionRecord & { edited?: boolean };

/** A section that the server doesn't know yet has an id that begins with this. */
export const UNSAVED = '_';

export function sectionChanges(
  fetched: readonly IncidenceSectionRecord[],
  working: readonly WorkingSection[],
): SectionChanges {
  const isNew = ({ idSeccion }: WorkingSection) => String(idSeccion).startsWith(UNSAVED);
  const kept = new Set(working.map(({ idSeccion }) => idSeccion));
  return {
    seccionesParaAnadir: working.filter(isNew).map(({ nombre, resumen }) => ({ nombre, resumen })),
    seccionesParaEditar: working
      .filter((section) => section.edited && !isNew(section))
      .map(({ idSeccion, nombre, resumen }) => ({ idSeccion, nombre, resumen })),
    seccionesParaEliminar: fetched.map(({ idSeccion }) => idSeccion).filter((id) => !kept.has(id)),
  };
}
