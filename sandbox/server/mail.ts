/** What the real back end would send by mail. */
export interface Mail {
  to: string;
  text: string;
  /** A path on the sandbox that the mail leads to. */
  link?: string;
}

export type SendMail = (mail: Mail) => void;

/** Shows mails in the terminal. Their links lead to this address. */
export const printMails =
  (address: string): SendMail =>
  ({ to, text, link }) =>
    console.log(`  To ${to}: ${text}${link ? ` ${address}${link}` : ''}`);
