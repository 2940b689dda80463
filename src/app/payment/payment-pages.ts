import type { EditionPages } from '@app/core/routing/edition-pages';

/** The payment page by edition key. */
export const components: EditionPages = {
  default: async () => (await import('./payment-default/payment-default.page')).PaymentDefaultPage,
  glimmer: async () => (await import('./payment-page/payment-page.component')).PaymentPageComponent,
};
