/*
 * Runs `useLoad` and `PagedList` with `usePages` against a fake server and a signed-in store,
 * through late answers, lost connections and retries. The tests replace the server's methods
 * midway and count the calls that it got. They stand in for a new connection by dispatching
 * `SOCKET_CONNECTION_SUCCESS` to the store.
 */
import { fakeServer, offline, refusal } from '@test/fakeServer';
import { signedInStore } from '@test/store';
import { act, fireEvent, render, renderHook, screen, waitFor } from '@testing-library/react';
import type { ReactNode } from 'react';
import { Text } from 'react-native';
import { Provider } from 'react-redux';
import { expect, test, vi } from 'vitest';
import { callServer } from '@/service/callServer';
import type { Page, PageRequest } from '@/service/paging';
import { PagedList } from './PagedList';
import { useLoad } from './useLoad';
import { usePages } from './usePages';

/**
 * The store is made once, before rendering, so that the wrapper gives the same one at every
 * rerender.
 */
async function withStore() {
  const store = await signedInStore();
  return ({ children }: { children: ReactNode }) => <Provider store={store}>{children}</Provider>;
}

test('a load follows its arguments, not its function, and never shows the answer to earlier ones', async () => {
  // Becomes the promise's `resolve`, so that the test decides when the request for id 1 is
  // answered.
  let answerFirst = (_: string) => {};
  const first = new Promise<string>((resolve) => {
    answerFirst = resolve;
  });
  const server = fakeServer({ read: ({ id }) => (id === 1 ? first : 'second') });
  const { result, rerender } = renderHook((id) => useLoad((params) => callServer('read', params), { id }), {
    initialProps: 1,
    wrapper: await withStore(),
  });
  // The function is a new one at this render, but the arguments give the same JSON, so nothing is
  // asked. Ids 1, 1 and 2 make two calls.
  rerender(1);
  rerender(2);
  await waitFor(() => expect(result.current.data).toBe('second'));
  // The effect for id 1 was cleaned up when the key changed, so its late answer is dropped. Were
  // it not, `data` would be "first" in the checks below.
  await act(async () => answerFirst('first'));
  expect(server.callsTo('read')).toHaveLength(2);

  server.methods.read = offline;
  act(result.current.retry);
  await waitFor(() => expect(result.current).toMatchObject({ data: 'second', failure: { kind: 'noAnswer' } }));
  // Nothing is awaited after this: a new key drops the old data and failure at once, before any
  // answer.
  rerender(3);
  expect(result.current).toMatchObject({ data: undefined, failure: undefined, loading: true });
});

test('after a gap in the pushes a load is asked again, and what it has stays on show meanwhile', async () => {
  let name = 'old';
  const server = fakeServer({ read: () => name });
  const store = await signedInStore();
  const reconnect = () => act(async () => void store.dispatch({ type: 'SOCKET_CONNECTION_SUCCESS', data: {} }));
  const { result } = renderHook(() => useLoad(() => callServer('read')), {
    wrapper: ({ children }) => <Provider store={store}>{children}</Provider>,
  });
  await waitFor(() => expect(result.current.data).toBe('old'));
  // The first connection of the session. `useCatchUp` lets it pass when nothing has failed, so the
  // count stays at one.
  await reconnect();
  expect(server.callsTo('read')).toHaveLength(1);

  server.methods.read = offline;
  await reconnect();
  await waitFor(() => expect(server.callsTo('read')).toHaveLength(2));
  // Unlike `retry`, `refresh` keeps the earlier good outcome, so its failure shows neither as
  // `failure` nor as `loading`.
  expect(result.current).toMatchObject({ data: 'old', loading: false, failure: undefined });
  name = 'new';
  server.methods.read = () => name;
  await reconnect();
  await waitFor(() => expect(result.current.data).toBe('new'));
});

const getRows = ({ mark, stillWanted }: PageRequest<number>) =>
  callServer<Page<number, number>>('rows', { mark }, { stillWanted });

/**
 * Throws for one id, as a broken record between good ones would.
 */
function Row({ id }: { id: number }) {
  if (id === 13) throw new Error('A malformed record');
  return <Text>row {id}</Text>;
}

/**
 * Filters out ids below 1, so that a page can arrive and still add no row to the list.
 */
function Rows() {
  const pages = usePages(getRows);
  return <PagedList pages={pages} ids={pages.ids?.filter((id) => id > 0)} Row={Row} icon="users" empty="Nothing" />;
}

test('a paged list offers a retry, pages past hidden rows, and outlives a row that fails', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const server = fakeServer({ rows: offline });
  render(<Rows />, { wrapper: await withStore() });
  const retry = await screen.findByRole('button');
  // A failed first load must not pass for an empty list.
  expect(screen.queryByText('Nothing')).toBeNull();

  // The first page holds only a hidden row. With a count of 0 `PagedList` takes itself to be at
  // its end, and asks for the page after mark 1 without any scrolling.
  server.methods.rows = ({ mark }) => (mark ? { ids: [12, 13, 14] } : { ids: [-1], next: 1 });
  fireEvent.click(retry);
  await screen.findByText('row 14');
  screen.getByText('row 12');
  // Row 13 is lost alone, between rows that are on show, and is reported once.
  await waitFor(() => expect(server.callsTo('error_enviarInformeDeError')).toHaveLength(1));
});

test('what no connection brought is asked for again with the next one, and what was refused is not', async () => {
  const server = fakeServer({ rows: offline });
  const store = await signedInStore();
  const reconnect = () => act(async () => void store.dispatch({ type: 'SOCKET_CONNECTION_SUCCESS', data: {} }));
  render(<Rows />, { wrapper: ({ children }) => <Provider store={store}>{children}</Provider> });
  await screen.findByRole('button');
  // The first failure was `noAnswer`, so even the first connection asks again, which makes two
  // calls. This answer is a refusal, which the second connection leaves as it is.
  server.methods.rows = () => refusal('No');
  await reconnect();
  await waitFor(() => expect(server.callsTo('rows')).toHaveLength(2));
  await screen.findByRole('button');
  await reconnect();
  expect(server.callsTo('rows')).toHaveLength(2);
});
