/*
 * Sends the privacy policy and then the terms through the reducer and expects both at the end: the
 * second success has to fill its own field and leave the first one alone.
 */
import { expect, it } from 'vitest';
import { SaleschannelActions } from './saleschannel.actions';
import { saleschannelReducer } from './saleschannel.reducer';

it('keeps terms and privacy policy apart', () => {
  const received = (legalTextType: 'TERMS_AND_CONDITIONS' | 'PRIVACY_POLICY', legalText: string) =>
    SaleschannelActions.fetchLegalTextSuccess({ legalTextType, legalText: { legalText } });

  const withPolicy = saleschannelReducer(undefined, received('PRIVACY_POLICY', '<p>policy</p>'));
  const withBoth = saleschannelReducer(withPolicy, received('TERMS_AND_CONDITIONS', '<p>terms</p>'));

  expect(withBoth).toEqual({ privacyPolicy: '<p>policy</p>', termsAndConditions: '<p>terms</p>' });
});
