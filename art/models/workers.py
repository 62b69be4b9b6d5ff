"""Those who work on the island: one for each facility, told apart from afar by colour, hat and tool.

Each is a single mesh of one material, and so one draw call. They have the joints of all folk and a `Tool` before the chest.
What they put away at times is a part of its own below that joint, by the name that the game knows it by. The first clip of
each is what they do most of the day.

A clip that plays once begins and ends as the one before and after it: standing, the tool in hand (`hold`) or away
(`empty_handed`), or sitting.
"""
import os

import belongings
import folk
from kit import *
from kit import shapes
from kit.clips import sit, stride, turn
from kit.palette import linear
from kit.posing import *
from kit.thing import MODELS

SHOULDER, HAND = np.array((.33, .58, .03)), np.array((.15, -.17, .06))  # the left one, and from there to the palm


def reach(side, place):
    """Turns and stretches an arm until its hand is there; for what is far, the whole arm comes forward."""
    mirror = np.array((1 if side == "L" else -1, 1, 1))
    way = np.array(place) - SHOULDER * mirror
    long = np.linalg.norm(way) / np.linalg.norm(HAND)
    a, b = HAND * mirror / np.linalg.norm(HAND), way / np.linalg.norm(way)
    x, y, z = np.cross(a, b)
    cross = np.array([[0, -z, y], [z, 0, -x], [-y, x, 0]])
    m = np.eye(3) + cross + cross @ cross / max(.02, 1 + a @ b)
    turned_ = math.atan2(m[2, 1], m[2, 2]), -math.asin(max(-1, min(1, m[2, 0]))), math.atan2(m[1, 0], m[0, 0])
    return {f"Arm_{side}": {"turn": tuple(math.degrees(t) for t in turned_), "size": max(.8, min(1.25, long)), "move": way * max(0, 1 - 1.25 / long)}}


class Worker(Thing):
    def __init__(self, name, colour, *clothes, wears=None, sprout=True):
        """Somebody of that colour, in clothes from belongings.py. `wears` is a colour, from where to where it goes, and how far
        around: an apron ends at 64 degrees from the front, trousers go to 180."""
        super().__init__(name)
        folk.skeleton(self)
        folk.stem(self, (0, 1.04, 0), (0, 1.24, 0), "Prop_Head")
        self.take("Resident", (0, 0, 0), colour, wears)
        if sprout:
            self.take("Sprout", (0, 1.04, 0))
        for clothing, joint in clothes:
            self.put(Thing.made[clothing], self.joints["Prop_" + joint][1], joint="Prop_" + joint)

    def take(self, name, at, skin=None, wears=None):
        """What moves, with its joints, and all in one material."""
        for material, rows in Thing.made[name].corners.items():
            for face in zip(*[iter(rows)] * 3):
                x, y, z = sum(corner[0] for corner in face) / 3
                tint = "#ffffff" if material == "Paint" else skin
                if wears and material == "Skin" and {joint for corner in face for joint, _ in corner[3]} <= {BODY, HEAD}:
                    tint = wears[0] if wears[1] < y < wears[2] and abs(math.degrees(math.atan2(x, z))) < wears[3] else tint
                self.corners.setdefault("Paint", []).extend(
                    (p + triple(at), n, tuple(np.array(linear(tint)) * c[:3]), w, {}) for p, n, c, w, _ in face)

    def tool(self, at, *parts, **grips):
        """From (shape, colour, at, size, turn) parts around its middle, with the places where the hands L and R hold it."""
        self.at, self.grips = triple(at), grips
        self.joint("Tool", at, "Bip001 Spine2")
        for shape, colour, place, size, *turned_ in parts:
            self.add(shape, colour, at=np.add(at, place), size=size, turn=turned_[0] if turned_ else (0, 0, 0), joint="Tool")
        return self

    def loose(self, name, *parts, holder="Tool"):
        """What the game can take out of their hands: parts like those of a tool, around the middle of the tool."""
        thing = self.part(name, holder)
        for shape, colour, place, size, *turned_ in parts:
            thing.add(shape, colour, at=place, size=size, turn=turned_[0] if turned_ else (0, 0, 0))
        return self

    def put_on(self, *parts):
        """What stays before the belly, from parts like those of a tool."""
        for shape, colour, at, size in parts:
            self.add(shape, colour, at=at, size=size, joint="Bip001 Spine2")

    def hold(self, turned_=(0, 0, 0), move=(0, 0, 0)):
        """Moves the tool, and the hands with it."""
        pose = {"Tool": {"turn": turned_, "move": move}}
        for side, grip in self.grips.items():
            pose |= reach(side, self.at + move + rotation(turned_) @ triple(grip))
        return pose

    def welcome(self, t):
        """Out of the seed, up and once around, and so glad to be here."""
        up = ease(t, .1, .3) * (1 - ease(t, 2.7, 3.1))
        hops = hop(t, .05, .6, .75) + hop(t, 1.0, .36, .26) + hop(t, 1.42, .36, .26)
        return {ROOT: {"size": way(t, (0, .25), (.2, 1.12), (.35, 1)), "turn": (0, 360 * ease(t, .08, .62), 9 * wave((t - 1.8) / .7) * ease(t, 1.8, 2) * up), "move": (0, hops, 0)},
                BODY: squash(landed(t, .65, 1.36, 1.78)), HEAD: {"turn": (-8 * up, 0, 0)}, **both(0, 108 * up, 0, 1 + .5 * up), **self.hold((0, 0, 0), (0, .16 * up, 0)),
                "Eyes": SHUT if .7 < t < 2.7 else OPEN, **feel(0, 0, 24 * up)}

    def proud(self, t):
        """Two hops and a bow to both sides; it can do more now."""
        up = .75 + .25 * wave(t / 1.2)
        side = way(t, (0, 0), (1.1, 0), (1.4, 1), (1.7, -1), (2.1, 0))
        return {ROOT: {"move": (0, hop(t, .15, .42, .34) + hop(t, .62, .38, .24), 0), "turn": (0, 0, 11 * side)}, BODY: squash(crouch(t, .15, .15) + landed(t, .57, 1.0)),
                HEAD: {"turn": (0, 0, 7 * side)}, **both(0, 100 * up, 0, 1.4), **self.hold((0, 0, 0), (0, .14 * up, 0)), "Eyes": SHUT if t < 1.9 else OPEN, **feel(0, 0, 20)}

    def does(self, name, seconds, pose, *others):
        """Their clips, each of a name, seconds and a pose. An endless one has to be called so: (…, True)."""
        if shapes.coarse:
            return self.save()
        ways = (("MN_BS_00_Walk", .8, self.holding(stride(1, .8, .13, 4, 30)), True), ("MN_BS_00_TurnStep", .7, self.holding(turn), True),
                ("Welcome", 3.4, self.welcome), ("Proud", 2.4, self.proud))
        clips = {clip: (seconds, pose, *endless) for clip, seconds, pose, *endless in ((name, seconds, pose, True), *ways, *others)}
        for clip in complete((n, s, springy(s, p, bool(endless)), round(s * (20 if s < 1 else 12))) for n, (s, p, *endless) in clips.items()):
            self.clip(*clip)
        return self.save(os.path.join(MODELS, "Workers"))

    def holding(self, pose, *held):
        """The same with the tool in hand."""
        return lambda t: {**pose(t), **self.hold(*held)}


AWAY = {"Tool": {"size": .001}}


def empty_handed(pose):
    """The same without the tool, wherever the game has left it."""
    return lambda t: {**pose(t), **AWAY}


def pole(colour, low, high, thick=.022):
    return tube(6), colour, (0, low, 0), (thick, high - low, thick)


def otto():
    """Waits for fish. Once in a while one waits for him."""
    w = Worker("Otto", "cloud", ("FishersCap", "Head"), wears=("honey", .1, .47, 180))
    w.tool((-.44, .46, .26), (hose([(0, -.16, -.06), (-.04, .42, .1), (-.2, .74, .32), (-.34, .78, .46)], (.024, .018, .01, .006), 5), "wood", (0, 0, 0), 1),
           (tube(3), "white", (-.34, .14, .46), (.006, .64, .006)), (ball(0), "red", (-.34, .12, .46), .05), R=(0, 0, 0))

    def fish(t):
        nibble = wave(t * 4, 4) * ease(t, 3.0, 3.2) * (1 - ease(t, 3.8, 3.9))
        pull = way(t, (3.9, 0), (4.15, 1), (4.7, 1), (5.3, 0))
        look = way(t, (1, 0), (1.4, 1), (2.4, 1), (2.8, 0))
        return {**w.hold((14 + wave(t / 3, 3) + nibble - 44 * pull, 0, 0), (0, .1 * pull, 0)), BODY: {"turn": (6 - 16 * pull, 0, 0), **squash(wave(t / 3, .02) - .08 * pull)},
                HEAD: {"turn": (8 * (1 - pull), 26 * look, 0)}, "Arm_L": {"turn": (0, 0, 70 * pull)}, "Eyes": {"size": 1.2} if 3.1 < t < 4.2 else blink(t, .6, 2.0, 5.4), **feel(0, 0, 24 * pull)}
    return w.does("NP_AN_00_Idle", 6, fish)


def hilda():
    """Rocks an egg, and listens to what it says."""
    w = Worker("Hilda", "petal", ("NestHat", "Head"), wears=("white", .1, .47, 64))
    w.tool((0, .42, .50), (turned([(0, -.2), (.11, -.15), (.165, -.03), (.14, .1), (.07, .19), (0, .215)], 10), "sky", (0, 0, 0), 1),
           *((ball(0), "white", p, .03) for p in ((.06, .08, .11), (-.08, -.02, .135), (.05, -.09, .125))), L=(.15, -.05, -.04), R=(-.15, -.05, -.04))

    def rock(t):
        listen = way(t, (3.0, 0), (3.5, 1), (4.6, 1), (5.0, 0))
        side = wave(t / 2) * (1 - listen)
        return {**w.hold((0, 0, -14 * side), (.05 * side, .05 * listen, 0)), BODY: {"turn": (3 + 5 * listen, 0, 5 * side)}, HEAD: {"turn": (8 + 10 * listen, 20 * listen, -5 * side)},
                "Eyes": SHUT if listen > .3 or t < 1.6 else OPEN, **feel(0, 0, 20 * listen)}
    return w.does("MN_BS_00_Idle", 6, rock)


def bruno():
    """Stirs, tastes, and adds a pinch."""
    w = Worker("Bruno", "cream", ("ChefsHat", "Head"), wears=("coral", .1, .47, 64))
    w.put_on((turned([(0, 0), (.13, .01), (.19, .1), (.17, .2), (.2, .22), (.15, .2), (0, .19)], 12), "iron", (.06, .14, .52), 1), (turned([(.15, 0), (0, .012)], 10), "orange", (.06, .333, .52), 1))
    w.tool((-.1, .46, .5), (tube(5), "plank", (0, -.12, 0), (.016, .36, .016)), (ball(0), "plank", (0, -.12, 0), (.05, .035, .05)), R=(0, .1, 0))

    def stir(t):
        taste = way(t, (3.2, 0), (3.7, 1), (4.4, 1), (4.8, 0))
        yum = way(t, (4.1, 0), (4.4, 1), (5.2, 1), (5.6, 0))
        a = 2 * math.pi * t / .9
        on = 1 - taste
        return {**w.hold((-8 * math.sin(a) * on - 50 * taste, 0, 26 - 40 * taste - 8 * math.cos(a) * on), (.1 * on + .06 * math.cos(a) * on - .02 * taste, .22 * taste, .05 * math.sin(a) * on)), **reach("L", (.24, .3, .44)),
                BODY: {"turn": (5, 0, 3 * math.cos(a) * on), **squash(-.06 * yum)}, HEAD: {"turn": (6 - 10 * yum, 0, 9 * yum)}, "Eyes": SHUT if yum > .3 else blink(t, 1, 2.4), **feel(0, 0, 24 * yum)}
    return w.does("NP_CO_00_Stir", 6.3, stir)


def mimi():
    """Sways as one does who mostly has somebody on her arm."""
    w = Worker("Mimi", "lavender", ("NightCap", "Head"), wears=("pink", .1, .47, 180))
    w.tool((-.5, .52, .2), (tube(3), "white", (0, -.08, 0), (.007, .62, .007)), (ball(1), "rose", (0, .74, 0), (.17, .21, .17)), (cone(4), "rose", (0, .52, 0), (.03, .05, .03)), R=(0, 0, 0))

    def sway(t):
        side, yawn = wave(t / 3), way(t, (3.8, 0), (4.3, 1), (5.0, 1), (5.5, 0))
        return {**w.hold((0, 0, -9 * wave(t / 3, 1, .1)), (0, .03 * side, 0)), ROOT: {"turn": (0, 0, 6 * side)}, BODY: squash(-.07 * yawn), HEAD: {"turn": (-12 * yawn, 0, 5 * side)},
                **reach("L", np.array((.46, .42, .1)) * (1 - yawn) + np.array((.16, .62, .46)) * yawn), "Eyes": SHUT if yawn > .2 else blink(t, 1.2, 2.8), **feel(0, 0, -10 * yawn)}
    return w.does("NP_NA_00_Idle", 6, sway)


def sully():
    """Keeps the corner shop, and its doorstep clean."""
    w = Worker("Sully", "honey", ("PaperHat", "Head"), wears=("red", .1, .47, 64))
    w.tool((-.42, .46, .34), pole("wood", -.3, .38), (turned([(.5, 0), (1, .1), (.75, .75), (.3, 1)], 8), "orange", (0, -.46, 0), (.13, .22, .07)), (box(), "teal", (0, -.27, 0), (.13, .04, .08)), R=(0, .14, 0))

    def sweep(t):
        on, greet = ease(t, 0, .5) * (1 - ease(t, 3.6, 4.1)), ease(t, 4.1, 4.4) * (1 - ease(t, 5.3, 5.6))
        stroke = wave(t / .8) * on
        return {**w.hold((-12 * on, 0, 22 * on + 18 * stroke), (.08 * on, 0, .06 * on)), "Arm_L": {"turn": (0, 0, 100 * greet + 18 * greet * wave(t / .4) + 14 * stroke), "size": 1 + .3 * greet},
                BODY: {"turn": (8 * on, 12 * stroke, 3 * stroke)}, HEAD: {"turn": (6 * on - 6 * greet, -8 * stroke, 8 * greet)}, "Eyes": SHUT if greet > .5 else blink(t, 1.1, 2.9), **feel(0, 0, 20 * greet)}
    return w.does("MN_BS_00_Idle", 5.6, sweep)


def aria():
    """Rings the bell of her staff, and hears what the water answers."""
    w = Worker("Aria", "cloud", ("BellBand", "Head"), wears=("purple", .1, .47, 180))
    w.tool((-.48, .5, .22), pole("plank", -.46, .62), (ring(1, .16, 10, 5), "gold", (0, .76, 0), .13, (90, 0, 0)), (turned([(.055, 0), (.04, .05), (0, .08)], 7), "gold", (0, .7, 0), 1), (ball(0), "drop", (0, .68, 0), .03), R=(0, 0, 0))

    def listen(t):
        ring_ = ease(t, .2, .4) * (1 - ease(t, 1.5, 1.9))
        hear = way(t, (1.8, 0), (2.3, 1), (4.2, 1), (4.8, 0))
        return {**w.hold((0, 0, 9 * wave(t / .4) * ring_), (0, .12 * ring_, 0)), BODY: {"turn": (0, 0, -6 * hear)}, HEAD: {"turn": (0, 22 * hear, -12 * hear)},
                **reach("L", np.array((.46, .42, .1)) * (1 - hear) + np.array((.44, .74, .12)) * hear), "Eyes": SHUT if hear > .2 else blink(t, 5.1), **feel(0, 0, 26 * hear)}
    return w.does("MN_BS_00_Idle", 5.6, listen)


def finn():
    """Waves a net about, for bubbles."""
    w = Worker("Finn", "mint", ("DivingMask", "Head"), wears=("navy", .1, .58, 180), sprout=False)
    w.tool((-.46, .5, .26), pole("plank", -.2, .62), (ring(1, .12, 10, 4), "orange", (0, .78, 0), .16, (90, 0, 0)), (turned([(0, 0), (.6, .25), (1, 1)], 8), "glass", (0, .78, -.26), (.15, .26, .15), (90, 0, 0)), R=(0, .04, 0))

    def scoop(t):
        wind, catch = way(t, (.6, 0), (1.2, 1), (1.45, 0)), way(t, (1.2, 0), (1.5, 1), (2.6, 1), (3.2, 0))
        peep = way(t, (2.0, 0), (2.3, 1), (3.0, 1), (3.4, 0))
        return {**w.hold((-24 * wind + 52 * catch, 0, 14 * wind - 14 * catch), (.02, .1 * wind - .02 * catch, .05 * catch)), ROOT: {"move": (0, hop(t, 1.15, .4, .2), 0)}, BODY: {"turn": (-8 * wind + 12 * catch, -14 * wind, 0), **squash(landed(t, 1.55))},
                HEAD: {"turn": (8 * peep, -14 * peep, 8 * peep)}, "Arm_L": {"turn": (0, 0, 60 * max(wind, catch))}, "Eyes": {"size": 1.15} if peep > .5 else blink(t, .3, 4.0)}
    return w.does("NP_AO_00_idle", 5, scoop)


def wanda():
    """Flicks her wand, and looks where it went."""
    w = Worker("Wanda", "lavender", ("WizardsHat", "Head"), ("RoundGlasses", "Face"), wears=("purple", .1, .47, 180))
    w.tool((-.5, .5, .26), (tube(5), "wood_dark", (0, -.08, 0), (.016, .36, .012)), (belongings.STAR, "gold", (0, .34, 0), .09), R=(0, 0, 0))

    def cast(t):
        wind, flick = way(t, (.5, 0), (1.3, 1), (1.5, 0)), way(t, (1.3, 0), (1.5, 1), (2.2, 1), (2.8, 0))
        a = 2 * math.pi * t / .45
        oops = way(t, (2.6, 0), (2.9, 1), (3.8, 1), (4.2, 0))
        return {**w.hold((-20 * wind + 60 * flick, 0, 10 * wind * math.sin(a)), (.05 * wind * math.cos(a), .28 * wind + .12 * flick, .12 * flick)), BODY: {"turn": (-5 * wind + 9 * flick, -10 * wind, 0)}, ROOT: {"move": (0, hop(t, 1.35, .35, .14), 0)},
                HEAD: {"turn": (-14 * oops, 18 * wave((t - 2.7) / 1.3) * oops, 8 * oops)}, "Arm_L": {"turn": (0, 0, 74 * flick + 46 * oops)}, "Eyes": {"size": 1.2} if oops > .3 else blink(t, .3, 4.5), **feel(0, 0, 26 * flick)}
    return w.does("MN_BS_00_Idle", 5, cast)


def sunny():
    """Turns with the light, and so does her flower."""
    w = Worker("Sunny", "honey", ("SunHat", "Head"), wears=("green", .1, .47, 180))
    petals = [(box(), "yellow", (.15 * math.sin(a), .5 + .15 * math.cos(a), .03), (.075, .13, .02), (0, 0, -math.degrees(a))) for a in np.arange(9) * 2 * math.pi / 9]
    w.tool((-.48, .46, .24), pole("leaf", -.4, .5, .018), (belongings.LEAF, "leaf", (0, .02, 0), (.2, .2, .22), (0, 180, 20)), (ball(1), "wood_dark", (0, .5, .03), (.105, .105, .04)), *petals, R=(0, 0, 0))

    def follow(t):
        sun = wave(t / 6)
        bask = .5 + .5 * wave(t / 6 + .25)
        return {**w.hold((-8, 26 * sun, -8 * sun), (0, .05 * bask, 0)), BODY: {"turn": (-4, 18 * sun, 5 * sun), **squash(-.03 * bask)}, HEAD: {"turn": (-9, 16 * sun, 0)}, "Arm_L": {"turn": (0, 0, 40 + 40 * bask)},
                "Eyes": SHUT if 1.2 < t % 6 < 5 else OPEN, **feel(0, 20 * sun, 22)}
    return w.does("MN_BS_00_Idle", 6, follow)


def coco():
    """Carries a cup as if it were full to the brim. It is."""
    w = Worker("Coco", "peach", ("BakeryBeret", "Head"), wears=("teal", .1, .47, 64))
    w.tool((-.52, .8, .2), R=(.03, -.03, 0)).loose("PT_TR_01", (turned([(0, 0), (.18, 0), (.21, .03), (0, .015)], 12), "wood_dark", (0, 0, 0), 1))
    w.loose("Cup", (turned([(0, 0), (.055, 0), (.075, .1), (.05, .085), (0, .08)], 9), "white", (-.03, .02, 0), 1),
            (ring(1, .25, 7, 4), "white", (.05, .07, 0), .03, (90, 0, 0)), holder="PT_TR_01")

    def balance(t):
        slip = way(t, (2.4, 0), (2.6, 1), (2.9, -.8), (3.2, .5), (3.6, 0))
        phew = way(t, (3.6, 0), (3.9, 1), (4.6, 1), (5.0, 0))
        return {**w.hold((wave(t / 2, 2), 0, 16 * slip), (-.06 * slip, .02 * wave(t / 2), 0)), BODY: {"turn": (0, 0, -10 * slip), **squash(.05 * phew)}, ROOT: {"move": (-.06 * slip, 0, 0)}, HEAD: {"turn": (0, -16 * abs(slip), 6 * phew)},
                "Arm_L": {"turn": (0, 0, 20 + 70 * abs(slip))}, "Foot_L": {"move": (0, .08 * max(0, slip), 0)}, "Eyes": {"size": 1.25} if abs(slip) > .15 else SHUT if phew > .3 else blink(t, 1), **feel(0, 0, 22 * phew)}

    def carry(t):
        """Small steps, and eyes for nothing but the brim."""
        lead = wave(t / .8, .5, .1)
        return {**stride(1, .8, .06, 2, 8)(t), **w.hold((wave(t / .4, 2), 0, 5 * lead), (0, wave(t / .4, .012), 0)), "Arm_L": {"turn": (0, 0, 58 + 16 * lead)}, HEAD: {"turn": (2, -16, 0)}}

    def wait(t):
        """Polishes the counter with her sleeve, and looks whether somebody would like a cup."""
        wipe = ease(t, .3, .7) * (1 - ease(t, 2.3, 2.7))
        look = way(t, (2.7, 0), (3.1, 1), (4.0, 1), (4.3, -1), (5.0, -1), (5.4, 0))
        rub = wave(t / .5) * wipe
        return {BODY: {"turn": (13 * wipe, 8 * rub, 0), **squash(wave(t / 2.8, .02))}, HEAD: {"turn": (6 * wipe, 30 * look, 7 * abs(look))}, ROOT: {"move": (0, .05 * abs(look), 0)},
                **reach("R", np.array((-.46, .42, .1)) * (1 - wipe) + np.array((-.2 + .16 * rub, .42, .56)) * wipe), **reach("L", np.array((.46, .42, .1)) * (1 - wipe) + np.array((.3, .42, .48)) * wipe),
                "Eyes": blink(t, 1.2, 3.5, 4.6), **feel(0, 0, 20 * abs(look)), **AWAY}

    def look(t):
        """Somebody has sat down! Up on her toes, a wave: the usual?"""
        up = ease(t, .1, .35) * (1 - ease(t, 1.7, 2.0))
        return {ROOT: {"move": (0, hop(t, .1, .36, .2) + .05 * up, 0)}, BODY: squash(landed(t, .46)), HEAD: {"turn": (-6 * up, 0, 12 * up)},
                "Arm_L": {"turn": (0, 0, (108 + 24 * wave(t / .4)) * up), "size": 1 + .5 * up}, "Eyes": SHUT if .8 < t < 1.7 else OPEN, **feel(0, 0, 26 * up), **AWAY}

    def serve(t):
        """A bow, the cup before the guest, and there she stays: is it good?"""
        down = way(t, (0, 0), (.5, 1), (1.1, 1), (1.7, .35))
        hope = ease(t, 1.2, 1.8)
        return {BODY: {"turn": (26 * down, 0, 0)}, HEAD: {"turn": (-8 * down, 0, 14 * hope)}, **w.hold((-14 * down, 0, 0), (.1 * down, -.12 * down, .16 * down)),
                **reach("L", np.array((.46, .42, .1)) * (1 - down) + np.array((.2, .4, .62)) * down), "Eyes": {"size": 1 + .2 * hope}, **feel(0, 0, 26 * hope)}

    def clear(t):
        """It was. A hop, the empty cup back on the tray, and a bow."""
        joy, down = ease(t, .1, .3) * (1 - ease(t, .9, 1.1)), way(t, (0, .35), (.3, 0), (1.0, 0), (1.4, 1), (1.8, 0))
        return {ROOT: {"move": (0, hop(t, .2, .4, .26), 0)}, BODY: {"turn": (26 * down, 0, 0), **squash(landed(t, .6))}, HEAD: {"turn": (-8 * down, 0, 14 * (1 - ease(t, 0, .3)))}, **w.hold((-14 * down, 0, 0), (.1 * down, -.12 * down, .16 * down)),
                **reach("L", np.array((.46, .42 + .6 * joy, .1)) * (1 - down) + np.array((.2, .4, .62)) * down), "Eyes": SHUT if .15 < t < 1.1 else OPEN, **feel(0, 0, 26 * (1 - ease(t, 1.1, 1.8)))}
    return w.does("NP_BA_00_Walk", .8, carry, ("MN_BS_00_Idle", 5.6, wait, True), ("NP_BA_00_Turn", .7, w.holding(turn), True), ("NP_BA_00_PutDown", 1.8, serve), ("NP_BA_00_PutOn", 1.8, clear),
                  ("MN_BS_00_Look", 2.1, look), ("MN_BS_00_Walk", .8, empty_handed(stride(1, .8, .13, 4, 30)), True), ("Balance", 5.4, balance, True))


def flora():
    """Waters, and asks how it was."""
    w = Worker("Flora", "petal", ("FlowerCrown", "Head"), wears=("leaf", .1, .47, 180))
    w.tool((-.4, .44, .42), (turned([(0, 0), (.11, 0), (.12, .18), (.1, .16), (0, .15)], 10), "sky", (0, -.14, 0), 1), (hose([(0, -.09, .1), (0, .0, .2), (0, .09, .28)], (.03, .022, .02), 5), "sky", (0, 0, 0), 1),
           (turned([(.02, 0), (.055, .04), (0, .045)], 7), "blue", (0, .08, .27), 1, (55, 0, 0)), (hose([(0, -.06, -.1), (0, .09, -.11), (0, .12, 0), (0, .04, .09)], .016, 4), "blue", (0, 0, 0), 1), R=(0, .11, -.04))

    def water(t):
        pour = way(t, (.4, 0), (.9, 1), (2.9, 1), (3.3, 0))
        ask = way(t, (3.4, 0), (3.7, 1), (4.8, 1), (5.2, 0))
        return {**w.hold((42 * pour, 18 * wave(t / 1.3) * pour, 0), (0, .12 * pour, 0)), BODY: {"turn": (9 * pour + 12 * ask, 12 * wave(t / 1.3) * pour, 0)}, HEAD: {"turn": (4 + 4 * ask, 0, 12 * ask)},
                "Arm_L": {"turn": (0, 0, 30 * pour + 20 * ask)}, "Eyes": SHUT if ask > .4 else blink(t, 1.4), **feel(0, 0, 24 * ask)}
    return w.does("NP_GD_00_Wipe", 5.6, water)


def rocky():
    """Asks the stone, and then strikes."""
    w = Worker("Rocky", "cloud", ("MinerHelmet", "Head"), wears=("orange", .1, .47, 180), sprout=False)
    w.tool((-.46, .5, .26), pole("wood", -.26, .5, .026), (hose([(0, -.06, -.27), (0, .03, -.14), (0, .06, 0), (0, .03, .14), (0, -.06, .27)], (.008, .03, .042, .03, .008), 5), "iron", (0, .44, 0), 1), R=(0, -.02, 0))

    def strike(t):
        up = sum(way(t, (at, 0), (at + .5, 1), (at + .6, 1), (at + .78, 0)) for at in (.4, 1.5, 2.6))
        hit = sum(way(t, (at + .62, 0), (at + .78, 1), (at + 1.05, 0)) for at in (.4, 1.5, 2.6))
        wipe = way(t, (3.8, 0), (4.1, 1), (4.9, 1), (5.2, 0))
        return {**w.hold((-34 * up + 66 * hit, 60 * (1 - ease(t, .3, .6) * (1 - ease(t, 3.5, 3.8))), 0), (.04, .26 * up - .02 * hit, .04 * hit)), BODY: {"turn": (-9 * up + 16 * hit, 0, 0), **squash(.1 * hit - .04 * up)}, ROOT: {"move": (0, .05 * up, 0)}, HEAD: {"turn": (4 - 8 * wipe, 0, 6 * wipe)},
                **reach("L", np.array((.46, .42, .1)) * (1 - wipe) + np.array((.26, .84, .32)) * wipe), "Eyes": SHUT if hit > .2 or wipe > .3 else OPEN}
    return w.does("NP_MI_00_Break", 5.6, strike)


def steamy():
    """Tests the water, and it is just right, as always."""
    w = Worker("Steamy", "peach", ("TowelTurban", "Head"), wears=("white", .1, .47, 180), sprout=False)
    w.tool((0, .36, .52), (turned([(0, 0), (.14, 0), (.17, .2), (.145, .18), (0, .15)], 10), "plank", (0, -.1, 0), 1), (turned([(.153, 0), (.158, .035)], 10), "gold", (0, -.05, 0), 1.03), (turned([(.145, 0), (0, .012)], 10), "drop", (0, .06, 0), 1),
           *((ball(0), "white", p, r) for p, r in (((.03, .11, 0), .05), ((-.05, .15, .02), .035), ((.08, .18, 0), .026))), L=(.16, .0, -.05), R=(-.16, .0, -.05))

    def test(t):
        lift = way(t, (1.0, 0), (1.5, 1), (2.4, 1), (3.0, 0))
        ah = way(t, (2.0, 0), (2.4, 1), (4.0, 1), (4.5, 0))
        return {**w.hold((-8 * lift, 0, wave(t / 1.5, 3)), (0, .14 * lift, 0)), BODY: {"turn": (-4 * ah, 0, wave(t / 1.5, 3)), **squash(-.07 * ah)}, HEAD: {"turn": (12 * lift * (1 - ah) - 10 * ah, 0, 8 * ah)}, "Eyes": SHUT if lift > .5 or ah > .2 else blink(t, .5)}
    return w.does("NP_HS_00_Drink", 5, test)


def melody():
    """Conducts the waves, who hardly ever come in on time."""
    w = Worker("Melody", "lavender", ("ConductorBow", "Head"), wears=("navy", .1, .58, 180))
    w.tool((-.52, .56, .26), (tube(4), "white", (0, -.04, 0), (.014, .44, .006)), (ball(0), "red", (0, -.04, 0), .035), R=(0, 0, 0))

    def conduct(t):
        a = 2 * math.pi * t / 1.4
        final = way(t, (4.0, 0), (4.4, 1), (4.9, 1), (5.4, 0))
        x, y = math.sin(a), abs(math.cos(a))
        hand = np.array((.52 + .05 * x, .5 + .34 * y, .26)) * (1 - final) + np.array((.5, 1.0, .1)) * final
        return {**w.hold((10 * y, 0, -22 * x), (.05 * x, .3 * y * (1 - final) + .4 * final, 0)), **reach("L", hand), BODY: {"turn": (-8 * final, 8 * x, 6 * x), **squash(.05 * (1 - y) - .08 * final)},
                HEAD: {"turn": (-6 - 8 * final, 0, 6 * x)}, "Eyes": SHUT if final > .1 or 1.4 < t < 2.8 else OPEN, **feel(0, 0, 20 * final)}
    return w.does("NP_MU_00_Command", 5.6, conduct)


def paige():
    """Reads, turns the page, and gasps."""
    w = Worker("Paige", "mint", ("ReadingCap", "Head"), ("RoundGlasses", "Face"), wears=("rose", .1, .47, 180))
    w.tool((0, .42, .54), *belongings.pair(box(), "white", .105, .0, .012, (.2, .26, .03), (0, 14, 0)), *belongings.pair(box(), "blue", .11, .0, .036, (.23, .29, .02), (0, 14, 0)), L=(.2, -.04, .02), R=(-.2, -.04, .02))

    def read(t):
        line = way(t, (0, 1), (1.3, -1), (1.5, 1), (2.8, -1), (3.0, 0))
        gasp = way(t, (3.2, 0), (3.4, 1), (4.6, 1), (5.0, 0))
        return {**w.hold((-30, 0, 0), (0, .03 * gasp, 0)), BODY: {"turn": (3 - 6 * gasp, 0, 0), **squash(-.06 * gasp)}, HEAD: {"turn": (12 - 14 * gasp, -12 * line, 0)}, ROOT: {"move": (0, hop(t, 3.2, .3, .12), 0)},
                "Eyes": {"size": 1.25} if gasp > .2 else blink(t, 1.4, 2.9), **feel(0, 0, 34 * gasp, 1 + .2 * gasp)}
    return w.does("MN_BS_00_Idle", 5.2, read)


def robin():
    """Never goes anywhere without his ladder."""
    w = Worker("Robin", "cream", ("LittleSprout", "Head"), ("SchoolBag", "Back"), wears=("red", .27, .58, 66), sprout=False)
    bars = [(box(), "wood", (x, .1, 0), (.035, 1.15, .035)) for x in (-.11, .11)] + [(box(), "plank", (0, y, 0), (.2, .035, .03)) for y in (-.3, -.08, .14, .36, .58)]
    w.tool((-.5, .5, .16), *bars, R=(.1, 0, .02))

    def look(t):
        up = way(t, (.8, 0), (1.2, 1), (2.8, 1), (3.2, 0))
        knock = way(t, (3.4, 0), (3.6, 1), (4.4, 1), (4.7, 0))
        return {**w.hold((-4, 0, 3 * up), (0, .02 * up, 0)), BODY: {"turn": (-5 * up, 0, 4 * up), **squash(-.05 * up)}, HEAD: {"turn": (-14 * up, 14 * wave((t - 1.1) / 1.6) * up, 0)},
                **reach("L", np.array((.46, .42, .1)) * (1 - knock) + np.array((.36, .74, .34 + .07 * abs(wave(t * 2)))) * knock), "Eyes": blink(t, .4, 3.2, 4.8)}
    return w.does("MN_BS_00_Idle", 5.4, look)


def olivia():
    """Lifts her lantern, and asks who is there."""
    w = Worker("Olivia", "lavender", ("StarPin", "Head"), wears=("navy", .1, .47, 180))
    w.tool((-.54, .52, .28), (ring(1, .16, 8, 4), "iron", (0, 0, 0), .05, (90, 0, 0)), (turned([(.1, 0), (.06, .07), (0, .09)], 6), "iron", (0, -.13, 0), 1), (turned([(.07, 0), (.085, .08), (.07, .16)], 6), "glow", (0, -.29, 0), 1), (turned([(0, 0), (.1, 0), (.08, .04)], 6), "iron", (0, -.32, 0), 1), R=(0, .03, 0))

    def who(t):
        lift, look = way(t, (.5, 0), (1.0, 1), (3.9, 1), (4.5, 0)), way(t, (1.0, 0), (1.5, 1), (2.2, 1), (2.8, -1), (3.5, -1), (4.1, 0))
        return {**w.hold((wave(t / 1.1, 7), 0, wave(t / 1.3, 6)), (.03 * look, .34 * lift, .06 * lift)), BODY: {"turn": (0, 16 * look, 0)}, HEAD: {"turn": (0, 30 * look, 10 * look)}, "Arm_L": {"turn": (0, 0, 24 * lift)},
                "Eyes": {"size": 1.15} if .8 < t < 4 and not 2.3 < t < 2.45 else blink(t, 4.9), **feel(0, 0, 16 * lift)}
    return w.does("MN_BS_00_Idle", 5.6, who)


def polly():
    """Says it loudly, and hears it again."""
    w = Worker("Polly", "mint", ("StrawberryCap", "Head"), ("ButterflyWings", "Back"), wears=("yellow", .1, .47, 180))
    w.tool((-.44, .48, .36), (turned([(.035, 0), (.05, .1), (.13, .3), (.11, .28), (0, .2)], 9), "teal", (0, 0, -.08), 1, (90, 0, 0)), (turned([(.128, 0), (.14, .03)], 9), "white", (0, 0, .2), 1, (90, 0, 0)), (box(), "ink", (0, -.07, 0), (.03, .09, .04)), R=(0, -.08, 0))

    def call(t):
        shout = way(t, (.5, 0), (.9, 1), (1.9, 1), (2.3, 0))
        hear = way(t, (2.6, 0), (3.0, 1), (4.2, 1), (4.6, 0))
        beat = abs(wave(t / .5)) * shout
        return {**w.hold((-12 * shout, -6 * shout, 0), (.34 * shout, .13 * shout, .12 * shout)), BODY: {"turn": (-7 * shout, 0, 7 * hear), "size": 1 + .04 * beat}, HEAD: {"turn": (-6 * shout, -20 * hear, 12 * hear)},
                **reach("L", np.array((.46, .42, .1)) * (1 - hear) + np.array((.42, .76, .14)) * hear), "Eyes": SHUT if shout > .5 else {"size": 1.15} if hear > .5 else OPEN}
    return w.does("MN_BS_00_Idle", 5, call)


def swanhild():
    """Turns her parasol. That will do for today."""
    w = Worker("Swanhild", "cloud", ("AngelWings", "Back"), wears=("white", .1, .47, 180))
    w.tool((-.5, .5, .2), pole("gold", -.12, 1.02, .014), (turned([(1, 0), (.62, .62), (0, 1)], 9), [c for c in ("white", "pink") * 40][:45], (0, .8, 0), (.44, .22, .44)), R=(0, 0, 0))

    def stroll(t):
        slow = wave(t / 7)
        return {**w.hold((-26, 30 * slow, 4 * slow - 8), (0, .02 * slow, 0)), ROOT: {"turn": (0, 0, 3 * slow)}, HEAD: {"turn": (-5, 16 * wave(t / 7, 1, .1), 4 * slow)}, "Arm_L": {"turn": (0, 0, 34 + 14 * slow)},
                "Eyes": SHUT if 1 < t < 3.2 else blink(t, 5), **feel(0, 14 * slow, 8)}
    return w.does("MN_BS_00_Idle", 7, stroll)


def dandelion():
    """Brings somebody new: a seed that sleeps below its parachute, lands, wakes up and cannot wait any longer."""
    seed = Thing("Dandelion")
    seed.joint(ROOT, (0, 0, 0)).joint(BODY, (0, .02, 0), ROOT).joint(HEAD, (0, .3, 0), BODY).joint("Eyes", (0, .3, .2), HEAD).joint("Parachute", (0, .62, 0), ROOT)
    profile = [(0, 0), (.15, .04), (.25, .16), (.27, .30), (.2, .46), (.08, .58), (0, .62)]
    seed.add(turned(profile, folk.SIDES), "oat", smooth=True, shade=.25, joint=BODY)
    seed.add(turned([(.275, .30), (.215, .46), (.09, .585), (0, .63)], 8), "leaf", shade=.1, joint=BODY)
    face = folk.Face(seed, profile)
    for s in (1, -1):
        face.line([(s * .09 + x, y) for x, y in ((-.04, .235), (-.02, .222), (0, .218), (.02, .222), (.04, .235))], .014)
        face.spot("blush", s * .15, .18, .035, .022, .006)
    face.line([(-.025, .175), (0, .163), (.025, .175)], .012)
    seed.add(tube(4), "white", at=(0, .6, 0), size=(.012, .62, .012), joint="Parachute")
    for k in range(15):
        a, up, wide = 2 * math.pi * k / 10, .28 + .07 * (k % 2), .56
        if k > 9:  # the inner ones
            a, up, wide = a * 2, .45, .27
        x, z = wide * math.sin(a), wide * math.cos(a)
        seed.add(hose([(0, 1.2, 0), (x * .55, 1.2 + up * .72, z * .55), (x, 1.2 + up, z)], (.012, .01, .006), 3), "white", joint="Parachute", shade=0)
        seed.add(ball(0), "white", at=(x, 1.2 + up, z), size=(.13, .06, .13), joint="Parachute", shade=.05)

    def arrive(t):
        down = ease(t, -1.2, 1.7)
        swing = wave(t / 1.3, 1 - ease(t, 1.2, 1.7))
        off = ease(t, 1.65, 2.5)
        itch = wave(t * 5, ease(t, 1.9, 2.4))
        return {ROOT: {"move": (.35 * swing, 4.6 * (1 - down), 0), "turn": (0, 0, 13 * swing)}, BODY: {**squash(landed(t, 1.7) + crouch(t, 2.56, .35) * .9), "turn": (0, 0, 12 * itch)},
                "Parachute": {"move": (1.4 * off * off, 2.6 * off, -.6 * off), "turn": (0, 90 * off, -24 * off), "size": 1 - .9 * ease(t, 2.1, 2.55)}}

    for clip in complete([("Arrive", 2.6, lambda p: arrive(2.6 * p), 52)]):
        seed.clip(*clip)
    seed.save(os.path.join(MODELS, "Workers"))


def belongings_left():
    """What two of them leave standing when they take a break."""
    bucket = Thing("Bucket")
    bucket.add(turned([(0, 0), (.14, 0), (.19, .26), (.165, .24), (0, .2)], 10), "teal").add(hose([(-.18, .25, 0), (-.12, .38, .03), (.12, .38, .03), (.18, .25, 0)], .012, 4), "iron")
    for x, z, t, colour in ((.05, .02, 14, "orange"), (-.06, -.02, -22, "coral")):
        bucket.add(wing([(0, 0, .05, -.05, .07), (.2, 0, .03, -.03, .04), (.25, 0, .02, -.02, .02), (.34, 0, .09, -.09, .02)]), colour, at=(x, .1, z), turn=(0, 30, 90 + t))
    toys = Thing("Toys")
    for x, y, z, t, colour in ((0, 0, 0, 12, "sky"), (.27, 0, .06, -20, "yellow"), (.12, .22, .02, 34, "rose")):
        toys.add(box(.12), colour, at=(x, y + .11, z), size=.22, turn=(0, t, 0))
    for thing in (bucket, toys):
        thing.save(os.path.join(MODELS, "Workers"))


if __name__ == "__main__":
    for shapes.coarse in (True, False):
        folk.resident(), folk.sprout(), belongings.hats(), belongings.faces(), belongings.backs()
        for make in (otto, hilda, bruno, mimi, sully, aria, finn, wanda, sunny, coco, flora, rocky, steamy, melody, paige, robin, olivia, polly, swanhild):
            make()
    dandelion(), belongings_left()
