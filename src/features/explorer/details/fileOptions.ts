/*
 * Builds the menu of a file as entries with an id, a translated name and an icon. An option that
 * depends on the file is written as a condition followed by its entry, and `offered` takes out
 * those refused. The list opens with either the main options or the ways to sign, and both end in
 * the same shared options. The ids are kept as literal types, by which `useFileMenu` finds the
 * handler of a choice.
 */
import type { GlyphName } from '@/components/ui/icons/glyphs';
import type { IconDescriptor } from '@/components/ui/icons/IconDescriptor';
import { menuIcon, offered } from '@/components/ui/sheet/menuEntries';
import {
  canAnalyzeQuirbo,
  canCreateLink,
  canCreateTags,
  canDelete,
  canEdit,
  canSendToSign,
  canSign,
  canUseAutofirma,
  isInfected,
} from '@/features/files/FilesUtils';
import type { FileRecord } from '@/features/files/records';
import { type TextKey, t } from '@/i18n';

/**
 * `Id` is generic to keep the literal type of the id. Taken as a plain string, it would widen
 * `FileOptionId` to any string, and the table of handlers could no longer be checked for gaps.
 */
const entry = <Id extends string>(id: Id, name: TextKey, glyph: GlyphName, look?: IconDescriptor) => ({
  id,
  name: t(name),
  icon: menuIcon(glyph, look),
});

const PLATFORM_ICON: IconDescriptor = { type: 'Quelva' };

/**
 * The order here is the order of the menu. Collaborative editing needs two permissions, one on the
 * file and one on its office document, and its name turns into the one for switching off when
 * everybody can edit already.
 */
const mainOptions = (file: FileRecord) => [
  entry('share_file', 'MSG_compartir', 'share-nodes'),
  entry('copiar_para_quelva', 'MVL_copiar_en_portapapeles_quelva', 'copy'),
  canEdit(file) && entry('editFileName', 'MSG_cambiar_nombre', 'pencil'),
  canEdit(file) &&
    !!file.ofimatica?.document?.permissions?.edit &&
    entry(
      'editCollaborativeAccess',
      file.puedenEditarTodos ? 'MSG_desactivar_edicion_colaborativa' : 'MSG_edicion_colaborativa',
      'users',
    ),
  !!file.idActividad && entry('goToActivity', 'MSG_ver_actividad', 'sticky-note'),
  canDelete(file) && entry('delete', 'MSG_eliminar', 'trash-alt'),
  canUseAutofirma(file) && !isInfected(file) && entry('firma_con_autofirma', 'MVL_firmar_con_autofirma', 'signature'),
  canCreateLink(file) && entry('link', 'MVL_crear_enlace', 'link', { type: 'Glyphicons' }),
  canSendToSign(file) &&
    entry('sendToSign', 'MSG_solicitar_firma_FIRMA_DIGITAL', 'glyph-quelva-enviar-firmar', PLATFORM_ICON),
  canSign(file) && entry('sign', 'MSG_firmar_FIRMA_DIGITAL', 'glyph-quelva-firmar', PLATFORM_ICON),
];

/**
 * No conditions are set here: this menu is reached through "sign", which is offered only when
 * `canSign` holds.
 */
const signingOptions = () => [
  entry('firma_con_certificado', 'MSG_firma_con_certificado', 'glyph-quelva-firmar', PLATFORM_ICON),
  entry('firma_grafometrica', 'MSG_firma_grafometrica', 'glyph-quelva-firmar', PLATFORM_ICON),
  entry('rechazar_firma', 'MSG_rechazar_FIRMA_DIGITAL', 'ban'),
];

/** The menu of a file, or with `signing` the one that its option "sign" leads to. */
export const generateOptionsSelect = (file: FileRecord, signing = false) =>
  offered([
    ...(signing ? signingOptions() : mainOptions(file)),
    (canAnalyzeQuirbo(file) || !!file.estaQuirbeado) &&
      entry('quirbear', file.estaQuirbeado ? 'MVL_usar_quirbo' : 'MVL_realizar_analisis_inteligente', 'robot'),
    canCreateTags(file) && entry('etiquetas', 'MSG_etiquetas', 'tags'),
    entry('addFastList', 'MSG_anclar_a_lista_rapida', 'star'),
  ]);

/**
 * Derived from the lists above, so that a new entry without a handler is a type error in
 * `useFileMenu`.
 */
export type FileOptionId = ReturnType<typeof generateOptionsSelect>[number]['id'];
