/*
 * Maps an edition key to a function that imports its row on demand, so a row's code is fetched
 * when it is asked for. Callers look up a key, take `default` if that gives undefined, and await
 * the class.
 */
import type { Type } from '@angular/core';
import type { CalendarListEventItemBase } from './calendar-list-event-item-base';

/**
 * The base class is imported as a type, which adds no code here.
 */
type LoadRow = () => Promise<Type<CalendarListEventItemBase>>;

/**
 * Named because `default` and `hollin` share it.
 */
const hollin: LoadRow = async () =>
  (await import('./calendar-list-event-item-hollin/calendar-list-event-item-hollin.component'))
    .CalendarListEventItemHollinComponent;

/** The calendar list's row by edition key. Editions without one of their own show the default. */
export const CalendarListEventItemVariants: Record<string, LoadRow | undefined> & { default: LoadRow } = {
  default: hollin,
  hollin,
  glimmer: async () =>
    (await import('./calendar-list-event-item-glimmer/calendar-list-event-item-glimmer.component'))
      .CalendarListEventItemGlimmerComponent,
  kwr: async () =>
    (await import('./calendar-list-event-item-kwr/calendar-list-event-item-kwr.component'))
      .CalendarListEventItemKwrComponent,
  dvk: async () =>
    (await import('./calendar-list-event-item-dvk/calendar-list-event-item-dvk.component'))
      .CalendarListEventItemDvkComponent,
  pnz: async () =>
    (await import('./calendar-list-event-item-pnz/calendar-list-event-item-pnz.component'))
      .CalendarListEventItemPnzComponent,
};
