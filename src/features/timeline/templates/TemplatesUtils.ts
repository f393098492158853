/*
 * Finds the variable elements in a template's HTML and turns them into form rows, preview badges
 * or final text. variableRows resolves the ids first; its rows and the values chosen then feed the
 * later preview and the published text, while the first preview works from the template alone. All
 * three replacements go through replaceVariables and escape what they insert.
 */
import { AppColors } from '@/components/ui/theme';
import type { PersonRecord } from '@/core/records';
import { formatDate } from '@/core/utils/dates';
import { escapeAttribute, escapeHtml } from '@/core/utils/escapeHtml';
import { sameId } from '@/core/utils/sameId';
import { mentionSpan } from '@/core/utils/TextUtils';
import { decodeEntities } from '@/core/utils/textWithoutHtml';
import { bestUserName, bestUserNameToMetion } from '@/core/utils/UserUtils';
import type { ActivityRecord } from '@/features/activities/records';
import { type TextKey, t } from '@/i18n';
import type { ReadyTemplate, TemplateVariableRecord } from './records';

export type VariableValues = Partial<Record<string, string>>;
type Context = { user?: PersonRecord; activity?: ActivityRecord };

/** One row of the variables screen. `value` is there for those that the person can't change. */
export type TemplateVariableRow = { id: string; name: string; isSystemVariable?: true; value?: string } & Pick<
  TemplateVariableRecord,
  'tipo' | 'valores'
>;

const FROM_FORM = ':@form@';
/**
 * Matches on the word variable anywhere inside both tags, in any case. The content can't hold a <,
 * so an element with nested markup is left alone.
 */
const VARIABLE = /<[^<>]*variable[^<>]*>([^<]*)<\/[^<>]*variable[^<>]*>/gi;

/**
 * Names are kept as text keys and values as functions, so both are worked out when asked for and
 * not at load. The context may lack its activity: the creator and the title then come out empty.
 */
const systemVariables = new Map<string, [name: TextKey, value: (context: Context) => string]>([
  ['hoy', ['MVL_variable_hoy', () => formatDate(Date.now(), 'L')]],
  [
    'personaActividad',
    ['MVL_variable_creador', ({ activity }) => (activity ? bestUserNameToMetion(activity.persona) : '')],
  ],
  [
    'personaYo',
    ['MVL_variable_nombre_completo', ({ user }) => bestUserName({ ...user, alias: '' }, { format: 'completo' })],
  ],
  [
    'personaYoNombre',
    ['MVL_variable_nombre', ({ user }) => bestUserName({ ...user, alias: '' }, { format: 'soloNombre' })],
  ],
  ['titulo', ['MVL_variable_titulo', ({ activity }) => decodeEntities(activity?.titulo ?? '')]],
]);

/** A collection's variable is written as its name, a colon and the collection's id. */
function definitionOf(id: string, { variables, listVariablesCollection }: ReadyTemplate) {
  if (variables && Object.hasOwn(variables, id)) return variables[id];
  // 'sala:1' becomes the name 'sala' and the collection '1', a string that sameId matches with a
  // numeric 1.
  const [name = '', idColeccion] = id.split(':');
  return listVariablesCollection?.find((collection) => sameId(collection.idColeccion, idColeccion))?.variables?.[name];
}

/** The system's variables first, then the others, each once and in the order of the text. */
export function variableRows(template: ReadyTemplate, context: Context): TemplateVariableRow[] {
  // The Set keeps the first place of a repeated id and accepts a missing list. Returning an empty
  // array from the callback drops the id.
  const rows = [...new Set(template.doc?.textoConVariables)].flatMap((id): TemplateVariableRow[] => {
    const system = systemVariables.get(id);
    if (system) return [{ id, name: t(system[0]), isSystemVariable: true, value: system[1](context) }];
    const definition = definitionOf(id, template);
    if (!definition) return [];
    const { nombreVisible: name = '', tipo, valores, valorTipo, valor } = definition;
    if (!id.includes(FROM_FORM)) return [{ id, name, tipo, valores }];
    // A form variable brings its own value, even an empty one, so the person isn't asked for it.
    // Other types, such as 'file', get no row and are published as their id in brackets.
    return valorTipo === 'string' ? [{ id, name, value: valor ?? '' }] : [];
  });
  return [...rows.filter((row) => row.isSystemVariable), ...rows.filter((row) => !row.isSystemVariable)];
}

function replaceVariables(text = '', replace: (id: string, style: string) => string) {
  return text.replace(VARIABLE, (element, id: string) => {
    const style = /style=(["'])(.*?)\1/.exec(element)?.[2] ?? '';
    // The style is decoded because span escapes it again. An element with an empty id is returned
    // as it was.
    return id ? replace(id, decodeEntities(style)) : element;
  });
}

/**
 * Expects raw text and a raw style: anything already escaped would be escaped twice.
 */
const span = (style: string, text: string) => `<span style="${escapeAttribute(style)}">${escapeHtml(text)}</span>`;

const PADDING = 'padding: 0.2em 0.1em;';
const BADGE = 'border-radius: 4px; font-weight: bold;';

/** Each variable as a badge with its name. */
export const replaceVariablesInPreview = (template: ReadyTemplate) =>
  replaceVariables(template.doc?.texto, (id, style) => {
    const badge = (background: string, label = '', own = '') =>
      span(
        `${PADDING} ${BADGE} background: ${background}; border: 1px ${AppColors.systemVariableTemplate} solid;${own}`,
        `$${label}`,
      );
    const system = systemVariables.get(id);
    if (system) return badge(AppColors.systemVariableTemplate, t(system[0]), ` ${style}`);
    const definition = definitionOf(id, template);
    if (definition) return badge(AppColors.variableTemplate, definition.nombreVisible, ` ${style}`);
    // 'otra:2' is shown as $otra when the template has collections, and whole when it has none.
    return badge(AppColors.variableErrorTemplate, template.listVariablesCollection ? id.split(':')[0] : id);
  });

/** The values chosen so far, and badges for the rest. */
export const replaceVariablesSelectedInPreview = (
  text: string | undefined,
  rows: TemplateVariableRow[],
  chosen: VariableValues,
) =>
  replaceVariables(text, (id, style) => {
    const row = rows.find((one) => one.id === id);
    if (row?.isSystemVariable)
      return span(`${PADDING} background: ${AppColors.systemVariableTemplate};`, row.value ?? '');
    // An empty choice counts as none here, so the badge with the name stays; a fixed row value
    // counts even when empty.
    const value = row?.value ?? (chosen[id] || undefined);
    if (value !== undefined)
      return span(`${PADDING} background: ${AppColors.variableSelectedTemplate}; ${style}`, value);
    const color = AppColors.variableTemplate;
    return span(
      `${PADDING} background: ${color}; ${BADGE} border: 1px ${color} solid; ${style}`,
      `$${row?.name || id}`,
    );
  });

/** The text to publish. Values are plain text, whatever they hold. */
export const replaceVariablesToValues = (
  text: string | undefined,
  rows: TemplateVariableRow[],
  chosen: VariableValues,
) =>
  replaceVariables(text, (id, style) => {
    const row = rows.find((one) => one.id === id);
    // With ?? a choice of '' is published as nothing, while a row with no choice gives its id in
    // brackets. Without a row, the chosen values aren't consulted.
    const value = (row && (row.value ?? chosen[id])) ?? `[${id}]`;
    if (id === 'personaActividad') return mentionSpan(escapeHtml(value));
    return style ? span(style, value) : escapeHtml(value);
  });
