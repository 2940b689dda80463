import { createFeatureSelector, createSelector } from '@ngrx/store';
import { memoizeByArgs, PushSetting } from '@app/core/records';
import type { UserState } from './user.reducer';

const selectUserState = createFeatureSelector<UserState>('user');
const selectPrivacySettings = createSelector(selectUserState, ({ privacySettings }) => privacySettings);
const selectUserDevice = createSelector(selectUserState, ({ device }) => device);

export const UserSelectors = {
  verifiedEmailRequired: createSelector(
    selectUserState,
    ({ verifiedEmailRequired }) => verifiedEmailRequired,
  ),
  selectPrivacySettings,
  allowTracking: createSelector(selectPrivacySettings, (settings) => settings?.allowTracking),
  selectUserDevice,
  /**
   * An iPhone sends nothing before its user has agreed, an Android phone sends until its user objects. Undefined where
   * there are no push messages at all.
   */
  selectPushSetting: memoizeByArgs((platform: string) =>
    createSelector(selectUserDevice, (device) => {
      switch (platform) {
        case 'ios':
          return device?.pushSetting === PushSetting.Allowed;
        case 'android':
          return device?.pushSetting !== PushSetting.Denied;
        default:
          return undefined;
      }
    }),
  ),
  updatingProfile: createSelector(selectUserState, ({ updatingProfile }) => updatingProfile),
  updatingProfilePicture: createSelector(
    selectUserState,
    ({ updatingProfilePicture }) => updatingProfilePicture,
  ),
  selectFoundArtists: createSelector(selectUserState, ({ artistSearchResult }) => artistSearchResult),
  selectFavouriteArtists: createSelector(selectUserState, ({ favouriteArtists }) => favouriteArtists),
  fetchingArtists: createSelector(selectUserState, ({ fetchingArtists }) => fetchingArtists),
  fetchedArtistsAtLeastOnce: createSelector(
    selectUserState,
    ({ fetchedArtistsAtLeastOnce }) => fetchedArtistsAtLeastOnce,
  ),
  fetchingArtistsFailed: createSelector(
    selectUserState,
    ({ fetchingArtistsFailed }) => fetchingArtistsFailed,
  ),
};
