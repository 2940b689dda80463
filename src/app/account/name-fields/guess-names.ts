import type { nameControls } from './name-controls';

/** Guesses the names of "anna.meier@example.com". A name that was typed stays, whatever the address. */
export function guessNames({ firstname, lastname }: ReturnType<typeof nameControls>, email: string): void {
  const names = email.split('@')[0].split('.');
  [firstname, lastname].forEach((control, index) => {
    const name = names[index] ?? '';
    if (control.pristine || !control.value) control.reset(name.charAt(0).toUpperCase() + name.slice(1));
  });
}
