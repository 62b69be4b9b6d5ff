"""A facility as it grows: the house, what each grade adds to it, the clips that show both, and the site where it is built.

    mill = Facility("Windmill")
    house = mill.grade(1)                       # a thing like any other …
    house.piece("Tower"), house.add(…)          # … but what belongs together springs up together
    flag = mill.grade(2)
    flag.piece("Flag"), flag.add(…)
    mill.finish(worker=(1.2, 0, 1.9))

The clips "create" and "Grade_2" … bounce the pieces up in the order in which they were begun.
"""
import os

from . import island_shape as land
from .building import *
from .thing import MODELS, Thing, rotation, triple

GAP, RISE = .24, .5  # seconds from one piece to the next, and until one stands
DUST, STARS = 0, 1   # the effects and sounds that Prefab/Facilities has for these clips, by number
KNOCKS, DONE = 5, 5  # each piece knocks a little higher


def spring(t):
    """From nothing to full size, a little beyond, and back."""
    t = min(max(t, 0), 1) - 1
    return 1 + 2.9 * t ** 3 + 1.9 * t ** 2


def wobble(t):
    """How flat a house is pressed by what has just landed on it."""
    return .07 * math.exp(-7 * t) * math.sin(20 * t) if 0 < t < .6 else 0


class Facility(Thing):
    def __init__(self, name):
        super().__init__(name)
        self.part("Lock")  # clips make the site go

    def grade(self, number):
        return self.part(f"Grade_{number}" if number > 1 else "Base_1", "Object")

    def finish(self, worker=(1.2, 0, 1.9), plot=1.0):
        """Adds the clips and the place of the worker, saves the house, and makes its site, smaller for a smaller plot."""
        stages = [part for part, holder in self.parts if holder]
        for k, part in enumerate(stages):
            self.reveal(part, stages[:k])
        self.mark("WorkerPoint", worker).save()
        site(self.name, stages[0], plot)

    def reveal(self, part, standing):
        first, sinks = (.3, .25) if not standing else (.12, 0)
        starts = {name: first + GAP * k for k, name in enumerate(part.pieces)}
        built = max(starts.values()) + RISE
        seconds = built + .45

        def pose(phase):
            now = phase * seconds
            flat = sum(wobble(now - at - .16) for at in starts.values())
            size = {"size": (1 + flat / 2, 1 - flat, 1 + flat / 2)}
            bodies = {part.name: {**size, **{name: 1 - spring((now - at) / RISE) for name, at in starts.items()}}}
            bodies.update({each.name: size for each in standing})
            if sinks:
                bodies["Lock"] = {"size": max(1 - now / sinks, .001) ** .5}
            return bodies

        calls = [(at, "PlaySFX", min(k, KNOCKS - 1)) for k, at in enumerate(starts.values())]
        calls += [(built - .25, "Spawn", STARS), (built - .25, "PlaySFX", DONE)]
        if not standing:
            calls.append((first - .1, "Spawn", DUST))
        self.clip("create" if not standing else part.name, seconds, pose, round(seconds * 24), sorted(calls))


def relief(house, turn=-24, tilt=16):
    """The house as a picture: what of it one sees from the front, pressed flat, one metre wide."""
    look = rotation((tilt, 0, 0)) @ rotation((0, turn, 0))
    faces = []
    for rows in house.corners.values():
        for k in range(0, len(rows), 3):
            p = np.array([look @ row[0] for row in rows[k:k + 3]])
            normal = np.cross(p[1] - p[0], p[2] - p[0]) / 2
            if normal[2] > .006:
                light = .72 + .28 * max(normal @ (-.35, .7, .62) / np.linalg.norm(normal), 0)
                faces.append((p, [row[2] for row in rows[k:k + 3]], light))
    every = np.concatenate([p for p, _, _ in faces])
    low, high = every.min(0), every.max(0)
    scale = 1 / max(high[0] - low[0], (high[1] - low[1]) * 1.2)
    picture = Thing("Picture")
    rows = picture.corners.setdefault("Paint", [])
    for p, colours, light in faces:
        for q, colour in zip(p, colours):
            x, y, z = (q - (low + high) / 2) * scale
            rows.append((np.array((x, y, z * .05)), np.array((0, 0, 1.0)), tuple(c * light for c in colour), (), {}))
    return picture


def site(name, house, plot):
    """Ropes around the plot, what it will be built of, and a sign with the picture of the house."""
    t = Thing(name + "Site")
    places = [(1.9 * math.sin(a), 1.9 * math.cos(a)) for a in np.radians([32, 75, 120, 160, 200, 240, 285, 328])]
    for k, (x, z) in enumerate(places):
        t.add(turned([(.075, 0), (.06, .62), (0, .72)], 5), "plank" if k % 2 else "wood", at=(x, 0, z), turn=(0, 40 * k, 0))
    for (x, z), (u, v) in zip(places, places[1:]):
        t.add(hose([(x, .52, z), ((x + u) / 2, .36, (z + v) / 2), (u, .52, v)], .03, 3), "white", shade=0)
        t.add(two_sided(([(-.1, 0, 0), (.1, 0, 0), (0, -.24, 0)], [(0, 2, 1)])), ("red", "honey", "teal")[int(10 * abs(x)) % 3],
              at=((x + u) / 2, .38, (z + v) / 2), turn=(0, math.degrees(math.atan2(x + u, z + v)), 0), shade=0)
    for k in range(5):
        t.add(box(), ("plank", "wood", "honey")[k % 3], at=(-.75 + .04 * (k % 2), .07 + .13 * (k // 2), -.5 + .3 * (k % 2)), turn=(0, 78 + 7 * k, 0), size=(1.7, .12, .26))
    for x, y, z in ((.9, 0, -.75), (1.12, 0, -.42), (.98, .22, -.6)):
        t.add(box(.1), "coral", at=(x, y + .11, z), turn=(0, 200 * x, 0), size=(.42, .2, .24))
    t.add(turned([(.2, 0), (.25, .32), (0, .28)], 7), "sky", at=(.55, 0, .3))
    t.add(hose([(.6, .1, .3), (.78, .95, .2)], .035, 4), "wood_dark")
    # The sign looks to the whale's head, where one comes from, whichever way the house will look, and leans back a little.
    sign = Thing("Sign")
    for side in (-1, 1):
        sign.add(turned([(.09, 0), (.07, 1.1), (0, 1.14)], 5), "wood", at=(side * .75, 0, 1.1))
    sign.add(box(.04), "wood", at=(0, 1.72, 1.1), turn=(-16, 0, 0), size=(2.4, 2.1, .16))
    sign.add(box(), "#a9d8ea", at=(0, 1.734, 1.15), turn=(-16, 0, 0), size=(2.14, 1.84, .12), shade=0)
    sign.put(relief(house), (0, 1.75, 1.25), (-16, 0, 0), 1.95)
    t.put(sign, turn=12 - land.turn_of(name))
    Thing(name).put(t, size=plot).save(os.path.join(MODELS, "Sites"))
