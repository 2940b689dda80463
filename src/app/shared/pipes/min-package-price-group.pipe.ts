import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import type { Package, PackagePriceRuleGroup } from '@app/core/records';

/** The category with the "from" price of a package, among those on offer; of two equally cheap ones the later. */
@Pipe({ name: 'minPackagePriceGroup' })
export class MinPackagePriceGroupPipe implements PipeTransform {
  transform(
    packageOnSale: Pick<Package, 'priceRuleGroups'> | null | undefined,
  ): PackagePriceRuleGroup | undefined {
    const groups = packageOnSale?.priceRuleGroups ?? [];
    const available = groups.filter(({ isPriceRuleGroupAvailable }) => isPriceRuleGroupAvailable);
    return (available.length ? available : groups).reduce<PackagePriceRuleGroup | undefined>(
      (cheapest, group) => (cheapest && priceOf(cheapest) < priceOf(group) ? cheapest : group),
      undefined,
    );
  }
}

function priceOf({ minSalesPriceBrutto = Infinity }: PackagePriceRuleGroup): number {
  return minSalesPriceBrutto;
}
