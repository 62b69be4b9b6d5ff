"""Trees, bushes, flowers and grass."""
from kit import *


def round_tree(name, leaves, trunk="bark"):
    """A trunk under a few soft balls of leaves."""
    tree = Thing(name)
    tree.add(turned([(.15, 0), (.09, .25), (.08, 1.1)], 6), trunk, smooth=True)
    top = mix(leaves, "white", .12)
    for x, y, z, r, detail, paint in ((0, 1.75, 0, .78, 1, leaves), (.5, 1.42, .22, .48, 0, leaves),
                                      (-.46, 1.5, .2, .52, 0, top)):
        tree.add(ball(detail), paint, at=(x, y, z), size=(r, r * .86, r), turn=(9, 40 * x, 14), jitter=.05, shade=.45)
    return tree.save()


def pine(name, leaves, levels=3):
    tree = Thing(name)
    tree.add(turned([(.11, 0), (.09, .6)], 6), "bark", smooth=True)
    for k in range(levels):
        r = .72 - .17 * k
        tree.add(turned([(0, .12), (r, 0), (r * .42, .42), (0, .78)], 8, k * .4), mix(leaves, "lime", .12 * k),
                 at=(0, .42 + .5 * k, 0), shade=.4)
    return tree.save()


def palm():
    tree = Thing("TreePalm")
    curve = [(0, 0, 0), (.06, .6, 0), (.18, 1.2, 0), (.4, 1.75, 0)]
    tree.add(hose(curve, (.14, .1, .09, .1), 6), "wood", smooth=True)
    for k in range(6):
        a = 2 * math.pi * k / 6
        leaf = [(0, 0, 0), (.16, .1, .42), (0, -.02, .55), (-.16, .1, .42), (.13, -.2, .86), (-.13, -.2, .86),
                (0, -.5, 1.08)]
        faces = [(0, 2, 1), (0, 3, 2), (1, 2, 4), (2, 3, 5), (2, 5, 6, 4)]
        tree.add(two_sided((leaf, faces)), "leaf" if k % 2 else "moss", at=(.4, 1.78, 0), turn=(0, math.degrees(a), 0),
                 shade=.25)
    for a in (20, 140, 260):
        tree.add(ball(0), "wood_dark", at=(.4 + .12 * math.sin(math.radians(a)), 1.68, .12 * math.cos(math.radians(a))),
                 size=.1)
    return tree.save()


def bush(name, leaves, berries=None):
    plant = Thing(name)
    for x, z, r in ((0, 0, .42), (.34, .06, .28), (-.32, .1, .3)):
        plant.add(ball(1 if r > .4 else 0), leaves, at=(x, r * .62, z), size=(r, r * .8, r), turn=(10, 60 * x, 8), jitter=.05,
                  shade=.4)
    if berries:
        for x, y, z in ((.1, .5, .3), (-.2, .42, .32), (.36, .36, .22), (-.05, .66, .1), (-.4, .4, .26), (.2, .3, .38)):
            plant.add(turned([(0, -1), (1, 0), (0, 1)], 4), berries, at=(x, y, z), size=.065, smooth=True, shade=0)
    return plant.save()


def flower(name, petals):
    """Three blossoms of five petals, small enough for hundreds."""
    plant = Thing(name)
    for x, z, h in ((0, 0, .34), (.16, .1, .24), (-.13, .12, .2)):
        plant.add(turned([(.014, 0), (.01, h)], 3), "moss", at=(x, 0, z), smooth=True)
        star = [(r * math.sin(math.pi * k / 5), .02 * (k % 2), r * math.cos(math.pi * k / 5)) for k, r in
                enumerate([.11, .05] * 5)]
        plant.add((star, [tuple(range(10))]), petals, at=(x, h, z), turn=(28, 0, 200 * x), shade=0)
        plant.add(turned([(.038, 0), (0, .03)], 5), "honey", at=(x, h + .005, z), turn=(28, 0, 200 * x), smooth=True, shade=0)
    return plant.save()


def tuft():
    plant = Thing("GrassTuft")
    for k, (x, z, h, lean) in enumerate(((0, 0, .3, 0), (.07, .03, .22, -20), (-.07, .02, .24, 22), (.02, -.06, .2, 8),
                                         (-.03, .07, .18, -9))):
        plant.add(turned([(.035, 0), (0, h)], 3), "moss" if k % 2 else "meadow", at=(x, 0, z), turn=(lean / 2, 40 * k, lean), smooth=True,
                  shade=.35)
    return plant.save()


for name, leaves in (("TreeRound", "leaf"), ("TreeLime", "lime"), ("TreePink", "pink"), ("TreePeach", "peach"),
                     ("TreeLilac", "lilac")):
    round_tree(name, leaves)
pine("TreePine", "pine")
pine("TreePineSmall", "leaf", 2)
palm()
bush("Bush", "leaf")
bush("BushBerries", "moss", "rose")
bush("BushBlossom", "lime", "white")
for name, petals in (("FlowerPink", "rose"), ("FlowerWhite", "white"), ("FlowerBlue", "sky"), ("FlowerYellow", "yellow")):
    flower(name, petals)
tuft()
