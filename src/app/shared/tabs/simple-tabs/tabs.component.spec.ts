/*
 * Runs the tab set in a browser, because the checks depend on layout, focus and inert. The host
 * component has four buttons but three pages, which makes `map` a value without a page. Tests set
 * up the host through render(), act by clicks and keys, and read the page in sight with shown().
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { describe, expect, it } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import type { TabsButtonConfig } from '@app/core/config/saleschannel-config';
import { TabsModule } from './tabs.module';

@Component({
  imports: [TabsModule],
  template: `
    <div style="height: 300px">
      <qz-tabs [initialValue]="initialValue()" (qzSelect)="selections.push($event)">
        <qz-tabs-toolbar [config]="config()">
          @for (value of ['events', 'calendar', 'info', 'map']; track value) {
            <qz-tab-button [value]="value">{{ value }}</qz-tab-button>
          }
        </qz-tabs-toolbar>
        <qz-tabs-container>
          @for (value of ['events', 'calendar', 'info']; track value) {
            <qz-tab [value]="value"
              ><a href="#">Link in {{ value }}</a></qz-tab
            >
          }
        </qz-tabs-container>
      </qz-tabs>
    </div>
  `,
})
class PageComponent {
  readonly initialValue = signal<string | undefined>('calendar');
  readonly config = signal<TabsButtonConfig | undefined>(undefined);
  /**
   * Holds the initial value as well, since the output comes straight from the service's stream.
   */
  readonly selections: string[] = [];
}

/**
 * `prepare` has to run before the wait: the tab set reads its initial value only once, in
 * ngOnInit.
 */
async function render(prepare: (page: PageComponent) => void = () => undefined) {
  TestBed.configureTestingModule({ providers: [provideIonicAngular({ mode: 'md' })] });
  const fixture = TestBed.createComponent(PageComponent);
  prepare(fixture.componentInstance);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const pages = [...element.querySelectorAll<HTMLElement>('qz-tab')];
  /** The page in sight, which is the only one that can be reached. */
  const shown = () => {
    // The bounding rectangle includes the transform of the row, so the page in sight is the one
    // whose left edge meets the container's.
    const { left } = element.querySelector('qz-tabs-container')!.getBoundingClientRect();
    const index = pages.findIndex((tab) => tab.getBoundingClientRect().left === left);
    // With the second page in sight, inert has to read true, false, true. Midway through the
    // transition the index is -1, and the page that is not inert makes the result undefined; hence
    // the polling.
    return pages.every((tab, other) => tab.inert === (index !== other)) ? index : undefined;
  };
  return { fixture, component: fixture.componentInstance, element, shown };
}

const tab = (name: string) => page.getByRole('tab', { name });

describe('TabsComponent', () => {
  it('shows the selected page, and stays there for a value without one', async () => {
    const { component, shown } = await render();
    await expect.poll(shown).toBe(1);
    await expect.element(tab('calendar')).toHaveAttribute('aria-selected', 'true');

    await tab('info').click();
    await expect.poll(shown).toBe(2);
    await tab('map').click();
    await expect.element(tab('map')).toHaveAttribute('aria-selected', 'true');
    await expect.element(tab('info')).toHaveAttribute('aria-selected', 'false');
    expect(shown()).toBe(2);

    await tab('map').click();
    // Selecting the active tab again emits again, so `map` is there twice.
    expect(component.selections).toEqual(['calendar', 'info', 'map', 'map']);
  });

  it('shows the first page and no buttons until a tab is selected', async () => {
    // selectTab ignores undefined, so nothing is emitted and the position falls back to 0.
    const { element, shown } = await render(({ initialValue }) => initialValue.set(undefined));
    expect(shown()).toBe(0);
    expect(element.querySelector('ion-button')).toBeNull();
  });

  it('is led by arrow keys and Enter, past the pages that are out of sight', async () => {
    const { shown } = await render(({ initialValue }) => initialValue.set('events'));
    await expect.element(tab('events')).toBeVisible();
    await userEvent.tab();
    await userEvent.keyboard('{ArrowRight}{ArrowRight}{Enter}');
    await expect.poll(shown).toBe(2);
    await userEvent.tab();
    await userEvent.tab();
    // Were the other pages not inert, the links in `events` and `calendar` would come before this
    // one in the tab order.
    expect(document.activeElement?.textContent).toBe('Link in info');
  });
});
