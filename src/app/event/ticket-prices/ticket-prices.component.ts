/*
 * Hands the ticket prices from its input to the template, together with the seat plan settings of
 * the sales channel.
 */
import { CurrencyPipe } from '@angular/common';
import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { TicketPrice } from '@app/core/records';
import { WithFeePipe } from '@app/shared/pipes/with-fee.pipe';

/** What each ticket category costs, in the colour of its seats on the plan. */
@Component({
  selector: 'qz-ticket-prices',
  imports: [CurrencyPipe, TranslatePipe, WithFeePipe],
  templateUrl: './ticket-prices.component.html',
  styleUrl: './ticket-prices.component.css',
})
export class TicketPricesComponent {
  readonly ticketPrices = input.required<readonly TicketPrice[]>();

  /**
   * The configuration is read once, on creation, so a later change of it doesn't reach a component
   * that already exists.
   */
  protected readonly seatplanConfig = inject(SALESCHANNEL_CONFIG)().APP_CONFIG.pages.seatplan;
}
