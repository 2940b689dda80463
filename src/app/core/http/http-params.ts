import { HttpParams, HttpUrlEncodingCodec } from '@angular/common/http';

/** Sends a plus sign as such: the back end would read a bare "+" in an e-mail address as a blank. */
export class PlusEncodingCodec extends HttpUrlEncodingCodec {
  override encodeKey(key: string): string {
    return super.encodeKey(key).replaceAll('+', '%2B');
  }

  override encodeValue(value: string): string {
    return super.encodeValue(value).replaceAll('+', '%2B');
  }
}

/** Query parameters from a record of optional filters: what is not set is not sent, false and 0 are. */
export function buildHttpParams(filters: object): HttpParams {
  let params = new HttpParams({ encoder: new PlusEncodingCodec() });
  for (const [key, value] of Object.entries(filters) as [string, unknown][]) {
    if (value === undefined || value === null || value === '' || Number.isNaN(value)) continue;
    for (const element of Array.isArray(value) ? (value as unknown[]) : [value]) {
      params = params.append(key, String(element));
    }
  }
  return params;
}
