import { createFeatureSelector, createSelector } from '@ngrx/store';
import type { CreditId } from '@app/core/records';
import { memoizeByArgs } from '@app/core/records';
import type { CreditsState } from './credits.reducer';

const selectCreditsState = createFeatureSelector<CreditsState>('credits');
const selectOpenCredits = createSelector(selectCreditsState, ({ credits }) => credits);
const selectSelectedIds = createSelector(selectCreditsState, ({ selectedCredits }) => selectedCredits);

export const CreditsSelectors = {
  selectOpenCredits,
  selectPurpose: createSelector(selectCreditsState, ({ purpose }) => purpose),
  isCreditSelected: memoizeByArgs((creditId: CreditId) =>
    createSelector(selectSelectedIds, (selectedIds) => selectedIds.has(creditId)),
  ),
  /** A selected credit that has been spent meanwhile is no longer open, and so not selected. */
  selectSelectedCredits: createSelector(selectOpenCredits, selectSelectedIds, (credits, selectedIds) =>
    credits.filter((_, id) => selectedIds.has(id)),
  ),
};
