import type { ErrorHandler } from '@angular/core';
import { inject, Injectable } from '@angular/core';
import { rollbar } from './rollbar';

/** Handles uncaught errors: the native app reports them to Rollbar, a browser shows them in its console. */
@Injectable()
export class RollbarErrorHandler implements ErrorHandler {
  private readonly rollbar = inject(rollbar);

  handleError(error: unknown): void {
    if (this.rollbar.enabled) {
      this.rollbar.error((error instanceof Error && error.cause) || error);
    } else {
      // A plain "throw" would end the effect or the repaint that asks for help here.
      reportError(error);
    }
  }
}
