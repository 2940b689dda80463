/*
 * Shows the signed-in customer with the profile picture, or the state of a visitor, from signals
 * selected from the store. Changing the picture runs in steps: a popover asks what to do when
 * there already is a picture, the camera port then delivers an image URL, and a lazily loaded
 * modal opens with that URL. Removing the picture and sending the verification mail are left to
 * the store through dispatched actions. Nothing here writes the new picture itself; the component
 * hands the URL on and follows the progress through `updatingPicture`.
 */
import { Component, computed, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { NavController } from '@ionic/angular/nav-controller';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { camera, person } from 'ionicons/icons';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { rollbar } from '@app/core/errors/rollbar';
import { answerOf } from '@app/core/overlays/answer-of';
import { injectText } from '@app/core/overlays/inject-text';
import { ModalController } from '@app/core/overlays/modal-controller';
import { PopoverController } from '@app/core/overlays/popover-controller';
import { injectWhileLoading } from '@app/core/overlays/while-loading';
import { CameraPort } from '@app/core/platform/camera.port';
import { TabTitleComponent } from '@app/shared/components/tab-title/tab-title.component';
import { DebounceClickDirective } from '@app/shared/directives/debounce-click.directive';
import { ImageComponent } from '@app/shared/media/image/image.component';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { ProfileActions } from '@app/store/user/profile.actions';
import { UserSelectors } from '@app/store/user/user.selectors';
import { LoginButtonComponent } from '../../login-button/login-button.component';
import type { ProfilePictureChoice } from '../../profile-picture-popover/profile-picture-popover.component';
import { ProfilePicturePopoverComponent } from '../../profile-picture-popover/profile-picture-popover.component';

/** The top of the user tab: who is signed in, or the way to sign in. */
@Component({
  selector: 'qz-user-profile-overview',
  imports: [
    DebounceClickDirective,
    ImageComponent,
    IonButton,
    IonIcon,
    IonSpinner,
    LoginButtonComponent,
    TabTitleComponent,
    TranslatePipe,
  ],
  templateUrl: './user-profile-overview.component.html',
  styleUrl: './user-profile-overview.component.css',
})
export class UserProfileOverviewComponent {
  /**
   * Has to stay above the signals below: field initialisers run from top to bottom, and those
   * signals read `this.store`.
   */
  private readonly store = inject(Store);
  private readonly text = injectText();
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly navController = inject(NavController);
  private readonly route = inject(ActivatedRoute);
  private readonly popoverController = inject(PopoverController);
  private readonly modalController = inject(ModalController);
  private readonly whileLoading = injectWhileLoading();
  private readonly camera = inject(CameraPort);
  private readonly rollbar = inject(rollbar);

  /** Visitors have a record too. */
  private readonly user = this.store.selectSignal(AuthSelectors.selectUser);
  /**
   * Undefined for a visitor, although `user` holds a record then, so testing this signal is enough
   * to tell the two apart.
   */
  protected readonly customer = computed(() => (this.user()?.authenticated ? this.user() : undefined));
  protected readonly updatingPicture = this.store.selectSignal(UserSelectors.updatingProfilePicture);
  private readonly verifiedEmailRequired = this.store.selectSignal(UserSelectors.verifiedEmailRequired);
  /**
   * Also true for a visitor wherever a verified address is required, because `customer` is
   * undefined then and the missing confirmation counts as not confirmed.
   */
  protected readonly needsVerification = computed(
    () => this.verifiedEmailRequired() && !this.customer()?.emailAddressConfirmed,
  );

  constructor() {
    addIcons({ camera, person });
  }

  protected openProfile(): void {
    void this.navController.navigateForward(['profile'], { relativeTo: this.route });
  }

  protected sendVerificationMail(): void {
    this.store.dispatch(ProfileActions.sendVerificationMail());
  }

  /**
   * Without a picture there is nothing to remove, so the popover is skipped and the answer is `{
   * edit: true }`. With one, the popover decides: `{ remove: true }` skips the camera and
   * dispatches the deletion, while an empty answer does nothing.
   */
  protected async changePicture(click: Event): Promise<void> {
    const { edit, remove } = this.customer()?.profilePicture ? await this.askWhatToDo(click) : { edit: true };
    if (edit) await this.choosePicture();
    if (remove) this.store.dispatch(ProfileActions.deleteProfilePicture());
  }

  /**
   * The click event is passed on so that the popover can be placed at the element that was
   * clicked.
   */
  private async askWhatToDo(event: Event): Promise<ProfilePictureChoice> {
    const popover = await this.popoverController.create({
      component: ProfilePicturePopoverComponent,
      event,
      cssClass: 'profile-picture-popover',
      mode: this.saleschannelConfig().APP_CONFIG.mode?.popoverMode,
    });
    const { data } = await answerOf<ProfilePictureChoice>(popover, 'onWillDismiss');
    // A popover closed without a choice carries no data. The empty object lets the caller
    // destructure it and find both flags undefined.
    return data ?? {};
  }

  /** Cancelling the choice of a photo rejects, and needs no message. */
  private async choosePicture(): Promise<void> {
    // The try covers both the picking and the opening of the cropper, so a failure of either ends
    // up in the same catch. A TypeError is thrown on to the caller; other errors are only logged.
    try {
      const imageUrl = await this.camera.pickImage();
      // No URL means nothing was picked, and the cropper stays closed. The loading state spans the
      // promise of `openCropper`, which includes the download of the modal's code.
      if (imageUrl) await this.whileLoading(this.openCropper(imageUrl));
    } catch (error) {
      // Code that can't be downloaded, which is told in a toast.
      if (error instanceof TypeError) throw error;
      this.rollbar.debug(error);
    }
  }

  private async openCropper(imageUrl: string): Promise<void> {
    // Imported on demand, so the modal's code is fetched when a picture has been picked. A failed
    // download rejects with a TypeError in browsers, which is the case `choosePicture` throws on.
    const { ProfilePictureModalComponent } =
      await import('../../profile-picture-modal/profile-picture-modal.component');
    const modal = await this.modalController.create({
      component: ProfilePictureModalComponent,
      componentProps: { imageUrl },
      htmlAttributes: { 'aria-label': this.text('user.profile.picture.change') },
    });
    // Waits for the modal to be presented, not for its dismissal; otherwise the loading state
    // would last for as long as the user is cropping.
    await modal.present();
  }
}
