import type {
  Html,
  PriceGroup,
  PriceGroupId,
  Promotion,
  PromotionId,
  SeatReservation,
} from '@app/core/records';
import { PriceGroupType } from '@app/core/records';

export interface Discounts {
  priceRuleGroupId: PriceGroupId;
  promotionId: PromotionId | null;
}

/** A price group or a promotion that a ticket may be sold at. */
export interface DiscountOption {
  /** Price groups and promotions may have the same ids. */
  key: string;
  label: string;
  information?: Html;
  discounts: Discounts;
}

type Ticket = Pick<
  SeatReservation,
  | 'priceRuleGroupId'
  | 'defaultPriceRuleGroupId'
  | 'priceRuleGroupLabel'
  | 'promotionId'
  | 'promotionLabel'
  | 'validPriceRuleGroups'
>;

const groupKey = (id: PriceGroupId) => `group_${id}`;
const promotionKey = (id: PromotionId) => `promo_${id}`;

/** What the ticket costs when nobody asks for a discount. */
export const regularPrice = ({ priceRuleGroupId, defaultPriceRuleGroupId }: Ticket): Discounts => ({
  priceRuleGroupId: defaultPriceRuleGroupId ?? priceRuleGroupId,
  promotionId: null,
});

export const keyOfChoice = ({ promotionId, priceRuleGroupId }: Pick<Ticket, keyof Discounts>): string =>
  promotionId ? promotionKey(promotionId) : groupKey(priceRuleGroupId);

/** None when there is nothing to choose. Where a promotion is required, the other price groups are out. */
export function discountOptions(
  ticket: Ticket,
  promotions: readonly Promotion[],
  isPromotionRequired: boolean,
): DiscountOption[] {
  // The prices of a promotion are had with the promotion.
  const groups = (ticket.validPriceRuleGroups ?? []).filter(
    ({ type }) => !type || type === PriceGroupType.ListPriceGroup,
  );
  const regular =
    groups.find(({ defaultPriceGroup }) => defaultPriceGroup) ??
    (groups.length === 1 ? groups[0] : undefined);
  const others = isPromotionRequired
    ? []
    : groups.filter((group) => !group.defaultPriceGroup && group !== regular);
  if (!others.length && !promotions.length) return [];
  return [...(regular ? [regular] : []), ...others]
    .map(toGroupOption)
    .concat(promotions.map((promotion) => toPromotionOption(promotion, ticket)));
}

export const toGroupOption = ({ id, groupName, comment }: PriceGroup): DiscountOption => ({
  key: groupKey(id),
  label: groupName,
  information: comment,
  discounts: { priceRuleGroupId: id, promotionId: null },
});

export const toPromotionOption = (
  { id, promotionLabel = '', promotionDescription }: Promotion,
  ticket: Ticket,
): DiscountOption => ({
  key: promotionKey(id),
  label: promotionLabel,
  information: promotionDescription,
  discounts: { ...regularPrice(ticket), promotionId: id },
});

/** Names the discount that a ticket has: beside a hidden promotion also its price group. */
export function discountLabel(
  { promotionId, promotionLabel, priceRuleGroupId, defaultPriceRuleGroupId, priceRuleGroupLabel }: Ticket,
  isPromotionHidden: boolean,
): string | undefined {
  const group = priceRuleGroupId === defaultPriceRuleGroupId ? undefined : priceRuleGroupLabel;
  if (!promotionId) return group;
  return [promotionLabel, isPromotionHidden && group].filter(Boolean).join(' &\u00a0') || undefined;
}
