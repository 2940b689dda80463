import type { Host } from '@app/core/records';

/** What the newer record leaves out stays known. */
export function mergeHost(known: Host | undefined, host: Host): Host {
  return {
    ...known,
    ...host,
    hostBasicInfo: { ...known?.hostBasicInfo, ...host.hostBasicInfo },
    hostDetails: host.hostDetails ? { ...known?.hostDetails, ...host.hostDetails } : known?.hostDetails,
  };
}
