"""The land that the whale gains with its levels: one layer for each, from the meadow to the castle, in the places of the island.

Each layer changes the outline of the island as one sees it on arriving. It is a part below `Object`, by the name that the
table Whale_Level has for it. In the clip of that name and "Rises" its pieces push up out of the ground, and in the clip of
that name they stand there and are glad of it. What stands where people could walk also goes into LandMarkObstacles, which is
there from the beginning.
"""
import facilities
import scenery

from kit import *
from kit import island_shape as land
from kit.building import *
from kit.facility import spring
from kit.whale_shape import side, top as back

GAP, RISE = .26, .8  # seconds from one piece to the next, and until one stands
world = Thing("LandMark")
obstacles = Thing("LandMarkObstacles")
blossom = Thing("GroveBlossom")  # over its trees in a cherry wind


def layer(name):
    """The next layer, to be filled piece by piece."""
    return world.part(name, "Object")


def stop(x, z, room, high=2.2):
    """Feet go around what will stand there."""
    obstacles.add(tube(6), "rock", at=(x, land.height(x, z) - .2, z), size=(room, high, room), shade=0)


def ledge(t, x, z, wide, long, up, deep=6.0, grass="meadow", sides=15):
    """Land that leans out over the whale's flank: soft on top, with a keel of rock that runs back to the flank."""
    points, faces = turned([(0, -deep), (.34, -deep * .86), (.74, -deep * .45), (.97, -1.0), (1.03, -.3), (.97, .0), (.5, .2), (0, .26)], sides)
    a = np.arctan2(points[:, 0], points[:, 2])
    wander = 1 + .06 * np.sin(3 * a + x) + .035 * np.sin(5 * a + z)
    points = points * np.stack([wide * wander, 1 + 0 * a, long * wander], 1)
    points[:, 0] -= np.sign(x) * .5 * np.maximum(-points[:, 1] - 1, 0)

    def paint(p):
        down = up - p[1]
        grain = math.sin(p[0] * 12.9 + p[2] * 78.2) * 43758.5 % 1
        return mix(grass, "lime", .25 * grain) if down < .12 else mix("earth", grass, .3) if down < .8 else mix("rock", "earth", .25 + .35 * grain)
    t.add((points, faces), paint, at=(x, up, z), shade=.2)


def flowers(t, places, colours, size=.2):
    for k, (x, y, z) in enumerate(places):
        t.add(turned([(size * (.8 + .3 * (k % 3)), .06), (0, .16)], 5), colours[k % len(colours)], at=(x, y, z), turn=(0, 70 * k, 0), shade=0)


def spread(x, z, wide, long, count, seed=1):
    """Places on a ledge, evenly and not in rows."""
    return [(x + wide * math.sqrt((k + .5) / count) * math.sin(2.4 * k + seed), z + long * math.sqrt((k + .5) / count) * math.cos(2.4 * k + seed))
            for k in range(count)]


def meadow():
    """Flowers as high as houses, which look to whoever arrives."""
    t, x, z, up = layer("Meadow"), -14.9, 11.4, 14.9
    t.piece("Land", (-12, up - 1, z)), ledge(t, x, z, 3.9, 4.7, up)
    flowers(t, [(u, up + .16, v) for u, v in spread(x, z, 3.3, 4.0, 30)], ("white", "pink", "honey", "lilac", "sky"))
    t.piece("Bushes", (x, up, z))
    for k, (u, v) in enumerate(((x + 2.2, z + 3.4), (x - 3.0, z + 1.6), (x - 1.8, z - 3.8))):
        t.put(Thing.made[("BushBlossom", "BushBerries", "Bush")[k]], (u, up + .05, v), 80 * k, 1.2)
    tall = (("rose", -1.6, 2.4, 4.6, 1.25), ("honey", 1.2, .4, 5.9, 1.6), ("white", -2.4, -1.2, 5.0, 1.35), ("coral", .6, 3.4, 3.2, 1.0), ("lilac", .2, -3.2, 4.0, 1.15))
    for k, (paint, dx, dz, high, size) in enumerate(tall):
        foot = np.array([x + dx, up, z + dz])
        head = foot + (.5 * math.sin(2 * k), high, .5)
        t.piece(f"Blossom{k + 1}", tuple(foot))
        t.add(hose([foot, foot + (.25 * math.sin(2 * k), high * .55, .35), head], (.13, .1, .08), 4), "leaf", smooth=True)
        for s in (-1, 1):
            leaf = [(0, 0, 0), (.75, .42, .24), (1.5, .3, 0), (.75, .42, -.24)]
            t.add(two_sided((leaf, [(0, 1, 2, 3)]), .03), "moss", at=foot + (.1 * s, high * (.22 + .1 * (s > 0)), .1), turn=(0, 60 * k + 90 * s, 0), shade=.2)
        # A ring of petals around the eye, turned to the whale's head and up.
        petals = [(r * math.sin(math.pi * n / 8), .12 * (n % 2), r * math.cos(math.pi * n / 8)) for n, r in enumerate([1, .62] * 8)]
        petals = np.array(petals + [(0, -.05, 0)]), [(16, n, (n + 1) % 16) for n in range(16)]
        t.add(two_sided(petals, .06), [mix(paint, "white", .22 * (n // 2 % 2)) for n in range(32)], at=head, turn=(48, 10, 0), size=size, shade=0)
        t.add(turned([(.4, -.02), (.32, .16), (0, .24)], 8), "honey" if paint != "honey" else "wood_dark", at=head, turn=(48, 10, 0), size=size, shade=0)


def grove():
    """The old trees of the island, and their grandmother, in whom somebody has built a house."""
    t = layer("Grove")
    old = sorted(scenery.grove, key=lambda tree: tree[2])
    for k, (name, x, z, turn, size, tall) in enumerate(old):
        if k % 3 == 0:
            t.piece(f"Trees{k // 3 + 1}", (x, land.height(x, z) - 1, z))
        t.put(Thing.made[name], (x, land.height(x, z) - .04, z), turn, (size, size * tall, size))
        stop(x, z, .32 * size)
        if "Pine" not in name:
            scenery.bloom(x, z, turn, size, tall, blossom)
        obstacles.add(ball(0), "leaf", at=(x, land.height(x, z) + 1.5 * size * tall, z), size=.7 * size, shade=0)
    x, z, up = -15.8, -14.6, 14.6
    t.piece("Land", (-9, up - 1, z)), ledge(t, x, z, 3.4, 3.8, up, 5, "grass", 12)
    t.piece("Trunk", (x, up, z))
    t.add(turned([(1.5, 0), (.85, .9), (.72, 3.6), (.95, 5.2), (0, 5.3)], 8), "bark", at=(x, up - .1, z), jitter=.06, shade=.35)
    for a, r, y in ((.4, 2.3, 5.6), (2.5, 2.2, 5.2), (4.4, 2.4, 5.8)):
        t.add(hose([(x, up + 3.6, z), (x + r * .55 * math.sin(a), up + 4.8, z + r * .55 * math.cos(a)), (x + r * math.sin(a), up + y, z + r * math.cos(a))], (.42, .32, .2), 5), "bark")
    t.piece("Crown", (x, up + 5, z))
    for k, (dx, dy, dz, r) in enumerate(((0, 7.4, 0, 2.5), (2.0, 6.0, 1.0, 1.75), (-1.9, 6.1, 1.2, 1.8), (-.4, 6.2, -2.1, 1.9), (.6, 5.7, 2.1, 1.4))):
        for on, paint, more in ((t, mix("leaf", "lime", .16 * (k % 3)), 1), (blossom, mix("pink", "white", .2 + .12 * k), 1.05)):
            on.add(ball(1), paint, at=(x + dx, up + dy, z + dz), size=(r * more, r * .84 * more, r * more), turn=(9, 40 * k, 14), jitter=.05, shade=.5)
    t.piece("House", (x, up + 2.4, z + 1.2))
    block(t, "plank", (2.4, .14, 1.7), (x, up + 2.3, z + 1.3), round=.03), block(t, "wall", (1.3, 1.0, .9), (x, up + 2.42, z + 1.2), round=.05)
    gable(t, "red", (1.8, .8, 1.4), (x, up + 3.4, z + 1.2), thick=.09)
    window(t, (x + .34, up + 2.98, z + 1.66), size=.34), door(t, (x - .3, up + 2.44, z + 1.66), "blue", .42, .74)
    for s in (-1, 1):
        t.add(hose([(x + 1.05 + s * .17, up, z + 2.4), (x + 1.05 + s * .17, up + 2.5, z + 2.05)], .04, 3), "wood", shade=0)
    for k in range(6):
        t.add(box(), "plank", at=(x + 1.05, up + .3 + .38 * k, z + 2.36 - .053 * k), size=(.38, .06, .07), shade=0)


def pier():
    """It begins where the landing stage ended, and goes far out over the flank. A boat hangs there, since the water is so deep below."""
    t, up = layer("Pier"), land.height(land.DOCK[0] - .6, land.DOCK[1]) + .22
    start, end = np.array([land.DOCK[0] + 3.2, land.DOCK[1] + .2]), np.array([21.3, 20.0])
    way = end - start
    turn = math.degrees(math.atan2(way[0], way[1]))
    aside = np.array([way[1], -way[0]]) / np.hypot(*way)

    def at(share, off=0.0, high=0.0):
        u, v = start + way * share + aside * off
        return np.array([u, up + high, v])
    parts, boards = 4, 4
    for part in range(parts):
        t.piece(f"Planks{part + 1}", tuple(at(part / parts, 0, -.6)))
        for k in range(boards):
            t.add(box(), ("plank", "wood")[k % 2], at=at((part + (k + .5) / boards) / parts), turn=(0, turn, 0), size=(2.0, .14, np.hypot(*way) / parts / boards * .93), shade=0)
        for s in (-1, 1):
            post_, last = at((part + 1) / parts, .95 * s), at(part / parts, .95 * s)
            height = post_[1] - 7
            foot = np.array([side(post_[2], height) - .4, height, post_[2]])  # they lean on the flank
            t.add(hose([foot, post_ + (0, .75, 0)], .11, 5), "wood_dark", shade=.1)
            t.add(hose([last + (0, .62, 0), (last + post_) / 2 + (0, .46, 0), post_ + (0, .62, 0)], .035, 3), "white", shade=0)
    x, y, z = at(1.12)
    t.piece("Platform", (x, y, z))
    t.add(turned([(1.3, -.6), (2.2, -.14), (2.2, .07), (0, .08)], 12), lambda p: "plank" if p[1] > up else "wood_dark", at=(x, y, z), shade=.1)
    t.piece("Hut", (x, y, z))
    t.add(turned([(.95, 0), (.9, 1.5)], 8, math.pi / 8), [("white", "teal")[k % 2] for k in range(8)], at=(x, y + .05, z - .3), shade=.1)
    t.add(turned([(0, 1.42), (1.4, 1.42), (1.32, 1.55), (0, 2.9)], 8, math.pi / 8), "red", at=(x, y + .05, z - .3), shade=.25)
    t.add(ball(0), "gold", at=(x, y + 3.0, z - .3), size=.14, shade=0), door(t, (x, y + .08, z + .54), "blue", .56, 1.0)
    t.piece("Mast", (x + .9, y, z - 1.4))
    t.add(turned([(.15, 0), (.1, 6.8), (0, 6.9)], 6), "wood_dark", at=(x + .9, y, z - 1.4))
    t.add(two_sided(([(0, 0, 0), (0, -1.3, 0), (-2.5, -.7, .25)], [(0, 2, 1)]), .04), "honey", at=(x + .85, y + 6.7, z - 1.4), shade=0)
    t.add(hose([(x + .9, y + 5.0, z - 1.4), (x - .2, y + 3.9, z + 3.6)], .09, 5), "wood")
    t.piece("Boat", (x - .2, y + 3.9, z + 3.6))
    t.put(Thing.made["RowBoat"], (x - .2, y + .5, z + 3.6), (0, 70, 0), 1.15)
    for s in (-1, 1):
        t.add(hose([(x - .2 + s, y + 1.0, z + 3.6 + .35 * s), (x - .2, y + 3.9, z + 3.6)], .035, 3), "white", shade=0)


def hill():
    """The first land higher than the roofs: pines on its steps, snow that never quite goes, and a bench for the view."""
    t, x, z, up = layer("Hill"), -12.6, -25.4, 11.0
    rows = [(5.4, -3.5), (6.0, 0), (5.8, 3.2), (4.7, 5.2), (4.3, 7.2), (3.1, 9.0), (2.8, 10.7), (1.6, 12.6), (.9, 14.4), (0, 15.2)]
    t.piece("Mountain", (x, up - 4, z))
    points, faces = turned(rows, 13)
    a = np.arctan2(points[:, 0], points[:, 2])
    points = points * np.stack([1 + .09 * np.sin(3 * a + points[:, 1] * .35), 1 + 0 * a, 1 + .08 * np.sin(4 * a + 1)], 1)

    def paint(p):
        high = p[1] - up
        grain = math.sin(p[0] * 12.9 + p[2] * 78.2) * 43758.5 % 1
        return mix("white", "sky", .12 * grain) if high > 12 else mix("rock", "white", .2 * grain) if high > 9 + grain or high < 0 else \
            mix("grass", "moss", .5 * grain) if grain > .22 else "rock"
    t.add((points, faces), paint, at=(x, up, z), shade=.2)
    places = ((.3, 5.0, 4.3, 1.3), (1.0, 5.2, 4.0, 1.6), (1.8, 5.1, 4.2, 1.2), (2.6, 5.0, 4.3, 1.5), (5.6, 5.1, 4.2, 1.4), (.7, 3.6, 8.0, 1.1), (1.5, 3.6, 8.0, 1.3), (5.9, 3.5, 8.2, 1.2))
    for k, (turn, far, high, size) in enumerate(places):
        u, v = x + far * math.sin(turn), z + far * math.cos(turn)
        if k % 4 == 0:
            t.piece(f"Pines{k // 4 + 1}", (u, up + high - 1, v))
        t.put(Thing.made["TreePineSmall" if k % 2 else "TreePine"], (u, up + high - .2, v), 70 * k, size)


def lagoon():
    """Water as blue as nowhere else, just around the corner from the beach."""
    t, x, z, up = layer("Lagoon"), -11.4, 21.8, 15.4
    t.piece("Land", (-8, up - 1, 19)), ledge(t, x, z, 3.9, 3.9, up, 5, "sand", 17)
    t.piece("Water", (x, up, z))
    shore = turned([(1.08, .16), (1, .3), (0, .31)], 16)
    t.add((shore[0] * (3.0, 1, 3.0), shore[1]), lambda p: mix("#35c4cf", "#a5efe4", min(1, math.hypot(p[0] - x, p[2] - z) / 3.0) ** 2), at=(x, up, z), shade=0)
    t.add((turned([(1, .31), (0, .315)], 9)[0] * (1.3, 1, 1.6), turned([(1, .31), (0, .315)], 9)[1]), "#2fa9c4", at=(x - .2, up + .012, z - .3), shade=0)
    t.piece("Stones", (x, up - .5, z)), rocks(t, [(x + 3.8 * math.sin(a), up + .1, z + 3.8 * math.cos(a), .4 + .2 * math.sin(5 * a)) for a in np.arange(8) * .55 - .9])
    t.piece("Palms", (x - 3, up, z - 2))
    for u, v, turn, size in ((x - 3.3, z - 1.2, 230, 2.5), (x - 2.5, z - 2.6, 120, 1.9), (x - 3.2, z + 1.2, 160, 1.5)):
        t.put(Thing.made["TreePalm"], (u, up, v), turn, size)
    t.piece("Toys", (x + 1, up, z)), t.put(Thing.made["BeachBall"], (x + 1.2, up + .25, z + 1.0), 40, 1.2)
    t.add(ring(.5, .17, 10, 5), lambda p: "red" if int(math.atan2(p[0] - x - .3, p[2] - z + .9) * 2 + 9) % 2 else "white", at=(x + .3, up + .36, z - .9), shade=0)


def lighthouse():
    t = layer("Lighthouse")
    x, z, _ = land.PLOTS["Landmark"]
    y = land.height(x, z)
    t.piece("Tower", (x, y - 1, z)), t.put(Thing.made["Landmark"], (x, y, z), 0, (1.25, 1.6, 1.25))
    stop(x, z, 1.7, 6)


def orchard():
    """Fruit in every colour."""
    t = layer("Orchard")
    fruits = ("red", "orange", "honey")
    x, z, up = 15.4, 3.6, 14.9
    t.piece("Land", (11, up - 1, z)), ledge(t, x, z, 3.5, 5.2, up, 5, "lime", 13)
    for k, (u, v) in enumerate(((14.3, -.1), (16.9, .8), (14.8, 2.4), (17.4, 3.6), (15.2, 5.0), (17.0, 6.4), (14.6, 7.4))):
        t.piece(f"Tree{k + 1}", (u, up, v))
        size = 1.25 + .25 * (k % 2)
        t.add(turned([(.16, 0), (.11, 1.0)], 5), "bark", at=(u, up, v), size=size)
        t.add(ball(1), mix("leaf", "moss", .4 * (k % 2)), at=(u, up + 1.6 * size, v), size=(.95 * size, .8 * size, .95 * size), jitter=.05, shade=.45)
        for n in range(6):
            a, b = 2.4 * n, .2 + .12 * n
            t.add(turned([(0, -1), (1, 0), (0, 1)], 4), fruits[k % 3], size=.15 * size, shade=0,
                  at=(u + .88 * size * math.sin(a) * math.cos(b), up + (1.62 + .7 * math.sin(b)) * size, v + .88 * size * math.cos(a) * math.cos(b)))


def falls():
    """A spring on top of the rocks, whose water leaps down into a basin."""
    t, x, z, up = layer("Falls"), 6.8, -32.2, 14.2
    t.piece("Land", (5, up - 2, -27)), ledge(t, x, z, 5.0, 4.8, up, 6, "grass", 14)
    t.piece("Basin", (x, up, z + 3)), pool(t, (x, up + .1, z + 3.0), 1.5, "rock", "sky", 12)
    columns = ((0, -1.6, 2.2, 10.4), (-2.0, -.8, 1.7, 8.0), (1.9, -1.0, 1.8, 7.2), (-3.2, .4, 1.3, 4.6), (3.2, .5, 1.4, 4.2), (0, .6, 1.6, 4.4))
    for k, (dx, dz, r, high) in enumerate(columns):
        t.piece(f"Rock{k + 1}", (x + dx, up - 1, z + dz))
        t.add(turned([(r * 1.15, -.5), (r, high * .5), (r * .86, high * .92), (r * .6, high), (0, high + .1)], 7, k), lambda p, top=up + high: "moss" if p[1] > top - .2 else mix("rock", "rock_dark", .5 * (math.sin(9 * p[0] + 5 * p[2]) > 0)),
              at=(x + dx, up, z + dz), jitter=.12, shade=.35)
    t.piece("Water", (x, up + 10, z - .6))
    falls_down = [(0, 10.6, -1.0), (0, 10.5, .5), (0, 9.4, 1.0), (0, 4.9, 1.25), (0, 4.75, 2.2), (0, 4.2, 2.5), (0, .4, 2.7)]
    wide = (.5, .75, .85, 1.0, 1.1, 1.15, 1.2)
    sheet = [(x + s * w, up + p[1], z + p[2]) for p, w in zip(falls_down, wide) for s in (-1, -.62, -.4, .1, .55, 1)]
    faces = [(6 * r + c, 6 * r + 6 + c, 6 * r + 7 + c, 6 * r + 1 + c) for r in range(len(wide) - 1) for c in range(5)]
    t.add((np.array(sheet), faces), ["drop", "foam", "#8fd9f2", "foam", "drop"] * (len(wide) - 1), shade=0)
    t.piece("Foam", (x, up, z + 3))
    for k, (dx, y, dz, r) in enumerate(((-1.0, 4.9, 1.7, .4), (.9, 4.9, 1.8, .45), (-.9, .4, 2.9, .45), (.9, .4, 3.0, .5), (0, .4, 3.2, .45))):
        t.add(ball(0), "foam", at=(x + dx, up + y, z + dz), size=(r, r * .7, r), shade=.1)


def castle():
    """Nobody knows who has built it. Its doors have always been open."""
    t, x, z, up, size = layer("Castle"), -8.4, -35.0, 16.6, .74
    t.piece("Rock", (x + 3, 10, -28)), ledge(t, x, z, 6.2, 5.4, up, 8, "grass", 16)

    def stand(name, made, spot=(0, 0, 0)):
        t.piece(name, tuple(np.array(spot) * size + (x, up, z))), t.put(made, (x, up, z), 0, size)

    def tower(name, dx, dz, r, high, paint, sides=9):
        made, at = Thing(name), (dx, 0, dz)
        made.add(turned([(r * 1.12, 0), (r, .5), (r * .94, high - .5), (r * 1.2, high - .1), (r * 1.2, high + .35), (0, high + .35)], sides), "wall", at=at, shade=.2)
        made.add(turned([(r * 1.36, high + .3), (r * .62, high + 1.5 * r), (0, high + 3.1 * r)], sides), paint, at=at, shade=.3)
        for k, y in enumerate(np.arange(2.2, high - .9, 2.4)):
            a = .25 + .5 * (k % 2)
            window(made, (dx + r * .97 * math.sin(a), y, dz + r * .97 * math.cos(a)), math.degrees(a), .55, round=True)
        made.add(tube(4), "wood", at=(dx, high + 3 * r, dz), size=(.06, 1.9, .06))
        made.add(two_sided(([(0, 0, 0), (0, -.9, 0), (1.9, -.5, .3)], [(0, 1, 2)]), .04), ("honey", "coral")[sides % 2], at=(dx, high + 3 * r + 1.85, dz), turn=(0, -15, 0), shade=0)
        stand(name, made, at)

    walls = Thing("Walls")
    for dx, dz, w, d in ((0, 3.4, 8.6, .9), (-4.6, 0, .9, 6.6), (4.6, 0, .9, 6.6)):
        walls.add(box(), "wall", at=(dx, 1.4, dz), size=(w, 3.0, d), shade=.2)
        for k in np.arange(-max(w, d) / 2 + .6, max(w, d) / 2, 1.45):
            walls.add(box(), "wall_shade", at=(dx + (k if w > d else 0), 3.1, dz + (0 if w > d else k)), size=(.7, .6, .7), shade=0)
    door(walls, (0, 0, 3.92), "wood_dark", 1.9, 2.4)
    stand("Walls", walls, (0, 0, 2.6))
    hall = Thing("Hall")
    hall.add(box(), "wall", at=(0, 2.5, -.4), size=(5.4, 5.0, 4.2)), hall.add(slab([(-2.6, 0), (2.6, 0), (0, 2.35)], 4.1), "wall", at=(0, 4.95, -.4), shade=0)
    gable(hall, "purple", (6.4, 2.8, 5.0), (0, 5.0, -.4), thick=.2)
    for k in (-1, 0, 1):
        window(hall, (1.5 * k, 4.1, 1.72), size=.7)
    stand("Hall", hall, (0, 0, -.4))
    tower("TowerLeft", -4.6, 3.4, 1.2, 5.4, "purple"), tower("TowerRight", 4.6, 3.4, 1.2, 5.4, "purple")
    tower("TowerBack", 3.2, -2.6, 1.35, 8.2, "blue"), tower("Keep", -1.6, -2.2, 1.9, 9.8, "rose", 10)


def middle(rows, height=0.0):
    """Of what has these corners, at that share of its height."""
    points = np.array([row[0] for row in rows])
    low, high = points.min(0), points.max(0)
    return low + (high - low) * (.5, height, .5)


def in_game(place):
    """As an argument of a call: the game's x runs against that of the models."""
    return f"{-place[0]:.1f},{place[1]:.1f},{place[2]:.1f}"


def rising(part):
    """Its pieces push up, one after another. What comes out of the ground raises dust, and shakes whoever looks."""
    names = list(part.pieces)
    starts = {name: .2 + GAP * k for k, name in enumerate(names)}
    seconds = max(starts.values()) + RISE + .7
    every = [row for _, rows in part.pieces.values() for row in rows]
    calls = [(0, "Tremble", round(10 * (seconds - .7))), (.1, "Startle", in_game(middle(every, .7)))]
    for k, (name, at) in enumerate(starts.items()):
        _, rows = part.pieces[name]
        calls.append((at, "PushUp", in_game(middle(rows))))
        calls.append((at, "PlaySFX", min(k, 4)))
    calls.append((seconds - .6, "PlaySFX", 5))

    def pose(phase):
        return {part.name: {name: 1 - spring((phase * seconds - at) / RISE) for name, at in starts.items()}}
    world.clip(part.name + "Rises", seconds, pose, round(seconds * 24), sorted(calls, key=lambda call: call[0]))


def cheering(part):
    """Once more they swell a little, one after another, and the birds that had just settled fly off."""
    starts = {name: .07 * k for k, name in enumerate(part.pieces)}
    seconds = max(starts.values()) + .8
    top = middle([row for _, rows in part.pieces.values() for row in rows], .7)

    def pose(phase):
        swing = {name: min(max((phase * seconds - at) / .8, 0), 1) for name, at in starts.items()}
        return {part.name: {name: -.16 * (1 - t) * math.sin(3 * math.pi * t) for name, t in swing.items()}}
    world.clip(part.name, seconds, pose, round(seconds * 24), [(0, "Startle", in_game(top)), (.05, "PlaySFX", 5)])


for build in (meadow, grove, pier, hill, lagoon, lighthouse, orchard, falls, castle):
    build()
for part, _ in world.parts:
    rising(part), cheering(part)
    print(f"  {part.name:22} {part.triangles():6} triangles {len(part.pieces):3} pieces")

# Before each of them: a rumble, and dust from one end of the island to the other.
dust = [(x, land.height(x, z) + .3, z) for x, z in ((-9, 12), (8, 14), (-12, 3), (11, 5), (0, 8), (-11, -7), (12, -6), (1, -4), (-9, -17), (9, -18), (0, -25))]
calls = [(0, "Tremble", 14), (0, "PlaySFX", 6)] + [(.1 + .13 * k, "PushUp", in_game(place)) for k, place in enumerate(dust)]
world.clip("default", 1.4, lambda phase: {}, calls=calls)
world.save()
obstacles.save()
blossom.save()
