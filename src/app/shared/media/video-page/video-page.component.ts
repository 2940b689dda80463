import type { OnInit } from '@angular/core';
import { Component, computed, inject, input, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { NavController } from '@ionic/angular/nav-controller';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { AlertService } from '@app/core/overlays/alert.service';
import { injectText } from '@app/core/overlays/inject-text';
import { injectAsk } from '@app/store/inject-ask';
import { QueryItemActions } from '@app/store/query-items/query-item.actions';
import { QueryItemsSelectors } from '@app/store/query-items/query-items.selectors';
import { BackButtonComponent } from '../../components/back-button/back-button.component';
import { ToolbarComponent } from '../../components/toolbar/toolbar.component';
import { DynamicHeaderDirective } from '../../directives/dynamic-header.directive';
import { SafeResourcePipe } from '../../pipes/safe-resource.pipe';
import { embedAddress } from '../youtube';

/** One video on a black page: that of `videoId` in a modal, that of the route's query item in a page of its own. */
@Component({
  selector: 'qz-video-page',
  imports: [
    BackButtonComponent,
    DynamicHeaderDirective,
    IonContent,
    IonHeader,
    SafeResourcePipe,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './video-page.component.html',
  styleUrl: './video-page.component.css',
})
export class VideoPageComponent implements OnInit {
  private readonly store = inject(Store);
  private readonly ask = injectAsk();
  private readonly text = injectText();
  private readonly navController = inject(NavController);
  private readonly alerts = inject(AlertService);
  private readonly queryItemId = Number(inject(ActivatedRoute).snapshot.paramMap.get('queryItemId'));
  private readonly queryItem = this.store.selectSignal(QueryItemsSelectors.select(this.queryItemId));

  readonly videoId = input<string>();
  readonly isModal = input(false);

  /** The player loads after the transition, which would stutter otherwise, and ends with the next one. */
  protected readonly entered = signal(false);
  protected readonly player = computed(() => {
    const videoId = this.videoId() || this.queryItem()?.videoId;
    return videoId && embedAddress(videoId);
  });

  ngOnInit(): void {
    if (!this.videoId() && this.queryItemId) void this.fetchQueryItem();
  }

  ionViewDidEnter(): void {
    this.entered.set(true);
  }

  /** Ionic keeps a page alive below another one and in another tab, where its video would play on. */
  ionViewDidLeave(): void {
    this.entered.set(false);
  }

  private async fetchQueryItem(): Promise<void> {
    const { fetchById, fetchByIdSuccess, fetchByIdError } = QueryItemActions;
    const answer = await this.ask(
      fetchById({ queryItemId: this.queryItemId }),
      [fetchByIdSuccess, fetchByIdError],
      (action) => !('queryItem' in action) || action.queryItem.id === this.queryItemId,
    );
    // A video that the store knew before is playing already.
    if (answer && !this.player()) await this.showAlert();
  }

  private async showAlert(): Promise<void> {
    const text = (key: string) => this.text(`video-page.alert.${key}`);
    await this.alerts.show({
      header: text('header'),
      message: text('message'),
      buttons: [{ text: text('back'), role: 'cancel', handler: () => void this.goBack() }],
    });
  }

  private async goBack(): Promise<void> {
    // A page that a link has opened has nothing below it.
    if (!(await this.navController.pop())) await this.navController.navigateBack('app/home');
  }
}
