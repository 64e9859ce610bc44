/*
 * Checks the status history through its rendered elements: which steps appear, in what order, and
 * when the last one gets a new label because nothing has followed it. The clock is frozen, so the
 * age of an event is exact and both sides of a limit can be tested. A test hands start its events,
 * oldest first, and then works with the helpers it returns, which read the DOM afresh, press
 * buttons by their text or set inputs.
 */
import { TestBed } from '@angular/core/testing';
import { createComponent } from '../../../testing/create-component';
import { startTestApp } from '../../../testing/test-app';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { formatDate } from '../../core/common/dates';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { HELTRAVA_CONFIG, levelConfig } from '../../core/config/level-config';
import { SubmissionEventViewBean } from '../views/view-beans.model';
import { ShownEvent, StatusHistoryComponent } from './status-history.component';

/**
 * Months count from 0, so this is noon on 31 March 2026. Whole seconds matter: receivedBefore
 * writes dates without milliseconds, and a remainder would push an event off the exact limit.
 */
const NOW = new Date(2026, 2, 31, 12);
const MINUTE = 60_000;

/**
 * The cast lets a test send kinds that the type does not know. The default date is 22 days before
 * NOW, past the 15 days of production, so RECEIVED with this date keeps its title only while a
 * newer event follows it.
 */
function event(kind: string, eventDate = '09.03.2026-10:15:30'): SubmissionEventViewBean {
  return { eventId: `${kind}-1`, event: kind as SubmissionEventViewBean['event'], eventDate, eventType: 'STATUS' };
}

function receivedBefore(minutes: number): SubmissionEventViewBean {
  return event('RECEIVED', formatDate(new Date(NOW.getTime() - minutes * MINUTE), 'DD.MM.YYYY-HH:mm:ss'));
}

describe('StatusHistoryComponent', () => {
  beforeEach(() => vi.useFakeTimers({ now: NOW }));
  afterEach(() => vi.useRealTimers());

  // The component works out its limits while it is created, so the configuration has to be in
  // place before that.
  async function start(events: SubmissionEventViewBean[] | undefined, { production = true, isMarkingOffered = true } = {}) {
    const trackAction = vi.fn();
    startTestApp([
      { provide: WebtrekkService, useValue: { trackAction } },
      { provide: HELTRAVA_CONFIG, useValue: { ...levelConfig, production } },
    ]);
    if (!isMarkingOffered) {
      TestBed.inject(FeatureToggleService).disableRuntimeFeature('closedSubmissionHandling');
    }
    const fixture = createComponent(StatusHistoryComponent, { events });
    const marked: ShownEvent[] = [];
    fixture.componentInstance.onStateChangeEvent.subscribe(each => marked.push(each));
    fixture.detectChanges();
    const history: HTMLElement = fixture.nativeElement;
    return {
      marked,
      trackAction,
      steps: () =>
        [...history.querySelectorAll('li')].map(step => [...step.querySelectorAll('h2, p')].map(line => line.textContent.trim())),
      titles: () => [...history.querySelectorAll('h2')].map(title => title.textContent),
      buttons: () => [...history.querySelectorAll('button')].map(button => button.textContent.trim()),
      // A name that no button bears makes the click throw, so a missing button fails the test
      // here. The frozen clock must be moved by hand for whatever a click leaves on a timer.
      press: async (name: string) => {
        [...history.querySelectorAll('button')].find(button => button.textContent.trim() === name)!.click();
        await vi.advanceTimersByTimeAsync(200);
        fixture.detectChanges();
      },
      change: (name: string, value: unknown) => {
        fixture.componentRef.setInput(name, value);
        fixture.detectChanges();
      },
    };
  }

  it('shows the newest and the oldest step until the user wants to see all', async () => {
    const { steps, titles, buttons, press, change, trackAction } = await start([
      event('RECEIVED'),
      event('IM_SUCCESSFUL'),
      event('IM_FAILED'),
    ]);
    expect(steps()).toEqual([
      ['Aktion erforderlich', '09.03.2026', 'Zu Ihrem Anliegen haben wir noch Rückfragen.'],
      ['Eingegangen', '09.03.2026', 'Ihre Dokumente sind angekommen'],
    ]);
    await press('Details anzeigen');
    expect(titles()).toEqual(['Aktion erforderlich', 'Bearbeitung erfolgt', 'Eingegangen']);
    // The history stays open when other events come in, because the switch is a signal of its own
    // and does not depend on them.
    change('events', [event('RECEIVED'), event('IM_SUCCESSFUL'), event('IM_FAILED'), event('ACCEPTED_IM_FAILED')]);
    expect(titles()).toEqual(['Beendet', 'Aktion erforderlich', 'Bearbeitung erfolgt', 'Eingegangen']);
    await press('Details verbergen');
    expect(titles()).toEqual(['Beendet', 'Eingegangen']);
    expect(trackAction.mock.calls.flat()).toEqual(['StatusHistoryComponent.openHistory', 'StatusHistoryComponent.closeHistory']);
    // Of two steps one is the newest and the other the oldest, so both show even when closed and
    // there is nothing to unfold.
    change('events', [event('RECEIVED'), event('IM_FAILED')]);
    expect([titles(), buttons()]).toEqual([['Aktion erforderlich', 'Eingegangen'], []]);
  });

  const DAY = 24 * 60;
  // Both limits are exclusive. Outside production they are 5 and 10 minutes, which at noon means
  // 11:55 and 11:50: an event of 11:55 still counts as received, one of 11:50 as delayed, and one
  // of 11:49 can be closed. The two later stages share a title, so only the button tells them
  // apart.
  it.each([
    { production: true, waiting: 15 * DAY, title: 'Eingegangen', canBeDone: false },
    { production: true, waiting: 15 * DAY + 1, title: 'Bearbeitung erfolgt', canBeDone: false },
    { production: true, waiting: 29 * DAY, title: 'Bearbeitung erfolgt', canBeDone: false },
    { production: true, waiting: 31 * DAY, title: 'Bearbeitung erfolgt', canBeDone: true },
    { production: false, waiting: 5, title: 'Eingegangen', canBeDone: false },
    { production: false, waiting: 10, title: 'Bearbeitung erfolgt', canBeDone: false },
    { production: false, waiting: 11, title: 'Bearbeitung erfolgt', canBeDone: true },
  ])('says "$title" after $waiting minutes without news (production: $production)', async ({ production, waiting, title, canBeDone }) => {
    const { titles, buttons } = await start([receivedBefore(waiting)], { production });
    expect([titles(), buttons()]).toEqual([[title], canBeDone ? ['Als "erledigt" markieren'] : []]);
  });

  it('reports what the user marks as done, as long as it is open', async () => {
    const received = receivedBefore(31 * DAY);
    const { marked, trackAction, buttons, press, change } = await start([received]);
    await press('Als "erledigt" markieren');
    // The event goes out as it is shown, a copy with the new kind, and not as the RECEIVED that
    // came in.
    expect(marked).toEqual([{ ...received, event: 'IM_SUCCESSFUL_CAN_BE_CANCELED' }]);
    expect(trackAction).toHaveBeenCalledExactlyOnceWith('StatusHistoryComponent.SetEventStatusCancelled');
    change('isCancelled', true);
    expect(buttons()).toEqual([]);
  });

  // Only the last event can be relabelled, and that is decided before kinds without words are
  // filtered out. SOMETHING_NEW therefore keeps RECEIVED as it is, although it does not appear
  // itself.
  it.each([
    { why: 'a newer step', events: [receivedBefore(31 * DAY), event('IM_FAILED')], options: {} },
    { why: 'a newer step without words', events: [receivedBefore(31 * DAY), event('SOMETHING_NEW')], options: {} },
    { why: 'no date', events: [event('RECEIVED', 'gestern')], options: {} },
    { why: 'the feature switched off', events: [receivedBefore(31 * DAY)], options: { isMarkingOffered: false } },
  ])('takes papers with $why for nothing but received', async ({ events, options }) => {
    const { titles, buttons } = await start(events, options);
    expect([titles().at(-1), buttons()]).toEqual(['Eingegangen', []]);
  });

  it('passes over steps that it has no words for', async () => {
    const { steps, change } = await start([event('RECEIVED'), event('SOMETHING_NEW')]);
    expect(steps()).toEqual([['Eingegangen', '09.03.2026', 'Ihre Dokumente sind angekommen']]);
    change('events', undefined);
    expect(steps()).toEqual([]);
  });
});
