/*
 * Renders one credit as a row, with its label and optional details on one side and the amount on
 * the other. All of it derives from the single required input, partly through computed signals and
 * partly in the template, so a new credit object refreshes the row and no other state has to be
 * kept in step. The lines for the minimum payment and the last day disappear when their value is
 * falsy.
 */
import { CurrencyPipe } from '@angular/common';
import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { Credit } from '@app/core/records';
import { availableCredit } from '@app/core/records';
import { DateTime } from '@app/core/records/date-time';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';

/** What a credit is for and what is left of it, as the content of a row. */
@Component({
  selector: 'qz-credit',
  imports: [CurrencyPipe, SafeHtmlPipe, TranslatePipe],
  template: `
    @let currency = credit().currency;
    <span class="text">
      <span [innerHTML]="credit().label | safeHtml"></span>
      @if (credit().minimumPayment; as minimumPayment) {
        @let minimum = minimumPayment | currency: currency : 'symbol' : '1.0-2';
        <small>{{ 'specialcode.credits.minimumShort' | translate: { minimum } }}</small>
      }
      @if (lastDay(); as expiration) {
        <small>{{ 'specialcode.credits.expiration' | translate: { expiration } }}</small>
      }
    </span>
    <span class="amount">{{ available() | currency: currency : 'symbol' : '1.2-2' }}</span>
  `,
  styles: `
    :host {
      display: flex;
      gap: 16px;
      align-items: center;
      justify-content: space-between;
      width: 100%;
      padding-block: 10px;
    }

    .text {
      min-width: 0;
      overflow-wrap: break-word;
    }

    small {
      display: block;
      margin-top: 2px;
      color: var(--ion-color-medium);
      font-size: 0.875rem;
    }

    .amount {
      flex: none;
      font-variant-numeric: tabular-nums;
    }
  `,
})
export class CreditComponent {
  readonly credit = input.required<Credit>();

  protected readonly available = computed(() => availableCredit(this.credit()));
  /** A credit expires as its last day ends, which the back end writes as the day after. */
  protected readonly lastDay = computed(() => {
    const { expirationDate } = this.credit();
    // A missing date is passed on as it is, and the template then drops the line. Otherwise a
    // calendar day is taken off, not 24 hours: 2031-03-01T00:00:00 gives 28/02/2031 in en-GB.
    return expirationDate && DateTime.fromISO(expirationDate).minus({ days: 1 }).toFormat('D');
  });
}
