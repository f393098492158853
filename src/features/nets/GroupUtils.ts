import { sameId } from '@/core/utils/sameId';
import type { GroupRecord } from './records';

type Group = GroupRecord | null | undefined;

const NO_FORM = -1;

export const hasOnlyForm = (group: Group) => group?.usoFormularios === 'solo';

export const canPublish = (group: Group) => !!group?.permisos?.puedePublicar && !hasOnlyForm(group);

export const canWriteGroupForm = (group: Group) => !sameId(group?.idFormularioPlantilla ?? NO_FORM, NO_FORM);

export const hasGroupForms = (group: Group) => group?.idsFormulariosPlantillas?.some(Boolean) ?? false;
