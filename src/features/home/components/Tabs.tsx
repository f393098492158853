/*
 * Builds a custom navigator whose routes lie side by side in a pager above a tab bar. The
 * navigation state is the one source of the current page: a finished swipe and a tab press both go
 * through the same function, which dispatches a jump, and the new index then drives pager and bar
 * alike.
 */
import {
  createNavigatorFactory,
  type DefaultNavigatorOptions,
  type ParamListBase,
  type TabActionHelpers,
  TabActions,
  type TabNavigationState,
  TabRouter,
  type TabRouterOptions,
  useNavigationBuilder,
} from '@react-navigation/native';
import { useDismissKey } from '@/components/ui/gestures/useDismissKey';
import { PageScroller } from '@/components/ui/pager/PageScroller';
import { ErrorBoundary, pageFailure } from '@/components/ui/screen/ErrorBoundary';
import { TabBar, type TabOptions } from './TabBar';

type State = TabNavigationState<ParamListBase>;
type Events = Record<never, never>;
type Props = DefaultNavigatorOptions<ParamListBase, undefined, State, TabOptions, Events, unknown>;

/** Pages side by side that are routes, so that the router slice, analytics and the dock know which one shows. */
function Navigator(props: Props) {
  // backBehavior comes after the spread, so a caller's value cannot replace it.
  const { state, descriptors, navigation, NavigationContent } = useNavigationBuilder<
    State,
    TabRouterOptions,
    TabActionHelpers<ParamListBase>,
    TabOptions,
    Events
  >(TabRouter, { ...props, backBehavior: 'initialRoute' });
  const tabs = state.routes.flatMap(({ key }) => descriptors[key] ?? []);
  const show = (index: number) => {
    const route = state.routes[index];
    // The page already shown dispatches nothing. The target key ties the jump to this navigator's
    // own state.
    if (route && index !== state.index) navigation.dispatch({ ...TabActions.jumpTo(route.name), target: state.key });
  };
  // With a single history entry there is nowhere to go back to, so no handler is passed.
  useDismissKey(state.history.length > 1 ? () => navigation.goBack() : undefined);

  return (
    <NavigationContent>
      <PageScroller page={state.index} onEnd={show}>
        {tabs.map(({ route, render }) => (
          <ErrorBoundary key={route.key} fallback={pageFailure}>
            {render()}
          </ErrorBoundary>
        ))}
      </PageScroller>
      <TabBar tabs={tabs.map(({ options }) => options)} focused={state.index} onSelect={show} />
    </NavigationContent>
  );
}

export const Tabs = createNavigatorFactory(Navigator)();
