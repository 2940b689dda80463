/*
 * Tests the submit button with real touches sent to the browser, and with those of the tap helper
 * where a case needs exact control. Each test starts with a newly rendered form and a submit spy
 * whose count is reset. The form is far taller than the viewport, so that a finger can scroll it.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { IonButton } from '@ionic/angular/ion-button';
import { beforeEach, expect, it, vi } from 'vitest';
import { cdp, page, userEvent } from 'vitest/browser';
import { tap } from '@testing/tap';
import { SubmitAtTouchDirective } from './submit-at-touch.directive';

/**
 * Cancelled, or the browser would load a new page and end the test.
 */
const submit = vi.fn((event: Event) => event.preventDefault());

@Component({
  imports: [IonButton, SubmitAtTouchDirective],
  template: `
    <form style="height: 2000px; padding-top: 300px" (submit)="submit($event)">
      <ion-button type="submit" qzSubmitAtTouch>Register</ion-button>
    </form>
  `,
})
class FormComponent {
  protected readonly submit = submit;
}

let button: HTMLElement;

/** Moves a finger, which begins on the button. The browser scrolls and clicks as it does on a phone. */
async function touch(...distances: number[]): Promise<void> {
  const session = cdp() as unknown as { send(method: string, parameters: object): Promise<void> };
  const { left, top } = button.getBoundingClientRect();
  for (const [step, distance] of [0, ...distances].entries()) {
    // A positive distance moves the finger up, which scrolls the page down.
    const touchPoints = [{ x: left + 10, y: top + 10 - distance }];
    await session.send('Input.dispatchTouchEvent', { type: step ? 'touchMove' : 'touchStart', touchPoints });
  }
  await session.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
}

beforeEach(async () => {
  submit.mockClear();
  await page.viewport(390, 600);
  const fixture = TestBed.createComponent(FormComponent);
  const element = fixture.nativeElement as HTMLElement;
  document.body.append(element);
  await fixture.whenStable();
  button = element.querySelector('ion-button')!;
  await expect.element(page.getByRole('button')).toBeVisible();
});

it('submits once, however it is pressed', async () => {
  // The directive clicks at the end of the touch and cancels the browser's own click, so the count
  // is 1, not 2.
  await touch();
  expect(submit).toHaveBeenCalledTimes(1);
  await userEvent.click(button);
  expect(submit).toHaveBeenCalledTimes(2);
  await userEvent.keyboard('{Enter}');
  expect(submit).toHaveBeenCalledTimes(3);
});

it('submits although the keyboard closes, and the button is no longer under the finger', async () => {
  // Moves the button as a closing keyboard would. The finger stays put on the screen, so its
  // distance is 0 and the tap counts.
  button.addEventListener('touchstart', () => (button.style.translate = '0 200px'));
  await touch();
  expect(submit).toHaveBeenCalledOnce();
});

it('lets a finger scroll the page', async () => {
  await touch(40, 140);
  await expect.poll(() => document.scrollingElement!.scrollTop).toBeGreaterThan(0);
  expect(submit).not.toHaveBeenCalled();
});

it('ignores a finger that slides off, or stops a page that still scrolls', () => {
  // 60 pixels exceed the tap radius of 10. In the next call the touch can't be cancelled, so no
  // start is remembered.
  tap(button, { distance: 60 });
  tap(button, { cancelable: false });
  expect(submit).not.toHaveBeenCalled();
  tap(button);
  expect(submit).toHaveBeenCalledOnce();
});
