import type { EventItem } from '@app/core/records';
import { LinkType } from '@app/core/records';

/** Where the music of an event is to be heard, in a player or on a page of its own. */
export function playlistAddress(
  { additionalEventInfo }: Pick<EventItem, 'additionalEventInfo'>,
  idagioUrl: string | undefined,
): string | undefined {
  const { playlistType, playlistUrl, playlistExternalId, playlistTitle } = additionalEventInfo ?? {};
  if (playlistType === LinkType.URL) return playlistUrl;
  if (playlistType !== LinkType.IDAGIO || !idagioUrl || !playlistExternalId) return undefined;
  const query = new URLSearchParams({
    personal_playlist_id: playlistExternalId,
    personal_playlist_title: playlistTitle || 'Playlist',
  });
  return `${idagioUrl}/player?${query}`;
}
