import type { HttpParameterCodec } from '@angular/common/http';
import { HttpParams } from '@angular/common/http';
import { PlusEncodingCodec } from './http-params';

/**
 * Query parameters just as they are given, for queries that the back end itself has put together: null and an empty
 * text are sent, too. A list sends its key once for each element.
 */
export function buildVerbatimParams(
  query: object,
  encoder: HttpParameterCodec = new PlusEncodingCodec(),
): HttpParams {
  const parameters = Object.entries(query as Record<string, string>).filter(
    ([, value]) => value !== undefined,
  );
  return new HttpParams({ encoder, fromObject: Object.fromEntries(parameters) });
}
