import { createAction, props } from '@ngrx/store';
import type { PartnerId, PartnerStatusRecord } from '@app/core/records';

export const MonitoringActions = {
  checkPartnerStatus: createAction('[Monitoring] Check Partner Status', props<{ partnerIds: PartnerId[] }>()),
  showPartnerWarning: createAction(
    '[Monitoring] Show Partner Warning',
    props<{ response: PartnerStatusRecord }>(),
  ),
};
