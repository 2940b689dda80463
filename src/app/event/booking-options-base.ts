import { computed, Directive, ElementRef, inject } from '@angular/core';
import type { AccordionGroupCustomEvent } from '@ionic/angular';
import { Store } from '@ngrx/store';
import { currentEntry } from '@app/catalogue/booking-rules';
import { STATUS_GROUPS } from '@app/core/records';
import { ViewportService } from '@app/shared/directives/viewport.service';
import { isPreOrderAvailable } from '@app/shared/pipes/pre-order-available.pipe';
import { PerformanceAlertsActions } from '@app/store/performance-alert/performance-alerts.actions';
import { BookingOptionsStore } from './booking-options.store';

const LOTTERY_TEXTS = {
  new: 'performance.lottery.active',
  'payment-needed': 'performance.lottery.waiting',
  completed: 'performance.lottery.completed',
  failed: 'performance.lottery.error',
};

const SCROLLING_MS = 400;

/** What stays free above and below an opened card, in pixels. */
const ROOM = 80;

/** The ways to book a date, a card each. The editions' pages differ in their view; each provides its own store. */
@Directive()
export abstract class BookingOptionsBase {
  protected readonly appStore = inject(Store);
  private readonly viewport = inject(ViewportService);
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);
  protected readonly bookingOptionsStore = inject(BookingOptionsStore);

  /** Where the way back leads when there is no page to go back to. */
  protected readonly defaultHref = computed(() => {
    const { eventId, performanceId } = this.bookingOptionsStore;
    return ['app/home/performances', eventId(), performanceId()].filter(Boolean).join('/');
  });

  private readonly preOrder = computed(() => {
    const { performance, now } = this.bookingOptionsStore;
    // A lottery may close while the page is open.
    now();
    return currentEntry(performance());
  });
  protected readonly showsLottery = computed(() => {
    const { performance, now } = this.bookingOptionsStore;
    return !!this.preOrder() || isPreOrderAvailable(performance(), now());
  });
  /** How the user's entry in the lottery stands, if there is one. */
  protected readonly lotteryStatus = computed(() => {
    const preOrder = this.preOrder();
    if (!preOrder) return undefined;
    const group = STATUS_GROUPS[preOrder.status];
    return { text: LOTTERY_TEXTS[group], class: `status-${group}` };
  });

  protected readonly lotteryButton = computed(
    () => `booking-options.${this.preOrder() ? 'show-lottery-info' : 'enter-lottery-button'}`,
  );

  protected togglePerformanceAlerts(tagLabel = ''): void {
    const eventId = this.bookingOptionsStore.eventId();
    const performanceId = this.bookingOptionsStore.performanceId();
    if (!eventId || !performanceId) return;
    this.appStore.dispatch(
      PerformanceAlertsActions.togglePerformanceAlert({ eventId, performanceId, tagLabel }),
    );
  }

  /** Scrolls an opened card into view. A card has the id that the group reports. */
  protected async onAccordionChange({ detail }: AccordionGroupCustomEvent<string>): Promise<void> {
    if (!detail.value) return;
    const content = this.element.nativeElement.querySelector('ion-content');
    const card = content?.querySelector(`#${CSS.escape(detail.value)}`);
    // While the card unfolds, only its body is as high as it will be.
    const body = card?.querySelector('[slot=content]');
    if (!content || !card || !body) return;
    await hasHeight(body);

    const scroller = await content.getScrollElement();
    const observer = this.viewport.isElementFullyInView({
      element: body,
      root: scroller,
      callback: (isFullyInView) => {
        observer.disconnect();
        if (isFullyInView) return;
        const view = scroller.getBoundingClientRect();
        // A card that is higher than the screen begins at its upper edge.
        const distance = Math.min(
          body.getBoundingClientRect().bottom - (view.bottom - ROOM),
          card.getBoundingClientRect().top - (view.top + ROOM),
        );
        if (distance > 0) void content.scrollToPoint(0, scroller.scrollTop + distance, SCROLLING_MS);
      },
    });
  }
}

/** Ionic takes its time to begin to unfold a card, the more so on a slow phone. */
function hasHeight(element: Element): Promise<void> {
  return new Promise((resolve) => {
    const observer = new ResizeObserver(() => {
      if (!element.clientHeight) return;
      observer.disconnect();
      resolve();
    });
    observer.observe(element);
  });
}
