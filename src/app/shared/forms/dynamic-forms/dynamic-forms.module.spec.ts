/*
 * Runs generated forms in a browser, from the JSON text through `parseFields` and Formly to the
 * controls on the page. `ContactPage` hosts a form of eleven fields, which each test creates
 * afresh. The first test sends the form incomplete, then fills it in and compares the model, so
 * its steps depend on their order. The others check the frames in a component made as for an
 * overlay, and the day shown for a stored moment.
 */
import { Component, createComponent, EnvironmentInjector, Injector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormGroup } from '@angular/forms';
import { provideIonicAngular } from '@ionic/angular/provide';
import { provideTranslateService } from '@ngx-translate/core';
import { expect, it } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { DynamicFormsModule } from './dynamic-forms.module';
import { parseFields } from './parse-fields';

/**
 * The button has no `type`, so it submits the form, which brings up the errors of fields nobody
 * has touched.
 */
@Component({
  imports: [DynamicFormsModule],
  template: `
    <form [formGroup]="form">
      <formly-form [form]="form" [fields]="fields" [model]="model" />
      <button>Send</button>
    </form>
  `,
})
class ContactPage {
  readonly form = new FormGroup({});
  /**
   * Three blanks satisfy Angular's plain `required`. `requiredTrimmed` is added for the type
   * `input` but not for `custom`, so `phone` is refused and `note` passes.
   */
  readonly model: Record<string, unknown> = { phone: '   ', note: '   ' };
  readonly fields = parseFields(`[
    { "key": "phone", "type": "input", "props": { "label": "Phone", "required": true } },
    { "key": "note", "type": "custom", "props": { "label": "Note", "required": true } },
    { "key": "country", "type": "select", "props": {
      "label": "Country", "options": [{ "label": "Austria", "value": "AT" }]
    } },
    { "key": "genres", "type": "select", "props": {
      "label": "Genres", "multiple": true, "options": [{ "label": "Opera" }, { "label": "Ballet" }]
    } },
    { "key": "wishes", "type": "textarea", "props": { "label": "Wishes" } },
    { "key": "diet", "type": "radio", "props": {
      "label": "Diet", "required": true, "options": [{ "label": "Vegan" }, { "label": "Any", "value": "ANY" }]
    } },
    { "key": "birthday", "type": "datetime", "props": { "label": "Birthday", "required": true } },
    { "key": "terms", "type": "checkbox", "props": { "label": "Terms", "required": true },
      "validation": { "messages": { "required": "Please agree." } } },
    { "key": "news", "type": "toggle", "props": { "label": "News", "required": true } },
    { "key": "wheelchair", "type": "boolean", "props": { "label": "Wheelchair", "required": true } },
    { "key": "age", "type": "integer", "props": { "label": "Age" } }
  ]`);
}

it('shows the fields that the back end defines, and their errors after a submit', async () => {
  TestBed.configureTestingModule({ providers: [provideIonicAngular(), provideTranslateService()] });
  const fixture = TestBed.createComponent(ContactPage);
  // The locators and `document.querySelectorAll` find only what is attached to the document.
  document.body.append(fixture.nativeElement as HTMLElement);
  await fixture.whenStable();
  const { form, model } = fixture.componentInstance;
  // A function, so that `expect.poll` reads the page anew at each try.
  const errors = () => [...document.querySelectorAll('.input-error')].map(({ textContent }) => textContent);

  const phone = page.getByLabelText('Phone');
  await expect.element(phone).toHaveAttribute('aria-required', 'true');
  await expect.element(page.getByLabelText('Country')).toHaveAttribute('aria-required', 'false');
  for (const label of ['Phone *', 'Diet *', 'Birthday *', 'Terms *', 'News *']) {
    await expect.element(page.getByText(label, { exact: true }).first()).toBeVisible();
  }
  // The blank phone number is invalid already, but Formly holds errors back until a field is
  // touched or the form is sent.
  expect(errors()).toEqual([]);

  await page.getByRole('button', { name: 'Send' }).click();
  // No translations are loaded, so ngx-translate gives back the key itself.
  const missing = 'dynamic-form.required';
  // In the order of the fields: phone, diet, birthday, terms, news, wheelchair. Only `terms`
  // brings its own message.
  await expect.poll(errors).toEqual([missing, missing, missing, 'Please agree.', missing, missing]);
  await expect.element(phone).toHaveAccessibleDescription('dynamic-form.required');

  await phone.fill('0123');
  await page.getByLabelText('Age').fill('33');
  await page.getByLabelText('Wishes').fill('An aisle seat');
  await page.getByRole('radio', { name: 'Vegan' }).click();
  await page.getByRole('switch', { name: 'News' }).first().click();
  await page.getByLabelText('Birthday').fill('2001-02-03');
  // Ticked and unticked again, the box holds `false` instead of nothing. That is an answer for a
  // `boolean`, while `terms` below is refused in the same state.
  const wheelchair = page.getByRole('checkbox', { name: 'Wheelchair' }).first();
  await wheelchair.click();
  await wheelchair.click();
  const terms = page.getByRole('checkbox', { name: 'Terms' }).first();
  await terms.click();
  await expect.poll(errors).toEqual([]);
  await terms.click();
  await expect.poll(errors).toEqual(['Please agree.']);
  await terms.click();
  const [country, genres] = document.querySelectorAll('ion-select');
  await userEvent.click(country);
  await page.getByRole('radio', { name: 'Austria' }).click();
  await page.getByRole('button', { name: 'OK' }).click();
  // The second dialog has an OK button as well, so the first must be gone before the page is
  // searched for one.
  await expect.poll(() => document.querySelector('ion-alert')).toBeNull();
  await userEvent.click(genres);
  for (const name of ['Opera', 'Ballet']) await page.getByRole('checkbox', { name }).click();
  await page.getByRole('button', { name: 'OK' }).click();
  await expect.poll(() => form.valid).toBe(true);
  // Options without a value are stored by their label, such as `'Opera'`, while Austria is stored
  // as `'AT'`. `integer` inherits the input type `number`, so the age is a number and no text.
  expect(model).toEqual({
    phone: '0123',
    note: '   ',
    country: 'AT',
    genres: ['Opera', 'Ballet'],
    wishes: 'An aisle seat',
    diet: 'Vegan',
    birthday: '2001-02-03',
    terms: true,
    news: true,
    wheelchair: false,
    age: 33,
  });
  expect(errors()).toEqual([]);
});

it('frames its fields in a modal, too', () => {
  TestBed.configureTestingModule({ providers: [provideIonicAngular(), provideTranslateService()] });
  const environmentInjector = TestBed.inject(EnvironmentInjector);
  // Creates the component as Ionic does for an overlay.
  const elementInjector = Injector.create({ providers: [], parent: environmentInjector });
  const contactPage = createComponent(ContactPage, { environmentInjector, elementInjector });
  // `createComponent` attaches the component to no application, so nothing is rendered until asked
  // for.
  contactPage.changeDetectorRef.detectChanges();
  const fields = (contactPage.location.nativeElement as HTMLElement).querySelectorAll('.input-container');
  // One frame for each field of `ContactPage`. Without the registered wrappers there would be
  // none.
  expect(fields).toHaveLength(11);
});

// `toDay` adds eleven hours in UTC and takes the date. The first moment is 15:00 UTC on 2
// February, which becomes 02:00 on the 3rd; the third goes from 23:00 to 10:00 on the 3rd. The
// last has no offset, is read as UTC and ends at 23:00 on the same day.
it.each(['2001-02-03T00:00:00+09:00', '2001-02-03T05:00:00Z', '2001-02-02T23:00:00Z', '2001-02-03T12:00:00'])(
  'shows the day that is stored as %s',
  async (birthday) => {
    TestBed.configureTestingModule({ providers: [provideIonicAngular(), provideTranslateService()] });
    const fixture = TestBed.createComponent(ContactPage);
    document.body.append(fixture.nativeElement as HTMLElement);
    // Must be in the model before the date field starts, because the field converts its value just
    // once, in `ngOnInit`.
    fixture.componentInstance.model['birthday'] = birthday;
    await fixture.whenStable();
    await expect.element(page.getByLabelText('Birthday')).toHaveValue('2001-02-03');
  },
);
