/*
 * Renders the membership header around a projected title and checks what is left of it in two
 * editions: title and pictures in lk, nothing at all in glimmer.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { provideTestConfig } from '@testing/saleschannel-config';
import { MembershipHeaderComponent } from './membership-header.component';

/**
 * The title comes in by content projection, so the header needs a host component around it.
 */
@Component({
  imports: [MembershipHeaderComponent],
  template: `<qz-membership-header><h1>Friends</h1></qz-membership-header>`,
})
class PageComponent {}

it.each([
  { edition: 'lk', text: 'Friends', pictures: 2 },
  { edition: 'glimmer', text: '', pictures: 0 },
])("shows a membership's title in $edition: $text", async ({ edition, text, pictures }) => {
  TestBed.configureTestingModule({ providers: [provideTestConfig({ SALESCHANNEL: edition })] });
  const fixture = TestBed.createComponent(PageComponent);
  await fixture.whenStable();
  const page = fixture.nativeElement as HTMLElement;

  expect(page.innerText).toBe(text);
  expect(page.querySelectorAll('img')).toHaveLength(pictures);
  // Both sides are booleans: without pictures the page must have no height either, so an empty box
  // with padding would fail.
  expect(page.offsetHeight > 0).toBe(pictures > 0);
});
