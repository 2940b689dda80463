/*
 * Backs the page on which the date of an event is picked and booked. The page provides its own
 * BookingOptionsStore, so the chosen date lives and ends with the page instance, and the class
 * adds what belongs to the view: settings, the open or closed calendar, and the focus. Store
 * signals flow into a computed value and an effect that drops a date the event no longer has. The
 * calendar runs in a cycle: its code loads, showCalendar turns true, an effect after rendering
 * moves the focus into it, and closing hands the focus back to the date slider.
 */
import { NgTemplateOutlet } from '@angular/common';
import {
  afterNextRender,
  afterRenderEffect,
  Component,
  computed,
  effect,
  inject,
  Injector,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import type { ViewWillLeave } from '@ionic/angular';
import { IonAccordion } from '@ionic/angular/ion-accordion';
import { IonAccordionGroup } from '@ionic/angular/ion-accordion-group';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { arrowBack } from 'ionicons/icons';
import { hasSpecialPresaleStartPerf } from '@app/catalogue/booking-rules';
import { EventCalendarComponent } from '@app/catalogue/event-calendar/event-calendar.component';
import { SeatStateIconComponent } from '@app/catalogue/seat-state-icon/seat-state-icon.component';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { PackageId } from '@app/core/records';
import { SeatState } from '@app/core/records';
import { injectOpenInTab } from '@app/core/routing/open-in-tab';
import { CategoryTagComponent } from '@app/shared/components/category-tag/category-tag.component';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { DateDisplayComponent } from '@app/shared/components/date-display/date-display.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { BackgroundDirective } from '@app/shared/directives/background.directive';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { GetDefaultPriceGroupPipe } from '@app/shared/pipes/get-default-price-group.pipe';
import { GetListPriceGroupsPipe } from '@app/shared/pipes/get-list-price-groups.pipe';
import { GetNonDefaultPriceGroupsPipe } from '@app/shared/pipes/get-non-default-price-groups.pipe';
import { GetPromotionPriceGroupPipe } from '@app/shared/pipes/get-promotion-price-group.pipe';
import { MinPackagePriceGroupPipe } from '@app/shared/pipes/min-package-price-group.pipe';
import { QuotaSeatStatePipe } from '@app/shared/pipes/quota-seat-state.pipe';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { BookingButtonComponent } from '../booking-button/booking-button.component';
import { BookingOptionsBase } from '../booking-options-base';
import { BookingOptionsStore } from '../booking-options.store';
import { DateSliderComponent } from '../date-slider/date-slider.component';
import { EventSummaryComponent } from '../event-summary/event-summary.component';
import { PriceChipComponent } from '../price-chip/price-chip.component';

/** Where somebody picks the date of an event, and the way to book it. */
@Component({
  selector: 'qz-booking-options',
  imports: [
    BackgroundDirective,
    BookingButtonComponent,
    CategoryTagComponent,
    ContentStateComponent,
    DateDisplayComponent,
    DateSliderComponent,
    DynamicHeaderDirective,
    EventCalendarComponent,
    EventSummaryComponent,
    GetDefaultPriceGroupPipe,
    GetListPriceGroupsPipe,
    GetNonDefaultPriceGroupsPipe,
    GetPromotionPriceGroupPipe,
    IonAccordion,
    IonAccordionGroup,
    IonButton,
    IonContent,
    IonHeader,
    IonIcon,
    IonItem,
    IonLabel,
    IonSpinner,
    MinPackagePriceGroupPipe,
    NgTemplateOutlet,
    PriceChipComponent,
    QuotaSeatStatePipe,
    SafeHtmlPipe,
    SeatStateIconComponent,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './booking-options.page.html',
  styleUrls: ['../../shared/skeleton.css', '../option-cards.css', './booking-options.page.css'],
  providers: [BookingOptionsStore],
})
export class BookingOptionsPage extends BookingOptionsBase implements ViewWillLeave {
  private readonly injector = inject(Injector);
  private readonly openInTab = injectOpenInTab();

  /**
   * Read once, while the page is constructed, so a later change of the configuration does not
   * reach the fields below. Without a section for this page all three are undefined, which counts
   * as off.
   */
  private readonly config = inject(SALESCHANNEL_CONFIG)().APP_CONFIG.pages.bookingOptions;
  protected readonly highlightConfig = this.config?.highlights;
  protected readonly hideSeatAlert = this.config?.hideSeatAlert;
  protected readonly showRegularPriceFirst = this.config?.showRegularPriceFirst;

  /**
   * Undefined as long as the template renders no summary, hence the optional call on leaving.
   */
  private readonly eventSummary = viewChild(EventSummaryComponent);
  private readonly calendar = viewChild<EventCalendarComponent>('calendar');

  /**
   * Templates see only members of the class, so the enum value needs a field.
   */
  protected readonly FULL = SeatState.FULL;
  protected readonly showCalendar = signal(false);

  /** The regular price is shown before the sale, too: its button then says when that begins. */
  protected readonly showsRegularPrice = computed(() => {
    // A date sold only in packages rules the regular price out before anything else is asked.
    // After that one reason is enough. With presalesStart at 10:00, the last test holds at 09:59
    // and no longer at 10:00; as now is a signal, the result follows the clock. A missing start
    // parses to NaN, and that comparison is false.
    const { performance, prices, now } = this.bookingOptionsStore;
    const date = performance();
    if (!date || date.packageOnlySale) return false;
    return (
      prices().find(({ defaultPriceGroup }) => defaultPriceGroup)?.showAsBookingOption ||
      hasSpecialPresaleStartPerf(date) ||
      Date.parse(date.presalesStart ?? '') > now().valueOf()
    );
  });

  constructor() {
    super();
    addIcons({ arrowBack });

    // In place of a date that is over or cancelled, the page offers the others.
    effect(() => {
      // The store reports a date as gone only once the request is answered, so a date still
      // loading is left alone. The empty list sets performanceId to null, which turns isGone false
      // again and keeps this effect from looping.
      if (!this.bookingOptionsStore.isGone()) return;
      untracked(() => this.bookingOptionsStore.updateSelectedPerformance({ performanceIds: [] }));
    });

    // It takes the place of the button that had the focus. The user's own view follows a moment later, with new days.
    afterRenderEffect(() => {
      // Reading calendar() makes this run when the calendar appears or goes. Without one, the call
      // is skipped and the selector finds nothing.
      this.calendar()?.initialView();
      this.focus('qz-event-calendar .current [tabindex="0"]');
    });
  }

  /** A sheet lies outside the page, and would stay over the next one. */
  ionViewWillLeave(): void {
    // Ionic keeps a page alive beneath the one pushed over it, so cleaning up on destroy would
    // come too late.
    this.eventSummary()?.closeSheet();
  }

  /** The calendar waits for its code, so that a failed download is told, and the next tap tries again. */
  protected async openCalendar(): Promise<void> {
    // If the import rejects, the next line is not reached and showCalendar stays false.
    await import('@app/catalogue/event-calendar/event-calendar.component');
    this.showCalendar.set(true);
  }

  protected hideCalendar(): void {
    this.showCalendar.set(false);
    // The slider's button can take the focus only once the view has been rendered without the
    // calendar. A tap is handled outside the injection context, so the injector has to be passed
    // along.
    afterNextRender(() => this.focus('qz-date-slider button'), { injector: this.injector });
  }

  protected openPackageInfo(id: PackageId): void {
    this.openInTab(['package', id]);
  }

  /**
   * Searches inside this page's element, not the whole document, since other pages may still be in
   * the DOM. Without a match nothing happens, and preventScroll keeps the scroll position.
   */
  private focus(selector: string): void {
    this.element.nativeElement.querySelector<HTMLElement>(selector)?.focus({ preventScroll: true });
  }
}
