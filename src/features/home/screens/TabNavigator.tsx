import { View } from 'react-native';
import { AppStyles } from '@/components/ui/theme';
import { useAppSelector } from '@/core/store/hooks';
import { hasRunningTime } from '@/features/worktime/timesSlice';
import { t } from '@/i18n';
import { BackgroundImageQuelva } from '../background/BackgroundImageQuelva';
import { ComingTab } from '../components/ComingTab';
import { Tabs } from '../components/Tabs';
import { Home } from './Home';

const LastActionsTab = () => <ComingTab icon="table-columns" title={t('MVL_ultimas_acciones')} />;
const DesktopTab = () => <ComingTab icon="grid-2" title={t('MVL_escritorio')} />;

export function TabNavigator() {
  const running = useAppSelector(hasRunningTime);
  const lastActions = t('MVL_ultimas_acciones') + (running ? `, ${t('MVL_cronometro_en_marcha')}` : '');
  return (
    <View testID="home" style={AppStyles.container}>
      <BackgroundImageQuelva>
        <Tabs.Navigator initialRouteName="homeTab">
          <Tabs.Screen
            name="lastActionsTab"
            component={LastActionsTab}
            options={{ label: lastActions, tabBarIconName: 'table-columns', showNewsIndicator: running }}
          />
          <Tabs.Screen name="homeTab" component={Home} options={{ label: t('MVL_inicio'), tabBarIconName: 'house' }} />
          <Tabs.Screen
            name="iconsDesktopTab"
            component={DesktopTab}
            options={{ label: t('MVL_escritorio'), tabBarIconName: 'grid-2' }}
          />
        </Tabs.Navigator>
      </BackgroundImageQuelva>
    </View>
  );
}
