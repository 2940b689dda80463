/*
 * Runs `AlertService` with Ionic's real alerts and looks for them in the document. The tests turn
 * on the key under which an open alert is remembered, made of its texts and inputs.
 */
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { provideTranslateService } from '@ngx-translate/core';
import { beforeEach, expect, it } from 'vitest';
import { waitUntil } from '@testing/wait';
import { AlertService } from './alert.service';

let alerts: AlertService;
const onScreen = () => [...document.querySelectorAll('ion-alert')];

beforeEach(() => {
  TestBed.configureTestingModule({
    providers: [provideIonicAngular({ animated: false }), provideTranslateService()],
  });
  alerts = TestBed.inject(AlertService);
});

it('shows once what a double tap asks for twice, and again when it comes again', async () => {
  const failure = { subHeader: 'Sold out', buttons: ['OK'] };
  // The copy is another object with the same texts, so both calls give the same alert.
  const [alert] = await Promise.all([alerts.show(failure), alerts.show({ ...failure })]);
  expect(onScreen()).toHaveLength(1);

  // `show` resolves without waiting for the alert to be presented, so the test waits before
  // closing it.
  await waitUntil(() => alert.checkVisibility());
  await alert.dismiss();
  await alerts.show(failure);
  expect(onScreen()).toHaveLength(1);
});

it('asks the same of two events, each with its own dates', async () => {
  // The message is the same, but the labels in `inputs` make the keys differ.
  const [first, second] = await Promise.all(
    ['Friday', 'Sunday'].map((label) =>
      alerts.show({ message: 'For which dates?', inputs: [{ type: 'checkbox', label }] }),
    ),
  );
  expect(first).not.toBe(second);
});

it('gives the answer to a question once', async () => {
  const question = { message: 'Delete it?', no: 'No', yes: 'Yes' };
  const answers = Promise.all([alerts.confirm(question), alerts.confirm(question)]);
  const alert = await waitUntil(() => onScreen().find((element) => element.checkVisibility()));
  await alert.dismiss(undefined, 'confirm');

  // The second call finds the alert already remembered, so `ask` gives it undefined, which
  // `confirm` turns into false.
  expect(await answers).toEqual([true, false]);
});
