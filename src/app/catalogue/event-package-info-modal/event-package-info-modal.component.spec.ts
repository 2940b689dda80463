/*
 * Runs the package modal against the real store with navigation, router prefix and modal
 * controller replaced by stubs. The helper open builds the modal, lets it ask for packages and
 * then dispatches the answer itself, so each test starts from a loaded offer. The tests tap an
 * entry or a button and check where navigateForward was sent, which actions were recorded and
 * which texts are shown. The mocks are shared by all tests and are cleared before each one.
 */
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { ModalController } from '@app/core/overlays/modal-controller';
import type { EventItem, Package } from '@app/core/records';
import { RouterService } from '@app/core/routing/router.service';
import { PackageActions } from '@app/store/package/package.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { waitUntil } from '@testing/wait';
import { EventPackageInfoModalComponent } from './event-package-info-modal.component';

/**
 * The base that open varies. The price groups get the ids 10, 11 and 12 for A, B and C, and only B
 * is not available.
 */
const festival = {
  id: 1,
  title: 'Festival',
  description: 'Three evenings',
  type: 'FIX',
  status: 'AVAILABLE',
  packageItems: [],
  priceRuleGroups: ['A', 'B', 'C'].map((groupName, index) => ({
    id: index + 10,
    groupName,
    isPriceRuleGroupAvailable: groupName !== 'B',
  })),
  events: [
    {
      id: 7,
      basicEventInfo: { name: 'Tosca', timeZoneId: 'Europe/Berlin' },
      selectedPerformance: { date: '2030-05-03T19:30:00+02:00' },
    } as EventItem,
  ],
} satisfies Package;

describe('EventPackageInfoModalComponent', () => {
  const navigateForward = vi.fn();
  // Resolves to true, as for a modal that did close; the component navigates on no other answer.
  const dismiss = vi.fn(() => Promise.resolve(true));
  const route = new ActivatedRoute();
  let actions: Action[];

  // Clears the recorded calls but keeps the implementations, so dismiss still resolves to true in
  // the next test.
  beforeEach(() => vi.clearAllMocks());

  async function open(
    fields: Partial<Package> = {},
    purchasableEvent: object = { id: 6, name: 'Season <b>pass</b>' },
  ): Promise<HTMLElement> {
    // A shallow merge: a priceRuleGroups in fields replaces all three groups of the festival.
    const pkg = { ...festival, ...fields };
    TestBed.configureTestingModule({
      providers: [
        provideTestApp(),
        provideIonicAngular({ animated: false }),
        { provide: NavController, useValue: { navigateForward } },
        { provide: RouterService, useValue: { getPrefix: () => '../' } },
        { provide: ModalController, useValue: { dismiss } },
      ],
    });
    // Has to come before the component is created and rendered, as the fetch is dispatched on init
    // and is expected as the first recorded action.
    actions = recordActions();
    const fixture = TestBed.createComponent(EventPackageInfoModalComponent);
    const { componentRef } = fixture;
    // The required inputs must be set before the first rendering, because ngOnInit already reads
    // eventId.
    componentRef.setInput('eventId', 5);
    componentRef.setInput('route', route);
    // The null in front must not become an entry: the first item in the list is expected to be the
    // event after it.
    componentRef.setInput('purchasableEvents', [null, purchasableEvent]);
    await fixture.whenStable();
    TestBed.inject<Store>(Store).dispatch(
      PackageActions.fetchPackagesForEventSuccess({ eventId: 5, packages: [pkg] }),
    );
    await fixture.whenStable();
    return fixture.nativeElement as HTMLElement;
  }

  // The name may stand on the event itself or inside basicEventInfo. In both cases the markup in
  // it must not show up as text.
  it.each([
    { id: 6, name: 'Season <b>pass</b>' },
    { id: 6, basicEventInfo: { name: 'Season <b>pass</b>' } },
  ])('leads to the event that includes this one: %j', async (purchasableEvent) => {
    const element = await open({}, purchasableEvent);
    expect(actions[0]).toEqual({ type: '[Package] Fetch Packages For Event', eventId: 5 });
    const item = element.querySelector('ion-item')!;
    expect(item.textContent.trim()).toBe('Season pass');
    item.click();
    // Navigation follows only after the promise of dismiss has resolved, so it cannot be checked
    // right after the click.
    await waitUntil(() => navigateForward.mock.calls.length);
    expect(dismiss).toHaveBeenCalledOnce();
    expect(navigateForward).toHaveBeenCalledWith(['../', 'performances', 6], { relativeTo: route });
  });

  // A row without leadsTo expects a disabled button, and one without dates expects that the events
  // of the package are not listed.
  it.each<{ what: string; fields: Partial<Package>; label: string; dates?: boolean; leadsTo?: unknown[] }>([
    {
      what: 'a package of fixed dates',
      fields: { priceRuleGroups: [] },
      label: 'performance.package-info.modal.show.fix',
      dates: true,
      leadsTo: ['/package-reservation', 1],
    },
    {
      what: 'one to put together',
      fields: { type: 'EVENTSELECTABLE', priceRuleGroups: festival.priceRuleGroups.slice(1, 2) },
      label: 'performance.package-info.modal.show.choose',
      leadsTo: ['/package-reservation', 1],
    },
    {
      what: 'one that is not on sale yet',
      fields: { presalesStart: '2099-01-01T10:00:00Z' },
      label: 'performance.not-bookable.presale-in-future',
      dates: true,
      leadsTo: ['../', 'package', 1],
    },
    {
      what: 'one that is sold out',
      fields: { status: 'UNAVAILABLE' },
      label: 'package.info.button.footer.sold-out',
    },
  ])('offers $what', async ({ fields, label, dates = false, leadsTo }) => {
    const element = await open(fields);
    // The button of the offer lies in a section, which tells it apart from other buttons of the
    // modal.
    const button = element.querySelector<HTMLIonButtonElement>('section ion-button')!;
    expect(button.textContent.trim()).toBe(label);
    expect(button.disabled).toBe(!leadsTo);
    expect(element.textContent.includes('Tosca')).toBe(dates);
    if (!leadsTo) return;

    button.click();
    await waitUntil(() => navigateForward.mock.calls.length);
    expect(navigateForward.mock.calls[0][0]).toEqual(leadsTo);
    // Only the way to the package page is tracked. For the presale row leadsTo holds the element
    // 'package'; '/package-reservation' is a different element and does not count.
    const isTracked = actions.some(({ type }) => type === '[Tracking] Openend Package Info');
    expect(isTracked).toBe(leadsTo.includes('package'));
  });

  it('asks for the price category, and waits for an answer', async () => {
    const element = await open();
    element.querySelector<HTMLElement>('section ion-button')!.click();
    const choose = page.getByRole('button', { name: 'choose', exact: false });
    // Pressed with no radio selected, this must neither navigate nor close the choice, whose
    // radios are still needed below.
    await choose.click();
    expect(navigateForward).not.toHaveBeenCalled();

    // Three groups less the unavailable B leave A and C.
    expect(page.getByRole('radio').elements()).toHaveLength(2);
    await page.getByRole('radio', { name: 'C' }).click();
    await choose.click();
    await waitUntil(() => navigateForward.mock.calls.length);
    // Compares the whole list of calls, which also proves that there was just one navigation. C
    // has the index 2 and so the id 12.
    expect(navigateForward.mock.calls).toEqual([
      [['/package-reservation', 1], { state: { priceRuleGroupId: 12 } }],
    ]);
  });
});
