/*
 * Reads the texts through Api, with one private method that builds the path and passes the same
 * name on as the media type. For the FAQs that gives '/saleschannels/faq' with the type 'faq'.
 */
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { Api } from '@app/core/http/api';
import type { MediaTypeName } from '@app/core/http/media-type';
import type { Faq, LegalText } from '@app/core/records';
import { LegalTextType } from '@app/core/records';

/** The edition's own texts. */
@Injectable({ providedIn: 'root' })
export class SaleschannelService {
  private readonly api = inject(Api);

  private readonly uri = '/saleschannels';
  private readonly MEDIA_TYPE_TC = 'termsandconditions';
  private readonly MEDIA_TYPE_PP = 'privacypolicy';
  private readonly MEDIA_TYPE_FAQ = 'faq';

  /**
   * The choice has no third branch: whatever isn't PRIVACY_POLICY gets the terms and conditions,
   * also a type that is added later.
   */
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

  /**
   * Hands over [] as `empty`, which the legal texts leave undefined.
   */
  fetchFAQs$(): Observable<Faq[]> {
    return this.fetch$(this.MEDIA_TYPE_FAQ, []);
  }

  /** The path of each text ends with the name of its media type. */
  private fetch$<T>(mediaType: MediaTypeName, empty?: T): Observable<T> {
    return this.api.get<T>(`${this.uri}/${mediaType}`, { type: mediaType, withChannel: true, empty });
  }
}
