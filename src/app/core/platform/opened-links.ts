import type { AppPlugin, URLOpenListener } from '@capacitor/app';

type Shell = Pick<AppPlugin, 'getLaunchUrl'> & {
  addListener(event: 'appUrlOpen', listener: URLOpenListener): Promise<unknown>;
};

/** The session storage keeps this entry when the page reloads, as after signing out, but loses it when the app ends. */
const LAUNCH_LINK_TAKEN = 'launchLinkTaken';

/**
 * Takes the link that has opened the app since the last call. Capacitor returns the link of a cold start whenever it is
 * asked, and on iOS also reports it as an event; here every link comes once.
 */
export function openedLinks(shell: Shell): () => Promise<string | undefined> {
  let opened: string | undefined;
  let listening: Promise<void> | undefined;

  async function listen(): Promise<void> {
    await shell.addListener('appUrlOpen', ({ url }) => (opened = url));
    // Capacitor answers in order: an event that waited for the listener arrives before this answer.
    const launch = await shell.getLaunchUrl();
    if (!sessionStorage.getItem(LAUNCH_LINK_TAKEN)) opened ??= launch?.url;
    sessionStorage.setItem(LAUNCH_LINK_TAKEN, 'true');
  }

  return async () => {
    await (listening ??= listen());
    const link = opened;
    opened = undefined;
    return link;
  };
}
