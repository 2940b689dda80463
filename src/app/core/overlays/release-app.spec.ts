/*
 * Opens and closes real alerts over a small app and checks when the outlet loses its
 * `aria-hidden`. The shell must be created first, since its constructor subscribes to the events
 * of closed overlays.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { AlertController } from '@ionic/angular/alert-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import { expect, it } from 'vitest';
import { releaseAppAfterOverlays } from './release-app';

/** As far as overlays look at the app, these two are enough. */
@Component({ template: '' })
class ShellComponent {
  constructor() {
    releaseAppAfterOverlays();
  }
}

it('gives the app back to screen readers, even when two overlays leave at once', async () => {
  TestBed.configureTestingModule({ providers: [provideIonicAngular(), AlertController] });
  TestBed.createComponent(ShellComponent);
  // The attribute is removed from an outlet within an `ion-app`, so both elements are needed.
  const app = document.body.appendChild(document.createElement('ion-app'));
  const outlet = app.appendChild(document.createElement('ion-router-outlet'));
  const alerts = TestBed.inject(AlertController);
  const show = async () => {
    const alert = await alerts.create({ message: 'Hello' });
    await alert.present();
    return alert;
  };

  const [one, other, last] = [await show(), await show(), await show()];
  // Two of three leave together. The last one is still open, so the app has to stay hidden until
  // it goes too.
  await Promise.all([one.dismiss(), other.dismiss()]);
  expect(outlet.ariaHidden).toBe('true');
  await last.dismiss();
  expect(outlet.ariaHidden).toBeNull();

  // Now nothing stays behind the two that leave together, so the app must come back without a
  // third dismissal.
  const both = [await show(), await show()];
  await Promise.all(both.map((alert) => alert.dismiss()));
  expect(outlet.ariaHidden).toBeNull();
  expect(document.body.className).not.toContain('backdrop-no-scroll');
  app.remove();
});
