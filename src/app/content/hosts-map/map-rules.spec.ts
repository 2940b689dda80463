import { describe, expect, it } from 'vitest';
import type { Host } from '@app/core/records';
import { inLegendOrder, isWithinRestrictions, labelOf, locationErrorKey, positionOf } from './map-rules';

const host = (markerLabel?: string, name = 'Oper', id = 1): Host => ({
  id,
  hostBasicInfo: { name, markerLabel },
});

describe('the rules of the map', () => {
  it.each([
    ['12', 'Oper', '12'],
    [undefined, 'Oper', 'O'],
    ['', '🎭 Bühne', '🎭'],
    ['', '', ''],
  ])('label %j and name %j give %j', (markerLabel, name, label) => {
    expect(labelOf(host(markerLabel, name))).toBe(label);
  });

  it.each([
    { labels: ['b', 'A', undefined, 'C'], order: [1, 0, 3, 2] },
    { labels: ['', 'z', undefined, 'Ö'], order: [3, 1, 0, 2] },
    { labels: ['B', 'b', 'a', 'A'], order: [2, 3, 0, 1] },
  ])('the legend lists $labels as $order', ({ labels, order }) => {
    const hosts = labels.map((label, id) => host(label, 'Aula', id));
    expect(inLegendOrder(hosts).map(({ id }) => id)).toEqual(order);
  });

  it.each([
    [
      { latitude: -33.9, longitude: 18.4 },
      { lat: -33.9, lng: 18.4 },
    ],
    [{ latitude: 0, longitude: 18.4 }, undefined],
    [{ latitude: 47.9 }, undefined],
    [undefined, undefined],
  ])('a host with the details %j stands at %j', (hostDetails, position) => {
    expect(positionOf({ ...host(), hostDetails })).toEqual(position);
  });

  it.each([
    [47.5, 16.5, true],
    [48, 16.5, false],
    [47, 16.5, false],
    [47.5, 17, false],
    [47.5, 16, false],
  ])('%d, %d lies within the bounds: %s', (lat, lng, isWithin) => {
    const latLngBounds = { north: 48, south: 47, east: 17, west: 16 };
    expect(isWithinRestrictions({ lat, lng }, { latLngBounds })).toBe(isWithin);
    expect(isWithinRestrictions({ lat, lng }, undefined)).toBe(true);
  });

  it.each([
    [1, 'location.errors.permissiondenied'],
    [2, 'location.errors.unavailable'],
    [3, 'location.errors.timeout'],
    [4, undefined],
  ])('the error %d of a position is told by %s', (code, key) => {
    expect(locationErrorKey(code)).toBe(key);
  });
});
