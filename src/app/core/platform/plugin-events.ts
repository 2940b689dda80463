import type { PluginListenerHandle } from '@capacitor/core';
import { Observable } from 'rxjs';

/** A plugin's event as a stream. The listener goes with the subscription; a missing plugin is silent. */
export function pluginEvents<T>(
  listen: (listener: (event: T) => void) => Promise<PluginListenerHandle>,
): Observable<T> {
  return new Observable((subscriber) => {
    const handle = listen((event) => subscriber.next(event)).catch(() => undefined);
    return () => void handle.then((listener) => listener?.remove());
  });
}
