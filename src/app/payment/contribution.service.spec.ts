/*
 * Checks the donation requests against a fake back end that answers only when a test flushes it.
 * One part follows a single option through its cache: shared while it runs, replayed once it has
 * arrived, asked for again after a failure or when its last listener has left. The other part
 * feeds the list of donations page by page and expects one emission with everything collected.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { provideTestApp } from '@testing/app';
import { ContributionService } from './contribution.service';

describe('ContributionService', () => {
  let service: ContributionService;

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [provideTestApp()] });
    service = TestBed.inject(ContributionService);
  });

  // expectOne fails on no match as well as on several, and takes the request off the open ones.
  // Each call therefore also proves that the listeners so far have caused exactly one new request.
  const expectRequest = () =>
    TestBed.inject(HttpTestingController).expectOne(({ url }) => url.endsWith('/contributions/options/7'));

  function listen(forceRefresh?: boolean) {
    const listener = { next: vi.fn(), error: vi.fn() };
    const subscription = service
      .getContributionOption$({ contributionOptionId: 7, forceRefresh })
      .subscribe(listener);
    return { ...listener, leave: () => subscription.unsubscribe() };
  }

  it('asks for an option once, until somebody wants it fresh', () => {
    const [first, second] = [listen(), listen()];
    expectRequest().flush({ id: 7, title: 'Old' });
    // The third listener comes after the answer and gets it replayed without another request.
    for (const { next } of [first, second, listen()])
      expect(next).toHaveBeenCalledExactlyOnceWith({ id: 7, title: 'Old' });

    listen(true);
    expectRequest().flush({ id: 7, title: 'New' });
    // The fresh request has replaced the cached one, so an ordinary caller now gets the new title.
    expect(listen().next).toHaveBeenCalledExactlyOnceWith({ id: 7, title: 'New' });
  });

  it('asks again for an option that failed, or that nobody waited for', () => {
    const { error } = listen();
    expectRequest().flush(null, { status: 500, statusText: 'Error' });
    expect(error).toHaveBeenCalledOnce();

    // With the only listener gone the running request is cancelled, and the next listener starts
    // another.
    listen().leave();
    expect(expectRequest().cancelled).toBe(true);

    const { next } = listen();
    expectRequest().flush({ id: 7 });
    expect(next).toHaveBeenCalledOnce();
  });

  describe('the list of all donations', () => {
    const opera = { orderId: 1, amount: 10 };
    const [choir, ballet] = [
      { orderId: 2, amount: 5 },
      { orderId: 3, amount: 5 },
    ];
    // Repeats across pages are dropped, but equal donations within one page are both kept, as in
    // the case without orders. An undefined page stands for a failed request: after a first page
    // the failure ends the list with what is there.
    it.each([
      { comes: 'with its length', pages: [[opera, choir], [ballet]], totalCount: 3 },
      { comes: 'without its length', pages: [[opera, choir], [ballet], []] },
      { comes: 'with a donation that was made meanwhile', pages: [[opera, choir], [choir, ballet], []] },
      {
        comes: 'as a whole each time',
        pages: [
          [opera, choir, ballet],
          [opera, choir, ballet],
        ],
      },
      { comes: 'in part', pages: [[opera, choir, ballet], undefined], totalCount: 20 },
      { comes: 'with two in one order', pages: [[opera, { ...opera, amount: 5 }], []] },
      { comes: 'without orders', pages: [[{ amount: 10 }, { amount: 10 }], []] },
    ])('comes $comes', ({ pages, totalCount }) => {
      const next = vi.fn();
      service.fetchContributions$().subscribe(next);
      const backend = TestBed.inject(HttpTestingController);
      let offset = 0;
      for (const items of pages) {
        const request = backend.expectOne(({ params }) => params.get('offset') === String(offset));
        if (items) request.flush({ items, totalCount });
        else request.flush(null, { status: 500, statusText: 'Out of service' });
        // The next offset counts the items received, repeats included: two pages of two lead to
        // offset 4, even if one donation came twice.
        offset += items?.length ?? 0;
      }
      // The set compares by identity: choir, reused on two pages, counts once, while two separate
      // objects with the same content count twice.
      const all = [...new Set(pages.flatMap((items) => items ?? []))];
      expect(next).toHaveBeenCalledExactlyOnceWith(all);
    });
  });
});
