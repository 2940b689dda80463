/*
 * Reads and stores the push setting of each installation under its device id, whoever is signed in
 * there.
 */
import { Hono } from 'hono';
import { PushSetting } from '../../src/app/core/records/enums.ts';
import type { Device } from '../../src/app/core/records/index.ts';
import { oneOf, readBody, readQuery, text } from '../server/input.ts';
import type { State } from '../server/state.ts';
import { findDevice } from '../server/state.ts';

export function deviceCalls(state: State): Hono {
  return new Hono()
    .get('/devices', (c) => c.json(findDevice(state, text(readQuery(c), 'deviceId'))))
    .post('/devices/notificationsettings', async (c) => {
      const body = await readBody(c);
      const deviceId = text(body, 'deviceId');
      // Only these two fields are kept. The app sends back the whole device and its sales channel
      // with it, which is dropped here.
      const device: Device = { deviceId, pushSetting: oneOf(PushSetting)(body, 'pushSetting') };
      state.devices.set(deviceId, device);
      return c.json(device);
    });
}
