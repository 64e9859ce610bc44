import { DestroyRef, Directive, inject, output } from '@angular/core';

/** A screen that lies over the app until it has its answer. Who opened it then takes it away. */
@Directive()
export abstract class ScannerScreen<Answer> {
  readonly answered = output<Answer>();
  /** The scanner itself does not work; what a user can mend is told on the screen. */
  readonly failed = output<unknown>();

  protected isLeft = false;

  constructor() {
    inject(DestroyRef).onDestroy(() => (this.isLeft = true));
  }

  protected answer(answer: Answer): void {
    if (this.isLeft) return;
    this.isLeft = true;
    this.answered.emit(answer);
  }

  protected fail(error: unknown): void {
    if (this.isLeft) return;
    this.isLeft = true;
    this.failed.emit(error);
  }
}
