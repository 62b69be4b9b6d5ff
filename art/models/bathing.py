"""The bathing huts on the front beach, out of whose doors a diver comes, and the tide pools where he finds his shells."""
from kit import *
from kit import island_shape as land
from kit.building import *

WIDE, DEEP, HIGH, DOOR = 1.55, 1.2, 1.5, 1.04
FACES = 55      # a little towards the pools, a little towards whoever looks from the start view
THRESHOLD = .3  # how far before the middle of its hut a place of land.HUTS lies


def hut(colour, trim):
    """A cabin of striped planks under a steep roof. Its curtains are tied back."""
    t = Thing("Hut")
    block(t, "wood", (WIDE + .16, .7, DEEP + .16), (0, -.62, 0), round=.04)
    planks = 7

    def plank(paint, x, z, wide, deep):
        t.add(box(), paint, at=(x, .06 + HIGH / 2, z), size=(wide, HIGH, deep), shade=.2)

    for k in range(planks):
        paint, x = (colour, "white")[k % 2], (k - (planks - 1) / 2) * WIDE / planks
        plank(paint, x, -DEEP / 2, WIDE / planks, .08)
        if abs(x) > DOOR / 2:
            plank(paint, x, DEEP / 2, WIDE / planks, .08)
    for side in (-1, 1):
        for k in range(5):
            plank((colour, "white")[k % 2], side * (WIDE / 2 - .04), (k - 2) * DEEP / 5, .08, DEEP / 5)
    t.add(slab([(-WIDE / 2, 0), (WIDE / 2, 0), (0, .92)], .1), colour, at=(0, HIGH, DEEP / 2), shade=0)
    t.add(slab([(-WIDE / 2, 0), (WIDE / 2, 0), (0, .92)], .1), colour, at=(0, HIGH, -DEEP / 2), shade=0)
    gable(t, trim, (WIDE + .5, 1.28, DEEP + .5), (0, HIGH - .1, 0), thick=.1)
    t.add(star(.2, .08), "white", at=(0, HIGH + .36, DEEP / 2 + .08), shade=0)
    for side in (-1, 1):
        cloth = [(0, 0), (.4, 0), (.3, -.35), (.1, -.74), (.17, -1.42), (-.02, -1.42)]
        t.add(slab([(x * -side, y) for x, y in (cloth if side > 0 else cloth[::-1])][::-1], .07), "wall", at=(side * DOOR / 2, HIGH + .04, DEEP / 2 - .02), shade=.15)
        t.add(ball(0), "gold", at=(side * (DOOR / 2 - .07), HIGH - .7, DEEP / 2 + .03), size=.06, shade=0)
    t.add(tube(5), "wood_dark", at=(0, HIGH + 1.1, 0), size=(.03, .75, .03))
    t.add(two_sided(([(0, 0, 0), (0, .3, 0), (.5, .15, .05)], [(0, 1, 2)]), .02), trim, at=(0, HIGH + 1.52, 0), shade=0)
    return t


def tide_pool(t, x, z, seed):
    """Clear water among stones, open to whoever comes from the huts."""
    y, r, luck = land.on_skin(x, z), land.TIDE_POOL, random.Random(seed)
    t.add(turned([(r * 1.1, 0), (r * .62, .012), (0, .016)], 14), lambda p: mix("#3fb3cf", "drop", .75 * min(1, math.hypot(p[0] - x, p[2] - z) / r) ** 3),
          at=(x, y + .03, z), shade=0)
    for k in range(11):
        a = -90 + 40 + k * 28  # the gap looks to the right, from where one wades in
        far, size = r * luck.uniform(1.08, 1.2), luck.uniform(.16, .3)
        place = (x + far * math.sin(math.radians(a)), y + .02, z + far * math.cos(math.radians(a)))
        t.add(ball(0), mix("rock", ("white", "earth", "moss")[k % 3], .22), at=place, turn=(20 * k, 50 * k, 0), size=(size, size * .8, size * 1.1), jitter=.12, shade=.3)
    t.add(star(.17, .07), "coral", at=(x + r * .86, y + .3, z + r * .72), turn=(-78, 20 * seed, 0), shade=0)
    for k in range(3):
        a = seed + .5 * k
        t.add(turned([(.05, 0), (.03, .2), (.06, .34), (0, .4)], 5), ("rose", "orange", "lilac")[(k + seed) % 3],
              at=(x + r * .95 * math.cos(a), y, z - r * .95 * abs(math.sin(a))), turn=(16 * k - 16, 0, 14), shade=.1)


bathing = Thing("BathingHuts")
for k, ((x, z), (colour, trim)) in enumerate(zip(land.HUTS, (("coral", "teal"), ("sky", "red"), ("honey", "purple")))):
    s, c = math.sin(math.radians(FACES)), math.cos(math.radians(FACES))
    y = land.on_skin(x, z)
    bathing.put(hut(colour, trim), (x - THRESHOLD * s, y, z - THRESHOLD * c), FACES)
    step = (x + .66 * s - .35 * c, z + .66 * c + .35 * s)  # where the presents lie
    disc(bathing, "plank", (step[0], land.on_skin(*step) - .1, step[1]), .5, .16, 12)
    print("hut", f"{-x:.2f},{y:.2f},{z:.2f}", "doorstep", f"{-step[0]:.2f},{land.on_skin(*step) + .06:.2f},{step[1]:.2f}")
for k, (x, z) in enumerate(land.TIDE_POOLS):
    tide_pool(bathing, x, z, k + 1)
bathing.save()
