/*
 * Wraps a screen's loader in a component that the navigator can mount at once. It shows the
 * loading view, the failure with its retry, or the screen itself, inside the bottom inset unless
 * its route is listed as exempt.
 */
import type { ComponentType, ReactNode } from 'react';
import { SafeAreaView } from 'react-native-safe-area-context';
import { Loading } from '@/components/ui/Loading';
import { LoadFailure } from '@/components/ui/screen/LoadFailure';
import { AppStyles } from '@/components/ui/theme';
import type { RouteName } from '@/core/navigation/params';
import { onFirstUse } from '@/platform/onFirstUse';
import { isIOS } from '@/platform/os';

/** These reach the bottom edge and keep clear of the system's bar themselves. */
const UNWRAPPED = ['login', 'passwordReset', ...(isIOS ? ['conversation', 'chatsSupportConversation'] : [])];

/**
 * Insets the bottom edge alone; the others are left to whatever surrounds the screen.
 */
export function ScreenWrapper({ children }: { children: ReactNode }) {
  return (
    <SafeAreaView edges={['bottom']} style={AppStyles.container}>
      {children}
    </SafeAreaView>
  );
}

export function loadSceneWithSuspend<Props extends object>(name: RouteName, load: () => Promise<ComponentType<Props>>) {
  // Made outside the component, so that mounts of a route share one loader.
  const useScreen = onFirstUse(load);

  // biome-ignore lint/correctness/noComponentHookFactories: made once for each route, when the navigator loads
  return function SuspenseComponent(props: Props) {
    const { loaded: Screen, retry } = useScreen();
    // Tested before `Screen`, or a failed load would look like one still under way.
    if (retry) return <LoadFailure retry={retry} />;
    if (!Screen) return <Loading />;
    const screen = <Screen {...props} />;
    return UNWRAPPED.includes(name) ? screen : <ScreenWrapper>{screen}</ScreenWrapper>;
  };
}
