/*
 * Shows the tickets of one order, taken from the store if it holds them and fetched otherwise. The
 * order id, the ticket to start at and the wish to see the booklet come from the address and stay
 * fixed for the life of the page. The order, its tickets and the state shown in their absence are
 * signals derived from the held and the fetched order. Once the page has been entered, the
 * carousel starts and moves to its ticket. The menu gives back at most one choice, which leads to
 * the event, the venue, the calendar, the wallet or a resent confirmation.
 */
import type { HttpErrorResponse } from '@angular/common/http';
import { Component, computed, ElementRef, inject, viewChild } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import type { ViewDidEnter } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { ellipsisVertical } from 'ionicons/icons';
import { catchError, of, throwError } from 'rxjs';
import { BranchProvider } from '@app/community/branch.provider';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { answerOf } from '@app/core/overlays/answer-of';
import { injectText } from '@app/core/overlays/inject-text';
import { PopoverController } from '@app/core/overlays/popover-controller';
import { injectWhileLoading } from '@app/core/overlays/while-loading';
import { inTime } from '@app/core/platform/patience';
import { RUNTIME } from '@app/core/platform/runtime';
import type { EventId, HostId, OrderItem, Ticket } from '@app/core/records';
import { EEventProgramType, ETicketWalletType } from '@app/core/records';
import { injectOpenInTab } from '@app/core/routing/open-in-tab';
import { createRunAlone } from '@app/core/streams';
import type { ContentState } from '@app/shared/components/content-state/content-state.component';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { ImageModalComponent } from '@app/shared/media/image-modal/image-modal.component';
import { SwiperComponent } from '@app/shared/media/swiper/swiper.component';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { SafeResourcePipe } from '@app/shared/pipes/safe-resource.pipe';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { OrdersSelectors } from '@app/store/orders/orders.selectors';
import { ModalActions } from '@app/store/overlays/modal.actions';
import { showToast } from '@app/store/overlays/toast.actions';
import { OrderProvider } from '../order.provider';
import { TicketExportService } from '../ticket-export.service';
import { TicketSingleComponent } from '../ticket-single/ticket-single.component';
import { TrueTicketButtonComponent } from '../true-ticket-button/true-ticket-button.component';
import { linkedTicket } from './linked-ticket';
import type { TicketMenuChoice } from './ticket-menu.component';
import { TicketMenuComponent } from './ticket-menu.component';

/** An address may hold any number, or none. */
const NO_SUCH_ORDER = [400, 404];

/** The tickets for one performance, side by side. This is the page that people hold out at the door. */
@Component({
  selector: 'qz-ticket-details',
  imports: [
    ContentStateComponent,
    DynamicHeaderDirective,
    IonButton,
    IonContent,
    IonHeader,
    IonIcon,
    SafeHtmlPipe,
    SafeResourcePipe,
    SwiperComponent,
    TicketSingleComponent,
    ToolbarComponent,
    TranslatePipe,
    TrueTicketButtonComponent,
  ],
  templateUrl: './ticket-details.page.html',
  styleUrl: './ticket-details.page.css',
})
export class TicketDetailsPage implements ViewDidEnter {
  private readonly store = inject(Store);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly text = injectText();
  private readonly runtime = inject(RUNTIME);
  private readonly openInTab = injectOpenInTab();
  private readonly popoverController = inject(PopoverController);
  private readonly branchProvider = inject(BranchProvider);
  private readonly orderProvider = inject(OrderProvider);
  private readonly ticketExport = inject(TicketExportService);
  private readonly whileLoading = injectWhileLoading();
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  /**
   * A snapshot does not follow later changes of the address, so the fields below are read once,
   * when the page is created.
   */
  private readonly address = inject(ActivatedRoute).snapshot;
  private readonly orderItemId = Number(this.address.paramMap.get('orderItemId'));
  /**
   * A missing index gives 0, and so does text such as "x", which turns into NaN first. A number
   * that is too high is kept and left to the carousel, which stops at its last ticket.
   */
  protected readonly ticketIndex = Number(this.address.queryParamMap.get('ticketIndex')) || 0;
  private readonly showProgram = this.address.queryParamMap.get('showProgram') === 'true';

  /**
   * Undefined while no carousel is rendered, so each use has to allow for that.
   */
  private readonly carousel = viewChild<SwiperComponent<Ticket>>(SwiperComponent);
  private readonly eventProgram = viewChild<string, ElementRef<HTMLElement>>('eventProgram', {
    read: ElementRef,
  });

  private readonly isAdmin = this.store.selectSignal(AuthSelectors.isAdmin);
  private readonly userId = this.store.selectSignal(AuthSelectors.selectUserId);
  private readonly hasSession = this.store.selectSignal(AuthSelectors.selectInitialized);
  private readonly heldOrderItem = this.store.selectSignal(OrdersSelectors.selectOrderItem(this.orderItemId));
  /**
   * Asks whether there is a list, not whether it has entries: an empty list counts as held and
   * causes no fetch, while an order without the field is fetched.
   */
  private readonly holdsTickets = computed(() => !!this.heldOrderItem()?.tickets);
  /**
   * Fetches an order that no list has loaded yet, as a calendar entry may lead to any, and one that came without its
   * tickets. Null if there is none.
   */
  protected readonly fetchedOrderItem = rxResource({
    // Undefined keeps the resource idle, whereas false would count as a parameter and start a
    // request. If the store later receives the tickets, this turns undefined again, the fetched
    // value is dropped and the held order takes over.
    params: () => (this.hasSession() && !this.holdsTickets()) || undefined,
    stream: () =>
      this.orderProvider
        .fetchOrderItem$(this.orderItemId)
        .pipe(
          catchError((error: HttpErrorResponse) =>
            NO_SUCH_ORDER.includes(error.status) ? of(null) : throwError(() => error),
          ),
        ),
  });

  /**
   * The fetched order comes first, as it is fetched only when the held one lacks tickets. Until it
   * arrives, or if it is null, the held one still supplies the event. The check with hasValue is
   * needed because reading the value of a failed resource throws.
   */
  protected readonly orderItem = computed(
    () => (this.fetchedOrderItem.hasValue() ? this.fetchedOrderItem.value() : null) ?? this.heldOrderItem(),
  );
  protected readonly event = computed(() => this.orderItem()?.eventItem);
  protected readonly tickets = computed(() => this.orderItem()?.tickets ?? []);
  /** Why there are no tickets. */
  protected readonly contentState = computed((): ContentState => {
    // Asked first because a failed resource has no value and would otherwise pass for "loading". A
    // null order does count as a value, so a 404 ends as "empty".
    if (this.fetchedOrderItem.error()) return 'failed';
    return this.holdsTickets() || this.fetchedOrderItem.hasValue() ? 'empty' : 'loading';
  });
  /**
   * Undefined unless the type is Issuu and a source is given. A paper program gives undefined even
   * if it has a source.
   */
  protected readonly program = computed(() => {
    const program = this.event()?.additionalEventInfo?.program;
    return program?.type === EEventProgramType.Issuu ? program.src : undefined;
  });
  /**
   * Both must agree: the order has to allow an external wallet, and the sales channel has to be
   * set up for this type of wallet.
   */
  protected readonly isInProvidersWallet = computed(
    () =>
      this.orderItem()?.deliveryOptionExternalWalletActive &&
      this.saleschannelConfig().APP_CONFIG.externalTicketWallet?.type === ETicketWalletType.TrueTicket,
  );
  /** An iPad has no wallet. */
  protected readonly isPassbookAvailable = computed(
    () =>
      !(this.runtime.platform === 'ios' && this.runtime.isTablet) &&
      !!this.orderItem()?.deliveryOptionPhoneActive,
  );

  /**
   * One runner for the whole page, so that a second tap on the menu button finds the first still
   * at work.
   */
  private readonly runAlone = createRunAlone();

  constructor() {
    addIcons({ ellipsisVertical });
  }

  ionViewDidEnter(): void {
    const carousel = this.carousel();
    // Needed on each entry, since leaving the document ends the carousel. It must come before the
    // slide, which needs a running one. Index 0 is where a fresh carousel starts, so it needs no
    // slide.
    carousel?.init();
    if (this.ticketIndex) carousel?.slideTo(this.ticketIndex);
    if (this.showProgram) this.eventProgram()?.nativeElement.scrollIntoView({ behavior: 'smooth' });
  }

  protected async openMenu(event: Event, orderItem: OrderItem): Promise<void> {
    // Only the question runs alone. The chosen action starts after the menu has closed, and a menu
    // closed without a choice gives undefined, which matches none of the cases below.
    const choice = await this.runAlone(() => this.askForChoice(event, orderItem));
    const { id, basicEventInfo } = orderItem.eventItem;
    if (choice === 'event') this.goToEvent(id);
    if (choice === 'venue') this.openLocationInfo(basicEventInfo.hostId);
    if (choice === 'calendar') this.addToCalendar(orderItem);
    if (choice === 'wallet') this.addToPassbook(orderItem);
    if (choice === 'resend') this.resendConfirmation(orderItem);
  }

  private async askForChoice(event: Event, orderItem: OrderItem): Promise<TicketMenuChoice | undefined> {
    // The props must carry the names of the menu's inputs. The wallet flag is read once here, so
    // an open menu keeps the value it started with.
    const popover = await this.popoverController.create({
      component: TicketMenuComponent,
      componentProps: { orderItem, isPassbookAvailable: this.isPassbookAvailable() },
      htmlAttributes: { role: 'dialog', 'aria-label': this.text('button.ellipsis') },
      event,
      cssClass: 'ticket-menu',
      mode: this.saleschannelConfig().APP_CONFIG.mode?.popoverMode,
    });
    return (await answerOf<TicketMenuChoice>(popover)).data;
  }

  private goToEvent(id: EventId): void {
    this.openInTab(['performances', id]);
  }

  private openLocationInfo(id: HostId): void {
    this.openInTab(['hostdetails', id]);
  }

  private addToCalendar(orderItem: OrderItem): void {
    void this.ticketExport.openICal(orderItem);
  }

  private addToPassbook(orderItem: OrderItem): void {
    // The menu concerns the whole order, so the ticket meant is the one in the middle of the
    // carousel: at index 1 of A, B and C that is B. Without a carousel it is the first, and with
    // no tickets nothing happens.
    const ticket = this.tickets()[this.carousel()?.activeIndex ?? 0];
    if (!ticket) return;
    // A cancelled ticket stops here with a toast, except for admins.
    if (ticket.cancelled && !this.isAdmin()) {
      this.store.dispatch(showToast('ticket-details.cancelled'));
    } else {
      this.openPassbook({ orderItem, ticket });
    }
  }

  private resendConfirmation(orderItem: OrderItem): void {
    const tell = (outcome: string) => this.store.dispatch(showToast(`ticket-details.resend.${outcome}`));
    // Subscribing is what sends the request. Either outcome ends in one toast, whose key is built
    // from its name, such as ticket-details.resend.success.
    this.whileLoading(this.orderProvider.resendTickets$(orderItem)).subscribe({
      next: () => tell('success'),
      error: () => tell('error'),
    });
  }

  protected openPassbook({ orderItem, ticket }: { orderItem: OrderItem; ticket: Ticket }): void {
    void this.ticketExport.openPassbook(ticket.ticketId, orderItem);
  }

  protected async shareTicket(ticketId: Ticket['ticketId'], orderItem: OrderItem): Promise<void> {
    const { SALESCHANNEL } = this.saleschannelConfig();
    // Built from the event in the order, with the user id as it is at this moment, which is
    // undefined before the sign-in.
    const content = linkedTicket(orderItem.eventItem, SALESCHANNEL, this.userId());
    // Without the link the service tells the user that sharing has failed.
    const link = inTime(this.branchProvider.createBranchUniversalObject(content, true));
    // The link is awaited before sharing begins. A rejection turns into undefined here, so that
    // share is called in either case.
    await this.ticketExport.share(ticketId, orderItem, await link.catch(() => undefined));
  }

  protected showBarcode(componentProps: { src: string; ressourceUrl: boolean }): void {
    const options = {
      component: ImageModalComponent,
      componentProps,
      htmlAttributes: { 'aria-label': this.text('order-item.ticket-button') },
      cssClass: 'transparent',
    };
    // The modal is opened by an action and not by a controller, so this method neither waits for
    // it nor learns when it closes.
    this.store.dispatch(ModalActions.create({ options }));
  }
}
