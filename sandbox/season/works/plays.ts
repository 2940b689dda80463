/*
 * Supplies the theatre pieces that can be put on, as one typed constant array without any logic of
 * its own. An entry joins what a listing shows (title, author, length, cast, a teaser in German
 * and English) with optional flags that say how widely a piece is played. Names that read the same
 * in both languages are plain strings, others are pairs of `de` and `en`. Most authors are written
 * out in place, while `chekhov` and `sophocles` come from `./authors.ts`, so that the two Chekhov
 * plays share one value and cannot drift apart.
 */
import { chekhov, sophocles } from './authors.ts';
import type { Work } from './work.ts';

/**
 * The `Work[]` type makes the compiler refuse an entry without title, author, minutes or one
 * language of `about`. The other fields may be missing, and readers must expect that: 'La Ronde'
 * has no `roles`, and a piece that isn't popular leaves the flag out instead of setting it to
 * false. One `roles` list can mix both forms of a name, as in 'Puck' beside Zettel/Bottom. Lengths
 * run from 85 minutes (Lysistrata) to 185 (Hamlet). `const` fixes only the binding: sorting or
 * changing the array in place would change it for every importer, so work on a copy.
 */
export const plays: Work[] = [
  {
    title: 'Faust',
    author: 'Johann Wolfgang von Goethe',
    minutes: 170,
    popular: true,
    roles: ['Faust', 'Mephisto', 'Gretchen', 'Marthe'],
    about: {
      de: 'Er hat alles studiert und nichts begriffen. Da klopft ein Pudel an.',
      en: 'He has studied everything and understood nothing. Then a poodle turns up.',
    },
  },
  {
    title: { de: 'Ein Sommernachtstraum', en: 'A Midsummer Night’s Dream' },
    author: 'William Shakespeare',
    minutes: 145,
    popular: true,
    family: true,
    roles: ['Titania', 'Oberon', 'Puck', { de: 'Zettel', en: 'Bottom' }],
    about: {
      de: 'Vier Verliebte, ein Wald und ein Zaubersaft im falschen Auge.',
      en: 'Four lovers, one forest and magic juice in the wrong eye.',
    },
  },
  {
    title: 'Hamlet',
    author: 'William Shakespeare',
    minutes: 185,
    popular: true,
    roles: ['Hamlet', 'Ophelia', 'Claudius', 'Horatio'],
    about: {
      de: 'Etwas ist faul, und alle wissen es. Nur einer spricht mit Geistern.',
      en: 'Something is rotten, and everybody knows. Only one of them talks to ghosts.',
    },
  },
  {
    title: { de: 'Was ihr wollt', en: 'Twelfth Night' },
    author: 'William Shakespeare',
    minutes: 140,
    roles: ['Viola', 'Olivia', 'Orsino', 'Malvolio'],
    about: {
      de: 'Ein Schiffbruch, ein Zwillingspaar und gelbe Strümpfe: Die Liebe trifft, nur selten die Richtigen.',
      en: 'A shipwreck, a pair of twins and yellow stockings: love strikes, though rarely the right people.',
    },
  },
  {
    title: { de: 'Viel Lärm um nichts', en: 'Much Ado About Nothing' },
    author: 'William Shakespeare',
    minutes: 135,
    roles: ['Beatrice', { de: 'Benedikt', en: 'Benedick' }, 'Hero', 'Claudio'],
    about: {
      de: 'Zwei, die nie heiraten wollten, hören zufällig mit, wie sehr sie geliebt werden.',
      en: 'Two people who would never marry happen to overhear how much they are loved.',
    },
  },
  {
    title: 'Macbeth',
    author: 'William Shakespeare',
    minutes: 125,
    roles: ['Macbeth', 'Lady Macbeth', 'Banquo'],
    about: {
      de: 'Drei Schwestern sagen ihm, was er werden will. Der Rest ist Schlaflosigkeit.',
      en: 'Three sisters tell him what he longs to be. The rest is sleeplessness.',
    },
  },
  {
    title: { de: 'Der eingebildete Kranke', en: 'The Imaginary Invalid' },
    author: 'Molière',
    minutes: 120,
    popular: true,
    roles: ['Argan', 'Toinette', 'Béline', 'Angélique'],
    about: {
      de: 'Ein Arzt in der Familie würde Geld sparen, also soll die Tochter einen heiraten.',
      en: 'A doctor in the family would save money, so the daughter had better marry one.',
    },
  },
  {
    title: { de: 'Der Geizige', en: 'The Miser' },
    author: 'Molière',
    minutes: 115,
    roles: ['Harpagon', 'Élise', 'Valère', 'Frosine'],
    about: {
      de: 'Zehntausend Taler liegen im Garten vergraben, und der Garten hat viele Besucher.',
      en: 'Ten thousand crowns lie buried in the garden, and the garden has many visitors.',
    },
  },
  {
    title: { de: 'Maria Stuart', en: 'Mary Stuart' },
    author: 'Friedrich Schiller',
    minutes: 160,
    roles: [{ de: 'Maria', en: 'Mary' }, { de: 'Elisabeth', en: 'Elizabeth' }, 'Leicester', 'Mortimer'],
    about: {
      de: 'Zwei Königinnen, ein Todesurteil und eine Begegnung, die es nie gab.',
      en: 'Two queens, one death warrant and a meeting that never took place.',
    },
  },
  {
    title: { de: 'Die Räuber', en: 'The Robbers' },
    author: 'Friedrich Schiller',
    minutes: 155,
    roles: ['Karl', 'Franz', 'Amalia', 'Spiegelberg'],
    about: {
      de: 'Zwei Brüder, ein gefälschter Brief und ein Wald voller Zorn.',
      en: 'Two brothers, a forged letter and a forest full of anger.',
    },
  },
  {
    title: { de: 'Nathan der Weise', en: 'Nathan the Wise' },
    author: 'Gotthold Ephraim Lessing',
    minutes: 150,
    roles: ['Nathan', 'Recha', 'Saladin', 'Daja'],
    about: {
      de: 'Drei Ringe, drei Söhne und eine Frage, auf die der Sultan keine Antwort erwartet.',
      en: 'Three rings, three sons and a question to which the sultan expects no answer.',
    },
  },
  {
    title: { de: 'Der zerbrochne Krug', en: 'The Broken Jug' },
    author: 'Heinrich von Kleist',
    minutes: 95,
    roles: ['Adam', 'Eve', 'Marthe Rull', 'Walter'],
    about: {
      de: 'Der Richter hat eine Beule am Kopf, keine Perücke und einen Fall zu verhandeln, den er kennt.',
      en: 'The judge has a bump on his head, no wig and a case to try that he knows all about.',
    },
  },
  {
    title: 'Woyzeck',
    author: 'Georg Büchner',
    minutes: 90,
    roles: ['Woyzeck', 'Marie', 'Andres', 'Margreth'],
    about: {
      de: 'Erbsen essen für die Wissenschaft, strammstehen für den Sold: ein Mensch wird gehetzt.',
      en: 'Eating peas for science, standing to attention for pay: a man is hunted.',
    },
  },
  {
    title: { de: 'Leonce und Lena', en: 'Leonce and Lena' },
    author: 'Georg Büchner',
    minutes: 95,
    roles: ['Leonce', 'Lena', 'Valerio'],
    about: {
      de: 'Ein Prinz flieht vor der Langeweile und seiner Braut und verliebt sich unterwegs in sie.',
      en: 'A prince runs away from boredom and his bride, and falls in love with her on the road.',
    },
  },
  {
    title: { de: 'Der Talisman', en: 'The Talisman' },
    author: 'Johann Nestroy',
    minutes: 130,
    roles: ['Titus', 'Salome', 'Flora', 'Plutzerkern'],
    about: {
      de: 'Rotes Haar schließt jede Tür, eine schwarze Perücke öffnet sie alle.',
      en: 'Red hair closes every door, a black wig opens them all.',
    },
  },
  {
    title: { de: 'Der Verschwender', en: 'The Spendthrift' },
    author: 'Ferdinand Raimund',
    minutes: 140,
    roles: ['Flottwell', 'Valentin', 'Rosa', 'Cheristane'],
    about: {
      de: 'Er hat alles verschenkt. Zwanzig Jahre später fragt nur noch der Tischler nach ihm.',
      en: 'He gave everything away. Twenty years on, only the carpenter still asks after him.',
    },
  },
  {
    title: { de: 'Nora oder Ein Puppenheim', en: 'A Doll’s House' },
    author: 'Henrik Ibsen',
    minutes: 120,
    roles: ['Nora', 'Helmer', 'Krogstad', 'Kristine Linde'],
    about: {
      de: 'Ein Wechsel, eine Unterschrift und eine Tür, die ins Schloss fällt.',
      en: 'A bond, a signature and a door that slams shut.',
    },
  },
  {
    title: 'Peer Gynt',
    author: 'Henrik Ibsen',
    minutes: 165,
    roles: ['Peer', 'Solveig', 'Aase', 'Anitra'],
    about: {
      de: 'Ein Lügner reist um die Welt, um sich selbst zu finden, und schält eine Zwiebel.',
      en: 'A liar travels the world to find himself and ends up peeling an onion.',
    },
  },
  {
    title: { de: 'Die Möwe', en: 'The Seagull' },
    author: chekhov,
    minutes: 140,
    popular: true,
    roles: ['Nina', 'Arkadina', 'Konstantin', 'Trigorin'],
    about: {
      de: 'Ein See, ein Sommer, ein Theaterstück im Garten: Alle lieben, und keiner wird zurückgeliebt.',
      en: 'A lake, a summer, a play in the garden: everybody loves, and nobody is loved back.',
    },
  },
  {
    title: { de: 'Der Kirschgarten', en: 'The Cherry Orchard' },
    author: chekhov,
    minutes: 135,
    roles: [{ de: 'Ranjewskaja', en: 'Ranevskaya' }, { de: 'Lopachin', en: 'Lopakhin' }, 'Firs'],
    about: {
      de: 'Der Garten wird versteigert, und die Familie bestellt noch einmal Musik.',
      en: 'The orchard is to be auctioned, and the family sends for music once more.',
    },
  },
  {
    title: { de: 'Der Revisor', en: 'The Government Inspector' },
    author: 'Nikolai Gogol',
    minutes: 130,
    roles: [
      { de: 'Chlestakow', en: 'Khlestakov' },
      { de: 'Stadthauptmann', en: 'Mayor' },
      { de: 'Ossip', en: 'Osip' },
    ],
    about: {
      de: 'Eine Kleinstadt hält einen Schuldenmacher für den Mann aus der Hauptstadt. Er widerspricht nicht.',
      en: 'A small town takes a penniless clerk for the man from the capital. He does not object.',
    },
  },
  {
    title: { de: 'Bunbury oder Ernst sein ist alles', en: 'The Importance of Being Earnest' },
    author: 'Oscar Wilde',
    minutes: 125,
    roles: ['Jack', 'Algernon', 'Gwendolen', 'Lady Bracknell'],
    about: {
      de: 'Zwei Herren erfinden einen Bruder und einen Freund, und beide kommen zum Tee.',
      en: 'Two gentlemen invent a brother and a friend, and both of them come to tea.',
    },
  },
  {
    title: 'Cyrano de Bergerac',
    author: 'Edmond Rostand',
    minutes: 160,
    roles: ['Cyrano', 'Roxane', 'Christian'],
    about: {
      de: 'Der eine hat das Gesicht, der andere die Worte. Unter dem Balkon stehen beide.',
      en: 'One has the face, the other the words. Both stand beneath the balcony.',
    },
  },
  {
    title: { de: 'Reigen', en: 'La Ronde' },
    author: 'Arthur Schnitzler',
    minutes: 105,
    about: {
      de: 'Zehn Menschen, zehn Begegnungen, und der letzte kennt die erste.',
      en: 'Ten people, ten encounters, and the last one knows the first.',
    },
  },
  {
    title: 'Antigone',
    author: sophocles,
    minutes: 90,
    roles: ['Antigone', 'Ismene', { de: 'Kreon', en: 'Creon' }, { de: 'Haimon', en: 'Haemon' }],
    about: {
      de: 'Eine Handvoll Erde genügt, um einen Staat herauszufordern.',
      en: 'A handful of earth is enough to challenge a state.',
    },
  },
  {
    title: 'Lysistrata',
    author: 'Aristophanes',
    minutes: 85,
    roles: ['Lysistrata', 'Myrrhine', 'Lampito'],
    about: {
      de: 'Die Frauen beenden einen Krieg, indem sie nach Hause gehen und die Tür zumachen.',
      en: 'The women end a war by going home and closing the door.',
    },
  },
];
