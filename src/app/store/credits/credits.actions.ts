import { createAction, props } from '@ngrx/store';
import type { Credit, CreditId } from '@app/core/records';

export const CreditsActions = {
  fetch: createAction('[Credits] Fetch'),
  fetchSuccess: createAction('[Credits] Fetch Success', props<{ credits: Credit[] }>()),
  fetchError: createAction('[Credits] Fetch Error', props<{ error: unknown }>()),
  toggle: createAction('[Credits] Toggle', props<{ id: CreditId }>()),
  /** A page where credits are selected is on top. `selected` are those that it had when it was left. */
  selectFor: createAction('[Credits] Select For', props<{ purpose: string; selected?: Credit[] }>()),
  select: createAction('[Credits] Select', props<{ id: CreditId }>()),
};
