/*
 * Draws a header button with an icon and decides, at each press, which way back to take. The
 * parent's own handling comes first, then closing the modal, then the router, which is handed the
 * outlet, the fallback address and the animation. The inputs are read at the moment of the press,
 * so a change takes effect at the next one.
 */
import { booleanAttribute, Component, computed, inject, input, output } from '@angular/core';
import type { AnimationBuilder } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { arrowBackSharp, chevronBack, closeOutline } from 'ionicons/icons';
import { ModalController } from '@app/core/overlays/modal-controller';
import { RUNTIME } from '@app/core/platform/runtime';
import { RouterService } from '@app/core/routing/router.service';

/** The way back in a page's header. Belongs into the toolbar's `ion-buttons`. */
@Component({
  selector: 'qz-back-button',
  imports: [IonButton, IonIcon, TranslatePipe],
  template: `
    <ion-button [color]="color()" [disabled]="disabled()" [fill]="fill()" (click)="goBack()">
      <ng-content />
      <ion-icon [slot]="iconSlot()" [icon]="icon()" [attr.aria-label]="'button.back' | translate" />
    </ion-button>
  `,
})
export class BackButtonComponent {
  private readonly modalController = inject(ModalController);
  private readonly routerService = inject(RouterService);
  /** Missing in a modal. */
  private readonly routerOutlet = inject(IonRouterOutlet, { optional: true });
  /**
   * Read once, when the button is created. A platform other than ios gets the arrow.
   */
  private readonly platformIcon = inject(RUNTIME).platform === 'ios' ? 'chevron-back' : 'arrow-back-sharp';

  readonly disabled = input(false, { transform: booleanAttribute });
  readonly iconSlot = input('icon-only');
  /** An icon's name or the path of an SVG file. */
  readonly iconName = input<string>();
  readonly color = input('dark');
  readonly fill = input<'clear' | 'default' | 'outline' | 'solid'>('clear');
  /** Where the button leads when there is no page to go back to. */
  readonly defaultHref = input<string | null>('app/home');
  readonly routerAnimation = input<AnimationBuilder>();
  readonly isModal = input(false, { transform: booleanAttribute });
  /** The page goes back by itself, on `qzClick`. */
  readonly customBack = input(false, { transform: booleanAttribute });

  readonly qzClick = output();

  protected readonly icon = computed(() => this.iconName() || this.platformIcon);

  constructor() {
    // Registers the icons under their names, so that the template can refer to them by string. The
    // component doesn't choose close-outline by itself: a parent can ask for it through iconName.
    addIcons({ arrowBackSharp, chevronBack, closeOutline });
  }

  protected goBack(): void {
    if (this.customBack()) {
      this.qzClick.emit();
    } else if (this.isModal()) {
      void this.modalController.dismiss();
    } else {
      // Turns null into undefined on its way. Null differs from leaving the input out, which
      // yields app/home: it takes the fallback away.
      this.routerService.goBack(this.routerOutlet, this.defaultHref() ?? undefined, this.routerAnimation());
    }
  }
}
