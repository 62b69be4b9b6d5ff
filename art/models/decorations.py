"""What players set upon the whale: two metres high at most, plain and bright enough to be known from far away. Each brings the ground that it
grows from, which reaches into the skin, since that is round."""
import os

from kit import *
from kit.building import *
from kit.posing import wave
from kit.thing import MODELS, rotation


def ground(name, paint, wide, deep=None, high=.14, joint=None, rise=0.0):
    """A thing on a low mound without corners, and what has spread from there, unless it lies higher than the skin."""
    thing, deep = Thing(name), deep or wide
    points, faces = turned([(0, -.44 / high), (.8, -.34 / high), (1, -.1), (.74, .64), (0, 1)], 10)
    points[:, [0, 2]] *= 1 + .09 * np.sin(3 * np.arctan2(points[:, 0], points[:, 2]) + wide)[:, None]
    thing.add((points, faces), paint, at=(0, rise, 0), size=(wide, high, deep), shade=.3, joint=joint)
    for angle, out, size in ((35, 1.14, .2), (78, 1.2, .1), (160, 1.12, .16), (235, 1.1, .22), (262, 1.24, .11), (325, 1.15, .13)) if not rise else ():
        a = math.radians(angle + 40 * wide)
        thing.add(turned([(1, -.08), (0, .08)], 5, a), paint, at=(wide * out * math.sin(a), -.07 * wide * out, deep * out * math.cos(a)), size=(size, 1, size), shade=0, joint=joint)
    return thing


def tuft(thing, x, z, size=1.0, paint="meadow", y=.05):
    for k, lean in enumerate((-24, 0, 26)):
        thing.add(turned([(.05, 0), (0, .3 - .05 * abs(k - 1))], 3), paint, at=(x + .05 * (k - 1), y, z), turn=(8, 40 * k, -lean), size=size, smooth=True, shade=.3)


def blossom(thing, at, paint, size=.1, turn=(0, 0, 0)):
    """Five petals around a middle, in ten triangles."""
    star = [(r * math.sin(math.pi * k / 5), 0, r * math.cos(math.pi * k / 5)) for k, r in enumerate([1, .55] * 5)]
    thing.add((star, [tuple(range(10))]), paint, at=at, turn=turn, size=size, shade=0)
    thing.add(turned([(.34, 0), (0, .3)], 4), "honey" if paint != "honey" else "white", at=at, turn=turn, size=size, shade=0)


def save(thing):
    return thing.save(os.path.join(MODELS, "Decorations"))


def lantern():
    t = ground("Lantern", "moss", .62)
    rocks(t, [(.34, .02, .26, .2), (-.4, .02, .14, .15)])
    t.add(turned([(.17, 0), (.1, .2), (.085, .84), (.24, .94), (.24, 1.0), (0, 1.0)], 6), "navy", shade=.1)
    t.add(turned([(.24, 0), (.43, .15), (.43, .42), (.26, .62)], 8), "#ffdd6e", at=(0, .99, 0), shade=0, material="Light")
    for a in np.arange(4) * math.pi / 2 + .4:
        t.add(hose([(r * math.sin(a), y, r * math.cos(a)) for r, y in ((.24, .98), (.43, 1.14), (.43, 1.42), (.26, 1.62))], .035, 3), "navy", shade=0)
    t.add(turned([(.25, -.05), (.31, -.04), (.19, .12), (.05, .18), (.08, .27), (0, .32)], 8), "red", at=(0, 1.62, 0), shade=.2)
    tuft(t, .1, .42), tuft(t, -.34, -.3)
    save(t)


def palm():
    t = ground("Palm", "sand", .66)
    trunk = smooth_line([(-.3, -.1, 0), (-.2, .5, 0), (-.06, 1, 0), (.16, 1.46, 0)], 2)
    t.add(hose(trunk, (.2, .15, .13, .12, .11, .1, .12), 6), lambda p: "wood" if int(p[1] * 6) % 2 else "plank", shade=.15)
    for k in range(7):
        leaf = [(0, 0, 0), (.2, .14, .42), (0, .02, .56), (-.2, .14, .42), (.17, -.13, .86), (-.17, -.13, .86), (0, -.44, 1.06)]
        t.add(two_sided((leaf, [(0, 2, 1), (0, 3, 2), (1, 2, 4), (2, 3, 5), (2, 5, 6, 4)])), "leaf" if k % 2 else "moss",
              at=(.16, 1.48 + .05 * (k % 2), 0), turn=(0, 360 / 7 * k + 12, 0), size=.9, shade=.2)
    t.add(cone(5), "moss", at=(.16, 1.42, 0), size=(.2, .16, .2), shade=0)
    for a in (20, 140, 260):
        t.add(ball(0), "wood_dark", at=(.16 + .14 * math.sin(math.radians(a)), 1.38, .14 * math.cos(math.radians(a))), size=.12)
    tuft(t, -.4, .26), tuft(t, .36, .16, .8)
    t.add(star(.13, .07), "coral", at=(.14, .13, .4), turn=(-78, 0, 20), shade=0)
    save(t)


def little_boat():
    """It rides on a wave of its own, and its flag flies."""
    t = ground("LittleBoat", "white", 1.22, .8, .12, "Wave", rise=.07).joint("Wave", (0, 0, 0)).joint("Hull", (0, .2, 0), "Wave")
    t.joint("Flag_1", (.06, 1.9, 0), "Hull").joint("Flag_2", (-.24, 1.9, 0), "Flag_1")
    t.add(turned([(1, 0), (.9, .6), (0, .7)], 10), "teal", at=(0, .1, 0), size=(1.06, .12, .66), joint="Wave", shade=0)
    for s in (-1, 1):  # before its bow
        t.add(wing([(0, 0, .07, -.07, .1), (.3, .05, .1, -.1, .16), (.62, 0, .03, -.03, .06)]), "white", at=(.98, .17, s * .08), turn=(0, 180 + s * 32, 0), joint="Wave", shade=0)
    hull = wing([(-1.0, .24, .1, -.1, .16), (-.72, .06, .36, -.36, .4), (0, 0, .46, -.46, .48), (.7, .08, .34, -.34, .4), (1.12, .34, .05, -.05, .16)])
    t.add(hull, lambda p: "red" if p[1] > .22 else "white", at=(0, .34, 0), shade=.1, joint="Hull")
    t.add(tube(5, .7), "wood", at=(.06, .4, 0), size=(.05, 1.64, .05), joint="Hull")
    for sail, paint in (([(0, .66, 0), (0, 1.72, 0), (-.92, .66, 0)], "white"), ([(.13, .68, 0), (.78, .68, 0), (.11, 1.62, 0)], "honey")):
        t.add(two_sided((sail, [(0, 1, 2)]), .04), paint, shade=.1, joint="Hull")
    cloth = [(.06, 2.04, 0), (.06, 1.74, 0), (-.24, 2.02, 0), (-.24, 1.76, 0), (-.6, 1.89, 0)]
    t.add(two_sided((cloth, [(0, 2, 3, 1), (2, 4, 3)]), .03), "red", shade=0, joint=lambda p: {"Flag_2" if p[0] < -.3 else "Flag_1": 1})
    t.clip("Idle", 4, lambda p: {"Hull": {"turn": (3 * wave(p + .2), 0, 4 * wave(p)), "move": (0, .03 * wave(2 * p), 0)},
                                 "Wave": {"size": (1 + .03 * wave(p), 1 + .05 * wave(p + .5), 1 + .03 * wave(p))},
                                 "Flag_1": {"turn": (0, 22 * wave(4 * p), 0)}, "Flag_2": {"turn": (0, 40 * wave(4 * p - .22), 0)}}, 48)
    save(t)


def bench():
    t = ground("Bench", "moss", 1.0, .62)
    for z, y, tilt in ((.16, .5, 0), (-.08, .5, 0), (-.24, .78, 75), (-.3, 1.04, 75)):
        t.add(box(), "plank", at=(0, y, z), turn=(tilt, 0, 0), size=(1.62, .1, .21), shade=.05)
    for s in (-1, 1):
        block(t, "teal", (.13, .5, .44), (s * .6, 0, .02), round=.02), t.add(box(), "teal", at=(s * .6, .82, -.34), turn=(-12, 0, 0), size=(.13, .66, .08))
        t.add(box(), "teal", at=(s * .76, .74, .02), size=(.1, .08, .46)), t.add(box(), "teal", at=(s * .76, .62, .2), size=(.08, .22, .08))
    t.add(box(.16), "rose", at=(.46, .66, -.06), turn=(-24, 16, 8), size=(.36, .32, .14), shade=.1)
    for x, z, paint in ((-.84, .26, "white"), (-.7, .42, "honey"), (.86, .2, "white")):
        tuft(t, x, z - .05), blossom(t, (x, .32, z), paint, .12, (40, 0, 0))
    save(t)


def cherry_tree():
    t = ground("CherryTree", "moss", .62)
    t.add(hose([(0, -.1, 0), (.04, .4, 0), (-.03, .8, 0), (0, 1.1, 0)], (.2, .12, .1, .1), 6), "bark")
    for a in (40, 165, 280):
        s, c = math.sin(math.radians(a)), math.cos(math.radians(a))
        t.add(hose([(0, .22, 0), (.22 * s, .1, .22 * c), (.46 * s, .0, .46 * c)], (.09, .07, .03), 4), "bark")
    for x, y, z, r, detail, white in ((0, 1.45, 0, .56, 1, .0), (.46, 1.2, .14, .4, 0, .12), (-.46, 1.22, .12, .42, 0, .2), (.02, 1.16, .4, .36, 0, .3), (0, 1.2, -.42, .38, 0, 0)):
        t.add(ball(detail), mix("pink", "white", white), at=(x, y, z), size=(r, r * .88, r), turn=(9, 40 * x, 14), jitter=.04, shade=.35)
    for k in range(7):  # what has fallen
        a, r = 2.1 * k, .3 + .04 * k
        t.add(turned([(.07, 0), (0, .02)], 4), "pink" if k % 2 else "white", at=(r * math.sin(a), .13 - .1 * r, r * math.cos(a)), turn=(8, 30 * k, 0), shade=0)
    save(t)


def little_fence():
    """Two of them side by side make a longer one."""
    t = ground("LittleFence", "moss", 1.12, .34, .1)
    for x in (-.9, -.45, 0, .45, .9):
        t.add(turned([(.13, -.2), (.13, .66), (0, .86)], 4, math.pi / 4), "white", at=(x, 0, 0), size=(1, 1, .6), shade=.12)
    for y in (.26, .54):
        t.add(box(), "wall_shade", at=(0, y, -.02), size=(2.1, .11, .07), shade=0)
    t.add(hose([(-.95, .0, .12), (-.66, .36, .12), (-.4, .6, .12), (-.1, .44, .12), (.2, .62, .12), (.44, .5, .13)], .035, 3), "leaf")
    for x, y, paint in ((-.7, .38, "rose"), (-.4, .66, "honey"), (-.06, .44, "rose"), (.24, .68, "honey"), (.48, .5, "rose")):
        blossom(t, (x, y, .17), paint, .14, (80, 0, 0))
    tuft(t, .68, .16), tuft(t, -.2, .2, .9)
    save(t)


def gift_box():
    t = ground("GiftBox", "moss", .78)
    block(t, "coral", (1.0, .72, 1.0), (0, .06, 0)), block(t, "red", (1.14, .24, 1.14), (0, .74, 0))
    for turn in (0, 90):
        t.add(box(), "yellow", at=(0, .43, 0), turn=(0, turn, 0), size=(.22, .72, 1.03), shade=.1), t.add(box(), "yellow", at=(0, .87, 0), turn=(0, turn, 0), size=(.22, .25, 1.18), shade=0)
    for turn in (20, 200):
        t.add(wing([(0, 0, .09, -.09, .1), (.2, .24, .2, -.2, .16), (.46, .3, .17, -.17, .16), (.54, .12, .07, -.07, .07)]), "honey", at=(0, .98, 0), turn=(0, turn, 0))
    t.add(ball(0), "yellow", at=(0, 1.06, 0), size=.14)
    tuft(t, .62, .3), tuft(t, -.5, .56, .9), blossom(t, (-.62, .3, .42), "white", .12, (40, 0, 0))
    save(t)


def old_rock():
    """It has been asleep for longer than the whale remembers."""
    t = ground("OldRock", "moss", .92)
    t.add(ball(1), "rock", at=(0, .52, 0), size=(.72, .82, .58), turn=(0, 20, 6), jitter=.05, shade=.35)
    rocks(t, [(.72, .04, .2, .34), (-.7, .04, .3, .26)])
    t.add(turned([(.62, -.16), (.56, .06), (.3, .24), (0, .3)], 8), "moss", at=(-.04, 1.12, -.03), size=(1, 1, .84), turn=(-6, 0, 6), jitter=.04, shade=.3)
    for s in (-1, 1):  # closed eyes, under brows of moss
        t.add(hose([(.1, 0, 0), (.16, -.05, 0), (.25, -.05, -.02), (.32, 0, -.07)], .032, 4), "ink", at=(0, .72, .58), size=(s, 1, 1), shade=0)
        t.add(ball(0), "leaf", at=(s * .23, .88, .49), size=(.17, .07, .1), turn=(0, 0, s * -8), shade=0)
    t.add(ball(0), mix("rock", "white", .16), at=(0, .58, .6), size=(.13, .17, .12))
    t.add(hose([(-.15, .05, -.03), (-.06, 0, .01), (.06, 0, .01), (.15, .05, -.03)], .028, 4), "ink", at=(0, .34, .6), shade=0)
    tuft(t, .12, -.05, .9, y=1.36), blossom(t, (-.2, 1.45, .18), "honey", .13, (40, 0, 0)), tuft(t, .3, .66), tuft(t, -.42, .62, .8)
    save(t)


def statue():
    """A golden whale, as it would like to leap."""
    t = ground("Statue", "moss", .8)
    for size, y, high, paint in ((1.05, .02, .2, "stone"), (.74, .2, .5, "wall"), (.94, .7, .14, "stone")):
        block(t, paint, (size, high, size), (0, y, 0), round=.04)
    t.add(slab([(-.2, -.12), (.2, -.12), (.2, .12), (-.2, .12)], .04), "gold", at=(0, .46, .38), shade=0)
    gold = mix("gold", "white", .22)
    body = smooth_line([(-.62, 1.62, 0), (-.46, 1.32, 0), (-.14, 1.2, 0), (.24, 1.26, 0), (.5, 1.4, 0)], 2)
    t.add(hose(body, (.07, .11, .17, .26, .35, .39, .38, .28, .1), 8), gold, smooth=True, shade=.2)
    for s in (-1, 1):
        t.add(wing([(0, 0, .13, -.13, .1), (.22, -.05, .07, -.16, .07), (.38, -.04, -.06, -.16, .03)]), gold, at=(.2, 1.1, s * .32), turn=(0, -90 * s, 0), size=(1, 1, s), shade=0)
        t.add(wing([(0, 0, .12, -.12, .11), (.2, .1, .06, -.16, .08), (.36, .14, -.08, -.18, .03)]), gold, at=(-.62, 1.6, 0), turn=(0, -90 * s, 0), size=(1, 1, s), shade=0)
        t.add(ball(0), "navy", at=(.4, 1.4, s * .29), size=(.06, .08, .05), shade=0)
    for a in np.arange(4) * math.pi / 2 + .4:
        t.add(hose([(.16, 1.6, 0), (.16 + .14 * math.sin(a), 1.92, .14 * math.cos(a)), (.16 + .36 * math.sin(a), 1.78, .36 * math.cos(a))], (.06, .07, .02), 4), "drop", shade=0)
    tuft(t, .6, .5), tuft(t, -.66, .36, .9)
    save(t)


def flower_bush():
    t = ground("FlowerBush", "moss", .84)
    balls = ((0, .5, 0, .6, 1), (.5, .34, .14, .38, 0), (-.5, .36, .1, .4, 0), (0, .3, .44, .36, 0))
    for x, y, z, r, detail in balls:
        t.add(ball(detail), "leaf" if detail else "green", at=(x, y, z), size=(r, r * .88, r), turn=(10, 60 * x, 8), jitter=.04, shade=.4)

    def leaves(way):
        """How far they reach, seen from the middle of the bush."""
        far = 0
        for x, y, z, r, detail in balls:
            a, b = way / (1, .88, 1), np.array((x, y - .4, z)) / (1, .88, 1)
            inside = (a @ b) ** 2 - a @ a * (b @ b - (r * (.97 if detail else .86)) ** 2)
            far = max(far, (a @ b + inside ** .5) / (a @ a) if inside > 0 else 0)
        return far

    for k, (a, up) in enumerate(((0, 12), (52, 26), (-50, 24), (98, 8), (-100, 12), (24, 62), (-70, 62), (130, 48), (178, 26), (-22, 38), (76, 56), (-150, 40))):
        turn, a, up = (90 - up, a, 0), math.radians(a), math.radians(up)
        way = np.array((math.cos(up) * math.sin(a), math.sin(up), math.cos(up) * math.cos(a)))
        blossom(t, way * leaves(way) + (0, .4, 0), ("rose", "white", "honey", "pink")[k % 4], .19, turn)
    save(t)


# These are had for the letters that the sea brings.

def signpost():
    """Driftwood, and a fish that knows the way."""
    t = ground("Signpost", "sand", .72)
    t.add(hose([(0, -.1, 0), (.05, .7, 0), (-.03, 1.4, 0), (.02, 2.02, 0)], (.13, .1, .09, .07), 6), "wood", shade=.15)
    for y, turn, way, paint in ((1.66, 12, 1, "coral"), (1.22, -16, -1, "honey"), (.8, 8, 1, "teal")):
        board = [(-.42, -.17), (.46, -.17), (.72, 0), (.46, .17), (-.42, .17), (-.3, 0)]
        board = [(x * way, h) for x, h in board][::way]
        t.add(slab(board, .1, .02), paint, at=(.1 * way, y, .09), turn=(0, turn, 3 * way), shade=.05)
        t.add(ball(0), "white", at=(.42 * way, y + .03, .17), size=(.045, .05, .03), shade=0)
    rocks(t, [(.4, .1, .16, .2), (-.42, .02, .2, .16)])
    t.add(star(.15, .07), "rose", at=(-.12, .14, .5), turn=(-76, 10, 0), shade=0)
    tuft(t, -.3, -.24)
    save(t)


def anchor():
    """It holds nothing any more but its flowers."""
    t = ground("Anchor", "sand", .95, .7)
    iron = {"at": (0, .06, 0), "turn": (-6, 0, 13), "shade": .12}
    t.add(hose([(0, .1, 0), (0, 1.6, 0)], (.13, .09), 6), "navy", **iron)
    t.add(hose(smooth_line([(-.78, .64, 0), (-.56, .24, 0), (0, .04, 0), (.56, .24, 0), (.78, .64, 0)], 2), (.05, .08, .1, .12, .14, .12, .1, .08, .05), 6), "navy", **iron)
    for s in (-1, 1):
        t.add(slab([(s * .98, .58), (s * .78, .92), (s * .56, .66)][::s], .14), "navy", **iron)
    t.add(hose([(-.46, 1.36, 0), (.46, 1.36, 0)], .075, 6), "wood", **iron)
    points, faces = ring(.17, .05, 10, 5)
    t.add((points @ rotation((90, 0, 0)).T + (0, 1.74, 0), faces), "gold", **iron)
    rope = smooth_line([(-.42, 1.72, 0), (-.16, 1.2, .16), (.06, .95, .12), (.0, .7, -.14), (-.24, .5, .12), (.12, .26, .34), (.62, .1, .44)], 2)
    t.add(hose(rope, .05, 5), "plank", shade=.05)
    for x, y, z, paint in ((-.2, .62, .2, "rose"), (.06, 1.04, .24, "white"), (-.5, .3, .3, "honey"), (.3, .24, .42, "rose")):
        blossom(t, (x, y, z), paint, .17, (70, 0, 0))
    tuft(t, .5, -.1), tuft(t, -.62, .1)
    save(t)


def conch():
    """A shell as large as a bed. The sea is still in it."""
    t = ground("Conch", "sand", 1.0, .8)
    lies = {"at": (0, .72, -.05), "turn": (-12, 0, 38), "shade": .1}
    steps = [(0, -1.0), (.12, -.92), (.34, -.52), (.56, -.12), (.62, .12), (.56, .28), (.38, .36), (.42, .48), (.36, .58), (.24, .64), (.27, .74), (.21, .82), (.13, .87), (.14, .95), (0, 1.12)]
    t.add(turned(steps, 13), lambda p: mix("coral", "shell", min(1, max(0, 1.25 - p[1] * .62))), smooth=True, **lies)
    for high, out, long in ((.27, .54, .2), (.58, .36, .13), (.82, .21, .08)):  # horns along its shoulders
        for k in range(7):
            a = 360 / 7 * k + 60 * high
            points, faces = cone(5)
            way = rotation((0, a, 0))
            horn = (points * (long * .55, long * 1.3, long * .55)) @ rotation((62, 0, 0)).T + (0, high, out - .05)
            t.add((horn @ way.T, faces), "white", **lies)
    # Its mouth, with a wide lip.
    lip = [(.02, .34), (.3, .3), (.52, .1), (.5, -.2), (.3, -.56), (.02, -.86), (-.1, -.5), (-.14, 0)]
    t.add(slab(lip[::-1], .12, .03), "white", at=lies["at"] + rotation(lies["turn"]) @ (.12, 0, .52), turn=lies["turn"], shade=0)
    t.add(slab([(x * .72 + .06, y * .74 - .05) for x, y in lip[::-1]], .08), "rose", at=lies["at"] + rotation(lies["turn"]) @ (.12, 0, .57), turn=lies["turn"], shade=0)
    rocks(t, [(.76, .3, .16, .2), (-.84, -.1, .14, .2)])
    t.add(ball(2), "white", at=(.3, .2, .62), size=.13, smooth=True, shade=.1)
    tuft(t, .6, -.3), tuft(t, -.7, .36)
    save(t)


def lighthouse():
    """For boats that fit into a hand."""
    t = ground("Lighthouse", "moss", .8)
    rocks(t, [(.46, .16, .26, .2), (-.5, .1, .22, .3), (.06, .5, .2, .1)])
    t.add(turned([(.44, -.05), (.4, .3), (.36, .6), (.32, .9), (.28, 1.2), (.28, 1.24)], 12), lambda p: "white" if int((p[1] + .02) / .3) % 2 else "red", shade=.08)
    t.add(turned([(.4, 1.2), (.42, 1.3), (.22, 1.3)], 12), "navy", shade=0)
    t.add(turned([(.2, 1.28), (.21, 1.62), (0, 1.62)], 8), "#ffdd6e", shade=0, material="Light")
    t.add(turned([(.3, 1.6), (.32, 1.64), (.08, 1.84), (.06, 1.96), (0, 1.98)], 10), "red", shade=.1)
    for k in range(8):
        a = math.pi * k / 4
        t.add(tube(4), "white", at=(.39 * math.sin(a), 1.28, .39 * math.cos(a)), size=(.02, .16, .02), shade=0)
    t.add(ring(.39, .022, 14, 4), "white", at=(0, 1.44, 0), shade=0)
    block(t, "wood_dark", (.22, .34, .08), (0, .06, .4), round=.04), block(t, "glow", (.12, .14, .05), (0, .7, .345), round=.03)
    tuft(t, .4, .5), tuft(t, -.3, .56)
    save(t)


def bottle_garden():
    """An island of its own, which somebody has sent."""
    t = ground("BottleGarden", "moss", .86)
    t.add(turned([(0, .04), (.66, .04), (.74, .2), (.78, .42), (0, .46)], 14), lambda p: "sea" if p[1] > .3 else "sea_deep", size=(.94, 1, .94), shade=0)
    t.add(turned([(.5, .4), (.3, .56), (0, .6)], 9), "sand", smooth=True, shade=.05)
    t.add(hose([(-.08, .5, 0), (.0, .76, 0), (.12, 1.0, 0)], (.06, .045, .04), 5), "wood")
    for k in range(6):
        leaf = [(0, 0, 0), (.1, .06, .2), (0, .0, .28), (-.1, .06, .2), (0, -.16, .44)]
        t.add(two_sided((leaf, [(0, 2, 1), (0, 3, 2), (1, 2, 4), (2, 3, 4)])), "leaf" if k % 2 else "lime", at=(.12, 1.0, 0), turn=(0, 60 * k, 0), shade=.1)
    block(t, "red", (.2, .16, .18), (-.24, .5, .1), round=.02), t.add(cone(4), "honey", at=(-.24, .66, .1), turn=(0, 45, 0), size=(.17, .13, .17), shade=0)
    for y, r in ((.1, .77), (1.52, .21)):
        t.add(ring(r, .05, 16, 5), "#a9e6d2", at=(0, y, 0), smooth=True, shade=0)
    t.add(turned([(.17, 1.5), (.22, 1.82), (0, 1.86)], 9), "plank", shade=.1)
    t.add(turned([(.7, .06), (.82, .3), (.84, .62), (.74, .96), (.46, 1.22), (.22, 1.36), (.2, 1.54)], 18), "#c9f4e6", smooth=True, shade=0, material="Glass", opacity=.2)
    t.add(hose([(-.62, .72, .58), (-.58, .9, .52), (-.46, 1.06, .42)], (.01, .035, .01), 4), "white", shade=0)
    tuft(t, .72, .42), blossom(t, (-.7, .16, .62), "white", .14, (40, 0, 0))
    save(t)


def treasure_chest():
    """All that the sea didn't need."""
    t = ground("TreasureChest", "sand", 1.08, .86)
    block(t, "wood_dark", (1.4, .62, .86), (0, .06, 0), round=.04)
    for x in (-.62, 0, .62):
        block(t, "gold", (.15, .66, .92), (x, .05, 0), round=.03)
    arc = [(-.43 * math.cos(math.pi * k / 6), .36 * math.sin(math.pi * k / 6)) for k in range(7)][::-1]
    for x, wide, grown, paint in ((0, 1.4, 1, "wood"), (-.62, .15, 1.08, "gold"), (0, .15, 1.08, "gold"), (.62, .15, 1.08, "gold")):
        points, faces = slab(arc, wide)
        t.add((((points * (grown, grown, 1)) @ rotation((0, 90, 0)).T + (0, 0, .43)) @ rotation((-66, 0, 0)).T, faces), paint, at=(x, .68, -.41), shade=.1)
    t.add(turned([(.6, 0), (.42, .16), (0, .28)], 9), "honey", at=(0, .66, 0), size=(1.08, 1, .66), jitter=.03, shade=.15)
    dice = random.Random(3)
    for k in range(16):
        a, r = 2.4 * k, .55 * math.sqrt((k + .5) / 16)
        t.add(turned([(.11, 0), (.11, .04), (0, .04)], 7), ("gold", "yellow")[k % 2], at=(r * 1.05 * math.sin(a), .9 - .42 * r, r * .62 * math.cos(a)), turn=(dice.uniform(-40, 40), 0, dice.uniform(-40, 40)), shade=0)
    for x, z, paint in ((-.36, .1, "rose"), (.1, .22, "sky"), (.42, -.02, "mint")):
        t.add(turned([(0, -.13), (.13, 0), (.09, .09), (0, .09)], 6), paint, at=(x, .9 - .2 * abs(x), z), turn=(24, 0, -30 * x), shade=.1)
    crown = turned([(.19, 0), (.19, .12)], 10)
    t.add(two_sided(crown, .03), "gold", at=(-.1, .93, -.02), turn=(14, 0, 10), shade=0)
    for k in range(5):
        a = 2 * math.pi * k / 5
        t.add(cone(4), "gold", at=np.array((-.1, .93, -.02)) + rotation((14, 0, 10)) @ (.19 * math.sin(a), .11, .19 * math.cos(a)), turn=(14, 0, 10), size=(.06, .15, .06), shade=0)
    for x, z in ((.74, .5), (-.5, .62), (.3, .66)):
        t.add(turned([(.1, 0), (.1, .04), (0, .04)], 7), "gold", at=(x, .1, z), turn=(12, 0, 8), shade=0)
    tuft(t, -.9, .3)
    save(t)


lantern(), palm(), little_boat(), bench(), cherry_tree(), little_fence(), gift_box(), old_rock(), statue(), flower_bush()
signpost(), anchor(), conch(), lighthouse(), bottle_garden(), treasure_chest()
