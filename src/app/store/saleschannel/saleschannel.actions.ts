/*
 * Describes the loading of legal texts and FAQs as a request that ends in success or error. The
 * legal text actions carry `legalTextType` through all three steps, so a reply finds its own text
 * even when two loads overlap.
 */
import { createAction, props } from '@ngrx/store';
import type { Faq, LegalText, LegalTextType } from '@app/core/records';

export const SaleschannelActions = {
  fetchLegalText: createAction('[Saleschannel] Fetch Legal Text', props<{ legalTextType: LegalTextType }>()),
  fetchLegalTextSuccess: createAction(
    '[Saleschannel] Fetch Legal Text Success',
    props<{ legalTextType: LegalTextType; legalText: LegalText }>(),
  ),
  fetchLegalTextError: createAction(
    '[Saleschannel] Fetch Legal Text Error',
    props<{ legalTextType: LegalTextType }>(),
  ),
  fetchFAQs: createAction('[Saleschannel] Fetch FAQs'),
  fetchFAQsSuccess: createAction('[Saleschannel] Fetch FAQs Success', props<{ faqs: Faq[] }>()),
  fetchFAQsError: createAction('[Saleschannel] Fetch FAQs Error'),
};
