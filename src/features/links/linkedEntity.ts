/*
 * Derives what a new link needs from the record it points to: `genParams` picks the ids for its
 * parameters and `genIconName` makes its first name. Each looks up the entity's kind in a table,
 * `ID_FIELDS` or `NAMES`. A kind absent from a table is no error: it gives no ids, or an empty
 * name.
 */
import { idAccion as actions, typeEntities as kinds } from '@/components/ui/EntitiesUtils';
import type { Id } from '@/core/utils/sameId';
import { decodeEntities, getTextWithoutHTML } from '@/core/utils/textWithoutHtml';
import { bestUserName } from '@/core/utils/UserUtils';
import { t } from '@/i18n';

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    newLink: { entity: LinkedEntity; idEntity: number; idAction: number };
  }
}

/**
 * A comment is found through two ids, its activity's and its own. `as const` keeps the names as
 * literal types, from which `IdField` and so `LinkedEntity` are built: a field added here becomes
 * readable on the record.
 */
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
type Named = { nombre?: string };

/** What is read of the record that a link points to. */
type LinkedEntity = Partial<Record<IdField, Id> & Record<TextField, string>> & {
  posicionGlobal?: number;
  red?: Named & { idRed?: Id };
  grupo?: Named & { idGrupo?: Id };
  carpeta?: Named;
};

export function genParams({ data, idEntity }: { data: LinkedEntity; idEntity: number }) {
  const fields: readonly IdField[] = ID_FIELDS[idEntity as keyof typeof ID_FIELDS] ?? [];
  // Only a folder's link carries its place. Folder 9 in network 4 without a group gives
  // `idCarpeta` 9, `idRed` 4 and `idGrupo` null; `JSON.stringify` keeps a null but drops an
  // undefined.
  const place = { idRed: data.red?.idRed ?? null, idGrupo: data.grupo?.idGrupo ?? null };
  return {
    ...Object.fromEntries(fields.map((field) => [field, data[field]])),
    ...(idEntity === kinds.carpeta && place),
  };
}

const NAME_LENGTH = 30;
const quoted = (text?: string) => `"${text ?? ''}"`;
const cut = (text = '') => text.slice(0, NAME_LENGTH);

/**
 * Names an activity or a comment on it. With a title, a comment at position 4 of "Plan" becomes
 * 'Comment #4 in "Plan"'. Without one, the group and network serve instead, and without a network
 * only the bare word for an activity is left.
 */
function activityName({ titulo, red, grupo, idComentario, posicionGlobal }: LinkedEntity) {
  const comment = posicionGlobal ? t('MVL_comentario', { num: posicionGlobal }) : t('MSG_comentario');
  if (titulo) {
    // The dots come on top of the limit: a title of 31 characters gives 30 and "...", while one of
    // exactly 30 stays whole.
    const short = cut(titulo) + (titulo.length > NAME_LENGTH ? '...' : '');
    return idComentario ? t('MVL_en', { titulo: comment, lugar: quoted(short) }) : short;
  }
  if (!red) return t('MSG_actividad');
  return t('MVL_en_de', {
    titulo: idComentario ? comment : t('MSG_actividad'),
    grupo: quoted(grupo?.nombre),
    red: quoted(red.nombre),
  });
}

const NAMES: Partial<Record<number, (entity: LinkedEntity) => string | undefined>> = {
  [kinds.actividad]: activityName,
  [kinds.busqueda]: ({ texto }) => t('MVL_buscar', { texto: quoted(texto) }),
  // A record with `carpeta` takes that folder's name. Otherwise the name is made from the group
  // and network, or from the network alone.
  [kinds.carpeta]: ({ carpeta, grupo, red }) => {
    if (carpeta) return carpeta.nombre;
    return grupo
      ? t('MVL_de_red', { grupo: quoted(grupo.nombre), red: quoted(red?.nombre) })
      : t('MVL_red', { nombre: quoted(red?.nombre) });
  },
  [kinds.fichero]: ({ nombre }) => nombre,
  [kinds.libreta]: ({ nombreLibreta }) => nombreLibreta,
  [kinds.mensaje]: ({ asunto }) => t('MVL_mensaje_con_asunto', { asunto: quoted(asunto) }),
  // The markup goes before the cut, since an opening tag with styles can fill 30 characters by
  // itself. `||` also passes over an empty title or text, down to the fixed label.
  [kinds.pagina]: ({ titulo, texto }) => cut(titulo || getTextWithoutHTML(texto)) || t('MSG_anadir_pagina'),
  [kinds.persona]: (person) => bestUserName(person),
  [kinds.red]: ({ nombreGrupo, nombreRed }) =>
    nombreGrupo ? t('MVL_en_red', { titulo: quoted(nombreGrupo), red: quoted(nombreRed) }) : nombreRed,
  [kinds.tarea]: ({ titulo }) => t('MVL_tarea', { titulo: quoted(cut(titulo)) }),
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
}) => {
  // Only a link that opens its target gets a proposed name; other actions start with an empty one.
  if (idAccion !== actions.abrir) return '';
  // A title is decoded before it is cut, which could leave half an entity.
  return decodeEntities(NAMES[idEntidad]?.({ ...dato, titulo: decodeEntities(dato.titulo) }));
};
