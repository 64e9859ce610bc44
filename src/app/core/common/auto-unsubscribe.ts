/*
 * Lets a class end its subscriptions without code of its own: each marked field wraps the named
 * method on the prototype once more, so several fields form a chain around the class's own method.
 */
import { Unsubscribable } from 'rxjs';

type Subscriptions = Unsubscribable | (Unsubscribable | undefined)[] | undefined;

/** Ends the subscription, or list of subscriptions, held by the marked field when the named method runs. */
export function AutoUnsubscribe(methodName = 'ngOnDestroy') {
  return (prototype: object, fieldName: string): void => {
    const methods = prototype as Record<string, ((...args: unknown[]) => unknown) | undefined>;
    const ownMethod = methods[methodName];
    if (!ownMethod) {
      console.warn(
        '@AutoUnsubscribe:',
        methodName,
        'does not exist. It will be created, but may not be called in optimised builds; please declare an empty method.',
      );
    }
    methods[methodName] = function (this: Record<string, Subscriptions>, ...args: unknown[]) {
      const result = ownMethod?.apply(this, args);
      // Read at the call, since the decorator runs when the class is defined and no instance has a
      // value yet.
      const subscriptions = this[fieldName];
      const all = Array.isArray(subscriptions) ? subscriptions : [subscriptions];
      all.forEach(subscription => subscription?.unsubscribe());
      return result;
    };
  };
}
