/*
 * Holds the privacy policy as one finished piece of HTML for each language. Nothing is computed or
 * filled in: the caller picks a language and gets the whole text, from the main heading to the
 * last paragraph. Both versions have the same seven sections in the same order, so a change to one
 * belongs in the other too. The seven years for invoices also appear in the answers to common
 * questions, and the company's details and the day from which the text is valid also appear in the
 * terms.
 */
import type { Html } from '../../../src/app/core/records/index.ts';
import type { Language } from '../../season/language.ts';

/**
 * Every Language needs an entry here, or the object does not compile. The texts are template
 * literals, which keeps line breaks and lets straight quotes stand in the links as they are; a
 * backtick or a dollar sign before a brace would have to be escaped. Each text starts with a line
 * break, which HTML ignores before the heading. The sections name pages of the profile in quotes,
 * “Privacy” for instance, so these words have to follow the app's own labels in each language.
 */
export const privacyPolicy: Record<Language, Html> = {
  de: `
<h1>Datenschutzerklärung</h1>
<p>Gültig seit 1. September 2024</p>

<h2>Wer verantwortlich ist</h2>
<p>Lakmora Tickets GmbH, Muschelkai 3, 7140 Marenau. Für alle Fragen zu deinen Daten: <a href="mailto:privacy@lakmora.example">privacy@lakmora.example</a></p>

<h2>Was wir speichern, und wozu</h2>
<ul>
<li><strong>Konto:</strong> Name, E-Mail-Adresse, Passwort (verschlüsselt) und, wenn du magst, ein Bild. Damit erkennen wir dich wieder.</li>
<li><strong>Buchungen:</strong> Tickets, Plätze, Preise und Rechnungen. Damit erfüllen wir den Vertrag.</li>
<li><strong>Zahlung:</strong> Kartennummern gehen direkt an den Zahlungsdienst. Wir sehen nur die letzten vier Ziffern.</li>
<li><strong>Gerät:</strong> Modell, System und eine zufällige Kennung, damit Nachrichten auf deinem Handy ankommen.</li>
</ul>

<h2>Empfehlungen und Auswertung</h2>
<p>Nur wenn du zustimmst, werten wir aus, was du dir ansiehst, und schlagen dir Passendes vor. Du kannst das jederzeit im Profil unter „Datenschutz“ ändern.</p>

<h2>Newsletter und Nachrichten</h2>
<p>Welche Nachrichten du per E-Mail oder Push bekommst, entscheidest du im Profil unter „Benachrichtigungen“. Nur Wichtiges zu deinen Buchungen, etwa eine Absage, schicken wir immer.</p>

<h2>Wer deine Daten bekommt</h2>
<p>Das Haus, das du besuchst, erhält Namen und E-Mail-Adresse. Daneben arbeiten Dienste für Zahlung, Versand und Kundendienst in unserem Auftrag. Wir verkaufen keine Daten.</p>

<h2>Wie lange</h2>
<p>Dein Konto bleibt, bis du es löschst. Rechnungen müssen wir sieben Jahre lang aufbewahren.</p>

<h2>Deine Rechte</h2>
<p>Du kannst Auskunft, Berichtigung, Löschung und eine Kopie deiner Daten verlangen, der Verarbeitung widersprechen und dich bei der Datenschutzbehörde beschweren.</p>`,
  en: `
<h1>Privacy policy</h1>
<p>Valid from 1 September 2024</p>

<h2>Who is responsible</h2>
<p>Lakmora Tickets GmbH, Muschelkai 3, 7140 Marenau. For all questions about your data: <a href="mailto:privacy@lakmora.example">privacy@lakmora.example</a></p>

<h2>What we store, and why</h2>
<ul>
<li><strong>Account:</strong> name, e-mail address, password (encrypted) and, if you like, a picture. This is how we recognise you.</li>
<li><strong>Bookings:</strong> tickets, seats, prices and invoices. We need them to fulfil the contract.</li>
<li><strong>Payment:</strong> card numbers go straight to the payment service. We only see the last four digits.</li>
<li><strong>Device:</strong> model, system and a random identifier, so that messages reach your phone.</li>
</ul>

<h2>Recommendations and analysis</h2>
<p>Only if you agree do we analyse what you look at and suggest what might suit you. You can change this at any time in your profile, under “Privacy”.</p>

<h2>Newsletter and messages</h2>
<p>In your profile, under “Notification settings”, you decide which messages you get by e-mail or push. Only what matters for your bookings, such as a cancellation, is always sent.</p>

<h2>Who receives your data</h2>
<p>The house you visit receives your name and e-mail address. Services for payment, delivery and customer care also work on our behalf. We do not sell data.</p>

<h2>For how long</h2>
<p>Your account stays until you delete it. We have to keep invoices for seven years.</p>

<h2>Your rights</h2>
<p>You can ask for access, correction, deletion and a copy of your data, object to its processing, and complain to the data protection authority.</p>`,
};
