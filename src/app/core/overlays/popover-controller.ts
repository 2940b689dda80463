import { Injectable } from '@angular/core';
import { PopoverController as KitPopoverController } from '@ionic/angular/popover-controller';

/** The UI kit's controller, provided without being part of the first page. */
@Injectable({ providedIn: 'root' })
export class PopoverController extends KitPopoverController {}
