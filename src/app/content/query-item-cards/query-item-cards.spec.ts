import { TestBed } from '@angular/core/testing';
import { describe, expect, it, vi } from 'vitest';
import { SystemBrowserPort } from '@app/core/platform/system-browser.port';
import type { AppearanceInApp, QueryItem } from '@app/core/records';
import { setUpContent, show, tile } from '@testing/content';
import { ContentItemComponent } from '../content-item/content-item.component';
import { greet } from './greet';

describe('the cards of a tile', () => {
  function showCard(fields: Partial<QueryItem>, look?: AppearanceInApp, inputs = {}) {
    const { navigateForward } = setUpContent();
    const open = vi.fn();
    TestBed.overrideProvider(SystemBrowserPort, { useValue: { open } });
    const item = tile(7, fields, look);
    const card = show(ContentItemComponent, { item, items: [item], inSlider: true, ...inputs });
    card.element.style.setProperty('--ion-text-color', 'rgb(1, 1, 1)');
    card.element.style.setProperty('--qz-title-color', 'rgb(254, 254, 254)');
    return { ...card, item, navigateForward, open };
  }

  it.each([
    { appRoute: 'categories', commands: ['../../categories', 7] },
    { appRoute: 'host/12', commands: ['../../host/12'] },
    { appRoute: 'app/user/referral', commands: ['/app/user/referral'] },
    { appRoute: '/landing-page/5', commands: ['/landing-page/5'] },
  ])('follow the route $appRoute', ({ appRoute, commands }) => {
    const { all, item, navigateForward } = showCard({ appRoute });
    all('button')[0].click();
    const [target, { state }] = navigateForward.mock.lastCall as [unknown, { state?: unknown }];
    expect(target).toEqual(commands);
    expect(state).toEqual(commands.length > 1 ? { item, items: [item], noSearchbar: true } : undefined);
  });

  it.each([
    { actionType: 'EXTERNALROUTE', opened: [['https://magazine.example']], taps: 0 },
    { actionType: 'NOACTION', opened: [], taps: 1 },
  ] as const)('leave a tap on $actionType to the caller $taps times', ({ actionType, opened, taps }) => {
    const fields = { actionType, appRoute: 'events', externalRoute: 'https://magazine.example' };
    const { fixture, all, open, navigateForward } = showCard(fields, undefined, { customRoute: true });
    const tapped = vi.fn();
    fixture.componentInstance.qzClick.subscribe(tapped);
    all('button')[0].click();
    expect(open.mock.calls).toEqual(opened);
    expect(tapped).toHaveBeenCalledTimes(taps);
    expect(navigateForward).not.toHaveBeenCalled();
  });

  it.each(['FULL', 'HALF', 'ARTICLE', 'HOSTCARD', 'TEXTOVER'] as const)(
    'draw %s at once in the size that the edition names, and run no script',
    (interstitialType) => {
      const title = '<em>Tosca</em><img src="data:," onerror="throw 1">';
      const { element, all, texts } = showCard({ title }, { interstitialType, interstitialTitle: title });
      const [{ offsetWidth, offsetHeight }] = all('button');
      expect([offsetWidth, offsetHeight]).toEqual([260, 235]);
      expect(texts('em')).toEqual(['Tosca']);
      expect(element.innerHTML).not.toContain('onerror');
    },
  );

  it('name a card without texts after its tile', () => {
    const { all, element } = showCard({ title: '<b>Tosca</b>' }, { interstitialType: 'ARTICLE' });
    expect(element.innerText.trim()).toBe('');
    expect(all('img')[0].getAttribute('alt')).toBe('Tosca');
  });

  it('show a title beside the picture as plain text', () => {
    const { texts } = showCard({ title: '<b>Tosca</b> &amp; more' }, { interstitialType: 'TEXTOUTSIDE' });
    expect(texts('.caption')).toEqual(['Tosca & more']);
  });

  it('change with the design of their tile', () => {
    const { fixture, all } = showCard({}, { interstitialType: 'FULL' });
    fixture.componentRef.setInput('item', tile(7, {}, { interstitialType: 'TEXT' }));
    TestBed.tick();
    expect([all('qz-query-item-full').length, all('qz-query-item-text').length]).toEqual([0, 1]);

    // A design that the edition doesn't know has no card.
    fixture.componentRef.setInput('item', tile(7, {}, { interstitialType: 'BANNER' as never }));
    TestBed.tick();
    expect(all('button')).toEqual([]);
  });

  it.each([
    { backgroundColor: 'white', ground: 'rgb(255, 255, 255)', text: 'rgb(1, 1, 1)' },
    { backgroundColor: '#808080', ground: 'rgb(128, 128, 128)', text: 'rgb(1, 1, 1)' },
    { backgroundColor: 'rgb(127 127 127)', ground: 'rgb(127, 127, 127)', text: 'rgb(254, 254, 254)' },
    { backgroundColor: 'no colour', ground: 'rgb(0, 0, 0)', text: 'rgb(254, 254, 254)' },
  ])('write readably on $backgroundColor, in place of the picture', ({ backgroundColor, ground, text }) => {
    const { all } = showCard({ images: ['data:,'] }, { backgroundColor });
    expect(getComputedStyle(all('button')[0]).backgroundColor).toBe(ground);
    expect(getComputedStyle(all('strong')[0]).color).toBe(text);
    expect(all('img')).toEqual([]);
  });
});

describe('greet', () => {
  it.each<[Parameters<typeof greet>[1], string]>([
    [undefined, 'Hello, welcome'],
    [{ salutation: 'MS', lastname: 'Amsel' }, 'Hello MS Amsel, welcome'],
    [{ salutation: 'MX', lastname: 'Amsel' }, 'Hello Amsel, welcome'],
    [{ salutation: 'NONE', externalSalutation: 'Dr.', firstname: 'Ilva' }, 'Hello Dr. Ilva, welcome'],
    [{ firstname: '<s>Ilva & $lastName' }, 'Hello &lt;s>Ilva &amp; $lastName, welcome'],
  ])('greets %j', (user, greeting) => {
    const translate = (key: string) => key.replace('auth.salutation.options.', '');
    expect(greet('Hello $salutation $firstName $lastName, welcome $city', user, translate)).toBe(greeting);
  });
});
