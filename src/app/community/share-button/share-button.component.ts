/*
 * Draws one control for sharing an event and passes its inputs on to the sharing service. The
 * parent supplies everything, including the link object, and the template chooses between two
 * shapes whose clicks both end in `share`. No input is required, and one that isn't set reaches
 * the service as undefined. The component keeps no state of its own.
 */
import { Component, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import type { BranchUniversalObject } from '@app/core/platform/attribution-links.port';
import type { EventItem } from '@app/core/records';
import type { ShareTarget } from '../share-target';
import type { ShareTemplateType } from '../share-template-type';
import { SocialSharingService } from '../social-sharing.service';

/** Shares an event with one target: a row when it has a label, else a round button. */
@Component({
  selector: 'qz-share-button',
  imports: [IonButton, IonIcon, IonItem, IonLabel],
  template: `
    @if (itemLabel()) {
      <ion-item button detail lines="none" (click)="share()">
        <ion-icon slot="start" aria-hidden="true" [icon]="iconName()" />
        <ion-label class="ion-text-wrap">
          <h2>{{ itemLabel() }}</h2>
        </ion-label>
      </ion-item>
    } @else {
      <ion-button shape="round" [fill]="fill()" [attr.aria-label]="name()" (click)="share()">
        <ion-icon slot="icon-only" aria-hidden="true" [icon]="iconName()" />
      </ion-button>
    }
  `,
  styles: `
    /* Like the rows that begin the other sections of an event page. */
    ion-item ion-icon {
      margin-inline-end: 12px;
      color: inherit;
    }
  `,
})
export class ShareButtonComponent {
  private readonly socialSharing = inject(SocialSharingService);

  readonly eventItem = input<EventItem>();
  /**
   * Left out, it stands for the phone's share sheet.
   */
  readonly target = input<ShareTarget>();
  readonly templateType = input<ShareTemplateType>();
  readonly branchUniversalObject = input<BranchUniversalObject>();
  /**
   * Decides the shape by truthiness, so an empty label gives the round button just as a missing
   * one does.
   */
  readonly itemLabel = input<string>();
  /** What a screen reader calls the round button. */
  readonly name = input<string>();
  /** An icon's name, or the path of a picture. */
  readonly iconName = input<string>();
  /**
   * Applies to the round button; the row ignores it.
   */
  readonly fill = input<'clear' | 'outline' | 'solid'>();

  /**
   * Reads the inputs at the time of the click, so a link that the parent sets late is still
   * included. Nothing here waits for the sharing to end.
   */
  protected share(): void {
    void this.socialSharing.share({
      eventItem: this.eventItem(),
      target: this.target(),
      templateType: this.templateType(),
      branchUniversalObject: this.branchUniversalObject(),
    });
  }
}
