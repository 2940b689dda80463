import type { MapOptions } from '@app/core/config/saleschannel-config';
import type { LatLng } from '@app/core/platform/map-library.port';
import type { Host } from '@app/core/records';

const LOCATION_ERRORS: Partial<Record<number, string>> = {
  1: 'location.errors.permissiondenied',
  2: 'location.errors.unavailable',
  3: 'location.errors.timeout',
};

/** What stands on a host's marker and beside its name in the legend. */
export function labelOf({ hostBasicInfo: { markerLabel, name } }: Host): string {
  const [initial = ''] = name;
  return markerLabel || initial;
}

/** By label, whatever its case. Hosts without a label of their own come last. */
export function inLegendOrder(hosts: Host[]): Host[] {
  const { compare } = new Intl.Collator(undefined, { sensitivity: 'accent' });
  return [...hosts].sort(({ hostBasicInfo: { markerLabel: a } }, { hostBasicInfo: { markerLabel: b } }) =>
    a && b ? compare(a, b) : Number(!a) - Number(!b),
  );
}

/** A coordinate of 0 is one that nobody has entered. */
export function positionOf({ hostDetails }: Host): LatLng | undefined {
  const { latitude: lat, longitude: lng } = hostDetails ?? {};
  return lat && lng ? { lat, lng } : undefined;
}

export function isWithinRestrictions({ lat, lng }: LatLng, restriction: MapOptions['restriction']): boolean {
  if (!restriction) return true;
  const { north, south, east, west } = restriction.latLngBounds;
  return lng < east && lng > west && lat < north && lat > south;
}

/** The key of the text that says why there is no position. */
export function locationErrorKey(code: number): string | undefined {
  return LOCATION_ERRORS[code];
}
