import { Component, input, output } from '@angular/core';
import type { Subscription, User } from '@app/core/records';

/** The frame in which an outside service checks whether somebody is a student. */
@Component({ selector: 'qz-sheerid-signup', template: '' })
export class SheerIdSignupComponent {
  readonly subscription = input.required<Subscription>();
  readonly user = input.required<User>();
  readonly qzDismiss = output();
  readonly qzSuccess = output();
}
