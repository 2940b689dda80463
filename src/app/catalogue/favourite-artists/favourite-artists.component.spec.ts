/*
 * Runs the component in a real browser, together with the search modal that it opens. The store is
 * filled with two favourites before the component is created, and the recording of actions starts
 * once it has settled. The tests then tap and type like a user, dispatch the answers to a search
 * themselves, and compare the recorded actions. The login is a mock whose result each tap can be
 * given in advance.
 */
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { LoginService } from '@app/account/login.service';
import { AuthActions } from '@app/store/auth/auth.actions';
import { ProfileActions } from '@app/store/user/profile.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { FavouriteArtistsComponent } from './favourite-artists.component';

const { addArtist, clearArtistSearch, removeArtist, searchArtist } = ProfileActions;

describe('the favourite artists', () => {
  const loginWithModal = vi.fn<() => Promise<boolean>>();
  let actions: Action[];

  beforeEach(async () => {
    TestBed.configureTestingModule({
      providers: [
        provideTestApp(),
        provideIonicAngular({ useSetInputAPI: true, animated: false }),
        { provide: LoginService, useValue: { loginWithModal } },
      ],
    });
    const store = TestBed.inject(Store);
    store.dispatch(ProfileActions.fetchFavouriteArtistsSuccess({ artists: ['Ann', 'Ben'] }));
    const fixture = TestBed.createComponent(FavouriteArtistsComponent);
    // The page locators search the document, so the element has to be attached to it.
    document.body.append(fixture.nativeElement as HTMLElement);
    await fixture.whenStable();
    actions = recordActions();
  });

  it('go at a tap', async () => {
    await page.getByRole('button', { name: 'Ann: button.remove' }).click();
    expect(actions).toEqual([removeArtist({ name: 'Ann' })]);
    // The name goes without any answer from the back end: the removal is the one action recorded.
    await expect.element(page.getByText('Ann')).not.toBeInTheDocument();
  });

  it('open one search at a double tap', async () => {
    const search = page.getByRole('button', { name: 'favourite-artists.search' }).element() as HTMLElement;
    // Two native clicks without an await between them, so the second comes while the first is
    // still creating the modal.
    search.click();
    search.click();
    await expect.element(page.getByPlaceholder('favourite-artists.search')).toHaveFocus();
    expect(document.querySelectorAll('ion-modal')).toHaveLength(1);
    await page.getByRole('button', { name: 'button.close' }).click();
  });

  it('are found by name, and marked once the user is signed in', async () => {
    const store = TestBed.inject(Store);
    await page.getByRole('button', { name: 'favourite-artists.search' }).click();
    const input = page.getByPlaceholder('favourite-artists.search');
    await expect.element(input).toHaveFocus();
    await expect.element(page.getByText('favourite-artists.explainer')).toBeVisible();

    await input.fill('B');
    await userEvent.keyboard('{Enter}');
    await input.fill('Be');
    await userEvent.keyboard('{Enter}');
    // One letter is too short and clears the search, two letters start one. splice(0) empties the
    // record while reading it, so the next check sees only what follows.
    expect(actions.splice(0)).toEqual([ProfileActions.clearArtistSearch(), searchArtist({ name: 'Be' })]);

    store.dispatch(ProfileActions.searchArtistError());
    // The retry repeats the search with the last name, without new input.
    await page.getByRole('button', { name: 'button.retry' }).click();
    expect(actions.splice(0)).toEqual([ProfileActions.searchArtistError(), searchArtist({ name: 'Be' })]);
    store.dispatch(ProfileActions.searchArtistSuccess({ artists: ['Ben', 'Beth'] }));

    // The first tap on Beth ends in a refused login and must add nothing; the second is followed
    // by a successful one. The check below therefore expects a single addArtist for two taps.
    loginWithModal.mockResolvedValueOnce(false);
    await page.getByText('Beth').click();
    loginWithModal.mockResolvedValueOnce(true);
    await page.getByText('Beth').click();
    store.dispatch(AuthActions.persistLogin({ user: { id: 1, authenticated: true } }));
    // Ben stands in the list of favourites and again among the results, and last() picks the
    // result. He is a favourite already, so the tap removes him.
    await page.getByText('Ben').last().click();
    expect(actions.splice(0).filter(({ type }) => type.endsWith(' artist'))).toEqual([
      addArtist({ name: 'Beth' }),
      removeArtist({ name: 'Ben' }),
    ]);

    await input.fill('');
    await userEvent.keyboard('{Enter}');
    await expect.element(page.getByText('favourite-artists.explainer')).toBeVisible();
    await page.getByRole('button', { name: 'button.close' }).click();
    // One clearing comes from the emptied field, the other from closing the modal. The second
    // follows the dismissal asynchronously, hence the poll.
    await expect
      .poll(() => actions.map(({ type }) => type))
      .toEqual([clearArtistSearch.type, clearArtistSearch.type]);
  });
});
