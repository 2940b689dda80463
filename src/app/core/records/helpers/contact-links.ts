/** An address from an organiser's record. Nothing in it can add another recipient or a text of its own. */
export const mailLink = (address: string): string =>
  `mailto:${encodeURIComponent(address.trim()).replace('%40', '@')}`;

/** Keeps only what phones can dial: "+43 (0)1 234-56" becomes +43123456. */
export const phoneLink = (phone: string): string => `tel:${phone.replace(/\(0\)|[^\d+]/g, '')}`;
