/*
 * Fills a modal with a single picture inside a button that is labelled for closing. The page that
 * opens it passes the address and says whether it counts as a resource, which decides between a
 * plain img and the app's image component. The click listener sits on the host, so taps on the
 * picture, the button or the space around them all reach the same method, and so does the keyboard
 * through the button.
 */
import { booleanAttribute, Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ModalController } from '@app/core/overlays/modal-controller';
import { SafeResourcePipe } from '../../pipes/safe-resource.pipe';
import { ImageComponent } from '../image/image.component';

/** One picture over the page, such as a ticket's barcode. A tap anywhere closes it. */
@Component({
  selector: 'qz-image-modal',
  imports: [ImageComponent, SafeResourcePipe, TranslatePipe],
  template: `
    <button type="button" [attr.aria-label]="'button.close' | translate">
      @if (ressourceUrl()) {
        <img [src]="src() | safeResource" alt="" />
      } @else {
        <qz-img [src]="src()" />
      }
    </button>
  `,
  styles: `
    :host {
      cursor: pointer;
    }

    /* As wide as a phone, because a barcode is easier to scan the larger it is. */
    button {
      width: min(100%, 480px);
      margin: auto;
      padding: 12px 8px;
      background: #fff;
      outline-offset: -2px;
      cursor: inherit;
      forced-color-adjust: none;
    }

    img {
      display: block;
      width: 100%;
      max-height: calc(100vh - 24px);
      object-fit: contain;
      /* A barcode with a dot for each module gets no soft edges. */
      image-rendering: pixelated;
    }

    /* On larger screens the modal has a backdrop of its own. */
    @media (max-width: 767px) {
      :host {
        background: rgb(0 0 0 / 50%);
      }
    }
  `,
  host: { '(click)': 'onClick()' },
})
export class ImageModalComponent {
  private readonly modalController = inject(ModalController);

  /**
   * Without an address the modal still opens and can be closed, but has no picture to show.
   */
  readonly src = input<string>();
  /** The address is a trusted resource, such as a data URL. */
  readonly ressourceUrl = input(false, { transform: booleanAttribute });

  protected onClick(): void {
    // Nothing here depends on the modal being gone, so the promise is not awaited.
    void this.modalController.dismiss();
  }
}
