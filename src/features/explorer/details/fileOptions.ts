import type { GlyphName } from '@/components/ui/icons/glyphs';
import type { IconType } from '@/components/ui/icons/IconDescriptor';
import { menuIcon } from '@/components/ui/sheet/menuEntries';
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
import { t } from '@/i18n';

const row = <Id extends string>(
  offered: unknown,
  id: Id,
  name: string,
  glyph: GlyphName,
  type: IconType = 'FontAwesome6Pro',
) => (offered ? [{ id, name, icon: menuIcon(glyph, { type }) }] : []);

const mainOptions = (file: FileRecord) => [
  ...row(true, 'share_file', t('MSG_compartir'), 'share-nodes'),
  ...row(true, 'copiar_para_quelva', t('MVL_copiar_en_portapapeles_quelva'), 'copy'),
  ...row(canEdit(file), 'editFileName', t('MSG_cambiar_nombre'), 'pencil'),
  ...row(
    canEdit(file) && file.ofimatica?.document?.permissions?.edit,
    'editCollaborativeAccess',
    t(file.puedenEditarTodos ? 'MSG_desactivar_edicion_colaborativa' : 'MSG_edicion_colaborativa'),
    'users',
  ),
  ...row(file.idActividad, 'goToActivity', t('MSG_ver_actividad'), 'sticky-note'),
  ...row(canDelete(file), 'delete', t('MSG_eliminar'), 'trash-alt'),
  ...row(canUseAutofirma(file) && !isInfected(file), 'firma_con_autofirma', t('MVL_firmar_con_autofirma'), 'signature'),
  ...row(canCreateLink(file), 'link', t('MVL_crear_enlace'), 'link', 'Glyphicons'),
  ...row(
    canSendToSign(file),
    'sendToSign',
    t('MSG_solicitar_firma_FIRMA_DIGITAL'),
    'glyph-quelva-enviar-firmar',
    'Quelva',
  ),
  ...row(canSign(file), 'sign', t('MSG_firmar_FIRMA_DIGITAL'), 'glyph-quelva-firmar', 'Quelva'),
];

const signingOptions = () => [
  ...row(true, 'firma_con_certificado', t('MSG_firma_con_certificado'), 'glyph-quelva-firmar', 'Quelva'),
  ...row(true, 'firma_grafometrica', t('MSG_firma_grafometrica'), 'glyph-quelva-firmar', 'Quelva'),
  ...row(true, 'rechazar_firma', t('MSG_rechazar_FIRMA_DIGITAL'), 'ban'),
];

/** The menu of a file, or with `signing` the one that its option "sign" leads to. */
export const generateOptionsSelect = (file: FileRecord, signing = false) => [
  ...(signing ? signingOptions() : mainOptions(file)),
  ...row(
    canAnalyzeQuirbo(file) || file.estaQuirbeado,
    'quirbear',
    t(file.estaQuirbeado ? 'MVL_usar_quirbo' : 'MVL_realizar_analisis_inteligente'),
    'robot',
  ),
  ...row(canCreateTags(file), 'etiquetas', t('MSG_etiquetas'), 'tags'),
  ...row(true, 'addFastList', t('MSG_anclar_a_lista_rapida'), 'star'),
];

export type FileOptionId = ReturnType<typeof generateOptionsSelect>[number]['id'];
