/*
 * Follows what signed-in customers keep about themselves: picture, privacy settings, push setting
 * per installation, favourite artists and finally the account itself. The tests sign the demo
 * customer in to a state of their own, change something by request and compare the answer with
 * what a later request returns. Only the picture test hands in its state, because it also asks the
 * image routes, which have to read from the same one.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Device, Image, PrivacySettings, User } from '../../src/app/core/records/index.ts';
import { imageCalls } from '../images/images.ts';
import { api } from '../server/api.ts';
import { createState } from '../server/state.ts';
import { openApp } from '../testing/open-app.ts';
import { demoLogin } from './members.ts';

async function signIn(state = createState()) {
  const app = openApp(api(state));
  // The start has to come before the login, which is refused without a session.
  await app.start();
  await app.send('POST', '/login', demoLogin);
  return app;
}

test('a profile picture can be seen until it is removed', async () => {
  const state = createState();
  const app = await signIn(state);
  const png = Buffer.from('\x89PNG and so on', 'latin1');
  // The image routes are asked directly here, so the /images prefix has to come off the address:
  // /images/customers/7?since=5 becomes /customers/7?since=5.
  const look = (src: string) => imageCalls(state).request(src.replace('/images', ''));

  assert.equal(
    await app.refusal('PUT', '/customer/profilepicture', { imageData: btoa('GIF89a') }),
    'VALIDATIONERROR',
  );
  const { src } = await app.read<Image>('PUT', '/customer/profilepicture', {
    imageData: png.toString('base64'),
  });
  assert.deepEqual(Buffer.from(await (await look(src)).arrayBuffer()), png);
  assert.equal((await app.start())?.profilePicture?.src, src);

  await app.send('GET', '/customer/profilepicture/delete');
  assert.equal((await look(src)).status, 404);
  assert.equal((await app.start())?.profilePicture, undefined);
});

test('one setting changes alone, and the answer holds all of them', async () => {
  const app = await signIn();
  const before = (await app.start())?.privacySettings;
  // The sales channel is no setting. It must not turn up in the answer.
  const change = { marketingMessagesSettingMail: false, salesChannelKey: 'lk' };
  const after = await app.read<PrivacySettings>('PUT', '/customer/privacy', change);
  assert.deepEqual(after, { ...before, marketingMessagesSettingMail: false });
  assert.deepEqual(await app.read('GET', '/user/checkprivacysettings'), after);
});

test('each installation keeps its own answer about push messages', async () => {
  const app = await signIn();
  const settingOf = async (id: string) =>
    (await app.read<Device>('GET', `/devices?deviceId=${id}&channel=lk`)).pushSetting;
  const device = await app.read<Device>('GET', '/devices?deviceId=phone&channel=lk');
  await app.send('POST', '/devices/notificationsettings', {
    ...device,
    pushSetting: 'DENIED',
    salesChannelKey: 'lk',
  });
  // Nothing was ever posted for the tablet, so it still has the setting of an unknown device.
  assert.deepEqual([await settingOf('phone'), await settingOf('tablet')], ['DENIED', 'UNKNOWN']);
});

test('favourite artists come and go by name', async () => {
  const app = await signIn();
  const [artist] = await app.read<string[]>('GET', '/artists?name=FEDER');
  assert.match(artist, /feder/i);
  const before = await app.read<string[]>('GET', '/customer/artists');
  // The artist is named twice but may be added only once. The ampersand shows whether a name
  // survives the query string below in one piece.
  const added = await app.read<string[]>('PUT', '/customer/artists', { names: [artist, 'A & B', artist] });
  assert.deepEqual(added, [...new Set([...before, artist, 'A & B'])]);
  // Only what was really added is taken away again. An artist who was a favourite before isn't in
  // this slice and so stays.
  const names = new URLSearchParams(added.slice(before.length).map((name) => ['names', name]));
  assert.deepEqual(await app.read('DELETE', `/customer/artists?${names}`), before);
});

test('after the deletion of an account its address is free, and nothing of it is left', async () => {
  const app = await signIn();
  await app.send('DELETE', '/customer/profile');
  // The session goes on, but it belongs to a visitor now, who has no cards to ask for.
  assert.equal(await app.refusal('GET', '/creditcard'), 'UNAUTHORIZED');
  const registration = { ...demoLogin, firstname: 'Ilva', lastname: 'Amselgrund' };
  const again = await app.read<User>('POST', '/register', registration);
  assert.equal(again.phone, undefined);
  assert.deepEqual(await app.read('GET', '/creditcard'), []);
});
