import { inject, Injectable } from '@angular/core';
import { Store } from '@ngrx/store';
import { defer, firstValueFrom, timeout } from 'rxjs';
import { ErrorProvider } from '@app/core/errors/error.provider';
import { rollbar } from '@app/core/errors/rollbar';
import { ANSWER_TIMEOUT_MS } from '@app/core/http/api';
import { injectWhileLoading } from '@app/core/overlays/while-loading';
import type { GapSeatAnswer } from '@app/core/platform/seatplan-algorithms.port';
import { SeatplanAlgorithmsPort } from '@app/core/platform/seatplan-algorithms.port';
import type { PerformanceId, Seat, SeatGapConfiguration } from '@app/core/records';
import { injectKnownKey } from '@app/shared/pipes/known.pipe';
import { showToast } from '@app/store/overlays/toast.actions';
import { SeatplanProvider } from './seatplan.provider';

const ERRORS = 'seatplan.algorithms.error';

/** Chooses seats where guests keep a distance, with a script that is loaded at the first tap on such a seat. */
@Injectable({ providedIn: 'root' })
export class GapSeatsProvider {
  private readonly store = inject(Store);
  private readonly known = injectKnownKey();
  private readonly rollbar = inject(rollbar);
  private readonly errorProvider = inject(ErrorProvider);
  private readonly whileLoading = injectWhileLoading();
  private readonly seatplanProvider = inject(SeatplanProvider);
  private readonly port = inject(SeatplanAlgorithmsPort);
  private installation?: Promise<void>;

  /** Undefined as long as the script isn't loaded. If there is no block for the seat, the user is told why. */
  chooseSeats(
    performanceId: PerformanceId,
    { trueExternalId }: Seat,
    numberOfSeats: number,
    validation: SeatGapConfiguration['seatSelectionValidation'],
  ): GapSeatAnswer | undefined {
    const { algorithms } = this.port;
    if (!algorithms) {
      this.installation ??= this.installForNextTap().finally(() => (this.installation = undefined));
      return undefined;
    }
    try {
      const seats = [...this.seatplanProvider.getSeats().values()];
      const answer = algorithms.calculateSeats({ trueExternalId, numberOfSeats, seats }, validation);
      if (answer.errorMessage === `${ERRORS}.endlessloop`) {
        this.rollbar.critical(
          `Seatplan Algorithm: Endless Loop Encountered at performance: ${performanceId}, seat: ${trueExternalId}`,
        );
      }
      if (answer.errorMessage) this.explain(`${answer.errorMessage}.${validation}`);
      return answer;
    } catch (error) {
      this.rollbar.error(error);
      return undefined;
    }
  }

  /** Rejects when the script can't be had, or is not the one that this version of the app knows. */
  async loadSeatplanAlgorithms(): Promise<void> {
    await firstValueFrom(defer(() => this.port.load()).pipe(timeout(ANSWER_TIMEOUT_MS)));
  }

  /** Whether seats can be chosen now. If not, the user has been told. */
  async install(): Promise<boolean> {
    if (this.port.algorithms) return true;
    const isThere = await this.whileLoading(this.loadSeatplanAlgorithms()).then(
      () => true,
      () => false,
    );
    if (!isThere) await this.errorProvider.presentErrorAlert(`${ERRORS}.not-loaded.not-loaded-restart`);
    return isThere;
  }

  /** The tap is over by the time the script is there, so the user is asked for another one. */
  private async installForNextTap(): Promise<void> {
    if (await this.install()) {
      await this.errorProvider.presentErrorAlert(`${ERRORS}.not-loaded.loaded-try-again`);
    }
  }

  private explain(key: string): void {
    this.store.dispatch(showToast(this.known(key, `${ERRORS}.notenoughspace.default`)));
  }
}
