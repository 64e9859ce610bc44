import { HttpInterceptor, HttpInterceptorFn } from '@angular/common/http';
import { Type, inject } from '@angular/core';
import { HttpHeaderInterceptor } from './http-header.interceptor';
import { NullAsMissingInterceptor } from './null-as-missing.interceptor';
import { XsrfTokenInterceptor } from './xsrf-token.interceptor';

const inOrder: Type<HttpInterceptor>[] = [HttpHeaderInterceptor, XsrfTokenInterceptor, NullAsMissingInterceptor];

/**
 * For `withInterceptors`. Registered through HTTP_INTERCEPTORS they would be left out without a word when one of
 * their services is missing.
 */
export const requestInterceptors: HttpInterceptorFn[] = inOrder.map(
  interceptor => (request, next) => inject(interceptor).intercept(request, { handle: next }),
);
