/*
 * Asks the document, at the moment a modal starts to close, which element a tap would hit.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { expect, it } from 'vitest';
import { ModalController } from './modal-controller';

@Component({ template: '<h1>Two tickets</h1>' })
class TicketsComponent {}

it('keeps the second tap of two from the page below a modal that closes', async () => {
  TestBed.configureTestingModule({ providers: [provideIonicAngular()] });
  const modal = await TestBed.inject(ModalController).create({ component: TicketsComponent });
  await modal.present();
  // The listener is added before `dismiss`, as the event comes while that is still running. The
  // point lies 10 pixels above the lower edge, in the middle; a hit within the modal's shadow tree
  // is reported as the modal itself.
  const hit = new Promise((resolve) =>
    modal.addEventListener('ionModalWillDismiss', () =>
      resolve(document.elementFromPoint(innerWidth / 2, innerHeight - 10)),
    ),
  );
  await modal.dismiss();
  expect(await hit).toBe(modal);
});
