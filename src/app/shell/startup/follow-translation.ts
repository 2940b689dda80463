/**
 * Chrome translates a page by putting a `<font>` in the place of each text. Angular knows nothing of that, and would go on
 * changing and removing texts that nobody sees. Here the `<font>` goes as soon as its text is removed or changed, and
 * Chrome translates the new text.
 */
export function followTranslation(): void {
  const translations = new WeakMap<Node, ChildNode>();
  const known = new WeakSet<Node>();

  const observer = new MutationObserver((changes) => {
    for (const change of changes) {
      if (change.type === 'characterData') translations.get(change.target)?.replaceWith(change.target);
      const text = change.removedNodes[0];
      // Other translators keep the text, and put a `<font>` around it.
      if (!(text instanceof Text) || text.isConnected) continue;
      // It takes the place of its text, or comes first and stands beside it.
      const font = [change.addedNodes[0], change.previousSibling, change.nextSibling].find(
        (node): node is HTMLFontElement => node?.nodeName === 'FONT' && !known.has(node),
      );
      if (!font) continue;
      known.add(font);
      translations.set(text, font);
      observer.observe(text, { characterData: true });
      text.remove = () => {
        font.remove();
        Text.prototype.remove.call(text);
      };
    }
  });
  observer.observe(document.body, { childList: true, subtree: true });
}
