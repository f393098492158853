/*
 * Edits the notes of one chronometer, all on one screen. The saved notes come from the store and
 * the unsaved texts live in `typed`, keyed by idNota; their difference feeds the save button and
 * the guard against leaving. When a run ends, its note passes to a finished interval, so the text
 * being typed for it is moved to that interval's note.
 */
import { useCallback, useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';
import { mayDiscard } from '@/components/ui/overlays/mayDiscard';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { List } from '@/components/ui/screen/List';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { pageColumn } from '@/components/ui/theme';
import type { ScreenProps } from '@/core/navigation/params';
import { useLeaveGuard } from '@/core/navigation/useLeaveGuard';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import type { Id } from '@/core/utils/sameId';
import { sortByKeys } from '@/core/utils/sortByKeys';
import { t } from '@/i18n';
import { DONE } from '@/service/callServer';
import { newSince } from '@/service/found';
import { getTimeNotes, setTimeNote } from '../actions';
import { NoteCard } from '../components/NoteCard';
import { type ChronometerNoteRecord, RUNNING_NOTE } from '../records';
import { instantOf } from '../timeTexts';

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    timeNotes: { idCronometro: Id };
  }
}

/**
 * The note whose interval stopped last, or undefined for an empty list.
 */
const newestInterval = (notes: ChronometerNoteRecord[]) =>
  sortByKeys(notes, ({ interval }) => instantOf(interval?.stoppedAt)).at(-1);

export function TimeNotes({ navigation, route }: ScreenProps<'timeNotes'>) {
  const { idCronometro } = route.params;
  const dispatch = useAppDispatch();
  const load = useLoad(getTimeNotes, { idCronometro });
  const notes = useAppSelector(({ times }) => times.notes[idCronometro]);
  const running = useAppSelector(({ times }) => !!times.timesObj[idCronometro]?.activo);
  const lastStopAt = useAppSelector(({ times }) => times.timesObj[idCronometro]?.lastStopAt);
  // A missing key means the note is untouched, while an empty string means that its text was
  // cleared, which is a change to save.
  const [typed, setTyped] = useState<Record<string, string>>({});
  const type = useCallback((idNota: string, text: string) => setTyped((before) => ({ ...before, [idNota]: text })), []);
  const { busy, submit } = useSubmit();

  const { refresh } = load;
  // biome-ignore lint/correctness/useExhaustiveDependencies: a run that ends gives its note to the new interval
  useEffect(refresh, [lastStopAt, refresh]);

  // What is typed for a run that ends meanwhile would otherwise be kept for the next one.
  const [atTyping, setAtTyping] = useState({ notes, lastStopAt });
  // While nothing is typed for the running note, the snapshot follows the store; from the first
  // keystroke it stays as it was. Setting state during render is fine here because React renders
  // again at once and the condition is then false.
  if (typed[RUNNING_NOTE] === undefined) {
    if (atTyping.notes !== notes || atTyping.lastStopAt !== lastStopAt) setAtTyping({ notes, lastStopAt });
  } else if (atTyping.lastStopAt !== lastStopAt) {
    // The ended run's note is sought among those that came after the snapshot. Until the reread
    // brings it, `ended` is undefined and the text stays where it is for a later render to move.
    const ended = newestInterval(newSince(atTyping.notes ?? [], notes ?? [], 'idNota'));
    if (ended) setTyped(({ [RUNNING_NOTE]: text = '', ...others }) => ({ ...others, [ended.idNota]: text }));
  }

  // A note without saved text compares as '', so typing something and erasing it again leaves
  // nothing to save.
  const unsaved = (notes ?? []).flatMap(({ idNota, text: saved }) => {
    const text = typed[idNota];
    return text === undefined || text === (saved ?? '') ? [] : [{ idCronometro, idNota, text }];
  });
  useLeaveGuard(unsaved.length > 0, mayDiscard);

  // This return has to stay below the hooks, which React needs to run in the same order on every
  // render.
  if (!notes) return <NotLoaded load={load} icon="note" failureText={t('MVL_no_se_ha_podido_cargar_la_lista')} />;

  /** A typed text stands until its own save has succeeded, and beyond that if the typing went on meanwhile. */
  async function saveOne(note: (typeof unsaved)[number]) {
    const outcome = await dispatch(setTimeNote(note));
    if (!outcome.ok) return outcome;
    setTyped((before) => {
      // If 'ab' was sent and the field now says 'abc', the text stays and still counts as unsaved.
      const { [note.idNota]: text, ...others } = before;
      return text === note.text ? others : before;
    });
    return DONE;
  }

  // The saves run side by side and each clears its own text, so one failure does not hold back the
  // others. The first failed outcome in list order stands for the whole.
  const saveAll = async () => (await Promise.all(unsaved.map(saveOne))).find(({ ok }) => !ok) ?? DONE;

  // The running note is listed during a run, and afterwards only while it still holds typed text,
  // which would otherwise vanish from view.
  return (
    <>
      <List
        data={notes.filter(({ idNota }) => idNota !== RUNNING_NOTE || running || typed[idNota])}
        keyExtractor={({ idNota }) => idNota}
        renderItem={({ item }) => <NoteCard note={item} typed={typed[item.idNota]} onType={type} />}
        keyboardShouldPersistTaps="handled"
        removeClippedSubviews={false}
        contentContainerStyle={styles.notes}
      />
      <FooterScreen
        cancelBtnText={t('MSG_cerrar')}
        cancelBtnAction={navigation.goBack}
        confirmBtnText={t('MSG_guardar')}
        confirmBtnAction={() => submit(saveAll)}
        confirmBtnDisabled={unsaved.length === 0}
        confirmBtnBusy={busy}
      />
    </>
  );
}

const styles = StyleSheet.create({ notes: { ...pageColumn, padding: 12 } });
