import type { Language } from '../language.ts';

/** Works out a record only once for each language: lists hold a thousand of them, and none ever changes. */
export function remember<T extends object, R>(describe: (thing: T, language: Language) => R) {
  const known = { de: new WeakMap<T, R>(), en: new WeakMap<T, R>() };
  return (thing: T, language: Language): R => {
    const record = known[language].get(thing) ?? describe(thing, language);
    known[language].set(thing, record);
    return record;
  };
}
