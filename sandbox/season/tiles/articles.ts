/* What the info pages tell, as HTML. */

export const hourBeforeCurtain = {
  de: `
    <p>Um halb sieben ist der Saal noch leer, aber das Haus ist längst wach. Links hinter dem Portal knipst Runa
    Eschenlaub eine kleine blaue Lampe an und schlägt ihr Buch auf. Darin steht der ganze Abend: 214 Zeichen für Licht,
    Ton und Bühne, jedes mit Bleistift.</p>
    <h3>Noch dreißig Minuten</h3>
    <p>Der erste Ruf geht in die Garderoben. In der Maske sitzt die letzte Perücke, im Graben sucht eine Oboe ihr A, und
    die Requisite zählt zum dritten Mal die Briefe, die im zweiten Akt verbrannt werden.</p>
    <p><i>„Wenn niemand merkt, dass es mich gibt, war es ein guter Abend“</i>, sagt sie.</p>
    <h3>Noch fünf</h3>
    <p>Draußen klingelt es zum dritten Mal. Durch ein Loch im Vorhang, kaum größer als eine Münze, sieht sie die letzten
    Gäste ihre Reihe suchen. Dann wird es dunkel, und tausend Menschen hören zugleich auf zu reden.</p>
    <p>Sie wartet noch einen Atemzug. <b>„Vorhang, bitte.“</b></p>`,
  en: `
    <p>At half past six the hall is still empty, but the house has long been awake. In the left wing, Runa Eschenlaub
    switches on a small blue lamp and opens her book. It holds the whole evening: 214 cues for light, sound and stage,
    every one in pencil.</p>
    <h3>Thirty minutes to go</h3>
    <p>The first call goes out to the dressing rooms. The last wig is pinned, an oboe in the pit is looking for its A,
    and the props master counts, for the third time, the letters to be burnt in act two.</p>
    <p><i>“If nobody notices that I exist, it was a good evening,”</i> she says.</p>
    <h3>Five to go</h3>
    <p>Outside, the third bell rings. Through a hole in the curtain, hardly larger than a coin, she watches the last
    guests find their row. Then the lights go down, and a thousand people stop talking at once.</p>
    <p>She waits for one more breath. <b>“Curtain, please.”</b></p>`,
};

/**
 * Tile 145 in home.ts shows this text. It starts without a heading because the tile brings the
 * title and the subtitle itself. Both languages carry the same four points in the same order, so a
 * point added to one needs its twin in the other. The strings are template literals: their line
 * breaks and indentation are part of the value, which does no harm in HTML because a run of white
 * space is shown as one space. A backtick in the text would end the string early.
 */
export const firstVisit = {
  de: `
    <p>Du musst nichts wissen und nichts gelesen haben. Ein paar Dinge machen den Abend trotzdem leichter:</p>
    <ul>
      <li><b>Kleidung:</b> Was dir gefällt. Abendkleid und Turnschuhe sitzen oft nebeneinander.</li>
      <li><b>Ankommen:</b> Eine halbe Stunde vorher reicht für die Garderobe und ein Glas im Foyer.</li>
      <li><b>Tickets:</b> Zeig sie am Einlass einfach in der App.</li>
      <li><b>Klatschen:</b> Im Konzert nach dem letzten Satz, in der Oper, wann immer es dich packt.</li>
    </ul>
    <p>Und wenn du zu spät kommst? Dann bringt dich jemand in einer leisen Minute zu deinem Platz.</p>`,
  en: `
    <p>You don’t need to know anything or to have read anything. Still, a few things make the evening easier:</p>
    <ul>
      <li><b>Clothes:</b> Whatever you like. Evening gowns and trainers often sit side by side.</li>
      <li><b>Arriving:</b> Half an hour is enough for the cloakroom and a glass in the foyer.</li>
      <li><b>Tickets:</b> Simply show them in the app at the door.</li>
      <li><b>Clapping:</b> At a concert after the last movement, at the opera whenever it moves you.</li>
    </ul>
    <p>And if you are late? Then someone will take you to your seat in a quiet moment.</p>`,
};

/**
 * Tile 1310 in lottery.ts shows this text. The steps are an ordered list, so their numbers come
 * from the position of the items, and moving an item renumbers it. No hour is given for the draw;
 * the reader is sent to the app for it, which lets one text serve every date. The last step speaks
 * of a few hours for paying, while lotteryRules names two. Both are plain words that no code fills
 * in, so a change of that period has to be made in both articles and both languages.
 */
export const lotteryExplained = {
  de: `
    <p>Auch wenn alles ausverkauft ist, bleiben am Tag vor der Vorstellung meist ein paar Plätze übrig. Die verlosen
    wir: stark ermäßigt, nur hier in der App.</p>
    <ol>
      <li><b>Mitmachen.</b> Wähle einen Termin und deine Tickets. Das kostet nichts.</li>
      <li><b>Warten.</b> Wann wir losen, zeigt dir die App, sobald du dabei bist. Früher da sein hilft nicht, Daumen drücken schon.</li>
      <li><b>Bezahlen.</b> Wenn du gewinnst, sagen wir dir gleich Bescheid. Die Plätze halten wir ein paar Stunden frei.</li>
    </ol>
    <p>Kein Glück gehabt? Beim nächsten Termin fängt alles wieder von vorn an.</p>`,
  en: `
    <p>Even when everything is sold out, a few seats are usually left on the day before the show. We raffle them: heavily
    discounted, and only here in the app.</p>
    <ol>
      <li><b>Enter.</b> Choose a date and your tickets. It costs nothing.</li>
      <li><b>Wait.</b> Once you are in, the app shows when we draw. Being early doesn’t help, crossing your fingers does.</li>
      <li><b>Pay.</b> If you win, we tell you at once, and keep your seats for a few hours.</li>
    </ol>
    <p>No luck? With the next date, everything starts anew.</p>`,
};

/**
 * Tile 1308 in lottery.ts shows this text. It states the conditions that lotteryExplained only
 * touches on: one entry for each date, leaving possible until the draw, and seats held for two
 * hours. By these words, someone who wins at 14:00 and hasn't paid by 16:00 loses the seats to the
 * box office, unless automatic payment is on. The sections have their own headings because the
 * tile supplies a title for the whole page only. Nothing here enforces the rules, so the text must
 * follow whatever the lottery really does.
 */
export const lotteryRules = {
  de: `
    <p>Wer ein Konto bei Lakmora hat, darf mitmachen. Pro Termin zählt eine Teilnahme.</p>
    <h3>Die Ziehung</h3>
    <p>Bis zur Ziehung kannst du die Lotterie verlassen, danach nicht mehr. Gezogen wird unter den Augen der Inspizientin;
    sie ist unbestechlich, auch mit Pralinen.</p>
    <h3>Der Gewinn</h3>
    <p>Wer gewinnt, bekommt zwei Stunden lang Plätze nebeneinander freigehalten. Wird bis dahin nicht bezahlt, gehen sie an
    die Abendkasse. Mit der automatischen Zahlung kann das nicht passieren.</p>
    <h3>Barrierefreiheit</h3>
    <p>Sag uns, was ihr braucht. Wir suchen die Plätze danach aus.</p>`,
  en: `
    <p>Everyone with an account at Lakmora may take part. One entry counts for each date.</p>
    <h3>The draw</h3>
    <p>You can leave the lottery until the draw, but not after it. We draw under the eyes of the stage manager, who can’t be
    bribed, not even with chocolates.</p>
    <h3>The prize</h3>
    <p>Winners have seats next to each other kept for two hours. If they aren’t paid by then, they go to the box office.
    With automatic payment that can’t happen.</p>
    <h3>Accessibility</h3>
    <p>Tell us what you need. We choose the seats accordingly.</p>`,
};
