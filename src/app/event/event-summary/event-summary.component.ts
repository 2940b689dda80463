import { Component, computed, inject, signal, viewChildren } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonModal } from '@ionic/angular/ion-modal';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { FavouriteButtonComponent } from '@app/catalogue/favourite-button/favourite-button.component';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { EventItem } from '@app/core/records';
import { PerformanceComponents } from '@app/core/records';
import { injectStillHere } from '@app/core/routing/still-here';
import { DateDisplayComponent } from '@app/shared/components/date-display/date-display.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { atDate } from '@app/store/event-items/events-at-dates';
import { EventTrackingActions } from '@app/store/tracking/event-tracking.actions';
import { BookingOptionsStore } from '../booking-options.store';
import { EventCastModalComponent } from '../event-cast-modal/event-cast-modal.component';
import { EventPage } from '../event/event.page';

/** What is being booked. More about the event, and about the chosen date, opens in a sheet over the page. */
@Component({
  selector: 'qz-event-summary',
  imports: [
    DateDisplayComponent,
    EventCastModalComponent,
    EventPage,
    FavouriteButtonComponent,
    IonButton,
    IonContent,
    IonHeader,
    IonModal,
    SafeHtmlPipe,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './event-summary.component.html',
  styleUrls: ['./event-summary.component.css'],
})
export class EventSummaryComponent {
  private readonly store = inject(Store);
  private readonly rememberPage = injectStillHere();
  protected readonly bookingOptionsStore = inject(BookingOptionsStore);
  protected readonly hasWishlist = inject(SALESCHANNEL_CONFIG)().APP_CONFIG.wishlist;

  protected readonly eventItem = computed(() => {
    const { eventItem, performanceId } = this.bookingOptionsStore;
    const event = eventItem();
    return event && atDate(event, performanceId());
  });
  /** As long as no date is chosen, the event is shown at the first one of the chosen day, or of all. */
  protected readonly shownDate = computed(() => {
    const { performanceId, multiplePerformances } = this.bookingOptionsStore;
    const { id } = multiplePerformances()[0] ?? this.eventItem()?.selectedPerformance ?? {};
    return performanceId() ?? id ?? null;
  });
  private readonly sheets = viewChildren(IonModal);
  protected readonly openSheet = signal<'event' | 'performance' | undefined>(undefined);

  protected readonly comment = computed(() => {
    const { eventItem, performance } = this.bookingOptionsStore;
    const { hiddenComponents } = eventItem()?.basicEventInfo ?? {};
    return hiddenComponents?.includes(PerformanceComponents.PERFORMANCE_COMMENT)
      ? undefined
      : performance()?.performanceComment;
  });

  protected showEvent(): Promise<void> {
    return this.open('event', import('../event/event.page'));
  }

  protected showPerformance(): Promise<void> {
    return this.open('performance', import('../event-cast-modal/event-cast-modal.component'));
  }

  /** Closes the sheet directly, as Ionic no longer updates the bindings of a page that it leaves. */
  closeSheet(): void {
    for (const sheet of this.sheets()) void sheet.dismiss();
  }

  protected viewEventDetails(eventItem: EventItem): void {
    const performanceId = this.bookingOptionsStore.performanceId() ?? undefined;
    this.store.dispatch(EventTrackingActions.viewEventDetails({ eventItem, performanceId }));
  }

  protected viewPerformanceDetails(eventItem: EventItem): void {
    const performanceId = this.bookingOptionsStore.performanceId() ?? undefined;
    this.store.dispatch(EventTrackingActions.viewPerformanceDetails({ eventItem, performanceId }));
  }

  /**
   * The sheet waits for its code, so that a failed download is told, and the next tap tries again. It stays closed if
   * the user has left the page meanwhile.
   */
  private async open(sheet: 'event' | 'performance', code: Promise<unknown>): Promise<void> {
    const isStillHere = this.rememberPage();
    await code;
    if (isStillHere()) this.openSheet.set(sheet);
  }
}
