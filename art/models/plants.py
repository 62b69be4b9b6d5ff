"""Trees, bushes, flowers and grass, and what grows in the beds of the botanical garden."""
import os

from kit import *
from kit import island_shape as land
from kit.posing import wave, way
from kit.thing import MODELS, rotation


def crown(tree, leaves, size=1.0):
    """A few soft balls of leaves."""
    top = mix(leaves, "white", .12)
    for x, y, z, r, detail, paint in ((0, 1.75, 0, .78, 1, leaves), (.5, 1.42, .22, .48, 0, leaves),
                                      (-.46, 1.5, .2, .52, 0, top)):
        tree.add(ball(detail), paint, at=(x, y, z), size=(r * size, r * .86 * size, r * size), turn=(9, 40 * x, 14), jitter=.05, shade=.45)
    return tree


def round_tree(name, leaves, trunk="bark"):
    tree = Thing(name)
    tree.add(turned([(.15, 0), (.09, .25), (.08, 1.1)], 6), trunk, smooth=True)
    return crown(tree, leaves).save()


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


GARDEN = os.path.join(MODELS, "Garden")
AROUND = [(0, 0), *((.29 * math.sin(a), .29 * math.cos(a)) for a in np.arange(5) * 2 * math.pi / 5 + .3)]  # six in a bed


def blade(long, high, wide, end):
    """A leaf or petal that grows along x, highest in its middle, folded along its back."""
    return two_sided(([(0, 0, 0), (long * .5, high, wide), (long * .55, high * 1.12, 0), (long * .5, high, -wide), (long, end, 0)], [(0, 1, 2), (0, 2, 3), (1, 4, 2), (2, 4, 3)]), .008)


def leaves(t, x, z, count, long, up=.6, colour="leaf", end=.9):
    """Long ones from the ground, bent outwards."""
    for k in range(count):
        t.add(blade(long, long * up, .06, long * up * end), colour, at=(x, 0, z), turn=(0, 360 / count * k + 90 * x + 30, 0), shade=.35)


def stem(t, x, z, high, bend=0.0, thick=.018, colour="leaf_dark"):
    t.add(hose([(x, 0, z), (x + bend * .3, high * .6, z), (x + bend, high, z)], thick, 4), colour, shade=.3)
    return x + bend, high, z


def sprouts(t, colour="lime"):
    """Two first leaves each."""
    for k, (x, z) in enumerate(AROUND):
        t.add(hose([(x, 0, z), (x, .1 + .02 * (k % 3), z)], .012, 3), colour)
        for side in (0, 180):
            t.add(blade(.12, .05, .04, .04), colour, at=(x, .09 + .02 * (k % 3), z), turn=(0, side + 50 * k, 0), shade=0)


def cup(t, at, size, colour, inside=None, open_=1.0, petals=6, turn=(0, 0, 0)):
    """A blossom of petals around a middle, more or less open."""
    spin = rotation(turn)
    for k in range(petals):
        lean = 62 * open_ + (8 if k % 2 else 0)
        petal = blade(.95, -.12, .32, .02)
        t.add((petal[0] @ rotation((0, 0, 90 - lean)).T @ rotation((0, 360 / petals * k, 0)).T @ spin.T, petal[1]), colour if k % 2 or not inside else inside, at=at, size=size, shade=.15)
    return spin


def tulips():
    """The shy one opens last, and only when nobody looks."""
    plant = Thing("Tulip")
    sprouts(plant.part("Stage1"))
    colours = ("rose", "honey", "coral", "white", "pink", "lilac")
    for stage in (2, 3):
        t = plant.part(f"Stage{stage}")
        for k, (x, z) in enumerate(AROUND):
            high = (.34 if stage == 2 else .52) + .05 * (k % 3)
            leaves(t, x, z, 2, .26 if stage == 2 else .34, 1.0)
            at = stem(t, x, z, high, .03 * (-1) ** k)
            bud = stage == 2 or k == 4
            t.add(turned([(0, -.02), (.06, .03), (.065, .1), (0, .2)], 6), "lime" if stage == 2 else colours[k], at=at, size=stage * .5, shade=.3) if bud else cup(t, at, .3, colours[k], open_=.34, petals=5)
    plant.save(GARDEN)


def sunflowers():
    """They look to the whale's head, where the morning comes from."""
    plant = Thing("Sunflower")
    sprouts(plant.part("Stage1"))
    places = ((0, -.16), (.27, .06), (-.27, .1), (.02, .28))
    for stage, high in ((2, .42), (3, .78), (4, 1.15)):
        t = plant.part(f"Stage{stage}")
        for k, (x, z) in enumerate(places):
            tall = high * (1, .8, .88, .6)[k]
            x, y, z = stem(t, x, z, tall, .02 * (-1) ** k, .026)
            for side in range(2 if stage == 2 else 3):
                t.add(blade(.27, .05, .09, -.03), "leaf", at=(x, tall * (.3 + .2 * side), z), turn=(0, 130 * side + 70 * k, 0))
            if stage == 3:
                t.add(ball(0), "leaf", at=(x, y + .03, z), size=(.08, .09, .08)), t.add(cone(5), "honey", at=(x, y + .09, z), size=(.05, .07, .05))
            if stage == 4:
                size = (.25, .21, .23, .2)[k]
                look = rotation((62, 14 * x, 0))
                for n in range(11):
                    leaf = blade(1.15, .06, .24, .02)
                    t.add((leaf[0] @ rotation((0, 360 / 11 * n, 0)).T @ look.T, leaf[1]), "yellow" if n % 2 else "honey", at=(x, y, z + .03), size=size, shade=0)
                disc = turned([(.56, -.1), (.5, .1), (0, .18)], 9)
                t.add((disc[0] @ look.T, disc[1]), "wood_dark", at=(x, y, z + .03), size=size, shade=0)
    plant.save(GARDEN)


def bellflowers():
    """They ring, but so quietly that only bees have heard it."""
    plant = Thing("Bellflower")
    sprouts(plant.part("Stage1"), "leaf")
    for stage in (2, 3):
        t = plant.part(f"Stage{stage}")
        for k, (x, z) in enumerate(AROUND):
            leaves(t, x, z, 3, .18, .5, "moss")
            high = (.3, .62)[stage - 2] * (1.15, 1, .85)[k % 3]
            out = 1 + .5 * (stage - 2)
            top = (x * out, high, z * out)
            t.add(hose([(x, 0, z), (x * (.9 + .1 * out), high * .8, z * (.9 + .1 * out)), top], .014, 3), "leaf_dark", shade=.2)
            for n in range(1 if stage == 2 else 3):
                a, y = 2.4 * n + k, high * (1 - .16 * n)
                at = (top[0] * (1 - .05 * n) + .07 * math.sin(a), y, top[2] * (1 - .05 * n) + .07 * math.cos(a))
                if stage == 2:
                    t.add(ball(0), "lavender", at=top, size=.04, shade=0)
                else:
                    t.add(turned([(.115, -.13), (.06, -.05), (0, .04)], 6), ("sky", "lilac", "blue")[k % 3], at=at, shade=.25)
    plant.save(GARDEN)


def moonlilies():
    """Takes its time. When it opens, the moon is said to come nearer, to look."""
    plant = Thing("Moonlily")
    sprouts(plant.part("Stage1"), "mint")
    for stage in (2, 3, 4, 5):
        t = plant.part(f"Stage{stage}")
        leaves(t, 0, 0, 7, (.3, .42, .46, .5)[stage - 2], .5, "teal", .5)
        if stage > 2:
            for k, (x, z) in enumerate(((0, -.04), (.32, .14), (-.3, .2))):
                high = (.4, .62, .7)[stage - 3] * (1, .68, .8)[k]
                at = stem(t, x * .4, z * .4, high, x * .7, .022, "teal")
                if stage < 5:
                    t.add(turned([(0, -.02), (.05, .04), (.06, .13), (0, .26)], 6), ("mint", "lavender")[stage - 3], at=at, size=(.8, 1.2)[stage - 3], shade=.2)
                else:
                    size = (.5, .34, .4)[k]
                    cup(t, at, size, "white", "lavender", .8, 7), cup(t, (at[0], at[1] + .03, at[2]), size * .62, "white", None, .42, 5), t.add(ball(0), "glow", at=(at[0], at[1] + .09, at[2]), size=size * .2, shade=0)
    plant.save(GARDEN)


def butterfly():
    """Goes about the garden all day, from flower to flower, and sits down where it likes it. Where it is tells its joint."""
    fly = Thing("Butterfly").joint("FX_CH_ButterFly", (0, 0, 0))
    for side, name in ((1, "Wing_L"), (-1, "Wing_R")):
        fly.joint(name, (0, 0, 0), "FX_CH_ButterFly")
        for shape, colour in (([(0, .02, .02), (.2, .02, .24), (.3, .02, .17), (.26, .02, 0), (0, .02, -.02)], "orange"), ([(0, .018, 0), (.22, .018, -.02), (.24, .018, -.14), (.12, .018, -.22), (0, .018, -.04)], "honey")):
            fly.add(two_sided(([(x * side, y, z) for x, y, z in shape], [(0, 1, 2, 3, 4)[::side]]), .01), colour, joint=name, shade=0)
        fly.add(ball(0), "white", at=(.21 * side, .03, .14), size=(.035, .008, .035), joint=name, shade=0)
    fly.add(ball(0), "ink", size=(.022, .022, .13), joint="FX_CH_ButterFly", shade=0)
    stops = [(*BUTTERFLY[k % len(BUTTERFLY)], 4.0 * k) for k in range(len(BUTTERFLY) + 1)]  # x, y, z, when
    long = stops[-1][3]

    def place(t):
        t %= long
        at = [way(t, *[stop for x, y, z, when in stops for stop in ((when, (x, y, z)[axis]), (when + 1.6, (x, y, z)[axis]))][:-1]) for axis in range(3)]
        on = t % 4 > 1.6
        share = (t % 4 - 1.6) / 2.4
        lift = math.sin(math.pi * share) if on else 0
        return np.array(at) + (.35 * wave(2 * share) * lift, .55 * lift + .1 * wave(3 * share) * lift, .25 * wave(share * 3) * lift), on

    def flutter(t):
        (x, y, z), flies = place(t)
        ahead = place(t + .1)[0] - (x, y, z)
        flap = wave(t * 5, 52) + 14 if flies else 40 + wave(t / .8, 34)
        return {"FX_CH_ButterFly": {"move": (x, y, z), "turn": (0, math.degrees(math.atan2(ahead[0], ahead[2])) if flies else facing(t), 0)}, "Wing_L": {"turn": (0, 0, flap)}, "Wing_R": {"turn": (0, 0, -flap)}}

    def facing(t):
        """It stays as it has come."""
        start = (t // 4) * 4 - .12
        ahead = place(start + .1)[0] - place(start)[0]
        return math.degrees(math.atan2(ahead[0], ahead[2]))
    fly.clip("Fly", long, lambda p: flutter(p * long), round(long * 20))
    fly.save(GARDEN)


# Over the beds, seen from the plot of the garden, and once right before the door.
BUTTERFLY = [(x, land.rise("BotanicalGarden", x, z) + high, z) for (x, z), high in zip([land.BEDS[k] for k in (0, 4, 2, 3, 5, 1)] + [(.4, 2.6)], (.9, 1.0, .8, 1.1, .9, .75, 1.2))]
tulips(), sunflowers(), bellflowers(), moonlilies(), butterfly()

for name, colour in (("TreeRound", "leaf"), ("TreeLime", "lime"), ("TreePink", "pink"), ("TreePeach", "peach"),
                      ("TreeLilac", "lilac")):
    round_tree(name, colour)
pine("TreePine", "pine")
pine("TreePineSmall", "leaf", 2)
palm()
bush("Bush", "leaf")
bush("BushBerries", "moss", "rose")
bush("BushBlossom", "lime", "white")
for name, petals in (("FlowerPink", "rose"), ("FlowerWhite", "white"), ("FlowerBlue", "sky"), ("FlowerYellow", "yellow")):
    flower(name, petals)
tuft()
