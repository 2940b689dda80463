/*
 * Takes the address of a photo, shrinks it, lets the user turn and cut it, and dispatches the
 * result as bare base64. `ngOnInit` fills `image`, `turn` counts quarter turns, and
 * `uploadPicture` asks the cropper for the cut and closes the modal without waiting for the
 * upload. `isBusy` is the lock that they share: while it is true, `turn` and `uploadPicture` do
 * nothing. Failures to load or to cut end in the same toast and leave the modal open.
 */
import type { OnInit } from '@angular/core';
import { afterRenderEffect, Component, ElementRef, inject, input, signal, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { checkmark, close, refresh } from 'ionicons/icons';
import { ImageCropperComponent } from 'ngx-image-cropper';
import { ModalController } from '@app/core/overlays/modal-controller';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { showToast } from '@app/store/overlays/toast.actions';
import { ProfileActions } from '@app/store/user/profile.actions';
import { shrinkImage } from './shrink-image';

/** In pixels. Turning and cutting a photo as phones take them would last seconds, and so would sending it. */
const MAX_LENGTH = 1200;

/** Cuts a round profile picture out of a photo and sends it. */
@Component({
  selector: 'qz-profile-picture-modal',
  imports: [
    ImageCropperComponent,
    IonButton,
    IonContent,
    IonFooter,
    IonHeader,
    IonIcon,
    IonSpinner,
    IonToolbar,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './profile-picture-modal.component.html',
  styleUrl: './profile-picture-modal.component.css',
})
export class ProfilePictureModalComponent implements OnInit {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef);
  private readonly store = inject(Store);
  private readonly modalController = inject(ModalController);

  readonly imageUrl = input.required<string>();

  /**
   * Being required, this query throws when read before the view exists, so it is read only on a
   * click.
   */
  private readonly cropper = viewChild.required(ImageCropperComponent);
  /**
   * Stays undefined until the photo has been shrunk, and for good if that fails.
   */
  protected readonly image = signal<string | undefined>(undefined);
  protected readonly quarterTurns = signal(0);
  /** True while the photo loads or turns, and once it has been sent. */
  protected readonly isBusy = signal(true);
  protected readonly isUnreadable = signal(false);

  constructor() {
    addIcons({ checkmark, close, refresh });
    // ngx-image-cropper names its frame but gives it no role, and screen readers ignore the name of a plain div.
    afterRenderEffect(() => {
      // Reading the signal here makes the effect run again whenever `isBusy` changes, so the role
      // is set once loading has ended. After a refused photo there may be no frame, hence the
      // optional call.
      if (this.isBusy()) return;
      this.element.nativeElement.querySelector('.ngx-ic-cropper')?.setAttribute('role', 'group');
    });
  }

  async ngOnInit(): Promise<void> {
    try {
      // A required input has no value yet in the constructor, so the work starts here.
      this.image.set(await shrinkImage(this.imageUrl(), MAX_LENGTH));
    } catch {
      this.refuseImage();
    }
  }

  protected turn(): void {
    if (this.isBusy()) return;
    this.isBusy.set(true);
    // Stays within 0 to 3: a fourth turn goes from 3 back to 0.
    this.quarterTurns.update((turns) => (turns + 1) % 4);
  }

  protected refuseImage(): void {
    this.isBusy.set(false);
    this.isUnreadable.set(true);
    this.showError();
  }

  protected uploadPicture(): void {
    if (this.isBusy()) return;
    const dataUrl = this.cropper().crop('base64')?.base64;
    if (!dataUrl) {
      this.showError();
      return;
    }
    // Locks before dispatching, as a second click may still arrive while the modal closes.
    this.isBusy.set(true);
    // Turns `data:image/png;base64,AAAA` into `AAAA`. Without a comma, `indexOf` gives -1 and the
    // whole string is kept.
    const imageData = dataUrl.slice(dataUrl.indexOf(',') + 1);
    this.store.dispatch(ProfileActions.updateProfilePicture({ imageData }));
    this.dismiss();
  }

  protected dismiss(): void {
    void this.modalController.dismiss();
  }

  private showError(): void {
    this.store.dispatch(showToast('user.profile.toast.picture.error'));
  }
}
