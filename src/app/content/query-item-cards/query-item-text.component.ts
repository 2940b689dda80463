import { Component } from '@angular/core';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { QueryItemBase } from './query-item-base';

/** A tile as a plain row of text. */
@Component({
  selector: 'qz-query-item-text',
  imports: [SafeHtmlPipe],
  templateUrl: './query-item-text.component.html',
  styleUrls: ['../../shared/card-button.css', '../card-styles/card.css', './query-item-text.component.css'],
})
export class QueryItemTextComponent extends QueryItemBase {}
