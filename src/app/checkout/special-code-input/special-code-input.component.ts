import { Component, input, output } from '@angular/core';
import type { PerformanceId, SpecialCodeValidation } from '@app/core/records';

/** Follows. */
@Component({ selector: 'qz-special-code-input', template: '' })
export class SpecialCodeInputComponent {
  readonly performanceId = input<PerformanceId | null>();
  readonly qzValidationResponse = output<SpecialCodeValidation>();
}
