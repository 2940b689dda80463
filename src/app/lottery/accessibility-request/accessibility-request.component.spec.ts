/*
 * Renders the request dialogue against the real reducer, with a single ticket in the cart, and
 * clicks faster than the view is refreshed. The draft then shows which taps were let through.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideState, Store } from '@ngrx/store';
import { expect, it } from 'vitest';
import { PreOrdersActions } from '@app/store/pre-orders/pre-orders.actions';
import { preOrdersReducer } from '@app/store/pre-orders/pre-orders.reducer';
import { provideTestApp } from '@testing/app';
import { AccessibilityDraft } from './accessibility-draft';
import { AccessibilityRequestComponent } from './accessibility-request.component';

it('counts neither more wheelchairs than tickets nor less than none, however quick the taps', () => {
  TestBed.configureTestingModule({
    providers: [provideTestApp(), provideState('preOrders', preOrdersReducer)],
  });
  const cart = { eventId: 5, performanceId: '7' };
  const price = { label: 'Ticket', price: 20, currency: 'EUR' };
  // One ticket in the cart sets the limit for both counters together to one person.
  TestBed.inject<Store>(Store).dispatch(PreOrdersActions.addTicketToCart({ ...cart, price }));
  const draft = new AccessibilityDraft(signal(undefined));
  const fixture = TestBed.createComponent(AccessibilityRequestComponent);
  fixture.componentRef.setInput('performanceId', cart.performanceId);
  fixture.componentRef.setInput('draft', draft);
  fixture.detectChanges();

  const host = fixture.nativeElement as HTMLElement;
  // Each stepper has two buttons, less and more. The gap skips the one for less in the second
  // stepper.
  const [remove, add, , addTransfer] = host.querySelectorAll<HTMLElement>('qz-ticket-stepper ion-button');
  // Nothing is rendered between the clicks, so the buttons can't be disabled in time. The first
  // click takes the only ticket, and the other two are refused.
  for (const button of [add, add, addTransfer]) button.click();
  expect(draft.toRequest()).toMatchObject({ numberOfWheelchairSeats: 1, numberOfADANonWheelchairSeats: 0 });
  remove.click();
  // The count is back at 0 after the first click, and this one must not make it -1.
  remove.click();
  expect(draft.numberOfWheelchairSeats()).toBe(0);
});
