/*
 * Runs the app container in a browser, inside Ionic's outlet and route strategy, with a router
 * that knows two tabs of two pages each. A test hands openApp the tabs of an edition, gets the
 * router back once /app/home is open, and then taps or types as a user would. What counts is the
 * URL, the tab marked as selected and the measured layout. Navigations that a tap starts are
 * polled for, because the click resolves without waiting for them.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router, RouteReuseStrategy } from '@angular/router';
import { IonApp } from '@ionic/angular/ion-app';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { IonicRouteStrategy } from '@ionic/angular/ionic-route-strategy';
import { provideIonicAngular } from '@ionic/angular/provide';
import { provideTranslateService } from '@ngx-translate/core';
import { describe, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import type { TabEntry } from '@app/core/config/saleschannel-config';
import { RouterService } from '@app/core/routing/router.service';
import { provideTestConfig } from '@testing/saleschannel-config';
import { AppContainerComponent } from './app-container.component';

@Component({ template: '' })
class SomePage {}

@Component({ imports: [IonApp, IonRouterOutlet], template: '<ion-app><ion-router-outlet /></ion-app>' })
class Shell {}

/**
 * The slashes in this data URL make the component use it as it is. A plain name would become a
 * path under assets/icons.
 */
const image = 'data:image/svg+xml;utf8,<svg xmlns="http://www.w3.org/2000/svg" />';
const HOME: TabEntry = { tab: 'home', icon: image, iconActive: image, labelKey: 'Feed' };
/**
 * Without iconActive, so that one tab has no second icon to show when it is selected.
 */
const CALENDAR: TabEntry = { tab: 'calendar', icon: image, labelKey: 'Kalender' };

async function openApp(tabs: Record<string, TabEntry>, mode: 'ios' | 'md' = 'md') {
  // Both tabs get the same two routes. The empty path is a tab's first page, and "search" is a
  // place further in that a tab can come back to.
  const children = [
    { path: '', component: SomePage },
    { path: 'search', component: SomePage },
  ];
  TestBed.configureTestingModule({
    providers: [
      provideTestConfig({
        APP_CONFIG: { tabs },
      }),
      provideIonicAngular({ animated: false, mode }),
      { provide: RouteReuseStrategy, useClass: IonicRouteStrategy },
      provideRouter([
        {
          path: 'app',
          component: AppContainerComponent,
          children: [
            { path: 'home', children },
            { path: 'calendar', children },
          ],
        },
      ]),
      provideTranslateService(),
    ],
  });
  const fixture = TestBed.createComponent(Shell);
  const router = TestBed.inject(Router);
  await router.navigateByUrl('/app/home');
  await fixture.whenStable();
  return router;
}

const tab = (name: string) => page.getByRole('tab', { name });

describe('AppContainerComponent', () => {
  it('shows the tabs in the order of the configuration', async () => {
    // The reverse of the order of the routes, so the labels can only match if the order comes from
    // the configuration's keys. No translations are loaded, so each label shows its key.
    await openApp({ CALENDAR, HOME });
    const labels = [...document.querySelectorAll('ion-tab-button')].map((button) =>
      button.textContent.trim(),
    );
    expect(labels).toEqual(['Kalender', 'Feed']);
  });

  it('does without tabs', async () => {
    const router = await openApp({});
    expect(document.querySelector('ion-tab-button')).toBeNull();
    expect(router.url).toBe('/app/home');
  });

  it('keeps the place in each tab, and leads to its first page on a second tap', async () => {
    const router = await openApp({ HOME, CALENDAR });
    // The spy still calls the real method. It is set after the app has opened, so it records no
    // calls from the start.
    const setCurrentTab = vi.spyOn(TestBed.inject(RouterService), 'setCurrentTab');
    // Leaves the first tab away from its first page, or coming back to it would look the same as
    // starting it anew.
    await router.navigateByUrl('/app/home/search');

    await tab('Kalender').click();
    await expect.poll(() => router.url).toBe('/app/calendar');
    expect(setCurrentTab).toHaveBeenLastCalledWith({ tab: 'calendar' });
    await expect.element(tab('Kalender')).toHaveAttribute('aria-selected', 'true');

    // The first tap comes from the other tab and restores /app/home/search. The second hits the
    // tab that is already selected and goes to /app/home.
    await tab('Feed').click();
    await expect.poll(() => router.url).toBe('/app/home/search');
    await tab('Feed').click();
    await expect.poll(() => router.url).toBe('/app/home');
  });

  it('keeps the place for the keyboard too', async () => {
    const router = await openApp({ HOME, CALENDAR });
    await router.navigateByUrl('/app/home/search');
    await tab('Kalender').click();
    await expect.poll(() => router.url).toBe('/app/calendar');

    // Shift and Tab move the focus back from "Kalender" to "Feed". Enter is pressed but held, so
    // the page has to change on the key going down.
    await userEvent.keyboard('{Shift>}{Tab}{/Shift}{Enter>}');
    await expect.poll(() => router.url).toBe('/app/home/search');
    // Letting go of the key must not count as a second tap, which would lead on to /app/home.
    await userEvent.keyboard('{/Enter}');
    await expect.element(tab('Feed')).toHaveAttribute('aria-selected', 'true');
    expect(router.url).toBe('/app/home/search');
  });

  it('marks the selected tab by its second icon, where it has one', async () => {
    await openApp({ HOME, CALENDAR });
    // Gives a list for each button with an entry for each visible icon, true if it is the active
    // one. [[true], [false]] means that the first tab shows its active icon and the second its
    // plain one.
    const shown = () =>
      [...document.querySelectorAll('ion-tab-button')].map((button) =>
        [...button.querySelectorAll('i')]
          .filter((icon) => getComputedStyle(icon).display !== 'none')
          .map((icon) => icon.classList.contains('active')),
      );
    await expect.poll(shown).toEqual([[true], [false]]);
    await tab('Kalender').click();
    // The calendar is selected now, but keeps its plain icon, as it has no other.
    await expect.poll(shown).toEqual([[false], [false]]);
  });

  it.each(['ios', 'md'] as const)('has room for five long labels in large text (%s)', async (mode) => {
    await page.viewport(360, 640);
    // Doubles whatever is sized in rem, as a user's large text setting would.
    document.documentElement.style.fontSize = '200%';
    try {
      const labels = ['Feed', 'Kalender', 'Meine Events', 'Community', 'Veranstaltungsorte'];
      await openApp(
        Object.fromEntries(labels.map((labelKey) => [labelKey, { ...HOME, tab: labelKey, labelKey }])),
        mode,
      );
      await expect.element(tab('Community')).toBeVisible();
      const bar = document.querySelector('ion-tab-bar')!.getBoundingClientRect();
      for (const label of document.querySelectorAll('ion-tab-button span')) {
        const { left, right, bottom, height } = label.getBoundingClientRect();
        // A label squeezed to nothing would pass the checks of the edges below, so it needs some
        // height first.
        expect(height).toBeGreaterThan(12);
        expect(left).toBeGreaterThanOrEqual(0);
        expect(right).toBeLessThanOrEqual(360);
        expect(bottom).toBeLessThanOrEqual(bar.bottom);
      }
    } finally {
      // The document outlives the test, so the size has to go back even after a failure, or later
      // tests would run with large text.
      document.documentElement.style.fontSize = '';
    }
  });
});
