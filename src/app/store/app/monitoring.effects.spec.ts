import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { beforeEach, describe, expect, it } from 'vitest';
import { provideTestApp } from '@testing/app';
import { waitUntil } from '@testing/wait';
import { MonitoringActions } from './monitoring.actions';
import { MonitoringEffects } from './monitoring.effects';

describe('MonitoringEffects', () => {
  let store: Store;
  let effects: MonitoringEffects;
  let http: HttpTestingController;
  let warnings: Action[];

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [provideTestApp(), provideIonicAngular({ animated: false }), MonitoringEffects],
    });
    store = TestBed.inject<Store>(Store);
    http = TestBed.inject(HttpTestingController);
    warnings = [];
    effects = TestBed.inject(MonitoringEffects);
    effects.checkPartnerStatus$.subscribe((action) => warnings.push(action));
  });

  const check = (...partnerIds: number[]) =>
    store.dispatch(MonitoringActions.checkPartnerStatus({ partnerIds }));
  const statusOf = (id: number) => http.expectOne(`https://api.example.test/rest/partners/${id}/status`);

  it.each([
    { statuses: ['OK', 'OK'], warning: undefined },
    { statuses: ['OK', 'WARNING'], warning: 'WARNING' },
    { statuses: ['ERROR', 'WARNING'], warning: 'ERROR' },
    { statuses: ['ERROR', undefined], warning: undefined },
  ])('warns of $warning when the partners answer $statuses', ({ statuses, warning }) => {
    check(1, 2);
    statuses.forEach((status, index) => {
      const call = statusOf(index + 1);
      if (status) call.flush({ status });
      else call.error(new ProgressEvent('error'));
    });
    expect(warnings).toMatchObject(warning ? [{ response: { status: warning } }] : []);
  });

  it('drops a check for the next one, and outlives a failed one', () => {
    check(1);
    const first = statusOf(1);
    check(2);
    expect(first.cancelled).toBe(true);
    statusOf(2).error(new ProgressEvent('error'));
    check(2);
    statusOf(2).flush(null);
    check();
    check(3);
    statusOf(3).flush({ status: 'WARNING' });
    expect(warnings).toHaveLength(1);
  });

  it('keeps one warning on screen until it is taken note of', async () => {
    effects.showPartnerWarning$.subscribe();
    store.dispatch(MonitoringActions.showPartnerWarning({ response: { status: 'ERROR' } }));
    store.dispatch(MonitoringActions.showPartnerWarning({ response: { status: 'ERROR' } }));
    const button = await waitUntil(() =>
      document.querySelector('ion-toast')?.shadowRoot?.querySelector<HTMLElement>('.toast-button'),
    );
    const [toast, ...others] = document.querySelectorAll('ion-toast');
    expect(others).toEqual([]);
    expect(toast).toMatchObject({ message: 'monitoring.partner.status.ERROR', position: 'top', duration: 0 });
    expect(button.textContent).toBe('Ok');
    button.click();
    await waitUntil(() => !toast.isConnected);
  });
});
