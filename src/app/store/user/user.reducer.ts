import { createReducer } from '@ngrx/store';
import type { Artist, Device, User } from '@app/core/records';

export interface UserState {
  device?: Device;
  privacySettings?: User['privacySettings'];
  verifiedEmailRequired: boolean;
  updatingProfilePicture: boolean;
  updatingProfile: boolean;
  artistSearchResult: Artist[];
  fetchingArtists: boolean;
  fetchedArtistsAtLeastOnce: boolean;
  /** By name: the back end knows artists by nothing else. */
  favouriteArtists: string[];
}

export const initialUserState: UserState = {
  verifiedEmailRequired: false,
  updatingProfilePicture: false,
  updatingProfile: false,
  artistSearchResult: [],
  fetchingArtists: false,
  fetchedArtistsAtLeastOnce: false,
  favouriteArtists: [],
};

export const userReducer = createReducer(initialUserState);
