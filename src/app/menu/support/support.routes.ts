import { Routes } from '@angular/router';

/** Each with its whole path: who offers a way to one of them asks whether it exists. */
export const supportRoutes: Routes = [];
