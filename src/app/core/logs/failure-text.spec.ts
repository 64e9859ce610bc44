/*
 * Checks the text that a failure becomes in a log statement: reduced JSON for failed requests, at
 * the top or nested, and a plain string where JSON gives nothing or throws.
 */
import { HttpErrorResponse, HttpHeaders } from '@angular/common/http';
import { failureText } from './failure-text';

describe('failureText', () => {
  const refused = new HttpErrorResponse({
    status: 400,
    statusText: 'Bad Request',
    url: 'https://insurer.example/03/customers/investment-advisor?key=4711',
    headers: new HttpHeaders({ 'X-CSRF-TOKEN': 'secret' }),
    error: { ErrorCode: '918' },
  });
  const circular: Record<string, unknown> = {};
  // The reference to itself makes JSON.stringify throw, which leads to the String() fallback.
  circular['self'] = circular;

  // An Error has no enumerable properties of its own, hence '{}'. For undefined, JSON.stringify
  // returns undefined rather than a text, so String() supplies one.
  it.each([
    {
      name: 'a failed request without headers and query',
      failure: refused,
      text: '{"status":400,"statusText":"Bad Request","url":"https://insurer.example/03/customers/investment-advisor","error":{"ErrorCode":"918"}}',
    },
    {
      name: 'one inside another failure',
      failure: { rejection: new HttpErrorResponse({ status: 0 }) },
      text: /^\{"rejection":\{"status":0,/,
    },
    { name: 'a failure without data', failure: new Error('x'), text: '{}' },
    { name: 'no failure at all', failure: undefined, text: 'undefined' },
    { name: 'a failure without a JSON form', failure: circular, text: '[object Object]' },
  ])('writes $name', ({ failure, text }) => {
    // With a string, toMatch only asks that it be contained; the pattern pins just the beginning.
    expect(failureText(failure)).toMatch(text);
  });
});
