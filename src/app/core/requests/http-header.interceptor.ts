/*
 * Adds the device token, app and device model to requests for our own hosts. Foreign addresses and
 * stage configurations are passed on untouched. Requests for device registration also get a push
 * authorization, which needs an asynchronous platform check, so these are sent only after that
 * check. Values come from the store at the moment of the request, not from a subscription.
 */
import { HttpEvent, HttpHandler, HttpHeaders, HttpInterceptor, HttpRequest } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { Observable, from, switchMap } from 'rxjs';
import { AppState } from '../app-state/app.state';
import { HELTRAVA_CONFIG } from '../config/level-config';
import { DeviceInfoWrapperService, NOT_AVAILABLE } from '../platform/device-info-wrapper.service';
import { SessionState } from '../session-state/session.state';
import { OwnHostsService } from './own-hosts.service';

/** Says which device and which app a request comes from. */
@Injectable({ providedIn: 'root' })
export class HttpHeaderInterceptor implements HttpInterceptor {
  private readonly config = inject(HELTRAVA_CONFIG);
  private readonly store = inject(Store);
  private readonly deviceInfo = inject(DeviceInfoWrapperService);
  private readonly ownHosts = inject(OwnHostsService);

  intercept(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    // This check has to stay ahead of the header code: it is what keeps device id and push
    // authorization from foreign hosts, even when their path contains /devices.
    if (this.config.useStageConfig || !this.ownHosts.isOwn(request.url)) {
      return next.handle(request);
    }
    const headers = this.addDeviceHeaders(request.headers);
    if (request.url.indexOf('/devices') > 0) {
      // Nothing is sent until the promise settles; if the platform check fails, the request fails
      // with it and never goes out.
      return from(this.getPushAuthorization()).pipe(
        switchMap(authorization => next.handle(request.clone({ headers: headers.append('authorization-push', authorization) }))),
      );
    }
    return next.handle(request.clone({ headers }));
  }

  private addDeviceHeaders(headers: HttpHeaders): HttpHeaders {
    // The first requests of a start leave before app and version are known.
    const appId = this.store.selectSnapshot(SessionState.appId) ?? NOT_AVAILABLE;
    const appVersion = this.store.selectSnapshot(SessionState.appVersion) ?? NOT_AVAILABLE;
    // HttpHeaders is immutable and append returns a new object, so the result of the chain has to
    // be used; the request's own headers stay as they were.
    return headers
      .append('deviceToken', this.store.selectSnapshot(AppState.deviceId))
      .append('appInfo', `${appId}-${appVersion}`)
      .append('deviceInfo', this.deviceInfo.getDeviceModel());
  }

  private async getPushAuthorization(): Promise<string> {
    const { authorizationAndroid, authorizationIOS } = this.config.pushConfig;
    // Whatever is not Android gets the iOS authorization.
    return (await this.deviceInfo.isAndroid()) ? authorizationAndroid : authorizationIOS;
  }
}
