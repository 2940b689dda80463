/*
 * Gives the back end's customer endpoints typed methods: each public one puts together a path,
 * options and, for a put, a body, hands them to the shared `Api` and returns its observable as it
 * is, so failures are left to `Api` and the callers. Nothing is cached here. The puts for the
 * profile, its picture and the privacy settings run their body through `withChannel`, some gets
 * ask for the channel by an option of the same name, and the calls about artists do neither.
 */
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import type { CallOptions } from '@app/core/http/api';
import { Api, UPLOAD_TIMEOUT_MS } from '@app/core/http/api';
import type { ContactForm, PartnerId, PrivacySettings, User } from '@app/core/records';

/** The back end's calls about what customers keep about themselves. Artists are known by their names. */
@Injectable({ providedIn: 'root' })
export class ProfileProvider {
  private readonly api = inject(Api);

  fetchProfile$(): Observable<User> {
    return this.api.get<User>('/customer/profile', { type: 'customer', isUpdate: true });
  }

  /**
   * Options of the caller are spread last, so they can replace `type` and `isUpdate` as well as
   * add to them.
   */
  updateProfile$(user: Partial<User>, options?: CallOptions): Observable<User> {
    return this.api.put<User>('/customer/profile', this.withChannel(user), {
      type: 'customer',
      isUpdate: true,
      ...options,
    });
  }

  /** `imageData` is a PNG as base64 text without a data-URL header. */
  updateProfilePicture$({ imageData }: { imageData: string }): Observable<{ src: string }> {
    return this.api.put<{ src: string }>('/customer/profilepicture', this.withChannel({ imageData }), {
      type: 'singleimageupload',
      timeout: UPLOAD_TIMEOUT_MS,
    });
  }

  /**
   * Changes data although it is sent as a GET, as does `sendVerificationMail$`, so neither may be
   * repeated or fetched ahead like a plain read.
   */
  deleteProfilePicture$(): Observable<unknown> {
    return this.api.get('/customer/profilepicture/delete', { type: 'json', unread: true, changes: true });
  }

  fetchPrivacySettings$(): Observable<PrivacySettings> {
    return this.api.get<PrivacySettings>('/user/checkprivacysettings', { type: 'privacy' });
  }

  /** Takes only what changes; the answer is complete. */
  updatePrivacySettings$(settings: Partial<PrivacySettings>): Observable<PrivacySettings> {
    return this.api.put<PrivacySettings>('/customer/privacy', this.withChannel(settings), {
      type: 'privacy',
    });
  }

  sendVerificationMail$(): Observable<unknown> {
    return this.api.get('/customer/confirmemail/sendlink', {
      type: 'json',
      unread: true,
      withChannel: true,
      changes: true,
    });
  }

  /** The form for what a partner asks of everybody who books there. */
  fetchRequiredCustomerValuesForm$(partnerId: PartnerId): Observable<ContactForm> {
    return this.api.get<ContactForm>(`/customer/requiredinfo/${partnerId}`, {
      type: 'json',
      withChannel: true,
    });
  }

  searchArtist$(name: string): Observable<string[]> {
    return this.api.get<string[]>('/artists', { type: 'json', params: { name }, empty: [] });
  }

  fetchFavouriteArtists$(): Observable<string[]> {
    return this.api.get<string[]>('/customer/artists', { type: 'json', empty: [] });
  }

  /** Answers with all favourites, as does the removal. */
  addArtist$({ names }: { names: string[] }): Observable<string[]> {
    return this.api.put<string[]>('/customer/artists', { names }, { type: 'json' });
  }

  /**
   * The names travel in `params`, not in a body as with `addArtist$`.
   */
  removeArtist$(names: string[]): Observable<string[]> {
    return this.api.delete<string[]>('/customer/artists', { type: 'json', params: { names }, empty: [] });
  }

  /**
   * Copies the fields, so the caller's object stays as it was. The key is written last and wins
   * over a `salesChannelKey` already in `fields`. It is read at each call, so a body built earlier
   * keeps the channel of its time.
   */
  private withChannel<T extends object>(fields: T): T & { salesChannelKey: string } {
    return { ...fields, salesChannelKey: this.api.channel };
  }
}
