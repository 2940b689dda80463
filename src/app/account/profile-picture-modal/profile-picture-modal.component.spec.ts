/*
 * Drives the modal in a real browser: `open` mounts it with a given picture, and the tests click
 * its buttons and look at what is dispatched and whether it closes. The modal controller is a stub
 * and the store's `dispatch` is spied on, so nothing is sent. The first test decodes the sent
 * picture and checks its pixels, the second feeds it data that cannot be decoded.
 */
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { MockStore } from '@ngrx/store/testing';
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { ModalController } from '@app/core/overlays/modal-controller';
import { ToastActions } from '@app/store/overlays/toast.actions';
import { provideTestApp } from '@testing/app';
import { ProfilePictureModalComponent } from './profile-picture-modal.component';

function open(imageUrl: string) {
  const dismiss = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({ selectors: [] }),
      provideIonicAngular(),
      { provide: ModalController, useValue: { dismiss } },
    ],
  });
  const dispatch = vi.spyOn(TestBed.inject(MockStore), 'dispatch');
  const fixture = TestBed.createComponent(ProfilePictureModalComponent);
  fixture.componentRef.setInput('imageUrl', imageUrl);
  const element = fixture.nativeElement as HTMLElement;
  // Gives the host a fixed height, since no real modal surrounds it here and the picture has to be
  // laid out before it can be cut.
  element.style.cssText = 'display: flex; flex-direction: column; height: 600px';
  document.body.append(element);
  return { dismiss, dispatch, confirm: page.getByRole('button', { name: 'button.confirm' }) };
}

/** Far larger than a profile picture: blue above red. */
function photo(): string {
  const canvas = document.createElement('canvas');
  canvas.width = 2400;
  canvas.height = 3200;
  const context = canvas.getContext('2d')!;
  context.fillStyle = 'blue';
  context.fillRect(0, 0, 2400, 1600);
  context.fillStyle = 'red';
  context.fillRect(0, 1600, 2400, 1600);
  return canvas.toDataURL();
}

// The photo of 2400 x 3200 shrinks by 1200 / 3200 to 900 x 1200, so the largest square in it
// measures 900.
it('sends the turned picture once, in a handy size and without a data-URL header', async () => {
  const { dismiss, dispatch, confirm } = open(photo());
  const turn = page.getByRole('button', { name: 'user.profile.picture.turn' });
  await turn.click();
  await confirm.click();
  // Forced, so as not to wait for a clickable button; `isBusy` has to stop this second upload.
  await confirm.click({ force: true });

  expect(dismiss).toHaveBeenCalledOnce();
  expect(dispatch).toHaveBeenCalledOnce();
  const [[{ imageData }]] = dispatch.mock.calls as unknown as [[{ imageData: string }]];
  const picture = new Image();
  picture.src = `data:image/png;base64,${imageData}`;
  await picture.decode();
  expect([picture.width, picture.height]).toEqual([900, 900]);

  const context = new OffscreenCanvas(900, 900).getContext('2d')!;
  context.drawImage(picture, 0, 0);
  const colorAt = (x: number) => [...context.getImageData(x, 450, 1, 1).data];
  // A clockwise quarter turn moves the blue top to the right and the red bottom to the left.
  expect([colorAt(100), colorAt(800)]).toEqual([
    [255, 0, 0, 255],
    [0, 0, 255, 255],
  ]);
});

it('says so when a file is no picture, and stays open', async () => {
  const { dismiss, dispatch, confirm } = open('data:image/png;base64,AAAA');
  await expect.element(page.getByText('user.profile.picture.unreadable')).toBeVisible();

  await confirm.click();
  const options = { message: 'user.profile.toast.picture.error', duration: 3000, position: 'top' } as const;
  // One toast comes from the failed loading, the other from confirming with nothing to cut.
  expect(dispatch.mock.calls).toEqual(Array(2).fill([ToastActions.create({ options })]));
  expect(dismiss).not.toHaveBeenCalled();
});
