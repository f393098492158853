/*
 * Previews the events of an .ics file and imports them into one of the user's calendars. The file
 * comes from another app's share or from the document picker; without one, only the picker field
 * shows. Its text is read on the device for the preview, and the screen passes from loading to
 * either an empty state or the list. The import itself uploads the file rather than the previewed
 * entries, so the preview has no say in what is created. The outcome decides where the user can go
 * next: the single event, the calendar, or back.
 */
import { useEffect, useMemo, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { BusyCover } from '@/components/ui/BusyCover';
import { SelectForm } from '@/components/ui/form/SelectForm';
import { SwitchForm } from '@/components/ui/form/SwitchForm';
import { Icon } from '@/components/ui/icons/Icon';
import { Loading } from '@/components/ui/Loading';
import { unlessMayBeDone } from '@/components/ui/overlays/failures';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { List } from '@/components/ui/screen/List';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { LoadHint } from '@/components/ui/screen/LoadHint';
import { SeparatorItem } from '@/components/ui/screen/SeparatorItem';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { AppColors } from '@/components/ui/theme';
import { getStackRoutes, goBack, navigatePopTo, replace } from '@/core/navigation/navigation';
import type { ScreenProps } from '@/core/navigation/params';
import { useAppSelector } from '@/core/store/hooks';
import type { SharedContentRecord } from '@/features/files/records';
import { t } from '@/i18n';
import { pickDocuments } from '@/platform/documentPicker';
import { files } from '@/platform/files';
import type { FileToUpload } from '@/service/uploads/records';
import { getOwnCalendars } from '../actions/calendars';
import { addEventCalendarFromFile } from '../actions/events';
import { filterCalendarsToSelector, getTypeCalendarId } from '../CalendarUtils';
import { formStyles } from '../components/editor/EventForm';
import { icsPreview, type ReadEntry } from '../ics/icsPreview';
import { readEvent } from '../openEvent';
import type { CalendarRecord } from '../records';
import { shortMomentText } from '../wallClock';

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    /**
     * Set when the screen is opened with shared content; the whole parameter is absent when the
     * user comes to pick a file.
     */
    importEventFormFile: { shareDataFromSelector?: SharedContentRecord } | undefined;
  }
}

export function ImportEventFormFile({ route }: ScreenProps<'importEventFormFile'>) {
  const shared = route.params?.shareDataFromSelector;
  // Only shared content of type 'file' is taken; with another type the screen asks for a file as
  // if nothing had been shared.
  const [file, setFile] = useState<FileToUpload | undefined>(shared?.type === 'file' ? shared.value : undefined);
  // Undefined means still reading, and an empty array means read with nothing to show. The
  // rendering below relies on that difference.
  const [entries, setEntries] = useState<ReadEntry[]>();
  const timeZone = useAppSelector(({ user }) => user.user?.timeZone);

  useEffect(() => {
    if (!file) return;
    // Reading is asynchronous, so the screen may close, or the file or zone change, before it
    // ends. The cleanup lowers this flag, and a late result is then ignored instead of replacing
    // newer entries or raising an alert over another screen.
    let isOpen = true;
    void files
      .read(file.uri)
      .catch(() => '')
      .then((text) => {
        if (!isOpen) return;
        const read = icsPreview(text, timeZone);
        // Text that cannot be interpreted is stored as an empty list too, otherwise the loading
        // indicator would stay behind the alert. Only that case alerts; a readable file without
        // events just shows the empty state.
        setEntries(read ?? []);
        if (!read)
          void showAlert(
            t('MSG_atencion'),
            t('MVL_no_se_ha_podido_leer'),
            [{ text: t('MSG_volver'), onPress: goBack }],
            { cancelable: false },
          );
      });
    return () => {
      isOpen = false;
    };
  }, [file, timeZone]);

  // A picker that rejects yields an empty array, whose first element is undefined, so the screen
  // stays on the picker field. If several documents come back, the first is used.
  const pick = async () => setFile((await pickDocuments().catch(() => []))[0]);

  if (!file) {
    return (
      <View style={formStyles.page}>
        <SelectForm id="file" label={t('MSG_importar_un_fichero_ics')} handleOpenSelect={pick} />
      </View>
    );
  }
  if (!entries) return <Loading />;
  if (entries.length === 0) return <EmptyState icon="calendar-days" title={t('MSG_no_hay_eventos')} />;
  return (
    <>
      <List
        data={entries}
        keyExtractor={(_, index) => `event-${index}`}
        renderItem={({ item }) => <Entry read={item} />}
        windowSize={5}
        ListHeaderComponent={
          <Text role="heading" style={styles.heading}>
            {t('MSG_eventos')}
          </Text>
        }
        ItemSeparatorComponent={SeparatorItem}
        ListFooterComponent={ListFinalMark}
      />
      <Destination icsFile={{ uri: file.uri, fileName: file.fileName || 'file.ics' }} />
    </>
  );
}

/**
 * `read` is a function that produces the entry's details, so an entry is worked out only when the
 * list renders its row, and `useMemo` keeps the result across re-renders. The fallback title
 * applies only when the title is undefined.
 */
function Entry({ read }: { read: ReadEntry }) {
  const {
    title = t('MVL_no_se_puede_mostrar_este_elemento'),
    description,
    location,
    start,
    end,
  } = useMemo(read, [read]);
  // Missing parts leave no trace: with only a start, the clock line shows that moment without a
  // dash, and with neither date the text is empty and the line is dropped.
  const lines = [
    ['calendar-days', title],
    ['clock', [start, end].flatMap((wall) => (wall === undefined ? [] : shortMomentText(wall))).join(' - ')],
    ['circle-info', description],
    ['location-dot', location],
  ] as const;
  return (
    <View style={styles.entry}>
      {lines.map(
        ([icon, text], index) =>
          !!text && (
            <View key={icon} style={styles.line}>
              <Icon name={icon} size={18} color={AppColors.closeIconColor} />
              <Text numberOfLines={3} style={[styles.text, index === 0 && styles.title]}>
                {text}
              </Text>
            </View>
          ),
      )}
    </View>
  );
}

/**
 * If the calendar is already on the stack, this goes back to it instead of stacking a second one.
 * If not, as when a share opened the import directly, the calendar takes this screen's place.
 */
const showMonth = () =>
  getStackRoutes().some(({ name }) => name === 'calendar') ? navigatePopTo('calendar') : replace('calendar');

function Destination({ icsFile }: { icsFile: FileToUpload }) {
  const calendars = useAppSelector((state) => state.calendars.calendars);
  const [calendar, setCalendar] = useState<CalendarRecord>();
  const [addEventosPasados, setPast] = useState(false);
  const { busy, submit } = useSubmit();
  // A shared file may start the app, and come before the calendars.
  const load = useLoad(calendars ? undefined : getOwnCalendars);

  async function choose() {
    const offered = filterCalendarsToSelector(calendars, getTypeCalendarId('personal')).filter(
      ({ isVisiting }) => !isVisiting,
    );
    // The whole record travels with the option as `one`, so the choice needs no second lookup by
    // id.
    const chosen = await chooseOption(offered.map((one) => ({ id: one.idCalendario, name: one.nombre, one })));
    if (chosen) setCalendar(chosen.one);
  }

  // Splitting off the first event separates the three outcomes: none, exactly one, or several. For
  // three created events `more` holds two, so the message counts 2 + 1.
  function tellCreated([first, ...more]: { idEvento: string }[]) {
    const accept = { text: t('MSG_aceptar'), onPress: goBack };
    const options = { cancelable: false };
    if (!first)
      return showAlert(t('MSG_no_se_han_creado_eventos'), t('MSG_esto_puede_ser_debido_a_'), [accept], options);
    // The full event is read only if the user asks to see it. `replace` removes the import form
    // from the stack, so going back does not return to a file that has already been imported.
    const show = () => submit(readEvent({ idEvento: first.idEvento }), (event) => replace('calendarEvent', { event }));
    return more.length === 0
      ? showAlert('', t('MSG_se_ha_creado_un_evento'), [{ text: t('MSG_ver_evento'), onPress: show }, accept], options)
      : showAlert(
          '',
          t('TEMPLATE_se_han_creado_NUM_eventos', { num: more.length + 1 }),
          [{ text: t('MSG_calendario'), onPress: showMonth }, accept],
          options,
        );
  }

  async function add() {
    // The confirm button is disabled without a calendar, so the empty id serves the types and is
    // not reached from it.
    const outcome = await submit(
      addEventCalendarFromFile({ idCalendario: calendar?.idCalendario ?? '', addEventosPasados, icsFile }),
      tellCreated,
    );
    // `outcome` may be undefined, and then there is nothing to report. A cancelled import is also
    // silent, and the form stays open with its choices.
    if (outcome?.ok === false && outcome.failure.kind !== 'cancelled')
      void showAlert(t('MSG_atencion'), unlessMayBeDone(outcome.failure, t('MVL_no_se_ha_podido_anadir')));
  }

  return (
    <>
      <View style={styles.choices}>
        <SelectForm
          id="calendar"
          label={t('MSG_calendario')}
          selectedItemValue={calendar?.nombre}
          handleOpenSelect={choose}
        />
        <LoadHint loads={[load]} />
        <SwitchForm
          id="past"
          horizontal
          label={t('MSG_anadir_tambien_los_eventos_pasados')}
          value={addEventosPasados}
          onValueChange={(_, on) => setPast(on)}
        />
      </View>
      <FooterScreen
        cancelBtnText={t('MSG_cancelar')}
        cancelBtnAction={goBack}
        confirmBtnText={t('MSG_anadir')}
        confirmBtnAction={add}
        confirmBtnDisabled={!calendar}
      />
      {busy && <BusyCover />}
    </>
  );
}

const styles = StyleSheet.create({
  heading: { paddingHorizontal: 16, paddingTop: 16, fontSize: 16, fontWeight: '500', color: AppColors.secondary },
  entry: { gap: 6, paddingHorizontal: 16, paddingVertical: 12 },
  line: { flexDirection: 'row', gap: 10 },
  text: { flex: 1, fontSize: 14, color: AppColors.textPrimary },
  title: { fontSize: 15, fontWeight: 'bold' },
  choices: { paddingHorizontal: 10, paddingTop: 12, borderTopWidth: 1, borderTopColor: AppColors.gray },
});
