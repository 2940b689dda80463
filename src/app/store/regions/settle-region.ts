import { inject } from '@angular/core';
import type { Region, RegionId, User } from '@app/core/records';
import { RegionService } from '@app/core/session/region.service';
import { StorageKey } from '@app/core/storage/storage-key';
import { StorageService } from '@app/core/storage/storage.service';
import { injectRead } from '../inject-read';
import { parseStored } from '../stored-json';
import { RegionsSelectors } from './regions.selectors';

/**
 * Says which region counts once the back end has named one. If a member's region has changed there, it was chosen on
 * another device and counts. Otherwise this device's choice counts and is sent again: it has never arrived, or a
 * visitor's new session has brought the default. A choice that is no longer on offer gives way to the back end's.
 */
export function injectSettleRegion() {
  const storage = inject(StorageService);
  const regionService = inject(RegionService);
  const read = injectRead();

  return async ({ regionId, authenticated }: Partial<User> = {}): Promise<RegionId | undefined> => {
    if (regionId === undefined) return undefined;
    if (regionId !== (await storage.get(StorageKey.KEY_KNOWN_REGION))) {
      void storage.set(StorageKey.KEY_KNOWN_REGION, regionId);
      if (authenticated) return regionId;
    }
    const selected = parseStored<Region>(await storage.get(StorageKey.KEY_SELECTED_REGION));
    if (!selected || selected.id === regionId) return regionId;
    const offered = read(RegionsSelectors.selectAvailableRegions);
    if (offered.length && !offered.some(({ id }) => id === selected.id)) return regionId;
    regionService.updateRegion$(selected.id).subscribe({ error: () => undefined });
    return selected.id;
  };
}
