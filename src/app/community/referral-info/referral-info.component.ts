/*
 * Shows the campaign's rules as translated text in a modal. The campaign comes in as an input, and
 * two computed values derive the text's key and its parameters from it, so a new campaign updates
 * both.
 */
import { Component, computed, ElementRef, inject, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { TranslatePipe } from '@ngx-translate/core';
import { ModalController } from '@app/core/overlays/modal-controller';
import type { ReferralCampaign } from '@app/core/records';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { injectCampaignTexts } from '../referral-campaign';

/** The rules of the invitations, in a modal. */
@Component({
  selector: 'qz-referral-info',
  imports: [DynamicHeaderDirective, IonContent, IonHeader, SafeHtmlPipe, ToolbarComponent, TranslatePipe],
  template: `
    <ion-header qzDynamicHeader [scrollContainer]="['#referralInfo']" [scope]="element">
      <qz-toolbar isModal (qzClose)="dismiss()">{{ 'referral.title' | translate }}</qz-toolbar>
    </ion-header>
    <ion-content id="referralInfo">
      <div class="ion-padding-horizontal ion-padding-bottom">
        <h1 [innerHTML]="'user.voucher.referral' | translate | safeHtml"></h1>
        <p tabindex="0" [innerHTML]="description() | translate: texts() | safeHtml"></p>
      </div>
    </ion-content>
  `,
  styles: `
    p {
      line-height: 1.5;
    }
  `,
})
export class ReferralInfoComponent {
  private readonly modalController = inject(ModalController);
  /**
   * Fetched here because a field initializer is an injection context, which the computed below is
   * not when it runs.
   */
  private readonly toTexts = injectCampaignTexts();
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  /**
   * Reading a required input before it is set throws, so it is read inside the computed values and
   * not while the class is being built.
   */
  readonly linkCampaign = input.required<ReferralCampaign>();

  protected readonly texts = computed(() => this.toTexts(this.linkCampaign()));
  /**
   * A reward of 10 for the receiver picks the text about both sides, a reward of 0 the one about
   * the sender. The sender's own reward isn't looked at.
   */
  protected readonly description = computed(() =>
    this.linkCampaign().rewardReceiver > 0 ? 'referral.info.both' : 'referral.info.sender',
  );

  protected dismiss(): void {
    void this.modalController.dismiss();
  }
}
