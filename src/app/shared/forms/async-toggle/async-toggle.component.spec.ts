/*
 * Mounts the toggle in a page that collects its requests, then uses it by mouse and keyboard under
 * a mocked clock. The page changes the value only when the test says so, which separates asking
 * from happening.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { expect, it, onTestFinished, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { AsyncToggleComponent } from './async-toggle.component';

@Component({
  imports: [AsyncToggleComponent],
  template: '<qz-async-toggle [value]="value()" (qzChange)="wishes.push($event)">Tracking</qz-async-toggle>',
})
class PrivacyPage {
  readonly value = signal<boolean | undefined>(undefined);
  readonly wishes: boolean[] = [];
}

it('asks for a change and shows it only once it has happened', async () => {
  TestBed.configureTestingModule({ providers: [provideIonicAngular()] });
  const fixture = TestBed.createComponent(PrivacyPage);
  document.body.append(fixture.nativeElement as HTMLElement);
  const { value, wishes } = fixture.componentInstance;
  const toggle = page.getByRole('switch', { name: 'Tracking' }).first();

  // The clock stands still, so the second click of the double click comes 0 ms after the first and
  // is dropped.
  const clock = vi.spyOn(Date, 'now').mockReturnValue(1000);
  onTestFinished(() => clock.mockRestore());
  await toggle.dblClick();
  expect(wishes).toEqual([true]);
  // A second later the tap counts as new. The value is still unset, so it asks for `true` again.
  clock.mockReturnValue(2000);
  await userEvent.keyboard(' ');
  expect(wishes).toEqual([true, true]);
  await expect.element(toggle).not.toBeChecked();

  clock.mockReturnValue(3000);
  value.set(true);
  await expect.element(toggle).toBeChecked();
  await toggle.click();
  expect(wishes).toEqual([true, true, false]);
  await expect.element(toggle).toBeChecked();
});
