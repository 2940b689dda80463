import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { Api } from '@app/core/http/api';
import type { EventId, Rating, RatingList } from '@app/core/records';
import { failIfEmpty } from '@app/core/streams/fail-if-empty';

/** The back end's calls about the ratings of events. */
@Injectable({ providedIn: 'root' })
export class RatingProvider {
  private readonly api = inject(Api);

  fetchRatings$(eventId: EventId): Observable<RatingList> {
    const params = { event: eventId };
    return this.api
      .get<RatingList>('/rating', { type: 'rating-list', params, withChannel: true })
      .pipe(failIfEmpty());
  }

  addRating$(rating: Partial<Rating>): Observable<Rating> {
    return this.api.post<Rating>('/rating', this.withChannel(rating), { type: 'rating' }).pipe(failIfEmpty());
  }

  editRating$(rating: Rating): Observable<Rating> {
    return this.api
      .put<Rating>(`/rating/${rating.id}`, this.withChannel(rating), { type: 'rating' })
      .pipe(failIfEmpty());
  }

  removeRating$(id: Rating['id']): Observable<unknown> {
    return this.api.delete(`/rating/block/${id}`, { type: 'rating', withChannel: true, unread: true });
  }

  private withChannel(rating: Partial<Rating>): Partial<Rating> {
    return { ...rating, salesChannelKey: this.api.channel };
  }
}
