import { TestBed } from '@angular/core/testing';
import { describe, expect, it } from 'vitest';
import { QueryItemActions } from '@app/store/query-items/query-item.actions';
import { setUpContent, show, startContent, tile } from '@testing/content';
import { GenericInfoPage } from './generic-info.page';

const mainImage = { src: 'data:,main', credits: '<b>Studio</b>' };
const images = ['data:,first', 'data:,second'];

describe('GenericInfoPage', () => {
  function openModal() {
    setUpContent();
    const content = startContent();
    const page = show(GenericInfoPage, { isModal: true, queryItemId: 3 });
    page.fixture.componentInstance.ionViewDidEnter();
    return { ...content, ...page };
  }

  it.each([
    {
      fields: { mainImage, images },
      look: { showImageOnDetailPage: true },
      shown: ['data:,main', '© Studio'],
    },
    {
      fields: { images },
      look: { showImageOnDetailPage: true, textContent: 'Text' },
      shown: ['data:,first'],
    },
    { fields: { images }, look: { showImageOnDetailPage: true }, shown: [] },
    { fields: { mainImage }, look: { textContent: 'Text' }, shown: [] },
  ])('shows $shown for $look', ({ fields, look, shown }) => {
    const { answer, all, texts } = openModal();
    answer('queryItemId=3', tile(3, fields, look));
    expect(texts('h1')).toEqual(['Tile 3']);
    expect([...all('figure img').map((image) => image.getAttribute('src')), ...texts('figcaption')]).toEqual(
      shown,
    );
  });

  it('offers another try in place of a placeholder that would stay for ever', () => {
    const { answer, all, texts } = openModal();
    answer('queryItemId=3', null);
    expect(all('[role=progressbar]')).toEqual([]);

    all('qz-content-state ion-button')[0].click();
    answer('queryItemId=3', tile(3));
    expect(texts('h1')).toEqual(['Tile 3']);
  });

  it('keeps its text while the store forgets it, and fetches it anew', () => {
    const { store, answer, texts } = openModal();
    answer('queryItemId=3', tile(3));
    store.dispatch(QueryItemActions.resetToDefaultState());
    TestBed.tick();
    expect(texts('h1')).toEqual(['Tile 3']);

    answer('queryItemId=3', tile(3, { title: 'For members' }));
    expect(texts('h1')).toEqual(['For members']);
  });
});
