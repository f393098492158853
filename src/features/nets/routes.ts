import { push } from '@/core/navigation/navigation';
import type { PersonRecord } from '@/core/records';
import type { TeamRecord } from '@/features/people/records';
import { esRedEncuesta } from './NetUtils';
import type { GroupRecord, MatrixTeam, NetRecord } from './records';

type OfNet = { net: NetRecord };

export type MembersTab = 'users' | 'teams' | 'identities' | 'supervisors' | 'received-suggestions';

/** A person of a net's members matrix, with what the matrix says of them. */
export type Member = PersonRecord & { hasInvitation?: true; fromTeam?: true; isNetOwner?: true };
/** A team of the matrix, whose persons come by id, or one of the person's own, whose persons come as a list. */
export type MemberTeam = (MatrixTeam | TeamRecord) & { hasInvitation?: true };

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    /** With `fileExplorer`, a net leads to its groups' files instead of its timeline. */
    nets: { fileExplorer?: boolean } | undefined;
    timelineNet: OfNet;
    pollNet: OfNet;
    emailClient: OfNet;
    newNet: undefined;
    infoNet: OfNet;
    groupsNet: OfNet;
    newNetGroup: OfNet & { group?: GroupRecord };
    infoMembersNet: OfNet;
    transferNet: OfNet;
    inviteMembersNet: OfNet & { sidebarOptionSelected?: MembersTab };
    inviteMembersNetInGroups: OfNet &
      (
        | { typeElement?: 'user' | 'identity' | 'supervisors' | 'suggestions'; member: Member }
        | { typeElement: 'team'; member: MemberTeam }
      );
    suggestMembersNet: OfNet;
    suggestMembersNetInGroups: OfNet & { member: PersonRecord; removeAddedItem?: (person: PersonRecord) => void };
  }
}

/** A poll opens on its own screen; any other net on its timeline, by way of the gate. */
export const openNet = (net: NetRecord) => push(esRedEncuesta(net) ? 'pollNet' : 'timelineNet', { net });
