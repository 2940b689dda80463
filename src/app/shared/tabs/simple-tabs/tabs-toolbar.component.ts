/*
 * Wraps the projected tab buttons: it hands its configuration to the service they share, and key
 * presses together with the buttons to moveTabFocus.
 */
import type { OnInit } from '@angular/core';
import { Component, contentChildren, inject, input } from '@angular/core';
import type { TabsButtonConfig } from '@app/core/config/saleschannel-config';
import { moveTabFocus } from '../tab-focus';
import { TabButtonComponent } from './tab-button.component';
import { TabsService } from './tabs.service';

@Component({
  selector: 'qz-tabs-toolbar',
  template: '<ng-content />',
  styleUrls: ['../toolbar-shadow.css', './tabs-toolbar.component.css'],
  host: {
    role: 'tablist',
    '[style.--qz-tabs-toolbar-justify-content]': 'tabs.config.justifyContent',
    '(keydown)': 'moveFocus($event)',
  },
})
export class TabsToolbarComponent implements OnInit {
  protected readonly tabs = inject(TabsService);

  readonly config = input<TabsButtonConfig>();

  private readonly buttons = contentChildren(TabButtonComponent, { descendants: true });

  /**
   * Inputs have no bound value yet in the constructor, so the configuration is handed over here,
   * once. Undefined makes the service use its default.
   */
  ngOnInit(): void {
    this.tabs.config = this.config();
  }

  protected moveFocus(event: KeyboardEvent): void {
    moveTabFocus(event, this.buttons());
  }
}
