import { createAction, props } from '@ngrx/store';
import type { Action } from '@ngrx/store';
import type { Device, PartnerId, PrivacySettings, User } from '@app/core/records';

export const ProfileActions = {
  fetchPrivacySettings: createAction('[Settings] Fetch Privacy Settings'),
  fetchPrivacySettingsSuccess: createAction(
    '[Settings] Fetch Privacy Settings Success',
    props<{ privacySettings: NonNullable<User['privacySettings']> }>(),
  ),
  fetchPrivacySettingsError: createAction('[Settings] Fetch Privacy Settings Error'),

  updateTracking: createAction('[Settings] Update Tracking', props<{ allowTracking: boolean }>()),
  updateTrackingSettings: createAction(
    '[Settings] Update Tracking Settings',
    props<{ privacySettings: Partial<PrivacySettings> }>(),
  ),
  updateTrackingSettingsSuccess: createAction(
    '[Settings] Update Tracking Settings Success',
    props<{ privacySettings: PrivacySettings }>(),
  ),
  updateTrackingSettingsError: createAction('[Settings] Update Tracking Settings Error'),
  updatePushSettings: createAction(
    '[Settings] Update Push Settings',
    props<{ privacySettings: Partial<PrivacySettings> }>(),
  ),
  updatePushSettingsSuccess: createAction(
    '[Settings] Update Push Settings Success',
    props<{ privacySettings: PrivacySettings }>(),
  ),
  updatePushSettingsError: createAction('[Settings] Update Push Settings Error'),
  updateEmailSettings: createAction(
    '[Settings] Update Email Settings',
    props<{ privacySettings: Partial<PrivacySettings> }>(),
  ),
  updateEmailSettingsSuccess: createAction(
    '[Settings] Update Email Settings Success',
    props<{ privacySettings: PrivacySettings }>(),
  ),
  updateEmailSettingsError: createAction('[Settings] Update Email Settings Error'),

  /** `manually` is set when the user has moved the switch, so that a failure gets an answer too. */
  changeNotificationSettings: createAction(
    '[Settings] Change Notification Settings',
    props<{ allowPush: boolean; manually?: boolean }>(),
  ),
  changeNotificationSettingsSuccess: createAction(
    '[Settings] Change Notification Settings Success',
    props<{ updatedSettings: Device }>(),
  ),
  fetchDevice: createAction('[Settings] Fetch Device'),
  fetchDeviceSuccess: createAction('[Settings] Fetch Device Success', props<{ device: Device }>()),

  /** The fields of `unchanged` are sent as the back end holds them now: another device may have changed them. */
  updateProfile: createAction(
    '[Profile] Update Profile',
    props<{ user: Partial<User>; unchanged?: string[] }>(),
  ),
  updateProfileSuccess: createAction('[Profile] Update Profile Success', props<{ user: User }>()),
  updateProfileError: createAction('[Profile] Update Profile Error'),
  /** `imageData` is base64 text without a data-URL header. */
  updateProfilePicture: createAction('[Profile] Update Profile Picture', props<{ imageData: string }>()),
  updateProfilePictureSuccess: createAction(
    '[Profile] Update Profile Picture Success',
    props<{ src: string }>(),
  ),
  updateProfilePictureError: createAction('[Profile] Update Profile Picture Error'),
  deleteProfilePicture: createAction('[Profile] Delete Profile Picture'),
  deleteProfilePictureSuccess: createAction('[Profile] Delete Profile Picture Success'),
  deleteProfilePictureError: createAction('[Profile] Delete Profile Picture Error'),
  fetchProfile: createAction('[Profile] Fetch Profile'),
  fetchProfileSuccess: createAction('[Profile] Fetch Profile Success', props<{ user: User }>()),
  fetchProfileError: createAction('[Profile] Fetch Profile Error'),
  sendVerificationMail: createAction('[Profile] Send Verification Mail'),
  sendVerificationMailSuccess: createAction('[Profile] Send Verification Mail Success'),
  sendVerificationMailError: createAction('[Profile] Send Verification Mail Error'),
  /** `continueAction` is repeated once the partner's customer form is complete. */
  updateRequiredCustomerValues: createAction(
    '[Profile] Update required customer values',
    props<{ partnerId: PartnerId; continueAction: Action }>(),
  ),
  /** The customer would rather not say, or the form can't be had. */
  requiredCustomerValuesMissing: createAction('[Profile] Required customer values missing'),

  searchArtist: createAction('[Profile] Search artist', props<{ name: string }>()),
  searchArtistSuccess: createAction('[Profile] Search artist Success', props<{ artists: string[] }>()),
  searchArtistError: createAction('[Profile] Search artist Error'),
  clearArtistSearch: createAction('[Profile] Clear artist Search'),
  fetchFavouriteArtists: createAction('[Profile] Fetch favourite artists'),
  fetchFavouriteArtistsSuccess: createAction(
    '[Profile] Fetch favourite artists Success',
    props<{ artists: string[] }>(),
  ),
  fetchFavouriteArtistsError: createAction('[Profile] Fetch favourite artists Error'),
  addArtist: createAction('[Profile] Add artist', props<{ name: string }>()),
  addArtistSuccess: createAction('[Profile] Add artist Success', props<{ artists: string[] }>()),
  addArtistError: createAction('[Profile] Add artist Error', props<{ names: string[] }>()),
  removeArtist: createAction('[Profile] Remove artist', props<{ name: string }>()),
  removeArtistSuccess: createAction('[Profile] Remove artist Success', props<{ artists: string[] }>()),
  removeArtistError: createAction('[Profile] Remove artist Error', props<{ names: string[] }>()),

  updateLanguage: createAction('[Profile] Update language', props<{ user: User }>()),
  updateLanguageSuccess: createAction('[Profile] Update language Success'),
  updateLanguageError: createAction('[Profile] Update language Error'),
};
