/*
 * Checks in which order the two onboarding pages store their mark, report the end, open the home
 * page and offer a sign-in or a region. The fakes for storage, navigation, modals and login write
 * to one list of steps, and so does every store action once the page is about to open. Comparing
 * the whole list catches a wrong order as well as a step that is missing or happens twice.
 */
import type { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import type { Action } from '@ngrx/store';
import { ScannedActionsSubject, Store } from '@ngrx/store';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { LoginService } from '@app/account/login.service';
import { ModalController } from '@app/core/overlays/modal-controller';
import type { User } from '@app/core/records';
import { SessionStatus } from '@app/core/session/session-status';
import { StorageService } from '@app/core/storage/storage.service';
import { initAction } from '@app/store/init.actions';
import { provideTestApp } from '@testing/app';
import { waitFor, waitUntil } from '@testing/wait';
import { ChannelIntroPage } from './channel-intro.page';
import { DefaultIntroPage } from './default-intro.page';

/**
 * Two is the smallest number for which the chooser opens.
 */
const TWO_REGIONS = [
  { id: 1, label: 'Nordstadt' },
  { id: 3, label: 'Südstadt' },
];

describe('the onboarding', () => {
  let steps: string[];

  beforeEach(() => {
    steps = [];
  });

  /** Opens a page for a user, and offers to press its buttons by their text. */
  function open(page: Type<unknown>, user?: Partial<User>) {
    // Makes a fake method that logs its name and its first argument: step('open') called with
    // "/app/home" adds "open /app/home". Called without an argument, it adds the name alone, which
    // is why the text is trimmed.
    const step =
      (name: string) =>
      (subject = '') => {
        steps.push(`${name} ${subject}`.trim());
        return Promise.resolve();
      };
    // A modal is logged when it is presented, not when it is created.
    const create = ({ cssClass }: { cssClass: string }) =>
      Promise.resolve({ present: step(`modal ${cssClass}`) });
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({ config: { APP_CONFIG: { onboarding: true } } }),
        provideIonicAngular(),
        { provide: StorageService, useValue: { set: step('store') } },
        { provide: NavController, useValue: { navigateRoot: step('open') } },
        { provide: ModalController, useValue: { create } },
        { provide: LoginService, useValue: { loginWithModal: step('sign in') } },
      ],
    });
    // Dispatched before the list starts to listen, so the setup itself doesn't show up among the
    // steps, and the page finds the user and regions from its first moment. Without a user,
    // JSON.stringify gives undefined and the action carries none.
    TestBed.inject<Store>(Store).dispatch(
      initAction({ user: JSON.stringify(user), availableRegions: JSON.stringify(TWO_REGIONS) }),
    );
    TestBed.inject(ScannedActionsSubject).subscribe(({ type }: Action) => steps.push(type));
    const fixture = TestBed.createComponent(page);
    // Waits until the page has rendered, since its buttons may depend on signals. A text that no
    // button has makes the click throw and fails the test.
    const press = async (text: string) => {
      await fixture.whenStable();
      const buttons = [...(fixture.nativeElement as HTMLElement).querySelectorAll('ion-button')];
      buttons.find(({ textContent }) => textContent.includes(text))!.click();
    };
    return { press, fixture };
  }

  const LEAVE = ['store intro-shown', '[INTRO] Finished', 'open /app/home'];
  // A user whose first name is known also gets a toast, between the storing and the end.
  const WELCOME = ['store intro-shown', '[Toast] Show', '[INTRO] Finished', 'open /app/home'];

  it.each([
    { user: undefined, expected: LEAVE },
    { user: { authenticated: true }, expected: LEAVE },
    { user: { authenticated: true, firstname: 'Ada' }, expected: WELCOME },
  ])('ends for $user on the home page, even after a double tap', async ({ user, expected }) => {
    const { press } = open(ChannelIntroPage, user);
    // The second click comes while the first is still on its way home. Without the page's leaving
    // flag the steps would appear twice.
    await Promise.all([press('intro.button.skip'), press('intro.button.skip')]);
    await waitFor(() => expect(steps).toEqual(expected));
  });

  it('goes on slide by slide with the focus, and from the last one home', async () => {
    const { press, fixture } = open(ChannelIntroPage);
    const element = fixture.nativeElement as HTMLElement;
    document.body.append(element);
    const swiper = element.querySelector('swiper-container') as HTMLElement & {
      swiper?: { activeIndex: number };
    };
    // The element carries its swiper once it has been initialised, and before that no slide can
    // move.
    await waitUntil(() => swiper.swiper);
    // The page starts at index 0, so these are the three slides left. After each move the heading
    // of that slide has to hold the focus.
    for (const index of [1, 2, 3]) {
      await press('intro.button.forward');
      await waitUntil(() => swiper.swiper?.activeIndex === index);
      expect(document.activeElement).toBe(element.querySelectorAll('h1')[index]);
    }
    // Nothing is stored or opened before the tap on the last slide.
    expect(steps).toEqual([]);
    await press('intro.button.forward');
    await waitFor(() => expect(steps).toEqual(LEAVE));
  });

  it('opens the sign-in over the home page, and offers none to a signed-in user', async () => {
    const { press, fixture } = open(ChannelIntroPage);
    await press('intro.button.login');
    await waitFor(() => expect(steps).toEqual([...LEAVE, 'sign in']));

    // The page stays open while the user changes, so the button has to vanish by the signal from
    // the store.
    TestBed.inject<Store>(Store).dispatch(initAction({ user: '{"authenticated":true}' }));
    await fixture.whenStable();
    expect((fixture.nativeElement as HTMLElement).textContent).not.toContain('intro.button.login');
  });

  // Without a user, the list lacks "[INTRO] Finished": the chooser reports that when it closes,
  // and this fake one stays open. The home page opens beneath it nevertheless.
  it.each([
    {
      user: undefined,
      expected: ['store intro-shown', 'modal modal-wrapper-intro-region-selection', 'open /app/home'],
    },
    { user: { authenticated: true }, expected: LEAVE },
  ])('of other editions lets $user choose a region first', async ({ user, expected }) => {
    const { press } = open(DefaultIntroPage, user);
    await press('intro.button.skip');
    await waitFor(() => expect(steps).toEqual(expected));
  });

  it('of an edition without slides ends by itself, once the regions have come with the session', async () => {
    const { fixture } = open(DefaultIntroPage, { authenticated: true });
    const { request } = TestBed.inject(SessionStatus);
    // A running request keeps the session from being settled, so the page has to wait.
    request.set('running');
    // The page is created without an Ionic outlet, so the test calls the hook itself. The
    // configuration's onboarding is true and not a list, which means no slides.
    (fixture.componentInstance as DefaultIntroPage).ionViewDidEnter();
    await fixture.whenStable();
    expect(steps).toEqual([]);
    request.set('none');
    await waitFor(() => expect(steps).toEqual(LEAVE));
  });

  it.each([
    { name: 'this edition', page: ChannelIntroPage },
    { name: 'other editions', page: DefaultIntroPage },
  ])('of $name lets people go on whose phone is full', async ({ page }) => {
    const { press } = open(page, { authenticated: true });
    const full = new DOMException('The quota has been exceeded.', 'QuotaExceededError');
    // Replaces the fake that logs, so no "store" step appears. The other steps must follow
    // although nothing could be saved. The user is signed in, so the second page opens no chooser
    // and both pages expect the same list.
    vi.spyOn(TestBed.inject(StorageService), 'set').mockRejectedValue(full);
    await press('intro.button.skip');
    await waitFor(() => expect(steps).toEqual(['[INTRO] Finished', 'open /app/home']));
  });
});
