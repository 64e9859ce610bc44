/** A slow line needs its time. The overlay stays as long. */
export const LONGEST_DOWNLOAD = 120_000;
