/*
 * Tests the form for a proof in both of its uses, in a real browser: as a modal that closes with
 * the entered values, and embedded in a page that listens for them. The fields come from JSON
 * strings in the document type, so each test builds its own form through field and proof.
 * openModal and embed then show it, and the outcome is read from the modal's dismissal or from the
 * list of sent models.
 */
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { beforeEach, expect, it } from 'vitest';
import { page } from 'vitest/browser';
import { ModalController } from '@app/core/overlays/modal-controller';
import type { IdDocumentType } from '@app/core/records';
import { provideTestApp } from '@testing/app';
import { tap } from '@testing/tap';
import { SubscriptionSignUpFormComponent } from './subscription-sign-up-form.component';

/**
 * A configuration is a string of JSON for one field, which the form has to parse. Each field made
 * here is required.
 */
const field = (key: string) =>
  JSON.stringify({ key, type: 'input', props: { label: `The ${key}`, required: true } });

/**
 * Turns each configuration into a document part of its own, so one that can't be parsed can stand
 * beside one that can.
 */
const proof = (...configs: string[]): IdDocumentType => ({
  id: 7,
  name: 'Certificate',
  verificationMode: 'FORM',
  documentParts: configs.map((formFieldConfig, index) => ({ key: `part ${index}`, formFieldConfig })),
});

const send = page.getByRole('button', { name: 'subscription.signup.form.send' });
const error = page.getByText('subscription.signup.form.jsonerror');

beforeEach(() => {
  // useSetInputAPI makes Ionic pass componentProps through setInput, the same way embed sets its
  // inputs.
  TestBed.configureTestingModule({
    providers: [provideTestApp(), provideIonicAngular({ animated: false, useSetInputAPI: true })],
  });
});

async function openModal(documentType: IdDocumentType) {
  const modal = await TestBed.inject(ModalController).create({
    component: SubscriptionSignUpFormComponent,
    componentProps: { documentType },
  });
  await modal.present();
  return modal;
}

async function embed(documentType: IdDocumentType) {
  const fixture = TestBed.createComponent(SubscriptionSignUpFormComponent);
  const { componentRef, componentInstance } = fixture;
  componentRef.setInput('embedded', true);
  componentRef.setInput('documentType', documentType);
  const sent: object[] = [];
  // Copies each model as it is sent, so that later changes to the form's own object can't alter
  // what was recorded.
  componentInstance.qzSend.subscribe((model) => sent.push({ ...model }));
  document.body.append(fixture.nativeElement as HTMLElement);
  await fixture.whenStable();
  return { sent, componentRef };
}

// Three blanks count as empty and keep the modal open. The dot in 'customer.number' must not split
// the key: the result has it as one flat name, not as an object within an object.
it('closes with what was entered, once all required fields hold more than blanks', async () => {
  const modal = await openModal(proof(field('school'), field('customer.number')));
  await page.getByLabelText('The school').fill('Joinery');
  await page.getByLabelText('The customer.number').fill('   ');
  await send.click();
  await expect.element(page.getByText('dynamic-form.required')).toBeVisible();

  await page.getByLabelText('The customer.number').fill('12');
  // Asked for before the tap that closes the modal, and awaited after it.
  const closed = modal.onDidDismiss();
  await send.click();
  expect((await closed).data).toEqual({ model: { school: 'Joinery', 'customer.number': '12' } });
});

it('can be left while its fields are empty', async () => {
  const modal = await openModal(proof(field('school')));
  const closed = modal.onDidDismiss();
  await page.getByRole('button', { name: 'button.back' }).click();
  expect((await closed).data).toBeUndefined();
});

it('is sent once by a tap, and not again while the page is busy with it', async () => {
  const { sent, componentRef } = await embed(proof(field('school')));
  await page.getByLabelText('The school').fill('Joinery');
  tap(document.querySelector('ion-button[type=submit]')!);
  await expect.poll(() => sent).toEqual([{ school: 'Joinery' }]);

  componentRef.setInput('isSending', true);
  await expect.element(page.getByLabelText('loading.labels.wait')).toBeVisible();
  // Submits the form without its button, so the form itself has to refuse while it is sending,
  // whatever state the button is in.
  document.querySelector('form')!.requestSubmit();
  expect(sent).toHaveLength(1);
  await expect.element(page.getByLabelText('The school')).toHaveValue('Joinery');
});

it('says so when the fields can’t be read', async () => {
  // The second part is cut off in the middle. One unreadable part is enough to give up the whole
  // form, although the first is fine.
  const broken = proof(field('school'), '{"key": ');
  const modal = await openModal(broken);
  // The modal closes by itself and without data, so the caller sees the same as when somebody goes
  // back. The message outlives it and has to be confirmed.
  expect((await modal.onDidDismiss()).data).toBeUndefined();
  await expect.element(error).toBeVisible();
  await page.getByRole('button', { name: 'Ok' }).click();
  await expect.element(error).not.toBeInTheDocument();

  // Embedded, there is no modal to close: the message takes the place of the form.
  await embed(broken);
  await expect.element(error).toBeVisible();
  expect(document.querySelector('form')).toBeNull();
});
