/*
 * Shows a floating button that unfolds into one button per entry of `SHARE_TARGETS`. The component
 * gets the link for its event by itself, through `injectEventLink`, instead of taking it from the
 * parent. A click joins that link with the event, the template type and the chosen target, and
 * hands them to the sharing service.
 */
import { Component, inject, input } from '@angular/core';
import { IonFab } from '@ionic/angular/ion-fab';
import { IonFabButton } from '@ionic/angular/ion-fab-button';
import { IonFabList } from '@ionic/angular/ion-fab-list';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import type { EventItem } from '@app/core/records';
import { injectEventLink } from '../inject-event-link';
import type { ShareTarget } from '../share-target';
import { SHARE_TARGETS } from '../share-target';
import type { ShareTemplateType } from '../share-template-type';
import { SocialSharingService } from '../social-sharing.service';

/** Floats in the corner of a page and opens all targets. Stands directly inside the page's `ion-content`. */
@Component({
  selector: 'qz-share-fab',
  imports: [IonFab, IonFabButton, IonFabList, IonIcon, TranslatePipe],
  template: `
    <ion-fab vertical="bottom" horizontal="end">
      <!-- The icon bears the name: Ionic misses one that its button gets late, as in a deferred block. -->
      <ion-fab-button>
        <ion-icon
          icon="assets/icons/share-social-outline.svg"
          [attr.aria-label]="'button.share' | translate"
        />
      </ion-fab-button>
      <ion-fab-list side="top">
        @for (button of targets; track button.name) {
          <ion-fab-button [attr.aria-label]="button.label | translate" (click)="share(button.target)">
            <ion-icon aria-hidden="true" [icon]="button.icon" />
          </ion-fab-button>
        }
      </ion-fab-list>
    </ion-fab>
  `,
  styles: `
    /* Ionic places the button by the page's content, not by this element. */
    :host {
      display: contents;
    }

    ion-fab-list ion-fab-button {
      width: 44px;
      height: 44px;
    }
  `,
  host: { slot: 'fixed' },
})
export class ShareFabComponent {
  private readonly socialSharing = inject(SocialSharingService);

  /**
   * Can't be read during construction, as it has no value until the parent's binding is set.
   */
  readonly eventItem = input.required<EventItem>();
  readonly templateType = input<ShareTemplateType>();

  /**
   * A fixed list, not the edition's configuration, so the same buttons stand in every edition.
   */
  protected readonly targets = SHARE_TARGETS;
  /**
   * Receives the signal itself rather than its value, which doesn't exist yet at this point. It
   * has to stay below `eventItem`, because fields are initialised in order.
   */
  private readonly branchUniversalObject = injectEventLink(this.eventItem);

  /**
   * The entry for the share sheet has no target, so its click passes undefined. The link is
   * whatever the signal holds at that moment.
   */
  protected share(target?: ShareTarget): void {
    void this.socialSharing.share({
      eventItem: this.eventItem(),
      target,
      templateType: this.templateType(),
      branchUniversalObject: this.branchUniversalObject(),
    });
  }
}
