import { Directive } from '@angular/core';

/**
 * For submit buttons. An open keyboard closes at the touch and moves the button away from under the finger, so that a
 * click might never come. If it does, it must not count a second time.
 */
@Directive({ selector: '[qzSubmitAtTouch]', host: { '(touchstart)': 'submit($event)' } })
export class SubmitAtTouchDirective {
  protected submit(touch: Event): void {
    touch.preventDefault();
    (touch.currentTarget as HTMLElement).click();
  }
}
