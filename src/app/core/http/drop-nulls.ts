/** Fields in which null means something: a payment method for every device, a tile's query, an error without seats. */
const MEANT = new Set(['platform', 'queryData', 'attachedObject']);

/**
 * Leaves out every field that is null, at any depth. Many back ends write null for a missing field, and the app's
 * records know only missing ones. The result is a copy, as objects that have lost fields take up far more memory.
 *
 * An update is laid over a record that the app holds. There null takes something away, so the field stays as
 * `undefined`: in the update itself and in the records that it lists, but not in what these are made of.
 */
export function dropNulls<Answer>(answer: Answer, isUpdate = false): Answer {
  if (typeof answer !== 'object' || answer === null) return answer;
  if (Array.isArray(answer)) return answer.map((each) => dropNulls<unknown>(each, isUpdate)) as Answer;
  const fields = Object.entries(answer).flatMap(([name, field]) => {
    if (MEANT.has(name)) return [[name, field]];
    if (field === null) return isUpdate ? [[name, undefined]] : [];
    return [[name, dropNulls<unknown>(field, isUpdate && Array.isArray(field))]];
  });
  return Object.fromEntries(fields) as Answer;
}
