// @ts-check

/**
 * @import {
 *   Appearance, CreatePaymentMethodFromElements, PaymentIntent, PaymentIntentResult, PaymentMethod, PaymentMethodResult,
 *   SetupIntent, SetupIntentResult, Stripe, StripeConstructor, StripeElements, StripeElementsOptionsMode, StripeError
 * } from '@stripe/stripe-js'
 */

/**
 * Stands in for Stripe.js: a card field that takes any number, and a bank that asks whether to pay.
 *
 * The last four digits of a card say what becomes of it. They end its token, by which the sandbox decides about an
 * order. A card that is to be kept is tried at once.
 */
(() => {
  /** @type {Partial<Record<string, string>>} */
  const REFUSED_BY_BANK = { '0002': 'card_declined', '0069': 'expired_card' };
  const ASKS_BANK = '3155';

  /** @type {(de: string, en: string) => string} */
  const say = (de, en) => (document.documentElement.lang.startsWith('de') ? de : en);

  /** @type {(name: string, label: string, placeholder: string, pattern: string, error: string) => string} */
  const fieldOf = (name, label, placeholder, pattern, error) => `
    <div>
      <label class="Label" for="${name}">${label}</label>
      <input class="Input" id="${name}" autocomplete="cc-${name}" inputmode="numeric" required
        placeholder="${placeholder}" pattern="${pattern}" aria-describedby="${name}-error" />
      <span class="Error" id="${name}-error" role="alert" data-text="${error}"></span>
    </div>`;

  /** @type {(rule: [string, Record<string, string>]) => string} */
  const cssOf = ([selector, properties]) =>
    `${selector} { ${Object.entries(properties)
      .map((property) => property.join(': '))
      .join('; ')} }`;

  /** @type {(appearance?: Appearance) => string} */
  const formOf = ({ variables, rules = {} } = {}) => `
    <style>
      label { display: block; margin-bottom: 4px; }
      form { display: grid; grid-template-columns: 1fr 1fr; gap: 12px; color: ${variables?.colorText};
        font: ${variables?.fontSizeBase}/1.4 ${variables?.fontFamily}, sans-serif; }
      form > :nth-child(-n + 2) { grid-column: 1 / -1; }
      mark { justify-self: start; padding: 2px 8px; border-radius: 8px; background: #ffe08a; font-size: 13px; }
      .Input { box-sizing: border-box; width: 100%; height: 48px; padding: 0 12px; border: 1px solid #767676;
        border-radius: 8px; background: #fff; color: inherit; font: inherit; }
      .Input[aria-invalid=true] { border-color: #c0271f; }
      .Error { color: #c0271f; font-size: 14px; }
      ${Object.entries(rules).map(cssOf).join(' ')}
    </style>
    <form novalidate>
      <mark>${say('Attrappe der Sandbox', 'Stand-in of the sandbox')}</mark>
      ${fieldOf('number', say('Kartennummer', 'Card number'), '4242 4242 4242 4242', '(\\d ?){13,19}', say('Die Kartennummer ist unvollständig.', 'Your card number is incomplete.'))}
      ${fieldOf('exp', say('Gültig bis', 'Expiry date'), say('MM/JJ', 'MM/YY'), '(0[1-9]|1[0-2])/\\d\\d', say('Das Ablaufdatum ist ungültig.', 'Your expiry date is invalid.'))}
      ${fieldOf('csc', 'CVC', '123', '\\d{3,4}', say('Der CVC ist unvollständig.', 'Your CVC is incomplete.'))}
    </form>`;

  /** The card field, which is also the group that it belongs to. */
  class CardField {
    host = document.createElement('div');
    root = this.host.attachShadow({ mode: 'open' });

    /** @param {StripeElementsOptionsMode} options */
    constructor({ appearance }) {
      this.root.innerHTML = formOf(appearance);
      this.inputs = [...this.root.querySelectorAll('input')];
      for (const input of this.inputs) {
        input.oninput = () => {
          const digits = input.value.replace(/\D/g, '');
          if (input.id === 'number') input.value = digits.replace(/\d{4}(?=\d)/g, '$& ');
          if (input.id === 'exp') input.value = digits.slice(0, 4).replace(/^\d\d(?=\d)/, '$&/');
          this.mark(input, true);
        };
      }
    }

    /** @type {(input: HTMLInputElement, isValid: boolean) => void} */
    mark(input, isValid) {
      input.ariaInvalid = String(!isValid);
      const error = /** @type {HTMLElement} */ (input.nextElementSibling);
      error.textContent = isValid ? '' : (error.dataset['text'] ?? '');
    }

    /** @returns {Promise<{ error?: StripeError }>} */
    async submit() {
      const { exp_month, exp_year } = this.card;
      const isOver = new Date(exp_year, exp_month) < new Date();
      const wrong = this.inputs.filter((input) => !input.checkValidity() || (input.id === 'exp' && isOver));
      for (const input of this.inputs) this.mark(input, !wrong.includes(input));
      wrong[0]?.focus();
      return wrong.length ? { error: { type: 'validation_error', code: `incomplete_${wrong[0].id}` } } : {};
    }

    get card() {
      const [number, expiry] = this.inputs.map(({ value }) => value);
      const [month, year] = expiry.split('/').map(Number);
      return { last4: number.slice(-4), exp_month: month, exp_year: 2000 + year };
    }

    create() {
      return this;
    }

    /** @type {(event: string, listener: (event: { elementType: 'payment' }) => void) => CardField} */
    on(event, listener) {
      if (event === 'ready') this.tellReady = () => listener({ elementType: 'payment' });
      return this;
    }

    /** @type {(place: string | HTMLElement) => void} */
    mount(place) {
      const parent = typeof place === 'string' ? document.querySelector(place) : place;
      if (!parent) throw new Error('There is no place for the card field.');
      parent.append(this.host);
      setTimeout(() => this.tellReady?.());
    }

    destroy() {
      this.host.remove();
    }
  }

  async function askBank() {
    const { askProvider } = await import('./dialog.js');
    const answer = await askProvider({
      title: say('Deine Bank', 'Your bank'),
      text: say('Bitte bestätige, dass du es bist.', 'Please confirm that it is you.'),
      buttons: { confirm: say('Bestätigen', 'Confirm'), refuse: say('Ablehnen', 'Decline') },
    });
    return answer === 'confirm';
  }

  /** @type {(code: string) => { error: StripeError }} */
  const refuse = (code) => ({ error: { type: 'card_error', code } });

  /** @satisfies {Partial<Record<keyof Stripe, unknown>>} */
  const sdk = {
    /** @param {StripeElementsOptionsMode} options */
    elements: (options) => new CardField(options),

    /** @type {(options: CreatePaymentMethodFromElements) => Promise<PaymentMethodResult>} */
    async createPaymentMethod({ elements, params }) {
      const { card } = /** @type {CardField} */ (/** @type {unknown} */ (elements));
      const id = `pm_${Date.now()}-${card.last4}`;
      return { paymentMethod: /** @type {PaymentMethod} */ ({ id, card, ...params }) };
    },

    /** @type {(options: { elements: StripeElements, clientSecret: string }) => Promise<SetupIntentResult>} */
    async confirmSetup({ elements, clientSecret }) {
      const { paymentMethod } = await sdk.createPaymentMethod({ elements });
      const last4 = paymentMethod?.card?.last4 ?? '';
      const refusal = REFUSED_BY_BANK[last4];
      if (refusal) return refuse(refusal);
      if (last4 === ASKS_BANK && !(await askBank())) return refuse('setup_intent_authentication_failure');
      const [id] = clientSecret.split('_secret_');
      return { setupIntent: /** @type {SetupIntent} */ ({ id, payment_method: paymentMethod?.id }) };
    },

    /** @type {(clientSecret: string) => Promise<PaymentIntentResult>} */
    async handleCardAction(clientSecret) {
      if (!(await askBank())) return refuse('payment_intent_authentication_failure');
      const [id] = clientSecret.split('_secret_');
      return { paymentIntent: /** @type {PaymentIntent} */ ({ id }) };
    },
  };

  window.Stripe = /** @type {StripeConstructor} */ (/** @type {unknown} */ (() => sdk));
})();
