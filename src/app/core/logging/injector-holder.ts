import { Injectable, Injector, ProviderToken, inject } from '@angular/core';

/** Gives code outside the dependency container (decorators, plain functions) its way to a service. */
@Injectable({ providedIn: 'root' })
export class InjectorHolder {
  private static injector?: Injector;

  constructor() {
    InjectorHolder.injector = inject(Injector);
  }

  static get<T>(token: ProviderToken<T>): T | undefined {
    return InjectorHolder.injector?.get(token);
  }
}
