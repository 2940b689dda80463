/*
 * Checks when a touch takes the focus out of a card field and hides the keyboard: on iOS alone,
 * and only if the touch lands outside the holders of the fields. The hosted form never finishes
 * loading here, so an input placed by hand takes the part of the frame that would have the focus.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { HostedCardFormPort } from '@app/core/platform/hosted-card-form.port';
import { KeyboardPort } from '@app/core/platform/keyboard.port';
import { RUNTIME } from '@app/core/platform/runtime';
import { provideTestApp } from '@testing/app';
import { IosCreditCardFormComponent } from './ios-credit-card-form.component';

it.each([
  { platform: 'ios', touched: 'section', closes: true },
  { platform: 'ios', touched: '.holder', closes: false },
  { platform: 'android', touched: 'section', closes: false },
])('closes the keyboard after a touch on $touched on $platform: $closes', async (row) => {
  const hide = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      provideTestApp(),
      { provide: RUNTIME, useValue: { isNative: true, platform: row.platform } },
      { provide: KeyboardPort, useValue: { hide } },
      { provide: HostedCardFormPort, useValue: { load: () => new Promise(() => undefined) } },
    ],
  });
  const fixture = TestBed.createComponent(IosCreditCardFormComponent);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const field = document.createElement('input');
  element.querySelector('#inputCcPan')!.append(field);
  // The component looks at the document's active element, so the field has to have the focus
  // before the touch.
  field.focus();

  const target = element.querySelector(row.touched)!;
  const touches = [new Touch({ identifier: 1, target })];
  // The event has to bubble, as the listener sits on the host element and not on the touched one.
  target.dispatchEvent(new TouchEvent('touchstart', { bubbles: true, touches, targetTouches: touches }));
  expect(document.activeElement === field).toBe(!row.closes);
  // True counts as 1 and false as 0. Destroying the component hides the keyboard too, so this is
  // counted while it still exists.
  expect(hide).toHaveBeenCalledTimes(Number(row.closes));
});
