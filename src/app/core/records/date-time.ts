import { Settings } from 'luxon';

/**
 * The date library, set to the locale that the start of the app chose. Import it from here: it then loads with the
 * first page that shows a date, and never speaks another language than the app.
 */
Settings.defaultLocale = globalThis.__localeId__ ?? Settings.defaultLocale;

export { DateTime, Duration, Info, Interval } from 'luxon';
