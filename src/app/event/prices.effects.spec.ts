import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { expect, it } from 'vitest';
import type { PriceGroup } from '@app/core/records';
import { PricesActions } from '@app/store/prices/prices.actions';
import { PricesSelectors } from '@app/store/prices/prices.selectors';
import { provideTestApp } from '@testing/app';
import { waitFor } from '@testing/wait';
import { PricesEffects } from './prices.effects';

it('drops the prices that are on their way when they are cleared', async () => {
  TestBed.configureTestingModule({ providers: [provideTestApp({ effects: [PricesEffects] })] });
  const store = TestBed.inject<Store>(Store);
  const backend = TestBed.inject(HttpTestingController);
  const request = () => waitFor(() => backend.expectOne(({ url }) => url.endsWith('/clientpricelist/7')));
  const performanceId = '7';

  store.dispatch(PricesActions.fetch({ performanceId }));
  const visitorsRequest = await request();
  store.dispatch(PricesActions.clear({ performanceId }));
  store.dispatch(PricesActions.fetch({ performanceId }));
  expect(visitorsRequest.cancelled).toBe(true);

  const items = [{ id: 1, groupName: 'For members' } as PriceGroup];
  (await request()).flush({ items });
  expect(store.selectSignal(PricesSelectors.selectAllPriceGroupsForPerformance(performanceId))()).toEqual(
    items,
  );
});
