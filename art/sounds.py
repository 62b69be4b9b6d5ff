"""The short sounds of fingers, coins, water and whale."""
from kit.sound import *


def run(instrument, notes, gap, volume=1.0, fall=0.0):
    """Notes one after the other."""
    return [(instrument(n), k * gap, volume * (1 - fall * k)) for k, n in enumerate(notes)]


def drop(start, end, length=.12):
    """A drop of water: a tone that slides up and is gone."""
    return fade(tone((start, end), length) * decay(length, length / 3.5))


effect("Tap", (marimba("E5", .22), 0, 1), (drop(900, 1500, .04), 0, .25), room=.05, peak=-7)
effect("Confirm", *run(marimba, ("G5", "C6"), .075))
effect("Cancel", *run(marimba, ("E5", "B4"), .085), peak=-5)
effect("Error", *run(marimba, ("D4", "C#4"), .11), peak=-5)
effect("Popup", (drop(300, 700, .16), 0, .5), (marimba("C5"), .05, .8), (marimba("G5"), .11, .7), peak=-5)
effect("Close", (drop(650, 300, .14), 0, .5), (marimba("G4", .5), .04, .7), peak=-6)
effect("Page", (fade(noise(.16, 1800, 7000) * np.sin(np.linspace(0, np.pi, int(.16 * RATE))) ** 2), 0, .7), room=.05, peak=-9)
effect("Coin", (music_box("B6", .5), 0, .8), (music_box("E7", .9), .07, 1))
effect("Heart", *run(music_box, ("E6", "G6", "C7"), .07, .9), (flute("C5", .4), 0, .15))
effect("Gem", *run(music_box, ("C7", "G6", "E7"), .055, .9), (fade(noise(.3, 7000, 12000) * decay(.3, .06)), .05, .08))
effect("Harvest", (fade(noise(.1, 900, 4000) * decay(.1, .02)), 0, .4), *run(ukulele, ("C5", "E5", "G5"), .06))
effect("Water", *[(drop(500 + 90 * (k * 7 % 5), 1100 + 160 * (k * 3 % 7), .09), .055 * k, .7) for k in range(12)],
       (fade(noise(.8, 700, 3000), .1, .4), 0, .08), peak=-5)
effect("Splash", (fade(noise(1.1, 300, 3800) * decay(1.1, .13), .01, .3), 0, .9), (drop(220, 90, .25), 0, .7),
       *[(drop(700 + 110 * (k * 5 % 7), 1500 + 90 * k, .07), .25 + .06 * k, .28) for k in range(9)])
effect("Bubble", *[(drop(380 + 130 * k, 800 + 210 * k, .08), .07 * k, .8) for k in range(4)], peak=-6)
effect("WhaleCall", (whale_song(), 0, 1), (whale_song(165, 250, 1.6), 1.1, .4), room=.5)
effect("WhaleHappy", (whale_song(150, 330, 1.0), 0, 1), (whale_song(200, 420, .9), .65, .8), room=.4)
effect("WhaleSad", (whale_song(140, 175, 1.5), 0, 1), (whale_song(95, 130, 1.7), 1.1, .8), room=.5)
effect("Spout", (fade(noise(1.8, 500, 5200) * np.linspace(0, 1, int(1.8 * RATE)) ** .5 * decay(1.8, .55), .12, .6), 0, .9),
       *[(drop(600 + 80 * (k * 5 % 9), 1400 + 70 * k, .07), .8 + .07 * k, .22) for k in range(12)])
effect("LevelUp", *run(marimba, ("C5", "E5", "G5", "C6", "E6"), .09), (strings(("C4", "E4", "G4"), 1.5), .3, .35),
       *[(music_box(n), .5 + .05 * k, .35) for k, n in enumerate(("G6", "C7", "E7", "G7"))], room=.25)
effect("Unlock", (fade(noise(.05, 1500, 5000) * decay(.05, .01)), 0, .5), (marimba("G4", .4), .02, .6),
       *run(music_box, ("D6", "G6", "B6", "D7"), .08, .8), (strings(("G4", "B4", "D5"), 1.2), .15, .25), room=.25)
effect("Reward", *run(ukulele, ("F4", "A4", "C5", "F5"), .035), *[(music_box(n), .2 + .09 * k, .6) for k, n in
                                                                   enumerate(("A6", "C7", "F7"))], room=.2)
effect("Build", *[(fade(noise(.09, 250, 2200) * decay(.09, .016)), .19 * k, .8) for k in range(4)],
       *[(marimba(n, .3), .19 * k, .5) for k, n in enumerate(("C4", "C4", "D4", "G4"))])
effect("Footstep", (fade(noise(.08, 150, 1300) * decay(.08, .018)), 0, .8), (drop(170, 90, .07), 0, .5), room=0, peak=-12)
effect("Bird", *[(fade(tone((2600 + 300 * (k % 2), 3500 - 200 * (k % 3)), .07) * decay(.07, .04), .01, .02), at, .8)
                 for k, at in enumerate((0, .1, .19, .42, .5, .62))], room=.25, peak=-8)
effect("FolkHappy", *[(fade(tone((f, f * 1.5), .13) + .4 * tone((2 * f, 3 * f), .13), .02, .04), at, .7)
                      for f, at in ((520, 0), (620, .15), (780, .29))], peak=-6)
effect("FolkHello", *[(fade(tone((f, g), .15) + .4 * tone((2 * f, 2 * g), .15), .02, .05), at, .7)
                      for f, g, at in ((480, 640, 0), (600, 500, .17))], peak=-6)
effect("Shutter", *[(fade(noise(.035, 1500, 7000) * decay(.035, .007), .001, .01), at, .8) for at in (0, .07)], room=.05, peak=-6)

# Waves that can run on for ever: three swells that rise and fall within the loop.
sea = Mix(12, loop=True)
for at, length, volume, pan in ((0, 7, 1, -.4), (4, 7.5, .8, .4), (8, 7, .9, 0)):
    swell = noise(length, 160, 1500) * np.sin(np.linspace(0, np.pi, int(length * RATE))) ** 2.2
    hiss = noise(length, 1800, 6000) * np.sin(np.linspace(0, np.pi, int(length * RATE)) ** 1.12 % np.pi) ** 6
    sea.add(swell, at, volume, pan).add(fade(hiss), at + .5, volume * .16, pan)
sea.save("Sound/Waves", 3, -8)
