import { DateTime } from 'luxon';
import { SubscriptionMembershipState } from '../../src/app/core/records/enums.ts';
import { isRenewable } from '../../src/app/core/records/helpers/is-renewable.ts';
import type {
  IdDocument,
  IdDocumentType,
  Subscription,
  SubscriptionId,
  SubscriptionMembership,
  UserSubscription,
} from '../../src/app/core/records/index.ts';
import { SubscriptionFailReason, VerificationMode } from '../../src/app/core/records/subscription.ts';
import type { Account } from '../account/accounts.ts';
import { membershipsOf } from '../account/accounts.ts';
import { DATE_OF_BIRTH } from '../season/proofs.ts';
import { Fault, invalid } from '../server/errors.ts';
import type { Fields } from '../server/input.ts';
import { text, wholeNumber } from '../server/input.ts';
import type { State } from '../server/state.ts';

/** The last request of a person for a membership. */
export interface MembershipRequest {
  sentAt: number;
  /** What becomes of it. Absent once that is known. */
  end?: SubscriptionMembership;
  /** How many have failed, this one and those before. */
  failures: number;
}

const { ACTIVE, PENDING, PENDING_MANUAL, FAILED, REJECTED, CANCELED } = SubscriptionMembershipState;
const { DOCNOTIDENTIFIED, DOCUSEDTWICE, NONAMEMATCH, TOOOLD } = SubscriptionFailReason;

const CHECK_MS = 3000;
const MOST_FAILURES = 3;
const LARGEST_AGE = 26;

/** What becomes of a request, told by the end of a number or code in it. All others bring the membership. */
const requestEnds: Partial<Record<string, SubscriptionMembership>> = {
  '7001': { subscriptionState: PENDING_MANUAL, failReason: DOCNOTIDENTIFIED },
  '7002': { subscriptionState: FAILED, failReason: NONAMEMATCH },
  '7003': { subscriptionState: REJECTED, failReason: DOCUSEDTWICE },
  '7004': { subscriptionState: CANCELED },
  // This check never ends.
  '7005': { subscriptionState: PENDING },
};

/** These people were members before there was an app, and have nothing to prove. */
const isMemberOfOld = ({ user }: Account) => !!user.email?.endsWith('@treu.example');

const newMembership = (): SubscriptionMembership => ({
  subscriptionState: ACTIVE,
  validUntil: DateTime.now().plus({ years: 1 }).endOf('day').toISO(),
});

/** A membership as one person sees it. */
export const asSeenBy = (person: Account, offer: Subscription): UserSubscription => ({
  ...offer,
  subscriptionMembership: membershipsOf(person)[offer.id],
  requestAmountExhausted: (person.membershipRequests?.get(offer.id)?.failures ?? 0) >= MOST_FAILURES,
});

/** Takes a request for a membership. Without any proof, it only asks whether the person has been a member of old. */
export function askForMembership(
  person: Account,
  offer: Subscription,
  documents: Fields[],
): UserSubscription {
  const { requestAmountExhausted, subscriptionMembership } = asSeenBy(person, offer);
  const state = subscriptionMembership?.subscriptionState;
  if (!documents.length) {
    if (state === ACTIVE) return asSeenBy(person, offer);
    if (!isMemberOfOld(person)) {
      return { ...offer, subscriptionMembership: { subscriptionState: PENDING_MANUAL } };
    }
    person.memberships = { ...person.memberships, [offer.id]: newMembership() };
    return asSeenBy(person, offer);
  }

  const proof = readProof(offer, documents);
  if (subscriptionMembership && state === ACTIVE && !isRenewable(subscriptionMembership)) {
    throw new Fault(400, 'ALREADACTIVE', 'This person is a member already.');
  }
  if (state === REJECTED) throw new Fault(400, 'MEMREJECT', 'This person has been rejected.');
  if (requestAmountExhausted) throw new Fault(400, 'TOOMANYREQUEST', 'Too many requests have failed.');
  if (state !== PENDING) startCheck(person, offer.id, endOf(proof));
  return asSeenBy(person, offer);
}

export function startCheck(person: Account, id: SubscriptionId, end = newMembership()): void {
  const failures = person.membershipRequests?.get(id)?.failures ?? 0;
  person.memberships = { ...person.memberships, [id]: { subscriptionState: PENDING } };
  person.membershipRequests ??= new Map();
  person.membershipRequests.set(id, { sentAt: Date.now(), end, failures });
}

/** Checks run without a timer, like orders: this ends those whose time has come. */
export function settleRequests({ accounts }: State): void {
  for (const account of accounts.values()) {
    for (const [id, request] of account.membershipRequests ?? []) {
      const { end, sentAt } = request;
      if (!end || Date.now() < sentAt + CHECK_MS) continue;
      account.memberships = { ...account.memberships, [id]: end };
      request.end = undefined;
      if (end.subscriptionState !== ACTIVE) request.failures++;
    }
  }
}

function endOf(proof: IdDocument[]): SubscriptionMembership {
  const dateOfBirth = proof.find(({ key }) => key === DATE_OF_BIRTH)?.value as string | undefined;
  if (dateOfBirth && DateTime.now().diff(DateTime.fromISO(dateOfBirth), 'years').years >= LARGEST_AGE + 1) {
    return { subscriptionState: REJECTED, failReason: TOOOLD };
  }
  return proof.map(({ value }) => requestEnds[String(value).slice(-4)]).find(Boolean) ?? newMembership();
}

/** All parts of one of the proofs that the membership accepts. */
function readProof({ validIDDocuments = [] }: Subscription, documents: Fields[]): IdDocument[] {
  const typeId = wholeNumber(documents[0], 'documentTypeId');
  const type = validIDDocuments.find(({ id }) => id === typeId);
  if (!type?.documentParts?.length) throw invalid(`Proof ${typeId} isn't accepted.`);
  return type.documentParts.map(({ key }) => {
    const part = documents.find(
      (document) => document['key'] === key && document['documentTypeId'] === typeId,
    );
    if (!part) throw invalid(`"${key}" is missing.`);
    return readPart(type, key, part);
  });
}

function readPart(
  { id: documentTypeId, verificationMode }: IdDocumentType,
  key: string,
  part: Fields,
): IdDocument {
  if (verificationMode !== VerificationMode.PICTURE)
    return { documentTypeId, key, value: text(part, 'value') };
  const base64Image = text(part, 'base64Image');
  const isJpeg = Buffer.from(base64Image.slice(0, 4), 'base64').equals(Buffer.from([0xff, 0xd8, 0xff]));
  if (!isJpeg) throw invalid(`"${key}" must be a JPEG in base64.`);
  return { documentTypeId, key, base64Image };
}
