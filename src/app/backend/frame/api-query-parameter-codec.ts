import { HttpUrlEncodingCodec } from '@angular/common/http';

/** A bare plus sign would reach the server as a blank, which breaks names, addresses and keys. */
export class ApiQueryParameterCodec extends HttpUrlEncodingCodec {
  override encodeKey(key: string): string {
    return super.encodeKey(key).replaceAll('+', '%2B');
  }

  override encodeValue(value: string): string {
    return super.encodeValue(value).replaceAll('+', '%2B');
  }
}
