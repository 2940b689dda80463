import { inject, Injectable } from '@angular/core';
import type { Seat, SeatGapConfiguration } from '@app/core/records';
import { SALESCHANNEL_CONFIG } from '../config/saleschannel-config.token';
import { ScriptLoader } from './script-loader';

export interface GapSeatRequest {
  /** Names the seat around which the block is chosen. */
  trueExternalId: string;
  numberOfSeats: number;
  /** The whole plan. */
  seats: Seat[];
}

export interface GapSeatAnswer {
  /** Gap seats stay free beside the others. */
  seats?: { seat: Seat; gapSeat: boolean }[];
  /** The first part of a translation key. */
  errorMessage?: string;
}

export interface SeatplanAlgorithms {
  calculateSeats(
    request: GapSeatRequest,
    validation: SeatGapConfiguration['seatSelectionValidation'],
  ): GapSeatAnswer;
}

/** Chooses seats that keep a distance from other guests, with a script that is maintained apart from the app. */
@Injectable({ providedIn: 'root' })
export class SeatplanAlgorithmsPort {
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly scripts = inject(ScriptLoader);

  /** Undefined until the script has loaded. */
  get algorithms(): SeatplanAlgorithms | undefined {
    return (window as { SeatplanAlgorithms?: SeatplanAlgorithms }).SeatplanAlgorithms;
  }

  /** Rejects without a configured digest, by which the browser checks the script before running it. */
  async load(): Promise<void> {
    const { algorithmsScriptUrl: url, algorithmsScriptIntegrity: integrity } =
      this.saleschannelConfig().APP_CONFIG.pages.seatplan ?? {};
    if (!url || !integrity) throw new Error('This edition has no script that chooses seats.');
    await this.scripts.load(url, integrity);
    if (!this.algorithms) throw new Error('The script that chooses seats has brought none.');
  }
}
