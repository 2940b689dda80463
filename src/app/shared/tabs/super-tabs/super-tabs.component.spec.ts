/*
 * Runs the whole tab set in a real browser: toolbar, service, container and pages together on a
 * small host page. The tests drive it with touches, clicks, keys or calls to `selectTab`, then
 * poll until scroll position, selected button and indicator agree, since movements take time. The
 * host records the emitted changes, so a test can also tell a real change from a repeated choice
 * or from silence. The touch helpers build on each other, and a drag leaves the finger down until
 * a separate `touchEnd`.
 */
import { Component, signal, viewChild } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { beforeEach, describe, expect, it } from 'vitest';
import { cdp, page, userEvent } from 'vitest/browser';
import { SuperTabButtonComponent } from './super-tab-button.component';
import { SuperTabComponent } from './super-tab.component';
import type { SuperTabsConfig } from './super-tabs-config';
import { SuperTabsContainerComponent } from './super-tabs-container.component';
import { SuperTabsToolbarComponent } from './super-tabs-toolbar.component';
import type { SuperTabChangeEvent } from './super-tabs.component';
import { SuperTabsComponent } from './super-tabs.component';
import { SuperTabsService } from './super-tabs.service';

/**
 * Width of the screen and so of one page. The distances in the tests are chosen against it: 195
 * pixels are half a page.
 */
const WIDTH = 390;

/**
 * The toolbar stands outside the tab set, so the two meet only through the service provided here.
 * A page is 900 pixels high in a box of 300, which leaves room to scroll up and down. The
 * attribute on the paragraph matters to the test that sets `avoidElements`.
 */
@Component({
  imports: [
    SuperTabButtonComponent,
    SuperTabComponent,
    SuperTabsComponent,
    SuperTabsContainerComponent,
    SuperTabsToolbarComponent,
  ],
  providers: [SuperTabsService],
  template: `
    @if (hasToolbar()) {
      <qz-super-tabs-toolbar [scrollable]="scrollable()">
        @for (tab of tabs(); track tab) {
          <qz-super-tab-button>{{ tab }}</qz-super-tab-button>
        }
      </qz-super-tabs-toolbar>
    }
    <div style="height: 300px">
      <qz-super-tabs
        [config]="config()"
        [initialTabIndex]="initialTabIndex()"
        (tabChange)="changes.push($event)"
      >
        <qz-super-tabs-container autoScrollTop>
          @for (tab of tabs(); track tab) {
            <qz-super-tab>
              <p style="height: 900px" avoid-super-tabs="true">
                <a href="#">Link in {{ tab }}</a>
              </p>
            </qz-super-tab>
          }
        </qz-super-tabs-container>
      </qz-super-tabs>
    </div>
  `,
})
class PageComponent {
  /**
   * With a limit of 0 no swipe is short enough to count by its speed, so the distance decides. The
   * brief transition keeps the polling short.
   */
  readonly config = signal<SuperTabsConfig | undefined>({ shortSwipeDuration: 0, transitionDuration: 20 });
  readonly initialTabIndex = signal(0);
  readonly hasToolbar = signal(true);
  readonly scrollable = signal(false);
  readonly tabs = signal(['Dates', 'Information', 'Media']);
  readonly changes: SuperTabChangeEvent[] = [];
  readonly superTabs = viewChild.required(SuperTabsComponent);
}

/**
 * Calls `prepare` before the first rendering. The tab set reads its initial index once, in
 * `ngOnInit`, so a later change of that signal would do nothing.
 */
async function render(prepare: (page: PageComponent) => void = () => undefined) {
  const fixture = TestBed.createComponent(PageComponent);
  const component = fixture.componentInstance;
  prepare(component);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const container = element.querySelector('qz-super-tabs-container')!;
  const indicator = () => element.querySelector('qz-super-tab-indicator')!.getBoundingClientRect();
  // Looks the button up on each call, so it also finds one that was added after the first
  // rendering.
  const button = (index: number) => element.querySelectorAll('qz-super-tab-button')[index];
  /** What the user sees: the scroll position in pages, the button marked as selected, and the one with the bar. */
  const shown = () => [
    container.scrollLeft / container.clientWidth,
    component.tabs().findIndex((_, index) => button(index)?.ariaSelected === 'true'),
    component.tabs().findIndex((_, index) => {
      // A difference below one pixel counts as equal, because the bar is scaled and may land on
      // fractions. At rest on the third tab the three numbers are [2, 2, 2]. A button that is not
      // found gives -1.
      const { left, width } = button(index).getBoundingClientRect();
      return Math.abs(left - indicator().left) < 1 && Math.abs(width - indicator().width) < 1;
    }),
  ];
  return { fixture, component, element, container, indicator, button, shown };
}

/** Touches the screen for real, so the browser scrolls and cancels as it does on a phone. */
async function touch(type: 'touchStart' | 'touchMove' | 'touchEnd', x?: number, y?: number): Promise<void> {
  const session = cdp() as unknown as { send(method: string, parameters: object): Promise<void> };
  // A call without a position sends an empty list of points, which the protocol demands for
  // `touchEnd`.
  await session.send('Input.dispatchTouchEvent', { type, touchPoints: x === undefined ? [] : [{ x, y }] });
}

/**
 * Goes along the path and leaves the finger on the screen, so a test can look at the state in
 * between. Whoever calls it must end the touch.
 */
async function drag(...[[x, y], ...path]: [x: number, y: number][]): Promise<void> {
  await touch('touchStart', x, y);
  let from = [x, y];
  for (const to of path) {
    for (const part of [0.25, 0.5, 0.75, 1]) {
      // Each leg is split into four moves. From x 300 to 105 they are 251.25, 202.5, 153.75 and
      // 105.
      await touch('touchMove', from[0] + part * (to[0] - from[0]), from[1] + part * (to[1] - from[1]));
    }
    from = to;
  }
}

async function swipe(...path: [x: number, y: number][]): Promise<void> {
  await drag(...path);
  await touch('touchEnd');
}

describe('SuperTabsComponent', () => {
  // One test turns the device, so the size is set again before each.
  beforeEach(() => page.viewport(WIDTH, 600));

  it('moves pages and indicator with the finger, and on to the nearest tab', async () => {
    const { component, element, container, indicator, button, shown } = await render();
    await expect.poll(shown).toEqual([0, 0, 0]);

    // 195 of 390 pixels is half a page. The bar follows at once, but the selected button waits for
    // the end of the swipe.
    await drag([300, 200], [105, 210]);
    await expect.poll(() => container.scrollLeft).toBe(WIDTH / 2);
    expect(button(0).ariaSelected).toBe('true');
    await expect.poll(() => indicator().left).toBe(button(1).getBoundingClientRect().left / 2);

    // Another 15 pixels make 210 of 390, or 0.54 of a page, so the second tab is now the nearest.
    await touch('touchMove', 90, 210);
    await touch('touchEnd');
    await expect.poll(shown).toEqual([1, 1, 1]);
    expect(component.changes).toEqual([{ changed: true, index: 1 }]);
    // The pages out of sight are inert, which keeps focus and screen readers out of them.
    expect([...element.querySelectorAll<HTMLElement>('qz-super-tab')].map(({ inert }) => inert)).toEqual([
      true,
      false,
      true,
    ]);

    // 100 pixels back is about a quarter of a page, so the second tab stays the nearest. The swipe
    // still reports its end, with `changed` false.
    await swipe([200, 200], [300, 200]);
    await expect.poll(() => component.changes.length).toBe(2);
    expect(component.changes[1]).toEqual({ changed: false, index: 1 });
    await expect.poll(shown).toEqual([1, 1, 1]);
  });

  it('takes a short swipe for a change', async () => {
    // A limit of a minute makes any swipe here a short one. Then 40 pixels, about a tenth of a
    // page, are enough to change the tab.
    const { component, shown } = await render(({ config }) => config.set({ shortSwipeDuration: 60_000 }));
    await swipe([200, 200], [160, 200]);
    await expect.poll(shown).toEqual([1, 1, 1]);
    await swipe([200, 200], [240, 200]);
    await expect.poll(shown).toEqual([0, 0, 0]);
    // There is no tab before the first, so the index stays 0, yet a third event comes.
    await swipe([200, 200], [240, 200]);
    await expect.poll(() => component.changes.length).toBe(3);
    expect(shown()).toEqual([0, 0, 0]);
  });

  it('leaves a touch alone that has begun to scroll the page', async () => {
    const { component, element, container } = await render();
    // The first leg goes 60 pixels up and makes this touch a vertical scroll. The 330 pixels to
    // the left that follow must then move no page.
    await swipe([350, 250], [350, 190], [20, 190]);
    expect(element.querySelector('qz-super-tab')!.scrollTop).toBeGreaterThan(20);
    expect([container.scrollLeft, component.changes]).toEqual([0, []]);
  });

  // Without a configuration the service is never given one, not even the defaults. The threshold
  // of 400 is wider than the screen, so a touch anywhere starts at the edge of the menu.
  it.each<[string, SuperTabsConfig | undefined]>([
    ['without a configuration', undefined],
    ['from the edge of a side menu', { sideMenu: 'right', sideMenuThreshold: 400 }],
    ['on an element that has movements of its own', { avoidElements: true }],
  ])('does not swipe %s', async (_, config) => {
    const { component, container } = await render((page) => page.config.set(config));
    // 250 pixels are 0.64 of a page and would change the tab if swiping were allowed.
    await swipe([300, 200], [50, 200]);
    expect([container.scrollLeft, component.changes]).toEqual([0, []]);
  });

  it('stays on its tab when the device is turned, even in the middle of a swipe', async () => {
    const { component, shown } = await render(({ initialTabIndex }) => initialTabIndex.set(2));
    await expect.poll(shown).toEqual([2, 2, 2]);
    // The third page begins at 780 pixels on a width of 390, but at 1200 on 600. The scroll
    // position has to be set anew to stay on it.
    await page.viewport(600, WIDTH);
    await expect.poll(shown).toEqual([2, 2, 2]);

    await drag([100, 200], [200, 200]);
    await page.viewport(WIDTH, 600);
    await touch('touchMove', 210, 200);
    await touch('touchEnd');
    await expect.poll(shown).toEqual([2, 2, 2]);
    expect(component.changes).toEqual([{ changed: false, index: 2 }]);
  });

  it('follows taps, and has nothing to say to a tap on the active tab', async () => {
    const { component, shown, button } = await render();
    await userEvent.click(button(2));
    await expect.poll(shown).toEqual([2, 2, 2]);
    // In a toolbar that does not scroll, the click handler drops a tap on the active button, so
    // three taps give two events.
    await userEvent.click(button(2));
    await userEvent.click(button(0));
    await expect.poll(shown).toEqual([0, 0, 0]);
    expect(component.changes).toEqual([
      { changed: true, index: 2 },
      { changed: true, index: 0 },
    ]);
  });

  it('is led by arrow keys and Enter, past the pages that are out of sight', async () => {
    const { shown, button } = await render();
    await userEvent.tab();
    // From the first button the left arrow leads round to the last: (0 - 1) % 3 is -1, which `at`
    // counts from the end. Enter then selects the focused button.
    await userEvent.keyboard('{ArrowLeft}{Enter}');
    await expect.poll(shown).toEqual([2, 2, 2]);
    expect(document.activeElement).toBe(button(2));
    await userEvent.tab();
    expect(document.activeElement?.textContent).toBe('Link in Media');
    // Focus on a link in a page must not make the browser scroll the container sideways.
    expect(shown()[0]).toBe(2);
  });

  it('selects a tab for its page, and brings it back to the top the second time', async () => {
    const { component, element, shown } = await render();
    const { superTabs, changes } = component;
    // The last argument turns the event off, so the tab changes and `changes` stays empty.
    superTabs().selectTab(1, false, false);
    await expect.poll(shown).toEqual([1, 1, 1]);
    expect(changes).toEqual([]);

    superTabs().selectTab(2);
    await expect.poll(shown).toEqual([2, 2, 2]);
    const tab = element.querySelectorAll('qz-super-tab')[2];
    tab.scrollTop = 300;
    superTabs().selectTab(2);
    await expect.poll(() => tab.scrollTop).toBe(0);
    expect(changes.map(({ changed }) => changed)).toEqual([true, false]);
  });

  it('keeps its tab when tabs or the toolbar arrive late', async () => {
    // Index 1 is asked for while there is one tab and no toolbar. The wish has to outlive both,
    // since the service replays it and the toolbar clamps it again for each new number of buttons.
    const { component, fixture, shown } = await render((page) => {
      page.initialTabIndex.set(1);
      page.hasToolbar.set(false);
      page.tabs.set(['Dates']);
    });
    component.hasToolbar.set(true);
    component.tabs.set(['Dates', 'Information']);
    await fixture.whenStable();
    await expect.poll(shown).toEqual([1, 1, 1]);
    component.tabs.set(['Dates', 'Information', 'Media']);
    await fixture.whenStable();
    await expect.poll(shown).toEqual([1, 1, 1]);
    expect(component.changes).toEqual([]);
  });

  it('keeps the active button of a scrolling toolbar in the middle', async () => {
    const { component, element, button } = await render((page) => {
      page.scrollable.set(true);
      page.tabs.set(['Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday']);
    });
    const middle = (index: number) => {
      const { left, width } = button(index).getBoundingClientRect();
      return Math.round(left + width / 2);
    };
    await userEvent.click(button(3));
    await expect.poll(() => middle(3)).toBe(WIDTH / 2);
    // The same tap that a fixed toolbar ignores counts here, because the active button may have
    // been scrolled out of view. It is reported with `changed` false.
    await userEvent.click(button(3));
    expect(component.changes).toEqual([
      { changed: true, index: 3 },
      { changed: false, index: 3 },
    ]);
    // The first button can't reach the middle, as the row can't scroll below 0.
    component.superTabs().selectTab(0);
    await expect.poll(() => element.querySelector('.buttons')!.scrollLeft).toBe(0);
  });
});
