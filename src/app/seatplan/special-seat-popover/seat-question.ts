/*
 * Turns a tap on a special seat into a popover and its answer into a seat type. The outer function
 * collects what it needs from the injector, and the function it returns can then be called for any
 * number of taps.
 */
import { inject } from '@angular/core';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { answerOf } from '@app/core/overlays/answer-of';
import { injectText } from '@app/core/overlays/inject-text';
import { PopoverController } from '@app/core/overlays/popover-controller';
import type { SpecialSeatType } from '@app/core/records';
import type { SeatplanActions } from '@app/store/seatplan/seatplan.actions';
import type { SpecialSeatAnswer } from './special-seat-popover.component';
import { SpecialSeatPopoverComponent } from './special-seat-popover.component';

type SpecialSeatTap = ReturnType<typeof SeatplanActions.confirmSpecialSeatType>;

/** Asks beside a tapped seat how it will be used. Undefined when the user would rather not have it. */
export function injectSeatQuestion(): (tap: SpecialSeatTap) => Promise<SpecialSeatType | undefined> {
  // `inject` works only in an injection context, which is gone by the time a seat is tapped.
  const popoverController = inject(PopoverController);
  const text = injectText();
  const saleschannelConfig = inject(SALESCHANNEL_CONFIG);

  return async ({ seatId, performanceId, specialSeatType, clickEvent }) => {
    const popover = await popoverController.create({
      component: SpecialSeatPopoverComponent,
      componentProps: { seatId, performanceId, specialSeatType },
      htmlAttributes: {
        role: 'dialog',
        'aria-label': text('seatplan.seat-popover.select-button'),
      },
      event: clickEvent,
      reference: 'event',
      cssClass: 'seat-popover',
      mode: saleschannelConfig().APP_CONFIG.mode?.popoverMode,
    });
    const { data } = await answerOf<SpecialSeatAnswer>(popover, 'onWillDismiss');
    // A type that was picked wins. Otherwise agreeing returns the tapped type, so PARTIAL stays
    // PARTIAL, and closing without data gives undefined.
    return data?.selectSpecialSeatType ?? (data?.acceptSpecialSeatType ? specialSeatType : undefined);
  };
}
