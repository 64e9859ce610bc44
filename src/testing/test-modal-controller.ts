import { Type } from '@angular/core';

interface OpenPage {
  component: Type<unknown>;
  componentProps?: Record<string, unknown>;
  close: (answer: { data?: unknown; role?: string }) => void;
}

/** Opens no page, but knows which one would be open. The test answers in its user's place. */
export class TestModalController {
  private readonly pages: OpenPage[] = [];

  /** The names of the open pages, the topmost last. */
  get open(): string[] {
    return this.pages.map(({ component }) => component.name.replace(/^_/, ''));
  }
  get inputs(): Record<string, unknown> | undefined {
    return this.pages.at(-1)?.componentProps;
  }

  async create(options: Pick<OpenPage, 'component' | 'componentProps'>) {
    let page: OpenPage;
    const dismissed = new Promise<{ data?: unknown; role?: string }>(close => (page = { ...options, close }));
    const dismiss = async (data?: unknown, role?: string) => {
      const index = this.pages.indexOf(page);
      if (index < 0) return false;
      this.pages.splice(index, 1);
      page.close({ data, role });
      return true;
    };
    return {
      present: async () => void this.pages.push(page),
      onDidDismiss: () => dismissed,
      dismiss,
      remove: () => {},
    };
  }

  answer(role: string, data?: unknown): void {
    this.pages.pop()?.close({ data, role });
  }
}
