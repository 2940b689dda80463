import { inject } from '@angular/core';
import { Router } from '@angular/router';

/**
 * Remembers the page that is on top, and says later whether it still is. A late answer must not lead somebody on who
 * has gone elsewhere, or is on the way: a page appears only when its code is there. If the next page was waiting
 * already, such as for a login, the user counts as here until it appears.
 */
export function injectStillHere(): () => () => boolean {
  const router = inject(Router);
  return () => {
    const { url } = router;
    const waiting = router.currentNavigation();
    return () => {
      const navigation = router.currentNavigation();
      if (!navigation || navigation === waiting) return router.url === url;
      return router.serializeUrl(navigation.finalUrl ?? navigation.extractedUrl) === url;
    };
  };
}
