import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { buildHttpParams } from '@app/core/http/http-params';
import { contentType } from '@app/core/http/media-type';
import type { ContactForm, PartnerId, PrivacySettings, User } from '@app/core/records';

const JSON_HEADERS = { 'Content-Type': 'application/json' };

/** For calls whose answer is not read, whatever it holds. */
const UNREAD = { headers: JSON_HEADERS, responseType: 'text' } as const;

/** The back end's calls about what customers keep about themselves. Artists are known by their names. */
@Injectable({ providedIn: 'root' })
export class ProfileProvider {
  private readonly http = inject(HttpClient);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);

  fetchProfile$(): Observable<User> {
    return this.http.get<User>(this.url('/customer/profile'), { headers: contentType('customer') });
  }

  updateProfile$(user: Partial<User>): Observable<User> {
    return this.http.put<User>(this.url('/customer/profile'), this.withChannel(user), {
      headers: contentType('customer'),
    });
  }

  /** `imageData` is a PNG as base64 text without a data-URL header. */
  updateProfilePicture$({ imageData }: { imageData: string }): Observable<{ src: string }> {
    return this.http.put<{ src: string }>(
      this.url('/customer/profilepicture'),
      this.withChannel({ imageData }),
      { headers: contentType('singleimageupload') },
    );
  }

  deleteProfilePicture$(): Observable<unknown> {
    return this.http.get(this.url('/customer/profilepicture/delete'), UNREAD);
  }

  fetchPrivacySettings$(): Observable<PrivacySettings> {
    return this.http.get<PrivacySettings>(this.url('/user/checkprivacysettings'), {
      headers: contentType('privacy'),
    });
  }

  /** Takes only what changes; the answer is complete. */
  updatePrivacySettings$(settings: Partial<PrivacySettings>): Observable<PrivacySettings> {
    return this.http.put<PrivacySettings>(this.url('/customer/privacy'), this.withChannel(settings), {
      headers: contentType('privacy'),
    });
  }

  sendVerificationMail$(): Observable<unknown> {
    return this.http.get(this.url('/customer/confirmemail/sendlink'), {
      ...UNREAD,
      params: this.withChannel({}),
    });
  }

  /** The form for what a partner asks of everybody who books there. */
  fetchRequiredCustomerValuesForm$(partnerId: PartnerId): Observable<ContactForm> {
    return this.http.get<ContactForm>(this.url(`/customer/requiredinfo/${partnerId}`), {
      headers: JSON_HEADERS,
      params: this.withChannel({}),
    });
  }

  searchArtist$(name: string): Observable<string[]> {
    return this.http.get<string[]>(this.url('/artists'), {
      headers: JSON_HEADERS,
      params: buildHttpParams({ name }),
    });
  }

  fetchFavouriteArtists$(): Observable<string[]> {
    return this.http.get<string[]>(this.url('/customer/artists'), { headers: JSON_HEADERS });
  }

  /** Answers with all favourites, as does the removal. */
  addArtist$({ names }: { names: string[] }): Observable<string[]> {
    return this.http.put<string[]>(this.url('/customer/artists'), { names }, { headers: JSON_HEADERS });
  }

  removeArtist$(names: string[]): Observable<string[]> {
    return this.http.delete<string[]>(this.url('/customer/artists'), {
      headers: JSON_HEADERS,
      params: buildHttpParams({ names }),
    });
  }

  private withChannel<T extends object>(fields: T): T & { salesChannelKey: string } {
    return { ...fields, salesChannelKey: this.saleschannelConfig().SALESCHANNEL };
  }

  private url(path: string): string {
    return this.saleschannelConfig().BASE_API_URL + path;
  }
}
