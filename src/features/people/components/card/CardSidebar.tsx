/*
 * Lists the screens that can be opened from a person's card, under a heading with the person's
 * name. The rows are plain data, each carrying its own function to open a screen. The drawing loop
 * takes that function out, spreads the remaining fields into the sidebar item, and wraps it so
 * that a press also closes the drawer.
 */
import { ScrollView } from 'react-native';
import { SidebarItem, type SidebarRow } from '@/components/ui/sidebar/SidebarItem';
import { SidebarItemHeader } from '@/components/ui/sidebar/SidebarItemHeader';
import { push } from '@/core/navigation/navigation';
import type { PersonRecord } from '@/core/records';
import { capitalizeName } from '@/core/utils/TextUtils';
import { bestUserName } from '@/core/utils/UserUtils';
import { t } from '@/i18n';

interface Props {
  person: PersonRecord;
  canChangeStatus: boolean;
  numNotifications?: number;
  closeDrawer: () => void;
}

/**
 * The open function is kept apart from the row's own fields, as it must not reach SidebarItem as a
 * prop.
 */
type Entry = Pick<SidebarRow, 'id' | 'name' | 'iconName' | 'notifications'> & { open: () => void };

export function CardSidebar({ person, canChangeStatus, numNotifications, closeDrawer }: Props) {
  const idPerson = person.idPersona;
  const changeStatus: Entry = {
    id: 'changePersonalStatus',
    name: t('MSG_cambiar_estado_personal'),
    iconName: 'badge-check',
    open: () => push('personalStatus', { currentUser: person }),
  };
  // The array order is the order on screen. The status entry comes first, and is left out
  // altogether when the status may not be changed.
  const entries: Entry[] = [
    ...(canChangeStatus ? [changeStatus] : []),
    {
      id: 'activities',
      name: t('MSG_actividades'),
      iconName: 'sticky-note',
      notifications: numNotifications,
      open: () => push('activities', { idPerson }),
    },
    {
      id: 'files',
      name: capitalizeName(t('MSG_archivos')),
      iconName: 'paperclip',
      open: () => push('files', { filesTo: 'users', filesToUser: person, hideButtonGoToRoot: true }),
    },
    {
      id: 'mentions',
      name: capitalizeName(t('MSG_menciones')),
      iconName: 'at',
      // Opens the same screen as the plain activities entry; only the filterType differs.
      open: () => push('activities', { idPerson, filterType: 'mentions' }),
    },
    {
      id: 'duty',
      name: t('MSG_testigos_tomados'),
      iconName: 'hand-rock',
      open: () => push('activities', { idPerson, filterType: 'duty' }),
    },
  ];
  return (
    <ScrollView>
      <SidebarItemHeader text={`${t('MSG_sobre')}: ${bestUserName(person, { alias: false })}`} />
      {entries.map(({ open, ...row }) => (
        <SidebarItem
          key={row.id}
          {...row}
          hasCheck={false}
          action={() => {
            open();
            closeDrawer();
          }}
        />
      ))}
    </ScrollView>
  );
}
