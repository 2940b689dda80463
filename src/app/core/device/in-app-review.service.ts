/*
 * Decides whether to ask for a store rating and records when the dialog counts as seen.
 * `showRating` checks the edition's switch, the store and the stored record in that order, then
 * passes the store's events to `follow`. On Android any event writes the record; elsewhere
 * 'requested' starts a timer that 'shown' has to beat, and only 'shown' writes it.
 */
import { inject, Injectable } from '@angular/core';
import { SALESCHANNEL_CONFIG } from '../config/saleschannel-config.token';
import { rollbar } from '../errors/rollbar';
import { RUNTIME } from '../platform/runtime';
import type { StoreReviewEvent } from '../platform/store-review.port';
import { StoreReviewPort } from '../platform/store-review.port';
import { StorageKey } from '../storage/storage-key';
import { StorageService } from '../storage/storage.service';

interface ShownDialog {
  majorAppVersion: string;
  dialogShown: boolean;
}

/** Asks customers for a rating in the store, until they have seen its dialog once in a major version. */
@Injectable({ providedIn: 'root' })
export class InAppReviewService {
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly runtime = inject(RUNTIME);
  private readonly storage = inject(StorageService);
  private readonly storeReview = inject(StoreReviewPort);
  private readonly rollbar = inject(rollbar);

  /** How many milliseconds the store's dialog may take to appear. */
  private readonly MAX_DIALOG_WAIT_TIME = 5000;
  /**
   * Belongs to the latest request; the Android path never sets it.
   */
  private ratingTimerId?: ReturnType<typeof setTimeout>;

  async showRating(): Promise<void> {
    if (!this.saleschannelConfig().APP_CONFIG.launchAppStoreReview) return;
    try {
      // Storage is read only if the store has a dialog. A rejection from either is reported, and
      // nobody is asked.
      if (!(await this.storeReview.isSupported()) || (await this.getDialogShown())) return;
    } catch (error) {
      this.rollbar.error(error);
      return;
    }
    // `showRating` resolves once subscribed, before the outcome is known, so later failures arrive
    // in the `error` callback and not in the `catch` above.
    this.storeReview.requestRating$().subscribe({
      next: (event) => this.follow(event),
      error: (error) => this.rollbar.error(error),
    });
  }

  async getDialogShown(): Promise<boolean> {
    const record = await this.storage.get<ShownDialog>(StorageKey.KEY_IN_APP_REVIEW);
    const { majorAppVersion } = this;
    // A record of '2024' blocks the dialog in 2024.12.3.4 but not in 2025.1.0.0. Without a major
    // version nothing counts as shown.
    return Boolean(majorAppVersion && record?.dialogShown && record.majorAppVersion === majorAppVersion);
  }

  async setDialogShown(): Promise<void> {
    const { majorAppVersion } = this;
    if (!majorAppVersion) return;
    const record: ShownDialog = { majorAppVersion, dialogShown: true };
    // One key holds one record, so a new major version overwrites the previous one.
    await this.storage.set(StorageKey.KEY_IN_APP_REVIEW, record);
  }

  private get majorAppVersion(): string {
    // A version without dots is returned whole.
    return this.saleschannelConfig().VERSION.split('.')[0];
  }

  /** Remembers that the dialog was seen. Android reports only the request for it, so there the request counts. */
  private follow(event: StoreReviewEvent): void {
    if (this.runtime.platform === 'android') {
      void this.setDialogShown();
      return;
    }
    console.info(`Rating dialog: ${event}`);
    if (event === 'requested') {
      // Keeps a single timer running, so a repeated request starts the wait afresh and cannot
      // cause two warnings.
      clearTimeout(this.ratingTimerId);
      this.ratingTimerId = setTimeout(
        () => console.warn(`Rating dialog was not shown (after ${this.MAX_DIALOG_WAIT_TIME}ms)`),
        this.MAX_DIALOG_WAIT_TIME,
      );
    } else if (event === 'shown') {
      // Without this the warning would still appear after a dialog that was shown in time.
      clearTimeout(this.ratingTimerId);
      void this.setDialogShown();
    }
  }
}
