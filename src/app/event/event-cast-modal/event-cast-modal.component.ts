/*
 * Lists the cast that castOf chooses and turns a tap on a person into an action for the user's
 * profile. A tap passes the configuration first and the login second, in
 * checkAuthenticationAndToggle, before toggleArtist dispatches anything. Nothing here changes the
 * person, so a new liked state shows once the inputs bring it.
 */
import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, Component, computed, ElementRef, inject, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { star, starOutline } from 'ionicons/icons';
import { LoginService } from '@app/account/login.service';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { ModalController } from '@app/core/overlays/modal-controller';
import type { EventItem, Performance, Person } from '@app/core/records';
import { TitleComponent } from '@app/shared/components/title/title.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { ProfileActions } from '@app/store/user/profile.actions';
import { castOf } from '../cast';

/** Everybody who plays, in a modal or as a part of another page. Where the edition offers it, a tap follows an artist. */
@Component({
  selector: 'qz-event-cast-modal',
  imports: [
    DynamicHeaderDirective,
    IonContent,
    IonHeader,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    NgTemplateOutlet,
    TitleComponent,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './event-cast-modal.component.html',
  styles: `
    :host {
      display: contents;
    }

    ion-label h2 {
      font-size: 1rem;
    }
  `,
})
export class EventCastModalComponent {
  private readonly store = inject(Store);
  private readonly loginService = inject(LoginService);
  private readonly modalController = inject(ModalController);
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  readonly eventItem = input.required<EventItem>();
  readonly performance = input<Performance>();
  /** Inside another page, which has a header of its own. */
  readonly embedded = input(false, { transform: booleanAttribute });

  private readonly authenticated = this.store.selectSignal(AuthSelectors.authenticated);
  /**
   * Read once, while the component is created: a later change of the configuration does not reach
   * a list that is already open.
   */
  protected readonly canFollow = !!inject(SALESCHANNEL_CONFIG)().APP_CONFIG.favouriteArtists;
  /**
   * Computed anew when either input changes, so an open list follows an updated event.
   */
  protected readonly persons = computed(() => castOf(this.eventItem(), this.performance()));

  constructor() {
    addIcons({ star, starOutline });
  }

  /**
   * A signed-in user gets straight to the toggle. Otherwise the login modal is awaited, and a
   * falsy answer ends the tap without an action.
   */
  protected async checkAuthenticationAndToggle(person: Person): Promise<void> {
    if (!this.canFollow) return;
    if (this.authenticated() || (await this.loginService.loginWithModal())) this.toggleArtist(person);
  }

  protected dismiss(): void {
    void this.modalController.dismiss();
  }

  /**
   * The flag of the tapped person sets the direction: liked removes the artist, while false or a
   * missing value adds it. The action carries the name alone, not the id.
   */
  private toggleArtist({ name, liked }: Person): void {
    this.store.dispatch(liked ? ProfileActions.removeArtist({ name }) : ProfileActions.addArtist({ name }));
  }
}
