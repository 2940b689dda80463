/*
 * Renders the message list in a browser and checks what is drawn, how high the rows are and which
 * actions the controls dispatch. The tests play the back end themselves: they dispatch the success
 * and error actions and let the component react. Drawing takes several steps, as the scroll
 * element is found after the first render and the rows are measured after that, so most checks on
 * the page poll or wait.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Store } from '@ngrx/store';
import { expect, it, onTestFinished } from 'vitest';
import { page } from 'vitest/browser';
import type { Message } from '@app/core/records';
import { MessagesActions } from '@app/store/messages/messages.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { MessageListComponent } from './message-list.component';

async function show() {
  TestBed.configureTestingModule({
    providers: [provideTestApp({ lang: 'en' }), provideIonicAngular({ animated: false }), provideRouter([])],
  });
  const fixture = TestBed.createComponent(MessageListComponent);
  // A required input, read in ngOnInit, so it has to be set before the first change detection.
  fixture.componentRef.setInput('name', 'messages');
  const element = fixture.nativeElement as HTMLElement;
  // The virtualizer draws as many rows as the height calls for. A fixed one makes their number
  // predictable: 500 px are 5 rows.
  element.style.height = '500px';
  await fixture.whenStable();
  return { element, store: TestBed.inject<Store>(Store) };
}

const answer = (...items: Message[]) =>
  MessagesActions.fetchSuccess({
    pageIndex: 0,
    result: { items, resultsCount: items.length, totalCount: 0 },
  });
/**
 * Texts are looked up by their translation keys.
 */
const spinner = () => page.getByLabelText('loading.labels.wait');
const emptyNote = page.getByRole('status').getByText('messages.no-messages.messages');

it('says why there are no messages, and polls an empty list unseen', async () => {
  const { store } = await show();
  await expect.element(spinner().first()).toBeInTheDocument();
  store.dispatch(MessagesActions.fetch({}));
  store.dispatch(MessagesActions.fetchError());
  await expect.element(page.getByRole('alert')).toBeVisible();

  // Recording begins after the failure, so the list below holds just what the button sends.
  const actions = recordActions();
  await page.getByRole('button', { name: 'button.retry' }).click();
  expect(actions).toEqual([MessagesActions.refresh()]);
  store.dispatch(answer());
  await expect.element(emptyNote).toBeVisible();

  // Another fetch, as polling sends it, must leave the note in place and not bring back the
  // spinner.
  store.dispatch(MessagesActions.fetch({}));
  await expect.element(emptyNote).toBeVisible();
});

it('is empty once the only message has been archived on its own page', async () => {
  const { store } = await show();
  const result = { id: 1, dateSent: '2024-05-01T10:00:00', clicked: true, archived: true };
  // Nothing has been fetched here, so the archived message is all that tells the component that
  // loading is over.
  store.dispatch(MessagesActions.archiveSuccess({ messageId: 1, result }));
  await expect.element(emptyNote).toBeVisible();
});

it('draws the rows around the visible ones, each 100 px high', async () => {
  const { element, store } = await show();
  // 80 hours are 3 days and 8 hours, far enough from 2 and from 4 days for a slow test.
  const dateSent = new Date(Date.now() - 80 * 3_600_000).toISOString();
  // Subjects far too long for a row show that the text is cut and the height stays. Only the first
  // message is unread, hence one icon below.
  const messages = Array.from({ length: 60 }, (_, index) => ({
    id: index + 1,
    subject: `Message <i>${index + 1}</i> `.repeat(20),
    dateSent,
    clicked: index > 0,
    archived: false,
  }));
  store.dispatch(answer(...messages));

  const rows = () => [...element.querySelectorAll('ion-item-sliding')];
  // 5 in sight, and between 900 and 1350 pixels beyond them.
  await expect.poll(() => rows().length).toBeGreaterThanOrEqual(14);
  // With 5 rows in sight and an overscan of 10, about 15 of the 60 are drawn.
  expect(rows().length).toBeLessThanOrEqual(19);
  expect(new Set(rows().map((row) => row.getBoundingClientRect().height))).toEqual(new Set([100]));
  expect(rows()[1].textContent).toContain('3 days ago');
  expect(page.getByRole('img', { name: 'messages.unread' }).elements()).toHaveLength(1);

  const actions = recordActions();
  // A click on the element itself works without sliding the row open first.
  rows()[1].querySelector<HTMLButtonElement>('button.archive')!.click();
  expect(actions).toEqual([MessagesActions.archive({ messageId: 2, archived: true })]);
});

it('gives large text the room that it needs', async () => {
  const { element, store } = await show();
  const html = document.documentElement;
  html.style.fontSize = '32px';
  // The document is shared with the other tests, and larger text would change their row heights.
  onTestFinished(() => void html.style.removeProperty('font-size'));
  const messages = [1, 2, 3].map((id) => ({
    id,
    subject: 'The lakeside road is closed '.repeat(9),
    dateSent: '2024-05-01T10:00:00',
    clicked: true,
    archived: false,
  }));
  store.dispatch(answer(...messages));

  const heights = (selector: string) =>
    [...element.querySelectorAll<HTMLElement>(selector)].map(({ offsetHeight }) => offsetHeight);
  await expect.poll(() => heights('.text').length).toBe(3);
  const [text] = heights('.text');
  // Higher than the least row height, so the checks below can't pass on the 100 px that a row gets
  // anyway.
  expect(text).toBeGreaterThan(100);
  await expect.poll(() => Math.min(...heights('ion-item-sliding'))).toBeGreaterThan(text);
  // The whole list has to grow with the measured rows. From the estimate alone it would be 300 px
  // high.
  await expect.poll(() => heights('[role=list]')[0]).toBeGreaterThan(3 * text);
});

it('fetches more when too few are left to scroll', async () => {
  const { store } = await show();
  const message = (id: number, archived = false) => ({
    id,
    dateSent: '2024-05-01T10:00:00',
    clicked: true,
    archived,
  });
  const load = (totalCount: number, ...items: Message[]) =>
    store.dispatch(
      MessagesActions.fetchSuccess({ pageIndex: 0, result: { items, resultsCount: 1, totalCount } }),
    );
  const archived = MessagesActions.archiveSuccess({ messageId: 1, result: message(1, true) });

  // Two of three messages are loaded. Archiving one leaves a single row, which can't be scrolled,
  // while the back end has more.
  load(3, message(1), message(2));
  const actions = recordActions();
  store.dispatch(archived);
  expect(actions).toEqual([archived, MessagesActions.loadMore()]);

  // Now the total is 1 and that message is loaded, so the same action asks for nothing.
  load(1, message(2));
  // Emptied in place, because the recorder goes on adding to this very array.
  actions.length = 0;
  store.dispatch(archived);
  expect(actions).toEqual([archived]);
});
