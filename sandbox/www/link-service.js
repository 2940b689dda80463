/**
 * Stands in for two parts of the native app. Branch reports the link that has opened the app: here it hands over the
 * parameters of the address, once, and the app starts at its first page. The share sheet is a dialog of the browser.
 */
let link = { '+clicked_branch_link': true, ...Object.fromEntries(new URLSearchParams(location.search)) };
history.replaceState(null, '', '/');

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
    openShareSheet: ({ message }) => alert(message),
  },
};

window.Capacitor = {
  PluginHeaders: Object.entries(plugins).map(([name, methods]) => ({
    name,
    methods: Object.keys(methods).map((method) => ({ name: method, rtype: 'promise' })),
  })),
  async nativePromise(plugin, method, options) {
    return plugins[plugin][method](options);
  },
};
