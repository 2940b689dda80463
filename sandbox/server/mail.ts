/** What the real back end would send by mail. */
export interface Mail {
  to: string;
  text: string;
  /** A path on the sandbox that the mail leads to. */
  link?: string;
}

export type SendMail = (mail: Mail) => void;
