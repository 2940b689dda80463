import type { User } from '../user';

export type Customer = Pick<User, 'id' | 'email'>;

/** The record that a sign-in has answered may bear another id than the session's. */
export const isSameCustomer = (known?: Customer, other?: Customer): boolean =>
  !!other && (other.id === known?.id || (!!other.email && other.email === known?.email));
