import type { RowTicketLabelType, SpecialSeatType } from '../../../src/app/core/records/index.ts';
import type { Localized } from '../language.ts';

/**
 * A hall in a few words. Its rows stand one behind the other around the stage, and as many seats as there is room for
 * stand in each. Lengths count in seats along the first row, from the middle: -12 is twelve seats to the left.
 */
export interface Hall {
  /** One for a house that fits on one drawing. */
  levels: Level[];
  /** Sends its seats by sector: too many for one drawing. */
  isLayered?: boolean;
}

/** A tier, with a drawing of its own. */
export interface Level extends Bow {
  /** Tells it from the others. */
  id?: string;
  name?: Localized;
  stage: Stage;
  sectors: Sector[];
}

export interface Stage {
  width: number;
  /** In rows. */
  depth: number;
  /** How many rows there would be room for before the first one. */
  ahead?: number;
  /** People also sit behind the stage. */
  isSurrounded?: boolean;
}

/** How the rows bend. */
export interface Bow {
  /** From the point at which the first row looks; the larger, the straighter the rows. */
  radius: number;
  /** Further out than this the rows run straight on, as in a horseshoe. */
  bend?: number;
}

export interface Sector {
  name: Localized;
  /** Stands on the sector as long as its seats aren't shown. */
  mark?: string;
  /** A letter for each row, the front one first: its price category, "A" for the best. */
  rows: string;
  /** How many rows stand before its first one. */
  behind?: number;
  /** Between gangways. */
  blocks: Block[];
  /** Each block is a box, which has a number in place of its rows. */
  rowTicketLabelType?: RowTicketLabelType;
  /** By row and number, as on the ticket: "12/1". */
  special?: Record<string, SpecialSeatType>;
}

export type Block = [from: number, to: number];

/** What the ticket says about a special seat. */
export const seatNotes: Record<SpecialSeatType, Localized> = {
  WHEELCHAIR: { de: 'Rollstuhlplatz', en: 'Wheelchair space' },
  WHEELCHAIRCOMP: { de: 'Begleitplatz', en: 'Companion seat' },
  WHEELCHAIRORCOMP: { de: 'Rollstuhl- oder Begleitplatz', en: 'Wheelchair space or companion seat' },
  PARTIAL: { de: 'Eingeschränkte Sicht', en: 'Restricted view' },
  ARMREST: { de: 'Abnehmbare Armlehne', en: 'Removable armrest' },
};
