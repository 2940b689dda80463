import { Injectable } from '@angular/core';
import type { PluginListenerHandle } from '@capacitor/core';
import { Capacitor, registerPlugin } from '@capacitor/core';
import type { BundleFile, LiveUpdateConfig, UpdateCheckResult } from '@app/core/records';
import { pluginEvents } from './plugin-events';

/** A newer bundle of the app that has arrived on the device, but is not in use. */
export interface DownloadedBundle {
  folder: string;
  files: BundleFile[];
}

export type ProgressListener = (percent: number) => void;

interface LiveUpdatePlugin {
  configure(config: LiveUpdateConfig): Promise<void>;
  checkForUpdate(): Promise<UpdateCheckResult>;
  download(): Promise<DownloadedBundle>;
  discard(): Promise<void>;
  extract(): Promise<{ extracted: boolean }>;
  reload(): Promise<{ reloading: boolean }>;
  addListener(
    eventName: 'downloadProgress' | 'extractProgress',
    listener: (event: { percent: number }) => void,
  ): Promise<PluginListenerHandle>;
}

const plugin = registerPlugin<LiveUpdatePlugin>('LiveUpdate');

/**
 * Replaces the app's scripts, pages and texts without the store. Only the native shell has it. To download, use
 * `downloadUpdate`, which also checks what has arrived.
 */
@Injectable({ providedIn: 'root' })
export class LiveUpdatePort {
  configure(config: LiveUpdateConfig): Promise<void> {
    return plugin.configure(config);
  }

  /** Finds no update in a browser, which has the newest version anyway. */
  async checkForUpdate(): Promise<UpdateCheckResult> {
    return Capacitor.isNativePlatform() ? plugin.checkForUpdate() : { available: false };
  }

  download(onProgress?: ProgressListener): Promise<DownloadedBundle> {
    return withProgress('downloadProgress', onProgress, () => plugin.download());
  }

  /** Deletes the downloaded bundle. */
  discard(): Promise<void> {
    return plugin.discard();
  }

  /** Puts the downloaded bundle in place for the next start. Answers whether that worked. */
  async extract(onProgress?: ProgressListener): Promise<boolean> {
    return (await withProgress('extractProgress', onProgress, () => plugin.extract())).extracted;
  }

  /** Starts the app again with the new bundle. Answers false when that fails. */
  async reload(): Promise<boolean> {
    return (await plugin.reload()).reloading;
  }

  readFile(path: string): Promise<Response> {
    return fetch(Capacitor.convertFileSrc(path));
  }
}

async function withProgress<T>(
  eventName: 'downloadProgress' | 'extractProgress',
  onProgress: ProgressListener | undefined,
  work: () => Promise<T>,
): Promise<T> {
  const reports = pluginEvents<{ percent: number }>((listener) =>
    plugin.addListener(eventName, listener),
  ).subscribe(({ percent }) => onProgress?.(percent));
  try {
    return await work();
  } finally {
    reports.unsubscribe();
  }
}
