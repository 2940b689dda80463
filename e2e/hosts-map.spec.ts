/*
 * Takes the map of hosts from a failed start to a host's own page. The map files are refused at
 * first, then the connection comes back, and the journey goes on by tapping markers. The hosts
 * read from the API beforehand say how many rows the legend must have, even while the map is
 * missing.
 */
import type { Host, QueryResult } from '../src/app/core/records';
import { expect, expectAccessible, skipOnboarding, test } from './journey';

test.use({ permissions: ['geolocation'], geolocation: { latitude: 47.944, longitude: 16.843 } });

test('the map comes with the network, finds the user and leads to a venue', async ({
  page,
  context,
  request,
  troubles,
}) => {
  const { items: hosts } = (await (
    await request.get('/api/hostscache?limit=1000')
  ).json()) as QueryResult<Host>;
  await skipOnboarding(page);
  // Has to be in place before the page opens, or the map would load and the heading about its
  // absence would not show.
  await page.route('**/www/maps/**', (route) => route.abort());
  await page.goto('/app/hosts-map');
  await expect(page.getByRole('heading', { name: 'Die Karte fehlt gerade' })).toBeVisible();
  await expectAccessible(page);

  const rows = page.getByRole('list', { name: 'Legende' }).getByRole('listitem');
  await page.getByRole('button', { name: 'Legende' }).tap();
  await expect(rows).toHaveCount(hosts.length);
  await page.getByRole('button', { name: 'Legende schließen' }).tap();
  await expect(rows).toHaveCount(0);

  // The block is lifted while the browser is offline. No reload follows, so the marker can only
  // appear if the page itself loads the map once the connection is back.
  await context.setOffline(true);
  await page.unrouteAll();
  await context.setOffline(false);
  // The anchors refuse a label that lists several hosts; one word and a dash may precede the name.
  const marker = (name: string) => page.getByRole('button', { name: new RegExp(`^(\\w+ – )?${name}$`) });
  await expect(marker('Oper am Muschelkai')).toBeInViewport();
  // Drops what the aborted requests have logged. The array is emptied in place because the fixture
  // checks this same one at the end.
  troubles.length = 0;

  await page.getByRole('button', { name: 'Meinen Standort zeigen' }).tap();
  await expect(marker('Mein Standort')).toBeInViewport();

  const infoWindow = page.getByRole('dialog');
  await marker('Oper am Muschelkai').tap();
  await expect(infoWindow).toContainText('Muschelkai 1');
  await expectAccessible(page);

  // This host stands next to another one, and its marker leaves their cluster only at a close zoom.
  const neighbours = page.getByRole('button', { name: /Philharmonie Morgenufer,/ });
  await neighbours.tap();
  await page.getByRole('button', { name: 'Vergrößern' }).tap();
  await marker('Philharmonie Morgenufer').tap();
  await expect(infoWindow).toContainText('Morgenufer 12');

  await infoWindow.getByRole('button', { name: 'Mehr Informationen' }).tap();
  await expect(page).toHaveURL('/app/hosts-map/host/12');
});
