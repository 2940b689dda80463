// @ts-check

/**
 * @import { CreditCardCheckResponse } from '../../../src/app/core/records/payment'
 * @import { HostedField, HostedForm, HostedFormConfig, Payone } from '../../../src/app/core/platform/payone'
 */

/**
 * Stands in for Payone's script: plain fields where the real one draws frames, and a check that takes any card of a known
 * type. The card's last four digits end its token, by which the sandbox decides about an order.
 */
(() => {
  const CARD_TYPES = { V: /^4/, M: /^[25]/, D: /^3/ };
  const REFUSED_CVC = '0127';

  /** @type {Payone['ClientApi']['Language']} */
  const Language = {
    de: { mark: 'Attrappe der Sandbox', pan: 'Kartennummer', month: 'Monat', year: 'Jahr' },
    en: { mark: 'Stand-in of the sandbox', pan: 'Card number', month: 'Month', year: 'Year' },
  };

  /** @type {(texts: Record<string, string>, maxLength: number) => HTMLInputElement} */
  const createInput = ({ mark: placeholder }, maxLength) =>
    Object.assign(document.createElement('input'), { type: 'tel', placeholder, maxLength });

  /** @type {(first: number) => HTMLSelectElement} */
  const createSelect = (first) => {
    const select = document.createElement('select');
    const numbers = Array.from({ length: 12 }, (_, index) => String(first + index).padStart(2, '0'));
    select.append(...['', ...numbers].map((number) => new Option(number)));
    return select;
  };

  /** @implements {HostedForm} */
  class HostedIFrames {
    /** @param {HostedFormConfig} config */
    constructor({ fields, defaultStyle, language }) {
      const texts = /** @type {Record<string, string>} */ (language ?? Language['en']);
      /** @type {<T extends HTMLElement>(field: T, place: HostedField, label?: string) => T} */
      const draw = (field, { selector, iframe }, label = '') => {
        field.ariaLabel = label;
        field.style.cssText = defaultStyle.input;
        Object.assign(field.style, iframe, { background: '#ffe08a' });
        document.getElementById(selector)?.replaceChildren(field);
        return field;
      };
      this.pan = draw(createInput(texts, 23), fields.cardpan, texts['pan']);
      this.month = draw(createSelect(1), fields.cardexpiremonth, texts['month']);
      this.year = draw(createSelect(new Date().getFullYear() - 1), fields.cardexpireyear, texts['year']);
      this.cvc = draw(createInput(texts, 4), fields.cardcvc2, 'CVC');
    }

    isComplete() {
      return [this.pan, this.month, this.year, this.cvc].every(({ value }) => value);
    }

    /** @param {string} callback */
    creditCardCheck(callback) {
      const answer = /** @type {Record<string, (response: CreditCardCheckResponse) => void>} */ (
        /** @type {unknown} */ (window)
      );
      setTimeout(() => answer[callback](this.judge()), 500);
    }

    /** @returns {CreditCardCheckResponse} */
    judge() {
      const pan = this.pan.value.replace(/\D/g, '');
      const digits = pan.slice(-4);
      const cardtype = Object.entries(CARD_TYPES).find(([, pattern]) => pattern.test(pan))?.[0];
      /** @type {(errorcode: string) => CreditCardCheckResponse} */
      const refuse = (errorcode) => ({ status: 'INVALID', errorcode });

      if (!cardtype || pan.length < 13) return refuse('1078');
      // A card can be used until the end of its month.
      if (new Date(Number(this.year.value), Number(this.month.value)) < new Date()) return refuse('33');
      if (!/^\d{3}$/.test(this.cvc.value) || digits === REFUSED_CVC) return refuse('1079');
      return {
        status: 'VALID',
        cardtype,
        pseudocardpan: `hosted-${Number(pan) % 99_991}-${digits}`,
        truncatedcardpan: `●●●● ●●●● ●●●● ${digits}`,
      };
    }
  }

  Object.assign(window, { Payone: { ClientApi: { HostedIFrames, Language } } });
})();
