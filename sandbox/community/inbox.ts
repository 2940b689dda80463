import { DateTime } from 'luxon';
import type { Message } from '../../src/app/core/records/index.ts';
import type { Account } from '../account/accounts.ts';
import type { Language } from '../season/language.ts';
import { inLanguage } from '../season/language.ts';
import type { Letter } from '../season/letters.ts';
import { afterwards, latestLetters, ticketsFor } from '../season/letters.ts';

/** A letter that has reached a customer. */
export type DeliveredLetter = Letter & Pick<Message, 'id' | 'clicked' | 'archived'> & { sentAt: DateTime };

export function deliver(
  account: Account,
  letter: Letter,
  sentAt: DateTime = DateTime.now(),
  clicked = false,
): void {
  const letters = (account.letters ??= []);
  const id = account.user.id * 1000 + letters.length + 1;
  letters.push({ ...letter, id, sentAt, clicked, archived: false });
}

/** The demo member has heard of each of her orders so far. Those letters are read. */
export function writeInAdvance(account: Account): void {
  const now = DateTime.now();
  for (const { date } of account.otherBookings ?? []) {
    const bookedAt = DateTime.min(date.start, now).minus({ days: 10 + (date.production.id % 50) });
    deliver(account, ticketsFor(date), bookedAt, true);
    const nextMorning = date.start.plus({ days: 1 }).set({ hour: 10 });
    if (nextMorning < now) deliver(account, afterwards(date), nextMorning, true);
  }
  for (const { hoursAgo, isRead, ...letter } of latestLetters) {
    deliver(account, letter, now.minus({ hours: hoursAgo }), isRead);
  }
}

export function toMessage(letter: DeliveredLetter, language: Language): Message {
  const { id, clicked, archived, sentAt, subject, introText, bodyText, imagePath, embeddedEvents } = letter;
  return {
    id,
    subject: inLanguage(subject, language),
    introText: inLanguage(introText, language),
    bodyText: bodyText && inLanguage(bodyText, language),
    imagePath,
    // In UTC, without saying so.
    dateSent: sentAt.toUTC().toISO({ includeOffset: false }) ?? '',
    clicked,
    archived,
    buttons: (letter.buttons ?? []).map(({ label, color, buttonStyle, action, parameter }) => ({
      label: inLanguage(label, language),
      color,
      buttonStyle,
      messageAction: { messageActionType: action, stringParameter: parameter },
    })),
    embeddedEvents,
  };
}
