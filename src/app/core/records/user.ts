import type { FormDefinition, Html, Image } from './common';
import type { PushSetting, Salutation, UserRole } from './enums';
import type { RegionId, UserId } from './ids';

export interface UserRoleEntry {
  type: UserRole;
}

export interface PrivacySettings {
  allowTracking: boolean;
  sendNewsletter: boolean;
  marketingMessagesSettingMail: boolean;
  marketingMessagesSettingPush: boolean;
  serviceMessagesSettingMail: boolean;
  serviceMessagesSettingPush: boolean;
  operationalMessagesSettingPush: boolean;
}

/** Further data that an edition asks of its customers. */
export type RequiredCustomerValues = FormDefinition;

/**
 * A customer, or the visitor of a session without sign-in. The form of the required customer values may name further
 * fields.
 */
export interface User {
  id: UserId;
  email?: string;
  firstname?: string;
  lastname?: string;
  salutation?: Salutation;
  /** Only sent, never kept. */
  password?: string | null;
  phone?: string;
  locale?: string;
  regionId?: RegionId;
  roles?: UserRoleEntry[];
  authenticated?: boolean;
  emailAddressConfirmed?: boolean;
  nameReadOnly?: boolean;
  profilePicture?: Image;
  privacySettings?: Partial<PrivacySettings>;
  requiredCustomerValues?: RequiredCustomerValues;
  externalId?: string;
  externalSalutation?: string;
  address?: UserAddress;
}

/** A postal address with the fields of the form that asks for it. */
export interface UserAddress {
  stateCode?: string;
  [field: string]: unknown;
}

export const TokenStates = {
  NEWUSER: 'NEWUSER',
  NEWUSER_PASSWORD: 'NEWUSER_PASSWORD',
  USEREXIST: 'USEREXIST',
  TOKENUSER: 'TOKENUSER',
  SOCIALNETWORKUSER: 'SOCIALNETWORKUSER',
  LOGOUT: 'LOGOUT',
} as const;
export type TokenStates = (typeof TokenStates)[keyof typeof TokenStates];

/** What kind of user owns an e-mail address. */
export interface TokenState {
  tokenState: TokenStates;
  clientToken?: string;
  requiredCustomerValues?: RequiredCustomerValues;
}

/** Who is behind an e-mail address that a customer names for somebody else. */
export interface OtherUserTypeInfo {
  /** "NEWUSER" when nobody has an account with this address. */
  status: TokenStates;
  /** The other person lets the customer book tickets in their name. */
  hasPermission: boolean;
  /** False for people who have an account, but have yet to sign in to this app for the first time. */
  permissionRequestPossible: boolean;
  user?: User;
}

/** Opens an account for somebody else. */
export interface OtherUserRegistration {
  email: string;
  salutation?: Salutation;
  firstname: string;
  lastname: string;
  currentSalesChannelKey: string;
}

/** This installation. Fields that the app doesn't know are held and sent back unchanged. */
export interface Device {
  pushSetting?: PushSetting;
  [field: string]: unknown;
}

export interface Artist {
  name: string;
  favourite: boolean;
}

export interface LegalText {
  legalText: Html;
}

export interface Faq {
  question: string;
  answer: Html;
}

export const ZendeskSupportFormType = {
  GeneralRequest: 'general-request',
  ReportRating: 'report-rating',
  NameChangeRequest: 'name-change-request',
} as const;
export type ZendeskSupportFormType = (typeof ZendeskSupportFormType)[keyof typeof ZendeskSupportFormType];

/** A request to the support desk. */
export interface SupportTicket {
  supportFormType: ZendeskSupportFormType;
  data: SupportTicketData;
}

/** A request in the form that the support desk takes. */
export interface SupportTicketData {
  request: {
    requester: { name: string; email: string };
    subject: string;
    comment: { body: string; uploads?: string[] };
    custom_fields: { id: string; value: string }[];
  };
}

export interface SupportFormPrefill {
  subject?: string;
  description?: string;
  /** Sent along, never shown. */
  additionalInformation?: string;
}
