import { Component, computed, ElementRef, inject, input, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import type { ViewDidEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { TranslatePipe } from '@ngx-translate/core';
import type { QueryItemId } from '@app/core/records';
import { toPlainText } from '@app/core/records';
import { BackButtonComponent } from '@app/shared/components/back-button/back-button.component';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { followQueryItem } from '../follow-query-item';

/** A tile as a page of text: that of the route, or in a modal that of `queryItemId`. */
@Component({
  selector: 'qz-page-generic-info-page',
  imports: [
    BackButtonComponent,
    ContentStateComponent,
    DynamicHeaderDirective,
    IonContent,
    IonHeader,
    SafeHtmlPipe,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './generic-info.page.html',
  styleUrls: ['../../shared/skeleton.css', './generic-info.page.css'],
})
export class GenericInfoPage implements ViewDidEnter {
  private readonly idOfRoute = Number(inject(ActivatedRoute).snapshot.paramMap.get('queryItemId'));
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  readonly isModal = input(false);
  readonly queryItemId = input<QueryItemId>(0);

  protected readonly tile = followQueryItem(computed(() => this.idOfRoute || this.queryItemId()));
  protected readonly queryItem = this.tile.queryItem;
  /** A long text would make the transition stutter. */
  protected readonly didEnter = signal(false);

  protected readonly picture = computed(() => {
    const { appearanceInApp, mainImage, images } = this.queryItem() ?? {};
    if (!appearanceInApp?.showImageOnDetailPage) return undefined;
    if (mainImage?.src) return { src: mainImage.src, credits: toPlainText(mainImage.credits) };
    // The picture of the tile only goes with a text.
    const src = mainImage || appearanceInApp.textContent ? images?.[0] : undefined;
    return src ? { src, credits: '' } : undefined;
  });

  ionViewDidEnter(): void {
    this.didEnter.set(true);
  }
}
