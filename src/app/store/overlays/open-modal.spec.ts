/*
 * Checks that a modal still being loaded is dropped when the user leaves the page, and is opened
 * when they stay.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { expect, it } from 'vitest';
import { provideTestApp, recordActions } from '@testing/app';
import { ModalActions } from './modal.actions';
import { injectOpenModal } from './open-modal';

@Component({ template: '' })
class PageComponent {}

it.each([
  { goesTo: 'event', opened: [ModalActions.create({ options: { component: PageComponent } })] },
  { goesTo: 'calendar', opened: [] },
])('a modal that loads while the user goes to "$goesTo" opens over its own page alone', async (test) => {
  // Both paths show the same component, so only the route can tell the pages apart.
  const routes = ['event', 'calendar'].map((path) => ({ path, component: PageComponent }));
  TestBed.configureTestingModule({ providers: [provideTestApp(), provideRouter(routes)] });
  const router = TestBed.inject(Router);
  await router.navigateByUrl('/event');
  // Recording starts after the first navigation, which leaves just the actions of the attempt to
  // open.
  const actions = recordActions();

  // The loader navigates before it resolves, which puts the change of page in the middle of the
  // download. Going to 'event' again leaves the user where they were.
  await TestBed.runInInjectionContext(injectOpenModal)(async () => {
    await router.navigateByUrl(test.goesTo);
    return { component: PageComponent };
  });
  expect(actions).toEqual(test.opened);
});
