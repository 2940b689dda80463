import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { buildHttpParams } from '@app/core/http/http-params';
import type { MediaTypeName } from '@app/core/http/media-type';
import { contentType } from '@app/core/http/media-type';
import type { Faq, LegalText } from '@app/core/records';
import { LegalTextType } from '@app/core/records';

/** The edition's own texts. */
@Injectable({ providedIn: 'root' })
export class SaleschannelService {
  private readonly http = inject(HttpClient);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);

  private readonly uri = '/saleschannels';
  private readonly MEDIA_TYPE_TC = 'termsandconditions';
  private readonly MEDIA_TYPE_PP = 'privacypolicy';
  private readonly MEDIA_TYPE_FAQ = 'faq';

  fetchLegalText$(legalTextType: LegalTextType): Observable<LegalText> {
    return legalTextType === LegalTextType.PRIVACY_POLICY
      ? this.fetchPrivacyPolicy$()
      : this.fetchTermsAndConditions$();
  }

  fetchTermsAndConditions$(): Observable<LegalText> {
    return this.fetch$(this.MEDIA_TYPE_TC);
  }

  fetchPrivacyPolicy$(): Observable<LegalText> {
    return this.fetch$(this.MEDIA_TYPE_PP);
  }

  fetchFAQs$(): Observable<Faq[]> {
    return this.fetch$(this.MEDIA_TYPE_FAQ);
  }

  /** Every text lies under the name of its media type. */
  private fetch$<T>(mediaType: MediaTypeName): Observable<T> {
    const { BASE_API_URL, SALESCHANNEL } = this.saleschannelConfig();
    return this.http.get<T>(`${BASE_API_URL}${this.uri}/${mediaType}`, {
      headers: contentType(mediaType),
      params: buildHttpParams({ salesChannelKey: SALESCHANNEL }),
    });
  }
}
