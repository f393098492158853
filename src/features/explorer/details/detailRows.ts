/*
 * Turns a file record into the lines of text that describe it: status lines with a colour, and
 * titled rows for size, place, uploader and the like. Both builders list their candidates in a
 * fixed order and let a falsy `text` mean that a line does not apply; one shared filter then drops
 * it. Place and uploader are worked out by two functions that treat files of activities and
 * comments apart from the rest.
 */
import type { GlyphName } from '@/components/ui/icons/glyphs';
import { AppColors } from '@/components/ui/theme';
import { fileSizeForHumans } from '@/core/utils/fileSize';
import { bestUserName } from '@/core/utils/UserUtils';
import { isInfected, typeFiles } from '@/features/files/FilesUtils';
import type { FileRecord } from '@/features/files/records';
import { getColorIconSignature, getTextSignature } from '@/features/files/signatureState';
import { type TextKey, t } from '@/i18n';

/**
 * A kind that is not listed here gives undefined in `getUbication`, and its place row is dropped.
 */
const PLACES: Record<number, TextKey> = {
  [typeFiles.message]: 'MSG_mensajes',
  [typeFiles.task]: 'MSG_tareas',
  [typeFiles.chat]: 'MSG_chats',
};

/**
 * The kind is compared as a number, so one held as a numeric string matches as well.
 */
const isOfPost = ({ tipoArchivo }: FileRecord) =>
  [typeFiles.activity, typeFiles.comment].some((kind) => kind === Number(tipoArchivo));

export function getUbication(file: FileRecord) {
  const { red, grupo, rutaCarpeta, tipoArchivo = 0 } = file;
  if (!isOfPost(file)) return PLACES[tipoArchivo] && t(PLACES[tipoArchivo]);
  const folders = (rutaCarpeta ?? []).map(({ nombre }) => nombre);
  // Missing names are filtered out before joining, so no separator is left dangling. Net "Obra",
  // group "Planos" and folders A and B end in "Obra > Planos > A > B". A group is named only along
  // with its net.
  return [t('MSG_redes'), red?.nombre, red && grupo?.nombre, ...folders].filter(Boolean).join(' > ');
}

/** In a group with identities, only who holds one may know the person behind it. */
export function getUploadedBy(file: FileRecord) {
  const { persona, grupo, identidad } = file;
  const name = persona ? bestUserName(persona) : '';
  // The plain name is also the answer when the group has no identities or the file carries none;
  // it is empty without a `persona`, which drops the row.
  if (!isOfPost(file) || !grupo?.grupoConIdentidades || !identidad?.nombre) return name;
  return grupo.personaConIdentidadEnGrupo ? `${identidad.nombre} (${name})` : identidad.nombre;
}

type Line = { icon: GlyphName; color?: string; text?: string | false };

const isShown = ({ text }: Line) => !!text;

/**
 * The comparison with `false` is strict: a scan that has no result yet must not be shown as free
 * of malware.
 */
export const statusLines = (file: FileRecord) =>
  (
    [
      { icon: 'lock-keyhole', color: AppColors.fileEncript, text: !!file.encrypt && t('MSG_fichero_encriptado') },
      { icon: 'skull', color: AppColors.muyMal, text: isInfected(file) && t('MSG_contiene_malware') },
      {
        icon: 'shield',
        color: AppColors.success,
        text: !!file.clamav && file.clamav.infected === false && t('MSG_no_contiene_malware'),
      },
      { icon: 'users', color: AppColors.primary, text: !!file.puedenEditarTodos && t('MSG_edicion_colaborativa') },
      { icon: 'certificate', color: getColorIconSignature(file.firma), text: getTextSignature(file.firma) },
      { icon: 'robot', color: AppColors.primary, text: !!file.estaQuirbeado && t('MVL_analizado_con_quirbo') },
    ] satisfies Line[]
  ).filter(isShown);

/**
 * Size has a fallback, so its row stays even when no size text comes out, while net and group
 * simply vanish when absent.
 */
export const detailRows = (file: FileRecord) =>
  (
    [
      { icon: 'circle-info', title: 'MSG_tamano', text: fileSizeForHumans(file.size) || '0 Bytes' },
      { icon: 'folder-tree', title: 'MSG_ubicacion', text: getUbication(file) },
      { icon: 'cluster', title: 'MSG_red', text: file.red?.nombre },
      { icon: 'record', title: 'MSG_grupo', text: file.grupo?.nombre },
      { icon: 'user', title: 'MSG_subido_por', text: getUploadedBy(file) },
      { icon: 'calendar-day', title: 'MSG_fecha', text: file.fecha_str || t('MSG_no_definido') },
      {
        icon: 'circle-info',
        title: 'MSG_mas_informacion',
        text: Number(file.tipoArchivo) === typeFiles.fileForm && t('MSG_archivo_de_formulario'),
      },
    ] satisfies (Line & { title: TextKey })[]
  ).filter(isShown);
