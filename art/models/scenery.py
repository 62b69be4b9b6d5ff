"""All that grows and stands on the island beside its facilities, as one model, so that it is drawn in one go."""
import houses  # noqa: F401  (each of these makes its models on the way)
import plants  # noqa: F401
import small_things  # noqa: F401

from kit import *
from kit import island_shape as land

dice = random.Random(11)
ways = land.paths()
taken = [(x, z, 2.75) for x, z, _ in land.PLOTS.values()] + [(x, z, 1.3) for x, z in land.NESTS] + [(*land.DOCK, 1.6)]
scenery = Thing("IslandScenery")


def stand(name, x, z, turn=None, size=1.0, room=.6, tilt=0):
    scenery.put(Thing.made[name], (x, land.height(x, z) - .04, z), dice.uniform(0, 360) if turn is None else turn, size)
    taken.append((x, z, room))


def free(x, z, room, shore=.86):
    return land.inland(x, z) < shore and not land.on_path(x, z, ways, room * .8) and \
        all(math.hypot(x - a, z - b) > room + r for a, b, r in taken)


def somewhere():
    a, r = dice.uniform(0, 2 * math.pi), math.sqrt(dice.random())
    x, z = land.shore(a)
    return x * r, land.MIDDLE + (z - land.MIDDLE) * r


def scatter(names, count, room, sizes, shore=.84, where=lambda x, z: True):
    for _ in range(count * 60):
        x, z = somewhere()
        if count and where(x, z) and free(x, z, room, shore):
            stand(names(x, z) if callable(names) else dice.choice(names), x, z, size=dice.uniform(*sizes), room=room)
            count -= 1


# Cottages first, looking at the lane.
homes = 0
for _ in range(4000):
    x, z = somewhere()
    if homes < 6 and free(x, z, 1.55, .80):
        stand(("HouseRed", "HouseBlue", "HouseYellow", "HousePurple")[homes % 4], x, z, -90 if x > 0 else 90, .92, 1.6)
        homes += 1

# Lamps beside the lane, a bench here and there.
lane = ways[0][0]
for k in range(5, len(lane) - 4, 8):
    side = 1 if k // 8 % 2 else -1
    x, z = lane[k] + (side * 1.3, 0)
    if all(math.hypot(x - a, z - b) > r * .8 for a, b, r in taken) and not land.on_path(x, z, ways, .1):
        stand("Lamp", x, z, size=.95, room=.3)


def kind(x, z):
    """Trees stand in groups of their own colour: pines on the hill, blossoms by the lane."""
    grove = math.sin(x * .42 + 1.1) + math.cos(z * .37 + .4)
    if z < -20 or grove < -1.0:
        return dice.choice(("TreePine", "TreePine", "TreePineSmall"))
    if grove < -.1:
        return dice.choice(("TreeRound", "TreeRound", "TreeLime"))
    return dice.choice(("TreePink", "TreePink", "TreePeach") if grove < .9 else ("TreeLime", "TreeLilac", "TreePeach"))


scatter(kind, 78, .72, (.95, 1.5))
scatter(["TreePalm"], 9, .7, (1.0, 1.3), .95, lambda x, z: land.inland(x, z) > .87)
scatter(["Bush", "BushBlossom", "BushBerries"], 18, .42, (.8, 1.2))
scatter(["FlowerPink", "FlowerWhite", "FlowerBlue", "FlowerYellow"], 34, .2, (1.1, 1.6))
scatter(["GrassTuft"], 40, .15, (1.1, 1.7))
scatter(["Rock", "RockSmall"], 14, .4, (.7, 1.3), .97, lambda x, z: land.inland(x, z) > .80)
scenery.save()
