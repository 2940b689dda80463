import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { Api } from '@app/core/http/api';
import type { EventId, Rating, RatingList } from '@app/core/records';

/** The back end's calls about the ratings of events. */
@Injectable({ providedIn: 'root' })
export class RatingProvider {
  private readonly api = inject(Api);

  fetchRatings$(eventId: EventId): Observable<RatingList> {
    return this.api.get<RatingList>('/rating', {
      type: 'rating-list',
      params: { event: eventId },
      withChannel: true,
    });
  }

  addRating$(rating: Partial<Rating>): Observable<Rating> {
    return this.api.post<Rating>('/rating', this.withChannel(rating), { type: 'rating' });
  }

  editRating$(rating: Rating): Observable<Rating> {
    return this.api.put<Rating>(`/rating/${rating.id}`, this.withChannel(rating), { type: 'rating' });
  }

  removeRating$(id: Rating['id']): Observable<unknown> {
    return this.api.delete(`/rating/block/${id}`, { type: 'rating', withChannel: true, unread: true });
  }

  private withChannel(rating: Partial<Rating>): Partial<Rating> {
    return { ...rating, salesChannelKey: this.api.channel };
  }
}
