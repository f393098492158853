/*
 * Lets the user suggest one person for the groups of a net, by handing ModeEditor a mode built
 * from the net, its members and that person. The members normally come from the store, filled by
 * the list screen, and are loaded here only if absent.
 */
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { useLoad } from '@/components/ui/screen/useLoad';
import { describePerson } from '@/containers/picker/PersonRow';
import type { ScreenProps } from '@/core/navigation/params';
import { useAppSelector } from '@/core/store/hooks';
import { t } from '@/i18n';
import { getSuggestMembersMatrix } from '../actions/members';
import { ModeEditor } from '../components/members/ModeEditor';
import { NetLine } from '../components/NetHeading';
import { suggestMode } from '../memberModes';

export function SuggestMembersNetInGroups({ route }: ScreenProps<'suggestMembersNetInGroups'>) {
  const { net, member, removeAddedItem } = route.params;
  const { idRed } = net;
  const members = useAppSelector(({ nets }) => nets.suggesMembers?.[idRed]);
  // With members present nothing is requested on opening; ModeEditor gets its own request for
  // rereading them.
  const load = useLoad(members ? undefined : getSuggestMembersMatrix, { idRed });
  // After a successful send the person is dropped from the caller's added list, if the route
  // brought a callback for it.
  return (
    <>
      <NetLine net={net} />
      {members ? (
        <ModeEditor
          sendsOnce
          mode={suggestMode({ net, members, member })}
          header={describePerson(member)}
          reread={getSuggestMembersMatrix({ idRed })}
          saveText={t('MSG_enviar_sugerencias')}
          savedText={t('MSG_sugerencias_enviadas')}
          onSaved={() => removeAddedItem?.(member)}
        />
      ) : (
        <NotLoaded load={load} icon="users" failureText={t('MVL_no_se_han_podido_cargar_los_integrantes')} />
      )}
    </>
  );
}
