"""The island on the whale's back: its ground, the simple ground that feet and fingers touch, and what grows there."""
from scipy.spatial import Delaunay

from kit import *
from kit import island_shape as land
from kit.whale_shape import top as whale_top

dice = np.random.default_rng(5)
ways = land.paths()


def contour(share, count):
    """A ring of places at that share of the way to the shore."""
    out = []
    for a in np.arange(count) * 2 * math.pi / count:
        x, z = land.shore(a)
        out.append((x * share, land.MIDDLE + (z - land.MIDDLE) * share))
    return out


def scattered(gap, most=.76):
    """Places about `gap` apart, in a wandering pattern."""
    out = []
    for i, z in enumerate(np.arange(-32, 22, gap * .87)):
        for x in np.arange(-15, 15, gap):
            p = np.array([x + gap / 2 * (i % 2), z]) + dice.uniform(-.28, .28, 2) * gap
            if land.inland(*p) < most:
                out.append(p)
    return out


def land_over(places):
    """Triangles over the places, looking up."""
    places = np.array(places)
    faces = Delaunay(places).simplices
    a, b, c = (places[faces[:, k]] for k in range(3))
    area = (b - a)[:, 0] * (c - a)[:, 1] - (b - a)[:, 1] * (c - a)[:, 0]
    faces = [tuple(f[::-1]) if s > 0 else tuple(f) for f, s in zip(faces, area) if abs(s) > 1e-6]
    return np.array([(x, land.height(x, z), z) for x, z in places]), faces


def edges():
    """Places along both sides of the paths, so that their borders run clean."""
    out = []
    for line, half in ways:
        steps = np.gradient(line, axis=0)
        normal = np.stack([-steps[:, 1], steps[:, 0]], 1) / np.hypot(*steps.T)[:, None]
        for s in (-1, 1):
            out += [p for p in line + normal * half * s if land.inland(*p) < .9]
    return out


def ground(p):
    x, _, z = p
    r = land.inland(x, z)
    grain = math.sin(x * 12.9 + z * 78.2) * 43758.5 % 1
    if land.on_path(x, z, ways) and r < .93:
        return mix("path", "white", .18 * grain)
    if r > .835:
        return mix("sand", "wet_sand", np.clip((r - .94) * 14, 0, 1) * .9 + .14 * grain)
    tone = math.sin(x * .33 + 2) * math.cos(z * .27) + .5 * math.sin(x * .8 - z * .6)
    base = mix("grass", "meadow", np.clip(tone * .9 + .5, 0, 1))
    if land.height(x, z) > 18.9:
        base = mix(base, "rock", .35)
    return mix(base, "moss", .30 * grain)


border = edges()
tree = np.array(border)
inner = [p for p in scattered(1.55) if np.hypot(*(tree - p).T).min() > .75]
rim = [p for share, n in ((.835, 110), (.89, 90), (.945, 90), (.99, 90), (1.03, 90), (1.07, 60)) for p in contour(share, n)]
places = inner + [p for k, p in enumerate(border) if all(np.hypot(*(p - q)) > .33 for q in border[:k])] + rim
island = Thing("Island")
island.add(land_over(places), ground, shade=0)

# A landing stage for boats, on the left beach.
dx, dz = land.DOCK
for k in range(7):
    x = dx - .6 + .62 * k
    island.add(box(), "plank" if k % 2 else "wood", at=(x, land.height(dx - .6, dz) + .22, dz), size=(.56, .12, 1.9))
for x in (dx + .2, dx + 2.9):
    for s in (-1, 1):
        foot = min(land.height(x, dz + s * .95), whale_top(x, dz + s * .95)) - .4
        island.add(tube(6), "wood_dark", at=(x, foot, dz + s * .95), size=(.13, land.height(dx - .6, dz) + .8 - foot, .13))

for kind, (x, z, turn) in land.PLOTS.items():
    island.mark("Plot_" + kind, (x, land.height(x, z), z), turn)
for k, (x, z) in enumerate(land.NESTS):
    island.mark(f"Plot_Nest_{k + 1:02}", (x, land.height(x, z), z), -90 if x > 0 else 90)
island.mark("Dock", (dx + 3.4, land.height(dx, dz) + .3, dz), 90)
for k, (x, z) in enumerate(land.LANE):
    island.mark(f"Lane_{k + 1:02}", (x, land.height(x, z), z))
island.save()

# The ground for feet and fingers: the same land, coarser, without what falls off to the sea.
walk = Thing("IslandGround")
walk.add(land_over(scattered(2.4, .84) + contour(.9, 44) + contour(.985, 44)), "grass", shade=0)
walk.save()
