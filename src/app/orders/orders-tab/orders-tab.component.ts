/*
 * Draws one of the two order lists from the store and requests its pages. The archive input picks
 * a set of selector and actions, and the list, the requests and the failure state follow that
 * choice. What is shown instead of cards is worked out in lack from the session, the fetching
 * flag, the last answer and the wallet setting. Loading more and pulling to refresh both dispatch
 * through ask and wait for an answer, the first to move the focus, the second to release the
 * refresher.
 */
import {
  afterNextRender,
  booleanAttribute,
  Component,
  computed,
  ElementRef,
  inject,
  Injector,
  input,
  signal,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { RefresherCustomEvent } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { NavController } from '@ionic/angular/nav-controller';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { filter, map } from 'rxjs';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { OrderItem } from '@app/core/records';
import { ETicketWalletType } from '@app/core/records';
import { injectClock } from '@app/core/streams/clock';
import type { ContentState } from '@app/shared/components/content-state/content-state.component';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { InvitationCardComponent } from '@app/shared/components/invitation-card/invitation-card.component';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { injectAsk } from '@app/store/inject-ask';
import { injectSelect } from '@app/store/inject-select';
import { endOf } from '@app/store/orders/order-times';
import { FIRST_PAGE, OrdersActions } from '@app/store/orders/orders.actions';
import { OrdersSelectors } from '@app/store/orders/orders.selectors';
import { ContentOrderItemComponent } from '../content-order-item/content-order-item.component';
import { TrueTicketButtonComponent } from '../true-ticket-button/true-ticket-button.component';

/**
 * Both sets must keep the same keys, since the component reaches them only through source and does
 * not branch on the list again for its requests.
 */
const CURRENT = {
  select: OrdersSelectors.selectCurrent,
  fetch: OrdersActions.fetchCurrent,
  success: OrdersActions.fetchCurrentSuccess,
  error: OrdersActions.fetchCurrentError,
};
const ARCHIVE = {
  select: OrdersSelectors.selectArchive,
  fetch: OrdersActions.fetchArchive,
  success: OrdersActions.fetchArchiveSuccess,
  error: OrdersActions.fetchArchiveError,
};

/** The back end answers for both lists alike. */
const ANSWERS = [CURRENT.success, CURRENT.error, ARCHIVE.success, ARCHIVE.error];

/** One of the two lists of booked performances: those to come, or those of the past. */
@Component({
  selector: 'qz-orders-tab',
  imports: [
    ContentOrderItemComponent,
    ContentStateComponent,
    InvitationCardComponent,
    IonButton,
    IonContent,
    IonRefresher,
    IonRefresherContent,
    IonSpinner,
    SafeHtmlPipe,
    TranslatePipe,
    TrueTicketButtonComponent,
  ],
  templateUrl: './orders-tab.component.html',
  styleUrl: './orders-tab.component.css',
})
export class OrdersTabComponent {
  private readonly store = inject(Store);
  private readonly select = injectSelect();
  private readonly ask = injectAsk();
  private readonly navController = inject(NavController);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly clock = injectClock();
  private readonly injector = inject(Injector);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  readonly archive = input(false, { transform: booleanAttribute });

  private readonly source = computed(() => (this.archive() ? ARCHIVE : CURRENT));
  /**
   * Passed as a function because the input still has its default while the fields are set up.
   * Reading the source directly here would tie the tab to the current list for good.
   */
  protected readonly list = this.select(() => this.source().select);
  /**
   * Without a network an evening that is over stays among those to come. It must not lie above the ticket that is needed
   * at the door.
   */
  protected readonly orders = computed(() => {
    const { orderList } = this.list();
    const now = this.clock().toMillis();
    const isOver = (orderItem: OrderItem) => Number(endOf(orderItem) < now);
    // Sorts a copy, as sort works in place and the array belongs to the store. The keys are 0 for
    // to come and 1 for over, and the sort is stable: over A, coming B, coming C becomes B, C, A.
    // The clock is a signal, so an evening sinks while the page is open.
    return this.archive() ? orderList : [...orderList].sort((a, b) => isOver(a) - isOver(b));
  });
  protected readonly refreshing = signal(false);

  /**
   * Holds the outcome of the last answer for this tab's list; a later success clears a failure.
   * The types given to ofType are fixed at the start, so the filter compares with the source as
   * each action arrives.
   */
  private readonly hasFailed = toSignal(
    inject(Actions).pipe(
      ofType(...ANSWERS),
      filter(({ type }) => type === this.source().success.type || type === this.source().error.type),
      map(({ type }) => type === this.source().error.type),
    ),
    { initialValue: false },
  );
  private readonly hasSession = this.store.selectSignal(AuthSelectors.selectInitialized);

  private readonly walletType = computed(
    () => this.saleschannelConfig().APP_CONFIG.externalTicketWallet?.type,
  );
  protected readonly hasTrueTicketWallet = computed(() => this.walletType() === ETicketWalletType.TrueTicket);

  /** Why there are no orders to show. An edition whose tickets lie in a wallet never calls its list empty. */
  protected readonly lack = computed((): ContentState | undefined => {
    // Loading is tested before failure, because the old failure remains set while a retry runs. A
    // pull to refresh is left out, since the refresher shows its own progress and the content
    // should stay.
    if (!this.hasSession() || (this.list().fetching && !this.refreshing())) return 'loading';
    if (this.hasFailed()) return 'failed';
    return this.walletType() ? undefined : 'empty';
  });

  /** The button disappears with the focus. The first new card gets it, or else the button that comes back. */
  protected async loadMore(): Promise<void> {
    // Taken before the request, while the old cards are there to be told from the new ones.
    const known = new Set(this.findButtons());
    const { fetch, success, error } = this.source();
    const answer = await this.ask(fetch(), [success, error]);
    if (!answer) return;
    const focusNew = () => {
      // The focus falls back to the body when the focused button is removed. If it is anywhere
      // else, the user has moved on and it must not be taken away.
      if (document.activeElement !== document.body) return;
      const found = this.findButtons().find((button) => !known.has(button));
      // An ion-button keeps its native button in the shadow root. The button on a card has none
      // and is focused itself.
      const button = found?.shadowRoot?.querySelector('button') ?? found;
      button?.focus({ preventScroll: true });
      // Under a finger the list stays where it is.
      if (button?.matches(':focus-visible')) button.scrollIntoView({ block: 'nearest' });
    };
    // Ionic draws the new cards in the next frame.
    const whenDrawn = () => requestAnimationFrame(() => setTimeout(focusNew));
    // After the await there is no injection context left, so the injector is handed over. The
    // focus then waits for Angular's render, the next frame and a timeout.
    afterNextRender(whenDrawn, { injector: this.injector });
  }

  protected fetchFirstPage(): void {
    // Naming the first page starts the paging over; a fetch without arguments goes on from where
    // the list stands.
    this.store.dispatch(this.source().fetch(FIRST_PAGE));
  }

  /** The first answer for either list ends the refresh. */
  protected async doRefresh({ target }: RefresherCustomEvent): Promise<void> {
    // Set before the request goes out, or lack would switch to loading as soon as the list is
    // fetching.
    this.refreshing.set(true);
    await this.ask(this.source().fetch(FIRST_PAGE), ANSWERS);
    // Reached also when no answer comes in time, so the refresher does not hang.
    this.refreshing.set(false);
    await target.complete();
  }

  protected toEvents(): void {
    void this.navController.navigateForward(['/app', 'home']);
  }

  private findButtons(): HTMLElement[] {
    return [...this.element.nativeElement.querySelectorAll<HTMLElement>('.orders button, .more ion-button')];
  }
}
