import { Component, inject, input } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import type { LegalTextType } from '@app/core/records';
import { UpcomingPageComponent } from '@app/core/routing/upcoming-page.component';

@Component({
  selector: 'qz-legal',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.legal-text" [isModal]="isModal" />`,
})
export class LegalTextComponent {
  readonly legalTextType = input<LegalTextType>('TERMS_AND_CONDITIONS');

  protected readonly isModal = inject(ActivatedRoute).component !== LegalTextComponent;
}
