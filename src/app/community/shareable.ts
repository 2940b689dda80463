import type { EventId, Html } from '@app/core/records';
import type { ShareTemplateType } from './share-template-type';

/** What the asset server draws the pictures of a story from. */
export interface ShareableRequest {
  eventId: EventId;
  saleschannel: string;
  templateType?: ShareTemplateType;
  templateData: { externalId?: string; eventTitle: Html; eventSubtitle?: Html; image?: string };
}

/** A story: two pictures, and whatever else the asset server wants to reach the other app. */
export interface Shareable {
  stickerAsset?: string;
  backgroundAsset?: string;
  [field: string]: unknown;
}
