/*
 * Shows the ratings of one event and lets a visitor write, edit, remove and report them. The store
 * holds the data: `fetchRatings` dispatches a request, and signals selected by the event id carry
 * the outcome to the template. Writing, editing and reporting go through one shared `runAlone` and
 * open their forms as modals, whose answers decide what comes next. A new fetch follows a sign-in,
 * a rating that was added and an author who was blocked, as each can change the list.
 */
import type { OnInit } from '@angular/core';
import { Component, computed, ElementRef, inject, input } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import type { ModalOptions } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonList } from '@ionic/angular/ion-list';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { chatbubblesOutline } from 'ionicons/icons';
import { take } from 'rxjs';
import { LoginService } from '@app/account/login.service';
import { AlertService } from '@app/core/overlays/alert.service';
import { answerOf } from '@app/core/overlays/answer-of';
import { injectText } from '@app/core/overlays/inject-text';
import { ModalController } from '@app/core/overlays/modal-controller';
import type { EventId, Rating } from '@app/core/records';
import { ZendeskSupportFormType } from '@app/core/records';
import { createRunAlone } from '@app/core/streams';
import type { ContentState } from '@app/shared/components/content-state/content-state.component';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { injectFetchState } from '@app/shared/components/content-state/fetch-state';
import { FooterComponent } from '@app/shared/components/footer/footer.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { AuthActions } from '@app/store/auth/auth.actions';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { injectSelect } from '@app/store/inject-select';
import { PermissionsActions } from '@app/store/permission/permissions.actions';
import { RatingActions } from '@app/store/ratings/rating.actions';
import { RatingsSelectors } from '@app/store/ratings/ratings.selectors';
import { ProfileActions } from '@app/store/user/profile.actions';
import { RatingItemComponent } from './rating-item/rating-item.component';
import { reportText } from './report-text';

/** What others think of an event, as a page or as a modal. */
@Component({
  selector: 'qz-page-rating',
  imports: [
    ContentStateComponent,
    DynamicHeaderDirective,
    FooterComponent,
    IonContent,
    IonHeader,
    IonList,
    RatingItemComponent,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './rating.page.html',
})
export class RatingPage implements OnInit {
  private readonly store = inject(Store);
  private readonly select = injectSelect();
  private readonly actions$ = inject(Actions);
  private readonly text = injectText();
  private readonly alerts = inject(AlertService);
  private readonly loginService = inject(LoginService);
  private readonly modalController = inject(ModalController);
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  /**
   * Without a bound value the id comes from the route, read once when the page is created: a
   * parameter of '12' becomes 12. A caller that opens the page as a modal can bind the id instead.
   */
  readonly eventId = input<EventId>(Number(inject(ActivatedRoute).snapshot.paramMap.get('eventId')));
  readonly isModal = input(false);

  private readonly user = this.store.selectSignal(AuthSelectors.selectUser);
  /**
   * The last argument compares event ids, so that a fetch for another event doesn't count as one
   * of this page.
   */
  private readonly fetchState = injectFetchState(
    RatingActions.fetch,
    RatingActions.fetchSuccess,
    RatingActions.fetchError,
    ({ eventId }) => eventId === this.eventId(),
  );
  /**
   * The selectors are built inside callbacks that read `eventId()`, so a change of the input can
   * lead to the selectors of the new event.
   */
  private readonly hasFetched = this.select(() => RatingsSelectors.hasFetched(this.eventId()));
  protected readonly ratings = this.select(() => RatingsSelectors.selectRatings(this.eventId()));
  protected readonly addingAllowed = this.select(() => RatingsSelectors.selectAddingAllowed(this.eventId()));
  /** Why there are no ratings. Only those who may write the first one are asked for it. */
  protected readonly lack = computed((): ContentState | undefined => {
    // As long as nothing has been fetched for this event, the state of the request itself is the
    // answer.
    if (!this.hasFetched()) return this.fetchState();
    // The ratings aren't looked at here: after a fetch this is 'empty' for whoever may add one,
    // even when the list has entries. The length of the list has to be checked apart from it.
    return this.addingAllowed() ? 'empty' : undefined;
  });

  /**
   * Shared by writing, editing and reporting. Giving each its own would no longer hold them apart
   * from one another.
   */
  private readonly runAlone = createRunAlone();

  constructor() {
    // Ionicons finds an icon by its name only after it has been registered.
    addIcons({ chatbubblesOutline });
    // A member may have rated the event already, and doesn't hear of those whom they have blocked.
    this.actions$
      .pipe(ofType(AuthActions.resetAfterAuth), takeUntilDestroyed())
      .subscribe(() => this.fetchRatings());
  }

  /**
   * Bound inputs aren't set yet in the constructor. A fetch from there would go out with the id of
   * the route instead of the one a modal was given.
   */
  ngOnInit(): void {
    this.fetchRatings();
  }

  /**
   * Only dispatches. The answer arrives through the selected signals, so there is nothing to wait
   * for here.
   */
  protected fetchRatings(): void {
    this.store.dispatch(RatingActions.fetch({ eventId: this.eventId() }));
  }

  protected writeRating(): Promise<void> {
    return this.runAlone(async () => {
      // The sign-in is asked for only when there is no authenticated user. If it is given up, the
      // form stays closed.
      if (this.user()?.authenticated || (await this.loginService.loginWithModal())) {
        await this.openRatingForm();
      }
    });
  }

  /**
   * Opens the same form as `writeRating`, but hands it the rating that is to be changed.
   */
  protected editRating(rating: Rating): Promise<void> {
    return this.runAlone(() => this.openRatingForm(rating));
  }

  /**
   * Asks for no new fetch, unlike adding: what becomes of the list is left to whatever handles the
   * action.
   */
  protected removeRating(ratingId: Rating['id']): void {
    this.store.dispatch(RatingActions.removeRating({ ratingId, eventId: this.eventId() }));
  }

  /**
   * Goes through sign-in, a check for one's own rating, a check of the email address and the form,
   * in this order. Leaving at one step skips those after it.
   */
  protected reportRating(rating: Rating): Promise<void> {
    return this.runAlone(async () => {
      if (!this.user()?.authenticated && !(await this.loginService.loginWithModal())) return;
      // Has to come after the sign-in, because the id of the user may be unknown before it.
      // Somebody who turns out to be the author gets no form.
      if (rating.userId === this.user()?.id) return;

      // Compares with `false` on purpose of the missing case: without a value for the confirmation
      // the report goes ahead. The author is blocked only once the form says that the report was
      // sent.
      if (this.user()?.emailAddressConfirmed === false) await this.offerVerification();
      else if (await this.openSupportForm(rating)) this.blockAuthor(rating);
    });
  }

  protected dismiss(): void {
    void this.modalController.dismiss();
  }

  private async openRatingForm(rating?: Rating): Promise<void> {
    // Loaded on demand, so the code of the form is fetched only when somebody opens it.
    const { RatingFormPage } = await import('../rating-form/rating-form.page');
    const result = await this.openModal<{ addedRating: boolean }>({
      component: RatingFormPage,
      componentProps: { eventId: this.eventId(), isModal: true, rating },
    });
    // A form that was closed without an answer gives undefined, and the list stays as it is.
    if (result?.addedRating) this.fetchRatings();
  }

  private async offerVerification(): Promise<void> {
    const wantsLink = await this.alerts.confirm({
      header: 'cart-configuration.errors.server.REQUIRED_EMAILVERIFICATION_MISSING',
      no: 'Ok',
      yes: 'auth.register.send-verification-mail',
    });
    // The report isn't resumed after this. It has to be begun again once the address is confirmed.
    if (wantsLink) this.store.dispatch(ProfileActions.sendVerificationMail());
  }

  /** True when the report has been sent. */
  private async openSupportForm(rating: Rating): Promise<boolean> {
    const { ZendeskSupportFormComponent } =
      await import('@app/account/zendesk-support-form/zendesk-support-form.component');
    // Every text gets the event id as a parameter, whether it is the subject or the label of a
    // field.
    const translate = (key: string) => this.text(key, { eventId: rating.eventId });
    const result = await this.openModal<{ success: boolean }>({
      component: ZendeskSupportFormComponent,
      componentProps: {
        supportFormType: ZendeskSupportFormType.ReportRating,
        hiddenFields: ['name', 'email', 'subject', 'attachments'],
        prefill: {
          subject: translate('support-form.report-rating.prefill.subject'),
          additionalInformation: reportText(rating, (field) =>
            translate(`performance.rating.report.data.${field}`),
          ),
        },
      },
    });
    // Closing the form without sending leaves no data, which becomes false here.
    return !!result?.success;
  }

  private blockAuthor({ userId }: Rating): void {
    // A rating may come without a user id, and then there is nobody to block.
    if (!userId) return;
    // Listens before it dispatches, since the action stream doesn't repeat what has passed.
    // `take(1)` ends the wait on failure too: otherwise a listener left over from a failed attempt
    // would answer a later success with a fetch of its own.
    this.actions$
      .pipe(ofType(PermissionsActions.blockUserSuccess, PermissionsActions.blockUserError), take(1))
      .subscribe(({ type }) => {
        if (type === PermissionsActions.blockUserSuccess.type) this.fetchRatings();
      });
    this.store.dispatch(PermissionsActions.blockUser({ userId }));
  }

  /**
   * Resolves with the data of the answer alone, so the role with which a modal was closed is lost
   * to the callers. `Result` is merely a promise of the caller about that data; nothing checks it
   * at run time.
   */
  private async openModal<Result>(options: ModalOptions): Promise<Result | undefined> {
    const modal = await this.modalController.create(options);
    return (await answerOf<Result>(modal, 'onWillDismiss')).data;
  }
}
