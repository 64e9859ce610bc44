export interface ConnectionStatus {
  connected: boolean;
  /** As the platform reports it, such as "wifi", "cellular" or "none". */
  connectionType: string;
}

export abstract class NetworkStatus {
  abstract getStatus(): Promise<ConnectionStatus>;
  abstract onChange(listener: (status: ConnectionStatus) => void): Promise<void>;
}
