/* eslint-disable no-var -- No other declaration puts a name on "globalThis". */

/** The locale in use, such as "de-DE". Start-up sets it. */
declare var __localeId__: string | undefined;

/** Where the app starts again after a sign-out or a change of language. */
declare var initialHref: string | undefined;

/** Covers the page with a notice and a button that reloads it. From start.js. */
declare var showStartFailure: (() => void) | undefined;
