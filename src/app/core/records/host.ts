/*
 * Describes a venue in two parts: basic info that is always there, and details that may be absent.
 */
import type { Html, Image } from './common';
import type { HostId, PartnerId } from './ids';

/** A venue. */
export interface Host {
  id: HostId;
  hostBasicInfo: HostBasicInfo;
  hostDetails?: HostDetails;
}

export interface HostBasicInfo {
  id?: HostId;
  name: string;
  shortDescription?: Html;
  /** Short label on the map. */
  markerLabel?: string;
  full?: Image;
  hasActiveEvents?: boolean;
  partnerId?: PartnerId;
  partnerPhone?: string;
  partnerEmail?: string;
}

export interface HostDetails {
  images?: Image[];
  description?: Html;
  mapScreenshot?: Image;
  address?: string;
  /**
   * Either coordinate may be missing, and 0 is a valid value, so compare with undefined.
   */
  latitude?: number;
  longitude?: number;
}
