/*
 * Lets the user search artists by name while typing and switch each one on or off as a favourite.
 * The component holds no results itself: it dispatches profile actions, and the signals selected
 * from the user state bring back the artists and the state of the request. Searching needs no
 * account, but changing a favourite first asks a visitor to sign in.
 */
import { Component, inject, viewChild } from '@angular/core';
import type { ViewDidEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { star, starOutline } from 'ionicons/icons';
import { LoginService } from '@app/account/login.service';
import { ModalController } from '@app/core/overlays/modal-controller';
import type { Artist } from '@app/core/records';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { ResultCountComponent } from '@app/shared/components/result-count/result-count.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { SuppressScrollEventDirective } from '@app/shared/directives/suppress-scroll-event.directive';
import { FieldNamesDirective } from '@app/shared/forms/field-names.directive';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { ProfileActions } from '@app/store/user/profile.actions';
import { UserSelectors } from '@app/store/user/user.selectors';

/** Shorter names would find half of all artists. */
const MIN_SEARCH_LENGTH = 2;

/** Finds artists by name and marks them as favourites. */
@Component({
  selector: 'qz-search-artist-modal',
  imports: [
    ContentStateComponent,
    FieldNamesDirective,
    IonContent,
    IonHeader,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    IonSearchbar,
    IonToolbar,
    ResultCountComponent,
    SuppressScrollEventDirective,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './search-artist-modal.component.html',
  styleUrl: './search-artist-modal.component.css',
})
export class SearchArtistModalComponent implements ViewDidEnter {
  private readonly store = inject(Store);
  private readonly loginService = inject(LoginService);
  private readonly modalController = inject(ModalController);

  /**
   * Being required, it throws when read before the view exists, so it is first read once the modal
   * has entered.
   */
  private readonly searchbar = viewChild.required(IonSearchbar);

  private readonly authenticated = this.store.selectSignal(AuthSelectors.authenticated);
  protected readonly artists = this.store.selectSignal(UserSelectors.selectFoundArtists);
  protected readonly isSearching = this.store.selectSignal(UserSelectors.fetchingArtists);
  protected readonly hasSearched = this.store.selectSignal(UserSelectors.fetchedArtistsAtLeastOnce);
  protected readonly hasFailed = this.store.selectSignal(UserSelectors.fetchingArtistsFailed);
  /**
   * Kept outside the input handler so that `search()` needs no argument and can repeat the last
   * request, for example after a failure.
   */
  private searchedName = '';

  constructor() {
    addIcons({ star, starOutline });
  }

  /**
   * Ionic calls this once the opening transition is over and the search bar is on screen to take
   * the focus.
   */
  ionViewDidEnter(): void {
    void this.searchbar().setFocus();
  }

  protected onInput({ detail }: CustomEvent<{ value?: string | null }>): void {
    const name = detail.value ?? '';
    // Spaces alone count as no name, however many there are. "a" is too short and clears the
    // results, while "ab" is searched for. Deleting down to one letter therefore also removes the
    // earlier results.
    if (name.trim() && name.length >= MIN_SEARCH_LENGTH) {
      this.searchedName = name;
      this.search();
    } else {
      this.onClear();
    }
  }

  protected search(): void {
    this.store.dispatch(ProfileActions.searchArtist({ name: this.searchedName }));
  }

  protected onClear(): void {
    this.store.dispatch(ProfileActions.clearArtistSearch());
  }

  /**
   * Somebody already signed in never sees the login modal, because the check stops at the first
   * condition. A visitor's choice is carried out straight after a successful login, and dropped if
   * the login yields false.
   */
  protected async checkAuthenticationAndToggle(artist: Artist): Promise<void> {
    if (this.authenticated() || (await this.loginService.loginWithModal())) this.toggleArtist(artist);
  }

  protected dismiss(): void {
    void this.modalController.dismiss();
  }

  /**
   * The direction follows from the artist as the caller passed it: a favourite is removed, any
   * other is added. The name alone identifies the artist in both actions.
   */
  private toggleArtist({ name, favourite }: Artist): void {
    this.store.dispatch(
      favourite ? ProfileActions.removeArtist({ name }) : ProfileActions.addArtist({ name }),
    );
  }
}
