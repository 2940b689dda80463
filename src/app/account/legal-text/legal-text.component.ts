/*
 * Loads one of the legal texts through the store and shows it. `type` settles which one, and both
 * the fetch and the two selectors depend on it, so a text and its failure always belong together.
 * `fetch` runs once at the start and again when the user asks for another attempt.
 */
import type { OnInit } from '@angular/core';
import { Component, computed, ElementRef, inject, input } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { Store } from '@ngrx/store';
import { ModalController } from '@app/core/overlays/modal-controller';
import { LegalTextType } from '@app/core/records';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { injectSelect } from '@app/store/inject-select';
import { SaleschannelActions } from '@app/store/saleschannel/saleschannel.actions';
import { SaleschannelSelectors } from '@app/store/saleschannel/saleschannel.selectors';

/** The terms or the privacy policy, as a page or as a modal. */
@Component({
  selector: 'qz-legal',
  imports: [
    ContentStateComponent,
    DynamicHeaderDirective,
    IonContent,
    IonHeader,
    SafeHtmlPipe,
    ToolbarComponent,
  ],
  templateUrl: './legal-text.component.html',
  styles: `
    section {
      overflow-wrap: break-word;
      line-height: 1.5;
      user-select: text;
    }
  `,
})
export class LegalTextComponent implements OnInit {
  private readonly store = inject(Store);
  private readonly select = injectSelect();
  private readonly modalController = inject(ModalController);
  private readonly route = inject(ActivatedRoute);
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  /**
   * Counts only where the route's data names no text.
   */
  readonly legalTextType = input<LegalTextType>(LegalTextType.TERMS_AND_CONDITIONS);

  /**
   * The router puts this component into the route of a page. A modal gets a route that belongs to
   * something else.
   */
  protected readonly isModal = this.route.component !== LegalTextComponent;

  /** A page finds its text in the route's data, a modal in `legalTextType`. */
  private readonly type = computed(
    () => (this.route.snapshot.data['legalTextType'] as LegalTextType | undefined) ?? this.legalTextType(),
  );
  /**
   * Passed as a function because `type` can't be read for good yet: while fields are initialized,
   * the input still has its default. The same goes for `hasFailed`.
   */
  protected readonly legalText = this.select(() => SaleschannelSelectors.selectLegalText(this.type()));
  protected readonly hasFailed = this.select(() => SaleschannelSelectors.hasFailed(this.type()));

  /**
   * By now the input is set. In the constructor a modal for the privacy policy would fetch the
   * terms.
   */
  ngOnInit(): void {
    this.fetch();
  }

  protected fetch(): void {
    this.store.dispatch(SaleschannelActions.fetchLegalText({ legalTextType: this.type() }));
  }

  protected dismiss(): void {
    void this.modalController.dismiss();
  }
}
