/** Which picture the asset server draws for a story. */
export type ShareTemplateType = 'EVENT' | 'LOTTERY' | 'SINGLE_TICKET_PURCHASE';
