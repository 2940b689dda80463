import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { Api } from '@app/core/http/api';

/** The short name of a promotion. Several promotions may share one. */
export interface PromotionTagLabel {
  tagLabel: string;
}

/** The back end's calls about promotions. */
@Injectable({ providedIn: 'root' })
export class PromotionProvider {
  private readonly api = inject(Api);

  fetchPromotionTags$({ showInFilter }: { showInFilter: boolean }): Observable<PromotionTagLabel[]> {
    return this.api.get<PromotionTagLabel[]>('/promotion/taglabels', {
      type: 'json',
      params: { showInFilter },
    });
  }
}
