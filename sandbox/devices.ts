/*
 * Answers with a device record made from the requested id alone. Nothing is stored, so the push
 * setting is always Unknown.
 */
import { Hono } from 'hono';
import { PushSetting } from '../src/app/core/records/enums.ts';
import type { Device } from '../src/app/core/records/index.ts';
import { readQuery, text } from './input.ts';

export const deviceRecord = (deviceId: string): Device => ({ deviceId, pushSetting: PushSetting.Unknown });

export function deviceCalls(): Hono {
  return new Hono().get('/devices', (c) => c.json(deviceRecord(text(readQuery(c), 'deviceId'))));
}
