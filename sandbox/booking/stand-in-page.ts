import { html } from 'hono/html';
import type { Language } from '../season/language.ts';
import { inLanguage } from '../season/language.ts';

/** A page in place of one that somebody else would serve. */
export const standInPage = (language: Language, title: string, content: unknown) =>
  html`<!doctype html>
    <html lang="${language}">
      <meta charset="utf-8" />
      <meta name="viewport" content="width=device-width" />
      <title>${title}</title>
      <style>
        body {
          max-width: 320px;
          margin: auto;
          padding: 24px;
          font:
            16px/1.4 system-ui,
            sans-serif;
        }
        small {
          padding: 2px 8px;
          border-radius: 8px;
          background: #ffe08a;
        }
        button,
        input {
          box-sizing: border-box;
          width: 100%;
          min-height: 44px;
          margin-top: 8px;
          font: inherit;
        }
      </style>
      <small>${inLanguage({ de: 'Attrappe der Sandbox', en: 'Stand-in of the sandbox' }, language)}</small>
      <h1>${title}</h1>
      ${content}
    </html>`;
