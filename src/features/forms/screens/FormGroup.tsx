/*
 * Shows a group's form, with the footer's sign action wired to saving and leaving. Reading goes by
 * the net and group in the route params, while saving and registering go by the ids in the header
 * that the store holds for the group form, so those ids are undefined until that header is there.
 */
import type { ScreenProps } from '@/core/navigation/params';
import { useAppSelector } from '@/core/store/hooks';
import type { GroupRecord, NetRecord } from '@/features/nets/records';
import { getGroupForm, registerForm, saveGroupFormData } from '../actions/forms';
import { FormBody } from '../components/FormBody';
import { useForm } from '../components/useForm';
import { GROUP_FORM } from '../FormsUtils';
import { headerOf } from '../formsSlice';

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    formGroup: { net: NetRecord; group: GroupRecord };
  }
}

export function FormGroup({ route }: ScreenProps<'formGroup'>) {
  const { net, group } = route.params;
  const header = useAppSelector(({ forms }) => headerOf(forms, GROUP_FORM));
  const where = { idRed: header?.idRed, idEntornoRed: header?.idEntorno, idGrupo: header?.idGrupo };
  // GROUP_FORM fills both activity ids, because the store also finds the header of this form under
  // that fixed key.
  const place = { ...where, idActividadFormulario: GROUP_FORM, idActividad: GROUP_FORM };

  const form = useForm({
    place,
    read: (stillWanted) =>
      getGroupForm({ idRed: net.idRed, idEntornoRed: net.entorno?.idEntorno, idGrupo: group.idGrupo, stillWanted }),
    save: (changes) => saveGroupFormData({ ...place, changes }),
    register: ({ idRedRegistro, idFormularioPlantillaComponente }) =>
      registerForm({ ...where, idRedRegistro, idFormularioPlantillaComponente }),
  });
  return <FormBody form={form} sign={form.saveAndLeave} />;
}
