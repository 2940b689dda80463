/**
 * Runs before the app: shows the theme once it has loaded, fetches the texts ahead, and, in the native shell, starts
 * error reporting and warns about a system web view that is too old. Start-up goes on in every case.
 */
const OLDEST_WEB_VIEW = 51;

/** The package name of the system web view, for support cases. */
window.packageName = '';

const theme = document.getElementById('theme');
const showTheme = () => (theme.media = 'all');
theme.addEventListener('load', showTheme, { once: true });
if (theme.sheet) showTheme();

for (const link of document.querySelectorAll('link[data-preload]')) link.rel = 'preload';

document.addEventListener(
  'deviceready',
  () => {
    const { errorReporting, webViewChecker } = window.nativeShell ?? {};
    errorReporting?.init();
    webViewChecker
      ?.getWebViewPackageInfo()
      .then((info) => {
        if (!info) return;
        window.packageName = info.packageName;
        if (Number.parseInt(info.versionName.split('.')[0], 10) < OLDEST_WEB_VIEW) {
          document.getElementById('webview-outdated-overlay').style.display = 'flex';
        }
      })
      .catch(() => {});
  },
  { once: true },
);
