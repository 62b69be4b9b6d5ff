"""A short tune for everybody who works on the island, heard while one looks at them.

The main theme goes on softly below, so all stay close to its key. Some come back to their start, as the table
Facilities_Worker says in LoopingBGM; the others end.
"""
import csv
from pathlib import Path

from kit.band import *

PLOP = fade(tone((420, 1000), .12) * decay(.12, .04))
DRIP = fade(tone((900, 1700), .07) * decay(.07, .025))
CLINK = fade(sum(tone(f, .3) * decay(.3, h) for f, h in ((2300, .05), (3710, .03), (5230, .02))) / 2, .001)
PAGE = fade(noise(.22, 1800, 7000) * np.sin(np.linspace(0, np.pi, int(.22 * RATE))) ** 2)
TILL = np.concatenate([music_box("B6", .09), music_box("E7", 1.0)])
HOOT = fade(np.concatenate([tone((350, 330), .16), np.zeros(int(.08 * RATE)), tone((370, 320), .5)]) * .7, .05, .2)
CHIRP = np.concatenate([fade(tone((2600 + 300 * k, 3500), .07) * decay(.07, .05), .01, .02) for k in (0, 1, 0)])
BELL = fade(sum(tone(pitch("D6") * f, 3) * decay(3, h) * v for f, h, v in ((1, .7, 1), (2.41, .4, .4), (3.9, .2, .2))) / 2, .002, .3)

with open(Path(__file__).parent / "../assets/tables/Facilities_Worker.csv", encoding="utf-8-sig") as table:
    LOOPS = {row["Title_Eng"]: row["LoopingBGM"] == "1" for row in csv.DictReader(table)}


def tune(name, beats, beat, chords, *voices, things=(), **how):
    """Eight bars or so: voices are (notes, instrument, volume, octaves up, how long it rings), things (sound, volume, (bar, beat) …)."""
    bars = len(chords.split())
    loops = LOOPS[name]
    band = Band(bars, beats, beat, None if loops else {bars - 1: 1.12}, loops, 0 if loops else 1.6)
    band.accompany(0, chords, **how)
    for notes, instrument, volume, *more in voices:
        octaves, rings = more + [0, None][len(more):]
        band.sing(0, notes, instrument, volume, .1, 12 * octaves, rings)
    for sound, volume, *places in things:
        for bar, at in places:
            band.play(sound, bar, at, volume, -.35)
    mix = band.mix.room(.24, 1.5).soften(4500)
    if not loops:
        mix.sink(band.time(bars) + .4, band.time(bars) + 1.6)
    mix.save("Music/Workers/" + name, 2)


tune("Otto", 4, .44, "F Bb F C7 F Bb Gm/C7 F",
     ("C5:2 A4 F4 | D5:3 - | C5:2 A4 C5 | G4:3 - | C5:2 A4 F4 | D5:2 F5:2 | E5 D5 C5 Bb4 | A4 F4:2 -", clarinet, .24),
     things=((PLOP, .22, (1, 3.5), (3, 3), (7, 3)),), pluck="pick", volume=.2)
tune("Hilda", 3, .46, "F Dm Bb C F Gm C7 F",
     ("A5:2 F5 | A5:2 F5 | G5 F5 D5 | E5:3 | A5:2 C6 | Bb5 A5 G5 | E5:2 G5 | F5:3", music_box, .26, 0, 2.2),
     ("- - C5 | - - A4 | - - Bb4 | - - G4 | - - C5 | - - D5 | - - Bb4 | - - A4", clarinet, .1), pluck="pick", volume=.14, bed=.22)
tune("Bruno", 6, .19, "Dm Gm A7 Dm Dm Gm A7 Dm Dm Gm A7 Dm Dm Gm A7 Dm",
     ("D5 E5 F5 A5:2 F5 | G5 F5 E5 D5:3 | C#5 D5 E5 G5:2 E5 | F5:3 D5:3 | A5 G5 F5 D5:2 F5 | Bb5 A5 G5 D5:3 | E5 F5 G5 E5:2 C#5 | D5:5 - | "
      "A5:2 A5 A5:2 F5 | Bb5:2 A5 G5:3 | G5:2 G5 G5:2 E5 | A5:2 G5 F5:3 | A5 G5 F5 D5:2 F5 | Bb5 A5 G5 D5:3 | E5 F5 G5 E5:2 C#5 | D5:5 -", clarinet, .22),
     pluck="strum", volume=.2, shake=.05, bed=.06)
tune("Mimi", 6, .31, "Bb F Gm F Bb F C7 F",
     ("D5:3 F5:3 | C5:5 - | Bb4:2 C5 D5:3 | C5:5 - | D5:3 F5:3 | A5:3 F5:3 | G5:2 E5 C5:3 | F5:5 -", flute, .16),
     ("-:3 D6:3 | -:3 A5:3 | -:3 Bb5:3 | -:3 A5:3 | -:3 D6:3 | -:3 C6:3 | -:3 E5:3 | -:3 A5:3", music_box, .1, 0, 2), pluck="roll", volume=.15, bed=.2)
tune("Sully", 4, .3, "F D7 Gm C7 F D7 Gm/C7 F",
     ("C5 F5 - F5 | F#5 A5 - A5 | G5 Bb5 A5 G5 | E5:2 C5:2 | C5 F5 - F5 | F#5 A5 - D6 | Bb5 G5 E5 G5 | F5:2 - F5", marimba, .34, 0, .9),
     ("- | - | - | -:2 E5 G5 | - | - | - | - - - F5", flute, .12), things=((TILL, .16, (3, 2), (7, 2)),), pluck="strum", volume=.2, shake=.04)
tune("Aria", 4, .62, "Dm C Bb C Dm Am Bb/C Dm",
     ("A4:3 D5 | E5:3 G5 | F5:2 D5:2 | E5:4 | A5:3 G5 | E5:2 C5:2 | D5:2 F5 E5 | D5:4", flute, .17), things=((BELL, .16, (0, 0), (3, 2), (7, 1)),), pluck="", low=.1, bed=.28)
tune("Finn", 6, .2, "F Gm Am Bb F Gm C7 F",
     ("F4 A4 C5 F5:2 C5 | G4 Bb4 D5 G5:2 D5 | A4 C5 E5 A5:2 E5 | Bb4 D5 F5 Bb5:3 | A5 F5 C5 A4:2 C5 | Bb5 G5 D5 Bb4:2 D5 | C5 E5 G5 Bb5:2 G5 | A5:3 F5:3", marimba, .32, 0, .8),
     things=((DRIP, .1, *((bar, beat) for bar in range(8) for beat in (2.5, 4, 4.5))),), pluck="", low=.2, bed=.14)
tune("Wanda", 4, .36, "Dm Dm Gm A7 Dm Bb A7 Dm",
     ("D5 - F5 A5 | G#5:2 A5:2 | Bb5 A5 G5 F5 | E5:2 C#5:2 | D5 - F5 A5 | Bb5:2 D6:2 | C#6 A5 G5 E5 | D5:2 - D5", clarinet, .2),
     ("- - - - | - - D6 A6 | - | - - E6 A6 | - - - - | - - F6 Bb6 | - | - - A6 D7", music_box, .12, 0, 1.6), pluck="pick", volume=.17, bed=.14)
tune("Sunny", 4, .36, "F Dm Gm C F Bb C7 F",
     ("C5 F5 A5:2 | G5 A5 F5:2 | D5 G5 Bb5:2 | A5 G5 E5:2 | F5 A5 C6:2 | D6 C6 A5:2 | Bb5 A5 G5 E5 | F5:3 -", flute, .16), pluck="strum", volume=.22, shake=.03)
tune("Coco", 8, .19, "FM7 D7 Gm7 C7 Am7 D7 Gm7/C7 FM7",
     ("A5:3 G5:3 E5:2 | F#5:3 A5:3 -:2 | Bb5:3 A5:3 F5:2 | E5:3 G5:3 -:2 | C6:3 A5:3 G5:2 | F#5:3 A5:3 C6:2 | Bb5:2 G5:2 E5:2 D5:2 | C5:6 -:2", clarinet, .2, -1),
     pluck="strum", volume=.16, shake=.05, bed=.12)
tune("Flora", 3, .34, "F Am Gm F Gm Dm C7 F F Am Bb F Gm Dm C7 F",
     ("C5 F5 A5 | C6:2 A5 | Bb5 A5 G5 | A5:3 | D5 G5 Bb5 | A5:2 F5 | G5 E5 C5 | F5:3 | C5 F5 A5 | C6:2 E6 | D6 C6 Bb5 | C6:3 | Bb5 A5 G5 | A5 F5 D5 | E5 G5 E5 | F5:3", flute, .15),
     pluck="pick", volume=.2, bed=.1)
tune("Rocky", 4, .38, "F F Bb C F Bb C7 F",
     ("F4 F4 A4:2 | C5 C5 A4:2 | Bb4 Bb4 D5:2 | C5:3 - | F4 F4 A4:2 | D5 D5 F5:2 | E5 D5 C5 G4 | F4:3 -", clarinet, .26),
     ("F3 F3 A3:2 | C4 C4 A3:2 | Bb3 Bb3 D4:2 | C4:3 - | F3 F3 A3:2 | D4 D4 F4:2 | E4 D4 C4 G3 | F3:3 -", marimba, .2, 0, .6),
     things=((CLINK, .1, *((bar, beat) for bar in range(8) for beat in (1, 3))),), pluck="strum", volume=.16)
tune("Steamy", 6, .29, "F Bb F C7 F Bb C7 F",
     ("C5:2 A4 C5:3 | D5:2 Bb4 D5:3 | C5:2 A4 F4:3 | G4:5 - | C5:2 A4 C5:3 | D5:2 F5 D5:3 | C5:2 Bb4 G4:2 E4 | F4:5 -", clarinet, .22),
     things=((DRIP, .12, (1, 5), (3, 4), (3, 5), (5, 5), (7, 4)),), pluck="pick", volume=.17, bed=.2)
tune("Melody", 3, .31, "F F C7 F F Bb C7 F F F C7 F Dm Gm C7 F",
     ("C5 A5 A5 | A5:2 G5 | Bb4 G5 G5 | G5:2 F5 | A4 F5 F5 | D5 Bb5 A5 | G5 E5 C6 | A5:3 | C5 A5 A5 | A5:2 C6 | Bb4 G5 G5 | G5:2 A5 | F5 D5 A5 | Bb5 G5 D6 | C6 E5 G5 | F5:3", flute, .15),
     ("- F4 F4 | - F4 F4 | - E4 E4 | - F4 F4 | - F4 F4 | - F4 F4 | - E4 E4 | - F4 F4 | - F4 F4 | - F4 F4 | - E4 E4 | - F4 F4 | - F4 F4 | - G4 G4 | - E4 E4 | - F4 -", clarinet, .1), pluck="", low=.26, bed=.34)
tune("Paige", 4, .38, "F Gm C F Bb Am Gm/C7 F",
     ("F5 E5 F5 A5 | G5:2 - D5 | E5 D5 E5 G5 | F5:2 - C5 | D5 C5 D5 F5 | E5 D5 C5 A4 | Bb4 D5 C5 E5 | F5:2 -:2", ukulele, .5, 0, 1.4),
     things=((PAGE, .13, (3, 2), (7, 2)),), pluck="", low=.18, bed=.18)
tune("Robin", 4, .29, "F Bb F C F Bb C7 F",
     ("C6 A5 C6 A5 | D6:2 Bb5:2 | C6 A5 F5 A5 | G5:3 - | C6 A5 C6 F6 | D6:2 Bb5:2 | A5 C6 Bb5 G5 | F5:3 -", flute, .14),
     things=((CHIRP, .05, (1, 2), (3, 2), (3, 3), (5, 2), (7, 2)),), pluck="strum", volume=.2, shake=.03, bed=.1)
tune("Olivia", 4, .52, "Dm Gm A7 Dm Bb Gm A7 Dm",
     ("D5:2 A4 D5 | Bb4:3 - | C#5:2 A4 C#5 | D5:3 - | F5:2 D5 F5 | G5:2 Bb4:2 | A4 C#5 E5 G5 | F5 D5:2 -", music_box, .24, 0, 2.4),
     things=((HOOT, .14, (1, 2), (3, 2), (7, 2)),), pluck="roll", volume=.13, bed=.24)
tune("Polly", 4, .3, "F F Gm Gm C7 C7 F F",
     ("C5 F5 A5:2 | - | D5 G5 Bb5:2 | - | Bb5 G5 E5 C5 | - | A5 C6 A5 F5 | -", marimba, .36, 0, .8),
     ("- | C5 F5 A5:2 | - | D5 G5 Bb5:2 | - | Bb5 G5 E5 C5 | - | A5 F5:2 -", flute, .09, 1), pluck="strum", volume=.2, shake=.06, bed=.08)
tune("Swanhild", 3, .6, "F Dm Am F Gm C7 C7 F",
     ("C5:3 | F5:2 G5 | A5:3 | C6:2 A5 | Bb5:3 | G5:2 A5 | F5 E5 G5 | F5:3", flute, .16),
     ("A4:3 | A4:3 | C5:3 | A4:3 | D5:3 | E5:3 | Bb4:3 | A4:3", clarinet, .1), pluck="roll", volume=.14, bed=.24)
