import type { Html, IsoDate } from './common';
import type { SpecialSubscription, SubscriptionMembershipState, SubscriptionSignUpType } from './enums';
import type { EventItem } from './event';
import type { EventId, PerformanceId, QuotaId, SubscriptionId } from './ids';
import type { User } from './user';

/** The state of the offer itself: people can sign up only while it is active. */
export const SubscriptionState = { NEW: 'NEW', ACTIVE: 'ACTIVE', INACTIVE: 'INACTIVE' } as const;
export type SubscriptionState = (typeof SubscriptionState)[keyof typeof SubscriptionState];

/** Why a request for a membership failed; the spellings are the back end's. */
export const SubscriptionFailReason = {
  NONE: 'NONE',
  DOCNOTIDENTIFIED: 'DOCNOTIDENTIFIED',
  NOTSUPPORTEDDOCTYPE: 'NOTSUPPORTEDDOCTYPE',
  DOCUSEDTWICE: 'DOCUSEDTWICE',
  NONAMEMATCH: 'NONAMEMATCH',
  DATAUSEDTWICE: 'DATAUSEDTWICE',
  DOCNOTVALID: 'DOCNOTVALID',
  ALREADACTIVE: 'ALREADACTIVE',
  MEMREJECT: 'MEMREJECT',
  TOOMANYREQUEST: 'TOOMANYREQUEST',
  TOOOLD: 'TOOOLD',
  TOOYOUNG: 'TOOYOUNG',
  UNKNOWN: 'UNKNOWN',
} as const;
export type SubscriptionFailReason = (typeof SubscriptionFailReason)[keyof typeof SubscriptionFailReason];

export interface IdDocumentPart {
  /** "IDFRONT", "IDBACK", "QR_CODE", or the key of a form field. */
  key: string;
  /** JSON text with the form field that asks for this part. */
  formFieldConfig?: string;
}

export const VerificationMode = { PICTURE: 'PICTURE', FORM: 'FORM', QR: 'QR', SHEER_ID: 'SHEER_ID' } as const;
export type VerificationMode = (typeof VerificationMode)[keyof typeof VerificationMode];

/** A proof that a membership accepts. */
export interface IdDocumentType {
  id: number;
  name: string;
  icon?: string;
  verificationMode: VerificationMode;
  /** The membership's programme at the student verification. */
  externalProgramId?: string;
  /** In the order in which they are asked for. */
  documentParts?: IdDocumentPart[];
}

/** One part of a proof, as it is handed in. */
export interface IdDocument {
  documentTypeId: number;
  key: string;
  value?: unknown;
  /** A JPEG, without the prefix of a data URL. */
  base64Image?: string;
}

/** One person's membership. */
export interface SubscriptionMembership {
  subscriptionState: SubscriptionMembershipState;
  failReason?: SubscriptionFailReason;
  renewable?: boolean;
  promoteRenewableFrom?: IsoDate;
  renewableTo?: IsoDate;
  validUntil?: IsoDate;
}

/** A membership on offer. Where other records refer to one, most of it is left out. */
export interface Subscription {
  id: SubscriptionId;
  label: Html;
  /** Higher comes first. */
  priority?: number;
  signUpType?: SubscriptionSignUpType;
  /** The event whose ticket brings the membership. */
  purchaseableThroughEventId?: EventId;
  /** Memberships that must be held before this one. */
  requiredSubscriptions?: Subscription[];
  activationPossible?: boolean;
  externalSignUpLink?: string;
  /** The membership is paid like a donation. */
  contributionOptionId?: number;
  signUpOthers?: boolean;
  ctaLabel?: string;
  ctaTitle?: Html;
  infoText?: Html;
  /** The name of an info file. */
  faq?: string;
  validIDDocuments?: IdDocumentType[];
  showInProfile?: boolean;
  visualizeSubscription?: boolean;
  /** No further request will be taken. */
  requestAmountExhausted?: boolean;
  subscriptionState?: SubscriptionState;
}

/** A membership as seen by one person, who may or may not hold it. */
export interface UserSubscription extends Subscription {
  subscriptionMembership?: SubscriptionMembership;
}

/** What the screens ask about a person's membership. */
export interface SubscriptionView extends UserSubscription {
  membershipIsActive: boolean;
  membershipIsInactive: boolean;
  /** The membership is neither active nor inactive, so its state is told in words. */
  isText: boolean;
  canTryAgain: boolean;
}

/** A membership that would give access to an event, a quota or a price. */
export type SubscriptionOption = Pick<
  Subscription,
  | 'id'
  | 'label'
  | 'signUpType'
  | 'purchaseableThroughEventId'
  | 'activationPossible'
  | 'ctaLabel'
  | 'infoText'
  | 'requiredSubscriptions'
>;

/** Asks for a membership. */
export interface SubscriptionRequest {
  subscriptionId: SubscriptionId;
  idDocs: IdDocument[];
  channelKey: string;
  userId: number;
}

/** Handed to the sign-up page by the page that opens it. */
export interface SubscriptionSignUpState {
  /** Buying this event is the next step once the membership is active. */
  purchaseableThroughEvent?: EventItem;
  preventSignUpOthers?: boolean;
  /** How far to go back when the sign-up ends; 1 when absent. */
  numberOfPagesToPop?: number;
  /** The quota that asked for the membership, with its event and performance. */
  quotaId?: QuotaId;
  eventId?: EventId;
  performanceId?: PerformanceId;
  /** The quota requires no other membership that the customer still lacks. */
  allRequiredSubscriptionsActive?: boolean;
  /** Whom to sign up; the signed-in customer when absent. */
  user?: User;
  addExternalUser?: boolean;
  legacy?: boolean;
}

/** Handed to the page that lists the memberships which give access. */
export interface SubscriptionOptionsState {
  subscriptionOptions: SubscriptionOption[];
  specialType?: SpecialSubscription;
  /** The start of each membership's presale. */
  specialPresales?: Record<SubscriptionId, string>;
  legacy?: boolean;
}
