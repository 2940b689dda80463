/*
 * Parses the markup into a separate document, walks its texts and comments in order while counting
 * down the room left, and cuts where a text exceeds it.
 */
import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import { HtmlNodeType } from '@app/core/records';

/** Cuts a text after so many characters; its markup doesn't count and stays well-formed. */
@Pipe({ name: 'truncate' })
export class TruncatePipe implements PipeTransform {
  transform(
    html: string | null | undefined,
    [limit = 20, suffix = ' ...']: readonly [limit?: number | string, suffix?: string] = [],
  ): string {
    return truncateHtml(html ?? '', Number(limit), suffix);
  }
}

function truncateHtml(html: string, limit: number, suffix: string): string {
  const { body } = new DOMParser().parseFromString(html, 'text/html');
  const nodes = document.createTreeWalker(body, NodeFilter.SHOW_TEXT | NodeFilter.SHOW_COMMENT);
  let room = limit;

  while (nodes.nextNode()) {
    const node = nodes.currentNode as CharacterData;
    if (node.nodeType !== HtmlNodeType.TEXT_NODE) {
      // A comment met when the room is used up ends the text there, without a suffix. With a limit
      // of 5, "Hello", a comment and " world" lose " world".
      if (room <= 0) {
        removeAllAfter(node, body);
      }
    } else if (node.length > room) {
      node.data = node.data.slice(0, room) + suffix;
      removeAllAfter(node, body);
    } else {
      room -= node.length;
    }
  }
  return body.innerHTML;
}

function removeAllAfter(node: Node, root: Node): void {
  const rest = document.createRange();
  rest.selectNodeContents(root);
  // The range starts inside the node's parents, so these stay and only what follows goes.
  rest.setStartAfter(node);
  rest.deleteContents();
}
