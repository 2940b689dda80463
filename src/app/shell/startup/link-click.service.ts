import { DestroyRef, inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { fromEvent } from 'rxjs';
import { SystemBrowserPort } from '@app/core/platform/system-browser.port';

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
    const link = click.target instanceof Element && click.target.closest('a[href]');
    if (click.defaultPrevented || !(link instanceof HTMLAnchorElement)) return;
    if (link.hasAttribute('download') || ['mailto:', 'tel:'].includes(link.protocol)) return;

    if (!link.target) {
      click.preventDefault();
      void this.router.navigateByUrl(link.href.replace(`${location.origin}/`, ''));
    } else if (['_blank', '_system'].includes(link.target)) {
      click.preventDefault();
      void this.systemBrowser.open(link.href);
    }
  }
}
