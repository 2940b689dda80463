import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';

/** Asks the back end to vouch for the signed-in user elsewhere. */
@Injectable()
export class JwtService {
  private readonly http = inject(HttpClient);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);

  /** Asks for a token for the ticket wallet. The call carries no record, so its media type is that of plain text. */
  generateTrueTicketToken$(): Observable<string> {
    return this.http.post(`${this.saleschannelConfig().BASE_API_URL}/jwt/external/session`, null, {
      headers: { 'Content-Type': 'text/plain' },
      responseType: 'text',
    });
  }
}
