import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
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
  TestBed.configureTestingModule({ providers: [provideTestApp()] });
  const list = TestBed.createComponent(List);
  const leave = vi.fn();
  const press = () => {
    const register = (_: number, handle: (next: () => void) => void) => handle(leave);
    document.dispatchEvent(new CustomEvent('ionBackButton', { detail: { register } }));
  };
  press();
  expect([list.componentInstance.isOpen(), leave.mock.calls.length]).toEqual([false, 0]);
  press();
  expect(leave).toHaveBeenCalledOnce();

  list.componentInstance.isOpen.set(true);
  (list.nativeElement as HTMLElement).className = 'ion-page-hidden';
  press();
  expect([list.componentInstance.isOpen(), leave.mock.calls.length]).toEqual([true, 2]);
  list.destroy();
  press();
  expect(leave).toHaveBeenCalledTimes(2);
});
