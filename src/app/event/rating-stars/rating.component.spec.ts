/*
 * Tries the stars in a real page, alone as a picture or bound to a form control between two plain
 * inputs, which give the tab key a place to come from and one to go to. Both ways append the
 * fixture's element to the document, because the locators and the drawing read from there. The
 * tests then compare the drawn icons, the focus and the state of the control.
 */
import { Component, inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';
import { beforeEach, describe, expect, it } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { RatingComponent } from './rating.component';

@Component({
  imports: [RatingComponent, ReactiveFormsModule],
  template: `
    <input aria-label="before" />
    <qz-rating [formControl]="control" [resettable]="resettable" />
    <input aria-label="after" />
  `,
})
class FormComponent {
  readonly control = new FormControl(0, { nonNullable: true });
  resettable = false;
}

/**
 * Fields of a table row that are not named here, such as `again`, are ignored. The control is
 * handed back so that a test can compare the form's value with what the page shows.
 */
function openForm({ stars = 0, resettable = false, disabled = false } = {}) {
  const fixture = TestBed.createComponent(FormComponent);
  const { control } = fixture.componentInstance;
  fixture.componentInstance.resettable = resettable;
  control.setValue(stars);
  if (disabled) control.disable();
  document.body.append(fixture.nativeElement as HTMLElement);
  return control;
}

const stars = page.getByRole('radio');
const SIGNS: Record<string, string> = { star: '*', 'star-half': '/', 'star-outline': '-' };
/**
 * An icon with an unknown name adds nothing, so the string would come out shorter than five signs
 * and fail the comparison.
 */
const drawing = () =>
  [...document.querySelectorAll('ion-icon')].map(({ name }) => SIGNS[name ?? '']).join('');

describe('RatingComponent', () => {
  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [provideTranslateService({ lang: 'en' })] });
    const rating = { stars: '{{rate}} of 5' };
    TestBed.inject(TranslateService).setTranslation('en', { performance: { rating } });
  });

  // The fourth star shows where the rounding turns: at 3.5 it lacks 0.5 and is drawn as a half, at
  // 3.6 it lacks 0.4 and is drawn full.
  it.each([
    { rate: 0, shown: '-----' },
    { rate: 3, shown: '***--' },
    { rate: 3.5, shown: '***/-' },
    { rate: 3.6, shown: '****-' },
    { rate: 5, shown: '*****' },
  ])('shows $rate as $shown, and reads it as one value', async ({ rate, shown }) => {
    const fixture = TestBed.createComponent(RatingComponent, {
      bindings: [inputBinding('rate', () => rate), inputBinding('readonly', () => true)],
    });
    document.body.append(fixture.nativeElement as HTMLElement);
    await expect.poll(drawing).toBe(shown);
    await expect.element(page.getByRole('img', { name: `${rate} of 5` })).toBeVisible();
    expect(document.querySelectorAll('button')).toHaveLength(0);
  });

  it.each([
    { resettable: false, again: 4 },
    { resettable: true, again: 0 },
  ])('takes 4 stars, and $again after another tap when resettable: $resettable', async (row) => {
    const control = openForm(row);
    await stars.nth(3).click();
    expect(control.value).toBe(4);
    await expect.element(stars.nth(3)).toBeChecked();
    await stars.nth(3).click();
    expect(control.value).toBe(row.again);
  });

  // From 4 the first arrow leads to 5. The next one wraps round to 1, and the arrow down goes on
  // to 2, which is index 1 among the radios.
  it('is one stop for the tab key, where the arrow keys choose the star', async () => {
    const control = openForm({ stars: 4 });
    await expect.element(stars.nth(3)).toBeChecked();
    await page.getByLabelText('before').click();
    await userEvent.tab();
    await userEvent.keyboard('{ArrowRight}');
    expect(control.value).toBe(5);
    await userEvent.keyboard('{ArrowRight}{ArrowDown}');
    expect(control.value).toBe(2);
    await expect.element(stars.nth(1)).toHaveFocus();
    await userEvent.tab();
    await expect.element(page.getByLabelText('after')).toHaveFocus();
    expect(control.touched).toBe(true);
  });

  it('shows what the form holds although it is disabled', async () => {
    const control = openForm({ disabled: true });
    // The value is set after disabling, so it has to get through `writeValue` while the stars are
    // blocked.
    control.setValue(2);
    await expect.poll(drawing).toBe('**---');
    await expect.element(stars.first()).toBeDisabled();
  });
});
