"""The island on the whale's back: its ground, the simple ground that feet and fingers touch, and what grows there."""
from scipy.spatial import Delaunay

from kit import *
from kit import island_shape as land
from kit.whale_shape import onto as skin_near, side as whale_side, top as whale_top

dice = np.random.default_rng(5)
ways = land.paths()


def contour(share, count):
    """A ring of places at that share of the way to the shore."""
    out = []
    for a in np.arange(count) * 2 * math.pi / count:
        x, z = land.shore(a)
        r = share + (.012 * math.sin(9 * a) + .01 * math.sin(23 * a) if share > 1 else 0)
        out.append((x * r, land.MIDDLE + (z - land.MIDDLE) * r))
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
    return np.array([(x, land.on_skin(x, z), z) for x, z in places]), faces


def edges():
    """Places along both sides of the paths, so that their borders run clean."""
    out = []
    for line, half in ways:
        steps = np.gradient(line, axis=0)
        normal = np.stack([-steps[:, 1], steps[:, 0]], 1) / np.hypot(*steps.T)[:, None]
        for s in (-1, 1):
            out += [p for p in line + normal * half * s if land.inland(*p) < .9]
    return out


def ground(corner, middle):
    """Plain faces, but for the sand, which grows damp little by little where it runs out on the skin."""
    x, _, z = middle
    r = land.inland(x, z)
    grain = math.sin(x * 12.9 + z * 78.2) * 43758.5 % 1
    if land.on_path(x, z, ways) and r < .93:
        return mix("path", "white", .18 * grain)
    if r > .835:
        r = land.inland(corner[0], corner[2])
        r -= land.strand(corner[0], corner[2]) * np.clip((r - .9) / .1, 0, 1)
        damp = mix("wet_sand", "skin_pale", .85 * np.clip((r - .97) * 14, 0, 1) * land.thin(corner[0], corner[2]))
        return mix("sand", damp, np.clip((r - .90) * 12, 0, 1) * .94 + .06 * grain)
    tone = math.sin(x * .33 + 2) * math.cos(z * .27) + .5 * math.sin(x * .8 - z * .6)
    base = mix("grass", "meadow", np.clip(tone * .9 + .5, 0, 1))
    if land.height(x, z) > 18.9:
        base = mix(base, "rock", .35)
    return mix(base, "moss", .30 * grain)


def around_pool(share, kind="Aquarium"):
    """Places around the pool that one dives in."""
    x, z, turn = land.POOLS[kind]
    s, c = math.sin(math.radians(turn)), math.cos(math.radians(turn))
    oval = [(share * land.POOL_WIDE * math.sin(a), share * land.POOL_LONG * math.cos(a)) for a in np.arange(16) * math.pi / 8]
    return [np.array((x + u * c + v * s, z - u * s + v * c)) for u, v in oval]


def in_pool(place, kind="Aquarium"):
    """0 in the middle of that pool, 1 at its rim."""
    x, z, turn = land.POOLS[kind]
    s, c, dx, dz = math.sin(math.radians(turn)), math.cos(math.radians(turn)), place[0] - x, place[-1] - z
    return math.hypot((dx * c - dz * s) / land.POOL_WIDE, (dx * s + dz * c) / land.POOL_LONG)


def in_tide_pool(place):
    """0 in the middle of the nearest little pool of the front beach, 1 at its edge."""
    return min(math.hypot(place[0] - x, place[-1] - z) for x, z in land.TIDE_POOLS) / land.TIDE_POOL


def around_tide_pools(share):
    r = share * land.TIDE_POOL
    return [(x + r * math.sin(a), z + r * math.cos(a)) for x, z in land.TIDE_POOLS for a in np.arange(10) * math.pi / 5]


border = edges()
tree = np.array(border)
inner = [p for p in scattered(1.55) if np.hypot(*(tree - p).T).min() > .75]
rim = [p for share, n in ((.835, 110), (.89, 90), (.945, 90), (.985, 90), (1.035, 90), (1.085, 90)) for p in contour(share, n)]
places = inner + [p for k, p in enumerate(border) if all(np.hypot(*(p - q)) > .33 for q in border[:k])] + rim
places += [p for share in (1.13, 1.17) for p in contour(share, 90) if land.strand(*p)]
places = [p for p in places if in_pool(p) > 1.2 and in_tide_pool(p) > 1.2] + around_pool(1.09) + around_pool(1.0)
places += around_tide_pools(1.0) + around_tide_pools(.6)
points, faces = land_over(places)
for p in points:
    if in_pool(p) < 1.05:
        p[1] -= 2.2  # the pool hides where the land falls off
    if in_tide_pool(p) < .8:
        p[1] -= 1.9  # whoever wades in goes under
    if land.inland(p[0], p[2]) > 1.06:  # the last sand: above the flanks it ends just below the skin
        below = skin_near(p - (0, 1.8, 0))
        below[0] *= .985
        p += (below - p) * (1 - land.thin(p[0], p[2]))
island = Thing("Island")
island.add((points, faces), ground, shade=0, blend=True, smooth=.7)


def drape(shape, x, z, turn, lift):
    """Lays a flat shape on the sand."""
    points, faces = shape
    a = math.radians(turn)
    flat = [(x + u * math.cos(a) + v * math.sin(a), y, z + v * math.cos(a) - u * math.sin(a)) for u, y, v in points]
    return np.array([(u, land.on_skin(u, v) + lift + y, v) for u, y, v in flat]), faces


for x, z, turn, colour in land.TOWELS:
    steps = np.linspace(-.95, .95, 8)
    cloth = [(s * .5, 0, v) for v in steps for s in (-1, 1)]
    stripes = [(2 * k, 2 * k + 2, 2 * k + 3, 2 * k + 1) for k in range(7)]
    island.add(drape((cloth, stripes), x, z, turn, .13), [colour, "white"] * 3 + [colour], shade=0)

fan = [(0, 0, -.6)] + [(math.sin(a), .18 * (k % 2), math.cos(a)) for k, a in enumerate(np.linspace(-1.9, 1.9, 9))] + [(0, .5, 0)]
fan = np.array(fan), [(10, k, (k + 1) % 10) for k in range(10)]
star = [(r * math.sin(k * math.pi / 5), 0, r * math.cos(k * math.pi / 5)) for k, r in enumerate([1, .42] * 5)] + [(0, .3, 0)]
star = np.array(star), fan[1]
taken = [(x, z, 1.3) for x, z, *_ in land.TOWELS] + [(x, z, room + .3) for _, x, z, _, room in land.BEACH]
for k in range(26):
    x, z = contour(dice.uniform(.87, 1.02), 360)[int(dice.uniform(25, 155))]
    if all(math.hypot(x - a, z - b) > r for a, b, r in taken):
        shape, colour = (star, "coral") if k % 5 == 0 else (fan, ("shell", "white", "petal", "lilac")[k % 4])
        shape = drape((shape[0] * dice.uniform(.14, .24), shape[1]), x, z, dice.uniform(0, 360), .02)
        if math.hypot(x - land.BOTTLE[0], z - land.BOTTLE[1]) > 1.5:  # it would be seen through the glass
            island.add(shape, colour, shade=.25)

# A landing stage for boats, on the left beach.
dx, dz = land.DOCK
for k in range(7):
    x = dx - .6 + .62 * k
    island.add(box(), "plank" if k % 2 else "wood", at=(x, land.height(dx - .6, dz) + .22, dz), size=(.56, .12, 1.9))
for x in (dx + .2, dx + 2.9):
    for s in (-1, 1):
        foot = min(land.height(x, dz + s * .95), whale_top(x, dz + s * .95)) - .4
        island.add(tube(6), "wood_dark", at=(x, foot, dz + s * .95), size=(.13, land.height(dx - .6, dz) + .8 - foot, .13))

# From its end a rope ladder hangs down the whale's flank. It ends just above the water, or the whole island
# would be drawn once more for its foam.
ladder = np.array([(dx + 3.5, land.height(dx - .6, dz) + .3)] +
                  [(max(whale_side(dz, y) + .12, dx + 3.55), y) for y in (12.4, 10.5, 8, 5, 2, .2)])
for s in (-1, 1):
    island.add(hose([(x, y, dz + s * .34) for x, y in ladder], .05, 3), "plank", shade=0)
for y in np.arange(.4, 14.4, .8):
    x = np.interp(y, ladder[::-1, 1], ladder[::-1, 0])
    island.add(turned([(.07, -.42), (.07, .42)], 3), "wood", at=(x, y, dz), turn=(90, 0, 0), shade=0)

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
