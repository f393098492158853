/*
 * Decides where something can be published and under which name, as plain functions over the
 * choices made so far. chooseGroup turns a net and a group into fresh choices, getIdentities works
 * out the names on offer there, and isComplete consults that same list to tell whether a name is
 * still owed. Whether a private thread or templates can be offered follows from the same choices
 * together with the activity being answered, if there is one. recentPlaces reads back the places
 * that publication.ts stores under RECENT_PLACES.
 */
import type { PersonRecord } from '@/core/records';
import { sameId } from '@/core/utils/sameId';
import { canUseActivityTemplates } from '@/core/utils/UserUtils';
import { canUseTemplatesInComments } from '@/features/activities/ActivityUtils';
import type { ActivityFormRecord, ActivityRecord } from '@/features/activities/records';
import type { FileRecord, SharedContentRecord, UploadedFileRecord } from '@/features/files/records';
import { canUseTemplates, userHasIdentityInGroup } from '@/features/nets/GroupUtils';
import { esRedUnidireccional } from '@/features/nets/NetUtils';
import type { FormTemplateRecord, GroupRecord, IdentityRecord, NetRecord } from '@/features/nets/records';
import type { PreferenceTree } from '@/features/session/records';
import type { DraftRecord } from '../drafts/DraftUtils';
import type { TemplateRecord } from '../templates/records';

/** What a publication starts from. The configuration hands it on to the composer. */
export type Start = {
  /** Makes it a comment. */
  activity?: ActivityRecord;
  open?: boolean;
  close?: boolean;
  shareForm?: { form: ActivityFormRecord; activity: ActivityRecord };
  shareDataFromSelector?: SharedContentRecord;
  shareQuelvaFile?: FileRecord & { fileUrlSever?: string };
};

/** Each lies under those before it: choosing one anew keeps nothing that comes after. */
export type Choices = {
  selectedNet?: NetRecord;
  selectedGroup?: GroupRecord;
  selectedIdentity?: IdentityRecord;
  selectedUserNewThread?: PersonRecord;
  selectedFormTemplate?: FormTemplateRecord;
  template?: TemplateRecord;
};

/**
 * Net and group are optional while somebody is choosing, but required here, so what publishes can
 * read their ids without checking.
 */
export type ComposerParams = Start &
  Omit<Choices, 'template'> & {
    selectedNet: NetRecord;
    selectedGroup: GroupRecord;
    selectedTemplate?: { titulo?: string; texto?: string };
    sharePdfForms?: UploadedFileRecord[];
    draft?: DraftRecord;
    /**
     * With idComentario it is a comment that is edited, and idActividad is the thread it belongs
     * to. The files are those stored so far: publication.ts deletes the ones that the edit no
     * longer has.
     */
    editData?: { idActividad: number; idComentario?: string; title?: string; content?: string; files?: FileRecord[] };
  };

type Writer = { user?: PersonRecord | null; activity?: ActivityRecord };

/** The names under which the person may publish there. None means that they simply publish as themselves. */
export function getIdentities({ selectedNet: net, selectedGroup: group }: Choices, { user, activity }: Writer) {
  // Just the first identity of the group counts, and without one nothing is offered. With 3 in the
  // group and 0, 3 and 5 held by the person, all becomes 0 and 3, and real becomes 3. If nothing
  // but 0 is left, there is nothing to choose, so the list is empty.
  const own = group?.identidadesGrupo?.[0];
  const all = own
    ? (group?.identidadesPersona ?? []).filter(
        ({ idIdentidad }) => idIdentidad === 0 || idIdentidad === own.idIdentidad,
      )
    : [];
  const real = all.filter(({ idIdentidad }) => idIdentidad > 0);
  if (real.length === 0) return [];
  // In a one-way net, what a person wrote as themselves is answered by an identity, or by that person.
  const answersPerson = esRedUnidireccional(net) && activity?.identidad && activity.identidad.idIdentidad <= 0;
  if (!answersPerson) return all;
  return sameId(activity.persona?.idPersona, user?.idPersona) ? [] : real;
}

/**
 * Settles the identity where exactly one is on offer. With 0 and 3 on offer it stays undefined,
 * and isComplete is false until one is picked.
 */
export function chooseGroup(
  selectedNet: NetRecord | undefined,
  selectedGroup: GroupRecord | undefined,
  writer: Writer,
): Choices {
  const identities = getIdentities({ selectedNet, selectedGroup }, writer);
  return { selectedNet, selectedGroup, selectedIdentity: identities.length === 1 ? identities[0] : undefined };
}

export const isComplete = (choices: Choices, writer: Writer) =>
  !!choices.selectedNet &&
  !!choices.selectedGroup &&
  (!!choices.selectedIdentity || getIdentities(choices, writer).length === 0);

export const canCreatePrivateThread = (
  { selectedNet, selectedGroup, selectedIdentity }: Choices,
  { activity }: Writer,
) =>
  !activity &&
  esRedUnidireccional(selectedNet) &&
  userHasIdentityInGroup(selectedGroup) &&
  (selectedIdentity?.idIdentidad ?? 0) > 0;

export const offersTemplates = ({ selectedGroup }: Choices, { user, activity }: Writer) =>
  canUseActivityTemplates(user) && (activity ? canUseTemplatesInComments(activity) : canUseTemplates(selectedGroup));

export type RecentNetGroupRecord = {
  idRed: number;
  idGrupo: number;
  nombreRed?: string;
  nombreGrupo?: string;
  timestamp: number;
};

export const RECENT_PLACES = { clave: 'VCSeleccionarRedGrupoJS2', path: 'redesGrupos.default' };

const RECENT_MS = 30 * 24 * 3600 * 1000;
const MOST_SUGGESTIONS = 10;

/**
 * The colon keeps ids apart: net 1 with group 23 and net 12 with group 3 would otherwise share a
 * key.
 */
export const placeKey = ({ idRed, idGrupo }: RecentNetGroupRecord) => `${idRed}:${idGrupo}`;

/** Where the person has published lately, the latest first. */
export function recentPlaces(preferences: PreferenceTree | null): RecentNetGroupRecord[] {
  const stored = (preferences?.[RECENT_PLACES.clave] as { redesGrupos?: { default?: unknown } } | undefined)
    ?.redesGrupos?.default;
  // The stored value is untyped, so anything but an array counts as empty. A null entry or one
  // without a timestamp fails the comparison and drops out too.
  const recent = (Array.isArray(stored) ? (stored as RecentNetGroupRecord[]) : []).filter(
    (place) => place?.timestamp > Date.now() - RECENT_MS,
  );
  // Of several entries for one place the first in stored order stays, which is why rememberPlace
  // pushes at position 0. The sort works on the array that filter has just made, so the
  // preferences in the store are not reordered.
  return recent
    .filter((place, index) => recent.findIndex((other) => placeKey(other) === placeKey(place)) === index)
    .sort((a, b) => b.timestamp - a.timestamp)
    .slice(0, MOST_SUGGESTIONS);
}
