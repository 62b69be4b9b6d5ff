"""What is heard before the aquarium: four sounds to stay with, each over a minute long. They can run on for ever."""
from kit.band import *


def droplet(high, length=.05):
    """A drop on glass: hard, and gone at once."""
    return fade(tone((high, high * .7), length) * decay(length, .008) + .5 * noise(length, 2500, 9000) * decay(length, .003), .001, .01)


def bubble(low, length=.12):
    return fade(tone((low, low * 2.1), length) * decay(length, .05), .01, .03)


def swell(length, low, high, peak, sharp):
    t = np.linspace(0, 1, int(length * RATE))
    return noise(length, low, high) * np.sin(np.pi * t ** peak) ** sharp


# A flat beach on a day without wind: each wave runs up, rests, and draws the sand back with it.
waves = Mix(72, loop=True)
for pan in (-.8, .8):
    waves.add(noise(72, 70, 300), 0, .16, pan)
for k, at in enumerate((0, 8.5, 16, 25.5, 34, 42.5, 52, 60.5)):
    pan, volume = (-.5, .35, -.1, .55, -.3, .1, .5, -.45)[k], (.8, 1, .65, .9, .75, 1, .7, .85)[k]
    waves.add(swell(9, 120, 700, .75, 2.4), at, volume, pan).add(swell(7, 500, 2600, 1.2, 4), at + 1.6, volume * .16, -pan * .6)
    waves.add(swell(5.5, 1800, 5200, .55, 3), at + 4.6, volume * .05, pan * .4)
waves.soften(2400).save("Music/Aquarium/GentleWaves", 1)

# Rain on a window at night: a soft rush, drops near by, and now and then some that run down together.
rain = Mix(66, loop=True)
for pan in (-.75, .75):
    rain.add(noise(66, 350, 2600), 0, .1, pan).add(noise(66, 60, 220), 0, .1, pan)
for at in (0, 22, 44):
    rain.add(swell(22, 900, 4200, 1, 1.6), at, .045, .4 * (at / 22 - 1))
for _ in range(900):
    rain.add(droplet(dice.uniform(900, 3400)), dice.uniform(0, 66), dice.uniform(.02, .16) ** 1.2, dice.uniform(-.9, .9))
for _ in range(13):
    at, pan = dice.uniform(0, 66), dice.uniform(-.7, .7)
    for k in range(4):
        rain.add(bubble(dice.uniform(420, 760), .07), at + .16 * k + dice.uniform(0, .07), .09, pan)
rain.room(.12, .8).soften(3800).save("Music/Aquarium/RainOnGlass", 2)

# Far below: chords that come and go like light, bubbles, and whales that talk to each other over miles.
deep = Mix(96, loop=True)
for pan in (-.7, .7):
    deep.add(noise(96, 45, 170), 0, .2, pan)
for k, notes in enumerate((("D2", "A2", "F3", "C4"), ("Bb2", "F3", "D4"), ("F2", "C3", "A3", "E4"), ("C3", "G3", "D4"), ("G2", "D3", "Bb3", "F4"), ("A2", "E3", "C4"))):
    t = np.linspace(0, 1, int(24 * RATE))
    deep.add(strings(notes, 24)[:len(t)] * np.sin(np.pi * t) ** 1.5, 16 * k, .3, .3 * (-1) ** k)
for at, low, high, length, pan in ((7, 98, 165, 3.2, -.7), (13, 123, 196, 2.6, .7), (38, 82, 147, 3.6, .5), (45, 110, 185, 2.8, -.6), (70, 98, 220, 3.4, .2), (77, 131, 165, 3, -.8)):
    deep.add(whale_song(low, high, length), at, .1, pan)
for _ in range(15):
    at, pan = dice.uniform(0, 96), dice.uniform(-.8, .8)
    for k in range(int(dice.integers(3, 7))):
        deep.add(bubble(dice.uniform(240, 520)), at + .13 * k + dice.uniform(0, .05), .05, pan)
deep.room(.45, 3).soften(1800).save("Music/Aquarium/DeepBlue", 2)

# A music box that somebody has wound up once too often: it hurries nowhere.
box = Band(24, 6, .5, {7: 1.04, 15: 1.05, 22: 1.04, 23: 1.14})
TUNE = ("A5:2 C6 F6:2 E6 | D6:3 A5:3 | Bb5:2 D6 C6:2 Bb5 | A5:5 - | G5:2 A5 Bb5:2 D6 | C6:3 F5:3 | G5:2 A5 G5:2 E5 | F5:5 - | "
        "D6:2 E6 F6:3 | E6:2 C6 A5:3 | D6:2 C6 Bb5:3 | A5:4 C6:2 | Bb5:2 A5 G5:3 | C6:2 Bb5 A5:3 | G5:2 F5 E5:2 G5 | C6:5 - | "
        "A5:2 C6 F6:2 E6 | D6:3 A5:3 | Bb5:2 D6 C6:2 Bb5 | A5:5 - | G5:2 Bb5 D6:2 G6 | F6:3 C6:3 | Bb5:2 G5 A5:2 E5 | F5:5 -")
CHORDS = "F Dm Bb F Gm F C7 F Dm Am Bb F Gm F C7 C F Dm Bb F Gm F C7 F"
box.sing(0, TUNE, music_box, .3, .12, ring=2.4)
for bar, name in enumerate(CHORDS.split()):
    low, notes = chord(name)
    for beat, note in enumerate((low + 24, notes[1], notes[2], notes[0] + 12, notes[2], notes[1])):
        box.play(music_box(note, 2), bar, beat, .11 if beat else .15, -.25)
box.mix.room(.34, 2.2).soften(4200).save("Music/Aquarium/MusicBox", 2)
