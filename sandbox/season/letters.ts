/*
 * Writes the messages for the inbox with every text in both languages, so the language is still
 * open when a letter leaves here. Some letters are fixed, while others are built from an event's
 * name or a show date. Letters build on one another by spreading, so the order of the fields
 * matters: what stands after the spread wins. The list of latest letters isn't sorted by age, and
 * whoever shows it has to order it by hoursAgo if that matters.
 */
import { EMessageActionType } from '../../src/app/core/records/community.ts';
import { MessageType, PerformanceComponents } from '../../src/app/core/records/enums.ts';
import type { EmbeddedEvent, MessageButton } from '../../src/app/core/records/index.ts';
import { illustration } from '../images/illustrations.ts';
import type { Localized } from './language.ts';
import type { Production, ShowDate } from './production.ts';
import { poster } from './records/pictures.ts';

/** What the app's inbox calls a message, in both languages. */
export interface Letter {
  type: MessageType;
  subject: Localized;
  /**
   * May hold inline markup, as for the titles set in italics.
   */
  introText: Localized;
  /**
   * Holds whole paragraphs and lists as HTML, with links into the app where needed.
   */
  bodyText?: Localized;
  imagePath?: string;
  buttons?: LetterButton[];
  /**
   * An entry names an event or, with performanceId, one performance of it: 901 comes with '90104',
   * while 904 stands alone.
   */
  embeddedEvents?: EmbeddedEvent[];
}

/**
 * Color and style are taken over as they are, but not the label, which needs both languages here.
 * Either may be left out: the button that redeems a code sets neither.
 */
interface LetterButton extends Pick<MessageButton, 'color' | 'buttonStyle'> {
  label: Localized;
  action: EMessageActionType;
  /**
   * What it means depends on the action: a path in the app for Deeplink, a full address for
   * Extlink, the code itself for Promocode. Close needs none.
   */
  parameter?: string;
}

/**
 * For a letter's main button, which leads to a page in the app. The path is passed on as it
 * stands. A button with another look or action is written out in full.
 */
const toPage = (label: Localized, parameter: string): LetterButton => ({
  label,
  color: 'PRIMARY',
  buttonStyle: 'SOLID',
  action: EMessageActionType.Deeplink,
  parameter,
});

/**
 * One object that thanks and ticketsFor share, so it must not be altered for a single letter.
 */
const myTickets = toPage({ de: 'Zu meinen Tickets', en: 'My tickets' }, 'app/my-events');

/** An event's picture without words. */
const pictureOf = (production: Production) => poster(production, 'de', 'plain').src;

/**
 * Also the base of an older letter in latestLetters, which replaces the subject and the intro but
 * keeps the button. A change to the button therefore shows in both.
 */
export const welcome: Letter = {
  type: MessageType.Service,
  subject: { de: 'Willkommen bei Lakmora!', en: 'Welcome to Lakmora!' },
  introText: {
    de: 'Schön, dass du da bist. Hier erfährst du alles zu deinen Tickets.',
    en: 'Good to have you here. This is where you hear about your tickets.',
  },
  buttons: [toPage({ de: 'Events entdecken', en: 'Discover events' }, 'app/home')],
};

/** The letter that comes with each order. A donation or a voucher has no event's name. */
export const thanks = (eventName?: string): Letter => ({
  type: MessageType.Service,
  subject: eventName
    ? { de: `Deine Tickets: ${eventName}`, en: `Your tickets: ${eventName}` }
    : { de: 'Danke für deinen Einkauf', en: 'Thank you for your purchase' },
  introText: {
    de: 'Deine Zahlung ist bei uns angekommen. Viel Freude!',
    en: 'We have received your payment. Enjoy!',
  },
  buttons: eventName ? [myTickets] : undefined,
});

/**
 * Only the type survives from thanks(), as subject, intro and buttons are set again after the
 * spread. If the production hides its dates, the intro names just the venue; otherwise, or if it
 * has no `hidden` list at all, the day is added as each language writes it, such as "3. Juli" and
 * "3 July". Luxon's setLocale returns a new DateTime, so `start` itself keeps its locale.
 */
export const ticketsFor = ({ production, start }: ShowDate): Letter => ({
  ...thanks(),
  subject: {
    de: `Deine Tickets: ${inGerman(production)}`,
    en: `Your tickets: ${inEnglish(production)}`,
  },
  introText: production.hidden?.includes(PerformanceComponents.DATES_CONTAINER)
    ? { de: `Bis bald: ${production.venue.name}.`, en: `See you soon: ${production.venue.name}.` }
    : {
        de: `Wir sehen uns am ${start.setLocale('de').toFormat('d. MMMM')}: ${production.venue.name}.`,
        en: `See you on ${start.setLocale('en').toFormat('d MMMM')}: ${production.venue.name}.`,
      },
  imagePath: pictureOf(production),
  buttons: [myTickets],
});

/**
 * The rating page is found by the production's id, not by the date, so two visits to the same
 * production lead to the same page. The second button is written out because toPage can only make
 * a Deeplink.
 */
export const afterwards = ({ production }: ShowDate): Letter => ({
  type: MessageType.Service,
  subject: { de: `Wie war „${inGerman(production)}“?`, en: `How was “${inEnglish(production)}”?` },
  introText: {
    de: 'Erzähl anderen von deinem Abend. Zwei Sätze genügen.',
    en: 'Tell others about your evening. Two sentences will do.',
  },
  imagePath: pictureOf(production),
  buttons: [
    toPage({ de: 'Jetzt bewerten', en: 'Write a review' }, `/performances/${production.id}/rating`),
    { label: { de: 'Später', en: 'Later' }, buttonStyle: 'CLEAR', action: EMessageActionType.Close },
  ],
});

/**
 * A title is either one text for both languages or a pair. As constants, this function and the
 * next exist only once the module has run this far. That is enough for ticketsFor and afterwards,
 * which use them when called, but a letter built with them further up while the module loads would
 * throw a ReferenceError.
 */
const inGerman = ({ work: { title } }: Production) => (typeof title === 'string' ? title : title.de);
/**
 * A plain 'Tosca' comes back unchanged from both functions; the pair 'Schwanensee' and 'Swan Lake'
 * gives 'Swan Lake' here.
 */
const inEnglish = ({ work: { title } }: Production) => (typeof title === 'string' ? title : title.en);

/** What else the demo member has been told lately. */
export const latestLetters: (Letter & { hoursAgo: number; isRead?: boolean })[] = [
  {
    hoursAgo: 0,
    type: MessageType.Service,
    subject: { de: 'Du hast gewonnen!', en: 'You have won!' },
    introText: {
      de: 'Zwei Plätze für <i>Cyrano de Bergerac</i> warten auf dich. Bezahl sie in den nächsten zwei Stunden.',
      en: 'Two seats for <i>Cyrano de Bergerac</i> are waiting for you. Pay for them within two hours.',
    },
    imagePath: illustration('spotlight', 'coral', 'half'),
    buttons: [toPage({ de: 'Zu meinen Lotterien', en: 'My lotteries' }, 'app/home/lottery')],
  },
  {
    hoursAgo: 2,
    type: MessageType.Operational,
    subject: { de: 'Die Uferstraße ist heute gesperrt', en: 'The lakeside road is closed today' },
    introText: {
      de: 'Wegen des <b>Lampionfests</b> fährt die Straßenbahn eine Umleitung.',
      en: 'Because of the <b>lantern festival</b>, trams take another way.',
    },
    bodyText: {
      de: '<p>Plane bitte eine Viertelstunde mehr ein. Mit deinem Ticket fährst du wie immer gratis.</p><ul><li>Linie 2 hält am Muschelkai</li><li>Linie 5 fährt ab 17 Uhr alle zehn Minuten</li></ul><p>Fragen? <a href="/app/home/faq">Hier sind die Antworten.</a></p>',
      en: '<p>Please allow another quarter of an hour. As always, your ticket covers the ride.</p><ul><li>Line 2 stops at Muschelkai</li><li>Line 5 runs every ten minutes from 5 pm</li></ul><p>Questions? <a href="/app/home/faq">Here are the answers.</a></p>',
    },
    imagePath: illustration('lanterns', 'night', 'half'),
    buttons: [
      {
        label: { de: 'Zum Fahrplan', en: 'Timetable' },
        color: 'PRIMARY',
        buttonStyle: 'OUTLINE',
        action: EMessageActionType.Extlink,
        parameter: 'https://www.lakmora.example/timetable',
      },
    ],
  },
  {
    hoursAgo: 27,
    type: MessageType.Support,
    subject: { de: 'Deine Frage an uns', en: 'Your question to us' },
    introText: {
      de: 'Ja, du kannst dein Ticket noch an eine Freundin weitergeben.',
      en: 'Yes, you can still pass your ticket on to a friend.',
    },
    bodyText: {
      de: '<p>Liebe Ilva,</p><p>teile es einfach in der App, bevor der Einlass beginnt. Das kostet nichts.</p><p>Herzlich<br>Noam vom Kundendienst</p>',
      en: '<p>Dear Ilva,</p><p>simply share it in the app before the doors open. There is no fee.</p><p>Yours<br>Noam, customer service</p>',
    },
  },
  {
    hoursAgo: 50,
    isRead: true,
    ...welcome,
    subject: { de: 'Neu: deine Nachrichten', en: 'New: your messages' },
    introText: {
      de: 'Ab jetzt findest du hier alles, was wir dir schreiben.',
      en: 'From now on you will find here all that we write to you.',
    },
  },
  {
    hoursAgo: 5,
    type: MessageType.Marketing,
    subject: { de: 'Drei Abende für dich', en: 'Three evenings for you' },
    introText: {
      de: 'Weil du <i>Tosca</i> magst: große Stimmen und noch größere Gefühle.',
      en: 'Because you like <i>Tosca</i>: great voices, and even greater feelings.',
    },
    imagePath: illustration('curtain', 'wine', 'half'),
    buttons: [
      toPage({ de: 'Alle Opern', en: 'All operas' }, '/events/161'),
      {
        label: { de: 'Code einlösen', en: 'Redeem the code' },
        action: EMessageActionType.Promocode,
        parameter: 'ARIE',
      },
    ],
    embeddedEvents: [{ eventId: 901, performanceId: '90104' }, { eventId: 904 }, { eventId: 910 }],
  },
  {
    hoursAgo: 24 * 8,
    isRead: true,
    type: MessageType.Marketing,
    subject: { de: 'Die Saison in einem Film', en: 'The season in a film' },
    introText: {
      de: 'Anderthalb Minuten, neun Häuser, ein See.',
      en: 'A minute and a half, nine houses, one lake.',
    },
    imagePath: illustration('lake', 'petrol', 'half'),
    buttons: [
      {
        label: { de: 'Film ansehen', en: 'Watch the film' },
        color: 'DARK',
        buttonStyle: 'SOLID',
        action: EMessageActionType.Extlink,
        parameter: 'https://www.lakmora.example/film',
      },
    ],
  },
  {
    hoursAgo: 24 * 15,
    isRead: true,
    type: MessageType.Marketing,
    subject: { de: 'Ballett am Wasser', en: 'Ballet by the water' },
    introText: {
      de: 'Der Sommer beginnt mit <i>Schwanensee</i>.',
      en: 'Summer begins with <i>Swan Lake</i>.',
    },
    imagePath: illustration('ripples', 'night', 'half'),
    embeddedEvents: [{ eventId: 1083 }],
  },
];
