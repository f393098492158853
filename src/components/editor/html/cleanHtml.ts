// No pattern may run on over its own next beginning: a text made of beginnings would take minutes.

/** An address such as <ana@example.org>, which would be taken for a tag. */
const BRACKETED_ADDRESS = /<([ \t]*(?:\w+[ \t]*)?@[^<>\r\n]*)>/g;

const removeTags = (html: string) => html.replace(BRACKETED_ADDRESS, '$1').replace(/<\/?html[^<>]*>/gi, '');

/** A height without a unit is read as points, which piles the lines on one another. */
const removeLineHeightStyle = (html: string) => html.replace(/line-height:[a-z\d.:"'-]{1,64};/gi, '');

const markTicketTitle = (html: string) =>
  html.includes('citaQuelva ticketIncidencia')
    ? html.replace('<div class="campo titulo">', '<div class="campo tituloTicketIncidencia">')
    : html;

/** Takes out of the server's HTML what native views cannot draw. */
export const cleanHtml = (text?: string | null) =>
  markTicketTitle(removeLineHeightStyle(removeTags(text ?? ''))) || '<p></p>';
