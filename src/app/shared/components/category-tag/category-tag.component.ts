import { booleanAttribute, Component, computed, input } from '@angular/core';
import { outputFromObservable } from '@angular/core/rxjs-interop';
import { Subject } from 'rxjs';
import type { Tag } from '@app/core/records';
import { contrastColor } from './contrast-color';

/** The chip of a category, in the category's own colour. */
@Component({
  selector: 'qz-category-tag',
  template: `
    <span
      class="chip"
      [attr.aria-disabled]="disabled()"
      [attr.role]="isButton() ? 'button' : null"
      [attr.tabindex]="isButton() ? 0 : null"
      [style.background-color]="tag().color"
      [style.border-color]="tag().color"
      [style.color]="labelColor()"
      (click)="select()"
      (keydown.enter)="select()"
      (keydown.space)="$event.preventDefault(); select()"
      >{{ tag().label }}</span
    >
  `,
  styleUrl: './category-tag.component.css',
})
export class CategoryTagComponent {
  private readonly selected = new Subject<Tag>();

  readonly tag = input.required<Tag>();
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly qzClick = outputFromObservable(this.selected);

  protected readonly labelColor = computed(() => {
    const { color } = this.tag();
    return color && contrastColor(color, 'var(--label-on-light)', 'var(--label-on-dark)');
  });

  /** Without a listener, as on a card, the chip is plain text and the tap goes to the card. */
  protected isButton(): boolean {
    return this.selected.observed && !this.disabled();
  }

  protected select(): void {
    if (!this.disabled()) this.selected.next(this.tag());
  }
}
