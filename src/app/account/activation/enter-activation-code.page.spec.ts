import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { withNgxsFormPlugin } from '@ngxs/form-plugin';
import { settle, startTestApp } from '../../../testing/test-app';
import { AccountHandlerService } from '../../backend/account/account-handler.service';
import { LoginHandlerService } from '../../backend/account/login-handler.service';
import { MessageState } from '../../core/messages/message.state';
import { LoadingService } from '../../core/overlay/loading.service';
import { SessionState } from '../../core/session-state/session.state';
import { SetAuthLevel } from '../../core/user-state/user.actions';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { AccountActivationState } from './account-activation.state';
import { AfterActivationHandlerService } from './after-activation-handler.service';
import { EnterActivationCodePage } from './enter-activation-code.page';

/**
 * Has the shape in which the gateway refuses: a 401 whose body names the code.
 */
const refusal = (ErrorCode: string) => new HttpErrorResponse({ status: 401, error: { ErrorCode } });
/**
 * Rejects only when called. A promise already rejected in the table would be reported as unhandled
 * before its test runs.
 */
const refuse = (code: string) => () => Promise.reject(refusal(code));

const ON_ITS_WAY = 'Der Freischaltcode ist unterwegs.';
const ACTIVATED = 'Freischalten erfolgreich.';

describe('EnterActivationCodePage', () => {
  // What is left out succeeds. An order that resolves to false means that no letter is needed, as
  // the account is activated already.
  interface Answers {
    enter?: () => Promise<void>;
    order?: (again: boolean, onFailedTry: (failure: unknown) => void) => Promise<boolean>;
    login?: () => Promise<void>;
  }

  async function open({ enter = async () => {}, order = async () => true, login = async () => {} }: Answers = {}) {
    const calls: string[] = [];
    const { store } = startTestApp([
      withNgxsFormPlugin(),
      { provide: LoadingService, useValue: { isShown: () => false, presentLoading: async () => {}, dismissLoading: async () => {} } },
      {
        provide: AccountHandlerService,
        useValue: {
          // The comma notes the call first and then returns the answer, so a refused call is in
          // the list, too.
          enterActivationCode: (code: string) => (calls.push(`enter ${code}`), enter()),
          requestActivationCode: (again: boolean, onFailedTry: () => void) => (
            calls.push(again ? 'order again' : 'order'),
            order(again, onFailedTry)
          ),
        },
      },
      { provide: LoginHandlerService, useValue: { autoReloginUser: () => (calls.push('log in'), login()) } },
      {
        provide: AfterActivationHandlerService,
        useValue: { leadOn: async (wanted: object) => calls.push(`lead on to ${Object.keys(wanted).join()}`) },
      },
      {
        provide: RoutingHandlerService,
        useValue: {
          // The page reads this while it is created. The single wish shows up later as "lead on to
          // continueToContract".
          getRoutingExtrasState: () => ({ continueToContract: true }),
          setContactPageCalledFromRoute: async () => calls.push('remember page'),
          navigate: async ([route]: string[]) => calls.push(route!),
          navigateBackToTabPage: async () => calls.push('tab page'),
        },
      },
    ]);
    const fixture = TestBed.createComponent(EnterActivationCodePage);
    const page: HTMLElement = fixture.nativeElement;
    await fixture.whenStable();
    // Promises settle first, then the rendering that they have caused.
    const rest = async () => {
      await settle();
      await fixture.whenStable();
    };
    const field = page.querySelector<HTMLInputElement>('#activationCodeId')!;
    const textOf = (selector: string) => page.querySelector(selector)?.textContent.trim();
    return {
      store,
      fixture,
      page,
      calls,
      field,
      rest,
      type: async (code: string) => {
        field.value = code;
        // Setting the value alone does not reach the form control, which listens for this event.
        field.dispatchEvent(new Event('input'));
        await rest();
      },
      submit: async () => {
        // Sent to the form itself and not by way of the button, so it also gets through while the
        // button is disabled, as the Enter key might.
        page.querySelector('form')!.dispatchEvent(new Event('submit'));
        await rest();
      },
      order: async () => {
        page.querySelector<HTMLElement>('#requestActivationCodeId')!.click();
        // Looks for the whole entry 'order'. It helps with the first press only, since the entry
        // is there at once for a second one.
        await vi.waitUntil(() => calls.includes('order')); // after its pressed look
        await rest();
      },
      canSubmit: () => !page.querySelector<HTMLButtonElement>('#submitButtonId')!.disabled,
      // A place that shows nothing yields '', so that absence can be compared like a text.
      told: () => ({
        atField: textOf('app-field-validation-message') ?? '',
        onPage: textOf('app-page-validation-message') ?? '',
        below: textOf('[role=status].done, ion-content > [role=status]') ?? '',
        asToast: store.selectSnapshot(MessageState.messageData)?.messageText ?? '',
      }),
    };
  }

  it('takes eight digits, with blanks around them when they were pasted so', async () => {
    const { type, submit, canSubmit, calls, told } = await open();
    // Empty, one digit short, and eight characters with a letter among them. Submitting is tried
    // all the same, and none of them may reach the service.
    for (const code of ['', '1234567', '1234567a']) {
      await type(code);
      expect(canSubmit()).toBe(false);
      await submit();
    }
    expect(calls).toEqual([]);
    expect(told().atField).toBe('Der Freischaltcode muss aus genau 8 Ziffern bestehen');
    await type(' 12345678 ');
    expect(canSubmit()).toBe(true);
  });

  // "as const" keeps the literal type, which the table needs to pick the helper by its name.
  const submitted = { do: 'submit' } as const;
  const ordered = { do: 'order' } as const;
  const done = ['lead on to continueToContract'];

  // The calls must match completely and in order. The texts in told are parts of what is shown; a
  // place on the page that a row does not name must be empty.
  it.each<{ do: 'submit' | 'order'; name: string; answers: Answers; isActivated?: boolean; calls: string[]; told: object }>([
    { ...submitted, name: 'right', answers: {}, isActivated: true, calls: ['enter 12345678', ...done], told: { below: ACTIVATED } },
    {
      ...submitted,
      name: 'right, but only the next login opens the areas',
      answers: {},
      calls: ['enter 12345678', 'log in', ...done],
      told: { below: ACTIVATED, asToast: 'Freischalten erfolgreich. Sie können jetzt alle Bereiche der App nutzen.' },
    },
    { ...submitted, name: 'wrong', answers: { enter: refuse('918') }, calls: ['enter 12345678'], told: { atField: 'ist falsch.' } },
    {
      ...submitted,
      name: 'wrong too often',
      answers: { enter: refuse('920') },
      calls: ['enter 12345678', 'order again'],
      told: { onPage: 'zu oft falsch eingegeben', below: ON_ITS_WAY },
    },
    {
      ...submitted,
      name: 'too old, and its successor on its way',
      answers: { enter: refuse('921'), order: refuse('823') },
      calls: ['enter 12345678', 'order again'],
      told: { onPage: 'schon abgelaufen', below: ON_ITS_WAY },
    },
    {
      ...submitted,
      name: 'right, but the login after it is refused without the consent to changed terms',
      answers: { login: refuse('107') },
      calls: ['enter 12345678', 'log in', '/consent-app-update'],
      told: {},
    },
    {
      ...submitted,
      name: 'not answered',
      answers: { enter: refuse('950') },
      calls: ['enter 12345678'],
      told: { onPage: 'Fehlercode 950' },
    },

    { ...ordered, name: 'ordered', answers: {}, calls: ['order'], told: { below: ON_ITS_WAY } },
    {
      ...ordered,
      name: 'on its way, and somebody can be asked for another one',
      answers: { order: refuse('823') },
      calls: ['order', 'remember page', '/support/contact'],
      told: {},
    },
    { ...ordered, name: 'not ordered', answers: { order: refuse('850') }, calls: ['order'], told: { asToast: 'Fehlercode 850' } },
    {
      ...ordered,
      name: 'not needed, as the account was activated on another device',
      answers: { order: async () => false },
      calls: ['order', 'log in', ...done],
      told: { below: ACTIVATED },
    },
  ])('after "$do" tells that the code is $name', async ({ do: action, answers, isActivated, calls, told }) => {
    const app = await open(answers);
    // Level 2 means that the areas are open already, so no login follows the accepted code. With
    // level 1 the same answers add 'log in' to the calls.
    app.store.dispatch(new SetAuthLevel(isActivated ? '2' : '1'));
    await app.type('12345678');
    await app[action]();
    expect(app.calls).toEqual(calls);
    // The toast is missing here on purpose of the comparison: toMatchObject ignores it unless a
    // row names it, so the row "right" passes although a toast appears.
    const nothing = { atField: '', onPage: '', below: '' };
    // An empty text stays '' and is compared exactly, any other one as a part.
    const expected = Object.entries({ ...nothing, ...told }).map(([place, text]) => [place, text && expect.stringContaining(text)]);
    expect(app.told()).toMatchObject(Object.fromEntries(expected));
    const topic = app.store.selectSnapshot(SessionState.selectedSupportTopic);
    // The topic is set just for those who are sent to the contact page.
    expect(topic).toEqual(calls.includes('/support/contact') ? { id: 'activation' } : undefined);
  });

  // The order empties the field and blocks the form. A complete code typed afterwards changes
  // neither, and the calls end with the order.
  it('takes no code any more once a new one is ordered, not even with the Enter key', async () => {
    const { field, order, type, submit, canSubmit, calls } = await open();
    await type('12345678');
    await order();
    expect(field.value).toBe('');
    await type('12345678');
    expect(canSubmit()).toBe(false);
    await submit();
    expect(calls).toEqual(['order']);
  });

  it('takes the code again that is on its way when another one is refused', async () => {
    // The first order succeeds, and the later ones are refused with 823.
    const order = vi.fn(refuse('823')).mockResolvedValueOnce(true as never);
    const { page, type, rest, canSubmit } = await open({ order });
    const press = async () => {
      page.querySelector<HTMLElement>('#requestActivationCodeId')!.click();
      // Counts the calls of the mock and not the entries, as this test presses twice: with pressed
      // at 1 it waits for the second call.
      await vi.waitUntil(() => order.mock.calls.length > pressed);
      pressed++;
      await rest();
    };
    let pressed = 0;
    await press();
    await press();
    await type('12345678');
    // The first order had blocked the form. The refusal of the second one means that the earlier
    // letter still counts, so its code can be entered again.
    expect(canSubmit()).toBe(true);
  });

  it('tells at the first failed try that no code could be ordered, although others follow', async () => {
    // The promise never settles, so the toast can come from nothing but the callback for the
    // failed try.
    const order: Answers['order'] = (_, onFailedTry) => (onFailedTry(refusal('850')), new Promise(() => {}));
    const { order: press, told } = await open({ order });
    await press();
    expect(told().asToast).toContain('Fehlercode 850');
  });

  it('tries only the login again when the code was accepted', async () => {
    // The login fails once and works from then on.
    const login = vi.fn(async () => {}).mockRejectedValueOnce(refusal('150'));
    const { type, submit, calls } = await open({ login });
    await type('12345678');
    await submit();
    await submit();
    // The code is entered once, although the form was submitted twice. The second time begins with
    // the login.
    expect(calls).toEqual(['enter 12345678', 'log in', 'log in', ...done]);
  });

  it('leads nobody on who has left it before the answer, and leaves no code behind', async () => {
    // Assigned when the page calls enter, which lets the test decide when the answer comes.
    let answer!: () => void;
    const { store, fixture, rest, type, submit, calls } = await open({ enter: () => new Promise(resolve => (answer = resolve)) });
    await type('12345678');
    await submit();
    // A second submit while the first one waits. The calls below show that the code is not sent
    // again.
    await submit();
    // The form plugin writes to the store with a delay. Without this wait the store might be empty
    // from the start, and the last check would prove nothing.
    await vi.waitUntil(() => store.selectSnapshot(AccountActivationState.accountActivationFormModel).activationCode);
    fixture.destroy();
    answer();
    await rest();
    // The login still follows, as the same user is signed in. Leading on does not, because the
    // page is gone.
    expect(calls).toEqual(['enter 12345678', 'log in']);
    expect(store.selectSnapshot(AccountActivationState.accountActivationFormModel)).toEqual({ activationCode: '' });
  });
});
