import { TestBed } from '@angular/core/testing';
import { Platform } from '@ionic/angular/platform';
import { afterEach, expect, it, vi } from 'vitest';
import { provideTestApp } from '@testing/app';
import { injectPageBackButton } from './page-back-button';

afterEach(() => document.querySelector('ion-modal')?.remove());

it.each([
  { what: 'nothing lies over it', overlay: undefined, isPages: true },
  { what: 'a modal lies over it', overlay: 'show-modal', isPages: false },
  { what: 'it keeps a closed modal', overlay: 'overlay-hidden', isPages: true },
])('is a page’s own when $what', ({ overlay, isPages }) => {
  if (overlay)
    document.body.append(Object.assign(document.createElement('ion-modal'), { className: overlay }));
  const subscribeWithPriority = vi.fn<(priority: number, press: (next: () => void) => void) => void>();
  TestBed.configureTestingModule({
    providers: [provideTestApp(), { provide: Platform, useValue: { backButton: { subscribeWithPriority } } }],
  });
  const [goBack, next] = [vi.fn(), vi.fn()];
  TestBed.runInInjectionContext(injectPageBackButton)(3, goBack);
  subscribeWithPriority.mock.calls[0][1](next);
  expect([goBack.mock.calls.length, next.mock.calls.length]).toEqual(isPages ? [1, 0] : [0, 1]);
});
