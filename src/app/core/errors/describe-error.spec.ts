/*
 * Pins the JSON text that `describeError` makes of HTTP errors, of nested objects with secrets and
 * of values that `JSON.stringify` cannot handle alone. The HTTP cases parse the text first, so the
 * order of the fields does not matter there, while the `toBe` cases also fix the order.
 */
import { HttpErrorResponse, HttpHeaders } from '@angular/common/http';
import { describeError } from './describe-error';

describe('describeError', () => {
  it('holds what helps the support of an HTTP error, and neither headers nor the query', () => {
    const error = new HttpErrorResponse({
      status: 400,
      statusText: 'Bad Request',
      url: 'https://insurer.example/customers/investment-advisor?key=4711',
      headers: new HttpHeaders({ 'X-CSRF-TOKEN': 'abc' }),
      error: { ErrorCode: '918' },
    });
    // `toEqual` on the parsed text fails on any extra field. So this also proves that Angular's
    // own `message`, which repeats the URL together with its query, stays out.
    const described = {
      status: 400,
      statusText: 'Bad Request',
      url: 'https://insurer.example/customers/investment-advisor',
      error: { ErrorCode: '918' },
    };
    expect(JSON.parse(describeError(error))).toEqual(described);
    // The HTTP fields are picked at every depth: an error wrapped as a `cause` loses its query and
    // headers just as one at the top does.
    expect(JSON.parse(describeError({ cause: error }))).toEqual({ cause: described });
  });

  it('writes no secret of a request', () => {
    // `passwortneu` is caught by its beginning, but `tan` only as a whole name, because the
    // pattern anchors it at both ends. `benutzername` is not masked, so its value must differ from
    // 'x' for the check below to work.
    const request = { benutzername: 'a@example.org', passwort: 'x', passwortneu: 'x', tan: 'x', aktivierungscode: 'x', entsperrcode: 'x' };
    // `investmentAdvisorKey` matches through "advisorkey" without regard to case. `headers` is
    // dropped as a whole, before the cookie inside it would be looked at.
    const more = { password: 'x', oauth_id_token: 'x', investmentAdvisorKey: 'x', headers: { cookie: 'x' } };
    // Every secret has the value 'x', so a single one left unmasked would show up as "x" in
    // quotes. The array makes sure that masking also reaches objects inside lists.
    expect(describeError({ code: 7, request: [request, more] })).not.toContain('"x"');
    // Keeps the check above from passing on an empty text. A bare `code` stays readable, since the
    // pattern wants a word such as "activation" or "unlock" before it.
    expect(describeError({ code: 7, request })).toContain('"code":7');
  });

  it('has an answer for values without a JSON form', () => {
    const circular: Record<string, unknown> = { name: 'a' };
    // The way back leads through an array, so the object is met again two levels down. Only the
    // values around the present one count as circular; the same object in two neighbouring fields
    // would be written twice.
    circular['self'] = [circular];
    // The getter throws as soon as the fields are read, which leads into the `catch` of
    // `describeError` and to the plain type tag expected below.
    const unreadable = {
      get name() {
        throw new Error('not now');
      },
    };
    expect(describeError(circular)).toBe('{"name":"a","self":["[circular]"]}');
    // `JSON.stringify` alone would give "{}" here, because the message of an error is not
    // enumerable and its name is inherited. The missing `cause` is undefined, and JSON leaves such
    // fields out.
    expect(describeError(new TypeError('x is not a function'))).toBe('{"name":"TypeError","message":"x is not a function"}');
    expect(describeError(new Error('noScanner', { cause: 'no memory' }))).toBe(
      '{"name":"Error","message":"noScanner","cause":"no memory"}',
    );
    // `JSON.stringify(undefined)` returns undefined and not a text, so the fallback to `String`
    // supplies the word.
    expect(describeError(undefined)).toBe('undefined');
    // A bigint would make `JSON.stringify` throw, so it is turned into a string beforehand and
    // appears in quotes.
    expect(describeError({ size: 10n })).toBe('{"size":"10"}');
    expect(describeError(unreadable)).toBe('[object Object]');
  });
});
