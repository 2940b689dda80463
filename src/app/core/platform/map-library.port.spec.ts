/*
 * Tests the order in which the map scripts are requested, what is repeated after a failure, and
 * when nothing is requested. The replaced append only collects the script elements, and answer()
 * plays the browser by dispatching their events. The list is never emptied within a test, so it
 * also serves as the record of all requests.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { provideTestConfig } from '@testing/saleschannel-config';
import { waitFor } from '@testing/wait';
import type { SaleschannelConfig } from '../config/saleschannel-config';
import { MapLibraryPort } from './map-library.port';

const mapsScriptUrl = 'https://maps.example.test/maps/api/js';
const mapsClustererScript = { url: 'https://maps.example.test/clusterer.js', integrity: 'sha384-digest' };

describe('MapLibraryPort', () => {
  let scripts: HTMLScriptElement[];

  beforeEach(() => {
    scripts = [];
    vi.spyOn(document.head, 'append').mockImplementation((script) =>
      scripts.push(script as HTMLScriptElement),
    );
  });

  function createPort(keys: Partial<SaleschannelConfig> = {}): MapLibraryPort {
    // The keys are spread last and replace whole entries: an undefined key removes 'a&b', and
    // other services replace both addresses. The & in the key shows whether it is escaped for the
    // query, as 'a%26b'.
    const config = { GOOGLE_MAPS_KEY: 'a&b', services: { mapsScriptUrl, mapsClustererScript }, ...keys };
    TestBed.configureTestingModule({ providers: [provideTestConfig(config)] });
    return TestBed.inject(MapLibraryPort);
  }

  // The index counts all requests of the test so far. Waiting is needed because the add-on's
  // element appears only some time after the first script's load event.
  async function answer(index: number, outcome: 'load' | 'error'): Promise<void> {
    await waitFor(() => expect(scripts).toHaveLength(index + 1));
    scripts[index].dispatchEvent(new Event(outcome));
  }

  it('loads the library, then the checked add-on, and after a failure only what is missing', async () => {
    const port = createPort();
    const failing = port.load();
    await answer(0, 'load');
    await answer(1, 'error');
    await expect(failing).rejects.toThrow();

    // The second attempt starts at index 2 with the add-on. Had the library been requested again,
    // the list below would hold its address twice.
    const loading = port.load();
    await answer(2, 'load');
    expect(await loading).toBe(true);

    const addOn = [mapsClustererScript.url, 'sha384-digest', 'anonymous'];
    // The library's element keeps the DOM defaults, an empty integrity and a null crossOrigin;
    // only the add-on is requested with a digest.
    expect(scripts.map(({ src, integrity, crossOrigin }) => [src, integrity, crossOrigin])).toEqual([
      [`${mapsScriptUrl}?key=a%26b`, '', null],
      addOn,
      addOn,
    ]);
  });

  it.each([
    ['a key', { GOOGLE_MAPS_KEY: undefined }],
    ['the add-on', { services: { mapsScriptUrl } }],
  ])('asks for nothing without %s', async (_case, keys) => {
    expect(await createPort(keys).load()).toBe(false);
    expect(scripts).toEqual([]);
  });
});
