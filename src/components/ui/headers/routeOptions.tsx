import type { NativeStackNavigationOptions as Options } from '@react-navigation/native-stack';
import type { ReactNode } from 'react';
import { closeDrawer } from '@/core/navigation/drawer';
import type { HeaderParams, RouteRow } from '@/core/navigation/routeRow';
import { getStore } from '@/core/store/store';
import { t } from '@/i18n';
import { AppColors } from '../theme';
import { CloseIcon } from './CloseIcon';
import { ContextualMenuIcon } from './ContextualMenuIcon';
import { GoBackIcon } from './GoBackIcon';
import { MenuDockerIcon } from './MenuDockerIcon';
import { SidebarIcon } from './SidebarIcon';
import { TextIcon } from './TextIcon';
import { TitleHeaderCustom } from './TitleHeaderCustom';

/** What a screen lays over its route's row. Whatever it leaves undefined stays as the row has it. */
export interface Header {
  shape?: RouteRow[0];
  title?: string;
  /** Makes the title pressable. */
  goToTop?: () => void;
  /** Shows the sidebar button, with a dot while `hasNotificacion`. */
  toggleSidebar?: () => void;
  hasNotificacion?: boolean;
  /** Shows the button with the three dots. */
  openMenu?: () => void;
  /** In place of the buttons or the title; null leaves the place empty. */
  left?: ReactNode;
  right?: ReactNode;
  titleView?: ReactNode;
  /** Of the title and the back button. */
  color?: string;
  backgroundColor?: string;
}

type Route = { params: HeaderParams; pop: () => void };

const closeDock = () => getStore().dispatch(closeDrawer());

function rightButton([, , particulars]: RouteRow, { pop }: Route, header: Header) {
  if (header.right !== undefined) return header.right;
  if (header.toggleSidebar)
    return <SidebarIcon onPress={header.toggleSidebar} hasNotificacion={header.hasNotificacion} />;
  if (header.openMenu) return <ContextualMenuIcon onPress={header.openMenu} />;
  if (particulars?.right === 'close') return <CloseIcon onPress={pop} />;
  return particulars?.right === 'accept' ? <TextIcon name={t('MSG_aceptar')} onPress={pop} /> : null;
}

/** Gives every option, also the undefined ones: the navigator merges them over those that were set before. */
export function routeOptions(row: RouteRow, route: Route, header: Header = {}): Options {
  const [, title, { animation, noSwipeBack, backWhen, customTitle } = {}] = row;
  const { shape = row[0], goToTop, color = AppColors.primary, titleView } = header;
  const text = header.title ?? (typeof title === 'function' ? title(route.params) : title ? t(title) : '');
  const goesBack = shape === 'back' || (backWhen && route.params[backWhen]);
  const rowLeft = goesBack ? <GoBackIcon color={color} onPress={route.pop} /> : shape === 'dock' && <MenuDockerIcon />;
  const right = rightButton(row, route, header);
  const ownTitle = (goToTop || (customTitle ?? shape === 'dock')) && (
    <TitleHeaderCustom
      title={text}
      color={color}
      onPress={shape === 'dock' ? closeDock : undefined}
      goToTop={goToTop}
    />
  );
  return {
    headerShown: shape !== 'none',
    // An empty title would make the header show the route's name.
    title: text || ' ',
    headerTitle: titleView || ownTitle ? () => titleView || ownTitle : undefined,
    // The browser's header would draw a back button of its own unless it is given something else.
    headerLeft: () => (header.left === undefined ? rowLeft : header.left) || null,
    headerRight: right ? () => right : undefined,
    headerTintColor: color,
    headerStyle: { backgroundColor: header.backgroundColor ?? AppColors.navigationHeader },
    ...(animation && { animation: typeof animation === 'function' ? animation(route.params) : animation }),
    ...(noSwipeBack && { gestureEnabled: false }),
  };
}
