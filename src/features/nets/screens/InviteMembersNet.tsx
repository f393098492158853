/*
 * Manages who belongs to a net, with one tab each for people, teams, identities, supervisors and
 * received suggestions. The member matrix is loaded once for all tabs, read from the store and
 * handed to the tab on show. A sidebar switches between the tabs. The submit state and the people
 * chooser are created here, above the tabs, so they outlast a switch from one to another.
 */
import { useState } from 'react';
import { ScrollView, View } from 'react-native';
import { BusyCover } from '@/components/ui/BusyCover';
import { useHeader } from '@/components/ui/headers/useHeader';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useOnReturn } from '@/components/ui/screen/useOnReturn';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { SidebarItem } from '@/components/ui/sidebar/SidebarItem';
import { SidebarItemHeader } from '@/components/ui/sidebar/SidebarItemHeader';
import { SidebarWrapper } from '@/components/ui/sidebar/SidebarWrapper';
import { AppStyles } from '@/components/ui/theme';
import type { ScreenProps } from '@/core/navigation/params';
import { useAppSelector } from '@/core/store/hooks';
import { t } from '@/i18n';
import { getMembersMatrix } from '../actions/members';
import { Identities, ReceivedSuggestionsUsers, Supervisors, UsersNet } from '../components/members/PersonsTabs';
import { TeamsNet } from '../components/members/TeamsNet';
import { useUsersChooser } from '../components/members/UsersSelect';
import { NetLine } from '../components/NetHeading';
import type { MembersTab } from '../routes';

/**
 * Drives both the sidebar entries and the choice of component, so a new tab needs just a row here
 * and its id in `MembersTab`. The first row doubles as the fallback.
 */
const TABS = [
  { id: 'users', text: 'MSG_personas', Tab: UsersNet },
  { id: 'teams', text: 'MSG_equipos', Tab: TeamsNet },
  { id: 'identities', text: 'MSG_identidades', Tab: Identities },
  { id: 'supervisors', text: 'MSG_supervisores_y_vips', Tab: Supervisors },
  { id: 'received-suggestions', text: 'MSG_sugerencias_recibidas', Tab: ReceivedSuggestionsUsers },
] as const;

export function InviteMembersNet({ route }: ScreenProps<'inviteMembersNet'>) {
  const { net, sidebarOptionSelected = 'users' } = route.params;
  const load = useLoad(getMembersMatrix, { idRed: net.idRed });
  useOnReturn(load.refresh);
  const currentMembers = useAppSelector(({ nets }) => nets.members?.[net.idRed]);
  // The route's option sets the first tab alone; from then on the sidebar decides.
  const [shown, setShown] = useState<MembersTab>(sidebarOptionSelected);
  const [open, setOpen] = useState(false);
  const { busy, submit } = useSubmit();
  const chooser = useUsersChooser();
  // An id without a row falls back to the first tab, so there is a component to draw in every
  // case.
  const { Tab } = TABS.find(({ id }) => id === shown) ?? TABS[0];

  useHeader({ toggleSidebar: () => setOpen(!open) });

  const sidebar = (
    <ScrollView>
      <SidebarItemHeader text={t('MSG_mostrar')} />
      {TABS.map(({ id, text }) => (
        <SidebarItem
          key={id}
          id={id}
          name={t(text)}
          selected={id === shown}
          action={() => {
            setShown(id);
            setOpen(false);
          }}
        />
      ))}
    </ScrollView>
  );

  // A tab needs members in the store and a load that has not failed, so a failed reload replaces
  // the tab even when older members are held. During a reload with members at hand the tab stays
  // mounted under the cover; the very first load shows `NotLoaded` instead.
  return (
    <SidebarWrapper open={open} closeDrawer={() => setOpen(false)} sidebarContent={sidebar}>
      <View style={AppStyles.container}>
        <NetLine net={net} />
        {currentMembers && !load.failure ? (
          <Tab net={net} currentMembers={currentMembers} submit={submit} chooser={chooser} />
        ) : (
          <NotLoaded load={load} icon="users" failureText={t('MVL_no_se_han_podido_cargar_los_integrantes')} />
        )}
        {(busy || (load.loading && currentMembers)) && <BusyCover />}
      </View>
    </SidebarWrapper>
  );
}
