/*
 * Runs `chooseShareWay` through a table of target, configuration and expected way.
 */
import { expect, it } from 'vitest';
import type { ShareTarget } from './share-target';
import { chooseShareWay } from './share-target';

/**
 * Has both flags but no app id, so on its own it isn't enough for drawn stories.
 */
const both = { advancedFacebookStoriesSharing: true, advancedInstagramStoriesSharing: true };

// A story needs the app id and the flag of its own app; the other app's flag doesn't help, and the
// target falls back to a plain link in that app. The cast brings in an unlisted target, which ends
// at the share sheet.
it.each([
  [undefined, undefined, 'share-sheet'],
  ['telegraph' as ShareTarget, { facebookAppId: '7', ...both }, 'share-sheet'],
  ['twitter', { facebookAppId: '7', ...both }, 'twitter'],
  ['whatsapp', undefined, 'whatsapp'],
  ['facebook-stories', undefined, 'facebook'],
  ['facebook-stories', both, 'facebook'],
  ['facebook-stories', { facebookAppId: '7', advancedInstagramStoriesSharing: true }, 'facebook'],
  ['facebook-stories', { facebookAppId: '7', advancedFacebookStoriesSharing: true }, 'facebook-stories'],
  ['instagram-stories', both, 'instagram'],
  ['instagram-stories', { facebookAppId: '7', advancedFacebookStoriesSharing: true }, 'instagram'],
  ['instagram-stories', { facebookAppId: '7', advancedInstagramStoriesSharing: true }, 'instagram-stories'],
] as const)('shares with %s, configured as %j, by "%s"', (target, config, way) => {
  expect(chooseShareWay(target, config)).toBe(way);
});
