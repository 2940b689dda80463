/*
 * Checks which parts `signUpView` offers in a given situation, and which text `closedText` gives
 * when nobody can sign up. The first table overrides a default sign-up and lists the names of the
 * parts expected to be shown. The second pairs a membership and the kind of user with a text key.
 */
import { expect, it } from 'vitest';
import type { IdDocumentType, SubscriptionMembership } from '@app/core/records';
import type { SignUp } from './sign-up-view';
import { closedText, signUpView } from './sign-up-view';

/**
 * One document for each way of proof, as the mode decides which parts appear: a form is shown
 * directly, a photo needs a button, and the student check has a part of its own.
 */
const form: IdDocumentType = { id: 1, name: 'Form', verificationMode: 'FORM' };
const photo: IdDocumentType = { id: 2, name: 'Photo', verificationMode: 'PICTURE' };
const studentCheck: IdDocumentType = { id: 3, name: 'Student', verificationMode: 'SHEER_ID' };
/**
 * Rows that set `subscription` replace this object as a whole, so they spread it again to keep
 * `signUpOthers`.
 */
const offer = { id: 11, label: 'U27', signUpOthers: true };

// Two rows offer the form and the student check with the latter selected. Only once
// `hasOpenedStudentCheck` is true do `studentCheck` and `hint` join `choice` and `button`.
it.each<{ is: string; signUp: Partial<SignUp>; shows: string[] }>([
  { is: 'no proof', signUp: {}, shows: ['hint', 'others'] },
  {
    is: 'one form',
    signUp: { subscription: { ...offer, validIDDocuments: [form] }, documentType: form },
    shows: ['form', 'others'],
  },
  {
    is: 'one kind of photo',
    signUp: { subscription: { ...offer, validIDDocuments: [photo] }, documentType: photo },
    shows: ['hint', 'button', 'others'],
  },
  {
    is: 'the student check alone',
    signUp: { subscription: { ...offer, validIDDocuments: [studentCheck] }, documentType: studentCheck },
    shows: ['studentCheck', 'hint', 'button', 'others'],
  },
  {
    is: 'a member who has just passed the student check',
    signUp: {
      subscription: { ...offer, validIDDocuments: [studentCheck] },
      documentType: studentCheck,
      isClosed: true,
    },
    shows: ['closed', 'others'],
  },
  {
    is: 'several proofs',
    signUp: {
      subscription: { ...offer, infoText: 'For all under 27', validIDDocuments: [form, studentCheck] },
      documentType: studentCheck,
    },
    shows: ['infoText', 'choice', 'button', 'others'],
  },
  {
    is: 'the student check, chosen among several proofs',
    signUp: {
      subscription: { ...offer, validIDDocuments: [form, studentCheck] },
      documentType: studentCheck,
      hasOpenedStudentCheck: true,
      preventSignUpOthers: true,
    },
    shows: ['studentCheck', 'hint', 'choice', 'button'],
  },
  {
    is: 'somebody else',
    signUp: { subscription: { ...offer, validIDDocuments: [form] }, documentType: form, isAuthUser: false },
    shows: ['person', 'form', 'myself'],
  },
  {
    is: 'somebody else, when both are members',
    signUp: {
      subscription: { ...offer, infoText: 'For all under 27', validIDDocuments: [form] },
      isAuthUser: false,
      isClosed: true,
      isClosedForCustomer: true,
    },
    shows: ['closed'],
  },
])('offers $shows for $is', ({ signUp, shows }) => {
  // The customer's own open sign-up, with no document type chosen. The row is spread last so that
  // it wins.
  const view = signUpView({
    subscription: offer,
    isAuthUser: true,
    isClosed: false,
    isClosedForCustomer: false,
    hasOpenedStudentCheck: false,
    preventSignUpOthers: false,
    fromPackage: false,
    ...signUp,
  });
  // Keeps the names of the truthy parts. `toEqual` compares arrays in order, so `shows` must
  // follow the order of the view's keys.
  expect(Object.keys(view).filter((part) => view[part as keyof typeof view])).toEqual(shows);
});

// A fail reason of `NONE` counts as no reason: `TOOOLD` has its own text, whereas `NONE` falls
// back to the subtitle of the `REJECTED` state.
it.each<[SubscriptionMembership | undefined, isAuthUser: boolean, string | undefined]>([
  [{ subscriptionState: 'ACTIVE' }, true, 'subscription.signup.already-registered.yourself'],
  [{ subscriptionState: 'ACTIVE' }, false, 'subscription.signup.already-registered.other'],
  [{ subscriptionState: 'REJECTED', failReason: 'TOOOLD' }, true, 'subscription.failReason.TOOOLD'],
  [
    { subscriptionState: 'REJECTED', failReason: 'NONE' },
    true,
    'subscription.signup.state.REJECTED.subtitle',
  ],
  [undefined, true, undefined],
])('says why nobody can sign up', (subscriptionMembership, isAuthUser, text) => {
  // Without a membership nothing is closed, so the last row expects undefined rather than a text.
  expect(closedText({ ...offer, subscriptionMembership }, isAuthUser)).toBe(text);
});
