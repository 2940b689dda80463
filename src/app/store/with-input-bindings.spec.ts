import { Component, inject, input } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { signalStore } from '@ngrx/signals';
import { expect, it } from 'vitest';
import { withInputBindings } from './with-input-bindings';

const PageStore = signalStore(withInputBindings({ eventId: 0, performanceId: '' }));

@Component({ template: '{{ store.eventId() }}/{{ store.performanceId() }}', providers: [PageStore] })
class Page {
  readonly eventId = input.required<number>();
  readonly performanceId = input('');
  protected readonly store = inject(PageStore);

  constructor() {
    this.store.bindInputs({ eventId: this.eventId, performanceId: this.performanceId });
  }
}

it('keeps the store at the values of the page’s inputs', async () => {
  const page = TestBed.createComponent(Page);
  const element = page.nativeElement as HTMLElement;

  page.componentRef.setInput('eventId', 12);
  await page.whenStable();
  expect(element.textContent).toBe('12/');

  page.componentRef.setInput('performanceId', '345');
  await page.whenStable();
  expect(element.textContent).toBe('12/345');
});
