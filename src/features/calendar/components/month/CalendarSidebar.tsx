/*
 * Builds the side menu of the calendar: actions, time zone, the invitation filter, then own
 * calendars, group calendars and resources. The visible calendars are first turned into one sorted
 * list of rows, which the last three sections filter. Toggles keep no state here: what is on is
 * read from choice, and a change is dispatched to saveCalendarLocalPreferences with just the
 * preference concerned.
 */
import { Fragment } from 'react';
import { ScrollView, StyleSheet, Text } from 'react-native';
import { SidebarItem } from '@/components/ui/sidebar/SidebarItem';
import { SidebarItemHeader } from '@/components/ui/sidebar/SidebarItemHeader';
import { SidebarItemSwitch } from '@/components/ui/sidebar/SidebarItemSwitch';
import { AppColors } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import { useAppDispatch } from '@/core/store/hooks';
import { sortByKeys } from '@/core/utils/sortByKeys';
import { t } from '@/i18n';
import { saveCalendarLocalPreferences } from '../../actions/calendars';
import { canDelete, canEdit, filterCalendarsNotHidden } from '../../CalendarUtils';
import { INVITATIONS } from '../../mapEvents';
import type { CalendarChoice } from './useMonthView';

type Props = { choice: CalendarChoice; canCreate: boolean; chooseZone: () => void; close: () => void };

export function CalendarSidebar({ choice, canCreate, chooseZone, close }: Props) {
  const dispatch = useAppDispatch();
  const { calendars, selectedCalendars, timeZone = '', showEventsInvitation } = choice;
  // Sorted by net name, or by the calendar's own name when the net has none; byNet relies on this
  // for the order of its headings. INVITATIONS gets no row.
  const rows = sortByKeys(
    Object.entries(filterCalendarsNotHidden(calendars)),
    ([, { red, nombre }]) => red?.nombre ?? nombre,
  )
    .filter(([id]) => id !== INVITATIONS)
    .map(([id, calendar]) => ({
      calendar,
      item: {
        id,
        name: (calendar.isOwn ? calendar.nombre : calendar.grupo?.nombre) ?? '',
        color: calendar.color || AppColors.darkGray,
        selected: !!selectedCalendars[id]?.selected,
        action: flip,
      },
    }));

  // A function declaration is hoisted, which lets rows refer to it above. An id without an entry
  // counts as unselected, so its first flip selects it. The map is copied, so the one in choice
  // stays untouched and the other calendars keep their entries.
  function flip(id: string) {
    const flipped = { ...selectedCalendars, [id]: { selected: !selectedCalendars[id]?.selected } };
    dispatch(saveCalendarLocalPreferences({ selectedCalendars: flipped }));
  }

  function byNet(resources: boolean) {
    // isReservation may be absent, so !! turns it into a boolean before the strict comparison.
    const shared = rows.filter(({ calendar }) => !calendar.isOwn && !!calendar.isReservation === resources);
    // The Map holds one entry per net id, in the order the rows first mention it. Ids are made
    // strings here and in the filter below, or === would fail for numeric ones. Calendars A and B
    // in net 7 and C in net 9 give two headings, with two items and one.
    const nets = new Map(shared.map(({ calendar: { red } }) => [String(red?.idRed), red?.nombre]));
    return [...nets].map(([idRed, name]) => (
      <Fragment key={idRed}>
        <Text role="heading" numberOfLines={1} style={styles.net}>
          {name}
        </Text>
        {sortByKeys(shared, ({ item }) => item.name.toLowerCase())
          .filter(({ calendar }) => String(calendar.red?.idRed) === idRed)
          .map(({ item }) => (
            <SidebarItem key={item.id} {...item} />
          ))}
      </Fragment>
    ));
  }

  // Hands the current selection to the report form, then closes the menu.
  function askForReport() {
    push('calendarReportForm', { selectedCalendars });
    close();
  }

  return (
    <ScrollView>
      <SidebarItemHeader text={t('MSG_acciones')} />
      {canCreate && (
        <SidebarItem
          id="importFile"
          name={t('MSG_importar_un_fichero_ics')}
          iconName="calendar-arrow-down"
          hasCheck={false}
          action={() => push('importEventFormFile')}
        />
      )}
      <SidebarItem
        id="configureCalendarReport"
        name={t('MVL_descargar_listado_de_eventos')}
        iconName="file-lines"
        hasCheck={false}
        action={askForReport}
      />

      <SidebarItemHeader text={t('MSG_zona_horaria')} />
      <SidebarItem id={timeZone} name={timeZone || t('MSG_zona_horaria')} selected action={chooseZone} />

      <SidebarItemHeader text={t('MSG_filtros')} />
      <SidebarItemSwitch
        text={t('MVL_eventos_con_invitacion')}
        isActive={showEventsInvitation}
        handleToggle={(shown) => dispatch(saveCalendarLocalPreferences({ showEventsInvitation: shown }))}
      />

      <SidebarItemHeader
        text={t('MSG_calendarios_propios')}
        iconName="calendar-plus"
        actionLabel={t('MSG_crear_calendario')}
        action={() => push('newCalendar')}
      />
      {rows
        .filter(({ calendar }) => calendar.isOwn)
        .map(({ calendar, item }) => {
          // Passes the row's values and not the raw calendar, so the form receives the fallback
          // colour when the calendar has none. The right to edit or to delete is enough to be
          // offered this.
          const edit = () => push('newCalendar', { calendar: { id: item.id, name: item.name, color: item.color } });
          return (
            <SidebarItem
              key={item.id}
              {...item}
              editAction={canEdit(calendar) || canDelete(calendar) ? edit : undefined}
            />
          );
        })}

      <SidebarItemHeader
        text={t('MSG_calendarios_de_grupos')}
        iconName="cog"
        action={() => push('editCalendarGroups')}
      />
      {byNet(false)}

      <SidebarItemHeader
        text={t('MSG_recursos__ALMACENES')}
        iconName="cog"
        action={() => push('editCalendarGroups', { isResourceNet: true })}
      />
      {byNet(true)}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  net: {
    paddingHorizontal: 20,
    paddingVertical: 8,
    fontSize: 14,
    fontWeight: '500',
    color: AppColors.closeIconColor,
    backgroundColor: AppColors.lightGray,
  },
});
