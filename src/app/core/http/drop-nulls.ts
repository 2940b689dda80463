/** Where null says something: a payment method for no platform in particular, a tile's query, an error without seats. */
const MEANT = new Set(['platform', 'queryData', 'attachedObject']);

/**
 * Many back ends write null for a field that they leave out. The app's records know only fields that are there, and those
 * that aren't; so null ones fall away, at any depth.
 */
export function dropNulls(value: unknown): void {
  if (typeof value !== 'object' || value === null) return;
  const fields = value as Record<string, unknown>;
  for (const name in fields) {
    if (MEANT.has(name)) continue;
    if (fields[name] !== null) dropNulls(fields[name]);
    else if (!Array.isArray(value)) delete fields[name];
  }
}
