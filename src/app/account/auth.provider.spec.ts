import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { DevicePort } from '@app/core/platform/device.port';
import { RUNTIME } from '@app/core/platform/runtime';
import { provideTestConfig } from '../../testing/saleschannel-config';
import { AuthProvider } from './auth.provider';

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
      provideHttpClient(),
      provideTestConfig(),
      { provide: RUNTIME, useValue: { isNative, platform: 'ios', isTablet: false } },
      {
        provide: DevicePort,
        useValue: { getInfo: () => Promise.resolve(info), getId: () => Promise.resolve('phone') },
      },
    ],
  });
  const contextInfo = await TestBed.inject(AuthProvider).collectContextInfo();

  expect(contextInfo).toMatchObject({ ...device, salesChannel: 'lk' });
  expect('appContainerVersion' in contextInfo).toBe(isNative);
});
