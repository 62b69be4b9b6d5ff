"""What the birds bring for the whale: the pile before the restaurant at its three heights, and the net that they carry."""
from kit import *
from kit.building import *


def sack(thing, colour, at, turn=0):
    thing.add(turned([(.2, 0), (.3, .1), (.28, .34), (.1, .5), (.17, .62)], 7), colour, at=at, turn=(0, turn, 0))


def barrel(thing, at, colour="wood"):
    thing.add(turned([(.26, 0), (.33, .3), (.26, .6)], 8), colour, at=at)
    thing.add(turned([(.27, .57), (.27, .61), (0, .62)], 8), "sea", at=at, shade=0)
    for y in (.12, .44):
        thing.add(ring(.31, .035, 8, 4), "iron", at=(at[0], at[1] + y, at[2]), turn=(90, 0, 0))


def heap(thing, at, colours, size=.16):
    """Fruit, three layers high."""
    for layer, count in enumerate((6, 4, 1)):
        for k in range(count):
            angle = 2 * math.pi * k / count + layer * .5
            away = size * (1.7, .95, 0)[layer]
            thing.add(turned([(0, -1), (.85, -.45), (.85, .45), (0, 1)], 6), colours[(k + layer) % len(colours)], size=(size,) * 3,
                      at=(at[0] + away * math.cos(angle), at[1] + size * (.8 + 1.35 * layer), at[2] + away * math.sin(angle)))


# Told apart from afar: a bare floor, something on it, and a tower.
def low(thing):
    disc(thing, "sea", (0, -.3, 0), 1.2, .36, 12)  # the ground slopes
    disc(thing, "cream", (0, .04, 0), 1.08, .06, 12)
    crate(thing, (-.4, .1, .2), "green", 12)
    fish(thing, "coral", (.4, .24, .35), .5, (0, 40, 90))


def middle(thing):
    low(thing)
    barrel(thing, (.5, .1, -.35))
    sack(thing, "peach", (-.3, .1, -.55), 20)
    crate(thing, (-.4, .54, .16), "yellow", -8)
    heap(thing, (.48, .66, -.35), ("coral", "rose"))


def high(thing):
    middle(thing)
    crate(thing, (.45, .1, .5), "orange", -18)
    crate(thing, (.42, .54, .46), "coral", 6)
    crate(thing, (-.36, .98, .1), "lime", 14)
    barrel(thing, (.0, .98, -.3), "wood_dark")
    barrel(thing, (-.3, .5, -.4))
    sack(thing, "peach", (-.98, .1, -.1), 70)
    heap(thing, (0, 1.56, -.3), ("orange", "yellow", "coral"), .22)
    fish(thing, "sky", (.1, 2.45, -.3), .75, (-60, 20, 0))


for name, build in (("FoodPileLow", low), ("FoodPileMiddle", middle), ("FoodPileHigh", high)):
    pile = Thing(name)
    build(pile)
    pile.save()

net = Thing("FoodNet")
for k, colour in enumerate(("coral", "green", "honey", "sky", "orange")):
    angle = 2 * math.pi * k / 5
    net.add(ball(), colour, at=(.26 * math.cos(angle), .3 + .06 * (k % 2), .26 * math.sin(angle)), size=(.24, .22, .24))
net.add(ball(), "peach", at=(0, .52, 0), size=(.24, .22, .24))
for turn in range(0, 180, 45):
    net.add(ring(.56, .025, 12, 4), "white", at=(0, .42, 0), turn=(0, turn, 0), size=(1, .95, 1))
for s in (-1, 1):
    net.add(hose([(s * .1, .95, 0), (s * 1.2, 2.1, 0)], .025, 4), "white")
net.save()
