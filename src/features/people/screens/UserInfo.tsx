/*
 * Shows a person's card, with a header, details and skills, and a sidebar of actions. The record
 * in the route is a starting point; `useShownPerson` turns it into the one to show, or none.
 * Someone no longer active keeps the header and sidebar, but a single notice replaces the details
 * and the skills are left out.
 */
import { useState } from 'react';
import { useHeader } from '@/components/ui/headers/useHeader';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { GroupedPage, RowGroup } from '@/components/ui/screen/RowGroup';
import { SidebarWrapper } from '@/components/ui/sidebar/SidebarWrapper';
import type { ScreenProps } from '@/core/navigation/params';
import type { PersonRecord } from '@/core/records';
import { useMe } from '@/core/store/hooks';
import { t } from '@/i18n';
import { CardHeader } from '../components/card/CardHeader';
import { CardSidebar } from '../components/card/CardSidebar';
import { PersonDetails } from '../components/card/PersonDetails';
import { SkillsPanel } from '../components/card/SkillsPanel';
import { UserInfoOption } from '../components/card/UserInfoOption';
import { useShownPerson } from '../components/card/useShownPerson';

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    /** The record may be a partial one. `numNotifications` counts the unread ones that the person caused. */
    userInfo: { currentUser: PersonRecord; numNotifications?: number };
  }
}

export function UserInfo({ route }: ScreenProps<'userInfo'>) {
  const { currentUser, numNotifications } = route.params;
  const viewer = useMe();
  // May be undefined, in which case the screen is reduced to the "not found" message.
  const person = useShownPerson(currentUser);
  const [sidebarOpen, setSidebarOpen] = useState(false);
  // Stands before the early return because hooks must run in the same order on every render.
  // Without a person there is no sidebar to open, so no toggle is passed.
  useHeader({ toggleSidebar: person ? () => setSidebarOpen(!sidebarOpen) : undefined });

  if (!person) return <EmptyState icon="user-slash" title={t('MVL_persona_no_encontrada')} />;

  // A missing or null `activo` counts as active, so a partial record is not mistaken for someone
  // who has left; false or 0 makes the person inactive.
  const active = !!(person.activo ?? true);
  const closeSidebar = () => setSidebarOpen(false);
  // Changing the state from here takes an active person and a viewer whose `gestor` is set.
  const sidebar = (
    <CardSidebar
      person={person}
      canChangeStatus={active && !!viewer?.gestor}
      numNotifications={numNotifications}
      closeDrawer={closeSidebar}
    />
  );
  // The skills panel needs an id to fetch by, so it is left out without one. Its `key` makes React
  // mount a new panel for another person, so no local state is carried over.
  return (
    <SidebarWrapper open={sidebarOpen} closeDrawer={closeSidebar} sidebarContent={sidebar}>
      <GroupedPage header={<CardHeader person={person} />}>
        {active ? (
          <PersonDetails person={person} viewer={viewer} />
        ) : (
          <RowGroup>
            <UserInfoOption
              iconName="circle-info"
              title={t('MVL_informacion_del_usuario')}
              value={t('MSG_el_usuario_ha_sido_dado_de_baja')}
            />
          </RowGroup>
        )}
        {active && person.idPersona !== undefined && (
          <RowGroup>
            <SkillsPanel key={person.idPersona} idPersona={person.idPersona} />
          </RowGroup>
        )}
      </GroupedPage>
    </SidebarWrapper>
  );
}
