/*
 * Exercises the avatar with its retry logic, the shared memory of failed addresses, the network
 * watch and the session end, and also the ring and the status dot. The image component is replaced
 * by a plain element whose errors the tests fire themselves, and fake timers step through the
 * pauses. Since failures are remembered outside the components, the setup must clear them before
 * each test.
 */
import { act, fireEvent, render, screen } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { createAppStore } from '@/app/store/createStore';
import { appSlice } from '@/core/appSlice';
import { endSessionScope } from '@/core/sessionScope';
import { getStore } from '@/core/store/store';
import { getUserPersonalStatus } from '@/core/utils/UserUtils';
import { AppColors } from '../theme';
import { UserQuelvaAvatar, type UserQuelvaAvatarProps } from './UserQuelvaAvatar';

// Exposes the requested address as a data attribute and passes a fired error event on to onError.
vi.mock('expo-image', () => ({
  Image: ({ source, onError }: { source: { uri: string }; onError: () => void }) => (
    <img alt="" data-testid="picture" data-uri={source.uri} onError={onError} />
  ),
}));

const ANA = 'https://files.test/picture?id=1';
const LUIS = 'https://files.test/picture?id=2';

const avatar = (uri: string) => <UserQuelvaAvatar size={40} source={{ uri }} />;
/**
 * Lists the addresses of the pictures mounted now, not a history; an avatar that has fallen back
 * to its icon adds nothing.
 */
const requested = () => screen.queryAllByTestId('picture').map((picture) => picture.dataset.uri);
const wait = (ms: number) => act(() => vi.advanceTimersByTime(ms));
const fail = () => fireEvent.error(screen.getByTestId('picture'));
const report = (isConnected: boolean) =>
  act(() => void getStore().dispatch(appSlice.actions.APP_NETWORK_STATUS({ networkStatus: { isConnected } })));

/**
 * One first attempt and three retries: the fourth error is the one that gives the address up.
 */
function failForGood() {
  for (let attempt = 0; attempt < 4; attempt++) {
    fail();
    wait(1000);
  }
}

beforeEach(() => {
  vi.useFakeTimers();
  // Ends the old session before the new store exists, which empties the remembered failures and
  // drops the subscription to the previous store.
  endSessionScope('signOut');
  createAppStore();
});

// The second error, 500 ms after the first, restarts the pause: nothing changes for 999 ms more,
// and the next millisecond brings the retry. The last two avatars show no picture, one because its
// address is given up, the other because it has none.
test('a picture is asked for four times, a second after each failure, and then by no avatar', () => {
  render(avatar(ANA));
  for (const retry of [1, 2, 3]) {
    const before = requested();
    fail();
    wait(500);
    fail();
    wait(999);
    expect(requested()).toEqual(before);
    wait(1);
    expect(requested()).toEqual([`${ANA}&forceUpdate=${retry}`]);
  }
  fail();
  render(avatar(ANA));
  render(avatar(''));
  expect(requested()).toEqual([]);
});

test('a retry keeps an address without a query whole', () => {
  render(avatar('https://files.test/ana.png'));
  fail();
  wait(1000);
  expect(requested()).toEqual(['https://files.test/ana.png?forceUpdate=1']);
});

// The second address fails and is replaced while its retry waits; after the pause the newest
// address must still stand without a retry mark.
test('a new address starts afresh, after giving up as well as while a retry waits', () => {
  const { rerender } = render(avatar(ANA));
  failForGood();
  rerender(avatar(LUIS));
  expect(requested()).toEqual([LUIS]);
  fail();
  rerender(avatar(`${LUIS}0`));
  wait(1000);
  expect(requested()).toEqual([`${LUIS}0`]);
});

// The first report of a connection changes nothing, as no loss was seen before it. After a loss,
// the next one clears the failures, so both the mounted avatar and the one rendered later ask
// again.
test('a returning network tries again, also for avatars that were away; a steady one does not', () => {
  const first = render(avatar(LUIS));
  failForGood();
  first.unmount();
  render(avatar(ANA));
  failForGood();
  report(true);
  report(false);
  expect(requested()).toEqual([]);
  report(true);
  render(avatar(LUIS));
  expect(requested()).toEqual([ANA, LUIS]);
});

// The network is already down when the watch begins, so the watch has to read the current state
// and not just wait for changes.
test('what failed while offline is tried when the network comes', () => {
  report(false);
  render(avatar(ANA));
  failForGood();
  report(true);
  expect(requested()).toEqual([ANA]);
});

test('the next session knows nothing of the failures', () => {
  const { unmount } = render(avatar(ANA));
  failForGood();
  unmount();
  endSessionScope('switch');
  render(avatar(ANA));
  expect(requested()).toEqual([ANA]);
});

// In turn: phrase 0 counts as no mood, a known level gives its colour, an unknown level gives
// black, and an explicit border beats the mood.
test.each<[Partial<UserQuelvaAvatarProps>, string | undefined]>([
  [{ userMood: { idFraseEstadoAnimo: 0, nivel: 1 } }, undefined],
  [{ userMood: { idFraseEstadoAnimo: 7, nivel: 3 } }, AppColors.colorMoodBad],
  [{ userMood: { idFraseEstadoAnimo: 7, nivel: 9 } }, AppColors.black],
  [{ userMood: { idFraseEstadoAnimo: 7, nivel: 3 }, borderColor: AppColors.gray }, AppColors.gray],
])('the ring of %j', (props, color) => {
  // Colours are compared between two renderings, because the DOM may write a colour differently
  // from the theme.
  const ring = (of: Partial<UserQuelvaAvatarProps>) =>
    (render(<UserQuelvaAvatar size={40} {...of} />).container.firstElementChild as HTMLElement).style.backgroundColor;
  expect(ring(props)).toBe(ring({ borderColor: color }));
  expect(ring(props) !== '').toBe(color !== undefined);
});

test.each([
  [0, 0],
  [3, 1],
])('the personal state %i draws %i dots', (idEstadoPersona, dots) => {
  const status = getUserPersonalStatus({ estado: { idEstadoPersona } });
  render(<UserQuelvaAvatar size={40} currentUserStatus={status} />);
  expect(screen.queryAllByRole('img', { name: status?.text })).toHaveLength(dots);
});
