/*
 * Shows the lowest price of a package on a card, with a label that depends on the kind of package.
 * A pipe picks the price group, and a missing or zero price leaves out the whole card. Whole
 * amounts lose their decimals and others get two: 49 is formatted with '1.0-0' as 49, and 49.5
 * with '1.2-2' as 49.50.
 */
import { CurrencyPipe } from '@angular/common';
import { Component, computed, input } from '@angular/core';
import { IonCard } from '@ionic/angular/ion-card';
import { IonCardContent } from '@ionic/angular/ion-card-content';
import { TranslatePipe } from '@ngx-translate/core';
import type { Package } from '@app/core/records';
import { PackageItemType } from '@app/core/records';
import { CardModeDirective } from '@app/shared/directives/card-mode.directive';
import { MinPackagePriceGroupPipe } from '@app/shared/pipes/min-package-price-group.pipe';

/** What a package costs, at least. */
@Component({
  selector: 'qz-package-pricelist',
  imports: [
    CardModeDirective,
    CurrencyPipe,
    IonCard,
    IonCardContent,
    MinPackagePriceGroupPipe,
    TranslatePipe,
  ],
  template: `
    @let group = package() | minPackagePriceGroup;
    @if (group?.minSalesPriceBrutto; as price) {
      <ion-card qzCardMode>
        <ion-card-content>
          {{ label() | translate }}&nbsp;<strong>{{
            price | currency: group?.currency : 'symbol' : (price % 1 ? '1.2-2' : '1.0-0')
          }}</strong>
        </ion-card-content>
      </ion-card>
    }
  `,
  styles: `
    ion-card {
      margin-block: 0;
      color: inherit;
    }

    ion-card-content {
      font-size: 1.0625rem;
    }
  `,
})
export class PackagePricelistComponent {
  readonly package = input.required<Package>();

  /**
   * Gives the translation key, not the text: FIX leads to `package.info.label.price`, and other
   * types to `package.info.label.available.from`.
   */
  protected readonly label = computed(
    () => `package.info.label.${this.package().type === PackageItemType.FIX ? 'price' : 'available.from'}`,
  );
}
