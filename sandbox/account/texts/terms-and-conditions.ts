/*
 * Holds the terms and conditions as one finished piece of HTML for each language. As with the
 * privacy policy, nothing is filled in: the caller picks a language and gets the complete text.
 * The ten sections carry numbers that are typed into the headings, so a new section in the middle
 * means renumbering those after it, in both languages. The periods and shares are words for the
 * reader and steer no code: changing the 15 minutes for held seats here changes what is promised,
 * not how long a seat is held.
 */
import type { Html } from '../../../src/app/core/records/index.ts';
import type { Language } from '../../season/language.ts';

/**
 * Both entries have to say the same, section by section; the type checks only that each Language
 * has a text. Some rules are easier to keep straight with numbers. A companion who pays a fifth
 * less pays €40 for a seat of €50. If a performance moves to the 10th, the ticket can go back
 * until the 9th. The 14 days occur twice with different meanings: in section 5 for withdrawing
 * from unused vouchers and memberships, in section 6 for the refund after a cancellation. The
 * answers to common questions repeat that refund, so the two have to agree.
 */
export const termsAndConditions: Record<Language, Html> = {
  de: `
<h1>Allgemeine Geschäftsbedingungen</h1>
<p>Lakmora Tickets GmbH, Muschelkai 3, 7140 Marenau<br>Gültig seit 1. September 2024</p>

<h2>1. Worum es geht</h2>
<p>Über die App Lakmora verkaufen wir Tickets für Konzerte, Opern, Ballett und Theater sowie Mitgliedschaften und Gutscheine, im eigenen Namen und auf eigene Rechnung. Veranstalter ist immer das Haus, das bei der Vorstellung genannt ist.</p>

<h2>2. Dein Konto</h2>
<p>Für Buchungen brauchst du ein Konto mit einer E-Mail-Adresse, unter der wir dich erreichen. Behalte dein Passwort für dich und sag uns gleich Bescheid, wenn jemand anderes dein Konto benutzt. Wer jünger als 14 ist, bucht bitte mit den Eltern.</p>

<h2>3. Buchung</h2>
<p>Gewählte Plätze halten wir 15 Minuten lang für dich frei. Mit dem Tippen auf „Jetzt kaufen“ gibst du ein verbindliches Angebot ab. Der Vertrag kommt zustande, sobald die Tickets in deiner App liegen.</p>

<h2>4. Preise und Zahlung</h2>
<p>Alle Preise enthalten die Umsatzsteuer. Kommt eine Servicegebühr dazu, steht sie vor dem Bezahlen in der Übersicht. Ermäßigungen gelten nur mit Nachweis; bitte hab ihn am Einlass dabei.</p>

<h2>5. Kein Widerruf bei festem Termin</h2>
<p>Für Freizeitveranstaltungen an einem bestimmten Tag besteht nach dem Gesetz kein Widerrufsrecht. Gutscheine und Mitgliedschaften kannst du innerhalb von 14 Tagen ohne Angabe von Gründen widerrufen, solange du sie nicht benutzt hast. Eine E-Mail an <a href="mailto:support@lakmora.example">support@lakmora.example</a> genügt.</p>

<h2>6. Absage und Verlegung</h2>
<p>Fällt eine Vorstellung aus, erstatten wir den vollen Preis samt Gebühren innerhalb von 14 Tagen. Wird sie verlegt, gilt dein Ticket für den neuen Termin; passt er dir nicht, nehmen wir es bis zum Tag davor zurück. Änderungen der Besetzung sind kein Grund für eine Rückgabe.</p>

<h2>7. Weitergabe</h2>
<p>Du darfst Tickets verschenken oder zum bezahlten Preis weitergeben. Ein gewerblicher Weiterverkauf ist nicht erlaubt; solche Tickets können wir sperren.</p>

<h2>8. Mitgliedschaft</h2>
<p>Eine Mitgliedschaft gilt ein Jahr und endet von selbst. Sie ist persönlich; wer mit dir kommt, zahlt ein Fünftel weniger.</p>

<h2>9. Haftung</h2>
<p>Für Vorsatz und grobe Fahrlässigkeit sowie für Schäden an Leben, Körper und Gesundheit haften wir unbeschränkt. Bei leichter Fahrlässigkeit haften wir nur für wesentliche Pflichten und nur für den Schaden, mit dem zu rechnen war.</p>

<h2>10. Zum Schluss</h2>
<p>Es gilt österreichisches Recht; zwingende Rechte des Landes, in dem du lebst, bleiben dir erhalten. Ändern wir diese Bedingungen, sagen wir dir das mindestens 30 Tage vorher.</p>`,
  en: `
<h1>Terms and conditions</h1>
<p>Lakmora Tickets GmbH, Muschelkai 3, 7140 Marenau<br>Valid from 1 September 2024</p>

<h2>1. What this is about</h2>
<p>Through the Lakmora app we sell tickets for concerts, opera, ballet and theatre, as well as memberships and vouchers, in our own name and on our own account. The organiser is always the house named with the performance.</p>

<h2>2. Your account</h2>
<p>To book, you need an account with an e-mail address at which we can reach you. Keep your password to yourself, and tell us at once if somebody else uses your account. If you are under 14, please book with your parents.</p>

<h2>3. Booking</h2>
<p>We hold the seats you choose for 15 minutes. By tapping “Purchase now” you make a binding offer. The contract is concluded as soon as the tickets are in your app.</p>

<h2>4. Prices and payment</h2>
<p>All prices include VAT. If there is a service fee, the summary shows it before you pay. Reductions require proof; please have it with you at the door.</p>

<h2>5. No withdrawal for fixed dates</h2>
<p>By law, there is no right of withdrawal for leisure events on a specific day. You can withdraw from vouchers and memberships within 14 days without giving a reason, as long as you have not used them. An e-mail to <a href="mailto:support@lakmora.example">support@lakmora.example</a> is enough.</p>

<h2>6. Cancellation and change of date</h2>
<p>If a performance is cancelled, we refund the full price including fees within 14 days. If the date moves, your ticket is valid for the new one; if that does not suit you, we take it back until the day before. A change of cast is no reason for a return.</p>

<h2>7. Passing tickets on</h2>
<p>You may give tickets away or pass them on at the price you paid. Commercial resale is not allowed, and we can block such tickets.</p>

<h2>8. Membership</h2>
<p>A membership lasts one year and ends by itself. It is personal; whoever comes with you pays a fifth less.</p>

<h2>9. Liability</h2>
<p>We are fully liable for intent and gross negligence and for harm to life, body and health. In cases of slight negligence we are liable only for essential duties, and only for damage that could be expected.</p>

<h2>10. Finally</h2>
<p>Austrian law applies; you keep the mandatory rights of the country in which you live. If we change these terms, we tell you at least 30 days in advance.</p>`,
};
