"""Where things are on the island: its shore, its hills, its paths and the plots of its facilities."""
import math

import numpy as np

from . import whale_shape as whale
from .shapes import smooth_line

MIDDLE, LONG, WIDE = -5.0, 26.0, 14.6

# Plots: kind -> (x, z, which way it looks in degrees). 0 looks to the whale's head, 90 to its left.
PLOTS = {
    "Store": (-4.6, 8.8, 90), "FishingHole": (8.9, 8.0, 60), "Restaurant": (4.4, 3.2, -90), "Cafe": (-5.6, 2.6, 90),
    "BotanicalGarden": (-9.8, -2.6, 60), "Aquarium": (10.0, -1.0, -60), "Library": (4.3, -5.0, -90),
    "SoundHall": (-4.8, -5.6, 90), "PhotosynthesisSquare": (0, -11.4, 0), "Hatchery": (9.2, -9.6, -60),
    "Nursery": (5.6, -15.4, -50), "HotSpring": (-9.2, -10.2, 60), "MagicSchool": (-6.2, -16.6, 50),
    "Altar": (5.0, -21.8, -30), "Quarry": (-4.6, -22.4, 30), "Landmark": (0, -27.2, 0), "Statue": (0, 15.6, 0),
}
NESTS = [(11.2, 3.6), (-10.6, 4.6), (8.4, -14.0), (-9.6, -14.8)]
# Homes: which house, where, and which way its door looks: to a path, and to the whale's head, from where one arrives.
HOMES = [("HouseBlue", 4.3, 7.0, 8), ("HouseTower", -5.6, 13.0, 50), ("HouseYellow", 4.6, 13.4, -10), ("HouseRed", -9.2, 1.3, 14),
         ("HouseKeel", -3.4, -.5, 48), ("HousePurple", 3.7, -10.6, -4), ("HouseTower", 10.4, -5.3, -16),
         ("HouseKeel", -3.8, -11.8, 14)]
LANE = [(0, 16.5), (.3, 11), (-.6, 5.5), (.5, 0), (-.5, -6), (0, -11.4), (.4, -17), (-.2, -22), (0, -26)]
DOCK = (13.2, 11.4)
CLOCK = (8.8, 15.0)
BOTTLE = (7.7, 17.5)  # where the sea leaves it
POND = (-2.75, 12.2)  # beside the lane, for swimmers
WATERSTONE = (2.4, -25.2)  # behind the altar, on the slope that one sees from the start view
# Pools on the edge of the land, over the beach: where, and which way one leaps in. They reach so far along that way and to its sides.
POOLS = {"Aquarium": (12.7, -3.6, 170), "Nursery": (11.2, -13.4, 195)}
POOL_LONG, POOL_WIDE = 2.1, 1.4
# Where shows are that need more room than a plot, as (x, z, room): guests of the cafe, readers, bathers, an audience, gourmets.
YARDS = [(-5.2, 3.4, 2.9), (2.4, -3.0, 1.1), (-9.2, -10.2, 3.1), (-2.4, -5.6, 2.1), (7.1, 5.2, 1.9)]
# Bathing huts on the front beach: a place in the door, from which somebody walks ten metres to a tide pool, straight to the left.
HUTS = [(-6.9, 21.85), (-4.8, 20.65), (-2.7, 19.45)]
TIDE_POOLS = [(x + 9.3, z) for x, z in HUTS]
TIDE_POOL = .85  # how far it reaches
# On the beach: what stands there, where, which way it looks and the room that it needs; towels, and their colour.
BEACH = [("Parasol", 4.7, 17.3, 10, .5), ("BeachBall", 2.1, 18.0, 20, .5), ("SandCastle", -3.4, 17.8, 15, .8),
         ("RowBoat", 10.3, 13.5, (27, 60, 0), 1.2), ("SurfBoard", 7.6, 15.9, 20, .4), ("Parasol", -8.5, 15.2, -30, .5),
         ("TreePalm", 6.7, 15.6, 200, .7), ("TreePalm", -5.9, 16.4, 90, .7), ("TreePalm", 12.6, 8.9, 20, .7)]
TOWELS = [(3.7, 18.1, 14, "coral"), (5.7, 17.9, -6, "sky"), (-7.5, 16.1, -24, "honey")]
# Benches: where, and which way one looks from them.
BENCHES = [(2.0, 8.5, -90), (2.0, -.7, -90), (-7.4, 19.2, -20), (2.1, -22.9, -70)]
# Where the sea hides treasures, beside each facility: in sight of the start view where there is such a place, and nobody
# walks there.
TREASURES = {
    "Blowhole": [(1.0, 18.0)], "Store": [(-3.1, 5.9)], "FishingHole": [(11.0, 10.5), (11.4, 8.0)], "Restaurant": [(9.1, 4.9)],
    "Cafe": [(2.8, 5.5)], "BotanicalGarden": [(-12.1, -1.5)], "Aquarium": [(5.6, -2.1), (12.5, 2.0)], "Library": [(1.3, -.6)],
    "SoundHall": [(-2.5, 1.0)], "PhotosynthesisSquare": [(-2.2, -13.0)], "Hatchery": [(12.9, -11.0)], "Nursery": [(9.1, -17.9)],
    "HotSpring": [(-7.6, -6.3)], "MagicSchool": [(-.9, -18.5)], "Altar": [(8.9, -22.5), (1.6, -23.8)], "Quarry": [(-2.2, -24.1)],
    "Nest_01": [(12.4, 5.7)], "Nest_02": [(-11.5, 10.7)], "Nest_03": [(13.1, -14.0)], "Nest_04": [(-4.0, -17.5)],
}

# The beds of the botanical garden, seen from its plot.
BEDS = [(-1.25, 1.4), (-1.1, 2.8), (-.45, 4.1), (1.25, 1.4), (2.5, 2.2), (2.45, 3.6)]


def shore(angle):
    """The edge of the land in that direction: a rounded shape that wanders a little."""
    wander = 1 + .035 * math.sin(3 * angle + 1) + .025 * math.sin(5 * angle + 2.2) + .012 * math.sin(11 * angle)
    c, s = math.cos(angle), math.sin(angle)
    r = (abs(c) ** 2.3 + abs(s) ** 2.3) ** (-1 / 2.3) * wander
    return WIDE * r * c, MIDDLE + LONG * r * s


def inland(x, z):
    """0 in the middle, 1 on the shore, more outside."""
    dx, dz = x / WIDE, (z - MIDDLE) / LONG
    edge = shore(math.atan2(dz, dx))
    return math.hypot(dx, dz) / math.hypot(edge[0] / WIDE, (edge[1] - MIDDLE) / LONG)


def rolling(x, z):
    """The land as it would lie without plots."""
    r = inland(x, z)
    dome = 18.3 - .0031 * (z - 2) ** 2 - .0105 * x * x
    hills = 2.6 * math.exp(-((x + .2) ** 2 + (z + 27.5) ** 2) / 34) + .8 * math.exp(-((x + 11) ** 2 + (z + 6) ** 2) / 22) \
        + .7 * math.exp(-((x - 11) ** 2 + (z + 5) ** 2) / 20)
    waves = .22 * math.sin(x * .55 + 1) * math.cos(z * .43)
    beach = max(0.0, r - .80)
    return dome + (hills + waves) * min(1, max(0, (1 - r) * 5)) - 5.5 * beach - 10 * max(0.0, r - .97)


def height(x, z):
    """The ground under a place, level where facilities stand."""
    h, total, level = rolling(x, z), 0.0, 0.0
    for px, pz, _ in PLOTS.values():
        w = max(0.0, 1 - max(0.0, math.hypot(x - px, z - pz) - 2.2) / 2.0)
        w = w * w * (3 - 2 * w)
        total, level = total + w, level + w * rolling(px, pz)
    return h if not total else (level / total * min(1, total) + h * (1 - min(1, total)))


def seen_from(kind, x, z):
    """Where on the island a place is that is told as seen from a plot."""
    px, pz, turn = PLOTS[kind]
    c, s = math.cos(math.radians(turn)), math.sin(math.radians(turn))
    return px + x * c + z * s, pz - x * s + z * c


def rise(kind, x, z):
    """How much higher than the plot the ground is there."""
    return height(*seen_from(kind, x, z)) - height(*PLOTS[kind][:2])


def thin(x, z):
    """1 where the shore lies on the whale's back, as it does at the front, 0 where it stands high above the flank."""
    return min(1.0, max(0.0, 1.8 - (height(x, z) - whale.top(x, z))))


def strand(x, z):
    """How much farther the sand reaches where the huts are, as a share of the way to the shore."""
    return .085 * min(1.0, max(0.0, (10.4 - abs(x)) / 2.5)) * (z > 0)


def on_skin(x, z):
    """The ground, and beyond the shore the last sand, which runs out thinly on the back."""
    r, h = inland(x, z), height(x, z)
    if r < 1.03:
        h = max(h, whale.top(x, z) + .2)  # or the skin would show through
    if r < .97:
        return h
    near = min(1, (r - .97) / .04) * thin(x, z)
    return h * (1 - near) + (whale.top(x, z) + .2 - 9 * max(0, r - 1.04 - strand(x, z))) * near


def turn_of(kind):
    """Which way a plot looks."""
    return PLOTS[kind][2] if kind in PLOTS else -90 if NESTS[int(kind[-2:]) - 1][0] > 0 else 90


def paths():
    """The lane along the whale's back and a way from it to every door, as (points, half width)."""
    lane = smooth_line([(x, 0, z) for x, z in LANE], 8)[:, (0, 2)]
    ways = [(lane, .95)]
    for x, z, turn in PLOTS.values():
        door = np.array([x + 2.0 * math.sin(math.radians(turn)), z + 2.0 * math.cos(math.radians(turn))])
        near = lane[np.argmin(np.hypot(*(lane - door).T))]
        if np.hypot(*(near - door)) > 1.2:
            middle = (door + near) / 2 + (0, .5)
            ways.append((smooth_line([(door[0], 0, door[1]), (middle[0], 0, middle[1]), (near[0], 0, near[1])], 4)[:, (0, 2)], .6))
    for x, z in NESTS + [DOCK]:
        near = lane[np.argmin(np.hypot(*(lane - (x, z)).T))]
        ways.append((smooth_line([(x, 0, z), ((x + near[0]) / 2, 0, (z + near[1]) / 2 - .8), (near[0], 0, near[1])], 5)[:, (0, 2)], .5))
    return ways


def on_path(x, z, ways, margin=0.0):
    """Whether a place lies on one of the paths (or within the margin of it)."""
    p = np.array([x, z])
    for line, half in ways:
        a, b = line[:-1], line[1:]
        d = b - a
        t = np.clip(((p - a) * d).sum(1) / np.maximum((d * d).sum(1), 1e-9), 0, 1)
        if np.hypot(*(a + d * t[:, None] - p).T).min() < half + margin:
            return True
    return False
