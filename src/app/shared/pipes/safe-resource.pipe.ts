import type { PipeTransform } from '@angular/core';
import { inject, Pipe } from '@angular/core';
import type { SafeResourceUrl } from '@angular/platform-browser';
import { DomSanitizer } from '@angular/platform-browser';

/** The source of an embedded frame or image, outside or at the app's own address; null for one that must not be embedded. */
@Pipe({ name: 'safeResource' })
export class SafeResourcePipe implements PipeTransform {
  private readonly sanitizer = inject(DomSanitizer);

  transform(address: string | null | undefined): SafeResourceUrl | null {
    return address && /^(https:\/\/|data:image\/|\/[^/\\])/i.test(address)
      ? this.sanitizer.bypassSecurityTrustResourceUrl(address)
      : null;
  }
}
