/*
 * Lets the user give stars and a comment, and turns them into an action that adds or edits a
 * rating. The held rating is copied into the form once, at the start. A save first makes sure that
 * stars are chosen, then listens for the answer, dispatches the action and waits until a success
 * or error action comes back through the action stream. A toast tells the outcome, and after a
 * success the modal closes or the page leads to the event. The back button takes the same way to
 * the event.
 */
import type { OnInit } from '@angular/core';
import { Component, DestroyRef, ElementRef, inject, input } from '@angular/core';
import { NonNullableFormBuilder, ReactiveFormsModule } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { NavController } from '@ionic/angular/nav-controller';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { firstValueFrom, map } from 'rxjs';
import { AlertService } from '@app/core/overlays/alert.service';
import { holdBackButton } from '@app/core/overlays/hold-back-button';
import type { EventId, Rating } from '@app/core/records';
import { injectStillHere } from '@app/core/routing/still-here';
import { createRunAlone } from '@app/core/streams';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { FormInputComponent } from '@app/shared/forms/form-input/form-input.component';
import { SubmitAtTouchDirective } from '@app/shared/forms/submit-at-touch.directive';
import { showToast } from '@app/store/overlays/toast.actions';
import { RatingActions } from '@app/store/ratings/rating.actions';
import { RatingComponent } from '../rating-stars/rating.component';

/** Above the app's own handler, which would go back to whatever page was there before. */
const BACK_BUTTON_PRIORITY = 3;

/** Writes a rating or changes one, as a page or as a modal. The modal closes with `{ addedRating }`. */
@Component({
  selector: 'qz-page-rating-form',
  imports: [
    DynamicHeaderDirective,
    FormInputComponent,
    IonButton,
    IonContent,
    IonHeader,
    RatingComponent,
    ReactiveFormsModule,
    SubmitAtTouchDirective,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './rating-form.page.html',
  styles: `
    qz-rating {
      margin-bottom: 6px;
    }

    p {
      margin: 0 0 24px;
      color: var(--ion-color-medium);
      font-size: 0.875rem;
    }
  `,
})
export class RatingFormPage implements OnInit {
  private readonly store = inject(Store);
  private readonly actions$ = inject(Actions);
  private readonly alerts = inject(AlertService);
  private readonly translate = inject(TranslateService);
  private readonly navController = inject(NavController);
  private readonly destroyRef = inject(DestroyRef);
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  /**
   * The route gives the starting value, for example '5' becomes 5. A value bound from outside, as
   * a modal can do, replaces it. Without the parameter, `Number(null)` makes it 0.
   */
  readonly eventId = input<EventId>(Number(inject(ActivatedRoute).snapshot.paramMap.get('eventId')));
  readonly isModal = input(false);
  /** The rating to change. */
  readonly rating = input<Rating>();

  /**
   * A rating of 0 means that no star is chosen yet, and `saveRating` sends nothing then.
   */
  protected readonly form = inject(NonNullableFormBuilder).group({ comment: '', rating: 0 });
  private readonly runAlone = createRunAlone();
  private readonly rememberPage = injectStillHere();

  constructor() {
    // A modal lies over the page itself, and closes as all others do.
    holdBackButton(BACK_BUTTON_PRIORITY, () => void this.goToEvent());
  }

  /**
   * Inputs aren't set yet in the constructor, so the copy is made here. `setValue` demands a value
   * for every control, hence the fallbacks for a new rating.
   */
  ngOnInit(): void {
    const held = this.rating();
    this.form.setValue({ comment: held?.comment ?? '', rating: held?.rating ?? 0 });
  }

  protected saveRating(): Promise<void> {
    return this.runAlone(async () => {
      if (!this.form.getRawValue().rating) {
        await this.alerts.ask({ message: 'performance.rating.alert.norating', buttons: ['OK'] });
        return;
      }
      // Has to be taken before the wait, as the user may move on to another page until the answer
      // comes.
      const isStillHere = this.rememberPage();
      // Listening starts before the action is sent. The action stream repeats nothing, so an
      // answer that came at once would otherwise be missed.
      const answer = this.awaitAnswer();
      this.send();
      const isSaved = await answer;
      // Tells the user the outcome, even if they have left the form meanwhile.
      const text = `performance.rating.toast.${isSaved ? 'success' : 'error'}`;
      this.store.dispatch(showToast(text, { duration: 2000 }));
      // After a failure the form stays open with what was entered, so the user can try again.
      if (!isSaved) return;
      if (this.isModal()) await this.closeModal(true);
      else if (isStillHere() && !this.destroyRef.destroyed) await this.goToEvent();
    });
  }

  /**
   * Does nothing where no `ion-modal` surrounds the form.
   */
  protected async closeModal(addedRating: boolean): Promise<void> {
    // This very modal: the phone's back button may have closed it already, and another one lies below.
    await this.element.nativeElement.closest('ion-modal')?.dismiss({ addedRating });
  }

  private send(): void {
    const eventId = this.eventId();
    const locale = this.translate.getCurrentLang() ?? undefined;
    // Built from the form and not from the held rating, of which only the id is added below. A
    // held rating with id 7, 2 stars and 'Long' goes out unchanged as these values plus event,
    // language and id 7.
    const rating = { ...this.form.getRawValue(), eventId, locale };
    // Its absence alone decides that the rating is new. The comparison with `undefined` lets an id
    // of 0 still count as a change.
    const id = this.rating()?.id;
    this.store.dispatch(
      id === undefined
        ? RatingActions.addRating({ rating, eventId })
        : RatingActions.editRating({ rating: { ...rating, id } }),
    );
  }

  /**
   * Resolves to true for either success action and to false for either error. It subscribes as
   * soon as it is called, which `saveRating` relies on.
   */
  private awaitAnswer(): Promise<boolean> {
    const { addRatingSuccess, addRatingError, editRatingSuccess, editRatingError } = RatingActions;
    const isSaved$ = this.actions$.pipe(
      ofType(addRatingSuccess, editRatingSuccess, addRatingError, editRatingError),
      map(({ type }) => type === addRatingSuccess.type || type === editRatingSuccess.type),
    );
    // If the stream ends without an answer, the default makes that a failed save. Without it the
    // promise would reject, and no toast would follow.
    return firstValueFrom(isSaved$, { defaultValue: false });
  }

  private async goToEvent(): Promise<void> {
    await this.navController.navigateBack(['/app/home/performances', this.eventId()]);
  }
}
