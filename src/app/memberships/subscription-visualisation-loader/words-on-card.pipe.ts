import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import type { User, UserSubscription } from '@app/core/records';

/**
 * What a membership card says. A card keeps what it was created with, so where its words change, another one has to take
 * its place.
 */
@Pipe({ name: 'wordsOnCard' })
export class WordsOnCardPipe implements PipeTransform {
  transform(
    { label, subscriptionMembership }: UserSubscription,
    { firstname, lastname, externalId }: User,
  ): string {
    return [label, subscriptionMembership?.validUntil, firstname, lastname, externalId].join();
  }
}
