/** Cookies travel in request headers, which bear no line breaks. */
export function toHeaderValue(cookie: string): string {
  return cookie.replaceAll(/\s/g, '');
}
