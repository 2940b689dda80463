/*
 * Shows a partner's rules in a modal and hands the decision back as `canContinue` in the data of
 * its dismissal. It stores nothing and reserves nothing, so the code that opened it has to act on
 * that answer.
 */
import { Component, ElementRef, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { TranslatePipe } from '@ngx-translate/core';
import { ModalController } from '@app/core/overlays/modal-controller';
import { SystemBrowserPort } from '@app/core/platform/system-browser.port';
import type { PartnerInformation } from '@app/core/records';
import { TitleComponent } from '@app/shared/components/title/title.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';

/** The rules of a house, which the buyer has to accept before the seats are reserved. */
@Component({
  selector: 'qz-entry-regulations-modal',
  imports: [
    DynamicHeaderDirective,
    IonButton,
    IonContent,
    IonHeader,
    SafeHtmlPipe,
    TitleComponent,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './entry-regulations-modal.component.html',
  styleUrl: './entry-regulations-modal.component.css',
})
export class EntryRegulationsModalComponent {
  private readonly modalController = inject(ModalController);
  private readonly systemBrowser = inject(SystemBrowserPort);
  /**
   * Protected instead of private, since a template can't read private members.
   */
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  readonly partnerInformation = input.required<PartnerInformation>();

  /**
   * The modal stays open behind the browser. Nobody waits for the promise, so nothing here depends
   * on the link having opened.
   */
  protected openLink(link: string): void {
    void this.systemBrowser.open(link);
  }

  /**
   * With true the reservation goes on, with false it ends. Going back and closing both count as a
   * refusal.
   */
  protected close(canContinue: boolean): void {
    void this.modalController.dismiss({ canContinue });
  }
}
