import { Injectable } from '@angular/core';
import { Capacitor, registerPlugin } from '@capacitor/core';
import { Observable } from 'rxjs';

/** What becomes of a request for the rating dialog. Only iOS tells them apart. */
export type StoreReviewEvent = 'requested' | 'shown' | 'dismissed';

interface StoreReviewPlugin {
  isSupported(): Promise<{ supported: boolean }>;
  requestRating(
    options: object,
    listener: (report: { event: StoreReviewEvent } | null, error?: Error) => void,
  ): Promise<string>;
}

const NAME = 'StoreReview';
const plugin = registerPlugin<StoreReviewPlugin>(NAME);

/** The store's own rating dialog. The store decides whether it appears. */
@Injectable({ providedIn: 'root' })
export class StoreReviewPort {
  async isSupported(): Promise<boolean> {
    return Capacitor.isPluginAvailable(NAME) && (await plugin.isSupported()).supported;
  }

  /** Asks for the dialog and follows it. The store never says which event is the last. */
  requestRating$(): Observable<StoreReviewEvent> {
    return new Observable((subscriber) => {
      const fail = (error: unknown) => subscriber.error(error);
      plugin
        .requestRating({}, (report, error) => (report ? subscriber.next(report.event) : fail(error)))
        .catch(fail);
    });
  }
}
