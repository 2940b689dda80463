import type { PipeTransform } from '@angular/core';
import { inject, Pipe } from '@angular/core';
import type { SafeResourceUrl } from '@angular/platform-browser';
import { DomSanitizer } from '@angular/platform-browser';

/** The source of a frame or image, here or on another site; null for an address that must not be embedded. */
@Pipe({ name: 'safeResource' })
export class SafeResourcePipe implements PipeTransform {
  private readonly sanitizer = inject(DomSanitizer);

  transform(source: string | null | undefined): SafeResourceUrl | null {
    // In the native shell, an address without a protocol would take over that of the shell.
    const address = source?.replace(/^\/\//, 'https://');
    return address && /^(https:\/\/|data:image\/|\/[^/\\])/i.test(address)
      ? this.sanitizer.bypassSecurityTrustResourceUrl(address)
      : null;
  }
}
