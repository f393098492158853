/*
 * Builds sample HTML of the kind a server sends, from small helpers for fields, quotes and
 * pictures. The pictures are drawn as SVG and embedded as data addresses, so they need no network.
 * The pieces are put together once, when the module is evaluated, and `webHost()` is read at that
 * moment: a host that changes later does not reach these links.
 */
import { webHost } from '@/core/hosts';

/** A landscape of that size, as an address. */
export function landscape(width: number, height: number, sky = '#8fd0f5') {
  // `slice` scales the 160 by 90 drawing until it covers the whole size and crops the rest, so
  // nothing is distorted. At 1080 by 8000 the scale is the larger of 6.75 and 88.9, which leaves
  // about 12 of the 160 units visible, around the middle; the sun falls outside.
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 160 90"
    preserveAspectRatio="xMidYMid slice"><path fill="${sky}" d="M0 0h160v90H0z"/>
    <circle cx="105" cy="28" r="11" fill="#ffd75e"/><path fill="#4f8f6b" d="M0 90 50 32l38 42 26-22 46 38z"/></svg>`;
  // `btoa` throws on characters beyond Latin-1, so the drawing and `sky` must keep to those.
  // Base64 also hides the quotes and the # signs, which would otherwise end a `src` attribute or
  // cut the address short.
  return `data:image/svg+xml;base64,${btoa(svg)}`;
}

/**
 * The content goes in unescaped, which lets a field hold markup, such as the picture in the quoted
 * comment.
 */
const field = (name: string, content: string) => `<div class="campo ${name}">${content}</div>`;
/**
 * Joined with an empty separator, because an array placed in a template string would get commas
 * between its steps.
 */
const path = ['Marketing', 'Campañas', 'Otoño'].map((step) => `<div class="segmento">${step}</div>`).join('');

/**
 * `kind` becomes a class and `band` the visible label. Author and date are the same in each quote,
 * and `fields` follows the header as ready-made HTML.
 */
const quote = (kind: string, band: string, fields: string) =>
  `<div class="citaQuelva ${kind}">${field('tipo', band)}<div class="layoutCabecera"><div class="layoutInformacion">
  ${field('autor', 'Lucía Fernández')}${field('fecha', '12 de marzo, 09:41')}</div></div>${fields}</div>`;

const body = field('texto', 'Os dejo el calendario de la campaña para que lo reviséis antes del viernes.');
const title = field('titulo', 'Plan de lanzamiento');
const paragraph = `<p>El comité revisó el avance del trimestre y acordó mantener el calendario previsto, con una
  revisión intermedia en la que cada equipo presentará sus cifras y los riesgos que haya encontrado.</p>`;

/**
 * Wider than a phone, with percentage heights and empty cells. `longText` searches for this
 * table's style by its exact words; if they change here, its `replace` finds nothing and leaves
 * the table as it is, without an error.
 */
const figures = `<table style="min-width: 2000px; height: 100%"><tr><th>Zona</th><th>Enero</th><th>Febrero</th>
  <th>Marzo</th></tr><tr><td>Norte</td><td>120</td><td></td><td>340</td></tr>
  <tr><td style="height: 100%">Sur</td><td></td><td>95</td><td>210</td></tr></table>`;

/**
 * The keys are shown as titles. Several entries hold near misses on purpose: unknown tags, mail
 * addresses in angle brackets that read like tags, and a class that differs from a hidden one in
 * its capital.
 */
export const serverTexts = {
  'Plain formats': `<HTML lang="es"><head><meta charset="utf-8"><title>Cabecera</title></head><h2>Resumen semanal</h2>
    <p style="line-height:1.5;">Texto en <b>negrita</b>, <i>cursiva</i>, <u>subrayado</u>, <s>tachado</s>,
    <span style="color: #c0392b">en color</span>, <font>font</font> e <inline>inline</inline>.<br>Otra línea.</p>
    <center>Un bloque center</center><blockquote>Lo que se mide, mejora.</blockquote>
    <div style="margin-left: 40px">Un bloque con sangría, que termina donde terminan los demás y no más allá.</div>
    <p>Escribe a <ana@example.org> o a <ana.ruiz@example.org>recepción.</p></HTML>`,
  'Mentions, links and hidden parts': `<p><span class="quelva_mencion">@Lucia_Fernandez</span> y
    <a href="${webHost()}/abrir-ventana-personas#57">@Marcos_Vidal</a>: mirad
    <a href="www.example.org">la web</a>, <a href="${webHost()}/Tareas">las tareas</a> o
    <a href="mailto:ana@example.org">escribid a Ana</a>.</p>
    <div class="campo-oculto"><p>Secreto</p></div><p class="Oculto">Con mayúscula se ve.</p>`,
  'Quoted activity': quote(
    'actividad',
    'Actividad',
    `${field('ubicacion', 'Publicada en Marketing')}<div class="vistaPathV2">${path}</div>${title}${body}`,
  ),
  'Quoted comment with a picture': quote(
    'comentario',
    'Comentario',
    body + field('texto', `<img alt="Cartel" src="${landscape(1600, 500)}">`),
  ),
  'Quoted message': quote(
    'mensaje',
    'Mensaje',
    field('destinatario', 'Para: Marcos Vidal, Ana Ruiz') + field('asunto', 'Reunión del lunes') + body,
  ),
  'Quoted ticket': quote('ticketIncidencia', 'Ticket', field('titulo', 'La impresora no responde') + body),
  'Quote of no known kind': quote('', 'Cita', body),
  'Table with empty cells': figures,
  Lists: `<ul><li>Primero</li><li>Segundo, tan largo que no cabe en una sola línea de un teléfono
    <ol><li>Anidado</li><li>Otro más</li></ol></li></ul>
    <ol><li><p>Con párrafo</p></li><li><p>Con otro párrafo</p></li><li>Con tabla${figures}</li></ol>`,
  Pictures: `<p><img alt="Panorama" src="${landscape(4000, 1500)}"></p>
    <p style="text-align: center"><img alt="Centrada" src="${landscape(160, 90)}"></p>
    <p style="text-align: right"><img alt="A la derecha" style="width: 25%" src="${landscape(900, 600)}"></p>
    <p><img alt="Una imagen que ya no existe" src="data:image/png;base64,"></p>`,
  'Long words and texts': `<p>https://example.org/${'informe_trimestral_'.repeat(8)}</p>${paragraph.repeat(2)}`,
  'No text': undefined,
};

/**
 * `replace` with a string changes only the first match, here the table's own style; the cell with
 * `height: 100%` keeps it. The thirty paragraphs make the page long enough to scroll.
 */
export const longText = `<h1 style="font-family: serif !important">Acta de la reunión</h1>
  <p><a href="www.example.org">La web</a> · <a href="${webHost()}/Tareas">Las tareas</a></p>
  <img src="${landscape(1600, 700)}">${figures.replace('min-width: 2000px; height: 100%', 'width: 900px !important')}
  <p class="mob-hide">Solo en pantallas anchas.</p>${paragraph.repeat(30)}`;
