import { createFeatureSelector, createSelector } from '@ngrx/store';
import type { ImageType } from '@app/core/records';
import { memoizeByArgs } from '@app/core/records';
import type { AppState } from './app.reducer';

const selectAppState = createFeatureSelector<AppState>('app');
const selectConfig = createSelector(selectAppState, ({ config }) => config);

export const AppSelectors = {
  selectIntroFinished: createSelector(selectAppState, ({ introFinished }) => introFinished),
  selectShowAppInbox: createSelector(selectConfig, ({ showAppInbox }) => showAppInbox),
  selectImageTypeDimensions: memoizeByArgs((imageType: ImageType) =>
    createSelector(selectConfig, ({ availableImageDimensionTypes }) =>
      availableImageDimensionTypes.find((dimensions) => dimensions.imageType === imageType),
    ),
  ),
};
