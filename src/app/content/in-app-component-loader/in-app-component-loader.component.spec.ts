import { DeferBlockBehavior, DeferBlockState, TestBed } from '@angular/core/testing';
import { ActivatedRoute } from '@angular/router';
import { Store } from '@ngrx/store';
import { OrderedMap } from 'immutable';
import { describe, expect, it } from 'vitest';
import { ModalController } from '@app/core/overlays/modal-controller';
import type { QueryItem, UserSubscription } from '@app/core/records';
import { ActionType } from '@app/core/records';
import { AuthActions } from '@app/store/auth/auth.actions';
import { SubscriptionActions } from '@app/store/subscriptions/subscription.actions';
import { provideTestApp } from '@testing/app';
import { InAppComponentLoaderComponent } from './in-app-component-loader.component';

async function show(inAppComponentName: string) {
  TestBed.configureTestingModule({
    deferBlockBehavior: DeferBlockBehavior.Manual,
    providers: [
      provideTestApp(),
      { provide: ActivatedRoute, useValue: new ActivatedRoute() },
      { provide: ModalController, useValue: {} },
    ],
  });
  const store = TestBed.inject(Store);
  const membership = { id: 10, subscriptionMembership: { subscriptionState: 'ACTIVE' } } as UserSubscription;
  store.dispatch(AuthActions.persistLogin({ user: { id: 9, authenticated: true } }));
  store.dispatch(SubscriptionActions.fetchMySuccess({ userId: 9, subscriptions: [membership] }));
  const tile = {
    id: 1,
    actionType: ActionType.InAppComponent,
    inAppComponentName,
    validSubscriptionIds: [10],
  } as QueryItem;
  const fixture = TestBed.createComponent(InAppComponentLoaderComponent);
  fixture.componentRef.setInput('categories', OrderedMap([[1, tile]]));
  await fixture.whenStable();

  const [block] = await fixture.getDeferBlocks();
  return { block, element: fixture.nativeElement as HTMLElement };
}

describe('InAppComponentLoaderComponent', () => {
  const FRIENDS = { inAppComponentName: 'FRIENDLIST', part: 'qz-friends-list' };
  const ARTISTS = { inAppComponentName: 'FAVOURITEARTISTS', part: 'qz-favourite-artists' };
  const CARD = {
    inAppComponentName: 'SUBSCRIPTION_VISUALISATION',
    part: 'qz-subscription-visualisation-loader',
  };

  it.each([FRIENDS, ARTISTS, CARD])(
    'downloads $part again when that has failed',
    async ({ inAppComponentName, part }) => {
      const { block, element } = await show(inAppComponentName);
      await block.render(DeferBlockState.Error);
      await expect.poll(() => element.querySelector(part)).not.toBeNull();
    },
  );

  it.each([FRIENDS, ARTISTS])('keeps the place of $part free', async ({ inAppComponentName, part }) => {
    const { block, element } = await show(inAppComponentName);
    const { height } = element.getBoundingClientRect();
    await block.render(DeferBlockState.Complete);
    expect(element.querySelector(part)).not.toBeNull();
    expect(element.getBoundingClientRect().height).toBe(height);
  });
});
