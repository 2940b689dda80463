/*
 * Mounts the loader for several editions and compares the lines of text it shows, then checks that
 * inputs are passed once and that a failed import falls back to the name. The words function reads
 * the DOM anew at each call, which lets expect.poll wait for the dynamic import. MEMBERSHIP_CARDS
 * and Luxon's default locale are shared by all tests: the lk entry is put back after each one, and
 * each table row sets its own locale.
 */
import { TestBed } from '@angular/core/testing';
import { Settings } from 'luxon';
import { afterEach, describe, expect, it } from 'vitest';
import type { User, UserSubscription } from '@app/core/records';
import { provideTestApp } from '@testing/app';
import { MEMBERSHIP_CARDS } from './membership-cards';
import { SubscriptionVisualisationLoaderComponent } from './subscription-visualisation-loader.component';

const holder = { id: 9, firstname: 'Ilva', lastname: 'Amselgrund' } as User;
const subscription: UserSubscription = {
  id: 10,
  label: 'Friends',
  subscriptionMembership: { subscriptionState: 'ACTIVE', validUntil: '2027-10-01T12:00:00Z' },
};

describe('SubscriptionVisualisationLoaderComponent', () => {
  const { lk } = MEMBERSHIP_CARDS;
  afterEach(() => {
    MEMBERSHIP_CARDS['lk'] = lk;
  });

  function show(SALESCHANNEL: string, user = holder) {
    TestBed.configureTestingModule({ providers: [provideTestApp({ config: { SALESCHANNEL } })] });
    const fixture = TestBed.createComponent(SubscriptionVisualisationLoaderComponent);
    fixture.componentRef.setInput('user', user);
    fixture.componentRef.setInput('subscription', subscription);
    const element = fixture.nativeElement as HTMLElement;
    // innerText gives the text as rendered, with CSS such as text-transform applied. Cutting the
    // key prefix turns subscription.visualisation.card into card.
    const words = () =>
      element.innerText
        .replaceAll('subscription.visualisation.', '')
        .split('\n')
        .filter((line) => line.trim());
    return { fixture, words };
  }

  it.each([
    { edition: 'lk', lines: ['FRIENDS', 'card', 'name', 'ILVA AMSELGRUND', 'valid', '01/10/2027'] },
    {
      edition: 'lk',
      language: 'de-DE',
      lines: ['FRIENDS', 'card', 'name', 'ILVA AMSELGRUND', 'valid', '1.10.2027'],
    },
    { edition: 'ylm', lines: ['Ilva Amselgrund', 'Friends'] },
    {
      edition: 'kwr',
      lines: [
        'organisation',
        'card',
        'name',
        'Ilva Amselgrund',
        'membership',
        'Friends',
        'legal-name',
        'address',
      ],
    },
    {
      edition: 'kwr',
      externalId: '0042',
      lines: ['organisation', 'card', 'name', 'Ilva Amselgrund', 'number', '0042', 'legal-name', 'address'],
    },
    { edition: 'glimmer', lines: ['Friends'] },
  ])('says in $edition ($language, number $externalId): $lines', async ({ edition, lines, ...row }) => {
    // Has to precede the rendering of the date: 1 October 2027 reads 01/10/2027 in en-GB but
    // 1.10.2027 in de-DE.
    Settings.defaultLocale = row.language ?? 'en-GB';
    const { words } = show(edition, { ...holder, externalId: row.externalId });
    await expect.poll(words).toEqual(lines);
  });

  it('keeps the card as it was created', async () => {
    const { fixture, words } = show('ylm');
    await expect.poll(words).toContain('Friends');

    fixture.componentRef.setInput('subscription', { ...subscription, label: 'Patrons' });
    await fixture.whenStable();
    expect(words()).toContain('Friends');
  });

  it("names the membership when the card's code can't be downloaded", async () => {
    // The loader catches this rejection and ends in the state 'name', just as for an edition
    // without a card.
    MEMBERSHIP_CARDS['lk'] = () => Promise.reject(new TypeError('Failed to fetch'));
    const { words } = show('lk');
    await expect.poll(words).toEqual(['Friends']);
  });
});
