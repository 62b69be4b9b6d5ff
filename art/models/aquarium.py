"""The glass world behind the water stone: a dim room above the sea, the bowls in it, and the ways of those who swim there.

The water's middle is over the origin, the sand at height 0, and the front looks towards +z. What lives and stands in it is in
aquapets.py and sunken.py.
"""
import os

from scipy.spatial import Delaunay

from kit import *
from kit.building import *
from kit.posing import wave
from kit.thing import MODELS

FOLDER = os.path.join(MODELS, "Aquarium")
ANIMATION = os.path.join(MODELS, "..", "Animation", "Aquarium")

RADIUS, MIDDLE = .74, .42  # of the round bowl's glass: a ball around (0, MIDDLE, 0)
LEVEL, BRIM = .84, 1.0     # where its water and its glass end
TABLE = -.3                # its height


def round_at(y, inside=0.0):
    """How wide the round bowl is at that height."""
    return math.sqrt((RADIUS - inside) ** 2 - (y - MIDDLE) ** 2)


def lit(thing, material):
    """The lamp above shines through all of it, whichever way it looks."""
    thing.corners[material] = [(place, np.array((0, 1, 0)), *rest) for place, _, *rest in thing.corners[material]]


def inwards(shape):
    return shape[0], [face[::-1] for face in shape[1]]


def sand(thing, outline, step=.048):
    """The floor, with so many corners that the light can wander over it. The outline runs once around."""
    outline, low, high = np.array(outline), np.min(outline, 0), np.max(outline, 0)
    inner = outline * .955
    grid = [(x + (row % 2) * step / 2, z) for row, z in enumerate(np.arange(low[1], high[1], step * .87)) for x in np.arange(low[0], high[0], step)]

    def within(x, z):
        a, b = inner, np.roll(inner, -1, 0)
        return ((b[:, 0] - a[:, 0]) * (z - a[:, 1]) - (b[:, 1] - a[:, 1]) * (x - a[:, 0])).min() > 0
    flat = np.array([p for p in grid if within(*p)] + list(outline))
    rim = np.array([0.0] * (len(flat) - len(outline)) + [.016] * len(outline))
    points = np.column_stack([flat[:, 0], rim, flat[:, 1]])
    faces = []
    for a, b, c in Delaunay(flat).simplices:
        p = flat[[a, b, c]]
        area = np.cross(p[1] - p[0], p[2] - p[0])
        if abs(area) > 1e-6:
            faces.append((a, c, b) if area > 0 else (a, b, c))

    def paint(p, _):
        dune = math.sin(9 * p[0] + 5 * math.sin(4 * p[2])) * math.sin(7 * p[2] + 2 * p[0])
        return mix("#e9cf9f", "#d9b67f", .5 + .5 * dune)
    thing.add((points, faces), paint, blend=True, smooth=True, shade=0)


def water(glass, side, level):
    """Its far side glows, and whoever swims there is seen before it; nothing lies before them but a shine. The room doesn't
    show through, or the bright windows would draw their edges across the water."""
    paint = lambda p, _: mix("#4899a8", "#a0d5ce", max(0, p[1] / level) ** .8)
    glass.add(inwards(side), paint, blend=True, smooth=True, shade=0, material="Water")
    lit(glass, "Water")


def round_bowl():
    circle = [(round_at(.016, .012) * math.cos(a), round_at(.016, .012) * math.sin(a)) for a in np.arange(40) * math.pi / 20]
    bowl = Thing("RoundBowl")
    sand(bowl, circle)
    layers = (("#fff1cd", .016), ("#fff1cd", -.03), ("#f6b98f", -.03), ("#f6b98f", -.075), ("#7fd6c9", -.075), ("#7fd6c9", -.115), ("#ffe0a3", -.115), ("#e2bd80", -.22))
    for (paint, top), (_, low) in zip(layers[::2], layers[1::2]):
        bowl.add(turned([(round_at(low, .012), low), (round_at((low + top) / 2, .012), (low + top) / 2), (round_at(top, .012), top)], 40), paint, shade=0, smooth=True)
    # A foot of driftwood.
    bowl.add(turned([(.43, TABLE), (.47, TABLE + .025), (.47, -.2), (.45, -.175), (.415, -.17), (0, -.18)], 32), "wood", shade=.4, smooth=True)
    bowl.add(ring(.47, .012, 32, 4), "honey", at=(0, -.215, 0), shade=0)
    bowl.save(FOLDER)

    # What throws no shadow: the glass with its bright lip, the water, and the line where it ends.
    glass = Thing("RoundBowlGlass")
    glass.add(ring(round_at(BRIM), .014, 40, 5), "#dcf7f6", at=(0, BRIM, 0), shade=0, smooth=True)
    edge = turned([(round_at(LEVEL - .006, .004), LEVEL - .006), (round_at(LEVEL + .006, .004), LEVEL + .006)], 40)
    glass.add(inwards(edge), "#c9f5f0", shade=0)
    heights = [LEVEL - (LEVEL - .01) * k / 7 for k in range(8)][::-1]
    water(glass, turned([(round_at(y, .006), y) for y in heights], 32), LEVEL)
    top = turned([(round_at(LEVEL, .006), 0), (.4, .004), (.2, 0), (0, .004)], 32)
    for side in (top, inwards(top)):
        glass.add(side, (.82, .98, .95), at=(0, LEVEL, 0), smooth=True, shade=0, material="Surface", opacity=.16)
    heights = [-.2 + (BRIM + .2) * k / 12 for k in range(13)]
    glass.add(turned([(round_at(y), y) for y in heights], 36), "#d5f6f4", smooth=True, shade=0, material="Glass", opacity=.05)
    # A window is mirrored in it. That is gone for whoever looks from close by, as is the near side of the line: it would lie
    # across the picture as a beam.
    gleams = glass.part("Gleams")
    for turn in (0, 120, 240):
        for streak in ((turn - 38, .5, .86, .075), (turn - 27, .62, .85, .022), (turn + 30, .1, .3, .03)):
            gleams.add(gleam(lambda y: round_at(y, -.004), *streak), "white", material="Shine", opacity=.42, shade=0, smooth=True)
    gleams.add(edge, "white", material="Shine", shade=0)
    lit(gleams, "Shine")
    glass.save(FOLDER)

    ground = Thing("RoundBowlGround")
    ground.add(turned([(.52, 0), (0, 0)], 28), "sand", shade=0)
    ground.save(FOLDER)


# ---- The big tank -----------------------------------------------------------------------------------------------------

WIDE, DEEP = .73, .53           # from its middle to its glass
FULL, TOP, LOW = 1.04, 1.16, -.2  # where its water, its glass and its sand end


def tank_outline(inside=0.0, sides=48):
    """A rectangle with round corners, once around."""
    power = lambda v: math.copysign(abs(v) ** .4, v)
    return [((WIDE - inside) * power(math.cos(a)), (DEEP - inside) * power(math.sin(a))) for a in np.arange(sides) * 2 * math.pi / sides]


def wall(heights, inside=0.0, sides=48):
    """What stands upright on the tank's outline."""
    rows = [list(range(k * sides, (k + 1) * sides)) for k in range(len(heights))]
    return np.array([(x, y, z) for y in heights for x, z in tank_outline(inside, sides)]), skin([row[::-1] for row in rows])


def lid(y, inside, sides=48):
    points, _ = wall([y], inside, sides)
    return np.vstack([points, [(0, y, 0)]]), [(sides, (k + 1) % sides, k) for k in range(sides)]


def big_tank():
    tank = Thing("BigTank")
    sand(tank, tank_outline(.012, 48))
    for paint, low, high in (("#fff1cd", -.04, .016), ("#f6b98f", -.085, -.04), ("#7fd6c9", -.125, -.085), ("#ffe0a3", LOW, -.125)):
        tank.add(wall([low, high], .01), paint, shade=0, smooth=True)
    tank.add(wall([TABLE, LOW + .02], -.02), "#8a5a42", shade=.3, smooth=True), tank.add(lid(LOW + .02, -.02), "#a97452", shade=0)
    tank.save(FOLDER)

    glass = Thing("BigTankGlass")
    for low, high, paint in ((TOP - .03, TOP + .012, "#a97452"), (FULL - .006, FULL + .006, "#c9f5f0")):
        band = -.012 if high > TOP else .004
        glass.add(wall([low, high], band), paint, shade=0, smooth=True), glass.add(inwards(wall([low, high], band + .016)), paint, shade=0, smooth=True)
    rim = wall([TOP + .012], -.012)[0], wall([TOP + .012], .004)[0]
    glass.add((np.vstack(rim), skin([list(range(48))[::-1], list(range(48, 96))[::-1]])), "#c08a62", shade=0)
    water(glass, wall([.01 + (FULL - .01) * k / 7 for k in range(8)], .008), FULL)
    for side in (lid(FULL, .008), inwards(lid(FULL, .008))):
        glass.add(side, (.82, .98, .95), smooth=True, shade=0, material="Surface", opacity=.16)
    glass.add(wall([LOW, .1, .5, .9, TOP]), "#d5f6f4", smooth=True, shade=0, material="Glass", opacity=.05)
    gleams = glass.part("Gleams")
    for s in (1, -1):  # a window is mirrored on both long sides
        for x, wide in ((-.46, .13), (-.27, .035)):
            streak = [(x + .16, .2), (x + .16 + wide, .2), (x + wide, .96), (x, .96)]
            gleams.add(([(s * px, y, s * (DEEP + .002)) for px, y in streak], [(0, 1, 2, 3)]), "white", material="Shine", opacity=.3, shade=0)
    lit(gleams, "Shine")
    glass.save(FOLDER)

    ground = Thing("BigTankGround")
    ground.add(lid(0, .05), "sand", shade=0)
    ground.save(FOLDER)


# ---- The room ---------------------------------------------------------------------------------------------------------

FLOOR, CEILING, WALL, SIDES = -1.7, 3.3, 5.4, 9


def on_wall(around, y, r=WALL):
    return r * math.sin(around), y, -r * math.cos(around)


def bay(room, number):
    """A piece of the wall with a tall round window."""
    half, middle = math.pi / SIDES, 2 * math.pi * number / SIDES
    window, sill, spring = half * .74, -1.15, 1.5
    arch = [(-window, sill)] + [(-window * math.cos(a), spring + 1.0 * math.sin(a)) for a in np.arange(13) * math.pi / 12] + [(window, sill)]
    frame = [(-half, sill)] + [(-half, spring)] + [(-half + half * 2 * k / 10, CEILING) for k in range(11)] + [(half, spring)] + [(half, sill)]
    wood = lambda p, _: mix("#4a332f", "#6b4638", max(0, 1 - abs(p[1] - .3) / 2.4))
    points = [on_wall(middle + a, y) for a, y in arch + frame]
    n = len(arch)
    room.add((points, [(i, i + 1, n + i + 1, n + i) for i in range(n - 1)]), wood, blend=True, shade=0)
    below = [on_wall(middle + a, y) for y in (FLOOR, sill) for a in (-half, -window, window, half)]
    room.add((below, skin([[0, 1, 2, 3], [4, 5, 6, 7]], closed=False)), wood, blend=True, shade=0)
    for a, b in zip(arch, arch[1:] + arch[:1]):  # how thick the wall is, and the light on its edge
        inner, outer = [on_wall(middle + p[0], p[1], WALL) for p in (a, b)], [on_wall(middle + p[0], p[1], WALL + .3) for p in (a, b)]
        room.add(([inner[0], inner[1], outer[1], outer[0]], [(0, 1, 2, 3)]), "#a86f52", shade=0)
    room.add(hose([on_wall(middle - half, y, WALL - .05) for y in (FLOOR, .6, CEILING)], .12, 5), "#5b3d35", shade=.3)
    bar = [on_wall(middle, y, WALL + .12) for y in (sill, spring + .98)]
    room.add(hose(bar, .03, 4), "#7b5243", shade=0), room.add(hose([on_wall(middle + s * window, .75, WALL + .12) for s in (-1, 1)], .03, 4), "#7b5243", shade=0)


def view(p, _):
    """Evening over a quiet sea, out of focus: the sun is low in the north."""
    around, y = math.atan2(p[0], -p[2]), p[1]
    sun = math.exp(-(around / .5) ** 2)
    if y > .52:
        high = min(1, (y - .52) / 2.6)
        return mix(mix("#f7b48e", "#ffdf9e", sun), mix("#5d6aa8", "#7f86b8", sun), high ** .7)
    deep = min(1, (.52 - y) / 2)
    path = math.exp(-(around / (.1 + .13 * deep)) ** 2) * (1 - .5 * deep)
    return mix(mix("#7fb7bd", "#2b6a86", deep ** .6), "#ffe3ab", .75 * path)


def room():
    room = Thing("Room")
    for number in range(SIDES):
        bay(room, number)
    heights = [-1.9, -1, -.3, .1, .3, .45, .515, .525, .6, .8, 1.1, 1.6, 2.2, 3]
    room.add(inwards(turned([(WALL + 1.3, y) for y in heights], 60)), view, blend=True, smooth=True, shade=0, material="Evening", glow=.34)
    room.add(turned([(WALL, FLOOR), (3, FLOOR), (1.6, FLOOR), (0, FLOOR)], 18), lambda p, _: mix("#6a4536", "#2e2126", math.hypot(p[0], p[2]) / WALL), blend=True, shade=0)
    room.add(inwards(turned([(WALL, CEILING), (3, CEILING + .9), (0, CEILING + 1.2)], 18)), lambda p, _: mix("#4a3430", "#2c2029", min(1, (p[1] - CEILING) / 1.2)), blend=True, shade=0)
    # The table, its cloth, and what somebody has brought from the beach.
    room.add(turned([(0, TABLE - .1), (1.2, TABLE - .1), (1.27, TABLE - .07), (1.27, TABLE - .03), (1.23, TABLE - .004), (0, TABLE - .004)], 40), "#8a5a42", shade=.35, smooth=False)
    room.add(turned([(.14, FLOOR), (.1, FLOOR + .5), (.22, TABLE - .1)], 10), "#8a5a40", shade=.3)
    room.add(turned([(.6, FLOOR), (.56, FLOOR + .08), (0, FLOOR + .12)], 16), "#7a4e3a", shade=.3)
    lace = [(r * math.sin(a), 0, r * math.cos(a)) for k in range(48) for a, r in [(2 * math.pi * k / 48, .86 if k % 2 else .81)]]
    room.add((lace + [(0, .004, 0)], [(48, k, (k + 1) % 48) for k in range(48)]), "#b79a92", at=(0, TABLE, 0), shade=0)
    room.add(ring(.76, .008, 48, 3), "#5a8f98", at=(0, TABLE + .002, 0), shade=0)
    room.add(star(.1, .05), "coral", at=(.74, TABLE + .03, .62), turn=(-84, 0, 20), shade=.1)
    for x, z, size, turn in ((-.86, .5, .09, 20), (-.72, .66, .06, -50)):
        room.add(turned([(0, 0), (.5, .1), (1, .55), (.75, 1), (.3, 1.5), (0, 1.9)], 8), "shell", at=(x, TABLE + size * .6, z), size=size * .62, turn=(70, turn, 0), shade=.2)
    for k, (paint, wide) in enumerate((("#7d5fae", .42), ("#d9795f", .38), ("#4f8e95", .36))):
        room.add(box(.03), paint, at=(-.86, TABLE + .03 + .056 * k, -.42), size=(wide, .05, .28), turn=(0, 24 - 17 * k, 0), shade=.1)
        room.add(box(), "#f2e6d0", at=(-.86, TABLE + .03 + .056 * k, -.42), size=(wide * .96, .036, .285), turn=(0, 24 - 17 * k, 0), shade=.1)
    room.add(turned([(.08, 0), (.09, .02), (.03, .05), (.03, .1), (.075, .13), (.075, .15)], 10), "gold", at=(.84, TABLE, -.4), shade=.2)
    room.add(turned([(.045, .13), (.045, .3), (0, .31)], 8), "white", at=(.84, TABLE, -.4), shade=.1)
    room.add(turned([(0, .31), (.022, .35), (.014, .39), (0, .43)], 6), "#ffcf70", at=(.84, TABLE, -.4), shade=0, material="Flame", glow=1)
    room.save(FOLDER)


# ---- Where one swims --------------------------------------------------------------------------------------------------

def swim(name, seconds, place, keys=60):
    """A closed way through the water as a clip, in the game's own directions: x to the left of who looks along z."""
    spots = np.array([place(2 * math.pi * k / keys) for k in range(keys)])
    ahead = np.roll(spots, -1, 0) - np.roll(spots, 1, 0)
    yaw = np.degrees(np.unwrap(np.arctan2(ahead[:, 0], ahead[:, 2])))
    yaw = np.append(yaw, yaw[0] + 360 * round((yaw[-1] - yaw[0]) / 360))
    nose = -np.degrees(np.arctan2(ahead[:, 1], np.hypot(ahead[:, 0], ahead[:, 2])))
    lean = -np.clip(np.roll(yaw[:-1], -1) - yaw[:-1], -12, 12) * .8
    spots, nose, lean = (np.concatenate([each, each[:1]]) for each in (spots, nose, lean))
    times = np.linspace(0, seconds, keys + 1)
    os.makedirs(ANIMATION, exist_ok=True)
    with open(os.path.join(ANIMATION, name + ".clip"), "w") as file:
        file.write("wrap loop\n. position\n" + "".join(f"  {t:.2f}  {x:.3f}, {y:.3f}, {z:.3f}\n" for t, (x, y, z) in zip(times, spots)))
        file.write(". rotation\n" + "".join(f"  {t:.2f}  {a:.1f}, {b:.1f}, {c:.1f}\n" for t, a, b, c in zip(times, nose, yaw, lean)))
    return spots


WAYS = {  # name: seconds, where it is at an angle from 0 to a full turn
    "Circle": (26, lambda a: (.45 * math.sin(a), .5 + .04 * math.sin(2 * a), .45 * math.cos(a))),
    "Wave": (34, lambda a: (-.33 * math.sin(a), .44 + .09 * math.sin(3 * a), .33 * math.cos(a))),
    "Glide": (30, lambda a: (.5 * math.sin(a + .5), .62 + .05 * math.sin(a), .36 * math.cos(a))),
    "Hover": (52, lambda a: (.34 * math.sin(a), .46 + .07 * math.sin(2 * a + 1), .3 * math.sin(2 * a))),
    "Drift": (46, lambda a: (-.42 * math.sin(a), .68 - .04 * math.sin(2 * a), .46 * math.cos(a))),
}
BODY = .19  # half the longest of those who swim


def ways():
    """No way may lead through the glass, or out of the water."""
    for name, (seconds, place) in WAYS.items():
        for x, y, z in swim("Round" + name, seconds, place):
            assert math.hypot(x, z, BODY) < round_at(y, .04) and .3 < y < LEVEL - .1, (name, x, y, z)
        wider = lambda a: np.array(place(a)) * (1.12, 1.45, .76) - (0, .14, 0)
        spots = swim("Tank" + name, seconds * 1.1, wider)
        for spot, ahead in zip(spots, np.roll(spots, -1, 0) - spots):
            for end in (spot + ahead / (np.linalg.norm(ahead) or 1) * s * BODY for s in (1, -1)):
                assert abs(end[0] / (WIDE - .04)) ** 5 + abs(end[2] / (DEEP - .04)) ** 5 < 1 and .3 < spot[1] < FULL - .1, (name, end)


if __name__ == "__main__":
    for make in (round_bowl, big_tank, room, ways):
        make()
