/*
 * Takes the seat plan of one place in a package through a whole visit: load, drawing, change of
 * tier, prices, cancelling and closing. The test stands in for the parent and the back end,
 * setting the inputs and dispatching the fetch actions itself, then reads the DOM and the recorded
 * actions. The steps build on each other, so their order matters: the later ones need the plan
 * that an earlier one has put into the store.
 */
import type { DebugElement } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { Store } from '@ngrx/store';
import { expect, it } from 'vitest';
import type { EventItem, PriceGroup, Seatplan } from '@app/core/records';
import { NO_QUOTA } from '@app/core/records';
import { CookiesActions } from '@app/store/cookies/cookies.actions';
import { PricesActions } from '@app/store/prices/prices.actions';
import { QuotaActions } from '@app/store/quota/quota.actions';
import { QuotaSelectors } from '@app/store/quota/quota.selectors';
import { initialRegionsState } from '@app/store/regions/regions.reducer';
import { SeatplanActions } from '@app/store/seatplan/seatplan.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { SeatplanSvgComponent } from '../seatplan-svg/seatplan-svg.component';
import { SeatplanPackageComponent } from './seatplan-package.component';

const seatplan = {
  seatPlanLevelsByExternalIds: {
    a: { id: 1, externalId: 'a', name: 'Stalls', zlevel: 0, backgroundSVG: '<svg id="stalls" />' },
    b: { id: 2, externalId: 'b', name: 'Gallery', zlevel: 1, backgroundSVG: '<svg id="gallery" />' },
  },
} as unknown as Seatplan;
const context = { eventId: 5, performanceId: '7', packageId: 3, packageItemId: 31 };

it('loads, draws and closes the plan of a place in the package', async () => {
  // With an empty route the base page's own ids would be 0 and '', so the 5 and '7' expected below
  // can only come from the inputs.
  const noParameters = convertToParamMap({});
  const snapshot = { paramMap: noParameters, queryParamMap: noParameters };
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({
        state: { regions: { ...initialRegionsState, selectedRegion: { id: 1, label: '' } } },
      }),
      { provide: ActivatedRoute, useValue: { snapshot } },
    ],
  });
  const store = TestBed.inject<Store>(Store);
  store.dispatch(CookiesActions.setCookies({ cookies: {} }));
  // For single tickets, on a page below.
  store.dispatch(QuotaActions.select({ eventId: 5, performanceId: '7', quotaId: 71 }));
  const actions = recordActions();
  const fixture = TestBed.createComponent(SeatplanPackageComponent);
  const inputs = { ...context, maxTicketsInCart: 2, eventItem: { id: 5 } as EventItem };
  // All inputs are set before the first rendering, because ngOnInit reads required ones, which
  // throw while they have no value.
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  let isDismissed = false;
  fixture.componentInstance.qzDismiss.subscribe(() => (isDismissed = true));
  await fixture.whenStable();
  // Quota 71 is selected for this performance, yet NO_QUOTA is expected, since a page with a
  // packageId ignores that choice.
  expect(actions).toContainEqual(
    SeatplanActions.initialize({ ...context, quotaId: NO_QUOTA, maxTicketsInCart: 2 }),
  );

  // Searches anew on each call, as the drawing is absent until the right plan is there.
  const plan = () => fixture.debugElement.query(By.directive(SeatplanSvgComponent)) as DebugElement | null;
  const arrive = async (performanceId: string) => {
    store.dispatch(SeatplanActions.fetch({ queryData: { ...context, performanceId } }));
    store.dispatch(SeatplanActions.fetchSuccess({ eventId: 5, performanceId, seatplan, timing: 0 }));
    await fixture.whenStable();
  };
  await arrive('8');
  // Only the performance differs here: the store now holds the plan of '8', the page wants '7', so
  // it goes on showing the loading sign.
  expect(plan(), 'the plan of another evening').toBeNull();
  await arrive('7');
  const drawing = plan()!.componentInstance as SeatplanSvgComponent;
  expect(drawing.svg()).toContain('stalls');
  const host = fixture.nativeElement as HTMLElement;
  [...host.querySelectorAll<HTMLElement>('li button')]
    .find((tier) => tier.textContent.includes('Gallery'))!
    .click();
  await fixture.whenStable();
  // The instance found earlier still serves, because a change of tier only gives it another svg
  // and doesn't rebuild it.
  expect(drawing.svg()).toContain('gallery');
  // Emitted by hand to test the page's answer alone. The levelId of 2 is the id of the gallery
  // chosen above.
  drawing.svgInitialized.emit();
  expect(actions).toContainEqual(SeatplanActions.setupSVG({ ...context, levelId: 2 }));

  const ticketPrices = [{ ticketPriceId: 1, ticketCategory: 'Stalls', price: 40, currency: 'EUR' }];
  const priceGroup = { id: 1, defaultPriceGroup: true, ticketPrices } as PriceGroup;
  store.dispatch(
    PricesActions.fetchSuccess({ performanceId: '7', packageId: 3, ticketpriceGroups: [priceGroup] }),
  );
  await fixture.whenStable();
  // A fixed height gives the comparison of the two lower edges something definite to measure.
  host.style.height = '400px';
  const priceList = host.querySelector('qz-seatplan-promotion-overlay button')!;
  expect(priceList.getBoundingClientRect().bottom, 'the prices lie over the plan').toBeLessThan(
    host.getBoundingClientRect().bottom,
  );

  store.dispatch(SeatplanActions.cancelSeatplan());
  // The page listens for the cancelling only because the last initialize was for its own
  // performance '7'.
  expect(isDismissed).toBe(true);
  fixture.destroy();
  expect(actions.at(-1)).toEqual(SeatplanActions.closeSeatplanPage());
  // Neither opening nor closing may reset the quota for single tickets, so 71 has to survive the
  // visit.
  expect(store.selectSignal(QuotaSelectors.selectSelectedQuotaId('7'))()).toBe(71);
});
