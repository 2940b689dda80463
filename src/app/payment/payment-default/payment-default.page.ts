/*
 * Shows a cart with its ways to pay, its terms and the button that buys, as a page of its own or
 * inside the page of a package. The cart and its ids come from the inherited `store`, and the date
 * shown is derived from it by `dateOf`. `PaymentStore` is provided by the component itself, so it
 * is created and destroyed with the page.
 */
import { CurrencyPipe, NgTemplateOutlet } from '@angular/common';
import type { TemplateRef } from '@angular/core';
import { booleanAttribute, Component, computed, inject, input, signal, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe } from '@ngx-translate/core';
import { CartComponent } from '@app/checkout/cart/cart.component';
import { SpecialCodeComponent } from '@app/checkout/special-code/special-code.component';
import { SystemBrowserPort } from '@app/core/platform/system-browser.port';
import type { PackageId, PaymentInfo } from '@app/core/records';
import { CartType, hidesDates } from '@app/core/records';
import { RouterService } from '@app/core/routing/router.service';
import { LotteryCountdownComponent } from '@app/lottery/lottery-countdown/lottery-countdown.component';
import { BackButtonComponent } from '@app/shared/components/back-button/back-button.component';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { DateDisplayComponent } from '@app/shared/components/date-display/date-display.component';
import { FooterComponent } from '@app/shared/components/footer/footer.component';
import { TitleComponent } from '@app/shared/components/title/title.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { ContributionSelectionComponent } from '../contribution-selection/contribution-selection.component';
import { PaymentAgbComponent } from '../payment-agb/payment-agb.component';
import { PaymentPageBase } from '../payment-page-base';
import { PaymentSelectionComponent } from '../payment-selection/payment-selection.component';
import { PaymentStore } from '../payment.store';
import { PaypalButtonComponent } from '../paypal-button/paypal-button.component';

/** The last page before an order: what is bought, how it is paid, and on which terms. */
@Component({
  selector: 'qz-page-payment',
  imports: [
    BackButtonComponent,
    CartComponent,
    ContentStateComponent,
    ContributionSelectionComponent,
    CurrencyPipe,
    DateDisplayComponent,
    DynamicHeaderDirective,
    FooterComponent,
    IonButton,
    IonContent,
    IonHeader,
    LotteryCountdownComponent,
    NgTemplateOutlet,
    PaymentAgbComponent,
    PaymentSelectionComponent,
    PaypalButtonComponent,
    SafeHtmlPipe,
    SpecialCodeComponent,
    TitleComponent,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './payment-default.page.html',
  styleUrl: './payment-default.page.css',
  providers: [PaymentStore],
})
export class PaymentDefaultPage extends PaymentPageBase {
  private readonly navController = inject(NavController);
  private readonly systemBrowser = inject(SystemBrowserPort);

  /** Inside the page where a package is put together, which has a header and a footer of its own. */
  readonly embedded = input(false, { transform: booleanAttribute });
  readonly packageId = input<PackageId>();
  /** The button that buys, with the sum above it. A package's page around this one shows it at its own end. */
  readonly bar = viewChild.required<TemplateRef<unknown>>('bar');

  protected readonly payPalButtonHeight = 44;
  /**
   * Read once, while the page is being created, and kept: later navigations change the previous
   * address, but not which page this one was opened from. '/cart/12/345' gives true, and no
   * previous address gives false.
   */
  private readonly previousPageWasCartConfiguration =
    inject(RouterService).previousUrl?.startsWith('/cart') ?? false;
  /**
   * Starts at false, so a page just opened does not count the terms as accepted.
   */
  protected readonly termsAccepted = signal(false);

  protected readonly date = computed(() => dateOf(this.store.paymentInfo()));

  protected openLink(link: string): void {
    void this.systemBrowser.open(link);
  }

  /** Opens the cart's page, and tells it how to animate the way back. */
  protected openCartConfigurationPage(): void {
    const page = ['/cart', this.store.eventId(), this.store.performanceId()];
    // The state carries the direction for the way back, which is the opposite of the way there. A
    // quota that is not set leaves no parameter in the address, as the router drops undefined
    // values.
    const options = (animationDirection: 'forward' | 'back') => ({
      state: { fromPayment: true, animationDirection },
      queryParams: { quotaId: this.store.quotaId() },
    });
    // Whoever came from the cart's page is led back to it, and returns here with 'forward'. Anyone
    // else goes forward to it, and returns with 'back'.
    void (this.previousPageWasCartConfiguration
      ? this.navController.navigateBack(page, options('forward'))
      : this.navController.navigateForward(page, options('back')));
  }
}

/** When the tickets are for. */
function dateOf({ eventInfo, reservation }: Partial<PaymentInfo> = {}) {
  // Before there is a cart the argument is undefined and defaults to an empty object, so each step
  // below gives undefined and no date is shown.
  const event = eventInfo?.basicEventInfo;
  const date = eventInfo?.selectedPerformance?.date;
  // Needs a cart of the type `MULTI_ITEM` and an event that does not hide its dates; with any
  // other cart the result is undefined, even if a date is known.
  const isShown = reservation?.bookingType === CartType.MULTI_ITEM && !hidesDates(event);
  // The time zone goes along with the date, so that it can be shown in the zone of the event and
  // not in that of the device.
  return isShown && date ? { date, timeZoneId: event?.timeZoneId } : undefined;
}
