/*
 * Lays out the booking choices for one date with accordions, price pipes and a lottery header, and
 * adds little of its own to BookingOptionsBase, from which it inherits the app store. The
 * component itself provides BookingOptionsStore, so an instance of the page has its own store,
 * which goes when the page is destroyed. Two settings of the sales channel are read while the
 * fields are set up. The two handlers lead away from the page, one through a router action and the
 * other by opening an info page.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, inject } from '@angular/core';
import { IonAccordion } from '@ionic/angular/ion-accordion';
import { IonAccordionGroup } from '@ionic/angular/ion-accordion-group';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { TranslatePipe } from '@ngx-translate/core';
import { injectOpenInfoPage } from '@app/content/generic-info/open-info-page';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { EventId, PerformanceId } from '@app/core/records';
import { LotteryDateHeaderComponent } from '@app/lottery/lottery-date-header/lottery-date-header.component';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { GetListPriceGroupsPipe } from '@app/shared/pipes/get-list-price-groups.pipe';
import { GetNonDefaultPriceGroupsPipe } from '@app/shared/pipes/get-non-default-price-groups.pipe';
import { GetPromotionPriceGroupPipe } from '@app/shared/pipes/get-promotion-price-group.pipe';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { RouterActions } from '@app/store/overlays/router.actions';
import { BookingButtonComponent } from '../booking-button/booking-button.component';
import { BookingOptionsBase } from '../booking-options-base';
import { BookingOptionsStore } from '../booking-options.store';
import { PriceRangePipe } from '../price-range.pipe';

/** Explains the lottery. */
const INFO_PAGE_ID = 1310;

/** The ways to book one date. */
@Component({
  selector: 'qz-booking-options',
  imports: [
    BookingButtonComponent,
    ContentStateComponent,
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
    LotteryDateHeaderComponent,
    NgTemplateOutlet,
    PriceRangePipe,
    SafeHtmlPipe,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './booking-options-glimmer.page.html',
  styleUrls: ['../option-cards.css', './booking-options-glimmer.page.css'],
  providers: [BookingOptionsStore],
})
export class BookingOptionsGlimmerPage extends BookingOptionsBase {
  private readonly openInfoPage = injectOpenInfoPage();
  /**
   * Read once while the page is created, so the two fields below keep their values for as long as
   * it lives. The section can be absent, hence the `?.` in both.
   */
  private readonly config = inject(SALESCHANNEL_CONFIG)().APP_CONFIG.pages.bookingOptions;
  /**
   * A missing section, a missing id and an id of 0 all give false.
   */
  protected readonly hasInfoPage = !!this.config?.queryItemIdForInfoPage;
  protected readonly hideSeatAlert = this.config?.hideSeatAlert;

  /**
   * Event 5 and date '7' give the commands ['performances', 5, '7'], which together form the path.
   */
  protected goToEvent(eventId: EventId, performanceId: PerformanceId): void {
    this.appStore.dispatch(RouterActions.navigate(['performances', eventId, performanceId]));
  }

  protected openTicketInfo(): void {
    void this.openInfoPage(INFO_PAGE_ID);
  }
}
