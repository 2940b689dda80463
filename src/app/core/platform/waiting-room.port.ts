import { Injectable } from '@angular/core';
import { Capacitor, registerPlugin } from '@capacitor/core';
import { Observable } from 'rxjs';

export interface WaitingRoomOptions {
  customerId: string;
  waitingRoomId: string;
  layoutName?: string;
  language?: string;
  clearCache?: boolean;
}

/** One report of a run through a waiting room. */
export interface WaitingRoomReport {
  /** "Passed", "Disabled", "Unavailable" or "CloseClicked" end the run; any other comes from within it. */
  State?: string;
  QueueITToken?: string | null;
  /** The run failed, for the reason in `Message`. */
  Error?: boolean;
  Message?: string;
}

interface WaitingRoomPlugin {
  run(
    options: WaitingRoomOptions,
    listener: (report: WaitingRoomReport | null, error?: Error) => void,
  ): Promise<string>;
}

const NAME = 'WaitingRoom';
const plugin = registerPlugin<WaitingRoomPlugin>(NAME);

/** Queue-it's waiting room, in which people queue while too many want in. Only the native shell has it. */
@Injectable({ providedIn: 'root' })
export class WaitingRoomPort {
  isAvailable(): boolean {
    return Capacitor.isPluginAvailable(NAME);
  }

  /** Opens the room. It reports once or several times and never says which report is the last. */
  run$(options: WaitingRoomOptions): Observable<WaitingRoomReport> {
    return new Observable((subscriber) => {
      const fail = (error?: Error) => subscriber.next({ Error: true, Message: error?.message });
      plugin.run(options, (report, error) => (report ? subscriber.next(report) : fail(error))).catch(fail);
    });
  }
}
