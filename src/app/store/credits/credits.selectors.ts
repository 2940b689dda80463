import { createFeatureSelector, createSelector } from '@ngrx/store';
import type { CreditId } from '@app/core/records';
import { memoizeByArgs } from '@app/core/records';
import type { CreditsState } from './credits.reducer';
import { initialCreditsState } from './credits.reducer';

const selectCreditsState = createFeatureSelector<CreditsState>('credits');
const selectOpenCredits = createSelector(selectCreditsState, ({ credits }) => credits);
const selectSelectedIds = createSelector(selectCreditsState, ({ selectedCredits }) => selectedCredits);

export const CreditsSelectors = {
  selectOpenCredits,
  /** No list of credits has come yet. An empty one says that the customer has none. */
  areUnknown: createSelector(selectOpenCredits, (credits) => credits === initialCreditsState.credits),
  selectPurpose: createSelector(selectCreditsState, ({ purpose }) => purpose),
  isCreditSelected: memoizeByArgs((creditId: CreditId) =>
    createSelector(selectSelectedIds, (selectedIds) => selectedIds.has(creditId)),
  ),
  /** A selected credit that has been spent meanwhile is no longer open, and so not selected. */
  selectSelectedCredits: createSelector(selectOpenCredits, selectSelectedIds, (credits, selectedIds) =>
    credits.filter((_, id) => selectedIds.has(id)),
  ),
};
