import { inject } from '@angular/core';
import type { InterpolationParameters } from '@ngx-translate/core';
import { TranslateService } from '@ngx-translate/core';

/** Gives the text of a translation key in the user's language. A key without a text comes back as it is. */
export function injectText(): (key: string, params?: InterpolationParameters) => string {
  const translate = inject(TranslateService);
  return (key, params) => translate.instant(key, params) as string;
}
