/*
 * Posts tickets and files to the address that the configuration gives for the desk. The two calls
 * treat failure differently: a ticket's error reaches the caller, while an upload's becomes
 * undefined.
 */
import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, of } from 'rxjs';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { ANSWER_TIMEOUT_MS, UPLOAD_TIMEOUT_MS } from '@app/core/http/api';
import { buildHttpParams } from '@app/core/http/http-params';
import type { SupportTicketData } from '@app/core/records';

/**
 * Both levels are optional, so a caller has to check for the token even after a successful call.
 */
interface UploadAnswer {
  upload?: { token?: string };
}

/** Calls Zendesk, the edition's support desk. These calls carry none of the session's headers. */
@Injectable({ providedIn: 'root' })
export class ZendeskProvider {
  private readonly http = inject(HttpClient);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);

  /**
   * The answer is taken as plain text, so an empty or unexpected body can't turn a sent ticket
   * into a parsing error.
   */
  sendTicket$(data: SupportTicketData): Observable<unknown> {
    return this.http.post(this.url('/api/v2/requests.json'), JSON.stringify(data), {
      headers: { 'Content-Type': 'application/json', Accept: 'application/json' },
      responseType: 'text',
      timeout: ANSWER_TIMEOUT_MS,
    });
  }

  /** A failed upload yields no token, and the request goes out without that attachment. */
  uploadAttachment$({ name }: File, content: ArrayBuffer): Observable<UploadAnswer | undefined> {
    return this.http
      .post<UploadAnswer>(this.url('/api/v2/uploads.json'), content, {
        headers: { 'Content-Type': 'application/binary' },
        params: buildHttpParams({ filename: name }),
        timeout: UPLOAD_TIMEOUT_MS,
      })
      .pipe(catchError(() => of(undefined)));
  }

  /**
   * Reads the configuration at each call, so a changed edition takes effect with the next request.
   * Without a subdomain, the placeholder is simply removed.
   */
  private url(path: string): string {
    const { services, ZENDESK } = this.saleschannelConfig();
    const { supportDeskUrl = '' } = services;
    return supportDeskUrl.replace('<subdomain>', ZENDESK?.SUBDOMAIN ?? '') + path;
  }
}
