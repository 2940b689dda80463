import type { WaitingRoomReport } from '@app/core/platform/waiting-room.port';
import type { QueueItState } from '@app/core/records';

/** Nobody needs to wait before a room that is switched off. */
export const isLetIn = ({ State }: WaitingRoomReport): boolean => State === 'Passed' || State === 'Disabled';

/** What is remembered of a waiting room after a report. */
export function convertResultToState({ State, QueueITToken }: WaitingRoomReport): QueueItState {
  return { state: State, ...parseQueueItToken(QueueITToken) };
}

/**
 * Reads a pass such as "e_spring~q_4711~ts_1735689600~ce_true~rt_queue". It is valid from now on, whatever time it
 * bears itself: the clocks of phones differ.
 */
function parseQueueItToken(token?: string | null): QueueItState {
  const state: QueueItState = {};
  for (const part of token?.split('~') ?? []) {
    const [key, value] = part.split('_');
    if (key === 'e') state.waitingRoomId = value;
    if (key === 'q') state.queueId = value;
    if (key === 'rt') state.redirectType = value;
    if (key === 'ce') state.cookieEnabled = value === 'true';
    if (key === 'ts') state.timestamp = Date.now();
  }
  return state;
}
