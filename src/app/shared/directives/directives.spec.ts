/*
 * Runs the header, background, click and HTML directives and the viewport service in a real page,
 * because they depend on scrolling, computed styles and browser events. Each block declares small
 * host components, and `show` creates one of them with the configuration under test and hands back
 * its instance and a way to find elements. Where a directive waits, the test fakes the timers and
 * moves them on by hand.
 */
import type { Type } from '@angular/core';
import { Component, ElementRef, inject, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { AppConfig } from '@app/core/config/saleschannel-config';
import { provideTestConfig } from '@testing/saleschannel-config';
import { BackgroundDirective } from './background.directive';
import { ClickOutsideDirective } from './click-outside.directive';
import { DebounceClickDirective } from './debounce-click.directive';
import { DynamicHeaderDirective } from './dynamic-header.directive';
import { InnerHtmlObserverDirective } from './inner-html-observer.directive';
import { ViewportService } from './viewport.service';

/**
 * The configuration has to be provided before the component is created, since some directives read
 * it in their constructors. The default sales channel is the one for which `BackgroundDirective`
 * paints.
 */
async function show<T>(component: Type<T>, keys: Partial<AppConfig> = {}, SALESCHANNEL = 'lk') {
  const APP_CONFIG = { ...keys };
  TestBed.configureTestingModule({ providers: [provideTestConfig({ SALESCHANNEL, APP_CONFIG })] });
  const fixture = TestBed.createComponent(component);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  return {
    fixture,
    page: fixture.componentInstance,
    find: (selector: string) => element.querySelector(selector)!,
  };
}

describe('qzDynamicHeader', () => {
  @Component({
    imports: [DynamicHeaderDirective, IonContent, IonHeader],
    template: `
      <ion-header
        qzDynamicHeader
        [scrollContainer]="scrollContainer()"
        [scope]="element"
        [showShadow]="showShadow()"
      ></ion-header>
      <ion-content id="content" style="display: block; height: 100px">
        <p style="height: 1000px"></p>
      </ion-content>
      <div id="list" style="height: 100px; overflow: auto"><p style="height: 1000px"></p></div>
    `,
  })
  class SomePage {
    readonly element = inject<ElementRef<HTMLElement>>(ElementRef);
    readonly scrollContainer = signal(['#content', '#list']);
    readonly showShadow = signal(false);
  }

  @Component({
    imports: [DynamicHeaderDirective, IonHeader],
    template: `<ion-header qzDynamicHeader [scrollContainer]="['#gone']" [scope]="element"></ion-header>`,
  })
  class PageWithoutContent {
    readonly element = inject<ElementRef<HTMLElement>>(ElementRef);
  }

  const directives = { dynamicHeader: { enabled: true } };
  // Leaves only the directive's own classes, because Ionic adds others to the header.
  const looks = (header: Element) =>
    [...header.classList].filter((name) => /dynamic|shadow/.test(name)).join(' ');

  // Only `setTimeout` is faked: the directive's wait for its elements is stepped by hand, while
  // scroll events still come from the browser.
  beforeEach(() => vi.useFakeTimers({ toFake: ['setTimeout'] }));
  afterEach(() => vi.useRealTimers());

  it('comes forward while any of its elements is scrolled beyond the threshold', async () => {
    const { fixture, find } = await show(SomePage, { directives });
    const content = await (find('ion-content') as HTMLIonContentElement).getScrollElement();
    // Gets past the first wait of 100 ms in `trackScrolling`. The async variant also lets promises
    // settle, which is needed before the scroll listeners are attached.
    await vi.advanceTimersByTimeAsync(100);

    for (const element of [content, find('#list')]) {
      // The comparison with the default threshold of 20 is strict: 20 pixels change nothing, 21
      // bring the shadow. Going back to 0 takes it away again, so the second element starts from a
      // plain header.
      for (const [top, classes] of [
        [20, 'dynamic-header'],
        [21, 'dynamic-header shadow'],
        [0, 'dynamic-header'],
      ] as const) {
        // The listener is in place before the position changes, so the event can't be missed. The
        // directive's listener was added earlier and has therefore run by the time this promise
        // resolves.
        const scrolled = new Promise((resolve) =>
          element.addEventListener('scroll', resolve, { once: true }),
        );
        element.scrollTop = top;
        await scrolled;
        await fixture.whenStable();
        expect(looks(find('ion-header'))).toBe(classes);
      }
    }
  });

  // The list is scrolled in both rounds. In the first it is no longer among the selectors, so its
  // old listener must have been aborted and the header stays plain; in the second it is tracked
  // again.
  it('follows other elements when the page has changed', async () => {
    const { fixture, page, find } = await show(SomePage, { directives });
    await vi.advanceTimersByTimeAsync(100);
    for (const [selector, classes] of [
      ['#content', 'dynamic-header'],
      ['#list', 'dynamic-header shadow'],
    ]) {
      page.scrollContainer.set([selector]);
      await fixture.whenStable();
      await vi.advanceTimersByTimeAsync(100);
      const scrolled = new Promise((resolve) =>
        find('#list').addEventListener('scroll', resolve, { once: true }),
      );
      // Adds to the position, from 0 to 30 and then to 60, because setting the same position twice
      // would fire no second event and the promise would never resolve.
      find('#list').scrollTop += 30;
      await scrolled;
      await fixture.whenStable();
      expect(looks(find('ion-header'))).toBe(classes);
    }
  });

  // No timer is moved and nothing is scrolled, so the shadow comes from the input alone.
  it('stays forward on request', async () => {
    const { fixture, page, find } = await show(SomePage, { directives });
    page.showShadow.set(true);
    await fixture.whenStable();
    expect(looks(find('ion-header'))).toBe('dynamic-header shadow');
  });

  it('is an ordinary header in an edition that leaves it off', async () => {
    const { find } = await show(SomePage);
    expect(looks(find('ion-header'))).toBe('');
  });

  it('gives up on content that never appears', async () => {
    const warn = vi.spyOn(console, 'warn').mockReturnValue();
    await show(PageWithoutContent, { directives });
    // The directive tries ten times at intervals of 100 ms and warns after one second. The
    // remaining time, and the timer count of zero below, show that it doesn't go on trying.
    await vi.advanceTimersByTimeAsync(5000);
    expect(warn.mock.calls).toEqual([['Could not find content element with selector: #gone']]);
    expect(vi.getTimerCount()).toBe(0);
  });
});

describe('qzBackground', () => {
  @Component({
    imports: [BackgroundDirective, IonContent],
    template: `<ion-content qzBackground />
      <main qzBackground></main>`,
  })
  class SomePage {}

  const svg =
    '<svg id="%blobId%"><g id="%gradientId%" fill="%color1%" stroke="%color2%" x="%rotation%"/></svg>';
  // There are five pairs because the index of the colours is drawn from 0 to 4, and two drawings
  // because the shapes alternate between two.
  const appBackground = { colors: Array<[string, string]>(5).fill(['#fff', 'red']), svgs: [svg, svg] };

  // The two values drive each draw to its lower or upper end. With 0.999 the horizontal place is
  // 0.999 * 301 - 100 = 200.699, rounded down to 200, and the number of blobs is 0.999 * 2 + 1 =
  // 2.998, rounded down to 2.
  it.each([
    { random: 0, blobs: ['-100% -20% / 80%'] },
    { random: 0.999, blobs: ['200% 150% / 130%', '200% 150% / 130%'] },
  ])('paints $blobs.length blobs under a veil', async ({ random, blobs }) => {
    vi.spyOn(Math, 'random').mockReturnValue(random);
    const { find } = await show(SomePage, { appBackground });

    const background = (find('ion-content') as HTMLElement).style.getPropertyValue('--background');
    // Splits only at commas that stand before a `url` or `var` layer, so the commas inside the
    // veil's gradient stay. The result is the veil, the blobs and the page colour, hence two
    // layers more than blobs.
    const layers = background.split(/, (?=url|var)/);
    expect(layers).toHaveLength(blobs.length + 2);
    expect(layers.at(-1)).toBe('var(--ion-background-color)');
    blobs.forEach((place, index) => {
      expect(layers[index + 1]).toContain(`${place} no-repeat`);
      const blob = `<svg id="blob${index}"><g id="gradient${index}" fill="#fff" stroke="red" x="${random ? 360 : 0}"/></svg>`;
      expect(layers[index + 1]).toContain(encodeURIComponent(blob));
    });
    // The browser drops a background that it can't read.
    const main = find('main') as HTMLElement;
    // The background refers to this variable. If it were undefined, the whole declaration would be
    // invalid when computed and there would be no images to count.
    main.style.setProperty('--ion-background-color', '#fff');
    expect(getComputedStyle(main).backgroundImage.match(/url\(/g)).toHaveLength(blobs.length);
  });

  // The background is configured here too, so only the sales channel can be what keeps it away.
  it('is for one edition only', async () => {
    const { find } = await show(SomePage, { appBackground }, 'kwr');
    expect((find('main') as HTMLElement).style.background).toBe('');
  });
});

describe('clicks', () => {
  @Component({
    imports: [ClickOutsideDirective, DebounceClickDirective],
    template: `
      <section>
        <a href="/elsewhere" (qzDebounceClick)="log.push('debounced')">Next</a>
      </section>
      <div (qzClickOutside)="log.push('outside')"><b>Inside</b></div>
    `,
  })
  class SomePage {
    readonly log: string[] = [];
  }

  it('are held back until the last of a burst', async () => {
    const { fixture, page, find } = await show(SomePage);
    // The timers are faked only once `show` has settled, but before the first click, whose delay
    // has to run on them.
    vi.useFakeTimers();
    find('section').addEventListener('click', () => page.log.push('around'));
    const click = () => find('a').dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true }));
    // `dispatchEvent` returns false when a listener has prevented the default, so the link is not
    // followed.
    expect(click()).toBe(false);
    vi.advanceTimersByTime(50);
    click();
    // The second click, at 50 ms, starts the 100 ms anew: nothing may come at 149 ms, and the one
    // report is due at 150 ms. The log also lacks the section's entry, because the click doesn't
    // bubble up to it.
    vi.advanceTimersByTime(99);
    expect(page.log).toEqual([]);
    vi.advanceTimersByTime(1);
    expect(page.log).toEqual(['debounced']);

    click();
    // Destroying the page ends the subscription, so the click that is still held back is never
    // reported.
    fixture.destroy();
    vi.advanceTimersByTime(1000);
    expect(page.log).toEqual(['debounced']);
    vi.useRealTimers();
  });

  it('are reported from outside of an element', async () => {
    const { page, find } = await show(SomePage);
    find('b').dispatchEvent(new MouseEvent('click', { bubbles: true }));
    expect(page.log).toEqual([]);
    // The path of this click doesn't contain the `div`, whereas that of the click on its child
    // did.
    document.body.click();
    expect(page.log).toEqual(['outside']);
  });
});

it('qzInnerHtmlObserver tells when new HTML is there', async () => {
  @Component({
    imports: [InnerHtmlObserverDirective],
    template: `
      <div
        [title]="title()"
        [innerHTML]="html()"
        (innerHtmlRendered)="rendered.push(html())"
        qzInnerHtmlObserver
      ></div>
    `,
  })
  class SomePage {
    readonly title = signal('');
    readonly html = signal('<b>One</b>');
    readonly rendered: string[] = [];
  }

  const { fixture, page } = await show(SomePage);
  // Changes an attribute but no child nodes, so it must not add an entry to `rendered`.
  page.title.set('Other');
  await fixture.whenStable();
  page.html.set('<b>Two</b>');
  await fixture.whenStable();
  expect(page.rendered).toEqual(['<b>One</b>', '<b>Two</b>']);
});

// The element is 50 pixels high in an area of 100: from 50 it ends exactly at the edge, from 51
// one pixel is cut off and the ratio is 0.98, not 1.
it.each([
  { top: 50, isFullyInView: true },
  { top: 51, isFullyInView: false },
])('ViewportService answers $isFullyInView for an element at $top of 100 pixels', async (position) => {
  const root = document.createElement('div');
  root.style.cssText = 'height: 100px; overflow: auto';
  const element = document.createElement('div');
  element.style.cssText = `height: 50px; margin-top: ${position.top}px`;
  root.append(element);
  document.body.append(root);

  // An `IntersectionObserver` reports once soon after it starts to observe, so the promise
  // resolves without any scrolling.
  const answer = await new Promise<boolean>((callback) => {
    TestBed.inject(ViewportService).isElementFullyInView({ element, root, callback });
  });
  expect(answer).toBe(position.isFullyInView);
  root.remove();
});
