/*
 * Keeps the user's choice in a local model and writes it to the store when it is saved. Saving
 * dispatches the region first and then closes the modal, whose destruction reports the end of the
 * onboarding if it was opened from there. Closing without saving leaves the region in the store as
 * it was.
 */
import type { OnInit } from '@angular/core';
import { Component, DestroyRef, ElementRef, inject, input, model } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonItem } from '@ionic/angular/ion-item';
import { IonRadio } from '@ionic/angular/ion-radio';
import { IonRadioGroup } from '@ionic/angular/ion-radio-group';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { ModalController } from '@app/core/overlays/modal-controller';
import type { RegionId } from '@app/core/records';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { IntroActions } from '@app/store/app/intro.actions';
import { injectRead } from '@app/store/inject-read';
import { RegionActions } from '@app/store/regions/region.actions';
import { RegionsSelectors } from '@app/store/regions/regions.selectors';

/** Lets the user choose the region whose events the app shows. */
@Component({
  selector: 'qz-region-selection',
  imports: [
    DynamicHeaderDirective,
    IonButton,
    IonContent,
    IonHeader,
    IonItem,
    IonRadio,
    IonRadioGroup,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './region-selection.component.html',
})
export class RegionSelectionComponent implements OnInit {
  private readonly store = inject(Store);
  private readonly read = injectRead();
  private readonly modalController = inject(ModalController);
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  readonly isModal = input(false);
  readonly fromIntro = input(false);
  readonly fromHome = input(false);
  /**
   * The choice so far, undefined while there is none. It isn't in the store until `selectRegion`
   * runs.
   */
  readonly regionId = model<RegionId>();

  protected readonly regions = this.store.selectSignal(RegionsSelectors.selectAvailableRegions);

  constructor() {
    // Runs however the modal closes: by a button, Escape or a tap on the backdrop.
    inject(DestroyRef).onDestroy(() => {
      // Also runs when the user closes the chooser without a choice, so the onboarding can finish
      // without a region being set here.
      if (this.fromIntro()) this.store.dispatch(IntroActions.introFinished());
    });
  }

  /** After the onboarding nothing is chosen yet; otherwise the chooser starts on the current region. */
  ngOnInit(): void {
    // Inputs have no values from outside yet in the constructor, so `fromIntro` is first read
    // here. The region is copied once; later changes in the store don't move the choice.
    if (!this.fromIntro()) this.regionId.set(this.read(RegionsSelectors.selectSelectedRegionId));
  }

  protected selectRegion(): void {
    const regionId = this.regionId();
    // Compares with undefined rather than testing for truth, so an id of 0 would still count as a
    // choice.
    if (regionId === undefined) return;
    this.store.dispatch(RegionActions.set({ regionId, userChangedRegion: true }));
    // Outside a modal there is nothing to close, and the component stays on the page.
    if (this.isModal()) this.dismiss();
  }

  protected dismiss(): void {
    void this.modalController.dismiss();
  }
}
