"""Little instruments made of plain arithmetic, and the file writer. Every sound is an array of samples from -1 to 1."""
import os
import subprocess

import numpy as np

RATE = 44100
ASSETS = os.path.join(os.path.dirname(__file__), "..", "..", "assets")
dice = np.random.default_rng(3)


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


def whale_song(low=110, high=190, length=2.2):
    """A long, round call that rises and sinks."""
    t = seconds(length) / length
    f = low + (high - low) * np.sin(np.pi * t ** .8) ** 2 * (1 + .02 * np.sin(2 * np.pi * 6 * t * length))
    return fade(tone(f, length) + .45 * tone(f * 2, length) + .16 * tone(f * 3, length), .25, .5) * .6


class Mix:
    """A stereo tape. With `loop` what rings beyond the end comes back at the start, so that it can be repeated."""

    def __init__(self, length, loop=False):
        self.size, self.loop = int(length * RATE), loop
        self.tape = np.zeros((self.size, 2))

    def add(self, sound, at=0.0, volume=1.0, pan=0.0):
        start = int(at * RATE)
        where = np.arange(start, start + len(sound))
        sides = np.array([np.cos((pan + 1) * np.pi / 4), np.sin((pan + 1) * np.pi / 4)]) * 1.2
        sound = np.asarray(sound)[:, None] * sides * volume
        if self.loop:
            np.add.at(self.tape, where % self.size, sound)
        else:
            keep = where < self.size
            self.tape[where[keep]] += sound[keep]
        return self

    def room(self, share=.2, length=1.4):
        """Puts the music into a soft room."""
        n = int(length * RATE)
        for side in (0, 1):
            echo = noise(length, 200, 3800) * np.exp(-np.linspace(0, 6.5, n))
            echo[:int(.012 * RATE)] = 0
            size = self.size if self.loop else self.size + n
            wet = np.fft.irfft(np.fft.rfft(self.tape[:, side], size) * np.fft.rfft(echo, size), size)[:self.size]
            self.tape[:, side] += wet * share * abs(self.tape[:, side]).max() / max(abs(wet).max(), 1e-9)
        return self

    def save(self, name, quality=4, peak=-3.0):
        tape = self.tape - self.tape.mean(0)
        tape *= 10 ** (peak / 20) / abs(tape).max()
        if not self.loop:
            tape[-int(.03 * RATE):] *= np.linspace(1, 0, int(.03 * RATE))[:, None]
        write(name, tape, quality)


def write(name, tape, quality=4):
    path = os.path.join(ASSETS, name + ".ogg")
    os.makedirs(os.path.dirname(path), exist_ok=True)
    channels = 1 if tape.ndim == 1 else 2
    subprocess.run(["ffmpeg", "-loglevel", "error", "-y", "-f", "s16le", "-ar", str(RATE), "-ac", str(channels), "-i", "-",
                    "-map_metadata", "-1", "-fflags", "+bitexact", "-flags:a", "+bitexact", "-c:a", "libvorbis",
                    "-q:a", str(quality), path], input=(tape * 32767).astype("<i2").tobytes(), check=True)
    print(f"{name:28} {len(tape) / RATE:6.2f} s  {os.path.getsize(path) // 1024:5} KB")


def effect(name, *parts, room=.12, peak=-3.0):
    """Writes a short sound from (samples, start, volume) parts."""
    length = max(len(s) / RATE + at for s, at, _ in parts) + (.35 if room else 0)
    mix = Mix(length)
    for sound, at, volume in parts:
        mix.add(sound, at, volume)
    if room:
        mix.room(room, .5)
    mono = mix.tape.mean(1)
    mono -= mono.mean()
    mono *= 10 ** (peak / 20) / abs(mono).max()
    write("Sound/" + name, fade(mono, .001, .03), 4)
