/*
 * Draws the middle tab of the home: the indicators handed in by the caller, the mood widget and
 * the assistant button, all inside the layout of the plus button. The current user decides which
 * of these appear and what the plus button offers to create. Insets and the indicator places
 * supply the distances, so the controls at the bottom move together.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { IconButton } from '@/components/ui/controls/IconButton';
import { ErrorBoundary } from '@/components/ui/screen/ErrorBoundary';
import { useInsets } from '@/components/ui/screen/useInsets';
import { AppColors } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import { useMe } from '@/core/store/hooks';
import {
  canCreateCalendarEvents,
  canCreateMessages,
  canCreateNotebookPages,
  canCreateTask,
  canSeePlusButton,
  canSeeWidgets,
  canUseQuirbo,
  isOnlyReadUser,
} from '@/core/utils/UserUtils';
import { Layout } from '@/features/plusButton/components/Layout';
import { t } from '@/i18n';
import { isIOS } from '@/platform/os';
import { UserMood } from '../components/mood/UserMood';
import { useIndicatorPlaces } from '../indicators/places';

export function Home({ indicators }: { indicators: ReactNode }) {
  // Also the `resetKey` of both error boundaries. They are separate so that a crash in the
  // indicators doesn't take the mood widget with it.
  const user = useMe();
  const { top, bottom, right } = useInsets();
  // With a `bottomHeight` of 40 and a bottom inset of 20, the plus button gets 85 + 40 + 20 = 145.
  // The assistant gets only 40 + 30 = 70, because the area around it already has the inset as its
  // margin.
  const { bottomHeight, mood } = useIndicatorPlaces();

  return (
    <Layout
      backgroundColor="transparent"
      canSeePlusButton={canSeePlusButton(user)}
      isOnlyReadUser={isOnlyReadUser(user)}
      canCreateTask={canCreateTask(user)}
      canCreateNotebookPages={canCreateNotebookPages(user)}
      canCreateMessages={canCreateMessages(user)}
      canCreateCalendarEvents={canCreateCalendarEvents(user)}
      offsetY={85 + bottomHeight + bottom}
    >
      <View style={[styles.area, { marginTop: isIOS ? 0 : top, marginBottom: bottom, marginRight: right }]}>
        <ErrorBoundary resetKey={user}>{indicators}</ErrorBoundary>
        {canSeeWidgets(user) && (
          <View style={mood}>
            <ErrorBoundary resetKey={user}>
              <UserMood />
            </ErrorBoundary>
          </View>
        )}
        {canUseQuirbo(user) && (
          <IconButton
            icon="robot"
            solid
            size={30}
            label={t('MVL_asistente_quirbo')}
            onPress={() => push('quirbo')}
            style={[styles.assistant, { bottom: bottomHeight + 30 }]}
          />
        )}
      </View>
    </Layout>
  );
}

/**
 * The assistant's radius is half of its 55 points, which keeps it round; change the three numbers
 * together.
 */
const styles = StyleSheet.create({
  area: { flex: 1 },
  assistant: {
    position: 'absolute',
    right: 120,
    width: 55,
    height: 55,
    alignItems: 'center',
    borderRadius: 27.5,
    backgroundColor: AppColors.white,
    boxShadow: '0 3px 8px rgba(0, 0, 0, 0.3)',
  },
});
