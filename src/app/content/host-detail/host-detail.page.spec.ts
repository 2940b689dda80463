import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { HostsActions } from '@app/store/host-items/hosts.actions';
import { host, setUpContent, show, startContent } from '@testing/content';
import { HostDetailPage } from './host-detail.page';

it('HostDetailPage offers another try when its host has failed', () => {
  setUpContent({ params: { hostId: '4' } });
  const { store, actions } = startContent();
  const { all, texts } = show(HostDetailPage);
  store.dispatch(HostsActions.fetchSingleError());
  TestBed.tick();

  all('qz-content-state ion-button')[0].click();
  expect(actions.at(-1)).toEqual(HostsActions.getOrFetchSingle({ hostId: 4 }));
  store.dispatch(HostsActions.fetchSingleSucess({ host: host(4) }));
  TestBed.tick();
  expect(texts('h1')).toEqual(['Host 4']);
});
