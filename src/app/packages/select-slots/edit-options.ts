import type { FlowPage } from '../selection-flow/flow-step';
import type { PackageSelectionItem } from './slot';

/** Something that can be changed about a place of the package. */
export interface EditOption {
  /** In the dictionary's "package.select-slots.action-sheet". */
  key: 'seats' | 'category' | 'date' | 'event';
  icon: string;
  page: FlowPage;
}

/** Without a performance there is nothing to change. */
export function editOptions({ selectedItem, onlyOneEvent }: PackageSelectionItem): EditOption[] {
  if (!selectedItem) return [];
  const { selectedPerformance, morePerformancesAvailable } = selectedItem.performance;
  return [
    selectedPerformance?.seatPlanActive
      ? { key: 'seats', icon: 'people', page: 'select-seats' }
      : { key: 'category', icon: 'logo-euro', page: 'best-seat' },
    ...(morePerformancesAvailable ? [{ key: 'date', icon: 'calendar', page: 'select-date' } as const] : []),
    ...(onlyOneEvent ? [] : [{ key: 'event', icon: 'sync', page: 'select-events' } as const]),
  ];
}
