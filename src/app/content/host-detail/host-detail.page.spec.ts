/*
 * Checks what the detail page shows after its host has failed to load and after it has arrived.
 * Both tests dispatch the store's actions by hand in place of a server's answer, then tick so that
 * the page is drawn again before they look at it.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { HostsActions } from '@app/store/host-items/hosts.actions';
import { host, setUpContent, show, startContent } from '@testing/content';
import { HostDetailPage } from './host-detail.page';

it('HostDetailPage offers another try when its host has failed, and ways to call and to write', () => {
  setUpContent({ params: { hostId: '4' } });
  const { store, actions } = startContent();
  const { all, texts } = show(HostDetailPage);
  store.dispatch(HostsActions.fetchSingleError());
  TestBed.tick();

  // The button must ask for the host of the route again, hence the number 4 made from the
  // parameter '4'.
  all('qz-content-state ion-button')[0].click();
  expect(actions.at(-1)).toEqual(HostsActions.getOrFetchSingle({ hostId: 4 }));
  const opera = host(4);
  // The links need cleaning: the phone number loses its spaces, its hyphen and the "(0)", and the
  // characters & and = are encoded so that they can't add fields to the mail.
  Object.assign(opera.hostBasicInfo, { partnerPhone: '+43 (0)1 234-56', partnerEmail: 'a&cc=b@opera.test' });
  store.dispatch(HostsActions.fetchSingleSucess({ host: opera }));
  TestBed.tick();
  expect(texts('h1')).toEqual(['Host 4']);
  expect(all('a').map((link) => link.getAttribute('href'))).toEqual([
    'tel:+43123456',
    'mailto:a%26cc%3Db@opera.test',
  ]);
  // This host has no address, so its block must be left out rather than stand empty.
  expect(texts('.address')).toEqual([]);
});

it('HostDetailPage shows the address of a host without a map', () => {
  setUpContent({ params: { hostId: '4' } });
  const { store } = startContent();
  const { all, texts } = show(HostDetailPage);
  const hostDetails = { address: 'Platz 1' };
  store.dispatch(HostsActions.fetchSingleSucess({ host: { ...host(4), hostDetails } }));
  TestBed.tick();
  expect(texts('.address span')).toEqual(['Platz 1']);
  expect(all('.map')).toEqual([]);
});
