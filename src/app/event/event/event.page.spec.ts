/*
 * Renders the whole event page with its real store, while navigation, modals and the route are
 * replaced and HTTP answers are given by hand. Each test calls open, which may put a known event
 * into the app store first, and then lets the request it gets back succeed, fail or wait. What is
 * checked is mostly the rendered elements, along with the request's address and parameters and the
 * actions sent.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { DeferBlockBehavior, TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { Store } from '@ngrx/store';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { ModalController } from '@app/core/overlays/modal-controller';
import type { AdditionalEventInfo, EventItem, Performance } from '@app/core/records';
import { RouterService } from '@app/core/routing/router.service';
import { EventsActions } from '@app/store/event-items/events.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { EventPage } from './event.page';

/**
 * A data URL decodes without a network, and its width of 1 gives the image the naturalWidth that
 * pictureOnScreen asks for.
 */
const PICTURE = 'data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg" width="1" height="1"/>';
/**
 * 17:30 UTC is 19:30 in Vienna, so the date is May 3 in both.
 */
const date = { id: '45', date: '2030-05-03T17:30:00Z', performanceState: 'OK' } as Performance;
/**
 * Has no eventDetails, like a record from a list; tests add them where the full record is meant.
 * The two pictures differ, so that a test can tell which one was chosen.
 */
const tosca = {
  id: 1,
  basicEventInfo: {
    id: 1,
    name: 'Tosca',
    partnerId: 101,
    timeZoneId: 'Europe/Vienna',
    performancesStart: date.date,
    eventState: 'ACTIVE',
    seatState: 'ENOUGH',
    full: { src: PICTURE },
    largeFull: { src: 'data:,large' },
  },
  additionalEventInfo: { purchasable: true },
  relevantPerformances: [date],
  selectedPerformance: date,
} as EventItem;

describe('EventPage', () => {
  const getTop = vi.fn();

  // No modal is on top, so the page counts as visited in its own right.
  beforeEach(() => getTop.mockResolvedValue(undefined));

  function open({
    params = { eventId: '1' },
    known,
    inputs = {},
  }: { params?: Record<string, string>; known?: EventItem; inputs?: Record<string, unknown> } = {}) {
    const route = { snapshot: { paramMap: convertToParamMap(params) } };
    TestBed.configureTestingModule({
      deferBlockBehavior: DeferBlockBehavior.Manual,
      providers: [
        provideTestApp({ config: { APP_CONFIG: { wishlist: true } } }),
        { provide: ActivatedRoute, useValue: route },
        { provide: NavController, useValue: {} },
        { provide: RouterService, useValue: { getPrefix: () => '../../' } },
        { provide: ModalController, useValue: { getTop } },
      ],
    });
    // Comes before the page is created, so that its first rendering already finds the event.
    if (known) TestBed.inject<Store>(Store).dispatch(EventsActions.fetchSuccess({ eventItem: known }));
    const fixture = TestBed.createComponent(EventPage);
    // Inputs are set before the first tick, because ngOnInit and the first request use them.
    for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
    TestBed.tick();
    const element = fixture.nativeElement as HTMLElement;
    // match also removes what it returns from the open requests, so a later call finds only newer
    // ones.
    const [request] = TestBed.inject(HttpTestingController).match(() => true);
    return {
      element,
      request,
      has: (selector: string) => !!element.querySelector(selector),
      answer: (eventItem: EventItem) => {
        request.flush(eventItem);
        TestBed.tick();
      },
      fail: () => {
        request.error(new ProgressEvent('offline'));
        TestBed.tick();
      },
    };
  }

  it('shows at once what its card knows, in the colours of the picture that the user has just tapped', async () => {
    const card = new Image();
    card.src = PICTURE;
    // Until it is decoded, the image may have a naturalWidth of 0 and would not count as loaded.
    await card.decode();
    document.body.append(card);
    const { element, answer } = open({ known: tosca });
    const colours = () => element.querySelector<HTMLElement>('.backdrop')?.style.backgroundImage;
    const picture = () => element.querySelector('.frame img')?.getAttribute('src');

    expect(element.querySelector('ion-title')?.textContent.trim()).toBe('Tosca');
    // largeFull is looked for first, but only the smaller picture is in the document, so that one
    // wins.
    expect(colours()).toBe(`url(${JSON.stringify(PICTURE)})`);
    // While the request runs, other pictures may follow, so src stays unset. A missing img would
    // give undefined and fail here.
    expect(picture()).toBeNull();
    expect(element.querySelector('qz-event-season')?.textContent.trim()).toBe('May 3');
    // With the card gone, a new search could no longer find its picture. The colours must stay
    // because the event's id is the same.
    card.remove();

    // Empty details mean that no slides will come, so the picture from the card is now shown in
    // the frame as well.
    answer({ ...tosca, eventDetails: {} });
    expect(colours()).toBe(`url(${JSON.stringify(PICTURE)})`);
    expect(picture()).toBe(PICTURE);
    expect(element.querySelector('qz-event-season')?.textContent).toContain(
      'performance.available-dates-count',
    );
  });

  it('offers another try in place of an event that could not be had', () => {
    const { element, has, fail } = open();
    expect(has('[role=progressbar]')).toBe(true);

    fail();
    expect(has('[role=progressbar]')).toBe(false);
    element.querySelector<HTMLElement>('qz-content-state ion-button')!.click();
    TestBed.tick();
    // The first request was taken out when the page opened, so this is the one that the tap has
    // started.
    const [again] = TestBed.inject(HttpTestingController).match(() => true);
    again.flush(tosca);
    TestBed.tick();
    expect(has('qz-event-overview')).toBe(true);
    expect(has('qz-content-state')).toBe(false);
  });

  it('keeps an event that is known, and says what is missing', () => {
    // Without eventDetails the record is incomplete, so the failure has to be told. The missing
    // parts then count as empty, which removes the placeholders.
    const { has, fail } = open({ known: tosca });
    fail();
    expect(has('qz-event-overview')).toBe(true);
    expect(has('.skeleton')).toBe(false);
    expect(has('qz-content-state [role=alert]')).toBe(true);
  });

  it('keeps quiet when a refresh fails', () => {
    // The same failure with eventDetails present: nothing is missing, so no message appears.
    const { has, fail } = open({ known: { ...tosca, eventDetails: {} } });
    fail();
    expect(has('qz-content-state')).toBe(false);
  });

  it.each<[string, AdditionalEventInfo | undefined, Performance[], boolean]>([
    ['is sold here', { purchasable: true }, [date], true],
    ['is sold with another event', { purchasableEvents: [{ id: 2, name: 'Pass' }] }, [date], true],
    ['is sold elsewhere', { externalLink: 'https://example.org' }, [date], true],
    ['is not sold', { purchasable: false, purchasableEvents: [] }, [date], false],
    ['has no dates', { purchasable: true }, [], false],
  ])('an event that %s', (_, additionalEventInfo, relevantPerformances, isOffered) => {
    const selectedPerformance = undefined;
    const known = { ...tosca, additionalEventInfo, relevantPerformances, selectedPerformance };
    // The request is left unanswered, so the known record alone decides about the footer.
    const { has } = open({ known });
    expect(has('qz-footer')).toBe(isOffered);
  });

  it('has neither header nor footer in the sheet of the booking options, and leads back to them', () => {
    // The address names no event here, so the page binds its inputs to the store, and the request
    // must ask for event 1.
    const inputs = { eventId: 1, embedded: true };
    const { element, has, request } = open({ params: {}, known: tosca, inputs });
    expect(request.request.url).toMatch('/events/1');
    expect([has('ion-header'), has('qz-footer')]).toEqual([false, false]);

    const actions = recordActions();
    element.querySelector<HTMLElement>('qz-event-season ion-item')!.click();
    expect(actions.map(({ type }) => type)).toEqual(['[Modal] Dismiss']);
  });

  it('tells in that sheet of the chosen date, not of the one in the address', () => {
    // As the address names an event, the inputs are not bound. ngOnInit has to pass on '45' before
    // the first request goes out, or that would ask for '44'.
    const params = { eventId: '1', performanceId: '44' };
    const { request } = open({ params, inputs: { eventId: 1, performanceId: '45', embedded: true } });
    expect(request.request.params.get('performanceId')).toBe('45');
  });
});
