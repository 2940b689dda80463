/*
 * Renders a heading that is computed from the tile's title, the signed-in user and translated
 * texts, and renders nothing while that result is empty.
 */
import { Component, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { injectText } from '@app/core/overlays/inject-text';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { greet } from './greet';
import { QueryItemBase } from './query-item-base';

/** The title of a tile as a greeting with the user's name. */
@Component({
  selector: 'qz-query-item-salutation',
  imports: [SafeHtmlPipe],
  template: `
    @if (salutation(); as salutation) {
      <h2 [innerHTML]="salutation | safeHtml"></h2>
    }
  `,
  styles: `
    :host {
      display: block;
      width: var(--width);
    }

    h2 {
      margin: 0;
      font: 500 1.375rem / 1.25 var(--qz-header-font-family);
      overflow-wrap: anywhere;
    }
  `,
})
export class QueryItemSalutationComponent extends QueryItemBase {
  private readonly text = injectText();
  private readonly user = inject(Store).selectSignal(AuthSelectors.selectUser);

  /**
   * Recomputed when the tile or the user changes, and also when a signal changes that the text
   * lookup reads while greet runs. Before the tile is there, greet gets undefined as the title.
   */
  protected readonly salutation = computed(() =>
    greet(this.item()?.title, this.user(), (key) => this.text(key)),
  );
}
