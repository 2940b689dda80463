import { Component } from '@angular/core';
import { IonCard } from '@ionic/angular/ion-card';
import { CardModeDirective } from '@app/shared/directives/card-mode.directive';

/** Keeps the place of a host in the grid. */
@Component({
  selector: 'qz-skeleton-host-item-large',
  imports: [CardModeDirective, IonCard],
  template: `
    <ion-card class="skeleton" qzCardMode />
    <div class="caption"></div>
  `,
  styleUrls: ['../../shared/skeleton.css', '../card-styles/caption-card.css', './host-item-large.css'],
})
export class SkeletonHostItemLargeComponent {}
