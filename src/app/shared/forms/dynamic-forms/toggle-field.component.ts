/*
 * Renders a switch for Formly, binding the inherited control to an Ionic toggle whose label stands
 * at the opposite edge.
 */
import { Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonToggle } from '@ionic/angular/ion-toggle';
import type { FieldTypeConfig } from '@ngx-formly/core';
import { FieldType, FormlyAttributes } from '@ngx-formly/core';

/**
 * The full width gives "space-between" room to work with, and the normal white-space lets a long
 * label wrap.
 */
@Component({
  selector: 'qz-toggle-field',
  imports: [FormlyAttributes, IonToggle, ReactiveFormsModule],
  template: `
    <ion-toggle justify="space-between" [formControl]="formControl" [formlyAttributes]="field">
      {{ props.label }}{{ props.required ? ' *' : '' }}
    </ion-toggle>
  `,
  styles: `
    ion-toggle {
      width: 100%;
      min-height: 44px;
    }

    ion-toggle::part(label) {
      white-space: normal;
    }
  `,
})
export class ToggleFieldComponent extends FieldType<FieldTypeConfig> {}
