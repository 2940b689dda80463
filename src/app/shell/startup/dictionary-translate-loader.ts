import type { HttpClient } from '@angular/common/http';
import type { TranslateLoader, TranslationObject } from '@ngx-translate/core';
import { catchError, forkJoin, map, type Observable, of } from 'rxjs';
import { deepMerge } from '@app/core/config/deep-merge';
import { ANSWER_TIMEOUT_MS } from '@app/core/http/api';

/** A language's texts are the files that the edition lists for it, each laid over the ones before. */
export class DictionaryTranslateLoader implements TranslateLoader {
  constructor(
    private readonly http: HttpClient,
    private readonly dictionaries: Record<string, string[]>,
  ) {}

  getTranslation(language: string): Observable<TranslationObject> {
    const files = (this.dictionaries[language] ?? []).map((file) =>
      // The start waits for the texts.
      this.http
        .get<TranslationObject>(`./assets/i18n/${file}`, { timeout: ANSWER_TIMEOUT_MS })
        .pipe(catchError(() => of({}))),
    );
    return files.length ? forkJoin(files).pipe(map((layers) => deepMerge(...layers))) : of({});
  }
}
