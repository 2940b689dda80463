/*
 * Holds the questions and answers of the help section as fixed data, one list for each language.
 * There is no logic here: whoever needs the list picks it by language and gets question and answer
 * pairs. The questions are plain text, while the answers are HTML and bring their own paragraphs,
 * lists and links. Several answers repeat promises that the terms and the privacy policy also
 * make, such as the refund within 14 days, the membership of one year and the seven years for
 * invoices, so a change to one of these has to be made in every place and in both languages.
 */
import type { Faq } from '../../../src/app/core/records/index.ts';
import type { Language } from '../../season/language.ts';

/**
 * The Record type demands a list for every Language, so a new language does not compile until it
 * has one. It does not compare the lists: both hold the same ten questions in the same order, and
 * that has to be kept by hand. Strings are in single quotes, so an apostrophe in the text is the
 * curly one; a straight one would end the string unless escaped. Prices are plain text and follow
 * no price list. They have to fit together: €15 at 90% off stands for a regular price of €150, and
 * €13 for one of €130.
 */
export const questions: Record<Language, Faq[]> = {
  de: [
    {
      question: 'Wie komme ich an meine Tickets?',
      answer:
        '<p>Nach der Buchung liegen sie in der App unter „My Events“, auch ohne Netz. Am Einlass zeigst du einfach den Code auf dem Bildschirm. Ausdrucken musst du nichts.</p>',
    },
    {
      question: 'Was bringt mir die Lakmora-Mitgliedschaft?',
      answer:
        '<p>Ein Jahr lang Oper, Ballett und Konzerte für 15 €, Theater und alles andere für 13 €: bis zu 90 % unter dem regulären Preis. Der ermäßigte Preis steht schon im Saalplan. Ob deine Mitgliedschaft läuft, siehst du im Profil.</p>',
    },
    {
      question: 'Kann ich ohne Mitgliedschaft buchen?',
      answer: '<p>Ja, zum regulären Preis. Ein Konto genügt.</p>',
    },
    {
      question: 'Kann ich Tickets zurückgeben?',
      answer:
        '<p>Ein Recht auf Rückgabe gibt es bei Veranstaltungen mit festem Termin nicht. Du kannst ein Ticket aber bis zum Einlass an Freunde weitergeben.</p>',
    },
    {
      question: 'Was passiert, wenn eine Vorstellung ausfällt?',
      answer:
        '<p>Wir melden uns sofort per E-Mail und, wenn du es erlaubst, per Push. Du bekommst den vollen Preis innerhalb von 14 Tagen auf demselben Weg zurück, auf dem du bezahlt hast. Wird verlegt, gilt dein Ticket für den neuen Termin oder du gibst es zurück.</p>',
    },
    {
      question: 'Wie kann ich bezahlen?',
      answer:
        '<ul><li>Kreditkarte</li><li>PayPal</li><li>Sofortüberweisung</li><li>Bluecode</li><li>Gutscheine und Guthaben</li></ul><p>Gespeicherte Karten verwaltest du im Profil.</p>',
    },
    {
      question: 'Ich habe mein Passwort vergessen. Was jetzt?',
      answer:
        '<p>Gib beim Anmelden deine E-Mail-Adresse ein und tippe im nächsten Schritt unter dem Passwort auf den Link zum Zurücksetzen. Die E-Mail kommt meist in einer Minute; sieh sonst im Spam-Ordner nach.</p>',
    },
    {
      question: 'Gibt es Plätze für Rollstühle?',
      answer:
        '<p>Ja, in jedem Haus. Im Saalplan tragen sie ein eigenes Zeichen, und der Platz für deine Begleitung liegt daneben. Wenn du Fragen zum Weg ins Haus hast, <a href="mailto:support@lakmora.example">schreib uns</a>.</p>',
    },
    {
      question: 'Ich komme zu spät. Lasst ihr mich noch hinein?',
      answer:
        '<p>In der nächsten passenden Pause, so wie es das Haus erlaubt. Bei kurzen Stücken ohne Pause kann der Einlass leider entfallen.</p>',
    },
    {
      question: 'Wie lösche ich mein Konto?',
      answer:
        '<p>Im Profil unter „Datenschutz“. Offene Tickets und Guthaben verfallen dabei. Rechnungen müssen wir sieben Jahre lang aufbewahren, alles andere löschen wir sofort.</p>',
    },
  ],
  en: [
    {
      question: 'Where do I find my tickets?',
      answer:
        '<p>After booking they are in the app under “My Events”, even when you are offline. At the door, just show the code on your screen. There is nothing to print.</p>',
    },
    {
      question: 'What do I get with a Lakmora membership?',
      answer:
        '<p>For one year, opera, ballet and concerts for €15, theatre and everything else for €13: up to 90% off the regular price. The seat plan already shows the reduced price. Your profile tells you whether your membership is active.</p>',
    },
    {
      question: 'Can I book without a membership?',
      answer: '<p>Yes, at the regular price. All you need is an account.</p>',
    },
    {
      question: 'Can I return tickets?',
      answer:
        '<p>There is no right of return for events with a fixed date. You can pass a ticket on to friends until the doors open, though.</p>',
    },
    {
      question: 'What happens when a performance is cancelled?',
      answer:
        '<p>We let you know at once by e-mail and, if you allow it, by push message. You get the full price back within 14 days, the same way you paid. If the date moves, your ticket is valid for the new one, or you can return it.</p>',
    },
    {
      question: 'How can I pay?',
      answer:
        '<ul><li>Credit card</li><li>PayPal</li><li>Sofortüberweisung (bank transfer)</li><li>Bluecode</li><li>Vouchers and credits</li></ul><p>You manage stored cards in your profile.</p>',
    },
    {
      question: 'I have forgotten my password. What now?',
      answer:
        '<p>Enter your e-mail address to log in, then tap the reset link below the password. The e-mail usually arrives within a minute; if it doesn’t, look in your spam folder.</p>',
    },
    {
      question: 'Are there places for wheelchairs?',
      answer:
        '<p>Yes, in every house. They have a sign of their own in the seat plan, with your companion’s seat next to them. If you have questions about the way in, <a href="mailto:support@lakmora.example">write to us</a>.</p>',
    },
    {
      question: 'I am late. Will you still let me in?',
      answer:
        '<p>At the next suitable break, as the house allows. For short pieces without an interval there may be no late admission.</p>',
    },
    {
      question: 'How do I delete my account?',
      answer:
        '<p>In your profile, under “Privacy”. Open tickets and credits expire with it. We have to keep invoices for seven years; everything else is deleted at once.</p>',
    },
  ],
};
