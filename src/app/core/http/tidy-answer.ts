/** Their nulls come back with them: those in a tile's query, and in what an error says of each of its codes. */
const VERBATIM = new Set(['queryData', 'attachedObject']);
/** An offset without its minutes, such as "+01". ISO 8601 allows it, but browsers can't read it. */
const SHORT_OFFSET = /^\d{4}-\d\d-\d\dT[\d:.]+[+-]\d\d$/;

/**
 * Brings an answer into the form of the app's records. Many back ends write null for a missing field, and the records
 * know only missing ones, so every field that is null is left out, at any depth. The result is a copy, as objects that
 * have lost fields take up far more memory.
 *
 * An update is laid over a record that the app holds. There null takes something away, so the field stays as
 * `undefined`: in the update itself and in the records that it lists, but not in what these are made of.
 */
export function tidyAnswer<Answer>(answer: Answer, isUpdate = false): Answer {
  if (typeof answer === 'string') return (SHORT_OFFSET.test(answer) ? `${answer}:00` : answer) as Answer;
  if (typeof answer !== 'object' || answer === null) return answer;
  if (Array.isArray(answer)) return answer.map((each) => tidyAnswer<unknown>(each, isUpdate)) as Answer;
  const fields = Object.entries(answer).flatMap(([name, field]) => {
    // A payment method without a platform is for every device.
    if (field === null && name !== 'platform') return isUpdate ? [[name, undefined]] : [];
    // Luxon takes a missing zone for that of the device, and an empty one for an error.
    if (field === '' && name === 'timeZoneId') return [];
    return [
      [name, VERBATIM.has(name) ? field : tidyAnswer<unknown>(field, isUpdate && Array.isArray(field))],
    ];
  });
  return Object.fromEntries(fields) as Answer;
}
