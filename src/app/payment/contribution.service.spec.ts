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
    for (const { next } of [first, second, listen()])
      expect(next).toHaveBeenCalledExactlyOnceWith({ id: 7, title: 'Old' });

    listen(true);
    expectRequest().flush({ id: 7, title: 'New' });
    expect(listen().next).toHaveBeenCalledExactlyOnceWith({ id: 7, title: 'New' });
  });

  it('asks again for an option that failed, or that nobody waited for', () => {
    const { error } = listen();
    expectRequest().flush(null, { status: 500, statusText: 'Error' });
    expect(error).toHaveBeenCalledOnce();

    listen().leave();
    expect(expectRequest().cancelled).toBe(true);

    const { next } = listen();
    expectRequest().flush({ id: 7 });
    expect(next).toHaveBeenCalledOnce();
  });

  it.each([{ totalCount: 3 }, {}])('fetches all donations from a list with %o', (count) => {
    const next = vi.fn();
    service.fetchContributions$().subscribe(next);
    const backend = TestBed.inject(HttpTestingController);
    const answer = (offset: number, ...orderIds: number[]) =>
      backend
        .expectOne(({ params }) => params.get('offset') === String(offset))
        .flush({ items: orderIds.map((orderId) => ({ orderId })), ...count });
    answer(0, 1, 2);
    // A donation was made meanwhile.
    answer(2, 2, 3);
    if (!count.totalCount) answer(4);
    expect(next).toHaveBeenCalledExactlyOnceWith([{ orderId: 1 }, { orderId: 2 }, { orderId: 3 }]);
  });
});
