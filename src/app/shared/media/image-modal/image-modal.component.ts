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
    <button type="button" [attr.aria-label]="'button.close' | translate" (click)="onClick()">
      <span>
        @if (ressourceUrl()) {
          <img [src]="src() | safeResource" alt="" />
        } @else {
          <qz-img [src]="src()" />
        }
      </span>
    </button>
  `,
  styles: `
    button {
      display: grid;
      place-items: center;
      width: 100%;
      height: 100%;
      padding: 0;
      border: 0;
      background: none;
      cursor: pointer;
    }

    /* As wide as a phone, because a barcode is easier to scan the larger it is. */
    span {
      box-sizing: border-box;
      width: 100%;
      max-width: 480px;
      padding: 12px 8px;
      background: #fff;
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
      button {
        background: rgb(0 0 0 / 50%);
      }
    }
  `,
})
export class ImageModalComponent {
  private readonly modalController = inject(ModalController);

  readonly src = input<string>();
  /** The address is a trusted resource, such as a data URL. */
  readonly ressourceUrl = input(false, { transform: booleanAttribute });

  protected onClick(): void {
    void this.modalController.dismiss();
  }
}
