"""The homes of the folk. Their doors look to +z; kit/island_shape.py says where they stand."""
from kit import *
from kit.building import *


def tower(name, roof):
    """A round house under a pointed hat that the wind has bent."""
    house = Thing(name)
    house.add(turned([(1.16, 0), (1.1, .16), (0, .17)], 10, math.pi / 10), "stone", shade=.2)
    house.add(turned([(1.0, .1), (.92, 1.85)], 10, math.pi / 10), "wall")
    hat, faces = turned([(0, 1.62), (1.34, 1.62), (1.3, 1.74), (.62, 2.5), (.2, 3.2), (0, 3.5)], 10, math.pi / 10)
    bent = np.maximum(hat[:, 1] - 2.4, 0)
    hat = hat + np.stack([.22 * bent ** 2, -.05 * bent ** 2, 0 * bent], 1)
    house.add((hat, faces), roof, shade=.3)
    door(house, (0, .14, .93), mix(roof, "bark", .55))
    for turn in (-72, 72):
        a = math.radians(turn)
        window(house, (.92 * math.sin(a), 1.0, .92 * math.cos(a)), turn=turn, round=True, size=.44)
    house.add(turned([(.15, 0), (.13, .7), (.19, .72), (.19, .84), (0, .84)], 6), "stone", at=(-.62, 2.0, -.3))
    house.mark("Door", (0, 0, 1.4))
    return house.save()


def keel(name, paint):
    """A boat that found a new life as a roof, its bow over the door."""
    house = Thing(name)
    block(house, "stone", (2.3, .16, 2.2), round=.05)
    block(house, "wall", (2.0, 1.45, 1.95), (0, .1, 0), round=.09)
    frames = [(-1.42, .84, .84, 0), (-.7, 1.24, 1.02, -.03), (.3, 1.32, 1.06, -.03), (1.15, .98, 1.08, .05), (1.85, .03, .9, .3)]
    hull = np.array([(w * x, low + h * y, z) for z, w, h, low in frames for x, y in
                     ((1, 0), (1.0, .3), (.72, .74), (0, 1), (-.72, .74), (-1.0, .3), (-1, 0))])
    rows = [list(range(7 * k, 7 * k + 7)) for k in range(5)]
    sides = skin(rows, closed=False)
    decks = [(b[0], b[6], a[6], a[0]) for a, b in zip(rows, rows[1:])] + [tuple(rows[0][::-1]), tuple(rows[-1])]
    strakes = ["white" if k % 6 in (0, 5) else paint for k in range(len(sides))] + ["plank"] * 4 + [paint, "wood"]
    house.add((hull, sides + decks), strakes, at=(0, 1.44, 0), shade=.15)
    house.add(slab([(-1.4, .86), (-.7, 1.02), (.3, 1.06), (1.15, 1.16), (1.85, 1.2), (1.92, 1.34), (1.15, 1.28), (.3, 1.18), (-.7, 1.13),
                    (-1.48, .97)], .1), "wood", at=(0, 1.42, 0), turn=(0, -90, 0), shade=0)
    door(house, (-.3, .12, .98), mix(paint, "bark", .55))
    window(house, (.52, .86, .97), round=True, size=.4)
    for s in (-1, 1):
        window(house, (s, .86, -.1), turn=s * 90, round=True, size=.4)
    house.add(tube(6), "rock", at=(.55, 2.0, -.7), size=(.11, .85, .11))
    house.add(turned([(.2, 0), (0, .17)], 6), "navy", at=(.55, 2.84, -.7))
    house.mark("Door", (0, 0, 1.7))
    return house.save()


for name, roof in (("HouseRed", "red"), ("HouseBlue", "blue"), ("HouseYellow", "yellow"), ("HousePurple", "purple")):
    house = Thing(name)
    cottage(house, roof)
    house.mark("Door", (0, 0, 1.7))
    house.save()
tower("HouseTower", "rose")
keel("HouseKeel", "teal")
