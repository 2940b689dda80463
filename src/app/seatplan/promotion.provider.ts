import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';

/** The short name of a promotion. Several promotions may share one. */
export interface PromotionTagLabel {
  tagLabel: string;
}

/** The back end's calls about promotions. */
@Injectable({ providedIn: 'root' })
export class PromotionProvider {
  private readonly http = inject(HttpClient);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);

  fetchPromotionTags$({ showInFilter }: { showInFilter: boolean }): Observable<PromotionTagLabel[]> {
    const { BASE_API_URL } = this.saleschannelConfig();
    return this.http.get<PromotionTagLabel[]>(`${BASE_API_URL}/promotion/taglabels`, {
      headers: { 'Content-Type': 'application/json' },
      params: { showInFilter },
    });
  }
}
