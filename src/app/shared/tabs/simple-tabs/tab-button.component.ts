/*
 * Selects its value in the TabsService it injects and learns from the service's stream whether it
 * is the selected one. select() sets no state here: the change comes back through the stream.
 */
import { Component, ElementRef, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { combineLatest, map } from 'rxjs';
import { TabsService } from './tabs.service';

@Component({
  selector: 'qz-tab-button',
  imports: [IonButton],
  templateUrl: './tab-button.component.html',
  styleUrl: './tab-button.component.css',
})
export class TabButtonComponent {
  protected readonly tabs = inject(TabsService);
  readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly value = input.required<string>();

  readonly selected$ = combineLatest([this.tabs.selectedTab$, toObservable(this.value)]).pipe(
    map(([selected, value]) => selected === value),
  );
  /** Undefined until some tab has been selected. */
  protected readonly isSelected = toSignal(this.selected$);

  select(): void {
    this.tabs.selectTab(this.value());
  }

  /**
   * Reaches through the shadow root to the native button that ion-button renders, and does nothing
   * while either is missing.
   */
  focus(): void {
    this.element.querySelector('ion-button')?.shadowRoot?.querySelector('button')?.focus();
  }
}
