/*
 * Turns a row of the route table into the navigator's header options. `routeOptions` works out the
 * title, lets the row's shape choose the left side and the title's form, and adds the right
 * button, animation and swipe setting when the row asks for them. Everything comes from the row
 * and the `Screen` passed in; nothing is stored between calls.
 */
import type { NativeStackNavigationOptions as Options } from '@react-navigation/native-stack';
import { CloseIcon } from '@/components/ui/headers/CloseIcon';
import { ContextualMenuIcon } from '@/components/ui/headers/ContextualMenuIcon';
import { GoBackIcon } from '@/components/ui/headers/GoBackIcon';
import { MenuDockerIcon } from '@/components/ui/headers/MenuDockerIcon';
import { SidebarIcon } from '@/components/ui/headers/SidebarIcon';
import { TextIcon } from '@/components/ui/headers/TextIcon';
import { TitleHeaderCustom } from '@/components/ui/headers/TitleHeaderCustom';
import type { HeaderParams, Particulars, RouteRow } from '@/core/navigation/routeRow';
import { t } from '@/i18n';

type Screen = { params: HeaderParams; pop: () => void; closeDock: () => void };
type Header = Screen & Particulars;

const rightButtons = {
  close: ({ pop }: Screen) => <CloseIcon onPress={pop} />,
  accept: ({ pop }: Screen) => <TextIcon name={t('MSG_aceptar')} onPress={pop} />,
  menu: ({ params }: Screen) => <ContextualMenuIcon onPress={params.openContextualOptions} />,
  // A screen's own handler is preferred to the general `toggleSidebar`.
  sidebar: ({ params }: Screen) => (
    <SidebarIcon
      onPress={params.handleToggleSidebar ?? params.toggleSidebar}
      hasNotificacion={params.hasNotificacion}
    />
  ),
};

const shapes = {
  none: (): Options => ({ headerShown: false }),
  // The browser's header would draw a back button of its own unless it is given something else.
  titleOnly: (): Options => ({ headerLeft: () => null }),
  // The title is drawn by `ownTitle` if the row asks for a custom one or for `goToTop`. An
  // explicit `customTitle: false` also switches off the latter, as `??` passes over just null and
  // undefined.
  back: (header: Header): Options => ({
    headerLeft: () => <GoBackIcon onPress={header.pop} />,
    ...((header.customTitle ?? header.goToTop) && ownTitle(header)),
  }),
  // Custom titles are the default here, and pressing one closes the dock. `backWhen` names a
  // parameter: while that is truthy, the menu icon gives way to a back button.
  dock: (header: Header): Options => ({
    headerLeft: () =>
      header.backWhen && header.params[header.backWhen] ? <GoBackIcon onPress={header.pop} /> : <MenuDockerIcon />,
    ...((header.customTitle ?? true) && ownTitle(header, header.closeDock)),
  }),
};

function ownTitle({ goToTop, params }: Header, onPress?: () => void): Options {
  return {
    headerTitle: ({ children }) => (
      <TitleHeaderCustom title={children} onPress={onPress} goToTop={goToTop ? params.goToTop : undefined} />
    ),
  };
}

export function routeOptions([shape, title, particulars = {}]: RouteRow, screen: Screen): Options {
  const { right, animation, noSwipeBack } = particulars;
  // A title is a function of the parameters, a text key, or absent.
  const text = typeof title === 'function' ? title(screen.params) : title ? t(title) : '';
  return {
    // An empty title would make the header show the route's name.
    title: text || ' ',
    ...shapes[shape]({ ...screen, ...particulars }),
    ...(right && { headerRight: () => rightButtons[right](screen) }),
    ...(animation && { animation: typeof animation === 'function' ? animation(screen.params) : animation }),
    ...(noSwipeBack && { gestureEnabled: false }),
  };
}
