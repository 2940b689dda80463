/*
 * Checks in a real browser that chosen files are emitted and that their names become the input's
 * accessible description.
 */
import { outputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { expect, it } from 'vitest';
import { page } from 'vitest/browser';
import { FileInputComponent } from './file-input.component';

it('hands over the chosen files and names them', async () => {
  // No translations are loaded, so labels and texts appear as their bare keys.
  TestBed.configureTestingModule({ providers: [provideTranslateService()] });
  const choices: string[][] = [];
  const fixture = TestBed.createComponent(FileInputComponent, {
    bindings: [
      outputBinding<File[]>('fileChangeEvent', (files) => choices.push(files.map(({ name }) => name))),
    ],
  });
  // Page locators search the document, so the fixture must be attached to it.
  document.body.append(fixture.nativeElement as HTMLElement);
  const input = page.getByLabelText('file-input.choose-files');
  await expect.element(input).toHaveAccessibleDescription('file-input.no-file');

  await input.upload([new File(['a'], 'a.pdf'), new File(['b'], 'b.png')]);
  await expect.element(input).toHaveAccessibleDescription('a.pdf, b.png');

  // An empty choice is emitted as an empty list, not swallowed.
  await input.upload([]);
  await expect.element(input).toHaveAccessibleDescription('file-input.no-file');
  expect(choices).toEqual([['a.pdf', 'b.png'], []]);
});
