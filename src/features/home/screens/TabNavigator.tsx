/*
 * Lays the three home tabs over the background picture and starts on the middle one. The side tabs
 * and the indicators come in as ready nodes, so nothing here depends on the features that fill
 * them. A running work timer in the store marks the first tab, by its indicator and in its label.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { BackgroundImageQuelva } from '@/components/ui/background/BackgroundImageQuelva';
import { AppStyles } from '@/components/ui/theme';
import { useAppSelector } from '@/core/store/hooks';
import { hasRunningTime } from '@/features/worktime/timesSlice';
import { t } from '@/i18n';
import { Tabs } from '../components/Tabs';
import { Home } from './Home';

export function TabNavigator({
  lastActions,
  indicators,
  desktop,
}: Record<'lastActions' | 'indicators' | 'desktop', ReactNode>) {
  const running = useAppSelector(hasRunningTime);
  // Puts the running timer into words as well, after a comma, so that the label tells it to those
  // who can't see the indicator.
  const label = t('MVL_ultimas_acciones') + (running ? `, ${t('MVL_cronometro_en_marcha')}` : '');
  return (
    <View testID="home" style={AppStyles.container}>
      <BackgroundImageQuelva>
        <Tabs.Navigator initialRouteName="homeTab">
          <Tabs.Screen
            name="lastActionsTab"
            options={{ label, tabBarIconName: 'table-columns', showNewsIndicator: running }}
          >
            {() => lastActions}
          </Tabs.Screen>
          <Tabs.Screen name="homeTab" options={{ label: t('MVL_inicio'), tabBarIconName: 'house' }}>
            {() => <Home indicators={indicators} />}
          </Tabs.Screen>
          <Tabs.Screen name="iconsDesktopTab" options={{ label: t('MVL_escritorio'), tabBarIconName: 'grid-2' }}>
            {() => desktop}
          </Tabs.Screen>
        </Tabs.Navigator>
      </BackgroundImageQuelva>
    </View>
  );
}
