/*
 * Lazy-loadable module whose empty child path shows the contribution options page.
 */
import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { ContributionOptionsPage } from './contribution-options.page';

@NgModule({
  imports: [RouterModule.forChild([{ path: '', component: ContributionOptionsPage }])],
})
export class ContributionOptionModule {}
