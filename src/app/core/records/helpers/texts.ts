/** "Anna", "Anna and Ben", "Anna, Ben and Carla". */
export function joinWithLastSeparator(items: readonly string[], word: string): string {
  const last = items.at(-1) ?? '';
  return items.length < 2 ? last : `${items.slice(0, -1).join(', ')} ${word} ${last}`;
}

export type PlaceholderValues = Record<string, string | number | null | undefined>;

/**
 * Fills "$name" with the value of `name` and drops placeholders without a value, together with the gap that they
 * leave. Values are inserted as they are, even where they contain a "$" themselves.
 */
export function fillPlaceholders(template: string | null | undefined, values: PlaceholderValues): string {
  const names = Object.keys(values);
  return (template ?? '')
    .replace(/\$([a-z_]\w*)/gi, (_, placeholder: string) => {
      const name = names.find((candidate) => placeholder.startsWith(candidate));
      return name === undefined ? '' : String(values[name] ?? '') + placeholder.slice(name.length);
    })
    .trim()
    .replace(/\s+/g, ' ')
    .replace(/ ,/g, ',');
}

/** What a reader sees of a text with markup. Where the result becomes part of HTML again, it first needs `asHtml`. */
export function toPlainText(html: string | null | undefined): string {
  const inOneLine = (html ?? '').replace(/\s*<(br|\/p|\/div)\b[^>]*>\s*/gi, ' ');
  return new DOMParser().parseFromString(inOneLine, 'text/html').body.textContent.trim();
}

/** Turns a plain text, such as a customer's name, into HTML that shows it as it is. */
export function asHtml<T extends string | undefined>(text: T): T {
  return text?.replaceAll('&', '&amp;').replaceAll('<', '&lt;') as T;
}
