/*
 * Tests the profile section on the rendered page: changing and removing the picture, asking for a
 * verification link, and the offer to sign in. The helper show replaces camera, popover, modal and
 * loading indicator with mocks, renders the component and returns the mocks, so that the tests can
 * count calls. User and flags come from overridden selectors, which lets the arguments of show
 * describe the whole situation.
 */
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { MockStore } from '@ngrx/store/testing';
import { describe, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import { ModalController } from '@app/core/overlays/modal-controller';
import { PopoverController } from '@app/core/overlays/popover-controller';
import { CameraPort } from '@app/core/platform/camera.port';
import type { User } from '@app/core/records';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { ProfileActions } from '@app/store/user/profile.actions';
import { UserSelectors } from '@app/store/user/user.selectors';
import { provideTestApp } from '@testing/app';
import { waitFor } from '@testing/wait';
import { UserProfileOverviewComponent } from './user-profile-overview.component';

/**
 * Has neither a picture nor emailAddressConfirmed; tests that need them spread them over a copy.
 */
const anna: User = { id: 1, authenticated: true, firstname: 'Anna', email: 'anna@example.test' };
const profilePicture = { src: 'data:,' };

/**
 * A default applies to an argument that is left out and also to one that is undefined. The row
 * with choice undefined therefore gets the empty object, which stands for a popover closed with
 * neither edit nor remove.
 */
async function show({ user = anna, choice = {}, verifiedEmailRequired = false, photo = 'blob:photo' }) {
  // A falsy photo makes the pick reject, as if the user had cancelled it.
  const pickImage = vi.fn(() => (photo ? Promise.resolve(photo) : Promise.reject(new Error('Cancelled'))));
  // The popover reports its dismissal at once with the prepared choice, so no test has to tap
  // inside it.
  const popover = { present: vi.fn(), onWillDismiss: () => Promise.resolve({ data: choice }) };
  const modal = { present: vi.fn() };
  const createModal = vi.fn(() => Promise.resolve(modal));
  const loading = { present: vi.fn(), dismiss: vi.fn() };
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({
        selectors: [
          { selector: AuthSelectors.selectUser, value: user },
          { selector: UserSelectors.updatingProfilePicture, value: false },
          { selector: UserSelectors.verifiedEmailRequired, value: verifiedEmailRequired },
        ],
      }),
      provideIonicAngular(),
      { provide: ActivatedRoute, useValue: {} },
      { provide: CameraPort, useValue: { pickImage } },
      { provide: LoadingProvider, useValue: loading },
      { provide: ModalController, useValue: { create: createModal } },
      { provide: PopoverController, useValue: { create: () => Promise.resolve(popover) } },
    ],
  });
  // The spy still calls the real method. It is set before the component is created, so an action
  // dispatched at creation would be recorded, too.
  const dispatch = vi.spyOn(TestBed.inject(MockStore), 'dispatch');
  const fixture = TestBed.createComponent(UserProfileOverviewComponent);
  document.body.append(fixture.nativeElement as HTMLElement);
  await fixture.whenStable();
  return { pickImage, popover, modal, createModal, loading, dispatch };
}

/**
 * A locator looks for its element at each use, so one constant serves all tests although each
 * renders its own component.
 */
const avatar = page.getByRole('button', { name: 'user.profile.picture.change' });

describe('UserProfileOverviewComponent', () => {
  // Without a picture there is nothing to remove, so the tap leads straight to the photo: asks 0,
  // picks 1. With a picture the popover comes first, and its data decides whether a photo is
  // picked, the deletion is dispatched or nothing happens.
  it.each([
    { user: anna, choice: {}, asks: 0, picks: 1, removes: 0 },
    { user: { ...anna, profilePicture }, choice: { edit: true }, asks: 1, picks: 1, removes: 0 },
    { user: { ...anna, profilePicture }, choice: { remove: true }, asks: 1, picks: 0, removes: 1 },
    { user: { ...anna, profilePicture }, choice: undefined, asks: 1, picks: 0, removes: 0 },
  ])('after a tap on the picture asks $asks times, picks $picks and removes $removes', async (row) => {
    const { pickImage, popover, modal, createModal, loading, dispatch } = await show(row);
    await avatar.click();
    // Popover and modal appear after promises, so the expectations are repeated until they hold.
    // An expected 0 is met at once.
    await waitFor(() => expect(popover.present).toHaveBeenCalledTimes(row.asks));
    await waitFor(() => expect(modal.present).toHaveBeenCalledTimes(row.picks));

    expect(pickImage).toHaveBeenCalledTimes(row.picks);
    // Rows without a pick never create the modal, so there are no arguments to compare.
    if (row.picks) {
      expect(createModal).toHaveBeenCalledWith(
        expect.objectContaining({ componentProps: { imageUrl: 'blob:photo' } }),
      );
    }
    // Each picked photo closes the loading indicator once; without a pick it isn't touched.
    await waitFor(() => expect(loading.dismiss).toHaveBeenCalledTimes(row.picks));
    // The complete list of calls is compared: a removal dispatches exactly one action, while
    // editing or closing the popover dispatches none.
    expect(dispatch.mock.calls).toEqual(row.removes ? [[ProfileActions.deleteProfilePicture()]] : []);
  });

  // The component has to handle the rejected pick itself, as Vitest reports unhandled rejections
  // as errors.
  it('goes on quietly when the user picks no photo', async () => {
    const { pickImage, loading } = await show({ photo: '' });
    await avatar.click();
    // Waiting for the pick proves that the tap got through; the check for an absent indicator
    // would also hold before it.
    await waitFor(() => expect(pickImage).toHaveBeenCalled());
    expect(loading.present).not.toHaveBeenCalled();
  });

  // The button needs both a required verification and an address that isn't confirmed. An
  // undefined confirmation counts as unconfirmed, while without the requirement even an explicit
  // false offers nothing.
  it.each([
    { verifiedEmailRequired: true, confirmed: undefined, buttons: 1 },
    { verifiedEmailRequired: true, confirmed: true, buttons: 0 },
    { verifiedEmailRequired: false, confirmed: false, buttons: 0 },
  ])('offers $buttons verification links', async ({ verifiedEmailRequired, confirmed, buttons }) => {
    await show({ user: { ...anna, emailAddressConfirmed: confirmed }, verifiedEmailRequired });
    const button = page.getByRole('button', { name: 'user.profile.send-verification-mail.button' });
    // elements() returns what is on the page right now and may be empty, which allows the expected
    // count of 0. It doesn't wait, but show has already waited for the rendering.
    expect(button.elements()).toHaveLength(buttons);
  });

  it('offers visitors to sign in', async () => {
    await show({ user: { id: 2, authenticated: false } });
    await expect.element(page.getByRole('button', { name: 'button.loginregister' })).toBeVisible();
    // The avatar is checked after the sign-in button has appeared, so its absence is judged on a
    // rendered page.
    expect(avatar.elements()).toEqual([]);
  });
});
