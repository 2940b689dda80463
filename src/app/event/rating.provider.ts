/*
 * Reads, adds, edits and removes ratings through the API. Adding and removing can fail on the way
 * back although the back end has done the work, so both then look into the event's list to find
 * out, by way of `find$` and `fetchRatings$`.
 */
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { map } from 'rxjs';
import { injectRepeatAfterChange } from '@app/catalogue/repeat-after-change';
import { Api } from '@app/core/http/api';
import type { EventId, Rating, RatingList } from '@app/core/records';
import { unlessDone } from '@app/core/streams';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { injectRead } from '@app/store/inject-read';

/** The back end's calls about the ratings of events. */
@Injectable({ providedIn: 'root' })
export class RatingProvider {
  private readonly api = inject(Api);
  private readonly read = injectRead();
  private readonly repeatAfterChange = injectRepeatAfterChange();

  fetchRatings$(eventId: EventId): Observable<RatingList> {
    return this.repeatAfterChange(
      this.api.get<RatingList>('/rating', {
        type: 'rating-list',
        params: { event: eventId },
        withChannel: true,
      }),
    );
  }

  addRating$(rating: Partial<Rating>): Observable<Rating> {
    const userId = this.read(AuthSelectors.selectUserId);
    // No id is known for a rating whose answer got lost, so it is recognised by user, stars and
    // comment. An absent comment equals an empty one.
    const isSame = (held: Rating) =>
      held.userId === userId &&
      held.rating === rating.rating &&
      (held.comment ?? '') === (rating.comment ?? '');
    return this.api
      .post<Rating>('/rating', this.withChannel(rating), { type: 'rating' })
      .pipe(unlessDone(() => this.find$(rating.eventId ?? 0, isSame)));
  }

  editRating$(rating: Rating): Observable<Rating> {
    return this.api.put<Rating>(`/rating/${rating.id}`, this.withChannel(rating), { type: 'rating' });
  }

  removeRating$(id: Rating['id'], eventId: EventId): Observable<unknown> {
    // Turns the search round: a rating still found gives false, and none found gives true, which
    // counts as removed.
    const isGone$ = this.find$(eventId, (held) => held.id === id).pipe(map((held) => !held));
    return this.api
      .delete(`/rating/block/${id}`, { type: 'rating', withChannel: true, unread: true })
      .pipe(unlessDone(() => isGone$));
  }

  /**
   * A list without `ratings` gives undefined, just like one without a match.
   */
  private find$(eventId: EventId, isWanted: (rating: Rating) => boolean): Observable<Rating | undefined> {
    return this.fetchRatings$(eventId).pipe(map(({ ratings }) => ratings?.find(isWanted)));
  }

  /**
   * Returns a copy, so the rating passed in stays unchanged.
   */
  private withChannel(rating: Partial<Rating>): Partial<Rating> {
    return { ...rating, salesChannelKey: this.api.channel };
  }
}
