export type Language = 'de' | 'en';

/** One text for both languages, or one for each. */
export type Localized = string | Record<Language, string>;

export const inLanguage = (text: Localized, language: Language) =>
  typeof text === 'string' ? text : text[language];

/** How dates are written. */
export const localeOf = (language: Language) => (language === 'en' ? 'en-GB' : language);
