/*
 * Drives the rendered page in a browser against a store without effects, so a save gets no answer
 * unless the test dispatches `updateProfileSuccess` or `updateProfileError` itself. `open` logs a
 * user in, shows the page and returns the means to save and to look up recorded actions. Tests
 * type through `field`, save, and compare what was dispatched, above all the `user` and the
 * `unchanged` names of `updateProfile`. The page ignores a save while another is running, so a
 * test that wants a second update has to answer the first.
 */
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { describe, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import type { User } from '@app/core/records';
import { AuthActions } from '@app/store/auth/auth.actions';
import { AlertActions } from '@app/store/overlays/alert.actions';
import { ToastActions } from '@app/store/overlays/toast.actions';
import { ProfileActions } from '@app/store/user/profile.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { tap } from '@testing/tap';
import { ProfilePage } from './profile.page';

const anna: User = { id: 1, firstname: 'Anna', lastname: 'Adler', email: 'anna@example.test' };
/**
 * The form as JSON text, the way a profile carries it. Its entries stand for a required field, a
 * nested group, a default value and a repeated fixed field; the page drops that last one in favour
 * of its own `lastname`.
 */
const form = JSON.stringify([
  { key: 'phone', type: 'input', props: { label: 'Phone', required: true } },
  { key: 'address', fieldGroup: [{ key: 'stateCode', type: 'input', props: { label: 'State' } }] },
  { key: 'country', type: 'input', defaultValue: 'AT' },
  { key: 'lastname', type: 'input', props: { label: 'Family name', required: true } },
]);

async function open(user: User) {
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({ config: { ZENDESK: { forms: ['general-request'], SUBDOMAIN: 'lk' } }, effects: [] }),
      provideIonicAngular(),
    ],
  });
  const store = TestBed.inject(Store);
  // Has to come before the component is created: the page fills its form once, from the user it
  // finds in the store at that moment.
  store.dispatch(AuthActions.persistLogin({ user }));
  const actions = recordActions();
  const fixture = TestBed.createComponent(ProfilePage);
  const element = fixture.nativeElement as HTMLElement;
  // Ionic's content area takes its height from its parent, so the host needs one of its own for
  // the fields to be visible and clickable.
  element.style.cssText = 'display: flex; flex-direction: column; height: 800px';
  document.body.append(element);
  await fixture.whenStable();
  return {
    store,
    // Compares nothing but the type, so a bare `{ type }` is enough to ask with. It filters at
    // each call and therefore sees actions recorded after `open` returned.
    sent: ({ type }: Action) => actions.filter((action) => action.type === type),
    save: () => page.getByRole('button', { name: 'button.save' }).click(),
  };
}

/**
 * The page's own labels appear as translation keys here, with an asterisk for required fields,
 * while those of the back end's form are plain text.
 */
const field = (name: string) => page.getByRole('textbox', { name });
const { updateProfile, updateProfileError, updateProfileSuccess } = ProfileActions;
const toast = { type: ToastActions.create.type };

describe('ProfilePage', () => {
  it('saves what has changed, and says so once for each success', async () => {
    const { store, sent, save } = await open(anna);
    // Nothing is dirty yet, so an alert comes instead of an update. `savedAt` is still 0, which is
    // far enough from now not to pass for a double tap.
    await save();
    expect(sent({ type: AlertActions.create.type })).toHaveLength(1);

    await field('auth.lastname *').fill('Amsel');
    await save();
    // An empty password goes out as null. First name and e-mail address are stored and untouched,
    // so they are listed in `unchanged`.
    const user = { firstname: 'Anna', lastname: 'Amsel', email: 'anna@example.test', password: null };
    const change = updateProfile({ user, unchanged: ['firstname', 'email'] });
    expect(sent(change)).toEqual([change]);
    // Ends the saving but leaves the form dirty, so the next save sends the same change a second
    // time.
    store.dispatch(updateProfileError());

    await save();
    // A click on a busy machine would move a faked clock past the time of a double tap.
    const clock = vi.spyOn(Date, 'now').mockReturnValue(10_000);
    store.dispatch(updateProfileSuccess({ user: { ...anna, lastname: 'Amsel' } }));
    // The request has had its answer already; this further success must not bring a second toast.
    store.dispatch(updateProfileSuccess({ user: anna }));
    await expect.poll(() => sent(toast)).toHaveLength(1);

    // The second tap of a double one.
    await save();
    expect(sent({ type: AlertActions.create.type })).toHaveLength(1);

    // The save was noted at 10 000. The tap at the same reading was 0 ms later and was swallowed;
    // this one is 1 000 ms later, outside the double-tap time, and gets the alert for an unchanged
    // form.
    clock.mockReturnValue(11_000);
    await save();
    expect(sent({ type: updateProfile.type })).toHaveLength(2);
    expect(sent({ type: AlertActions.create.type })).toHaveLength(2);
  });

  it('takes a change back although its answer got lost', async () => {
    const { store, sent, save } = await open(anna);
    for (const email of ['adler@example.test', anna.email!]) {
      await field('auth.email *').fill(email);
      await save();
      store.dispatch(updateProfileError());
    }
    // The address equals the stored one again, but its field is still dirty. It must not be listed
    // as unchanged, because the first request may have been carried out although it seemed to
    // fail.
    expect(sent({ type: updateProfile.type }).at(-1)).toMatchObject({
      user: { email: anna.email },
      unchanged: ['firstname', 'lastname'],
    });
  });

  it('saves what was typed while it saved', async () => {
    const { store, sent, save } = await open(anna);
    await field('auth.lastname *').fill('Amsel');
    await save();
    await field('auth.lastname *').fill('Ammer');
    // The answer belongs to "Amsel" while the field already says "Ammer". The form differs from
    // what was sent, so it stays dirty and the next save is a real update.
    store.dispatch(updateProfileSuccess({ user: { ...anna, lastname: 'Amsel' } }));
    await expect.element(field('auth.lastname *')).toHaveValue('Ammer');
    await save();
    expect(sent({ type: updateProfile.type }).at(-1)).toMatchObject({ user: { lastname: 'Ammer' } });
  });

  it('sends one request for a tap, however it reaches the button', async () => {
    const { sent } = await open(anna);
    await field('auth.lastname *').fill('Amsel');
    const button = document.querySelector<HTMLElement>('ion-button[type=submit]')!;

    // The tap and the click follow each other without a pause for rendering, yet only one update
    // may go out.
    tap(button);
    button.click();

    expect(sent({ type: updateProfile.type })).toHaveLength(1);
  });

  it('asks for a better password at once, and keeps the weak one', async () => {
    const { sent, save } = await open(anna);
    const criteria = page.getByText('auth.not-fulfilling-password-criteria');
    // Found by its label, since a password input has no textbox role for `field` to match.
    const password = page.getByLabelText('auth.newpassword');

    await password.fill('abc');
    await expect.element(criteria).toBeVisible();
    await save();
    expect(sent({ type: updateProfile.type })).toEqual([]);

    await password.fill('Abcdefg1');
    await expect.element(criteria).not.toBeInTheDocument();
    await save();
    expect(sent({ type: updateProfile.type })).toMatchObject([{ user: { password: 'Abcdefg1' } }]);
  });

  it('adds what the back end asks for', async () => {
    const { sent, save } = await open({
      ...anna,
      address: { city: 'Wien', stateCode: 'XX' },
      requiredCustomerValues: { title: 'Your data', form },
    });
    await expect.element(page.getByRole('heading', { name: 'Your data' })).toBeVisible();
    await expect.element(field('State')).toHaveValue('');

    // Phone is required and still empty, so this save only moves the focus there.
    await save();
    await expect.element(field('Phone')).toHaveFocus();
    await field('Phone').fill('0123');
    await field('auth.lastname *').fill('Amsel');
    await save();
    // `city` has no field of its own and is still sent along with the address. `country` is
    // missing from `unchanged` because its value is the form's default and not one from the stored
    // profile; `phone` is missing because it was typed.
    expect(sent({ type: updateProfile.type })).toMatchObject([
      {
        user: { lastname: 'Amsel', phone: '0123', address: { city: 'Wien', stateCode: '' }, country: 'AT' },
        unchanged: ['firstname', 'email', 'address'],
      },
    ]);
  });

  it('keeps its heading when the form of the back end is unreadable', async () => {
    await open({ ...anna, requiredCustomerValues: { title: 'Your data', form: '<html>' } });
    await expect.element(page.getByRole('heading', { name: 'Your data' })).toBeVisible();
  });

  it.each([
    { user: { ...anna, firstname: undefined }, fields: ['auth.lastname *', 'auth.email *'], change: 0 },
    { user: { ...anna, nameReadOnly: true }, fields: ['auth.email *'], change: 1 },
  ])('lets $user.firstname with read-only name $user.nameReadOnly edit $fields', async (row) => {
    const { sent, save } = await open(row.user);
    // Names that are read-only are disabled inputs and drop out of this list.
    const editable = [...document.querySelectorAll('input:enabled:not([type=password])')];
    expect(editable.map((input) => input.closest('label')?.textContent.trim())).toEqual(row.fields);
    expect(page.getByRole('button', { name: 'user.profile.change-name' }).elements()).toHaveLength(
      row.change,
    );

    await field('auth.email *').fill('adler@example.test');
    await save();
    // Disabled fields are sent too, so a read-only name still arrives in full; a first name that
    // the profile lacks is sent as an empty string.
    const user = { firstname: row.user.firstname ?? '', lastname: 'Adler', email: 'adler@example.test' };
    expect(sent({ type: updateProfile.type })).toMatchObject([{ user }]);
  });
});
