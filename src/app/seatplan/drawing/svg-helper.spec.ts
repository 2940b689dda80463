/*
 * Runs SvgHelper against a real plan in a browser, so that layout, computed styles and input
 * events are the browser's own. Each test calls open, which puts a plan into the document and
 * injects the helper, then draws, zooms or taps and checks what has become of the elements. The
 * helper looks its plan up in the document on every call, so the container has to stand there
 * first and be gone before the next test. Accepted taps gather in one list, in their order. The
 * pixel positions in the tests rest on the container's fixed place and the viewport set in
 * beforeEach.
 */
import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { cdp, page } from 'vitest/browser';
import type { SeatplanPageConfig } from '@app/core/config/saleschannel-config';
import type { Seat, SeatReservation } from '@app/core/records';
import { provideTestApp } from '@testing/app';
import { SvgHelper } from './svg-helper';

/**
 * Computed styles give colours as rgb(), so names in the code and the configuration are compared
 * in this form: gold is 255, 215, 0 and lightgrey is 211, 211, 211.
 */
const RED = 'rgb(255, 0, 0)';
const GOLD = 'rgb(255, 215, 0)';
const WHITE = 'rgb(255, 255, 255)';
const GREY = 'rgb(211, 211, 211)';

/**
 * With these numbers a seat at 100, 100 becomes a circle of radius 8 around 105, 100. The offset
 * on one axis only shows whether a shape heeds it.
 */
const options = { radius: 12, xOffset: 5, yOffset: 0 };
const icons = { WHEELCHAIR: 'wheelchair.svg', 'WHEELCHAIR-selected': 'wheelchair-selected.svg' };

const seat = (id: string, fields: Partial<Seat> = {}) =>
  ({ id, posX: 100, posY: 100, color: RED, status: 'FREE', ticketCategoryId: 1, ...fields }) as Seat;
const reservation = (gapSeat = false) => ({ gapSeat }) as SeatReservation;

/** A plan of 400 × 300 units on 400 × 600 pixels of the screen, below a header of 100 pixels. */
function open({ viewBox = 'viewBox="0 0 400 300"', drawing = '', look = {} } = {}) {
  // The helper reads its icons and its look once, when it is constructed, so the configuration has
  // to be provided before the inject below.
  TestBed.configureTestingModule({
    providers: [provideTestApp({ config: { APP_CONFIG: { icons, pages: { seatplan: look } } } })],
  });
  // The default plan is drawn at scale 1, as 400 / 400 is less than 600 / 300, and is centred in
  // the height that is left: its top is at 100 + (600 - 300) / 2 = 250. The middle of a default
  // seat, 105, 100 in the plan, is therefore at 105, 350 on the screen.
  document.body.insertAdjacentHTML(
    'beforeend',
    `<div id="seatplanSvgContainer" style="position: fixed; inset: 100px auto auto 0; width: 400px; height: 600px">
      <svg ${viewBox} style="width: 100%; height: 100%; touch-action: none"><g id="zoomLayer">
        <rect width="400" height="300" fill="white" />${drawing}
      </g></svg>
    </div>`,
  );
  const helper = TestBed.inject(SvgHelper);
  const plan = document.querySelector<SVGSVGElement>('#seatplanSvgContainer svg')!;
  // Escaped, as some tests use seat ids with quotes, brackets or spaces.
  const find = (id: string) => plan.parentElement!.querySelector<SVGGraphicsElement>(`#${CSS.escape(id)}`);
  const taps: (string | number)[] = [];
  return {
    helper,
    plan,
    taps,
    find,
    // In the plan's own units, which zooming doesn't change.
    boxOf: (id: string) => {
      const { x, y, width, height } = find(id)!.getBBox();
      return [x, y, width, height].map(Math.round);
    },
    // Matches the prefix anywhere in the id, so crosses and markers are listed along with free
    // seats.
    ids: () => [...plan.parentElement!.querySelectorAll('[id*=seat_]')].map(({ id }) => id),
    // The opacity is read from the parent, since a dimmed seat is moved into a group that carries
    // it. Opacity isn't inherited, so the circle itself would still say 1.
    lookOf: (id: string) => {
      const circle = find(`seat_${id}`)!;
      const { fill, stroke } = getComputedStyle(circle);
      return { fill, ring: stroke, opacity: Number(getComputedStyle(circle.parentElement!).opacity) };
    },
    // The same order as a page needs: measure, attach the gestures, then listen with the same zoom
    // behaviour, which a tap on narrow seats uses to zoom in.
    setUp: (onZoom?: () => void) => {
      const levelOptions = helper.enableZoom({ onZoom });
      helper.attachZoomRef(levelOptions);
      helper.addClickListener(
        { seat: (id) => taps.push(id), sector: (id) => taps.push(id) },
        levelOptions.zoomRef,
      );
    },
  };
}

interface Mark {
  mark: string;
  fields?: Partial<Seat>;
  gapSeat?: boolean;
  look?: SeatplanPageConfig;
  /**
   * The image expected as a marker. Left out, no marker may be there.
   */
  marker?: string;
  fill?: string;
  ring?: string;
}

type Point = [x: number, y: number];
/**
 * Input goes through the DevTools protocol, so the browser itself derives the clicks from it.
 * Events dispatched by a script would skip the rules that tell a tap from a gesture.
 */
const send = (method: string, parameters: object) =>
  (cdp() as unknown as { send(method: string, parameters: object): Promise<void> }).send(method, parameters);

/** Each step says where the fingers are. */
async function touch(...steps: Point[][]) {
  // A finger keeps its index as its id through all steps, which makes it one moving finger. A
  // single step is a tap.
  for (const [step, points] of steps.entries()) {
    const touchPoints = points.map(([x, y], id) => ({ x, y, id }));
    await send('Input.dispatchTouchEvent', { type: step ? 'touchMove' : 'touchStart', touchPoints });
  }
  await send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
}

/**
 * The same point twice makes a plain click.
 */
async function pressMouse([x, y]: Point, [toX, toY]: Point) {
  const button = { button: 'left', clickCount: 1 };
  await send('Input.dispatchMouseEvent', { type: 'mousePressed', x, y, ...button });
  await send('Input.dispatchMouseEvent', { type: 'mouseMoved', x: toX, y: toY, ...button });
  await send('Input.dispatchMouseEvent', { type: 'mouseReleased', x: toX, y: toY, ...button });
}

describe('SvgHelper', () => {
  beforeEach(() => {
    // d3-zoom by default looks at this number when it is attached, and listens for touches only on
    // a device that has them.
    vi.spyOn(navigator, 'maxTouchPoints', 'get').mockReturnValue(5);
    return page.viewport(400, 700);
  });
  // The containers hang on the body, out of TestBed's reach. One test leaves two of them with the
  // same id, hence querySelectorAll.
  afterEach(() => {
    for (const container of document.querySelectorAll('#seatplanSvgContainer')) container.remove();
  });

  it.each([
    { plan: 'a landscape in a tall container', viewBox: 'viewBox="0 0 400 300"' },
    { plan: 'one whose units begin below 0', viewBox: 'viewBox="-50 -50 500 400"' },
    { plan: 'one without a view box', viewBox: 'width="9"' },
  ])('zooms where the fingers are and stops at the edges: $plan', async ({ viewBox }) => {
    const { plan, find, setUp } = open({ viewBox });
    setUp();
    // Zooming transforms the layer inside the plan, so the matrix of the plan itself stays a fixed
    // measure for scale 1.
    const whole = plan.getScreenCTM()!;
    const zoomed = () => find('zoomLayer')!.getScreenCTM()!;
    const pointAt = (x: number, y: number) => new DOMPoint(x, y).matrixTransform(zoomed().inverse());

    const { x, y } = pointAt(150, 350);
    // The fingers go from 100 to 200 pixels apart, which doubles the scale, while their middle
    // stays at 150, 350. The point of the plan below that middle must stay there too.
    await touch([[100, 350], [200, 350]], [[50, 350], [250, 350]]); // prettier-ignore
    expect(zoomed().a / whole.a).toBeCloseTo(2);
    expect(pointAt(150, 350).x).toBeCloseTo(x);
    expect(pointAt(150, 350).y).toBeCloseTo(y);

    // Drags much further than the plan can go. In the first case the left edge is at 150 - 2 * 150
    // = -150, and 380 pixels to the right would take it to 230, but it has to stop at 0.
    await touch([[10, 200]], [[390, 690]]);
    const corner = new DOMPoint(plan.viewBox.baseVal.x, plan.viewBox.baseVal.y);
    expect(corner.matrixTransform(zoomed()).x).toBeCloseTo(corner.matrixTransform(whole).x);
    expect(corner.matrixTransform(zoomed()).y).toBeCloseTo(corner.matrixTransform(whole).y);
  });

  it('adds up quick taps on the buttons, up to the limits', async () => {
    const { helper, find } = open();
    const options = helper.enableZoom({});
    const expectScale = (scale: string) =>
      expect.poll(() => find('zoomLayer')!.getAttribute('transform')).toMatch(`scale(${scale})`);
    helper.attachZoomRef(options);
    // The second tap comes while the first is still moving the plan, and has to build on its goal:
    // 1.8 * 1.8 = 3.24. Three more would give about 18.9 and end at 8.
    helper.zoomIn(options);
    helper.zoomIn(options);
    await expectScale('3.24');
    for (let tap = 0; tap < 3; tap++) helper.zoomIn(options);
    await expectScale('8');
    for (let tap = 0; tap < 9; tap++) helper.zoomOut(options);
    await expectScale('1');
  });

  it('takes a tap for a choice, and neither a drag nor a pinch', async () => {
    const { helper, taps, find, setUp } = open();
    const taken = seat('taken', { posX: 200, status: 'OCCUPIED' });
    // The quote and bracket in the id would break a selector that they were put into unescaped.
    helper.drawSeats({ seats: [seat('a"]'), taken], options });
    setUp();
    // A second set-up must replace the first listener, or every tap below would count twice.
    setUp();
    const { left, right, top } = find('seat_a"]')!.getBoundingClientRect();
    const y = top + 10;

    await pressMouse([left + 2, y], [right - 2, y]);
    // Ends 3 pixels from where it began, but has been 38 away: the way counts, not just the end.
    await touch([[left + 2, y]], [[left + 40, y]], [[left + 5, y]]);
    // One finger rests on the seat during the whole pinch.
    await touch([[left + 2, y], [300, y]], [[left + 2, y], [350, y]]); // prettier-ignore
    expect(taps).toEqual([]);

    // The pinch has changed the scale, and the positions measured above hold only for scale 1.
    // d3-zoom keeps the scale on the element, so a new behaviour can reset it.
    helper.resetZoom(helper.enableZoom({}).zoomRef);
    await touch([[left + 5, y]]);
    await expect.poll(() => taps).toEqual(['a"]']);
    // A finger beside the seat, and a shaking hand.
    await touch([[right + 3, y]]);
    await expect.poll(() => taps).toHaveLength(2);
    await pressMouse([left + 5, y], [left + 7, y]);
    expect(taps).toHaveLength(3);
    const cross = find('occupied_seat_taken_1')!.getBoundingClientRect();
    await pressMouse([cross.left + 5, y], [cross.left + 5, y]);
    expect(taps).toHaveLength(3);
  });

  it.each([
    { tap: 'a seat', x: 118, expected: ['left'] },
    { tap: 'its neighbour', x: 120, expected: ['right'] },
    { tap: 'one that is taken', x: 148, expected: [] },
    { tap: 'none', x: 180, expected: [] },
  ])('takes the seat that is nearest to a tap: $tap', async ({ x, expected }) => {
    // The middles are at 105, 133 and 160. A tap at 118 is 13 from the left seat and 15 from the
    // right one, and at 120 it is the other way round. At 148 the taken seat is nearest, 12
    // against 15, and the free one must not step in. 180 is 20 away from the nearest, which is too
    // far.
    const { helper, taps, setUp } = open();
    const taken = seat('taken', { posX: 155, status: 'BLOCKED' });
    helper.drawSeats({ seats: [seat('left'), seat('right', { posX: 128 }), taken], options });
    setUp();
    await pressMouse([x, 350], [x, 350]);
    expect(taps).toEqual(expected);
  });

  it.each([
    { seats: 'small', radius: 2, width: 12 },
    { seats: 'tiny, as far as the plan goes', radius: 0.3, width: 3.2 },
  ])('brings seats closer before one is taken: $seats', async ({ radius, width }) => {
    // A circle is 4 / 3 of the radius wide. For 2 that is 2.67 pixels, below the 4 that a finger
    // can hit, so the plan grows by 12 / 2.67 = 4.5. For 0.3 it is 0.4, and the factor of 30 is
    // cut to 8, which gives 3.2.
    const { helper, taps, find, setUp } = open();
    helper.drawSeats({ seats: [seat('a')], options: { ...options, radius } });
    setUp();
    const box = () => find('seat_a')!.getBoundingClientRect();
    const [clientX, clientY] = [105, 350];
    const tapAt = (timeStamp: number) => {
      const tap = new MouseEvent('click', { bubbles: true, clientX, clientY });
      // The helper tells a double tap by the event's time, which is read-only. An own property
      // covers it, so the test sets the clock.
      Object.defineProperty(tap, 'timeStamp', { value: timeStamp });
      find('seat_a')!.dispatchEvent(tap);
    };

    tapAt(1000);
    await expect.poll(() => box().width).toBeCloseTo(width);
    expect(box().x + width / 2).toBeCloseTo(clientX);
    expect(box().y + width / 2).toBeCloseTo(clientY);
    // The second half of a double tap.
    tapAt(1300);
    // The tap at 1000 blocks choices until 1500, so this one at 1300 is swallowed although the
    // seat is wide enough by now, or the plan at its limit.
    expect(taps).toEqual([]);
    let timeStamp = 2000;
    // Each tap on the way begins the movement anew, which has to end some time.
    await expect
      .poll(
        () => {
          // Steps of 1000 are beyond the blocked 500, so only width and scale decide. The real
          // pause of 700 ms lets a movement of 500 ms finish between two taps.
          tapAt((timeStamp += 1000));
          return taps;
        },
        { interval: 700 },
      )
      .toEqual(['a']);
  });

  it.each([
    { fields: { status: 'FREE' }, shapes: ['circle'], box: [97, 92, 16, 16] },
    { fields: { status: 'RESERVED' }, shapes: ['circle'], box: [97, 92, 16, 16] },
    // Icons know no offset.
    { fields: { specialSeatType: 'WHEELCHAIR' }, shapes: ['image'], box: [88, 88, 24, 24] },
    { fields: { status: 'OCCUPIED' }, shapes: ['line', 'line'], box: [97, 92, 16, 16] },
    { fields: { status: 'BLOCKED' }, shapes: ['line', 'line'], box: [97, 92, 16, 16] },
    {
      fields: { status: 'UNDEFINED', specialSeatType: 'WHEELCHAIR' },
      shapes: ['line', 'line'],
      box: [97, 92, 16, 16],
    },
  ] as { fields: Partial<Seat>; shapes: string[]; box: number[] }[])(
    'draws a seat that is $fields as $shapes',
    ({ fields, shapes, box }) => {
      // A circle's box begins at 100 + 5 - 8 = 97 and 100 - 8 = 92. An icon takes the full radius
      // around 100, from 88 to 112. The last case shows that a seat which can't be taken gets a
      // cross even if it has an icon.
      const { helper, plan, boxOf } = open();
      helper.drawSeats({ seats: [seat('a', fields)], options });
      const drawn = [...plan.querySelectorAll<SVGGraphicsElement>('[id*=seat_]')];
      expect(drawn.map(({ tagName }) => tagName)).toEqual(shapes);
      expect(boxOf(drawn[0].id)).toEqual(box);
    },
  );

  it.each<Mark>([
    { mark: 'a ticket', marker: 'assets/images/seatplan/miniticket.png' },
    { mark: 'an icon', fields: { specialSeatType: 'WHEELCHAIR' }, marker: 'wheelchair-selected.svg' },
    { mark: 'an empty middle', gapSeat: true, fill: WHITE },
    { mark: 'the colour of the edition', look: { seatColorSelected: 'gold' }, fill: GOLD, ring: GOLD },
  ])(
    'marks a seat with $mark, and takes that back',
    ({ fields, gapSeat, look, marker, fill = RED, ring = RED }) => {
      const { helper, find, lookOf } = open({ look });
      const chosen = seat('a', fields);
      const plain = { fill: RED, ring: RED, opacity: 1 };
      helper.drawSeats({ seats: [chosen], options });
      helper.selectSeat(chosen, reservation(gapSeat), options);
      // Marking twice has to end like marking once: a single deselectSeat must leave no marker and
      // the seat's own colours.
      helper.selectSeat(chosen, reservation(gapSeat), options);
      expect(find('miniticket_seat_a')?.getAttribute('href')).toBe(marker);
      // A seat with an icon is an image, without a fill or ring to compare.
      if (!fields) expect(lookOf('a')).toEqual({ fill, ring, opacity: 1 });

      helper.deselectSeat({ seat: { id: 'a' }, gapSeat });
      expect(find('miniticket_seat_a')).toBeNull();
      if (!fields) expect(lookOf('a')).toEqual(plain);
    },
  );

  it('dims what a highlight leaves out, and shows it again', () => {
    const { helper, lookOf } = open({ look: { seatColorSelected: 'gold' } });
    const seats = [
      seat('covered', { seatAllocationIds: [3, 4] }),
      seat('covered gap', { seatAllocationIds: [4] }),
      seat('other price', { ticketCategoryId: 2, seatAllocationIds: [4] }),
      seat('other allocation', { seatAllocationIds: [3] }),
      seat('chosen'),
      seat('gap'),
      seat('taken', { status: 'BLOCKED' }),
    ];
    const gapSeatIds = new Set(['gap', 'covered gap']);
    // Covered means category 1 and allocation 4. A seat without allocations, such as the chosen
    // one, fails the second condition and is dimmed.
    const filter = { enable: true, ticketCategoryIds: [1], allocationIds: [4], seats, gapSeatIds };
    const plain = { fill: RED, ring: RED, opacity: 1 };
    const dimmed = { fill: RED, ring: RED, opacity: 0.4 };
    helper.drawSeats({ seats, options });
    helper.selectSeat(seats[4], reservation(), options);

    helper.filterSeats(filter);
    expect(lookOf('covered')).toEqual(plain);
    expect(lookOf('covered gap')).toEqual({ fill: WHITE, ring: RED, opacity: 1 });
    expect(lookOf('other price')).toEqual(dimmed);
    expect(lookOf('other allocation')).toEqual(dimmed);
    expect(lookOf('chosen')).toEqual({ fill: GOLD, ring: GOLD, opacity: 0.4 });
    expect(lookOf('gap')).toEqual({ fill: WHITE, ring: GREY, opacity: 0.4 });

    // Only the fill goes back, to the colour of the ring, which the highlight has made grey. The
    // ring stays, as it tells the next filterSeats to clear both styles.
    helper.deselectSeat({ seat: { id: 'gap' }, gapSeat: true });
    expect(lookOf('gap')).toEqual({ fill: GREY, ring: GREY, opacity: 0.4 });

    helper.filterSeats({ ...filter, ticketCategoryIds: [2] });
    expect(lookOf('covered')).toEqual(dimmed);
    expect(lookOf('other price')).toEqual(plain);

    // Switching off still has to visit the seats, as some are in the dimmed group. The chosen seat
    // keeps its gold, since only gap seats and those with a grey ring have their styles touched.
    helper.filterSeats({ ...filter, enable: false, gapSeatIds: new Set() });
    expect(lookOf('chosen')).toEqual({ fill: GOLD, ring: GOLD, opacity: 1 });
    for (const id of ['covered', 'covered gap', 'other price', 'other allocation', 'gap']) {
      expect(lookOf(id)).toEqual(plain);
    }
  });

  it('draws seats anew that were taken or given back', () => {
    const { helper, ids } = open();
    const [lost, won, same] = [seat('lost'), seat('won', { status: 'BLOCKED' }), seat('same')];
    helper.drawSeats({ seats: [lost, won, same], options });
    for (const mine of [lost, same]) helper.selectSeat(mine, reservation(), options);

    const seats = [
      { ...lost, status: 'OCCUPIED' as const },
      { ...won, status: 'FREE' as const },
      { ...same, status: 'RESERVED' as const },
      seat('on another level'),
    ];
    // The lost seat becomes a cross of two lines and loses its marker, the won one becomes a
    // circle. FREE and RESERVED can both be taken, so the third keeps its shape and marker. The
    // last isn't on the plan and must not be added.
    helper.redrawSeats({ seats, options });
    expect(ids().sort()).toEqual([
      'miniticket_seat_same',
      'occupied_seat_lost_1',
      'occupied_seat_lost_2',
      'seat_same',
      'seat_won',
    ]);
  });

  it('draws into a plan below another page, unless that has one of its own', () => {
    const { helper, plan, ids } = open();
    const container = plan.parentElement!;
    container.classList.add('ion-page-hidden');
    helper.drawSeats({ seats: [seat('late')], options });
    expect(ids()).toEqual(['seat_late']);

    // The copy goes before the hidden container, so that taking simply the last one in the
    // document would pick the wrong plan.
    const above = container.cloneNode(true) as Element;
    above.classList.remove('ion-page-hidden');
    container.before(above);
    helper.drawSeats({ seats: [seat('other')], options });
    expect(ids()).toEqual(['seat_late']);
    expect(above.querySelector('#seat_other')).not.toBeNull();
  });

  it('shows the seats of a sector in place of its areas', async () => {
    const sector = (id: number, x: number) => `<g>
      <path data-type="sectorFull" data-sectionid="${id}" fill="white" d="M${x} 0h200v300h-200z" />
      <path id="area${id}" data-type="category" data-sectionid="${id}" d="M${x} 0h100v100h-100z" />
    </g>`;
    const { helper, taps, find, boxOf, setUp } = open({ drawing: sector(1, 0) + sector(2, 200) });
    const onZoom = vi.fn();
    setUp(onZoom);
    // Hits the category area while that is on show, and the outline below it afterwards. Both
    // carry the sector's id.
    const tapSector1 = () => pressMouse([10, 300], [10, 300]);
    const isVisible = (id: string) => find(id)!.getBoundingClientRect().width > 0;

    await tapSector1();
    expect(taps).toEqual([1]);
    helper.addLoadingIndicator(1);
    // A third of the shorter side, 200 / 3 = 66.7, centred in 200 × 300: (200 - 66.7) / 2 = 66.7
    // and (300 - 66.7) / 2 = 116.7, rounded.
    expect(boxOf('loading_1')).toEqual([67, 117, 67, 67]);
    helper.removeLoadingIndicator(1);
    expect(find('loading_1')).toBeNull();

    helper.drawSeats({ seats: [seat('a')], options, sectorId: 1 });
    helper.showSeats(1);
    await tapSector1();
    expect(taps).toEqual([1]);
    expect([helper.hasSeats(1), helper.hasSeats(2)]).toEqual([true, false]);
    expect([isVisible('seat_a'), isVisible('area1'), isVisible('area2')]).toEqual([true, false, true]);

    // Hidden seats stay in the plan, but their sector can be tapped again.
    helper.hideSeats(1);
    await tapSector1();
    expect(taps).toEqual([1, 1]);
    expect([isVisible('seat_a'), isVisible('area1')]).toEqual([false, true]);

    expect(onZoom).not.toHaveBeenCalled();
    // From 20 to 200 pixels apart would be a factor of 10, which stops at 8. Sector 2 then reaches
    // from 300 - 8 * 110 = -580 to 300 + 8 * 90 = 1020 and fills the view, with sector 1 wholly to
    // the left of it.
    await touch([[300, 400], [320, 400]], [[200, 400], [400, 400]]); // prettier-ignore
    await expect.poll(() => onZoom).toHaveBeenCalled();
    expect(helper.sectorsInView(() => false)).toEqual([2]);
    expect(helper.sectorsInView((id) => id === 2)).toEqual([]);
  });

  it.each([
    { label: '<text><tspan>bühne</tspan> <tspan>Reihe 1</tspan></text>', expected: 'seatplan.stage Reihe 1' },
    { label: '<text data-stage="text">Podium</text> <tspan>Bühne</tspan>', expected: 'seatplan.stage Bühne' },
  ])('translates the stage in $label', ({ label, expected }) => {
    // Without a mark, a tspan is recognised by its text, whatever its case, and its neighbours are
    // left alone. Once a label is marked, the text no longer counts, so the second case keeps its
    // Bühne.
    const { helper, plan } = open({ drawing: label });
    helper.translateStage();
    expect(plan.textContent.trim()).toBe(expected);
  });
});
