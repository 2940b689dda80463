/*
 * Renders the ticket overview with given orders and reads its rows back as text, then clicks
 * through to an order. Orders are built by `order` with just the fields the rendering needs, and
 * `show` puts them in place of the store's selectors. Translations appear as their keys, so the
 * expected rows are made of keys, counts and event names.
 */
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { describe, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import type { OrderItem } from '@app/core/records';
import { OrdersSelectors } from '@app/store/orders/orders.selectors';
import { provideTestApp } from '@testing/app';
import { UserTicketsOverviewComponent } from './user-tickets-overview.component';

/**
 * Shared by the tests and never replaced, so a test that counts calls has to clear it first.
 */
const navigateForward = vi.fn();

/**
 * Each flag after the id makes one ticket: `order(2, true, false)` has two tickets, the first of
 * them cancelled. The cast is needed because the object has a fraction of the fields of a real
 * order.
 */
const order = (id: number, ...cancelled: boolean[]) =>
  ({
    id,
    tickets: cancelled.map((cancelled) => ({ cancelled })),
    eventItem: {
      basicEventInfo: { name: `Event ${id}`, cityName: 'Marenau', hostName: 'Opera', hiddenComponents: [] },
      additionalEventInfo: { program: { type: 'ISSUU', src: 'programme' } },
    },
  }) as unknown as OrderItem;

/**
 * Overrides the selectors made with `false`, the same argument the component uses. The route is a
 * plain string, which makes it easy to recognise as `relativeTo` in the navigation call.
 */
async function show(orderList: OrderItem[], fetching = false) {
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({
        selectors: [
          { selector: OrdersSelectors.selectOrders(false), value: orderList },
          { selector: OrdersSelectors.isFetching(false), value: fetching },
        ],
      }),
      { provide: NavController, useValue: { navigateForward } },
      { provide: ActivatedRoute, useValue: 'the tab' },
    ],
  });
  const fixture = TestBed.createComponent(UserTicketsOverviewComponent);
  await fixture.whenStable();
  return fixture.nativeElement as HTMLElement;
}

describe('the tickets in the profile', () => {
  // Order 2 has a ticket that is still valid, so it counts as booked in the cases below; order 3
  // with `true, true` is dropped. Five valid orders give two rows and a remainder of 3, and three
  // give a remainder of 1, which takes the singular text.
  const two = [order(1, false), order(2, true, false)];
  it.each<{ of: string; orders: OrderItem[]; fetching?: boolean; rows: string[] }>([
    { of: 'none', orders: [], rows: ['user.tickets.title', 'user.tickets.notickets'] },
    { of: 'none yet', orders: [], fetching: true, rows: ['user.tickets.title'] },
    {
      of: 'three, one of them cancelled',
      orders: [...two, order(3, true, true)],
      rows: ['user.tickets.title (2)', 'Event 1', 'Event 2'],
    },
    {
      of: 'three',
      orders: [...two, order(3, false)],
      rows: ['user.tickets.title (3)', 'Event 1', 'Event 2', 'user.tickets.more.singular'],
    },
    {
      of: 'five',
      orders: [...two, order(3, false), order(4, false), order(5, false)],
      rows: [
        'user.tickets.title (5)',
        'Event 1',
        'Event 2',
        'user.tickets.more.plural.1 3 user.tickets.more.plural.2',
      ],
    },
  ])('$of: $rows', async ({ orders, fetching, rows }) => {
    const element = await show(orders, fetching);
    // An order's label holds more than its title, so its `h3` is read where there is one; the
    // other labels are read whole.
    const titles = [...element.querySelectorAll<HTMLElement>('ion-label')].map(
      (label) => (label.querySelector('h3') ?? label).innerText,
    );
    expect(titles).toEqual(rows);
  });

  it('opens an order, or its programme', async () => {
    await show([order(1, false)]);
    // Both clicks lead to the same page with the same id and differ in the `showProgram` flag
    // alone.
    for (const [text, showProgram] of [
      ['Event 1', false],
      ['order-item.program', true],
    ] as const) {
      // Without this the second round would also find the call of the first.
      navigateForward.mockClear();
      await page.getByText(text).click();
      expect(navigateForward.mock.calls).toEqual([
        [['ticket-details', 1], { relativeTo: 'the tab', queryParams: { showProgram } }],
      ]);
    }
  });
});
