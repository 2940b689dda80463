/*
 * Calls the handler that `injectPageBackButton` registers, with and without an overlay in the
 * document. An open overlay must send the press on to `next`, while a closed one that is still in
 * the document must not keep it from `goBack`.
 */
import { TestBed } from '@angular/core/testing';
import { Platform } from '@ionic/angular/platform';
import { afterEach, expect, it, vi } from 'vitest';
import { provideTestApp } from '@testing/app';
import { injectPageBackButton } from './page-back-button';

afterEach(() => document.querySelector('.overlay')?.remove());

it.each([
  { what: 'nothing lies over it', isPages: true },
  { what: 'a modal lies over it', overlay: 'ion-modal', isPages: false },
  { what: 'an action sheet lies over it', overlay: 'ion-action-sheet', isPages: false },
  { what: 'it keeps a closed modal', overlay: 'ion-modal', className: 'overlay-hidden', isPages: true },
])('is a page’s own when $what', ({ overlay, className = '', isPages }) => {
  if (overlay) {
    const element = document.createElement(overlay);
    document.body.append(Object.assign(element, { className: `overlay ${className}` }));
  }
  const subscribeWithPriority = vi.fn<(priority: number, press: (next: () => void) => void) => void>();
  TestBed.configureTestingModule({
    providers: [provideTestApp(), { provide: Platform, useValue: { backButton: { subscribeWithPriority } } }],
  });
  const [goBack, next] = [vi.fn(), vi.fn()];
  // Only the outer function calls `inject` and needs the context; the one it returns can be called
  // anywhere.
  TestBed.runInInjectionContext(injectPageBackButton)(3, goBack);
  // The second argument of the first registration is the page's handler.
  subscribeWithPriority.mock.calls[0][1](next);
  expect([goBack.mock.calls.length, next.mock.calls.length]).toEqual(isPages ? [1, 0] : [0, 1]);
});
