import { Directive, inject, output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NgForm } from '@angular/forms';
import { debounceTime } from 'rxjs';

/** Reports the state of a template-driven form, for pages that keep it in signals. */
@Directive({
  // eslint-disable-next-line @angular-eslint/directive-selector -- Every form of a template that imports it.
  selector: 'form',
})
export class FormStateDirective {
  readonly formValueChange = output<NgForm['value']>();
  readonly dirtyChange = output<boolean>();
  readonly validChange = output<boolean>();

  constructor() {
    const { form } = inject(NgForm, { self: true });
    form.valueChanges.pipe(debounceTime(0), takeUntilDestroyed()).subscribe((value) => {
      this.formValueChange.emit(value);
      this.dirtyChange.emit(form.dirty);
      this.validChange.emit(form.valid);
    });
  }
}
