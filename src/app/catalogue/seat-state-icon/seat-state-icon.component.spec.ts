/*
 * Checks which seat states get an icon, and in which colour, both with the configured states and
 * with a list set by the host. The configuration names only FULL, so LOW stays hidden until a list
 * includes it.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { expect, it } from 'vitest';
import { SeatState } from '@app/core/records';
import { provideTestConfig } from '@testing/saleschannel-config';
import { SeatStateIconComponent } from './seat-state-icon.component';

it.each([
  ['FULL', undefined, 'danger'],
  ['LOW', undefined, undefined],
  ['LOW', Object.values(SeatState), 'warning'],
  ['ENOUGH', Object.values(SeatState), 'primary'],
] as const)('shows %s, where a host asks for %s, in the colour %s', async (seatState, showStates, color) => {
  const APP_CONFIG = {
    performanceSeatStateIndicator: [SeatState.FULL],
  };
  TestBed.configureTestingModule({
    providers: [provideTranslateService(), provideTestConfig({ APP_CONFIG })],
  });
  const fixture = TestBed.createComponent(SeatStateIconComponent);
  fixture.componentRef.setInput('seatState', seatState);
  // Left unset rather than set to undefined, since only then does the configured default apply.
  if (showStates) fixture.componentRef.setInput('showStates', showStates);
  await fixture.whenStable();

  const icon = (fixture.nativeElement as HTMLElement).querySelector('ion-icon');
  expect(icon?.color).toBe(color);
  // Without an icon both sides are undefined, so the same line also covers the hidden case.
  expect(icon?.ariaLabel).toBe(color && `performance.seat-states.${seatState}`);
});
