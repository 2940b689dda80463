import type { CreditCard, OrderProcessState, StartOrderResponse } from '../../src/app/core/records/index.ts';
import { ProcessStep, ProcessStepStatus } from '../../src/app/core/records/payment.ts';

interface CardOutcome {
  /** The card is turned down at once, and no order begins. */
  refusal?: Pick<StartOrderResponse, 'errorCode' | 'clearPaymentMethod'>;
  /** The customer has to agree at the bank first. */
  asksBank?: boolean;
  /** The order gets this far. */
  end?: OrderProcessState;
}

const failure = (
  currentProcessStep: ProcessStep,
  failReason: string,
  retryOrderPossible = false,
): CardOutcome => ({
  end: {
    currentProcessStep,
    currentProcessStepStatus: ProcessStepStatus.Failed,
    failReason,
    retryOrderPossible,
  },
});

/** What happens to whoever pays by card, told by its last four digits. All other cards just pay. */
const cardOutcomes: Partial<Record<string, CardOutcome>> = {
  '0002': { refusal: { errorCode: 'card_declined' } },
  '0069': { refusal: { clearPaymentMethod: true } },
  '3155': { asksBank: true },
  '9001': failure(ProcessStep.ReservationPartner, 'SEATSUNAVAILBLEWHILESWAPPING'),
  '9002': failure(ProcessStep.PreAuthorizePayment, 'PAYMENTNOSUFFICIENTFUNDS', true),
  '9003': failure(ProcessStep.OrderPartner, 'SCHEDULINGERROR', true),
  '9004': failure(ProcessStep.FinalizePayment, 'PAYMENTNOTCAPTURED'),
  // The tickets are paid and in the account.
  '9005': failure(ProcessStep.SendTickets, 'MAILERROR'),
  // This order never ends.
  '9006': {
    end: {
      currentProcessStep: ProcessStep.OrderPartner,
      currentProcessStepStatus: ProcessStepStatus.InProgress,
    },
  },
};

/** Finds the outcome by the last four digits, in which the sandbox's card forms end a card's token. */
export const outcomeOf = (card?: CreditCard): CardOutcome =>
  cardOutcomes[card?.pseudocardpan.slice(-4) ?? ''] ?? {};
