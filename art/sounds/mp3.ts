import { createMp3Encoder } from 'wasm-media-encoders';

/** The samples in each frame of an MP3 file. */
const samplesPerFrame = 1152;
/** The samples of silence that the encoder puts in front of the sound. */
const delay = 576;

/**
 * One channel of samples as an MP3 file. The format works in whole frames and adds silence at both ends; the first
 * frame tells the browser how much of it to leave out, so that a sound starts at once and a loop has no gap.
 */
export async function encodeMp3(samples: Float32Array, rate: number, bitrate: 64 | 80): Promise<Buffer> {
  const encoder = await createMp3Encoder();
  encoder.configure({ sampleRate: rate as 44100, channels: 1, bitrate });
  const sound = Buffer.concat([Buffer.from(encoder.encode([samples])), Buffer.from(encoder.finalize())]);

  let frames = 0;
  for (let at = 0; at < sound.length; at += frameLength(sound, at)) frames++;
  const padding = frames * samplesPerFrame - delay - samples.length;

  // A frame that repeats the first header at 64 kbit/s: 208 bytes.
  const info = Buffer.alloc(208);
  sound.copy(info, 0, 0, 4);
  info[2] = 0x50;
  // The tag stands behind the frame's header, which has 4 bytes, and 17 bytes about its one channel. Its 3 says that it
  // has the number of frames and that of bytes.
  const tag = 21;
  info.write('Info', tag);
  info.writeUInt32BE(3, tag + 4);
  info.writeUInt32BE(frames, tag + 8);
  info.writeUInt32BE(info.length + sound.length, tag + 12);
  // The name of the encoder, and the samples to leave out at both ends, 12 bits for each.
  info.write('LAME3.100', tag + 16);
  info.writeUIntBE((delay << 12) | padding, tag + 37, 3);
  return Buffer.concat([info, sound]);
}

/**
 * The number of bytes of the frame that begins at `at`. The third byte of its header has the bit rate in the upper
 * half, and in the second lowest bit whether the frame is a byte longer. All sounds have 44,100 samples a second.
 */
function frameLength(file: Buffer, at: number): number {
  // In kbit/s, by their numbers in the header.
  const bitrates = [0, 32, 40, 48, 56, 64, 80, 96, 112, 128];
  const head = file[at + 2]!;
  const bitrate = bitrates[head >> 4];
  if (file[at] !== 0xff || !bitrate) throw new Error(`No MP3 frame at ${at}`);
  return Math.floor((144000 * bitrate) / 44100) + ((head >> 1) & 1);
}
