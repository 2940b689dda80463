import { Component, computed, inject, InjectionToken, input, linkedSignal, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { heart, heartOutline } from 'ionicons/icons';
import { filter, take } from 'rxjs';
import type { EventItem } from '@app/core/records';
import { DOUBLE_TAP_MS, haveSamePlace } from '@app/core/streams';
import { EventItemsSelectors } from '@app/store/event-items/event-items.selectors';
import { EventsActions } from '@app/store/event-items/events.actions';
import { showToast } from '@app/store/overlays/toast.actions';

/**
 * The last tap on any heart. A double tap must not take the wish back, nor the next one, which moves up to the same place on
 * the wish list.
 */
const LAST_TAP = new InjectionToken('LAST_TAP', { factory: () => signal<MouseEvent | undefined>(undefined) });

/** Puts an event on the user's wish list, or takes it off. A card around it doesn't notice the tap. */
@Component({
  selector: 'qz-favourite-button',
  imports: [IonButton, IonIcon, TranslatePipe],
  template: `
    <ion-button
      fill="clear"
      [color]="favorised() ? 'primary' : 'dark'"
      [attr.aria-label]="(favorised() ? 'button.favorised' : 'button.notfavorised') | translate"
      (click)="markAsFavourite($event)"
    >
      <ion-icon slot="icon-only" aria-hidden="true" [name]="favorised() ? 'heart' : 'heart-outline'" />
    </ion-button>
  `,
  styleUrl: './favourite-button.component.css',
})
export class FavouriteButtonComponent {
  private readonly store = inject(Store);
  private readonly actions$ = inject(Actions);

  readonly eventItem = input<EventItem>();
  /** Some lists keep copies of their events, which don't hear of hearts on other pages. */
  private readonly isListed = computed(() => {
    const { id = 0, favorised = false } = this.eventItem() ?? {};
    return this.store.selectSignal(EventItemsSelectors.selectEventItem(id))()?.favorised ?? favorised;
  });

  /**
   * The state that the back end last confirmed. Every answer counts as a change, so that the heart follows it each
   * time.
   */
  private readonly saved = linkedSignal<boolean>(
    () => {
      // The tapped heart must not pass to the next event that a list puts into this place.
      this.eventItem();
      return this.isListed();
    },
    { equal: () => false },
  );
  /** Changes at the tap, before the back end has answered. */
  readonly favorised = linkedSignal(() => this.saved());

  private readonly lastTap = inject(LAST_TAP);

  constructor() {
    addIcons({ heart, heartOutline });
  }

  protected markAsFavourite(tap: MouseEvent): void {
    tap.stopPropagation();
    tap.preventDefault();
    const eventItem = this.eventItem();
    const last = this.lastTap();
    const isSecond = !!last && haveSamePlace(last, tap) && tap.timeStamp - last.timeStamp < DOUBLE_TAP_MS;
    if (!eventItem || isSecond) return;
    this.lastTap.set(tap);

    const favorised = !this.favorised();
    this.awaitOutcome(eventItem, favorised);
    this.store.dispatch(
      favorised ? EventsActions.addFavourite({ eventItem }) : EventsActions.removeFavourite({ eventItem }),
    );
    this.favorised.set(favorised);
  }

  /**
   * The request is not cancelled with the button: its card may have left the screen, and the user still needs the
   * result.
   */
  private awaitOutcome({ id }: EventItem, favorised: boolean): void {
    const { addFavouriteSuccess, addFavouriteError, removeFavouriteSuccess, removeFavouriteError } =
      EventsActions;
    const success = favorised ? addFavouriteSuccess : removeFavouriteSuccess;
    const error = favorised ? addFavouriteError : removeFavouriteError;

    this.actions$
      .pipe(
        ofType(success, error),
        filter(({ eventItem }) => eventItem.id === id),
        take(1),
      )
      .subscribe(({ type }) => {
        const isSaved = type === success.type;
        // After a failure, the next tap is another try, and no double tap.
        if (!isSaved) this.lastTap.set(undefined);
        // A virtual list may have reused the button for another event.
        if (this.eventItem()?.id === id) this.saved.update((before) => (isSaved ? favorised : before));
        this.presentToast(isSaved ? (favorised ? 'add' : 'remove') : 'error');
      });
  }

  private presentToast(kind: 'add' | 'remove' | 'error'): void {
    const message = `performance.toast.favourites.${kind}`;
    this.store.dispatch(showToast(message, { duration: 1800 }));
  }
}
