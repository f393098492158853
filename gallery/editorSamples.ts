/*
 * Supplies fixed input for the editor's gallery samples and a short, readable form of its result.
 * `describeResult` keeps eight characters of base64 data, whether it follows a data URI's comma or
 * is the value of a `base64` key.
 */
import type { EditorDataRecord } from '@/components/editor/editorData';
import type { MentionCandidate } from '@/components/editor/mentions/tracking';

/**
 * Covers awkward names: José and JOSEFA share a beginning apart from accent and case, and 'Ana
 * <b>&' shows whether markup characters are escaped.
 */
export const candidates: MentionCandidate[] = [
  { idPersona: 'all', nombre: 'Todos' },
  { idPersona: 1, nombre: 'José', apellidos: 'Pérez', estado: { idEstadoPersona: 7 } },
  { idPersona: 2, nombre: 'JOSEFA', apellidos: 'Ruiz de la Torre y Montenegro' },
  { idPersona: 3, nombre: 'Dirección', tieneIdentidad: true },
  { idPersona: 4, nombre: 'Ana <b>&', apellidos: 'Co' },
];

/**
 * Puts the value in as it is, without escaping, so it must already be valid HTML.
 */
const field = (name: string, value: string) => `<div class="campo ${name}"><span class="valor">${value}</span></div>`;

export const quotedTicket =
  '<p>Mirad <b>esta incidencia</b>:</p><div class="citaQuelva ticketIncidencia">' +
  field('tipo', 'Incidencia') +
  field('autor', 'Marta Soler') +
  field('fecha', '12 de marzo, 9:41') +
  '<div class="vistaPathV2"><div class="segmento">Oficina</div><div class="segmento">Mantenimiento</div></div>' +
  field('titulo', 'La impresora no responde') +
  field('texto', 'Desde ayer se queda esperando papel.') +
  '<div class="oculto">Referencia interna</div></div>';

/** An editor's result as JSON, with only the start of each picture's data. */
export const describeResult = (result: Partial<EditorDataRecord>) =>
  JSON.stringify(result).replace(/(base64(?:,|":")[^"\\]{8})[^"\\]+/g, '$1');
