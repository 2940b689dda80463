/*
 * Renders the chip with different inputs and checks its text and its computed colours. Each row
 * holds the inputs, the expected text and a single colour that text and border must share. The
 * translation service has no texts loaded, so the lottery row expects the bare key.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { expect, it } from 'vitest';
import { PromoTagComponent } from './promo-tag.component';

const tag = { id: 1, tagLabel: 'U27' };
const promotion = { id: 2, tagLabel: 'Family', highlightOnCalendar: true, highlightColor: 'rgb(0, 128, 0)' };

// The first row proves that text and colour come from different inputs: the tag names the chip,
// while the promotion colours it.
it.each([
  [{ tag, promotion, lotteryAvailable: true }, 'U27', 'rgb(0, 128, 0)'],
  [{ promotion, lotteryAvailable: true }, 'Family', 'rgb(0, 128, 0)'],
  [{ promotion: { ...promotion, highlightOnCalendar: false } }, 'Family', 'rgb(1, 2, 3)'],
  [{ promotion: { ...promotion, highlightColor: undefined } }, 'Family', 'rgb(1, 2, 3)'],
  [{ lotteryAvailable: true }, 'performance.lottery.promoTag', 'rgb(1, 2, 3)'],
  [{}, '', 'rgb(1, 2, 3)'],
])('names %j "%s" in %s', async (inputs, label, color) => {
  TestBed.configureTestingModule({ providers: [provideTranslateService()] });
  const fixture = TestBed.createComponent(PromoTagComponent);
  const element = fixture.nativeElement as HTMLElement;
  // A value no promotion here uses, so the fallback colour can be told from a highlight.
  element.style.setProperty('--ion-color-primary', 'rgb(1, 2, 3)');
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  await fixture.whenStable();

  expect(element.innerText.trim()).toBe(label);
  expect([getComputedStyle(element).color, getComputedStyle(element).borderColor]).toEqual([color, color]);
});
