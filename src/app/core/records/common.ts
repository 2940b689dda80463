/** An ISO 8601 date-time with offset. */
export type IsoDate = string;

/** A text that may hold markup and is sanitised before it is shown. */
export type Html = string;

/** A closed list of values that the back end may extend: known ones are completed, others still accepted. */
export type Extensible<T extends string> = T | (string & {});

/** Body of a failed call. */
export interface ApiError {
  /** The HTTP status once more. */
  errorStatus?: number;
  errorStatusLabel?: string;
  /** For developers. */
  errorMessage?: string;
  /** Shown when the app has no text for the label. */
  errorClientDefaultMessage?: string;
  /** Several codes at once, each with its details, such as the external ids of the seats concerned. */
  attachedObject?: Record<string, unknown>;
  /** Why a special code can't be redeemed, in words for the customer. */
  promotionClientDescription?: Html;
}

export interface Image {
  src: string;
  description?: string;
  copyright?: string;
  credits?: string;
}

/** One page of any list. */
export interface QueryResult<T> {
  items: T[];
  /** Entries of this page. */
  resultsCount: number;
  /** Entries of the whole list. */
  totalCount: number;
}

export const FormFieldType = { Input: 'input', Select: 'select', Datetime: 'datetime' } as const;
export type FormFieldType = (typeof FormFieldType)[keyof typeof FormFieldType];

/** A form that the back end defines. */
export interface FormDefinition {
  title?: string;
  description?: Html;
  /** JSON text of the list of field definitions. */
  form: string;
}
