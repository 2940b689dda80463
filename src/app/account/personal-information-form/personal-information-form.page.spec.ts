import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import type { Action } from '@ngrx/store';
import { ScannedActionsSubject, Store } from '@ngrx/store';
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { ModalController } from '@app/core/overlays/modal-controller';
import { AuthActions } from '@app/store/auth/auth.actions';
import { ProfileActions } from '@app/store/user/profile.actions';
import { provideTestApp } from '@testing/app';
import { PersonalInformationFormPage } from './personal-information-form.page';

const user = { id: 1, email: 'anna@example.test', phone: '0123', firstname: 'Anna' };

async function open(form: string, optional = false) {
  const dismiss = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({ effects: [] }),
      provideIonicAngular(),
      { provide: ModalController, useValue: { dismiss } },
    ],
  });
  const store = TestBed.inject(Store);
  store.dispatch(AuthActions.persistLogin({ user }));
  const saved: Action[] = [];
  TestBed.inject(ScannedActionsSubject).subscribe((action) => {
    if (action.type === ProfileActions.updateProfile.type) saved.push(action);
  });
  const fixture = TestBed.createComponent(PersonalInformationFormPage);
  fixture.componentRef.setInput('contactForm', { title: 'your details', form, perTicket: false, optional });
  const host = fixture.nativeElement as HTMLElement;
  Object.assign(host.style, { display: 'flex', flexDirection: 'column', height: '100vh' });
  document.body.append(host);
  await fixture.whenStable();
  return { store, saved, dismiss };
}

it('closes once the completed profile is saved, and stays open after a failure', async () => {
  const { store, saved, dismiss } = await open(`[
    { "key": "phone", "type": "input", "props": { "label": "Phone", "required": true } },
    { "key": "birthplace", "type": "input", "props": { "label": "Birthplace", "required": true } }
  ]`);
  const send = page.getByRole('button', { name: 'contact.buttons.send' });
  await expect.element(page.getByLabelText('Phone')).toHaveValue('0123');
  await send.click();
  expect(saved).toEqual([]);

  await page.getByLabelText('Birthplace').fill('Graz');
  await send.click();
  const complete = { phone: '0123', birthplace: 'Graz', email: 'anna@example.test' };
  await expect.element(page.getByLabelText('loading.labels.wait')).toBeVisible();
  document.querySelector('form')!.requestSubmit();
  expect(saved, 'one request, however often it is sent').toEqual([
    ProfileActions.updateProfile({ user: complete }),
  ]);

  store.dispatch(ProfileActions.updateProfileError());
  store.dispatch(ProfileActions.updateProfileSuccess({ user }));
  expect(dismiss).not.toHaveBeenCalled();

  await send.click();
  store.dispatch(ProfileActions.updateProfileSuccess({ user }));
  expect(dismiss).toHaveBeenCalledExactlyOnceWith({ canContinue: true, refuse: false });
});

it.each([
  { form: '[]', optional: true, button: 'contact.buttons.refuse', refuse: true },
  { form: '<html>', optional: true, button: 'button.close', refuse: false },
])('closes with "$button"', async ({ form, optional, button, refuse }) => {
  const { dismiss } = await open(form, optional);
  expect(document.querySelectorAll('form')).toHaveLength(form === '[]' ? 1 : 0);
  await page.getByRole('button', { name: button }).click();
  expect(dismiss).toHaveBeenCalledExactlyOnceWith({ canContinue: false, refuse });
});
