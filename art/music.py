"""The tunes: the main theme with its way in, and what it becomes out at sea."""
from kit.band import *

# The main theme goes by six eighths, as the swell rocks. It is heard for hours: so it stays in a low voice, changes its
# singer with each part, and falls silent now and then. All parts but one grow out of its first two bars.
BEAT = .29
ASK = "A4:2 C5 F5:2 E5 | D5:3 A4:3 | Bb4:2 D5 F5:2 D5 | C5:5 - | A4:2 C5 F5:2 G5 | E5:3 C5:3 | D5:2 C5 Bb4:2 G4 | F4:5 -"
HOME = "A4:2 C5 F5:2 E5 | D5:3 A4:3 | Bb4:2 D5 F5:2 D5 | C5:5 - | A4:2 C5 F5:2 G5 | A5:3 E5:3 | D5 E5 F5 G5:2 E5 | F5:5 -"
BELOW = "F4:3 A4:3 | F4:3 F4:3 | D4:3 Bb4:3 | G4:5 - | F4:3 A4:3 | C5:3 A4:3 | Bb4:3 Bb4:3 | A4:5 -"
AWAY = "F5:2 E5 D5:2 A4 | C5:3 E5:3 | D5:2 C5 Bb4:2 D5 | C5:4 A4 C5 | D5:2 Bb4 G4:2 Bb4 | D5:2 F5 A5:3 | G5:2 F5 D5:2 F5 | E5:3 G5:2 C5"
PLAY = "Bb4 C5 D5 G5:3 | E5:2 D5 C5:3 | A4 Bb4 C5 F5:3 | D5:2 C5 Bb4:3 | G4 A4 Bb4 D5:2 G5 | E5:2 C#5 A4:3 | D5:2 E5 F5:2 A5 | G5:3 E5:3"
DEEP = ("D4:4 F4:2 | Bb4:4 A4:2 | G4:6 | F4:5 - | Eb4:4 G4:2 | C5:4 Bb4:2 | A4:4 G4:2 | F4:5 - | "
        "D4:4 F4:2 | Bb4:4 C5:2 | D5:6 | C5:3 A4:3 | Bb4:4 G4:2 | Eb4:4 G4:2 | F4:3 E4:3 | C4:5 -")
ASK_CHORDS, HOME_CHORDS = "F Dm7 Bb C F Am Bb/C7 F", "F Dm7 Bb C F Am7 Bb/C7 F"
AWAY_CHORDS, PLAY_CHORDS = "Dm Am Bb F Gm Dm Bb C7", "Gm C7 FM7 Bb Gm A7 Dm C7"
DEEP_CHORDS = "Bb Gm Eb F Cm Eb F7 Bb Bb Gm Bb F Gm Eb Csus/C C7"
LAST_CHORDS = "F Bb F C7"

slow = {7: 1.03, 15: 1.05, 23: 1.04, 31: 1.05, 43: 1.04, 47: 1.08, 63: 1.1, 71: 1.05, 79: 1.04, 87: 1.06, 95: 1.08}
theme = Band(96, 6, BEAT, slow | {bar: 1.05 for bar in range(48, 63)})

theme.accompany(0, ASK_CHORDS, "strum", .18, bed=.1)
theme.sing(0, ASK, marimba, .28, .1, ring=.9)

theme.accompany(8, HOME_CHORDS, "strum", .19, shake=.025)
theme.sing(8, HOME, marimba, .28, .1, ring=.9)
theme.sing(8, "- | - | - | -:2 G5 C6:2 G5 | - | - | - | -:2 C6 A5:2 F5", music_box, .1, -.4, ring=1.6)

theme.accompany(16, AWAY_CHORDS, "pick", .19)
theme.sing(16, AWAY, flute, .17, -.1)

theme.accompany(24, HOME_CHORDS, "strum", .2, shake=.035, bed=.16)
theme.sing(24, HOME, marimba, .24, .1, ring=.9)
theme.sing(24, HOME, flute, .07, -.2)
theme.sing(24, BELOW, clarinet, .12, .3)

theme.accompany(32, LAST_CHORDS, "pick", .2, bed=.12)  # a breath
theme.sing(34, "- | -:3 G4 A4 Bb4", ukulele, .34, 0, ring=1.4)

theme.accompany(36, PLAY_CHORDS, "strum", .16, shake=.03, bed=.1)
theme.sing(36, PLAY, ukulele, .5, .1, ring=1.5)
theme.sing(36, "- | -:3 G4:3 | - | -:3 F4:3 | - | -:3 E4:3 | A4:6 | Bb4:6", clarinet, .14, .3)

theme.accompany(44, "F Dm Eb F7", "roll", .18, low=.18, bed=.18)
theme.sing(44, "A4:2 C5 F5:2 E5 | D5:6 | - | -", music_box, .2, -.3, ring=2)

theme.accompany(48, DEEP_CHORDS, "roll", .16, low=.18, bed=.2)  # out at sea
theme.sing(48, DEEP, clarinet, .19, .15)
theme.sing(56, "- | - | -:3 F5:3 | -:3 C5:3 | - | -:3 Bb5:3 | - | -:3 G5 E5 C5", music_box, .1, -.4, ring=2)
theme.mix.add(whale_song(116.5, 174.6, 3.2), theme.time(55), .1, -.5)

theme.accompany(64, ASK_CHORDS, "", low=.18, bed=.05)  # only two are left
theme.sing(64, ASK, ukulele, .56, 0, ring=1.6)
theme.sing(64, BELOW, ukulele, .28, -.3, ring=1.4)

theme.accompany(72, AWAY_CHORDS, "pick", .19, shake=.02)
theme.sing(72, AWAY, clarinet, .18, .2)
theme.sing(72, "-:3 A5:3 | - | -:3 F5:3 | - | -:3 D5:3 | - | -:3 F5:3 | -", music_box, .1, -.4, ring=1.8)

theme.accompany(80, HOME_CHORDS, "strum", .2, shake=.035, bed=.16)
theme.sing(80, HOME, flute, .14, -.1)
theme.sing(80, HOME, marimba, .15, .15, ring=.9)
theme.sing(80, BELOW, clarinet, .11, .3)

theme.accompany(88, LAST_CHORDS, "pick", .2, low=.2)
theme.sing(88, "- | -:3 D5:3 | C5:6 | -", flute, .11, -.1)
theme.accompany(92, LAST_CHORDS, "roll", .18, low=.18, bed=.15)
theme.sing(92, "A4:2 C5 F5:2 E5 | D5:6 | - | -", music_box, .19, -.3, ring=2)
theme.mix.room(.24, 1.7).soften().save("Music/MainTheme", 3)

# The way in, heard at the title: the whale calls, and a music box finds the first bars. The theme comes in on the last
# half second, when this one has rung out on the chord that the theme, too, ends with.
intro = Band(5, 6, BEAT, {3: 1.04, 4: 1.1}, loop=False, rest=.5)
intro.accompany(0, "F F Dm7 Bb C7", "roll", .18, low=.18, bed=.15)
intro.sing(0, "- | A4:2 C5 F5:2 E5 | D5:3 A4:3 | Bb4:2 D5 F5:2 D5 | C5:6", music_box, .26, .1, ring=2)
intro.mix.add(whale_song(87.3, 174.6, 2.8), .05, .2, -.2).add(whale_song(130.8, 196, 2.0), 5.2, .08, .4)
intro.mix.room(.3, 1.7).soften().sink(intro.time(4, 3), intro.time(5)).save("Music/MainThemeIntro")

# Out at sea: the deep part of the theme, slowly, over long swells.
SWELL = .36
sea = Band(32, 6, SWELL, {15: 1.05, 31: 1.08}, True)
sea.accompany(0, DEEP_CHORDS, "roll", .15, low=.16, bed=.22)
sea.sing(0, DEEP, clarinet, .17, .15)
sea.sing(8, "- | - | -:3 F5:3 | -:3 C5:3 | - | -:3 Bb5:3 | - | -:3 G5 E5 C5", music_box, .1, -.4, ring=2)
sea.accompany(16, DEEP_CHORDS, "pick", .15, low=.14, bed=.2)
sea.sing(16, "F5:6 | D5:3 F5:3 | G5:4 F5:2 | C5:5 - | Eb5:4 D5:2 | Bb4:4 C5:2 | A4:4 C5:2 | Bb4:5 -", flute, .14, -.1)
sea.sing(24, DEEP.split(" | ", 8)[8], ukulele, .4, .1, ring=1.8)
sea.mix.add(whale_song(116.5, 174.6, 3.2), sea.time(7), .1, -.5)
sea.mix.add(whale_song(98, 146.8, 3.6), sea.time(23), .08, .5)
sea.mix.room(.26, 1.8).soften(5000).save("Sound/Facilities/SD_Altar_01")
