import { Injectable } from '@angular/core';
import { ServerTrust, ServerTrustMode } from '../server-trust';

export interface NativeHttpOptions {
  method: string;
  headers: Record<string, string>;
  responseType: 'text' | 'arraybuffer' | 'blob';
  /** Decides how `data` travels; the content type comes from the headers. */
  serializer?: 'utf8' | 'raw' | 'multipart';
  data?: unknown;
  /** In seconds */
  connectTimeout?: number;
  readTimeout?: number;
}

export interface NativeHttpResponse {
  /** Of the server, or a negative number when none has answered. */
  status: number;
  url?: string;
  headers?: Record<string, string>;
  data?: unknown;
  /** In place of `data` after a failure. */
  error?: string;
}

/** The part of the platform's HTTP client that the app uses. */
export interface NativeHttpClient {
  setServerTrustMode(mode: ServerTrustMode, done: () => void, failed: (error: unknown) => void): void;
  sendRequest(
    url: string,
    options: NativeHttpOptions,
    done: (response: NativeHttpResponse) => void,
    failed: (response: NativeHttpResponse) => void,
  ): number;
  abort(requestId: number, done: () => void, failed: () => void): void;
}

/** The platform puts it there before the app's first code runs. */
export function nativeHttpClient(): NativeHttpClient {
  return (window as unknown as { cordova: { plugin: { http: NativeHttpClient } } }).cordova.plugin.http;
}

@Injectable()
export class NativeServerTrust extends ServerTrust {
  setMode(mode: ServerTrustMode): Promise<void> {
    return new Promise((resolve, reject) => nativeHttpClient().setServerTrustMode(mode, resolve, reject));
  }
}
