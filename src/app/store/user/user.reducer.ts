import { createReducer, on } from '@ngrx/store';
import type { Artist, Device, User } from '@app/core/records';
import { AuthActions } from '../auth/auth.actions';
import { ProfileActions } from './profile.actions';

export interface UserState {
  device?: Device;
  privacySettings?: User['privacySettings'];
  verifiedEmailRequired: boolean;
  updatingProfilePicture: boolean;
  updatingProfile: boolean;
  artistSearchResult: Artist[];
  fetchingArtists: boolean;
  fetchedArtistsAtLeastOnce: boolean;
  fetchingArtistsFailed: boolean;
  /** By name: the back end knows artists by nothing else. Changes show here before the back end has confirmed them. */
  favouriteArtists: string[];
  /** The favourites as the back end last told them. */
  confirmedFavouriteArtists: string[];
}

export const initialUserState: UserState = {
  verifiedEmailRequired: false,
  updatingProfilePicture: false,
  updatingProfile: false,
  artistSearchResult: [],
  fetchingArtists: false,
  fetchedArtistsAtLeastOnce: false,
  fetchingArtistsFailed: false,
  favouriteArtists: [],
  confirmedFavouriteArtists: [],
};

export const userReducer = createReducer(
  initialUserState,
  on(AuthActions.requestCookiesSuccess, (state, { config, device }) => ({
    ...state,
    device,
    verifiedEmailRequired: config?.verifiedEmailRequired === true,
  })),
  on(AuthActions.persistLogin, (state, { user }) => ({ ...state, privacySettings: user?.privacySettings })),
  on(AuthActions.resetAfterAuth, (state) => ({
    ...changeFavourites(state, []),
    confirmedFavouriteArtists: [],
  })),
  on(ProfileActions.fetchDeviceSuccess, (state, { device }) => ({ ...state, device })),
  on(
    ProfileActions.fetchPrivacySettingsSuccess,
    ProfileActions.updateTrackingSettingsSuccess,
    ProfileActions.updatePushSettingsSuccess,
    ProfileActions.updateEmailSettingsSuccess,
    (state, { privacySettings }) => ({ ...state, privacySettings }),
  ),

  on(ProfileActions.updateProfile, (state) => ({ ...state, updatingProfile: true })),
  on(ProfileActions.updateProfileSuccess, ProfileActions.updateProfileError, (state) => ({
    ...state,
    updatingProfile: false,
  })),
  on(ProfileActions.updateProfilePicture, (state) => ({ ...state, updatingProfilePicture: true })),
  on(ProfileActions.updateProfilePictureSuccess, ProfileActions.updateProfilePictureError, (state) => ({
    ...state,
    updatingProfilePicture: false,
  })),

  on(ProfileActions.searchArtist, (state) => ({
    ...state,
    fetchingArtists: true,
    fetchingArtistsFailed: false,
  })),
  on(ProfileActions.searchArtistSuccess, (state, { artists }) => ({
    ...state,
    artistSearchResult: artists.map((name) => ({ name, favourite: state.favouriteArtists.includes(name) })),
    fetchingArtists: false,
    fetchedArtistsAtLeastOnce: true,
  })),
  on(ProfileActions.searchArtistError, (state) => ({
    ...state,
    fetchingArtists: false,
    fetchingArtistsFailed: true,
  })),
  on(ProfileActions.clearArtistSearch, (state) => ({
    ...state,
    artistSearchResult: [],
    fetchingArtists: false,
    fetchedArtistsAtLeastOnce: false,
    fetchingArtistsFailed: false,
  })),

  on(ProfileActions.fetchFavouriteArtistsSuccess, ProfileActions.addArtistSuccess, (state, { artists }) =>
    confirmFavourites(state, artists),
  ),
  // Removals overtake each other, so an answer may still name somebody who has been removed since.
  on(ProfileActions.removeArtistSuccess, (state, { artists }) =>
    confirmFavourites(
      state,
      artists.filter((name) => state.favouriteArtists.includes(name)),
    ),
  ),
  on(ProfileActions.addArtist, (state, { name }) => addFavourites(state, [name])),
  on(ProfileActions.removeArtist, (state, { name }) =>
    changeFavourites(
      state,
      state.favouriteArtists.filter((favourite) => favourite !== name),
    ),
  ),
  // Takes back those that the call should have added, but not artists that were favourites before.
  on(ProfileActions.addArtistError, (state, { names }) =>
    changeFavourites(
      state,
      state.favouriteArtists.filter(
        (name) => !names.includes(name) || state.confirmedFavouriteArtists.includes(name),
      ),
    ),
  ),
  on(ProfileActions.removeArtistError, (state, { names }) => addFavourites(state, names)),
);

function addFavourites(state: UserState, names: string[]): UserState {
  return changeFavourites(state, [...new Set([...state.favouriteArtists, ...names])]);
}

const confirmFavourites = (state: UserState, artists: string[]): UserState => ({
  ...changeFavourites(state, artists),
  confirmedFavouriteArtists: artists,
});

/** The rows of the artist search show who is a favourite, too. */
function changeFavourites(state: UserState, favouriteArtists: string[]): UserState {
  return {
    ...state,
    favouriteArtists,
    artistSearchResult: state.artistSearchResult.map((artist) => ({
      ...artist,
      favourite: favouriteArtists.includes(artist.name),
    })),
  };
}
