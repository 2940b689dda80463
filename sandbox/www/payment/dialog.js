// @ts-check

/**
 * A window of an outside provider, as the sandbox draws it. It lies above everything else in the page, and gives the
 * name of the button that has closed it.
 * @param {{ title: string, text: string, buttons: Record<string, string> }} content
 * @returns {Promise<string>}
 */
export function askProvider({ title, text, buttons }) {
  const dialog = document.createElement('dialog');
  dialog.setAttribute('aria-label', title);
  dialog.style.cssText =
    'max-width: 320px; padding: 24px; border: 0; border-radius: 16px; font: 16px/1.4 system-ui, sans-serif';

  const mark = document.createElement('small');
  mark.textContent = isGerman() ? 'Attrappe der Sandbox' : 'Stand-in of the sandbox';
  mark.style.cssText = 'padding: 2px 8px; border-radius: 8px; background: #ffe08a; color: #000';
  const heading = document.createElement('h2');
  heading.textContent = title;
  const message = document.createElement('p');
  message.textContent = text;
  dialog.append(mark, heading, message);

  return new Promise((resolve) => {
    for (const [name, label] of Object.entries(buttons)) {
      const button = document.createElement('button');
      button.textContent = label;
      button.style.cssText =
        'display: block; width: 100%; min-height: 44px; margin-top: 8px; background: #eee';
      button.onclick = () => {
        dialog.remove();
        resolve(name);
      };
      dialog.append(button);
    }
    // The Escape key would leave the question unanswered.
    dialog.oncancel = (event) => event.preventDefault();
    document.body.append(dialog);
    dialog.showModal();
  });
}

export const isGerman = () => document.documentElement.lang.startsWith('de');
