import { Injectable } from '@angular/core';
import type { Position, PositionOptions } from '@capacitor/geolocation';
import { Geolocation } from '@capacitor/geolocation';

export type { Position };

/** Why there is no position: 1 without permission, 2 when there is none to be had, 3 when it took too long. */
export interface PositionError {
  code: 1 | 2 | 3;
}

@Injectable({ providedIn: 'root' })
export class GeolocationPort {
  getCurrentPosition(options: PositionOptions): Promise<Position | PositionError> {
    return Geolocation.getCurrentPosition(options).catch(toPositionError);
  }

  /** Answers with the id by which the watch ends. */
  watchPosition(
    options: PositionOptions,
    listener: (position: Position | PositionError) => void,
  ): Promise<string> {
    return Geolocation.watchPosition(options, (position, error) =>
      listener(position ?? toPositionError(error)),
    );
  }

  clearWatch(id: string): Promise<void> {
    return Geolocation.clearWatch({ id });
  }
}

/** Browsers number the reasons, phones have codes of their own. */
function toPositionError(error: unknown): PositionError {
  switch ((error as { code?: unknown } | undefined)?.code) {
    case 1:
    case 'OS-PLUG-GLOC-0003':
    case 'OS-PLUG-GLOC-0008':
      return { code: 1 };
    case 3:
    case 'OS-PLUG-GLOC-0010':
      return { code: 3 };
    default:
      return { code: 2 };
  }
}
