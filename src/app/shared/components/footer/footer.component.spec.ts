/*
 * Renders the footer inside a small page that projects three labels into it, then checks which
 * labels are visible and when a tap reaches the page. The page's signals drive the footer's
 * inputs, and a counter records its `qzClick` events.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { describe, expect, it } from 'vitest';
import { FooterComponent } from './footer.component';

@Component({
  imports: [FooterComponent],
  template: `
    <qz-footer
      [large]="large()"
      [disabled]="disabled()"
      [displayPayPal]="displayPayPal()"
      (qzClick)="clicks.set(clicks() + 1)"
    >
      <span buttonLabel>Kaufen</span>
      <span infoLabel>Inklusive Gebühren</span>
      <span paypalSmartButton>PayPal</span>
    </qz-footer>
  `,
})
class PageComponent {
  readonly large = signal(false);
  readonly disabled = signal(false);
  readonly displayPayPal = signal(false);
  readonly clicks = signal(0);
}

describe('FooterComponent', () => {
  // Flags left out of `state` count as false. The signals are set before the first rendering, so
  // the footer starts in the state under test.
  async function render(state: Partial<Record<'large' | 'disabled' | 'displayPayPal', boolean>>) {
    TestBed.configureTestingModule({ providers: [provideTranslateService()] });
    const fixture = TestBed.createComponent(PageComponent);
    const page = fixture.componentInstance;
    page.large.set(!!state.large);
    page.disabled.set(!!state.disabled);
    page.displayPayPal.set(!!state.displayPayPal);
    await fixture.whenStable();
    const element = fixture.nativeElement as HTMLElement;
    return { page, element, button: element.querySelector('ion-button') };
  }

  // The last row shows that PayPal wins over `large`: the info label goes away together with the
  // button's own label.
  it.each([
    { state: {}, texts: ['Kaufen'] },
    { state: { large: true }, texts: ['Kaufen', 'Inklusive Gebühren'] },
    { state: { displayPayPal: true }, texts: ['PayPal'] },
    { state: { large: true, displayPayPal: true }, texts: ['PayPal'] },
  ])('with $state shows $texts', async ({ state, texts }) => {
    const { element } = await render(state);
    const labels = [...element.querySelectorAll<HTMLElement>('span')];

    // Projected labels are in the DOM even when they aren't shown, so visibility is tested rather
    // than presence.
    expect(labels.filter((label) => label.checkVisibility()).map((label) => label.textContent)).toEqual(
      texts,
    );
    expect(element.textContent, 'the payment page draws into the slot before it is shown').toContain(
      'PayPal',
    );
  });

  it('reports a tap and points onward, unless it is disabled', async () => {
    const { page, button } = await render({ large: true });
    expect(button!.querySelector('ion-icon')).not.toBeNull();
    button!.click();
    // The output emits synchronously, so the counter can be read right after the click.
    expect(page.clicks()).toBe(1);
  });

  it('does neither while it is disabled', async () => {
    const { page, button } = await render({ large: true, disabled: true });
    expect(button!.querySelector('ion-icon')).toBeNull();
    button!.click();
    expect(page.clicks()).toBe(0);
  });
});
