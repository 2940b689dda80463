/** An address from an organiser's record. Nothing in it can add another recipient or a text of its own. */
export const mailLink = (address: string): string =>
  `mailto:${encodeURIComponent(address.trim()).replace('%40', '@')}`;

/** Phones dial what is left: "+43 (0)1 234-56" is +43123456. */
export const phoneLink = (phone: string): string => `tel:${phone.replace(/\(0\)|[^\d+]/g, '')}`;
