import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { enterPage, leavePage } from '@testing/page-life';
import { injectIsShown } from './is-shown';

@Component({ template: '' })
class Page {
  readonly isShown = injectIsShown();
}

it('knows a page below another as hidden, also when a swipe back to it has been broken off', () => {
  const fixture = TestBed.createComponent(Page);
  const { isShown } = fixture.componentInstance;
  expect(isShown()).toBe(true);
  leavePage(fixture);
  (fixture.nativeElement as HTMLElement).dispatchEvent(new CustomEvent('ionViewWillEnter'));
  expect(isShown()).toBe(false);
  enterPage(fixture);
  expect(isShown()).toBe(true);
});
