/** A field that Payone draws into an element of ours, in a frame of its own. */
export interface HostedField {
  /** The element's id. */
  selector: string;
  type: 'tel' | 'select';
  size?: string;
  maxlength?: string;
  iframe?: Record<string, string>;
}

export interface HostedFormConfig {
  fields: {
    cardtype: { cardtypes: string[] };
    cardpan: HostedField;
    cardcvc2: HostedField;
    cardexpiremonth: HostedField;
    cardexpireyear: HostedField;
  };
  /** Styles for the fields and their frames. */
  defaultStyle: { input: string; select: string; iframe: Record<string, string> };
  autoCardtypeDetection: { supportedCardtypes: string[]; callback: (cardType: string) => void };
  /** One of Payone's own languages. */
  language?: object;
}

/** A check of a card, signed by the back end. */
export interface HostedFormRequest {
  request?: string;
  responsetype?: string;
  mode?: string;
  mid?: string;
  aid?: string;
  portalid?: string;
  encoding?: string;
  storecarddata?: string;
  hash?: string;
}

/** The fields on the screen. */
export interface HostedForm {
  isComplete(): boolean;
  /** Takes the name of the global function that is to be called with the verdict. */
  creditCardCheck(callback: string): void;
}

/** What the app uses of Payone's script. */
export interface Payone {
  ClientApi: {
    HostedIFrames: new (config: HostedFormConfig, request: HostedFormRequest) => HostedForm;
    /** By two-letter code. */
    Language: Partial<Record<string, object>>;
  };
}
