/*
 * Pins down the edge cases of the text helpers: short lists, missing placeholder values and markup
 * mixed with bare angle brackets.
 */
import { describe, expect, it } from 'vitest';
import { fillPlaceholders, joinWithLastSeparator, toPlainText } from './texts';

describe('texts', () => {
  it.each([
    [[], ''],
    [['Anna'], 'Anna'],
    [['Anna', 'Ben'], 'Anna and Ben'],
    [['Anna', 'Ben', 'Carla'], 'Anna, Ben and Carla'],
  ])('joins %j to "%s"', (names, expected) => {
    expect(joinWithLastSeparator(names, 'and')).toBe(expected);
  });

  // "$15" stays because a placeholder can't begin with a digit. An inserted "$lastName" stays too,
  // since values aren't scanned again.
  it.each([
    { values: { salutation: 'Dr.', lastName: 'Moser' }, expected: 'Hello Dr. Moser, from $15' },
    { values: { salutation: '', lastName: 'Moser' }, expected: 'Hello Moser, from $15' },
    { values: {}, expected: 'Hello, from $15' },
    { values: { salutation: '$lastName', lastName: 'A$AP' }, expected: 'Hello $lastName A$AP, from $15' },
  ])('fills a greeting with $values', ({ values, expected }) => {
    expect(fillPlaceholders(' Hello $salutation $lastName, from $15', values)).toBe(expected);
  });

  it('leaves the words of a text with markup', () => {
    // A "<" before a space opens no tag, so the comparison survives while comment and tags go.
    const html = '<!-- x --><a href="/x">K. &amp; K.</a><br/> B&ouml;hm 1 < 2 > 0';
    expect(toPlainText(html)).toBe('K. & K. Böhm 1 < 2 > 0');
    // Closing paragraphs and line breaks become spaces; otherwise "Der" and "Ring" would run
    // together.
    expect(toPlainText('<p>Der</p><p>Ring<br>2030<br></p>')).toBe('Der Ring 2030');
  });
});
