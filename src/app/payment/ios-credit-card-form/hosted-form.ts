import type { HostedFormConfig, HostedFormRequest, Payone } from '@app/core/platform/payone';
import type { PayoneRequestInfo } from '@app/core/records';

/** Visa, Mastercard, and Diners Club. */
const CARD_TYPES = ['V', 'M', 'D'];

const FRAME = { width: '100%', height: '33px' };
/** The fields stand in frames, which the app's styles don't reach. */
const FIELD =
  'box-sizing: border-box; width: 100%; height: 33px; padding: 0 8px; border: 1px solid #767676; border-radius: 4px; ' +
  'background: #fff; color: #000; font: 16px system-ui, sans-serif;';

/** The request as Payone names its parts. The back end has signed them, so each goes on as it is. */
export const buildPayoneRequest = ({
  requestType,
  responseType,
  ...others
}: Partial<PayoneRequestInfo>): HostedFormRequest => ({
  request: requestType,
  responsetype: responseType,
  mode: others.mode,
  mid: others.mid,
  aid: others.aid,
  portalid: others.portalid,
  encoding: others.encoding,
  storecarddata: others.storecarddata,
  hash: others.hash,
});

/** Which fields Payone draws, and into which elements. */
export const getPayoneConfig = (
  { ClientApi }: Payone,
  language: string,
  callback: (cardType: string) => void,
): HostedFormConfig => ({
  fields: {
    cardtype: { cardtypes: CARD_TYPES },
    cardpan: { selector: 'inputCcPan', type: 'tel', iframe: FRAME },
    cardcvc2: { selector: 'inputCvc2', type: 'tel', size: '4', maxlength: '4', iframe: FRAME },
    cardexpiremonth: {
      selector: 'cardexpiremonth',
      type: 'select',
      size: '2',
      maxlength: '2',
      iframe: FRAME,
    },
    cardexpireyear: { selector: 'cardexpireyear', type: 'select', iframe: { ...FRAME, float: 'right' } },
  },
  defaultStyle: { input: FIELD, select: FIELD, iframe: { width: '180px', height: '41px' } },
  autoCardtypeDetection: { supportedCardtypes: CARD_TYPES, callback },
  language: ClientApi.Language[language],
});
