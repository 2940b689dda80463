/*
 * Renders the overview for events of which some parts are full, empty or still missing, and checks
 * texts, visual order and where clicks lead. Each test goes through `open`, which builds the event
 * with `tosca`, attaches the element to the document and returns two query helpers. Modals are
 * read from the recorded store actions, navigation from a mocked controller. The recording starts
 * after the test module is configured and before the component exists, so it holds what the
 * component dispatches.
 */
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import type { Action } from '@ngrx/store';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import type {
  AdditionalEventInfo,
  BasicEventInfo,
  EventDetails,
  EventItem,
  Performance,
} from '@app/core/records';
import { RouterService } from '@app/core/routing/router.service';
import { TextModalComponent } from '@app/shared/components/text-modal/text-modal.component';
import { ModalActions } from '@app/store/overlays/modal.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { RatingPage } from '../rating/rating.page';
import { EventOverviewComponent } from './event-overview.component';

interface Parts {
  basics?: Partial<BasicEventInfo>;
  /** Null while they are on their way. */
  more?: AdditionalEventInfo | null;
  details?: EventDetails | null;
  date?: Partial<Performance>;
}

/**
 * The defaults replace undefined only, so null passes through them and is then turned into
 * undefined. That makes three states: left out gives an empty part that has arrived, null gives a
 * part that hasn't, and an object gives its content.
 */
const tosca = ({ basics, more = {}, details = {}, date }: Parts = {}) =>
  ({
    id: 12,
    basicEventInfo: { name: 'Tosca', hostName: 'Opernhaus', timeZoneId: 'Europe/Vienna', ...basics },
    additionalEventInfo: more ?? undefined,
    eventDetails: details ?? undefined,
    selectedPerformance: date,
  }) as EventItem;

/**
 * The two tags differ on purpose: this one has a colour and no `interregionalResults`, the next
 * one the reverse, so that both branches of the navigation data are covered.
 */
const opera = { id: 1, label: 'Oper', color: '#8c1d4f' };
const premiere = { id: 2, label: 'Premiere', interregionalResults: true };

describe('the overview of an event', () => {
  const navigateForward = vi.fn();
  let actions: Action[];

  beforeEach(() => {
    // `navigateForward` is created once for the whole block, so its calls have to be cleared
    // before each test.
    vi.clearAllMocks();
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({ lang: 'en' }),
        { provide: ActivatedRoute, useValue: 'the route' },
        { provide: NavController, useValue: { navigateForward } },
        { provide: RouterService, useValue: { getPrefix: () => '../../' } },
      ],
    });
    actions = recordActions();
  });

  async function open(parts?: Parts) {
    const fixture = TestBed.createComponent(EventOverviewComponent);
    fixture.componentRef.setInput('eventItem', tosca(parts));
    const element = fixture.nativeElement as HTMLElement;
    // Sizes and offsets are zero for an element outside the document, and the test of the order
    // relies on them.
    document.body.append(element);
    await fixture.whenStable();
    const all = (selector: string) => [...element.querySelectorAll<HTMLElement>(selector)];
    return {
      all,
      // Trimmed, since templates leave white space around their texts. An element without text
      // still counts and gives an empty string, which is how the placeholder for the rating shows
      // up.
      texts: (selector: string) => all(selector).map(({ textContent }) => textContent.trim()),
    };
  }

  // The limits are tried from both sides. 181 characters of long text are cut to 180 and ' ...',
  // while exactly 180 stay whole. The short description has 60 times 4, that is 240 characters,
  // and still isn't cut. Of four promotions the one without a name is skipped, then 'U27' and
  // 'Family' fill the two places and 'Duo' is left out. 'Oper' belongs to the event and to the
  // date, but shows once.
  it.each<{ what: string; parts: Parts; selector: string; texts: string[] }>([
    {
      what: 'the categories of event and date once, and two promotions with a name',
      parts: {
        basics: { promotionTags: ['', 'U27', 'Family', 'Duo'].map((tagLabel, id) => ({ id, tagLabel })) },
        more: { tags: [opera, premiere] },
        date: { tags: [opera] },
      },
      selector: '.category-tag > *',
      texts: ['Premiere', 'Oper', 'U27', 'Family'],
    },
    {
      what: 'no tags where none has a name',
      parts: { basics: { promotionTags: [{ id: 1 }] } },
      selector: '.category-tag',
      texts: [],
    },
    {
      what: 'the short description in full',
      parts: { details: { shortDescription: '<b>Rome</b>'.repeat(60), pressReview: 'long' } },
      selector: '.excerpt',
      texts: ['Rome'.repeat(60)],
    },
    {
      what: 'the beginning of the long description',
      parts: { details: { pressReview: `<p>${'x'.repeat(181)}</p>`, concertProgram: 'y'.repeat(180) } },
      selector: '.excerpt',
      texts: ['x'.repeat(180) + ' ...', 'y'.repeat(180)],
    },
    {
      what: 'placeholders for what is on its way',
      parts: { more: null, details: null },
      selector: '.rating-item, .description h2',
      texts: ['', 'performance.readdescription'],
    },
    {
      what: 'nothing in place of a rating that nobody has given',
      parts: { more: { avgRating: 0 } },
      selector: '.rating-item',
      texts: [],
    },
    {
      what: 'nothing that the event hides',
      parts: {
        basics: { hiddenComponents: ['RATING', 'DATES_CONTAINER', 'PERFORMANCE_COMMENT'] },
        more: { avgRating: 4 },
        date: { performanceComment: 'Premiere' },
      },
      selector: '.rating-item, .season, .performance-comment',
      texts: [],
    },
  ])('shows $what', async ({ parts, selector, texts }) => {
    expect((await open(parts)).texts(selector)).toEqual(texts);
  });

  it.each([
    { edition: 'lk', order: ['host', 'title', 'rating-item', 'description', 'concert-program'] },
    { edition: 'kwr', order: ['title', 'rating-item', 'host', 'concert-program', 'description'] },
    { edition: 'hollin', order: ['title', 'host', 'rating-item', 'concert-program', 'description'] },
    { edition: 'jrt', order: ['partner', 'title', 'host', 'rating-item', 'description', 'concert-program'] },
  ])('follows the order of the edition $edition', async ({ edition, order }) => {
    // The event is the same in each case, so this attribute on the root element is the one thing
    // that can change the order.
    document.documentElement.dataset['saleschannel'] = edition;
    const { all } = await open({
      more: { avgRating: 4, partnerInformation: { id: 1, name: 'Festival' } },
      details: { shortDescription: 'Rome', concertProgram: 'Puccini' },
    });
    // The query returns elements in document order, whatever the styles do. Sorting by `offsetTop`
    // gives the order the user sees, and the filter drops what takes up no height. That is why
    // 'partner' is expected for one edition only, although each case has partner information.
    const shown = all('.host, .title, .partner, .rating-item, .description, .concert-program')
      .filter(({ offsetHeight }) => offsetHeight)
      .sort((one, other) => one.offsetTop - other.offsetTop);
    expect(shown.map(({ className }) => className)).toEqual(order);
  });

  it('opens the long texts and the ratings', async () => {
    const { all } = await open({
      more: { avgRating: 4 },
      details: { shortDescription: 'short', pressReview: 'long', concertProgram: 'Puccini' },
    });
    // Clicks all buttons without naming them, so a further button in the template would change the
    // number of actions below.
    for (const button of all('button')) button.click();
    const opened = (component: unknown, componentProps: object) =>
      ModalActions.create({ options: { component: component as never, componentProps } });
    // Each click loads its component first, so the actions come later and in no fixed order. The
    // exact length together with `arrayContaining` means these three and no others.
    await expect.poll(() => actions).toHaveLength(3);
    expect(actions).toEqual(
      expect.arrayContaining([
        opened(RatingPage, { eventId: 12, isModal: true }),
        opened(TextModalComponent, { heading: 'performance.description', text: 'long' }),
        opened(TextModalComponent, { heading: 'performance.concertProgram', text: 'Puccini' }),
      ]),
    );
  });

  it('leads from a category to its events', async () => {
    const { all } = await open({ more: { tags: [opera, premiere] } });
    // The chips are elements with the role of a button, not real buttons, hence the selector by
    // role.
    for (const chip of all('[role=button]')) chip.click();
    // Builds both arguments of the expected call: the path relative to the current route, and the
    // options with the search in their state. `applyuserregion` is the opposite of the tag's
    // `interregionalResults`, so 'Oper' without that field expects true and 'Premiere' expects
    // false.
    const leadsTo = (
      id: number,
      title: string,
      backgroundColor: string | undefined,
      applyuserregion: boolean,
    ) => [
      ['../../', 'events', id],
      {
        relativeTo: 'the route',
        state: {
          item: {
            title,
            queryUri: '/events',
            queryData: { tagids: [id], basic: true, additional: true, applyuserregion },
            appearanceInApp: { backgroundColor },
          },
          fromSearch: true,
        },
      },
    ];
    expect(navigateForward.mock.calls).toEqual([
      leadsTo(1, 'Oper', '#8c1d4f', true),
      leadsTo(2, 'Premiere', undefined, false),
    ]);
  });
});
