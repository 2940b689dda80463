import type { Action } from '@ngrx/store';
import { expect, it } from 'vitest';
import { ProfileActions } from './profile.actions';
import { initialUserState, userReducer } from './user.reducer';

const { addArtist, addArtistError, addArtistSuccess, removeArtist, removeArtistError } = ProfileActions;

it.each<{ after: string; actions: Action[]; favourites: string[] }>([
  {
    after: 'an artist was added twice',
    actions: [addArtist({ name: 'Cleo' }), addArtist({ name: 'Cleo' })],
    favourites: ['Anna', 'Ben', 'Cleo'],
  },
  {
    after: 'adding failed, also for somebody who was a favourite before',
    actions: [
      addArtist({ name: 'Anna' }),
      addArtist({ name: 'Cleo' }),
      addArtistError({ names: ['Anna', 'Cleo'] }),
    ],
    favourites: ['Anna', 'Ben'],
  },
  {
    after: 'adding failed for somebody whom an earlier batch had added',
    actions: [
      addArtist({ name: 'Cleo' }),
      addArtistSuccess({ artists: ['Anna', 'Ben', 'Cleo'] }),
      addArtist({ name: 'Cleo' }),
      addArtistError({ names: ['Cleo'] }),
    ],
    favourites: ['Anna', 'Ben', 'Cleo'],
  },
  {
    after: 'removing failed',
    actions: [removeArtist({ name: 'Anna' }), removeArtistError({ names: ['Anna'] })],
    favourites: ['Ben', 'Anna'],
  },
])('knows the favourite artists after $after', ({ actions, favourites }) => {
  const state = [
    ProfileActions.fetchFavouriteArtistsSuccess({ artists: ['Anna', 'Ben'] }),
    ProfileActions.searchArtistSuccess({ artists: ['Cleo', 'anna', 'Anna'] }),
    ...actions,
  ].reduce(userReducer, initialUserState);

  expect(state.favouriteArtists).toEqual(favourites);
  expect(state.artistSearchResult, 'the open search shows the same').toEqual([
    { name: 'Cleo', favourite: favourites.includes('Cleo') },
    { name: 'anna', favourite: false },
    { name: 'Anna', favourite: true },
  ]);
});
