/**
 * Checked reading of what a request brings along. Each reader answers with the named field or refuses the request:
 *
 *     const body = await readBody(c);
 *     const email = text(body, 'email');
 *     const phone = optional(text, body, 'phone');
 */
import type { Context } from 'hono';
import { DateTime } from 'luxon';
import type { Language } from '../season/language.ts';
import { invalid } from './errors.ts';

export type Fields = Readonly<Record<string, unknown>>;

/** A JSON record, whatever media type the request claims for it. */
export async function readBody(c: Context): Promise<Fields> {
  const body: unknown = await c.req.json().catch(() => undefined);
  if (!isRecord(body)) throw invalid('The body must be a JSON object.');
  return body;
}

export const readQuery = (c: Context): Fields => c.req.query();

/** The app sends two letters, a browser a list of its own. */
export const languageOf = (c: Context): Language =>
  /^\s*en/i.test(c.req.header('Accept-Language') ?? '') ? 'en' : 'de';

type Reader<T> = (fields: Fields, name: string) => T;

/** Missing, null and empty are the same. */
export function optional<T>(read: Reader<T>, fields: Fields, name: string): T | undefined {
  return [undefined, null, ''].includes(valueOf(fields, name) as string) ? undefined : read(fields, name);
}

export function text(fields: Fields, name: string): string {
  const value = valueOf(fields, name);
  if (typeof value !== 'string' || value.trim() === '') throw invalid(`"${name}" must be a text.`);
  return value;
}

/** An e-mail address in small letters, so that it can be compared with others. */
export function email(fields: Fields, name: string): string {
  const address = text(fields, name).trim().toLowerCase();
  if (!/^[^\s@]+@[^\s@]+$/.test(address)) throw invalid(`"${name}" must be an e-mail address.`);
  return address;
}

/** Accepts a text of digits as well, because a query holds nothing but texts. */
export function wholeNumber(fields: Fields, name: string): number {
  const value = valueOf(fields, name);
  const number = typeof value === 'string' && /^-?\d+$/.test(value) ? Number(value) : value;
  if (!Number.isSafeInteger(number)) throw invalid(`"${name}" must be a whole number.`);
  return number as number;
}

/** For the ids that a body names by a number, not by a text. */
export function numericId(fields: Fields, name: string): number {
  if (typeof valueOf(fields, name) !== 'number') throw invalid(`"${name}" must be a number, and no text.`);
  return wholeNumber(fields, name);
}

/** Euros and whole cents. */
export function sumOfMoney(fields: Fields, name: string): number {
  const value = valueOf(fields, name);
  if (typeof value !== 'number' || value < 0 || Number(value.toFixed(2)) !== value) {
    throw invalid(`"${name}" must be a sum of money.`);
  }
  return value;
}

export const listOf =
  <T>(read: Reader<T>): Reader<T[]> =>
  (fields, name) => {
    const value = valueOf(fields, name);
    if (!Array.isArray(value)) throw invalid(`"${name}" must be a list.`);
    return value.map((element: unknown) => read({ [name]: element }, name));
  };

/** Ids from a query, under any of the names. A parameter may be repeated, or hold several joined by commas. */
export const queriedIds = (c: Context, ...names: string[]): number[] =>
  names.flatMap((name) =>
    queriedTexts(c, name)
      .flatMap((value) => value.split(','))
      .map((value) => wholeNumber({ [name]: value }, name)),
  );

export const queriedTexts = (c: Context, name: string): string[] =>
  c.req.queries(name)?.filter(Boolean) ?? [];

/** A date with its time. */
export function moment(fields: Fields, name: string): DateTime {
  const value = DateTime.fromISO(text(fields, name), { setZone: true });
  if (!value.isValid) throw invalid(`"${name}" must be a date with its time.`);
  return value;
}

export function flag(fields: Fields, name: string): boolean {
  const value = valueOf(fields, name);
  if (value === true || value === 'true') return true;
  if (value === false || value === 'false') return false;
  throw invalid(`"${name}" must be true or false.`);
}

export function record(fields: Fields, name: string): Fields {
  const value = valueOf(fields, name);
  if (!isRecord(value)) throw invalid(`"${name}" must be an object.`);
  return value;
}

export const oneOf =
  <T extends string>(choices: Record<string, T>): Reader<T> =>
  (fields, name) => {
    const value = valueOf(fields, name);
    const choice = Object.values(choices).find((candidate) => candidate === value);
    if (choice === undefined) throw invalid(`"${name}" must be one of ${Object.values(choices).join(', ')}.`);
    return choice;
  };

/** Only a record's own fields count, not what every object inherits. */
const valueOf = (fields: Fields, name: string): unknown =>
  Object.hasOwn(fields, name) ? fields[name] : undefined;

const isRecord = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value);
