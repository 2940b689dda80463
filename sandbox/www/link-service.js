/**
 * Stands in for two parts of the native app. Branch reports the link that has opened the app: here it hands over the
 * parameters of the address, once, and the app starts at its first page. The share sheet is a dialog of the browser.
 */
let link = { '+clicked_branch_link': true, ...Object.fromEntries(new URLSearchParams(location.search)) };
history.replaceState(null, '', '/');

const plugins = {
  AttributionLinks: {
    initSession() {
      const opened = link;
      link = {};
      return opened;
    },
    logout() {},
    createObject: () => ({ id: 'object' }),
    registerView() {},
    generateShortUrl: () => ({ url: 'https://lakmora.example/l/sandbox' }),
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
