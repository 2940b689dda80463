import type { Runtime } from '@app/core/platform/runtime';

/** What Branch or CleverTap tell about a link. It comes from outside: any field may be missing or hold anything. */
export type LinkFields = Readonly<Record<string, unknown>>;

/** The first of these fields that holds a text or a number. */
export function readText(fields: LinkFields, ...names: string[]): string | undefined {
  return names
    .map((name) => fields[name])
    .map((value) => (typeof value === 'number' ? String(value) : value))
    .find((value): value is string => typeof value === 'string' && value !== '');
}

/** A link may lead elsewhere on each system; that route goes before all others. */
export function readRoute(
  fields: LinkFields,
  { isNative, platform }: Runtime,
  ...names: string[]
): string | undefined {
  return readText(fields, ...(isNative ? [`$${platform}_deeplink_path`] : []), ...names);
}

/** Fields that decide who is signed in, where the link leads and what counts as a referral. */
const RESERVED = new Set([
  'isBranchLink',
  'nonBranchLink',
  'branchLinkId',
  'deeplinkUrl',
  'secureToken',
  'clientToken',
  'isAgreed',
  'hasLostSeats',
  'url',
  'feature',
  'linkClickId',
  'firstSession',
  'timestamp',
  '__proto__',
]);

/** The query of a link as fields of its record. Anybody can write a query, so it never sets a reserved field. */
export function readParameters(queryParams: LinkFields = {}): LinkFields {
  return Object.fromEntries(Object.entries(queryParams).filter(([name]) => !RESERVED.has(name)));
}

/** Leads a new link to a page of the app, on every system. */
export const routeFields = (route: string): LinkFields => ({
  deeplink_url: route,
  $deeplink_path: route,
  $android_deeplink_path: route,
  $ios_deeplink_path: route,
});
