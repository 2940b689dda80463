import { inject, SecurityContext } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import type { IonicSafeString } from '@ionic/angular';
import { TranslateService } from '@ngx-translate/core';

/** Prepares the texts of alerts and toasts. */
export function injectOverlayTexts() {
  const translate = inject(TranslateService);
  const sanitizer = inject(DomSanitizer);

  /** A text that is no translation key comes back as it is. */
  const toText = <T extends string | undefined>(key: T): T => key && (translate.instant(key) as T);

  /** Messages are shown as HTML and may come from the back end; Ionic's own cleaning lets scripts through. */
  const toHtml = (message?: string | IonicSafeString) =>
    typeof message === 'string'
      ? (sanitizer.sanitize(SecurityContext.HTML, toText(message)) ?? undefined)
      : message;

  return { toText, toHtml };
}
