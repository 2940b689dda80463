import type { PipeTransform } from '@angular/core';
import { inject, Pipe } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';

/** Completes the path of a picture that exists once for each language. */
@Pipe({ name: 'locale' })
export class LocalePipe implements PipeTransform {
  private readonly translate = inject(TranslateService);

  transform(text: string): string {
    return text.replace('<locale>', this.translate.getCurrentLang() ?? 'de');
  }
}
