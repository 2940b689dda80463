import { Component, ElementRef, inject, input, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { TranslatePipe } from '@ngx-translate/core';
import { ModalController } from '@app/core/overlays/modal-controller';
import type { Html } from '@app/core/records';
import { DynamicHeaderDirective } from '../../directives/dynamic-header.directive';
import { SafeHtmlPipe } from '../../pipes/safe-html.pipe';
import { TitleComponent } from '../title/title.component';
import { ToolbarComponent } from '../toolbar/toolbar.component';

/** A long text in a modal of its own, such as the description of an event. */
@Component({
  selector: 'qz-text-modal',
  imports: [
    DynamicHeaderDirective,
    IonContent,
    IonHeader,
    IonItem,
    IonLabel,
    SafeHtmlPipe,
    TitleComponent,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './text-modal.component.html',
  // The text brings paragraphs of its own, which an encapsulated style would not reach.
  styles: `
    #textModal p {
      margin-block: 0 1em;
      color: inherit;
      font-size: 1rem;
      user-select: text;
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class TextModalComponent {
  private readonly modalController = inject(ModalController);
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  /** Key of the heading's text. */
  readonly heading = input<string>();
  readonly text = input<Html>();

  protected dismiss(): void {
    void this.modalController.dismiss();
  }
}
