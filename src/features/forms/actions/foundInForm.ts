/*
 * Finds out whether a write on a form reached the server, by setting a fresh reading beside the
 * components that the phone held before it. readForm brings the components of today, foundInForm
 * hands both lists to a `find` function, and foundRegistered supplies the one for register
 * numbers. The form must have been in the store when the write left, or the look-up throws.
 */
import { sameId } from '@/core/utils/sameId';
import { fromStore } from '@/features/activities/actions/writes';
import { cryptedHeader } from '@/features/nets/passwords';
import { callServer, type LookUp } from '@/service/callServer';
import { found } from '@/service/found';
import { GROUP_FORM, idOf } from '../FormsUtils';
import { componentsOf } from '../formsSlice';
import type { FormComponentRecord, FormInstanceRecord, FormPlace, GroupFormRecord } from '../records';

/** The form as the server has it, stored nowhere, since the person may be filling it in. */
export const readForm = ({ idActividadFormulario: id, idActividad, idRed, idEntornoRed, idGrupo }: FormPlace) =>
  fromStore<FormComponentRecord[]>(({ user }) => {
    // A group's form has no id of its own to ask by, so the net, its environment and the group
    // identify it.
    if (id === GROUP_FORM) {
      return callServer(
        'gruposFormularios_getFormularioDeRedGrupo',
        { idRed, idEntornoRed, idGrupo },
        {
          pick: (form?: GroupFormRecord) => form?.componentesFormularioGrupo ?? [],
        },
      );
    }
    // The environment of the place comes first; without one, that of the signed-in person is used.
    const idEntornoFormularios = idEntornoRed ?? user.user?.entorno?.idEntorno;
    const params = { idEntornoFormularios, idsActividadesFormularios: id };
    return callServer('formularios_getFormulariosDeIdsActividadesFormularios', params, {
      header: cryptedHeader({ idActividad, idRed }),
      // The answer keeps the components under each form's id. A form that is not there gives an
      // empty list, in which nothing can be found.
      pick: (form?: FormInstanceRecord) => form?.componentesFormulariosActividades?.[id] ?? [],
    });
  });

/** `before` are the components as the phone held them when the write left. */
export const foundInForm =
  <Result>(
    place: FormPlace,
    find: (now: FormComponentRecord[], before: FormComponentRecord[]) => Result | false | undefined,
  ): LookUp<Result> =>
  (attempt) => {
    const before = componentsOf(attempt.before.forms, place.idActividadFormulario);
    // With no earlier components, an old value could pass for the result of this write, so the
    // look-up gives up instead of guessing.
    if (!before) throw new Error('Nobody knows how the form was');
    return found(readForm(place), (now) => find(now, before))(attempt);
  };

/**
 * `idComponent` has to come from the same level that idOf reads, since a table's column and a
 * form's component are numbered apart.
 */
export const componentIn = (components: FormComponentRecord[], idComponent: number) =>
  components.find((component) => idOf(component) === idComponent);

/** A number of the register is given once, and for good. */
export const foundRegistered = (
  place: FormPlace,
  ids: { idActividadFormularioComponente?: number; idFormularioPlantillaComponente?: number },
) =>
  foundInForm(place, (components, before) => {
    // The component may be known by its id in the activity's form or by its id in the template.
    const isIt = (one: FormComponentRecord) =>
      sameId(one.idActividadFormularioComponente, ids.idActividadFormularioComponente) ||
      sameId(one.idFormularioPlantillaComponente, ids.idFormularioPlantillaComponente);
    const given = components.find(isIt)?.valor;
    // Only a number that was not there before counts. If it was empty and is now 'R-15', the write
    // arrived; if it was 'R-15' already, or is still empty, this is false.
    return !!given && given !== before.find(isIt)?.valor;
  });
