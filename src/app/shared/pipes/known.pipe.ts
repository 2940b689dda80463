import type { PipeTransform } from '@angular/core';
import { inject, Pipe } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';

/**
 * For translation keys with a word of the back end in them, such as a state or a reason. The back end may learn new
 * words before the app has a text for them. `other` then takes the place of the key, or an empty text.
 */
export function injectKnownKey(): (key: string, other?: string) => string {
  const translate = inject(TranslateService);
  return (key, other = '') => (translate.instant(key) === key ? other : key);
}

@Pipe({ name: 'known' })
export class KnownPipe implements PipeTransform {
  readonly transform = injectKnownKey();
}
