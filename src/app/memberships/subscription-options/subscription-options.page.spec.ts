/*
 * Checks the way from the list of options to the right next page, with the options handed over in
 * the navigation state as the page expects them. One run covers a membership to sign up for, one
 * that is bought through an event and one that offers no way in, and compares all navigations at
 * the end.
 */
import { Location } from '@angular/common';
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import { expect, it, vi } from 'vitest';
import type { SubscriptionOption } from '@app/core/records';
import { RouterService } from '@app/core/routing/router.service';
import { provideTestApp } from '@testing/app';
import { SubscriptionOptionsPage } from './subscription-options.page';

const BOOKING = '/app/home/booking/905/90502';

const joined: SubscriptionOption = { id: 11, label: 'U27', signUpType: 'SIGN_UP', activationPossible: true };
const bought: SubscriptionOption = {
  id: 13,
  label: 'Supporters',
  signUpType: 'PURCHASEABLE_THROUGH_EVENT',
  purchaseableThroughEventId: 940,
  activationPossible: true,
};
/**
 * Has neither a sign-up type nor activationPossible. It appears among the titles but adds no
 * navigation.
 */
const closed: SubscriptionOption = { id: 15, label: 'By invitation' };

it('leads to the membership that is chosen, once', async () => {
  const navigateForward = vi.fn(() => Promise.resolve(true));
  TestBed.configureTestingModule({
    providers: [
      provideTestApp(),
      provideIonicAngular(),
      {
        provide: Location,
        useValue: { getState: () => ({ subscriptionOptions: [joined, closed, bought], legacy: true }) },
      },
      { provide: NavController, useValue: { navigateForward } },
      { provide: RouterService, useValue: { trail: [BOOKING, '/app/home/subscription-options'] } },
    ],
  });
  const fixture = TestBed.createComponent(SubscriptionOptionsPage);
  await fixture.whenStable();
  const host = fixture.nativeElement as HTMLElement;
  const texts = [...host.querySelectorAll('h1, h2')].map(({ textContent }) => textContent.trim());
  expect(texts).toEqual([
    'subscription.signup.options.REQUIRED_SUBSCRIPTION.title',
    ...['U27', 'By invitation', 'Supporters'],
  ]);

  const buttons = [...host.querySelectorAll<HTMLElement>('ion-content ion-button')];
  // The second click comes while the first navigation is under way and must be ignored. Waiting
  // afterwards lets the page accept the next option, so two navigations are expected, not one or
  // four.
  for (const button of buttons) {
    button.click();
    button.click();
    await fixture.whenStable();
  }
  // Both count 2 pages to pop: the page that opens and the options page, which leaves the booking
  // on top. The event id 940 is used for the bought membership, not its own id 13.
  expect(navigateForward.mock.calls).toEqual([
    [
      ['/', 'subscription-sign-up', 11],
      { state: { preventSignUpOthers: false, legacy: true, numberOfPagesToPop: 2 } },
    ],
    [
      ['/', 'subscription-info', 'event', 940],
      { state: { preventSignUpOthers: true, legacy: true, numberOfPagesToPop: 2 } },
    ],
  ]);
});
