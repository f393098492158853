/*
 * Adds people to a team and removes them from it. Both ways go through `change`, which shares one
 * `busy` flag and reads the team again after a success.
 */
import { confirmDeletion } from '@/components/ui/overlays/confirm';
import { showSaved } from '@/components/ui/overlays/showSaved';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import type { PersonRecord } from '@/core/records';
import { t } from '@/i18n';
import type { ServerAction } from '@/service/callServer';
import { addMembersTeam, getTeam, removeMemberTeam } from '../../actions/teams';
import { DELETE_OPTION } from './teamOptions';

export function useMemberChanges(idEquipo: number) {
  const { busy, submit } = useSubmit();

  const change = (action: ServerAction) =>
    submit(async (dispatch) => {
      const changed = await dispatch(action);
      // The team is fetched only after the change has succeeded, since an earlier read could still
      // hold the old members. The result returned is that of the change, not of this second read.
      if (changed.ok) await dispatch(showSaved(getTeam({ idEquipo })));
      return changed;
    });

  const add = (persons: PersonRecord[]) =>
    change(addMembersTeam({ idEquipo, idsPersonasEnEquipo: persons.map(({ idPersona }) => idPersona).join(',') }));

  async function offerRemoval({ idPersona }: PersonRecord) {
    // The id is checked before anything is shown. Removal then takes two agreements, the option
    // and the confirmation; backing out of either sends nothing.
    if (idPersona === undefined || !(await chooseOption([DELETE_OPTION]))) return;
    const confirmed = await confirmDeletion(
      t('MSG_desea_eliminar_al_usuario_del_equipo_PREGUNTA'),
      t('MSG_el_usuario_sera_eliminado_de_las_redes_a_las_que_fue_invitado_con_el_equipo'),
    );
    if (confirmed) await change(removeMemberTeam({ idEquipo, idPersonaIntegrante: idPersona }));
  }

  return { busy, add, offerRemoval };
}
