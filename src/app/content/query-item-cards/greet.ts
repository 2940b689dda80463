import type { Html, User } from '@app/core/records';
import { asHtml, fillPlaceholders, Salutation } from '@app/core/records';

type Greeted = Pick<User, 'firstname' | 'lastname' | 'salutation' | 'externalSalutation'>;

const SPOKEN: readonly Salutation[] = [Salutation.MS, Salutation.MR, Salutation.COMPANY];

/** Fills "$salutation", "$firstName" and "$lastName" of a title. */
export function greet(
  title: Html | undefined,
  user: Greeted | undefined,
  translate: (key: string) => string,
): Html {
  const { firstname, lastname, salutation, externalSalutation } = user ?? {};
  const hasWord = salutation && SPOKEN.includes(salutation);
  return fillPlaceholders(title, {
    firstName: asHtml(firstname),
    lastName: asHtml(lastname),
    salutation: asHtml(
      externalSalutation || (hasWord ? translate(`auth.salutation.options.${salutation}`) : ''),
    ),
  });
}
