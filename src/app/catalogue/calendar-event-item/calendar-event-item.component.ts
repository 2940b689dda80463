/*
 * Shows one event at one date and lets the customer pick it or switch an alert for it. What the
 * template needs is derived in computed signals from the inputs, the store and the sales channel's
 * config, so it follows any of them without manual updates. Two taps lead out of the card: one on
 * the card emits the event or explains why it can't be chosen again, and one on the alert row
 * dispatches a toggle. The second has to stop its click, because the host listens for clicks on
 * the whole card.
 */
import { booleanAttribute, Component, computed, inject, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSkeletonText } from '@ionic/angular/ion-skeleton-text';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { heart, notificationsOffOutline, notificationsOutline, people } from 'ionicons/icons';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { EventItem, PerformanceId } from '@app/core/records';
import { largePicture, PerformanceAlertType, SeatState } from '@app/core/records';
import { SubscriptionProvider } from '@app/memberships/subscription.provider';
import { DateDisplayComponent } from '@app/shared/components/date-display/date-display.component';
import { ImageComponent } from '@app/shared/media/image/image.component';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { showToast } from '@app/store/overlays/toast.actions';
import { PerformanceAlertSelectors } from '@app/store/performance-alert/performance-alert.selectors';
import { PerformanceAlertsActions } from '@app/store/performance-alert/performance-alerts.actions';
import { SubscriptionsSelectors } from '@app/store/subscriptions/subscriptions.selectors';
import { isEventInPast, seatStateOf } from '../booking-rules';
import { attendanceCounts } from '../event-items/event-chips';
import { EventTagsComponent } from '../event-items/event-tags/event-tags.component';
import { FavouriteButtonComponent } from '../favourite-button/favourite-button.component';
import { SeatStateIconComponent } from '../seat-state-icon/seat-state-icon.component';

/** The compact card of an event at one of its dates. */
@Component({
  selector: 'qz-calendar-event-item',
  imports: [
    DateDisplayComponent,
    EventTagsComponent,
    FavouriteButtonComponent,
    ImageComponent,
    IonIcon,
    IonSkeletonText,
    SafeHtmlPipe,
    SeatStateIconComponent,
    TranslatePipe,
  ],
  templateUrl: './calendar-event-item.component.html',
  styleUrls: ['../../shared/card-button.css', './calendar-event-item.component.css'],
  host: { '(click)': 'selectEvent()' },
})
export class CalendarEventItemComponent {
  private readonly store = inject(Store);
  private readonly subscriptionProvider = inject(SubscriptionProvider);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);

  /** Missing while the list is still loading. */
  readonly eventItem = input<EventItem>();
  /** Shows the date of this performance in place of the selected one. */
  readonly selectedPerformanceId = input<PerformanceId>();
  /**
   * With booleanAttribute the bare attribute in a template counts as true, and so does the string
   * "true".
   */
  readonly showDates = input(true, { transform: booleanAttribute });
  readonly showPromotionTags = input(true, { transform: booleanAttribute });
  readonly showPerformanceAlerts = input(false, { transform: booleanAttribute });

  /**
   * Emits the same object that came in as eventItem, and nothing for an event that was already
   * chosen.
   */
  readonly qzSelect = output<EventItem>();

  private readonly authenticated = this.store.selectSignal(AuthSelectors.authenticated);
  private readonly mySubscriptions = this.store.selectSignal(SubscriptionsSelectors.selectMySubscriptions);

  /**
   * Read inside a computed, so a config that is replaced later reaches everything derived from it.
   */
  protected readonly edition = computed(() => this.saleschannelConfig().APP_CONFIG);
  private readonly look = computed(() => this.edition().components.calendarEventItem);
  protected readonly dateFormat = computed(() => this.look()?.dateFormat ?? 'EEE, ff');
  /**
   * False only when the mode is 'event' and the page wants promotion tags. A page that turns the
   * tags off gets the promotions of the date even in that mode.
   */
  protected readonly showsPerformancePromotions = computed(
    () => this.look()?.tagDisplayMode !== 'event' || !this.showPromotionTags(),
  );

  protected readonly picture = computed(() => largePicture(this.eventItem()?.basicEventInfo));

  /**
   * Undefined when the date is full but a lottery still has seats, which keeps such a card from
   * being dimmed below.
   */
  protected readonly seatState = computed(() => seatStateOf(this.eventItem()?.selectedPerformance));
  protected readonly isDimmed = computed(
    () => this.eventItem()?.alreadyChosen || this.seatState() === SeatState.FULL,
  );

  /**
   * Every state other than PAST reads as sold out, including an event that has not loaded yet.
   */
  protected readonly whyNoDate = computed(() => {
    const eventItem = this.eventItem();
    const isOver = eventItem && isEventInPast(eventItem);
    return `performance.not-bookable.${isOver ? 'event-past' : 'event-sold-out'}`;
  });

  protected readonly date = computed(() => {
    const { selectedPerformance, relevantPerformances } = this.eventItem() ?? {};
    const id = this.selectedPerformanceId();
    // A requested id that is not found gives no date at all. Falling back to the selected one
    // would show a date the page did not ask for.
    const performance = id ? relevantPerformances?.find((other) => other.id === id) : selectedPerformance;
    return performance?.date;
  });

  /**
   * These names must be among the icons registered in the constructor, or ion-icon has nothing to
   * draw for them.
   */
  protected readonly attendanceIcons = { attending: 'people', interested: 'heart' };
  protected readonly attendance = computed(() =>
    attendanceCounts(this.eventItem()?.additionalEventInfo, this.edition()),
  );

  /**
   * Undefined means that the row has nothing to show: no event yet, alerts not wanted, signed out,
   * or no alert in the store. These checks come first, so the store is not asked for alerts until
   * they pass.
   */
  protected readonly performanceAlert = computed(() => {
    const eventItem = this.eventItem();
    if (!eventItem || !this.showPerformanceAlerts() || !this.authenticated()) return undefined;

    // The selector depends on the event's id, so it is made in here and not once as a field.
    // Reading the signal at once ties this computed to the store, and a toggled alert updates the
    // row. Only the first alert of the event is used.
    const selectAlerts = PerformanceAlertSelectors.selectPerformanceAlertsForEvent(eventItem.id);
    const alert = this.store.selectSignal(selectAlerts)()?.[0];
    if (!alert) return undefined;

    const alertCount = alert.performanceIds?.length ?? 0;
    // An alert for any date reads 'all', whatever its count. Otherwise one id gives 'singular',
    // while 0 or 2 give 'plural'.
    const scope = alert.anyPerformance ? 'all' : alertCount === 1 ? 'singular' : 'plural';
    return {
      alertCount,
      label: `performance.performance-alerts.${scope}.alert-dates-active`,
      // An alert for a members' promotion counts only while the user is a member.
      isEditable:
        alert.alertType !== PerformanceAlertType.PromoAvailable ||
        this.subscriptionProvider.checkIfUserHasPromotionAlertSubscription(
          eventItem.selectedPerformance ?? {},
          this.mySubscriptions(),
        ),
    };
  });

  constructor() {
    // ion-icon looks its pictures up by name, so they have to be registered before the template is
    // rendered.
    addIcons({ heart, notificationsOffOutline, notificationsOutline, people });
  }

  /**
   * Runs for every click that bubbles up to the host, from whichever element inside the card.
   * While the event is loading it does nothing.
   */
  selectEvent(): void {
    const eventItem = this.eventItem();
    // Checked before emitting, so a parent never receives an event that is marked as chosen; the
    // customer gets a toast as the reason.
    if (eventItem?.alreadyChosen) {
      const message = 'package.select-events.alert.alreadyinres.title';
      this.store.dispatch(showToast(message));
    } else if (eventItem) {
      this.qzSelect.emit(eventItem);
    }
  }

  protected togglePerformanceAlerts(tap: Event): void {
    // Has to come before the early return below. Otherwise a tap on the row would reach the host
    // and select the event too, even when there is nothing to toggle.
    tap.stopPropagation();
    const { id: eventId, selectedPerformance } = this.eventItem() ?? {};
    // The action needs both ids, so a card without a selected date dispatches nothing.
    if (!eventId || !selectedPerformance) return;
    this.store.dispatch(
      PerformanceAlertsActions.togglePerformanceAlert({ eventId, performanceId: selectedPerformance.id }),
    );
  }
}
