import { describe, expect, it } from 'vitest';
import type { DynamicContentPageConfig } from '@app/core/config/saleschannel-config';
import type { AppearanceInApp, EventItem, Host, QueryItem } from '@app/core/records';
import lk from '../../../assets/config/config.lk.json';
import { getCardSize, getComponentConfig } from './component-config';

const page = lk.APP_CONFIG.pages.dynamicContentPage as DynamicContentPageConfig;
const event = { basicEventInfo: { name: 'Tosca' } } as EventItem;
const host = { hostBasicInfo: { name: 'Opernhaus' } } as Host;
const tile = (appearanceInApp?: AppearanceInApp, images?: string[]) =>
  ({ uri: '/queryitem/client', appearanceInApp, images }) as QueryItem;

describe('getComponentConfig', () => {
  it.each([
    ['an event by its type', { contentItemType: 'event', item: event }, 'EventItemTextInside'],
    ['a place for an event', { actionType: 'EVENTACTION' }, 'EventItemTextInside'],
    ['a host by its row', { actionType: 'HOSTACTION', item: host }, 'HostItemTextInside'],
    ['the type before the row', { contentItemType: 'host', actionType: 'EVENTACTION' }, 'HostItemTextInside'],
    [
      'a tile by its look',
      { contentItemType: 'queryItem', item: tile({ interstitialType: 'FULL' }) },
      'FULL',
    ],
    ['a tile without a look', { actionType: 'QUERYITEMACTION', item: tile() }, 'TEXTOVER'],
    ['a place for a tile', { actionType: 'QUERYITEMACTION' }, 'TEXTOVER'],
    [
      'a tile in a row of no type',
      { actionType: 'NOACTION', item: tile({ interstitialType: 'HALF' }) },
      'HALF',
    ],
    [
      'no tile among hosts',
      { actionType: 'HOSTACTION', item: tile({ interstitialType: 'HALF' }) },
      undefined,
    ],
    ['no place in a row of no type', { actionType: 'NOACTION' }, undefined],
    ['no row that the edition lacks', { actionType: 'CALENDARLISTEVENTACTION', item: event }, undefined],
  ] as const)('finds the card for %s', (_, place, name) => {
    expect(getComponentConfig(page, place)?.name).toBe(name);
  });

  it('finds nothing in an edition without content pages', () => {
    expect(getComponentConfig(undefined, { contentItemType: 'event', item: event })).toBeUndefined();
  });
});

describe('getCardSize', () => {
  const card = { name: 'TEXTOVER', width: 260, height: 235, ratio: 0.5625 } as const;
  const ratio = '56.25%';
  const colour = { backgroundColor: '#8c1d4f' };

  it.each([
    ['an event in a slider', event, { inSlider: true }, { width: '260px', height: '235px' }],
    ['a place in a slider', undefined, { inSlider: true }, { width: '260px', height: '235px' }],
    ['an event in a list', event, {}, { width: '100%' }],
    ['a host in a list', host, {}, {}],
    ['a tile by itself', tile(), {}, { height: '235px' }],
    ['a colour in a list', tile(colour, []), { inList: true }, { width: '100%', height: '235px' }],
    ['a picture in a list', tile(colour, ['a.jpg']), { inList: true }, { width: '100%' }],
  ])('gives %s its size', (_, item, place, size) => {
    expect(getCardSize(card, item, place)).toEqual({ ratio, ...size });
  });

  it('leaves to the card what the edition leaves open', () => {
    expect(getCardSize({ name: 'FULL', height: 376 }, tile(), { inSlider: true })).toEqual({
      height: '376px',
    });
  });
});
