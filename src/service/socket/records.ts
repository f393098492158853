import type { getAppInfo } from '@/core/appInfo';
import type { Credentials } from '@/core/LocalStore';
import type { Id } from '@/core/utils/sameId';

export type IniSocketRecord = Pick<
  Credentials,
  'idPersona' | 'idEntornoPersona' | 'idsEntornosPersona' | 'SESSION_ID'
> &
  ReturnType<typeof getAppInfo> & { interno: string; loginEspecial: false; reanudarSesion: 0 | 1 };

export type SocketMessage<Data = unknown> = {
  tipo: string;
  subtipo?: string;
  /** What changed, with the `transactionID` of the call that changed it. */
  data: Data;
  accion?: string;
  mensaje?: unknown;
  mensajeChat?: { idChat?: Id; idMensajeChat?: Id };
  chat?: unknown;
  textoPlano?: string;
  idPersona?: Id;
  estado?: unknown;
  enLinea?: unknown;
};
