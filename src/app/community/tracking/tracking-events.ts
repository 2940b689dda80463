/** What the services are told about an event. Absent values are left out. */
export type TrackingParameters = Record<string, unknown>;

/** Something that one of the three analytics services hears of. */
export interface TrackingEvent {
  to: 'branch' | 'cleverTap' | 'facebook';
  name: string;
  parameters?: TrackingParameters;
  /** Only Facebook adds these up. */
  valueToSum?: number;
}

export const toBranch = (name: string, parameters?: TrackingParameters): TrackingEvent => ({
  to: 'branch',
  name,
  parameters,
});

export const toCleverTap = (name: string, parameters?: TrackingParameters): TrackingEvent => ({
  to: 'cleverTap',
  name,
  parameters,
});

export const toBoth = (name: string, parameters?: TrackingParameters): TrackingEvent[] => [
  toBranch(name, parameters),
  toCleverTap(name, parameters),
];

export const toFacebook = (
  name: string,
  parameters?: TrackingParameters,
  valueToSum?: number,
): TrackingEvent => ({ to: 'facebook', name, parameters, valueToSum });
