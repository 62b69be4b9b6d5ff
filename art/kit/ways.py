"""Where the island's folk go: waypoints along the paths, before the doors and wherever there is something to look at."""
import math
from dataclasses import dataclass, field

import numpy as np

from . import island_shape as land

# Chains of places (x, z, room) for the view. The first of each is next to the nearest place of the lane or of the views
# before it.
VIEWS = {
    "Blowhole-Beach": [(2.5, 16.0, .8), (1.2, 20.2, .7)],
    "Blowhole-Parasols": [(-2.5, 15.9, .8), (-.9, 21.9, .8), (-4.0, 22.6, .4)],
    "Blowhole-Dock": [(4.2, 11.0, .9), (7.9, 11.7, .9)],
    "Blowhole-Lighthouse": [(-2.6, -25.4, .8)],
}
# The ways to the nests lead on to the shore behind them.
NESTS = [[(7.0, 2.0, .7), (9.3, 3.5, .8), (11.3, 1.9, .6), (13.0, 3.4, .7)],
         [(-3.8, 4.9, .7), (-8.8, 5.4, .8), (-10.2, 6.9, .7), (-12.0, 4.9, .5)],
         [(5.4, -18.4, .7), (8.2, -17.0, .8), (11.4, -17.2, .8), (10.3, -20.2, .8)],
         [(-6.9, -13.4, .7), (-9.1, -13.0, .7), (-11.7, -14.1, .7), (-11.8, -18.8, .9)]]
# Where children play, in sight of the start view, and last the place where they are let out.
PLAYGROUNDS = {"Hatchery": [(8.1, -6.9, .6), (6.8, -6.8, .7), (5.4, -8.2, .7), (5.8, -9.5, .5)],
               "Nursery": [(2.2, -18.6, .6), (4.0, -17.7, .7), (2.4, -17.0, .7), (1.9, -15.7, .5)]}
# From one playground to the other, in steps so short that a child keeps up with who leads it.
CHILDRENS_WAY = [(4.3, -12.8, .3), (3.0, -13.7, .3), (2.1, -15.0, .3)]
GATES = ("Cafe", "SoundHall", "HotSpring", "Library")
SIDE_DOORS = {"FishingHole": 12}  # not where its face looks, but that way
# One walks across the square, around its benches and its flowers.
SQUARE = "PhotosynthesisSquare"
ON_SQUARE = [(-1.9, -11.1, .5), (1.9, -11.1, .5), (0, -13.3, .9)]


@dataclass
class Waypoint:
    name: str
    x: float
    z: float
    radius: float = 1.3  # of the room that it has for people
    type: str = "All"
    lock: bool = False
    gate: str = "None"
    neighbours: list = field(default_factory=list)  # in other groups, by name

    def far(self, x, z):
        return math.hypot(self.x - x, self.z - z)

    def meet(self, other):
        self.neighbours.append(other.name)
        other.neighbours.append(self.name)


def is_taken(x, z, room):
    """Whether something stands too near, or the shore falls off."""
    beds = [(*land.seen_from("BotanicalGarden", *bed), .5) for bed in land.BEDS]
    things = beds + [(*place[:2], 2.3) for kind, place in land.PLOTS.items() if kind != SQUARE] + ON_SQUARE + \
        [(x, z, 1.7) for _, x, z, _ in land.HOMES] + [(x, z, .9) for x, z in land.NESTS] + \
        [(x, z, .9) for x, z, _ in land.BENCHES] + [(x, z, .7) for _, x, z, _, _ in land.BEACH] + [(*land.POND, 1.6), (*land.WATERSTONE, 1.3), (2.4, -3.0, .8)]
    return land.inland(x, z) > .9 or any(math.hypot(x - a, z - b) < size + room for a, b, size in things)


class Network:
    def __init__(self):
        self.groups, (lane, *self.paths) = {}, [line for line, _ in land.paths()]
        steps = np.concatenate([[0], np.cumsum(np.hypot(*np.diff(lane, axis=0).T))])
        along = np.linspace(3.4, steps[-1] - 2.6, 13)
        places = zip(np.interp(along, steps, lane[:, 0]), np.interp(along, steps, lane[:, 1]))
        x, z, _ = land.PLOTS[SQUARE]
        self.public = self.group("Blowhole-Lane", [p for p in places if math.hypot(p[0] - x, p[1] - z) > 2.3])
        for name, places in VIEWS.items():
            self.public = self.public + self.branch(name, places)
        for kind, (x, z, turn) in land.PLOTS.items():
            if kind not in ("Landmark", "Statue"):
                a, way = math.radians(SIDE_DOORS.get(kind, turn)), 0 if kind == SQUARE else 2.8
                self.facility(kind, x + way * math.sin(a), z + way * math.cos(a))
        way = self.group("Nursery-Way", CHILDRENS_WAY, type="Child", lock=True)
        way[0].meet(self.groups["Hatchery-Child"][2]), way[-1].meet(self.groups["Nursery-Child"][-1])
        middle = self.groups[SQUARE + "-Door"][-1]
        for end in self.groups["Blowhole-Lane"]:
            if end.far(middle.x, middle.z) < 3.6 and end.name not in middle.neighbours:
                middle.meet(end)
        for k, places in enumerate(NESTS):
            self.branch(f"Nest_{k + 1:02}-Way", places)
        for door in [group[-1] for name, group in self.groups.items() if name.endswith("-Door")]:
            ring = self.group(door.name.split("-")[0] + "-Newest", self.around(door))
            ring[0].meet(door), ring[-1].meet(door)

    def group(self, name, places, **more):
        self.groups[name] = [Waypoint(f"{name}_{k + 1}", *place, **more) for k, place in enumerate(places)]
        return self.groups[name]

    def nearest(self, x, z):
        return min(self.public, key=lambda p: p.far(x, z))

    def branch(self, name, places):
        """Hangs a group on a place near by that isn't a crossing yet."""
        start = min(self.public, key=lambda p: p.far(*places[0][:2]) + .4 * len(p.neighbours))
        group = self.group(name, places)
        group[0].meet(start)
        return group

    def facility(self, kind, x, z):
        """The way to its door, and where its children play."""
        places = []
        if self.nearest(x, z).far(x, z) > 4.5:
            path = min(self.paths, key=lambda line: np.hypot(*(line[0] - (x, z))))[::-1]
            start = self.nearest(*path[0])
            for place in path:
                if min(math.hypot(*(place - p[:2])) for p in [(start.x, start.z), (x, z), *places]) > 2.6:
                    places.append((*place, 1))
        door = self.branch(kind + "-Door", [*places, (x, z, 1.1)])[-1]
        if kind in GATES:
            door.gate = kind
        if kind in PLAYGROUNDS:
            children = self.group(kind + "-Child", PLAYGROUNDS[kind], type="Child")
            children[-1].lock = True
            children[-1].meet(door)

    def around(self, door):
        """Places for the crowd before the newest door, as near as they can be."""
        ring, taken = [], [p for name, group in self.groups.items() if not name.endswith("-Newest") for p in group]
        for way in np.arange(1.4, 3.5, .1):
            for turn in np.radians(np.arange(0, 360, 15)):
                x, z = door.x + way * math.sin(turn), door.z + way * math.cos(turn)
                if len(ring) < 5 and not is_taken(x, z, .6) and all(p.far(x, z) > 1.3 for p in taken):
                    ring.append((x, z, .8))
                    taken.append(Waypoint("", x, z))
        return sorted(ring, key=lambda p: math.atan2(p[0] - door.x, p[1] - door.z))


def waypoints():
    """The waypoints by the names of their groups. In a group each one is a neighbour of the next."""
    return Network().groups


def trodden():
    """What has to stay free for those who walk about: (x, z, room)."""
    groups = waypoints().values()
    named = {p.name: p for group in groups for p in group}
    ways = [pair for group in groups for pair in zip(group, group[1:])]
    ways += [(p, named[name]) for p in named.values() for name in p.neighbours if p.name < name]
    return [(p.x, p.z, p.radius) for p in named.values()] + \
        [(p.x + (q.x - p.x) * t, p.z + (q.z - p.z) * t, .5) for p, q in ways for t in np.arange(0, 1, 1 / p.far(q.x, q.z))]
