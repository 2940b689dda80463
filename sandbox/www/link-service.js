/*
 * Stands in for two parts of the native app, on every page of the sandbox's build. Branch makes links, and reports the one
 * that has opened the app: here the parameters of "/login-link", once, while the app starts at its first page. The share
 * sheet is the browser's own.
 */

let link = {};
if (location.pathname === '/login-link') {
  link = { '+clicked_branch_link': true, ...Object.fromEntries(new URLSearchParams(location.search)) };
  history.replaceState(null, '', '/');
}

/** What the app has described to make links to it. */
const contents = [];

const plugins = {
  AttributionLinks: {
    initSession() {
      const opened = link;
      link = {};
      return opened;
    },
    logout() {},
    createObject: ({ contentMetadata }) => ({ id: String(contents.push(contentMetadata) - 1) }),
    registerView() {},
    async generateShortUrl({ id, analytics: { feature, channel } }) {
      const fields = { ...contents[id], '~feature': feature, '~channel': channel };
      return (await fetch('/l', { method: 'POST', body: JSON.stringify(fields) })).json();
    },
  },
  SocialSharing: {
    isAppAvailable: () => ({ available: false }),
    async openShareSheet({ subject, message }) {
      try {
        await navigator.share({ title: subject, text: message });
      } catch (error) {
        // Not every browser has a share sheet, and none opens it long after the tap. From a prompt the text can be copied.
        if (error.name !== 'AbortError') prompt(subject, message);
      }
    },
  },
};

// The native shell brings its own.
window.Capacitor ??= {
  PluginHeaders: Object.entries(plugins).map(([name, methods]) => ({
    name,
    methods: Object.keys(methods).map((method) => ({ name: method, rtype: 'promise' })),
  })),
  async nativePromise(plugin, method, options) {
    return plugins[plugin][method](options);
  },
};
