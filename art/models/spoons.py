"""What two of the visitors would like the player to taste: wooden spoons as tall as a resident, leaning on a stone."""
from kit import *
from kit.building import *

HEART = [(0, -1), (.93, .1), (.85, .62), (.4, .8), (0, .42), (-.4, .8), (-.85, .62), (-.93, .1)]


def spoon(name, mound, helping):
    """helping(thing, at, turn) puts one piece of the heap there."""
    t = Thing(name)
    rocks(t, [(.02, -.06, -.86, .42), (.36, -.08, -.72, .2)])
    t.add(turned([(0, 0), (.3, .03), (.52, .17), (.6, .36), (.55, .39), (.47, .3), (0, .26)], 12), "plank", at=(0, 0, .12), size=(.92, 1, 1.1), shade=.25)
    handle = smooth_line([(0, .3, -.44), (0, .5, -.66), (0, 1.02, -1.02), (0, 1.6, -1.36)], 2)
    t.add(hose(handle, [.15, .12, .1, .09, .1, .13, .17], 7), "plank", shade=.2)
    t.add(ball(1), "plank", at=(0, 1.6, -1.36), turn=(60, 0, 0), size=(.17, .14, .17), shade=0)
    t.add(turned([(.49, 0), (.4, .2), (.2, .36), (0, .4)], 10), mound, at=(0, .3, .12), size=(.92, 1, 1.1), shade=.2)
    for row, (count, away, up) in enumerate(((9, .43, .42), (6, .26, .6), (1, 0, .74))):
        for k in range(count):
            a = 2 * math.pi * (k + .5 * row) / count
            place = (.92 * away * math.sin(a), up + .03 * math.sin(5 * k), .12 + 1.1 * away * math.cos(a))
            helping(t, place, (34 * math.cos(a) * (row < 2) + 11 * math.sin(3 * k), 40 * k, -34 * math.sin(a) * (row < 2)))
    t.save()


def coin(t, at, turn):
    t.add(turned([(.17, -.035), (.17, .035), (.13, .03), (0, .015)], 8), ["gold"] * 16 + [mix("gold", "orange", .4)] * 8, at=at, turn=turn, shade=.12)


def heart(t, at, turn):
    t.add(slab(HEART, .7, .3), ("rose", "coral", "pink")[int(abs(turn[1])) // 40 % 3], at=at, turn=(turn[0] - 60, turn[1] % 50 - 25, turn[2]), size=.17, shade=.1)


spoon("TastingSpoonLuxury", "orange", coin)
spoon("TastingSpoonLovely", "coral", heart)
