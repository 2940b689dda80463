import { Component, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { RegionSelectionService } from '@app/account/region-selection/region-selection.service';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { RegionsSelectors } from '@app/store/regions/regions.selectors';

/** Greets the user in the region whose events are shown; a tap on the region changes it. */
@Component({
  selector: 'qz-home-header',
  imports: [TranslatePipe],
  templateUrl: './home-header.component.html',
  styleUrl: './home-header.component.css',
})
export class HomeHeaderComponent {
  private readonly store = inject(Store);
  private readonly regionSelection = inject(RegionSelectionService);

  protected readonly user = this.store.selectSignal(AuthSelectors.selectUser);
  protected readonly selectedRegion = this.store.selectSignal(RegionsSelectors.selectSelectedRegion);
  private readonly regions = this.store.selectSignal(RegionsSelectors.selectAvailableRegions);
  protected readonly canChooseRegion = computed(() => this.regions().length > 1);

  protected openRegionSelection(): void {
    void this.regionSelection.open({ fromHome: true });
  }
}
