import { JSHandle, Page, expect } from '@playwright/test';

interface Entries {
  get<T>(key: string): Promise<T | undefined>;
  put(key: string, value: unknown): Promise<unknown>;
}

/** A store of the browser, in the page. It is opened only when the app has made it: opening it earlier would leave it empty. */
async function openStore(page: Page, database: string, store: string): Promise<JSHandle<Entries>> {
  const exists = () => page.evaluate(async database => (await indexedDB.databases()).some(({ name }) => name === database), database);
  await expect.poll(exists).toBe(true);
  return page.evaluateHandle(
    async ({ database, store }): Promise<Entries> => {
      const answer = <T>(request: IDBRequest<T>) =>
        new Promise<T>((resolve, reject) => {
          request.onsuccess = () => resolve(request.result);
          request.onerror = () => reject(request.error);
        });
      const opened = await answer(indexedDB.open(database));
      const entries = () => opened.transaction(store, 'readwrite').objectStore(store);
      return { get: key => answer(entries().get(key)), put: (key, value) => answer(entries().put(value, key)) };
    },
    { database, store },
  );
}

/** The states that the app has stored, each as a text. */
export const openStates = (page: Page) => openStore(page, '__valdoriaHeltravaDB', '_heltravaState');

/** What the preview's phone keeps for the app, its secure storage included. */
export const openPhoneStore = (page: Page) => openStore(page, 'heltravaPreview', 'phone');

/** Everything that a visitor leaves readable in the browser, its address line included. */
export function readableTraces(page: Page): Promise<string> {
  return page.evaluate(async () => {
    const answer = <T>(request: IDBRequest<T>) => new Promise<T>(resolve => (request.onsuccess = () => resolve(request.result)));
    const traces: unknown[] = [location.href, document.cookie, { ...localStorage }, { ...sessionStorage }];
    for (const { name } of await indexedDB.databases()) {
      const database = await answer(indexedDB.open(name!));
      for (const store of database.objectStoreNames) {
        traces.push(await answer(database.transaction(store).objectStore(store).getAll()));
      }
      database.close();
    }
    return JSON.stringify(traces);
  });
}

/** Starts the app again, as a person does: not while it still writes what has just happened. */
export async function restart(page: Page): Promise<void> {
  let before = '';
  const isQuiet = async () => {
    const formerly = before;
    before = await readableTraces(page);
    return before === formerly;
  };
  await expect.poll(isQuiet, { intervals: [300] }).toBe(true);
  await page.reload();
}
