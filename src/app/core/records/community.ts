import type { Html, Image, IsoDate } from './common';
import type { FriendRelation } from './enums';
import type { EventId, MessageId, PerformanceId, UserId } from './ids';
import type { User } from './user';

export interface Friend {
  /** The other customer's id. */
  id: UserId;
  /** The permission that links the two customers. */
  permissionId: number;
  firstname?: string;
  lastname?: string;
  email: string;
  profilePicture?: Image;
  /** As seen by the signed-in customer. */
  status: FriendRelation;
}

export const PermissionState = {
  REQUESTED: 'REQUESTED',
  APPROVED: 'APPROVED',
  REJECTED: 'REJECTED',
  BLOCKED: 'BLOCKED',
} as const;
export type PermissionState = (typeof PermissionState)[keyof typeof PermissionState];

/** One customer lets another book tickets in their name. */
export interface Permission {
  id: number;
  permissionState: PermissionState;
  permitter: User;
  permittee: User;
}

export const EMessageActionType = {
  Close: 'CLOSE',
  Deeplink: 'DEEPLINK',
  Extlink: 'EXTLINK',
  Promocode: 'PROMOCODE',
} as const;
export type EMessageActionType = (typeof EMessageActionType)[keyof typeof EMessageActionType];

export interface MessageAction {
  messageActionType: EMessageActionType;
  /** A path inside the app, or a web address. */
  stringParameter?: string;
}

export interface MessageButton {
  label: string;
  /** A colour of the palette, in any letter case. */
  color?: string;
  /** A `fill` of `ion-button`, in any letter case. */
  buttonStyle?: string;
  messageAction: MessageAction;
}

/** An event that a message presents. */
export interface EmbeddedEvent {
  eventId: EventId;
  performanceId?: PerformanceId;
}

/** A message in the customer's inbox. */
export interface Message {
  id: MessageId;
  subject?: Html;
  introText?: Html;
  bodyText?: Html;
  imagePath?: string;
  /** In UTC when it names no offset. */
  dateSent: IsoDate;
  /** The customer has opened it. */
  clicked: boolean;
  archived: boolean;
  buttons?: MessageButton[];
  embeddedEvents?: EmbeddedEvent[];
}

/** What an invitation is worth. */
export interface ReferralCampaign {
  /** 0 when only the sender earns something. */
  rewardReceiver: number;
  rewardSender: number;
  /** What an order must cost before the reward can be spent. */
  defaultMinimumPayment: number;
  maxUsesPerLink: number;
  currency: string;
}

export const ShareChannel = {
  EMAIL: 'email',
  SMS: 'sms',
  WHATSAPP: 'whatsapp',
  SHARESHEET: 'sharesheet',
} as const;
export type ShareChannel = (typeof ShareChannel)[keyof typeof ShareChannel];
