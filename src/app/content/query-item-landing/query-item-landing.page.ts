/*
 * Shows the tile named in the route and leads on to its target. The route parameter feeds
 * followQueryItem, whose tile signal drives both the report to the store and the navigation. The
 * view hooks switch a flag that, together with the rendered element, decides whether a drag
 * gesture exists. Leading on clears that flag, and the next entry sets it again.
 */
import type { ElementRef } from '@angular/core';
import { Component, computed, effect, inject, signal, untracked, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import type { ViewDidEnter, ViewWillLeave } from '@ionic/angular';
import { GestureController } from '@ionic/angular/gesture-controller';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { NavController } from '@ionic/angular/nav-controller';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { chevronDown } from 'ionicons/icons';
import { pageTransitionAnimation } from '@app/core/routing/page-transition-animation';
import { BackButtonComponent } from '@app/shared/components/back-button/back-button.component';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { ImageComponent } from '@app/shared/media/image/image.component';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { QueryItemActions } from '@app/store/query-items/query-item.actions';
import { resolveAppRoute } from '../app-route';
import { followQueryItem } from '../follow-query-item';

/** A tile over the whole screen, for links and push messages. A drag or a tap leads on to the tile's own target. */
@Component({
  selector: 'qz-page-query-item-landing-page',
  imports: [
    BackButtonComponent,
    ContentStateComponent,
    ImageComponent,
    IonButton,
    IonContent,
    IonHeader,
    IonIcon,
    SafeHtmlPipe,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './query-item-landing.page.html',
  styleUrl: './query-item-landing.page.css',
})
export class QueryItemLandingPage implements ViewDidEnter, ViewWillLeave {
  private readonly store = inject(Store);
  private readonly navController = inject(NavController);
  private readonly gestures = inject(GestureController);
  private readonly params = toSignal(inject(ActivatedRoute).paramMap);

  /**
   * A parameter "5" becomes the number 5; a missing one is null and becomes 0.
   */
  protected readonly tile = followQueryItem(computed(() => Number(this.params()?.get('queryItemId'))));
  protected readonly queryItem = this.tile.queryItem;
  private readonly authenticated = this.store.selectSignal(AuthSelectors.authenticated);
  private readonly landing = viewChild<ElementRef<HTMLElement>>('landing');
  /** A drag leads on once for each time that the user comes to the page. */
  private readonly awaitsDrag = signal(false);

  constructor() {
    addIcons({ chevronDown });

    // Tiles with the same id count as equal, so a refreshed copy from the store doesn't run the
    // effect below again. A different id does.
    const shownTile = computed(() => this.queryItem(), { equal: (a, b) => a?.id === b?.id });
    effect(() => {
      const queryItem = shownTile();
      // Without untracked, signals read by whatever reacts to the dispatch would become
      // dependencies of this effect.
      if (queryItem) untracked(() => this.store.dispatch(QueryItemActions.clicked({ queryItem })));
    });

    // Runs again when the element appears or the flag changes, whichever comes last. The cleanup
    // destroys the former gesture before each new run and with the page, so there are never two on
    // the element.
    effect((onCleanup) => {
      const el = this.landing()?.nativeElement;
      if (!el || !this.awaitsDrag()) return;
      const onStart = () => this.navigate();
      const drag = this.gestures.create({
        el,
        gestureName: 'scroll',
        direction: 'y',
        threshold: 50,
        onStart,
      });
      drag.enable();
      onCleanup(() => drag.destroy());
    });
  }

  ionViewDidEnter(): void {
    this.awaitsDrag.set(true);
  }

  /**
   * Ionic can keep a left page alive in its stack, so the gesture has to go here and not only on
   * destruction.
   */
  ionViewWillLeave(): void {
    this.awaitsDrag.set(false);
  }

  /**
   * Without a target it returns before the flag is cleared, so a drag made too early doesn't use
   * up the visit. Otherwise the flag falls before the navigation starts, and a second drag can't
   * push the page twice.
   */
  protected navigate(): void {
    const appRoute = this.queryItem()?.appRoute;
    if (!appRoute) return;
    this.awaitsDrag.set(false);
    void this.navController.navigateForward(resolveAppRoute(appRoute, '/'), {
      animation: this.authenticated() ? pageTransitionAnimation : undefined,
    });
  }
}
