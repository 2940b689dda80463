import { injectNotice } from './inject-notice';

/** Answers a tap on what no browser can do, such as opening the phone's other apps. */
export function injectTellOnlyInApp(): () => Promise<void> {
  const notice = injectNotice();
  return () => notice({ message: 'generic.only-in-app' });
}
