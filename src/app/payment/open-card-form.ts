import { answerOf } from '@app/core/overlays/answer-of';
import { injectModalController } from '@app/core/overlays/overlay-controllers';
import { injectWhileLoading } from '@app/core/overlays/while-loading';
import { PaymentProcessingType } from '@app/core/records';
import { injectStillHere } from '@app/core/routing/still-here';

/** Each card provider has a form of its own. */
const load = async (type: PaymentProcessingType) =>
  type === PaymentProcessingType.CC
    ? (await import('./add-credit-card-modal/add-credit-card-modal.component')).AddCreditCardModalComponent
    : (await import('./stripe-add-credit-card-modal/stripe-add-credit-card-modal.component'))
        .StripeAddCreditCardModalComponent;

/**
 * Opens the form for a new card, and gives what it closes with. While its code is downloaded, nobody can buy. Whoever has
 * gone to another page meanwhile is asked nothing there.
 */
export function injectOpenCardForm() {
  const whileLoading = injectWhileLoading();
  const modalController = injectModalController();
  const rememberPage = injectStillHere();
  return async <Result>(type: PaymentProcessingType, componentProps: object): Promise<Result | undefined> => {
    const isStillHere = rememberPage();
    const [component, controller] = await whileLoading(Promise.all([load(type), modalController()]));
    if (!isStillHere()) return undefined;
    const modal = await controller.create({ component, componentProps, backdropDismiss: false });
    return (await answerOf<Result>(modal)).data;
  };
}
