import { Component, input } from '@angular/core';
import type { User } from '@app/core/records';

/** What the modal closes with. Nothing, when the user would rather not name anybody. */
export interface ObtainedUser {
  /** The user takes the ticket. */
  addCurrentUser?: true;
  email?: string;
  /** Missing for somebody who was registered just now. */
  hasPermission?: boolean;
  /** Has given the permission before. */
  permitter?: User;
  /** Was registered just now. */
  user?: User;
}

/** The modal in which customers name somebody else, by their e-mail address. */
@Component({
  selector: 'qz-obtain-other-user',
  template: `Follows.`,
})
export class ObtainOtherUserComponent {
  readonly canAddCurrentUser = input(false);
}
