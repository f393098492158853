/*
 * Answers questions about one group record and puts lists of groups in order: its kind, its
 * colour, what its rights allow and which forms it has. Everything is worked out from the record
 * passed in; no state is kept and nothing is sent. The functions typed with `Group` accept a group
 * that is not there, so a screen may ask before it has one. `canPublish` and `canInvite` build on
 * the simpler questions about the same group.
 */
import { AppColors } from '@/components/ui/theme';
import { sameId } from '@/core/utils/sameId';
import { sortByKeys } from '@/core/utils/sortByKeys';
import type { GroupRecord } from './records';

type Group = GroupRecord | undefined;

const NO_FORM = -1;

export const GENERAL_GROUP = 1;

/** Stands for no colour of the group's own. */
export const defaultgroupColor = '#999';

export const visitIdsGroups = { visitasProgramadas: 165, visitasNoProgramadas: 166, historicoVisitas: 167 } as const;
export const officeIdsGroups = { documento_word: 28, hoja_de_calculo: 29, presentacion: 30 } as const;

/** The ratings of a support group, each at the place of its id. */
export const supportGroupRating = [
  { id: 0, iconName: 'glyph-quelva-cara-nada', color: AppColors.nada },
  { id: 1, iconName: 'glyph-quelva-cara-muymal', color: AppColors.muyMal },
  { id: 2, iconName: 'glyph-quelva-cara-mal', color: AppColors.mal },
  { id: 3, iconName: 'glyph-quelva-cara-normal', color: AppColors.normal },
  { id: 4, iconName: 'glyph-quelva-cara-bien', color: AppColors.bien },
  { id: 5, iconName: 'glyph-quelva-cara-muybien', color: AppColors.muyBien },
] as const;

export const isGeneralGroup = (group: Group) => sameId(group?.idGrupo, GENERAL_GROUP);

/**
 * The nested type wins over the flat id. `Number` lets "2" and 2 come out alike, and `||` turns
 * both 0 and NaN, the result when both fields are missing, into undefined.
 */
export const groupType = (group: Group) => Number(group?.tipoGrupo?.idTipoGrupo ?? group?.idTipoGrupo) || undefined;

/**
 * The text 'null' counts as no colour, just like the default grey, so a caller can put its own
 * fallback after `??`.
 */
export const groupColor = (group: Group) =>
  !group?.color || group.color === defaultgroupColor || group.color === 'null' ? undefined : group.color;

/** A copy in the order in which lists show groups. */
export const sortGroups = (groups: readonly GroupRecord[] | null | undefined) =>
  sortByKeys(
    groups ?? [],
    (group) => (isGeneralGroup(group) ? 0 : 1),
    (group) => group.orden,
    (group) => group.nombre,
  );

export const canDelete = (group: Group) => !!group?.permisos?.puedeEliminarGrupo;
export const canEditData = (group: Group) => !!group?.permisos?.puedeModificarDatosGrupo;
export const canUseTemplates = (group: Group) => !!group?.permisos?.puedeUsarPlantillasActividades;

/** Asked of the groups of a members matrix, which may come without rights: here a missing flag allows. */
export function canInvite(group: GroupRecord) {
  // The defaults fill in for undefined only: a flag sent as 0, false or null still forbids. Either
  // flag is enough to refuse, so { puedeInvitar: 1, puedeSugerirInvitacion: 0 } gives false.
  const { puedeInvitar = true, puedeSugerirInvitacion = true } = group.permisos ?? {};
  return !isGeneralGroup(group) && !!puedeInvitar && !!puedeSugerirInvitacion;
}

export const userHasIdentityInGroup = (group: Group) =>
  !!group?.identidadesGrupo?.some(({ idIdentidad }) =>
    group.identidadesPersona?.some((own) => sameId(own.idIdentidad, idIdentidad)),
  );

export const hasOnlyForm = (group: Group) => group?.usoFormularios === 'solo';

/**
 * A group that takes nothing but forms refuses ordinary publishing even when the right is granted.
 */
export const canPublish = (group: Group) => !!group?.permisos?.puedePublicar && !hasOnlyForm(group);

export const canWriteGroupForm = (group: Group) => !sameId(group?.idFormularioPlantilla ?? NO_FORM, NO_FORM);

/**
 * Empty entries do not count: [0] gives false, [0, 12] gives true.
 */
export const hasGroupForms = (group: Group) => group?.idsFormulariosPlantillas?.some(Boolean) ?? false;
