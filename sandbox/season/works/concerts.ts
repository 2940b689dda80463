/*
 * Supplies the concert repertoire as bilingual data, from symphonies to solo piano. Each entry
 * names a setting, and this is what tells the kinds of concert apart, since they all share one
 * flat array. None of them lists roles, so whatever shows a cast must cope with its absence here.
 * The entries stand in blocks by setting, first ORCHESTRA, then CHAMBER, SACRED and RECITAL, but
 * the setting on the entry is what counts, not its place. Composers whose spelling depends on the
 * language are taken from the shared constants, and the others are written as plain strings.
 */
import { handel, mussorgsky, rimsky, tchaikovsky } from './authors.ts';
import type { Work } from './work.ts';

/**
 * The minutes are not the length of the title piece alone: Beethoven's Fifth has 95 although its
 * text speaks of forty minutes, and Boléro has 80 for a quarter of an hour. Correcting them to the
 * playing time of the one work would shorten the whole concert. Months narrow a work to part of
 * the year, as [1] does for the New Year's Concert and [3, 4] for the St Matthew Passion; an entry
 * without them states no such limit. The openAir flag occurs only with the setting ORCHESTRA.
 * English titles need not translate the German ones, so neither can serve to derive the other.
 */
export const concerts: Work[] = [
  {
    title: { de: 'Schicksalssinfonie', en: 'Beethoven’s Fifth' },
    author: 'Ludwig van Beethoven',
    minutes: 95,
    setting: 'ORCHESTRA',
    about: {
      de: 'Vier Töne, die jeder kennt, und vierzig Minuten, in denen sie die Welt umbauen.',
      en: 'Four notes that everyone knows, and forty minutes in which they rebuild the world.',
    },
  },
  {
    title: 'Pastorale',
    author: 'Ludwig van Beethoven',
    minutes: 100,
    setting: 'ORCHESTRA',
    about: {
      de: 'Ein Bach, ein Gewitter, ein Dankgesang: Landluft für großes Orchester.',
      en: 'A brook, a thunderstorm, a song of thanks: country air for full orchestra.',
    },
  },
  {
    title: { de: 'Beethovens Neunte', en: 'Beethoven’s Ninth' },
    author: 'Ludwig van Beethoven',
    minutes: 80,
    setting: 'ORCHESTRA',
    popular: true,
    months: [12, 1],
    about: {
      de: 'Drei Sätze lang wartet der Chor. Dann umarmt er Millionen.',
      en: 'For three movements the choir waits. Then it embraces the millions.',
    },
  },
  {
    title: { de: 'Aus der Neuen Welt', en: 'From the New World' },
    author: 'Antonín Dvořák',
    minutes: 105,
    setting: 'ORCHESTRA',
    popular: true,
    about: {
      de: 'Heimweh mit Englischhorn, geschrieben in New York.',
      en: 'Homesickness for cor anglais, written in New York.',
    },
  },
  {
    title: { de: 'Die Unvollendete', en: 'The Unfinished' },
    author: 'Franz Schubert',
    minutes: 90,
    setting: 'ORCHESTRA',
    about: {
      de: 'Zwei Sätze, nach denen nichts mehr fehlt.',
      en: 'Two movements after which nothing is missing.',
    },
  },
  {
    title: { de: 'Jupiter-Sinfonie', en: 'Jupiter Symphony' },
    author: 'Wolfgang Amadé Mozart',
    minutes: 95,
    setting: 'ORCHESTRA',
    about: {
      de: 'Fünf Themen zugleich, und alles klingt wie ein Spiel.',
      en: 'Five themes at once, and it all sounds like play.',
    },
  },
  {
    title: { de: 'Sinfonie mit dem Paukenschlag', en: 'The Surprise Symphony' },
    author: 'Joseph Haydn',
    minutes: 70,
    setting: 'ORCHESTRA',
    family: true,
    about: {
      de: 'Ein leises Lied, ein lauter Schlag und ein Komponist, der sich ins Fäustchen lacht. Mit Moderation.',
      en: 'A soft song, a loud bang and a composer laughing up his sleeve. With a presenter.',
    },
  },
  {
    title: 'Pathétique',
    author: tchaikovsky,
    minutes: 100,
    setting: 'ORCHESTRA',
    about: {
      de: 'Eine Sinfonie, die nicht mit Jubel endet, sondern mit dem letzten Atemzug der Kontrabässe.',
      en: 'A symphony that ends not in triumph but with the last breath of the double basses.',
    },
  },
  {
    title: { de: 'Rheinische Sinfonie', en: 'Rhenish Symphony' },
    author: 'Robert Schumann',
    minutes: 95,
    setting: 'ORCHESTRA',
    about: {
      de: 'Ein Fluss, ein Dom und sehr viel Morgenlicht.',
      en: 'A river, a cathedral and a great deal of morning light.',
    },
  },
  {
    title: { de: 'Italienische Sinfonie', en: 'Italian Symphony' },
    author: 'Felix Mendelssohn Bartholdy',
    minutes: 90,
    setting: 'ORCHESTRA',
    about: {
      de: 'Blauer Himmel in A-Dur, am Schluss wird getanzt.',
      en: 'Blue sky in A major, and dancing to finish.',
    },
  },
  {
    title: 'Symphonie fantastique',
    author: 'Hector Berlioz',
    minutes: 100,
    setting: 'ORCHESTRA',
    about: {
      de: 'Ein Ball, ein Gang zum Richtplatz und ein Hexensabbat mit Glocken.',
      en: 'A ball, a march to the scaffold and a witches’ sabbath with bells.',
    },
  },
  {
    title: 'La Mer',
    author: 'Claude Debussy',
    minutes: 85,
    setting: 'ORCHESTRA',
    about: {
      de: 'Vom Morgengrauen bis Mittag auf dem Meer, ohne nasse Füße.',
      en: 'From dawn till noon on the sea, without getting your feet wet.',
    },
  },
  {
    title: 'Boléro',
    openAir: true,
    author: 'Maurice Ravel',
    minutes: 80,
    setting: 'ORCHESTRA',
    popular: true,
    about: {
      de: 'Eine kleine Trommel, zwei Melodien und eine Viertelstunde, in der niemand husten möchte.',
      en: 'One snare drum, two tunes and a quarter of an hour in which no one dares to cough.',
    },
  },
  {
    title: { de: 'Bilder einer Ausstellung', en: 'Pictures at an Exhibition' },
    author: mussorgsky,
    minutes: 90,
    setting: 'ORCHESTRA',
    family: true,
    about: {
      de: 'Ein Spaziergang an zehn Bildern vorbei, vom Gnom bis zum großen Tor.',
      en: 'A stroll past ten pictures, from the gnome to the great gate.',
    },
  },
  {
    title: 'Capriccio espagnol',
    author: rimsky,
    minutes: 95,
    setting: 'ORCHESTRA',
    about: {
      de: 'Spanische Sonne, gemalt von einem Seemann, der nur drei Tage dort war.',
      en: 'Spanish sunshine, painted by a sailor who had spent just three days there.',
    },
  },
  {
    title: { de: 'Die Moldau', en: 'Vltava' },
    author: 'Bedřich Smetana',
    minutes: 85,
    setting: 'ORCHESTRA',
    about: {
      de: 'Zwei Quellen, eine warme und eine kalte, werden zu einem Strom.',
      en: 'Two springs, one warm and one cold, become a river.',
    },
  },
  {
    title: 'Titan',
    author: 'Gustav Mahler',
    minutes: 95,
    setting: 'ORCHESTRA',
    about: {
      de: 'Ein Kuckuck, ein Trauermarsch der Tiere und acht Hörner, die aufstehen.',
      en: 'A cuckoo, a funeral march for the animals and eight horns rising to their feet.',
    },
  },
  {
    title: { de: 'Die Planeten', en: 'The Planets' },
    openAir: true,
    author: 'Gustav Holst',
    minutes: 90,
    setting: 'ORCHESTRA',
    family: true,
    about: {
      de: 'Sieben Himmelskörper, jeder mit eigenem Temperament, der letzte verklingt hinter einer Tür.',
      en: 'Seven heavenly bodies, each with a temper of its own, the last one fading behind a door.',
    },
  },
  {
    title: 'Enigma',
    author: 'Edward Elgar',
    minutes: 95,
    setting: 'ORCHESTRA',
    about: {
      de: 'Freunde in vierzehn Variationen, über ein Thema, das niemand je gehört hat.',
      en: 'Friends in fourteen variations, on a theme that no one has ever heard.',
    },
  },
  {
    title: 'Rhapsody in Blue',
    openAir: true,
    author: 'George Gershwin',
    minutes: 85,
    setting: 'ORCHESTRA',
    about: {
      de: 'Eine Klarinette rutscht nach oben, und die Stadt wacht auf.',
      en: 'A clarinet slides upwards, and the city wakes.',
    },
  },
  {
    title: { de: 'Klavierkonzert a-Moll', en: 'Piano Concerto in A minor' },
    author: 'Clara Schumann',
    minutes: 90,
    setting: 'ORCHESTRA',
    about: {
      de: 'Mit vierzehn begonnen, mit sechzehn uraufgeführt: ein Konzert, das ohne Pause träumt.',
      en: 'Begun at fourteen, first played at sixteen: a concerto that dreams without a break.',
    },
  },
  {
    title: { de: 'Neujahrskonzert', en: 'New Year’s Concert' },
    author: 'Johann Strauss',
    minutes: 110,
    setting: 'ORCHESTRA',
    popular: true,
    months: [1],
    about: {
      de: 'Walzer, Polka, Galopp: Das Jahr beginnt im Dreivierteltakt.',
      en: 'Waltz, polka, galop: the year begins in three-four time.',
    },
  },
  {
    title: { de: 'Die vier Jahreszeiten', en: 'The Four Seasons' },
    author: 'Antonio Vivaldi',
    minutes: 75,
    setting: 'CHAMBER',
    popular: true,
    about: {
      de: 'Vögel, Hitze, Jagd und Eis, auf zwölf Streichern.',
      en: 'Birds, heat, hunt and ice, on twelve strings.',
    },
  },
  {
    title: { de: 'Brandenburgische Konzerte', en: 'Brandenburg Concertos' },
    author: 'Johann Sebastian Bach',
    minutes: 100,
    setting: 'CHAMBER',
    about: {
      de: 'Sechs Bewerbungen, auf die nie eine Antwort kam.',
      en: 'Six job applications that were never answered.',
    },
  },
  {
    title: { de: 'Der Tod und das Mädchen', en: 'Death and the Maiden' },
    author: 'Franz Schubert',
    minutes: 85,
    setting: 'CHAMBER',
    about: {
      de: 'Vier Streicher, ein Lied und ein Wettlauf bis zum letzten Takt.',
      en: 'Four strings, one song and a race to the final bar.',
    },
  },
  {
    title: { de: 'Forellenquintett', en: 'Trout Quintet' },
    author: 'Franz Schubert',
    minutes: 80,
    setting: 'CHAMBER',
    about: {
      de: 'Klares Wasser, ein Kontrabass und ein Fisch, der fünf Variationen lang entkommt.',
      en: 'Clear water, a double bass and a fish that escapes for five variations.',
    },
  },
  {
    title: { de: 'Klarinettenquintett', en: 'Clarinet Quintet' },
    author: 'Johannes Brahms',
    minutes: 80,
    setting: 'CHAMBER',
    about: {
      de: 'Er hatte das Komponieren schon aufgegeben. Dann hörte er eine Klarinette.',
      en: 'He had already given up composing. Then he heard a clarinet.',
    },
  },
  {
    title: { de: 'Nonett', en: 'Nonet' },
    author: 'Louise Farrenc',
    minutes: 75,
    setting: 'CHAMBER',
    about: {
      de: 'Neun Instrumente und der Erfolg, mit dem eine Professorin gleichen Lohn durchsetzte.',
      en: 'Nine instruments and the triumph with which a professor won equal pay.',
    },
  },
  {
    title: { de: 'Aus meinem Leben', en: 'From My Life' },
    author: 'Bedřich Smetana',
    minutes: 80,
    setting: 'CHAMBER',
    about: {
      de: 'Ein Streichquartett als Tagebuch, bis zu dem hohen Ton, nach dem es still wurde.',
      en: 'A string quartet as a diary, up to the high note after which all went silent.',
    },
  },
  {
    title: { de: 'Der Karneval der Tiere', en: 'The Carnival of the Animals' },
    author: 'Camille Saint-Saëns',
    minutes: 55,
    setting: 'CHAMBER',
    family: true,
    popular: true,
    about: {
      de: 'Löwe, Schildkröte, Schwan und zwei Pianisten, die noch üben müssen.',
      en: 'Lion, tortoise, swan and two pianists who still need to practise.',
    },
  },
  {
    title: { de: 'Weihnachtsoratorium', en: 'Christmas Oratorio' },
    author: 'Johann Sebastian Bach',
    minutes: 120,
    setting: 'SACRED',
    popular: true,
    months: [12],
    about: {
      de: 'Jauchzet, frohlocket: Mit einem Paukensolo fängt Weihnachten an.',
      en: 'Rejoice and be glad: Christmas begins with a solo for timpani.',
    },
  },
  {
    title: { de: 'Matthäuspassion', en: 'St Matthew Passion' },
    author: 'Johann Sebastian Bach',
    minutes: 180,
    setting: 'SACRED',
    months: [3, 4],
    about: {
      de: 'Zwei Chöre, zwei Orchester und eine Geschichte, die alle kennen und die keinen kalt lässt.',
      en: 'Two choirs, two orchestras and a story that all know and that leaves no one cold.',
    },
  },
  {
    title: { de: 'Der Messias', en: 'Messiah' },
    author: handel,
    minutes: 150,
    setting: 'SACRED',
    about: {
      de: 'In vierundzwanzig Tagen geschrieben, seither nie verstummt.',
      en: 'Written in twenty-four days and never silent since.',
    },
  },
  {
    title: 'Requiem',
    author: 'Wolfgang Amadé Mozart',
    minutes: 65,
    setting: 'SACRED',
    months: [10, 11],
    about: {
      de: 'Ein Auftrag ohne Absender und eine Partitur, die andere beenden mussten.',
      en: 'A commission without a sender and a score that others had to finish.',
    },
  },
  {
    title: { de: 'Ein deutsches Requiem', en: 'A German Requiem' },
    author: 'Johannes Brahms',
    minutes: 75,
    setting: 'SACRED',
    about: { de: 'Trost für die, die bleiben.', en: 'Comfort for those who remain.' },
  },
  {
    title: { de: 'Die Schöpfung', en: 'The Creation' },
    author: 'Joseph Haydn',
    minutes: 115,
    setting: 'SACRED',
    about: {
      de: 'Es werde Licht, in C-Dur und so laut, wie ein Orchester kann.',
      en: 'Let there be light, in C major and as loud as an orchestra can.',
    },
  },
  {
    title: 'Stabat Mater',
    author: 'Giovanni Battista Pergolesi',
    minutes: 60,
    setting: 'SACRED',
    about: {
      de: 'Zwei Stimmen, zwölf Sätze, kaum eine Stunde.',
      en: 'Two voices, twelve movements, barely an hour.',
    },
  },
  {
    title: { de: 'Marienvesper', en: 'Vespers of 1610' },
    author: 'Claudio Monteverdi',
    minutes: 95,
    setting: 'SACRED',
    about: {
      de: 'Stimmen von der Empore, Echos aus dem Kreuzgang: Der ganze Raum ist das Instrument.',
      en: 'Voices from the gallery, echoes from the cloister: the whole building is the instrument.',
    },
  },
  {
    title: { de: 'Winterreise', en: 'Winter Journey' },
    author: 'Franz Schubert',
    minutes: 75,
    setting: 'RECITAL',
    months: [11, 12, 1, 2],
    about: {
      de: 'Fremd eingezogen, fremd wieder aus: vierundzwanzig Lieder durch den Schnee.',
      en: 'A stranger came, a stranger leaves: twenty-four songs through the snow.',
    },
  },
  {
    title: { de: 'Goldberg-Variationen', en: 'Goldberg Variations' },
    author: 'Johann Sebastian Bach',
    minutes: 80,
    setting: 'RECITAL',
    about: {
      de: 'Geschrieben gegen schlaflose Nächte. Eingeschlafen ist dabei noch niemand.',
      en: 'Written for sleepless nights. Nobody has ever dozed off yet.',
    },
  },
  {
    title: { de: 'Mondscheinsonate', en: 'Moonlight Sonata' },
    author: 'Ludwig van Beethoven',
    minutes: 85,
    setting: 'RECITAL',
    about: {
      de: 'Der erste Satz gehört der Nacht, der letzte dem Sturm.',
      en: 'The first movement belongs to the night, the last one to the storm.',
    },
  },
  {
    title: 'Nocturnes',
    author: 'Frédéric Chopin',
    minutes: 75,
    setting: 'RECITAL',
    about: {
      de: 'Ein Flügel, wenig Licht und viel Zeit zwischen den Tönen.',
      en: 'A grand piano, little light and plenty of time between the notes.',
    },
  },
  {
    title: { de: 'Das Jahr', en: 'The Year' },
    author: 'Fanny Hensel',
    minutes: 70,
    setting: 'RECITAL',
    about: {
      de: 'Zwölf Monate für Klavier, auf farbigem Papier notiert.',
      en: 'Twelve months for piano, written down on coloured paper.',
    },
  },
];
