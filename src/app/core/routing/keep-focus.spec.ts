import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { AlertController } from '@ionic/angular/alert-controller';
import { LoadingController } from '@ionic/angular/loading-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import { afterEach, beforeEach, describe, expect, it } from 'vitest';
import { nextTask } from '@app/core/streams';
import { focusHeading, keepFocus } from './keep-focus';

@Component({ template: '' })
class ShellComponent {
  constructor() {
    keepFocus();
  }
}

describe('keepFocus', () => {
  const find = (selector: string) => document.querySelector<HTMLElement>(selector)!;
  const scrollAway = () => (find('#heading').style.marginTop = '-500px');
  const app = document.createElement('ion-app');

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [provideIonicAngular(), AlertController, LoadingController],
    });
    TestBed.createComponent(ShellComponent);
    app.innerHTML = `
      <ion-router-outlet>
        <section id="list">
          <ion-title>List</ion-title><h1 hidden>Old</h1><h1 id="heading">List</h1><input /><button>Tosca</button>
        </section>
        <section id="event"><ion-title>Tosca</ion-title><input /><ion-modal id="unopened"></ion-modal></section>
      </ion-router-outlet>
      <button id="tab">Feed</button>`;
    document.body.append(app);
    find('#event').hidden = true;
  });

  afterEach(() => app.remove());

  /** As Ionic does it: the page that is left is hidden a little later. */
  async function open(selector: string): Promise<void> {
    const pages = [...document.querySelectorAll<HTMLElement>('section')];
    find(selector).hidden = false;
    find(selector).dispatchEvent(new CustomEvent('ionViewDidEnter'));
    await nextTask();
    for (const page of pages) page.hidden = !page.matches(selector);
  }

  it('gives the focus to the heading of a new page, and back to what had it before', async () => {
    find('#list button').focus();
    await open('#event');
    expect(document.activeElement).toBe(find('#event ion-title'));
    await open('#list');
    expect(document.activeElement).toBe(find('#list button'));
  });

  it.each([
    { name: 'is gone', change: () => find('#list button').remove() },
    { name: 'is disabled', change: () => find('#list button').setAttribute('disabled', '') },
    { name: 'would open the keyboard', focused: '#list input' },
    {
      name: 'is unknown, and the heading out of sight',
      focused: '#tab',
      change: scrollAway,
      title: 'ion-title',
    },
  ])('gives it to a title where the old place $name', async ({ change, focused, title = '#heading' }) => {
    find(focused ?? '#list button').focus();
    await open('#event');
    find('#event input').focus();
    change?.();
    await open('#list');
    expect(document.activeElement).toBe(find(`#list ${title}`));
  });

  it.each(['#event input', '#tab'])('leaves it to %s', async (focused) => {
    find('#event').hidden = false;
    find(focused).focus();
    await open('#event');
    expect(document.activeElement).toBe(find(focused));
  });

  const showAlert = async () => {
    const alert = await TestBed.inject(AlertController).create({ message: 'Hello', buttons: ['OK'] });
    await alert.present();
    return alert;
  };

  it('waits for what lies over the page', async () => {
    find('#list button').focus();
    const alert = await showAlert();
    await open('#event');
    expect(alert.contains(document.activeElement)).toBe(true);
    await alert.dismiss();
    await expect.poll(() => document.activeElement).toBe(find('#event ion-title'));
  });

  it.each([
    {
      name: 'the heading where its button is gone',
      change: () => find('#list button').remove(),
      then: '#heading',
    },
    {
      name: 'the last button where nothing had it',
      before: () => find('#list button').blur(),
      then: '#list button',
    },
    {
      name: 'the title where the heading had it, and is out of sight',
      before: () => {
        find('#list button').remove();
        focusHeading(find('#list'));
        scrollAway();
      },
      then: '#list ion-title',
    },
  ])('gives it after an alert to $name', async ({ before, change, then }) => {
    find('#list button').focus();
    before?.();
    const alert = await showAlert();
    change?.();
    await alert.dismiss();
    await expect.poll(() => document.activeElement).toBe(find(then));
  });

  it('gives it back to an alert that has opened while another overlay did', async () => {
    find('#list button').focus();
    const loading = await TestBed.inject(LoadingController).create({});
    const opening = loading.present();
    const alert = await showAlert();
    await opening;
    loading.focus();
    await loading.dismiss();
    await expect.poll(() => document.activeElement).toBe(alert.querySelector('.alert-button'));
    await alert.dismiss();
  });
});
