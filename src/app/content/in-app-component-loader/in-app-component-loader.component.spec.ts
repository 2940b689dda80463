import { DeferBlockBehavior, DeferBlockState, TestBed } from '@angular/core/testing';
import { ActivatedRoute } from '@angular/router';
import { OrderedMap } from 'immutable';
import { expect, it } from 'vitest';
import { ModalController } from '@app/core/overlays/modal-controller';
import type { QueryItem } from '@app/core/records';
import { ActionType } from '@app/core/records';
import { provideTestApp } from '@testing/app';
import { InAppComponentLoaderComponent } from './in-app-component-loader.component';

it.each([
  { inAppComponentName: 'FRIENDLIST', part: 'qz-friends-list' },
  { inAppComponentName: 'FAVOURITEARTISTS', part: 'qz-favourite-artists' },
])('downloads $part again when that has failed', async ({ inAppComponentName, part }) => {
  TestBed.configureTestingModule({
    deferBlockBehavior: DeferBlockBehavior.Manual,
    providers: [
      provideTestApp(),
      { provide: ActivatedRoute, useValue: new ActivatedRoute() },
      { provide: ModalController, useValue: {} },
    ],
  });
  const tile = { id: 1, actionType: ActionType.InAppComponent, inAppComponentName } as QueryItem;
  const fixture = TestBed.createComponent(InAppComponentLoaderComponent);
  fixture.componentRef.setInput('categories', OrderedMap([[1, tile]]));
  await fixture.whenStable();

  const [block] = await fixture.getDeferBlocks();
  await block.render(DeferBlockState.Error);
  await expect.poll(() => (fixture.nativeElement as HTMLElement).querySelector(part)).not.toBeNull();
});
