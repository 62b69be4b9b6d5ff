"""The tunes: the main theme with its way in, a quiet one for the night and a quick one for feasts."""
from kit.sound import *

CHORDS = {"C": "C4 E4 G4", "Am": "A3 C4 E4", "F": "A3 C4 F4", "G": "B3 D4 G4", "Em": "B3 E4 G4", "Dm": "A3 D4 F4",
          "G7": "B3 F4 G4", "Bb": "Bb3 D4 F4", "Gm": "Bb3 D4 G4", "D": "A3 D4 F#4", "E7": "B3 D4 G#4", "Bm": "B3 D4 F#4"}
ROOTS = {"C": "C3", "Am": "A2", "F": "F2", "G": "G2", "Em": "E3", "Dm": "D3", "G7": "G2", "Bb": "Bb2", "Gm": "G2", "D": "D3",
         "E7": "E3", "Bm": "B2"}


def melody(text):
    """Notes as "E5:2 G5 C6:2 -": a name and how many beats it lasts; a dash rests. Bars are kept apart by | for the eye."""
    at = 0
    for word in text.replace("|", " ").split():
        note, _, length = word.partition(":")
        length = float(length or 1)
        if note != "-":
            yield at, note, length
        at += length


def higher(note, steps=12):
    return round(69 + 12 * np.log2(pitch(note) / 440)) + steps


def accompany(mix, chords, beat, start=0, strum=(0, 2, 3, 5), beats=6, bed=.16, shake=.05, volume=.17):
    """Ukulele, bass, a soft bed of strings and a shaker, one chord (or two, "F/G") to a bar."""
    for bar, name in enumerate(chords.split()):
        halves = name.split("/")
        for step in range(beats):
            chord = halves[min(len(halves) - 1, step * len(halves) // beats)]
            at = start + (bar * beats + step) * beat
            if step in strum:
                for k, note in enumerate(CHORDS[chord].split()):
                    mix.add(ukulele(note, .9), at + k * .014, volume * (1 if step == strum[0] else .7), -.3)
            if step in (0, beats // 2):
                mix.add(bass(ROOTS[chord], beat * beats / 2), at, .23 if step == 0 else .17)
            if shake:
                mix.add(shaker(), at, shake * (1 if step % (beats // 2) == 0 else .5), .45)
        for k, chord in enumerate(halves):
            length = beats * beat / len(halves)
            mix.add(strings(CHORDS[chord].split(), length * 1.25), start + bar * beats * beat + k * length, bed, .15)


def sing(mix, instrument, text, beat, start=0, volume=.4, pan=0.0, shift=0, ring=None):
    for at, note, length in melody(text):
        sound = instrument(higher(note, shift), ring or length * beat * .98)
        mix.add(sound, start + at * beat, volume, pan)


# Main theme: six eighths to a bar, as the swell rocks.
E = .285
A = "E5:2 G5 C6:2 B5 | A5:3 E5:3 | F5:2 A5 C6:2 A5 | G5:5 - | E5:2 G5 C6:2 D6 | B5:3 G5:3 | A5:2 G5 F5:2 D5 | C5:5 - |"
A_HOME = "E5:2 G5 C6:2 B5 | A5:3 E5:3 | F5:2 A5 C6:2 A5 | G5:5 - | E5:2 G5 C6:2 D6 | E6:3 B5:3 | A5 B5 C6 D6:2 B5 | C6:5 - |"
B = "C6:2 B5 A5:2 E5 | G5:3 B5:3 | A5:2 G5 F5:2 A5 | G5:4 E5 G5 | A5:2 F5 D5:2 F5 | A5:2 C6 E6:3 | D6:2 C6 A5:2 C6 | B5:3 D6:2 G5 |"
A_CHORDS, B_CHORDS = "C Am F G C Em F/G C", "Am Em F C Dm Am F G7"
BAR = 6 * E

theme = Mix(32 * BAR, loop=True)
accompany(theme, " ".join((A_CHORDS, A_CHORDS, B_CHORDS, A_CHORDS)), E)
sing(theme, marimba, A, E, 0, .42, .1, ring=.9)
sing(theme, marimba, A_HOME, E, 8 * BAR, .36, .1, ring=.9)
sing(theme, music_box, A_HOME, E, 8 * BAR, .13, -.2, 12, ring=1.6)
sing(theme, flute, B, E, 16 * BAR, .20, -.1)
sing(theme, music_box, "E6 C6 A5 E6 C6 A5 | B5 G5 E5 B5 G5 E5 | C6 A5 F5 C6 A5 F5 | C6 G5 E5 C6 G5 E5 | "
     "D6 A5 F5 D6 A5 F5 | E6 C6 A5 E6 C6 A5 | F6 C6 A5 F6 C6 A5 | F6 D6 B5 G5:3 |", E, 16 * BAR, .10, .4, ring=1.2)
sing(theme, marimba, A_HOME, E, 24 * BAR, .40, .1, ring=.9)
sing(theme, flute, "C5:6 | C5:6 | A4:6 | B4:6 | C5:6 | B4:6 | A4:3 B4:3 | C5:5 - |", E, 24 * BAR, .11, -.3)
theme.room(.22).save("Music/MainTheme")

# The way in: the whale calls, then the first bars find their feet. The theme comes in on the last half second, while
# this one rings out.
intro = Mix(4 * BAR + .5)
intro.add(whale_song(98, 165, 2.6), .1, .30, -.2).add(whale_song(130, 196, 2.0), 2.0, .18, .4)
sing(intro, music_box, "G5 E5 C5 G5 E5 C5 | A5 E5 C5 A5 E5 C5 | A5 F5 C5 A5 F5 C5 | G5 A5 B5 D6 B5 G5 |", E, 0, .22, .2, ring=1.5)
accompany(intro, "C Am F G7", E, strum=(0, 3), shake=0, bed=.2)
intro.room(.3).save("Music/MainThemeIntro", peak=-4.5)

# Night: slow, in F, with much air between the notes.
N = .46
night = Mix(16 * 4 * N, loop=True)
NIGHT = "F Dm Bb C F Am Bb C Dm Am Bb F Gm Dm Bb/C F"
for bar, name in enumerate(NIGHT.split()):
    for k, chord in enumerate(name.split("/")):
        length = 4 * N / len(name.split("/"))
        at = bar * 4 * N + k * length
        night.add(strings(CHORDS[chord].split(), length * 1.5), at, .30, -.1).add(bass(ROOTS[chord], length), at, .18)
        for step, note in enumerate((CHORDS[chord].split() * 2)[:int(length / N + .5)]):
            night.add(ukulele(note, 1.6, .7), at + step * N, .10, -.35)
sing(night, music_box, "C6:2 A5 F5 | A5:3 - | D6:2 C6 Bb5 | G5:3 - | A5:2 C6 F6 | E6:2 C6:2 | D6:2 Bb5 D6 | C6:3 - | "
     "F6:2 D6 A5 | C6:3 - | Bb5:2 D6 F6 | C6:3 - | Bb5:2 G5 D6 | A5:2 F5:2 | D6 C6 Bb5 G5 | F5:3 - |", N, 0, .30, .1, ring=2.4)
night.room(.42, 2.4).save("Music/Night", peak=-5)

# Feasts: a quick one to tap a foot to.
Q = .225
feast = Mix(16 * 8 * Q, loop=True)
accompany(feast, "G Em C D G Em C/D G C G Am D G Bm C/D G", Q, strum=(0, 2, 3, 5, 6), beats=8, bed=.08, shake=.08)
sing(feast, marimba, "G5 B5 D6 B5 G5 B5 D6:2 | E6 D6 B5 G5 E5:2 G5:2 | E5 G5 C6 G5 E6 D6 C6:2 | A5 - D6 - F#5 A5 D6:2 | "
     "G5 B5 D6 B5 G6:2 D6:2 | E6 D6 B5 G5 B5:2 E5:2 | C6 B5 A5 G5 F#5 A5 D6 F#5 | G5:2 B5 D6 G5:2 -:2 | "
     "E6:2 C6 E6 G6:2 E6:2 | D6:2 B5 D6 G6:2 D6:2 | C6 B5 A5 B5 C6 D6 E6 C6 | D6:2 A5:2 F#5:2 D5:2 | "
     "G5 B5 D6 B5 G5 B5 D6:2 | F#6 D6 B5 D6 F#6:2 D6:2 | E6 D6 C6 B5 A5 B5 C6 A5 | G5:2 D6:2 G6:2 -:2 |", Q, 0, .42, .1, ring=.8)
for bar in range(16):
    for step in (2, 6):
        feast.add(fade(noise(.09, 900, 5200) * decay(.09, .02)), (bar * 8 + step) * Q, .10, -.1)
feast.room(.16, 1.0).save("Music/Event")
