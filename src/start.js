/*
 * Runs before the app: shows the theme once it has loaded, fetches the texts ahead, and says so when the app can't start.
 * In the native shell it also starts error reporting and warns about a system web view that is too old.
 */

const OLDEST_WEB_VIEW = 51;

/** The package name of the system web view, for support cases. */
window.packageName = '';

const theme = document.getElementById('theme');
const showTheme = () => (theme.media = 'all');
theme.addEventListener('load', showTheme, { once: true });
if (theme.sheet) showTheme();

// The first call of Intl.DateTimeFormat is slow. Made here, it runs while the app's script is still loading.
const deviceLanguage = Intl.DateTimeFormat().resolvedOptions().locale.slice(0, 2);
const texts = Array.from(document.querySelectorAll('link[hreflang]'));
const language = (texts.find(({ hreflang }) => hreflang === deviceLanguage) || texts[0]).hreflang;
for (const link of texts) if (link.hreflang === language) link.rel = 'preload';

/** Says that the app can't start. main.ts calls it, too, as it has no texts when it fails. */
window.showStartFailure = () => {
  const notice = document.getElementById('start-failed');
  document.documentElement.lang = navigator.language;
  notice.querySelector('button').addEventListener('click', () => location.reload());
  notice.style.display = 'flex';
};
const mainScript = document.querySelector('script[src^=main]');
mainScript.addEventListener('error', window.showStartFailure);

const showOutdated = () => (document.getElementById('webview-outdated-overlay').style.display = 'flex');
// A browser that can't read the app's scripts either finds a fault in them, or passes over all modules.
window.addEventListener('error', ({ error, filename }) => {
  const hasStarted = document.querySelector('qz-root').hasChildNodes();
  if (error instanceof SyntaxError && filename === mainScript.src && !hasStarted) showOutdated();
});
if (!('noModule' in document.createElement('script'))) showOutdated();

const checkWebView = () => {
  const { errorReporting, webViewChecker } = window.nativeShell || {};
  if (errorReporting) errorReporting.init();
  if (!webViewChecker) return;
  webViewChecker
    .getWebViewPackageInfo()
    .then((info) => {
      if (!info) return;
      window.packageName = info.packageName;
      if (Number.parseInt(info.versionName.split('.')[0], 10) < OLDEST_WEB_VIEW) showOutdated();
    })
    .catch(() => {});
};
document.addEventListener('deviceready', checkWebView, { once: true });
