/*
 * Separates the wish for a region from the accepted change: the reducer selects a region only on
 * hasBeenChanged.
 */
import { createAction, props } from '@ngrx/store';
import type { Region, RegionId } from '@app/core/records';

export const RegionActions = {
  set: createAction('[Region] Set New Region', props<{ regionId: RegionId; userChangedRegion: boolean }>()),
  hasBeenChanged: createAction(
    '[Region] Has Been Changed',
    props<{ selectedRegion: Region; userChangedRegion: boolean }>(),
  ),
};
