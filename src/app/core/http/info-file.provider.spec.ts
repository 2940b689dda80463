/*
 * Tests both halves of `InfoFileProvider`: the address it builds for a file, and the merging of an
 * edition's blocks into the common ones. The first runs against Angular's HTTP test controller,
 * the second on plain objects.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { TranslateService } from '@ngx-translate/core';
import { beforeEach, describe, expect, it } from 'vitest';
import { provideTestApp } from '@testing/app';
import type { InfoFile } from './info-file.provider';
import { InfoFileProvider } from './info-file.provider';

describe('InfoFileProvider', () => {
  let infoTextProvider: InfoFileProvider;

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [provideTestApp()],
    });
    infoTextProvider = TestBed.inject(InfoFileProvider);
  });

  it('asks for the file in the language of the app', () => {
    // `getFile$` reads the language when it is called, so the language has to be set before.
    TestBed.inject(TranslateService).use('en');
    // `HttpClient` sends nothing until someone subscribes.
    infoTextProvider.getFile$('faq.json').subscribe();
    TestBed.inject(HttpTestingController).expectOne(
      'https://api.example.test/www/resources/infos/en/faq.json',
    );
  });

  it.each<{ what: string; own: InfoFile[string]; contents: string[] }>([
    { what: 'nothing of its own', own: undefined, contents: ['one', 'two'] },
    { what: 'more on a topic', own: [{ topic: '2', content: '+' }], contents: ['one', 'two+'] },
    { what: 'a block without a topic', own: [{ content: 'new' }], contents: ['one', 'two', 'new'] },
    { what: 'a topic of its own', own: [{ topic: '3', content: 'new' }], contents: ['one', 'two', 'new'] },
  ])('merges an edition that has $what', ({ own, contents }) => {
    // The merge changes `contentblocks` in place, so each case builds its own. The edition's
    // blocks are found only if `lk` is its key in the test configuration.
    const blocks = infoTextProvider.mergeSalesChannelContentBlocks({
      contentblocks: [
        { topic: '1', content: 'one' },
        { topic: '2', content: 'two' },
      ],
      lk: own,
    });
    expect(blocks.map(({ content }) => content)).toEqual(contents);
  });
});
