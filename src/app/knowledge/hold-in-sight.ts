import { ElementRef, Injector, Signal, afterNextRender, effect, inject, untracked } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';

const topOf = (element: Element) => element.getBoundingClientRect().top;

const SIGNS_OF_USE = ['pointerdown', 'wheel', 'keydown'];

/**
 * Rows in sight stay where they are, under the finger, while others come in above them or go. Browsers see to it only
 * once a page has been scrolled, and some not at all. As long as nobody has touched the page, it begins at its top.
 */
export function holdInSight(
  content: Signal<IonContent>,
  rows: Signal<readonly ElementRef<HTMLElement>[]>,
  followChanges: () => unknown,
): void {
  const injector = inject(Injector);
  const page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  let isInUse = false;
  SIGNS_OF_USE.forEach(type => page.addEventListener(type, () => (isInUse = true), { once: true, passive: true }));
  const hold = () => {
    const inSight = rows()
      .map(({ nativeElement }) => ({ row: nativeElement, top: topOf(nativeElement) }))
      .filter(({ row, top }) => top >= topOf(row.closest('ion-content')!));
    const scrollBack = () => {
      const held = inSight.find(({ row }) => row.isConnected);
      if (held && isInUse) {
        void content().scrollByPoint(0, topOf(held.row) - held.top, 0);
      }
    };
    afterNextRender({ read: scrollBack }, { injector });
  };
  // It runs before the page shows the changes.
  effect(() => {
    followChanges();
    untracked(hold);
  });
}
