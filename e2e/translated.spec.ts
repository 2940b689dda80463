/*
 * A browser's translation replaces the text nodes of a page, and an app that goes on writing into
 * the old nodes would show outdated sums and messages. The test imitates this with a script that
 * swaps each text for a `<font>` holding the same words, then books two seats, redeems a voucher
 * and a code, fails with one card and pays with another. After each change it reads what is really
 * on the page.
 */
import { addCard } from './cards';
import { expect, signIn, skipOnboarding, test } from './journey';

/** Chrome's translation, but for the other language: each text makes way for a `<font>`, and so does each later one. */
function translatePage(): void {
  const translate = (root: Node) => {
    // `nextNode` does not return the root itself, so the loop starts with it: an added node may be
    // a bare text. The texts are collected first, because replacing them during the walk would
    // take the walker's current node out of the tree.
    const walker = document.createTreeWalker(root, NodeFilter.SHOW_TEXT);
    const texts: Text[] = [];
    for (let node: Node | null = root; node; node = walker.nextNode()) {
      if (node instanceof Text) texts.push(node);
    }
    for (const text of texts) {
      // Skipping what is inside a `<font>` keeps the observer from wrapping the script's own
      // insertions again, without end. Blank texts stay as they are.
      if (!text.data.trim() || text.parentElement?.closest('font, style, [translate=no]')) continue;
      const font = document.createElement('font');
      font.textContent = text.data;
      text.replaceWith(font);
    }
  };
  translate(document.body);
  // Only added nodes are reported. A change to a text node that has already been replaced shows
  // nowhere, and that is what the test is after.
  new MutationObserver((changes) => {
    for (const { addedNodes } of changes) for (const node of addedNodes) translate(node);
  }).observe(document.body, { childList: true, subtree: true });
}

test('in a translated page, sums and messages are up to date from the seats to the ticket', async ({
  page,
}) => {
  await skipOnboarding(page);
  await page.goto('/reservation/seatplan/927/92701');
  await page.locator('#seat_10101').waitFor();
  // Applies to the current document only. A `goto` or reload after this would end the translation,
  // so the journey goes on by taps.
  await page.evaluate(translatePage);

  const summary = page.locator('qz-ticket-container .summary strong');
  await page.locator('#seat_10101').tap();
  // One seat costs 58,00 €, and two make 2 × 58,00 = 116,00 € below. A sum stuck in a detached
  // text node would stay at the first amount.
  await expect(summary).toHaveText('Gesamt: 58,00 €');
  await page.locator('#seat_10102').tap();
  await expect(summary).toHaveText('Gesamt: 116,00 €');
  await expect(page.locator('qz-ticket-container [aria-live] p').first()).toHaveText('2 Tickets');
  await page.locator('qz-checkout-footer').getByRole('button', { name: 'Weiter' }).tap();
  await signIn(page);

  const cart = page.locator('qz-cart');
  await page.getByRole('checkbox', { name: 'Geburtstagsgutschein' }).tap();
  await expect(cart).toContainText('61,00');
  const redeem = page.locator('qz-special-code-input');
  await redeem.getByRole('textbox').fill('NACHTEULE');
  await redeem.locator('ion-button').tap();
  // The sum that appeared with the voucher has to go again once the code counts.
  await expect(cart).not.toContainText('61,00');
  // `toHaveText` compares the whole text, so a leftover caption beside the new one would fail.
  await expect(redeem.locator('ion-button')).toHaveText('Einlösen');

  // Does not wait for a result, since the first call ends in a refusal and the second in a
  // finished order.
  const buy = async () => {
    await page.getByRole('button', { name: 'Jetzt kaufen' }).tap();
    await page.locator('ion-alert').getByRole('button', { name: 'Jetzt kaufen' }).tap();
  };
  await addCard(page, '9002');
  await buy();
  const progress = page.locator('qz-order-progress');
  // Anchored at both ends, so remains of an earlier message would be noticed; the "s" flag lets
  // the dot cross line breaks.
  await expect(progress.locator('.text')).toHaveText(
    /^Deine Zahlungsdaten .*Bitte wähle eine andere Zahlungsart\.$/s,
  );
  await progress.getByRole('button', { name: 'Schließen und neu versuchen' }).tap();
  await addCard(page, '4242');
  await buy();
  await expect(page).toHaveURL(/\/finishedorder/);
});
