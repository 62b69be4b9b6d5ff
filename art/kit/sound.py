"""Little instruments made of plain arithmetic, and the file writer. Every sound is an array of samples from -1 to 1."""
import os
import subprocess

import numpy as np
from scipy import signal

RATE = 44100
ASSETS = os.path.join(os.path.dirname(__file__), "..", "..", "assets")
dice = np.random.default_rng(3)
FIRST_ROLL = dice.bit_generator.state

# How loud things are, in LUFS: music and what else is steady over its length, all others at their loudest.
MUSIC = -18
CUE = -15      # something has happened
WORLD = -17    # whale, folk, water
HAND = -18     # every touch
STEP = -32     # heard all the time


def seconds(length):
    return np.arange(int(length * RATE)) / RATE


def pitch(note):
    """The frequency of a note such as "C5", "F#4" or a MIDI number."""
    if isinstance(note, str):
        step = {"C": 0, "D": 2, "E": 4, "F": 5, "G": 7, "A": 9, "B": 11}[note[0]]
        note = 12 * (int(note[-1]) + 1) + step + note.count("#") - note.count("b")
    return 440 * 2 ** ((note - 69) / 12)


def tone(frequency, length):
    """A sine whose frequency may change over its length (an array, or a pair: from, to)."""
    t = seconds(length)
    if isinstance(frequency, tuple):
        frequency = np.geomspace(*frequency, len(t))
    return np.sin(2 * np.pi * np.cumsum(np.broadcast_to(frequency, t.shape)) / RATE)


def fade(sound, start=.004, end=.02):
    """Takes the clicks off both ends."""
    sound = np.array(sound, float)
    a, b = int(start * RATE), int(end * RATE)
    sound[:a] *= np.linspace(0, 1, a)
    sound[-b:] *= np.linspace(1, 0, b)
    return sound


def decay(length, half):
    return .5 ** (seconds(length) / half)


def marimba(note, length=.9):
    f = pitch(note)
    body = tone(f, length) * decay(length, .14) + .28 * tone(f * 3.93, length) * decay(length, .035)
    return fade(body + .06 * tone(f * 9.2, length) * decay(length, .012))


def music_box(note, length=1.8):
    f = pitch(note)
    body = tone(f, length) * decay(length, .32) + .22 * tone(f * 2.005, length) * decay(length, .2)
    return fade(.8 * body + .12 * tone(f * 5.42, length) * decay(length, .05), .002)


def ukulele(note, length=1.1, soft=.5):
    """A plucked string: a burst of noise that goes round a loop and loses its sharpness."""
    f = pitch(note)
    size = int(RATE / f)
    burst = dice.uniform(-1, 1, size)
    for _ in range(3):
        burst = soft * burst + (1 - soft) * np.roll(burst, 1)
    rounds = [burst - burst.mean()]
    for _ in range(int(length * f * 1.03) + 4):
        last = rounds[-1]
        rounds.append(.994 * (.5 * last + .5 * np.roll(last, 1)))
    # The loop is a whole number of samples long; playing it a little faster or slower brings it into tune.
    string = np.concatenate(rounds)
    string = np.interp(np.arange(int(length * RATE)) * f * (size + .5) / RATE, np.arange(len(string)), string)
    return fade(string * decay(length, .3) * 1.6, .002, .05)


def flute(note, length):
    f = pitch(note)
    t = seconds(length)
    wobble = f * (1 + .004 * np.sin(2 * np.pi * 5 * t) * np.minimum(1, t * 3))
    return fade(tone(wobble, length) + .16 * tone(wobble * 2, length) + .05 * tone(wobble * 3, length), .06, .12) * .7


def clarinet(note, length):
    """Rounder than the flute, for the lower voice."""
    f = pitch(note)
    t = seconds(length)
    wobble = f * (1 + .003 * np.sin(2 * np.pi * 4.6 * t) * np.minimum(1, t * 2))
    return fade(sum(tone(wobble * k, length) * v for k, v in ((1, 1), (2, .05), (3, .22), (5, .06))), .07, .14) * .6


def strings(notes, length):
    """A soft bed of several notes."""
    out = 0
    for note in notes:
        for detune in (.997, 1, 1.0035):
            f = pitch(note) * detune
            out = out + sum(tone(f * k, length) / k ** 2.1 for k in (1, 2, 3))
    return fade(out / (3 * len(notes)), min(.5, length / 3), min(.6, length / 3))


def bass(note, length):
    f = pitch(note)
    return fade((tone(f, length) + .25 * tone(2 * f, length)) * decay(length, .45), .01, .05)


def noise(length, low, high):
    """Rushing air or water between two frequencies."""
    n = int(length * RATE)
    spectrum = np.fft.rfft(dice.standard_normal(n))
    f = np.fft.rfftfreq(n, 1 / RATE)
    spectrum *= 1 / (1 + (low / np.maximum(f, 1)) ** 4) / (1 + (f / high) ** 4)
    out = np.fft.irfft(spectrum, n)
    return out / abs(out).max()


def shaker(length=.07):
    return fade(noise(length, 5000, 11000) * decay(length, .018), .008, .02)


def gull(*cries):
    """A gull far off: cries of (start, lowest, highest, length), each rising fast, sinking, and a little hoarse."""
    out = np.zeros(int((max(at + length for at, _, _, length in cries) + .05) * RATE))
    for at, low, high, length in cries:
        t = seconds(length) / length
        f = low + (high - low) * np.minimum(1, t / .22) ** .7 * (1 - .55 * np.maximum(0, t - .3) / .7)
        f = f * (1 + .012 * np.sin(2 * np.pi * 31 * t * length))
        cry = sum(tone(f * k, length) * v for k, v in ((1, 1), (2, .55), (3, .22), (4, .07)))
        start = int(at * RATE)
        out[start:start + len(cry)] += fade(cry * np.sin(np.pi * t ** .7) ** .8, .02, .06)
    return out


def whale_song(low=110, high=190, length=2.2):
    """A long, round call that rises and sinks."""
    t = seconds(length) / length
    f = low + (high - low) * np.sin(np.pi * t ** .8) ** 2 * (1 + .02 * np.sin(2 * np.pi * 6 * t * length))
    return fade(tone(f, length) + .45 * tone(f * 2, length) + .16 * tone(f * 3, length), .25, .5) * .6


def loudness(tape):
    """How loud a sound is to an ear, in LUFS (ITU-R BS.1770), for each 0.4 s of it, ten to the second."""
    tape = np.column_stack([tape, tape]) if tape.ndim == 1 else tape  # the game plays one channel on both sides
    size = 1 << int(len(tape) + .4 * RATE).bit_length()
    spectrum = np.fft.rfft(tape, size, axis=0)
    f = 1j * np.fft.rfftfreq(size, 1 / RATE)
    s, t = f / 1682, f / 38.1
    ear = (1.585 * s * s + 1.78 * s + 1) / (s * s + 1.414 * s + 1) * t * t / (t * t + 2 * t + 1)
    power = np.cumsum((np.fft.irfft(spectrum * ear[:, None], axis=0) ** 2).sum(1))
    at = np.arange(0, len(tape), RATE // 10)
    return -.69 + 10 * np.log10((power[at + int(.4 * RATE)] - power[at]) / (.4 * RATE) + 1e-12)


def level(tape, loud, steady, peak=-3.0):
    """Makes a sound so loud at its loudest, and a steady one, such as a tune, over its whole length; but never with peaks above `peak`."""
    now = loudness(tape)
    if steady:
        heard = now[now > now.max() - 20]
        now = 10 * np.log10(np.mean(10 ** (heard / 10)))
    return tape * min(10 ** ((loud - np.max(now)) / 20), 10 ** (peak / 20) / abs(tape).max())


class Mix:
    """A stereo tape. With `loop` what rings beyond the end comes back at the start, so that it can be repeated."""

    def __init__(self, length, loop=False):
        self.size, self.loop = int(length * RATE), loop
        self.tape = np.zeros((self.size, 2))

    def add(self, sound, at=0.0, volume=1.0, pan=0.0):
        sides = np.array([np.cos((pan + 1) * np.pi / 4), np.sin((pan + 1) * np.pi / 4)]) * 1.2
        self._lay(np.asarray(sound)[:, None] * sides * volume, int(at * RATE))
        return self

    def _lay(self, sound, start):
        if self.loop:
            start %= self.size
        end = min(len(sound), self.size - start)
        self.tape[start:start + end] += sound[:end]
        if self.loop and end < len(sound):
            self._lay(sound[end:], 0)

    def room(self, share=.2, length=1.4):
        """Puts the music into a soft room."""
        n = int(length * RATE)
        echo = np.column_stack([noise(length, 200, 3800) * np.exp(-np.linspace(0, 6.5, n)) for _ in range(2)])
        echo[:int(.012 * RATE)] = 0
        wet = signal.oaconvolve(self.tape, echo, axes=0)
        self._lay(wet * share * abs(self.tape).max(0) / np.maximum(abs(wet).max(0), 1e-9), 0)
        return self

    def soften(self, above=3500):
        """Takes the edge off what is high, for music that is heard for long."""
        before = self.tape[-RATE:] * self.loop
        self.tape = signal.lfilter(*signal.butter(1, above, fs=RATE), np.vstack([before, self.tape]), axis=0)[len(before):]
        return self

    def sink(self, start, end):
        """Lets everything die away between two moments."""
        self.tape *= np.interp(np.arange(self.size), [start * RATE, end * RATE], [1, 0])[:, None]
        return self

    def save(self, name, quality=4, loud=MUSIC, steady=True):
        tape = level(self.tape - self.tape.mean(0), loud, steady)
        if not self.loop:
            tape[-int(.03 * RATE):] *= np.linspace(1, 0, int(.03 * RATE))[:, None]
        write(name, tape, quality)


def write(name, tape, quality=4):
    dice.bit_generator.state = FIRST_ROLL  # for the next sound, so that none depends on those before it
    path = os.path.join(ASSETS, name + ".ogg")
    os.makedirs(os.path.dirname(path), exist_ok=True)
    channels = 1 if tape.ndim == 1 else 2
    subprocess.run(["ffmpeg", "-loglevel", "error", "-y", "-f", "s16le", "-ar", str(RATE), "-ac", str(channels), "-i", "-",
                    "-map_metadata", "-1", "-fflags", "+bitexact", "-flags:a", "+bitexact", "-c:a", "libvorbis",
                    "-q:a", str(quality), path], input=(tape * 32767).astype("<i2").tobytes(), check=True)
    print(f"{name:24} {len(tape) / RATE:6.2f} s {os.path.getsize(path) // 1024:5} KB {loudness(tape).max():6.1f} LUFS at most, "
          f"peak {20 * np.log10(abs(tape).max()):5.1f} dB")


def effect(name, *parts, room=.12, loud=CUE, steady=False):
    """Writes a sound from (samples, start, volume) parts."""
    length = max(len(s) / RATE + at for s, at, _ in parts) + (.35 if room else 0)
    mix = Mix(length)
    for sound, at, volume in parts:
        mix.add(sound, at, volume)
    if room:
        mix.room(room, .5)
    mono = mix.tape.mean(1)
    write("Sound/" + name, fade(level(mono - mono.mean(), loud, steady), .001, .03), 4)
