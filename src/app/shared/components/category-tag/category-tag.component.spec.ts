/*
 * Checks that the chip acts as a button when its output has a listener and as plain text when it
 * has none. A host page renders it both ways and keeps the last emitted tag in a signal, which the
 * test reads after a key press and a click.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { describe, expect, it } from 'vitest';
import type { Tag } from '@app/core/records';
import { CategoryTagComponent } from './category-tag.component';

const opera: Tag = { id: 51, label: 'Oper', color: '#8c1d4f' };

@Component({
  imports: [CategoryTagComponent],
  template: `
    <qz-category-tag [tag]="opera" [disabled]="disabled()" (qzClick)="opened.set($event)" />
    <qz-category-tag [tag]="opera" />
  `,
})
class PageComponent {
  readonly opera = opera;
  readonly disabled = signal(false);
  readonly opened = signal<Tag | undefined>(undefined);
}

describe('CategoryTagComponent', () => {
  it('is a button where a page listens, and plain text elsewhere', async () => {
    const fixture = TestBed.createComponent(PageComponent);
    const page = fixture.componentInstance;
    await fixture.whenStable();
    const [button, text] = (fixture.nativeElement as HTMLElement).querySelectorAll<HTMLElement>('.chip');

    // A span without a tabindex attribute reports -1, so the second chip can't be reached with the
    // Tab key.
    expect([button.role, button.tabIndex, text.role, text.tabIndex]).toEqual(['button', 0, null, -1]);
    button.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
    expect(page.opened()).toBe(opera);

    // Cleared first, or the tag from the key press would still be there and hide whether the
    // disabled chip emitted.
    page.opened.set(undefined);
    page.disabled.set(true);
    await fixture.whenStable();
    button.click();
    expect(page.opened()).toBeUndefined();
    expect(button.ariaDisabled).toBe('true');
  });
});
