/*
 * Shows a teaser of the press and opens the full review on a click. The teaser is the quote if
 * there is one, otherwise the first 180 characters of the review, so the quote never reaches the
 * modal. The click listener sits on the host element, so heading and quote share it by bubbling.
 */
import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { bookOutline } from 'ionicons/icons';
import type { Html } from '@app/core/records';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { TruncatePipe } from '@app/shared/pipes/truncate.pipe';
import { injectOpenModal } from '@app/store/overlays/open-modal';
import { SectionHeadingComponent } from '../section-heading/section-heading.component';

/** What the press says about an event. A tap anywhere on it opens all of it. */
@Component({
  selector: 'qz-event-pressreview',
  imports: [SafeHtmlPipe, SectionHeadingComponent, TranslatePipe, TruncatePipe],
  template: `
    <qz-section-heading button icon="book-outline">
      {{ 'performance.showpressreview' | translate }}
    </qz-section-heading>
    <blockquote>
      @if (pressQuote(); as quote) {
        <div class="excerpt">{{ quote }}</div>
      } @else {
        <div class="excerpt" [innerHTML]="pressReview() | truncate: [180] | safeHtml"></div>
      }
      @if (pressSource(); as source) {
        <cite>{{ source }}</cite>
      }
    </blockquote>
  `,
  styleUrls: ['../excerpt.css', './event-pressreview.component.css'],
  host: { '(click)': 'openPressReviews()' },
})
export class EventPressreviewComponent {
  private readonly openModal = injectOpenModal();

  readonly pressReview = input<Html>();
  /**
   * An empty quote counts as none, since the template tests for a truthy value. The source is
   * tested on its own and can appear below either text.
   */
  readonly pressQuote = input<string>();
  readonly pressSource = input<string>();

  constructor() {
    addIcons({ bookOutline });
  }

  protected openPressReviews(): Promise<void> {
    // The modal's component is loaded at the first click. It gets the review as it is once loading
    // has finished.
    return this.openModal(async () => ({
      component: (await import('../event-pressreview-modal/event-pressreview-modal.component'))
        .EventPressreviewModalComponent,
      componentProps: { pressReview: this.pressReview() },
    }));
  }
}
