/** Guesses the names of "anna.meier@example.com". */
export function namesFromEmail(email: string): { firstname: string; lastname: string } {
  const [firstname = '', lastname = ''] = email
    .split('@')[0]
    .split('.')
    .map((name) => name.charAt(0).toUpperCase() + name.slice(1));
  return { firstname, lastname };
}
