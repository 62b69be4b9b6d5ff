"""Those who only pass by: two who swim, three who feast, and a guest who is always sleepy; with the pools and tables that wait for them.

They have the joints of all folk, and of the common clips those that they need.
"""
import os

import folk
from kit import *
from kit import island_shape as land, pump, shapes
from kit.building import disc, star
from kit.clips import CHILD, FOLK
from kit.posing import *
from kit.thing import MODELS, rotation

CHEST = "Bip001 Spine2"
SWIMS = ("Idle", "Walk", "Swim", "Float", "Diving02_1", "Diving02_2", "Diving02_3", "Move")
FEASTS = ("Idle", "Walk", "Eat", "Drink")


class Guest(Thing):
    def __init__(self, name, profile, colour, eyes=.70, small=1.0, feet="orange", soft=(.38, .58)):
        """A body from (radius, height) pairs. `small` is its size beside a grown-up."""
        super().__init__(name)
        self.small, radius = small, lambda y: float(np.interp(y, [h for _, h in profile], [r for r, _ in profile]))
        folk.skeleton(self, small, small, eyes / small, radius(eyes) / small)
        self.face, self.front = folk.Face(self, profile), radius
        self.add(turned(profile, folk.SIDES), colour, smooth=True, shade=.2, joint=folk.soft(*soft))
        for s, side in ((1, "L"), (-1, "R")):
            self.add(ball(1), feet, at=(s * .15 * small, .07 * small, .05 * small), size=np.array((.12, .07, .17)) * small, smooth=True, shade=.2, joint=f"Foot_{side}")

    def arms(self, colour, thick=1.0):
        for s, side in ((1, "L"), (-1, "R")):
            path = np.array([(s * .31, .60, .02), (s * .41, .53, .05), (s * .47, .44, .08), (s * .485, .41, .09)]) * self.small
            self.add(hose(path, [r * self.small * thick for r in (.06, .065, .06, .03)], 6), colour, smooth=True, shade=.1, joint=f"Arm_{side}")
        return self

    def looks(self, y, apart=.135, size=.066, cheeks=True):
        for s in (1, -1):
            self.face.eye(s * apart, y, size)
            if cheeks:
                self.face.spot("blush", s * apart * 1.6, y - 1.3 * size, .8 * size, .5 * size, .008)

    def wears(self, joint, *parts):
        """Parts like those of a tool: shape, colour, place, size and turn."""
        for shape, colour, at, size, *turned_ in parts:
            self.add(shape, colour, at=at, size=size, turn=turned_[0] if turned_ else (0, 0, 0), smooth=True, shade=.1, joint=joint)
        return self

    def does(self, clips, names=None):
        for clip in clips:
            if names is None or clip[0].split("_00_")[-1] in names:
                self.clip(*clip)
        return self.save(os.path.join(MODELS, "Travelers"))


def striped(a, b, count):
    """Stripes around the body."""
    return lambda m: a if int((math.atan2(m[0], m[2]) / math.pi + 1) * count) % 2 else b


def duckling():
    """Can't swim yet, whatever the others say, and so it brings a ring."""
    profile = [(0, .07), (.25, .10), (.38, .25), (.385, .40), (.32, .54), (.27, .61), (.31, .72), (.315, .84), (.22, .98), (0, 1.06)]
    t = Guest("Duckling", profile, "#fbd968", .80, soft=(.50, .64))
    t.looks(.80, .14, .062)
    t.arms("#f9cf50", 1.15)
    t.wears(HEAD, (ball(1), "orange", (0, .70, .34), (.12, .035, .12)), (ball(1), "#f08a3c", (0, .675, .32), (.09, .025, .09)))
    for s, lean in ((-1, -.1), (0, .02), (1, .1)):
        t.add(hose([(0, 1.03, 0), (lean * .6, 1.13, .02), (lean * 1.3, 1.18 + .03 * (not s), -.02)], (.03, .028, .012), 5), "#fbd968", joint=HEAD)
    t.add(ring(.40, .095, 16, 7), striped("coral", "white", 4), at=(0, .42, 0), smooth=True, shade=.15, joint=BODY)
    t.wears(BODY, (wing([(0, 0, .10, -.10, .06), (.12, .09, .07, -.07, .04), (.2, .16, .01, -.01, .01)]), "#f9cf50", (0, .34, -.46), 1, (0, 90, 0)))
    return t.does(FOLK, SWIMS)


def penguin():
    """Has trained for this leap all winter."""
    profile = [(0, .07), (.24, .10), (.35, .27), (.365, .46), (.335, .62), (.315, .74), (.31, .86), (.21, .99), (0, 1.06)]
    t = Guest("Penguin", profile, "#3d5878", .78)
    t.face.spot("white", 0, .36, .25, .25, .04, 14, folk.soft(.38, .58), edge=.7)
    for s in (1, -1):
        t.face.spot("white", s * .115, .77, .13, .13, .012, 12, edge=.8)
        t.add(ring(1, .16, 14, 5), "honey", at=(s * .125, .785, t.front(.78) - .035), size=.096, turn=(82, s * 20, 0), smooth=True, joint=HEAD)
    t.add(ring(t.front(.80), .022, 16, 4), "honey", at=(0, .80, -.02), joint=HEAD)
    for s in (1, -1):
        t.face.eye(s * .125, .785, .058)
        t.face.spot("blush", s * .235, .665, .045, .028, .008)
    t.wears(HEAD, (turned([(0, -.5), (.6, -.35), (1, 0), (.6, .35), (0, .5)], 8), "orange", (0, .675, .33), (.075, .06, .11)),
            (turned([(1, 0), (.96, .32), (.66, .72), (0, 1)], 14), striped("red", "white", 3), (0, .885, 0), (.318, .215, .318)), (ring(1, .09, 14, 4), "red", (0, .89, 0), (.31, .31, .31)))
    t.arms("#34506f", 1.1)
    return t.does(FOLK, SWIMS)


def gourmet(name, fur, pale, ears, napkin, more):
    """A napkin around the neck, a spoon at the ready, and an opinion."""
    profile = [(0, .06), (.28, .09), (.42, .26), (.445, .43), (.39, .58), (.335, .70), (.32, .82), (.22, .97), (0, 1.03)]
    t = Guest(name, profile, fur, .76, feet=fur, soft=(.46, .62))
    t.looks(.77, .125, .056)
    t.wears(HEAD, (ball(1), pale, (0, .665, .30), (.135, .085, .085)), (ball(0), "ink", (0, .715, .375), (.036, .026, .026)))
    t.arms(fur, 1.1)
    # The napkin lies on the belly, its corner down.
    rows = []
    for y, half in ((.605, 62), (.53, 50), (.44, 36), (.35, 20), (.28, 3)):
        rows.append([((t.front(y) + .028) * math.sin(a), y, (t.front(y) + .028) * math.cos(a)) for a in np.radians(np.linspace(-half, half, 7))])
    sheet = two_sided((np.concatenate(rows[::-1]), skin([list(range(7 * k, 7 * k + 7)) for k in range(5)], closed=False)), .012)
    t.add(sheet, [napkin if (k + k // 6) % 2 else "white" for k in range(24)] * 2, shade=.05, joint=BODY)
    t.add(ring(.375, .032, 14, 5), napkin, at=(0, .615, 0), smooth=True, joint=CHEST)
    t.wears(CHEST, (ball(0), napkin, (.06, .64, -.39), (.11, .06, .04), (0, 0, 30)), (ball(0), napkin, (-.06, .64, -.39), (.11, .06, .04), (0, 0, -30)))
    t.wears("Arm_R", (tube(5), "gold", (-.49, .40, .13), (.016, .27, .016), (14, 0, 8)), (ball(1), "gold", (-.535, .71, .205), (.055, .075, .028), (14, 0, 8)))
    ears(t), more(t)
    return t.does(FOLK, FEASTS)


def round_ears(fur, inside, size, x, y):
    return lambda t: [t.wears(HEAD, (ball(1), fur, (s * x, y, 0), (size, size, .05)), (ball(1), inside, (s * x, y, .032), (size * .62, size * .62, .035))) for s in (1, -1)]


def pointed_ears(fur, inside):
    return lambda t: [t.wears(HEAD, (cone(5), fur, (s * .17, .90, 0), (.10, .24, .07), (0, 0, -s * 16)), (cone(5), inside, (s * .172, .905, .025), (.062, .17, .05), (0, 0, -s * 16))) for s in (1, -1)]


def gourmets():
    """A bear who orders twice, a cat who sends it back, and a mouse who writes about it."""
    beret = lambda t: t.wears(HEAD, (ball(1), "red", (.05, 1.03, 0), (.27, .085, .26), (0, 0, -10)), (tube(4), "red", (.06, 1.09, 0), (.018, .08, .018)))
    moustache = lambda t: t.wears(HEAD, *((hose([(0, 0, 0), (s * .06, -.014, .0), (s * .115, 0, -.03), (s * .15, .04, -.06)], (.018, .026, .018, .004), 5), "#5e3b2f", (0, .655, .385), 1) for s in (1, -1)))
    monocle = lambda t: (t.add(ring(1, .13, 14, 5), "gold", at=(.125, .77, t.front(.77) - .005), size=.088, turn=(80, 21, 0), joint=HEAD),
                         t.add(hose([(.2, .73, .27), (.25, .62, .29), (.2, .52, .38)], .008, 4), "gold", joint=HEAD))
    gourmet("GourmetBear", "#b98a66", "#f0d8b8", round_ears("#b98a66", "#f0d8b8", .095, .215, .975), "coral", moustache)
    gourmet("GourmetCat", "#8d97ab", "white", pointed_ears("#8d97ab", "pink"), "teal", monocle)
    gourmet("GourmetMouse", "#e6dccf", "white", round_ears("#e6dccf", "pink", .15, .25, .96), "purple", beret)


def sleepyhead():
    """Came with a cradle song, and has been tired ever since."""
    profile = [(0, .05), (.17, .075), (.255, .20), (.260, .30), (.262, .34), (.215, .49), (.12, .60), (0, .64)]
    t = Guest("Sleepyhead", profile, lambda m: "#cfc2f0" if m[1] < .27 else "#fbe3cf", .40, .65, "#b7a6e6", (.16, .30))
    t.arms("#cfc2f0", .95)
    for s in (1, -1):
        t.face.eye(s * .098, .40, .055)
        # Its lids are heavy, the more so on the outer side.
        lid = [t.face.at(s * .098 + x * .054, y - .015 * s * x, .022) for y in (.404, .434, .468) for x in (-1, -.5, 0, .5, 1)]
        t.add((lid, skin([list(range(5 * k, 5 * k + 5)) for k in range(3)], closed=False)), "#f3cdb9", smooth=True, shade=0, joint="Eyes")
        t.face.spot("blush", s * .158, .328, .042, .027, .007)
        t.wears(BODY, (ball(0), "honey", (s * .09, .17, .235), (.03, .03, .012)))
    t.wears(HEAD, (ring(1, .34, 10, 5), "honey", (0, .325, .275), (.04, .04, .04), (80, 0, 0)), (ball(1), "white", (0, .325, .275), (.03, .03, .02)))
    # A cap so long that it could be a blanket.
    cap = smooth_line([(0, .49, 0), (.0, .62, -.01), (.10, .74, -.05), (.25, .70, -.10), (.33, .55, -.12)], 3)
    t.add(hose(cap, np.interp(np.linspace(0, 1, len(cap)), (0, .25, .6, 1), (.235, .17, .085, .03)), 10), lambda m: "#8f7fd6" if int(m[0] * 14 + m[1] * 9) % 2 else "#a897e4", smooth=True, shade=.15, joint=HEAD)
    t.add(ring(.222, .04, 14, 6), "white", at=(0, .495, 0), smooth=True, joint=HEAD)
    t.wears(HEAD, (ball(1), "white", (.345, .52, -.12), .06))
    return t.does(CHILD)


def pool(name, rim, deep, more, dive=False):
    """A basin that stands on the beach and is as high as the land. Its water is at 0; one leaps in towards +z. One to dive in has
    water to see through, and a bottom."""
    t = Thing(name)
    wide, long = land.POOL_WIDE, land.POOL_LONG
    oval = lambda shape: (shape[0] * (wide, 1, long), shape[1])
    t.add(oval(turned([(1.08, -3.4), (1.2, -2.5), (1.12, -1.7), (1.22, -.95), (1.15, -.35), (1.12, .10), (1.0, .12), (.94, -.02)], 16)), lambda m: mix(rim, ("sand", "white", "rock_dark")[int(abs(m[0] * 7 + m[1] * 5)) % 3], .22), jitter=.05, shade=.3)
    depth = lambda m: min(1, math.hypot(m[0] / wide, m[2] / long)) ** 2
    if dive:
        t.add(oval(turned([(0, DEEP), (.62, DEEP), (.86, -1.2), (.94, -.5), (.95, .05)][::-1], 18)), lambda m: mix("#b9e6dc", "#2f93ba", min(1, -m[1] / 1.5)), shade=0)
        t.add(oval(turned([(.97, 0), (.5, .003), (0, .005)], 18)), "#58c4e2", material="Glass", opacity=.42, shade=0)
    else:
        t.add(oval(turned([(.97, 0), (.8, .002), (.58, .003), (.32, .004), (0, .005)], 18)), lambda m: mix(deep, "#b4eeec", depth(m)), shade=0)
    for k in range(17):
        a = math.radians(28 + 304 * k / 16)  # the near end is free for whoever leaps
        if dive and abs(k - 8) < 2:
            continue  # where one climbs out again
        x, z, size = -1.08 * wide * math.sin(a), -1.08 * long * math.cos(a), .20 + .07 * (k * 7 % 4)
        t.add(ball(0), mix(rim, "white", .12 * (k % 3)), at=(x, .05, z), turn=(25 * k, 50 * k, 10), size=(size * 1.25, size * .8, size), jitter=.08, shade=.3)
    t.add(box(.08), "plank", at=(0, .12, -1.10 * long), size=(.8, .09, .62)), t.add(box(.08), "wood", at=(0, .03, -1.2 * long), size=(.66, .14, .3))
    more(t, wide, long)
    return t.save()


DEEP = -1.55  # a diver fits in below the water, who is a third larger than others


def pools():
    def reef(t, wide, long):
        """For those who mean it: corals, and water that falls down to the beach. Steps lead down at both ends; at the far one, a
        jetty with the pump that keeps it fresh."""
        for end in (1, -1):
            for k, (z, y) in enumerate(((1.72, -.34), (1.46, -.62), (1.2, -.9), (.94, -1.16), (.68, -1.4))):
                t.add(box(.1), mix("stone", "#2f93ba", .16 + .1 * k), at=(0, (y + DEEP) / 2, end * z), size=(1.3 - .05 * k, y - DEEP, .3), shade=0)
        for k in range(6):
            t.add(box(.08), ("plank", "wood")[k % 2], at=(0, .1, long + .12 + .3 * k), size=(1.25 - .04 * (k % 2), .1, .28))
        for x in (-.5, .5):
            t.add(tube(5), "wood_dark", at=(x, -3.4, long + 1.2), size=(.09, 3.5, .09)), t.add(tube(5), "wood_dark", at=(x, -3.4, long + .3), size=(.09, 3.5, .09))
        _, high, far = pump.PLACE
        t.add(turned([(.27, 0), (.27, .08), (.16, .12), (.15, .66), (.2, .70), (.2, .78), (0, .84)], 8), "red", at=(0, .14, far))
        t.add(hose([(-.1, .66, far), (-.34, .68, far), (-.45, .58, far), (-.46, .46, far)], (.07, .07, .07, .09), 6), "red", smooth=True)
        t.add(turned([(.16, 0), (.21, .3), (.17, .3), (.14, .24), (0, .24)], 8), ["wood", "plank"] * 20, at=(-.46, .14, far))
        t.add(hose([(.1, .2, far), (.5, .18, far - .1), (.72, .1, far - .7), (.66, .16, long - .1), (.6, -.3, long - .5)], (.05,) * 5, 6), "navy", smooth=True)
        lever = t.part("Lever")
        lever.add(hose([(0, -.06, .2), (0, .05, 0), (0, .07, -.3), (0, 0, -pump.LONG)], (.035, .05, .045, .035), 6), "wood", at=pump.PLACE, smooth=True)
        lever.add(tube(6), "gold", at=(-.2, high, far - pump.LONG), turn=(0, 0, -90), size=(.04, .4, .04))

        def work(share):
            """Turns it about its own place, and not about the pool's."""
            turn = (pump.stroke(pump.SECONDS * share), 0, 0)
            return {"Lever": {"turn": turn, "move": np.array(pump.PLACE) - rotation(turn) @ pump.PLACE}}
        t.clip("Pump", pump.SECONDS, work, round(12 * pump.SECONDS), [])
        for x, z, size, colour in ((1.16, .9, .9, "coral"), (1.22, .55, .6, "pink"), (-1.15, 1.0, .8, "lilac"), (-1.05, 1.3, .55, "peach")):
            for k in range(3):
                a = 2.1 * k + x
                t.add(hose([(x, 0, z), (x + .1 * size * math.sin(a), .3 * size, z + .1 * size * math.cos(a)), (x + .2 * size * math.sin(a), .62 * size, z + .2 * size * math.cos(a))], (.09 * size, .07 * size, .05 * size), 5), colour, smooth=True)
        t.add(star(.16, .07), "yellow", at=(.29, .2, -2.42), turn=(-90, 0, 20))
        fall(t, -1, wide)

    def bath(t, wide, long):
        """For those who still learn it: everything floats."""
        t.add(ring(.24, .085, 14, 6), striped("sky", "white", 3), at=(.82, .06, .65), smooth=True)
        for x, z, size, way_ in ((-.78, 1.0, 1, 30), (-.98, .55, .6, 60), (-1.0, .2, .6, 50)):
            s, c = math.sin(math.radians(way_)), math.cos(math.radians(way_))
            t.add(ball(1), "yellow", at=(x, .08 * size, z), size=(.17 * size, .11 * size, .2 * size), turn=(0, way_, 0), smooth=True)
            t.add(ball(1), "yellow", at=(x + .1 * size * s, .25 * size, z + .1 * size * c), size=.11 * size, smooth=True)
            t.add(ball(0), "orange", at=(x + .21 * size * s, .235 * size, z + .21 * size * c), size=(.05 * size, .025 * size, .05 * size), turn=(0, way_, 0))
        for x, z, colour in ((1.25, -.9, "pink"), (1.32, -.55, "white"), (-1.28, -.9, "lilac"), (-1.33, -.6, "pink")):
            t.add(tube(4), "leaf", at=(x, .1, z), size=(.02, .3, .02)), t.add(star(.13, .07, 6), colour, at=(x, .42, z), turn=(-60, 0, 0))
        fall(t, -1, wide)

    pool("ReefPool", "rock", "#1f86b4", reef, dive=True), pool("DuckPool", "#cfc3c9", "#3aa7cf", bath)


def fall(t, side, wide):
    """A little of the water runs over the edge."""
    x = side * wide
    lines = [(x * .93, .015, .0), (x * 1.10, .15, .0), (x * 1.21, -.05, .0), (x * 1.24, -1.2, .0), (x * 1.22, -2.6, .0)]
    sheet = [(u, v, z * (1 - .05 * k)) for k, (u, v, _) in enumerate(lines) for z in (-.34, -.12, .12, .34)]
    t.add(two_sided((np.array(sheet), skin([list(range(4 * k, 4 * k + 4)) for k in range(5)], closed=False)), .02), ["drop", "#d8f5fb", "drop"] * 8, shade=0)


def feast():
    """A table for somebody who stands while eating, so that more fits in."""
    t = Thing("FeastTable")
    t.add(turned([(.24, 0), (.2, .05), (.05, .09), (.05, .44), (0, .44)], 8), "wood")
    disc(t, "plank", (0, .44, 0), .40, .05, 14)
    t.add(turned([(.425, -.10), (.415, .03), (0, .035)], 12), ["coral", "white"] * 12, at=(0, .47, 0), shade=0)
    t.add(turned([(.17, 0), (.2, .03), (0, .025)], 12), "white", at=(0, .505, .06)), t.add(turned([(.08, 0), (.14, .09), (.115, .09), (0, .07)], 10), "sky", at=(0, .53, .06))
    t.add(turned([(.115, 0), (0, .012)], 10), "orange", at=(0, .605, .06), shade=0)
    for x, z, c in ((-.03, .04, "lime"), (.05, .09, "red"), (.02, .02, "white")):
        t.add(ball(0), c, at=(x, .625, z), size=.026)
    t.add(turned([(.045, 0), (.06, .12), (0, .115)], 8), "honey", at=(-.25, .505, .0)), t.add(ring(.035, .012, 8, 4), "honey", at=(-.315, .565, 0), turn=(90, 0, 0))
    for k in range(3):
        t.add(ball(0), ("#e8b36c", "#d99a55")[k % 2], at=(.24 - .04 * k, .54 + .03 * k, -.08 + .09 * k), size=(.075, .045, .05), turn=(0, 40 * k, 0), smooth=True)
    return t.save()


if __name__ == "__main__":
    for shapes.coarse in (True, False):
        duckling(), penguin(), gourmets(), sleepyhead()
    pools(), feast()
