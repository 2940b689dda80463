/*
 * Shows who the partner is and what the buyer agrees to about their data, as the content of a
 * modal. The partner comes from whoever opens the modal, while the texts are requested as soon as
 * the component is created. A failed request ends without a value, so the text signal stays
 * undefined instead of throwing when the template reads it.
 */
import { Component, ElementRef, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { TranslatePipe } from '@ngx-translate/core';
import { catchError, EMPTY } from 'rxjs';
import { InfoFileProvider } from '@app/core/http/info-file.provider';
import { ModalController } from '@app/core/overlays/modal-controller';
import type { Html, PartnerInformation } from '@app/core/records';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';

/**
 * Two pieces of HTML that frame the address: the first stands above it, the second below.
 */
interface TransferText {
  transferaccept1: Html;
  transferaccept2: Html;
}

/** To whom the buyer's data go, and what for. */
@Component({
  selector: 'qz-partner-legal',
  imports: [DynamicHeaderDirective, IonContent, IonHeader, SafeHtmlPipe, ToolbarComponent, TranslatePipe],
  templateUrl: './partner-legal.component.html',
  styleUrl: './partner-legal.component.css',
})
export class PartnerLegalComponent {
  private readonly modalController = inject(ModalController);
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  /**
   * Has to be passed when the modal is opened: reading a required input that was never set throws.
   */
  readonly partner = input.required<PartnerInformation>();

  /** The texts about the buyer's data. The organiser's address is shown without them, too. */
  protected readonly text = toSignal(
    inject(InfoFileProvider)
      .getFile$<TransferText>('transfer.json')
      .pipe(catchError(() => EMPTY)),
  );

  protected dismiss(): void {
    void this.modalController.dismiss();
  }
}
