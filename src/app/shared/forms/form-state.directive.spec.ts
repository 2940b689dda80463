/*
 * Checks that the directive gathers several quick changes of a template-driven form into one
 * report per output.
 */
import { Component, viewChild } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormsModule, NgForm } from '@angular/forms';
import { expect, it, vi } from 'vitest';
import { waitFor } from '@testing/wait';
import { FormStateDirective } from './form-state.directive';

@Component({
  imports: [FormsModule, FormStateDirective],
  template: `
    <form
      (formValueChange)="report('value', $event)"
      (dirtyChange)="report('dirty', $event)"
      (validChange)="report('valid', $event)"
    >
      <input name="code" ngModel required />
    </form>
  `,
})
class CodePage {
  readonly form = viewChild.required(NgForm);
  readonly report = vi.fn();
}

it('reports the state of a form once for several changes in a row', async () => {
  const fixture = TestBed.createComponent(CodePage);
  await fixture.whenStable();
  const { form, report } = fixture.componentInstance;
  // The form reports once by itself at the start, as invalid since the code is empty. This is
  // awaited and cleared so that it can't mix with the reports under test.
  await waitFor(() => expect(report).toHaveBeenLastCalledWith('valid', false));
  report.mockClear();

  // Setting a value from code leaves the form pristine, so dirty is set by hand.
  form().control.markAsDirty();
  for (const code of ['a', 'ab', 'abc']) form().setValue({ code });
  // The outputs wait for a timer, which can't fire within this synchronous stretch.
  expect(report).not.toHaveBeenCalled();

  await waitFor(() => expect(report).toHaveBeenCalled());
  expect(report.mock.calls).toEqual([
    ['value', { code: 'abc' }],
    ['dirty', true],
    ['valid', true],
  ]);
});
