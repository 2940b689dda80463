/*
 * Shows one host, whose id comes from a parent's input or else from the route. The id goes as a
 * signal to followHost, which gives back the host that the template draws. The loading state
 * combines the store's fetching flag with what is already known of this host. The inputs only tell
 * the template which frame it is drawn in, and dismiss closes the modal.
 */
import { booleanAttribute, Component, computed, inject, input } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { ModalController } from '@app/core/overlays/modal-controller';
import type { HostId } from '@app/core/records';
import { mailLink, phoneLink } from '@app/core/records';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { BackgroundDirective } from '@app/shared/directives/background.directive';
import { ImageSliderComponent } from '@app/shared/media/image-slider/image-slider.component';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { HostItemsSelectors } from '@app/store/host-items/host-items.selectors';
import { followHost } from '../follow-host';
import { MapDisplayComponent } from '../map-display/map-display.component';

/** What there is to know about a host: as a page, as a tab of the host's page, or in a modal. */
@Component({
  selector: 'qz-page-host-detail',
  imports: [
    BackgroundDirective,
    ContentStateComponent,
    ImageSliderComponent,
    IonContent,
    IonHeader,
    MapDisplayComponent,
    SafeHtmlPipe,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './host-detail.page.html',
  styleUrl: './host-detail.page.css',
})
export class HostDetailPage {
  private readonly modalController = inject(ModalController);

  /**
   * The default is worked out while the component is created, where inject is allowed. A bound
   * input replaces it; without input or parameter the id is 0.
   */
  readonly hostId = input<HostId>(Number(inject(ActivatedRoute).snapshot.paramMap.get('hostId')));
  /** Inside another page, which has a header of its own. */
  readonly embedded = input(false, { transform: booleanAttribute });
  readonly isModal = input(false);

  /**
   * The signal itself is passed, not its value, because a bound id arrives only after this field
   * has been initialised.
   */
  protected readonly followed = followHost(this.hostId);
  protected readonly host = this.followed.host;
  /**
   * The selector takes no host id, so the flag can be true because of another fetch. That is why
   * isLoading also asks whether this host already has its details.
   */
  private readonly isFetching = inject(Store).selectSignal(HostItemsSelectors.isFetching);
  /** Details that came with a list needn't wait for anything else. */
  protected readonly isLoading = computed(() => this.isFetching() && !this.host()?.hostDetails);

  /**
   * A template reaches only members of its class, so the imported functions are made fields.
   */
  protected readonly mailLink = mailLink;
  protected readonly phoneLink = phoneLink;

  protected dismiss(): void {
    void this.modalController.dismiss();
  }
}
