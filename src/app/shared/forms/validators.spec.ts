/*
 * Pins down, with tables of inputs and expected errors, what the form validators accept and what
 * their error objects hold.
 */
import { FormControl, FormGroup } from '@angular/forms';
import { describe, expect, it } from 'vitest';
import { fieldsMatch, passwordValidators, requiredTrimmed } from './validators';

describe('passwordValidators', () => {
  const rules = {
    minLength: 4,
    maxLength: 8,
    lowercaseCharacterRule: 1,
    uppercaseCharacterRule: 0,
    digitCharacterRule: 1,
    specialCharacterRule: 2,
  };

  // In "a1 !" the blank isn't counted as a special character, hence the actual 1. "Äß12" is
  // expected to lack a lowercase letter but no special characters, so Ä and ß count as two of
  // those.
  it.each([
    ['', null],
    ['abc.!', null],
    ['a1 !', { specialCharacterRule: { required: 2, actual: 1 } }],
    ['Äß12', { lowercaseCharacterRule: { required: 1, actual: 0 } }],
    ['ab!!', { digitCharacterRule: { required: 1, actual: 0 } }],
    ['a1!!a1!!a', { maxlength: { requiredLength: 8, actualLength: 9 } }],
  ])('finds in "%s" the errors %j', (password, errors) => {
    expect(new FormControl(password, passwordValidators(rules)).errors).toEqual(errors);
  });
});

// An empty repetition isn't reported as a mismatch, and the error belongs to the group, not to
// either control.
it.each([
  ['secret', 'secret', null],
  ['secret', 'Secret', { notSame: true }],
  ['secret', '', null],
])('compares "%s" with the repetition "%s"', (password, repetition, errors) => {
  const form = new FormGroup(
    { password: new FormControl(password), repetition: new FormControl(repetition) },
    fieldsMatch('password', 'repetition'),
  );

  expect(form.errors).toEqual(errors);
});

// Of these values only the string of blanks is refused; null and the number 0 pass.
it.each([
  ['   ', { required: true }],
  [' a ', null],
  [0, null],
  [null, null],
])('checks that %j is more than blanks', (value, errors) => {
  expect(new FormControl(value, requiredTrimmed).errors).toEqual(errors);
});
