import { inject, Injectable } from '@angular/core';
import type { Position, PositionError } from '../platform/geolocation.port';
import { GeolocationPort } from '../platform/geolocation.port';

const OPTIONS = { timeout: 15_000, maximumAge: 4500 };

/** Where the user is. What went wrong comes as a value with a `code`, in place of the position. */
@Injectable({ providedIn: 'root' })
export class LocationService {
  private readonly geolocation = inject(GeolocationPort);

  getCurrentPosition(): Promise<Position | PositionError> {
    return this.geolocation.getCurrentPosition(OPTIONS);
  }

  /** Answers with the id for `clearWatch`. */
  watchPosition(callback: (position: Position | PositionError) => void): Promise<string> {
    return this.geolocation.watchPosition(OPTIONS, callback);
  }

  clearWatch(id: string): Promise<void> {
    return this.geolocation.clearWatch(id);
  }
}
