import { CurrencyPipe, UpperCasePipe } from '@angular/common';
import { Component, computed, inject, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import {
  alertCircleOutline,
  arrowForward,
  busOutline,
  calendarOutline,
  homeOutline,
  navigateOutline,
  phonePortraitOutline,
  printOutline,
  shareOutline,
  walletOutline,
} from 'ionicons/icons';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { MapNavigatorService } from '@app/core/device/map-navigator.service';
import type { OrderItem, Ticket } from '@app/core/records';
import { ETicketWalletType, mailLink, phoneLink, toPlainText } from '@app/core/records';
import { injectOpenInTab } from '@app/core/routing/open-in-tab';
import { DateDisplayComponent } from '@app/shared/components/date-display/date-display.component';
import { ImageComponent } from '@app/shared/media/image/image.component';
import { CapitalizePipe } from '@app/shared/pipes/capitalize.pipe';
import { injectKnownKey } from '@app/shared/pipes/known.pipe';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { SafeResourcePipe } from '@app/shared/pipes/safe-resource.pipe';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { bookedDate } from '../booked-date';
import { TicketExportService } from '../ticket-export.service';
import { ticketColumns } from './ticket-columns';

/** A ticket as it is shown at the door. Everything on it comes with the order, so it needs no network. */
@Component({
  selector: 'qz-ticket-single',
  imports: [
    CapitalizePipe,
    CurrencyPipe,
    DateDisplayComponent,
    ImageComponent,
    IonButton,
    IonIcon,
    SafeHtmlPipe,
    SafeResourcePipe,
    TranslatePipe,
    UpperCasePipe,
  ],
  templateUrl: './ticket-single.component.html',
  styleUrls: ['../../shared/card-button.css', './ticket-single.component.css'],
})
export class TicketSingleComponent {
  private readonly appConfig = inject(SALESCHANNEL_CONFIG)().APP_CONFIG;
  private readonly openInTab = injectOpenInTab();
  private readonly ticketExport = inject(TicketExportService);
  private readonly mapNavigator = inject(MapNavigatorService);
  private readonly known = injectKnownKey();

  readonly orderItem = input.required<OrderItem>();
  readonly ticket = input.required<Ticket>();
  /** Counted from 0. */
  readonly ticketIndex = input.required<number>();
  readonly isPassbookAvailable = input(false);

  readonly qzOpenPassbook = output<{ orderItem: OrderItem; ticket: Ticket }>();
  readonly qzShare = output<Ticket['ticketId']>();
  readonly qzShowBarcode = output<{ src: string; ressourceUrl: boolean }>();

  private readonly isAdmin = inject(Store).selectSignal(AuthSelectors.isAdmin);
  protected readonly event = computed(() => this.orderItem().eventItem.basicEventInfo);
  protected readonly plainName = computed(() => toPlainText(this.event().name));
  protected readonly date = computed(() => bookedDate(this.orderItem().eventItem));
  protected readonly isInProvidersWallet =
    this.appConfig.externalTicketWallet?.type === ETicketWalletType.TrueTicket;
  protected readonly isOnlyOnPhone = computed(() => {
    const order = this.orderItem();
    return (
      order.deliveryOptionPhoneActive &&
      !order.deliveryOptionPrintActive &&
      !order.deliveryOptionBoxOfficeActive
    );
  });
  /** A cancelled ticket is of use to nobody but those who look into what went wrong. */
  protected readonly hasWalletButton = computed(
    () =>
      this.isPassbookAvailable() &&
      !this.orderItem().deliveryOptionExternalWalletActive &&
      (!this.ticket().cancelled || this.isAdmin()),
  );
  protected readonly place = computed(() => {
    const { sectionName, row, rowTicketLabelType, seat } = this.ticket();
    return [
      { caption: 'ticket-item.section', value: sectionName },
      { caption: this.known(`ticketcontainer.${rowTicketLabelType}`, 'ticket-item.row'), value: row },
      { caption: 'ticket-item.seat', value: seat },
    ].filter(({ value }) => value || value === 0);
  });
  protected readonly columns = computed(() =>
    ticketColumns(this.orderItem(), this.ticket(), this.appConfig.pages.ticketPage?.columnsToDisplay ?? []),
  );
  protected readonly mailLink = mailLink;
  protected readonly phoneLink = phoneLink;

  constructor() {
    addIcons({
      alertCircleOutline,
      arrowForward,
      busOutline,
      calendarOutline,
      homeOutline,
      navigateOutline,
      phonePortraitOutline,
      printOutline,
      shareOutline,
      walletOutline,
    });
  }

  protected goToEvent(): void {
    this.openInTab(['performances', this.orderItem().eventItem.id]);
  }

  protected addToCalendar(): void {
    void this.ticketExport.openICal(this.orderItem());
  }

  protected toMap(address: string): void {
    void this.mapNavigator.openMap(address);
  }

  protected openBarcode(): void {
    const { cancelled, barcodeBase64 } = this.ticket();
    if (barcodeBase64 && !cancelled) this.qzShowBarcode.emit({ src: barcodeBase64, ressourceUrl: true });
  }
}
