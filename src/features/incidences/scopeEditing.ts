import type { Id } from '@/core/utils/sameId';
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

/** `newest` has what colleagues have made of the sections since they were fetched. */
export function sectionChanges(
  fetched: readonly IncidenceSectionRecord[],
  working: readonly WorkingSection[],
  newest = fetched,
): SectionChanges {
  const isNew = ({ idSeccion }: WorkingSection) => String(idSeccion).startsWith(UNSAVED);
  const kept = new Set(working.map(({ idSeccion }) => idSeccion));
  const find = (list: readonly IncidenceSectionRecord[], id: Id) => list.find(({ idSeccion }) => idSeccion === id);
  /** The server takes both texts, of which the person may have touched one. */
  function toSend(section: WorkingSection) {
    const { idSeccion } = section;
    const was = find(fetched, idSeccion);
    const is = find(newest, idSeccion) ?? section;
    const textOf = <Field extends 'nombre' | 'resumen'>(field: Field) =>
      (section[field] === was?.[field] ? is : section)[field];
    return { idSeccion, nombre: textOf('nombre'), resumen: textOf('resumen') };
  }
  return {
    seccionesParaAnadir: working.filter(isNew).map(({ nombre, resumen }) => ({ nombre, resumen })),
    seccionesParaEditar: working.filter((section) => section.edited && !isNew(section)).map(toSend),
    seccionesParaEliminar: fetched.map(({ idSeccion }) => idSeccion).filter((id) => !kept.has(id)),
  };
}
