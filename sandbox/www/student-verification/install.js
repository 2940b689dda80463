// @ts-check

/**
 * @import {
 *   StudentVerificationFrame, StudentVerificationLibrary, VerificationState
 * } from '../../../src/app/core/platform/student-verification.port.ts'
 */

/**
 * Stands in for the library of the student verification. It puts the service's page into a frame, and hands on what the
 * two tell each other.
 */
(() => {
  /** @implements {StudentVerificationFrame} */
  class InlineFrame {
    element = document.createElement('iframe');
    /** @type {Partial<Record<string, (state: VerificationState) => void>>} */
    listeners = {};
    person = {};

    /**
     * @param {HTMLElement} container
     * @param {string} address
     */
    constructor(container, address) {
      this.element.className = 'student-verification';
      this.element.title = document.documentElement.lang.startsWith('de')
        ? 'Studierst du?'
        : 'Are you a student?';
      this.element.src = address;
      // The page around it scrolls by keyboard once something in it has the focus.
      this.element.tabIndex = 0;
      addEventListener('message', ({ data, source }) => {
        if (source && source === this.element.contentWindow) this.receive(data);
      });
      container.append(this.element);
    }

    /** @type {(message: { event: string, currentStep: string }) => void} */
    receive({ event, currentStep }) {
      if (event === 'ON_VERIFICATION_READY') this.tellPerson();
      this.listeners[event]?.({ currentStep });
    }

    /** @type {StudentVerificationFrame['setViewModel']} */
    setViewModel(person) {
      this.person = person;
      this.tellPerson();
    }

    tellPerson() {
      this.element.contentWindow?.postMessage(this.person, '*');
    }

    /** @type {StudentVerificationFrame['on']} */
    on(event, listener) {
      this.listeners[event] = listener;
    }
  }

  /** @satisfies {StudentVerificationLibrary} */
  const sheerId = {
    /** @type {StudentVerificationLibrary['loadInlineIframe']} */
    loadInlineIframe: (container, address) => new InlineFrame(container, address),
  };
  Object.assign(window, { sheerId });
})();
