import { createAction, props } from '@ngrx/store';
import type { SupportTicket, ZendeskSupportFormType } from '@app/core/records';

export const ZendeskActions = {
  uploadAttachmentsAndCreateTicket: createAction(
    '[Zendesk] Upload Attachments And Create Ticket',
    props<{ ticket: SupportTicket; attachments: File[] }>(),
  ),
  sendTicket: createAction('[Zendesk] Send Ticket', ({ supportFormType, data }: SupportTicket) => ({
    supportFormType,
    data,
  })),
  sendTicketSuccess: createAction(
    '[Zendesk] Send Ticket Success',
    props<{ supportFormType: ZendeskSupportFormType }>(),
  ),
  sendTicketError: createAction(
    '[Zendesk] Send Ticket Error',
    props<{ supportFormType: ZendeskSupportFormType }>(),
  ),
};
