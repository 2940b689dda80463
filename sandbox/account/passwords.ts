import { randomBytes, scryptSync, timingSafeEqual } from 'node:crypto';
import { invalid } from '../server/errors.ts';
import type { Fields } from '../server/input.ts';
import { text } from '../server/input.ts';

export interface HashedPassword {
  salt: Uint8Array;
  hash: Uint8Array;
}

export function hashPassword(password: string, salt: Uint8Array = randomBytes(16)): HashedPassword {
  return { salt, hash: scryptSync(password, salt, 32) };
}

const nobody = hashPassword(randomBytes(16).toString('hex'));

/** Takes as long for an unknown customer as for a wrong password, so that the time tells nothing. */
export function isPassword(password: string, expected = nobody): boolean {
  return timingSafeEqual(hashPassword(password, expected.salt).hash, expected.hash);
}

/** What a customer chooses as the password from now on. */
export function readNewPassword(fields: Fields): HashedPassword {
  const password = text(fields, 'password');
  if (password.length < 8) throw invalid('A password has at least 8 characters.');
  return hashPassword(password);
}
