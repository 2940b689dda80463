/*
 * Runs the page against the real store actions with its surroundings replaced: alerts, leaving,
 * modals and navigation are mocks. `open` sets the route parameters, puts the event into the store
 * and shows the page. The helpers it returns then play the server: `arrive` delivers the package
 * and `answer` the event within it. Each test decides when these come, which is how the time
 * before an answer can be checked too.
 */
import { DeferBlockBehavior, TestBed } from '@angular/core/testing';
import type { AlertOptions } from '@ionic/angular';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { AlertService } from '@app/core/overlays/alert.service';
import { ModalController } from '@app/core/overlays/modal-controller';
import type { EventItem, Package, PerformanceQuery } from '@app/core/records';
import { RouterService } from '@app/core/routing/router.service';
import { EventsActions } from '@app/store/event-items/events.actions';
import { PackageActions } from '@app/store/package/package.actions';
import { event, setUpContent, show, startContent } from '@testing/content';
import { EventPackagePage } from './event-package.page';

/**
 * The partner id is the one that the check of the organiser has to carry later on.
 */
const tosca = {
  ...event(7),
  basicEventInfo: { id: 7, name: 'Tosca', partnerId: 101, timeZoneId: 'Europe/Berlin' },
  additionalEventInfo: { purchasable: true },
  relevantPerformances: [event(7).selectedPerformance],
} as EventItem;
/**
 * A package without a start of presales, so it counts as on sale unless a test adds one.
 */
const festival = {
  id: 12,
  title: 'Festival',
  type: 'FIX',
  status: 'AVAILABLE',
  priceRuleGroups: [],
  packageItems: [],
} satisfies Package;

describe('EventPackagePage', () => {
  const ask = vi.fn<(options: AlertOptions) => Promise<unknown>>();
  const leavePages = vi.fn(() => Promise.resolve(true));

  beforeEach(() => {
    // The reset also drops implementations, so the resolved promise is set again. The page waits
    // for its notice before it leaves.
    ask.mockReset().mockResolvedValue(undefined);
    leavePages.mockClear();
  });

  // `state` is the navigation state the page was reached with. Left out, it stands for a visit by
  // a link.
  function open(state?: object) {
    const params = { packageId: '12', eventId: '7', performanceId: '701' };
    const { navigateForward } = setUpContent({ params, state });
    navigateForward.mockResolvedValue(true);
    // Deferred blocks stay unrendered until a test asks for them, which keeps their content out of
    // these tests.
    TestBed.configureTestingModule({ deferBlockBehavior: DeferBlockBehavior.Manual });
    TestBed.overrideProvider(AlertService, { useValue: { ask } });
    TestBed.overrideProvider(RouterService, { useValue: { getPrefix: () => '../../', leavePages } });
    TestBed.overrideProvider(ModalController, { useValue: { getTop: () => Promise.resolve() } });
    const content = startContent();
    // Dispatched before the page is created, so that the event is there from its first rendering.
    content.store.dispatch(EventsActions.fetchSuccess({ eventItem: tosca }));
    const page = show(EventPackagePage);
    return {
      ...content,
      ...page,
      navigateForward,
      book: () => page.all('qz-footer ion-button')[0].click(),
      // `fields` override those of the festival. The tick runs change detection, so that the page
      // has taken up the package before the next click.
      arrive: (fields: Partial<Package> = {}) => {
        content.store.dispatch(PackageActions.fetchSuccess({ packages: [{ ...festival, ...fields }] }));
        TestBed.tick();
      },
      // The default id equals the route parameter above, which makes it an answer to this page's
      // own request.
      answer: (eventItem: EventItem | null, performanceId = '701') =>
        content.store.dispatch(
          PackageActions.fetchPerformanceForPackageSuccess({ eventItem, performanceId }),
        ),
    };
  }

  // A package counts as seen only with the flag in the navigation state, and even then a presale
  // that starts in 2099 leads to the package's page and not to the reservation.
  it.each([
    {
      from: 'the package',
      state: { fromPackageInfo: true },
      fields: {},
      leadsTo: ['/package-reservation', 12],
    },
    { from: 'a link', state: undefined, fields: {}, leadsTo: ['../../', 'package', 12] },
    {
      from: 'a package that is not on sale yet',
      state: { fromPackageInfo: true },
      fields: { presalesStart: '2099-01-01T10:00:00Z' },
      leadsTo: ['../../', 'package', 12],
    },
  ])(
    'leads from its footer to $leadsTo for those who come from $from',
    async ({ state, fields, leadsTo }) => {
      const { arrive, book, navigateForward } = open(state);
      book();
      // The first click comes before the package and must have no effect, neither now nor once the
      // package is there. The poll below therefore expects a single navigation.
      expect(navigateForward).not.toHaveBeenCalled();
      arrive(fields);
      book();
      await expect
        .poll(() => navigateForward.mock.calls.map(([commands]) => commands as unknown))
        .toEqual([leadsTo]);
    },
  );

  it('asks for the event as a part of the package, and for its organiser', () => {
    const { actions, answer } = open();
    // The ids of event and package are numbers here although the route gives strings, while the
    // performance id remains a string.
    expect(actions).toContainEqual(
      PackageActions.fetchPerformanceForPackage({
        packageId: 12,
        eventId: 7,
        queryData: expect.objectContaining({ performanceId: '701', details: true }) as PerformanceQuery,
      }),
    );
    answer(tosca);
    expect(actions).toContainEqual({ type: '[Monitoring] Check Partner Status', partnerIds: [101] });
  });

  it('leaves when the package holds no such event any more', async () => {
    const { answer } = open();
    answer(null, '702');
    // An answer for another performance is ignored. It mustn't use up the page's one answer
    // either, or the next line would have no effect.
    expect(ask).not.toHaveBeenCalled();
    answer(null);
    // Leaving comes after the notice has been dealt with, so it is polled. The argument says one
    // page.
    await expect.poll(() => leavePages.mock.calls).toEqual([[1]]);
    expect(ask.mock.calls).toMatchObject([[{ subHeader: 'performance.not-bookable.event-past' }]]);
  });

  it('keeps quiet below another page', () => {
    const { answer, fixture } = open();
    // The hook is called by hand, as there is no real page change in this test to trigger it.
    fixture.componentInstance.ionViewWillLeave();
    answer(null);
    expect(ask).not.toHaveBeenCalled();
  });
});
