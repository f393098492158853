/*
 * Makes, edits or copies a calendar event from one draft that three tabs share. The draft starts
 * from the given event or from a day, the forms alter it through `change`, and `send` turns it
 * into parameters for the server. For an edit, the newest version of the event is read first and
 * combined with the starting draft and the current one. The calendar comes from the person's
 * choice or from a preset, and the confirm button waits until there is one.
 */
import { useEffect, useState } from 'react';
import { BusyCover } from '@/components/ui/BusyCover';
import { useHeader } from '@/components/ui/headers/useHeader';
import { mayDiscard } from '@/components/ui/overlays/mayDiscard';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { TabbedPages } from '@/components/ui/pager/TabbedPages';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { goBack } from '@/core/navigation/navigation';
import type { ScreenProps } from '@/core/navigation/params';
import { useLeaveGuard } from '@/core/navigation/useLeaveGuard';
import { useAppSelector } from '@/core/store/hooks';
import { thenReread } from '@/features/activities/actions/writes';
import type { ActivityRecord, CommentRecord } from '@/features/activities/records';
import { t } from '@/i18n';
import { overNewest } from '@/service/overNewest';
import { getLocationsCalendar, getOwnCalendars } from '../actions/calendars';
import { canEdit, filterCalendarsToSelector, getTypeCalendarId } from '../CalendarUtils';
import { AlarmsForm } from '../components/editor/AlarmsForm';
import { EventForm } from '../components/editor/EventForm';
import {
  draftOf,
  draftOver,
  type EventDraft,
  eventParameters,
  newDraft,
  ownerOf,
} from '../components/editor/eventDraft';
import { GuestsForm } from '../components/editor/GuestsForm';
import { sendEvent } from '../components/editor/sendEvent';
import { readNewest } from '../openEvent';
import type { CalendarRecord, CalendarsById, MappedCalendarEvent } from '../records';
import { useCatalogues } from '../useCatalogues';
import { wallNow } from '../wallClock';

/**
 * Without `event` the screen makes a new one that starts from `currentDay`. With it the event is
 * edited, unless `duplicateEvent` asks for a copy. `activity` is also read again after sending.
 */
type Params = {
  idTypeCalendar?: number;
  currentDay?: Date;
  /** To edit or to copy, read in the person's own time zone. */
  event?: MappedCalendarEvent;
  duplicateEvent?: boolean;
  activity?: ActivityRecord;
  comment?: CommentRecord;
};

/**
 * Declaration merging adds this screen's name and parameters to the interface that navigation
 * shares.
 */
declare module '@/core/navigation/params' {
  interface DeclaredParams {
    newCalendarEvent: Params;
  }
}

/** Stands for the calendar of the activity's group, which the server finds. */
const SHARED_IN_GROUP = -1;

/**
 * An activity alone is not enough: the calendar type must be that of activities too, or the event
 * is sent without an owner.
 */
const isForActivity = ({ idTypeCalendar, activity }: Params) =>
  !!activity && idTypeCalendar === getTypeCalendarId('activities');

/**
 * An event stays in its own calendar, so nothing is offered for it. Its preset is undefined while
 * the calendars are not held.
 */
function calendarsFor(
  calendars: CalendarsById | null,
  params: Params,
): { offered: CalendarRecord[]; preset?: CalendarRecord } {
  if (params.event) return { offered: [], preset: calendars?.[params.event.idCalendar] };
  const ofType = Object.values(calendars ?? {}).filter(
    ({ tipoCalendario }) => tipoCalendario?.idTipoCalendario === params.idTypeCalendar,
  );
  // For other types the preset is the first calendar of that type with neither `red` nor `grupo`.
  if (!isForActivity(params)) {
    return {
      offered: filterCalendarsToSelector(calendars, params.idTypeCalendar),
      preset: ofType.find(({ red, grupo }) => !red && !grupo),
    };
  }
  // Never a group's: under this name it would show the event to all its members.
  const personal = ofType
    .filter(({ isOwn }) => isOwn)
    .slice(0, 1)
    .map((calendar) => ({ ...calendar, nombre: t('MSG_personal_de_actividades') }));
  // There is no preset here, so the person has to choose. The shared entry is offered even while
  // no calendars are held, as it needs none of them.
  return { offered: [...personal, { idCalendario: SHARED_IN_GROUP, nombre: t('MSG_compartido_de_grupo') }] };
}

export function NewCalendarEvent({ route: { params } }: ScreenProps<'newCalendarEvent'>) {
  const { event, activity } = params;
  // A copy counts as new for the title, the warning and the sending, while `event` still fills its
  // draft and fixes its calendar.
  const edited = params.duplicateEvent ? undefined : event;
  const timezone = useAppSelector(({ user }) => user.user?.timeZone);
  const calendars = useAppSelector((state) => state.calendars.calendars);
  const catalogues = useCatalogues();
  // The initialiser runs once, so `first` stays the same although `wallNow` moves on. Both the
  // leave guard and the sending compare against it.
  const [first] = useState(() =>
    event ? draftOf(event, wallNow(timezone)) : newDraft(params.currentDay, wallNow(timezone)),
  );
  const [draft, setDraft] = useState(first);
  const [chosen, setChosen] = useState<CalendarRecord>();
  const [tab, setTab] = useState('event');
  const [refused, setRefused] = useState(false);
  const { busy, submit } = useSubmit();
  // Comparing the drafts as text means that a field changed and then changed back does not count
  // as a change.
  const allowLeaving = useLeaveGuard(JSON.stringify(draft) !== JSON.stringify(first), mayDiscard);
  const { offered, preset } = calendarsFor(calendars, params);
  // Worked out at each render, so the preset appears once the calendars arrive, and a choice made
  // by hand outranks it.
  const calendar = chosen ?? preset;

  useHeader({ title: t(edited ? 'MVL_editar_evento' : 'MSG_nuevo_evento') });
  const calendarsLoad = useLoad(event ? undefined : getOwnCalendars);
  useLoad(getLocationsCalendar);

  // A copy has no `edited`, so it brings no warning. The effect hangs on this boolean and does not
  // run again while the person types.
  const hasMeeting = !!edited?.idReunion && canEdit(edited);
  useEffect(() => {
    const warning =
      'MSG_editar_o_eliminar_este_evento_no_cambiara_la_reunion_asociada_debera_realizar_los_cambios_directamente_en_la_reunion_para_que_tengan_efecto';
    if (hasMeeting) void showAlert(t('MSG_atencion'), t(warning));
  }, [hasMeeting]);

  // Changes go through the updater form, so two of them in a row build on each other. A form
  // passes a function when its change depends on the draft as it is by then.
  function change(changes: Partial<EventDraft> | ((before: EventDraft) => Partial<EventDraft>)) {
    setDraft((before) => ({ ...before, ...(typeof changes === 'function' ? changes(before) : changes) }));
  }

  async function chooseCalendar() {
    // Closing the sheet without an option leaves the earlier choice in place.
    const option = await chooseOption(offered.map((one) => ({ id: one.idCalendario, name: one.nombre, one })));
    if (option) setChosen(option.one);
  }

  function send() {
    // The button is disabled only for an empty title, so one made of spaces gets this far: "  "
    // trims to "" and is refused, and the tab that shows the error is opened.
    if (!draft.title.trim()) {
      setTab('event');
      return setRefused(true);
    }
    // The placeholder id must not reach the server: a group's calendar goes out as null, and
    // `ownerOf` is told about the group instead.
    const inGroup = calendar?.idCalendario === SHARED_IN_GROUP;
    const parametersOf = (written: EventDraft) => ({
      ...eventParameters(written, wallNow(timezone)),
      ...(isForActivity(params) && ownerOf(params, inGroup)),
      idCalendario: inGroup ? null : (calendar?.idCalendario ?? null),
      timezone,
    });
    // Whether the event repeats is taken from the newest version, not from the one that the screen
    // was opened with.
    const sending = edited
      ? overNewest(readNewest({ idEvento: edited.idEvento }), (newest) =>
          sendEvent(parametersOf(draftOver(draftOf(newest, wallNow(timezone)), first, draft)), {
            idEvento: edited.idEvento,
            isRepeated: !!newest.repeat?.esRepeticion,
          }),
        )
      : sendEvent(parametersOf(draft));
    void submit(activity ? thenReread(activity.idActividad, sending) : sending, () => {
      // This has to come before `goBack`: the draft still differs from `first`, so the guard would
      // stand in the way.
      allowLeaving();
      goBack();
    });
  }

  const form = { draft, change };
  // `refused` stays true after the first refusal, so the error goes once the title has text and
  // returns if it is emptied.
  const errorTitle = refused && !draft.title.trim() ? t('MVL_campo_requerido') : undefined;
  const eventForm = (
    <EventForm
      {...form}
      event={event}
      calendarName={calendar?.nombre}
      calendarsLoad={calendars ? undefined : calendarsLoad}
      frequencyLoad={catalogues.frequencyLoad}
      chooseCalendar={event ? undefined : chooseCalendar}
      errorTitle={errorTitle}
    />
  );
  return (
    <>
      <TabbedPages
        activeView={tab}
        onChangeView={setTab}
        pages={[
          { id: 'event', text: t('MSG_evento'), content: eventForm },
          {
            id: 'guests',
            text: t('MSG_invitados'),
            content: <GuestsForm {...form} calendar={calendar} isNew={!event} />,
          },
          { id: 'alarms', text: t('MSG_avisos'), content: <AlarmsForm {...form} catalogues={catalogues} /> },
        ]}
        footer={
          <FooterScreen
            confirmBtnText={t('MSG_enviar')}
            confirmBtnAction={send}
            confirmBtnDisabled={!calendar || !draft.title}
          />
        }
      />
      {busy && <BusyCover />}
    </>
  );
}
