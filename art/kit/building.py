"""Parts that buildings are put together from. Each adds itself to a thing, its foot at `at`, its face towards +z."""
from .shapes import *

from .palette import mix


def block(thing, colour, size, at=(0, 0, 0), turn=0, round=.05, **more):
    """A box standing on its foot, with soft edges of `round` metres."""
    x, y, z = size
    shape = box(.1)
    points = np.array(shape[0])
    # Keep the bevel equally wide on all sides, however flat the block is.
    for axis, length in enumerate(size):
        edge = min(round / length, .3)
        inner = abs(abs(points[:, axis]) - .4) < 1e-6
        points[inner, axis] = np.sign(points[inner, axis]) * (.5 - edge)
    thing.add((points, shape[1]), colour, at=(at[0], at[1] + y / 2, at[2]), turn=(0, turn, 0), size=size, **more)


def gable(thing, colour, size, at, turn=0, thick=.12):
    """A saddle roof of two slabs over a width, height and depth, its ridge along z."""
    w, h, d = size
    outline = [(-w / 2, 0), (-w / 2 - .02, -thick), (-w / 2 + thick, -thick), (0, h - thick * 1.5), (w / 2 - thick, -thick),
               (w / 2 + .02, -thick), (w / 2, 0), (0, h)]
    front = np.array([(x, y, d / 2) for x, y in outline])
    points = np.concatenate([front * (1, 1, -1), front])
    n = len(outline)
    faces = [(i, (i + 1) % n, n + (i + 1) % n, n + i) for i in range(n)]
    for quad in ((7, 0, 1, 2), (7, 2, 3), (7, 3, 4), (7, 4, 5, 6)):
        faces += [quad[::-1], tuple(n + i for i in quad)]
    thing.add((points, faces), colour, at=at, turn=(0, turn, 0), shade=.18)


def window(thing, at, turn=0, size=.42, frame="plank", glass="glow", round=False):
    """A window that is lit at night; with `round` a porthole."""
    lit = {"material": "Light"} if glass == "glow" else {}
    if round:
        for r, depth, paint in ((size * .62, .08, frame), (size * .44, .12, glass)):
            thing.add(slab([(r * math.cos(a), r * math.sin(a)) for a in np.arange(8) * math.pi / 4], depth), paint, at=at,
                      turn=(0, turn, 0), shade=0, **(lit if paint == glass else {}))
        return
    thing.add(box(), frame, at=at, turn=(0, turn, 0), size=(size * 1.3, size * 1.3, .08), shade=0)
    thing.add(box(), glass, at=at, turn=(0, turn, 0), size=(size, size, .12), shade=0, **lit)
    thing.add(box(), frame, at=at, turn=(0, turn, 0), size=(.05, size, .15), shade=0)


def door(thing, at, colour="wood_dark", width=.7, height=1.15, turn=0):
    """An arched door with a knob."""
    w, h = width / 2, height
    arch = [(-w, 0), (w, 0), (w, h * .66), (w * .7, h * .9), (0, h), (-w * .7, h * .9), (-w, h * .66)]
    for grow, depth, paint in ((1.2, .08, "plank"), (1, .14, colour)):
        thing.add(slab(np.array(arch) * (grow, 1 + (grow - 1) * .4), depth), paint, at=at, turn=(0, turn, 0), shade=.1)
    spot = np.array(at) + (w * .55 * math.cos(math.radians(turn)), h * .45, .1)
    thing.add(ball(0), "gold", at=spot, size=.045, shade=0)


def cottage(thing, roof, wall="wall", width=2.3, depth=2.0, height=1.45, at=(0, 0, 0)):
    """A little house: soft walls, a big roof, a door between two windows, a chimney and a flower box."""
    x, y, z = at
    block(thing, "stone", (width + .2, .16, depth + .2), at, round=.05)
    block(thing, wall, (width, height, depth), (x, y + .1, z), round=.09)
    gable_wall = [(-width / 2 + .1, 0), (width / 2 - .1, 0), (0, .98)]
    thing.add(slab(gable_wall, depth - .1), wall, at=(x, y + height + .05, z), shade=0)
    gable(thing, roof, (width + .7, 1.32, depth + .55), (x, y + height - .03, z))
    door(thing, (x - .4, y + .12, z + depth / 2), mix(roof, "bark", .55))
    window(thing, (x + .52, y + .92, z + depth / 2))
    window(thing, (x, y + height + .42, z + depth / 2 - .02), size=.3, round=True)
    window(thing, (x + width / 2, y + .92, z), turn=90)
    thing.add(box(), "wood", at=(x + .52, y + .55, z + depth / 2 + .1), size=(.66, .13, .2))
    for k, petals in enumerate(("rose", "white", "honey")):
        thing.add(ball(0), petals, at=(x + .32 + .2 * k, y + .68, z + depth / 2 + .11), size=.09, shade=.1)
    block(thing, "stone", (.34, .95, .34), (x + width * .27, y + height + .35, z - depth * .22), round=.04)
    block(thing, "rock", (.44, .14, .44), (x + width * .27, y + height + 1.22, z - depth * .22), round=.04)


def awning(thing, colour, at, width=2.0, depth=.8, drop=.35, stripes=6, turn=0):
    """A striped cloth roof that hangs from a wall."""
    step = width / stripes
    for k in range(stripes):
        left = -width / 2 + k * step
        points = np.array([(left, 0, 0), (left + step, 0, 0), (left + step, -drop, depth), (left, -drop, depth),
                           (left + step / 2, -drop - .16, depth + .02)])
        thing.add(two_sided((points, [(0, 3, 2, 1), (3, 4, 2)]), .03), colour if k % 2 else "white", at=at, turn=(0, turn, 0), shade=.08)


def disc(thing, colour, at, radius, height=.1, sides=16, **more):
    """A round plate standing on its foot."""
    thing.add(turned([(radius, 0), (radius, height * .7), (radius * .97, height), (0, height)], sides), colour, at=at, **more)


def parasol(thing, colour, at, radius=.85, height=1.7):
    x, y, z = at
    thing.add(tube(5), "wood", at=at, size=(.035, height, .035))
    roof = turned([(radius, 0), (0, .38)], 8)
    thing.add(two_sided(roof), [colour if k % 2 else "white" for k in range(16)], at=(x, y + height - .2, z), shade=.1)


def table(thing, at, colour="plank", seats=2, stool="rose"):
    x, y, z = at
    thing.add(tube(6), "wood", at=at, size=(.07, .42, .07))
    disc(thing, colour, (x, y + .42, z), .42, .08, 10)
    for k in range(seats):
        a = 2 * math.pi * k / seats + .5
        thing.add(turned([(.1, 0), (.17, .22), (.17, .27), (0, .28)], 7), stool, at=(x + .72 * math.sin(a), y, z + .72 * math.cos(a)))


def rocks(thing, places, colour="rock"):
    """Stones at (x, y, z, size)."""
    for k, (x, y, z, size) in enumerate(places):
        thing.add(ball(0), mix(colour, "white", .06 * (k % 3)), at=(x, y + size * .3, z), turn=(25 * k, 50 * k, 10),
                  size=(size, size * .75, size * .9), jitter=.12, shade=.3)


def pool(thing, at, radius, rim="stone", water="sea", sides=14):
    """Water in a ring of stone."""
    x, y, z = at
    thing.add(turned([(radius + .3, 0), (radius + .24, .24), (radius, .26), (radius - .06, .12)], sides), rim, at=at, shade=.2)
    thing.add(turned([(radius, 0), (0, .01)], sides), lambda p: mix(water, "white", .14 if math.hypot(p[0] - x, p[2] - z) else 0),
              at=(x, y + .15, z), shade=0)


def crystals(thing, colour, at, size=1.0, count=3):
    for k in range(count):
        a = 2.3 * k
        thing.add(turned([(.0, 0), (.16, .08), (.13, .62), (0, .85)], 6), mix(colour, "white", .2 * (k % 2)),
                  at=(at[0] + .17 * size * math.sin(a), at[1], at[2] + .17 * size * math.cos(a)),
                  turn=(24 * math.cos(a), 0, -24 * math.sin(a)), size=size * (1 - .22 * k), shade=.25)


def crate(thing, at, fill, turn=0):
    """A box of fruit or fish."""
    x, y, z = at
    thing.add(box(), "wood", at=(x, y + .15, z), turn=(0, turn, 0), size=(.5, .3, .38))
    for k in range(5):
        thing.add(turned([(0, -1), (.95, 0), (0, 1)], 4), fill, at=(x - .16 + .08 * k, y + .33, z + (.07 if k % 2 else -.07)), size=.11, smooth=True, shade=.15)


def post(thing, at, height=1.0, colour="wood", radius=.06):
    thing.add(tube(6), colour, at=at, size=(radius, height, radius))


def sign(thing, at, colour, turn=0):
    """A round shop sign on the wall; put the picture of the trade on it."""
    thing.add(slab([(.36 * math.cos(a), .36 * math.sin(a)) for a in np.arange(12) * math.pi / 6], .1), "wood", at=at, turn=(0, turn, 0), shade=0)
    thing.add(slab([(.29 * math.cos(a), .29 * math.sin(a)) for a in np.arange(12) * math.pi / 6], .14), colour, at=at, turn=(0, turn, 0), shade=0)


def star(radius=1.0, thickness=.3, points=5):
    return slab([(r * math.sin(-math.pi * k / points), r * math.cos(math.pi * k / points)) for k, r in
                 enumerate([radius, radius * .5] * points)], thickness)


def fish(thing, colour, at, size=1.0, turn=(0, 0, 0)):
    """A plain little fish, for buckets and signs; its head points to +x."""
    outline = [(.5, 0), (.3, .2), (0, .25), (-.28, .08), (-.5, .22), (-.44, 0), (-.5, -.22), (-.28, -.08), (0, -.25), (.3, -.2)]
    thing.add(slab(outline, .16), colour, at=at, turn=turn, size=size, shade=.1)
