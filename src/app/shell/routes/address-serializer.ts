import { Location } from '@angular/common';
import { Injectable } from '@angular/core';
import type { UrlTree } from '@angular/router';
import { DefaultUrlSerializer } from '@angular/router';

/**
 * Reads an address that ends with a slash like the same one without. The router does so only with the browser's own, not
 * with those of links and buttons.
 */
@Injectable()
export class AddressSerializer extends DefaultUrlSerializer {
  override parse(address: string): UrlTree {
    return super.parse(Location.stripTrailingSlash(address));
  }
}
