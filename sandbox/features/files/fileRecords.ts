/*
 * Turns a stored file into the records that clients receive, and works out what the caller may do
 * with it. fileRecord builds on the short record used by chats and adds the net, group, folder
 * path, uploader, tags and rights. The rights are computed afresh from the file, its place and the
 * caller, and fileLists uses the same function to allow or refuse changes, so what a client is
 * shown and what is enforced agree.
 */
import { formatTime } from '../../core/clock';
import type { Call } from '../../core/feature';
import { listedPerson } from '../../directory/personRecord';
import { personById } from '../../directory/persons';
import { tagsOn } from '../activities/tags';
import { allNets } from '../nets/access';
import { GROUP_TYPES } from '../nets/model';
import { shortNetRecord } from '../nets/records';
import { pathTo } from './folders';
import { isPicture, type StoredFile } from './storedFiles';

/** A file's `idEntidad`, and its `tipo` among tags. */
export const FILE = 5;

/**
 * Matched without a dot and in lower case, the form in which storeFile keeps extensions.
 */
const OFFICE_EXTENSIONS = ['docx', 'xlsx', 'pptx', 'odt'];

/**
 * A picture is its own preview, under its stored name. All other types share one generic image.
 */
export const previewOf = (file: StoredFile) => (isPicture(file) ? file.serverFileName : '__generic.png');

/**
 * Both results are undefined for a file without a net, so callers have to allow for that. The
 * group is sought only within the net found.
 */
function placeOf({ world }: Pick<Call, 'world'>, { place }: StoredFile) {
  const net = allNets(world).get(place?.idRed ?? 0);
  return { net, group: net?.groups.find(({ idGrupo }) => idGrupo === place?.idGrupo) };
}

/**
 * Does not ask whether the caller may read the file; that has to be settled beforehand, as
 * fileWith does through myFile. For a person with soloLectura every right comes out false.
 */
export function fileRights(call: Pick<Call, 'world' | 'me'>, file: StoredFile) {
  const { me } = call;
  const { net, group } = placeOf(call, file);
  const writes = !me.soloLectura;
  // Whoever created the net has the uploader's rights over files placed in it.
  const owns = writes && (file.idPersona === me.idPersona || net?.idCreador === me.idPersona);
  const isDocument = writes && file.extension === 'pdf' && !file.infected;
  // Not even the owner may delete a file in a chat this way. A collaborative file can be edited by
  // anyone who may write. Sending for signature and signing exclude each other: the first needs a
  // firma other than 'ENVIADO', so a rejected file can be sent again, and the second needs exactly
  // that value and a group of type toSign.
  return {
    puedeEliminar: owns && !file.place?.idChat,
    puedeEliminarFicheroDesdeTarea: owns && !!file.place?.idTarea,
    puedeEditar: owns || (writes && !!file.collaborative),
    puedeCrearEnlaces: writes && me.interno,
    puedePonerTags: writes,
    puedeQuirbearse: isDocument && !file.analysed,
    puedeEnviarseAFirma: isDocument && me.interno && file.firma !== 'ENVIADO',
    puedeSerFirmado: isDocument && file.firma === 'ENVIADO' && group?.idTipoGrupo === GROUP_TYPES.toSign,
  };
}

/**
 * URLSearchParams encodes the name, so 'Carta de presentación.docx' travels as
 * 'Carta+de+presentaci%C3%B3n.docx'.
 */
export const officeRecord = ({ origin }: Pick<Call, 'origin'>, file: StoredFile, edit: boolean) => ({
  iniciarEnCollabora: true,
  collabora: { urlCollabora: `${origin}/ofimatica?${new URLSearchParams({ nombre: file.name })}` },
  document: { permissions: { edit } },
});

/** As a chat message carries it. */
export const shortFileRecord = (file: StoredFile) => ({
  idFichero: file.idFichero,
  nombre: file.name,
  extension: file.extension,
  size: file.bytes.length,
  preview: previewOf(file),
  tipoArchivo: file.tipoFichero,
  clamav: { infected: !!file.infected },
});

export function fileRecord(call: Pick<Call, 'world' | 'me' | 'origin'>, file: StoredFile) {
  const { world, me } = call;
  // The net and group ids are left out because red and grupo below carry them. What remains, such
  // as the folder, activity or chat id, is spread flat into the record.
  const { idRed: _, idGrupo: __, idIdentidad, ...holder } = file.place ?? {};
  const { net, group } = placeOf(call, file);
  const uploader = personById(world, file.idPersona);
  const permisos = fileRights(call, file);
  // The short record reads the size, so listing a seeded file makes its content. Net, group and
  // identity stay undefined for a file without them, and entorno then falls back to the
  // uploader's.
  return {
    ...shortFileRecord(file),
    fecha_str: formatTime(file.fecha, me.timeZone).slice(0, -3),
    ...holder,
    red: net && shortNetRecord(call, net),
    grupo: group && {
      idGrupo: group.idGrupo,
      nombre: group.nombre,
      grupoConIdentidades: !!group.idIdentidad,
      personaConIdentidadEnGrupo: !!group.seats.get(me.idPersona)?.idIdentidad,
    },
    identidad: net?.identities.find((identity) => identity.idIdentidad === idIdentidad),
    persona: listedPerson(call, uploader),
    rutaCarpeta: pathTo(world, holder.idCarpeta).map(({ idCarpeta, nombre }) => ({ idCarpeta, nombre })),
    tagsObj: tagsOn(world, me, FILE, file.idFichero),
    entorno: { idEntorno: net?.idEntorno ?? uploader.idEntorno },
    firma: file.firma && { estado: file.firma },
    encrypt: !!file.encrypt,
    estaQuirbeado: !!file.analysed,
    puedenEditarTodos: !!file.collaborative,
    ofimatica: OFFICE_EXTENSIONS.includes(file.extension) ? officeRecord(call, file, permisos.puedeEditar) : undefined,
    permisos,
  };
}
