import { Component, computed, effect, inject, signal, untracked } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe } from '@ngx-translate/core';
import type { Observable } from 'rxjs';
import { EMPTY, interval, startWith, switchMap, tap } from 'rxjs';
import { ShareFabComponent } from '@app/community/share-fab/share-fab.component';
import { closeOverlays } from '@app/core/overlays/close-overlays';
import type { PreOrder, RouteCommands, RouteExtras } from '@app/core/records';
import { isEntryOver, PreOrderStatus } from '@app/core/records';
import { RouterService } from '@app/core/routing/router.service';
import { atMoment$ } from '@app/core/streams/at-moment';
import { BackButtonComponent } from '@app/shared/components/back-button/back-button.component';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { FooterComponent } from '@app/shared/components/footer/footer.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { AsyncToggleComponent } from '@app/shared/forms/async-toggle/async-toggle.component';
import { KnownPipe } from '@app/shared/pipes/known.pipe';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { RouterActions } from '@app/store/overlays/router.actions';
import { PreOrdersActions } from '@app/store/pre-orders/pre-orders.actions';
import { PreOrdersSelectors } from '@app/store/pre-orders/pre-orders.selectors';
import { DrawCountdownComponent } from '../draw-countdown/draw-countdown.component';
import { EntryPageBase } from '../entry-page-base';
import { injectLasting } from '../inject-lasting';
import { isNear } from '../is-near';
import { LeaveLotteryService } from '../leave-lottery.service';
import { LotteryCartHeaderComponent } from '../lottery-cart-header/lottery-cart-header.component';
import { LotteryCartComponent } from '../lottery-cart/lottery-cart.component';
import { LotteryDateHeaderComponent } from '../lottery-date-header/lottery-date-header.component';
import { LotteryTosComponent } from '../lottery-tos/lottery-tos.component';
import { ProvidedCardComponent } from '../provided-card/provided-card.component';

/** How often the page asks for the result after the draw. */
const LOOK_MS = 30_000;

const { New, InProgress, WaitingForUser, Completed } = PreOrderStatus;

/** An entry that waits for its draw. Once it is drawn, the page leads to the payment, to the tickets or to the list. */
@Component({
  selector: 'qz-lottery-confirmation-page',
  imports: [
    AsyncToggleComponent,
    BackButtonComponent,
    ContentStateComponent,
    DrawCountdownComponent,
    FooterComponent,
    IonContent,
    IonHeader,
    KnownPipe,
    LotteryCartComponent,
    LotteryCartHeaderComponent,
    LotteryDateHeaderComponent,
    LotteryTosComponent,
    ProvidedCardComponent,
    ShareFabComponent,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './lottery-confirmation.page.html',
  styleUrl: './lottery-confirmation.page.css',
})
export class LotteryConfirmationPage extends EntryPageBase {
  private readonly navController = inject(NavController);
  private readonly routerService = inject(RouterService);
  private readonly leaveLotteryService = inject(LeaveLotteryService);
  private readonly query = inject(ActivatedRoute).snapshot.queryParamMap;

  /** The entry has just been made. */
  protected readonly create = !!this.query.get('create');
  protected readonly entry = injectLasting(this.preOrder);
  protected readonly lotteryCanBeEdited = this.store.selectSignal(
    PreOrdersSelectors.canLotteryBeEdited(this.preOrderId),
  );
  protected readonly lotteryIsInFuture = this.store.selectSignal(
    PreOrdersSelectors.isLotteryInFuture(this.preOrderId),
  );
  private readonly callState = this.store.selectSignal(PreOrdersSelectors.getPreOrdersLoading);
  protected readonly lack = computed(() => (typeof this.callState() === 'object' ? 'failed' : 'loading'));

  /** Disables the page while its question is open: the second tap of a double one would reach a button below. */
  protected readonly isLeaving = signal(false);

  constructor() {
    super();
    const hasSession = this.store.selectSignal(AuthSelectors.selectInitialized);
    const userId = this.store.selectSignal(AuthSelectors.selectUserId);
    // Fetched with each return to the page, as the entry may have won meanwhile.
    effect(() => {
      if (this.isShown() && hasSession() && userId()) untracked(() => this.fetch());
    });
  }

  protected override follow(preOrder?: PreOrder): Observable<unknown> {
    switch (preOrder?.status) {
      case undefined:
        return EMPTY;
      case New:
      case InProgress:
        return this.lookAfterDraw(Date.parse(preOrder?.processingDate ?? ''));
      case WaitingForUser:
        return this.moveOn(['lottery', 'cart', this.preOrderId]);
      case Completed:
        return this.moveOn(['app', 'order-overview']);
      default:
        return this.moveOn(['app', 'lottery'], { state: { expired: preOrder && isEntryOver(preOrder) } });
    }
  }

  protected override track(preOrder: PreOrder): void {
    this.store.dispatch(PreOrdersActions.showPreOrderConfirmation({ preOrder }));
  }

  protected override goBack(): void {
    const ids = [this.query.get('eventId'), this.query.get('performanceId')];
    void this.wayOut.leave(
      this.create && ids.every(Boolean) ? `/app/home/booking/${ids.join('/')}` : '/app/lottery',
    );
  }

  /** Gives up the entry. It isn't followed meanwhile, as its new status would lead to another page. */
  protected async leaveLottery(preOrder: PreOrder): Promise<void> {
    if (this.isLeaving()) return;
    this.isLeaving.set(true);
    this.pause();
    const hasLeft = await this.leaveLotteryService.leaveLottery(preOrder);
    if (hasLeft) return this.goBack();
    this.isLeaving.set(false);
    this.resume();
  }

  protected changeCreditCard({ id, performanceId }: PreOrder): void {
    this.store.dispatch(PreOrdersActions.changeCreditCard({ performanceId, preOrderId: id }));
  }

  protected toggleAutoPayment(preOrder: PreOrder): void {
    this.store.dispatch(
      preOrder.providedCreditCard
        ? PreOrdersActions.removeAutoPayment({ preOrderId: preOrder.id })
        : PreOrdersActions.handleAutomaticPayment({ preOrder }),
    );
  }

  /** Leads to the tab that was open last, without the steps of the entry. */
  protected continueBrowsing(): void {
    void this.navController.navigateRoot(['/app', this.routerService.currentTab], {
      animated: true,
      animationDirection: 'forward',
    });
  }

  /**
   * Asks how the entry stands right after the draw, and then again and again: a draw takes its time, the phone's clock may
   * be fast, and an answer may get lost. Winners have little time.
   */
  private lookAfterDraw(draw: number): Observable<unknown> {
    if (!isNear(draw)) return EMPTY;
    const nextLook = draw > Date.now() ? draw + 100 : Date.now() + LOOK_MS;
    return atMoment$(nextLook).pipe(
      switchMap(() => interval(LOOK_MS).pipe(startWith(0))),
      tap(() => this.fetch()),
    );
  }

  /** The next page takes this one's place in the history: on the way back, this one would only lead on again. */
  private moveOn(commands: RouteCommands, extras?: RouteExtras): Observable<never> {
    this.pause();
    // The list of cards may be open, and a card pays nothing any more.
    closeOverlays({ keepAlerts: true });
    this.store.dispatch(RouterActions.navigate(commands, { ...extras, replaceUrl: true }));
    return EMPTY;
  }
}
