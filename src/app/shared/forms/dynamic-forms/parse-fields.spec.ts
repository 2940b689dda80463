/*
 * Pins down what `parseFields` lets through from a form definition and what it drops or rewrites.
 * Each case pairs a JSON text with the complete list of fields expected from it, so a property
 * that slips through fails the comparison. The last test covers text that can't be parsed at all.
 */
import { expect, it } from 'vitest';
import { parseFields } from './parse-fields';

/**
 * Each parsed field has `props` and `validation`, even when the definition names neither. Cases
 * spread this first, so that their own `props` replace the empty ones.
 */
const EMPTY = { props: {}, validation: {} };

// Some cases turn on a detail. The pattern is escaped twice, for TypeScript and for JSON, and
// arrives as `\d{5}`. Field `b` with the type `x` loses its duty to a condition, yet becomes an
// `input`, because the type is chosen from the properties as given, where `required` is still
// true. An empty `hideExpression` is no condition, so `d` stays required. A key given as a list is
// checked as joined text, `constructor,a`. The default `['X']` is compared after the option has
// got its label as its value, so it is kept.
it.each([
  {
    lets: 'a field through',
    json: '[{"key":"zip","type":"input","props":{"label":"ZIP","required":true,"pattern":"\\\\d{5}"}}]',
    fields: [
      { ...EMPTY, key: 'zip', type: 'input', props: { label: 'ZIP', required: true, pattern: '\\d{5}' } },
    ],
  },
  {
    lets: 'a single field with an older name for its properties through',
    json: '{"key":"idCard","type":"custom","templateOptions":{"label":"Number","readonly":true}}',
    fields: [{ ...EMPTY, key: 'idCard', type: 'custom', props: { label: 'Number', readonly: true } }],
  },
  {
    lets: 'the fields of a group through',
    json: '[{"key":"address","fieldGroup":[{"key":"city","type":"input","className":"x"}]}]',
    fields: [{ ...EMPTY, key: 'address', fieldGroup: [{ ...EMPTY, key: 'city', type: 'input' }] }],
  },
  {
    lets: 'fields through that stand side by side',
    json: '[{"fieldGroup":[{"key":"city","type":"input"},{"fieldGroup":[{"key":"zip","type":"input"}]}]}]',
    fields: ['city', 'zip'].map((key) => ({ ...EMPTY, key, type: 'input' })),
  },
  {
    lets: 'neither code nor markup nor attributes through',
    json: `[{
      "key": "a", "type": "input", "template": "<b>", "className": "x", "hooks": {}, "parsers": ["x"],
      "expressions": { "hide": "alert()" }, "expressionProperties": { "hide": "alert()" },
      "hideExpression": "alert()", "validators": { "x": { "expression": "alert()" } },
      "props": { "attributes": { "onclick": "alert()" }, "click": "alert()", "label": "A" },
      "validation": { "messages": { "required": "Please" }, "x": 1 }
    }]`,
    fields: [
      { key: 'a', type: 'input', props: { label: 'A' }, validation: { messages: { required: 'Please' } } },
    ],
  },
  {
    lets: 'no duty through that may be meant for others',
    json: `[
      { "key": "a", "type": "input", "hideExpression": "model.b", "props": { "required": true } },
      { "key": "b", "type": "x", "expressions": { "props.required": "model.a" }, "props": { "required": true } },
      { "hideExpression": "model.a", "fieldGroup": [{ "key": "c", "type": "input", "props": { "required": true } }] },
      { "key": "d", "type": "input", "hideExpression": "", "props": { "required": true } }
    ]`,
    fields: [
      ...['a', 'b', 'c'].map((key) => ({ ...EMPTY, key, type: 'input' })),
      { ...EMPTY, key: 'd', type: 'input', props: { required: true } },
    ],
  },
  {
    lets: 'no unknown type and no key that leads out of the values through',
    json: '[{"key":"a","type":"formly-template"},{"key":"__proto__.a"},{"key":["constructor","a"]}]',
    fields: [{ ...EMPTY, key: 'a' }],
  },
  {
    lets: 'a question of an unknown type through as one that can be answered',
    json: `[
      { "key": "a", "type": "colour", "props": { "label": "A" } },
      { "key": "b", "type": "autocomplete", "props": { "label": "B", "options": [{ "label": "X" }] } },
      { "key": "c", "type": "autocomplete", "props": { "placeholder": "C", "required": true, "options": [] } }
    ]`,
    fields: [
      { ...EMPTY, key: 'a', type: 'input', props: { label: 'A' } },
      { ...EMPTY, key: 'b', type: 'select', props: { label: 'B', options: [{ label: 'X', value: 'X' }] } },
      { ...EMPTY, key: 'c', type: 'input', props: { placeholder: 'C', required: true } },
    ],
  },
  {
    lets: 'no default that is not among the options through',
    json: `[
      { "key": "a", "type": "radio", "defaultValue": 1, "props": { "options": [{ "label": "X", "value": 1 }] } },
      { "key": "b", "type": "radio", "defaultValue": 2, "props": { "options": [{ "label": "X", "value": 1 }] } },
      { "key": "c", "type": "select", "defaultValue": ["X"], "props": { "multiple": true, "options": [{ "label": "X" }] } }
    ]`,
    fields: [
      { ...EMPTY, key: 'a', type: 'radio', defaultValue: 1, props: { options: [{ label: 'X', value: 1 }] } },
      { ...EMPTY, key: 'b', type: 'radio', props: { options: [{ label: 'X', value: 1 }] } },
      {
        ...EMPTY,
        key: 'c',
        type: 'select',
        defaultValue: ['X'],
        props: { multiple: true, options: [{ label: 'X', value: 'X' }] },
      },
    ],
  },
  {
    lets: 'nothing that is null through',
    json: '[{"key":"a","type":"input","hide":null,"fieldGroup":null,"props":{"label":"A","maxLength":null}}]',
    fields: [{ ...EMPTY, key: 'a', type: 'input', props: { label: 'A' } }],
  },
])('lets $lets', ({ json, fields }) => {
  // `toEqual` treats a property that is `undefined` like a missing one. Fields under a condition
  // come back with `required: undefined`, and a keyed field of unknown type with neither label nor
  // duty comes back with `type: undefined`.
  expect(parseFields(json)).toEqual(fields);
});

// The error of `JSON.parse` isn't caught on the way, so callers have to handle it, for instance
// when a page of markup arrives in place of the definition.
it('throws when the text is no JSON', () => {
  expect(() => parseFields('<html>')).toThrow(SyntaxError);
});
