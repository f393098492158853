/*
 * Shows the people side of an organisation inside a sidebar: its persons, its chart or the teams,
 * one at a time by the current category. The category, filter, organisation and chart come from
 * one shared set of choices, which the sidebar content and the organisation chooser change.
 * Choices made through `select` first close the sidebar and take effect after a delay. The two
 * loads start here, and their state is handed down to the parts that show it.
 */
import { useState } from 'react';
import { useHeader } from '@/components/ui/headers/useHeader';
import { useLoad } from '@/components/ui/screen/useLoad';
import { SidebarWrapper } from '@/components/ui/sidebar/SidebarWrapper';
import type { ScreenProps } from '@/core/navigation/params';
import { sessionTimeout } from '@/core/sessionScope';
import { useAppSelector } from '@/core/store/hooks';
import { t } from '@/i18n';
import { getOrganizationsDataByUser } from '../actions/organizations';
import { organizationPersons } from '../actions/users';
import { ChosenChart } from '../components/organization/ChosenChart';
import { OrganizationSelect } from '../components/organization/OrganizationSelect';
import { SidebarContent } from '../components/organization/SidebarContent';
import { Users } from '../components/organization/Users';
import { useChoices } from '../components/organization/useChoices';
import { Teams } from '../components/teams/Teams';

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    /** With `fileExplorer`, a person leads to their files instead of their card. */
    organization: { fileExplorer?: boolean } | undefined;
  }
}

/**
 * The wait in milliseconds between closing the sidebar and applying a choice.
 */
const SIDEBAR_CLOSING_MS = 500;
const TITLES = { persons: 'MSG_personas', organigrama: 'MSG_organigrama', myTeams: 'MSG_mis_equipos' } as const;

export function Organization({ route }: ScreenProps<'organization'>) {
  // Missing params and a missing flag both give false, so the plain directory is the default.
  const fileExplorer = route.params?.fileExplorer === true;
  const organizations = useAppSelector((state) => state.organizations.organizations);
  const usersLoad = useLoad(organizationPersons.load);
  // A null or empty list in the store is fetched, while one with entries passes no loader and is
  // used as it is.
  const organizationsLoad = useLoad(organizations?.length ? undefined : getOrganizationsDataByUser);
  const choices = useChoices();
  const { category, filter, organization, chart, chartLoad } = choices;
  const [sidebarOpen, setSidebarOpen] = useState(false);
  const [chooserOpen, setChooserOpen] = useState(false);

  // In file explorer mode the header gets no sidebar toggle and its title stays the same whatever
  // the category.
  useHeader(
    fileExplorer
      ? { shape: 'back', title: t('MSG_explorador_de_archivos') }
      : { title: t(TITLES[category]), toggleSidebar: () => setSidebarOpen(!sidebarOpen) },
  );

  // Takes the change as a function so that it can run later, once the sidebar has had its time to
  // close.
  function select(change: () => void) {
    setSidebarOpen(false);
    sessionTimeout(change, SIDEBAR_CLOSING_MS);
  }

  return (
    <SidebarWrapper
      open={sidebarOpen}
      closeDrawer={() => setSidebarOpen(false)}
      sidebarContent={<SidebarContent choices={choices} select={select} openChooser={() => setChooserOpen(true)} />}
    >
      {category === 'persons' && (
        <Users organization={organization} filter={filter} fileExplorer={fileExplorer} load={usersLoad} />
      )}
      {category === 'organigrama' && (
        <ChosenChart chart={chart} load={chartLoad} openSidebar={() => setSidebarOpen(true)} />
      )}
      {category === 'myTeams' && <Teams />}
      {chooserOpen && (
        <OrganizationSelect
          organizations={organizations}
          load={organizationsLoad}
          current={organization}
          onChoose={(chosen) =>
            select(() => {
              // Runs inside the delayed change, so the chooser stays up for those 500 ms and goes
              // as the new organisation is set. `onClose` instead hides it at once and changes
              // nothing.
              setChooserOpen(false);
              choices.chooseOrganization(chosen);
            })
          }
          onClose={() => setChooserOpen(false)}
        />
      )}
    </SidebarWrapper>
  );
}
