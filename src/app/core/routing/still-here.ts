import { inject } from '@angular/core';
import { Router } from '@angular/router';

/**
 * Remembers the page that is on top, and says later whether it still is. A late answer must not lead somebody on who has
 * gone elsewhere, or is on the way: a page appears only when its code is there.
 */
export function injectStillHere(): () => () => boolean {
  const router = inject(Router);
  const destination = () => {
    const { finalUrl, extractedUrl } = router.currentNavigation() ?? {};
    const next = finalUrl ?? extractedUrl;
    return next ? router.serializeUrl(next) : router.url;
  };
  return () => {
    const { url } = router;
    return () => destination() === url;
  };
}
