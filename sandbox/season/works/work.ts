import type { Language, Localized } from '../language.ts';

export type Genre = 'OPERA' | 'CONCERT' | 'BALLET' | 'THEATRE';

/** What can be put on: written long ago, free for everyone. */
export interface Work {
  title: Localized;
  author: Localized;
  minutes: number;
  about: Record<Language, string>;
  /** The parts that a cast list names. */
  roles?: Localized[];
  /** How many play: decides on the ensemble and on the pieces beside the main one. */
  setting?: 'ORCHESTRA' | 'CHAMBER' | 'SACRED' | 'RECITAL';
  /** Played in both regions, by different houses. */
  popular?: boolean;
  /** Also played under the open sky in summer. */
  openAir?: boolean;
  family?: boolean;
  /** Only put on in these months, 1 to 12. */
  months?: number[];
}
