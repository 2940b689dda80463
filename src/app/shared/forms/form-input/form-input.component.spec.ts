/*
 * Tests the form field in a real browser, inside a reactive page and a template-driven one. Each
 * test mounts a page with open(), acts as a user does, and reads back names, descriptions, values
 * or focus. No translations are loaded, so errors appear as keys that hold the field's name and
 * the error, such as form.email.required. Errors are mostly polled, since the DOM follows a change
 * only after Angular has rendered.
 */
import type { Type } from '@angular/core';
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { AbstractControl } from '@angular/forms';
import { FormControl, FormGroup, FormsModule, ReactiveFormsModule, Validators } from '@angular/forms';
import { provideIonicAngular } from '@ionic/angular/provide';
import { provideTranslateService } from '@ngx-translate/core';
import { afterEach, describe, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { validateForm } from '../validate-form';
import { FormInputComponent } from './form-input.component';

@Component({
  imports: [FormInputComponent, ReactiveFormsModule],
  template: `
    <form [formGroup]="form" (ngSubmit)="send()">
      <qz-form-input
        formControlName="email"
        name="email"
        type="email"
        enterkeyhint="next"
        label="Email"
        ariaDescribedby="hint"
      />
      <qz-form-input formControlName="password" name="password" type="password" label="Password" />
      <qz-form-input
        formControlName="salutation"
        name="salutation"
        type="select"
        label="auth.salutation"
        [selectOptions]="['MR', 'MS']"
      />
      <qz-form-input formControlName="subject" name="subject" type="textarea" label="Subject" />
      <button>Send</button>
      <p id="hint">Yours</p>
    </form>
  `,
})
class ReactivePage {
  /**
   * The password alone starts valid. The rule of "subject" returns a "required" error too but
   * isn't Validators.required, so the field can fail without being marked with a star.
   */
  readonly form = new FormGroup({
    email: new FormControl('', [Validators.required, Validators.email]),
    password: new FormControl('secret', Validators.required),
    salutation: new FormControl('', Validators.required),
    subject: new FormControl('', ({ value }: AbstractControl<string>) => (value ? null : { required: true })),
  });

  /**
   * The form is still invalid when a test submits it, so the decorator must keep this method from
   * running; a call would throw.
   */
  @validateForm()
  send(): void {
    throw new Error('An invalid form was sent.');
  }
}

@Component({
  imports: [FormInputComponent, FormsModule],
  template: '<form><qz-form-input name="code" label="Code" required [(ngModel)]="code" /></form>',
})
class TemplateDrivenPage {
  code = 'A1';
}

async function open<T>(component: Type<T>) {
  TestBed.configureTestingModule({ providers: [provideIonicAngular(), provideTranslateService()] });
  const fixture = TestBed.createComponent(component);
  document.body.append(fixture.nativeElement as HTMLElement);
  await fixture.whenStable();
  return fixture.componentInstance;
}

/**
 * A password input has no textbox role, which is why the tests look it up by its label instead.
 */
const field = (name: string) => page.getByRole('textbox', { name });
const errors = () => [...document.querySelectorAll('.input-error')].map(({ textContent }) => textContent);

describe('FormInputComponent', () => {
  afterEach(() => {
    vi.useRealTimers();
    // The attribute sits on the shared body and would reach the next test.
    delete document.body.dataset['saleschannel'];
  });

  it('shows the errors of a field that the user has left', async () => {
    const { form } = await open(ReactivePage);
    const email = field('Email *');
    await expect.element(email).toHaveAccessibleDescription('Yours');

    await email.click();
    // Entering the field already marks it as touched, but errors stay hidden while it has the
    // focus. Tabbing out reveals them.
    await userEvent.tab();
    await expect.poll(errors).toEqual(['form.email.required']);
    await expect.element(email).toHaveAccessibleDescription('Yours form.email.required');
    await expect.element(email).toHaveAttribute('aria-invalid', 'true');

    // "anna" is no email address, yet the list empties, because filling puts the focus back into
    // the field.
    await email.fill('anna');
    await expect.poll(errors).toEqual([]);
    await userEvent.tab();
    await expect.poll(errors).toEqual(['form.email.email']);

    await email.fill('anna@example.test');
    await userEvent.tab();
    await expect.element(email).not.toHaveAttribute('aria-invalid');
    expect(errors()).toEqual([]);
    expect(form.value.email).toBe('anna@example.test');
  });

  it('moves no field when an error of one line comes and goes', async () => {
    document.body.dataset['saleschannel'] = 'lk';
    await open(ReactivePage);
    // Compares the upper edges, so an error that pushes the fields below it down by even one line
    // is noticed.
    const places = () =>
      [...document.querySelectorAll('ion-input, ion-textarea')].map((box) => box.getBoundingClientRect().top);
    const before = places();

    await field('Email *').click();
    await userEvent.tab();
    await expect.poll(errors).toEqual(['form.email.required']);
    expect(places()).toEqual(before);
  });

  it('shows all errors after a refused submit, and leads to the first', async () => {
    await open(ReactivePage);
    // Only setTimeout is faked, so the 1.5 seconds before the focus moves can be skipped while
    // other clocks keep running.
    vi.useFakeTimers({ toFake: ['setTimeout'] });
    await page.getByRole('button', { name: 'Send' }).click();
    vi.runAllTimers();
    vi.useRealTimers();

    await expect.element(field('Email *')).toHaveFocus();
    // The email is invalid too, but it now has the focus and so hides its error. The password
    // holds "secret" and is valid.
    await expect.poll(errors).toEqual(['form.salutation.required', 'form.subject.required']);
    await expect
      .element(page.getByRole('button', { name: 'auth.salutation.label *' }))
      .toHaveAttribute('aria-invalid', 'true');
  });

  it('leads to the next field where the enter key says so', async () => {
    await open(ReactivePage);
    await field('Email *').click();
    await userEvent.keyboard('{Enter}');
    await expect.element(page.getByLabelText('Password *')).toHaveFocus();
  });

  it('marks only fields with the standard rule as required', async () => {
    await open(ReactivePage);
    const labels = [...document.querySelectorAll('.label-text, [slot=label]')].map((label) =>
      label.textContent.trim(),
    );
    expect(labels).toEqual(['Email *', 'Password *', 'Subject']);
  });

  it('shows and hides a password', async () => {
    await open(ReactivePage);
    const password = page.getByLabelText('Password *');
    await expect.element(password).toHaveAttribute('type', 'password');
    expect(document.querySelectorAll('[type=password] .input-clear-icon')).toHaveLength(0);

    await page.getByRole('button', { name: 'form-input.show-password' }).click();
    await expect.element(password).toHaveAttribute('type', 'text');
    await expect.element(password).toHaveValue('secret');

    await page.getByRole('button', { name: 'form-input.hide-password' }).click();
    await expect.element(password).toHaveAttribute('type', 'password');
  });

  it('follows the form', async () => {
    const { form } = await open(ReactivePage);
    const subject = field('Subject');
    await subject.fill('Refund');
    expect(form.value.subject).toBe('Refund');

    // Here the form changes the field: the reset arrives through writeValue and the disabling
    // through setDisabledState.
    form.controls.subject.reset('');
    form.controls.subject.disable();
    await expect.element(subject).toHaveValue('');
    await expect.element(subject).toBeDisabled();
  });

  it('takes part in a template-driven form', async () => {
    const component = await open(TemplateDrivenPage);
    // The star comes from the "required" attribute, which the component reads through Angular's
    // RequiredValidator on the same element.
    const code = field('Code *');
    await expect.element(code).toHaveValue('A1');
    await code.fill('B2');
    expect(component.code).toBe('B2');
  });
});
