import { describe, expect, it } from 'vitest';
import { fillPlaceholders, joinWithLastSeparator, stripTags } from './texts';

describe('texts', () => {
  it.each([
    [[], ''],
    [['Anna'], 'Anna'],
    [['Anna', 'Ben'], 'Anna and Ben'],
    [['Anna', 'Ben', 'Carla'], 'Anna, Ben and Carla'],
  ])('joins %j to "%s"', (names, expected) => {
    expect(joinWithLastSeparator(names, 'and')).toBe(expected);
  });

  it.each([
    { values: { salutation: 'Dr.', lastName: 'Moser' }, expected: 'Hello Dr. Moser, from $15' },
    { values: { salutation: '', lastName: 'Moser' }, expected: 'Hello Moser, from $15' },
    { values: {}, expected: 'Hello, from $15' },
    { values: { salutation: '$lastName', lastName: 'A$AP' }, expected: 'Hello $lastName A$AP, from $15' },
  ])('fills a greeting with $values', ({ values, expected }) => {
    expect(fillPlaceholders(' Hello $salutation $lastName, from $15', values)).toBe(expected);
  });

  it('removes markup but no comparison signs', () => {
    expect(stripTags('<!-- x --><a href="/x">Anna</a><br/> 1 < 2 > 0')).toBe('Anna 1 < 2 > 0');
  });
});
