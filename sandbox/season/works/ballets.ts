/*
 * Supplies the ballet repertoire as plain data, with texts in German and English. A name that
 * reads the same in both languages is a bare string, as with 'Giselle', while one that differs is
 * a pair of de and en, so a reader has to handle both forms for title, author and each single
 * role. Authors with two spellings come from the shared constants, and the three Tchaikovsky
 * ballets therefore point to the very same object. Nothing is computed here: the array is built
 * once when the module loads and is the same instance for every importer.
 */
import { rimsky, tchaikovsky } from './authors.ts';
import type { Work } from './work.ts';

/**
 * Flags are written only where they are true. On the other works they are undefined, so a test for
 * === false would find none. Months count from 1: The Nutcracker's [11, 12, 1] means November to
 * January, whereas Date.getMonth() gives 10, 11 and 0 for these. The list runs across the turn of
 * the year, so it has to be tested for membership; a range check from 11 up to 1 would match no
 * month. Roles may be absent altogether, as with Daphnis et Chloé, so code that goes through them
 * needs a fallback for undefined.
 */
export const ballets: Work[] = [
  {
    title: { de: 'Schwanensee', en: 'Swan Lake' },
    author: tchaikovsky,
    minutes: 150,
    popular: true,
    roles: ['Odette', 'Siegfried', { de: 'Rotbart', en: 'Rothbart' }],
    about: {
      de: 'Weiß oder schwarz: Ein Prinz verwechselt zwei Schwäne, und der See vergisst es nicht.',
      en: 'White or black: a prince mistakes one swan for another, and the lake does not forget.',
    },
  },
  {
    title: { de: 'Der Nussknacker', en: 'The Nutcracker' },
    author: tchaikovsky,
    minutes: 120,
    popular: true,
    family: true,
    months: [11, 12, 1],
    roles: [
      { de: 'Klara', en: 'Clara' },
      { de: 'Drosselmeier', en: 'Drosselmeyer' },
      { de: 'Zuckerfee', en: 'Sugar Plum Fairy' },
    ],
    about: {
      de: 'Wenn es Mitternacht schlägt, wächst der Baum, und die Mäuse haben eine Armee.',
      en: 'At the stroke of midnight the tree grows, and the mice have an army.',
    },
  },
  {
    title: { de: 'Dornröschen', en: 'The Sleeping Beauty' },
    author: tchaikovsky,
    minutes: 165,
    family: true,
    roles: ['Aurora', { de: 'Fliederfee', en: 'Lilac Fairy' }, 'Carabosse'],
    about: {
      de: 'Hundert Jahre Schlaf in drei Akten, mit dem längsten Balanceakt der Ballettgeschichte.',
      en: 'A hundred years’ sleep in three acts, with the longest balance in the history of ballet.',
    },
  },
  {
    title: 'Giselle',
    author: 'Adolphe Adam',
    minutes: 115,
    popular: true,
    roles: ['Giselle', 'Albrecht', 'Myrtha'],
    about: {
      de: 'Wer nachts den Wald betritt, muss tanzen, bis die Sonne kommt.',
      en: 'Whoever enters the forest at night must dance until the sun comes up.',
    },
  },
  {
    title: 'Coppélia',
    author: 'Léo Delibes',
    minutes: 110,
    family: true,
    roles: ['Swanilda', 'Franz', 'Coppélius'],
    about: {
      de: 'Das Mädchen am Fenster gegenüber liest, lächelt und hat einen Schlüssel im Rücken.',
      en: 'The girl in the window across the street reads, smiles and has a key in her back.',
    },
  },
  {
    title: 'La Sylphide',
    author: 'Herman Severin Løvenskiold',
    minutes: 90,
    roles: ['La Sylphide', 'James', 'Madge'],
    about: {
      de: 'Am Morgen der Hochzeit weckt den Bräutigam ein Kuss, den kein anderer sieht.',
      en: 'On his wedding morning the groom is woken by a kiss that no one else can see.',
    },
  },
  {
    title: 'Scheherazade',
    author: rimsky,
    minutes: 85,
    roles: ['Scheherazade', 'Sultan', { de: 'Sindbad', en: 'Sinbad' }],
    about: {
      de: 'Tausendundeine Nacht, erzählt mit Füßen, Händen und einer Solovioline.',
      en: 'A thousand and one nights, told with feet, hands and a solo violin.',
    },
  },
  {
    title: { de: 'Die Geschöpfe des Prometheus', en: 'The Creatures of Prometheus' },
    author: 'Ludwig van Beethoven',
    minutes: 75,
    about: {
      de: 'Zwei Figuren aus Lehm lernen gehen, hören und staunen.',
      en: 'Two figures of clay learn to walk, to listen and to wonder.',
    },
  },
  {
    title: 'Daphnis et Chloé',
    author: 'Maurice Ravel',
    minutes: 70,
    about: {
      de: 'Ein Sonnenaufgang im Orchester und ein Paar, das sich wiederfindet.',
      en: 'A sunrise in the orchestra and two lovers who find each other again.',
    },
  },
  {
    title: 'L’Arlésienne',
    author: 'Georges Bizet',
    minutes: 80,
    about: {
      de: 'Ein Dorf feiert Hochzeit, und der Bräutigam denkt an eine, die nie auf die Bühne kommt.',
      en: 'A village celebrates a wedding, and the groom thinks of a girl who never appears on stage.',
    },
  },
  {
    title: { de: 'Vier Jahreszeiten, ein Fenster', en: 'Four Seasons, One Window' },
    author: 'Antonio Vivaldi',
    minutes: 70,
    about: {
      de: 'Ein Jahr in einem einzigen Zimmer, getanzt von acht Menschen, die sich nie begegnen.',
      en: 'A year in a single room, danced by eight people who never meet.',
    },
  },
];
