/*
 * Checks how IdDocumentProvider turns the parts of a proof into documents, from photos, codes and
 * forms. The dialog, the camera and the scanner are fakes that succeed unless a test overrides
 * them. The runtime is one shared object, and the provider reads its isNative at each capture, so
 * a test can flip it after the injection; the setup sets it back.
 */
import { TestBed } from '@angular/core/testing';
import { TranslateService } from '@ngx-translate/core';
import { beforeEach, expect, it, vi } from 'vitest';
import { BarcodeScanProvider } from '@app/core/device/barcode-scan.provider';
import type { Question } from '@app/core/overlays/alert.service';
import { AlertService } from '@app/core/overlays/alert.service';
import { CameraPort } from '@app/core/platform/camera.port';
import { RUNTIME } from '@app/core/platform/runtime';
import type { IdDocumentType, VerificationMode } from '@app/core/records';
import { provideTestApp } from '@testing/app';
import { IdDocumentProvider } from './id-document.provider';

const runtime = { isNative: true, platform: 'ios', isTablet: false };
const confirm = vi.fn<(question: Question) => Promise<boolean>>();
const getPhoto = vi.fn<() => Promise<string | undefined>>();
const scan = vi.fn<() => Promise<string>>();

let provider: IdDocumentProvider;

beforeEach(() => {
  runtime.isNative = true;
  confirm.mockReset().mockResolvedValue(true);
  // The photos are handed out in the order of the calls, and a third call would get undefined. The
  // reset also drops answers that an earlier test queued but didn't use.
  getPhoto.mockReset().mockResolvedValueOnce('front').mockResolvedValueOnce('back');
  scan.mockReset().mockResolvedValue('a code');
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({ lang: 'en' }),
      { provide: RUNTIME, useValue: runtime },
      { provide: AlertService, useValue: { confirm } },
      { provide: CameraPort, useValue: { getPhoto } },
      { provide: BarcodeScanProvider, useValue: { scan } },
    ],
  });
  const take = { PICTURE: { title: 'Take picture', subtitle: { IDFRONT: 'The front' } } };
  TestBed.inject(TranslateService).setTranslation('en', { 'id-document': { take } });
  provider = TestBed.inject(IdDocumentProvider);
});

const proof = (verificationMode: VerificationMode, ...keys: string[]): IdDocumentType => ({
  id: 7,
  name: 'Identity card',
  verificationMode,
  documentParts: keys.map((key) => ({ key })),
});

it('takes the photos one after the other, and says what each should show', async () => {
  expect(await provider.createIDDocuments(proof('PICTURE', 'IDFRONT', 'IDBACK'))).toEqual([
    { documentTypeId: 7, key: 'IDFRONT', base64Image: 'front' },
    { documentTypeId: 7, key: 'IDBACK', base64Image: 'back' },
  ]);
  // Each part has its own dialog. The second lacks a subtitle because the texts in the setup have
  // none for IDBACK.
  expect(confirm.mock.calls.map(([{ header, subHeader }]) => [header, subHeader])).toEqual([
    ['Take picture', 'The front'],
    ['Take picture', undefined],
  ]);
});

// In the first row the front is confirmed and photographed before the back is refused. The whole
// promise rejects even so, and the photo already taken is not handed in.
it.each<[string, VerificationMode, () => void]>([
  [
    'the second part is cancelled',
    'PICTURE',
    () => confirm.mockResolvedValueOnce(true).mockResolvedValue(false),
  ],
  ['the camera is closed', 'PICTURE', () => getPhoto.mockReset().mockRejectedValue(new Error('cancelled'))],
  ['the code is empty', 'QR', () => scan.mockResolvedValue('')],
  ['the camera may not be used', 'QR', () => scan.mockRejectedValue(new Error('denied'))],
])('hands in nothing when %s', async (_case, mode, fail) => {
  // Runs after the setup and so replaces its answers. The camera row has to reset its fake first,
  // or the queued 'front' would come before the rejection.
  fail();
  await expect(provider.createIDDocuments(proof(mode, 'IDFRONT', 'IDBACK'))).rejects.toThrow();
});

it('has a sample photo and a sample code where there is no phone', async () => {
  runtime.isNative = false;
  const [photo] = await provider.createIDDocuments(proof('PICTURE', 'IDFRONT'));
  const image = new Image();
  image.src = `data:image/jpeg;base64,${photo.base64Image}`;
  // Rejects when the browser can't read the data as a picture, so this line is itself the check of
  // the sample photo.
  await image.decode();
  const [code] = await provider.createIDDocuments(proof('QR', 'QR_CODE'));
  expect(code.value).toEqual(expect.stringMatching(/\w/));
  expect([getPhoto, scan].some(({ mock }) => mock.calls.length)).toBe(false);
});

// The parts of the proof decide, not the fields of the form: 'school' was not filled in and still
// gives a document, while 'more' belongs to no part and is dropped. Only the ends are trimmed, so
// the blank inside '12 34' stays.
it('makes a document of each field of a form, without the blanks around it', () => {
  expect(
    provider.createIDDocumentsFromForm(proof('FORM', 'school', 'number'), { number: ' 12 34\n', more: 1 }),
  ).toEqual([
    { documentTypeId: 7, key: 'school', value: undefined },
    { documentTypeId: 7, key: 'number', value: '12 34' },
  ]);
});
