import { inject } from '@angular/core';
import { Router } from '@angular/router';

/**
 * Remembers the page that is on top, and says later whether it still is. A late answer must not lead somebody on who has
 * gone elsewhere.
 */
export function injectStillHere(): () => () => boolean {
  const router = inject(Router);
  return () => {
    const { url } = router;
    return () => router.url === url;
  };
}
