/*
 * Runs the region chooser as a modal against a real store, once from the onboarding and once from
 * elsewhere. Both runs pick region 1 and save, then compare the actions that were dispatched.
 */
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { expect, it, vi } from 'vitest';
import { ModalController } from '@app/core/overlays/modal-controller';
import { initAction } from '@app/store/init.actions';
import { RegionActions } from '@app/store/regions/region.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { RegionSelectionComponent } from './region-selection.component';

const REGIONS = [
  { id: 1, label: 'Nordstadt' },
  { id: 3, label: 'Südstadt' },
];

it.each([
  { fromIntro: true, chosen: undefined, atTheEnd: ['[INTRO] Finished'] },
  { fromIntro: false, chosen: 3, atTheEnd: [] },
])('starts on $chosen, from the onboarding: $fromIntro', async ({ fromIntro, chosen, atTheEnd }) => {
  const dismiss = vi.fn(() => Promise.resolve(true));
  TestBed.configureTestingModule({
    providers: [provideTestApp(), { provide: ModalController, useValue: { dismiss } }],
  });
  // Region 3 is stored as selected in both runs. The onboarding run must still start with nothing
  // chosen.
  TestBed.inject<Store>(Store).dispatch(
    initAction({
      selectedRegion: JSON.stringify(REGIONS[1]),
      availableRegions: JSON.stringify(REGIONS),
    }),
  );
  // Recording starts after the store is filled, so that the first recorded action is the one from
  // saving.
  const actions = recordActions();
  const fixture = TestBed.createComponent(RegionSelectionComponent);
  fixture.componentRef.setInput('isModal', true);
  fixture.componentRef.setInput('fromIntro', fromIntro);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const group = element.querySelector('ion-radio-group')!;
  const save = element.querySelector<HTMLIonButtonElement>('ion-content > ion-button')!;
  expect(group.value).toBe(chosen);
  expect(save.disabled).toBe(chosen === undefined);

  group.dispatchEvent(new CustomEvent('ionChange', { detail: { value: 1 } }));
  await fixture.whenStable();
  save.click();
  expect(dismiss).toHaveBeenCalledOnce();
  // The mocked `dismiss` closes nothing, so the test destroys the component itself. That is what
  // sets off the end of the onboarding.
  fixture.destroy();
  // The region must be set before the onboarding is reported as finished.
  expect(actions[0]).toEqual(RegionActions.set({ regionId: 1, userChangedRegion: true }));
  expect(actions.slice(1).map(({ type }) => type)).toEqual(atTheEnd);
});
