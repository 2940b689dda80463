/*
 * Leads from the chosen evenings to the payment: it asks for contact details if the package wants
 * them, has the back end judge the reservation, and then either readies the payment or explains
 * the refusal. The result tells the caller which step to show. Nothing is kept between calls, so
 * another try goes through the whole sequence again.
 */
import { inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { firstValueFrom } from 'rxjs';
import { injectCustomerForm } from '@app/account/customer-form';
import { injectNotice } from '@app/core/overlays/inject-notice';
import type { ContactForm, Package, PackageReservation } from '@app/core/records';
import { PackageReservationState } from '@app/core/records';
import { injectStillHere } from '@app/core/routing/still-here';
import { injectAsk } from '@app/store/inject-ask';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { SeatplanActions } from '@app/store/seatplan/seatplan.actions';
import { PackageReservationProvider } from '../package-reservation.provider';
import { personCount } from '../person-count';
import { refusalOf } from './booking-refusal';

/**
 * Everything between the evenings of a package and its payment: the details that the organiser wants, and the question
 * whether the package is complete. Says what to show next, or undefined when the customer has to stay.
 */
export function injectPreparePayment(): (pkg: Package) => Promise<'payment' | 'people' | undefined> {
  // All of these are injected up front, since the returned function runs later, outside an
  // injection context.
  const store = inject(Store);
  const ask = injectAsk();
  const notice = injectNotice();
  const rememberPage = injectStillHere();
  const askForContact = injectCustomerForm();
  const reservationProvider = inject(PackageReservationProvider);

  // The selected tickets are dispatched before the question whether they are bookable. Only the
  // success action leads on to the payment; an error or no answer gives undefined.
  async function layOutPayment({ selectedItems = [], ...reservation }: PackageReservation) {
    store.dispatch(
      SeatplanActions.selectedTickets({
        eventItems: selectedItems.map(({ performance }) => performance),
        ticketCount: personCount(reservation),
      }),
    );
    const { isBookable, isBookableSuccess, isBookableError } = PaymentActions;
    const request = isBookable({ navigation: { redirectUrl: null } });
    const answer = await ask(request, [isBookableSuccess, isBookableError]);
    return answer?.type === isBookableSuccess.type ? 'payment' : undefined;
  }

  return async (pkg) => {
    const { customerForm = {} } = pkg;
    if (Object.keys(customerForm).length) {
      // A form that ends without a result counts as neither flag set, which stops here before the
      // back end is asked. `refuse` goes on just as `canContinue` does.
      const { canContinue, refuse } = (await askForContact(customerForm as ContactForm)) ?? {};
      if (!canContinue && !refuse) return undefined;
    }
    // Taken before the request and asked after it, so an answer that comes too late is not tracked
    // and opens no notice. A failed request gives null, and the provider has told the customer by
    // then.
    const isStillHere = rememberPage();
    const reservation = await firstValueFrom(reservationProvider.isBookable$(pkg.id));
    if (!reservation || !isStillHere()) return undefined;
    reservationProvider.trackIsBookable(reservation, pkg);
    if (reservation.status === PackageReservationState.BOOKABLE) return layOutPayment(reservation);

    const { leadsToPeople, ...texts } = refusalOf(reservation, pkg);
    await notice(texts);
    return leadsToPeople ? 'people' : undefined;
  };
}
