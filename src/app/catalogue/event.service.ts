/*
 * Decides where a tap on an event leads and carries it out through navigation, store actions,
 * overlays and the system browser. Rules about event and performance states come from
 * `booking-rules` and label texts from `booking-button`; the service adds the channel's
 * configuration, the stored setting and the device's state. Its requests go through `Api`: reads
 * are wrapped by `repeatAfterChange`, while a change of a favourite is checked against the event
 * when its answer fails. The service keeps no state about events, but several methods read the
 * page prefix or remember the page before their first `await`, and that order matters.
 */
import { inject, Injectable } from '@angular/core';
import type { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { Store } from '@ngrx/store';
import type { Observable } from 'rxjs';
import { map, tap } from 'rxjs';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { rollbar } from '@app/core/errors/rollbar';
import { Api } from '@app/core/http/api';
import { AlertService } from '@app/core/overlays/alert.service';
import { injectText } from '@app/core/overlays/inject-text';
import { injectModalController } from '@app/core/overlays/overlay-controllers';
import { ScreenReaderPort } from '@app/core/platform/screen-reader.port';
import { SystemBrowserPort } from '@app/core/platform/system-browser.port';
import type {
  AdditionalEventInfo,
  BookingButtonLabels,
  EventId,
  EventItem,
  IsoDate,
  Performance,
  PerformanceId,
  PerformanceQuery,
  PriceGroup,
  Promotion,
  Quota,
  SpecialSubscription,
  SubscriptionId,
  SubscriptionOption,
  SubscriptionOptionsState,
} from '@app/core/records';
import { RouterService } from '@app/core/routing/router.service';
import { injectStillHere } from '@app/core/routing/still-here';
import { StorageKey } from '@app/core/storage/storage-key';
import { StorageService } from '@app/core/storage/storage.service';
import { unlessDone } from '@app/core/streams';
import { SubscriptionProvider } from '@app/memberships/subscription.provider';
import { EventsActions } from '@app/store/event-items/events.actions';
import { FavouritesActions } from '@app/store/favourites/favourites.actions';
import { showToast } from '@app/store/overlays/toast.actions';
import { PerformanceAlertsActions } from '@app/store/performance-alert/performance-alerts.actions';
import { EventTrackingActions } from '@app/store/tracking/event-tracking.actions';
import type { BookingButtonRequest } from './booking-button';
import {
  getBookingButtonLabels,
  getLabelsForSpecialPresale,
  getUserSpecificSpecialPresaleDate,
} from './booking-button';
import * as bookingRules from './booking-rules';
import { localDate, venueDate } from './local-date';
import { injectRepeatAfterChange } from './repeat-after-change';

/** Says what the booking button of a date tells, and where a tap on an event leads. */
@Injectable({ providedIn: 'root' })
export class EventService {
  /**
   * The initialisers below call `inject`, which works only while Angular is constructing the
   * service. The same holds for the `inject…` helpers, so none of them can move into a method.
   */
  private readonly api = inject(Api);
  private readonly store = inject(Store);
  private readonly text = injectText();
  private readonly navController = inject(NavController);
  private readonly routerService = inject(RouterService);
  private readonly storage = inject(StorageService);
  /**
   * A function, called at each use instead of once here, so the configuration is read at the time
   * it is needed.
   */
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly rollbar = inject(rollbar);
  private readonly screenReader = inject(ScreenReaderPort);
  private readonly systemBrowser = inject(SystemBrowserPort);
  private readonly subscriptionProvider = inject(SubscriptionProvider);
  private readonly alerts = inject(AlertService);
  /**
   * Also a function; it gives a promise of the controller, which is why `showPurchaseOptions`
   * awaits it.
   */
  private readonly modalController = injectModalController();
  /**
   * Calling it remembers the current page and gives back a function that tells whether the user is
   * still there.
   */
  private readonly rememberPage = injectStillHere();
  private readonly repeatAfterChange = injectRepeatAfterChange();

  /**
   * These fields pass on plain functions, so callers and templates that hold the service can use
   * the rules without importing them. None of them needs `this`.
   */
  readonly isEventActive = bookingRules.isEventActive;
  readonly isEventInPast = bookingRules.isEventInPast;
  readonly isEventFull = bookingRules.isEventFull;
  readonly isPerformanceFull = bookingRules.isPerformanceFull;
  readonly isPerformanceAlmostFull = bookingRules.isPerformanceAlmostFull;
  readonly isPerformanceStateOk = bookingRules.isPerformanceStateOk;
  readonly isPerformanceBookable = bookingRules.isPerformanceBookable;
  readonly didPresaleEndForPerformance = bookingRules.didPresaleEndForPerformance;
  readonly isPerformancePresaleStartInFuture = bookingRules.isPerformancePresaleStartInFuture;
  /**
   * A second name for the same function as the field above, so both give the same answer.
   */
  readonly isPresaleStartInFuturePerf = bookingRules.isPerformancePresaleStartInFuture;
  readonly hasSpecialPresaleStartPerf = bookingRules.hasSpecialPresaleStartPerf;
  readonly getEarliestPresaleDate = bookingRules.getEarliestPresaleDate;
  readonly arePerformancesFull = bookingRules.arePerformancesFull;
  readonly didPresaleEndForPerformances = bookingRules.didPresaleEndForPerformances;
  readonly arePerformancesStatesOk = bookingRules.arePerformancesStatesOk;
  readonly isPresaleStartInFuture = bookingRules.isPresaleStartInFuture;
  readonly hasSpecialPresaleStart = bookingRules.hasSpecialPresaleStart;
  readonly getLabelsForSpecialPresale = getLabelsForSpecialPresale;
  readonly getUserSpecificSpecialPresaleDate = getUserSpecificSpecialPresaleDate;

  getBookingButtonLabels(request: BookingButtonRequest): BookingButtonLabels {
    // Without `this.`, the name means the imported function and not this method, so there is no
    // recursion.
    return getBookingButtonLabels(request, this.bookingOptions);
  }

  /** Opens an event from a list: its own page, or right away the ways to book it. */
  async checkIfPerformanceIsBookableAndRoute(
    eventItem: EventItem,
    performance: Performance | undefined,
    route: ActivatedRoute,
  ): Promise<void> {
    // Of a double tap, the first one may have changed the address before the storage answers the second.
    const prefix = this.routerService.getPrefix();
    // `??` passes over only null and undefined, so a stored `false` beats a channel that shows the
    // event first. With neither value set, the result is undefined and counts as no.
    const showsEventFirst =
      (await this.storage.get<boolean>(StorageKey.KEY_SETTINGS_DISPLAY_CALENDAR_SHOW_EVENT_INFO)) ??
      this.bookingOptions?.showEventPageBeforeBookingFromCalendar;
    // Even with the setting off, an event without anything to book goes to its own page. Event 5,
    // full and active, opens `performances/5`; full and past but purchasable, it opens
    // `booking/5`.
    const page =
      showsEventFirst || !bookingRules.isPurchasable(eventItem) || isSoldOut(eventItem)
        ? 'performances'
        : 'booking';
    // Without a performance the path ends after the event's id, as in `../booking/5`.
    const ids = performance ? [eventItem.id, performance.id] : [eventItem.id];
    // Not awaited: the returned promise settles once the navigation has been asked for, not when
    // the page is there.
    void this.navController.navigateForward([prefix, page, ...ids], { relativeTo: route });
  }

  /**
   * Does what is left to do for an event that can't be booked: opens the page that sells it, offers the events that
   * include it, or promises to tell when seats come back. True says that the booking may go on.
   */
  async notBookableEventActions(
    eventItem: EventItem,
    performance: Performance | undefined,
    route: ActivatedRoute,
  ): Promise<boolean> {
    // Comes before the sold-out check and returns on every path, so an event that isn't
    // purchasable never sets an alert, even when it is full.
    if (!bookingRules.isPurchasable(eventItem)) {
      const { externalLink, purchasableEvents } = eventItem.additionalEventInfo ?? {};
      // The link goes before the including events: where an event has both, only the link opens.
      if (externalLink) {
        this.store.dispatch(EventTrackingActions.openExternalLink({ eventItem }));
        void this.systemBrowser.open(externalLink);
        return false;
      }
      // Neither a link nor a list, or an empty one: there is nothing to offer, so the caller goes
      // on.
      if (!purchasableEvents?.length) return true;
      // Returns normally even if the modal fails or the user has left, since `showPurchaseOptions`
      // handles both. The answer is false in these cases too.
      await this.showPurchaseOptions(purchasableEvents, eventItem.id, route);
      return false;
    }
    // An alert belongs to a date.
    const date = performance ?? eventItem.selectedPerformance ?? eventItem.relevantPerformances?.[0];
    // The date was looked up in the order passed, selected, first relevant. If all are missing, no
    // alert can be set and the caller goes on, sold out or not.
    if (!isSoldOut(eventItem) || !date) return true;
    this.store.dispatch(
      PerformanceAlertsActions.togglePerformanceAlert({
        eventId: eventItem.id,
        performanceId: date.id,
        // The event may be sold out as a whole, but this date have seats again.
        tagLabel: bookingRules.isPerformanceFull(date) ? '' : undefined,
      }),
    );
    // Toggling only dispatches; nothing here waits for the alert to be stored.
    return false;
  }

  /** Where seats are chosen: not on a plan where there is none, or a screen reader is running. */
  async getSeatPage({ seatPlanActive }: Performance): Promise<'seatplan' | 'bestseat'> {
    // The screen reader is asked only if there is a plan, so a performance without one gives
    // `bestseat` without touching the device.
    return seatPlanActive && !(await this.isScreenReaderOn()) ? 'seatplan' : 'bestseat';
  }

  /** Opens the page where seats are chosen, and waits until it is there. */
  async openSeatPlanOrBestSeat({
    eventId,
    performance,
    promotion,
    priceListGroup,
    quota,
  }: {
    eventId: EventId;
    performance: Performance;
    promotion?: Pick<Promotion, 'id'>;
    priceListGroup?: Pick<PriceGroup, 'id' | 'quotaId'>;
    quota?: Pick<Quota, 'id'>;
  }): Promise<void> {
    const page = await this.getSeatPage(performance);
    // An explicit quota goes before the one of the price group. `??` lets ids such as -1 or 0
    // through, which `||` would partly lose.
    const quotaId = quota?.id ?? priceListGroup?.quotaId;
    // The path starts at the root, so unlike the other navigations here it needs neither a prefix
    // nor a route. Angular's router leaves undefined query parameters out of the address.
    await this.navController.navigateForward(['/', page, eventId, performance.id], {
      queryParams: { promotionId: promotion?.id, priceGroupId: priceListGroup?.id, quotaId },
    });
  }

  /** Leads to the one membership that is missing, or to the choice between several. */
  routeToSubscriptionSignUp({
    subscriptionOptions,
    specialType,
    specialPresales = {},
    route,
  }: {
    subscriptionOptions: SubscriptionOption[];
    specialType: SpecialSubscription;
    specialPresales?: Record<SubscriptionId, IsoDate>;
    route: ActivatedRoute;
  }): void {
    const prefix = this.routerService.getPrefix();
    // Undefined for an empty list. The length is tested first below, so `activationPossible` is
    // never read from it, and an empty list leads to the options page.
    const [option] = subscriptionOptions;
    if (subscriptionOptions.length === 1 && option.activationPossible) {
      void this.navController.navigateForward([prefix, ...this.subscriptionProvider.getSignUpRoute(option)], {
        relativeTo: route,
      });
    } else {
      // Travels as navigation state and not in the address, so it has to stay plain data that the
      // browser's history can hold.
      const state: SubscriptionOptionsState = { subscriptionOptions, specialType, specialPresales };
      void this.navController.navigateForward([prefix, 'subscription-options'], { relativeTo: route, state });
    }
  }

  /** Says when the general presale starts, or with `special` a membership's. Without `timeZone` the device's counts. */
  async showPresalesAlert(isoDate: IsoDate | undefined, special = false, timeZone?: string): Promise<void> {
    // Both halves of the sentence live under one translation key prefix, which this shortens.
    const text = (key: string, params: Record<string, string>) =>
      this.text(`performance.alert.presaleInFuture.${key}`, params);
    // The date needs the zone as well as the time does: 19:30 UTC on 3 May is already 4 May in
    // Kathmandu.
    const date = localDate(isoDate, { day: 'numeric', month: 'long', year: 'numeric', timeZone });
    // `venueDate` also names the zone when one is given, as in `01:15 GMT+5:45`. Using it for the
    // time alone keeps the zone from appearing twice.
    const time = venueDate(isoDate, timeZone, { hour: 'numeric', minute: 'numeric' });
    await this.alerts.show({
      subHeader: `${text(special ? 'special' : 'text', { date })} ${text('at', { time })}`,
      buttons: ['Ok'],
    });
  }

  openPlaylist(eventItem: EventItem): void {
    this.store.dispatch(EventsActions.openPlaylist({ eventItem }));
  }

  trackVideo(eventItem: EventItem): void {
    this.store.dispatch(EventTrackingActions.showVideo({ eventItem }));
  }

  selectFavourite(eventItem: EventItem): void {
    this.store.dispatch(FavouritesActions.selectFavourite({ eventItem }));
  }

  deselectFavourite(eventItem: EventItem): void {
    this.store.dispatch(FavouritesActions.deselectFavourite({ eventItem }));
  }

  /** One event with its performances. */
  fetchPerformance$(query: PerformanceQuery): Observable<EventItem> {
    // The wrapper belongs to this public method; `changeFavourite$` uses the bare `getEvent$` to
    // look just at the current state.
    return this.repeatAfterChange(this.getEvent$(query));
  }

  fetchQuotas$(performanceId: PerformanceId): Observable<{ items: Quota[] }> {
    return this.repeatAfterChange(
      this.api.getList<Quota>(`/performances/${performanceId}/quotas`, { withChannel: true }),
    );
  }

  addFavourite(eventItem: EventItem): Observable<unknown> {
    // The store is told when the change has come through, not on the tap. If the stream fails,
    // `tap` is skipped and the error goes to the subscriber.
    return this.changeFavourite$('add', eventItem).pipe(tap(() => this.selectFavourite(eventItem)));
  }

  removeFavorite(eventItem: EventItem): Observable<unknown> {
    return this.changeFavourite$('delete', eventItem).pipe(tap(() => this.deselectFavourite(eventItem)));
  }

  private getEvent$(query: PerformanceQuery): Observable<EventItem> {
    // The query fills the path and is also sent whole as parameters, so `eventId` appears in both:
    // `/events/5?eventId=5`.
    return this.api.get(`/events/${query.eventId}`, { params: query, withChannel: true });
  }

  private changeFavourite$(change: 'add' | 'delete', { id: eventId }: EventItem): Observable<unknown> {
    // Asks for the event and compares its flag with the wish. After `add`, `favorised: true` means
    // done; after `delete`, false does. A missing flag counts as false, so it confirms a deletion
    // but not an addition.
    const isDone$ = this.getEvent$({ eventId }).pipe(
      map(({ favorised = false }) => favorised === (change === 'add')),
    );
    // An answer can get lost after the back end has made the change. `unlessDone` then consults
    // `isDone$`: if the event already has the wanted state the stream emits as after a success,
    // otherwise the error is passed on.
    return this.api
      .get(`/favourites/${change}/${eventId}`, {
        type: 'performance',
        withChannel: true,
        unread: true,
        changes: true,
      })
      .pipe(unlessDone(() => isDone$));
  }

  /** The modal's code is downloaded on demand; a toast says so when that fails. */
  private async showPurchaseOptions(
    purchasableEvents: NonNullable<AdditionalEventInfo['purchasableEvents']>,
    eventId: EventId,
    route: ActivatedRoute,
  ): Promise<void> {
    // Has to come before the first `await`. Taken later, it would remember whatever page the user
    // had moved to while the code was loading.
    const isStillHere = this.rememberPage();
    try {
      const { EventPackageInfoModalComponent } =
        await import('./event-package-info-modal/event-package-info-modal.component');
      const controller = await this.modalController();
      // Downloading may take a while. A user who has gone elsewhere in the meantime gets no modal
      // on top of the new page.
      if (!isStillHere()) return;
      const modal = await controller.create({
        component: EventPackageInfoModalComponent,
        componentProps: { purchasableEvents, eventId, route },
      });
      // Awaited inside the `try`, so a failure to present also ends in the toast.
      await modal.present();
    } catch (error) {
      this.rollbar.warning('The purchase options could not be shown.', error);
      // The error stops here: it is reported and shown, but not thrown again, so
      // `notBookableEventActions` can still return its answer.
      this.store.dispatch(showToast('loading.failed'));
    }
  }

  private async isScreenReaderOn(): Promise<boolean> {
    try {
      // `return await` matters: without the `await`, a rejection would leave the method past the
      // `catch`.
      return await this.screenReader.isEnabled();
    } catch (error) {
      this.rollbar.info('The screen reader could not be asked for.', error);
      // An unanswered question counts as no screen reader, so seats can still be chosen, on the
      // plan where there is one.
      return false;
    }
  }

  /**
   * Read from the configuration at each access. The options may be missing, hence the `?.` in
   * `checkIfPerformanceIsBookableAndRoute`.
   */
  private get bookingOptions() {
    return this.saleschannelConfig().APP_CONFIG.pages.bookingOptions;
  }
}

/**
 * A full event that is over is not sold out in this sense: it neither sets an alert nor is sent to
 * its own page for being full. Declared after the class, which works because the methods run only
 * once the module has been evaluated.
 */
const isSoldOut = (eventItem: EventItem) =>
  bookingRules.isEventFull(eventItem) && !bookingRules.isEventInPast(eventItem);
