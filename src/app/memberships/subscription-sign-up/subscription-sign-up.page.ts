import { Location, NgTemplateOutlet } from '@angular/common';
import type { OnInit } from '@angular/core';
import {
  booleanAttribute,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  linkedSignal,
  model,
  signal,
  viewChild,
} from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import type { ViewDidEnter } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonRadio } from '@ionic/angular/ion-radio';
import { IonRadioGroup } from '@ionic/angular/ion-radio-group';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { rxMethod } from '@ngrx/signals/rxjs-interop';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { arrowForward } from 'ionicons/icons';
import { catchError, EMPTY, filter, from, pipe, switchMap, takeUntil, tap } from 'rxjs';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { ErrorProvider } from '@app/core/errors/error.provider';
import { AlertService } from '@app/core/overlays/alert.service';
import { answerOf } from '@app/core/overlays/answer-of';
import { holdBackButton } from '@app/core/overlays/hold-back-button';
import { injectText } from '@app/core/overlays/inject-text';
import { ModalController } from '@app/core/overlays/modal-controller';
import type {
  IdDocument,
  IdDocumentType,
  Promotion,
  QueryItem,
  SubscriptionId,
  SubscriptionSignUpState,
  SubscriptionView,
  User,
  UserSubscription,
} from '@app/core/records';
import {
  asHtml,
  ErrorContext,
  toPlainText,
  SubscriptionFailReason,
  SubscriptionMembershipState,
  SubscriptionState,
  VerificationMode,
} from '@app/core/records';
import { injectShown$ } from '@app/core/routing/is-shown';
import { BackButtonComponent } from '@app/shared/components/back-button/back-button.component';
import { CloseButtonComponent } from '@app/shared/components/close-button/close-button.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { BackgroundDirective } from '@app/shared/directives/background.directive';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { SubmitAtTouchDirective } from '@app/shared/forms/submit-at-touch.directive';
import { STEP_BY_STEP } from '@app/shared/media/swiper/step-by-step';
import { SwiperComponent } from '@app/shared/media/swiper/swiper.component';
import { CapitalizePipe } from '@app/shared/pipes/capitalize.pipe';
import { KnownPipe } from '@app/shared/pipes/known.pipe';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { injectRead } from '@app/store/inject-read';
import { injectOpenModal } from '@app/store/overlays/open-modal';
import { showToast } from '@app/store/overlays/toast.actions';
import { QueryItemActions } from '@app/store/query-items/query-item.actions';
import { SubscriptionActions } from '@app/store/subscriptions/subscription.actions';
import { SubscriptionsSelectors } from '@app/store/subscriptions/subscriptions.selectors';
import { IdDocumentProvider } from '../id-document.provider';
import { MembershipHeaderComponent } from '../membership-header/membership-header.component';
import { SheerIdSignupComponent } from '../sheerid-signup/sheerid-signup.component';
import { SubscriptionSignUpFormComponent } from '../subscription-sign-up-form/subscription-sign-up-form.component';
import { SubscriptionSignUpLandingComponent } from '../subscription-sign-up-landing/subscription-sign-up-landing.component';
import { SubscriptionProvider } from '../subscription.provider';
import { injectFinishSignUp } from './finish-sign-up';
import { injectRequestMembership } from './membership-request';
import { injectOtherPerson } from './other-person';
import { closedText, signUpView } from './sign-up-view';

/** Higher than that of the pages which this one slides over. */
const BACK_BUTTON_PRIORITY = 8;

/**
 * Where customers become members, or sign up somebody else: they prove the right to it on the first slide, and follow
 * what becomes of their request on the second.
 */
@Component({
  selector: 'qz-subscription-sign-up',
  imports: [
    BackButtonComponent,
    BackgroundDirective,
    CapitalizePipe,
    CloseButtonComponent,
    DynamicHeaderDirective,
    IonButton,
    IonContent,
    IonHeader,
    IonIcon,
    IonRadio,
    IonRadioGroup,
    IonSpinner,
    KnownPipe,
    MembershipHeaderComponent,
    NgTemplateOutlet,
    SafeHtmlPipe,
    SheerIdSignupComponent,
    SubmitAtTouchDirective,
    SubscriptionSignUpFormComponent,
    SubscriptionSignUpLandingComponent,
    SwiperComponent,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './subscription-sign-up.page.html',
  styleUrls: ['../../shared/skeleton.css', './subscription-sign-up.page.css'],
})
export class SubscriptionSignUpPage implements OnInit, ViewDidEnter {
  private readonly store = inject(Store);
  private readonly openModal = injectOpenModal();
  private readonly read = injectRead();
  private readonly config = inject(SALESCHANNEL_CONFIG)();
  private readonly text = injectText();
  private readonly alerts = inject(AlertService);
  private readonly errorProvider = inject(ErrorProvider);
  private readonly modalController = inject(ModalController);
  private readonly subscriptionProvider = inject(SubscriptionProvider);
  private readonly idDocumentProvider = inject(IdDocumentProvider);
  private readonly sendRequest = injectRequestMembership();
  private readonly askForOtherPerson = injectOtherPerson();
  private readonly routeId = Number(inject(ActivatedRoute).snapshot.paramMap.get('subscriptionId'));
  protected readonly signUp = (inject(Location).getState() ?? {}) as SubscriptionSignUpState;
  private readonly finish = injectFinishSignUp(this.signUp);
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  readonly subscriptionId = model<SubscriptionId>();
  readonly promotion = input<Pick<Promotion, 'subscriptionIds'>>();
  readonly user = input<User>();
  readonly fromPackage = input(false, { transform: booleanAttribute });
  readonly queryItem = input<QueryItem>();

  private readonly swiper = viewChild.required(SwiperComponent);
  private readonly studentCheck = viewChild(SheerIdSignupComponent);
  protected readonly swiperOptions = STEP_BY_STEP;
  protected readonly isOnLastSlide = signal(false);

  private readonly customer = this.store.selectSignal(AuthSelectors.selectUser);
  protected readonly person = linkedSignal(
    () => this.user() ?? this.signUp.user ?? this.read(AuthSelectors.selectUser),
  );
  /** An account that was made elsewhere may have no name. */
  protected readonly callName = computed(() => this.person()?.firstname || this.person()?.email || '');
  /** Made safe for HTML, as it stands in a text with markup. */
  protected readonly personName = computed(() => {
    const { firstname, lastname, email = '' } = this.person() ?? {};
    return asHtml([firstname, lastname].filter(Boolean).join(' ') || email);
  });
  protected readonly isAuthUser = computed(() => this.customer()?.email === this.person()?.email);

  /** The membership as the back end knows it for the person who is signed up. */
  protected readonly subscription = signal<SubscriptionView | undefined>(undefined);
  /** For texts without markup. */
  protected readonly label = computed(() => toPlainText(this.subscription()?.label));
  private readonly isClosed = computed(() => {
    const subscription = this.subscription();
    return (
      !!subscription &&
      !subscription.canTryAgain &&
      !this.subscriptionProvider.isRenewable(subscription).isRenewable
    );
  });
  private readonly isClosedForCustomer = signal(false);
  /** Whether the customer is a member, whoever else is signed up. */
  private readonly isMember = computed(
    () =>
      !!this.store.selectSignal(
        SubscriptionsSelectors.selectMyActiveSubscription(this.subscriptionId() ?? 0),
      )(),
  );
  protected readonly selectedDocumentType = signal<IdDocumentType | undefined>(undefined);
  protected readonly showSheerId = signal(false);
  protected readonly isLoading = signal(false);
  /** The dialog with which the page may open. It names the person who is signed up. */
  private naming?: Promise<void>;

  protected readonly view = computed(() => {
    const subscription = this.subscription();
    return (
      subscription &&
      signUpView({
        subscription,
        isAuthUser: this.isAuthUser(),
        isClosed: this.isClosed(),
        isClosedForCustomer: this.isClosedForCustomer(),
        documentType: this.selectedDocumentType(),
        hasOpenedStudentCheck: this.showSheerId(),
        preventSignUpOthers: !!this.signUp.preventSignUpOthers,
        fromPackage: this.fromPackage(),
      })
    );
  });
  protected readonly showsFrame = computed(() => !!this.view()?.studentCheck && !this.isOnLastSlide());
  protected readonly closedText = computed(() => {
    const subscription = this.subscription();
    return subscription && closedText(subscription, this.isAuthUser());
  });

  /** The membership that is asked for, and the person who is signed up. */
  private readonly request = computed(() => ({
    subscriptionId: this.subscriptionId() ?? 0,
    userId: this.person()?.id ?? 0,
  }));
  /** The membership as the latest answer about the person's request has told of it. */
  private readonly followed = computed(() => {
    const { subscriptionId, userId } = this.request();
    const select = SubscriptionsSelectors.selectOtherUserSubscription(userId, subscriptionId);
    return this.store.selectSignal(select)();
  });
  private readonly requestState = computed(() => this.followed()?.subscriptionMembership?.subscriptionState);
  private readonly isPolling = computed(() => {
    const { subscriptionId, userId } = this.request();
    return this.store.selectSignal(SubscriptionsSelectors.subscriptionIsPolling(subscriptionId, userId))();
  });
  /** An earlier page may have left the polling to the store. On the first slide nobody waits for it. */
  protected readonly isWaiting = computed(() => this.isPolling() && this.isOnLastSlide());

  protected readonly appName = this.config.AppName;
  protected readonly radioMode = this.config.APP_CONFIG.mode?.subscriptionDocumentRadioMode ?? 'md';
  private readonly hasLeft$ = injectShown$().pipe(filter((isShown) => !isShown));

  constructor() {
    addIcons({ arrowForward });
    holdBackButton(BACK_BUTTON_PRIORITY, () => this.dismiss());
  }

  ngOnInit(): void {
    if (!this.subscriptionId()) {
      this.subscriptionId.set(this.promotion()?.subscriptionIds?.[0] ?? this.routeId);
    }
    const queryItem = this.queryItem();
    if (queryItem) this.store.dispatch(QueryItemActions.clicked({ queryItem }));
    if (this.signUp.addExternalUser) this.naming = this.openObtainOtherUserModal();
  }

  ionViewDidEnter(): void {
    this.swiper().init();
    // Another page may have ended the polling meanwhile.
    if (this.isOnLastSlide() && this.requestState() === SubscriptionMembershipState.PENDING) {
      this.store.dispatch(SubscriptionActions.startPolling(this.request()));
    } else {
      this.checkSubscriptionMembershipStatus();
    }
  }

  /** Asks how the person stands to the membership now. Another person's answer no longer counts. */
  protected readonly checkSubscriptionMembershipStatus = rxMethod<void>(
    pipe(
      switchMap(() =>
        this.subscriptionProvider.checkSubscriptionMembershipStatus$(this.request()).pipe(
          tap((subscription) => this.follow(subscription)),
          catchError((error: unknown) => {
            // The page is in use already: something may have been typed, or be on its way.
            if (this.subscription()) return EMPTY;
            const message = this.errorProvider.getErrorMessage(error, ErrorContext.SUBSCRIPTION);
            return from(Promise.allSettled([this.naming])).pipe(tap(() => void this.leaveWith(message)));
          }),
          // The page asks anew when the user comes back.
          takeUntil(this.hasLeft$),
        ),
      ),
    ),
  );

  protected onDocumentTypeChange(id: IdDocumentType['id']): void {
    this.selectedDocumentType.set(this.subscription()?.validIDDocuments?.find((type) => type.id === id));
  }

  protected onSignUp(): void {
    const documentType = this.selectedDocumentType();
    if (documentType) void this.startSignUpProcess(documentType);
    else this.store.dispatch(showToast('subscription.signup.toast.no-doc-selected', { duration: 3000 }));
  }

  protected signUpWithForm(model: Record<string, unknown>, documentType: IdDocumentType): void {
    void this.whileBusy(() =>
      this.requestMembership(this.idDocumentProvider.createIDDocumentsFromForm(documentType, model)),
    );
  }

  /** The student check follows the request by itself. */
  protected onSheerIdSuccess(): void {
    this.keep(null);
    this.slideNext();
  }

  protected onSlideChanged(): void {
    this.isOnLastSlide.set(this.swiper().isEnd);
  }

  /** Signs up somebody else. */
  protected async openObtainOtherUserModal(): Promise<void> {
    const person = await this.askForOtherPerson(() => {
      if (this.isOnLastSlide()) this.leaveRequest();
    });
    if (person) this.signUpPerson(person);
  }

  protected registerMyself(): void {
    const customer = this.customer();
    if (customer) this.signUpPerson(customer);
  }

  /** Ends the sign-up. The person's new membership may allow a purchase. */
  protected dismiss(membershipState?: SubscriptionMembershipState): void {
    const event = this.signUp.purchaseableThroughEvent;
    const isActive = membershipState === SubscriptionMembershipState.ACTIVE;
    if (event && isActive) void this.finish.continueToPayment(event, this.request().userId);
    else void this.finish.leave(this.isMember() || (isActive && this.isAuthUser()));
  }

  /** One step back, within the page or out of it. */
  protected goBack(): void {
    if (this.isOnLastSlide()) this.leaveRequest();
    // After a passed check, the way back leads on: the frame shows nothing but the good news.
    else if (this.studentCheck()?.verificationResult() === 'success') this.onSheerIdSuccess();
    else if (this.showSheerId()) this.showSheerId.set(false);
    else void this.finish.leave(this.isMember(), 1);
  }

  /** Leads back to the first slide. It may offer something else than before once the request has been decided. */
  protected leaveRequest(): void {
    if (this.isPolling()) this.store.dispatch(SubscriptionActions.stopPolling(this.request()));
    this.showSheerId.set(false);
    this.swiper().slidePrev();
    const followed = this.followed();
    if (followed && this.requestState() !== SubscriptionMembershipState.PENDING) {
      this.follow({ ...this.subscription(), ...followed });
    }
  }

  protected onMoreInfo(file: string): void {
    void this.openModal(async () => ({
      component: (await import('@app/account/faq/faq.component')).FaqComponent,
      componentProps: { file },
    }));
  }

  private follow(subscription: SubscriptionView): void {
    if (subscription.subscriptionState !== SubscriptionState.ACTIVE) {
      const subname = toPlainText(subscription.label);
      void this.leaveWith(this.text('subscription.signup.not-available', { subname }));
      return;
    }
    // The app can only take proofs that it knows.
    const types = subscription.validIDDocuments?.filter(
      ({ verificationMode }) => verificationMode in VerificationMode,
    );
    // It follows from others, whose page says what is missing.
    if (
      this.routeId &&
      this.isAuthUser() &&
      subscription.canTryAgain &&
      !types?.length &&
      subscription.requiredSubscriptions?.length
    ) {
      void this.finish.showSteps(subscription.id);
      return;
    }
    this.subscription.set({ ...subscription, validIDDocuments: types });
    if (this.isAuthUser()) this.isClosedForCustomer.set(this.isClosed());
    if (types?.length === 1 && !this.isClosed()) this.selectedDocumentType.set(types[0]);
    const state = subscription.subscriptionMembership?.subscriptionState;
    if (state === SubscriptionMembershipState.PENDING) this.showRequest(subscription);
    if (state === SubscriptionMembershipState.ACTIVE && this.isAuthUser()) this.catchUp(subscription);
  }

  /**
   * Takes over a membership that was approved while no page followed the request. Until then the rest of the app takes
   * the customer for a non-member.
   */
  private catchUp(subscription: SubscriptionView): void {
    if (this.isMember()) return;
    this.keep(subscription);
    this.store.dispatch(SubscriptionActions.resetAfterSuccess());
  }

  private async leaveWith(message: string): Promise<void> {
    await this.alerts.ask({ subHeader: message, buttons: ['Ok'] });
    this.dismiss();
  }

  private signUpPerson(person: User): void {
    this.person.set(person);
    this.subscription.set(undefined);
    this.selectedDocumentType.set(undefined);
    this.checkSubscriptionMembershipStatus();
  }

  private async startSignUpProcess(documentType: IdDocumentType): Promise<void> {
    if (documentType.verificationMode === VerificationMode.SHEER_ID) {
      this.showSheerId.set(true);
      return;
    }
    await this.whileBusy(async () => {
      const idDocs = await this.collectDocuments(documentType);
      if (idDocs) await this.requestMembership(idDocs);
    });
  }

  /** Undefined when the user would rather not. */
  private async collectDocuments(documentType: IdDocumentType): Promise<IdDocument[] | undefined> {
    if (documentType.verificationMode !== VerificationMode.FORM) {
      return this.idDocumentProvider.createIDDocuments(documentType).catch(() => undefined);
    }
    const modal = await this.modalController.create({
      component: SubscriptionSignUpFormComponent,
      componentProps: { documentType },
    });
    const { data } = await answerOf<{ model?: Record<string, unknown> }>(modal);
    return data?.model && this.idDocumentProvider.createIDDocumentsFromForm(documentType, data.model);
  }

  private async requestMembership(idDocs: IdDocument[] = []): Promise<void> {
    const request = this.request();
    const answer = await this.sendRequest({ ...request, idDocs });
    // What has become of it may be known before the answer, and the next person's turn have come.
    if (!answer || request.userId !== this.request().userId) return;
    if ('refusal' in answer) {
      const isActive = answer.refusal === SubscriptionFailReason.ALREADACTIVE;
      return this.dismiss(isActive ? SubscriptionMembershipState.ACTIVE : undefined);
    }
    this.showRequest(answer.subscription);
  }

  /** Follows the request on the second slide. */
  private showRequest(answer: UserSubscription | null): void {
    this.keep(answer);
    this.store.dispatch(SubscriptionActions.startPolling(this.request()));
    this.slideNext();
  }

  /** Replaces what was known of an earlier request. One of which nothing has been heard yet is pending. */
  private keep(answer: UserSubscription | null): void {
    const [{ userId }, isAuthUser, known] = [this.request(), this.isAuthUser(), this.subscription()];
    const subscriptionMembership = { subscriptionState: SubscriptionMembershipState.PENDING };
    const subscription = answer ?? (known && { ...known, subscriptionMembership });
    if (!subscription) return;
    this.store.dispatch(
      SubscriptionActions.checkMembershipStateSuccess({ userId, subscription, isAuthUser }),
    );
  }

  /** One tap sends one request. */
  private async whileBusy(work: () => Promise<void>): Promise<void> {
    if (this.isLoading()) return;
    this.isLoading.set(true);
    try {
      await work();
    } finally {
      this.isLoading.set(false);
    }
  }

  private slideNext(): void {
    this.swiper().slideNext();
  }
}
