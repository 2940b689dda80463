import { TestBed } from '@angular/core/testing';
import { createStore, set } from 'idb-keyval';
import { beforeEach, describe, expect, it } from 'vitest';
import { StorageService } from './storage.service';

describe('StorageService', () => {
  let storage: StorageService;

  beforeEach(async () => {
    const earlier = new StorageService();
    await earlier.init();
    await earlier.clear();
    storage = TestBed.inject(StorageService);
  });

  it('does nothing before it is opened', async () => {
    await storage.set('user', '{}');
    expect(await storage.get('user')).toBeUndefined();
    expect(await storage.init()).toEqual({});
  });

  it('hands over every value of the last run, without the retired archive', async () => {
    const lastRun = createStore('ticketing', 'values');
    await set('intro-shown', true, lastRun);
    await set('cookies', '{"a":"b"}', lastRun);
    await set('archiveOrderItemListv2', '[]', lastRun);

    expect(await storage.init()).toEqual({ 'intro-shown': true, cookies: '{"a":"b"}' });
    await storage.remove('cookies');
    expect(await storage.get('cookies')).toBeUndefined();
    expect(await storage.get('intro-shown')).toBe(true);
  });
});
