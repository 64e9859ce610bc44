import { HttpClient, HttpErrorResponse, HttpHeaders, HttpParams, HttpResponse } from '@angular/common/http';
import { Observable, map } from 'rxjs';
import { Shape } from './answer-shape';
import { ApiConfiguration } from './api-configuration';
import { ApiQueryParameterCodec } from './api-query-parameter-codec';

/** One row of a client's list: what is sent where. */
interface OperationDescription<Answer = unknown> {
  name: string;
  method: 'GET' | 'POST' | 'PUT' | 'DELETE';
  /** Below the base address; "{tenant}" stands for the parameter of that name. */
  path: string;
  /** Names in the order of the arguments; one that ends in "?" may be left out. */
  parameters: readonly string[];
  /** The parameter that is sent as body. */
  body?: string;
  query?: readonly string[];
  headers?: readonly string[];
  /** Media types of the answer, JSON unless given. An empty list sends no Accept header. */
  answerTypes?: readonly string[];
  /** For an answer that is a file and not JSON. */
  responseType?: 'blob';
  /** Without a list as its answer the call has failed: nobody may take that for an empty one. */
  isList?: true;
  /** What the app reads of the answer. One that is empty as a whole stays so. */
  answer?: Shape<Answer>;
}

/**
 * The operation's own arguments, then how much of the answer is wanted ("body" unless given) and whether
 * progress is reported. The request leaves when the stream is consumed.
 */
export interface Operation<Parameters extends unknown[], Answer> {
  (...args: [...Parameters, observe?: 'body', reportProgress?: boolean]): Observable<Answer>;
  (...args: [...Parameters, observe: 'response', reportProgress?: boolean]): Observable<HttpResponse<Answer>>;
}

type Values = Record<string, unknown>;

const JSON_TYPES = ['application/json'];
/** The app's own origin; its adapters always name a base address. */
const DEFAULT_BASE_PATH = '';

const isGiven = (value: unknown) => value !== undefined && value !== null;

/** Builds the requests of all clients of the backend. A client is a list of operations. */
export abstract class RestClient {
  protected readonly basePath: string;
  protected readonly defaultHeaders = new HttpHeaders();

  constructor(
    protected readonly httpClient: HttpClient,
    basePath?: string,
    protected readonly configuration = new ApiConfiguration(),
  ) {
    this.basePath = basePath ?? configuration.basePath ?? DEFAULT_BASE_PATH;
  }

  protected operation<Parameters extends unknown[], Answer = unknown>(
    description: OperationDescription<Answer>,
  ): Operation<Parameters, Answer> {
    const names = description.parameters.map(name => name.replace('?', ''));
    const call = (...args: unknown[]): Observable<unknown> => {
      const values: Values = Object.fromEntries(names.map((name, index) => [name, args[index]]));
      const [observe = 'body', reportProgress = false] = args.slice(names.length);
      this.checkRequired(description, values);
      const url = this.buildUrl(description, values);
      const answer = this.httpClient.request(description.method, url, {
        body: description.body && values[description.body],
        params: this.buildQuery(description, values),
        headers: this.buildHeaders(description, values),
        withCredentials: this.configuration.withCredentials,
        observe: observe as 'body',
        responseType: description.responseType as 'json' | undefined,
        reportProgress: reportProgress as boolean,
      });
      return observe === 'body' ? answer.pipe(map(body => readAnswer(description, body, url))) : answer;
    };
    return call as Operation<Parameters, Answer>;
  }

  private checkRequired({ name, parameters }: OperationDescription, values: Values): void {
    const missing = parameters.find(parameter => !parameter.endsWith('?') && !isGiven(values[parameter]));
    if (missing) {
      throw new Error(`Required parameter ${missing} was null or undefined when calling ${name}.`);
    }
  }

  private buildUrl({ path }: OperationDescription, values: Values): string {
    return `${this.basePath}/${path.replace(/\{(\w+)\}/g, (_, name: string) => encodeURIComponent(String(values[name])))}`;
  }

  /** A list goes out as one parameter for each of its entries. */
  private buildQuery({ query = [] }: OperationDescription, values: Values): HttpParams {
    return query
      .flatMap(name => [values[name]].flat().map(value => ({ name, value })))
      .filter(({ value }) => isGiven(value))
      .reduce((params, { name, value }) => params.append(name, String(value)), new HttpParams({ encoder: new ApiQueryParameterCodec() }));
  }

  private buildHeaders({ headers = [], answerTypes = JSON_TYPES, body }: OperationDescription, values: Values): HttpHeaders {
    const all: [string, unknown][] = [
      ...headers.map((name): [string, unknown] => [name, values[name]]),
      ['Accept', this.configuration.selectHeaderAccept(answerTypes)],
      ['Content-Type', body && this.configuration.selectHeaderContentType(JSON_TYPES)],
    ];
    return all
      .filter(([, value]) => isGiven(value))
      .reduce((result, [name, value]) => result.set(name, String(value)), this.defaultHeaders);
  }
}

function readAnswer({ isList, answer }: OperationDescription, body: unknown, url: string): unknown {
  if (isList && !Array.isArray(body)) {
    throw new HttpErrorResponse({ error: 'The answer is no list', status: 200, statusText: 'OK', url });
  }
  return answer && isGiven(body) ? answer(body) : body;
}
