"""All that grows and stands on the island beside its facilities, as one model, so that it is drawn in one go.

Nothing high stands between a door, or the folk on the lane, and the places from which the main scene shows them. So make
this anew when cameras of assets/Scenes/Main.txt or plots have moved far.
"""
import os
import re

import houses  # noqa: F401  (each of these makes its models on the way)
import plants  # noqa: F401
import small_things  # noqa: F401

from kit import *
from kit import island_shape as land, ways as network
from kit.thing import MODELS, rotation

dice = random.Random(11)
ways = land.paths()
taken = [(x, z, 2.75) for x, z, _ in land.PLOTS.values()] + [(x, z, 1.3) for x, z in land.NESTS] + [(*land.DOCK, 1.6), (*land.CLOCK, .9), (*land.POND, 1.75), (*land.WATERSTONE, 1.3)] + land.YARDS
taken += [(x + way * math.sin(math.radians(turn)), z + way * math.cos(math.radians(turn)), 1.6) for x, z, turn in land.POOLS.values() for way in (-2.3, -.8, .8)]
taken += [(x, z, .7) for places in land.TREASURES.values() for x, z in places]
feet = network.trodden()
scenery = Thing("IslandScenery")
grove = []  # trees that come with a level of the whale (land_mark.py): (name, x, z, turn, size, how much taller)

# In a cherry wind all leafy trees are in blossom, and their petals lie on the grass.
blossom = Thing("IslandBlossom")
CROWNS = [plants.crown(Thing("Blossom"), colour, 1.06) for colour in (mix("pink", "white", .18), mix("pink", "white", .5), mix("pink", "rose", .3))]
petals = random.Random(5)


def ahead(x, z, turn, way, up=0.0):
    """A place so far before something that looks that way."""
    a = math.radians(turn)
    x, z = x + way * math.sin(a), z + way * math.cos(a)
    return np.array([x, land.height(x, z) + up, z])


def placed(name, template):
    """Where a thing stands in there. The game's x and turns run against those of the models."""
    side, up, front = re.search(rf"\b{name} +position=([-\d.]+),([-\d.]+),([-\d.]+)", template).groups()
    return np.array([-float(side), float(up), float(front)])


def sights():
    """Lines that stay free, from eye to what it sees."""
    with open(os.path.join(MODELS, "..", "Scenes", "Main.txt")) as file:
        scene = file.read()
    start = placed("InitCameraPosition", scene)
    lines = [(start, ahead(x, z, turn + side, 1.5, .8)) for _, x, z, turn in land.HOMES for side in (-35, 0, 35)]
    lines += [(start, np.array([x + side, land.height(x, z) + .7, z])) for x, z in ways[0][0][::3] for side in (-1, 0, 1)]
    lines += [(start, np.array([x + side, land.height(x, z) + .9, z])) for x, z, room in land.YARDS for side in (-room / 2, room / 2)]
    nests = {f"Nest_{k + 1:02}": (x, z, land.turn_of(f"Nest_{k + 1:02}")) for k, (x, z) in enumerate(land.NESTS)}
    for kind, (x, z, turn) in {**land.PLOTS, **nests}.items():
        template = os.path.join(MODELS, "..", "Prefab", "Facilities", kind + ".txt")
        if not os.path.exists(template):
            continue
        with open(template) as file:
            facility = file.read()
        plot, turned_by = np.array([x, land.height(x, z), z]), rotation((0, turn, 0))
        eye = turned_by @ placed("PerfactView", facility) + plot
        lines += [(eye, ahead(x, z, turn + look, way, 1.0)) for look, way in ((0, 0), (0, 1.8), (90, 1.3), (-90, 1.3))]
        lines.append((start, ahead(x, z, turn, 1.8, 1.0)))
        if kind == "Nursery":  # each of its shells has a view of its own
            lines += [(placed(f"LevelUpPoint-{k}", scene), turned_by @ placed(f"Shell{k} +shell", facility) + plot + (0, up, 0))
                      for k in (1, 2, 3) for up in (.3, 1.2)]
    return np.array(lines)


eyes, seen = sights().transpose(1, 0, 2)


def hides(x, z, size):
    """Whether a tree of that size stands in a line of sight."""
    crown = np.array([x, land.height(x, z) + 1.5 * size, z])
    way = eyes - seen
    share = np.clip(((crown - seen) * way).sum(1) / (way * way).sum(1), 0, 1)
    return np.linalg.norm(seen + way * share[:, None] - crown, axis=1).min() < .85 * size


def stand(name, x, z, turn=None, size=1.0, room=.6, tall=1.0):
    turn = dice.uniform(0, 360) if turn is None else turn
    if name.startswith("Tree") and (size > 1.5 or size >= 1 and z < -4) and name != "TreePalm":
        grove.append((name, x, z, turn, size, tall))  # until then the island has room
    else:
        scenery.put(Thing.made[name], (x, land.height(x, z) - .04, z), turn, (size, size * tall, size))
        if name.startswith("Tree") and "Pine" not in name and name != "TreePalm":
            bloom(x, z, turn, size, tall)
    taken.append((x, z, room))


def bloom(x, z, turn, size, tall, on=blossom):
    on.put(petals.choice(CROWNS), (x, land.height(x, z) - .04, z), turn, (size, size * tall, size))
    for _ in range(round(26 * size)):
        r, a = 1.9 * size * math.sqrt(petals.random()), petals.uniform(0, 2 * math.pi)
        u, v, long = x + r * math.sin(a), z + r * math.cos(a), petals.uniform(.08, .15)
        leaf = [(-long, 0, 0), (0, .02, long * .6), (long, 0, 0), (0, .02, -long * .6)]
        on.add((leaf, [(0, 1, 2, 3)]), mix("pink", "white", petals.random() * .6), at=(u, land.height(u, v) + .05, v), turn=(0, petals.uniform(0, 360), 0), shade=0)


def free(x, z, room, shore=.86, reach=0):
    lane, *lesser = ways  # flowers may stand beside the lane, but feet need all of the others
    return land.inland(x, z) < shore and not land.on_path(x, z, [lane], max(room * .8, .6 if room > .3 else 0)) and \
        not land.on_path(x, z, lesser, max(room * .8, .6)) and \
        all(math.hypot(x - a, z - b) > room + r for a, b, r in taken) and \
        all(math.hypot(x - a, z - b) > max(room, reach) + r for a, b, r in feet)  # nobody walks through leaves


def somewhere():
    a, r = dice.uniform(0, 2 * math.pi), math.sqrt(dice.random())
    x, z = land.shore(a)
    return x * r, land.MIDDLE + (z - land.MIDDLE) * r


def scatter(names, count, room, sizes, shore=.84, where=lambda x, z: True, high=False):
    for _ in range(count * 300):
        x, z = somewhere()
        size = dice.uniform(*sizes)
        if count and where(x, z) and free(x, z, room, shore, (.9 if high else .6) * size) and not (high and hides(x, z, size)):
            stand(names(x, z) if callable(names) else dice.choice(names), x, z, size=size, room=room, tall=dice.uniform(.9, 1.15))
            count -= 1
    return count


# Homes, with stepping stones from the door to the nearest path.
for name, x, z, turn in land.HOMES:
    stand(name, x, z, turn, .92, 1.5)
for name, x, z, turn in land.HOMES:
    door = ahead(x, z, turn, 1.55)[[0, 2]]
    line = np.concatenate([line for line, _ in ways])
    way = line[np.argmin(np.hypot(*(line - door).T))] - door
    for k in range(int(np.hypot(*way) / .62)):
        px, pz = door + way / np.hypot(*way) * .62 * k + (dice.uniform(-.07, .07), 0)
        if not land.on_path(px, pz, ways, -.1):
            scenery.add(turned([(.25, 0), (0, .05)], 6), "path", at=(px, land.height(px, pz) + .015, pz), turn=(0, 50 * k, 0),
                        size=(1, 1, .8), smooth=True, shade=0)
            taken.append((px, pz, .2))

# The beach.
for name, x, z, turn, room in land.BEACH:
    stand(name, x, z, turn, room=room)
taken += [(x, z, 1.0) for x, z, _, _ in land.TOWELS]

for x, z, turn in land.BENCHES:
    stand("Bench", x, z, turn, room=.7)

scenery.put(Thing.made["Pond"], (land.POND[0], land.height(*land.POND), land.POND[1]), 0)

# Lamps beside the lane.
lamps = []
for middle, z in ways[0][0][4:-4]:
    for x in (middle - 1.35, middle + 1.35):
        if all(math.hypot(x - a, z - b) > 4 for a, b in lamps) and not land.on_path(x, z, ways, .1) and \
                all(math.hypot(x - a, z - b) > r + .1 for a, b, r in taken + feet):
            lamps.append((x, z))
            stand("Lamp", x, z, size=.95, room=.3)


def kind(x, z):
    """Trees stand in groups of their own colour: pines on the hill, blossoms by the lane."""
    grove = math.sin(x * .42 + 1.1) + math.cos(z * .37 + .4)
    if z < -20 or grove < -1.0:
        return dice.choice(("TreePine", "TreePine", "TreePineSmall"))
    if grove < -.1:
        return dice.choice(("TreeRound", "TreeRound", "TreeLime"))
    return dice.choice(("TreePink", "TreePink", "TreePeach") if grove < .9 else ("TreeLime", "TreeLilac", "TreePeach"))


# A few old trees, many grown ones, and saplings where there is room left.
for count, room, sizes in ((10, 1.1, (1.6, 2.0)), (32, .65, (1.0, 1.4)), (26, .45, (.5, .8))):
    print("trees without a place:", scatter(kind, count, room, sizes, high=True))
scatter(["TreePalm"], 6, .7, (.9, 1.5), .95, lambda x, z: land.inland(x, z) > .87, high=True)
scatter(["Bush", "BushBlossom", "BushBerries"], 18, .42, (.7, 1.3))
scatter(["FlowerPink", "FlowerWhite", "FlowerBlue", "FlowerYellow"], 32, .2, (1.1, 1.6))
scatter(["GrassTuft"], 40, .15, (1.1, 1.7))
scatter(["Rock", "RockSmall"], 14, .4, (.7, 1.3), .97, lambda x, z: land.inland(x, z) > .80)

# Where something will be built one day lies a clearing. Its flowers are so low that floors cover them.
seeds = random.Random(4)
for k, (x, z, size) in enumerate([(x, z, 1) for kind, (x, z, _) in land.PLOTS.items() if kind not in ("Landmark", "Statue")] +
                                 [(x, z, .55) for x, z in land.NESTS]):
    rim = [(seeds.uniform(2.1, 2.5) * size, a) for a in np.arange(14) * math.pi / 7]
    rim = [(x + r * math.sin(a), z + r * math.cos(a)) for r, a in rim]
    points = np.array([(u, land.height(u, v) + .035, v) for u, v in [*rim, (x, z)]])
    scenery.add((points, [(14, i, (i + 1) % 14) for i in range(14)]), lambda p: mix("lime", "meadow", .4 + .3 * math.sin(9 * p[0])), shade=0)
    flower = ("white", "pink", "honey", "lilac", "sky")[k % 5]
    for j in range(round(20 * size)):
        r, a = 2.2 * size * math.sqrt(seeds.random()), seeds.uniform(0, 2 * math.pi)
        u, v = x + r * math.sin(a), z + r * math.cos(a)
        scenery.add(turned([(seeds.uniform(.11, .19), .05), (0, .09)], 5), flower if j % 4 else "white", at=(u, land.height(u, v) + .01, v), turn=(0, 70 * j, 0), shade=0)
scenery.save()
blossom.save()
