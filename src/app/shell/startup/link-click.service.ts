import { DestroyRef, inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { fromEvent } from 'rxjs';
import { closeOverlays } from '@app/core/overlays/close-overlays';
import { SystemBrowserPort } from '@app/core/platform/system-browser.port';
import { TAPPED } from '../routes/dead-end.service';

/** Keeps links in the texts of the back end and of the hosts from replacing the app by another page. */
@Injectable({ providedIn: 'root' })
export class LinkClickService {
  private readonly destroyRef = inject(DestroyRef);
  private readonly router = inject(Router);
  private readonly systemBrowser = inject(SystemBrowserPort);

  overrideSystemLinkBehaviour(): void {
    fromEvent<MouseEvent>(document, 'click')
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((click) => this.followLink(click));
  }

  private followLink(click: MouseEvent): void {
    const link = click.composedPath().find(isLink);
    if (click.defaultPrevented || !link || ['mailto:', 'tel:'].includes(link.protocol)) return;

    const home = `${location.origin}/`;
    const isOwn = link.href.startsWith(home);
    // A browser downloads only from the app's own origin. Elsewhere it follows the link instead.
    if (link.hasAttribute('download') && (isOwn || link.protocol === 'blob:')) return;

    click.preventDefault();
    const address = link.getAttribute('href') ?? '';
    if (address.startsWith('#')) {
      scrollToPlace(link, address.slice(1));
    } else if (/^\s*www\./i.test(address)) {
      // Without a scheme it would be a page of the app.
      void this.systemBrowser.open(address);
    } else if (isOwn && !['_blank', '_system'].includes(link.target)) {
      // The text may lie in a modal.
      closeOverlays();
      void this.router.navigateByUrl(link.href.slice(home.length), TAPPED);
    } else {
      // `SystemBrowserPort` opens web pages and ignores every other scheme.
      void this.systemBrowser.open(link.href);
    }
  }
}

/** `SafeHtmlPipe` marks the places in a text. */
function scrollToPlace(link: Element, place: string): void {
  const page = link.closest('.ion-page') ?? document.body;
  page.querySelector(`[data-place="${CSS.escape(place)}"]`)?.scrollIntoView({ behavior: 'smooth' });
}

function isLink(target: EventTarget): target is HTMLAnchorElement | HTMLAreaElement {
  return (
    (target instanceof HTMLAnchorElement || target instanceof HTMLAreaElement) && target.hasAttribute('href')
  );
}
