/*
 * Fetches the ratings of an event and shows the first six as a teaser, whose host element opens
 * the full rating page on a click. The request goes out through the store, and both the ratings
 * and the state of the fetch are read back from there for the current event id.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, input } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { chatbubblesOutline } from 'ionicons/icons';
import type { EventId } from '@app/core/records';
import { injectFetchState } from '@app/shared/components/content-state/fetch-state';
import { injectSelect } from '@app/store/inject-select';
import { injectOpenModal } from '@app/store/overlays/open-modal';
import { RatingActions } from '@app/store/ratings/rating.actions';
import { RatingsSelectors } from '@app/store/ratings/ratings.selectors';
import { RatingComponent } from '../rating-stars/rating.component';
import { SectionHeadingComponent } from '../section-heading/section-heading.component';
import { TeaserCarouselComponent } from '../teaser-carousel/teaser-carousel.component';

/** What people say about an event. A tap anywhere on it opens all of it. */
@Component({
  selector: 'qz-event-rating',
  imports: [
    IonItem,
    IonLabel,
    NgTemplateOutlet,
    RatingComponent,
    SectionHeadingComponent,
    TeaserCarouselComponent,
    TranslatePipe,
  ],
  templateUrl: './event-rating.component.html',
  styleUrls: ['../../shared/skeleton.css', './event-rating.component.css'],
  host: { '(click)': 'openRating()' },
})
export class EventRatingComponent {
  private readonly store = inject(Store);
  private readonly select = injectSelect();
  private readonly openModal = injectOpenModal();

  readonly eventId = input.required<EventId>();

  /**
   * The actions are shared by the whole app, so the predicate lets through only those for the
   * event shown here.
   */
  private readonly fetchState = injectFetchState(
    RatingActions.fetch,
    RatingActions.fetchSuccess,
    RatingActions.fetchError,
    ({ eventId }) => eventId === this.eventId(),
  );
  private readonly ratings = this.select(() => RatingsSelectors.selectRatings(this.eventId()));
  protected readonly newest = computed(() => this.ratings().slice(0, 6));
  /**
   * Ratings that are known already stay visible while they are fetched again; only an empty list
   * counts as loading.
   */
  protected readonly isLoading = computed(() => this.fetchState() === 'loading' && !this.ratings().length);

  constructor() {
    addIcons({ chatbubblesOutline });
    // The required input has no value in the constructor yet. Given a function, the store
    // dispatches from an effect: first when the input is set, then again whenever the event id
    // changes.
    this.store.dispatch(() => RatingActions.fetch({ eventId: this.eventId() }));
  }

  protected openRating(): Promise<void> {
    // The page is imported on the first tap, which keeps its code out of the bundle of this
    // component.
    return this.openModal(async () => ({
      component: (await import('../rating/rating.page')).RatingPage,
      componentProps: { eventId: this.eventId(), isModal: true },
    }));
  }
}
