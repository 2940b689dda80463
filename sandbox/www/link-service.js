/**
 * Stands in for Branch, which on a phone reports the link that has opened the app. It hands over the parameters of the
 * address, once, and the app starts at its first page.
 */
let link = { '+clicked_branch_link': true, ...Object.fromEntries(new URLSearchParams(location.search)) };
history.replaceState(null, '', '/');

window.Capacitor = {
  PluginHeaders: [
    {
      name: 'AttributionLinks',
      methods: ['initSession', 'logout'].map((name) => ({ name, rtype: 'promise' })),
    },
  ],
  async nativePromise(_plugin, method) {
    if (method !== 'initSession') return undefined;
    const opened = link;
    link = {};
    return opened;
  },
};
