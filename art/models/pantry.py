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


def low(thing):
    disc(thing, "plank", (0, .04, 0), 1.15, .08, 12)
    crate(thing, (-.45, .08, .2), "green", 12)
    fish(thing, "coral", (.4, .22, .35), .5, (0, 40, 90))


def middle(thing):
    low(thing)
    barrel(thing, (.5, .08, -.3))
    sack(thing, "cream", (-.35, .08, -.5), 20)
    crate(thing, (.45, .08, .45), "yellow", -18)


def high(thing):
    middle(thing)
    crate(thing, (-.4, .52, .12), "coral", -8)
    crate(thing, (.02, .08, .78), "orange", 4)
    sack(thing, "peach", (-.95, .08, -.1), 70)
    barrel(thing, (.02, .56, -.38), "wood_dark")
    fish(thing, "sky", (.05, 1.3, -.38), .5, (-75, 20, 0))
    for k, colour in enumerate(("honey", "rose", "lime")):
        thing.add(ball(), colour, at=(-.45 + .2 * k, 1.02, .12 + .05 * k), size=(.13, .13, .13))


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
