import { useLayoutEffect, useState } from 'react';
import { GoBackIcon } from '@/components/ui/headers/GoBackIcon';
import { MenuDockerIcon } from '@/components/ui/headers/MenuDockerIcon';
import { SidebarIcon } from '@/components/ui/headers/SidebarIcon';
import { TitleHeaderCustom } from '@/components/ui/headers/TitleHeaderCustom';
import { useLoad } from '@/components/ui/screen/useLoad';
import { SidebarWrapper } from '@/components/ui/sidebar/SidebarWrapper';
import { closeDrawer } from '@/core/navigation/drawer';
import type { ScreenProps } from '@/core/navigation/params';
import { sessionTimeout } from '@/core/sessionScope';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { t } from '@/i18n';
import { getOrganizationPersons } from '../actions/organizationPersons';
import { getOrganizationsDataByUser } from '../actions/organizations';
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

const SIDEBAR_CLOSING_MS = 500;
const TITLES = { persons: 'MSG_personas', organigrama: 'MSG_organigrama', myTeams: 'MSG_mis_equipos' } as const;

export function Organization({ navigation, route }: ScreenProps<'organization'>) {
  const dispatch = useAppDispatch();
  const fileExplorer = route.params?.fileExplorer === true;
  const organizations = useAppSelector((state) => state.organizations.organizations);
  const usersLoad = useLoad(getOrganizationPersons);
  const organizationsLoad = useLoad(organizations?.length ? undefined : getOrganizationsDataByUser);
  const choices = useChoices();
  const { category, filter, organization, chart, chartLoad } = choices;
  const [sidebarOpen, setSidebarOpen] = useState(false);
  const [chooserOpen, setChooserOpen] = useState(false);

  useLayoutEffect(() => {
    const title = t(fileExplorer ? 'MSG_explorador_de_archivos' : TITLES[category]);
    navigation.setOptions({
      title,
      headerTitle: () => <TitleHeaderCustom title={title} onPress={() => dispatch(closeDrawer())} />,
      headerLeft: () => (fileExplorer ? <GoBackIcon onPress={navigation.goBack} /> : <MenuDockerIcon />),
      headerRight: () => !fileExplorer && <SidebarIcon onPress={() => setSidebarOpen((open) => !open)} />,
    });
  }, [navigation, dispatch, fileExplorer, category]);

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
