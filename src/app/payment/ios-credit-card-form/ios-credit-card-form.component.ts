/*
 * Leads through the entry of a new card and has the hosted form check it. After a short delay the
 * form's script is loaded and its fields are drawn; if that fails, the user is told and the modal
 * is asked to close. The check doesn't start here but with a flag in the store: whoever sets it
 * gets the response back through the store, be it the form's own or an error made up here. The
 * buttons only move between slides or emit outputs, and each of them first takes the focus out of
 * the frames.
 */
import { NgTemplateOutlet } from '@angular/common';
import type { ElementRef } from '@angular/core';
import {
  afterNextRender,
  Component,
  computed,
  DestroyRef,
  inject,
  Injector,
  input,
  model,
  output,
  signal,
  viewChild,
  viewChildren,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonIcon } from '@ionic/angular/ion-icon';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { lockClosed } from 'ionicons/icons';
import type { Observable } from 'rxjs';
import { catchError, EMPTY, map, of, switchMap, timeout, timer } from 'rxjs';
import { ANSWER_TIMEOUT_MS } from '@app/core/http/api';
import { AlertService } from '@app/core/overlays/alert.service';
import { injectText } from '@app/core/overlays/inject-text';
import { HostedCardFormPort } from '@app/core/platform/hosted-card-form.port';
import { KeyboardPort } from '@app/core/platform/keyboard.port';
import type { HostedForm, Payone } from '@app/core/platform/payone';
import { RUNTIME } from '@app/core/platform/runtime';
import type { CreditCardCheckResponse, PaymentInfo, PayoneRequestInfo } from '@app/core/records';
import { PaymentProcessingType, PayoneCheckStatus } from '@app/core/records';
import { SwiperComponent } from '@app/shared/media/swiper/swiper.component';
import { PayoneSelectors } from '@app/store/payone/payone.selectors';
import { CreditCardProvider } from '../credit-card.provider';
import { buildPayoneRequest, getPayoneConfig } from './hosted-form';

/** Payone's fields are drawn once the modal has moved into place. */
const DRAWING_DELAY_MS = 400;
/** So long after a tap the buttons take no other: the second of a double tap is not meant for the next slide. */
const MOVING_MS = 400;

/** A new card, over three slides. Payone draws the fields, each in a frame of its own. */
@Component({
  selector: 'qz-ios-credit-card-form',
  imports: [FormsModule, IonButton, IonCheckbox, IonIcon, NgTemplateOutlet, SwiperComponent, TranslatePipe],
  templateUrl: './ios-credit-card-form.component.html',
  styleUrls: ['../../shared/skeleton.css', './ios-credit-card-form.component.css'],
  host: { '(touchstart)': 'closeKeyboard($event)' },
})
export class IosCreditCardFormComponent {
  private readonly injector = inject(Injector);
  private readonly translate = inject(TranslateService);
  private readonly text = injectText();
  private readonly runtime = inject(RUNTIME);
  private readonly keyboard = inject(KeyboardPort);
  private readonly alerts = inject(AlertService);
  private readonly hostedForm = inject(HostedCardFormPort);
  private readonly creditCardProvider = inject(CreditCardProvider);

  /** Set during a purchase. */
  readonly paymentInfo = input<PaymentInfo>();
  /** Takes the place of `paymentInfo` outside a purchase. */
  readonly payoneRequestInfo = input<PayoneRequestInfo>();
  /** The card is kept in the account in any case. */
  readonly remember = input(false);
  /**
   * The user's own choice, which counts only together with `remember`: either of the two is enough
   * to keep the card.
   */
  readonly rememberManual = model(false);
  readonly qzCloseModal = output();
  readonly qzSaveCreditCard = output();

  /**
   * Counts from 0, so the three slides are 0, 1 and 2.
   */
  protected readonly step = signal(0);
  protected readonly isMoving = signal(false);
  protected readonly isLastSlide = computed(() => this.step() === 2);
  /**
   * The choice is offered only if it isn't already settled by `remember` and the purchase has a
   * storable card payment. Without `paymentInfo` the result is undefined, which counts as no.
   */
  protected readonly canRemember = computed(
    () =>
      !this.remember() &&
      this.paymentInfo()?.paymentProcessingTypes.some(
        ({ type, storable }) => type === PaymentProcessingType.CC && storable,
      ),
  );

  private readonly swiper = viewChild.required<SwiperComponent<unknown>>(SwiperComponent);
  private readonly slides = viewChildren<ElementRef<HTMLElement>>('fields');
  private readonly exit = viewChild.required<ElementRef<HTMLElement>>('exit');
  /**
   * Undefined until the fields are drawn. A check asked for before that is answered with an error.
   */
  private form?: HostedForm;

  constructor() {
    addIcons({ lockClosed });
    // The timeout runs from the start, so it covers the drawing delay as well as the download. An
    // error thrown while drawing also ends in `giveUp`, whereas closing the form early just
    // completes the stream and shows no alert.
    timer(DRAWING_DELAY_MS)
      .pipe(
        switchMap(() => this.hostedForm.load()),
        timeout(ANSWER_TIMEOUT_MS),
        map((payone) => this.draw(payone)),
        takeUntilDestroyed(),
      )
      .subscribe({ next: (form) => (this.form = form), error: () => void this.giveUp() });
    // When the flag is taken back, switchMap drops a check that is still running, and its late
    // response never reaches the store.
    inject<Store>(Store)
      .select(PayoneSelectors.selectShouldCheck)
      .pipe(
        switchMap((shouldCheck) => (shouldCheck ? this.check$() : EMPTY)),
        takeUntilDestroyed(),
      )
      .subscribe((response) => this.creditCardProvider.checkedCreditCard(response));
    // The keyboard may still be open for a frame that vanishes with the component.
    inject(DestroyRef).onDestroy(() => void this.keyboard.hide());
  }

  /**
   * On slides 0 and 1 this moves on by one; on slide 2 it asks the parent to save. Nothing entered
   * is checked here.
   */
  protected goOn(): void {
    this.leaveField();
    if (this.isLastSlide()) this.qzSaveCreditCard.emit();
    else this.goTo(this.step() + 1);
  }

  /**
   * From the first slide there is no way back but out of the modal.
   */
  protected goBack(): void {
    this.leaveField();
    if (this.step()) this.goTo(this.step() - 1);
    else this.qzCloseModal.emit();
  }

  /** On iOS a tap beside a frame leaves the focus in it, and the keyboard open. */
  protected closeKeyboard({ target }: Event): void {
    // While a frame has the focus, the document's active element is the frame itself, so its
    // holder can be found from outside. A missing element counts as outside.
    const isInField = (element: EventTarget | null) => !!(element as Element | null)?.closest('.holder');
    // A touch that goes from one field to another must leave the keyboard open, hence the look at
    // the target too.
    if (this.runtime.platform !== 'ios' || !isInField(document.activeElement) || isInField(target)) return;
    (document.activeElement as HTMLElement).blur();
    void this.keyboard.hide();
  }

  private draw(payone: Payone): HostedForm {
    const language = this.translate.getCurrentLang() ?? '';
    const config = getPayoneConfig(payone, language, (cardType) => console.debug('Card type:', cardType));
    // The purchase's data goes first. With neither input set, the request is built with all its
    // parts undefined.
    const request = buildPayoneRequest(this.paymentInfo() ?? this.payoneRequestInfo() ?? {});
    return new payone.ClientApi.HostedIFrames(config, request);
  }

  /**
   * The modal closes only after the alert has been answered, so the reason is read before the form
   * disappears.
   */
  private async giveUp(): Promise<void> {
    const texts = 'user.payment.addcc.payone';
    await this.alerts.ask({ header: `${texts}.title`, message: `${texts}.message`, buttons: ['OK'] });
    this.qzCloseModal.emit();
  }

  /**
   * Gives one response in every case and never fails. An error that got out would end the
   * subscription to the store, and no later check would be answered.
   */
  private check$(): Observable<CreditCardCheckResponse> {
    const texts = 'payment.options.creditcard.toast.custom';
    if (!this.form) return this.failure$(`${texts}.missing`);
    if (!this.form.isComplete()) return this.failure$(`${texts}.partlyfilledin`);
    // Only a valid response carries `rememberCard`; others pass through as they came. No answer in
    // time counts as a failure like any other.
    return this.hostedForm.check$(this.form).pipe(
      timeout(ANSWER_TIMEOUT_MS),
      map((response) =>
        response.status === PayoneCheckStatus.VALID
          ? { ...response, rememberCard: this.remember() || this.rememberManual() }
          : response,
      ),
      catchError(() => this.failure$('user.payment.addcc.payone.title')),
    );
  }

  /**
   * Has the shape of a response from the hosted form, so that the store needs no separate way for
   * errors. The text key is translated here.
   */
  private failure$(text: string): Observable<CreditCardCheckResponse> {
    return of({ status: PayoneCheckStatus.ERROR, customerrormessage: this.text(text) });
  }

  /** A frame keeps the focus, and with it the keyboard, until something else has had it. */
  private leaveField(): void {
    // Focusing an element of the app's own document pulls the focus out of the frame; the blur
    // then leaves it nowhere.
    const { nativeElement } = this.exit();
    nativeElement.focus();
    nativeElement.blur();
  }

  /**
   * Expects a step from 0 to 2; `goOn` and `goBack` keep to that range.
   */
  private goTo(step: number): void {
    this.step.set(step);
    this.isMoving.set(true);
    setTimeout(() => this.isMoving.set(false), MOVING_MS);
    this.swiper().slideTo(step);
    // The focus waits until the new step has been rendered. The browser would otherwise scroll the
    // slide into view on its own, against the swiper's movement. The injector is passed since this
    // runs after a tap, outside any injection context.
    afterNextRender(() => this.slides()[step].nativeElement.focus({ preventScroll: true }), {
      injector: this.injector,
    });
  }
}
