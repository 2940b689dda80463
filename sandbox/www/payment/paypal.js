// @ts-check

/** Stands in for PayPal's SDK: a button, and a window that asks whether to pay. */
(() => {
  // Loading starts with the script, not with the first tap; ask waits for it.
  const dialog = import('./dialog.js');
  const done = () => Promise.resolve();

  /** @type {NonNullable<import('@paypal/paypal-js').PayPalNamespace['Buttons']>} */
  const Buttons = ({ style, createOrder, onInit, onClick, onApprove, onCancel, onError } = {}) => {
    const button = document.createElement('button');
    button.textContent = 'PayPal (Sandbox)';
    button.style.cssText = `
      width: 100%; height: ${style?.height ?? 40}px; border: 2px dashed #003087; border-radius: 4px;
      background: #ffc439; color: #003087; font: bold 13px system-ui, sans-serif`;

    button.onclick = async () => {
      // A second tap would lead to the window that is open already.
      button.disabled = true;
      try {
        // The order of steps matters: onClick has to finish before an order is created, and the
        // window opens only when there is an order ID to hand to onApprove or onCancel.
        await onClick?.({}, { resolve: done, reject: done });
        const orderID = await /** @type {() => Promise<string>} */ (createOrder)();
        const decision = await ask();
        // Thrown so that the chosen error takes the same way to onError as a callback that fails.
        if (decision === 'error') throw new Error('The window of PayPal has failed.');
        if (decision === 'cancel') onCancel?.({ orderID }, { redirect() {} });
        else await onApprove?.({ orderID }, { redirect() {}, restart() {} });
      } catch (error) {
        onError?.(/** @type {Record<string, unknown>} */ (error));
      }
      // Reached after an error or a cancellation too, so the customer can tap again; after a
      // payment, only once onApprove has finished.
      button.disabled = false;
    };

    return {
      async render(container) {
        const parent = typeof container === 'string' ? document.querySelector(container) : container;
        if (!parent) throw new Error(`There is no ${container}.`);
        parent.append(button);
        // Told only when the button is in the page.
        onInit?.({}, { enable: done, disable: done });
      },
      async close() {
        button.remove();
      },
      updateProps: done,
      isEligible: () => true,
      hasReturned: () => false,
      resume() {},
    };
  };

  // Gives the key of the tapped button, not its label. The click handler compares these keys, so
  // they must be the same in both languages.
  async function ask() {
    const { askProvider, isGerman } = await dialog;
    return askProvider({
      title: 'PayPal',
      text: isGerman() ? 'Möchtest du diese Bestellung bezahlen?' : 'Do you want to pay for this order?',
      buttons: isGerman()
        ? { approve: 'Bezahlen', cancel: 'Abbrechen', error: 'Fehler auslösen' }
        : { approve: 'Pay', cancel: 'Cancel', error: 'Cause an error' },
    });
  }

  window.paypal = { version: 'sandbox', Buttons };
})();
