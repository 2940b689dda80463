import type { PipeTransform } from '@angular/core';
import { inject, Pipe } from '@angular/core';
import { RUNTIME } from '@app/core/platform/runtime';

/** Names the system, or completes the path of a picture that exists once for each system. */
@Pipe({ name: 'platform' })
export class PlatformPipe implements PipeTransform {
  private readonly runtime = inject(RUNTIME);

  transform(text?: string | null): string {
    return text?.replace('<platform>', this.runtime.platform) ?? this.runtime.platform;
  }
}
