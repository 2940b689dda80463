import { inject } from '@angular/core';
import { firstValueFrom, from, timeout } from 'rxjs';
import { ANSWER_TIMEOUT_MS } from '@app/core/http/api';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import { injectModalController } from '@app/core/overlays/overlay-controllers';
import type { ContactForm } from '@app/core/records';

/** What the form closes with. */
export interface CustomerFormResult {
  /** The data has been saved. */
  canContinue: boolean;
  /** The customer goes on without giving the data, where that is allowed. */
  refuse: boolean;
}

/**
 * Opens the form in which customers add to their profile what a booking asks for. Nothing comes back when they close it
 * without a decision. The booking's loading overlay stays until the form is ready, and closes however this ends.
 */
export function injectCustomerForm() {
  const loadingProvider = inject(LoadingProvider);
  const modalController = injectModalController();

  return async (form: ContactForm | Promise<ContactForm>): Promise<CustomerFormResult | undefined> => {
    try {
      const parts = Promise.all([
        form,
        import('./personal-information-form/personal-information-form.page'),
        modalController(),
      ]);
      const [contactForm, { PersonalInformationFormPage }, controller] = await firstValueFrom(
        from(parts).pipe(timeout(ANSWER_TIMEOUT_MS)),
      );
      await loadingProvider.dismiss();
      const modal = await controller.create({
        component: PersonalInformationFormPage,
        componentProps: { contactForm },
      });
      // The form may be closed while it is still sliding in.
      const dismissal = modal.onWillDismiss<CustomerFormResult>();
      await modal.present();
      return (await dismissal).data;
    } finally {
      await loadingProvider.dismiss();
    }
  };
}
