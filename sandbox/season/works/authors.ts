/** Authors whose names are spelt differently in German and English. */
export const chekhov = { de: 'Anton Tschechow', en: 'Anton Chekhov' };
/**
 * Forename and surname both differ between the languages, so neither can be derived from the
 * other.
 */
export const handel = { de: 'Georg Friedrich Händel', en: 'George Frideric Handel' };
export const mussorgsky = { de: 'Modest Mussorgski', en: 'Modest Mussorgsky' };
/**
 * The ballets and the concerts refer to this one object, so a changed spelling reaches both lists.
 */
export const rimsky = { de: 'Nikolai Rimski-Korsakow', en: 'Nikolai Rimsky-Korsakov' };
export const sophocles = { de: 'Sophokles', en: 'Sophocles' };
/**
 * Ballets, concerts and operas share this object by reference. Altering it at run time would
 * change the author of works in all three lists.
 */
export const tchaikovsky = { de: 'Pjotr Iljitsch Tschaikowski', en: 'Pyotr Ilyich Tchaikovsky' };
