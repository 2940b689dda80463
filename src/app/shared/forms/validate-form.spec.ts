/*
 * Tests the decorator that guards a submit method, first on a bare class with a form, then on the
 * focus it moves in a document. The focus cases use plain markup with the state classes that
 * Angular would set, and fake timers skip the delay.
 */
import { FormArray, FormControl, FormGroup, Validators } from '@angular/forms';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { validateForm } from './validate-form';

class SupportPage {
  readonly name = new FormControl('', Validators.required);
  /**
   * The control lies in a group within an array within a group, so marking and validating must
   * reach through all levels.
   */
  readonly supportForm = new FormGroup({ people: new FormArray([new FormGroup({ name: this.name })]) });
  readonly sent: string[] = [];

  @validateForm('supportForm')
  send(subject: string): void {
    this.sent.push(subject);
  }
}

describe('validateForm', () => {
  beforeEach(() => vi.useFakeTimers());

  afterEach(() => {
    vi.useRealTimers();
    document.body.replaceChildren();
  });

  it('runs the method, with its arguments, only on a valid form', () => {
    const page = new SupportPage();
    const checks = vi.fn();
    page.name.statusChanges.subscribe(checks);

    page.send('refund');
    expect(page.sent).toEqual([]);
    expect(page.name.touched).toBe(true);
    // The status was INVALID before too; the event comes only because a refused submit validates
    // the control again.
    expect(checks).toHaveBeenCalledWith('INVALID');

    page.name.setValue('Anna');
    page.send('refund');
    expect(page.sent).toEqual(['refund']);
  });

  const field = (id: string, state = 'ng-invalid') =>
    `<form><qz-form-input class="${state}"><input id="${id}"></qz-form-input></form>`;
  const generatedField = (id: string, state = 'ng-invalid') =>
    `<form><formly-form><ion-input class="${state}"><input id="${id}"></ion-input></formly-form></form>`;

  // In each case the field that must get the focus has the id "x". Generated fields win over
  // hand-written ones even when they come later in the document.
  it.each([
    { where: 'the first invalid field', html: field('valid', 'ng-valid') + field('x') + field('later') },
    { where: 'a generated field before others', html: field('by-hand') + generatedField('x') },
    {
      where: 'a generated switch',
      html: '<formly-form><ion-toggle class="ng-invalid" tabindex="0" id="x"></ion-toggle></formly-form>',
    },
    {
      where: 'a generated select',
      html: `<formly-form><ion-select class="ng-invalid" id="x"><template shadowrootmode="open"><button></button></template></ion-select></formly-form>`,
    },
    {
      where: 'a field beside a valid generated form',
      html: generatedField('valid', 'ng-valid') + field('x'),
    },
    {
      where: 'no field of a page below',
      html: `<div style="display: none">${field('hidden')}</div>` + field('x'),
    },
    {
      where: 'no field behind a modal',
      html: `<div aria-hidden="true">${field('behind')}</div>` + field('x'),
    },
  ])('puts the focus after 1.5 seconds into $where', ({ html }) => {
    // Unlike innerHTML, this turns a template with shadowrootmode into a real shadow root, which
    // the select case needs.
    document.body.setHTMLUnsafe(html);

    new SupportPage().send('refund');

    vi.advanceTimersByTime(1499);
    expect(document.activeElement).toBe(document.body);
    vi.advanceTimersByTime(1);
    // For the select, the button in the shadow root has the focus, and the document reports its
    // host.
    expect(document.activeElement?.id).toBe('x');
  });
});
