import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/**
 * Stands in for a seat plan while that loads. It lies above its surroundings, so that the plan needn't wait until it has
 * faded.
 */
@Component({
  selector: 'qz-loading',
  imports: [TranslatePipe],
  template: `<img src="assets/images/seatplan/loading.svg" [alt]="'loading.labels.wait' | translate" />`,
  styleUrl: './loading.component.css',
  host: { 'animate.enter': 'appear', 'animate.leave': 'vanish' },
})
export class LoadingComponent {}
