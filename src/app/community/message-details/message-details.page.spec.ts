/*
 * Drives the real message page in a browser, from a route that names message 7, and checks where
 * its buttons lead and what it dispatches. The helper open() fills one message list, starts a
 * recording of actions and only then navigates, so the recording holds what the page itself sends.
 * The tests then click as a user would and compare the router's address, the stubbed system
 * browser or the recorded actions.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Store } from '@ngrx/store';
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { SystemBrowserPort } from '@app/core/platform/system-browser.port';
import type { Message, MessageButton } from '@app/core/records';
import { initialCookiesState } from '@app/store/cookies/cookies.reducer';
import type { MessageListName } from '@app/store/messages/message-lists';
import { messageLists } from '@app/store/messages/message-lists';
import { MessagesActions } from '@app/store/messages/messages.actions';
import { RecommendationsActions } from '@app/store/recommendations/recommendations.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { MessageDetailsPage } from './message-details.page';

@Component({ template: 'Another page' })
class OtherPage {}

/**
 * The address of message 7. A link that leads nowhere leaves the router here.
 */
const START = '/app/home/messages/7';

/**
 * Opens the page with one message in the chosen list. The fields override the defaults, so another
 * id yields a list that lacks the message the address asks for.
 */
async function open(fields: Partial<Message>, list: MessageListName = 'recommendations') {
  const browser = { open: vi.fn() };
  // The cookies state counts as initialized, as the page fetches nothing before that. The last
  // route refuses every address that no other route matches, which cancels the navigation and
  // keeps the old address.
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({ state: { cookies: { ...initialCookiesState, cookiesInitialized: true } } }),
      provideIonicAngular({ animated: false }),
      provideRouter([
        { path: 'app/home/messages/:messageId', component: MessageDetailsPage },
        { path: 'performances/:eventId', component: OtherPage },
        { path: 'app/home/messages', component: OtherPage },
        { path: '**', canActivate: [() => false], component: OtherPage },
      ]),
      { provide: SystemBrowserPort, useValue: browser },
    ],
  });
  const message = { id: 7, dateSent: '2024-05-01T10:00:00', clicked: true, archived: false, ...fields };
  // Must come before recordActions, or this action would show up in what the tests compare.
  TestBed.inject<Store>(Store).dispatch(
    messageLists[list].actions.fetchSuccess({
      result: { items: [message], resultsCount: 1, totalCount: 1 },
    }),
  );
  // Must come before the navigation: the page dispatches its first actions while it opens.
  const actions = recordActions();
  const { fixture } = await RouterTestingHarness.create(START);
  // As high as a phone, or the header would lie over the buttons.
  (fixture.nativeElement as HTMLElement).style.cssText = 'position: fixed; inset: 0';
  return { browser, actions };
}

const button = (messageActionType: string, stringParameter?: string): MessageButton =>
  ({ label: messageActionType, messageAction: { messageActionType, stringParameter } }) as MessageButton;

// Leading slashes shrink or grow to exactly one, so the first three parameters all reach the page
// of event 901. The others become paths within the app that only the refusing route matches, so
// the address stays at START.
it.each([
  ['performances/901?promotionId=3', '/performances/901?promotionId=3'],
  ['/performances/901', '/performances/901'],
  ['//performances/901', '/performances/901'],
  ['https://evil.example/performances/901', START],
  ['//evil.example', START],
  ['javascript:alert(1)', START],
])('a link to %s leads to %s', async (parameter, expected) => {
  await open({ buttons: [button('DEEPLINK', parameter)] });
  await page.getByRole('button', { name: 'DEEPLINK' }).click();
  // Polled, as the page does not wait for the navigation that it starts.
  await expect.poll(() => TestBed.inject(Router).url).toBe(expected);
});

it('shows what can be followed, and opens web pages outside the app', async () => {
  const { browser } = await open({
    subject: '<b>For you</b><script>alert(1)</script>',
    buttons: [button('CLOSE'), button('EXTLINK', 'https://example.test'), button('PROMOCODE')],
  });
  await expect.element(page.getByRole('heading', { name: 'For you' })).toBeVisible();
  await expect.element(page.getByRole('button', { name: 'EXTLINK' })).toBeVisible();
  // Only now, after EXTLINK has appeared, does an empty result prove anything: elements() looks
  // once and does not wait for rendering.
  expect(page.getByRole('button', { name: /CLOSE|PROMOCODE/ }).elements()).toEqual([]);
  await page.getByRole('button', { name: 'EXTLINK' }).click();
  // The parameter reaches the browser unchanged, unlike that of a DEEPLINK, which is turned into a
  // route first.
  expect(browser.open).toHaveBeenCalledWith('https://example.test');
});

it('archives its message once, and leaves', async () => {
  await open({ subject: 'For you' });
  // A second recording, begun after the page has opened, leaves out the action that marked the
  // message as read.
  const actions = recordActions();
  // The second click falls on a page that is already leaving, where hasLeft must stop it from
  // going back and archiving again.
  await page.getByRole('button', { name: 'messages.archive-message' }).dblClick();
  await expect.poll(() => TestBed.inject(Router).url).toBe('/app/home/messages');
  expect(actions).toEqual([RecommendationsActions.archive({ messageId: 7, archived: true })]);
});

it.each(['messages', 'recommendations'] as const)(
  'finds what a link names among the %s, and counts it as read',
  async (list) => {
    const { actions } = await open({ subject: 'Read me', clicked: false }, list);
    await expect.element(page.getByRole('heading', { name: 'Read me' })).toBeVisible();
    // The harness navigates without the state that the inbox passes, so the page counts the
    // message as read itself. The exact list also shows that nothing is refreshed when the message
    // is there already.
    expect(actions).toEqual([messageLists[list].actions.open({ messageId: 7, clicked: true })]);
  },
);

it('asks both lists for a message that is not there, and again after a failure', async () => {
  // The list holds message 8 while the address asks for 7.
  const { actions } = await open({ id: 8 });
  const store = TestBed.inject<Store>(Store);
  // In the order of messageLists, which the page goes through.
  const refreshed = [MessagesActions.refresh(), RecommendationsActions.refresh()];
  expect(actions).toEqual(refreshed);

  const nothing = { result: { items: [], resultsCount: 0, totalCount: 0 } };
  // One list has answered without the message and the other has failed. A failure outranks an
  // empty answer, so the page offers to try again.
  store.dispatch(RecommendationsActions.fetchSuccess(nothing));
  store.dispatch(MessagesActions.fetchError());
  // Emptied in place, since the recorder keeps writing to this same array.
  actions.length = 0;
  await page.getByRole('button', { name: 'button.retry' }).click();
  expect(actions).toEqual(refreshed);

  // With no failure left in either list, the message counts as not found.
  store.dispatch(MessagesActions.fetchSuccess(nothing));
  await expect.element(page.getByText('generic.error.ENTITYNOTFOUND')).toBeVisible();
  // Without a message there is nothing to archive.
  expect(page.getByRole('button', { name: 'messages.archive-message' }).elements()).toEqual([]);
});
