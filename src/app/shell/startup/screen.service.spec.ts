/*
 * Runs the preparation of the screen once as an Android phone and once as an iOS tablet, with
 * plain objects in place of the device ports. It checks which device calls each of them gets, and
 * that insets reach the style of the root element from the first reading as well as from later
 * events.
 */
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { afterEach, describe, expect, it, vi } from 'vitest';
import { KeyboardPort } from '@app/core/platform/keyboard.port';
import { RUNTIME } from '@app/core/platform/runtime';
import { SafeAreaPort } from '@app/core/platform/safe-area.port';
import { ScreenOrientationPort } from '@app/core/platform/screen-orientation.port';
import { ScreenService } from './screen.service';

describe('ScreenService', () => {
  // The root element outlives the TestBed, so the next row would otherwise start with the 30px of
  // this one.
  afterEach(() => document.documentElement.removeAttribute('style'));

  it.each([
    { platform: 'android', isTablet: false, locked: 1, accessoryBar: 0 },
    { platform: 'ios', isTablet: true, locked: 0, accessoryBar: 1 },
  ])('fits the app into the screen, $platform, tablet: $isTablet', async (row) => {
    const insets = { top: 24, right: 0, bottom: 12, left: 0 };
    const getInsets = vi.fn(() => Promise.resolve(insets));
    // Rejects in both rows: `prepareScreen` has to resolve all the same, with the insets applied.
    const setImmersiveNavigationBar = () => Promise.reject(new Error('not on this phone'));
    const turns$ = new Subject<void>();
    const insetChanges$ = new Subject<typeof insets>();
    const lockToPortrait = vi.fn();
    const showAccessoryBar = vi.fn();
    TestBed.configureTestingModule({
      providers: [
        { provide: RUNTIME, useValue: { isNative: true, ...row } },
        {
          provide: SafeAreaPort,
          useValue: { changes$: insetChanges$, getInsets, setImmersiveNavigationBar },
        },
        { provide: ScreenOrientationPort, useValue: { changes$: turns$, lockToPortrait } },
        { provide: KeyboardPort, useValue: { showAccessoryBar } },
      ],
    });
    const top = () => document.documentElement.style.getPropertyValue('--ion-safe-area-top');

    await TestBed.inject(ScreenService).prepareScreen();
    expect(top()).toBe('24px');
    expect(lockToPortrait).toHaveBeenCalledTimes(row.locked);
    expect(showAccessoryBar).toHaveBeenCalledTimes(row.accessoryBar);

    insetChanges$.next({ ...insets, top: 30 });
    expect(top()).toBe('30px');
    turns$.next();
    // One reading came from `prepareScreen`, the second from the turn. The inset change brought
    // its own values and needed none.
    expect(getInsets).toHaveBeenCalledTimes(2);
  });
});
