import type { Html } from './common';
import type { OrderId, PartnerId } from './ids';
import type { Subscription } from './subscription';

export interface ContributionAmount {
  amount: number;
}

export const ContributionInputType = {
  SliderSteps: 'SLIDER_STEPS',
  SliderStepless: 'SLIDER_STEPLESS',
  Button: 'BUTTON',
  NoMultiInput: 'NO_MULTI_INPUT',
} as const;
export type ContributionInputType = (typeof ContributionInputType)[keyof typeof ContributionInputType];

export const ContributionOptionType = { Membership: 'MEMBERSHIP', Gift: 'GIFT' } as const;
export type ContributionOptionType = (typeof ContributionOptionType)[keyof typeof ContributionOptionType];

/** A donation, or a membership fee sold like one, that can be added to the cart. */
export interface ContributionOption {
  id: number;
  /** Who receives the money. */
  partnerId: PartnerId;
  type: ContributionOptionType;
  subscriptions?: Subscription[];
  title?: string;
  description?: Html;
  inputType: ContributionInputType;
  /** In the order of display; a slider runs from the first to the last. */
  amounts?: ContributionAmount[];
  amountsStartAtZero?: boolean;
  /** People may enter an amount of their own. */
  customAmount?: boolean;
  customAmountInitialValue?: number;
  customAmountMin?: number;
  customAmountMax?: number;
  currency: string;
  /** JSON text with a list of further form fields. */
  form?: string;
}

/** A donation of the past. */
export interface Contribution {
  orderId: OrderId;
  amount: number;
  currency: string;
  contributionOption: ContributionOption;
}

/** Puts a donation into the cart, in place of an earlier one. */
export interface ContributionRequest {
  contributionOptionId: number;
  amount: number;
  /** JSON text with the values of the further form fields. */
  customData?: string;
  salesChannelKey: string;
}
