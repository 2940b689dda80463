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
      padding: 12px;
      border: 0;
      background: none;
      cursor: pointer;
    }

    span {
      overflow: hidden;
      width: 100%;
      max-width: 365px;
      border-radius: var(--qz-default-border-radius);
      background: #fff;
    }

    img {
      display: block;
      width: 100%;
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
