/*
 * Describes the tiles of the community page, whose ids groups.ts lists under Group.Community. Most
 * of them name a component that the app already has, one is a list of events, and one is a card
 * that invites friends. The list, 192, replaces the default order by date with `sortByDate:
 * false`, and its 28 days are the four weeks that its subtitle promises.
 */
import { ActionType, InAppComponentType } from '../../../src/app/core/records/enums.ts';
import type { QueryItemId } from '../../../src/app/core/records/index.ts';
import { illustration } from '../../images/illustrations.ts';
import { friendsMembership, membership } from '../memberships.ts';
import type { Tile } from './tile.ts';
import { eventList, listHeader } from './tile.ts';

/**
 * Meant to be spread into a tile. It sets no route and no query, so the component's name is all
 * that tells these tiles apart in what they open.
 */
const builtIn = (inAppComponentName: InAppComponentType) => ({
  actionType: ActionType.InAppComponent,
  inAppComponentName,
});

/**
 * Tile 195 needs these words twice, as its own title and as the title on its card.
 */
const together = { de: 'Zusammen ist es schöner', en: 'Better together' };

export const communityTiles: Record<QueryItemId, Tile> = {
  190: { title: { de: 'Deine Community', en: 'Your community' }, ...builtIn(InAppComponentType.FriendList) },
  191: {
    title: { de: 'Deine Mitgliedschaften', en: 'Your memberships' },
    ...builtIn(InAppComponentType.SubscriptionVisualisation),
    validSubscriptionIds: [membership.id, friendsMembership.id],
  },
  192: {
    title: { de: 'Da wollen alle hin', en: 'Where everyone wants to go' },
    subtitle: { de: 'Die Wünsche der nächsten vier Wochen', en: 'Most wished for in the next four weeks' },
    ...eventList({ sortByDate: false, durationDays: 28 }),
    mainImage: listHeader('friends', 'petrol'),
  },
  193: {
    title: { de: 'Deine Wunschliste', en: 'Your wish list' },
    ...builtIn(InAppComponentType.FavouriteEvents),
  },
  194: {
    title: { de: 'Deine Lieblinge', en: 'Your favourite artists' },
    ...builtIn(InAppComponentType.FavouriteArtists),
  },
  195: {
    title: together,
    actionType: ActionType.QueryItemAction,
    appRoute: 'referral',
    images: [illustration('friends', 'mint', 'stacked')],
    look: {
      card: 'STACKED',
      title: together,
      subtitle: { de: 'Bring jemanden mit', en: 'Bring someone along' },
      description: {
        de: 'Wer über deine Einladung zu Lakmora kommt, startet mit einem Guthaben. Und du hast jemanden für die Pause.',
        en: 'Whoever joins Lakmora on your invitation starts with a credit. And you have company for the interval.',
      },
      button: { de: 'Freunde einladen', en: 'Invite friends' },
    },
  },
};
