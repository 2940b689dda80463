import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { contentType } from '@app/core/http/media-type';
import type { ContextInfo, CookieRequest, Cookies, CookieSession } from '@app/core/records';

/** The back end's calls about accounts and sessions. */
@Injectable({ providedIn: 'root' })
export class AuthProvider {
  private readonly http = inject(HttpClient);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);

  /** Describes the device. A browser always gives the same description, so that it counts as one device. */
  collectContextInfo(): Promise<ContextInfo> {
    return Promise.resolve({
      device_model: 'testmodel',
      device_platform: 'testplatform',
      device_uuid: 'testuuid',
      device_version: 'testversion',
      navigator_userAgent: 'Mozilla/5.0 (Linux; Android 10; Mobile)',
      location_protocol: 'http:',
      window_innerHeight: 640,
      window_innerWidth: 384,
      locale_preferredlanguage: 'de',
      salesChannel: this.saleschannelConfig().SALESCHANNEL,
    });
  }

  /** Obtains the session that belongs to the cookies, or a new one. */
  requestCookies$(contextInfos: ContextInfo, cookies: Cookies): Observable<CookieSession> {
    const { BASE_API_URL, SALESCHANNEL } = this.saleschannelConfig();
    const body: CookieRequest = {
      contextInfos,
      cookies,
      timeZoneId: Intl.DateTimeFormat().resolvedOptions().timeZone,
      salesChannel: SALESCHANNEL,
    };
    return this.http.post<CookieSession>(`${BASE_API_URL}/cookie`, body, { headers: contentType('cookie') });
  }
}
