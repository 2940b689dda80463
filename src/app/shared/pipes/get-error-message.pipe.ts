import type { PipeTransform } from '@angular/core';
import { inject, Pipe } from '@angular/core';
import type { InterpolationParameters } from '@ngx-translate/core';
import { ErrorProvider } from '@app/core/errors/error.provider';
import type { ErrorContext } from '@app/core/records';

interface ErrorMessageOptions {
  context?: ErrorContext;
  translateParams?: InterpolationParameters;
  skipRollbar?: boolean;
}

/** The text for a failure, which isn't reported by default: a template may ask for the text again and again. */
@Pipe({ name: 'getErrorMessage' })
export class GetErrorMessagePipe implements PipeTransform {
  private readonly errorService = inject(ErrorProvider);

  transform(
    error: unknown,
    { context, translateParams, skipRollbar = true }: ErrorMessageOptions = {},
  ): string {
    return this.errorService.getErrorMessage(error, context, translateParams, skipRollbar);
  }
}
