/*
 * Renders the toolbar in a browser with a stubbed store and configuration, and checks which
 * buttons it offers and what it hands to the navigation when the inbox is opened. Every case goes
 * through `show`, which turns a few flags and numbers into selector values and has to finish
 * before the page is queried. Buttons are told apart by their `aria-label`, in the order of the
 * DOM.
 */
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { describe, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { ModalController } from '@app/core/overlays/modal-controller';
import { AppSelectors } from '@app/store/app/app.selectors';
import { MessagesSelectors } from '@app/store/messages/messages.selectors';
import { RegionsSelectors } from '@app/store/regions/regions.selectors';
import { provideTestApp } from '@testing/app';
import { TabbarHeaderComponent } from './tabbar-header.component';

/**
 * Shared by the cases, which is why the assertion on it looks at the last call alone.
 */
const navigateForward = vi.fn();

interface Edition {
  inbox?: boolean;
  /**
   * How many regions the store offers. The default of 1 gives no region button, as there has to be
   * more than one.
   */
  regions?: number;
  /**
   * Left out, the configuration has no `tabbarHeader` at all, so the component must cope without
   * it.
   */
  search?: boolean;
  messages?: number;
  recommendations?: number;
}

async function show({ inbox = false, regions = 1, search, messages = 0, recommendations = 0 }: Edition) {
  const components = search === undefined ? {} : { tabbarHeader: { showSearch: search } };
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({
        config: {
          APP_CONFIG: { components },
        },
        selectors: [
          { selector: AppSelectors.selectShowAppInbox, value: inbox },
          {
            selector: RegionsSelectors.selectAvailableRegions,
            value: Array.from({ length: regions }, (_, id) => ({ id })),
          },
          { selector: MessagesSelectors.selectCountNewMessages, value: messages },
          { selector: MessagesSelectors.selectCountNewRecommendations, value: recommendations },
        ],
      }),
      { provide: ModalController, useValue: {} },
      { provide: NavController, useValue: { navigateForward } },
      { provide: ActivatedRoute, useValue: 'the page' },
    ],
  });
  await TestBed.createComponent(TabbarHeaderComponent).whenStable();
}

describe('TabbarHeaderComponent', () => {
  it.each<{ edition: Edition; buttons: string[] }>([
    { edition: {}, buttons: [] },
    { edition: { regions: 2 }, buttons: ['user.region.title'] },
    {
      edition: { inbox: true, regions: 2, search: true },
      buttons: ['messages.open-messages', 'user.region.title', 'button.search'],
    },
  ])('offers $buttons', async ({ edition, buttons }) => {
    await show(edition);
    const labels = () =>
      page
        .getByRole('button')
        .elements()
        .map((button) => button.getAttribute('aria-label'));
    // The labels are read anew on each attempt, since `elements()` returns just what is there at
    // that moment.
    await expect.poll(labels).toEqual(buttons);
  });

  // The filter is set only if there are new recommendations and no new messages: 0 and 3 give
  // 'recommendations', while 1 and 3 give `false`.
  it.each([
    { messages: 0, recommendations: 3, filter: 'recommendations' },
    { messages: 1, recommendations: 3, filter: false },
    { messages: 0, recommendations: 0, filter: false },
  ])(
    'opens the inbox with filter $filter for $messages messages and $recommendations recommendations',
    async ({ filter, ...counts }) => {
      await show({ inbox: true, ...counts });
      await page.getByRole('button', { name: 'messages.open-messages' }).click();
      // The string given for `ActivatedRoute` has to come back unchanged, which proves that the
      // path is relative to the injected route.
      expect(navigateForward).toHaveBeenLastCalledWith(['messages'], {
        relativeTo: 'the page',
        state: { filter },
      });
    },
  );
});
