/*
 * Checks how the partner's details and the agreement texts are drawn together. One helper renders
 * the component and hands back the pending request for the text file; each test then answers that
 * request or lets it fail, waits until the view has settled, and reads the content.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { ModalController } from '@app/core/overlays/modal-controller';
import type { PartnerInformation } from '@app/core/records';
import { provideTestApp } from '@testing/app';
import { PartnerLegalComponent } from './partner-legal.component';

const FILE = 'https://api.example.test/www/resources/infos/de/transfer.json';

/**
 * Leaves the request open, so that the test decides how it ends. expectOne also fails if the file
 * was not requested, or more than once.
 */
async function open(partner: Partial<PartnerInformation>) {
  TestBed.configureTestingModule({
    providers: [provideTestApp({ lang: 'de' }), { provide: ModalController, useValue: {} }],
  });
  const fixture = TestBed.createComponent(PartnerLegalComponent);
  fixture.componentRef.setInput('partner', partner);
  await fixture.whenStable();
  const content = (fixture.nativeElement as HTMLElement).querySelector('ion-content')!;
  return { fixture, content, file: TestBed.inject(HttpTestingController).expectOne(FILE) };
}

it('shows the agreement around the address', async () => {
  const { fixture, content, file } = await open({ name: 'Festival', salesAddress: 'Seestraße 1' });
  file.flush({ transferaccept1: '<b>An</b>', transferaccept2: 'Danke' });
  await fixture.whenStable();

  // Tags don't show up in textContent, so "An" directly before "Festival" also proves that the
  // text was rendered as HTML.
  expect(content.textContent).toMatch(/An\s*Festival.*Seestraße 1\s*Danke/s);
});

it('shows the address also when the agreement is missing', async () => {
  const { fixture, content, file } = await open({ salesAddress: 'Seestraße 1', salesPhoneNumber: '+43 1' });
  // Stands for a broken connection, not for an answer with an error status.
  file.error(new ProgressEvent('error'));
  await fixture.whenStable();

  const rows = [...content.querySelectorAll('dt, dd')].map(({ textContent }) => textContent);
  expect(rows).toEqual([
    'payment.legal.partner.address',
    'Seestraße 1',
    'payment.legal.partner.phone',
    '+43 1',
  ]);
});
