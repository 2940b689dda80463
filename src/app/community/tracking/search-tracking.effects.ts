/*
 * Reports searches with their term and number of results, both read from the state that the action
 * led to. A successful one also describes a result item and goes to all three services, while an
 * unsuccessful one goes to Branch and CleverTap.
 */
import { SearchActions } from '@app/store/search/search.actions';
import { SearchSelectors } from '@app/store/search/search.selectors';
import { SocialAnalyticsEventName } from '@app/store/tracking/social-analytics-event-name';
import { toBoth, toFacebook } from './tracking-events';
import type { TrackingRow } from './tracking-table';
import { track } from './tracking-table';

const { EVENT_NAME_SEARCHED, EVENT_PARAM_SEARCH_STRING } = SocialAnalyticsEventName;

export const SearchTrackingEffects: TrackingRow[] = [
  track(SearchActions.searchSuccessful, ({ resultItem }, { read }) => {
    const searchTerm = read(SearchSelectors.selectSearchTerm);
    const parameters = {
      searchTerm,
      appRoute: resultItem.appRoute,
      line1: resultItem.subLabels?.[0] ?? '',
      resultSource: resultItem.resultsource,
      resultCount: read(SearchSelectors.selectResults).length,
    };
    // Facebook gets the term twice, under the shared name and under its own search parameter.
    return [
      ...toBoth('Search Successful', parameters),
      toFacebook(EVENT_NAME_SEARCHED, { ...parameters, [EVENT_PARAM_SEARCH_STRING]: searchTerm }),
    ];
  }),
  track(SearchActions.searchUnsuccessful, (_, { read }) => {
    const searchTerm = read(SearchSelectors.selectSearchTerm);
    // A search without a term tells nothing, not even a count of 0.
    if (!searchTerm) return [];
    return toBoth('Search Unsuccessful', {
      searchTerm,
      resultCount: read(SearchSelectors.selectResults).length,
    });
  }),
];
