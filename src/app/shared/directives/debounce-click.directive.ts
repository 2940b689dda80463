import { Directive, input } from '@angular/core';
import { outputFromObservable } from '@angular/core/rxjs-interop';
import { debounce, Subject, timer } from 'rxjs';

/** Keeps clicks to itself and passes on the last of a burst. */
@Directive({ selector: '[qzDebounceClick]', host: { '(click)': 'hold($event)' } })
export class DebounceClickDirective {
  /** In milliseconds. */
  readonly debounceTime = input(100);

  private readonly clicks = new Subject<MouseEvent>();
  readonly qzDebounceClick = outputFromObservable(
    this.clicks.pipe(debounce(() => timer(this.debounceTime()))),
  );

  protected hold(click: MouseEvent): void {
    click.preventDefault();
    click.stopPropagation();
    this.clicks.next(click);
  }
}
