/*
 * Edits how one member takes part in a net, whether a team, a person, an identity or a supervisor,
 * or shows the suggestions about that person. It reuses the member matrix in the store and loads
 * it just when that is absent. From the kind of element it builds a mode, which a shared editor
 * then shows and saves.
 */
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { useLoad } from '@/components/ui/screen/useLoad';
import { describePerson } from '@/containers/picker/PersonRow';
import type { ScreenProps } from '@/core/navigation/params';
import { useAppSelector, useMe } from '@/core/store/hooks';
import { t } from '@/i18n';
import { getMembersMatrix } from '../actions/members';
import { MARKS } from '../components/members/ItemList';
import { ModeEditor } from '../components/members/ModeEditor';
import { Suggestions } from '../components/members/Suggestions';
import { describeTeam } from '../components/members/TeamsNet';
import { NetLine } from '../components/NetHeading';
import { getPersonasDeLaRed } from '../InvitationsUtils';
import { identityMode, supervisorsMode, teamMode, userMode } from '../memberModes';

/**
 * Has no entry for 'team' or 'suggestions'; both return earlier in `body`, before this table is
 * indexed.
 */
const PERSON_MODES = { user: userMode, identity: identityMode, supervisors: supervisorsMode };

export function InviteMembersNetInGroups({ route: { params } }: ScreenProps<'inviteMembersNetInGroups'>) {
  const { net } = params;
  const { idRed } = net;
  const me = useMe();
  const members = useAppSelector(({ nets }) => nets.members?.[idRed]);
  // With members already stored, no action is passed and nothing is loaded on opening.
  const load = useLoad(members ? undefined : getMembersMatrix, { idRed });

  function body() {
    if (!members) {
      return <NotLoaded load={load} icon="users" failureText={t('MVL_no_se_han_podido_cargar_los_integrantes')} />;
    }
    const scene = { net, members, me };
    // Shared by the team and person editors; `reread` is the action that fetches the matrix anew.
    const saving = {
      reread: getMembersMatrix({ idRed }),
      saveText: t('MSG_guardar_cambios'),
      savedText: t('MSG_cambios_guardados_correctamente'),
    };
    // Teams go first because their `member` is a team record, which the person lookup below cannot
    // take.
    if (params.typeElement === 'team') {
      const { member } = params;
      return <ModeEditor {...saving} mode={teamMode({ ...scene, member })} header={describeTeam(member)} />;
    }
    // A route without a kind means a plain user. The person is looked up again in the current
    // matrix, and the record from the route serves when the lookup finds none, as for someone not
    // yet in the net.
    const { typeElement = 'user' } = params;
    // An invitation may be accepted while this is open.
    const member = getPersonasDeLaRed({ currentMembers: members, net })[params.member.idPersona ?? 0] ?? params.member;
    if (typeElement === 'suggestions') return <Suggestions net={net} members={members} member={member} />;
    // Conditions that do not hold leave a falsy entry in the array instead of a mark. The team
    // mark is kept to plain users; the pending mark applies to all three kinds.
    const marks = [typeElement === 'user' && member.fromTeam && MARKS.fromTeam, member.hasInvitation && MARKS.pending];
    return (
      <ModeEditor
        {...saving}
        mode={PERSON_MODES[typeElement]({ ...scene, member })}
        header={{ ...describePerson(member), marks }}
      />
    );
  }

  return (
    <>
      <NetLine net={net} />
      {body()}
    </>
  );
}
