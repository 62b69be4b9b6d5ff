"""The way into the glass world: a spring with a stone like a drop, and the fountain that becomes a window into the water."""
from kit import *
from kit.building import *


def swirl(profile, lobes=5, depth=.16, twist=2.2, sides=20):
    """Water that rises: a lathe's shape with lobes that wind upwards, so that one sees it turn."""
    rows, points = [], []
    for r, y in profile:
        rows.append(range(len(points), len(points) + sides))
        for k in range(sides):
            a = 2 * math.pi * k / sides
            wide = r * (1 + depth * math.cos(lobes * a + twist * y))
            points.append((wide * math.sin(a), y, wide * math.cos(a)))
    return np.array(points), skin([list(row) for row in rows])


def disc(radius, low=-1.0, sides=40, rows=12):
    """A standing disc that looks to the front, in level rows, from `low` (a share of its radius) up."""
    points, faces, before = [], [], None
    for k in range(rows + 1):
        y = radius * (low + (1 - low) * k / rows)
        half = math.sqrt(max(radius * radius - y * y, 0))
        points += [(-half, y, 0), (half, y, 0)]
        row = (len(points) - 2, len(points) - 1)
        if before:
            faces.append((before[0], before[1], row[1], row[0]))
        before = row
    return np.array(points), faces


def lit(thing, material):
    """As bright as what lies in the sun, whichever way it looks."""
    thing.corners[material] = [(place, np.array((0, 1, 0)), *rest) for place, _, *rest in thing.corners[material]]


stone = Thing("Waterstone")
# The ground falls off to one side, so its foot goes deep.
stone.add(turned([(1.3, -1.1), (1.22, .02), (1.05, .2), (.84, .24), (.8, .16)], 14), "rock", shade=.25)
for k in range(11):
    a = 2 * math.pi * k / 11
    size = .2 + .045 * (k * 3 % 4)
    stone.add(ball(0), ("stone", "rock", "shell")[k % 3], at=(1.04 * math.sin(a), .17, 1.04 * math.cos(a)), turn=(0, 50 * k, 0),
              size=(size * 1.15, size, size), jitter=.12, shade=.25)
for a, size in ((200, .24), (158, .18), (52, .16), (300, .15)):
    x, z = 1.16 * math.sin(math.radians(a)), 1.16 * math.cos(math.radians(a))
    stone.add(ball(0), "moss", at=(x, .36, z), size=(size, size * .6, size), shade=.2)
stone.add(turned([(.9, .3), (.55, .315), (0, .32)], 20), lambda p: mix("#3fc3cf", "#aef3ec", min(1, math.hypot(p[0], p[2]) / .8)), shade=0)
drop = [(.0, 0), (.34, .05), (.55, .28), (.58, .52), (.47, .86), (.29, 1.22), (.12, 1.52), (0, 1.74)]
stone.add(turned(drop, 9), lambda p: mix("#5fb6dd", "#e9fbff", min(1, max(0, (p[1] - .3) / 1.5))), at=(0, .22, -.1), shade=.1)
# A wave is cut into it, from which the light comes.
line = [(.50 * math.sin(t) * (1 - .2 * t), .92 + .20 * t, -.1 + .56 * math.cos(t) * (1 - .16 * t)) for t in np.linspace(-.9, 1.7, 9)]
stone.add(hose(line, [.015, .035, .045, .045, .045, .045, .04, .03, .01], 5), "#dcfbff", material="Light", shade=0)
for a, turn in ((118, 12), (-118, -14)):
    x, z = .98 * math.sin(math.radians(a)), .98 * math.cos(math.radians(a))
    stone.add(turned([(.1, 0), (.13, .3), (0, .56)], 5), "sky", at=(x, .28, z), turn=(0, 0, -turn), shade=.2)
stone.save()

# What the show brings. Both are drawn up from their origin.
column = Thing("WaterstoneFountain")
column.add(swirl([(.64, 0), (.53, .2), (.38, .55), (.27, .95), (.22, 1.4), (.22, 1.9), (.27, 2.35), (.42, 2.7), (.68, 2.95)]),
           lambda p, _: mix("#8fe3f2", "#f4ffff", p[1] / 2.95), blend=True, smooth=True, shade=0, material="Fountain", opacity=.8)
lit(column, "Fountain")
column.save()

# The window: deep water in a rim of foam, with a floor that one would like to walk on.
window = Thing("WaterstoneWindow")
RADIUS = 1.42
window.add(disc(RADIUS), lambda p, _: mix("#1f7fae", "#b9f6ec", ((p[1] + RADIUS) / 2 / RADIUS) ** 1.3), at=(0, 0, -.16), blend=True, shade=0, material="Deep")
lit(window, "Deep")
for x, wide, tilt in ((-.5, .16, 8), (-.05, .26, 3), (.5, .13, -6)):
    ray = (np.array([(-wide / 2, 1.1, 0), (-wide, -.6, 0), (wide, -.6, 0), (wide / 2, 1.1, 0)]), [(0, 1, 2, 3)])
    window.add(ray, "white", at=(x, 0, -.14), turn=(0, 0, tilt), shade=0, material="Rays", opacity=.2)
lit(window, "Rays")
floor = [(x, -.84 + .08 * math.sin(4 * x)) for x in np.linspace(1.12, -1.12, 14)]
low = [(RADIUS * math.cos(a), RADIUS * math.sin(a)) for a in np.linspace(math.radians(217), math.radians(323), 12)]
window.add(slab(low + floor, .1), "sand", at=(0, 0, -.07), shade=0, material="Floor")
lit(window, "Floor")
for x, tall, lean, colour in ((-.78, .55, .1, "leaf"), (-.62, .8, -.08, "green"), (-.48, .42, .1, "lime"), (.86, .4, -.1, "leaf")):
    window.add(hose([(x, -.95, 0), (x + lean, -.95 + tall * .5, 0), (x - lean * .4, -.95 + tall, 0)], (.05, .06, .01), 4), colour, shade=0)
for x, tall in ((.52, .42), (.66, .56), (.78, .3)):
    window.add(hose([(.64, -.98, .02), (x, -.98 + tall, .02)], (.055, .045), 5), "coral", shade=.1)
    window.add(ball(0), "coral", at=(x, -.98 + tall, .02), size=.065)
rim = [(RADIUS + .03 * math.sin(5 * a), a) for a in np.arange(48) * math.pi / 24]
rim.append(rim[0])
window.add(hose([(r * math.cos(a), r * math.sin(a), 0) for r, a in rim], [.13 + .035 * math.sin(3 * a + 1) for _, a in rim], 8),
           lambda p, _: mix("#7fdcee", "#e9fdff", min(1, max(0, .5 + .5 * p[1] / RADIUS))), blend=True, smooth=True, shade=0, material="Foam")
for k in range(9):
    a = 2 * math.pi * k / 9 + .3
    window.add(ball(1), "foam", at=((RADIUS + .22) * math.cos(a), (RADIUS + .22) * math.sin(a), .02), size=.045 + .025 * (k % 3), smooth=True, shade=0, material="Foam")
lit(window, "Foam")
window.save()
