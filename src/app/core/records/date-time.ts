import { Settings } from 'luxon';

/**
 * Luxon, set to the locale that start-up chose. Import it from here: it then loads with the first page that shows a
 * date, and always uses the app's language.
 */
Settings.defaultLocale = globalThis.__localeId__ ?? Settings.defaultLocale;

export { DateTime } from 'luxon';
