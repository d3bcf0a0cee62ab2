export const SAMPLE_RATE = 44_100;

const HEADER_BYTES = 44;
const SAMPLE_BYTES = 2;

/** Makes a WAV file of one channel, from samples between -1 and 1. */
export function wavOf(samples: Float32Array): ArrayBuffer {
  const file = new DataView(new ArrayBuffer(HEADER_BYTES + SAMPLE_BYTES * samples.length));
  const write = (at: number, text: string) => new Uint8Array(file.buffer).set(new TextEncoder().encode(text), at);
  write(0, 'RIFF');
  file.setUint32(4, file.byteLength - 8, true);
  write(8, 'WAVEfmt ');
  // The length in bytes of the format, which follows.
  file.setUint32(16, 16, true);
  // Plain samples, one channel.
  file.setUint16(20, 1, true);
  file.setUint16(22, 1, true);
  file.setUint32(24, SAMPLE_RATE, true);
  file.setUint32(28, SAMPLE_RATE * SAMPLE_BYTES, true);
  file.setUint16(32, SAMPLE_BYTES, true);
  file.setUint16(34, 8 * SAMPLE_BYTES, true);
  write(36, 'data');
  file.setUint32(40, SAMPLE_BYTES * samples.length, true);
  for (const [index, sample] of samples.entries()) {
    file.setInt16(HEADER_BYTES + SAMPLE_BYTES * index, Math.round(Math.max(-1, Math.min(1, sample)) * 0x7fff), true);
  }
  return file.buffer;
}
