import { useNavigationState, useRoute } from '@react-navigation/native';
import { useEffect, useMemo, useRef, useState } from 'react';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { useLoadOnce } from '@/components/ui/screen/useLoad';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { getStackRoutes, goBack } from '@/core/navigation/navigation';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import type { Thunk } from '@/core/store/store';
import { sortByKeys } from '@/core/utils/sortByKeys';
import { t } from '@/i18n';
import type { ServerAction } from '@/service/callServer';
import { hasReason } from '@/service/errors/errorTexts';
import { clearState, type Registration } from '../actions/forms';
import { isKind } from '../FormsUtils';
import { componentsOf, formsSlice, headerOf } from '../formsSlice';
import { getRequiredComponents, getValuesChanged } from '../formValues';
import type { FormPlace, FormValuesChange } from '../records';
import { forgetPushedValues } from '../socket';
import type { FieldListHandle } from './FieldList';
import { createDraft } from './formDraft';
import { usePictures } from './usePictures';

/** What sets the form of an activity and that of a group apart. */
interface FormSource {
  place: FormPlace;
  read: (stillWanted: () => boolean) => ServerAction;
  save: (changes: FormValuesChange) => ServerAction;
  register: (request: Registration) => ServerAction;
  /** Runs when a save is about to leave the screen. */
  onSaved?: () => void;
}

/** The person may have left already, when a save ends late. */
export function tellAndLeave(title: string, message = '') {
  const top = () => getStackRoutes().at(-1)?.key;
  const own = top();
  const leave = () => top() === own && goBack();
  void showAlert(title, message, [{ text: t('MSG_aceptar'), onPress: leave }], { cancelable: false });
}

const isForm = ({ name }: { name: string }) => name === 'form' || name === 'formGroup';

const keyOfTopForm = (routes: readonly { key: string; name: string }[]) => routes.filter(isForm).at(-1)?.key;

const openAbove =
  (idActividadFormulario: number): Thunk<() => void> =>
  (dispatch, getState) => {
    dispatch(formsSlice.actions.FORMS_SET_ASIDE({ isSame: !!headerOf(getState().forms, idActividadFormulario) }));
    return () => dispatch(clearState());
  };

/** Keeps the form in the slice for as long as its screen lives. */
function useFormLoad({ read, place: { idActividadFormulario } }: FormSource) {
  const dispatch = useAppDispatch();
  const { key } = useRoute();
  // An answer that comes once another form lies above this one must not take its place.
  const reading = () => read(() => keyOfTopForm(getStackRoutes()) === key);
  const load = useLoadOnce(reading);
  const { failure, retry } = load;

  useEffect(() => {
    const close = dispatch(openAbove(idActividadFormulario));
    return () => {
      forgetPushedValues();
      close();
    };
  }, [dispatch, idActividadFormulario]);

  useEffect(() => {
    if (failure && hasReason(failure)) tellAndLeave(t('MSG_error'), failure.text);
  }, [failure]);

  // A form above this one has kept its answer out, or was the same and has left the slice empty.
  const isEmpty = useAppSelector(({ forms }) => !forms.currentFormData);
  const isMissing = failure ? failure.kind === 'cancelled' : isEmpty && !load.loading;
  const isTopForm = useNavigationState(({ routes }) => keyOfTopForm(routes) === key);
  useEffect(() => {
    if (isMissing && isTopForm) retry();
  }, [isMissing, isTopForm, retry]);

  return { load, reading };
}

export type FormEngine = ReturnType<typeof useForm>;

export function useForm(source: FormSource) {
  const { place } = source;
  const { load, reading } = useFormLoad(source);
  const header = useAppSelector(({ forms }) => headerOf(forms, place.idActividadFormulario));
  const stored = useAppSelector(({ forms }) => componentsOf(forms, place.idActividadFormulario));
  const changedTables = useAppSelector(({ forms }) => forms.changedTables);
  const components = useMemo(
    () => sortByKeys(stored ?? [], (one) => Number(isKind(one, 'FIRMA_GRAFOMETRICA'))),
    [stored],
  );
  const [draft] = useState(createDraft);
  const pictures = usePictures(place.idEntornoRed);
  const list = useRef<FieldListHandle>(null);
  /** The net, by register field: a form may have several. */
  const [registeredIn] = useState(() => new Map<number | undefined, number>());
  const { busy, submit } = useSubmit();

  const changes = () => getValuesChanged(draft.over(components), changedTables);

  /** The save of what is on show, unless something stands in its way; the person is then told what. */
  function checkedSave({ toSign = false } = {}): ServerAction | undefined {
    if (pictures.sending) return void showAlert(t('MSG_atencion'), t('MSG_subiendo_archivos'));
    const missing = getRequiredComponents(draft.over(components)).filter(
      (one) => !(toSign && isKind(one, 'FIRMA_GRAFOMETRICA')),
    );
    draft.markMissing(missing);
    list.current?.reveal(missing[0]);
    if (missing.length > 0) return undefined;
    const saving = source.save(changes());
    return async (dispatch) => {
      const outcome = await dispatch(saving);
      if (outcome.ok) draft.setUnsaved(false);
      return outcome;
    };
  }

  function saveAndLeave() {
    const saving = checkedSave();
    if (!saving) return;
    void submit(saving, () => {
      source.onSaved?.();
      tellAndLeave(t('MSG_formulario_guardado_correctamente'));
    });
  }

  /** Registering is for good, so it is checked first and never repeated. The form turns read-only only once saved. */
  function register(request: Registration) {
    const saving = checkedSave();
    if (!saving) return;
    const { idFormularioPlantillaComponente: field, idRedRegistro } = request;
    const registering: ServerAction = async (dispatch) => {
      if (!registeredIn.has(field)) {
        const registered = await dispatch(source.register(request));
        if (!registered.ok) return registered;
        registeredIn.set(field, idRedRegistro);
      }
      const saved = await dispatch(saving);
      // The fields on show still look editable, so they give way to the load and its retry.
      if (saved.ok && !(await dispatch(reading())).ok) load.retry();
      return saved;
    };
    void submit(registering, () => {
      const isElsewhere = registeredIn.get(field) !== idRedRegistro;
      return showAlert(t(isElsewhere ? 'MVL_formulario_ya_registrado' : 'MVL_formulario_registrado_correctamente'));
    });
  }

  return { load, header, place, components, draft, pictures, list, busy, changes, checkedSave, saveAndLeave, register };
}
