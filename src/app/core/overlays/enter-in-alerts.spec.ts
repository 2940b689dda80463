/*
 * Presses Enter on a button of a real Ionic alert and waits for the alert's result. The shell has
 * to exist before the key is pressed, because its constructor sets up the listener on the body.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { AlertController } from '@ionic/angular/alert-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import { expect, it } from 'vitest';
import { userEvent } from 'vitest/browser';
import { allowEnterInAlerts } from './enter-in-alerts';

@Component({ template: '' })
class ShellComponent {
  constructor() {
    allowEnterInAlerts();
  }
}

it('lets Enter press a button of an alert with boxes', async () => {
  TestBed.configureTestingModule({ providers: [provideIonicAngular(), AlertController] });
  TestBed.createComponent(ShellComponent);
  const alert = await TestBed.inject(AlertController).create({
    inputs: [{ type: 'checkbox', label: 'Friday', checked: true, value: 'Friday' }],
    buttons: [{ text: 'OK', role: 'confirm' }],
  });
  await alert.present();
  // The listener only acts on keys whose target lies in the button group, so the focus must be on
  // the button.
  alert.querySelector<HTMLElement>('.alert-button')!.focus();
  await userEvent.keyboard('{Enter}');
  expect(await alert.onDidDismiss()).toEqual({ role: 'confirm', data: { values: ['Friday'] } });
});
