"""What can be owned and put somewhere: clothes for the folk, letters for the whale's back, the sea behind glass, friends."""
import os

from kit import *
from kit.thing import MODELS


def save(thing, folder):
    return thing.save(os.path.join(MODELS, folder))


def worn(name, *parts):
    """Clothes from (shape, colour, at, size, turn) parts. The origin is where they are fastened: hats on top of the head."""
    thing = Thing(name)
    for shape, colour, at, size, *turn in parts:
        thing.add(shape, colour, at=at, size=size, turn=turn[0] if turn else (0, 0, 0))
    return save(thing, "Props")


def dome(colour, wide=.24, high=.2):
    return turned([(1, 0), (.93, .4), (.6, .82), (0, 1)], 12), colour, (0, -.09, 0), (wide, high, wide)


def brim(colour, wide=.36):
    return turned([(1, 0), (1.02, .5), (.5, 1)], 14), colour, (0, -.1, 0), (wide, .045, wide)


def pair(shape, colour, x, y, z, size, turn=(0, 0, 0)):
    """One to the left, and its mirror image to the right."""
    wide, high, deep = size if isinstance(size, tuple) else (size,) * 3
    return [(shape, colour, (s * x, y, z), (s * wide, high, deep), tuple(s * t if i else t for i, t in enumerate(turn))) for s in (1, -1)]


# What goes around a body lies on these (height, radius) pairs, a hair outside of both resident and otter.
GIRTH = [(.09, .24), (.27, .345), (.47, .38), (.58, .363), (.70, .345), (.86, .315), (.97, .225), (1.03, .11)]
BACK, FACE, CROWN = (0, .5, -.34), (0, .7, .34), (0, 1.04, 0)  # where things are fastened


def around(joint, angle, height, out=0.0):
    """A place on the body as seen from a joint: 0° is the front, 90° the left."""
    radius, a = np.interp(height, *zip(*GIRTH)) + out, math.radians(angle)
    return np.subtract((radius * math.sin(a), height, radius * math.cos(a)), joint)


def cloth(rows, thick=.012):
    """A sheet through rows of places, from the bottom up, each from the left over the back to the right."""
    wide = len(rows[0])
    return two_sided((np.concatenate(rows), skin([list(range(k * wide, (k + 1) * wide)) for k in range(len(rows))], closed=False)), thick)


STAR = slab([(r * math.sin(math.pi * k / 5), r * math.cos(math.pi * k / 5)) for k, r in enumerate([1, .45] * 5)][::-1], .35, .06)
HEART = slab([(0, -1), (.75, -.2), (.95, .35), (.6, .75), (.2, .65), (0, .35), (-.2, .65), (-.6, .75), (-.95, .35), (-.75, -.2)], .4, .08)
LEAF = wing([(0, .06, .05, -.05, .05), (.35, .14, .22, -.22, .07), (.75, .1, .16, -.16, .05), (1, 0, .02, -.02, .02)])
FEATHER = slab([(0, -.03), (.35, -.13), (.75, -.17), (.95, -.1), (1, 0), (.95, .1), (.75, .17), (.35, .13), (0, .03)], .05)


def hats():
    worn("FishersCap", dome("teal"), (box(.2), "teal", (0, -.07, .24), (.3, .03, .2), (8, 0, 0)), (ball(0), "gold", (0, .1, 0), .03))
    worn("NestHat", (ring(1, .3, 12, 5), "wood", (0, -.03, 0), .2), (ring(1, .3, 10, 4), "plank", (0, .04, 0), .21),
         *((turned([(0, 0), (.75, .3), (1, .9), (.72, 1.6), (0, 2)], 7), c, np.subtract(p, (0, .08, 0)), (.06, .08, .06)) for c, p in (("white", (.06, .07, .03)), ("sky", (-.07, .07, 0)), ("peach", (0, .07, -.08)))))
    worn("ChefsHat", (tube(12), "white", (0, -.1, 0), (.2, .16, .2)), (ball(1), "white", (0, .12, 0), (.26, .13, .26)))
    worn("NightCap", dome("lilac"), (cone(9), "lilac", (.09, .05, 0), (.13, .34, .13), (0, 0, -50)), (ball(1), "white", (.34, .24, 0), .06))
    worn("PaperHat", (slab([(-.25, 0), (.25, 0), (.3, .12), (.1, .13), (0, .3), (-.1, .13), (-.3, .12)], .4, .3), "white", (0, -.12, 0), 1), (box(.1), "sky", (0, -.07, 0), (.55, .035, .42)))
    worn("BellBand", (ring(1, .12, 14, 4), "red", (0, -.09, 0), .23), *pair(ball(1), "gold", .15, .03, .06, .06))
    worn("DivingMask", (ring(1, .1, 12, 4), "navy", (0, -.11, 0), .235), (ball(1), "glass", (0, -.08, .2), (.18, .1, .07)), (ring(1, .12, 14, 5), "orange", (0, -.08, .215), (.19, .2, .11), (90, 0, 0)))
    worn("WizardsHat", brim("purple"), (cone(11), "purple", (0, -.09, 0), (.24, .53, .24), (-6, 0, 6)), (STAR, "gold", (0, .1, .17), .06, (-20, 0, 0)))
    worn("SunHat", brim("honey", .42), dome("honey", .23, .17), (ring(1, .1, 14, 4), "rose", (0, -.04, 0), .235))
    worn("BakeryBeret", (ball(1), "coral", (.03, -.01, 0), (.27, .09, .27), (0, 0, -8)), (tube(5), "coral", (.03, .06, 0), (.015, .07, .015)))
    worn("FlowerCrown", (ring(1, .08, 14, 4), "leaf", (0, -.06, 0), .23), *((ball(0), c, (.23 * math.sin(a), -.03, .23 * math.cos(a)), .055)
         for a, c in zip((0, .8, 1.6, 2.4, 3.2, 4, 4.8, 5.6), ("pink", "yellow", "white", "lilac") * 2)))
    worn("MinerHelmet", dome("yellow", .25, .21), brim("yellow", .28), (tube(9), "iron", (0, .0, .2), (.055, .06, .055), (80, 0, 0)), (ball(1), "glow", (0, .01, .26), .045))
    worn("TowelTurban", (ball(1), "white", (0, 0, 0), (.25, .17, .25)), (ring(1, .28, 12, 5), "sky", (0, -.06, 0), .22), (ball(1), "sky", (0, .08, .16), (.09, .07, .06)))
    worn("ConductorBow", *pair(cone(5), "ink", .12, -.02, .08, (.08, .16, .05), (0, 0, 90)), (ball(0), "red", (0, -.02, .08), .045))
    worn("ReadingCap", dome("green", .24, .19), (box(.1), "red", (0, .1, 0), (.26, .05, .2), (0, 20, 6)), (box(.05), "white", (0, .1, .01), (.25, .035, .2), (0, 20, 6)))
    worn("LittleSprout", (turned([(0, 0), (.68, 0), (.86, .68), (1.04, .7), (1.04, 1), (.86, 1), (.84, .88), (0, .88)], 12), "orange", (0, -.08, 0), (.22, .21, .22)),
         (tube(10), "wood_dark", (0, .1, 0), (.185, .012, .185)), (tube(5), "leaf", (0, .1, 0), (.022, .13, .022)),
         *pair(ball(1), "lime", .12, .25, .01, (.135, .035, .1), (0, 0, 24)), (ball(1), "white", (0, .26, .01), .045))
    worn("StrawberryCap", (ball(1), "rose", (0, 0, 0), (.25, .2, .25)), *((ball(0), "honey", (.22 * math.sin(a), .03 + h, .22 * math.cos(a)), .018)
         for a, h in zip(range(9), (0, .07, -.03) * 3)), *((LEAF, "leaf", (0, .17, 0), (.16, .2, .3), (0, t, -18)) for t in range(0, 360, 72)))
    worn("CloudHat", *((ball(1), "white", p, r) for p, r in (((0, .03, 0), .18), ((.17, 0, .02), .12), ((-.17, .01, .02), .13), ((.05, 0, .14), .12))))
    worn("StarPin", (STAR, "gold", (.13, 0, .16), .1, (-12, 20, 10)))
    worn("MushroomHat", (turned([(.7, 0), (1, .15), (.8, .7), (0, 1)], 12), "red", (0, -.08, 0), (.32, .26, .32)),
         *((ball(0), "white", p, (.05, .025, .05)) for p in ((0, .18, 0), (.18, .1, .1), (-.17, .1, .12), (.05, .09, -.2), (.02, .07, .24))))
    # The opening around the face: how far it reaches to each side, at which height, and how wide the hood is there.
    edge = [(60, .59, .375), (63, .68, .375), (60, .78, .36), (53, .88, .33), (42, .96, .285), (24, 1.03, .22), (0, 1.08, .15)]
    hood = [[(r * math.sin(a), high - 1.04, r * math.cos(a) - .01) for a in np.radians(np.linspace(gap, 360 - gap, 13))] for gap, high, r in edge]
    worn("RainHood", (cloth(hood + [[(0, .1, -.06)] * 13]), "yellow", (0, 0, 0), 1),
         (hose([row[0] for row in hood] + [row[-1] for row in hood[-2::-1]], .022, 5), "honey", (0, 0, 0), 1))
    worn("RoyalCrown", (tube(10), "gold", (0, -.06, 0), (.19, .1, .19)), *((cone(4), "gold", (.17 * math.sin(a), .03, .17 * math.cos(a)), (.05, .12, .05))
         for a in np.linspace(0, 2 * math.pi, 6)[:5]), *((ball(0), c, (.19 * math.sin(a), -.01, .19 * math.cos(a)), .03) for a, c in ((0, "rose"), (1.3, "teal"), (-1.3, "teal"))))
    worn("PirateHat", dome("ink", .245, .25), (slab([(-1, 0), (1, 0), (.7, .5), (0, 1), (-.7, .5)], .5, .08), "ink", (0, -.09, .06), (.33, .28, .4)), (ball(1), "white", (0, .04, .18), (.05, .045, .02)))
    coil = [(a, .023 * math.exp(.13 * a)) for a in np.linspace(0, 5.2 * math.pi, 30)]  # its widest part lies around the head
    worn("SnailShell", (hose([(-r * math.sin(a), .13 + r * math.cos(a), 0) for a, r in coil], [.015 + .5 * r for _, r in coil], 7), "peach", (0, -.045, 0), (1.5, 1.25, 2.5), (0, -20, 0)))


def faces():
    """Fastened on the nose, close before the eyes."""
    ears = [(hose([around(FACE, s * a, .71, out) for a, out in ((36, .012), (50, .002), (64, -.012))], .009, 4), "ink", (0, 0, 0), 1) for s in (1, -1)]
    worn("RoundGlasses", *pair(ring(1, .14, 14, 4), "ink", .135, 0, .002, .08, (74, 23, 0)), (tube(4), "ink", (-.06, .01, .026), (.009, .12, .009), (0, 0, -90)), *ears)
    worn("Sunglasses", *pair(ball(1), "ink", .13, 0, -.002, (.1, .075, .028), (-14, 23, 0)), (tube(4), "ink", (-.06, .02, .026), (.011, .12, .011), (0, 0, -90)), *ears)
    worn("RedNose", (ball(1), "red", (0, -.05, .04), .06))
    worn("Freckles", *((ball(0), "wood", around(FACE, s * a, h, 0), r) for s in (1, -1) for a, h, r in ((20, .617, .014), (26, .648, .015), (28, .598, .013), (34, .632, .015))))
    worn("Moustache", *pair(hose([(0, .004, .012), (.05, -.014, .008), (.1, -.006, -.012), (.135, .03, -.034)], (.014, .026, .017, .003), 6), "#5e3b2f", 0, -.095, .045, 1))
    worn("HeartCheeks", *pair(HEART, "rose", .212, -.08, -.045, (.06, .06, .04), (0, 36, 0)))


def backs():
    worn("AngelWings", *(part for y, long, t in ((.08, .5, 34), (.03, .44, 12), (-.03, .36, -10), (-.08, .27, -30))
                         for part in pair(FEATHER, "white" if long > .4 else "cloud", .03, y, -.05, (long, .62, .5), (0, 18, t))))
    strap = [(158, .62), (128, .69), (98, .70), (74, .67), (62, .57), (66, .45), (90, .36), (125, .32), (158, .34)]
    worn("SchoolBag", (box(.12), "red", (0, -.03, -.075), (.34, .36, .19)), (box(.12), "coral", (0, .09, -.09), (.36, .16, .2)), (box(.1), "honey", (0, -.11, -.18), (.22, .13, .06)),
         (box(.1), "gold", (0, .02, -.195), (.05, .06, .02)), *((hose([around(BACK, s * a, h, -.006) for a, h in strap], .022, 5), "honey", (0, 0, 0), 1) for s in (1, -1)))
    worn("ButterflyWings", *pair(FEATHER, "orange", .02, .02, -.06, (.5, 1.35, .5), (0, 16, 42)), *pair(FEATHER, "peach", .02, -.02, -.06, (.36, 1.15, .5), (0, 16, -34)),
         *(part for x, y, r in ((.27, .25, .05), (.19, .13, .03), (.21, -.15, .035)) for part in pair(ball(0), "white", x, y, -.07 - .29 * x, (r * 1.1, r * 1.1, .036), (0, 16, 0))))
    worn("TurtleShell", (ball(1), "moss", (0, -.05, -.06), (.25, .28, .14)), (ring(1, .12, 12), "sand", (0, -.05, -.02), (.25, .28, .28), (90, 0, 0)))
    neck = lambda a: float(np.interp(abs((a + 180) % 360 - 180), (0, 45, 60, 75, 90, 180), (.53, .55, .59, .65, .68, .70)))  # below the cheeks, over the arms
    folds = np.linspace(0, 1, 11)
    worn("Cape", (cloth([[around(BACK, 180 + (2 * f - 1) * half, neck(180 + (2 * f - 1) * half) - drop, out + wave * (-1) ** k) for k, f in enumerate(folds)]
                         for drop, half, out, wave in ((.52, 76, .12, .022), (.34, 80, .06, .014), (.15, 86, .025, .005), (0, 92, .005, 0))]), "red", (0, 0, 0), 1),
         (hose([around(BACK, a, neck(a), -.008) for a in np.linspace(0, 360, 21)], .03, 5), "gold", (0, 0, 0), 1), (ball(1), "gold", around(BACK, 0, .53, .004), (.055, .055, .04)))
    worn("Balloon", (hose(smooth_line([(0, -.06, -.03), (.05, .12, -.08), (-.02, .3, -.1), (.02, .46, -.08)], 3), .009, 4), "white", (0, 0, 0), 1),
         (turned([(0, 0), (.3, .1), (.78, .5), (1, 1), (.88, 1.5), (.5, 1.85), (0, 1.95)], 12), "rose", (.02, .48, -.08), .3), (cone(6), "rose", (.02, .43, -.08), (.055, .07, .055)),
         (ball(1), "white", (.11, .93, .13), (.04, .06, .022), (-20, 28, -20)))


def feet():
    """One shoe, around a foot of .24 by .15 by .36; the game puts it on both."""
    worn("RainBoots", (box(.2), "yellow", (0, .09, .01), (.25, .16, .37)), (box(.2), "honey", (0, .022, .01), (.27, .05, .4)), (tube(10), "yellow", (0, .1, -.02), (.12, .1, .12)))
    worn("BunnySlippers", (ball(1), "white", (0, .09, .04), (.14, .1, .22)), *pair(ball(1), "white", .06, .225, .23, (.036, .095, .022), (28, 0, -14)),
         *pair(ball(1), "pink", .06, .225, .243, (.022, .07, .016), (28, 0, -14)), *pair(ball(0), "ink", .05, .115, .23, .018), (ball(0), "rose", (0, .085, .258), .022))
    worn("RollerSkates", (box(.2), "teal", (0, .1, .01), (.245, .14, .37)), *((tube(9), "coral", (-.145, .05, z), (.05, .29, .05), (0, 0, -90)) for z in (-.11, .13)), (box(.1), "white", (0, .1, .197), (.1, .05, .02)))
    worn("FluffySocks", (ball(1), "lilac", (0, .08, .01), (.135, .095, .19)), *((ring(1, .14, 10), "white", (0, .08, z), (r, .12, r * .7), (90, 0, 0)) for z, r in ((.05, .125), (.12, .1))))


def hands():
    worn("FishingRod", (hose([(0, -.12, -.02), (0, .1, .02)], .03, 7), "teal", (0, 0, 0), 1), (hose([(0, .08, .02), (0, .42, .1), (0, .66, .24), (0, .78, .44)], (.026, .022, .017, .011), 6), "wood", (0, 0, 0), 1),
         (tube(10), "coral", (-.035, .13, .07), (.05, .07, .05), (0, 0, -90)), (tube(4), "white", (0, .3, .44), (.008, .48, .008)), (ball(1), "red", (0, .28, .44), .06), (ball(1), "white", (0, .25, .44), (.055, .06, .055)))
    worn("BigClam", *((turned([(.1, 0), (1, .3), (.7, .8), (0, 1)], 12), "shell", (0, .06, .06), (.2, .09 * s, .2)) for s in (1, -1)), (ball(1), "white", (0, .06, .2), .04))
    worn("WarmCup", (turned([(0, 0), (.8, 0), (1, 1), (.85, .95), (.8, .8), (0, .8)], 10), "white", (0, -.03, .05), (.08, .14, .08)), (ring(1, .25, 8), "white", (.09, .04, .05), .04, (90, 0, 0)))


GLYPHS = dict(zip("ABCDEFGHIJKLMNOPQRSTUVWXYZ", """
.##. #..# #### #..# #..#/###. #..# ###. #..# ###./.### #... #... #... .###/###. #..# #..# #..# ###./#### #... ###. #... ####
#### #... ###. #... #.../.### #... #.## #..# .###/#..# #..# #### #..# #..#/### .#. .#. .#. ###/..## ...# ...# #..# .##.
#..# #.#. ##.. #.#. #..#/#... #... #... #... ####/#...# ##.## #.#.# #...# #...#/#..# ##.# #.## #..# #..#/.##. #..# #..# #..# .##.
###. #..# ###. #... #.../.##. #..# #..# #.#. .#.#/###. #..# ###. #.#. #..#/.### #... .##. ...# ###./##### ..#.. ..#.. ..#.. ..#..
#..# #..# #..# #..# .##./#...# #...# #...# .#.#. ..#../#...# #...# #.#.# ##.## #...#/#...# .#.#. ..#.. .#.#. #...#/#...# .#.#. ..#.. ..#.. ..#..
#### ...# .##. #... ####""".strip().replace("\n", "/").split("/")))


def letters():
    """Toy blocks, a metre high, to be read from afar."""
    paints = ("rose", "yellow", "teal", "lilac", "orange", "green")
    for number, (which, rows) in enumerate(GLYPHS.items()):
        thing, rows = Thing(which), rows.split()
        for y, row in enumerate(rows):
            for x, dot in enumerate(row):
                if dot == "#":
                    thing.add(box(.12), paints[number % 6], at=((x - (len(row) - 1) / 2) * .2, .1 + (4 - y) * .2, 0), size=(.215, .215, .24), shade=.05)
        save(thing, "Letters")


if __name__ == "__main__":
    for make in (hats, faces, backs, feet, hands, letters):
        make()
