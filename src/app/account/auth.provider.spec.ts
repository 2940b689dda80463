/*
 * Checks what AuthProvider sends and stores: the device description for phone and browser, the
 * address and body of three requests, and the order of the storage writes for a login link. Each
 * request case subscribes to one call and reads what reaches Angular's HTTP test controller. No
 * answer is ever flushed, so these cases cover the outgoing half only.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import type { Observable } from 'rxjs';
import { expect, it } from 'vitest';
import { DevicePort } from '@app/core/platform/device.port';
import { RUNTIME } from '@app/core/platform/runtime';
import { StorageService } from '@app/core/storage/storage.service';
import { provideTestApp } from '@testing/app';
import { AuthProvider } from './auth.provider';

// The expected 2024012003 is 2024 * 1,000,000 + 12 * 1,000 + 3, which is what a version starting
// with 2024.12.3 gives. In the browser case the port's "phone" must not show up, because the fixed
// description is used there.
it.each([
  {
    isNative: true,
    device: { device_uuid: 'phone', device_model: 'Phone 3', appContainerVersion: 2024012003 },
  },
  { isNative: false, device: { device_uuid: 'testuuid', device_model: 'testmodel' } },
])('describes the device, native: $isNative', async ({ isNative, device }) => {
  const info = { model: 'Phone 3', platform: 'ios', osVersion: '19.1' };
  TestBed.configureTestingModule({
    providers: [
      provideTestApp(),
      { provide: RUNTIME, useValue: { isNative, platform: 'ios', isTablet: false } },
      {
        provide: DevicePort,
        useValue: { getInfo: () => Promise.resolve(info), getId: () => Promise.resolve('phone') },
      },
    ],
  });
  const contextInfo = await TestBed.inject(AuthProvider).collectContextInfo();

  expect(contextInfo).toMatchObject({ ...device, salesChannel: 'lk' });
  // `toMatchObject` ignores surplus keys, so the browser's missing version needs a check of its
  // own.
  expect('appContainerVersion' in contextInfo).toBe(isNative);
});

/**
 * The plus sign has to travel as %2B, since a bare one in a query is commonly read as a space.
 */
const email = 'anna+tickets@example.test';
const newcomer = { email, firstname: 'anna', lastname: '', phone: '0123' };
const registration = { ...newcomer, firstname: 'Anna', currentSalesChannelKey: 'lk' };

it.each<{ name: string; call: (auth: AuthProvider) => Observable<unknown>; url: string; body: unknown }>([
  {
    name: 'who owns an address',
    call: (auth) => auth.checkUserType$(email),
    url: '/user/checkusertype?email=anna%2Btickets@example.test&salesChannel=lk',
    body: null,
  },
  {
    name: 'for an account',
    call: (auth) => auth.register$(newcomer),
    url: '/register',
    body: { ...registration, locale: 'en-GB' },
  },
  {
    name: 'for a password',
    call: (auth) => auth.registerTokenUser$(newcomer),
    url: '/register/registertokenuser',
    body: registration,
  },
])('asks $name', ({ call, url, body }) => {
  // Read when an account is created, so it has to be set before the call. The password case
  // expects no locale, and `toEqual` would reject one.
  globalThis.__localeId__ = 'en-GB';
  TestBed.configureTestingModule({
    providers: [provideTestApp()],
  });
  call(TestBed.inject(AuthProvider)).subscribe();

  const [{ request }] = TestBed.inject(HttpTestingController).match(() => true);
  expect(request.urlWithParams).toBe(`https://api.example.test/rest${url}`);
  expect(request.body).toEqual(body);
});

it('keeps what a login link needs, one value after the other', async () => {
  const writes: unknown[] = [];
  // Notes the key at the start and the value one microtask later. Writes that ran side by side
  // would list both keys before the first value.
  const set = async (key: string, value: unknown) => {
    writes.push(`${key} …`);
    await Promise.resolve();
    writes.push(value);
  };
  TestBed.configureTestingModule({
    providers: [provideTestApp(), { provide: StorageService, useValue: { set } }],
  });
  await TestBed.inject(AuthProvider).saveTokenData({ tokenState: 'TOKENUSER', email, clientToken: '' });

  expect(writes).toEqual(['tokenEmail …', email, 'tokenState …', 'TOKENUSER']);
});
