import type { CartReservation, Credit } from './checkout';
import type { Html, IsoDate } from './common';
import type { PAYMENTINFOSTATE } from './constants';
import type { ContributionOption } from './contribution';
import type { PaymentPlatform } from './enums';
import type { EventItem } from './event';
import type { OrderId, UserId } from './ids';
import type { PreOrder } from './pre-order';

export const PaymentProcessingType = {
  StripeCC: 'STRIPE_CREDITCARD',
  CC: 'CREDITCARD',
  PP: 'PAYPALEXPRESS',
  Sofort: 'SOFORT',
  StripeSofort: 'STRIPE_SOFORT',
  PayoneBluecode: 'PAYONE_BLUECODE',
  None: 'NONE',
  PaypalImmediateCapture: 'PAYPAL_IMMEDIATE_CAPTURE',
  StripeApplePay: 'STRIPE_APPLE_PAY',
  StripeGooglePay: 'STRIPE_GOOGLE_PAY',
} as const;
export type PaymentProcessingType = (typeof PaymentProcessingType)[keyof typeof PaymentProcessingType];

/** A way to pay that the back end offers for a cart. */
export interface PaymentProcessingOption {
  type: PaymentProcessingType;
  /** Cards of this kind can be kept in the customer's account. */
  storable?: boolean;
  /** Without one, as with "ALL", it is for every device. */
  platform?: PaymentPlatform | null;
  /** The provider's page opens in the system's browser, not inside the app. */
  externalBrowser?: boolean;
}

export interface StorablePaymentTypes {
  storablePaymentProcessingTypes: PaymentProcessingType[];
}

/** A stored card, or one that was just entered and has no `id` yet. */
export interface CreditCard {
  id?: number;
  /** The card type's code: "V", "M" or "D". */
  paymentType?: string;
  /** The provider's token that stands for the card number. */
  pseudocardpan: string;
  /** The masked number that people see. */
  truncatedcardpan: string;
  /** yyyy-MM-dd */
  expirationDate?: string;
  paymentInfoState?: PAYMENTINFOSTATE;
  preferred?: boolean;
  paymentProcessingType: PaymentProcessingType;
  saveCreditCard?: boolean;
  newCreditcard?: boolean;
}

/** Starts the entry of a card at Stripe. */
export interface CreditCardSetup {
  clientSecret: string;
}

/** What Payone's hosted card form needs; signed by the back end, so every value goes on as it came. */
export interface PayoneRequestInfo {
  requestType: string;
  responseType: string;
  mode: string;
  mid: string;
  aid: string;
  portalid: string;
  encoding: string;
  storecarddata: string;
  hash: string;
}

/** Payone's verdict on a card. */
export interface CreditCardCheckResponse {
  /** Anything but "VALID" is a failure. */
  status: string;
  errorcode?: string;
  /** The app's own text for a failure that the provider never saw. */
  customerrormessage?: string;
  cardtype?: string;
  pseudocardpan?: string;
  truncatedcardpan?: string;
  rememberCard?: boolean;
}

/** Where the check of a card in the hosted form stands. */
export interface PayoneResponse {
  checking: boolean;
  response?: CreditCardCheckResponse;
}

/** A cart that is ready to be paid. The card form's values come along when that form is offered. */
export interface PaymentInfo extends Partial<PayoneRequestInfo> {
  paymentProcessingTypes: PaymentProcessingOption[];
  preferredPaymentProcessingType?: PaymentProcessingType;
  reservation: CartReservation;
  reservationKey: string;
  currency: string;
  existingCreditCardInfos?: CreditCard[];
  existingCredits?: Credit[];
  selectedCredits?: Credit[];
  /** Two-letter codes */
  sofortBankingCountries?: string[];
  selectedSofortBankingCountry?: string;
  newsletterSend?: boolean;
  /** Absent for vouchers and donations. */
  eventInfo?: EventItem;
  contributionOption?: ContributionOption;
  /** The drawn lottery entry that is being paid. */
  preOrder?: PreOrder;
  numberOfTickets?: number;
  title?: Html;
}

export interface OrderRequest {
  /** What is left to pay after the credits. */
  totalAmount: number;
  currency: string;
  sendPartnerNewsletter?: boolean;
  paymentProcessingType: PaymentProcessingType;
  selectedCredits: Credit[];
  reservationKey: string;
  creditCardInfo?: CreditCard;
  selectedSofortBankingCountry?: string;
  /** Written in just before the request goes out. */
  salesChannelKey?: string;
}

/** The stations of an order, in the order in which it passes them. */
export const ProcessStep = {
  ReservationMV: 'RESERVATIONMV',
  ReservationPartner: 'RESERVATIONPARTNER',
  PreAuthorizePayment: 'PREAUTHORIZEPAYMENT',
  OrderMV: 'ORDERMV',
  OrderPartner: 'ORDERPARTNER',
  FinalizePayment: 'FINALIZEPAYMENT',
  SendTickets: 'SENDTICKETS',
  Completed: 'COMPLETED',
  Undef: 'UNDEF',
} as const;
export type ProcessStep = (typeof ProcessStep)[keyof typeof ProcessStep];

export const ProcessStepStatus = {
  New: 'NEW',
  InProgress: 'INPROGRESS',
  /** The customer is busy on the page of an outside provider. */
  WaitingExternalRedirected: 'WAITINGEXTERNAL_REDIRECTED',
  Completed: 'COMPLETED',
  Failed: 'FAILED',
  Cancelled: 'CANCELLED',
} as const;
export type ProcessStepStatus = (typeof ProcessStepStatus)[keyof typeof ProcessStepStatus];

export interface OrderProcessState {
  currentProcessStep: ProcessStep;
  currentProcessStepStatus: ProcessStepStatus;
  failReason?: string;
  retryOrderPossible?: boolean;
}

/** The back end's answer when the app asks how an order is going. */
export interface OrderProgress {
  currentProcessState: OrderProcessState;
}

/** How the customer left the view of a running order. */
export interface OrderProgressResult {
  retry: boolean;
  finished: boolean;
}

/** The page of an outside provider, opened over the app. */
export interface InAppBrowser {
  /** The page has arrived. */
  readonly loaded: Promise<void>;
  /** The user has closed the browser, or `close` has. Gives the address of the last page. */
  readonly closed: Promise<string>;
  show(): void;
  close(): void;
}

export interface StartOrderResponse {
  /** Absent when the back end refused the order. */
  orderId?: OrderId;
  id?: number;
  state?: OrderProcessState;
  errorCode?: string;
  errorMessage?: string;
  /** The card can't be used any more and leaves the payment info. */
  clearPaymentMethod?: boolean;
  /** "requires_action" asks for the bank's own confirmation step. */
  stripeStatus?: string;
  stripeClientSecret?: string;
  /** The outside provider's id of the payment. */
  externalTransactionId?: string;
  redirectUrl?: string;
}

/** Sent after the bank's own confirmation step. */
export interface PaymentConfirmation {
  id: OrderId;
  paymentIntent: string;
}

export interface PaymentConfirmationResponse {
  errorCode?: string;
}

export interface PaymentCancellation {
  errorCode?: string;
  customerMessage?: string;
}

export interface BluecodeCancellation {
  cancelled: boolean;
}

/** How an order stands, as far as the app knows. */
export type OrderStatus =
  /** The back end has yet to answer. */
  | 'sent'
  /** The back end's answer got lost. The customer has been told that the order may have gone through. */
  | 'lost'
  | 'refused'
  /** The order goes on by itself, or on the page of a provider. */
  | 'started'
  /** The order goes on once the customer has agreed here: for their bank, in a wallet or at PayPal. */
  | 'asked'
  /** The customer has agreed, and the back end has yet to hear of it. */
  | 'agreed'
  /** The back end has heard that the customer agrees. */
  | 'heard';

/** The last attempt to order, kept on the device in case the app is lost while it runs. It holds no secrets. */
export interface OrderReminder {
  /** Who has ordered. Somebody else may have signed in since. */
  userId?: UserId;
  userEmail?: string;
  /** Absent in what earlier versions of the app have stored. */
  status?: OrderStatus;
  /** Absent until the back end has answered. */
  response?: StartOrderResponse;
  paymentInfo: PaymentInfo;
  paymentProcessingType: PaymentProcessingOption;
  date: IsoDate;
  /** Names the payment that the customer has agreed to. */
  consent?: string;
  /** The order before, which may still be paid. It is remembered again when this one comes to nothing. */
  earlier?: OrderReminder;
  /** The customer has given up paying this order, or has tried again to pay for the same. Only a success is news. */
  hasTurnedAway?: boolean;
}
