/*
 * Maps the names of page variants to loaders, each with its own dynamic import, so a variant's
 * code is fetched when its loader is called and not before.
 */
import type { EditionPages } from '@app/core/routing/edition-pages';

export const EventPages: EditionPages = {
  default: async () => (await import('./event/event.page')).EventPage,
  glimmer: async () => (await import('./event-glimmer/event-glimmer.page')).EventGlimmerPage,
};

export const BookingOptionPages: EditionPages = {
  default: async () => (await import('./booking-options/booking-options.page')).BookingOptionsPage,
  glimmer: async () =>
    (await import('./booking-options-glimmer/booking-options-glimmer.page')).BookingOptionsGlimmerPage,
};
