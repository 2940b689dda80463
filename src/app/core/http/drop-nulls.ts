/** Where null says something: a payment method for no platform in particular, a tile's query, an error without seats. */
const MEANT = new Set(['platform', 'queryData', 'attachedObject']);

/**
 * Many back ends write null for a field that they leave out. The app's records know only fields that are there, and those
 * that aren't; so null ones fall away, at any depth. A copy, as objects that have lost fields take up far more memory.
 */
export function dropNulls<Answer>(answer: Answer): Answer {
  if (typeof answer !== 'object' || answer === null) return answer;
  if (Array.isArray(answer)) return answer.map(dropNulls) as Answer;
  const fields = Object.entries(answer).filter(([name, field]) => field !== null || MEANT.has(name));
  return Object.fromEntries(
    fields.map(([name, field]) => [name, MEANT.has(name) ? field : dropNulls(field)]),
  ) as Answer;
}
