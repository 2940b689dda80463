import { TestBed } from '@angular/core/testing';
import { afterEach, describe, expect, it, vi } from 'vitest';
import { OnboardingService } from '@app/account/onboarding.service';
import { ANSWER_TIMEOUT_MS } from '@app/core/http/api';
import { RUNTIME } from '@app/core/platform/runtime';
import { SplashScreenPort } from '@app/core/platform/splash-screen.port';
import { StatusBarPort } from '@app/core/platform/status-bar.port';
import { listOf, setUpContent, show, startContent, tile } from '@testing/content';
import { waitFor } from '@testing/wait';
import { HomePage } from './home.page';

describe('HomePage', () => {
  afterEach(() => void vi.useRealTimers());

  type Content = ReturnType<typeof startContent>;

  it.each<[string, (content: Content) => unknown]>([
    ['an answer', ({ answer }) => answer('groupId=2', listOf(tile(2)))],
    ['a failure', ({ answer }) => answer('groupId=2', null)],
    ['another region', ({ changeRegion }) => changeRegion(2)],
    ['no answer at all', () => vi.advanceTimersByTime(ANSWER_TIMEOUT_MS)],
  ])('ends a refresh after %s', async (_, outcome) => {
    setUpContent();
    const content = startContent();
    const { all, texts, pull } = show(HomePage);
    content.answer('groupId=2&regionId=1', listOf(tile(1)));
    expect(texts('qz-content-item')).toEqual(['Tile 1']);
    await expect.poll(() => all('ion-refresher')).toHaveLength(1);

    vi.useFakeTimers();
    const complete = pull();
    await vi.advanceTimersByTimeAsync(1000);
    expect(complete).not.toHaveBeenCalled();
    outcome(content);
    await vi.advanceTimersByTimeAsync(100);
    expect(complete).toHaveBeenCalledOnce();
  });

  it.each([
    { isDue: false, calls: [['hide'], ['hide', 'LIGHT']] },
    { isDue: true, calls: [[], []] },
  ])('ends the start-up screen of a phone unless the onboarding is due: $isDue', async ({ isDue, calls }) => {
    const called: string[] = [];
    setUpContent();
    TestBed.overrideProvider(RUNTIME, { useValue: { isNative: true } })
      .overrideProvider(OnboardingService, { useValue: { isDue: () => Promise.resolve(isDue) } })
      .overrideProvider(SplashScreenPort, { useValue: { hide: () => called.push('hide') } })
      .overrideProvider(StatusBarPort, { useValue: { setStyle: (style: string) => called.push(style) } });
    vi.useFakeTimers();
    show(HomePage);
    for (const expected of calls) {
      await vi.advanceTimersByTimeAsync(500);
      expect(called).toEqual(expected);
    }
  });

  it.each<[string, (content: Content) => unknown]>([
    ['fails', ({ answer }) => answer('groupId=2', null)],
    ['hangs', () => vi.advanceTimersByTime(ANSWER_TIMEOUT_MS)],
  ])('offers another try when the feed %s, and makes one of two taps', (_, outcome) => {
    vi.useFakeTimers();
    setUpContent();
    const content = startContent();
    const { all, texts } = show(HomePage);
    outcome(content);
    TestBed.tick();

    const [again] = all('qz-content-state ion-button');
    again.click();
    again.click();
    content.answer('groupId=2', listOf(tile(1)));
    expect(texts('qz-content-item')).toEqual(['Tile 1']);
  });

  it('says so when none of its lists holds anything', async () => {
    setUpContent();
    const { answer } = startContent();
    const { texts } = show(HomePage);
    answer('groupId=2', listOf(tile(1, { queryUri: '/events' })));
    expect(texts('qz-content-state')).toEqual([]);
    await waitFor(() => answer('/events', { items: [], resultsCount: 0, totalCount: 0 }));
    expect(texts('qz-content-state')).toEqual(['loading.empty']);
  });

  it('opens the tab that the navigation names, in an edition with two', async () => {
    setUpContent({ contentPage: { tabsButtonConfig: {} }, state: { initialTabIndex: 1 } });
    startContent();
    const { fixture, all, texts } = show(HomePage);
    fixture.componentInstance.ionViewWillEnter();
    await expect.poll(() => texts('[aria-selected=true]')).toEqual(['home.tabs.additionalTab']);
    expect(all('qz-home-header')).toEqual([]);
  });
});
