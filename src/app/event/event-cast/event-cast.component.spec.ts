/*
 * Clicks through the cast in a browser, from the teaser to the open list, and judges the taps
 * there by the actions that reach the store. openCast does the part that the tests share and
 * returns a fake login, whose answers the test sets one by one.
 */
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Store } from '@ngrx/store';
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { LoginService } from '@app/account/login.service';
import type { EventItem } from '@app/core/records';
import { AuthActions } from '@app/store/auth/auth.actions';
import { ProfileActions } from '@app/store/user/profile.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { EventCastComponent } from './event-cast.component';

const tosca = (liked: boolean) =>
  ({ id: 1, eventDetails: { persons: [{ id: 7, name: 'Ann', position: 'Tosca', liked }] } }) as EventItem;

/**
 * A locator searches anew at each use, so it can be made before anything is rendered. The ^ keeps
 * out the teaser, whose name begins with Tosca.
 */
const artist = page.getByRole('button', { name: /^Ann/ });

async function openCast(favouriteArtists: boolean) {
  const loginWithModal = vi.fn<() => Promise<boolean>>();
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({ config: { APP_CONFIG: { favouriteArtists } } }),
      provideIonicAngular({ useSetInputAPI: true, animated: false }),
      { provide: LoginService, useValue: { loginWithModal } },
    ],
  });
  const fixture = TestBed.createComponent(EventCastComponent);
  fixture.componentRef.setInput('eventItem', tosca(false));
  document.body.append(fixture.nativeElement as HTMLElement);
  // The double click runs the component's openCast twice, which must still lead to a single list.
  await page.getByRole('button', { name: 'Tosca Ann' }).dblClick();
  await expect.element(page.getByRole('heading', { name: 'Ann' })).toBeVisible();
  return { fixture, loginWithModal, actions: recordActions() };
}

it('follows an artist once the user is signed in, and shows it in the open list', async () => {
  const { fixture, loginWithModal, actions } = await openCast(true);
  // A login that fails must leave the store without an action.
  loginWithModal.mockResolvedValueOnce(false);
  await artist.click();
  expect(actions).toEqual([]);
  loginWithModal.mockResolvedValueOnce(true);
  await artist.click();
  // splice(0) returns what was recorded and empties the list in one go.
  expect(actions.splice(0)).toEqual([ProfileActions.addArtist({ name: 'Ann' })]);

  TestBed.inject(Store).dispatch(AuthActions.persistLogin({ user: { id: 1, authenticated: true } }));
  fixture.componentRef.setInput('eventItem', tosca(true));
  await expect.element(artist).toHaveAccessibleName('Ann Tosca button.favorised');
  await artist.click();
  // Only the last action counts, since the login dispatched above may be recorded too.
  expect(actions.at(-1)).toEqual(ProfileActions.removeArtist({ name: 'Ann' }));
  // Both calls came before the login was stored; the third tap needed none.
  expect(loginWithModal).toHaveBeenCalledTimes(2);

  await page.getByRole('button', { name: 'button.close' }).click();
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
});

it('only lists the artists where the edition lets nobody follow them', async () => {
  await openCast(false);
  // openCast has already waited for the heading Ann, so the list is there and only the button is
  // absent.
  await expect.element(artist).not.toBeInTheDocument();
});
