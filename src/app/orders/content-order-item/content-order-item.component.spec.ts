/*
 * Renders the card of an order and checks its texts, its picture and where a click on it leads.
 * Cases start from one sample order for one event, with single fields replaced, and go through
 * show(), which sets up the module, attaches the card to the document and returns helpers to read
 * and change it. Navigation is replaced by a mock. Texts such as order-item.tickets are
 * translation keys, so no wording is tested.
 */
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { Settings } from 'luxon';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import type { AppConfig } from '@app/core/config/saleschannel-config';
import type { EventItem, OrderItem, Ticket } from '@app/core/records';
import { RouterService } from '@app/core/routing/router.service';
import { provideTestApp } from '@testing/app';
import { ContentOrderItemComponent } from './content-order-item.component';

const navigateForward = vi.fn();

/**
 * Makes one ticket per flag: tickets(false, true) is a valid one and a cancelled one, both with a
 * barcode.
 */
const tickets = (...cancelled: boolean[]) =>
  cancelled.map((cancelled) => ({ cancelled, barcodeBase64: 'data:,' }) as Ticket);
/**
 * The name holds markup to show that it is stripped where plain text is needed. The event is in
 * London while the default zone is Vienna, so 19:30 in the expectations, and not 20:30, proves
 * that the event's own zone is used.
 */
const tosca = {
  basicEventInfo: { name: 'Tosca <i>live</i>', hostName: 'Opera', timeZoneId: 'Europe/London' },
  selectedPerformance: { id: '90101', date: '2031-03-20T19:30:00Z' },
} as EventItem;
/**
 * The first argument replaces fields of the order, the second those of its event. Both are
 * shallow: a nested object such as basicEventInfo is replaced as a whole.
 */
const order = (fields: Partial<OrderItem> = {}, event: Partial<EventItem> = {}): OrderItem => ({
  id: 5,
  orderId: 5,
  ticketCount: 2,
  tickets: tickets(false, true),
  eventItem: { ...tosca, ...event },
  ...fields,
});

async function show(orderItem: OrderItem, pages: AppConfig['pages'] = {}, showTicketCount = true) {
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({ config: { APP_CONFIG: { pages } } }),
      { provide: NavController, useValue: { navigateForward } },
      { provide: ActivatedRoute, useValue: 'the page' },
      { provide: RouterService, useValue: { getPrefix: () => '../' } },
    ],
  });
  const fixture = TestBed.createComponent(ContentOrderItemComponent);
  // Goes through setInput, so that the component notices the change as it would from a parent, and
  // waits until the view has settled.
  const set = async (inputs: object) => {
    for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
    await fixture.whenStable();
  };
  const element = fixture.nativeElement as HTMLElement;
  // The card has to be in the document: innerText depends on rendering, and elementFromPoint finds
  // only what is laid out on the page.
  document.body.append(element);
  await set({ orderItem, showTicketCount });
  return {
    element,
    set,
    button: () => element.querySelector('button')!,
    // null means that the element is missing, an empty string that it is there without text. The
    // cases below rely on this difference.
    text: (selector: string) =>
      element.querySelector<HTMLElement>(selector)?.innerText.replaceAll(/\s+/g, ' ').trim() ?? null,
  };
}

describe('ContentOrderItemComponent', () => {
  beforeEach(() => {
    navigateForward.mockClear();
    // Luxon keeps these settings globally, so they are set before each test instead of depending
    // on the machine.
    Settings.defaultLocale = 'en-GB';
    Settings.defaultZone = 'Europe/Vienna';
  });

  // The count of 2 includes the cancelled ticket, and the one valid ticket is enough for the
  // button text to appear.
  it('shows what was booked, and is one button that leads to the tickets', async () => {
    const { element, text, button } = await show(order());
    expect(text('header')).toBe('Opera 2 order-item.tickets Thu, 20/03/2031 19:30 GMT');
    expect(text('.action')).toBe('order-item.ticket-button');
    expect(element.querySelector('img')!.alt).toBe('Tosca live');

    expect(element.querySelectorAll('button, ion-button, a')).toHaveLength(1);
    expect(button().textContent).toMatch(/^Tosca live, 20 Mar 2031, 19:30/);
    const { top, left } = element.getBoundingClientRect();
    // Asks for the topmost element near the corner, away from any text, to prove that the button
    // covers the card there too.
    const corner = document.elementFromPoint(left + 20, top + 20) as HTMLElement;
    expect(corner).toBe(button());
    corner.click();
    // Comparing the whole list of calls also proves that one click navigates once.
    expect(navigateForward.mock.calls).toEqual([[['/ticket-details', 5]]]);
  });

  // An empty list of tickets counts as cancelled, a missing one does not. A single ticket without
  // a barcode changes the text of the action. The long description loses its markup and is cut
  // from 200 to 80 characters; an empty one gives way to the press review.
  it.each<[of: string, orderItem: OrderItem, selector: string, shown: string | null]>([
    ['one ticket', order({ ticketCount: 1 }), '.count', '1 order-item.ticket'],
    ['a cancellation', order({ tickets: tickets(true, true) }), 'qz-order-picture', 'ticket-item.cancelled'],
    ['a cancellation', order({ tickets: tickets(true, true) }), '.action', null],
    ['an empty list of tickets', order({ tickets: [] }), 'qz-order-picture', 'ticket-item.cancelled'],
    ['no list of tickets', order({ tickets: undefined }), 'qz-order-picture', ''],
    [
      'no barcode',
      order({ tickets: [{ ticketId: 'T1', cancelled: false }] }),
      '.action',
      'order-item.tickets',
    ],
    [
      'hidden dates',
      order({}, { basicEventInfo: { ...tosca.basicEventInfo, hiddenComponents: ['DATES_CONTAINER'] } }),
      '.date',
      null,
    ],
    [
      'a programme',
      order({}, { additionalEventInfo: { program: { type: 'ISSUU', src: 'programme' } } }),
      '.action',
      'order-item.ticket-button & order-item.program',
    ],
    [
      'a long description',
      order({}, { eventDetails: { shortDescription: `<b>${'x'.repeat(200)}</b>`, pressReview: 'Review' } }),
      '.description',
      `${'x'.repeat(80)} ...`,
    ],
    [
      'an empty description',
      order({}, { eventDetails: { shortDescription: '', pressReview: 'Review' } }),
      '.description',
      'Review',
    ],
  ])('with %s', async (_, orderItem, selector, shown) => {
    const { text } = await show(orderItem);
    expect(text(selector)).toBe(shown);
  });

  it('is repainted when the order changes', async () => {
    // With showTicketCount false there is no count at all, and without tags the card sets no
    // background of its own.
    const { element, text, set } = await show(order(), {}, false);
    const card = element.firstElementChild as HTMLElement;
    expect([text('.count'), card.style.getPropertyValue('--card-background')]).toEqual([null, '']);

    const tags = [{ id: 1, label: '', color: 'gold' }];
    const selectedPerformance = { ...tosca.selectedPerformance!, date: '2031-03-21T19:30:00Z' };
    // Passes a new order instead of changing the old one; the date moves by a day and the first
    // tag brings its colour.
    await set({ orderItem: order({}, { selectedPerformance, additionalEventInfo: { tags } }) });
    expect(text('.date')).toContain('Fri, 21/03/2031');
    expect(card.style.getPropertyValue('--card-background')).toBe('gold');
  });

  it('is a picture over the date in an edition that chose so, and stays in the tab', async () => {
    // Kept in a constant because the same order is expected again in the navigation state.
    const orderItem = order();
    const { text, button } = await show(orderItem, {
      orderOverview: { contentOrderItemType: 'orderItemGlimmer' },
    });
    expect(text('qz-lottery-date-header')).toMatch(/^MARCH 20 2031 .* 2 ORDER-ITEM.TICKETS$/);
    expect(button().textContent).toMatch(/^Tosca live, 20 Mar 2031, 19:30 GMT, $/);
    button().click();
    // Here the route is relative to the current page and starts with the router service's prefix,
    // unlike the absolute /ticket-details of the default card.
    expect(navigateForward.mock.calls).toEqual([
      [['../', 'ticket-details', 5], { relativeTo: 'the page', state: { orderItem } }],
    ]);
  });
});
