"""The facilities of the island. Each stands on a plot of about four metres across, its face towards +z. A grade adds what one sees
from the whale's head: it rises, stands out or shines."""
from kit import *
from kit import island_shape as land
from kit.building import *
from kit.facility import Facility
from kit.thing import rotation


def fishing_hole():
    """A hole in the ice of nobody's winter; then a shelter, the fish that got away, and a lookout for the next one."""
    hole = Facility("FishingHole")
    t = hole.grade(1)
    t.piece("Water"), pool(t, (0, 0, .5), 1.35, "rock", "sea"), rocks(t, [(1.6, 0, 1.3, .3), (1.75, 0, .6, .22), (-1.7, 0, .2, .26)])
    t.piece("Deck")
    for k in range(5):
        t.add(box(), "plank" if k % 2 else "wood", at=(-.9 + .45 * k, .34, -1.1), size=(.42, .1, 1.5))
    t.piece("Bucket"), t.add(turned([(.2, 0), (.28, .42), (.23, .4), (0, .3)], 9), "teal", at=(-1.45, 0, 1.5))
    fish(t, "orange", (-1.42, .5, 1.5), .5, (0, 20, 75)), fish(t, "sky", (-1.55, .48, 1.42), .44, (0, -40, 100))

    t = hole.grade(2)
    t.piece("Posts")
    for x in (-1.0, 1.0):
        post(t, (x, .3, -1.7), 2.1), post(t, (x, .3, -.55), 1.75)
    t.piece("Cloth", (0, 2.4, -1.8)), awning(t, "blue", (0, 2.45, -1.95), 2.8, 1.8, .36, 7)

    t = hole.grade(3)
    t.piece("Pole"), t.add(turned([(.12, 0), (.09, 3.3), (0, 3.35)], 6), "wood", at=(1.35, 0, -1.35))
    t.piece("Catch", (1.35, 3.2, -1.35)), fish(t, "coral", (1.3, 3.65, -1.3), 2.0, (0, 8, 6))
    t.add(box(), "white", at=(1.3, 3.68, -1.3), turn=(0, 8, 6), size=(.12, .74, .35), shade=0), t.add(ball(0), "ink", at=(1.9, 3.8, -1.2), size=.09, shade=0)

    t = hole.grade(4)
    t.piece("Mast"), t.add(turned([(.16, 0), (.11, 4.9), (0, 5.0)], 6), "wood_dark", at=(-1.45, 0, -1.45))
    t.piece("Basket"), t.add(turned([(.3, 0), (.52, .16), (.58, .7), (.48, .68), (.42, .2), (0, .2)], 8), "plank", at=(-1.45, 3.5, -1.45))
    t.piece("Flag", (-1.45, 4.7, -1.45)), t.add(two_sided(([(0, .45, 0), (0, -.45, 0), (1.35, -.05, .2)], [(0, 1, 2)]), .03), "red", at=(-1.42, 4.75, -1.45), shade=0)
    t.piece("Light"), t.add(ball(0), "glow", at=(-1.45, 5.12, -1.45), size=.17, shade=0, material="Light")
    hole.finish((.1, .4, -.75))


def restaurant():
    """A kitchen; its pot outgrows the chimney, then it needs a sign as high as the house, and a tower with a cook's hat."""
    inn = Facility("Restaurant")
    t = inn.grade(1)
    t.piece("Floor"), block(t, "stone", (3.2, .16, 2.3), (-.3, 0, -.75), round=.05)
    t.piece("Walls"), block(t, "wall", (2.7, 1.5, 1.9), (-.3, .1, -.8), round=.09), t.add(slab([(-1.2, 0), (1.2, 0), (0, .9)], 1.8), "wall", at=(-.3, 1.58, -.8), shade=0)
    t.piece("Roof"), gable(t, "red", (3.3, 1.2, 2.4), (-.3, 1.55, -.8))
    t.piece("Front"), door(t, (-.85, .14, .15), "red", .72, 1.15), window(t, (.4, .95, .16), size=.6), window(t, (-.3, 1.95, .1), size=.3, round=True)
    t.piece("Awning", (.4, 1.5, .2)), awning(t, "red", (.4, 1.58, .16), 1.2, .6, .24, 5)
    t.piece("SmallPot"), t.add(turned([(0, 0), (.34, .06), (.42, .34), (.36, .5), (.42, .54), (0, .6)], 9), "iron", at=(-.3, 2.64, -.8), shade=.25)
    t.piece("Table"), table(t, (1.3, 0, 1.2), seats=3)

    t = inn.grade(2)
    t.piece("Pot"), t.add(turned([(0, 0), (.66, .08), (.86, .5), (.78, .86), (.9, .92), (.9, 1.04), (0, 1.0)], 12), "iron", at=(-.3, 2.55, -.8), shade=.25)
    t.piece("Soup", (-.3, 3.5, -.8)), t.add(turned([(.76, 0), (0, .04)], 12), "peach", at=(-.3, 3.56, -.8), shade=0)
    t.add(hose([(.0, 3.5, -.8), (.5, 4.6, -.9)], .06, 5), "wood"), t.add(ball(0), "wood", at=(.52, 4.66, -.9), size=.14)
    for k, paint in enumerate(("red", "lime", "honey")):
        t.add(ball(0), paint, at=(-.62 + .3 * k, 3.62, -.5 - .22 * (k % 2)), size=.14, shade=.1)

    t = inn.grade(3)
    t.piece("Fork"), t.add(turned([(.13, 0), (.09, 2.3), (0, 2.3)], 6), "gold", at=(1.5, 0, -.5))
    t.add(slab([(-.1, 0), (.1, 0), (.36, .4), (.36, 1.1), (.24, 1.1), (.22, .5), (.06, .5), (.06, 1.1), (-.06, 1.1), (-.06, .5), (-.22, .5), (-.24, 1.1), (-.36, 1.1), (-.36, .4)], .1), "gold", at=(1.5, 2.2, -.5), shade=0)
    t.piece("Spoon"), t.add(turned([(.13, 0), (.09, 2.3), (0, 2.3)], 6), "gold", at=(2.0, 0, -.1)), t.add(ball(1), "gold", at=(2.0, 2.8, -.1), size=(.36, .55, .12), shade=.1)

    t = inn.grade(4)
    t.piece("Tower"), t.add(turned([(.72, 0), (.64, 3.5), (0, 3.5)], 8, math.pi / 8), "wall_shade", at=(-1.65, 0, -1.0)), window(t, (-1.65, 2.7, -.36), size=.36, round=True)
    t.piece("Band"), t.add(turned([(.74, 0), (.74, .5), (0, .5)], 10), "white", at=(-1.65, 3.5, -1.0), shade=.2)
    t.piece("Hat"), t.add(turned([(.7, 0), (1.1, .35), (1.05, .8), (.6, 1.1), (0, 1.15)], 10), "white", at=(-1.65, 3.95, -1.0), shade=.25)
    inn.finish((.3, 0, 1.2))


CAFE_SEATS = ((-1.45, 1.75, -60, "coral"), (-2.2, .65, -75, "honey"), (-2.25, -.6, -90, "lilac"))  # x, z, where they look; the template has them, too


def cafe():
    """A kiosk with three soft seats that look to the sea; then its famous cup, macarons to the sky, and steam that says what
    everybody feels."""
    cafe = Facility("Cafe")
    t = cafe.grade(1)
    t.piece("Floor"), disc(t, "stone", (0, -.3, 0), 2.65, .4, 16)
    t.piece("Walls"), t.add(turned([(1.05, 0), (1.05, 1.55), (0, 1.55)], 8, math.pi / 8), "wall", at=(0, .08, -.7))
    window(t, (0, 1.0, .27), size=.62), block(t, "wood", (1.1, .1, .4), (0, .56, .4))
    t.piece("Roof"), t.add(turned([(1.3, 0), (1.34, .16), (.55, .42), (0, .45)], 8, math.pi / 8), "teal", at=(0, 1.6, -.7))
    t.piece("Awning", (0, 1.5, .3)), awning(t, "teal", (0, 1.58, .3), 1.4, .6, .2, 5)
    for k, (x, z, turn, paint) in enumerate(CAFE_SEATS):  # one sinks into them until the cup comes
        t.piece(f"Seat{k + 1}"), t.add(turned([(.32, 0), (.45, .1), (.42, .24), (.26, .31), (0, .28)], 9), paint, at=(x, .1, z), turn=(0, turn, 0), smooth=True)

    t = cafe.grade(2)
    t.piece("Cup"), t.add(turned([(.5, 0), (.86, .3), (.98, 1.1), (.88, 1.1), (.8, .92), (0, .92)], 12), "white", at=(0, 2.0, -.7), shade=.2)
    t.add(turned([(.85, 0), (0, .02)], 12), "wood_dark", at=(0, 2.95, -.7), shade=0), t.add(ring(.98, .05, 12, 4), "teal", at=(0, 2.75, -.7), shade=0)
    t.piece("Handle", (.9, 2.5, -.7)), t.add(hose([(.9, 2.9, -.7), (1.4, 2.8, -.7), (1.36, 2.3, -.7), (.8, 2.3, -.7)], .1, 5), "white")

    t = cafe.grade(3)
    for k, paint in enumerate(("pink", "mint", "honey", "lilac", "rose")):
        t.piece(f"Macaron{k + 1}"), t.add(turned([(.0, 0), (.46, .08), (.5, .24), (0, .26)], 9), paint, at=(-.75, .1 + .66 * k, -1.85)), t.add(turned([(.44, 0), (.44, .14), (0, .14)], 9), "white", at=(-.75, .34 + .66 * k, -1.85), shade=0)
        t.add(turned([(.5, 0), (.46, .2), (0, .28)], 9), paint, at=(-.75, .48 + .66 * k, -1.85))

    t = cafe.grade(4)
    t.piece("Steam"), t.add(hose([(0, 2.95, -.7), (.25, 3.4, -.7), (-.1, 3.8, -.7), (0, 4.15, -.7)], (.2, .15, .12, .03), 6), "white", shade=0)
    heart = [(0, -1), (.55, -.45), (.95, .1), (.92, .55), (.55, .8), (.2, .7), (0, .42), (-.2, .7), (-.55, .8), (-.92, .55), (-.95, .1), (-.55, -.45)]
    t.piece("Heart", (0, 4.1, -.7)), t.add(slab(heart, .42, .16), "rose", at=(0, 5.05, -.7), size=.95, shade=.15)
    cafe.finish((.3, .1, 1.2))


def garden():
    """A house of glass that keeps growing: side rooms, a palm that would not fit, and the flower that everybody waits for."""
    garden = Facility("BotanicalGarden")

    def dome(t, at, size, sides=10):
        glass = turned([(1.4, 0), (1.38, .7), (1.15, 1.3), (.68, 1.75), (0, 1.92)], sides)
        t.add(glass, [mix("glass", "white", .45 * ((k + k // sides) % 2)) for k in range(sides * 4)], at=at, size=size, shade=.1)
        t.add(ring(1.42, .05, sides, 4), "white", at=(at[0], at[1] + .7 * size, at[2]), size=size, shade=0)

    t = garden.grade(1)
    t.piece("Floor"), disc(t, "stone", (0, 0, -.5), 1.5, .16, 12)
    t.piece("Glass"), dome(t, (0, .14, -.5), .92)
    t.piece("Door"), door(t, (0, .15, .76), "green", .62, 1.05)
    for k, (x, z) in enumerate(land.BEDS):
        at = x, land.rise("BotanicalGarden", x, z), z
        t.piece(f"Bed{k + 1}"), t.add(turned([(.56, -.3), (.54, .13), (.46, .13)], 8), ("stone", "rock")[k % 2], at=at), t.add(turned([(.47, .09), (0, .16)], 8), "earth", at=at, shade=0)

    t = garden.grade(2)
    t.piece("LeftRoom"), dome(t, (-1.5, .06, -.75), .62, 8)
    t.piece("RightRoom"), dome(t, (1.5, .06, -.75), .62, 8)

    t = garden.grade(3)
    t.piece("Trunk"), t.add(hose([(1.3, 0, -1.8), (1.7, 1.6, -1.85), (1.75, 3.0, -1.7), (1.6, 4.0, -1.6)], (.2, .16, .14, .12), 5), "bark")
    t.piece("Leaves", (1.6, 3.95, -1.6))
    for k in range(6):
        t.add(wing([(0, 0, .08, -.08, .05), (.7, .35, .28, -.28, .05), (1.8, -.5, .05, -.05, .02)]), "leaf" if k % 2 else "moss", at=(1.6, 3.95, -1.6), turn=(0, 60 * k, 0))

    t = garden.grade(4)
    t.piece("Stem"), t.add(turned([(.14, 0), (.1, .7), (0, .7)], 6), "leaf_dark", at=(-.1, 1.85, -.5))
    for row, (count, lean, long, paint) in enumerate(((6, 52, 1.15, "rose"), (5, 22, 1.2, "pink"))):
        t.piece(("Petals", "Blossom")[row], (-.1, 2.5, -.5))
        for k in range(count):
            t.add(petal(long, lean), paint, at=(-.1, 2.5, -.5), turn=(0, 360 / count * k + 20 * row, 0))
    t.add(ball(0), "honey", at=(-.1, 2.85, -.5), size=.3)
    garden.finish((-.5, 0, 1.7))


def bow(outer, inner, thick):
    """A flat band between two lines of (x, y), of as many points each."""
    n = len(outer)
    return two_sided((np.array([(*p, thick / 2) for p in [*inner, *outer]]), [(i, i + n, i + n + 1, i + 1) for i in range(n - 1)]), thick)


def petal(long, lean):
    """A petal that grows out along +z and leans so many degrees from upright."""
    points, faces = slab([(0, 0), (.3, .35), (.34, .7), (0, 1.1), (-.34, .7), (-.3, .35)], .1)
    a = math.radians(lean)
    curl = points[:, 1] ** 2 * .25
    return np.stack([points[:, 0] * long, (points[:, 1] * math.cos(a) + points[:, 2] * math.sin(a) + curl * .3) * long,
                     (points[:, 1] * math.sin(a) - points[:, 2] * math.cos(a) + curl) * long], 1), faces


def aquarium():
    """A bowl of fish; then another one on top, a reef that climbs out of it, and a golden leap."""
    bowl = Facility("Aquarium")

    def glass(t, at, size, sides=12):
        t.add(turned([(1.2, 0), (1.55, .5), (1.62, 1.05), (1.45, 1.65), (1.2, 1.95)], sides),
              lambda p: mix("sea", "glass", .25 + .35 * (p[1] - at[1]) / 2 / size), at=at, size=size, shade=0, smooth=True)
        t.add(turned([(1.2, 0), (0, .02)], sides), "glass", at=(at[0], at[1] + 1.88 * size, at[2]), size=size, shade=0)
        t.add(ring(1.2, .09, sides, 4), "white", at=(at[0], at[1] + 1.95 * size, at[2]), size=size, shade=0)

    def shoal(t, places, at, size):
        for a, y, paint, long in places:
            r, s = (1.6 - .12 * abs(y - 1.03)) * size, math.radians(a)
            fish(t, paint, (at[0] + r * math.sin(s), at[1] + y * size, at[2] + r * math.cos(s)), long, (0, a, 0))

    t = bowl.grade(1)
    t.piece("Foot"), t.add(turned([(1.75, 0), (1.75, .3), (1.5, .42), (0, .42)], 14), "stone"), t.add(star(.24, .1), "yellow", at=(0, .36, 1.72), turn=(-30, 0, 0))
    t.piece("Bowl"), glass(t, (0, .42, 0), 1)
    t.piece("Fish", (0, 1.3, 0)), shoal(t, ((-30, 1.15, "orange", .7), (28, .8, "yellow", .56), (66, 1.35, "coral", .5), (-78, .7, "lilac", .56), (180, 1.0, "orange", .6)), (0, .42, 0), 1)

    t = bowl.grade(2)
    t.piece("SecondBowl"), t.add(turned([(.5, 0), (.7, .16), (0, .16)], 10), "stone", at=(0, 2.36, 0)), glass(t, (0, 2.5, 0), .66, 10)
    t.piece("SmallFish", (0, 3.1, 0)), shoal(t, ((-15, 1.0, "coral", .56), (50, .7, "yellow", .44), (-75, 1.3, "orange", .44)), (0, 2.5, 0), .66)

    t = bowl.grade(3)
    for side, name in ((-1, "LeftReef"), (1, "RightReef")):
        t.piece(name)
        for k, (x, y, z) in enumerate(((.0, 2.9, 0), (.5, 2.0, .15), (-.25, 1.5, .4))):
            t.add(hose([(side * 1.65, .1, -.9), (side * (1.75 + x / 2), y * .55, -.9 + z / 2), (side * (1.7 + x), y, -.9 + z)], (.2, .17, .12), 5), "coral" if side < 0 else "lilac")
            t.add(ball(0), "pink" if side < 0 else "lavender", at=(side * (1.7 + x), y, -.9 + z), size=.2, shade=0)

    t = bowl.grade(4)
    t.piece("Jet"), t.add(hose([(0, 3.7, 0), (-.1, 4.5, 0), (.1, 5.0, 0)], (.2, .14, .2), 6), "drop", shade=0)
    for k in range(4):
        a = 1.57 * k + .4
        t.add(hose([(0, 4.9, 0), (.45 * math.sin(a), 5.1, .45 * math.cos(a)), (.85 * math.sin(a), 4.5, .85 * math.cos(a))], (.1, .09, .03), 4), "drop", shade=0)
    t.piece("GoldFish", (0, 5, 0)), fish(t, "gold", (.05, 5.65, 0), 1.7, (0, 0, 38)), t.add(ball(0), "ink", at=(.5, 6.05, .14), size=.08, shade=0)
    bowl.finish((1.4, 0, 1.7))


def library():
    """Under an open book; then the books that found no shelf, the pen they were written with, and all the world on top."""
    house = Facility("Library")
    t = house.grade(1)
    t.piece("Floor"), block(t, "stone", (3.3, .2, 2.5), (0, 0, -.4)), block(t, "stone", (1.6, .12, .6), (0, 0, 1.05), round=.03)
    t.piece("Walls"), block(t, "wall", (2.9, 1.7, 2.0), (0, .18, -.4), round=.09), t.add(slab([(-1.35, 0), (1.35, 0), (0, .62)], 1.9), "wall", at=(0, 1.85, -.4), shade=0)
    t.piece("Front"), door(t, (0, .2, .62), "blue", .8, 1.25)
    for s in (-1, 1):
        window(t, (s * .95, 1.15, .6), size=.44), post(t, (s * .62, .2, .95), 1.6, "white", .09)
    block(t, "stone", (1.6, .12, .55), (0, 1.8, .85), round=.03)
    t.piece("Book")  # the roof lies on its pages
    for s in (-1, 1):
        for lift, paint, long, deep in ((0, "wall", 1.72, 2.5), (.17, "blue", 1.85, 2.7)):
            t.add(box(), paint, at=(s * .84, 2.34 + lift, -.4), turn=(0, 0, -s * 26), size=(long, .17, deep), shade=.12)
    t.add(box(), "red", at=(.1, 2.72, .98), size=(.16, .62, .04)), t.add(hose([(0, 2.9, -1.7), (0, 2.9, .95)], .09, 6), "blue")
    t.piece("ReadingBook")  # as large as whoever reads in it
    post(t, (2.3, 0, .9), .35, "wood", .09), t.add(box(), "blue", at=(2.3, .84, .8), turn=(-16, 0, 0), size=(1.5, 1.1, .06))
    for s in (-1, 1):
        t.add(box(), "wall", at=(2.3 + s * .35, .87, .87), turn=(-16, -s * 9, 0), size=(.68, 1.0, .08), shade=.08)
        for row in range(4):
            t.add(box(), "rock", at=(2.3 + s * .35, 1.15 - .17 * row, .84 + .05 * row), turn=(-16, -s * 9, 0), size=(.46, .045, .02), shade=0)

    t = house.grade(2)
    for k, (paint, high) in enumerate((("red", .5), ("yellow", .42), ("teal", .56), ("purple", .44), ("coral", .5), ("blue", .46), ("honey", .5))):
        y, turn = (0, .5, .92, 1.48, 1.92, 2.42, 2.88)[k], (8, -14, 20, -4, 12, -18, 6)[k]
        t.piece(f"Book{k + 1}"), t.add(box(), paint, at=(1.75, y + high / 2, -.9), turn=(0, turn, 0), size=(1.15, high, .86))
        t.add(box(), "wall", at=(1.75, y + high / 2, -.88), turn=(0, turn, 0), size=(1.07, high * .66, .9), shade=0)

    t = house.grade(3)
    t.piece("Ink"), t.add(turned([(.42, 0), (.46, .4), (.2, .55), (.24, .75), (0, .7)], 8), "navy", at=(-1.7, 0, .95))
    t.piece("Quill", (-1.7, .5, .95)), t.add(hose([(-1.7, .5, .95), (-1.85, 2.2, .75), (-1.6, 4.3, .5)], (.05, .06, .02), 4), "wall")
    t.add(two_sided(([(-1.78, 1.5, .86), (-1.4, 2.1, .8), (-1.2, 3.1, .66), (-1.3, 4.2, .5), (-1.55, 4.75, .44), (-2.05, 4.1, .52), (-2.3, 3.0, .68), (-2.15, 2.0, .8)], [tuple(range(8))]), .06), "coral", shade=.25)

    t = house.grade(4)
    t.piece("Stand"), t.add(turned([(.4, 0), (.12, .2), (.1, .6), (0, .6)], 8), "gold", at=(0, 2.9, -.4))
    t.piece("Globe"), t.add(ball(1), lambda p: "leaf" if math.sin(2.6 * p[0] + 1) * math.sin(3.1 * p[1]) + .5 * math.sin(4 * p[2]) > .15 else "sea", at=(0, 4.3, -.4), size=.86, shade=.15)
    t.piece("Ring", (0, 3.4, -.4)), t.add(ring(1.02, .06, 14, 4), "gold", at=(0, 4.3, -.4), turn=(78, 0, 22), shade=0)
    house.finish((-.9, 0, 1.7))


def sound_hall():
    """A shell to sing in; then a horn that carries further, notes that came to stay, and an organ."""
    hall = Facility("SoundHall")
    t = hall.grade(1)
    t.piece("Stage"), disc(t, "wood", (0, 0, .1), 1.95, .28, 14), disc(t, "plank", (0, .26, .1), 1.8, .06, 14)
    for x in (-1.5, -.5, .5, 1.5):
        t.add(ball(0), "glow", at=(x, .3, 1.8 - abs(x) * .35), size=.12, shade=0, material="Light")
    rows, points = [], []
    for k in range(9):
        a = math.pi * k / 8
        rows.append([len(points) + i for i in range(5)])
        for i in range(5):
            b = math.pi / 2 * i / 4
            flare = 1 + .10 * (k % 2) * math.cos(b)
            points.append((1.75 * math.cos(a) * math.cos(b) * flare, 2.15 * math.sin(a) * math.cos(b) * flare, -1.5 * math.sin(b)))
    faces = skin(rows, closed=False)
    paint = [("pink", "wall")[k // 4 % 2] for k in range(32)][:len(faces)]
    t.piece("Shell"), t.add(two_sided((points, faces), .08), paint * 2, at=(0, .3, .1), shade=.15)
    t.piece("Drum"), t.add(turned([(.34, 0), (.38, .2), (.34, .42), (0, .42)], 10), "red", at=(-.8, .32, -.35)), disc(t, "white", (-.8, .73, -.35), .34, .04, 10)
    t.piece("Microphone"), t.add(turned([(.16, 0), (.05, .06), (.04, .95), (.0, 1.0)], 6), "iron", at=(.95, .32, .1)), t.add(ball(0), "ink", at=(.95, 1.36, .1), size=.12)

    t = hall.grade(2)
    t.piece("Box"), block(t, "wood", (.9, .7, .8), (1.75, 0, .75), -20), t.add(turned([(.36, 0), (.36, .06), (0, .06)], 10), "ink", at=(1.75, .7, .75), shade=0)
    t.piece("Horn", (1.75, .75, .75)), t.add(hose([(1.75, .75, .6), (1.85, 1.5, .3), (1.8, 2.1, .4)], (.07, .1, .16), 6), "gold")
    t.add(two_sided(turned([(.14, 0), (.3, .5), (.62, .85), (1.0, 1.0)], 8), .05), "gold", at=(1.8, 2.0, .4), turn=(42, 0, -14), shade=0)

    t = hall.grade(3)
    for name, x, tall in (("Note1", -1.0, 0), ("Note2", .35, .35)):
        t.piece(name), t.add(ball(0), "purple", at=(x, 2.5 + tall, .1), size=(.36, .28, .2)), t.add(box(), "purple", at=(x + .3, 3.2 + tall, .1), size=(.11, 1.45, .12))
    t.piece("Beam", (0, 4, .1)), t.add(box(), "purple", at=(-.02, 4.05, .1), turn=(0, 0, 14.5), size=(1.5, .3, .14))

    t = hall.grade(4)
    for k, high in enumerate((3.0, 3.8, 4.6, 5.4, 4.6, 3.8, 3.0)):
        x = -1.65 + .55 * k
        t.piece(f"Pipe{k + 1}"), t.add(turned([(.14, 0), (.25, .4), (.25, high), (0, high - .1)], 7), "gold" if k % 2 else "honey", at=(x, 0, -1.75 + .05 * abs(k - 3)), shade=.25)
    hall.finish((0, .32, .7))
    stand = Thing("MusicStand")  # its pages look to the one who stands behind it
    stand.add(turned([(.15, 0), (.03, .05), (.022, .6), (0, .6)], 5), "iron"), stand.add(box(), "wood_dark", at=(0, .68, 0), turn=(28, 0, 0), size=(.44, .3, .03)), stand.add(box(), "white", at=(0, .69, -.03), turn=(28, 0, 0), size=(.36, .23, .03), shade=0)
    stand.save()


def photosynthesis_square():
    """Where one lies in the sun: with one sunflower, with three, with a sun of its own, and on great days a rainbow."""
    square = Facility("PhotosynthesisSquare")

    def sunflower(t, a, h, grow=1.0):
        x, z = 2.0 * math.sin(math.radians(a)), 2.0 * math.cos(math.radians(a))
        t.add(hose([(x, 0, z), (x + .08, h * .6, z), (x, h, z + .1)], .07, 5), "moss")
        for s in (-1, 1):
            t.add(wing([(0, 0, .02, -.02, .02), (.25, .12, .16, -.16, .04), (.55, .08, .01, -.01, .01)]), "leaf", at=(x, h * .45, z), size=(s, 1, 1))
        petals = [(r * math.cos(b), r * math.sin(b)) for b, r in zip(np.arange(16) * math.pi / 8, (.68, .42) * 8)]
        t.add(slab(petals, .07), "yellow", at=(x, h, z + .16), turn=(-24, 0, 0), size=grow, shade=.1)
        t.add(slab([(.3 * math.cos(b), .3 * math.sin(b)) for b in np.arange(8) * math.pi / 4], .16), "wood_dark", at=(x, h, z + .18), turn=(-24, 0, 0), size=grow)

    t = square.grade(1)
    t.piece("Floor"), disc(t, "stone", (0, 0, 0), 2.3, .1, 18)
    t.piece("Sun"), disc(t, "honey", (0, .08, 0), 1.05, .05, 14)
    for k in range(8):
        t.add(([(-.24, 0, 1.2), (.24, 0, 1.2), (0, 0, 1.85)], [(0, 2, 1)]), "yellow", at=(0, .13, 0), turn=(0, k * 45, 0), shade=0)
    for s, side in ((-1, "Left"), (1, "Right")):
        t.piece(side + "Bench"), block(t, "plank", (.45, .1, 1.3), (s * 1.9, .36, .3)), t.add(box(), "white", at=(s * 1.9, .22, .3), size=(.3, .3, .9))
    t.piece("Flower"), sunflower(t, 180, 2.4)

    t = square.grade(2)
    t.piece("LeftFlower"), sunflower(t, 146, 3.1, 1.2)
    t.piece("RightFlower"), sunflower(t, 214, 3.2, 1.2)

    t = square.grade(3)
    t.piece("Pole"), t.add(turned([(.3, 0), (.12, .3), (.08, 3.9), (0, 3.9)], 6), "white", at=(0, 0, -2.35))
    t.piece("BigSun", (0, 3.9, -2.3))
    t.add(star(1.15, .14, 12), "orange", at=(0, 4.7, -2.3), shade=0), t.add(ball(1), "gold", at=(0, 4.7, -2.2), size=(.68, .68, .3), shade=0)
    for s in (-1, 1):
        t.add(ball(0), "ink", at=(s * .22, 4.8, -1.9), size=(.06, .09, .04), shade=0), t.add(ball(0), "coral", at=(s * .4, 4.62, -1.93), size=(.1, .06, .03), shade=0)

    t = square.grade(4)
    for k, paint in enumerate(("purple", "sky", "lime", "yellow", "rose")):
        inner, outer = ([(r * math.cos(a), 1.5 * r * math.sin(a)) for a in np.linspace(0, math.pi, 10)] for r in (2.15 + .24 * k, 2.39 + .24 * k))
        t.piece(paint.title()), t.add(bow(outer, inner, .16), paint, at=(0, 0, -2.6), shade=0)
    for s in (-1, 1):
        t.piece(("Left", "Right")[s > 0] + "Cloud")
        for x, y, r in ((2.7, .35, .6), (2.15, .25, .45)):
            t.add(ball(0), "white", at=(s * x, y, -2.5), size=(r, r * .75, r * .8), shade=.1)
    square.finish((1.2, .1, 1.4))


def hatchery():
    """An egg in a shell; then a larger shell around it, a lamp to keep it warm, and an egg that waits for its turn above."""
    hatchery = Facility("Hatchery")

    def shell(t, wide, high, lift, z, colours, thick=.05):
        rows, points = [], []
        for k in range(11):
            a = math.pi * (k / 10 * .9 + .05)
            rows.append([len(points) + i for i in range(4)])
            for r, y in ((.1, 0), (.9, -.28), (1.5, -.18), (1.75 if k % 2 else 1.6, .05)):
                points.append((r * math.cos(a), y, r * math.sin(a)))
        faces = skin(rows, closed=False)
        paint = [mix(*colours, .8 * (k // 3 % 2)) for k in range(len(faces))] * 2
        t.add(two_sided((points, faces), thick), paint, at=(0, lift, z), turn=(-74, 0, 0) if high else (0, 0, 0), size=(wide, 1, high or 1.1), shade=.1)

    def egg(t, at, size, paint="cream", spots="mint"):
        t.add(turned([(0, 0), (.4, .12), (.55, .5), (.42, .95), (.2, 1.2), (0, 1.26)], 9), paint, at=at, size=size, smooth=True, shade=.2)
        for x, y, s in ((.3, .9, .12), (-.25, 1.0, .1), (-.1, .6, .13)):
            t.add(ball(0), spots, at=(at[0] + x * size, at[1] + y * size, at[2] + (.5 - abs(x) * .4) * size), size=(s * size, s * size, .05), shade=0)

    t = hatchery.grade(1)
    t.piece("Sand"), disc(t, "sand", (0, 0, 0), 2.0, .14, 14)
    t.piece("Shell"), shell(t, 1, 0, .45, -.85, ("pink", "shell"))
    t.piece("Lid", (0, .5, -.9)), shell(t, .95, 1.0, .62, -.9, ("pink", "shell"))
    t.piece("Egg"), egg(t, (0, .36, 0), 1.0)
    t.piece("Stars")
    for s in (-1, 1):
        t.add(ball(0), "white", at=(s * 1.3, .24, .9), size=.16), t.add(star(.26, .1), "orange", at=(s * 1.0, .2, 1.45), turn=(-70, 0, 0))

    t = hatchery.grade(2)
    t.piece("GreatShell", (0, .3, -1.2)), shell(t, 1.45, 1.95, .3, -1.2, ("lilac", "lavender"))

    t = hatchery.grade(3)
    t.piece("Stem"), t.add(hose([(1.75, 0, -.5), (1.95, 1.9, -.4), (1.6, 3.0, -.2), (.7, 3.3, 0), (.3, 3.0, .1)], (.12, .1, .09, .08, .07), 6), "leaf_dark")
    t.piece("Lamp", (.3, 3.0, .1)), t.add(turned([(.75, 0), (.62, .42), (.2, .7), (0, .72)], 9), "honey", at=(.3, 2.4, .1), shade=0), t.add(ball(0), "glow", at=(.3, 2.38, .1), size=.36, shade=0, material="Light")

    t = hatchery.grade(4)
    t.piece("Nest"), t.add(turned([(.35, 0), (.75, .25), (.78, .45), (.5, .3), (0, .3)], 9), "wood", at=(0, 3.35, -.3))
    t.piece("GreatEgg"), egg(t, (0, 3.55, -.3), 1.45, "sky", "white")
    t.piece("Flag", (0, 5.3, -.3)), t.add(tube(4), "wood", at=(0, 5.3, -.3), size=(.03, .9, .03)), t.add(two_sided(([(0, .25, 0), (0, -.25, 0), (.8, 0, .1)], [(0, 1, 2)]), .03), "rose", at=(0, 5.95, -.3), shade=0)
    hatchery.finish((1.3, .1, 1.3))


def nursery():
    """A house for the little ones; then a tower of bricks, a pinwheel, and the duck that rules the bath."""
    house = Facility("Nursery")
    t = house.grade(1)
    t.piece("Floor"), block(t, "stone", (2.6, .16, 2.0), (-.5, 0, -.8), round=.05)
    t.piece("Walls"), block(t, "mint", (2.3, 1.4, 1.7), (-.5, .1, -.85), round=.09), t.add(slab([(-1.0, 0), (1.0, 0), (0, .9)], 1.6), "mint", at=(-.5, 1.48, -.85), shade=0)
    t.piece("Roof"), gable(t, "yellow", (2.9, 1.2, 2.2), (-.5, 1.45, -.85))
    t.piece("Front"), door(t, (-.9, .14, 0), "coral", .62, 1.0), window(t, (-.05, .95, .01), size=.5), window(t, (-.5, 1.9, -.02), size=.34, round=True)
    t.piece("Pool"), pool(t, (.95, 0, 1.05), .62, "pink", "sky", 10), t.add(ball(0), "yellow", at=(.85, .24, 1.1), size=(.16, .12, .14)), t.add(ball(0), "yellow", at=(.95, .4, 1.14), size=.09)

    t = house.grade(2)
    for k, (paint, mark, turn) in enumerate((("red", "white", 8), ("blue", "honey", -12), ("yellow", "rose", 15), ("green", "white", -5))):
        size = 1.0 - .09 * k
        y = (0, 1.0, 1.91, 2.73)[k]
        t.piece(f"Brick{k + 1}"), block(t, paint, (size, size, size), (1.6, y, -.85), turn, .06), t.add(star(.32 * size, .06), mark, at=(1.6 + .5 * size * math.sin(math.radians(turn)), y + size / 2, -.85 + .5 * size * math.cos(math.radians(turn))), turn=(0, turn, 0), shade=0)

    t = house.grade(3)
    t.piece("Stick"), t.add(turned([(.1, 0), (.07, 4.3), (0, 4.3)], 5), "white", at=(-1.9, 0, -.4))
    t.piece("Pinwheel", (-1.9, 4.3, -.3))
    for k, paint in enumerate(("coral", "honey", "teal", "lilac", "rose", "sky")):
        t.add(two_sided(([(0, 0, .05), (.55, .32, .22), (.15, 1.15, .0)], [(0, 1, 2)]), .04), paint, at=(-1.9, 4.3, -.25), turn=(0, 0, 60 * k), shade=0)
    t.add(ball(0), "gold", at=(-1.9, 4.3, -.1), size=.16, shade=0)

    t = house.grade(4)
    t.piece("Duck"), t.add(ball(1), "yellow", at=(-.4, 3.1, -.85), size=(.95, .7, .72), smooth=True, shade=.3), t.add(wing([(0, 0, .3, -.3, .3), (.35, .3, .2, -.2, .2), (.55, .6, .04, -.04, .04)]), "yellow", at=(-1.1, 3.2, -.85), turn=(0, 180, 0), smooth=True)
    t.piece("Head", (.1, 3.5, -.8)), t.add(ball(1), "yellow", at=(.18, 4.05, -.75), size=.56, smooth=True, shade=.15)
    t.add(turned([(.24, 0), (.2, .2), (0, .36)], 7), "orange", at=(.6, 3.98, -.55), turn=(0, 0, -80), size=(.8, 1, 1.2), shade=0)
    for x, z in ((.42, -.26), (.62, -1.0)):
        t.add(ball(0), "ink", at=(x, 4.2, z), size=.075, shade=0)
    house.finish((0, 0, 1.3))


def hot_spring():
    """Two pools, one above the other's head, and the house between them that leads to both; then a gate to it all, a barrel that
    fills it up, and roofs as on a mountain far away."""
    spring = Facility("HotSpring")
    t = spring.grade(1)
    t.piece("Floor"), disc(t, "stone", (0, -.4, 0), 2.75, .5, 16)
    t.piece("Terrace"), block(t, "rock", (1.95, 1.2, 3.3), (-1.7, -.3, -.35), round=.12)
    t.piece("House"), block(t, "wall", (1.5, 1.9, 1.1), (0, .1, -1.6), round=.07), gable(t, "purple", (2.1, .75, 1.5), (0, 1.95, -1.6)), door(t, (0, .1, -1.05), "blue", .75, 1.3)
    for name, x, y, z, r in (("LowPool", 1.75, .1, .6, .72), ("HighPool", -1.7, .9, .38, .66)):
        t.piece(name), pool(t, (x, y, z), r, "shell", "teal", 12), t.add(turned([(r * .55, 0), (0, .01)], 9), mix("teal", "white", .35), at=(x + .1, y + .165, z), shade=0)
    for x, y, z in ((.62, .1, -.6), (-1.15, .9, -1.6)):  # where Steamy sits
        t.add(box(), "coral", at=(x, y + .02, z), size=(.62, .04, .55), shade=0)
    t.piece("Bathers"), t.add(ball(0), "yellow", at=(2.1, .33, .95), size=(.13, .1, .12)), t.add(ball(0), "yellow", at=(2.03, .46, 1.0), size=.075), t.add(turned([(.16, 0), (.2, .22), (0, .2)], 8), "wood", at=(.85, .1, 1.45))

    t = spring.grade(2)
    t.piece("Posts")
    for s in (-1, 1):
        post(t, (s * 1.0, -.1, 2.3), 2.3, "red", .12)
    t.piece("Beams"), block(t, "red", (2.9, .24, .32), (0, 2.15, 2.3), round=.05), block(t, "red", (2.4, .15, .2), (0, 1.68, 2.3), round=.04)
    t.piece("Curtain", (0, 1.7, 2.3))
    for k, paint in enumerate(("blue", "wall", "blue")):
        t.add(box(), paint, at=(-.55 + .55 * k, 1.5, 2.3), size=(.5, .34, .05))

    t = spring.grade(3)
    t.piece("Stilts")
    for x, z in ((1.75, -1.75), (2.35, -1.75), (2.35, -1.25)):
        t.add(tube(4), "wood_dark", at=(x, -.3, z), size=(.07, 2.5, .07))
    t.piece("Barrel"), t.add(turned([(.5, 0), (.62, .5), (.5, 1.0), (0, 1.0)], 9), "wood", at=(2.05, 2.15, -1.5)), t.add(ring(.63, .05, 9, 4), "iron", at=(2.05, 2.65, -1.5), shade=0)
    t.piece("Lid"), t.add(turned([(.7, 0), (0, .5)], 8), "red", at=(2.05, 3.15, -1.5))
    t.piece("Stream", (2.3, 2.3, -1.1)), t.add(hose([(2.25, 2.35, -1.1), (2.4, 2.25, -.5), (2.35, 1.2, .05), (2.3, .2, .3)], (.06, .09, .1, .15), 5), "drop", shade=0)

    t = spring.grade(4)
    for k, (wide, y) in enumerate(((3.9, 2.75), (2.9, 3.75), (2.0, 4.65))):
        t.piece(f"Storey{k + 1}"), block(t, "wall", (wide * .42, .75, .7), (0, y - .1, -1.6), round=.04)
        t.piece(f"Roof{k + 1}"), t.add(turned([(1.0, .1), (.9, 0), (.62, .22), (.36, .5), (0, .5)], 4, math.pi / 4), "purple", at=(0, y + .5, -1.6), size=(wide * .55, 1, 1.2), shade=.15)
    t.piece("Top"), t.add(ball(0), "gold", at=(0, 5.85, -1.6), size=.2, shade=0)
    spring.finish((-.1, 0, 2.5))

    board = Thing("DivingBoard")  # from its foot up over the edge of a pool
    board.add(box(.03), "plank", at=(0, .17, .47), turn=(-18, 0, 0), size=(.46, .05, 1.02)), board.add(box(), "red", at=(0, .325, .9), turn=(-18, 0, 0), size=(.47, .055, .1), shade=0)
    board.save()


def magic_school():
    """A hall; then a tower with a hat, a smaller one that wants a hat, too, and the heavens, golden, in good order."""
    school = Facility("MagicSchool")
    t = school.grade(1)
    t.piece("Floor"), block(t, "stone", (3.1, .2, 2.4), (0, 0, -.2))
    t.piece("Walls"), block(t, "wall", (2.1, 1.4, 1.6), (-.35, .18, -.2), round=.08), t.add(slab([(-.95, 0), (.95, 0), (0, .9)], 1.45), "wall", at=(-.35, 1.55, -.2), shade=0)
    t.piece("Roof"), gable(t, "purple", (2.6, 1.2, 2.0), (-.35, 1.55, -.2))
    t.piece("Front"), door(t, (-.35, .2, .62), "purple", .72, 1.15), window(t, (-.35, 1.95, .54), size=.34, round=True)
    t.piece("RoofStar"), t.add(tube(5), "gold", at=(-.35, 2.6, .7), size=(.04, .4, .04)), t.add(star(.34, .12), "gold", at=(-.35, 3.25, .7), shade=0)
    t.piece("Cauldron"), t.add(turned([(.3, 0), (.4, .28), (.34, .44), (0, .4)], 9), "iron", at=(-1.5, .05, 1.3)), t.add(turned([(.33, 0), (0, .03)], 9), "lime", at=(-1.5, .44, 1.3), shade=0)
    for x, y, r in ((-1.42, .62, .12), (-1.6, .85, .09), (-1.45, 1.05, .07)):
        t.add(ball(0), "lime", at=(x, y, 1.3), size=r, shade=0)

    t = school.grade(2)
    t.piece("Tower"), t.add(turned([(.66, 0), (.6, 2.5), (.8, 2.7), (.8, 2.95), (0, 2.95)], 8), "wall_shade", at=(1.1, .15, -.2))
    window(t, (1.1, 2.0, .42), size=.36, round=True), window(t, (1.1, 1.0, .46), size=.34, round=True)
    t.piece("Hat"), t.add(turned([(1.15, 0), (1.1, .1), (.62, .25), (.42, 1.1), (.2, 1.7), (0, 2.1)], 8), "purple", at=(1.1, 3.05, -.2), turn=(0, 0, -5), shade=.25)
    t.piece("Star", (1.28, 5.0, -.2)), t.add(star(.4, .14), "gold", at=(1.28, 5.35, -.2), shade=0)

    t = school.grade(3)
    t.piece("SmallTower"), t.add(turned([(.48, 0), (.42, 2.5), (.58, 2.7), (0, 2.75)], 7), "wall_shade", at=(-1.55, .1, -1.0)), window(t, (-1.55, 2.1, -.55), size=.3, round=True)
    t.piece("SmallHat"), t.add(turned([(.9, 0), (.86, .08), (.48, .2), (.3, .9), (0, 1.6)], 7), "teal", at=(-1.55, 2.8, -1.0), turn=(0, 0, 7), shade=.25)
    t.piece("Moon", (-1.7, 4.4, -1.0)), t.add(bow([(.5 * math.cos(a), .5 * math.sin(a)) for a in np.linspace(.9, 5.4, 9)], [(.22 + .36 * math.cos(a), .42 * math.sin(a)) for a in np.linspace(1.25, 5.03, 9)], .14), "glow", at=(-1.7, 4.85, -1.0), shade=0)

    t = school.grade(4)
    t.piece("Foot"), t.add(turned([(.34, 0), (.1, .2), (.08, .7), (0, .7)], 6), "gold", at=(-.35, 2.65, -.2))
    t.piece("SunBall"), t.add(ball(0), "orange", at=(-.35, 4.0, -.2), size=.34, shade=0)
    for k, (r, tilt, roll, paint, a) in enumerate(((.72, 20, 10, "sky", 1.0), (1.08, 75, 25, "rose", 2.4), (1.42, 12, -22, "lime", 4.0))):
        t.piece(f"Orbit{k + 1}", (-.35, 4.0, -.2)), t.add(ring(r, .045, 14, 4), "gold", at=(-.35, 4.0, -.2), turn=(tilt, 0, roll), shade=0)
        t.add(ball(0), paint, at=np.array((-.35, 4.0, -.2)) + rotation((tilt, 0, roll)) @ (r * math.sin(a), 0, r * math.cos(a)), size=.18, shade=0)
    school.finish((.6, .1, 1.6))


def altar():
    """A bowl with a drop of the sea; then pillars, a crown over them, and the greatest drop of all."""
    altar = Facility("Altar")

    def drop(t, at, size, sides=9):
        t.add(turned([(0, 0), (.26, .1), (.38, .34), (.28, .62), (.1, .95), (0, 1.2)], sides), "drop", at=at, size=size, smooth=True, shade=.3)
        t.add(ball(0), "white", at=(at[0] - .13 * size, at[1] + .48 * size, at[2] + .29 * size), size=(.07 * size, .11 * size, .04), shade=0)

    t = altar.grade(1)
    for k in range(3):
        t.piece(f"Step{k + 1}"), disc(t, mix("stone", "white", .2 * k), (0, .2 * k, 0), 2.1 - .45 * k, .2, 14)
    t.piece("Bowl"), t.add(turned([(.3, 0), (.2, .3), (.66, .62), (.6, .64), (.2, .5), (0, .5)], 10), "stone", at=(0, .58, 0)), t.add(turned([(.54, 0), (0, .02)], 10), "sea", at=(0, 1.13, 0), shade=0)
    t.piece("Drop"), drop(t, (0, 1.35, 0), 1)

    t = altar.grade(2)
    for k, a in enumerate((135, 225, 45, 315)):
        x, z = 1.55 * math.sin(math.radians(a)), 1.55 * math.cos(math.radians(a))
        t.piece(f"Pillar{k + 1}"), t.add(turned([(.26, 0), (.17, .12), (.15, 2.3), (.28, 2.45), (0, 2.47)], 7), "white", at=(x, .2, z)), t.add(ball(0), "sky", at=(x, 2.92, z), size=.26, shade=.1)

    t = altar.grade(3)
    t.piece("Ring"), t.add(ring(1.55, .15, 16, 4), "gold", at=(0, 2.95, 0), shade=.1)
    t.piece("Crown", (0, 2.9, 0))
    for a in (0, 90, 180, 270):
        s, c = math.sin(math.radians(a)), math.cos(math.radians(a))
        t.add(hose([(1.55 * s, 2.95, 1.55 * c), (1.35 * s, 3.6, 1.35 * c), (.75 * s, 4.1, .75 * c), (.1 * s, 4.25, .1 * c)], .11, 5), "white")

    t = altar.grade(4)
    t.piece("Cup"), t.add(turned([(.2, 0), (.55, .3), (.62, .5), (0, .4)], 9), "gold", at=(0, 4.2, 0))
    t.piece("GreatDrop"), drop(t, (0, 4.5, 0), 1.75)
    for k, a in enumerate((20, 140, 260)):
        x, z = 1.05 * math.sin(math.radians(a)), 1.05 * math.cos(math.radians(a))
        t.piece(f"Drop{k + 1}"), t.add(turned([(0, 0), (.2, .14), (.17, .3), (0, .6)], 6), "sky", at=(x, 4.9 + .25 * k, z), smooth=True)
    altar.finish((0, .2, 1.8))


def quarry():
    """Rocks with something in them; then a crystal, a crane for the next one, and the one for which it was built."""
    quarry = Facility("Quarry")
    t = quarry.grade(1)
    t.piece("Rock"), rocks(t, [(-.2, 0, -1.2, 1.4), (1.15, 0, -.9, 1.0)], "rock"), crystals(t, "sky", (.95, .6, .0), 1.0)
    t.piece("Stones"), rocks(t, [(-1.4, 0, -.7, 1.0), (1.7, 0, .1, .45), (-1.8, 0, .4, .4)], "rock"), crystals(t, "lilac", (-.75, .75, -.1), 1.1)
    t.piece("Rails")
    for x in (-1.0, 0, 1.0):
        t.add(box(), "wood_dark", at=(x + .3, .03, 1.35 - .32 * x), turn=(0, 18, 0), size=(.14, .06, .9))
    t.piece("Cart"), block(t, "wood", (1.0, .5, .7), (.35, .26, 1.25), 18), crystals(t, "lilac", (.3, .68, 1.25), .6, 3)
    for x, z in ((-.05, 1.7), (.65, 1.5)):
        t.add(slab([(.2 * math.cos(a), .2 * math.sin(a)) for a in np.arange(8) * math.pi / 4], .08), "iron", at=(x, .2, z), turn=(0, 18, 0))
    t.piece("Pickaxe"), t.add(hose([(-1.25, .05, 1.1), (-1.0, 1.0, .75)], .05, 5), "wood"), t.add(hose([(-1.35, .82, .6), (-1.02, 1.0, .74), (-.66, .86, .86)], (.02, .08, .02), 5), "iron")

    t = quarry.grade(2)
    t.piece("Crystals"), crystals(t, "pink", (-.3, .85, -1.2), 2.7, 3)

    t = quarry.grade(3)
    t.piece("Tripod")
    for x, z in ((1.1, -1.6), (2.2, -1.4), (1.7, -.4)):
        t.add(hose([(x, 0, z), (1.65, 3.4, -1.1)], .09, 5), "wood")
    t.piece("Arm", (1.65, 3.4, -1.1)), t.add(hose([(2.6, 3.1, -1.7), (1.65, 3.5, -1.1), (.3, 4.4, -.2)], (.13, .12, .08), 5), "plank"), block(t, "iron", (.6, .6, .6), (2.6, 2.6, -1.7), 30)
    t.piece("Load", (.3, 4.3, -.2)), t.add(hose([(.3, 4.4, -.2), (.3, 2.9, -.2)], .025, 3), "white", shade=0), t.add(turned([(.24, 0), (.36, .45), (0, .4)], 8), "red", at=(.3, 2.45, -.2)), crystals(t, "lime", (.3, 2.8, -.2), .7, 2)

    t = quarry.grade(4)
    t.piece("Heart", (-1.1, .8, -1.6)), t.add(turned([(0, 0), (.62, .5), (.72, 1.6), (.5, 3.6), (0, 4.9)], 6), mix("sky", "white", .25), at=(-1.25, .6, -1.55), turn=(0, 0, 9), shade=.35)
    t.piece("Shard", (-1.6, .5, -1.2)), t.add(turned([(0, 0), (.36, .3), (.3, 1.9), (0, 2.7)], 6), "sky", at=(-1.75, .5, -1.15), turn=(8, 0, 24), shade=.3)
    t.piece("Glints")
    for x, y, s in ((-2.3, 3.9, .26), (-1.0, 5.7, .3), (-2.6, 5.0, .18)):
        t.add(star(s, .06, 4), "white", at=(x, y, -1.2), shade=0)
    quarry.finish((-.7, 0, 1.5))


def store():
    """A shop on the corner; then rooms above it, a shopping bag that one sees from the sea, and balloons for a grand opening."""
    shop = Facility("Store")
    t = shop.grade(1)
    t.piece("Floor"), block(t, "stone", (3.5, .16, 3.0), (0, 0, -.3), round=.06), block(t, "path", (1.1, .06, .6), (-.85, 0, 1.45), round=.03)
    t.piece("Walls"), block(t, "wall", (2.9, 1.75, .9), (0, .12, -1.15), round=.09)
    for x, wide in ((-.83, 1.24), (1.36, .18)):  # between them is the counter, with room for somebody behind it
        t.add(box(), "wall", at=(x, .995, -.25), size=(wide, 1.75, 1.1))
    t.add(box(), "wall", at=(.53, .41, .2), size=(1.5, .6, .2)), t.add(box(), "wall", at=(.53, 1.72, .2), size=(1.5, .3, .2))
    t.piece("Roof"), block(t, "orange", (3.2, .22, 2.2), (0, 1.84, -.65), round=.07), block(t, "peach", (2.8, .1, 1.8), (0, 2.0, -.65), round=.04)
    t.piece("Front"), door(t, (-.85, .15, .31), "teal", .72, 1.2)
    t.add(box(), "glow", at=(.53, 1.12, -.69), size=(1.5, .9, .04), shade=0, material="Light")
    t.add(box(), "plank", at=(.53, .72, .32), size=(1.52, .07, .42), shade=0)
    for x, paint in ((-.06, "rose"), (1.12, "lime")):
        t.add(turned([(.11, 0), (.11, .2), (0, .32)], 5), paint, at=(x, .75, .44))
    t.piece("Awning", (0, 1.8, .3)), awning(t, "orange", (0, 1.78, .3), 3.1, .9, .36, 8)
    t.piece("Fruit"), crate(t, (.3, .16, 1.0), "red"), crate(t, (.95, .16, 1.0), "lime"), crate(t, (-1.5, .16, .95), "orange")

    t = shop.grade(2)
    t.piece("Storey"), block(t, "peach", (1.9, 1.25, 1.6), (-.5, 2.05, -.7), round=.08)
    t.add(slab([(-.9, 0), (.9, 0), (0, .95)], 1.5), "peach", at=(-.5, 3.28, -.7), shade=0)
    t.piece("Gable"), gable(t, "orange", (2.35, 1.2, 2.1), (-.5, 3.3, -.7))
    block(t, "stone", (.32, .9, .32), (-.95, 3.7, -1.2), round=.04), t.add(box(), "rock", at=(-.95, 4.57, -1.2), size=(.42, .14, .42))
    t.piece("Windows"), window(t, (-.9, 2.75, .1)), window(t, (-.1, 2.75, .1)), window(t, (-.5, 3.65, .05), size=.32, round=True)
    t.add(box(), "wood", at=(-.5, 2.38, .22), size=(1.4, .14, .24))
    for k, petals in enumerate(("rose", "white", "honey", "rose")):
        t.add(ball(0), petals, at=(-1.04 + .36 * k, 2.52, .24), size=.13, shade=.1)

    t = shop.grade(3)
    t.piece("Bag"), block(t, "rose", (1.15, 1.3, .6), (1.2, 2.08, -.1), -12, round=.07)
    t.add(star(.4, .12), "white", at=(1.14, 2.76, .21), turn=(0, -12, 0), shade=0)
    t.piece("Handle"), t.add(hose([(.92, 3.3, -.1), (.96, 3.74, -.1), (1.44, 3.74, -.1), (1.48, 3.3, -.1)], .06, 5), "coral")
    t.piece("Stall"), parasol(t, "teal", (1.65, 0, 1.35), .8, 1.75), table(t, (1.65, 0, 1.35), "teal", 0)

    t = shop.grade(4)
    t.piece("Strings", (-.4, 4.4, -.1))
    balloons = (("red", -1.0, 6.5, .1, .46), ("yellow", -.15, 6.9, -.5, .5), ("sky", .45, 6.2, .2, .42), ("pink", -.5, 6.0, .6, .44), ("green", .1, 5.75, -.9, .4))
    for _, x, y, z, r in balloons:
        t.add(hose([(-.4, 4.4, -.1), ((x - .4) / 2, (y + 4) / 2, z / 2), (x, y - r, z)], .018, 3), "white", shade=0)
    for paint, x, y, z, r in balloons:
        t.piece(paint.title(), (x, y - r, z)), t.add(turned([(0, -1.15), (.92, -.1), (.72, .66), (0, 1)], 7), paint, at=(x, y, z), size=r, smooth=True, shade=.3)
    shop.finish((-.3, .16, 1.6))


def landmark():
    t = Thing("Landmark")
    rocks(t, [(1.5 * math.sin(a), 0, 1.5 * math.cos(a), .55) for a in np.arange(6) * .97 + .72])  # but for the door
    bands = turned([(1.25, 0), (1.15, .9), (1.04, 1.8), (.95, 2.7), (.86, 3.6), (.78, 4.4)], 12)
    t.add(bands, [("white", "red")[k // 12 % 2] for k in range(len(bands[1]))], at=(0, .1, 0), shade=.12)
    disc(t, "navy", (0, 4.45, 0), 1.08, .16, 12)
    t.add(ring(1.02, .04, 12, 4), "white", at=(0, 4.92, 0), shade=0)
    for a in np.arange(6) * math.pi / 3:
        post(t, (1.02 * math.sin(a), 4.6, 1.02 * math.cos(a)), .32, "white", .03)
    t.add(turned([(.55, 0), (.55, .8), (0, .8)], 8), "glow", at=(0, 4.6, 0), shade=0, material="Light")
    t.add(turned([(.82, 0), (.34, .5), (0, .72)], 10), "red", at=(0, 5.4, 0)), t.add(ball(0), "gold", at=(0, 6.2, 0), size=.13)
    door(t, (0, .12, 1.22), "blue", .74, 1.2)
    for y, a in ((1.9, 0), (3.2, 0), (2.5, 100), (2.6, -100)):
        r = 1.2 - .105 * y
        window(t, (r * math.sin(math.radians(a)), y, r * math.cos(math.radians(a))), a, .36, round=True)
    t.save()


def statue():
    t = Thing("Statue")
    pool(t, (0, 0, 0), 1.5, "stone", "sea", 16), t.add(turned([(.5, 0), (.36, .3), (.36, .75), (.6, .95), (0, .95)], 10), "white")
    stone = "#b9c9d8"
    t.add(ball(1), stone, at=(0, 1.4, .1), size=(.52, .46, .72), smooth=True, shade=.25)
    t.add(hose([(0, 1.4, -.4), (0, 1.55, -.85), (0, 1.95, -1.05)], (.3, .16, .08), 7), stone, smooth=True)
    for s in (-1, 1):
        t.add(wing([(0, 0, .1, -.1, .1), (.3, .14, .06, -.16, .06), (.46, .2, -.1, -.16, .02)]), stone, at=(0, 1.95, -1.05), size=(s, 1, 1))
        t.add(wing([(0, 0, .16, -.14, .1), (.3, -.1, .02, -.2, .06), (.42, -.16, -.12, -.18, .02)]), stone, at=(s * .42, 1.28, .15), size=(s, 1, 1))
        t.add(ball(0), "navy", at=(s * .37, 1.5, .55), size=(.05, .07, .05), shade=0)
    t.add(hose([(0, 1.8, .2), (0, 2.2, .2)], (.04, .08), 5), "drop", shade=0)
    for a in np.arange(5) * 1.257:
        t.add(hose([(0, 2.2, .2), (.25 * math.sin(a), 2.42, .2 + .25 * math.cos(a)), (.5 * math.sin(a), 2.12, .2 + .5 * math.cos(a))], (.06, .055, .02), 4), "drop", shade=0)
    t.save()


def ladder(t, x, foot, high, paint="wood"):
    """Leans away from us, for the keeper; the marks Start and End of its template go by it."""
    lean = .28
    t.piece("Ladder")
    for s in (-1, 1):
        t.add(hose([(x + .19 * s, -.3, foot + .3 * lean), (x + .19 * s, high, foot - high * lean)], .035, 4), paint)
    for y in np.arange(.1, high - .05, .224):
        t.add(hose([(x - .2, y, foot - y * lean), (x + .2, y, foot - y * lean)], .026, 4), "plank")


def tray(t, at, paint):
    """What the keeper fills, under a small roof."""
    x, y, z = at
    block(t, paint, (.62, .07, .5), (x, y, z), round=.02), t.add(ball(0), "honey", at=(x, y + .07, z), size=(.2, .07, .16), shade=0)
    for s in (-1, 1):
        t.add(tube(4), "wood", at=(x + .26 * s, y, z - .18), size=(.025, .55, .025))
    gable(t, paint, (.78, .3, .62), (x, y + .52, z), thick=.06)


def nest(number, eggs, build):
    """A nest with three eggs; `build` makes what it lies on and answers how high that is."""
    nest = Facility(f"Nest_{number:02}")
    t = nest.grade(1)
    t.piece("Foot")
    high = build(t)
    t.piece("Nest"), t.add(turned([(.45, 0), (.72, .2), (.74, .36), (.56, .38), (.4, .2), (0, .16)], 10), "wood", at=(0, high, 0), jitter=.03, shade=.3)
    for k in range(7):
        a = .9 * k
        t.add(hose([(.62 * math.sin(a), high + .26, .62 * math.cos(a)), (.78 * math.sin(a + .7), high + .36, .78 * math.cos(a + .7))], .025, 3), "plank")
    for k, ((x, z), paint) in enumerate(zip(((0, .16), (.19, -.1), (-.2, -.08)), eggs)):
        t.piece(f"Egg{k + 1}"), t.add(turned([(0, 0), (.15, .07), (.17, .2), (.09, .36), (0, .4)], 7), paint, at=(x, high + .16, z), smooth=True)
    nest.finish((.85 if number == 3 else -.85, 0, .9), .62)


def stump(t):
    """The robins live in the garden, beside their little red house."""
    t.add(turned([(.62, 0), (.5, .2), (.46, .5), (0, .5)], 9), "bark"), t.add(turned([(.42, 0), (0, .01)], 9), "plank", at=(0, .5, 0), shade=0)
    post(t, (-.85, 0, -.3), 2.0, "wood"), block(t, "wall", (.5, .5, .45), (-.85, 2.0, -.3), round=.03), gable(t, "red", (.8, .4, .65), (-.85, 2.5, -.3), thick=.07)
    t.add(ball(0), "ink", at=(-.85, 2.26, -.07), size=(.1, .1, .03), shade=0)
    ladder(t, -.85, .6, 2.3)
    return .46


def hollow(t):
    """The owls like it high and hollow."""
    t.add(turned([(.75, 0), (.52, .3), (.48, 1.5), (.6, 1.7), (0, 1.7)], 8), "bark"), t.add(ball(0), "ink", at=(0, .95, .44), size=(.22, .28, .08), shade=0)
    t.add(hose([(.4, 1.0, 0), (.95, 1.45, .1), (1.1, 2.0, .1)], (.14, .1, .05), 5), "bark"), t.add(ball(0), "lilac", at=(1.1, 2.2, .1), size=.42, jitter=.05), t.add(ball(0), "lavender", at=(.8, 1.9, .3), size=.28)
    ladder(t, -.3, 1.0, 2.1, "wood_dark")
    return 1.66


def palm(t):
    """The parrots like leaves, as large as they can be had."""
    t.add(turned([(.5, 0), (.3, .2), (.32, 1.1), (.45, 1.2), (0, 1.2)], 8), "wood_dark")
    for k in range(7):
        t.add(wing([(0, 0, .06, -.06, .04), (.5, .3, .26, -.26, .05), (1.0, .25, .18, -.18, .04), (1.3, -.1, .01, -.01, .02)]), ("leaf", "lime", "moss")[k % 3], at=(0, 1.1, 0), turn=(0, 51.4 * k, 0))
    post(t, (1.2, 0, .75), 2.0, "wood_dark"), tray(t, (1.2, 2.0, .75), "teal"), ladder(t, 1.2, 1.65, 2.3, "yellow")
    return 1.16


def reeds(t):
    """The swans have a pond."""
    pool(t, (0, 0, 0), .95, "rock", "sky", 11), t.add(turned([(.6, 0), (.5, .2), (0, .2)], 9), "moss", at=(0, .1, 0))
    for k, a in enumerate((150, 170, 195, 220, 128)):
        x, z, high = 1.0 * math.sin(math.radians(a)), 1.0 * math.cos(math.radians(a)), 1.3 + .3 * (k % 3)
        t.add(tube(3), "leaf", at=(x, 0, z), size=(.03, high, .03)), t.add(turned([(.07, 0), (.07, .34), (0, .4)], 5), "bark", at=(x, high - .1, z))
    post(t, (-1.15, 0, -.2), 2.0, "white"), tray(t, (-1.15, 2.0, -.2), "pink"), ladder(t, -1.15, .7, 2.3, "white")
    return .24


for build in (fishing_hole, restaurant, cafe, garden, aquarium, library, sound_hall, photosynthesis_square, hatchery, nursery,
              hot_spring, magic_school, altar, quarry, store, landmark, statue):
    build()
for number, eggs, build in ((1, ("sky", "sky", "cloud"), stump), (2, ("wall", "plank", "white"), hollow),
                            (3, ("coral", "green", "honey"), palm), (4, ("white", "cloud", "white"), reeds)):
    nest(number, eggs, build)
