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
        faces += [quad, tuple(n + i for i in quad[::-1])]
    thing.add(fix(points, faces), colour, at=at, turn=(0, turn, 0), shade=.18)


def fix(points, faces):
    """Turns the faces of a closed body so that its volume is positive."""
    volume = sum(np.dot(points[f[0]], np.cross(points[f[i]], points[f[i + 1]])) for f in faces for i in range(1, len(f) - 1))
    return points, faces if volume > 0 else [f[::-1] for f in faces]


def window(thing, at, turn=0, size=.42, frame="plank", glass="glow", round=False):
    """A lit window; with `round` a porthole."""
    if round:
        for r, depth, paint in ((size * .62, .08, frame), (size * .44, .12, glass)):
            thing.add(slab([(r * math.cos(a), r * math.sin(a)) for a in np.arange(8) * math.pi / 4], depth), paint, at=at,
                      turn=(0, turn, 0), shade=0)
        return
    thing.add(box(), frame, at=at, turn=(0, turn, 0), size=(size * 1.3, size * 1.3, .08), shade=0)
    thing.add(box(), glass, at=at, turn=(0, turn, 0), size=(size, size, .12), shade=0)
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
