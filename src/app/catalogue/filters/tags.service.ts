import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { Api } from '@app/core/http/api';
import type { Tag } from '@app/core/records';

@Injectable({ providedIn: 'root' })
export class TagsService {
  private readonly api = inject(Api);

  /** The kinds of events that the edition sorts its programme by. */
  fetchTags$(): Observable<Tag[]> {
    return this.api.get<Tag[]>('/tags', { withChannel: true, empty: [] });
  }
}
