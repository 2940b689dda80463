import type { ShareTargetName, StorySharingConfig } from '@app/core/config/saleschannel-config';
import type { SharingApp } from '@app/core/platform/social-sharing.port';

/** Where an event is shared to. Without a target the phone's share sheet asks. */
export type ShareTarget = Exclude<ShareTargetName, 'share-sheet'>;

interface ShareTargetButton {
  name: ShareTargetName;
  target?: ShareTarget;
  /** A path, because each icon known by name makes the first script larger. */
  icon: string;
  /** For screen readers: a name that is the same in all languages, or a translation key. */
  label: string;
}

/** In the order in which the buttons stand. */
export const SHARE_TARGETS: readonly ShareTargetButton[] = [
  {
    name: 'instagram-stories',
    target: 'instagram-stories',
    icon: 'assets/icons/logo-instagram.svg',
    label: 'Instagram',
  },
  {
    name: 'facebook-stories',
    target: 'facebook-stories',
    icon: 'assets/icons/logo-facebook.svg',
    label: 'Facebook',
  },
  { name: 'twitter', target: 'twitter', icon: 'assets/images/icons/x.svg', label: 'X' },
  { name: 'whatsapp', target: 'whatsapp', icon: 'assets/icons/logo-whatsapp.svg', label: 'WhatsApp' },
  { name: 'share-sheet', icon: 'assets/icons/link-outline.svg', label: 'share.link' },
];

type StoryTarget = Extract<ShareTarget, `${string}-stories`>;

/** An edition may have pictures drawn for its stories. All other targets get a link, in an app or the share sheet. */
export function chooseShareWay(
  target: ShareTarget | undefined,
  { facebookAppId, advancedFacebookStoriesSharing, advancedInstagramStoriesSharing }: StorySharingConfig = {},
): StoryTarget | SharingApp | 'share-sheet' {
  switch (target) {
    case 'facebook-stories':
      return facebookAppId && advancedFacebookStoriesSharing ? target : 'facebook';
    case 'instagram-stories':
      return facebookAppId && advancedInstagramStoriesSharing ? target : 'instagram';
    case 'twitter':
    case 'whatsapp':
      return target;
    default:
      return 'share-sheet';
  }
}
