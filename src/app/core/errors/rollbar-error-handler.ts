import type { ErrorHandler } from '@angular/core';
import { inject, Injectable } from '@angular/core';
import { rollbar } from './rollbar';

/** Takes what nobody caught: phones report it, a browser shows it as an uncaught error. */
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
