/*
 * Shows the favourites straight from the store and sends changes back to it as actions, without a
 * list of its own. A removal is dispatched and the signal brings the new list. The search runs in
 * a modal, and when that closes, this component clears the search, which also stops a request
 * under way.
 */
import { Component, inject } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { closeOutline, search } from 'ionicons/icons';
import { ModalController } from '@app/core/overlays/modal-controller';
import { createRunAlone } from '@app/core/streams';
import { ProfileActions } from '@app/store/user/profile.actions';
import { UserSelectors } from '@app/store/user/user.selectors';
import { SearchArtistModalComponent } from '../search-artist-modal/search-artist-modal.component';

/** The user's favourite artists, and the way to more of them. */
@Component({
  selector: 'qz-favourite-artists',
  imports: [IonIcon, TranslatePipe],
  templateUrl: './favourite-artists.component.html',
  styleUrl: './favourite-artists.component.css',
})
export class FavouriteArtistsComponent {
  private readonly store = inject(Store);
  private readonly modalController = inject(ModalController);
  /**
   * One runner for the whole component: calls of openSearch() have to share it, or a double tap
   * would open two modals.
   */
  private readonly runAlone = createRunAlone();

  protected readonly artists = this.store.selectSignal(UserSelectors.selectFavouriteArtists);

  constructor() {
    addIcons({ closeOutline, search });
  }

  protected async openSearch(): Promise<void> {
    await this.runAlone(async () => {
      // The breakpoint 0 lets the user drag the sheet shut; it opens at 0.8 of its height.
      const modal = await this.modalController.create({
        component: SearchArtistModalComponent,
        breakpoints: [0, 0.8],
        initialBreakpoint: 0.8,
        // The sheet has a fixed height, so the list has to end above the lower edge of the screen.
        expandToScroll: false,
      });
      // Registered before the modal is presented, so that no dismissal is missed. It isn't
      // awaited, because the run would then last until the modal closes.
      void modal.onWillDismiss().then(() => this.store.dispatch(ProfileActions.clearArtistSearch()));
      await modal.present();
    });
  }

  protected removeArtist(name: string): void {
    this.store.dispatch(ProfileActions.removeArtist({ name }));
  }
}
