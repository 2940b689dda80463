import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { filter, firstValueFrom, from, takeUntil, timeout } from 'rxjs';
import { ANSWER_TIMEOUT_MS } from '@app/core/http/api';
import { answerOf } from '@app/core/overlays/answer-of';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import { injectModalController } from '@app/core/overlays/overlay-controllers';
import type { Contact, ContactForm, PerformanceId, SeatReservation, User } from '@app/core/records';
import { injectStillHere } from '@app/core/routing/still-here';

/** What the form closes with. */
export interface CustomerFormResult {
  /** The profile has been saved. */
  canContinue: boolean;
  /** The saved contact, when the form is about a single ticket. */
  model?: Contact;
  /** The customer goes on without giving the data, where that is allowed. */
  refuse: boolean;
}

/** The ticket that a form is about. */
export interface TicketOfForm {
  performanceId: PerformanceId;
  seatReservation: SeatReservation;
  /** All tickets that are bought together. */
  seatReservations: Iterable<SeatReservation>;
  /** Whom the ticket is for, if that is known. */
  user?: User;
}

/**
 * Opens the form in which customers add to their profile what a booking asks for, or say who comes with a ticket. The
 * result is undefined when they close it without a decision, or leave the page before it is ready. The booking's
 * loading overlay stays until then, and closes however this ends.
 */
export function injectCustomerForm() {
  const loadingProvider = inject(LoadingProvider);
  const modalController = injectModalController();
  const router = inject(Router);
  const rememberPage = injectStillHere();

  return async (
    form: ContactForm | Promise<ContactForm>,
    ticket?: TicketOfForm,
  ): Promise<CustomerFormResult | undefined> => {
    const isStillHere = rememberPage();
    const hasLeft$ = router.events.pipe(filter(() => !isStillHere()));
    try {
      const parts = Promise.all([
        form,
        import('./personal-information-form/personal-information-form.page'),
        modalController(),
      ]);
      const loaded = await firstValueFrom(from(parts).pipe(timeout(ANSWER_TIMEOUT_MS), takeUntil(hasLeft$)), {
        defaultValue: undefined,
      });
      await loadingProvider.dismiss();
      if (!loaded || !isStillHere()) return undefined;
      const [contactForm, { PersonalInformationFormPage }, controller] = loaded;
      const modal = await controller.create({
        component: PersonalInformationFormPage,
        componentProps: { contactForm, ...ticket },
      });
      return (await answerOf<CustomerFormResult>(modal, 'onWillDismiss')).data;
    } finally {
      await loadingProvider.dismiss();
    }
  };
}
