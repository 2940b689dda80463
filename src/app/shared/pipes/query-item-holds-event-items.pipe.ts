/*
 * Lets a template ask the check that the records share, `holdsEventItems`, about a query item; an
 * absent item is passed on to it as well.
 */
import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import type { QueryItem } from '@app/core/records';
import { holdsEventItems } from '@app/core/records';

@Pipe({ name: 'queryItemHoldsEventItems' })
export class QueryItemHoldsEventItemsPipe implements PipeTransform {
  transform(queryItem: Pick<QueryItem, 'queryUri'> | null | undefined): boolean {
    return holdsEventItems(queryItem);
  }
}
