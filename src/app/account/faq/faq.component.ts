/*
 * Shows a list of questions whose answers fold open, taken from the store or, if `file` is set,
 * from an info file. `fetch` starts the matching load, and `entries` turns whichever source
 * applies into rows with their own open or closed state. While there are no entries, `lack` tells
 * whether they are still loading or have failed, and `fetch` can be called again for another
 * attempt. The terms are opened separately and don't depend on the list.
 */
import type { OnInit } from '@angular/core';
import {
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  input,
  linkedSignal,
  signal,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { addCircleOutline, arrowForwardCircleOutline, chatbubblesOutline, closeCircle } from 'ionicons/icons';
import { map } from 'rxjs';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { InfoBlock } from '@app/core/http/info-file.provider';
import { InfoFileProvider } from '@app/core/http/info-file.provider';
import { ModalController } from '@app/core/overlays/modal-controller';
import { SystemBrowserPort } from '@app/core/platform/system-browser.port';
import type { Faq } from '@app/core/records';
import { LegalTextType } from '@app/core/records';
import type { ContentState } from '@app/shared/components/content-state/content-state.component';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { SaleschannelActions } from '@app/store/saleschannel/saleschannel.actions';
import { SaleschannelSelectors } from '@app/store/saleschannel/saleschannel.selectors';
import { LegalTextService } from '../legal-text/legal-text.service';

/** The terms have a row of their own, so their chapter in an info file is left out. */
const TERMS_TOPIC = '8';

/**
 * The open state lives on the entry itself, in the component's own copy, so the store's records
 * stay as they are.
 */
interface FaqEntry extends Faq {
  collapsed: boolean;
}

/** Questions and answers, as a page or as a modal: those of the edition, or those of an info file. */
@Component({
  selector: 'qz-faq',
  imports: [
    ContentStateComponent,
    DynamicHeaderDirective,
    IonContent,
    IonHeader,
    IonIcon,
    SafeHtmlPipe,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './faq.component.html',
  styleUrl: './faq.component.css',
})
export class FaqComponent implements OnInit {
  private readonly store = inject(Store);
  private readonly infoFileProvider = inject(InfoFileProvider);
  private readonly legalTextService = inject(LegalTextService);
  private readonly modalController = inject(ModalController);
  private readonly systemBrowser = inject(SystemBrowserPort);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  /**
   * Handed to `takeUntilDestroyed` by hand, since `fetchFile` runs outside an injection context,
   * where it couldn't be looked up.
   */
  private readonly destroyRef = inject(DestroyRef);
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  /** Name of an info file. */
  readonly file = input<string>();
  /** Shows the answers of an info file from the start. */
  readonly expanded = input(false);

  /**
   * As a page, the component is the one its route names. In a modal the injected route belongs to
   * something else, so the comparison fails.
   */
  protected readonly isModal = inject(ActivatedRoute).component !== FaqComponent;

  private readonly faqs = this.store.selectSignal(SaleschannelSelectors.selectFAQs);
  private readonly faqsFailed = this.store.selectSignal(SaleschannelSelectors.hasFailed('FAQ'));
  /**
   * Undefined means that no file has arrived, which `lack` must be able to tell from a file
   * without blocks.
   */
  private readonly fileEntries = signal<FaqEntry[] | undefined>(undefined);
  private readonly fileFailed = signal(false);

  /** A new list of entries resets which of them are open. */
  protected readonly entries = linkedSignal(() =>
    this.file() ? this.fileEntries() : this.faqs()?.map((faq) => ({ ...faq, collapsed: true })),
  );
  /** Why there are no entries to show. */
  protected readonly lack = computed((): ContentState => {
    // Any list that has arrived gives "empty", even one with rows, so the value only means
    // something while there is nothing to show.
    if (this.entries()) return 'empty';
    return (this.file() ? this.fileFailed() : this.faqsFailed()) ? 'failed' : 'loading';
  });

  protected readonly hasPrintedTerms = computed(() => !!this.saleschannelConfig().TC_LINK);

  constructor() {
    addIcons({ addCircleOutline, arrowForwardCircleOutline, chatbubblesOutline, closeCircle });
  }

  /**
   * The inputs have no values yet in the constructor, and `fetch` depends on `file`.
   */
  ngOnInit(): void {
    this.fetch();
  }

  protected fetch(): void {
    const file = this.file();
    if (file) this.fetchFile(file);
    else this.store.dispatch(SaleschannelActions.fetchFAQs());
  }

  protected onClickFaqItem(tapped: FaqEntry): void {
    // Replaces the tapped entry by a copy with the opposite state, and leaves the others open or
    // closed as they were. Entries are compared by identity, so `tapped` must come from the
    // current list: one from a former list changes nothing.
    this.entries.update((entries) =>
      entries?.map((entry) => (entry === tapped ? { ...entry, collapsed: !entry.collapsed } : entry)),
    );
  }

  protected openAGB(): void {
    void this.legalTextService.open(LegalTextType.TERMS_AND_CONDITIONS);
  }

  protected openPrintAGB(): void {
    const { TC_LINK } = this.saleschannelConfig();
    if (TC_LINK) void this.systemBrowser.open(TC_LINK);
  }

  protected dismiss(): void {
    void this.modalController.dismiss();
  }

  private fetchFile(file: string): void {
    // Takes back an earlier failure, so that `lack` goes from "failed" to "loading" during another
    // attempt.
    this.fileFailed.set(false);
    // An exception in one of the two mapping steps ends in the error callback just like a failed
    // request, so a file with unusable content can be fetched again too. Leaving the view ends the
    // subscription.
    this.infoFileProvider
      .getFile$(file)
      .pipe(
        map((content) => this.infoFileProvider.mergeSalesChannelContentBlocks(content)),
        map((blocks) => this.removeAGBPart(blocks)),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe({
        next: (blocks) => this.fileEntries.set(this.collapseBlocks(blocks)),
        error: () => this.fileFailed.set(true),
      });
  }

  private removeAGBPart(blocks: InfoBlock[]): InfoBlock[] {
    // Blocks without a topic stay. The comparison is with a string, so a numeric 8 would not be
    // left out.
    return blocks.filter(({ topic }) => topic !== TERMS_TOPIC);
  }

  /** A file may say itself which of its blocks start closed. */
  private collapseBlocks(blocks: (InfoBlock & { collapsed?: boolean })[]): FaqEntry[] {
    // An entry starts open only if `expanded` is set and the block doesn't ask to be closed. With
    // `expanded` true, a block with `collapsed: true` stays closed and one without the field
    // opens. With `expanded` false, all start closed.
    return blocks.map(({ header = '', content, collapsed = false }) => ({
      question: header,
      answer: content,
      collapsed: collapsed || !this.expanded(),
    }));
  }
}
