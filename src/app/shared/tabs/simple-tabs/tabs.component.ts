import type { OnInit } from '@angular/core';
import { Component, inject, input } from '@angular/core';
import { outputFromObservable } from '@angular/core/rxjs-interop';
import { TabsService } from './tabs.service';

/** A tab set without gestures, whose tabs go by a value. */
@Component({
  selector: 'qz-tabs',
  template: '<ng-content />',
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      height: 100%;
    }
  `,
  // Several pages with tabs can lie on the page stack, so each set has a state of its own.
  providers: [TabsService],
})
export class TabsComponent implements OnInit {
  private readonly tabs = inject(TabsService);

  readonly initialValue = input<string>();
  readonly qzSelect = outputFromObservable(this.tabs.selectedTab$);

  ngOnInit(): void {
    this.tabs.selectTab(this.initialValue());
  }
}
