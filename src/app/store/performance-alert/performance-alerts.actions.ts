/*
 * Actions for loading a customer's alerts, all at once or for one event, and for changing them.
 * Both fetches report success with lists, which the reducer adds only for events that have no
 * entry yet. A successful change instead overwrites the entry of its event.
 */
import { createAction, props } from '@ngrx/store';
import type {
  EventId,
  PerformanceAlert,
  PerformanceAlertRequest,
  PerformanceAlertCustomerItem,
  PerformanceId,
} from '@app/core/records';

/**
 * The success of a fetch for one event repeats the `eventId`, because an empty list could not tell
 * which event it answers. `setPerformanceAlertSuccess` has no such id: when its alert is null or
 * absent, the reducer can't know the event and empties the map for all of them.
 */
export const PerformanceAlertsActions = {
  fetchPerformanceAlertCustomer: createAction(
    '[Performance Alerts] Fetch Performance Alert Customer',
    props<{ reset: boolean }>(),
  ),
  fetchPerformanceAlertCustomerSuccess: createAction(
    '[Performance Alerts] Fetch Performance Alert Customer Success',
    props<{ performanceAlertResponse: PerformanceAlertCustomerItem[]; reset: boolean }>(),
  ),
  fetchPerformanceAlertCustomerError: createAction(
    '[Performance Alerts] Fetch Performance Alert Customer Error',
  ),

  fetchPerformanceAlertEvent: createAction(
    '[Performance Alerts] Fetch performance Alert Event',
    props<{ eventId: EventId }>(),
  ),
  fetchPerformanceAlertEventSuccess: createAction(
    '[Performance Alerts] Fetch Performance Alert Event Success',
    props<{ eventId: EventId; performanceAlert: PerformanceAlert[] }>(),
  ),
  fetchPerformanceAlertEventError: createAction('[Performance Alerts] Fetch Performance Alert Event Error'),

  /** With a `tagLabel`, the user asks for this date: for that promotion, or for seats if it is empty. */
  togglePerformanceAlert: createAction(
    '[Performance Alerts] Toggle Performance Alert',
    props<{ eventId: EventId; performanceId: PerformanceId; tagLabel?: string }>(),
  ),
  setPerformanceAlert: createAction(
    '[Performance Alerts] Set Performance Alert',
    props<{ eventId: EventId; performanceAlert: PerformanceAlertRequest }>(),
  ),
  /** `performanceAlert` is null when the event's last alert was switched off. */
  setPerformanceAlertSuccess: createAction(
    '[Performance Alerts] Set Performance Alert Success',
    props<{ performanceAlert?: PerformanceAlert | null }>(),
  ),
  setPerformanceAlertError: createAction('[Performance Alerts] Set Performance Alert Error'),
};
