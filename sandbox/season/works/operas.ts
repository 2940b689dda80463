/*
 * Supplies the opera repertoire as bilingual data, each work with its length, its main roles and a
 * short text for the audience. Every entry here has roles, three or four of them, but no setting,
 * which the concerts use instead. Title, author and role each decide for themselves between a bare
 * string and a pair of de and en, so one entry can mix the forms: The Flying Dutchman has a pair
 * as title, a string as author and both kinds among its roles. The module has no logic, and
 * readers share the one array that is built on loading.
 */
import { handel, mussorgsky, tchaikovsky } from './authors.ts';
import type { Work } from './work.ts';

/**
 * Role names are unique only within a work: Figaro and Almaviva appear both in The Marriage of
 * Figaro and in The Barber of Seville, so a lookup by role needs the work as well. Months follow
 * the season, not the calendar. La bohème has [10, 11, 12, 1, 2, 3], October to March; taking the
 * smallest and largest number as limits would give 1 to 12 and thus the whole year. Minutes are
 * one total, so 255 for Lohengrin makes 4 hours 15. Apostrophes in the texts are typographic,
 * since a straight one would end the single-quoted string.
 */
export const operas: Work[] = [
  {
    title: { de: 'Die Zauberflöte', en: 'The Magic Flute' },
    openAir: true,
    author: 'Wolfgang Amadé Mozart',
    minutes: 175,
    popular: true,
    family: true,
    roles: ['Pamina', 'Tamino', 'Papageno', 'Sarastro'],
    about: {
      de: 'Ein Prinz, ein Vogelfänger und eine Flöte, die wilde Tiere zähmt: Auf dem Weg zur Weisheit wird geprüft, geschwiegen und viel gelacht.',
      en: 'A prince, a bird catcher and a flute that tames wild beasts: the road to wisdom leads through trials, silence and a good deal of laughter.',
    },
  },
  {
    title: { de: 'Die Hochzeit des Figaro', en: 'The Marriage of Figaro' },
    author: 'Wolfgang Amadé Mozart',
    minutes: 190,
    popular: true,
    roles: ['Susanna', 'Figaro', 'Almaviva', 'Cherubino'],
    about: {
      de: 'Ein einziger toller Tag genügt, um einen Grafen klug und ein ganzes Schloss schwindlig zu machen.',
      en: 'One crazy day is enough to teach a count some sense and to set a whole castle spinning.',
    },
  },
  {
    title: 'Don Giovanni',
    author: 'Wolfgang Amadé Mozart',
    minutes: 180,
    roles: ['Donna Anna', 'Donna Elvira', 'Don Giovanni', 'Leporello'],
    about: {
      de: 'Der Verführer lädt einen steinernen Gast zum Essen ein, und der Gast kommt.',
      en: 'The seducer invites a guest of stone to supper, and the guest accepts.',
    },
  },
  {
    title: 'Così fan tutte',
    author: 'Wolfgang Amadé Mozart',
    minutes: 185,
    roles: ['Fiordiligi', 'Dorabella', 'Despina', 'Don Alfonso'],
    about: {
      de: 'Zwei Paare, eine Wette, und am Ende weiß niemand mehr, wen er liebt.',
      en: 'Two couples, one wager, and in the end nobody is sure whom they love.',
    },
  },
  {
    title: 'Aida',
    openAir: true,
    author: 'Giuseppe Verdi',
    minutes: 165,
    popular: true,
    roles: ['Aida', 'Amneris', 'Radamès', 'Amonasro'],
    about: {
      de: 'Zwischen Triumphmarsch und Stille: eine Liebe, für die in keinem der beiden Reiche Platz ist.',
      en: 'Between triumphal march and silence: a love for which neither kingdom has room.',
    },
  },
  {
    title: 'La traviata',
    author: 'Giuseppe Verdi',
    minutes: 150,
    popular: true,
    roles: ['Violetta', 'Alfredo', 'Germont'],
    about: {
      de: 'Ein Fest, ein Glas, ein Blick: Violetta setzt alles auf eine Liebe, die man ihr nicht gönnt.',
      en: 'A party, a glass, a glance: Violetta stakes everything on a love that others begrudge her.',
    },
  },
  {
    title: 'Rigoletto',
    author: 'Giuseppe Verdi',
    minutes: 145,
    roles: ['Gilda', 'Maddalena', 'Rigoletto', 'Sparafucile'],
    about: {
      de: 'Der Spötter des Hofes hütet ein Geheimnis, und der Hof findet es.',
      en: 'The court’s mocker guards a secret, and the court finds it.',
    },
  },
  {
    title: 'Falstaff',
    author: 'Giuseppe Verdi',
    minutes: 140,
    roles: ['Alice Ford', 'Nannetta', 'Falstaff', 'Ford'],
    about: {
      de: 'Zwei gleiche Liebesbriefe an zwei Freundinnen, und schon landet der Ritter in der Themse.',
      en: 'Two identical love letters to two friends, and the knight ends up in the Thames.',
    },
  },
  {
    title: 'La bohème',
    author: 'Giacomo Puccini',
    minutes: 130,
    popular: true,
    months: [10, 11, 12, 1, 2, 3],
    roles: ['Mimì', 'Musetta', 'Rodolfo', 'Marcello'],
    about: {
      de: 'Eine erloschene Kerze, eine kalte Hand: Unter den Dächern von Paris beginnt ein Winter zu zweit.',
      en: 'A candle gone out, a cold little hand: under the roofs of Paris a winter for two begins.',
    },
  },
  {
    title: 'Tosca',
    author: 'Giacomo Puccini',
    minutes: 140,
    roles: ['Floria Tosca', 'Cavaradossi', 'Scarpia'],
    about: {
      de: 'Eine Sängerin, ein Maler und der Polizeichef von Rom: vom Morgengebet bis zum Morgengrauen.',
      en: 'A singer, a painter and Rome’s chief of police: from morning prayer to break of dawn.',
    },
  },
  {
    title: 'Carmen',
    openAir: true,
    author: 'Georges Bizet',
    minutes: 170,
    popular: true,
    roles: ['Carmen', 'Micaëla', 'Don José', 'Escamillo'],
    about: {
      de: 'Sie singt, was sie denkt, und tut, was sie singt. Das verzeiht ihr einer nicht.',
      en: 'She sings what she thinks and does what she sings. One man cannot forgive that.',
    },
  },
  {
    title: { de: 'Der fliegende Holländer', en: 'The Flying Dutchman' },
    author: 'Richard Wagner',
    minutes: 140,
    roles: ['Senta', { de: 'Der Holländer', en: 'The Dutchman' }, 'Erik', 'Daland'],
    about: {
      de: 'Alle sieben Jahre darf der Kapitän an Land. Diesmal kennt eine Frau sein Lied schon.',
      en: 'Once in seven years the captain may go ashore. This time a woman already knows his song.',
    },
  },
  {
    title: 'Lohengrin',
    author: 'Richard Wagner',
    minutes: 255,
    roles: ['Elsa', 'Ortrud', 'Lohengrin', 'Telramund'],
    about: {
      de: 'Ein Ritter, ein Schwan und eine Frage, die nie gestellt werden darf.',
      en: 'A knight, a swan and one question that must never be asked.',
    },
  },
  {
    title: { de: 'Der Barbier von Sevilla', en: 'The Barber of Seville' },
    author: 'Gioachino Rossini',
    minutes: 165,
    popular: true,
    roles: ['Rosina', 'Figaro', 'Almaviva', 'Bartolo'],
    about: {
      de: 'Verkleidet, betrunken, als Musiklehrer: Wer eine Leiter hat, kommt auch ans Fenster.',
      en: 'In disguise, drunk, as a music teacher: with a ladder, any window can be reached.',
    },
  },
  {
    title: 'La Cenerentola',
    author: 'Gioachino Rossini',
    minutes: 155,
    family: true,
    roles: ['Angelina', 'Ramiro', 'Dandini', 'Don Magnifico'],
    about: {
      de: 'Aschenputtel ohne Schuh, dafür mit Koloraturen: Die Güte trägt den Sieg davon.',
      en: 'Cinderella without the slipper but with coloratura: goodness triumphs.',
    },
  },
  {
    title: { de: 'Hänsel und Gretel', en: 'Hansel and Gretel' },
    author: 'Engelbert Humperdinck',
    minutes: 115,
    popular: true,
    family: true,
    months: [11, 12, 1],
    roles: ['Hänsel', 'Gretel', { de: 'Knusperhexe', en: 'Gingerbread Witch' }],
    about: {
      de: 'Besenbinderkinder, vierzehn Engel und ein Haus zum Aufessen: die Oper, mit der viele beginnen.',
      en: 'A broom-maker’s children, fourteen angels and a house to eat: the opera with which many begin.',
    },
  },
  {
    title: 'Der Freischütz',
    author: 'Carl Maria von Weber',
    minutes: 150,
    roles: ['Agathe', 'Ännchen', 'Max', 'Kaspar'],
    about: {
      de: 'Sechs Kugeln treffen, die siebte gehört einem anderen. Um Mitternacht in der Wolfsschlucht.',
      en: 'Six bullets hit, the seventh belongs to someone else. At midnight in the Wolf’s Glen.',
    },
  },
  {
    title: 'Fidelio',
    author: 'Ludwig van Beethoven',
    minutes: 145,
    roles: ['Leonore', 'Marzelline', 'Florestan', 'Rocco'],
    about: {
      de: 'Eine Frau geht in Männerkleidern ins Gefängnis, um einen Menschen zu befreien.',
      en: 'A woman dressed as a man walks into a prison to set one human being free.',
    },
  },
  {
    title: { de: 'Orpheus und Eurydike', en: 'Orpheus and Eurydice' },
    author: 'Christoph Willibald Gluck',
    minutes: 95,
    roles: ['Orpheus', { de: 'Eurydike', en: 'Eurydice' }, 'Amor'],
    about: {
      de: 'Er darf sie zurückholen, wenn er sich nicht umsieht.',
      en: 'He may bring her back, provided that he does not look round.',
    },
  },
  {
    title: 'Giulio Cesare',
    author: handel,
    minutes: 210,
    roles: ['Cleopatra', 'Sesto', 'Cesare', 'Tolomeo'],
    about: {
      de: 'Politik als Liebesspiel: Kleopatra gewinnt einen Feldherrn und einen Thron.',
      en: 'Politics as a game of love: Cleopatra wins a general and a throne.',
    },
  },
  {
    title: { de: 'Eugen Onegin', en: 'Eugene Onegin' },
    author: tchaikovsky,
    minutes: 160,
    roles: [{ de: 'Tatjana', en: 'Tatyana' }, 'Olga', 'Onegin', { de: 'Lenski', en: 'Lensky' }],
    about: {
      de: 'Ein Brief in einer schlaflosen Nacht und eine Antwort, die um Jahre zu spät kommt.',
      en: 'A letter written in a sleepless night and an answer that comes years too late.',
    },
  },
  {
    title: { de: 'Boris Godunow', en: 'Boris Godunov' },
    author: mussorgsky,
    minutes: 150,
    roles: ['Boris', 'Pimen', { de: 'Grigori', en: 'Grigory' }],
    about: {
      de: 'Die Glocken läuten einem neuen Zaren, und einer hört darin ein Kind.',
      en: 'The bells ring in a new tsar, and one man hears a child in them.',
    },
  },
  {
    title: 'Rusalka',
    author: 'Antonín Dvořák',
    minutes: 170,
    roles: ['Rusalka', 'Ježibaba', { de: 'Wassermann', en: 'Water Goblin' }],
    about: {
      de: 'Eine Nixe bittet den Mond um Beine und bezahlt mit ihrer Stimme.',
      en: 'A water nymph asks the moon for legs and pays with her voice.',
    },
  },
  {
    title: 'Die Fledermaus',
    author: 'Johann Strauss',
    minutes: 165,
    months: [12, 1, 2],
    roles: ['Rosalinde', 'Adele', 'Eisenstein', 'Frosch'],
    about: {
      de: 'Glücklich ist, wer vergisst, mit wem er gestern Abend getanzt hat.',
      en: 'Happy are those who forget with whom they danced last night.',
    },
  },
];
