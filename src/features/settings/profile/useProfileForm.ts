/*
 * Holds the state of the profile form and saves it part by part. The values shown are built in
 * three layers: the store, then what the server has accepted, then what was typed. Saving sends
 * the changed parts and a new picture in parallel; a part that succeeds leaves typed and, if it
 * has a reload, waits in accepted until the store has been read again. Editing ends only when
 * nothing failed and no required name is missing.
 */
import { useEffect, useState } from 'react';
import { Keyboard } from 'react-native';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { showToast } from '@/components/ui/overlays/showToast';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { useAppDispatch, useAppSelector, useMe } from '@/core/store/hooks';
import { canModifyPersonalData } from '@/core/utils/UserUtils';
import { useProfilePicture } from '@/features/files/attach/useProfilePicture';
import { getPersonalData, PERSONAL_DATA } from '@/features/nets/personalData';
import { updateProfileAvatar } from '@/features/session/actions/profile';
import { t } from '@/i18n';
import { type FieldKey, nameFields, type ProfileValues, storedValues } from './profileFields';
import { namesPart, type ProfilePart, profileParts } from './profileParts';

type Changes = Partial<ProfileValues>;

const only = (changes: Changes, keep: (key: FieldKey) => boolean): Changes =>
  Object.fromEntries(Object.entries(changes).filter(([key]) => keep(key as FieldKey)));

/**
 * Returns a state updater, so parts that finish at different moments each remove their own keys
 * from the latest state and undo nothing of one another.
 */
const without =
  ({ keys }: ProfilePart) =>
  (changes: Changes) =>
    only(changes, (key) => !keys.includes(key));

/** What was typed lies over what is stored, so whatever loads meanwhile shows only in the untouched fields. */
export function useProfileForm() {
  const dispatch = useAppDispatch();
  const user = useMe();
  // 0 stands for no network: the effect below then loads nothing.
  const idRed = user?.redMiQuelva?.idRed ?? 0;
  const collection = useAppSelector((state) => state.keysValuesNets.keysValues[idRed]?.[PERSONAL_DATA]);
  const picture = useProfilePicture();
  const [editing, setEditing] = useState(false);
  const { busy, whileBusy } = useSubmit();
  const [typed, setTyped] = useState<Changes>({});
  /** What the server has taken and the store has not read back yet. */
  const [accepted, setAccepted] = useState<Changes>({});
  const [failure, setFailure] = useState<string>();

  useEffect(() => {
    if (idRed) void dispatch(getPersonalData(idRed));
  }, [idRed, dispatch]);

  const canModify = canModifyPersonalData(user);
  const known = { ...storedValues(user, collection), ...accepted };
  const values = { ...known, ...typed };
  // Compared by value and not by what is in typed: changing "Chef" to "Chefs" and back leaves the
  // part unchanged.
  const changedParts = profileParts.filter(({ keys }) => keys.some((key) => values[key] !== known[key]));

  // accepted stays as it is, because a reading back may still be under way and the fields would
  // meanwhile fall back to the old stored values.
  function endEditing() {
    setEditing(false);
    setTyped({});
    setFailure(undefined);
    picture.drop();
  }

  async function savePart(part: ProfilePart) {
    const outcome = await dispatch(part.save(values, idRed, typed));
    if (!outcome.ok) return outcome;
    // Must go along with emptying typed, or the field would show the old stored value until the
    // reload is done.
    if (part.reload) setAccepted((before) => ({ ...before, ...only(values, (key) => part.keys.includes(key)) }));
    setTyped(without(part));
    return outcome;
  }

  async function savePicture(fileName: string) {
    const outcome = await dispatch(updateProfileAvatar({ fileName }));
    if (outcome.ok) picture.drop();
    return outcome;
  }

  async function readBack(part: ProfilePart) {
    // If the reload fails, accepted keeps its values and the form goes on showing what was saved.
    if (part.reload && (await dispatch(part.reload(idRed))).ok) setAccepted(without(part));
  }

  async function save() {
    // An upload in progress has to end or be cancelled before anything is saved.
    if (picture.progress) return;
    const missing = canModify && nameFields().find(({ key, required }) => required && !values[key].trim());
    // A blank required name holds back the names alone. With the surname emptied and the phone
    // changed, the phone is saved, the alert names the surname, and the form stays in editing.
    const parts = changedParts.filter((part) => !(missing && part === namesPart));
    Keyboard.dismiss();
    setFailure(undefined);
    if (missing) void showAlert('', `${t('MVL_campo_requerido')}: ${missing.label}`);

    // The parts come first and the picture last, so outcomes[index] belongs to parts[index] in the
    // loop below.
    const outcomes = await Promise.all([
      ...parts.map(savePart),
      ...(picture.fileName ? [savePicture(picture.fileName)] : []),
    ]);
    // Only now: a record read between two of the calls would undo the later one in the store.
    for (const [index, part] of parts.entries()) if (outcomes[index]?.ok) void readBack(part);

    const failed = outcomes.filter(({ ok }) => !ok).length;
    if (failed || missing) {
      if (failed === 0) return;
      // One failure out of three outcomes is partial; three out of three, or one out of one, is
      // not.
      const isPartial = failed < outcomes.length;
      setFailure(
        t(isPartial ? 'MVL_no_se_han_podido_guardar_todos_los_cambios' : 'MVL_no_se_han_podido_guardar_los_cambios'),
      );
    } else {
      endEditing();
      if (outcomes.length) showToast(t('MSG_cambios_guardados_correctamente'));
    }
  }

  // editing stays true during a save, so busy is tested first, and a save that fails returns the
  // mode to "editing".
  return {
    mode: busy ? ('saving' as const) : editing ? ('editing' as const) : ('reading' as const),
    values,
    failure,
    canModify,
    hasPersonalData: !!collection,
    isChanged: changedParts.length > 0 || !!picture.uri,
    picture: { ...picture, uri: picture.uri ?? user?.dock?.perfil?.urlImagen },
    change: (key: FieldKey, value: string) => setTyped((before) => ({ ...before, [key]: value })),
    startEditing: () => setEditing(true),
    endEditing,
    save: () => whileBusy(save),
  };
}

export type ProfileForm = ReturnType<typeof useProfileForm>;
