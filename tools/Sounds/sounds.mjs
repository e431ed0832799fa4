// Makes the sounds and the music of the game: node sounds.mjs [NAME ...]
// Everything is wood, porcelain, kalimba and marimba, short and soft. Effects are decaying sines and a little noise, jingles and music
// are notes played by a General MIDI sound font. All effects come out equally loud, the music half as loud.
// Needs ffmpeg with libmp3lame, fluidsynth and a sound font; SF2 names another one than Fluid R3.
import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { execFileSync } from 'node:child_process';

/**
 * The sample rate for synthesis, rendering and encoding alike. RATE / 20 and RATE / 25 are used as
 * sample counts and array offsets (2205 and 1764), so a new rate should be divisible by both.
 */
const RATE = 44100;
/**
 * Target for the loudest window as a root mean square, before write() bends the peaks with tanh.
 * Raising it pushes more of each sound into that bend.
 */
const LOUDNESS = 0.16;
const MUSIC_LOUDNESS = LOUDNESS / 2;
const font = process.env.SF2 ?? '/usr/share/sounds/sf2/FluidR3_GM.sf2';
const out = path.join(import.meta.dirname, '../../assets/Sound');
const temporary = fs.mkdtempSync(path.join(os.tmpdir(), 'sounds-'));
/**
 * Names must match the table exactly, folder included, as in travel/boom. An empty list selects
 * the whole table, and a name that matches nothing writes nothing.
 */
const wanted = process.argv.slice(2);

/**
 * Callers pass numbers such as RATE or -1, but execFileSync takes text, hence the map. No shell is
 * involved, so paths with spaces need no quoting. A failing program throws, which ends the script,
 * and its error text still reaches the terminal.
 */
const run = (program, ...words) => execFileSync(program, words.map(String), { stdio: ['ignore', 'ignore', 'inherit'] });
/**
 * State of the generator below, which must stay between 1 and 2147483646, because 0 would give 0
 * for ever. effect() and loop() put it back to 11 before they build a sound.
 */
let seed = 11;
/**
 * A repeatable replacement for Math.random, with results strictly between 0 and 1. The product
 * stays far below 2 ** 53, so the remainder is exact. From 11 the first step gives 184877, that is
 * about 0.000086.
 */
const random = () => (seed = seed * 16807 % 2147483647) / 2147483647;

// ---- Struck things: each is a list of partials [frequency, strength, length]

const wood = [[1, 1, 1], [2.71, 0.45, 0.5], [5.2, 0.2, 0.3]];
/**
 * Frequency and length are factors on the values given to strike(), and the leading [1, 1, 1]
 * makes those values describe the strongest partial. At 784 Hz with decay 0.07 the second partial
 * here is 3081 Hz and decays with 0.0245 s.
 */
const bars = [[1, 1, 1], [3.93, 0.32, 0.35], [9.6, 0.1, 0.15]];
const porcelain = [[1, 1, 1], [2.32, 0.5, 0.7], [4.25, 0.3, 0.45], [6.63, 0.12, 0.3]];

/**
 * One channel of samples with a fixed length. The methods add to what is already there and return
 * the same object, so calls can be chained and layers overlap. Sums may go beyond 1, since write()
 * scales the finished sound; what counts is the ratio between the gains.
 */
class Sound {
  constructor(seconds) {
    this.samples = new Float64Array(Math.ceil(seconds * RATE));
  }

  /**
   * Adds one decaying sine for each partial. The decay is the time in seconds in which the sound
   * falls to 1/e, and glide is in octaves per second, negative for a falling pitch.
   */
  strike(at, frequency, gain, decay, partials, glide = 0) {
    for (const [ratio, strength, length] of partials) {
      // After seven decay times a partial is down to e ** -7, under a thousandth, so the rest is
      // not computed. With decay 0.07 the first partial would take 0.49 s; in a Sound of 0.42 s
      // the end of the buffer cuts it earlier.
      const end = Math.min(this.samples.length, Math.floor((at + decay * 7 * length) * RATE));
      let phase = 0;
      for (let i = Math.floor(at * RATE); i < end; i++) {
        const t = i / RATE - at;
        // The phase is summed step by step, because with a glide the frequency differs from sample
        // to sample, and multiplying the current frequency by t would give the wrong pitch. For
        // example 880 Hz with glide 3 has reached about 1083 Hz after 0.1 s.
        phase += 2 * Math.PI * frequency * ratio * 2 ** (glide * t) / RATE;
        // The last factor lets the sine rise over 1/1500 s, about 29 samples, so that a strike
        // starts without a crack.
        this.samples[i] += Math.sin(phase) * gain * strength * Math.exp(-t / (decay * length)) * Math.min(1, t * 1500);
      }
    }
    return this;
  }

  /** A dry touch, as of a fingernail. */
  click(at, gain, decay) {
    // The noise ends after six decay times, where its envelope is down to about 0.0025. The final
    // true keeps the high part of the noise, which makes it a tick and not a thud.
    return this.noise(at, decay * 6, gain, t => Math.exp(-t / decay), () => 0.45, true);
  }

  /** Air: noise through a filter that opens and closes. */
  noise(at, seconds, gain, loudness, openness, bright = false) {
    // The loudness function gets the seconds since the start, while openness gets the progress
    // from 0 to 1. Mixing up the two scales changes the shape without any error.
    let low = 0;
    for (let i = Math.floor(at * RATE), t = 0; i < this.samples.length && t < seconds; i++, t += 1 / RATE) {
      // One random number is drawn per sample. A longer noise or one more click therefore shifts
      // all random values that come later in the same effect.
      const white = random() * 2 - 1;
      // A one-pole low-pass filter: low moves towards the white noise by the given share. At 1 the
      // noise would pass unchanged, near 0 just a dull rumble is left, so openness belongs between
      // 0 and 1.
      low += openness(t / seconds) * (white - low);
      // Bright takes what the low-pass leaves out. A larger openness then makes the noise thinner
      // and higher, where without bright it makes it fuller.
      this.samples[i] += (bright ? white - low : low) * gain * loudness(t);
    }
    return this;
  }

  /**
   * Adds a scaled copy of another sound and leaves that sound as it was. Whatever would reach
   * beyond the end of this buffer is dropped; the buffer does not grow.
   */
  mix(other, at = 0, gain = 1) {
    const from = Math.floor(at * RATE);
    for (let i = 0; i < other.samples.length && from + i < this.samples.length; i++)
      this.samples[from + i] += other.samples[i] * gain;
    return this;
  }
}

/**
 * Builds a loudness curve for noise(): 0 at the start, 1 in the middle, 0 at the end. With 0.12 s
 * it is 0.5 at 0.03 s and 1 at 0.06 s. The minimum holds it at 0 after the end.
 */
const swell = seconds => t => Math.sin(Math.PI * Math.min(1, t / seconds)) ** 2;
/**
 * Turns a MIDI key into hertz, twelve keys to the octave: 69 gives 440, 81 gives 880, 60 gives
 * about 261.6. Strikes need this; jingles and music hand the key itself to the sound font.
 */
const key = note => 440 * 2 ** ((note - 69) / 12);

// ---- Notes: [start, length, key, strength] in beats, played by instruments of the sound font

const MARIMBA = 12, GLOCKENSPIEL = 9, KALIMBA = 108, GUITAR = 24, BASS = 32, VIBES = 11;

/**
 * Writes a Standard MIDI File with a track for the tempo and one more for each part. Times come in
 * as beats and go out as ticks, 480 to the beat.
 */
function midi(file, tempo, parts) {
  // Variable-length number of MIDI: seven bits per byte, the highest group first, and the top bit
  // set on every byte but the last. 480 is 3 * 128 + 96 and becomes 0x83 0x60.
  const number = n => { const bytes = [n & 127]; while (n >>= 7) bytes.unshift(n & 127 | 128); return bytes; };
  const track = events => {
    // Array sorting is stable, so events of the same tick keep the order in which they were
    // pushed. The settings at tick 0 stay before the first note, and the end of a note stays
    // before a later listed start of the same key.
    events.sort((a, b) => a[0] - b[0]);
    const bytes = [];
    let at = 0;
    // A track stores the distance to the previous event and not the absolute time, so this works
    // on sorted events alone; a negative distance could not be encoded.
    for (const [time, ...message] of events) { bytes.push(...number(time - at), ...message); at = time; }
    // The end-of-track event is required in each track and counts towards the length written
    // below.
    bytes.push(0, 0xff, 0x2f, 0);
    const head = Buffer.from('MTrk    ');
    // Puts the length over the four blanks of the placeholder. The eight bytes of the head itself
    // are not counted.
    head.writeUInt32BE(bytes.length, 4);
    return Buffer.concat([head, Buffer.from(bytes)]);
  };
  // Microseconds per beat, stored in three bytes on the next line. Tempo 120 gives 500000, which
  // is written as 7, 161, 32.
  const beat = Math.round(6e7 / tempo);
  const tracks = [track([[0, 0xff, 0x51, 3, beat >> 16, beat >> 8 & 255, beat & 255]])];
  parts.forEach(({ voice, notes, volume = 100, pan = 64, room = 50 }, i) => {
    // Channels count from 0, and 9 is the percussion channel of General MIDI, where the key picks
    // an instrument and not a pitch. Other parts take their position in the list, so a melodic
    // part must not stand at index 9.
    const channel = voice === 'drums' ? 9 : i;
    // Controllers 7, 10 and 91 set volume, stereo position and reverb. Each goes from 0 to 127,
    // with 64 as the middle for the position.
    const events = [[0, 0xb0 | channel, 7, volume], [0, 0xb0 | channel, 10, pan], [0, 0xb0 | channel, 91, room]];
    // Picks the instrument by its program number counted from 0. The percussion channel plays its
    // drum kit without such a message.
    if (voice !== 'drums')
      events.push([0, 0xc0 | channel, voice]);
    // Start and end are rounded separately from the sum in beats, so errors do not add up. A note
    // [0.33, 0.5, 76] starts at tick 158 and ends at tick 398. Strength is a MIDI data byte and
    // must not exceed 127.
    for (const [start, length, note, strength = 90] of notes)
      events.push([Math.round(start * 480), 0x90 | channel, note, strength], [Math.round((start + length) * 480), 0x80 | channel, note, 0]);
    tracks.push(track(events));
  });
  const head = Buffer.from('MThd          ');
  // Length of the header data, format 1 (tracks that play together), the number of tracks with the
  // tempo track included, and ticks per beat. The 480 must equal the factor used for the note
  // times above.
  head.writeUInt32BE(6, 4); head.writeUInt16BE(1, 8); head.writeUInt16BE(tracks.length, 10); head.writeUInt16BE(480, 12);
  fs.writeFileSync(file, Buffer.concat([head, ...tracks]));
}

/**
 * Renders the parts and returns the stretch that begins at from, both times in seconds. With two
 * channels the result holds left and right samples in turn. The three working files are reused by
 * each call, which works because every program is waited for.
 */
function played(tempo, parts, from, seconds, channels) {
  const notes = path.join(temporary, 'notes.mid'), wav = path.join(temporary, 'notes.wav'), raw = path.join(temporary, 'notes.raw');
  midi(notes, tempo, parts);
  run('fluidsynth', '-ni', '-q', '-g', 0.7, '-r', RATE, '-F', wav, font, notes);
  // Standing before -i, -ss and -t choose the stretch of the input to read. Five decimals are
  // finer than one sample, which lasts about 0.0000227 s. The output is bare 32-bit floats, so no
  // header has to be skipped when reading.
  run('ffmpeg', '-v', 'error', '-y', '-ss', from.toFixed(5), '-t', seconds.toFixed(5), '-i', wav, '-f', 'f32le', '-ar', RATE, '-ac', channels, raw);
  const bytes = fs.readFileSync(raw);
  // A Buffer may be a window into a larger block of memory, hence the offset. The length is
  // counted in floats of four bytes, and the copy gives the same number type that Sound uses.
  return Float64Array.from(new Float32Array(bytes.buffer, bytes.byteOffset, bytes.length / 4));
}

/** A few notes that ring out. */
function jingle(seconds, parts, tempo = 120) {
  // The length is in seconds, but the notes are in beats: at the usual tempo of 120 a note at 1.45
  // starts after 0.725 s. Returning a Sound lets strikes, clicks and other sounds be added on top.
  const sound = new Sound(seconds);
  const samples = played(tempo, parts, 0, seconds, 1);
  // The render may be shorter or longer than the buffer. Missing samples stay silent and surplus
  // ones are skipped.
  samples.forEach((value, i) => { if (i < sound.samples.length) sound.samples[i] = value; });
  return sound;
}

/**
 * Lays out keys one after another, as many as are given, each 3 stronger than the one before. [79,
 * 84] with step 0.24, length 0.8 and strength 100 becomes [0, 0.8, 79, 100] and [0.24, 0.8, 84,
 * 103]. Fields in more, such as volume, are added to the part.
 */
const run3 = (voice, keys, step, length = 1, strength = 88, more = {}) => ({ voice, notes: keys.map((k, i) => [i * step, length, k, strength + i * 3]), ...more });

// ---- Loudness and files

/** The loudest twentieth of a second, without the depths that small speakers do not give. */
function loudness(samples, window = RATE / 20) {
  // Here low follows the slow movement of the signal, and its corner lies near 140 Hz; subtracting
  // it leaves what small speakers can play. The callers divide by the result, so the samples must
  // not be all silent.
  let low = 0, sum = 0, top = 0;
  const squares = new Float64Array(samples.length);
  for (let i = 0; i < samples.length; i++) {
    low += 0.02 * (samples[i] - low);
    squares[i] = (samples[i] - low) ** 2;
    // A running sum: the new square comes in and the one that drops out of the window goes, so the
    // cost does not depend on the window. The window must be a whole number, as it is part of an
    // index.
    sum += squares[i] - (i >= window ? squares[i - window] : 0);
    // While the window is still filling, the sum is divided by the full window, so a single tick
    // at the start does not count as loud. A sound shorter than the window is averaged over its
    // own length.
    top = Math.max(top, sum / Math.min(window, samples.length));
  }
  return Math.sqrt(top);
}

/**
 * Scales, limits and encodes the samples, which are interleaved when there are two channels.
 */
function write(name, samples, channels, gain, quality) {
  const bytes = Buffer.alloc(samples.length * 2);
  // The tanh leaves quiet samples almost unchanged and rounds off loud ones: 0.16 becomes 5077 and
  // 1 becomes 24371. The result stays within 32000 either way, so it fits 16 bits whatever the
  // gain.
  samples.forEach((value, i) => bytes.writeInt16LE(Math.round(Math.tanh(value * gain) * 32000), i * 2));
  const raw = path.join(temporary, 'sound.raw'), file = path.join(out, name + '.mp3');
  fs.writeFileSync(raw, bytes);
  // A name may contain folders, such as bingo/1/bingo, which have to exist before ffmpeg writes
  // there.
  fs.mkdirSync(path.dirname(file), { recursive: true });
  // The raw samples carry no header, so format, rate and channels are stated before the input. For
  // libmp3lame a lower quality number means a better and larger file. The -1 keeps metadata out of
  // the result.
  run('ffmpeg', '-v', 'error', '-y', '-f', 's16le', '-ar', RATE, '-ac', channels, '-i', raw, '-c:a', 'libmp3lame', '-q:a', quality, '-map_metadata', -1, file);
  console.log(name);
}

/**
 * Builds, fades, levels and writes a single sound. The part sets how loud it is compared with the
 * others: 0.55 aims at 0.088 instead of 0.16.
 */
function effect(name, make, part = 1) {
  // The check comes before make(), so sounds that were not asked for cost no rendering.
  if (wanted.length > 0 && !wanted.includes(name))
    return;
  // With a fresh seed a sound comes out the same whether it is made alone or together with the
  // whole table.
  seed = 11;
  const { samples } = make();
  // The last 40 ms go down to zero, with the final sample multiplied by 0, because many sounds
  // still ring when their buffer ends and would stop with a crack.
  const fade = Math.min(samples.length, RATE / 25);
  for (let i = 0; i < fade; i++)
    samples[samples.length - 1 - i] *= i / fade;
  // Loudness is measured after the fade, on exactly the samples that are written.
  write(name, samples, 1, LOUDNESS * part / loudness(samples), 5);
}

/** A sound that repeats: what rings on after its end lies under its beginning. */
function loop(name, seconds, make, part = 1) {
  if (wanted.length > 0 && !wanted.includes(name))
    return;
  seed = 11;
  // This length decides when the sound repeats. What make() returns may be longer.
  const samples = new Float64Array(Math.round(seconds * RATE));
  // For travel/boom_appear the loop has 35280 samples and the sound 52920, so sample 35280 is
  // added to sample 0. There is no fade as in effect(), since it would leave a gap at each repeat.
  make().samples.forEach((value, i) => samples[i % samples.length] += value);
  write(name, samples, 1, LOUDNESS * part / loudness(samples), 5);
}

// ---- The table

const tap = (s, at = 0, gain = 1) => s.strike(at, 620, gain, 0.022, wood).click(at, gain * 0.25, 0.002);
/**
 * Draws random numbers through click() and returns the sound it was given, so that calls can be
 * nested.
 */
const clink = (s, at, frequency, gain = 1) => s.strike(at, frequency, gain, 0.05, porcelain).click(at, gain * 0.1, 0.001);

effect('click', () => tap(new Sound(0.16)), 0.8);
// The innermost call runs first. All three touches land in the same Sound, at 0, 0.05 and 0.12 s.
effect('click_shop', () => clink(clink(tap(new Sound(0.36)), 0.05, 2050, 0.6), 0.12, 2500, 0.7), 0.8);

effect('token_move', () => new Sound(0.42).strike(0, 784, 1, 0.07, bars).click(0, 0.15, 0.002), 0.9);
effect('dice_roll', () => {
  const s = new Sound(0.95);
  let at = 0;
  // The gap after each knock grows with i, as for a die that loses speed: 0.035 s after the first
  // and between 0.107 and 0.203 s after the last.
  for (let i = 0; i < 11; i++) {
    // The last two knocks have a fixed strength and draw no random number for it. Changing the 8
    // therefore also changes the pitches and gaps that follow.
    const gain = i > 8 ? 0.5 : 0.55 + 0.45 * random();
    s.strike(at, 900 + 700 * random(), gain, 0.011, wood).click(at, gain * 0.7, 0.003);
    at += 0.035 + 0.012 * i * (0.6 + 0.8 * random());
  }
  // The cap keeps the closing knock inside the 0.95 s. After eleven steps at is at least 0.385 +
  // 0.012 * 55 * 0.6 = 0.781, so the knock falls at 0.78.
  return s.strike(Math.min(at, 0.78), 520, 1, 0.02, wood);
});
effect('dice_stopRoll', () => new Sound(0.3).strike(0, 980, 0.6, 0.012, wood).click(0, 0.4, 0.003).strike(0.07, 540, 1, 0.025, wood).click(0.07, 0.3, 0.002));
effect('kill_alter', () => {
  const s = new Sound(0.75).strike(0, 330, 1.2, 0.04, wood).click(0, 0.9, 0.004);
  // The semicolon that ends the line above is needed: without it the opening bracket would be read
  // as an index into the previous expression. The same holds for the other lists of keys that
  // begin a line.
  [84, 81, 77, 72, 67].forEach((k, i) => s.strike(0.07 + i * 0.055, key(k), 0.7, 0.06, bars));
  return s;
});
effect('pass', () => new Sound(0.4).noise(0, 0.12, 0.4, swell(0.12), p => 0.3 - 0.2 * p).strike(0.05, key(74), 0.7, 0.06, bars).strike(0.14, key(69), 0.8, 0.07, bars), 0.8);
effect('last_sec', () => new Sound(0.2).strike(0, 1250, 1, 0.018, wood).click(0, 0.2, 0.001), 0.75);
effect('fill_card', () => new Sound(0.22).noise(0, 0.08, 1, swell(0.08), p => 0.15 + 0.5 * p, true).strike(0.07, 700, 0.4, 0.012, wood), 0.75);
// The openness falls here and rises in fill_card. As the noise is bright, falling means that it
// gets fuller towards the knock at 0.09 s.
effect('play_card', () => new Sound(0.26).noise(0, 0.1, 1, swell(0.1), p => 0.6 - 0.4 * p, true).strike(0.09, 430, 0.9, 0.018, wood), 0.8);
effect('addbet', () => clink(clink(new Sound(0.35), 0, 2350, 0.9), 0.05, 2900, 0.7), 0.8);
effect('coinsrise', () => {
  const s = new Sound(1.15);
  // The base pitch climbs by 75 Hz per coin, from 1900 to 3025, with up to 260 Hz of chance on
  // top, so single coins may lie below their neighbour while the whole rises.
  for (let i = 0; i < 16; i++)
    clink(s, i * 0.052 + 0.01 * random(), 1900 + 75 * i + 260 * random(), 0.45 + 0.35 * random());
  return s;
}, 0.9);

// Turns and people
effect('my_turn', () => jingle(0.9, [run3(KALIMBA, [79, 84], 0.24, 0.8, 100)]));
effect('opp_turn', () => jingle(0.6, [run3(KALIMBA, [72], 0.2, 0.6, 80)]), 0.55);
// Two calls of two notes, each pair 0.36 beats apart; the second pair comes 1.1 beats, or 0.55 s,
// after the first and ends higher.
effect('invitation', () => jingle(1.5, [{ voice: KALIMBA, notes: [[0, 1, 76, 96], [0.36, 1, 81, 100], [1.1, 1, 76, 90], [1.46, 1, 84, 104]] }]));
effect('huythoat', () => jingle(0.8, [run3(MARIMBA, [72, 67], 0.3, 0.5, 84)]), 0.7);

// Good news
effect('exp_add', () => jingle(0.8, [run3(GLOCKENSPIEL, [84, 88, 91], 0.14, 0.4, 76)]), 0.75);
effect('bonus', () => jingle(1.1, [run3(KALIMBA, [76, 79, 84], 0.2, 0.9, 96), run3(MARIMBA, [60], 0.2, 0.6, 80)]));
// The fifth kalimba note falls on 4 * 0.16 = 0.64 beats, where the glockenspiel and the marimba
// chord come in. A new step needs new starts in the other two parts.
effect('rewards', () => jingle(1.9, [run3(KALIMBA, [72, 76, 79, 84, 88], 0.16, 1.4, 88), { voice: GLOCKENSPIEL, volume: 74, notes: [[0.64, 1.6, 96, 80], [0.72, 1.6, 91, 70], [0.8, 1.6, 100, 86]] }, { voice: MARIMBA, notes: [[0, 0.5, 48, 80], [0.64, 0.8, 60, 96], [0.64, 0.8, 55, 90]] }]));
effect('levelup', () => jingle(1.9, [run3(MARIMBA, [60, 64, 67, 72, 76, 79], 0.15, 0.5, 84), { voice: KALIMBA, notes: [[0.95, 1.6, 84, 104], [0.95, 1.6, 79, 92], [0.95, 1.6, 76, 88]] }, { voice: GLOCKENSPIEL, volume: 70, notes: [[1.1, 1, 96, 84], [1.25, 1, 100, 84]] }]));
effect('skinunlock', () => jingle(1.7, [run3(VIBES, [67, 71, 74, 79], 0.18, 1.2, 84), run3(GLOCKENSPIEL, [91, 95, 98], 0.16, 0.8, 70, { volume: 76 }), { voice: KALIMBA, notes: [[0.72, 1.4, 83, 100]] }]));
// The last notes end at 4.4 beats, that is 2.2 s, which leaves 0.8 s for the ringing.
effect('game_win', () => jingle(3, [
  { voice: KALIMBA, notes: [[0, 0.5, 72, 96], [0.33, 0.5, 76, 98], [0.66, 0.5, 79, 102], [1, 1, 84, 110], [1.66, 0.4, 81, 98], [2, 2.4, 84, 114]] },
  { voice: MARIMBA, notes: [[0, 0.6, 48, 90], [1, 0.6, 53, 90], [1, 0.6, 57, 84], [2, 2, 48, 100], [2, 2, 55, 92], [2, 2, 64, 92], [2.25, 1.6, 67, 84], [2.5, 1.6, 72, 84]] },
  { voice: GLOCKENSPIEL, volume: 72, notes: [[2, 2, 96, 88], [2.16, 2, 100, 80], [2.33, 2, 103, 84]] },
  { voice: 'drums', volume: 74, notes: [[0, 0.2, 76, 74], [0.66, 0.2, 76, 66], [1, 0.2, 64, 84], [1.66, 0.2, 63, 72], [2, 0.2, 64, 92]] }]));
effect('cheer', () => {
  // Fourteen quick notes swing between 72 and 79 while their strength grows from 60 to 112. The
  // closing chord follows at 1.45 beats.
  const s = jingle(1.6, [{ voice: MARIMBA, notes: Array.from({ length: 14 }, (_, i) => [i * 0.1, 0.2, i % 2 ? 79 : 72, 60 + i * 4]) }, { voice: KALIMBA, notes: [[1.45, 1.4, 84, 108], [1.45, 1.4, 88, 100]] }]);
  // These times are seconds and not beats. The gains are small because they are laid over rendered
  // notes, where a jingle gets 0.02 to 0.05 and a sound made of strikes gets values near 1.
  for (let i = 0; i < 26; i++)
    s.click(0.05 + i * 0.03 + 0.01 * random(), 0.02 + 0.03 * random(), 0.006);
  return s;
});
effect('round_end', () => jingle(1.3, [{ voice: MARIMBA, notes: [[0, 0.5, 67, 90], [0.33, 0.5, 71, 90], [0.66, 1.2, 72, 100], [0.66, 1.2, 64, 90], [0.66, 1.2, 48, 90]] }]));
effect('firework', () => {
  const s = new Sound(1.2).noise(0, 0.34, 0.35, swell(0.34), p => 0.04 + 0.4 * p).strike(0.34, 150, 1, 0.06, wood, -1).click(0.34, 0.5, 0.012);
  // The sparks start after the bang at 0.34 s and fade from a gain of 0.3 to about 0.045 at the
  // last one.
  for (let i = 0; i < 18; i++)
    clink(s, 0.38 + i * 0.03 + 0.02 * random(), 2300 + 2200 * random(), 0.3 * Math.exp(-i / 9));
  return s;
}, 0.85);

// Bad news is soft
effect('ludo_fail', () => jingle(1.7, [{ voice: MARIMBA, notes: [[0, 0.5, 67, 84], [0.4, 0.5, 64, 80], [0.8, 0.5, 60, 78], [1.25, 1.4, 55, 84], [1.25, 1.4, 48, 80]] }])
  .strike(0.62, 210, 0.05, 0.04, wood).strike(0.76, 190, 0.05, 0.05, wood), 0.8);

// Things with powers
effect('rocket', () => {
  const s = new Sound(1.1).noise(0, 1, 0.7, swell(1), p => 0.03 + 0.35 * p);
  [60, 64, 67, 72, 76, 79, 84, 88].forEach((k, i) => s.strike(0.1 + i * 0.075, key(k), 0.35, 0.06, bars));
  return s;
}, 0.9);
// The tap is built at full gain in a buffer of its own and then mixed in at 0.04, for the same
// reason as the small gains in cheer.
effect('magic_dice', () => jingle(1.1, [run3(GLOCKENSPIEL, [84, 88, 91, 96, 100], 0.1, 0.6, 74), run3(KALIMBA, [72, 79], 0.5, 1, 92)]).mix(tap(new Sound(0.2)), 0.02, 0.04));
effect('magic_hudun', () => new Sound(1.1).strike(0, key(67), 0.7, 0.3, porcelain).strike(0.06, key(74), 0.6, 0.3, porcelain).strike(0.12, key(79), 0.6, 0.34, porcelain));
// The filter opens to 0.45 at the middle of the noise and closes again. The first tone glides up
// by 2.4 octaves per second, from 262 to about 365 Hz after 0.2 s.
effect('use_portal', () => new Sound(0.95).noise(0, 0.7, 0.5, swell(0.7), p => 0.05 + 0.4 * Math.sin(Math.PI * p)).strike(0, key(60), 0.5, 0.2, bars, 2.4).strike(0.4, key(84), 0.5, 0.12, porcelain), 0.9);
effect('use_supply', () => new Sound(0.6).strike(0, 300, 1, 0.03, wood, 4).strike(0.1, key(76), 0.7, 0.07, bars).strike(0.2, key(83), 0.8, 0.09, bars));
// The three entries are 1.4 beats, or 0.7 s, apart. The last one is the octave of the first two,
// with more notes under it.
effect('ready_go', () => jingle(2.4, [{ voice: MARIMBA, notes: [[0, 0.5, 67, 96], [1.4, 0.5, 67, 98], [2.8, 1.4, 79, 112], [2.8, 1.4, 72, 100]] }, { voice: KALIMBA, notes: [[2.8, 1.4, 84, 104]] }]));
effect('race_count_down', () => jingle(0.6, [run3(MARIMBA, [72], 0.2, 0.4, 100)]).strike(0, 1250, 0.04, 0.018, wood), 0.9);
effect('race_warn', () => jingle(1.1, [{ voice: MARIMBA, notes: [[0, 0.3, 60, 96], [0.4, 0.3, 66, 96], [0.8, 0.3, 60, 96], [1.2, 0.5, 66, 100]] }]), 0.9);
effect('race_cut_scene', () => jingle(2, [{ voice: MARIMBA, notes: [[0, 0.3, 60, 96], [0.25, 0.3, 60, 84], [0.5, 0.3, 67, 98], [1, 0.4, 65, 94], [1.5, 0.4, 67, 98], [2, 1.4, 72, 110], [2, 1.4, 64, 98]] }, { voice: 'drums', volume: 80, notes: [[0, 0.2, 64, 90], [0.5, 0.2, 63, 80], [1, 0.2, 64, 84], [1.5, 0.2, 63, 84], [1.75, 0.2, 63, 80], [2, 0.2, 64, 100]] }]));

// Bingo
const sparkle = (s, from, count, step, gain = 0.35) => {
  // Chance moves a clink by at most 0.4 of a step, so their order is kept. The gain falls to a
  // little over a third of its first value by the end, whatever the count.
  for (let i = 0; i < count; i++)
    clink(s, from + i * step + 0.4 * step * random(), 2200 + 2300 * random(), gain * Math.exp(-i / count));
  return s;
};
/**
 * From and to are the filter's openness at the start and the end: a rising pair sounds as if
 * something comes nearer, a falling pair as if it goes away.
 */
const whoosh = (s, at, seconds, gain, from, to) => s.noise(at, seconds, gain, swell(seconds), p => from + (to - from) * p);

effect('bingo/bingo_fail', () => jingle(0.9, [run3(MARIMBA, [67, 63], 0.34, 0.6, 84)]), 0.75);
effect('bingo/bingo_punish_ok', () => jingle(0.8, [run3(KALIMBA, [72, 79], 0.2, 0.8, 92)]), 0.8);
// The first tone drops by five octaves per second and is at about 569 Hz when the lower knock
// arrives at 0.26 s.
effect('bingo/prop_drop', () => new Sound(0.6).strike(0, 1400, 0.5, 0.09, wood, -5).strike(0.26, 430, 1, 0.03, wood).click(0.26, 0.3, 0.003), 0.8);
effect('bingo/prop_can_use', () => jingle(0.8, [run3(GLOCKENSPIEL, [88, 95], 0.16, 0.6, 84)]), 0.7);
effect('bingo/prop_use_box', () => sparkle(new Sound(0.8).strike(0, 360, 1, 0.03, wood).strike(0.09, 480, 0.9, 0.03, wood), 0.2, 8, 0.04));
effect('bingo/prop_use_fill', () => whoosh(new Sound(0.75), 0, 0.45, 0.5, 0.04, 0.5).strike(0.3, key(76), 0.7, 0.08, bars).strike(0.38, key(83), 0.7, 0.1, bars), 0.85);
effect('bingo/prop_use_star', () => jingle(1, [run3(GLOCKENSPIEL, [84, 88, 91, 96], 0.11, 0.7, 82)]), 0.85);
effect('bingo/prop_use_other', () => jingle(0.8, [run3(KALIMBA, [76, 81], 0.16, 0.8, 94)]), 0.9);
effect('bingo/knock_tree', () => new Sound(0.8).strike(0, 190, 1, 0.05, wood).click(0, 0.4, 0.005).strike(0.22, 175, 0.8, 0.05, wood).noise(0.1, 0.6, 0.25, swell(0.6), () => 0.3, true));
effect('bingo/bingo_left', () => jingle(0.7, [run3(MARIMBA, [74, 69], 0.26, 0.5, 82)]), 0.7);
// All three folders get the same notes, since the calls contain no words. Each file is rendered on
// its own and is asked for by its full name.
for (const language of [1, 2, 3])
  effect(`bingo/${language}/bingo`, () => jingle(2, [
    { voice: MARIMBA, notes: [[0, 0.4, 67, 98], [0.33, 0.4, 71, 98], [0.66, 0.4, 74, 102], [1, 1.8, 79, 112], [1, 1.8, 71, 96], [1, 1.8, 55, 96]] },
    { voice: GLOCKENSPIEL, volume: 74, notes: [[1.1, 1.4, 91, 88], [1.25, 1.4, 95, 84], [1.4, 1.4, 98, 88]] }]));

// On the journey
const boom = (s, at, gain = 1) => s.strike(at, 95, gain, 0.12, wood, -1.5).noise(at, 0.6, gain * 0.9, t => Math.exp(-t * 9), p => 0.25 * (1 - p) + 0.02).click(at, gain * 0.5, 0.01);

effect('travel/boom', () => boom(new Sound(1.1), 0));
// The 0.5 scales the strike, the noise and the click of the explosion alike, so the two porcelain
// tones stand out above it.
effect('travel/boom_defend', () => boom(new Sound(1.2), 0, 0.5).strike(0.02, key(67), 0.8, 0.25, porcelain).strike(0.05, key(74), 0.6, 0.28, porcelain));
effect('travel/boom_appear_once', () => whoosh(new Sound(0.8), 0, 0.3, 0.4, 0.05, 0.5).strike(0.22, 260, 1, 0.04, wood).strike(0.34, 230, 0.6, 0.04, wood), 0.9);
// The noise swells with a period of 0.4 s, so exactly two waves fit the loop and its level is the
// same at both ends. The two knocks are 0.4 s apart, also across the repeat.
loop('travel/boom_appear', 0.8, () => new Sound(1.2).noise(0, 0.8, 0.35, t => 0.6 + 0.4 * Math.cos(2 * Math.PI * t / 0.4), () => 0.5, true).strike(0, 1150, 0.5, 0.014, wood).strike(0.4, 980, 0.5, 0.014, wood), 0.5);
// A list with one partial gives a plain sine, which whistles down from 1900 Hz to about 827 Hz
// after one second.
effect('travel/bomb_comming', () => new Sound(1.2).strike(0, 1900, 0.5, 0.3, [[1, 1, 1]], -1.2).noise(0, 1.1, 0.25, swell(1.1), p => 0.5 - 0.4 * p), 0.9);
effect('travel/attack_success', () => jingle(1.5, [run3(MARIMBA, [60, 67, 72], 0.2, 0.5, 98), { voice: KALIMBA, notes: [[0.7, 1.4, 79, 104], [0.7, 1.4, 84, 104]] }]));
effect('travel/crystal_small', () => sparkle(new Sound(0.7).strike(0, key(88), 0.6, 0.12, porcelain), 0.04, 5, 0.05), 0.8);
effect('travel/crystal_big', () => sparkle(new Sound(1.1).strike(0, key(79), 0.8, 0.22, porcelain).strike(0.07, key(86), 0.7, 0.22, porcelain), 0.1, 12, 0.045), 0.95);
effect('travel/gather_activity_prop', () => jingle(0.8, [run3(KALIMBA, [79, 84, 88], 0.12, 0.8, 90)]), 0.85);
effect('travel/gather_champion_prop', () => jingle(1.3, [run3(KALIMBA, [72, 79, 84, 88], 0.14, 1.2, 94), { voice: GLOCKENSPIEL, volume: 70, notes: [[0.6, 1.2, 96, 84]] }]));
effect('travel/gather_power', () => {
  const s = whoosh(new Sound(0.95), 0, 0.6, 0.3, 0.03, 0.35);
  [67, 71, 74, 79].forEach((k, i) => s.strike(0.08 + i * 0.11, key(k), 0.6, 0.07, bars));
  return s;
}, 0.9);
effect('travel/power_fly', () => whoosh(new Sound(0.55), 0, 0.45, 0.8, 0.05, 0.45).strike(0.34, key(86), 0.4, 0.05, bars), 0.7);
effect('travel/gather_shiled', () => new Sound(0.9).strike(0, key(69), 0.7, 0.22, porcelain).strike(0.1, key(76), 0.7, 0.24, porcelain), 0.9);
effect('travel/gather_shiled_out', () => new Sound(0.6).strike(0, key(81), 0.6, 0.1, porcelain).strike(0.05, 520, 0.6, 0.02, wood), 0.8);
effect('travel/rate_up', () => jingle(0.6, [run3(MARIMBA, [72, 79], 0.14, 0.4, 94)]), 0.8);
effect('travel/rate_down', () => jingle(0.6, [run3(MARIMBA, [79, 72], 0.14, 0.4, 84)]), 0.7);
effect('travel/result_rate_join', () => new Sound(0.6).strike(0, 640, 1, 0.02, wood).strike(0.08, key(79), 0.7, 0.1, bars).strike(0.08, key(86), 0.5, 0.1, bars), 0.9);
effect('travel/result_flashing', () => sparkle(new Sound(1), 0, 16, 0.04, 0.4), 0.75);
effect('travel/ribbons_out', () => sparkle(new Sound(0.9).strike(0, 260, 1, 0.03, wood, 2).noise(0, 0.4, 0.6, t => Math.exp(-t * 12), () => 0.5, true), 0.12, 8, 0.05), 0.9);
effect('travel/star_pop', () => new Sound(0.5).strike(0, 880, 0.8, 0.025, wood, 3).strike(0.06, key(91), 0.6, 0.09, bars), 0.8);
effect('travel/slot_click', () => tap(new Sound(0.16)), 0.75);
effect('travel/slot_press', () => new Sound(0.3).strike(0, 380, 1, 0.03, wood).click(0, 0.3, 0.003).strike(0.11, 560, 0.5, 0.02, wood), 0.85);
effect('travel/slot_snap', () => new Sound(0.25).strike(0, 720, 1, 0.022, wood).click(0, 0.4, 0.002).strike(0.04, 480, 0.5, 0.02, wood), 0.9);

/** A wheel whose teeth pass a finger. */
const ratchet = (seconds, teeth, frequency) => {
  // The extra 0.2 s give the last tooth room to ring; in a loop this tail is folded onto the
  // beginning.
  const s = new Sound(seconds + 0.2);
  // The teeth are evenly spaced, so the step from the last one to the repeat equals the others.
  // Every second tooth is 1.12 times higher, which is why a loop needs an even number of teeth,
  // such as 14 or 18.
  for (let i = 0; i < teeth; i++)
    s.strike(i * seconds / teeth, frequency * (i % 2 ? 1.12 : 1), 0.5 + 0.2 * random(), 0.009, wood).click(i * seconds / teeth, 0.25, 0.002);
  return s;
};
loop('travel/slot_scroll', 0.8, () => ratchet(0.8, 14, 820), 0.55);
loop('travel/number_grow', 0.6, () => {
  const s = new Sound(0.9);
  // Eight steps of 0.075 s fill the 0.6 s exactly, and the pattern of four pitches fits twice, so
  // the repeat continues both the rhythm and the climb.
  for (let i = 0; i < 8; i++)
    clink(s, i * 0.075, 2300 + 130 * (i % 4), 0.6);
  return s;
}, 0.55);

effect('travel/thief_start', () => jingle(1.3, [{ voice: MARIMBA, notes: [[0, 0.2, 57, 80], [0.4, 0.2, 58, 84], [0.8, 0.2, 57, 80], [1.2, 0.2, 60, 90], [1.6, 0.6, 54, 96]] }]), 0.85);
effect('travel/steal', () => sparkle(whoosh(new Sound(0.8), 0, 0.25, 0.8, 0.4, 0.1), 0.16, 7, 0.05, 0.6), 0.85);
effect('travel/steal_miss', () => whoosh(new Sound(0.7), 0, 0.3, 0.7, 0.35, 0.05).strike(0.28, 240, 0.7, 0.05, wood, -3), 0.75);
effect('travel/steal_wink', () => jingle(0.7, [run3(GLOCKENSPIEL, [91, 98], 0.1, 0.5, 78)]), 0.6);
effect('travel/reach_activity_reward', () => jingle(1.3, [run3(KALIMBA, [76, 79, 84], 0.16, 1.1, 96), { voice: MARIMBA, notes: [[0.5, 0.8, 60, 90], [0.5, 0.8, 67, 86]] }]));
effect('travel/check_in', () => new Sound(0.55).strike(0, 210, 1, 0.045, wood).click(0, 0.6, 0.005).strike(0.16, key(79), 0.4, 0.09, bars), 0.95);
effect('travel/check_in_coffee', () => clink(clink(new Sound(0.8).strike(0, 1250, 0.7, 0.12, porcelain), 0.14, 1750, 0.6), 0.3, 1480, 0.4), 0.8);
effect('travel/car_update', () => {
  // The ratchet is 0.65 s long with its tail and goes into the larger buffer at 0.8 of its
  // strength, before the three rising tones.
  const s = ratchet(0.45, 9, 620);
  return new Sound(1.2).mix(s, 0, 0.8).strike(0.5, key(72), 0.8, 0.12, bars).strike(0.58, key(79), 0.8, 0.14, bars).strike(0.66, key(84), 0.8, 0.16, bars);
});
effect('travel/shoe_upgrade', () => new Sound(0.9).strike(0, 330, 0.9, 0.03, wood).strike(0.14, 380, 0.9, 0.03, wood).strike(0.3, key(76), 0.7, 0.1, bars).strike(0.38, key(83), 0.7, 0.12, bars));
// The two sweeps overlap from 0.6 to 0.9 s: the first opens the filter, the second closes it.
effect('travel/scene_transition', () => whoosh(whoosh(new Sound(1.5), 0, 0.9, 0.8, 0.02, 0.3), 0.6, 0.8, 0.7, 0.3, 0.03), 0.7);

// The machine with the three reels. The calls have no words, so that every language hears the same.
const calls = {
  amazing: [[0, 0.4, 72, 98], [0.33, 0.4, 76, 100], [0.66, 1.4, 84, 110]],
  big_win: [[0, 0.4, 67, 98], [0.33, 0.4, 72, 100], [0.66, 0.4, 76, 102], [1, 1.6, 79, 112]],
  congratulations: [[0, 0.3, 72, 96], [0.25, 0.3, 72, 92], [0.5, 0.3, 72, 96], [0.75, 0.5, 77, 104], [1.25, 1.6, 81, 110]],
  mega_win: [[0, 0.3, 67, 98], [0.25, 0.3, 71, 100], [0.5, 0.3, 74, 102], [0.75, 0.3, 79, 106], [1, 0.5, 83, 110], [1.5, 1.8, 86, 114]],
  unbelievable: [[0, 0.3, 76, 96], [0.25, 0.3, 79, 98], [0.5, 0.3, 84, 102], [0.75, 0.3, 79, 98], [1, 0.3, 84, 104], [1.25, 2, 88, 114]],
};
for (const [call, notes] of Object.entries(calls)) {
  // The marimba doubles the call an octave lower and 10 weaker, and the glockenspiel answers the
  // last note an octave above it, 0.12 beats later. For big_win the last note 79 gives 67 and 91.
  // The final note must stand last in its list.
  const make = () => jingle(2.2, [{ voice: KALIMBA, notes }, { voice: MARIMBA, notes: notes.map(([at, length, k, strength]) => [at, length, k - 12, strength - 10]) }, { voice: GLOCKENSPIEL, volume: 68, notes: [[notes.at(-1)[0] + 0.12, 1.4, notes.at(-1)[2] + 12, 86]] }]);
  // The same call is written under two names, and each can be asked for by itself.
  effect(`SlotMachine/slot_machine_${call}`, make);
  effect(`SlotMachine/slot_machine_${call}_english`, make);
}
effect('SlotMachine/slot_machine_big_win_sound', () => sparkle(new Sound(1.8).strike(0, key(60), 0.6, 0.2, bars).strike(0, key(67), 0.6, 0.2, bars), 0.05, 28, 0.055, 0.7), 0.85);
effect('SlotMachine/slot_machine_mega_win_sound', () => sparkle(boom(new Sound(2.6), 0, 0.35).strike(0, key(55), 0.6, 0.25, bars).strike(0.1, key(67), 0.6, 0.25, bars), 0.05, 44, 0.053, 0.8), 0.9);
effect('SlotMachine/slot_machine_game_appear', () => jingle(1.3, [run3(VIBES, [67, 72, 76, 79], 0.14, 1, 90), run3(GLOCKENSPIEL, [91, 96], 0.3, 0.8, 74, { volume: 72 })]));
effect('SlotMachine/slot_machine_game_result', () => jingle(1.4, [{ voice: MARIMBA, notes: [[0, 0.4, 72, 96], [0.33, 0.4, 76, 98], [0.66, 1.2, 79, 106], [0.66, 1.2, 60, 92]] }]));
effect('SlotMachine/slot_machine_has_reward', () => jingle(1, [run3(KALIMBA, [76, 81, 84], 0.13, 0.9, 98)]));
effect('SlotMachine/slot_machine_line_appear', () => new Sound(0.5).strike(0, key(81), 0.7, 0.09, bars).strike(0.07, key(88), 0.6, 0.1, bars), 0.75);
effect('SlotMachine/slot_machine_pool_reward', () => sparkle(jingle(2, [run3(KALIMBA, [67, 72, 76, 79, 84], 0.14, 1.4, 98), { voice: MARIMBA, notes: [[0.7, 1.4, 48, 100], [0.7, 1.4, 60, 96]] }]), 0.4, 20, 0.06, 0.05));
effect('SlotMachine/slot_machine_start_roll', () => new Sound(0.6).mix(ratchet(0.3, 5, 560)).strike(0.32, 340, 1, 0.04, wood).click(0.32, 0.3, 0.004), 0.9);
effect('SlotMachine/slot_machine_stop_roll', () => new Sound(0.3).strike(0, 420, 1, 0.035, wood).click(0, 0.5, 0.003).strike(0.05, 640, 0.5, 0.02, wood), 0.9);
loop('SlotMachine/slot_machine_roll', 0.72, () => ratchet(0.72, 18, 700), 0.5);
loop('SlotMachine/slot_machine_gold_num', 0.6, () => {
  // Nine steps of 0.0667 s come to 0.6003 s, close enough to the loop, and the pattern of three
  // pitches fits three times.
  const s = new Sound(0.9);
  for (let i = 0; i < 9; i++)
    clink(s, i * 0.0667, 2050 + 160 * (i % 3), 0.6);
  return s;
}, 0.55);

// Cards and chips
const card = (s, at, gain = 1) => s.noise(at, 0.09, gain, swell(0.09), p => 0.6 - 0.4 * p, true).strike(at + 0.07, 430, gain * 0.6, 0.014, wood);
effect('gambling/card_deal', () => card(new Sound(0.24), 0), 0.75);
effect('gambling/showcard', () => card(new Sound(0.4), 0).strike(0.12, key(79), 0.5, 0.06, bars), 0.8);
effect('gambling/chipmove', () => clink(clink(new Sound(0.3), 0, 1850, 0.9), 0.045, 2250, 0.6), 0.7);
effect('gambling/chipsmove', () => {
  const s = new Sound(0.95);
  for (let i = 0; i < 18; i++)
    clink(s, i * 0.036 + 0.015 * random(), 1700 + 900 * random(), 0.4 + 0.4 * random());
  return s;
}, 0.85);
// The sparkle has a gain of 0.35 by itself; mixed at 0.1 it starts near 0.035, beside the rendered
// notes.
effect('gambling/get_award', () => jingle(1, [run3(KALIMBA, [72, 76, 79], 0.13, 0.9, 94)]).mix(sparkle(new Sound(0.8), 0.2, 8, 0.05), 0, 0.1), 0.9);
effect('gambling/showwin', () => jingle(1.4, [run3(MARIMBA, [67, 72, 76], 0.18, 0.5, 98), { voice: KALIMBA, notes: [[0.6, 1.4, 79, 106], [0.6, 1.4, 84, 100]] }]));
effect('gambling/showsuperwin', () => jingle(2.2, [run3(MARIMBA, [60, 64, 67, 72, 76, 79], 0.14, 0.5, 92), { voice: KALIMBA, notes: [[0.9, 2, 84, 112], [0.9, 2, 88, 106]] }, { voice: GLOCKENSPIEL, volume: 72, notes: [[1.05, 1.4, 96, 88], [1.2, 1.4, 100, 88], [1.35, 1.4, 103, 90]] }]));
effect('gambling/showlucky', () => jingle(1.5, [run3(VIBES, [71, 74, 78, 83], 0.14, 1.2, 90), run3(GLOCKENSPIEL, [95, 98, 102], 0.16, 0.8, 76, { volume: 74 })]));

// Blocks and fruits
effect('BlockElimination/block_place', () => new Sound(0.28).strike(0, 460, 1, 0.028, wood).click(0, 0.25, 0.003), 0.8);
effect('BlockElimination/block_clear', () => {
  const s = new Sound(0.8);
  [72, 76, 79, 84, 88].forEach((k, i) => s.strike(i * 0.05, key(k), 0.7, 0.08, bars).click(i * 0.05, 0.15, 0.002));
  return s;
});
effect('BlockElimination/block_elimination', () => sparkle(new Sound(0.9).strike(0, 300, 0.8, 0.03, wood, 3).strike(0.05, key(79), 0.6, 0.1, bars).strike(0.12, key(86), 0.6, 0.12, bars), 0.12, 9, 0.045));
effect('BlockElimination/minigame_result', () => jingle(1.5, [{ voice: MARIMBA, notes: [[0, 0.4, 67, 94], [0.3, 0.4, 72, 96], [0.6, 0.4, 76, 98], [0.95, 1.2, 79, 108], [0.95, 1.2, 60, 94]] }]));
effect('SyntheticFruits/SyntheticFruits_Falldown', () => new Sound(0.4).strike(0, 250, 1, 0.04, wood, 2.2).strike(0.08, 400, 0.5, 0.025, wood), 0.8);

// ---- Music: loops of eight bars. They are played twice and the second time is kept, so the echo of the end lies under the beginning.

const chords = {
  F: [53, [57, 60, 64]], Dm: [50, [57, 60, 65]], Gm: [43, [58, 62, 65]], C: [48, [58, 60, 64]], Am: [45, [57, 60, 64]], Bb: [46, [58, 62, 65]],
  G: [43, [59, 62, 67]], Em: [52, [59, 64, 67]], D: [50, [57, 62, 66]], A7: [45, [57, 61, 67]],
};

/** Tunes are eighths: [start, key, length]. */
const hallTune = [[0, 72, 2], [2, 69, 1], [3, 72, 2], [5, 77, 2], [7, 76, 2], [9, 74, 2], [11, 72, 1], [12, 69, 3], [16, 70, 2], [18, 74, 1], [19, 79, 2], [21, 77, 2], [23, 74, 2], [25, 76, 2], [27, 72, 1], [28, 67, 3], [32, 69, 1], [33, 72, 2], [35, 77, 2], [37, 81, 1], [38, 79, 1], [39, 77, 2], [41, 76, 2], [43, 74, 1], [44, 77, 3], [48, 74, 2], [50, 70, 1], [51, 67, 2], [53, 74, 2], [55, 72, 2], [57, 70, 1], [58, 72, 1], [59, 76, 2], [61, 79, 2]];
/**
 * A tune has 64 eighths to fill, eight bars of eight. Notes from 32 on are also given to the echo
 * part, and the last one should end by 64, where the repeat starts.
 */
const roomTune = [[0, 76, 3], [4, 72, 2], [6, 74, 2], [8, 76, 4], [14, 79, 2], [16, 77, 3], [20, 74, 2], [22, 72, 2], [24, 74, 5], [32, 72, 3], [36, 69, 2], [38, 72, 2], [40, 77, 4], [46, 76, 2], [48, 74, 3], [52, 70, 2], [54, 74, 2], [56, 72, 6]];
const eveningTune = [[1, 74, 2], [3, 77, 2], [6, 76, 1], [7, 74, 3], [12, 69, 3], [17, 70, 2], [19, 74, 2], [22, 72, 1], [23, 70, 3], [28, 67, 3], [33, 69, 2], [35, 73, 2], [38, 76, 1], [39, 79, 3], [44, 76, 3], [49, 77, 2], [51, 74, 2], [54, 73, 1], [55, 74, 5]];
const bingoTune = [[0, 67, 1], [1, 71, 1], [2, 74, 2], [4, 71, 1], [5, 74, 1], [6, 79, 2], [8, 76, 1], [9, 74, 1], [10, 71, 2], [12, 67, 3], [16, 69, 1], [17, 72, 1], [18, 76, 2], [20, 74, 1], [21, 72, 1], [22, 69, 2], [24, 74, 1], [25, 72, 1], [26, 71, 1], [27, 69, 1], [28, 74, 3], [32, 67, 1], [33, 71, 1], [34, 74, 2], [36, 79, 1], [37, 78, 1], [38, 76, 2], [40, 72, 1], [41, 76, 1], [42, 79, 2], [44, 76, 3], [48, 74, 1], [49, 72, 1], [50, 69, 2], [52, 72, 1], [53, 71, 1], [54, 69, 2], [56, 67, 4]];

/**
 * Arranges a tune and its chords for five parts. The beat function gets the bar from 0 to 7 and
 * returns drum strokes as [eighth, key, strength].
 */
function music(name, { tempo, progression, tune, lead, echo, strum = GUITAR, beat }) {
  if (wanted.length > 0 && !wanted.includes(name))
    return;
  const [melody, answer, chordNotes, bass, drums] = [[], [], [], [], []];
  // Both passes are 32 beats long and hold the same notes; the first is there to provide the
  // ringing that the second begins with.
  for (const start of [0, 32]) {
    tune.forEach(([at, k, length], i) => {
      // Eighths are halved into beats, and 0.3 beats more let each note run into the next. The
      // strength wanders between 84 and 101 without chance: 84, 91, 98, 87 and so on.
      melody.push([start + at / 2, length / 2 + 0.3, k, 84 + i * 7 % 18]);
      // The echo joins in the second half of the tune, an octave lower, short and soft.
      if (at >= 32)
        answer.push([start + at / 2, 0.4, k - 12, 58]);
    });
    // The progression needs eight chord names, separated by single blanks and present in the table
    // above; eight bars of four beats make up the 32 beats of a pass.
    progression.split(' ').forEach((chord, bar) => {
      // The bass goes an octave below the root unless that falls under key 36. F moves from 53 to
      // 41, while G stays at 43, because 31 would be too low.
      const [root, keys] = chords[chord], at = start + bar * 4, low = root - 12 < 36 ? root : root - 12;
      // The keys of a chord start 0.012 beats apart, like a strum, and the stroke on the first
      // eighth is stronger than the other three.
      for (const [eighth, length] of [[0, 1], [3, 1], [4.99, 1], [6, 1]])
        keys.forEach((k, i) => chordNotes.push([at + eighth / 2 + i * 0.012, length / 2, k, eighth ? 56 : 66]));
      // Root and fifth in turn: low + 7 is the fifth, and the short notes lead into the third beat
      // and into the next bar.
      bass.push([at, 1.3, low, 92], [at + 1.5, 0.45, low + 7, 70], [at + 2, 1.3, low + 7, 84], [at + 3.5, 0.45, low, 70]);
      for (const [eighth, k, strength] of beat(bar))
        drums.push([at + eighth / 2, 0.2, k, strength]);
    });
  }
  // The length of one pass, for example 17.78 s at tempo 108. It must cover the 32 beats of the
  // note lists, or the loop would stumble.
  const seconds = 32 * 60 / tempo;
  const parts = [{ voice: lead, volume: 104, pan: 70, room: 60, notes: melody }, { voice: strum, volume: 78, pan: 44, room: 40, notes: chordNotes }, { voice: BASS, volume: 96, room: 30, notes: bass }, { voice: echo, volume: 70, pan: 84, room: 70, notes: answer }, { voice: 'drums', volume: 82, room: 40, notes: drums }];
  // The first seconds gives the start and the second the length, so this cuts out the second pass.
  // Its end leads back to its beginning without a fade.
  const samples = played(tempo, parts, seconds, seconds, 2);
  // Every other sample is the left channel. Measuring both interleaved would treat them as a
  // single signal and spoil the filter and the window in loudness().
  write(name, samples, 2, MUSIC_LOUDNESS / loudness(samples.filter((_, i) => i % 2 === 0)), 5);
}

const journeyTune = [[0, 72, 1], [1, 74, 1], [2, 76, 2], [4, 79, 2], [6, 76, 2], [8, 81, 2], [10, 79, 1], [11, 76, 3], [16, 77, 1], [17, 76, 1], [18, 74, 2], [20, 77, 2], [22, 81, 2], [24, 79, 4], [30, 74, 1], [31, 76, 1], [32, 72, 1], [33, 74, 1], [34, 76, 2], [36, 79, 2], [38, 84, 2], [40, 81, 2], [42, 79, 1], [43, 76, 3], [48, 77, 2], [50, 81, 1], [51, 79, 2], [53, 77, 1], [54, 74, 2], [56, 72, 5]];
const attackTune = [[0, 74, 1], [2, 74, 1], [3, 77, 1], [5, 76, 1], [6, 74, 2], [8, 69, 1], [10, 72, 1], [11, 74, 3], [16, 70, 1], [18, 70, 1], [19, 74, 1], [21, 72, 1], [22, 70, 2], [24, 69, 1], [26, 73, 1], [27, 76, 3], [32, 74, 1], [34, 77, 1], [35, 81, 1], [37, 79, 1], [38, 77, 2], [40, 74, 1], [42, 76, 1], [43, 77, 3], [48, 79, 1], [50, 77, 1], [51, 74, 1], [53, 70, 1], [54, 72, 2], [56, 74, 4]];
const reelTune = [[0, 72, 1], [2, 76, 1], [3, 79, 2], [5, 76, 1], [6, 81, 1], [7, 79, 2], [9, 76, 1], [10, 72, 1], [11, 69, 2], [14, 72, 2], [16, 74, 1], [18, 77, 1], [19, 81, 2], [21, 77, 1], [22, 79, 1], [23, 77, 2], [25, 74, 1], [26, 71, 1], [27, 67, 3], [32, 72, 1], [34, 76, 1], [35, 79, 2], [37, 84, 1], [38, 81, 1], [39, 79, 2], [41, 76, 1], [42, 77, 1], [43, 81, 3], [48, 79, 1], [50, 77, 1], [51, 74, 2], [53, 71, 1], [54, 74, 2], [56, 72, 4]];
const cardTune = [[0, 69, 3], [4, 72, 1], [5, 76, 3], [11, 74, 1], [12, 72, 3], [16, 74, 3], [20, 70, 1], [21, 67, 3], [27, 69, 1], [28, 72, 3], [32, 76, 3], [36, 74, 1], [37, 72, 3], [43, 69, 1], [44, 74, 3], [48, 76, 2], [51, 73, 2], [54, 69, 2], [56, 69, 6]];
const orchardTune = [[0, 77, 1], [1, 76, 1], [2, 74, 1], [3, 72, 2], [6, 69, 2], [8, 74, 2], [10, 77, 2], [12, 76, 3], [16, 74, 1], [17, 72, 1], [18, 70, 1], [19, 67, 2], [22, 70, 2], [24, 72, 2], [26, 76, 2], [28, 79, 3], [32, 77, 1], [33, 79, 1], [34, 81, 2], [37, 77, 1], [38, 72, 2], [40, 74, 1], [41, 76, 1], [42, 77, 2], [44, 81, 3], [48, 79, 1], [49, 77, 1], [50, 74, 2], [52, 70, 2], [54, 76, 2], [56, 77, 5]];

/**
 * The off-beat eighths come 0.06 of an eighth late and are stronger than those on the beat. The
 * strength is rounded because MIDI wants whole numbers: shaker(0.7) gives 35 and 52.
 */
const shaker = strength => Array.from({ length: 8 }, (_, e) => [e + (e % 2 ? 0.06 : 0), 70, (e % 2 ? 74 : 50) * strength]).map(([e, k, s]) => [e, k, Math.round(s)]);
const congas = [[0, 64, 66], [3, 63, 60], [4, 64, 58], [6, 63, 70], [7, 63, 52]];
/**
 * A figure of two bars: three strokes in even bars and two in odd ones. With eight bars per pass
 * it carries on unbroken when the music repeats.
 */
const claves = bar => (bar % 2 ? [2, 4] : [0, 3, 6]).map(e => [e, 76, 46]);

music('bgm_hall', { tempo: 108, progression: 'F Dm Gm C F Dm Gm C', tune: hallTune, lead: MARIMBA, echo: KALIMBA, beat: bar => [...shaker(1), ...congas, ...claves(bar)] });
music('bgm_chathall', { tempo: 84, progression: 'C Am Dm G F Dm Bb C', tune: roomTune, lead: KALIMBA, echo: VIBES, beat: () => [...shaker(0.6), [0, 64, 50], [6, 63, 48]] });
// The strokes may be listed in whatever order is handy, as midi() sorts them by time.
music('bgm_viproom', { tempo: 96, progression: 'Dm Dm Gm Gm A7 A7 Dm Dm', tune: eveningTune, lead: VIBES, echo: KALIMBA, beat: bar => [...shaker(0.7), ...claves(bar), [0, 64, 60], [3, 63, 52], [6, 63, 60]] });
music('bgm_bingo', { tempo: 124, progression: 'G Em Am D G C Am G', tune: bingoTune, lead: MARIMBA, echo: GLOCKENSPIEL, beat: bar => [...shaker(1), ...congas, ...claves(bar)] });

music('travel/bgm_travel', { tempo: 116, progression: 'C Am Dm G C Am Dm C', tune: journeyTune, lead: MARIMBA, echo: VIBES, beat: bar => [...shaker(1), ...congas, ...claves(bar)] });
// The two extra strokes fall on eighths 2 and 5, which the shared conga figure leaves free, so the
// drums hardly pause.
music('travel/bgm_attack', { tempo: 132, progression: 'Dm Dm Bb A7 Dm Dm Gm Dm', tune: attackTune, lead: MARIMBA, echo: KALIMBA, beat: bar => [...shaker(1.1), ...congas, ...claves(bar), [2, 64, 60], [5, 64, 56]] });
music('SlotMachine/slot_machine_bgm', { tempo: 126, progression: 'C Am Dm G C Am G C', tune: reelTune, lead: KALIMBA, echo: GLOCKENSPIEL, beat: bar => [...shaker(1), ...congas, ...claves(bar)] });
music('gambling/bgm', { tempo: 92, progression: 'Am Am Gm Dm Am Dm A7 Am', tune: cardTune, lead: VIBES, echo: MARIMBA, beat: bar => [...shaker(0.7), ...claves(bar), [0, 64, 56], [6, 63, 56]] });
music('SyntheticFruits/SyntheticFruits_BGM', { tempo: 112, progression: 'F Dm Gm C F Dm Gm F', tune: orchardTune, lead: KALIMBA, echo: MARIMBA, beat: bar => [...shaker(0.8), ...congas, ...claves(bar)] });

// This must stay last, since every entry above puts its working files in this folder.
fs.rmSync(temporary, { recursive: true, force: true });
