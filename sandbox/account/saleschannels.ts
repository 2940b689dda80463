/*
 * Serves the terms, the privacy policy and the frequent questions in the language of the request.
 * The texts are fixed, so no state is needed. Legal texts are wrapped in an object, while the
 * questions are sent as they are.
 */
import { Hono } from 'hono';
import type { LegalText } from '../../src/app/core/records/index.ts';
import { languageOf } from '../server/input.ts';
import { questions } from './texts/faq.ts';
import { privacyPolicy } from './texts/privacy-policy.ts';
import { termsAndConditions } from './texts/terms-and-conditions.ts';

/** The edition's legal texts and its answers to frequent questions. */
export function saleschannelCalls(): Hono {
  return new Hono()
    .get('/saleschannels/termsandconditions', (c) =>
      c.json<LegalText>({ legalText: termsAndConditions[languageOf(c)] }),
    )
    .get('/saleschannels/privacypolicy', (c) =>
      c.json<LegalText>({ legalText: privacyPolicy[languageOf(c)] }),
    )
    .get('/saleschannels/faq', (c) => c.json(questions[languageOf(c)]));
}
