"""A bottle that the sea brings, as large as a resident. A little ship grows in it: its keel, its hull, its full sails."""
import os

from kit import *
from kit.building import *
from kit.posing import ease, wave
from kit.thing import MODELS, rotation

FOLDER = os.path.join(MODELS, "Bottle")
UP = .5        # how high the middle of the bottle lies
LEAN = 7       # its neck looks out of the sand
SLOPE = 24     # how much the beach falls towards the sea; what is in the bottle stays level
RADIUS = .58
# A lathe: what belongs to the glass, from its foot to its lip.
GLASS = [(0, -1.02), (.46, -1.02), (.56, -.94), (RADIUS, -.8), (RADIUS, .3), (.52, .5), (.36, .68), (.21, .8), (.19, 1.12), (.25, 1.14), (.25, 1.22), (.19, 1.24)]


def laid(x, y, z=0):
    """A place in the bottle, x along it and y above its middle, as it lies there."""
    a = math.radians(LEAN)
    return x * math.cos(a) - y * math.sin(a), UP + x * math.sin(a) + y * math.cos(a), z


def glass_at(x):
    """How wide the bottle is at that place along it."""
    return np.interp(x, *zip(*[(height, radius) for radius, height in GLASS[1:]]))


def sea(t):
    """What the ship stands on: as much water as lies in the belly of the glass, with white crests."""
    waves = [(.7 - 1.58 * k / 9, -.2 + .035 * (-1) ** k) for k in range(10)]
    points, rows = [], []
    for x, y in waves[::-1]:  # from the foot to the neck, each time down one side and up the other
        inner = glass_at(x) - .05
        edge = math.asin(y / inner)
        rows.append(list(range(len(points), len(points) + 9)))
        points += [(x, inner * math.sin(a), inner * math.cos(a)) for a in np.linspace(edge, -math.pi - edge, 9)]
    water = points, skin(rows) + [tuple(rows[0][::-1]), tuple(rows[-1])]
    t.add(water, (["sea_deep"] * 8 + ["sea"]) * 9 + ["sea"] * 2, at=laid(0, 0), turn=(0, 0, LEAN), shade=0, joint="Sea")
    for k, (x, y) in enumerate(waves[2::2]):
        t.add(box(.3), "foam", at=laid(x, y + .005, .1 * (-1) ** k), turn=(0, 12 + 24 * k, LEAN), size=(.13, .035, .3), shade=0, joint="Sea")


def keel(t):
    """A beam that bends up at both ends, and the first ribs."""
    line = smooth_line([(-.62, .14, 0), (-.5, -.1, 0), (-.2, -.17, 0), (.25, -.17, 0), (.5, -.08, 0), (.68, .18, 0)], 3)
    t.add(hose([laid(*p) for p in line], .05, 6), "bark", shade=0, joint="Sea")
    for x, wide, high in ((-.36, .24, .13), (-.12, .29, .12), (.12, .29, .12), (.36, .21, .14)):
        rib = smooth_line([(x, high, -wide), (x, -.07, -wide * .8), (x, -.16, 0), (x, -.07, wide * .8), (x, high, wide)], 2)
        t.add(hose([laid(*p) for p in rib], .032, 5), "honey", shade=0, joint="Sea")


def hull(t):
    ship = wing([(-.66, .1, .15, -.15, .22), (-.44, -.04, .29, -.29, .38), (0, -.08, .34, -.34, .4), (.42, -.02, .23, -.23, .38), (.78, .14, .02, -.02, .12)])
    t.add(ship, lambda p: "red" if p[1] > UP - .14 + p[0] * .12 else "white", at=laid(0, -.02), turn=(0, 0, LEAN), shade=.1, joint="Sea")
    t.add(tube(6), "bark", at=laid(.04, .04), turn=(0, 0, LEAN), size=(.035, .46, .035), shade=0, joint="Sea")


def sails(t):
    """Filled by a wind that blows nowhere else. They lean back, since one sees them from above."""
    for outline, paint, z in (([(-.58, .15), (-.02, .1), (-.02, .52), (-.3, .4)], "white", .03), ([(.11, .1), (.68, .17), (.4, .36), (.11, .51)], "yellow", -.02)):
        t.add(slab(outline, .05), paint, at=laid(0, 0, z + .04), turn=(-16, 0, LEAN), shade=0, joint="Sea")


def bottle(t):
    lying = {"at": laid(0, 0), "turn": (0, 0, LEAN - 90), "joint": "Root", "shade": 0}
    points, faces = turned(GLASS[1:-1], 20)
    # One looks through the near side and sees the far one, which tells from a distance that there is glass.
    far = t.part("FarSide", "Root")
    far.add((points * .995, [face[::-1] for face in faces]), "#83dccb", at=laid(0, 0), turn=lying["turn"], smooth=True, shade=0, material="FarSide", opacity=.72)
    t.add(turned(GLASS, 20), "#c9f4e6", smooth=True, material="Glass", opacity=.17, **lying)
    # Its lip and foot are thick, and light runs along its shoulder.
    t.add(ring(.22, .045, 16, 5), "#a9e6d2", at=laid(1.18, 0), turn=(0, 0, LEAN - 90), smooth=True, shade=0, joint="Root")
    t.add(ring(.5, .05, 20, 5), "#a9e6d2", at=laid(-.98, 0), turn=(0, 0, LEAN - 90), smooth=True, shade=0, joint="Root")
    t.add(turned([(0, 0), (.17, 0), (.2, .3), (.16, .34), (0, .34)], 10), "wood", at=laid(1.1, 0), turn=(0, 0, LEAN - 90), shade=.1, joint="Root")
    for streak in ((-72, -.8, -.1, .08), (-72, 0, .14, .06)):
        t.add(gleam(lambda x: glass_at(x) + .006, *streak), "white", smooth=True, material="Shine", opacity=.55, **lying)
    # The sand has begun to bury it, and stays outside.
    heap = t.part("Sand")
    for x, z, size in ((-.75, .42, .5), (.1, .56, .42), (-.3, -.62, .5), (.62, -.3, .4)):
        heap.add(ball(1), "sand", at=(x, -.02, z), size=(size, .13, size * .6), smooth=True, shade=.06)


def level(roll=0):
    """What is in the bottle turns about its middle line, which leans, and never touches the glass."""
    turn = rotation((0, 0, LEAN)) @ rotation((-SLOPE - roll, 0, 0)) @ rotation((0, 0, -LEAN))
    return {"turn": [math.degrees(a) for a in (math.atan2(turn[2, 1], turn[2, 2]), math.asin(-turn[2, 0]), math.atan2(turn[1, 0], turn[0, 0]))]}


def ashore(p):
    """It comes up where the sand ends, and two waves roll it up the beach, which bulges there."""
    out = 1 - .62 * ease(p, 0, .38) - .38 * ease(p, .46, .8)
    back = .12 * math.sin(math.pi * min(1, max(0, (p - .36) / .2)))
    rest = 1 - ease(p, .75, 1)
    roll = 150 * out + 9 * wave(3 * p) * rest
    a = math.radians(roll)
    lift = .45 * min(1, 2 * out) - 1.5 * (1 - ease(p, 0, .2)) + .16 * abs(wave(1.5 * p)) * rest
    return {"Root": {"move": (.5 * out, lift + UP * (1 - math.cos(a)), 3.2 * (out + back) - UP * math.sin(a)),
                     "turn": (roll, 24 * out, 5 * wave(2 * p) * rest)},
            "Sea": level(roll), "Sand": {"size": max(.01, ease(p, .7, .95))}}


def rocks_gently(p):
    return {"Root": {"turn": (4 * wave(p), 0, 1.5 * wave(p + .2)), "move": (0, .015 * abs(wave(p)), .05 * wave(p))},
            "Sea": level(7 * wave(p - .1)), "Sand": {"size": 1}}


def for_its_picture(p):
    return {"Root": {"turn": (0, 0, 0), "move": (0, 0, 0)}, "Sea": level(8 - SLOPE), "Sand": {"size": 1}}


for name, ship in (("Keel", (keel,)), ("Hull", (hull,)), ("Sails", (hull, sails))):
    t = Thing(name)
    t.joint("Root", (0, 0, 0)).joint("Sea", (0, UP, 0), "Root")
    sea(t)
    for part in ship:
        part(t)
    bottle(t)
    t.clip("Init", 2.4, ashore, 36, []).clip("Idle", 3.6, rocks_gently, 16).clip("Picture", 1, for_its_picture, 1)
    t.mark("UITarget", (0, 1.35, 0)).save(FOLDER)
