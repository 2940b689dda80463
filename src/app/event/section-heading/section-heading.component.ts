import { booleanAttribute, Component, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';

/** The row that begins a section of an event page. As a `button` it leads to more of what the section shows. */
@Component({
  selector: 'qz-section-heading',
  imports: [IonIcon, IonItem, IonLabel],
  template: `
    <ion-item lines="none" [button]="button()" [detail]="button()">
      <ion-icon
        slot="start"
        [icon]="icon()"
        [attr.aria-label]="iconLabel()"
        [attr.aria-hidden]="iconLabel() ? null : true"
      />
      <ion-label class="ion-text-wrap">
        <h2><ng-content /></h2>
      </ion-label>
    </ion-item>
  `,
  styles: `
    :host {
      display: block;
    }

    ion-icon {
      margin-inline-end: 12px;
      color: inherit;
    }

    h2 {
      hyphens: auto;
    }
  `,
})
export class SectionHeadingComponent {
  /** The name of an icon, which the caller has registered, or the address of a picture. */
  readonly icon = input.required<string>();
  /** What the icon tells, where the heading alone wouldn't. */
  readonly iconLabel = input<string>();
  readonly button = input(false, { transform: booleanAttribute });
}
