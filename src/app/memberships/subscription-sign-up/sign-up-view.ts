import type { IdDocumentType, UserSubscription } from '@app/core/records';
import { SubscriptionFailReason, SubscriptionMembershipState, VerificationMode } from '@app/core/records';

/** Somebody on the way to a membership. */
export interface SignUp {
  subscription: UserSubscription;
  /** The customer signs up, and nobody else. */
  isAuthUser: boolean;
  /** The person is a member, or has been refused for good. */
  isClosed: boolean;
  /** The customer is a member, or has been refused for good, whoever else is being signed up now. */
  isClosedForCustomer: boolean;
  /** The proof that the person will show. */
  documentType?: IdDocumentType;
  /** The person has chosen the student check among several proofs. */
  hasOpenedStudentCheck: boolean;
  preventSignUpOthers: boolean;
  fromPackage: boolean;
}

/** What the sign-up page shows of a membership. */
export function signUpView(signUp: SignUp) {
  const { subscription, isAuthUser, isClosed, documentType, fromPackage } = signUp;
  const { validIDDocuments: types = [], infoText, signUpOthers } = subscription;
  const isOnlyProof = types.length === 1;
  const mode = documentType?.verificationMode;
  const isFormAlone = isOnlyProof && mode === VerificationMode.FORM;
  return {
    studentCheck:
      !isClosed && (signUp.hasOpenedStudentCheck || isOnlyProof) && mode === VerificationMode.SHEER_ID,
    infoText: !isClosed && !!infoText,
    person: !isClosed && !isAuthUser,
    hint: !isClosed && !infoText && !isFormAlone,
    choice: !isClosed && types.length > 1,
    form: !isClosed && isFormAlone,
    button: !isClosed && types.length > 0 && !isFormAlone,
    closed: isClosed,
    others: isAuthUser && !!signUpOthers && !signUp.preventSignUpOthers && !fromPackage,
    myself: !isAuthUser && !signUp.isClosedForCustomer && !fromPackage,
  };
}

/** Why there is nothing to sign up for. A translation key. */
export function closedText(
  { subscriptionMembership }: UserSubscription,
  isAuthUser: boolean,
): string | undefined {
  const { subscriptionState: state, failReason } = subscriptionMembership ?? {};
  if (state === SubscriptionMembershipState.ACTIVE) {
    return `subscription.signup.already-registered.${isAuthUser ? 'yourself' : 'other'}`;
  }
  if (failReason && failReason !== SubscriptionFailReason.NONE)
    return `subscription.failReason.${failReason}`;
  return state && `subscription.signup.state.${state}.subtitle`;
}
