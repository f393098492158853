import { idAccion as actions, typeEntities as kinds } from '@/components/ui/EntitiesUtils';
import type { Id } from '@/core/utils/sameId';
import { getTextWithoutHTML } from '@/core/utils/textWithoutHtml';
import { bestUserName } from '@/core/utils/UserUtils';
import { t } from '@/i18n';

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    newLink: { entity: LinkedEntity; idEntity: number; idAction: number };
  }
}

const ID_FIELDS = {
  [kinds.red]: ['idRed'],
  [kinds.persona]: ['idPersona'],
  [kinds.actividad]: ['idActividad'],
  [kinds.comentario]: ['idActividad', 'idComentario'],
  [kinds.fichero]: ['idFichero'],
  [kinds.mensaje]: ['idMensaje'],
  [kinds.tarea]: ['idTarea'],
  [kinds.carpeta]: ['idCarpeta'],
  [kinds.libreta]: ['idLibreta'],
  [kinds.pagina]: ['idPagina'],
  [kinds.metaformulario]: ['idMetaformulario'],
  [kinds.ticketIncidencia]: ['idTicket'],
} as const;

type IdField = (typeof ID_FIELDS)[keyof typeof ID_FIELDS][number];
type TextField = 'titulo' | 'texto' | 'nombre' | 'asunto' | 'nombreLibreta' | 'nombreGrupo' | 'nombreRed';
type Named = { nombre?: string | null };

/** What is read of the record that a link points to. */
export type LinkedEntity = Partial<Record<IdField, Id | null> & Record<TextField, string | null>> & {
  posicionGlobal?: number;
  red?: (Named & { idRed?: Id }) | null;
  grupo?: (Named & { idGrupo?: Id }) | null;
  carpeta?: Named | null;
};

export function genParams({ data, idEntity }: { data: LinkedEntity; idEntity: number }) {
  const fields: readonly IdField[] = ID_FIELDS[idEntity as keyof typeof ID_FIELDS] ?? [];
  const place = { idRed: data.red?.idRed ?? null, idGrupo: data.grupo?.idGrupo ?? null };
  return {
    ...Object.fromEntries(fields.map((field) => [field, data[field]])),
    ...(idEntity === kinds.carpeta && place),
  };
}

const NAME_LENGTH = 30;
const quoted = (text?: string | null) => `"${text ?? ''}"`;
const cut = (text?: string | null) => (text ?? '').slice(0, NAME_LENGTH);

function activityName({ titulo, red, grupo, idComentario, posicionGlobal }: LinkedEntity) {
  const comment = posicionGlobal ? `Comentario #${posicionGlobal}` : 'Comentario';
  if (titulo) {
    const short = cut(titulo) + (titulo.length > NAME_LENGTH ? '...' : '');
    return idComentario ? `${comment} en ${quoted(short)}` : short;
  }
  if (!red) return t('MSG_actividad');
  return `${idComentario ? comment : 'Actividad'} en ${quoted(grupo?.nombre)} de ${quoted(red.nombre)}`;
}

const NAMES: Partial<Record<number, (entity: LinkedEntity) => string | null | undefined>> = {
  [kinds.actividad]: activityName,
  [kinds.busqueda]: ({ texto }) => `Buscar ${quoted(texto)}`,
  [kinds.carpeta]: ({ carpeta, grupo, red }) => {
    if (carpeta) return carpeta.nombre;
    return grupo ? `${quoted(grupo.nombre)} de red ${quoted(red?.nombre)}` : `Red ${quoted(red?.nombre)}`;
  },
  [kinds.fichero]: ({ nombre }) => nombre,
  [kinds.libreta]: ({ nombreLibreta }) => nombreLibreta,
  [kinds.mensaje]: ({ asunto }) => `Mensaje con asunto ${quoted(asunto)}`,
  [kinds.pagina]: ({ titulo, texto }) => cut(titulo || getTextWithoutHTML(texto)) || t('MSG_anadir_pagina'),
  [kinds.persona]: (person) => bestUserName({ ...person, nombre: person.nombre ?? undefined }),
  [kinds.red]: ({ nombreGrupo, nombreRed }) =>
    nombreGrupo ? `${quoted(nombreGrupo)} en red ${quoted(nombreRed)}` : nombreRed,
  [kinds.tarea]: ({ titulo }) => `Tarea ${quoted(cut(titulo))}`,
  [kinds.metaformulario]: ({ nombre }) => nombre,
  [kinds.ticketIncidencia]: ({ titulo }) => titulo,
};

/** The name that a new link or shortcut starts with. */
export const genIconName = ({
  dato,
  idAccion,
  idEntidad,
}: {
  dato: LinkedEntity;
  idAccion: number;
  idEntidad: number;
}) => (idAccion === actions.abrir && NAMES[idEntidad]?.(dato)) || '';
