/*
 * Checks that a press of the back button goes to an open list before anything else. A fake
 * `Platform` collects the handlers in a set, `press` runs them with `leave` as the next one in
 * line, and destroying the component must empty the set.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Platform } from '@ionic/angular/platform';
import { expect, it, vi } from 'vitest';
import { provideTestApp } from '@testing/app';
import { closeByBackButton } from './close-by-back-button';

@Component({ template: '' })
class List {
  readonly isOpen = signal(true);

  constructor() {
    closeByBackButton(this.isOpen, () => this.isOpen.set(false));
  }
}

it('closes an open list first, unless its page lies below another', () => {
  const held = new Set<(next: () => void) => void>();
  const subscribeWithPriority = (_priority: number, handle: (next: () => void) => void) => {
    held.add(handle);
    return { unsubscribe: () => held.delete(handle) };
  };
  TestBed.configureTestingModule({
    providers: [provideTestApp(), { provide: Platform, useValue: { backButton: { subscribeWithPriority } } }],
  });
  const list = TestBed.createComponent(List);
  const { isOpen } = list.componentInstance;
  const leave = vi.fn();
  const press = () => held.forEach((handle) => handle(leave));

  press();
  expect([isOpen(), leave.mock.calls.length]).toEqual([false, 0]);
  press();
  expect(leave).toHaveBeenCalledOnce();

  // `closest` starts at the element itself, so the class on the host is enough. The list stays
  // open, and the press is passed on: `leave` goes from 1 call to 2.
  isOpen.set(true);
  (list.nativeElement as HTMLElement).className = 'ion-page-hidden';
  press();
  expect([isOpen(), leave.mock.calls.length]).toEqual([true, 2]);

  list.destroy();
  expect(held.size).toBe(0);
});
