import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { provideStore, Store } from '@ngrx/store';
import { provideTranslateService } from '@ngx-translate/core';
import { expect, it, vi } from 'vitest';
import { ModalController } from '@app/core/overlays/modal-controller';
import { ErrorProvider } from '@app/core/errors/error.provider';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { rootReducers } from '@app/store/root.reducer';
import { provideTestConfig } from '../../../testing/saleschannel-config';
import { LoginComponent } from './login.component';

it('signs the user in, after saying what was wrong before', async () => {
  const dismiss = vi.fn();
  const presentErrorAlert = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideIonicAngular(),
      provideStore(rootReducers),
      provideTestConfig(),
      provideTranslateService(),
      { provide: ModalController, useValue: { dismiss } },
      { provide: ErrorProvider, useValue: { presentErrorAlert } },
    ],
  });
  const login = TestBed.createComponent(LoginComponent);
  document.body.append(login.nativeElement as HTMLElement);
  const backend = TestBed.inject(HttpTestingController);
  await login.whenStable();

  const form = (login.nativeElement as HTMLElement).querySelector('form')!;
  const fill = async (name: string, value: string) => {
    const field = form.querySelector<HTMLIonInputElement>(`ion-input[formControlName=${name}]`)!;
    const input = await field.getInputElement();
    input.value = value;
    input.dispatchEvent(new InputEvent('input', { bubbles: true }));
  };
  const submit = () => {
    form.requestSubmit();
    return backend.match(({ url }) => url.endsWith('/login'));
  };

  await fill('email', 'anna@example.test');
  expect(submit()).toEqual([]);

  await fill('password', 'wrong');
  submit()[0].flush({ errorStatusLabel: 'UNAUTHORIZED' }, { status: 401, statusText: 'Unauthorized' });
  expect(presentErrorAlert).toHaveBeenCalledWith(
    expect.objectContaining({ status: 401 }),
    'auth.login.error.',
  );
  expect(dismiss).not.toHaveBeenCalled();

  await fill('password', 'secret');
  const [call] = submit();
  expect(call.request.body).toEqual({
    email: 'anna@example.test',
    password: 'secret',
    currentSalesChannelKey: 'lk',
  });
  call.flush({ id: 7, authenticated: true });
  await login.whenStable();
  expect(TestBed.inject(Store).selectSignal(AuthSelectors.selectUserId)()).toBe(7);
  expect(dismiss).toHaveBeenCalledWith({ authenticated: true });
});
