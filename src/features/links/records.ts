/** What a link points to: the server's answer for a short address, or a record built on the device. */
export interface DecodedLinkRecord {
  /** The link is only this address, to open outside the app. */
  urlNewTab?: string;
  operacion?: 'abrir' | 'nuevo' | 'imprimir';
  /** The kind of the target, and its ids. */
  data?: { tipo: string; [field: string]: unknown };
  enlace?: { _id?: string; idTipoEnlace?: number; caducado?: boolean; urlShortData?: { urlShort?: string } };
}
