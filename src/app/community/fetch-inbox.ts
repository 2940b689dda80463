import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { filter, take } from 'rxjs';
import { CookiesSelectors } from '@app/store/cookies/cookies.selectors';
import type { MessageList } from '@app/store/messages/message-lists';

/** Polling begins late. A page that shows messages doesn't wait for it: once there is a session, it fetches them itself. */
export function fetchUnlessLoaded({ actions, selectState }: MessageList): void {
  const store = inject(Store);
  const state = store.selectSignal(selectState);
  store
    .select(CookiesSelectors.cookiesInitialized)
    .pipe(filter(Boolean), take(1), takeUntilDestroyed())
    .subscribe(() => {
      if (!state().loaded && !state().fetching) store.dispatch(actions.refresh());
    });
}
