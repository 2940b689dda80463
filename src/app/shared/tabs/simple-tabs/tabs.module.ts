/*
 * Bundles the components of the tab set, so that a page gets them with a single import.
 */
import { NgModule } from '@angular/core';
import { TabButtonComponent } from './tab-button.component';
import { TabComponent } from './tab.component';
import { TabsContainerComponent } from './tabs-container.component';
import { TabsToolbarComponent } from './tabs-toolbar.component';
import { TabsComponent } from './tabs.component';

/**
 * Serves as both lists, since a module must import standalone components to export them.
 */
const PARTS = [TabsComponent, TabsToolbarComponent, TabButtonComponent, TabsContainerComponent, TabComponent];

/** All that a page with simple tabs needs. */
@NgModule({ imports: PARTS, exports: PARTS })
export class TabsModule {}
