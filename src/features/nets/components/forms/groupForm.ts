/*
 * Converts a group between its stored record and the values that a form edits. groupFormOf fills
 * the form, missingIn tells which support field blocks it, and settingsOf builds what is sent.
 * Colour and support data change shape on the way, so a change to one direction needs its match in
 * the other.
 */
import { AppColors } from '@/components/ui/theme';
import type { GroupSettings } from '../../actions/groups';
import { defaultgroupColor, groupColor } from '../../GroupUtils';
import type { GroupRecord, IdentityRecord } from '../../records';

export interface GroupForm {
  name: string;
  description: string;
  /** White stands for no colour of its own. */
  color: string;
  identity?: IdentityRecord;
  conAcuseDeRecibo: boolean;
  esDeSoporte: boolean;
  enviarEmail: boolean;
  /**
   * Read-only, so a change has to arrive as a new set.
   */
  scores: ReadonlySet<number>;
  /** Where the ratings go. A group's id means nothing in another net. */
  supportNet?: number;
  supportGroup?: number;
}

export function groupFormOf(group?: GroupRecord): GroupForm {
  // Support data left on a group that isn't marked as a support group is ignored.
  const support = group?.esDeSoporte ? group.datosSoporte : undefined;
  // Without a group this gives the blank form. Number(undefined) is NaN, so "|| undefined" turns a
  // missing id, and also 0, into undefined; a Set made from undefined is empty.
  return {
    name: group?.nombre ?? '',
    description: group?.descripcion ?? '',
    color: groupColor(group) ?? AppColors.white,
    identity: group?.identidadesGrupo?.[0],
    conAcuseDeRecibo: !!group?.conAcuseDeRecibo,
    esDeSoporte: !!group?.esDeSoporte,
    enviarEmail: !!group?.conEnvioEmailConPublicacionActividades,
    scores: new Set(support?.arrayPuntuaciones?.map(Number)),
    supportNet: Number(support?.idRed) || undefined,
    supportGroup: Number(support?.idGrupo) || undefined,
  };
}

/** The first part of a support group that is still empty. */
export function missingIn({ esDeSoporte, scores, supportNet, supportGroup }: GroupForm) {
  if (!esDeSoporte) return undefined;
  // The order follows the fields on screen, and the net comes before the group because groups can
  // be picked only once a net is known.
  return !scores.size ? 'scores' : !supportNet ? 'supportNet' : !supportGroup ? 'supportGroup' : undefined;
}

export function settingsOf(form: GroupForm): GroupSettings {
  const { esDeSoporte, supportNet: idRed, supportGroup: idGrupo } = form;
  // White goes out as the default group colour. The support data is sent only when the switch is
  // on and both ids are set; otherwise it is undefined, even if scores are ticked.
  return {
    nombre: form.name.trim(),
    descripcion: form.description,
    color: form.color === AppColors.white ? defaultgroupColor : form.color,
    idsIdentidades: form.identity && Number(form.identity.idIdentidad),
    conAcuseDeRecibo: form.conAcuseDeRecibo,
    conEnvioEmailConPublicacionActividades: form.enviarEmail,
    datosSoporte:
      esDeSoporte && idRed && idGrupo ? { arrayPuntuaciones: [...form.scores].sort(), idRed, idGrupo } : undefined,
  };
}
