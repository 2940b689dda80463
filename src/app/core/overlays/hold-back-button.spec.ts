/*
 * Runs the handler that `holdBackButton` registers against pages in different states. Each row may
 * put an overlay into the document or a class on the page, and says whether the press is the
 * page's own. A press must end in either `goBack` or `next`, except on an inert page on top, where
 * it ends in neither.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Platform } from '@ionic/angular/platform';
import { afterEach, expect, it, vi } from 'vitest';
import { provideTestApp } from '@testing/app';
import { holdBackButton } from './hold-back-button';

type Press = (next: () => void) => void;

const goBack = vi.fn();

@Component({ template: '' })
class Page {
  constructor() {
    holdBackButton(3, goBack);
  }
}

// The overlay is appended to the body, outside the component, so it would otherwise still cover
// the page in the next row.
afterEach(() => document.querySelector('.overlay')?.remove());

it.each([
  { what: 'nothing lies over it', isPages: true },
  { what: 'a modal lies over it', overlay: 'ion-modal', isPages: false },
  { what: 'an action sheet lies over it', overlay: 'ion-action-sheet', isPages: false },
  { what: 'it keeps a closed modal', overlay: 'ion-modal', className: 'overlay-hidden', isPages: true },
  { what: 'it lies below another page', pageClass: 'ion-page-hidden', isPages: false },
  { what: 'it has yet to appear', pageClass: 'ion-page-invisible', isPages: false },
])('is a page’s own when $what', ({ overlay, className = '', pageClass = '', isPages }) => {
  if (overlay) {
    const element = document.createElement(overlay);
    document.body.append(Object.assign(element, { className: `overlay ${className}` }));
  }
  const held = new Set<Press>();
  const subscribeWithPriority = (_priority: number, press: Press) => {
    held.add(press);
    return { unsubscribe: () => held.delete(press) };
  };
  TestBed.configureTestingModule({
    providers: [provideTestApp(), { provide: Platform, useValue: { backButton: { subscribeWithPriority } } }],
  });
  const page = TestBed.createComponent(Page);
  (page.nativeElement as HTMLElement).className = pageClass;

  // All rows share `goBack`, so the calls of the row before have to go.
  goBack.mockClear();
  const next = vi.fn();
  held.forEach((press) => press(next));
  expect([goBack.mock.calls.length, next.mock.calls.length]).toEqual(isPages ? [1, 0] : [0, 1]);

  // With `inert` a page on top swallows the press, and its count stays at 1. A covered or hidden
  // page still passes the press on, and its count stays at 0.
  (page.nativeElement as HTMLElement).inert = true;
  held.forEach((press) => press(next));
  expect(goBack.mock.calls.length, 'no press where no tap counts').toBe(isPages ? 1 : 0);

  page.destroy();
  expect(held.size).toBe(0);
});
