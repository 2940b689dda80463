/*
 * Shows a note when the feed is empty and otherwise a loading state, which serves both waiting and
 * failure and hands its retry on to the parent.
 */
import { Component, input, output } from '@angular/core';
import { EmptyListNoteComponent } from '@app/catalogue/empty-list-note/empty-list-note.component';
import { LoadingStateComponent } from '@app/shared/components/loading-state/loading-state.component';
import type { FeedState } from '../follow-group';

/** Stands in place of the tiles that a page doesn't have. */
@Component({
  selector: 'qz-feed-state',
  imports: [EmptyListNoteComponent, LoadingStateComponent],
  template: `
    @if (state() === 'empty') {
      <qz-empty-list-note text="loading.empty" />
    } @else {
      <qz-loading-state [hasFailed]="state() === 'failed'" (retry)="retry.emit()" />
    }
  `,
  styles: `
    :host {
      display: block;
      box-sizing: border-box;
      padding-top: 15vh;
    }
  `,
})
export class FeedStateComponent {
  /**
   * Only `empty` and `failed` are told apart; any other value looks like loading.
   */
  readonly state = input.required<FeedState>();
  readonly retry = output();
}
