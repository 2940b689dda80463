/*
 * Drives the inbox effects with a store, a mock HTTP backend and fake timers, and checks both the
 * requests that go out and the state that the answers leave behind. A test dispatches an action,
 * collects the requests with nextRequests, answers them by hand and reads the selectors.
 * Collecting a request takes it out of the backend, so one that a test leaves uncollected turns up
 * in the next call and spoils its count. Time passes in the steps that a test asks for, which
 * makes the start of polling and its interval exact.
 */
import type { TestRequest } from '@angular/common/http/testing';
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import type { EventItem, Message } from '@app/core/records';
import { EventItemsSelectors } from '@app/store/event-items/event-items.selectors';
import type { MessageListName } from '@app/store/messages/message-lists';
import { messageLists } from '@app/store/messages/message-lists';
import { provideTestApp, recordActions } from '@testing/app';
import { waitFor } from '@testing/wait';
import { MessagesEffects } from './messages.effects';

const API = 'https://api.example.test/rest';
const SERVICE = 'types=SERVICE&types=SUPPORT&types=OPERATIONAL';
/**
 * How long a test lets pass before polling may begin. With one millisecond less no request goes
 * out, as a test below checks.
 */
const REST_MS = 3000;
/**
 * Has to equal the interval in the effects, which is not exported from there.
 */
const POLL_MS = 30_000;

const message = (id: number, fields: Partial<Message> = {}): Message => ({
  id,
  dateSent: '2024-05-01T10:00:00',
  clicked: false,
  archived: false,
  ...fields,
});
const page = (...items: Message[]) => ({ items, resultsCount: items.length, totalCount: items.length });

describe('the inbox', () => {
  let store: Store;
  let backend: HttpTestingController;

  beforeEach(() => {
    // Faked before the injector is set up, so that the timers of the effects follow
    // vi.advanceTimersByTime.
    vi.useFakeTimers();
    TestBed.configureTestingModule({ providers: [provideTestApp({ effects: [MessagesEffects] })] });
    store = TestBed.inject<Store>(Store);
    backend = TestBed.inject(HttpTestingController);
    // Vitest runs a function returned from beforeEach as the clean-up after each test.
    return () => vi.useRealTimers();
  });

  /** The counts come first. Which request is quicker depends on the download of the service. */
  async function nextRequests(count: number): Promise<TestRequest[]> {
    // Kept across the attempts, because match hands out each request once. The services are
    // imported on demand, so a request isn't there right after the dispatch.
    const requests: TestRequest[] = [];
    await waitFor(() => {
      requests.push(...backend.match(() => true));
      expect(requests.length).toBeGreaterThanOrEqual(count);
    });
    // The wait ends at enough requests, and this catches too many, such as those of a second poll
    // running beside the first.
    expect(requests).toHaveLength(count);
    const isCount = ({ request }: TestRequest) => Number(request.url.endsWith('/count'));
    // A count gives 1 and the rest 0, so counts move to the front. The sort is stable: the others
    // stay in the order in which they were sent.
    return requests.sort((a, b) => isCount(b) - isCount(a));
  }
  const addresses = (requests: TestRequest[]) =>
    requests.map(({ request }) => request.urlWithParams.replace(API, ''));

  const listed = (name: MessageListName = 'messages') => [
    ...store.selectSignal(messageLists[name].selectListed)().keys(),
  ];
  const { actions, selectCountNew, selectOne, selectState } = messageLists.messages;
  const countNew = () => store.selectSignal(selectCountNew)();
  // Fills the list without a request, for tests that don't care how the messages got there.
  const hold = (...messages: Message[]) =>
    store.dispatch(actions.fetchSuccess({ pageIndex: 0, result: page(...messages) }));

  // Returns the count request and the list request of the first poll, both still unanswered.
  async function startPolling(name: MessageListName = 'messages'): Promise<TestRequest[]> {
    store.dispatch(messageLists[name].actions.startPolling());
    vi.advanceTimersByTime(REST_MS);
    return nextRequests(2);
  }

  it.each<{ name: MessageListName; types: string }>([
    { name: 'messages', types: SERVICE },
    { name: 'recommendations', types: 'types=MARKETING' },
  ])('asks for new $name every half a minute', async ({ name, types }) => {
    const first = await startPolling(name);
    const count = `/messages/count?clicked=false&minimal=true&${types}&salesChannelKey=lk`;
    expect(addresses(first)).toEqual([
      count,
      `/messages?pageIndex=0&pageSize=20&${types}&archived=false&salesChannelKey=lk`,
    ]);
    // A failed count must not end the polling: the next round below still asks for both.
    first[0].error(new ProgressEvent('error'));
    first[1].flush(page(message(2), message(1)));
    expect(listed(name)).toEqual([2, 1]);

    vi.advanceTimersByTime(POLL_MS);
    const second = await nextRequests(2);
    // The list now has messages, so the date of the newest, message 2, replaces the page. The
    // answer repeats message 2, and it is still listed once.
    expect(addresses(second)).toEqual([
      count,
      `/messages?fromDate=2024-05-01T10:00:00.000Z&${types}&archived=false&salesChannelKey=lk`,
    ]);
    second[1].flush(page(message(3), message(2)));
    expect(listed(name)).toEqual([3, 2, 1]);
  });

  it('waits for the first page, and polls once however often it is started', async () => {
    store.dispatch(actions.startPolling());
    vi.advanceTimersByTime(REST_MS - 1);
    // A second start while the first still waits. With the one in startPolling there are three,
    // yet each round brings exactly one count and one list.
    store.dispatch(actions.startPolling());
    expect(backend.match(() => true)).toEqual([]);

    await startPolling();
    vi.advanceTimersByTime(POLL_MS);
    await nextRequests(2);
  });

  it('lets nobody wait who signs in before the downloads rest', () => {
    // No timer is advanced in this test, so it is the restart alone that lets the polling begin.
    const isFetching = () => store.selectSignal(selectState)().fetching;
    store.dispatch(actions.startPolling());
    expect(isFetching()).toBe(false);
    store.dispatch(actions.restartPolling());
    expect(isFetching()).toBe(true);
  });

  it('begins anew after a sign-in, and shows nothing of what was on its way', async () => {
    // Message 1 is unread, so opening it sends an update. With the next page that makes two
    // requests under way at the time of the sign-in.
    (await startPolling())[1].flush(page(message(1)));
    store.dispatch(actions.open({ messageId: 1, clicked: true }));
    store.dispatch(actions.loadMore());
    const former = await nextRequests(2);

    store.dispatch(actions.restartPolling());
    expect(former.map(({ cancelled }) => cancelled)).toEqual([true, true]);
    expect(listed()).toEqual([]);
    // The emptied list has no newest message, hence the first page instead of a date.
    const [count, list] = await nextRequests(2);
    expect(list.request.params.get('pageIndex')).toBe('0');
    count.flush({ resultsCount: 4 });
    list.flush(page(message(7)));
    expect([listed(), countNew()]).toEqual([[7], 4]);

    // Two requests and not four: the interval from before the sign-in has ended.
    vi.advanceTimersByTime(POLL_MS);
    await nextRequests(2);
  });

  it('marks a message as read once, and then counts again', async () => {
    hold(message(1), message(2, { clicked: true }));
    // Message 2 is read already and 3 is not in the list, so 1 alone is sent to the back end.
    for (const messageId of [2, 3, 1]) store.dispatch(actions.open({ messageId, clicked: true }));
    const [update] = await nextRequests(1);
    expect(update.request).toMatchObject({ method: 'PATCH', url: `${API}/messages/1` });
    expect(JSON.stringify(update.request.body)).toBe('{"clicked":true}');

    update.flush(message(1, { clicked: true }));
    expect(store.selectSignal(selectOne(1))()?.clicked).toBe(true);
    const [count] = await nextRequests(1);
    count.flush({ resultsCount: 0 });
    expect(countNew()).toBe(0);
  });

  // Ids run from 45 down to 1 in pages of 20, and page 0 holds 45 to 26. Once 45 and 44 are
  // archived, page 0 is 43 to 24 and page 1 starts at 23. Asking for page 1 then would skip 25 and
  // 24.
  it('misses no message, although those behind an archived one move up', async () => {
    let inbox = Array.from({ length: 45 }, (_, index) => message(45 - index));
    const answer = (pageIndex: number) => ({
      items: inbox.slice(pageIndex * 20, (pageIndex + 1) * 20),
      resultsCount: 20,
      totalCount: inbox.length,
    });
    store.dispatch(actions.fetchSuccess({ pageIndex: 0, result: answer(0) }));

    // The two rounds without archiving fetch what is left, so that the whole inbox can be
    // compared.
    for (const archived of [[45, 44], [30], [], []]) {
      inbox = inbox.filter(({ id }) => !archived.includes(id));
      for (const messageId of archived) {
        const result = message(messageId, { archived: true });
        store.dispatch(actions.archiveSuccess({ messageId, result }));
        // Each archived message sets off a count. It is collected here, so that the next call
        // finds the page request by itself.
        await nextRequests(1);
      }
      store.dispatch(actions.loadMore());
      const [request] = await nextRequests(1);
      request.flush(answer(Number(request.request.params.get('pageIndex'))));
    }
    expect(listed()).toEqual(inbox.map(({ id }) => id));
  });

  it('keeps what could not be archived, and says so', async () => {
    hold(message(1), message(2));
    const said = recordActions();
    for (const messageId of [1, 2]) store.dispatch(actions.archive({ messageId, archived: true }));
    // Both updates run side by side, and the failure of the first must not touch the second.
    const [first, second] = await nextRequests(2);
    first.error(new ProgressEvent('error'));
    second.flush(message(2, { archived: true }));
    expect(listed()).toEqual([1]);
    expect(said.filter(({ type }) => type === '[Toast] Show')).toHaveLength(1);
  });

  it('brings the events of a message that are still there', async () => {
    const known = () => [...store.selectSignal(EventItemsSelectors.selectEvents)().keys()];
    const event = (id: number) => ({ id, basicEventInfo: {} }) as EventItem;

    // No ids, no request: one sent for this would raise the number expected below.
    store.dispatch(actions.fetchEvents({ eventIds: [] }));
    store.dispatch(actions.fetchEvents({ eventIds: [5, 6] }));
    const [five, six] = await nextRequests(2);
    six.flush(event(6));
    // One event that is gone must not cost the other, which was answered before it.
    five.flush(null, { status: 404, statusText: 'gone' });
    expect(known()).toEqual([6]);
  });
});
