import { Settings } from 'luxon';
import type { Region } from '../../src/app/core/records/index.ts';

export const regions = [
  { id: 1, label: 'Marenau' },
  { id: 2, label: 'Hohenquell' },
] satisfies Region[];

export const timeZone = 'Europe/Vienna';
/** Days and months end there, wherever the sandbox runs. */
Settings.defaultZone = timeZone;
