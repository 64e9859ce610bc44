/*
 * Dispatches actions to the store of a test app and compares what comes out of them. The first
 * suite fills both login forms, sends one action and reads the snapshot at once, as the handlers
 * work synchronously. The second looks at the text in the storage, and therefore waits with settle
 * after each action.
 */
import { settle, startTestApp } from '../../../testing/test-app';
import { PreAllocateEmailInLoginForm, ResetLoginForm, ResetLoginTanForm, SetPasswordInLoginForm } from './login.actions';
import { LoginStateModel } from './login.model';
import { SetTanValidUntil, WebpostfachResetTanRequestState } from './login-webpostfach-tan-request.actions';

describe('LoginState', () => {
  it.each([
    [new ResetLoginForm(), { eMail: '', password: '', tan: '123456' }],
    [new PreAllocateEmailInLoginForm('b'), { eMail: 'b', password: 'secret', tan: '123456' }],
    [new SetPasswordInLoginForm(''), { eMail: 'a', password: '', tan: '123456' }],
    [new ResetLoginTanForm(), { eMail: 'a', password: 'secret', tan: '' }],
  ])('changes only the values meant: %o', (action, expected) => {
    const { store } = startTestApp();
    // What a form holds besides its values once somebody has typed. The last two expectations
    // check that an action leaves it alone.
    const typed = { dirty: true, status: 'VALID', errors: {} };
    const login: LoginStateModel = {
      loginAccountDataForm: { ...typed, model: { eMail: 'a', password: 'secret' } },
      loginTanDataForm: { ...typed, model: { tan: '123456' } },
    };
    // reset replaces the whole state, so the other slices are copied along.
    store.reset({ ...store.snapshot(), login });
    store.dispatch(action);
    const { loginAccountDataForm, loginTanDataForm }: LoginStateModel = store.snapshot().login;
    expect({ ...loginAccountDataForm.model, ...loginTanDataForm.model }).toEqual(expected);
    expect(loginAccountDataForm).toMatchObject(typed);
    expect(loginTanDataForm).toMatchObject(typed);
  });
});

describe('LoginWebpostfachTanRequestState', () => {
  it('stores how long the code is valid, and that there is none', async () => {
    const { store, storage } = startTestApp();
    store.dispatch(new SetTanValidUntil(5));
    await settle();
    expect(storage.entries.get('loginWebpostfachTanRequest')).toBe('{"tanValidUntil":5}');
    store.dispatch(new WebpostfachResetTanRequestState());
    await settle();
    // JSON leaves out a property that is undefined, so a reset leaves an empty object.
    expect(storage.entries.get('loginWebpostfachTanRequest')).toBe('{}');
  });
});
