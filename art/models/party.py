"""What stands about when residents come together for a picture: Prefab/CeremonyPreset puts them there. All of it is narrow, and
begins below the ground, which is nowhere flat."""
from kit import *
from kit.building import *

PENNANTS = ("coral", "honey", "sky", "green", "lilac")


def party(name):
    return Thing("Party/" + name)


def garland(thing, start, end, sag, count, size=.2, colours=PENNANTS):
    """Pennants on a string between two places."""
    a, b = np.array(start, float), np.array(end, float)
    at = lambda p: a + (b - a) * p + (0, -4 * sag * p * (1 - p), 0)
    thing.add(hose([at(k / 10) for k in range(11)], .012, 3), "white", shade=0)
    for k in range(count):
        x, y, z = at((k + .5) / count)
        tilt = math.degrees(math.atan2(-4 * sag * (1 - 2 * (k + .5) / count), b[0] - a[0]))
        thing.add(two_sided((np.array([(-.5, 0, 0), (.5, 0, 0), (0, -1.15, 0)]), [(0, 2, 1)])), colours[k % len(colours)], at=(x, y, z),
                  turn=(0, 0, tilt), size=size, shade=0)


def balloon(thing, colour, at, foot, size=.2):
    x, y, z = at
    thing.add(turned([(0, -1.18), (.55, -.85), (.96, -.1), (.9, .45), (.5, .9), (0, 1)], 8), colour, at=at, size=size, smooth=True, shade=.18)
    thing.add(hose([foot, ((x + foot[0]) / 2 + .05, (y + foot[1]) / 2, (z + foot[2]) / 2), (x, y - 1.15 * size, z)], .009, 3), "white", shade=0)


def blossom(thing, at, colour, size=.1, middle="honey"):
    """Looks ahead."""
    x, y, z = at
    petals = [(r * math.sin(-math.pi * k / 5 - 7 * x), r * math.cos(math.pi * k / 5 + 7 * x)) for k, r in enumerate([1, .62] * 5)]
    front = (np.array([(a, b, 0) for a, b in petals] + [(0, 0, .3)]), [(10, k, (k + 1) % 10) for k in range(10)])
    thing.add(two_sided(front, .02), colour, at=at, size=size, shade=.1)
    thing.add(ball(0), middle, at=(x, y, z + .34 * size), size=(.3 * size, .3 * size, .2 * size), smooth=True, shade=0)


# A picnic, and all of it is still there.
cloth = party("Picnic")
step, wide, deep = .2, 7, 6
for i in range(wide):
    for k in range(deep):
        cloth.add(box(), ("coral", "white", "petal")[(i % 2) + (k % 2)], at=((i - (wide - 1) / 2) * step, 0, (k - (deep - 1) / 2) * step), size=(step, .07, step), shade=0)
cloth.add(turned([(.2, .03), (.27, .24), (.24, .25), (.2, .14), (0, .14)], 10), "wood", at=(-.42, 0, -.3), size=(1.1, 1, .8), shade=.3)
cloth.add(hose(smooth_line([(-.7, .2, -.3), (-.62, .42, -.3), (-.42, .5, -.3), (-.22, .42, -.3), (-.14, .2, -.3)], 3), .022, 5), "wood_dark")
for x, z, colour in ((-.52, -.3, "red"), (-.38, -.26, "green"), (-.42, -.38, "honey"), (-.28, -.32, "red")):
    cloth.add(ball(1), colour, at=(x, .25, z), size=.085, smooth=True)
disc(cloth, "white", (.02, .03, .08), .3, .04, 14, shade=0)
cloth.add(turned([(.22, 0), (.23, .14), (.19, .17), (0, .17)], 12), "petal", at=(.02, .07, .08))
cloth.add(turned([(.235, .12), (.2, .19), (0, .2)], 12), "white", at=(.02, .07, .08), shade=0)
for k in range(6):
    a = math.pi * k / 3
    cloth.add(ball(0), "red", at=(.02 + .14 * math.sin(a), .3, .08 + .14 * math.cos(a)), size=.042, smooth=True)
for x, z, drink in ((.46, -.1, "orange"), (.4, .38, "lilac"), (-.4, .4, "honey"), (-.5, .1, "coral")):
    cloth.add(turned([(.05, 0), (.075, .15), (.06, .15), (.055, .11), (0, .11)], 8), "glass", at=(x, .03, z), shade=0)
    cloth.add(turned([(.058, 0), (0, .01)], 8), drink, at=(x, .145, z), shade=0)
cloth.save()

# Garlands and balloons, for those who jump.
feast = party("Feast")
for s in (-1, 1):
    feast.add(tube(6), "white", at=(s * 1.42, -.5, 0), size=(.045, 3.5, .045), shade=.1)
    feast.add(ball(1), "gold", at=(s * 1.42, 3.05, 0), size=.09, smooth=True)
    for colour, x, y, z, size in (("coral", 1.2, 1.9, .1, .24), ("sky", 1.56, 2.2, .06, .22), ("honey", 1.5, 1.62, .2, .2)):
        balloon(feast, colour if s > 0 else {"coral": "lilac", "sky": "green", "honey": "peach"}[colour], (s * x, y, z), (s * 1.42, .9, .05), size)
garland(feast, (-1.42, 3.0, 0), (1.42, 3.0, 0), .42, 9, .26)
garland(feast, (-1.42, 2.55, -.1), (1.42, 2.55, -.1), .34, 9, .2, PENNANTS[::-1])
feast.save()

# A band.
microphone = party("Microphone")
microphone.add(turned([(.17, -.2), (.17, .03), (.03, .06), (0, .06)], 10), "navy")
microphone.add(tube(5), "iron", at=(0, 0, 0), size=(.016, .58, .016))
microphone.add(tube(6), "navy", at=(0, .55, 0), turn=(-30, 0, 0), size=(.026, .1, .026))
microphone.add(ball(1), "gold", at=(0, .66, -.06), size=.05, smooth=True)
microphone.save()

drum = party("Drum")
for x, z, r, high, colour in ((0, 0, .27, .36, "red"), (.36, .1, .17, .42, "yellow"), (-.36, .1, .17, .42, "sky")):
    drum.add(turned([(r, -.2), (r, high - .03)], 12), colour, at=(x, 0, z), shade=.15)
    drum.add(turned([(r * 1.06, 0), (r * 1.06, .05), (r * .95, .06), (0, .06)], 12), "white", at=(x, high - .05, z), shade=0)
drum.add(tube(5), "iron", at=(.5, -.2, -.1), size=(.014, 1.05, .014))
drum.add(turned([(.2, 0), (0, .05)], 12), "gold", at=(.5, .84, -.1), turn=(14, 0, 8), shade=0)
drum.add(turned([(0, -.002), (.2, -.002)], 12), "gold", at=(.5, .84, -.1), turn=(14, 0, 8), shade=0)
drum.save()

chimes = party("Chimes")
for k, colour in enumerate(("coral", "orange", "honey", "green", "teal", "blue", "purple")):
    chimes.add(box(.12), colour, at=((k - 3) * .105, .42, 0), turn=(14, 0, 0), size=(.085, .035, .42 - .035 * k), shade=0)
for s in (-1, 1):
    chimes.add(box(), "wood", at=(0, .39, s * .09), turn=(0, -s * 9, 0), size=(.8, .04, .04))
    chimes.add(box(), "wood_dark", at=(s * .32, .09, 0), turn=(0, 0, s * 8), size=(.05, .6, .05))
chimes.save()

lights = party("Lights")
for s in (-1, 1):
    lights.add(tube(6), "navy", at=(s * 1.4, -.5, 0), size=(.05, 3.1, .05), shade=.1)
lights.add(hose([(1.4 * x, 2.55 + .35 * (1 - x * x), 0) for x in np.linspace(-1, 1, 13)], .05, 6), "navy", shade=0)
for k in range(7):
    x = (k - 3) / 3.4
    lights.add(turned([(.05, .1), (.13, 0), (.12, -.08), (0, -.09)], 8), "glow", at=(1.4 * x, 2.40 + .35 * (1 - x * x), .02), shade=0, material="Light")
for s, turn in ((-1, 12), (1, -10)):  # two notes
    lights.add(ball(1), "gold", at=(s * .62, 2.05, 0), size=(.1, .075, .05), smooth=True, shade=0)
    lights.add(box(), "gold", at=(s * .62 + .08, 2.24, 0), size=(.03, .38, .03), shade=0)
    lights.add(box(), "gold", at=(s * .62 + .14, 2.38, 0), turn=(0, 0, -28), size=(.15, .05, .03), shade=0)
lights.save()

# A heart of blossom, as tall as two of them.
heart = party("BlossomHeart")
curve = []
for k in range(30):
    a = 2 * math.pi * k / 30
    x = 16 * math.sin(a) ** 3
    y = 13 * math.cos(a) - 5 * math.cos(2 * a) - 2 * math.cos(3 * a) - math.cos(4 * a)
    curve.append((x * .083, 1.38 + y * .083, 0))
heart.add(hose(curve + curve[:1], .055, 4), "leaf_dark", shade=0)
for k, (x, y, z) in enumerate(curve):
    blossom(heart, (x + .03 * math.sin(5 * k), y + .03 * math.cos(3 * k), .07), ("pink", "white", "rose", "petal", "pink")[k % 5], (.23, .16, .2)[k % 3])
    if k % 3 == 0:
        heart.add(wing([(0, 0, .05, -.05, .02), (.13, .02, .06, -.06, .02), (.24, 0, .01, -.01, .01)]), "leaf", at=(x, y, -.02), turn=(90, 0, 57 * k))
for s in (-1, 1):
    heart.add(tube(6), "wood", at=(s * .45, -.5, -.05), turn=(0, 0, s * 8), size=(.045, 1.35, .045))
heart.save()

bed = party("Blossoms")
for k in range(11):
    a, r = 2.4 * k, .07 + .028 * k
    x, z, high = r * 1.5 * math.sin(a), r * math.cos(a), .14 + .05 * (k * 7 % 4)
    bed.add(hose([(x, -.15, z), (x, high, z)], .012, 3), "leaf_dark", shade=0)
    blossom(bed, (x, high, z + .02), ("pink", "white", "lilac", "rose", "honey")[k % 5], .13, "gold" if k % 5 != 4 else "white")
    bed.add(wing([(0, 0, .03, -.03, .01), (.09, .05, .035, -.035, .01), (.17, .02, .01, -.01, .01)]), "leaf", at=(x, .01, z), turn=(0, 67 * k, 0))
bed.save()

# A little circus.
circus = party("Circus")
for s in (-1, 1):
    circus.add(tube(6), lambda p: "red" if int(p[1] * 3 + 9) % 2 else "white", at=(s * 1.36, -.5, 0), size=(.06, 3.2, .06), shade=0)
    circus.add(two_sided((np.array([(0, 0, 0), (0, .34, 0), (s * -.5, .17, 0)]), [(0, 1, 2)])), "honey", at=(s * 1.36, 2.66, 0), shade=0)
for k in range(8):  # curtains
    for s in (-1, 1):
        share = k / 7
        circus.add(box(), ("red", "yellow")[k % 2], at=(s * (1.3 - .165 * k), 2.52 - (.34 - .3 * share ** .7), -.06 - .03 * (k % 2)),
                   size=(.17, .68 - .6 * share ** .7 + .06, .05), shade=.2)
circus.add(star(.3, .1), "gold", at=(0, 2.72, 0), shade=0)
circus.save()
