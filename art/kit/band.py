"""Tunes written as notes for a little band."""
from .sound import *

KINDS = {"": (0, 4, 7), "m": (0, 3, 7), "7": (0, 4, 10), "m7": (0, 3, 10), "M7": (0, 4, 11), "sus": (0, 5, 7)}


def number(note):
    return round(69 + 12 * np.log2(pitch(note) / 440))


def chord(name):
    """The notes of "F", "Gm7" or "C/": the bass, and three in the middle, so that hands move little between chords."""
    root = name[:2] if name[1:2] in ("b", "#") else name[:1]
    low = number(root + "2")
    return low if low > 39 else low + 12, sorted((low + step - 57) % 12 + 57 for step in KINDS[name[len(root):]])


class Band:
    """Plays notes by bar and beat, with hands that are never quite on time, and more slowly where `slow` says so (bar: how
    many times as long). With `loop` the end leads into the start."""

    def __init__(self, bars, beats, beat, slow=None, loop=True, rest=0.0):
        self.beats = beats
        lengths = [beat * (slow or {}).get(k // beats, 1) for k in range(bars * beats)]
        self.times = np.concatenate([[0], np.cumsum(lengths)])
        self.mix = Mix(self.times[-1] + rest, loop)

    def time(self, bar, beat=0.0):
        at = bar * self.beats + beat
        return float(np.interp(at, np.arange(len(self.times)), self.times))

    def play(self, sound, bar, beat, volume, pan=0.0):
        self.mix.add(sound, self.time(bar, beat) + dice.uniform(0, .014), volume * dice.uniform(.9, 1.08), pan)

    def sing(self, bar, text, instrument, volume=.4, pan=0.0, shift=0, ring=None):
        """A melody: "E5:2 G5 C6:2 -" are notes and how many beats they last, a dash rests, and | ends a bar. Phrases of four
        bars swell and sink."""
        for k, notes in enumerate(text.split("|")):
            at = 0
            for word in notes.split():
                note, _, beats = word.partition(":")
                beats = float(beats or 1)
                if note != "-":
                    length = self.time(bar + k, at + beats) - self.time(bar + k, at)
                    swell = .86 + .16 * np.sin(np.pi * ((k % 4) + at / self.beats) / 4) + (.08 if at == 0 else 0)
                    self.play(instrument(number(note) + shift, ring or length * 1.04), bar + k, at, volume * swell, pan)
                at += beats

    def accompany(self, bar, chords, pluck="strum", volume=.15, low=.2, bed=.14, shake=0.0):
        """Ukulele, bass, a soft bed of strings and a shaker; one chord to a bar, or two ("Gm/C")."""
        half = self.beats // 2
        for k, name in enumerate(chords.split(), bar):
            names = name.split("/")
            for part, (root, notes) in enumerate(chord(n) for n in names):
                start, beats = part * self.beats // len(names), self.beats // len(names)
                length = self.time(k, start + beats) - self.time(k, start)
                if bed:
                    self.mix.add(strings(notes, length * 1.3), self.time(k, start), bed, .15)
                for step in range(start, start + beats):
                    strong = step % half == 0
                    if low and strong:
                        fifth = step and len(names) == 1 and dice.uniform() < .6
                        self.play(bass(root + (7 if fifth and root < 46 else -5 if fifth else 0), length), k, step, low * (.7 if step else 1))
                    if pluck == "strum" and (strong or step % half == half - 1):
                        for string, note in enumerate(notes if strong else notes[::-1][:2]):
                            self.play(ukulele(note, 1.0), k, step + .05 * string, volume * (1 if strong else .55), -.3)
                    elif pluck == "pick":
                        note = (notes + [notes[0] + 12, notes[2], notes[1]])[step % 6]
                        self.play(ukulele(note, 1.4, .7), k, step, volume * (1 if strong else .75), -.3)
                    elif pluck == "roll" and step == start:
                        for string, note in enumerate(notes + [notes[0] + 12]):
                            self.play(ukulele(note, 2.2, .8), k, step + .3 * string, volume, -.3)
                    if shake:
                        self.play(shaker(), k, step, shake * (1 if strong else .45), .45)
