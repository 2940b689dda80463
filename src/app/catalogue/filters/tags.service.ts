import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { Tag } from '@app/core/records';

@Injectable({ providedIn: 'root' })
export class TagsService {
  private readonly http = inject(HttpClient);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);

  /** The kinds of events that the edition sorts its programme by. */
  fetchTags$(): Observable<Tag[]> {
    const { BASE_API_URL, SALESCHANNEL } = this.saleschannelConfig();
    return this.http.get<Tag[]>(`${BASE_API_URL}/tags`, { params: { salesChannelKey: SALESCHANNEL } });
  }
}
