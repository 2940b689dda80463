import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { DrawingQueue } from './drawing-queue';

it('gives turns in the order of asking, each in a frame of its own, and none to a subscriber that has left', async () => {
  const { turn$ } = TestBed.inject(DrawingQueue);
  const log: string[] = [];
  const ask = (name: string) =>
    turn$.subscribe(() => {
      log.push(name);
      requestAnimationFrame(() => log.push('frame'));
    });

  ask('first');
  ask('gone').unsubscribe();
  ask('second');

  await expect.poll(() => log).toEqual(['first', 'frame', 'second', 'frame']);
});
