import { StyleSheet, View } from 'react-native';
import { HTMLRender } from '@/components/editor/html/HTMLRender';
import { pickDate } from '@/components/ui/dates/pickDate';
import { requiredLabel } from '@/components/ui/form/FormLabel';
import { FormScroll } from '@/components/ui/form/FormScroll';
import { InputForm } from '@/components/ui/form/InputForm';
import { ItemForm } from '@/components/ui/form/ItemForm';
import { SelectForm } from '@/components/ui/form/SelectForm';
import { SwitchForm } from '@/components/ui/form/SwitchForm';
import { HeaderButton } from '@/components/ui/headers/HeaderButton';
import { LoadHint } from '@/components/ui/screen/LoadHint';
import type { Load } from '@/components/ui/screen/useLoad';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { pageColumn } from '@/components/ui/theme';
import { useAppSelector } from '@/core/store/hooks';
import { DAY_MS } from '@/core/utils/durations';
import { t } from '@/i18n';
import { openInMaps } from '../../openEvent';
import type { CatalogueEntry, MappedCalendarEvent } from '../../records';
import {
  dayText,
  fromDeviceDate,
  readWall,
  shortMomentText,
  startOfDay,
  toDeviceDate,
  type Wall,
} from '../../wallClock';
import { WITHOUT_END } from '../event/eventTexts';
import { type DraftProps, datesFrom, repeats, untilOf } from './eventDraft';

type Props = DraftProps & {
  event?: MappedCalendarEvent;
  calendarName?: string;
  /** Given while there are no calendars to choose from. */
  calendarsLoad?: Load;
  frequencyLoad: Load;
  /** Absent where the calendar cannot change. */
  chooseCalendar?: () => void;
  errorTitle?: string;
};

export const numbersFrom = (first: number, count: number) =>
  Array.from({ length: count }, (_, index) => ({ id: first + index, name: String(first + index) }));

/** A key that the catalogue doesn't name yet is still held, and sent. */
export const nameIn = (catalogue: CatalogueEntry[] | null, key?: string) =>
  catalogue?.find(({ id }) => id === key)?.name ?? key;

export function EventForm({
  event,
  calendarName,
  calendarsLoad,
  frequencyLoad,
  chooseCalendar,
  errorTitle,
  ...props
}: Props) {
  const { draft, change } = props;
  const timeZone = useAppSelector(({ user }) => user.user?.timeZone);
  const descriptionLabel = t('MSG_descripcion_del_evento');
  return (
    <FormScroll contentContainerStyle={formStyles.page}>
      <InputForm id="timeZone" label={t('MSG_zona_horaria')} value={timeZone} editable={false} />
      <SelectForm
        id="calendar"
        label={t('MSG_calendario')}
        selectedItemValue={calendarName}
        disabled={!chooseCalendar}
        handleOpenSelect={chooseCalendar}
      />
      {calendarsLoad && <LoadHint loads={[calendarsLoad]} />}
      <InputForm
        id="title"
        label={requiredLabel(t('MSG_titulo_del_evento'))}
        aria-label={t('MSG_titulo_del_evento')}
        placeholder={t('MSG_titulo_del_evento')}
        value={draft.title}
        errorMessage={errorTitle}
        onChangeText={(_, title) => change({ title })}
      />
      {event && !event.permisos?.puedeEditarDescripcion ? (
        <ItemForm label={descriptionLabel} icon={{ name: 'circle-info' }}>
          <HTMLRender text={draft.description} />
        </ItemForm>
      ) : (
        <InputForm
          id="description"
          icon={{ name: 'circle-info' }}
          iconOnField
          label={draft.description && descriptionLabel}
          aria-label={descriptionLabel}
          placeholder={descriptionLabel}
          multiline
          autoGrow
          value={draft.description}
          onChangeText={(_, description) => change({ description })}
        />
      )}
      <Location {...props} />
      {(!event || !!event.fechaFinIndeterminada) && (
        <SwitchForm
          id="openEnd"
          horizontal
          icon={{ name: 'calendar' }}
          label={t('MSG_sin_fecha_finalizacion')}
          value={draft.openEnd}
          onValueChange={(_, openEnd) => change({ openEnd, allDay: openEnd || draft.allDay })}
        />
      )}
      <Dates {...props} />
      {!draft.openEnd && <Repetition {...props} load={frequencyLoad} />}
    </FormScroll>
  );
}

function Location({ draft: { location, place }, change }: DraftProps) {
  const locations = useAppSelector((state) => state.calendars.locations);

  async function choose() {
    const chosen = await chooseOption(
      locations?.map((one, index) => ({ id: `location-${index}`, name: one.ubicacion, one })),
    );
    if (chosen) change({ place: chosen.one, location: chosen.name ?? '' });
  }

  return (
    <View style={formStyles.sideBySide}>
      <View style={formStyles.share}>
        <InputForm
          id="location"
          icon={{ name: 'map-marker' }}
          label={t('MSG_ubicacion_del_evento')}
          placeholder={t('MSG_escriba_un_nombre_para_la_ubicacion_o_seleccione_una_de_las_almacenadas')}
          value={location}
          onChangeText={(_, typed) => change({ location: typed, place: undefined })}
        />
      </View>
      {place && (
        <HeaderButton glyph="map-marker-alt" label={t('MSG_ver_en_el_mapa')} onPress={() => openInMaps(place)} />
      )}
      {!!locations?.length && (
        <HeaderButton glyph="caret-down" label={t('MVL_ubicaciones_guardadas')} onPress={choose} />
      )}
    </View>
  );
}

/** A picked day keeps the time that was set. */
async function pickWall(value: Wall, withTime: boolean) {
  const picked = await pickDate({ mode: withTime ? 'datetime' : 'date', value: toDeviceDate(value) });
  if (!picked) return undefined;
  return withTime ? fromDeviceDate(picked) : startOfDay(fromDeviceDate(picked)) + (value % DAY_MS);
}

function Dates({ draft, change }: DraftProps) {
  const { allDay, openEnd } = draft;
  const shown = (wall: Wall) => (allDay ? dayText(wall, 'L') : shortMomentText(wall));

  async function pick(row: 'start' | 'end') {
    const picked = await pickWall(draft[row], !allDay);
    if (picked === undefined) return;
    change(row === 'start' ? datesFrom(draft, picked, draft.end) : datesFrom(draft, draft.start, picked));
  }

  const row = { horizontal: true, reserveIconSize: true, handleOpenSelect: pick };
  return (
    <>
      {!openEnd && (
        <SwitchForm
          id="allDay"
          horizontal
          icon={{ name: 'clock' }}
          label={t('MSG_dia_completo')}
          value={allDay}
          onValueChange={(_, on) => change({ allDay: on })}
        />
      )}
      <SelectForm id="start" label={t('MSG_fecha_inicio__GANTT')} selectedItemValue={shown(draft.start)} {...row} />
      {!openEnd && (
        <SelectForm id="end" label={t('MSG_fecha_fin__GANTT')} selectedItemValue={shown(draft.end)} {...row} />
      )}
    </>
  );
}

function Repetition({ draft, change, load }: DraftProps & { load: Load }) {
  const frequencies = useAppSelector((state) => state.calendars.frequency);
  const until = untilOf(draft);
  const isEndless = until === readWall(WITHOUT_END);

  async function chooseFrequency() {
    const chosen = await chooseOption(frequencies);
    if (chosen) change({ frequency: chosen.id });
  }
  async function chooseInterval() {
    const chosen = await chooseOption(numbersFrom(1, 30));
    if (chosen) change({ interval: chosen.id });
  }
  async function pickUntil() {
    const picked = await pickWall(isEndless ? draft.start : until, false);
    if (picked !== undefined) change({ until: picked });
  }

  return (
    <>
      <SelectForm
        id="frequency"
        horizontal
        icon={{ name: 'repeat' }}
        label={t('MSG_repetir_PREGUNTA')}
        placeholder={t('MSG_no')}
        selectedItemValue={nameIn(frequencies, draft.frequency)}
        handleOpenSelect={chooseFrequency}
      />
      <LoadHint loads={[load]} />
      {repeats(draft) && (
        <View style={formStyles.sideBySide}>
          <View style={formStyles.share}>
            <SelectForm
              id="interval"
              label={t('MSG_se_repite_cada')}
              selectedItemValue={draft.interval}
              handleOpenSelect={chooseInterval}
            />
          </View>
          <View style={formStyles.share}>
            <SelectForm
              id="until"
              label={t('MVL_hasta_fecha')}
              selectedItemValue={isEndless ? '...' : dayText(until, 'L')}
              handleOpenSelect={pickUntil}
            />
          </View>
        </View>
      )}
    </>
  );
}

export const formStyles = StyleSheet.create({
  page: { ...pageColumn, padding: 10, paddingTop: 16 },
  sideBySide: { flexDirection: 'row', alignItems: 'center' },
  share: { flex: 1 },
});
