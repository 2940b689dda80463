/*
 * Draws the steps held in the store as a list of buttons and marks those before the active index
 * as done. A tap changes nothing here: it only emits the index, and the mark moves once the store
 * has a new active index.
 */
import { booleanAttribute, Component, inject, input, output } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { ProgressIndicatorSelectors } from '@app/store/progress-indicator/progress-indicator.selectors';

/** The steps of a flow, with the current one marked. A tap on another asks to go there. */
@Component({
  selector: 'qz-progress-indicator',
  imports: [TranslatePipe],
  template: `
    <ol role="list">
      @for (bubble of bubbles(); track bubble.index) {
        <li [class.done]="bubble.index < activeIndex()" [class.current]="bubble.index === activeIndex()">
          <button
            type="button"
            [disabled]="disabled()"
            [attr.aria-current]="bubble.index === activeIndex() ? 'step' : null"
            (click)="qzNavigateToIndex.emit(bubble.index)"
          >
            {{ bubble.translateKey | translate }}
          </button>
        </li>
      }
    </ol>
  `,
  styleUrl: './progress-indicator.component.css',
})
export class ProgressIndicatorComponent {
  private readonly store = inject(Store);

  /**
   * With the transform, the bare attribute `disabled` in a template counts as true. It blocks all
   * steps at once.
   */
  readonly disabled = input(false, { transform: booleanAttribute });
  /**
   * Emits the index of the tapped step, even if that is the current one.
   */
  readonly qzNavigateToIndex = output<number>();

  protected readonly bubbles = this.store.selectSignal(ProgressIndicatorSelectors.selectBubbles);
  protected readonly activeIndex = this.store.selectSignal(ProgressIndicatorSelectors.selectActiveIndex);
}
