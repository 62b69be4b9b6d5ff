"""The facilities of the island. Each stands on a plot of about four metres across, its face towards +z."""
from kit import *
from kit.building import *


def finish(thing, worker=(1.2, 0, 1.9), height=3.6):
    """Every facility knows where its worker stands, what a camera looks at and from where, and where its button floats."""
    thing.mark("WorkerPoint", worker).mark("LookAt", (0, height * .45, 0)).mark("ViewPoint", (1.5, height * .9 + 2, 9), 180)
    thing.mark("UIFunctionTarget", (0, height, 0))
    thing.save()


def fishing_hole():
    t = Thing("FishingHole")
    pool(t, (0, 0, .5), 1.35, "rock", "sea")
    for k in range(5):
        t.add(box(), "plank" if k % 2 else "wood", at=(-.9 + .45 * k, .34, -1.1), size=(.42, .1, 1.5))
    for x in (-1.0, 1.0):
        post(t, (x, 0, -1.7), 2.0), post(t, (x, 0, -.55), 1.75)
    awning(t, "blue", (0, 2.05, -1.8), 2.5, 1.5, .3, 7)
    t.add(hose([(.5, .42, -.6), (.62, 1.25, -.1), (.5, 1.75, .45), (.25, 1.9, .8)], (.04, .03, .022, .012), 5), "wood_dark")
    t.add(hose([(.25, 1.9, .8), (.2, .2, .85)], .008, 3), "white", shade=0)
    t.add(ball(0), "red", at=(.2, .2, .85), size=.09, shade=0)
    t.add(turned([(.18, 0), (.24, .36), (.2, .34), (0, .25)], 9), "teal", at=(-1.45, 0, 1.5))
    fish(t, "orange", (-1.42, .42, 1.5), .42, (0, 20, 75)), fish(t, "sky", (-1.55, .4, 1.42), .36, (0, -40, 100))
    fish(t, "coral", (-.45, .19, .7), .42, (-90, 30, 0))
    rocks(t, [(1.6, 0, 1.3, .3), (1.75, 0, .6, .22), (-1.7, 0, .2, .26)])
    finish(t, (.1, .4, -.75), 2.9)


def restaurant():
    t = Thing("Restaurant")
    cottage(t, "red", width=2.9, depth=2.0, at=(-.35, 0, -.8))
    awning(t, "red", (-.35, 1.62, .25), 2.9, .75, .3, 8)
    t.add(turned([(.0, 0), (.42, .06), (.52, .32), (.47, .5), (.53, .54), (.53, .6), (0, .6)], 12), "iron", at=(-.35, 2.5, .1), shade=.2)
    t.add(ball(1), "wall", at=(-.35, 3.12, .1), size=(.42, .12, .42)), t.add(ball(0), "gold", at=(-.35, 3.28, .1), size=.08)
    table(t, (1.45, 0, 1.1), seats=3), table(t, (-1.0, 0, 1.5), seats=2, stool="honey")
    parasol(t, "yellow", (1.45, 0, 1.1), .9, 2.0)
    crate(t, (1.5, 0, -.4), "red", 20)
    finish(t, (.3, 0, 1.2), 3.9)


def cafe():
    t = Thing("Cafe")
    disc(t, "stone", (0, 0, 0), 2.1, .1, 16)
    t.add(turned([(1.05, 0), (1.05, 1.55), (0, 1.55)], 8, math.pi / 8), "wall", at=(0, .08, -.7))
    t.add(turned([(1.25, 0), (1.3, .14), (.0, .2)], 8, math.pi / 8), "teal", at=(0, 1.62, -.7))
    t.add(turned([(.42, 0), (.62, .2), (.7, .72), (.62, .72), (.56, .58), (0, .56)], 12), "white", at=(0, 1.82, -.7), smooth=False)
    t.add(turned([(.6, 0), (0, .02)], 12), "wood_dark", at=(0, 2.42, -.7), shade=0)
    t.add(hose([(.64, 2.42, -.7), (.98, 2.36, -.7), (.96, 2.02, -.7), (.6, 2.0, -.7)], .075, 5), "white")
    for k in range(3):
        t.add(ball(0), "white", at=(-.1 + .12 * k, 2.72 + .24 * k, -.7), size=.17 - .03 * k, shade=0)
    awning(t, "teal", (0, 1.5, .3), 1.3, .55, .2, 5)
    window(t, (0, 1.0, .27), size=.62), block(t, "wood", (1.1, .1, .4), (0, .56, .4))
    table(t, (1.2, .1, 1.0), seats=2, stool="teal"), table(t, (-1.2, .1, .95), seats=2, stool="peach")
    parasol(t, "pink", (-1.2, .1, .95), .75, 1.75)
    finish(t, (.3, .1, 1.2), 3.6)


def garden():
    t = Thing("BotanicalGarden")
    disc(t, "stone", (0, 0, -.5), 1.55, .16, 12)
    dome = turned([(1.4, 0), (1.38, .7), (1.15, 1.3), (.68, 1.75), (0, 1.92)], 12)
    t.add(dome, [mix("glass", "white", .45 * ((k + k // 12) % 2)) for k in range(48)], at=(0, .14, -.5), shade=.1)
    for y, r in ((.84, 1.42), (1.45, 1.16)):
        t.add(ring(r, .045, 12, 4), "white", at=(0, y, -.5), shade=0)
    t.add(turned([(0, 0), (.12, .1), (0, .34)], 6), "pink", at=(0, 2.05, -.5))
    door(t, (0, .15, .87), "green", .62, 1.05)
    for s in (-1, 1):
        block(t, "wood", (1.15, .26, .62), (s * 1.2, 0, 1.35), round=.04)
        block(t, "earth", (1.0, .06, .48), (s * 1.2, .24, 1.35), round=.02)
        for k in range(3):
            t.add(cone(5), "leaf", at=(s * 1.2 - .32 + .32 * k, .28, 1.35), size=(.05, .3, .05))
            t.add(ball(0), ("rose", "honey", "lilac")[k], at=(s * 1.2 - .32 + .32 * k, .62, 1.35), size=.12)
    t.add(turned([(.13, 0), (.15, .24), (0, .24)], 8), "blue", at=(.1, 0, 1.75)), t.add(hose([(.2, .1, 1.75), (.44, .3, 1.75)], .03, 5), "blue")
    finish(t, (-.5, 0, 1.7), 2.9)


def aquarium():
    t = Thing("Aquarium")
    t.add(turned([(1.75, 0), (1.75, .3), (1.5, .42), (0, .42)], 16), "stone")
    t.add(turned([(1.2, 0), (1.55, .5), (1.62, 1.05), (1.45, 1.65), (1.2, 1.95)], 16),
          lambda p: mix("sea", "glass", .25 + .35 * (p[1] - .4) / 2), at=(0, .42, 0), shade=0, smooth=True)
    t.add(turned([(1.2, 0), (0, .02)], 16), "glass", at=(0, 2.3, 0), shade=0)
    t.add(ring(1.2, .09, 16, 5), "white", at=(0, 2.37, 0), shade=0)
    for a, y, paint, size in ((-30, 1.45, "orange", .62), (22, 1.15, "yellow", .48), (62, 1.7, "coral", .42), (-75, 1.0, "lilac", .5),
                              (140, 1.4, "orange", .6), (-140, 1.6, "yellow", .5)):
        r, s = 1.6 - .12 * abs(y - 1.45), math.radians(a)
        fish(t, paint, (r * math.sin(s), y, r * math.cos(s)), size, (0, a, 0))
        t.add(ball(0), "ink", at=((r + .06) * math.sin(s + .1 * size), y + .03, (r + .06) * math.cos(s + .1 * size)), size=.035, shade=0)
    for a in (0, 50, -52, 100, -105, 180):
        s = math.radians(a)
        t.add(turned([(.09, 0), (.05, .3), (0, .42)], 5), "coral" if a % 4 else "moss", at=(1.34 * math.sin(s), .45, 1.34 * math.cos(s)))
    for s in (-1, 1):
        t.add(ball(0), "shell", at=(s * 1.5, .38, .95), size=(.2, .12, .2))
    t.add(star(.24, .1), "yellow", at=(0, .36, 1.72), turn=(-30, 0, 0))
    finish(t, (1.4, 0, 1.7), 3.2)


def library():
    t = Thing("Library")
    block(t, "stone", (3.3, .2, 2.5), (0, 0, -.4)), block(t, "wall", (2.9, 1.7, 2.0), (0, .18, -.4), round=.09)
    # The roof is an open book, lying on its pages.
    for s in (-1, 1):
        for lift, paint, long, deep in ((0, "wall", 1.72, 2.5), (.17, "blue", 1.85, 2.7)):
            t.add(box(), paint, at=(s * .84, 2.34 + lift, -.4), turn=(0, 0, -s * 26), size=(long, .17, deep), shade=.12)
    t.add(slab([(-1.35, 0), (1.35, 0), (0, .62)], 1.9), "wall", at=(0, 1.85, -.4), shade=0)
    t.add(box(), "red", at=(.1, 2.72, .98), size=(.16, .62, .04)), t.add(hose([(0, 2.9, -1.7), (0, 2.9, .95)], .09, 6), "blue")
    door(t, (0, .2, .62), "blue", .8, 1.25)
    for s in (-1, 1):
        window(t, (s * .95, 1.15, .6), size=.44)
        post(t, (s * .62, .2, .95), 1.6, "white", .09)
    block(t, "stone", (1.6, .12, .55), (0, 1.8, .85), round=.03), block(t, "stone", (1.6, .12, .6), (0, 0, 1.05), round=.03)
    for k, paint in enumerate(("red", "yellow", "teal", "purple")):
        t.add(box(), paint, at=(1.5, .07 + .13 * k, 1.3), turn=(0, 25 * k, 0), size=(.5, .12, .36))
    finish(t, (-.9, 0, 1.7), 3.5)


def sound_hall():
    t = Thing("SoundHall")
    disc(t, "wood", (0, 0, .1), 1.95, .28, 16)
    disc(t, "plank", (0, .26, .1), 1.8, .06, 16)
    rows, points = [], []
    for k in range(9):
        a = math.pi * k / 8
        rows.append([len(points) + i for i in range(5)])
        for i in range(5):
            b = math.pi / 2 * i / 4
            flare = 1 + .10 * (k % 2) * math.cos(b)
            points.append((1.75 * math.cos(a) * math.cos(b) * flare, 2.15 * math.sin(a) * math.cos(b) * flare, -1.5 * math.sin(b)))
    faces = skin(rows, closed=False)
    paint = [("pink", "wall")[k // 4 % 2] for k in range(32)][:len(faces)]
    t.add(two_sided((points, faces), .08), paint * 2, at=(0, .3, .1), shade=.15)
    t.add(turned([(.34, 0), (.38, .2), (.34, .42), (0, .42)], 10), "red", at=(-.75, .32, .1)), disc(t, "white", (-.75, .73, .1), .34, .04, 10)
    t.add(turned([(.16, 0), (.05, .06), (.04, .95), (.0, 1.0)], 6), "iron", at=(.6, .32, .5)), t.add(ball(0), "ink", at=(.6, 1.36, .5), size=.1)
    for x, y in ((-.28, 3.0), (.42, 2.85)):
        t.add(ball(0), "purple", at=(x, y, .1), size=(.17, .13, .1)), t.add(box(), "purple", at=(x + .14, y + .3, .1), size=(.05, .6, .06))
    t.add(box(), "purple", at=(.2, 3.52, .1), turn=(0, 0, -11), size=(.78, .12, .07))
    for x in (-1.5, -.5, .5, 1.5):
        t.add(ball(0), "glow", at=(x, .26, 1.8 - abs(x) * .35), size=.1, shade=0, material="Light")
    finish(t, (0, .32, .7), 3.7)


def photosynthesis_square():
    t = Thing("PhotosynthesisSquare")
    disc(t, "stone", (0, 0, 0), 2.3, .1, 20), disc(t, "honey", (0, .08, 0), 1.05, .05, 16)
    for k in range(8):
        a = k * 45
        t.add(([(-.24, 0, 1.2), (.24, 0, 1.2), (0, 0, 1.85)], [(0, 1, 2)]), "yellow", at=(0, .13, 0), turn=(0, a, 0), shade=0)
    for k, (a, h) in enumerate(((150, 2.5), (180, 3.0), (210, 2.4))):
        x, z = 2.0 * math.sin(math.radians(a)), 2.0 * math.cos(math.radians(a))
        t.add(hose([(x, 0, z), (x + .08, h * .6, z), (x, h, z + .1)], .06, 5), "moss")
        for s in (-1, 1):
            t.add(wing([(0, 0, .02, -.02, .02), (.25, .12, .16, -.16, .04), (.55, .08, .01, -.01, .01)]), "leaf", at=(x, h * .45, z), size=(s, 1, 1))
        petals = [(r * math.cos(b), r * math.sin(b)) for b, r in zip(np.arange(20) * math.pi / 10, (.62, .42) * 10)]
        t.add(slab(petals, .07), "yellow", at=(x, h, z + .16), turn=(-24, 0, 0), shade=.1)
        t.add(slab([(.3 * math.cos(b), .3 * math.sin(b)) for b in np.arange(10) * math.pi / 5], .16), "wood_dark", at=(x, h, z + .18), turn=(-24, 0, 0))
    for s in (-1, 1):
        block(t, "plank", (.45, .1, 1.3), (s * 1.9, .36, .3)), block(t, "white", (.35, .3, .15), (s * 1.9, .08, -.1)), block(t, "white", (.35, .3, .15), (s * 1.9, .08, .7))
    finish(t, (1.2, .1, 1.4), 3.7)


def hatchery():
    t = Thing("Hatchery")
    disc(t, "sand", (0, 0, 0), 2.0, .14, 16)
    rows, points = [], []
    for k in range(11):
        a = math.pi * (k / 10 * .9 + .05)
        rows.append([len(points) + i for i in range(4)])
        for r, y in ((.1, 0), (.9, -.28), (1.5, -.18), (1.75 if k % 2 else 1.6, .05)):
            points.append((r * math.cos(a), y, r * math.sin(a)))
    faces = skin(rows, closed=False)
    paint = [mix("pink", "shell", .8 * (k // 3 % 2)) for k in range(len(faces))] * 2
    t.add(two_sided((points, faces), .05), paint, at=(0, .45, -.85), size=(1, 1, 1.1), shade=.2)
    t.add(two_sided((points, faces), .05), paint, at=(0, .62, -.9), turn=(-74, 0, 0), size=(1.08, 1, 1.15), shade=.1)
    t.add(turned([(0, 0), (.4, .12), (.55, .5), (.42, .95), (.2, 1.2), (0, 1.26)], 10), "cream", at=(0, .36, .0), smooth=True, shade=.2)
    for x, y, s in ((.3, .9, .1), (-.25, 1.15, .08), (-.1, .7, .12)):
        t.add(ball(0), "mint", at=(x, y, .0 + .5 - abs(x) * .4), size=(s, s, .05), shade=0)
    t.add(hose([(0, 1.58, 0), (.02, 1.78, 0)], .03, 5), "leaf")
    for s in (-1, 1):
        t.add(wing([(0, 0, .02, -.02, .02), (.12, .08, .08, -.08, .03), (.28, .04, .01, -.01, .01)]), "leaf", at=(0, 1.76, 0), size=(s, 1, 1))
        t.add(ball(0), "white", at=(s * 1.3, .24, .9), size=.14), t.add(star(.22, .1), "orange", at=(s * 1.0, .2, 1.45), turn=(-70, 0, 0))
    finish(t, (1.3, .1, 1.3), 3.4)


def nursery():
    t = Thing("Nursery")
    cottage(t, "yellow", "mint", 2.3, 1.7, 1.35, (-.5, 0, -.9))
    pool(t, (.95, 0, 1.05), .62, "pink", "sky", 12)
    t.add(ball(0), "yellow", at=(.85, .24, 1.1), size=(.14, .1, .12)), t.add(ball(0), "yellow", at=(.94, .38, 1.14), size=.075)
    for (x, y, z), paint in zip(((-1.5, 0, 1.0), (-1.05, 0, 1.15), (-1.3, .4, 1.08)), ("red", "blue", "yellow")):
        block(t, paint, (.4, .4, .4), (x, y, z), 20 * x, .04)
    for x in (1.05, 1.95):
        post(t, (x, 0, -.9), 1.7, "white", .05)
    t.add(hose([(.95, 1.7, -.9), (2.05, 1.7, -.9)], .06, 5), "white")
    for x in (1.3, 1.7):
        t.add(hose([(x, 1.7, -.9), (x, .55, -.8)], .018, 3), "ink", shade=0)
    block(t, "coral", (.55, .08, .3), (1.5, .5, -.8))
    for k in range(5):
        t.add(two_sided(([(-.13, 0, 0), (.13, 0, 0), (0, -.26, 0)], [(0, 2, 1)])), ("red", "honey", "teal", "lilac", "pink")[k],
              at=(-1.42 + .46 * k, 1.5 - .04 * (2 - abs(k - 2)), .12), shade=0)
    finish(t, (0, 0, 1.3), 3.2)


def hot_spring():
    t = Thing("HotSpring")
    t.add(turned([(1.55, 0), (0, .02)], 14), "teal", at=(0, .22, .35), shade=0)
    t.add(turned([(.8, 0), (0, .02)], 10), mix("teal", "white", .35), at=(.2, .235, .35), shade=0)
    rocks(t, [(1.62 * math.sin(a), 0, .35 + 1.62 * math.cos(a), .42 + .1 * (k % 3)) for k, a in enumerate(np.arange(14) * math.pi / 7)], "rock")
    for s in (-1, 1):
        post(t, (s * 1.15, 0, -1.55), 2.35, "red", .11)
    block(t, "red", (3.1, .2, .26), (0, 2.3, -1.55), round=.05), block(t, "red", (2.7, .14, .18), (0, 1.8, -1.55), round=.04)
    for k, paint in enumerate(("blue", "wall", "blue")):
        t.add(box(), paint, at=(-.68 + .68 * k, 1.45, -1.55), size=(.6, .7, .04))
    for x, y, z, r in ((.2, .8, .4, .24), (-.3, 1.15, .2, .19), (.35, 1.5, .1, .15), (-.6, .6, .7, .16)):
        t.add(ball(1), "white", at=(x, y, z), size=r, smooth=True, shade=0)
    t.add(turned([(.2, 0), (.24, .26), (0, .24)], 8), "wood", at=(1.9, 0, -.9))
    t.add(ball(0), "yellow", at=(-.5, .3, .9), size=(.13, .09, .11)), t.add(ball(0), "yellow", at=(-.42, .43, .94), size=.07)
    finish(t, (1.6, 0, -1.2), 3.1)


def magic_school():
    t = Thing("MagicSchool")
    block(t, "stone", (2.9, .2, 2.4), (0, 0, -.2)), block(t, "wall", (1.9, 1.4, 1.6), (-.45, .18, -.2), round=.08)
    gable(t, "purple", (2.4, 1.15, 2.0), (-.45, 1.55, -.2)), t.add(slab([(-.85, 0), (.85, 0), (0, .85)], 1.45), "wall", at=(-.45, 1.55, -.2), shade=0)
    t.add(turned([(.66, 0), (.6, 2.3), (.78, 2.5), (.78, 2.75), (0, 2.75)], 8), "wall_shade", at=(.85, .15, -.1))
    t.add(turned([(1.0, 0), (.5, .85), (.2, 1.6), (0, 2.0)], 8), "purple", at=(.85, 2.85, -.1), turn=(0, 0, -4), shade=.25)
    t.add(star(.34, .12), "gold", at=(.98, 5.05, -.1), shade=0)
    window(t, (.85, 1.9, .56), size=.34, round=True), window(t, (.85, .95, .6), size=.32, round=True)
    door(t, (-.45, .2, .62), "purple", .72, 1.15), window(t, (-.45, 1.95, .54), size=.3, round=True)
    t.add(turned([(.3, 0), (.4, .28), (.34, .44), (0, .4)], 10), "iron", at=(-1.5, .05, 1.3)), t.add(turned([(.33, 0), (0, .03)], 10), "lime", at=(-1.5, .44, 1.3), shade=0)
    for x, y, r in ((-1.42, .62, .1), (-1.6, .82, .07), (-1.45, 1.0, .05)):
        t.add(ball(0), "lime", at=(x, y, 1.3), size=r, shade=0)
    for x, y, s in ((-1.5, 2.9, .16), (1.95, 3.2, .13), (-.9, 3.5, .11)):
        t.add(star(s, .05), "glow", at=(x, y, .3), shade=0)
    finish(t, (.6, .1, 1.6), 5.4)


def altar():
    t = Thing("Altar")
    for k in range(3):
        disc(t, mix("stone", "white", .2 * k), (0, .2 * k, 0), 2.1 - .45 * k, .2, 16)
    for a in (45, 135, 225, 315):
        x, z = 1.55 * math.sin(math.radians(a)), 1.55 * math.cos(math.radians(a))
        t.add(turned([(.2, 0), (.13, .1), (.12, 1.5), (.2, 1.62), (0, 1.64)], 7), "white", at=(x, .2, z))
        t.add(ball(0), "sky", at=(x, 2.02, z), size=.17, shade=.1)
    t.add(turned([(.3, 0), (.2, .3), (.62, .62), (.56, .64), (.2, .5), (0, .5)], 10), "stone", at=(0, .58, 0))
    t.add(turned([(.5, 0), (0, .02)], 10), "sea", at=(0, 1.13, 0), shade=0)
    t.add(turned([(0, 0), (.26, .1), (.38, .34), (.28, .62), (.1, .95), (0, 1.2)], 9), "drop", at=(0, 1.5, 0), smooth=True, shade=.3)
    t.add(ball(0), "white", at=(-.13, 1.98, .28), size=(.07, .11, .04), shade=0)
    for a in (0, 120, 240):
        t.add(ball(0), "drop", at=(.62 * math.sin(math.radians(a)), 1.75 + a / 500, .62 * math.cos(math.radians(a))), size=.08, shade=0)
    finish(t, (0, .2, 1.8), 3.2)


def quarry():
    t = Thing("Quarry")
    rocks(t, [(-.2, 0, -1.2, 1.5), (1.15, 0, -.9, 1.0), (-1.4, 0, -.7, 1.0), (.3, .8, -1.3, 1.0), (1.7, 0, .1, .45), (-1.8, 0, .4, .4)], "rock")
    crystals(t, "lilac", (-.75, .75, -.1), 1.1), crystals(t, "sky", (.95, .6, .0), 1.0), crystals(t, "pink", (.25, 1.75, -.6), 1.0)
    block(t, "wood", (1.0, .5, .7), (.35, .26, 1.25), 18), crystals(t, "lilac", (.3, .68, 1.25), .6, 3), crystals(t, "sky", (.55, .66, 1.2), .5, 2)
    for x, z in ((-.05, 1.7), (.65, 1.5)):
        t.add(slab([(.18 * math.cos(a), .18 * math.sin(a)) for a in np.arange(8) * math.pi / 4], .08), "iron", at=(x, .18, z), turn=(0, 18, 0))
    t.add(hose([(-1.25, .05, 1.1), (-1.0, 1.0, .75)], .045, 5), "wood"), t.add(hose([(-1.35, .82, .6), (-1.02, 1.0, .74), (-.66, .86, .86)], (.02, .07, .02), 5), "iron")
    for x in (-1.0, 0, 1.0):
        t.add(box(), "wood_dark", at=(x + .3, .03, 1.35 - .32 * x), turn=(0, 18, 0), size=(.14, .06, .9))
    finish(t, (-.7, 0, 1.5), 3.0)


def store():
    t = Thing("Store")
    block(t, "stone", (3.2, .16, 2.4), (0, 0, -.5)), block(t, "wall", (2.8, 2.0, 1.9), (0, .12, -.6), round=.09)
    block(t, "orange", (3.1, .24, 2.2), (0, 2.05, -.6), round=.07)
    awning(t, "orange", (0, 1.85, .34), 3.0, .85, .36, 8)
    door(t, (-.85, .15, .36), "teal", .72, 1.2), window(t, (.22, .95, .34), size=.56, glass="glass"), window(t, (1.0, .95, .34), size=.56, glass="glass")
    # A shopping bag on the roof says what this is.
    block(t, "pink", (.9, .85, .4), (0, 2.3, -.3), round=.05), t.add(hose([(-.2, 3.1, -.3), (-.17, 3.38, -.3), (.17, 3.38, -.3), (.2, 3.1, -.3)], .035, 5), "rose")
    t.add(star(.24, .1), "white", at=(0, 2.72, -.1), shade=0)
    crate(t, (.35, 0, 1.15), "red"), crate(t, (1.0, 0, 1.15), "lime"), crate(t, (.68, .3, 1.12), "orange")
    finish(t, (-.4, 0, 1.5), 3.8)


def landmark():
    t = Thing("Landmark")
    rocks(t, [(1.5 * math.sin(a), 0, 1.5 * math.cos(a), .55) for a in np.arange(7) * .9])
    bands = turned([(1.25, 0), (1.15, .9), (1.04, 1.8), (.95, 2.7), (.86, 3.6), (.78, 4.4)], 12)
    t.add(bands, [("white", "red")[k // 12 % 2] for k in range(len(bands[1]))], at=(0, .1, 0), shade=.12)
    disc(t, "navy", (0, 4.45, 0), 1.08, .16, 12)
    t.add(ring(1.02, .04, 12, 4), "white", at=(0, 4.92, 0), shade=0)
    for a in np.arange(6) * math.pi / 3:
        post(t, (1.02 * math.sin(a), 4.6, 1.02 * math.cos(a)), .32, "white", .03)
    t.add(turned([(.55, 0), (.55, .8), (0, .8)], 8), "glow", at=(0, 4.6, 0), shade=0, material="Light")
    t.add(turned([(.82, 0), (.34, .5), (0, .72)], 10), "red", at=(0, 5.4, 0)), t.add(ball(0), "gold", at=(0, 6.2, 0), size=.13)
    door(t, (0, .12, 1.22), "blue", .74, 1.2)
    for y, a in ((1.9, 0), (3.2, 0), (2.5, 100), (2.6, -100)):
        r = 1.2 - .105 * y
        window(t, (r * math.sin(math.radians(a)), y, r * math.cos(math.radians(a))), a, .36, round=True)
    finish(t, (.9, 0, 2.0), 6.8)


def statue():
    t = Thing("Statue")
    pool(t, (0, 0, 0), 1.5, "stone", "sea", 16), t.add(turned([(.5, 0), (.36, .3), (.36, .75), (.6, .95), (0, .95)], 10), "white")
    stone = "#b9c9d8"
    t.add(ball(1), stone, at=(0, 1.4, .1), size=(.52, .46, .72), smooth=True, shade=.25)
    t.add(hose([(0, 1.4, -.4), (0, 1.55, -.85), (0, 1.95, -1.05)], (.3, .16, .08), 7), stone, smooth=True)
    for s in (-1, 1):
        t.add(wing([(0, 0, .1, -.1, .1), (.3, .14, .06, -.16, .06), (.46, .2, -.1, -.16, .02)]), stone, at=(0, 1.95, -1.05), size=(s, 1, 1))
        t.add(wing([(0, 0, .16, -.14, .1), (.3, -.1, .02, -.2, .06), (.42, -.16, -.12, -.18, .02)]), stone, at=(s * .42, 1.28, .15), size=(s, 1, 1))
        t.add(ball(0), "navy", at=(s * .37, 1.5, .55), size=(.05, .07, .05), shade=0)
    t.add(hose([(0, 1.8, .2), (0, 2.2, .2)], (.04, .08), 5), "drop", shade=0)
    for a in np.arange(5) * 1.257:
        t.add(hose([(0, 2.2, .2), (.25 * math.sin(a), 2.42, .2 + .25 * math.cos(a)), (.5 * math.sin(a), 2.12, .2 + .5 * math.cos(a))], (.06, .055, .02), 4), "drop", shade=0)
    finish(t, (1.6, 0, 1.6), 2.9)


def nest():
    t = Thing("Nest")
    t.add(turned([(.62, 0), (.5, .2), (.46, .5), (0, .5)], 9), "bark"), t.add(turned([(.42, 0), (0, .01)], 9), "plank", at=(0, .5, 0), shade=0)
    t.add(turned([(.45, 0), (.72, .2), (.74, .36), (.56, .38), (.4, .2), (0, .16)], 11), "wood", at=(0, .46, 0), jitter=.03, shade=.3)
    for k in range(7):
        a = .9 * k
        t.add(hose([(.62 * math.sin(a), .72, .62 * math.cos(a)), (.78 * math.sin(a + .7), .82, .78 * math.cos(a + .7))], .025, 4), "plank")
    for (x, z), paint in zip(((0, .16), (.19, -.1), (-.2, -.08)), ("sky", "cream", "pink")):
        t.add(turned([(0, 0), (.13, .06), (.15, .18), (.08, .32), (0, .36)], 8), paint, at=(x, .62, z), smooth=True)
    finish(t, (0, 0, 1.2), 1.6)


for build in (fishing_hole, restaurant, cafe, garden, aquarium, library, sound_hall, photosynthesis_square, hatchery, nursery,
              hot_spring, magic_school, altar, quarry, store, landmark, statue, nest):
    build()
