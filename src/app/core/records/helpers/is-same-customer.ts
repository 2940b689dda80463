import type { User } from '../user';

export type Customer = Pick<User, 'id' | 'email'>;

/** Compares e-mail addresses, too: a sign-in may answer with another id than the session's. */
export const isSameCustomer = (known?: Customer, other?: Customer): boolean =>
  !!other && (other.id === known?.id || (!!other.email && other.email === known?.email));
