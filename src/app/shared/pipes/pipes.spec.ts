/*
 * Runs a number of the shared pipes, and the lottery check behind one of them, on small inputs
 * with known results. Pipes without dependencies are simply constructed, while those that inject a
 * service are created in the injection context of a configured TestBed. The cases dwell on order,
 * ties, absent values and inputs that must stay as they were.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';
import { List, OrderedMap } from 'immutable';
import { describe, expect, it } from 'vitest';
import type { PackagePriceRuleGroup, SeatReservation, Tag, TicketPrice } from '@app/core/records';
import { DateTime } from '@app/core/records/date-time';
import { BreakLineAtUppercasePipe } from './break-line-at-uppercase.pipe';
import { CustomValuesPipe } from './custom-values.pipe';
import { FilterTagsPipe } from './filter-tags.pipe';
import { KnownPipe } from './known.pipe';
import { LocalePipe } from './locale.pipe';
import { MergeTicketCategoriesWithSameNamePipe } from './merge-ticket-categories-with-same-name.pipe';
import { MinPackagePriceGroupPipe } from './min-package-price-group.pipe';
import { OrderSeatReservationsPipe } from './order-seat-reservations.pipe';
import { isPreOrderAvailable } from './pre-order-available.pipe';

describe('pipes', () => {
  // The keys b, a, c would show up a sort by key. The keys 9, 8, 7 would show up a detour through
  // a plain object, which lists integer keys in ascending order and would give 3, 2, 1.
  it.each([
    ['a record', { b: 1, a: 2, c: 3 }],
    ['a list', [1, 2, 3]],
    ['a list of the store', List([1, 2, 3])],
    ['a map of the store', OrderedMap<number, number>().set(9, 1).set(8, 2).set(7, 3)],
  ])('customValues takes the values of %s', (_, input: object) => {
    const pipe = new CustomValuesPipe();

    // A limit of 0 stands for no limit, so all three values come back.
    expect(pipe.transform(input, 0)).toEqual([1, 2, 3]);
    expect(pipe.transform(input, 2)).toEqual([1, 2]);
  });

  it('filterTags lets the last tag of an id win, at its own place', () => {
    const tag = (id: number, label: string): Tag => ({ id, label });

    // Tag 1 is in both lists. Its entry in the second list wins and stays behind Italian, instead
    // of moving up to where Opera was.
    expect(
      new FilterTagsPipe().transform([tag(1, 'Opera'), tag(2, 'Italian')], [tag(1, 'Premiere')]),
    ).toEqual([tag(2, 'Italian'), tag(1, 'Premiere')]);
  });

  it('minPackagePriceGroup finds the cheapest category that has a price, among those on offer', () => {
    const group = (
      id: number,
      minSalesPriceBrutto?: number,
      isPriceRuleGroupAvailable?: boolean,
    ): PackagePriceRuleGroup => ({ id, groupName: '', minSalesPriceBrutto, isPriceRuleGroupAvailable });
    const priceRuleGroups = [group(1), group(2, 20), group(3, 20), group(4, 30)];

    // No group is marked as on offer here, so all of them count. Group 1 has no price and ranks as
    // infinitely dear; groups 2 and 3 tie at 20, and the later one wins.
    expect(new MinPackagePriceGroupPipe().transform({ priceRuleGroups })?.id).toBe(3);
    // As soon as one group is on offer, the others no longer count: group 5 wins with 40, although
    // group 6 would cost only 10.
    const onOffer = [...priceRuleGroups, group(5, 40, true), group(6, 10, false)];
    expect(new MinPackagePriceGroupPipe().transform({ priceRuleGroups: onOffer })?.id).toBe(5);
    expect(new MinPackagePriceGroupPipe().transform({ priceRuleGroups: [] })).toBeUndefined();
  });

  it('mergeTicketCategoriesWithSameName shows the range of each name, the dearest first', () => {
    const price = (ticketCategory: string, amount: number) =>
      ({ ticketCategory, price: amount }) as TicketPrice;
    // A starts at 30, widens to 20 through the third entry and to 45 through the fourth. Its
    // lowest price of 20 puts it behind B with 50.
    const prices = [price('A', 30), price('B', 50), price('A', 20), price('A', 45)];

    expect(new MergeTicketCategoriesWithSameNamePipe().transform(prices)).toEqual([
      price('B', 50),
      { ...price('A', 30), minPrice: 20, maxPrice: 45 },
    ]);
    // The first record served as the start of row A and must not have been given a range itself.
    expect(prices[0]).toEqual(price('A', 30));
  });

  it('orderSeatReservations puts the buyer after other named persons, and open tickets last', () => {
    // Without the second argument the ticket is open, that is, it has no assigned user at all.
    const seat = (externalId: string, assignmentDuplicationOfExecutingUser?: boolean) =>
      ({
        externalId,
        assignedUser:
          assignmentDuplicationOfExecutingUser === undefined
            ? undefined
            : { userEmail: '', assignmentDuplicationOfExecutingUser },
      }) as SeatReservation;
    const pipe = new OrderSeatReservationsPipe();
    const ordered = pipe.transform(List([seat('open'), seat('buyer', true), seat('friend', false)]));
    const nobodyNamed = List([seat('1'), seat('2')]);

    expect([...ordered].map(({ externalId }) => externalId)).toEqual(['friend', 'buyer', 'open']);
    // With nobody named there is nothing to order, and the very same list must come back: `toBe`
    // compares identity, so an equal copy would fail.
    expect(pipe.transform(nobodyNamed)).toBe(nobodyNamed);
  });

  it.each([
    { from: undefined, draw: '2025-06-07T21:00:00+02:00', expected: true },
    { from: '2025-06-07T19:00:00+02:00', draw: '2025-06-07T21:00:00+02:00', expected: true },
    { from: '2025-06-07T20:30:00+02:00', draw: '2025-06-07T21:00:00+02:00', expected: false },
    { from: undefined, draw: '2025-06-07T19:00:00+02:00', expected: false },
    { from: '2025-06-07T19:00:00+02:00', draw: undefined, expected: false },
  ])('a lottery from $from until $draw is open: $expected', ({ from, draw, expected }) => {
    // The moment asked about below is 18:00 UTC, which is 20:00 in the +02:00 offset of the table.
    // A start at 20:30 is thus still to come, and a draw at 19:00 is already over.
    const performance = { preOrderPresalesStart: from, preOrderProcessingDate: draw };

    expect(isPreOrderAvailable(performance, DateTime.fromISO('2025-06-07T18:00:00Z'))).toBe(expected);
  });

  // Neither the first letter nor a capital next to other capitals starts a new line, and the U
  // before the digits of U27 doesn't either.
  it.each([
    ['LastMinute', 'Last\nMinute'],
    ['LASTMINUTE', 'LASTMINUTE'],
    ['lastMinuteU27', 'last\nMinuteU27'],
  ])('breakLineAtUppercase breaks %s', (label, expected) => {
    expect(new BreakLineAtUppercasePipe().transform(label)).toBe(expected);
  });

  it('locale fills in the language once, German before one is chosen', () => {
    TestBed.configureTestingModule({ providers: [provideTranslateService()] });
    // The pipe injects its service in a field initialiser, so it can't be constructed outside an
    // injection context.
    const pipe = TestBed.runInInjectionContext(() => new LocalePipe());

    // `replace` with a string as its pattern changes the first match only, so the second
    // placeholder stays.
    expect(pipe.transform('<locale>/<locale>.png')).toBe('de/<locale>.png');
    TestBed.inject(TranslateService).use('en');
    expect(pipe.transform('logo_<locale>.png')).toBe('logo_en.png');
  });

  it('known keeps the keys that have a text', () => {
    TestBed.configureTestingModule({ providers: [provideTranslateService({ lang: 'en' })] });
    TestBed.inject(TranslateService).setTranslation('en', { state: { NEW: 'new' } });
    const pipe = TestBed.runInInjectionContext(() => new KnownPipe());

    expect(pipe.transform('state.NEW')).toBe('state.NEW');
    // For a key without a text, `instant` gives back the key itself, by which the pipe tells that
    // the text is lacking.
    expect(pipe.transform('state.UNHEARD_OF')).toBe('');
    expect(pipe.transform('state.UNHEARD_OF', 'state.NEW')).toBe('state.NEW');
  });
});
