import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { NavController } from '@ionic/angular/nav-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import { expect, it, vi } from 'vitest';
import { OnEnterPageBase } from './on-enter-page-base';

const onEnter = vi.fn<(entered: string) => void>();

@Component({ selector: 'qz-part', template: '' })
class PagePart extends OnEnterPageBase {
  onEnter = () => onEnter('part');
}

@Component({ selector: 'qz-list', imports: [PagePart], template: `<qz-part />` })
class ListPage extends OnEnterPageBase {
  onEnter = () => onEnter('page');
}

@Component({ selector: 'qz-detail', template: '' })
class DetailPage {}

@Component({ selector: 'qz-shell', imports: [IonRouterOutlet], template: `<ion-router-outlet />` })
class Shell {}

it('tells a page and its parts whenever the user comes to the page, also back from another on top', async () => {
  TestBed.configureTestingModule({
    providers: [
      provideIonicAngular(),
      provideRouter([
        { path: 'list', children: [{ path: '', loadComponent: () => Promise.resolve(ListPage) }] },
        { path: 'detail', component: DetailPage },
      ]),
    ],
  });
  TestBed.createComponent(Shell);
  const navController = TestBed.inject(NavController);

  await navController.navigateForward('/list', { animated: false });
  expect(onEnter.mock.calls).toEqual([['page'], ['part']]);

  await navController.navigateForward('/detail', { animated: false });
  expect(onEnter).toHaveBeenCalledTimes(2);
  await navController.navigateBack('/list', { animated: false });
  expect(onEnter).toHaveBeenCalledTimes(4);

  await navController.navigateRoot('/detail', { animated: false });
  await expect.poll(() => document.querySelector('qz-list')).toBeNull();
  await navController.navigateForward('/list', { animated: false });
  expect(onEnter).toHaveBeenCalledTimes(6);
});
