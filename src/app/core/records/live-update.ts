import type { PartnerStatus } from './enums';

/** Whether a newer bundle of the app waits to be fetched. */
export interface UpdateCheckResult {
  available: boolean;
}

/** Handed to the live-update service as it is. */
export type LiveUpdateConfig = Record<string, unknown>;

/** A file of a bundle, by which a download is checked before it runs. */
export interface BundleFile {
  href: string;
  size: number;
  /** "sha256-" and the digest in base64. */
  integrity: string;
}

/** Whether an organiser's ticketing answers. */
export interface PartnerStatusRecord {
  status: PartnerStatus;
}
