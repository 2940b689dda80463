/*
 * Renders the component for a single ticket in a real layout and checks the texts, pictures and
 * buttons that result. Each test passes only the deviations it is about to `render`, which merges
 * them into a working default, sets up the providers and returns the queries along with what the
 * component has emitted or navigated to. Since hardly any translation is loaded, the expected
 * texts are mostly the translation keys themselves.
 */
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslateService } from '@ngx-translate/core';
import { describe, expect, it, vi } from 'vitest';
import type { AppConfig } from '@app/core/config/saleschannel-config';
import type { BasicEventInfo, OrderItem, Ticket } from '@app/core/records';
import { UserRole } from '@app/core/records';
import { RouterService } from '@app/core/routing/router.service';
import { initialAuthState } from '@app/store/auth/auth.reducer';
import { provideTestApp } from '@testing/app';
import { show } from '@testing/content';
import { TicketExportService } from '../ticket-export.service';
import { TicketSingleComponent } from './ticket-single.component';

/**
 * The default barcode. A data URL keeps the tests from loading a picture over the network.
 */
const DOT = 'data:image/gif;base64,R0lGODlhAQABAAAAACw=';

/**
 * What a test changes about the default ticket; a part left out keeps its default.
 */
interface Case {
  order?: Partial<OrderItem>;
  ticket?: Partial<Ticket>;
  event?: Partial<BasicEventInfo>;
  edition?: Partial<AppConfig>;
  isAdmin?: boolean;
}

function render({ order, ticket, event, edition, isAdmin }: Case = {}) {
  const navigateForward = vi.fn();
  // Only the role separates an administrator from another user, and both are logged in.
  const user = { id: 1, roles: isAdmin ? [{ type: UserRole.Admin }] : [] };
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({
        config: { APP_CONFIG: edition },
        state: { auth: { ...initialAuthState, user } },
        lang: 'en',
      }),
      { provide: ActivatedRoute, useValue: {} },
      { provide: NavController, useValue: { navigateForward } },
      { provide: RouterService, useValue: { getPrefix: () => '../../' } },
      { provide: TicketExportService, useValue: {} },
    ],
  });
  // The only text that is given. Other keys show up untranslated, and the row labels rely on this
  // one being known.
  TestBed.inject(TranslateService).setTranslation('en', { ticketcontainer: { BOX: 'Box' } });
  // `event` is merged into the basic information, whereas `order` is spread last and replaces
  // top-level fields as a whole, including `eventItem` if a test passes it.
  const orderItem = {
    deliveryOptionPhoneActive: true,
    deliveryOptionPrintActive: true,
    ticketCount: 3,
    partnerOrderId: 'A7',
    eventItem: { id: 5, basicEventInfo: { name: '<i>Tosca</i>', hostName: 'Great Hall', ...event } },
    ...order,
  };
  // The index counts from zero, so this is the second ticket of three.
  const rendered = show(TicketSingleComponent, {
    orderItem,
    ticket: { ticketId: 'T2', barcodeBase64: DOT, ...ticket },
    ticketIndex: 1,
    isPassbookAvailable: true,
  });
  const { element, fixture } = rendered;
  // Fills up as the component emits, so a test can read it after a tap.
  const enlarged: unknown[] = [];
  fixture.componentInstance.qzShowBarcode.subscribe((barcode) => enlarged.push(barcode));
  return {
    ...rendered,
    enlarged,
    navigateForward,
    hasButton: (name: string) => !!element.querySelector(`ion-icon[aria-label="${name}"]`),
  };
}

describe('TicketSingleComponent', () => {
  it('keeps the barcode in its own shape on plain white, and enlarges it with a tap', async () => {
    const { element, all, texts, enlarged } = render({
      ticket: {
        barcodeBase64: `data:image/svg+xml,${encodeURIComponent('<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 4 1"/>')}`,
      },
    });
    // The black card background proves that the white behind the barcode is set for the barcode
    // itself and does not come from the theme.
    element.style.cssText = 'width: 320px; --ion-card-background: #000';
    const picture = element.querySelector<HTMLImageElement>('.barcode img')!;
    // Before it is decoded the picture has no reliable size, and the measurements below would
    // depend on timing.
    await picture.decode();

    expect(picture.clientWidth).toBeGreaterThan(290);
    // With one digit of precision the ratio may be off by less than 0.05.
    expect(picture.clientWidth / picture.clientHeight).toBeCloseTo(4, 1);
    expect(getComputedStyle(picture.parentElement!).backgroundColor).toBe('rgb(255, 255, 255)');
    expect(texts('.counter')).toEqual(['ticket-single.ticket 2 ticket-single.of 3']);
    all('.barcode')[0].click();
    expect(enlarged).toEqual([{ src: picture.getAttribute('src'), ressourceUrl: true }]);
  });

  it.each([{ isAdmin: false }, { isAdmin: true }])(
    'says of a cancelled ticket nothing about its use, and shows a wallet button only to administrators: $isAdmin',
    ({ isAdmin }) => {
      // Filled with details that would be shown for a valid ticket, so their absence below is due
      // to the cancellation and not to missing data.
      const ticket = {
        cancelled: true,
        reductionLabel: 'Under 27',
        reductionTicketInfo: 'Bring a proof',
        ticketCategory: 'Stalls',
        ticketInfos: [{ info: 'Tram included' }],
      };
      // Delivery to the phone is off, and still an administrator gets the wallet button. The share
      // button stays away for both.
      const order = { deliveryOptionPhoneActive: false, deliveryOptionBoxOfficeActive: true };
      const { all, texts, hasButton } = render({ order, ticket, isAdmin });

      expect(all('.barcode')).toEqual([]);
      expect(texts('.cancelled, .counter')).toEqual([
        'TICKET-ITEM.CANCELLED',
        'ticket-single.orderConfirmation 2 ticket-single.of 3',
      ]);
      expect(texts('.picture strong')).toEqual(['ticket-item.cancelled']);
      expect(all('.seat, .free, li, .extra')).toEqual([]);
      expect([hasButton('ticket-details.toPassbook'), hasButton('button.share')]).toEqual([isAdmin, false]);
    },
  );

  // The middle part of the order's field names, as in `deliveryOptionPhoneActive`.
  const [phone, print, boxOffice] = ['Phone', 'Print', 'BoxOffice'];
  const note = (name: string) => `ticket-details.deliveryOption.${name}`;
  // A comment in the order takes the place of the standard note for that way of delivery. In the
  // last row the external wallet also removes the `noPhone` note, which would otherwise come first
  // as in the rows above it.
  it.each<{ by: string[]; order?: Partial<OrderItem>; edition?: Partial<AppConfig>; notes: string[] }>([
    { by: [phone, print], notes: [] },
    { by: [phone, boxOffice], notes: [] },
    { by: [phone], notes: [note('onlyPhone')] },
    { by: [phone], order: { commentDeliveryOptionPhone: 'Charge it' }, notes: ['Charge it'] },
    { by: [], notes: [note('noPhone')] },
    { by: [print], notes: [note('noPhone'), note('print')] },
    { by: [print, boxOffice], notes: [note('noPhone'), note('boxOffice'), note('print')] },
    {
      by: [boxOffice],
      order: { commentDeliveryOptionBoxOffice: 'On the pier' },
      edition: { externalTicketWallet: { type: 'TRUE_TICKET' } },
      notes: ['On the pier'],
    },
  ])('says of tickets that come by $by: $notes', ({ by, order, edition, notes }) => {
    // Sets the three flags explicitly, true or false, because `render` switches phone and print on
    // by default.
    const delivery = Object.fromEntries(
      [phone, print, boxOffice].map((way) => [`deliveryOption${way}Active`, by.includes(way)]),
    );
    expect(render({ order: { ...delivery, ...order }, edition }).texts('li')).toEqual(notes);
  });

  // Label and value follow each other without a space in the text that is read. A label type with
  // a translation replaces the word for the row, as in `Box2`; one without, like `TABLE`, falls
  // back to the usual label. Free seating suppresses the row even if the ticket has one.
  it.each<{ ticket: Partial<Ticket>; place: string[] }>([
    {
      ticket: { ticketCategory: 'A', sectionName: 'Stalls', row: 7, seat: 12 },
      place: ['ticket-item.categoryA', 'ticket-item.sectionStalls', 'ticket-item.row7', 'ticket-item.seat12'],
    },
    { ticket: { row: 2, rowTicketLabelType: 'BOX' }, place: ['Box2'] },
    { ticket: { row: 2, rowTicketLabelType: 'TABLE' as 'ROW' }, place: ['ticket-item.row2'] },
    { ticket: { freeSeating: true, row: 2 }, place: ['ticket-single.freeSeating'] },
    { ticket: { freeSeating: true, ticketCategory: 'A' }, place: ['A ticket-single.freeSeating'] },
  ])('leads to the place of $ticket', ({ ticket, place }) => {
    expect(render({ ticket }).texts('.seat > div, .free')).toEqual(place);
  });

  it('shows every notice, and the bus with the ticket for the way there', () => {
    const ticketInfos = [{ info: 'Bring a coat' }, { type: 'PUBLICTRANSPORTTICKET', info: 'Tram included' }];
    const { all, texts } = render({ ticket: { ticketInfos } });
    expect(texts('.extra')).toEqual(['Bring a coat', 'Tram included']);
    // Two notices but one icon: only the one of the public transport type gets it.
    expect(all('.extra ion-icon')).toHaveLength(1);
  });

  it('shows the columns that the edition names and the order knows', () => {
    const event = {
      partnerName: 'Opera',
      partnerEmail: 'a&cc=b@opera.test',
      partnerPhone: '+43 (0)1 234-56',
    };
    // The order has no customer number, so of these four columns three remain.
    const columnsToDisplay = ['contact', 'customer-number', 'order-number', 'ticket-number'] as const;
    const { all, texts } = render({
      event,
      edition: { pages: { ticketPage: { columnsToDisplay: [...columnsToDisplay] } } },
    });

    expect(texts('.columns dt')).toEqual(
      ['contact', 'ordernumber', 'ticketnumber'].map((name) => `ticket-single.${name}`),
    );
    // The first value is the contact, whose links are checked by their addresses below.
    expect(texts('.columns dd').slice(1)).toEqual(['A7', 'T2']);
    // `&` and `=` in the address are encoded, or the mail program would read a further field `cc`
    // from it. The phone number loses the bracketed zero along with spaces and hyphen: `+43 (0)1
    // 234-56` becomes `+43123456`.
    expect(all('.columns a').map((link) => link.getAttribute('href'))).toEqual([
      'mailto:a%26cc%3Db@opera.test',
      'tel:+43123456',
    ]);
  });

  it('leads to its event in the same tab', () => {
    const { all, navigateForward } = render();
    all('h2 button')[0].click();
    // The path starts with the prefix from the router service, so the event opens under the
    // current tab. The options only have to be present; their content is not checked.
    expect(navigateForward).toHaveBeenCalledWith(['../../', 'performances', 5], expect.anything());
  });
});
