import type { Type } from '@angular/core';
import { inject } from '@angular/core';
import { SALESCHANNEL_CONFIG } from '../config/saleschannel-config.token';

export type LoadPage = () => Promise<Type<unknown>>;

/** The variants of a page by edition key. Editions without one of their own show the default. */
export interface EditionPages {
  default: LoadPage;
  [edition: string]: LoadPage | undefined;
}

export function loadEditionPage(pages: EditionPages): Promise<Type<unknown>> {
  const { SALESCHANNEL } = inject(SALESCHANNEL_CONFIG)();
  return (pages[SALESCHANNEL] ?? pages.default)();
}
