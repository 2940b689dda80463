import { booleanAttribute, Component, computed, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { arrowForward } from 'ionicons/icons';

/**
 * The bar with a page's main action. Stands after the page's `ion-content`, which scrolls beneath the bar when it is
 * `fullscreen`, and never ends behind it.
 */
@Component({
  selector: 'qz-footer',
  imports: [IonButton, IonIcon, IonSpinner, TranslatePipe],
  templateUrl: './footer.component.html',
  styleUrl: './footer.component.css',
  host: { '[class.large]': 'large()', '[class.transparent]': '!!color()' },
})
export class FooterComponent {
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly color = input<string>();
  readonly loading = input(false, { transform: booleanAttribute });
  readonly large = input(false, { transform: booleanAttribute });
  /** Shows the PayPal button in place of the bar's own. */
  readonly displayPayPal = input(false, { transform: booleanAttribute });

  readonly qzClick = output();

  protected readonly buttonColor = computed(() => (this.large() ? undefined : this.color() || 'primary'));

  constructor() {
    addIcons({ arrowForward });
  }

  protected act(): void {
    if (!this.disabled()) this.qzClick.emit();
  }
}
