/*
 * Builds the accounts that the sandbox is filled with: customers for the different ways in which a
 * sign-in can go, a member with a full history, and her friends. The functions return new records
 * on each call, so changes to the accounts of one state don't reach those of another. Most dates
 * are counted from the day of the call, which keeps an expired card expired and a valid credit
 * valid. Ids of events, partners and orders are written out and have to match the data of the
 * season.
 */
import { DateTime } from 'luxon';
import { FriendRelation, Salutation, SubscriptionMembershipState } from '../../src/app/core/records/enums.ts';
import { PaymentProcessingType } from '../../src/app/core/records/payment.ts';
import { PerformanceAlertType } from '../../src/app/core/records/performance-alert.ts';
import { toContributionOption, youngOpera } from '../season/donations.ts';
import { supportingMembership, membership } from '../season/memberships.ts';
import { CURRENCY } from '../season/price-lists.ts';
import type { Account } from './accounts.ts';
import { newCustomer } from './accounts.ts';
import { hashPassword } from './passwords.ts';

/**
 * The tests sign in with this as well. Its password also opens the accounts of the friends and of
 * the other demo customers, except for the newcomer.
 */
export const demoLogin = { email: 'demo@lakmora.example', password: 'Lampenfieber1' };

/** A customer who has no password and signs in by link. */
export const NEWCOMER = 'neu@lakmora.example';

/** The demo customers. All who have a password have the same one. */
export function demoMembers(): Account[] {
  // Hashed once for all accounts below, since scrypt is slow by design. They can share the object
  // because a new password replaces it and doesn't alter it.
  const password = hashPassword(demoLogin.password);
  return [
    { ...demoMember(), password },
    { user: newCustomer({ email: NEWCOMER, firstname: 'Jonna', lastname: 'Birnenzweig' }) },
    {
      user: newCustomer({
        email: 'unbestaetigt@lakmora.example',
        firstname: 'Emil',
        lastname: 'Nebelsang',
        emailAddressConfirmed: false,
      }),
      password,
    },
    {
      user: newCustomer({ email: 'gesperrt@lakmora.example', firstname: 'Levin', lastname: 'Rabensilber' }),
      password,
      blocked: true,
    },
  ];
}

/** The people around the demo member. She may book for all but the last, who would like to book for her. */
export function demoFriends(): { friend: Account; status: FriendRelation }[] {
  // This hash has a salt of its own and differs from the one in demoMembers, but the same password
  // fits both.
  const password = hashPassword(demoLogin.password);
  const { ACTIVE, INACTIVE } = SubscriptionMembershipState;
  // The order counts: the portraits are numbered by position, from 21 for Mika to 24 for Elin. A
  // friend put in between shifts the pictures of those who follow.
  return [
    {
      name: 'Mika Weidenlicht',
      status: FriendRelation.Approved,
      subscriptionState: ACTIVE,
      favourites: [904, 906, 912, 901, 921],
    },
    { name: 'Runa', status: FriendRelation.Approved, favourites: [910, 913] },
    { name: 'Tamo Uferhain', status: FriendRelation.Approved, subscriptionState: INACTIVE },
    {
      name: 'Elin Moosberg',
      status: FriendRelation.InvitedByFriend,
      nameReadOnly: true,
      favourites: [918, 931, 907],
    },
  ].map(({ name, status, subscriptionState, nameReadOnly = false, favourites }, index) => {
    // Runa has a single name, so her last name is undefined.
    const [firstname, lastname] = name.split(' ');
    const user = newCustomer({
      email: `${firstname.toLowerCase()}@lakmora.example`,
      firstname,
      lastname,
      nameReadOnly,
      profilePicture: { src: `/images/portraits/${21 + index}` },
    });
    // Without a subscription state this is undefined, as for Runa and Elin. An INACTIVE one, like
    // Tamo's, still makes an entry.
    const memberships = subscriptionState && { [membership.id]: { subscriptionState } };
    return { status, friend: { user, password, memberships, favourites } };
  });
}

/**
 * Cards run out at the end of a month. On a 10 March, card 502 is valid until 31 August, five
 * months on, while card 503 ran out on 31 January.
 */
const endOfMonth = (day: DateTime<true>) => day.endOf('month').toISODate();

/** A regular who has used everything that an account offers. */
function demoMember(): Account {
  // All relative dates below start from this one midnight, so they can't fall on different sides
  // of a day's end while the record is built.
  const today = DateTime.now().startOf('day');
  // What the three cards have in common. It is spread first in each of them, so that card 503 can
  // replace the state with INACTIVE. The const assertion keeps the state a literal instead of a
  // plain string.
  const card = { paymentProcessingType: PaymentProcessingType.StripeCC, paymentInfoState: 'ACTIVE' } as const;
  return {
    user: newCustomer({
      email: demoLogin.email,
      firstname: 'Ilva',
      lastname: 'Amselgrund',
      salutation: Salutation.MS,
      profilePicture: { src: '/images/portraits/9' },
      phone: '+43 2167 555 0142',
      address: { address1: 'Muschelkai 7', zipCode: '7140', city: 'Marenau' },
    }),
    // The two who sing Tosca in event 901.
    artists: ['Cosima Federmohn', 'Selma Zimtblüh'],
    ratings: [
      {
        id: 91_790,
        eventId: 917,
        rating: 5,
        comment:
          'Viola hat mich zum Lachen gebracht und Malvolio zum Nachdenken. Die gelben Strümpfe habe ich mir gleich danach gekauft.',
        locale: 'de',
        ratingDate: today.minus({ days: 2 }).toISO(),
      },
    ],
    // All of these are among the special cases of the season.
    favourites: [917, 904, 901],
    alerts: [
      {
        eventId: 902,
        alertType: PerformanceAlertType.SeatAvailable,
        performanceIds: [90202],
        anyPerformance: false,
        promotionTagLabel: '',
      },
    ],
    contacts: [
      {
        id: 301,
        firstname: 'Jorinde',
        lastname: 'Amselgrund',
        email: 'jorinde@inselpost.example',
        phone: '+43 2167 555 0143',
        remark: 'Feiert Geburtstag',
      },
      // Can't be deleted before the evening for which she has a ticket.
      {
        id: 302,
        firstname: 'Mika',
        lastname: 'Weidenlicht',
        email: 'mika@lakmora.example',
        phone: '+43 2167 555 0188',
      },
    ],
    cards: [
      {
        ...card,
        id: 501,
        paymentType: 'V',
        pseudocardpan: 'sandbox-501-4242',
        truncatedcardpan: '●●●● ●●●● ●●●● 4242',
        expirationDate: endOfMonth(today.plus({ years: 2 })),
        preferred: true,
      },
      {
        ...card,
        id: 502,
        paymentType: 'M',
        pseudocardpan: 'sandbox-502-4444',
        truncatedcardpan: '●●●● ●●●● ●●●● 4444',
        expirationDate: endOfMonth(today.plus({ months: 5 })),
      },
      {
        ...card,
        id: 503,
        paymentType: 'V',
        pseudocardpan: 'sandbox-503-1881',
        truncatedcardpan: '●●●● ●●●● ●●●● 1881',
        expirationDate: endOfMonth(today.minus({ months: 2 })),
        paymentInfoState: 'INACTIVE',
      },
    ],
    credits: [
      {
        id: 401,
        label: { de: 'Geburtstagsgutschein', en: 'Birthday voucher' },
        credits: 75,
        spentCredits: 20,
        currency: CURRENCY,
      },
      {
        id: 402,
        label: { de: 'Einladungsbonus von <b>Mika</b>', en: 'Referral bonus from <b>Mika</b>' },
        credits: 10,
        spentCredits: 0,
        currency: CURRENCY,
        minimumPayment: 60,
      },
      {
        id: 403,
        label: { de: 'Entschuldigung für den Stromausfall', en: 'Sorry about the power cut' },
        credits: 7.5,
        spentCredits: 0,
        currency: CURRENCY,
        expirationDate: today.plus({ weeks: 6 }).toISO(),
      },
    ],
    memberships: {
      [membership.id]: {
        subscriptionState: SubscriptionMembershipState.ACTIVE,
        validUntil: today.plus({ months: 9 }).endOf('month').toISO(),
      },
      // Without it she is no friend of the houses any more.
      [supportingMembership.id]: {
        subscriptionState: SubscriptionMembershipState.INACTIVE,
        validUntil: today.minus({ days: 12 }).toISO(),
        renewable: true,
        renewableTo: today.plus({ months: 2 }).endOf('month').toISO(),
      },
    },
    contributions: [
      {
        orderId: 7001,
        amount: 25,
        currency: CURRENCY,
        contributionOption: toContributionOption(youngOpera, 'de'),
      },
    ],
  };
}
