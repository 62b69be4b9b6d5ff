"""The short sounds of fingers, coins, water and whale."""
from kit.sound import *


def run(instrument, notes, gap, volume=1.0, fall=0.0):
    """Notes one after the other."""
    return [(instrument(n), k * gap, volume * (1 - fall * k)) for k, n in enumerate(notes)]


def drop(start, end, length=.12):
    """A drop of water: a tone that slides up and is gone."""
    return fade(tone((start, end), length) * decay(length, length / 3.5))


def say(*syllables, soft=.4):
    """What folk say: syllables of (lowest, highest, length, start), each a voice that slides."""
    return [(fade(tone((f, g), length) + soft * tone((2 * f, 2 * g), length), .02, .05), at, .7) for f, g, length, at in syllables]


def sung(note, length, at):
    """A held note, with all the feeling that is there."""
    t = np.arange(int(length * RATE)) / RATE
    f = pitch(note) * (1 + .018 * np.sin(2 * np.pi * 5.5 * t) * np.minimum(1, t * 4))
    return fade(tone(f, length) + .45 * tone(2 * f, length) + .15 * tone(3 * f, length), .05, .09), at, .7


def thud(at, volume=.5):
    return drop(190, 80, .1), at, volume


effect("Tap", (marimba("E5", .22), 0, 1), (drop(900, 1500, .04), 0, .25), room=.05, loud=HAND)
effect("Confirm", *run(marimba, ("G5", "C6"), .075), loud=HAND + 1)
effect("Cancel", *run(marimba, ("E5", "B4"), .085), loud=HAND)
effect("Popup", (drop(300, 700, .16), 0, .5), (marimba("C5"), .05, .8), (marimba("G5"), .11, .7), loud=HAND)
effect("Close", (drop(650, 300, .14), 0, .5), (marimba("G4", .5), .04, .7), loud=HAND - 1)
effect("Page", (fade(noise(.16, 1800, 7000) * np.sin(np.linspace(0, np.pi, int(.16 * RATE))) ** 2), 0, .7), room=.05, loud=HAND - 4)
# A card is turned: it swishes, and lies down on the cloth.
effect("FX/SD_BG_etc_05", (fade(noise(.15, 1500, 6500) * np.sin(np.linspace(0, np.pi, int(.15 * RATE))) ** 2), 0, .6), thud(.15, .35),
       *[(marimba(n, .5), at, .8) for n, at in (("G5", .14), ("D6", .22))], room=.1, loud=HAND + 1)
effect("Coin", (music_box("B6", .5), 0, .8), (music_box("E7", .9), .07, 1), loud=CUE - 1)
# A child has landed on its bottom; and one that is not content with something.
effect("Plop", (drop(260, 900, .11), 0, 1), thud(.03, .6), *run(music_box, ("C6", "E6", "G6", "C7"), .07, .5), loud=WORLD)
# The blowhole: a squeak and a puff when it is tickled, a heart that lands in its gauge, and the fountain.
effect("FX/Tutorial/SD_Blowholea_03_07", (fade(tone((620, 1180), .07) + .35 * tone((1240, 2360), .07), .01, .02), 0, .8),
       (fade(tone((1080, 760), .09) + .3 * tone((2160, 1520), .09), .01, .05), .075, .6),
       (fade(noise(.16, 900, 5200) * decay(.16, .035), .01, .08), .06, .45), (drop(500, 1300, .06), .12, .35), room=.08, loud=HAND + 1)
effect("FX/Tutorial/SD_Ui_HeartA_01", *run(music_box, ("G6", "C7"), .05, .8), loud=HAND)
effect("FX/Tutorial/SD_Ui_Watershow_01", (whale_song(150, 330, .8), 0, .5),
       (fade(noise(6, 400, 5600) * np.interp(np.linspace(0, 6, 6 * RATE), (0, .5, .8, 4.5, 6), (0, .1, 1, .6, 0)), .05, 1.2), .3, .8),
       *[(drop(600 + 80 * (k * 5 % 9), 1400 + 40 * k, .07), 2.4 + .14 * k, .22) for k in range(26)],
       *[(music_box(n), 1.2 + .12 * k, .5) for k, n in enumerate(("C6", "E6", "G6", "C7", "E7", "G7"))], room=.3, loud=WORLD + 2)
effect("Unlock", (fade(noise(.05, 1500, 5000) * decay(.05, .01)), 0, .5), (marimba("G4", .4), .02, .6),
       *run(music_box, ("D6", "G6", "B6", "D7"), .08, .8), (strings(("G4", "B4", "D5"), 1.2), .15, .25), room=.25)
effect("Reward", *run(ukulele, ("F4", "A4", "C5", "F5"), .035), *[(music_box(n), .2 + .09 * k, .6) for k, n in
                                                                   enumerate(("A6", "C7", "F7"))], room=.2)
effect("FX/Tutorial/SD_Npc_Normal", *say((480, 640, .15, 0), (600, 500, .15, .17)), loud=WORLD)
effect("Shutter", *[(fade(noise(.035, 1500, 7000) * decay(.035, .007), .001, .01), at, .8) for at in (0, .07)], room=.05, loud=HAND)

# The gulls of the island, each a little elsewhere. The game has them call now and then.
for name, pan, cries in (("Gull1", -.6, ((0, 620, 1020, .42), (.52, 640, 1060, .34), (.95, 600, 980, .5))),
                         ("Gull2", .6, ((0, 560, 900, .75),)),
                         ("Gull3", .1, ((0, 700, 960, .17), (.24, 700, 980, .17), (.47, 690, 970, .17), (.72, 660, 1010, .55)))):
    far = Mix(cries[-1][0] + cries[-1][3] + 1.4)
    far.add(gull(*cries), .02, 1, pan).room(.7, 1.3).soften(1600).save("Sound/" + name, 3, WORLD, steady=False)

# A sea that can run on for ever: swells of different lengths that rise and fall within the loop, over an even murmur.
sea = Mix(42, loop=True)
for pan in (-.7, .7):
    sea.add(noise(42, 90, 420), 0, .22, pan)
for at, length, volume, pan in ((1, 8, .8, -.5), (6.5, 9, 1, .4), (14, 7, .65, -.1), (19, 10, .95, .5), (26, 8, .75, -.4),
                                (32, 9.5, 1, .1)):
    t = np.linspace(0, 1, int(length * RATE))
    sea.add(noise(length, 130, 900) * np.sin(np.pi * t ** .8) ** 2.2, at, volume, pan)
    sea.add(noise(length, 900, 3200) * np.sin(np.pi * t ** 1.3) ** 5, at + .3, volume * .13, -pan)
sea.soften(2500).save("Sound/Waves", 1, WORLD)

# Idle time: the clock rings, and pays twice.
effect("AlarmClock", *[(music_box(("A6", "C#7")[k % 2], .3), .055 * k, .7) for k in range(14)], loud=WORLD)
effect("FX/Button/SD_Ui_HeartB_02", *run(music_box, ("E6", "G6", "C7", "E7", "G7", "C8"), .06, .9), (flute("C5", .6), 0, .15),
       (strings(("C5", "E5"), .8), .1, .2), loud=CUE)

# A handful lands on its counter, and a heap of it.
effect("FX/UI/SD_Ui_HeartB_01", *[(music_box(n, .5), .05 * k, .8 - .08 * k) for k, n in enumerate(("E6", "G6", "B6", "E7", "G6", "B6", "E7"))], loud=CUE - 2)
effect("FX/Button/SD_Ui_HeartB_02_1", *[(music_box(n, .6), .045 * k, .8 - .04 * k) for k, n in enumerate(("C6", "E6", "G6", "C7") * 3)],
       (flute("C6", .6), .1, .12), loud=CUE - 1)

# Something cooks for six seconds: it simmers, and somebody stirs.
effect("FX/UI/SD_Ui_Making_01", (fade(noise(5.6, 250, 1400), .5, .8), 0, .05),
       *[(drop(170 + 50 * (k * 5 % 7), 420 + 70 * (k * 3 % 8), .09), .2 + .13 * k + .05 * (k % 3), .4) for k in range(40)],
       *[(marimba(("G5", "C6", "E6", "D6")[k % 4], .35), .7 + .45 * k, .16) for k in range(10)], loud=CUE - 3, steady=True)
# Points for a video arrive.
effect("FX/Button/SD_Ui_GachaA_01", *run(music_box, ("G5", "C6", "E6", "G6"), .05, .8), (flute("G5", .5), 0, .12), loud=CUE - 2)

# A box of the shop rattles harder and harder, bursts, and each thing that comes out of it sounds higher than the last.
effect("Boxes/Rattle", *[(fade(noise(.07, 250 + 60 * k, 2400) * decay(.07, .014)), .2 + .62 * (k / 11) ** .8, .25 + .06 * k) for k in range(12)],
       *[(marimba(("C4", "D4", "E4", "F4", "G4", "A4")[k], .25), .2 + .11 * k, .2 + .08 * k) for k in range(6)], loud=CUE - 3)
effect("Boxes/Burst", thud(0, 1), (fade(noise(.5, 400, 6000) * decay(.5, .09)), 0, .6), *run(music_box, ("C6", "E6", "G6", "C7", "E7", "G7"), .045, .6),
       (strings(("C4", "G4", "E5"), 1.3), .03, .4), room=.3, loud=CUE)
CLIMB = ("C5", "D5", "E5", "G5", "A5", "C6", "D6", "E6", "G6", "C7")
for k, note in enumerate(CLIMB):
    f = pitch(note)
    effect(f"Boxes/Draw{k + 1}", (drop(f / 2, f, .12), 0, .35), (marimba(note), .05, .9), (music_box(CLIMB[min(9, k + 2)]), .11, .5),
           *[(music_box(n, .5), .17 + .045 * j, .3) for j, n in enumerate(("E7", "G7", "C8")[:k // 3])], room=.25, loud=CUE - 2)
effect("Boxes/All", *run(music_box, CLIMB, .05, .7), (strings(("C4", "E4", "G4", "C5"), 1.8), .4, .5), (marimba("C6"), .5, .8), (marimba("E6"), .5, .6), room=.3)

# The chest on the sea floor: something knocks in it, a key turns, it draws a breath, and bursts among bubbles. One large bubble
# brings what was in it.
effect("SeaFloor/Rattle", *[(drop(150 + 20 * k, 80, .08), .07 * k, .7) for k in range(5)], (drop(500, 900, .09), .4, .3), room=.35, loud=STEP + 2)
effect("SeaFloor/KeyTurns", *[(fade(noise(.03, 1800, 6000) * decay(.03, .006)), .06 * k, .4) for k in range(3)],
       (fade(noise(.06, 700, 4000) * decay(.06, .012)), .27, 1), (marimba("G4", .4), .27, .7), (music_box("D6", .9), .3, .5), room=.3, loud=CUE - 3)
effect("SeaFloor/Breath", (fade(noise(.34, 400, 1900) * np.linspace(0, 1, int(.34 * RATE)) ** 1.5, .05, .03), 0, .8), (drop(160, 330, .34), 0, .5), room=.3, loud=CUE - 8)
effect("SeaFloor/Burst", thud(0, 1), (fade(noise(.6, 250, 3600) * decay(.6, .1)), 0, .5), *run(music_box, ("C6", "E6", "G6", "C7", "E7"), .05, .6),
       *[(drop(420 + 70 * (k * 5 % 9), 950 + 90 * k, .07), .12 + .05 * k, .4) for k in range(14)], (strings(("C4", "G4", "E5"), 1.3), .03, .4), room=.4, loud=CUE)
effect("SeaFloor/Rises", *[(drop(260 + 60 * k, 480 + 90 * k, .12), .09 * k, .5) for k in range(7)], (flute("G4", .9), .1, .15), room=.4, loud=CUE - 6)
effect("SeaFloor/Pops", (drop(380, 1500, .06), 0, 1), *run(music_box, ("G5", "C6", "E6", "G6", "C7"), .06, .8), (strings(("C4", "E4", "G4"), 1.5), .05, .4), room=.35, loud=CUE)

# What residents say to their moves, in time with the clips of kit/moves.py.
clap = lambda at: (fade(noise(.06, 900, 4500) * decay(.06, .011)), at, .9)
snore = lambda at: (fade(noise(.6, 150, 700) * (.6 + .4 * np.sign(np.sin(2 * np.pi * 26 * np.arange(int(.6 * RATE)) / RATE))), .25, .2), at, .5)
effect("Voice/Wave", *say((480, 700, .18, .1), (700, 1050, .2, .3), (1050, 820, .34, .5)), loud=WORLD)
effect("Voice/Clap", *[clap(at) for at in (.4, .62, .96, 1.18, 1.6)], *say((620, 820, .12, .62), (620, 820, .12, 1.18), (700, 1150, .24, 1.6)), loud=WORLD)
effect("Voice/Jump", *say((380, 1250, .62, .45), (780, 800, .1, 1.22), (1040, 1060, .3, 1.36)), thud(1.15), loud=WORLD)
effect("Voice/Dance", *say((520, 560, .13, .2), (660, 700, .13, .55), (520, 560, .13, .95), (780, 820, .13, 1.35), (520, 1180, .42, 1.72), (1040, 1300, .2, 2.28)),
       *[thud(at, .35) for at in (.2, .55, .95, 1.35, 2.24)], loud=WORLD)
effect("Voice/Hug", *say((560, 720, .26, .08), (620, 440, .6, .6), (470, 400, .7, 1.3), soft=.15), loud=WORLD)
effect("Voice/Sleep", *say((620, 300, .55, .1), (560, 1150, .16, 3.0)), thud(.8, .7), snore(1.2), snore(2.1), *say((900, 450, .3, 1.8), (900, 450, .25, 2.68), soft=0), loud=WORLD)
effect("Voice/Sing", sung("G4", .33, .5), sung("C5", .33, .85), sung("E5", .35, 1.2), sung("G5", .95, 1.58), room=.35, loud=WORLD)
effect("Voice/Cheer", *say((560, 700, .16, .25), (560, 700, .16, .75), (620, 1050, .2, 1.22), (1050, 900, .32, 1.42)), loud=WORLD)
effect("Voice/Cry", *say((500, 620, .3, .1), (640, 1250, .5, .6), (1250, 900, .55, 1.08), (760, 1320, .45, 1.75), (1320, 820, .6, 2.18), (600, 420, .35, 2.9), soft=.6), loud=WORLD - 8)
effect("Voice/Eat", *say((500, 760, .16, .35), (430, 620, .18, 1.95), (620, 500, .4, 2.15)), (drop(420, 900, .07), 1.25, .7),
       *[(fade(noise(.05, 500, 2600) * decay(.05, .012)), 1.35 + .12 * k, .4) for k in range(5)], (drop(500, 160, .14), 1.9, .6), loud=WORLD)

# Somebody new has come, or has learned something: the folk is delighted, and so is the band.
effect("FX/Tutorial/SD_Npc_Happy", *say((560, 760, .11, 0), (660, 900, .11, .13), (760, 1240, .24, .27), (1050, 900, .16, .53)), loud=WORLD)
# A helper that has had something good.
effect("FX/SD_Npc_Happy02", *say((880, 1180, .08, 0), (980, 1340, .08, .11), (1180, 1640, .16, .23), soft=.25), loud=WORLD)
effect("FX/SD_BG_etc1", *run(ukulele, ("C4", "E4", "G4", "C5"), .03), *[(marimba(n), at, .8) for n, at in (("G5", .12), ("G5", .3), ("G5", .42), ("C6", .54), ("E6", .84), ("D6", 1.02), ("E6", 1.14), ("G6", 1.32))],
       *[(strings(notes, length), at, .45) for notes, length, at in ((("C4", "E4", "G4"), .9, .1), (("F4", "A4", "C5"), .5, .8), (("C4", "E4", "G4", "C5"), 1.6, 1.3))],
       *[(music_box(n), 1.36 + .06 * k, .45) for k, n in enumerate(("C7", "E7", "G7", "C8"))], room=.25)

# Everybody bathes in the sun: a warm chord that comes and goes, for as long as it is asked to.
effect("FX/SD_BG_etc3_1", (strings(("C4", "G4", "E5"), 3.4), .1, .5), (strings(("F4", "A4", "C5"), 3.4), 3.9, .5),
       *[(music_box(n), at, .3) for n, at in (("G6", .9), ("E6", 1.7), ("C7", 2.5), ("A6", 4.7), ("F6", 5.5), ("C6", 6.3))], room=.4, loud=STEP, steady=True)

# The pieces of a house spring up, one after another, and there it stands.
for k, note in enumerate(("C5", "E5", "G5", "C6", "E6")):
    effect(f"Knock{k + 1}", thud(0, .6), (fade(noise(.05, 400, 2600) * decay(.05, .012)), 0, .5), (marimba(note, .3), .02, .7), room=.1, loud=WORLD)
effect("Built", *run(ukulele, ("C5", "E5", "G5"), .03), (music_box("C7"), .12, .5), (music_box("E7"), .2, .4), room=.2, loud=WORLD + 1)

# The island grows: the whale takes a deep breath, then it rumbles from one end to the other.
effect("FX/SD_BG_etc3", (whale_song(70, 120, 1.5), 0, 1), (strings(("C3", "G3", "C4"), 2.2), .3, .4), *[(music_box(n), 1.0 + .09 * k, .3) for k, n in enumerate(("C6", "E6", "G6", "B6", "D7"))], room=.4, loud=WORLD + 1)
effect("Rumble", (fade(noise(2.8, 35, 150) * (.7 + .3 * np.sin(2 * np.pi * 7 * np.arange(int(2.8 * RATE)) / RATE)), .5, 1.1), 0, 1), (fade(noise(2.6, 200, 900) * .5, .6, 1.2), .1, .12), room=.2, loud=WORLD + 1)

# The whale: what it feels, a stroke on its skin, and that it begins to speak.
effect("FX/Emotion/SD_Whale_Happy", (whale_song(190, 420, .7), 0, 1), (whale_song(260, 560, .8), .45, .8), room=.35, loud=WORLD)
effect("FX/Emotion/SD_Whale_Normal", (whale_song(150, 230, .9), 0, 1), room=.35, loud=WORLD - 1)
effect("FX/Emotion/SD_Whale_Angry", (whale_song(80, 120, .5), 0, 1), (whale_song(70, 150, .9), .4, 1), room=.35, loud=WORLD)
# Somebody has been listened to, and goes on.
effect("FX/Button/SD_Ui_etc_01", (drop(420, 880, .09), 0, .6), *run(marimba, ("C5", "G5"), .07, .8), loud=HAND)
effect("FX/Button/SD_Ui_etc_06", (drop(260, 520, .14), 0, .8), (drop(400, 760, .1), .09, .4), (whale_song(210, 290, .6), .04, .35), loud=WORLD - 1)
effect("FX/Tutorial/SD_Whale_Normal_00", (whale_song(130, 210, .7), 0, 1), (whale_song(170, 260, .9), .5, .8), room=.4, loud=WORLD)

# Into the water stone: a dive, and a harp that sinks after it. And the fountain that rises out of it and opens.
effect("Facilities/SD_Ui_CreatA_01", (drop(300, 980, .14), 0, .6), (fade(noise(.9, 300, 2600) * decay(.9, .16), .01, .3), .05, .5),
       *run(music_box, ("C7", "G6", "E6", "C6", "G5"), .075, .7), *[(drop(500 + 120 * k, 1100 + 150 * k, .07), .3 + .08 * k, .25) for k in range(5)], room=.35)
effect("Facilities/WaterstoneRises", *[(drop(300 + 60 * (k * 5 % 7), 700 + 90 * (k * 3 % 5), .09), .08 * k, .3 + .02 * k) for k in range(12)],
       (fade(noise(3.6, 400, 4600) * np.interp(np.linspace(0, 3.6, int(3.6 * RATE)), (0, .4, 1.5, 2.1, 3.6), (0, .6, 1, .4, 0)), .1, .9), .7, .7),
       *run(music_box, ("C5", "E5", "G5", "C6", "E6", "G6"), .17, .5, .04), (strings(("C4", "G4", "E5"), 2), 2.2, .4),
       *[(music_box(n, 1.5), 2.3 + .11 * k, .6) for k, n in enumerate(("G6", "C7", "E7", "G7"))], room=.35, loud=WORLD + 1)

# Somebody small has appeared at a friend's side.
effect("Facilities/SD_Ui_CreatB_01", (drop(260, 900, .12), 0, .7), *run(music_box, ("C6", "G6", "E6", "C7"), .09, .8),
       (ukulele("C5"), .1, .5), (ukulele("G5"), .28, .5), room=.2)

# What special visitors bring: moonstones tumble down, a heart is blown, and coins ring.
effect("FX/SD_BG_etc_06", *[(music_box(n, .5), .07 * k + .03 * (k % 2), .9 - .06 * k) for k, n in enumerate(("E7", "B6", "G7", "D7", "B7", "G7", "E7", "B7"))],
       (fade(noise(.7, 7000, 12000) * decay(.7, .14)), .02, .08), room=.3, loud=CUE - 1)
effect("FX/Button/SD_Ui_HeartA_01", (drop(700, 1500, .06), 0, .5), *run(music_box, ("E6", "A6"), .055, .8), loud=CUE - 3)
effect("FX/Button/SD_Ui_GoldA_02", *[(music_box(("B6", "E7")[k % 2], .4), .06 * k + .02 * (k % 3), .9 - .07 * k) for k in range(9)], (ukulele("E5"), 0, .3), loud=CUE - 1)

# They travel by dandelion: it whistles down, sets down like a mattress, somebody knocks from within, and out it all flies.
effect("SeedFalls", (fade(tone((1250, 420), 3.1) + .3 * tone((2500, 840), 3.1), .9, .25), 0, .16), (fade(noise(3.2, 300, 1500), 1.2, .4), 0, .35), room=.3, loud=WORLD - 1)
effect("SeedLands", (drop(150, 60, .3), 0, 1), (fade(noise(.5, 120, 900) * decay(.5, .1)), 0, .6), *run(marimba, ("C4", "G4"), .09, .4), room=.15, loud=WORLD + 1)
effect("SeedKnocks", thud(0, .9), thud(.22, .9), thud(.5, 1), *[(marimba("C5", .2), at, .35) for at in (0, .22, .5)], loud=WORLD)
effect("SeedBursts", (drop(240, 1400, .12), 0, .9), (fade(noise(1.4, 900, 5200) * decay(1.4, .28), .005, .6), .02, .55), *run(music_box, ("C6", "E6", "G6", "C7", "E7"), .05, .5), room=.3, loud=WORLD + 2)
