import { booleanAttribute, Component, inject, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { FormInputComponent } from '@app/shared/forms/form-input/form-input.component';
import type { nameControls } from './name-controls';

/** Asks a new customer for a name, and for a salutation where the edition has any. */
@Component({
  selector: 'qz-name-fields',
  imports: [FormInputComponent, ReactiveFormsModule, TranslatePipe],
  templateUrl: './name-fields.component.html',
  styles: `
    .names {
      display: grid;
      grid-template-columns: repeat(2, minmax(0, 1fr));
      gap: 8px;
    }
  `,
})
export class NameFieldsComponent {
  readonly controls = input.required<ReturnType<typeof nameControls>>();
  /** No further field follows. */
  readonly isLast = input(false, { transform: booleanAttribute });
  /** The browser doesn't suggest the user's own name. */
  readonly ofSomebodyElse = input(false, { transform: booleanAttribute });

  protected readonly salutations = inject(SALESCHANNEL_CONFIG)().APP_CONFIG.pages.loginPage?.salutations;
}
