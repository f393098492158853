import type { ComponentType } from 'react';
import { SafeAreaView } from 'react-native-safe-area-context';
import { Loading } from '@/components/ui/Loading';
import { PlatformAwareKeyboardSpacer } from '@/components/ui/screen/PlatformAwareKeyboardSpacer';
import { AppStyles } from '@/components/ui/theme';
import type { TableRouteName } from '@/core/navigation/params';
import { isIOS } from '@/platform/os';
import { NotAvailable } from '../navigation/NotAvailable';
import { useRest } from './loadRest';

/** These reach the bottom edge and keep clear of the system's bar themselves. */
const UNWRAPPED = ['passwordReset', ...(isIOS ? ['conversation', 'chatsSupportConversation'] : [])];

export function sceneOf(name: TableRouteName) {
  // biome-ignore lint/correctness/noComponentHookFactories: made once for each route, when the navigator loads
  return function Scene(props: object) {
    const rest = useRest();
    if (!rest) return <Loading />;
    const Screen = (rest.screens[name]?.() ?? NotAvailable) as ComponentType;
    if (UNWRAPPED.includes(name)) return <Screen {...props} />;
    return (
      <SafeAreaView edges={['bottom']} style={AppStyles.container}>
        <Screen {...props} />
        <PlatformAwareKeyboardSpacer />
      </SafeAreaView>
    );
  };
}
