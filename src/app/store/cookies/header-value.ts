/** Cookies travel in request headers, which bear no line breaks. The back end may send one without a value. */
export function toHeaderValue(cookie: string | null | undefined): string {
  return cookie?.replaceAll(/\s/g, '') ?? '';
}
