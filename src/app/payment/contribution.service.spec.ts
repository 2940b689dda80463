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
});
