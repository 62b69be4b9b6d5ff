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
from kit import pump, shapes
from kit.clips import drowse, sit, stretch, stride, turn
from kit.palette import linear
from kit.posing import *
from kit.thing import MODELS

SHOULDER, HAND = np.array((.33, .58, .03)), np.array((.15, -.17, .06))  # the left one, and from there to the palm


def reach(side, place, shoulder=SHOULDER):
    """Turns and stretches an arm until its hand is there; for what is far, the whole arm comes forward."""
    mirror = np.array((1 if side == "L" else -1, 1, 1))
    way = np.array(place) - shoulder * mirror
    long = np.linalg.norm(way) / np.linalg.norm(HAND)
    a, b = HAND * mirror / np.linalg.norm(HAND), way / np.linalg.norm(way)
    x, y, z = np.cross(a, b)
    cross = np.array([[0, -z, y], [z, 0, -x], [-y, x, 0]])
    m = np.eye(3) + cross + cross @ cross / max(.02, 1 + a @ b)
    turned_ = math.atan2(m[2, 1], m[2, 2]), -math.asin(max(-1, min(1, m[2, 0]))), math.atan2(m[1, 0], m[0, 0])
    return {f"Arm_{side}": {"turn": tuple(math.degrees(t) for t in turned_), "size": max(.8, min(1.25, long)), "move": way * max(0, 1 - 1.25 / long)}}


def hand(side, place, share=1):
    """A hand on its way to a place, from where it hangs."""
    return reach(side, np.array((.46 if side == "L" else -.46, .42, .1)) * (1 - share) + np.array(place) * share)


class Worker(Thing):
    shoulder = SHOULDER

    def __init__(self, name, colour, *clothes, wears=None, sprout=True):
        """Somebody of that colour, in clothes from belongings.py. `wears` is a colour, from where to where it goes, and how far
        around: an apron ends at 64 degrees from the front, trousers go to 180."""
        super().__init__(name)
        folk.skeleton(self)
        folk.stem(self, (0, 1.04, 0), (0, 1.24, 0), "Prop_Head")
        self.take("Resident", (0, 0, 0), colour, wears)
        if sprout:
            self.take("Sprout", (0, 1.04, 0), "leaf")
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
            pose |= reach(side, self.at + move + rotation(turned_) @ triple(grip), self.shoulder)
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
        """Their clips, each of a name, seconds and a pose; then True for an endless one, or for one that plays once the effects
        of the figure's EffectSpawner that it calls for: (second, number)."""
        if shapes.coarse:
            return self.save()
        ways = (("MN_BS_00_Walk", .8, self.holding(stride(1, .8, .13, 4, 30)), True), ("MN_BS_00_TurnStep", .7, self.holding(turn), True),
                ("Welcome", 3.4, self.welcome), ("Proud", 2.4, self.proud))
        clips = {clip: (seconds, pose, more) for clip, seconds, pose, *more in ((name, seconds, pose, True), *ways, *others)}
        for clip in complete((n, s, springy(s, p, more == [True]), round(s * (20 if s < 1 else 12))) for n, (s, p, more) in clips.items()):
            effects = [effect for effect in clips[clip[0]][2] if effect is not True]
            self.clip(*clip, [(at, "Spawn", number) for at, number in effects] or None)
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
    w.joint("Fish", (.3, .5, .5), "Bip001 Spine2")
    w.add(wing([(0, 0, .01, -.01, .01), (.09, 0, .09, -.09, .09), (.2, 0, .06, -.06, .06), (.27, 0, .015, -.015, .02), (.36, 0, .09, -.09, .02)]), "orange", at=(.12, .5, .5), turn=(90, 0, 0), joint="Fish")

    def fishing(t, rod=0, up=0, **more):
        """How he stands, and the rod in his hand."""
        return {**w.hold((14 + wave(t / 3, 3) - rod, 0, 0), (0, up, 0)), BODY: {"turn": (6, 0, 0), **squash(wave(t / 3, .02))}, HEAD: {"turn": (8, 0, 0)}, "Arm_L": {"turn": (0, 0, 0)}, "Fish": {"size": .001}, "Eyes": OPEN, **more}

    def idle(t):
        """Hums, rocks on his heels, and looks over to the bucket."""
        look, rock = way(t, (1, 0), (1.4, 1), (2.4, 1), (2.8, 0)), wave(t / 1.5) * ease(t, 2.9, 3.4) * (1 - ease(t, 5.3, 5.9))
        return fishing(t) | {ROOT: {"turn": (0, 0, 6 * rock)}, HEAD: {"turn": (8, 34 * look, 5 * rock)}, "Eyes": blink(t, .6, 2.0, 5.4) if t < 3.2 or t > 5.2 else SHUT}

    def bounce(t):
        """The float dances, and so does he."""
        on = ease(t, .3, .5) * (1 - ease(t, 2.4, 2.8))
        return fishing(t, wave(t * 4, 5) * on) | {ROOT: {"move": (0, abs(wave(t * 1.4, .12)) * on, 0)}, BODY: {"turn": (6 + 9 * on, 0, 0)}, "Arm_L": {"turn": (0, 0, (80 + wave(t * 2.8, 20)) * on)}, "Eyes": {"size": 1 + .2 * on}, **feel(0, 0, 20 * on)}

    def check(t):
        """Is the bait still there? It greets him, and back it goes."""
        up, peer = way(t, (.2, 0), (.8, 1), (2.7, 1), (3.4, 0)), way(t, (.8, 0), (1.1, 1), (2.4, 1), (2.8, 0))
        return fishing(t, 48 * up, .12 * up) | {HEAD: {"turn": (8 - 16 * peer, -16 * peer, 12 * peer)}, BODY: {"turn": (6 + 6 * peer, 0, 0)}, **hand("L", (.1, .72, .6), peer), "Eyes": {"size": 1 + .2 * peer} if not 1.9 < t < 2.05 else SHUT}

    def pull(t):
        """Leans back with all he has."""
        on = way(t, (.3, 0), (.6, 1), (1.7, 1), (1.85, 0))
        return on, {BODY: {"turn": (6 - 24 * on, 0, wave(t * 3, 4) * on), **squash(.1 * on)}, HEAD: {"turn": (8 * (1 - on), 0, 0)}, **hand("L", (-.2, .5, .5), on)}

    def fail(t):
        """It was the sea itself. Backwards onto his seat, and a sigh."""
        on, body = pull(t)
        down, sigh = way(t, (1.75, 0), (2.1, 1), (3.9, 1), (4.5, 0)), way(t, (2.5, 0), (2.9, 1), (3.5, 1), (3.9, 0))
        return fishing(t, 50 * on + 20 * down, .1 * on) | body | {ROOT: {"turn": (-16 * down, 0, 0), "move": (0, -.05 * down + hop(t, 1.75, .35, .2), -.12 * down)}, "Foot_L": {"move": (0, .1 * down, .2 * down), "turn": (-50 * down, 0, 0)},
                "Foot_R": {"move": (0, .1 * down, .2 * down), "turn": (-50 * down, 0, 0)}, HEAD: {"turn": (8 + 18 * sigh, 0, 0)}, "Eyes": SHUT if on > .4 or sigh > .3 else OPEN, **feel(20 * sigh, 0, -30 * sigh)}

    def success(t):
        """Out it flies, over his head and into the bucket. Did everybody see that?"""
        on, body = pull(t)
        fly, joy = min(1, max(0, (t - 1.75) / .9)), ease(t, 2.5, 2.7) * (1 - ease(t, 4.1, 4.4))
        place = np.array((-.8 + 1.25 * fly, -.3 + 3.9 * fly * (1.1 - fly) - .1 * fly, .6 - .9 * fly))
        return fishing(t, 50 * on + 40 * joy, .1 * on + .2 * joy) | body | {"Fish": {"size": 1.5 if 0 < fly < 1 else .001, "move": place, "turn": (0, 0, 360 * fly)}, ROOT: {"move": (0, hop(t, 2.6, .45, .35) + hop(t, 3.1, .45, .35), 0)},
                HEAD: {"turn": (8 - 20 * ease(t, 1.7, 1.9) * (1 - joy), 24 * fly * (1 - ease(t, 4.1, 4.4)), 0)}, **({"Arm_L": {"turn": (0, 0, 110 * joy), "size": 1 + .5 * joy, "move": (0, 0, 0)}} if t > 1.9 else {}), "Eyes": SHUT if 0 < on and t < 1.75 or joy > .4 else OPEN, **feel(0, 0, 26 * joy)}

    def talk(t):
        """Takes one out of the bucket, tells it something, and lets it go home."""
        down, up = way(t, (.2, 0), (.7, 1), (1.0, 1), (1.5, 0), (3.4, 0), (3.9, 1), (4.1, 1), (4.6, 0)), ease(t, 1.0, 1.5) * (1 - ease(t, 3.4, 3.9))
        place = np.array((.74, .3, .16)) * (1 - up) + np.array((.34, .86, .5)) * up
        return fishing(t, 20 * up) | {ROOT: {"turn": (0, 0, -14 * down)}, **reach("L", np.array((.46, .42, .1)) * (1 - max(down, up)) + place * max(down, up)), HEAD: {"turn": (8 + 6 * wave(t * 1.6) * up, 24 * max(down, up), -8 * up)},
                "Fish": {"size": 1.2 if .85 < t < 3.95 else .001, "move": place + (.02, .1, .02) - (.3, .5, .5), "turn": (0, 0, wave(t * 3, 14) - 60 * (1 - up))}, "Eyes": SHUT if 2.2 < t < 3.2 else OPEN, **feel(0, 0, 20 * up)}
    return w.does("NP_AN_00_Idle", 6, idle, ("NP_AN_00_Bounce", 3, bounce), ("NP_AN_00_Check", 3.6, check), ("NP_AN_00_Fail", 4.6, fail), ("NP_AN_00_Sucees", 4.6, success), ("NP_AN_00_TakeoutFish", 4.8, talk))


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

    def by_fire(t):
        """Holds it to the warmth, turns it about, and hums; once it answers."""
        warm, hum = way(t, (.4, 0), (1.0, 1), (2.6, 1), (3.2, 0)), wave(t / 1.6) * (1 - way(t, (3.0, 0), (3.4, 1), (5.4, 1), (5.8, 0)))
        ear = way(t, (3.4, 0), (3.9, 1), (5.0, 1), (5.5, 0))
        return {**w.hold((0, 50 * wave(t / 3.2) * warm, -8 * hum), (.03 * hum - .06 * ear, .10 * ear + .02 * warm, .10 * warm - .06 * ear)), BODY: {"turn": (4 + 6 * warm, 0, 5 * hum)},
                HEAD: {"turn": (8 + 6 * ear, 30 * ear, -22 * ear - 4 * hum)}, "Eyes": SHUT if ear > .3 else blink(t, 1.4, 2.9), **feel(0, 0, 26 * ear)}

    def listen(t):
        """Her own egg on her arm, she bends down to the bed. An ear to it … was that a knock?"""
        down, start, nod = way(t, (.2, 0), (.8, 1), (3.2, 1), (3.7, 0)), way(t, (2.3, 0), (2.42, 1), (3.0, 1), (3.4, 0)), way(t, (3.5, 0), (3.7, 1), (3.9, 0), (4.1, 1), (4.4, 0))
        return {ROOT: {"turn": (0, 0, 0), "move": (0, hop(t, 2.3, .36, .16), 0)}, BODY: {"turn": (34 * down - 18 * start, 0, 12 * down * (1 - start)), **squash(.10 * down)}, HEAD: {"turn": (8 + 10 * nod, 34 * down * (1 - start), -26 * down * (1 - start))},
                **w.hold((0, 0, 14 * down), (.16 * down, -.02 * down, -.10 * down)), **hand("R", (-.42, .86, .24), down * (1 - start)), "Eyes": SHUT if .9 < t < 2.3 else {"size": 1 + .2 * start}, **feel(0, 0, 28 * start)}

    def restless(t):
        """Any moment now! From foot to foot, and a look under the leaves."""
        on = ease(t, .1, .4) * (1 - ease(t, 3.3, 3.7))
        step = wave(t / .7)
        return {ROOT: {"move": (0, .10 * abs(step) * on, 0), "turn": (0, 0, 9 * step * on)}, HEAD: {"turn": (8 + 8 * on, 26 * wave(t / 1.8) * on, 0)}, **w.hold((0, 0, 18 * step * on), (.04 * step * on, .05 * abs(step) * on, 0)),
                "Foot_L": {"move": (0, .10 * max(0, step) * on, 0)}, "Foot_R": {"move": (0, .10 * max(0, -step) * on, 0)}, "Eyes": {"size": 1 + .15 * on} if not 1.5 < t < 1.65 else SHUT, **feel(0, 0, 22 * on)}

    def applaud(t):
        """With one hand and an egg."""
        beat = .5 + .5 * wave(t / .45)
        return {**w.hold((0, 0, 10 * beat), (.05, .06 * beat, 0)), ROOT: {"move": (0, .07 * beat, 0)}, **hand("R", (-.06 - .26 * beat, .62, .5)), "Eyes": SHUT, **feel(0, 0, 14)}
    return w.does("MN_BS_00_Idle", 6, rock, ("NP_SD_00_Idle", 6.4, by_fire, True), ("NP_SD_00_LookingAround", 4.6, listen), ("NP_SD_00_Restless", 3.8, restless), ("MN_BS_00_Clap", .9, applaud))


def bruno():
    """Stirs, tastes, and adds a pinch."""
    w = Worker("Bruno", "cream", ("ChefsHat", "Head"), wears=("coral", .1, .47, 64))
    w.put_on((turned([(0, 0), (.13, .01), (.19, .1), (.17, .2), (.2, .22), (.15, .2), (0, .19)], 12), "iron", (.06, .14, .52), 1), (turned([(.15, 0), (0, .012)], 10), "orange", (.06, .333, .52), 1))
    w.tool((-.1, .46, .5), (tube(5), "plank", (0, -.12, 0), (.016, .36, .016)), (ball(0), "plank", (0, -.12, 0), (.05, .035, .05)), R=(0, .1, 0))

    def cooking(turned_=(0, 0, 18), move=(.16, 0, 0), **more):
        """The ladle in the pot, and a hand on its rim."""
        return {**w.hold(turned_, move), **reach("L", (.24, .3, .44)), BODY: {"turn": (5, 0, 0)}, HEAD: {"turn": (6, 0, 0)}, "Eyes": OPEN, **more}

    def stir(t):
        """Round and round, and once the other way for luck."""
        on, a = ease(t, 0, .5) * (1 - ease(t, 4.9, 5.4)), 2 * math.pi * .9 * (t if t < 3 else 6 - t)
        x, z = math.sin(a) * on, (1 - math.cos(a)) * on
        return cooking((-8 * x, 0, 18 + 8 * z), (.16 - .06 * z, .02 * on, .05 * x)) | {BODY: {"turn": (5, 6 * x, 4 * x)}, HEAD: {"turn": (6, 0, 5 * x)}, "Eyes": SHUT if 3.4 < t < 4.8 else blink(t, 1, 2.4)}

    def taste(t):
        """If it steams, he has tasted it. There is something missing …"""
        lift, yum = way(t, (.2, 0), (.7, 1), (1.4, 1), (1.8, 0)), way(t, (1.1, 0), (1.4, 1), (2.3, 1), (2.7, 0))
        think = way(t, (2.4, 0), (2.7, 1), (3.4, 1), (3.8, 0))
        return cooking((-50 * lift, 0, 18 - 32 * lift), (.16 - .18 * lift, .22 * lift, 0)) | {BODY: {"turn": (5, 0, 0), **squash(-.07 * yum)}, HEAD: {"turn": (6 - 12 * yum, 14 * think, 12 * yum - 22 * think)},
                **reach("L", np.array((.24, .3, .44)) * (1 - think) + np.array((.2, .68, .46)) * think), "Eyes": SHUT if yum > .3 and think < .3 else OPEN, **feel(0, 0, 26 * yum)}

    def salt(t):
        """… a pinch of sea, from as high up as he can, as great cooks do."""
        up = way(t, (.1, 0), (.6, 1), (2.9, 1), (3.4, 0))
        return cooking() | {**reach("L", np.array((.24, .3, .44)) * (1 - up) + np.array((.3 + .03 * wave(t * 4), 1.16, .5)) * up), ROOT: {"move": (0, .06 * up, 0), "turn": (0, 0, -5 * up)}, BODY: {"turn": (5 - 6 * up, 0, wave(t * 2, 3) * up)},
                HEAD: {"turn": (6 - 14 * up, 14 * up, 8 * up)}, "Eyes": SHUT if .7 < t < 2.8 else OPEN, **feel(0, 0, 22 * up)}
    return w.does("NP_CO_00_Stir", 5.4, stir, ("NP_CO_00_Taste", 3.9, taste), ("NP_CO_00_Spray", 3.5, salt))


def mimi():
    """Sways as one does who mostly has somebody on her arm."""
    w = Worker("Mimi", "lavender", ("NightCap", "Head"), wears=("pink", .1, .47, 180))
    w.tool((-.5, .52, .2), (tube(3), "white", (0, -.08, 0), (.007, .62, .007)), (ball(1), "rose", (0, .74, 0), (.17, .21, .17)), (cone(4), "rose", (0, .52, 0), (.03, .05, .03)), R=(0, 0, 0))

    def sway(t):
        side, yawn = wave(t / 3), way(t, (3.8, 0), (4.3, 1), (5.0, 1), (5.5, 0))
        return {**w.hold((0, 0, -9 * wave(t / 3, 1, .1)), (0, .03 * side, 0)), ROOT: {"turn": (0, 0, 6 * side)}, BODY: squash(-.07 * yawn), HEAD: {"turn": (-12 * yawn, 0, 5 * side)},
                **hand("L", (.16, .62, .46), yawn), "Eyes": SHUT if yawn > .2 else blink(t, 1.2, 2.8), **feel(0, 0, -10 * yawn)}

    def hurry(t):
        """The balloon flies behind."""
        return {**stride(2.2, .5, .12, 12, 60)(t), **w.hold((-34 + 5 * wave(t / .25), 0, 0), (0, .05, 0))}

    def beckon(t):
        """Bends down to somebody small: this way!"""
        bend, call = way(t, (0, 0), (.35, 1), (1.9, 1), (2.4, 0)), wave((t - .4) / .42) * ease(t, .4, .5) * (1 - ease(t, 1.7, 1.9))
        return {**w.hold((0, 0, -6 * call)), BODY: {"turn": (20 * bend, 0, 4 * call)}, HEAD: {"turn": (-8 * bend, 0, 10 * bend + 5 * call)},
                **hand("L", (.3, .74 + .12 * call, .52 - .12 * call), bend), "Eyes": SHUT if 1.2 < t < 1.9 else OPEN, **feel(0, 0, 18 * bend)}

    def yawn(t):
        tired = way(t, (.3, 0), (1.0, 1), (2.1, 1), (2.7, 0))
        return {**w.hold((0, 0, 5 * tired), (0, .06 * tired, 0)), BODY: squash(-.1 * tired), HEAD: {"turn": (-20 * tired, 0, 7 * tired)}, **hand("L", (.13, .66, .47), tired),
                "Eyes": SHUT if tired > .2 else OPEN, **feel(0, 0, -14 * tired)}
    return w.does("NP_NA_00_Idle", 6, sway, ("NP_NA_00_Move", .5, hurry, True), ("NP_NA_00_Wattle", 2.4, beckon), ("MN_BS_00_Yawn", 3, yawn),
                  ("MN_BS_00_Drowse", 7.6, w.holding(drowse)), ("MN_BS_00_Stretching", 4.8, w.holding(stretch)))


def sully():
    """Keeps the corner shop, and its doorstep clean."""
    w = Worker("Sully", "honey", ("PaperHat", "Head"), wears=("red", .1, .47, 64))
    w.tool((-.42, .46, .34), pole("wood", -.3, .38), (turned([(.5, 0), (1, .1), (.75, .75), (.3, 1)], 8), "orange", (0, -.46, 0), (.13, .22, .07)), (box(), "teal", (0, -.27, 0), (.13, .04, .08)), R=(0, .14, 0))

    def sweep(t):
        on, greet = ease(t, 0, .5) * (1 - ease(t, 3.6, 4.1)), ease(t, 4.1, 4.4) * (1 - ease(t, 5.3, 5.6))
        stroke = wave(t / .8) * on
        return {**w.hold((-12 * on, 0, 22 * on + 18 * stroke), (.08 * on, 0, .06 * on)), "Arm_L": {"turn": (0, 0, 100 * greet + 18 * greet * wave(t / .4) + 14 * stroke), "size": 1 + .3 * greet},
                BODY: {"turn": (8 * on, 12 * stroke, 3 * stroke)}, HEAD: {"turn": (6 * on - 6 * greet, -8 * stroke, 8 * greet)}, "Eyes": SHUT if greet > .5 else blink(t, 1.1, 2.9), **feel(0, 0, 20 * greet)}

    def arrange(t):
        """One thing up, one to the left, a step back: now it was better before."""
        up, aside, back = way(t, (.2, 0), (.6, 1), (1.4, 1), (1.8, 0)), way(t, (1.7, 0), (2.1, 1), (2.8, 1), (3.1, 0)), way(t, (3.1, 0), (3.4, 1), (4.4, 1), (4.8, 0))
        place = np.array((.3, 1.02, .46)) * up + np.array((.62, .62, .3)) * aside + np.array((.2, .68, .42)) * back
        return {**w.hold((0, 0, 3 * aside), (0, .02 * up, 0)), **hand("L", place / max(up + aside + back, .001), min(1, up + aside + back)), ROOT: {"move": (0, .08 * up, -.1 * back), "turn": (0, 0, -8 * aside)},
                BODY: {"turn": (-3 * up, 12 * aside, 0), **squash(-.05 * up)}, HEAD: {"turn": (-12 * up, 18 * aside, 16 * back * wave((t - 3.1) / 1.7))}, "Eyes": blink(t, 1.5, 3.2, 4.0), **feel(0, 0, 20 * back)}
    return w.does("MN_BS_00_Idle", 5.6, sweep, ("MN_BS_00_Stretching", 4.8, w.holding(stretch)), ("NP_SM_00_Arrangement", 5, arrange))


def aria():
    """Rings the bell of her staff, and hears what the water answers."""
    w = Worker("Aria", "cloud", ("BellBand", "Head"), wears=("purple", .1, .47, 180))
    w.tool((-.48, .5, .22), R=(0, 0, 0))
    w.loose("PT_SK_01", pole("plank", -.46, .62), (ring(1, .16, 10, 5), "gold", (0, .76, 0), .13, (90, 0, 0)), (turned([(.055, 0), (.04, .05), (0, .08)], 7), "gold", (0, .7, 0), 1), (ball(0), "drop", (0, .68, 0), .03))

    def call(t):
        """Rings three times, asks the sky with open arms, and thanks it before it has answered."""
        ring_, open_, bow = ease(t, .2, .4) * (1 - ease(t, 1.5, 1.9)), way(t, (1.7, 0), (2.3, 1), (4.0, 1), (4.5, 0)), way(t, (4.3, 0), (4.7, 1), (5.1, 1), (5.5, 0))
        return {**w.hold((0, 0, 11 * wave(t / .4) * ring_ + 24 * open_), (-.1 * open_, .12 * ring_ + .42 * open_, .04 * open_)), **hand("L", (.7, 1.02, .2), open_), ROOT: {"move": (0, .08 * open_ + abs(wave(t / .8, .05)) * ring_, 0)},
                BODY: {"turn": (24 * bow - 9 * open_, 0, wave(t / 1.6, 5) * open_), **squash(-.06 * open_)}, HEAD: {"turn": (-16 * open_ + 8 * bow, 0, 0)}, "Eyes": SHUT if open_ > .2 or bow > .3 else OPEN, **feel(0, 0, 30 * open_)}

    def listen(t):
        """A hand at her ear; then held out, whether it rains already."""
        hear, feel_ = way(t, (.3, 0), (.8, 1), (2.3, 1), (2.7, 0)), way(t, (2.7, 0), (3.1, 1), (4.3, 1), (4.8, 0))
        return {BODY: {"turn": (-4 * feel_, 0, -7 * hear), **squash(wave(t / 2.6, .02))}, HEAD: {"turn": (-14 * feel_, 22 * hear, -12 * hear)}, **hand("L", (.44, .74, .12), hear), **hand("R", (-.5, .62, .5), feel_),
                "Eyes": SHUT if hear > .3 else blink(t, 3.6, 5.0), **feel(0, 0, 26 * hear), **AWAY}
    return w.does("NP_PR_00_OpenArms", 5.6, call, ("MN_BS_00_Idle", 5.2, listen), ("MN_BS_00_Walk", .8, empty_handed(stride(1, .8, .13, 4, 30)), True), ("MN_BS_00_TurnStep", .7, empty_handed(turn), True))


def finn():
    """Waves a net about, for bubbles. Goes on heavy soles to his pump, over the bottom of the pool, and swims home."""
    w = Worker("Finn", "mint", ("DivingMask", "Head"), wears=("navy", .1, .58, 180), sprout=False)
    w.tool((-.46, .5, .26), pole("plank", -.2, .62), (ring(1, .12, 10, 4), "orange", (0, .78, 0), .16, (90, 0, 0)), (turned([(0, 0), (.6, .25), (1, 1)], 8), "glass", (0, .78, -.26), (.15, .26, .15), (90, 0, 0)), R=(0, .04, 0))

    def scoop(t):
        wind, catch = way(t, (.6, 0), (1.2, 1), (1.45, 0)), way(t, (1.2, 0), (1.5, 1), (2.6, 1), (3.2, 0))
        peep = way(t, (2.0, 0), (2.3, 1), (3.0, 1), (3.4, 0))
        return {**w.hold((-24 * wind + 52 * catch, 0, 14 * wind - 14 * catch), (.02, .1 * wind - .02 * catch, .05 * catch)), ROOT: {"move": (0, hop(t, 1.15, .4, .2), 0)}, BODY: {"turn": (-8 * wind + 12 * catch, -14 * wind, 0), **squash(landed(t, 1.55))},
                HEAD: {"turn": (8 * peep, -14 * peep, 8 * peep)}, "Arm_L": {"turn": (0, 0, 60 * max(wind, catch))}, "Eyes": {"size": 1.15} if peep > .5 else blink(t, .3, 4.0)}

    heavy, glad, beat = stride(.5, 1.3, .09, 13, 0), stride(.55, 1.0, .13, -5, 0), 1.5

    def swims(t):
        """Flat in the water, the net ahead; the whole body drives him, from the head to the soles."""
        drive = lambda late: wave(t / beat, 1, late)
        return {ROOT: {"turn": (72 + 5 * drive(0), 0, 6 * wave(t / beat / 2)), "move": (0, .42 + .05 * drive(.2), -.42)}, BODY: {"turn": (10 * drive(.15), 0, 0)}, HEAD: {"turn": (-46 - 6 * drive(.1), 0, 0)},
                **w.hold((8, 0, 0), (.06, .2, .12)), "Foot_L": {"turn": (34 * drive(.35), 0, 0), "move": (0, 0, .08 * drive(.35))}, "Foot_R": {"turn": (34 * drive(.35), 0, 0), "move": (0, 0, .08 * drive(.35))}}

    def pumps(t):
        """With all his weight, until there are bubbles; then he wipes his brow."""
        at, (high, far) = ease(t, .1, .45) * (1 - ease(t, 5.6, 5.95)), pump.handle(t)
        low, away = max(0, .78 - high) * at, way(t, (0, 1), (.25, .001), (6.1, .001), (6.4, 1))
        proud = way(t, (5.6, 0), (5.8, 1), (6.1, 1), (6.35, 0))
        grip = high + .3 * low + far * math.sin(math.radians(60 * low))  # his hands go down with him by themselves
        held = w.hold() if at < .02 else {**hand("L", (.12, grip, far), at), **hand("R", (-.12, grip, far), at)}
        return {**held, "Tool": {"size": away}, BODY: {"turn": (60 * low, 0, 0), "move": (0, -.3 * low, 0), **squash(.5 * low)}, HEAD: {"turn": (-30 * low - 12 * proud, 0, 0)},
                ROOT: {"move": (0, hop(t, 5.75, .35, .16), 0)}, "Eyes": SHUT if low > .14 else OPEN}
    return w.does("NP_AO_00_idle", 5, scoop, ("NP_AO_00_Walk1", 1.3, w.holding(heavy), True), ("NP_AO_00_Walk2", 1.0, w.holding(glad, (0, 0, -30), (0, .06, 0)), True),
                  ("NP_AO_00_Walk3", beat, swims, True), ("NP_AO_00_PumpWater", pump.SECONDS, pumps, *((.8 + .62 * k, 0) for k in range(8))))


def wanda():
    """Flicks her wand, and looks where it went."""
    w = Worker("Wanda", "lavender", ("WizardsHat", "Head"), ("RoundGlasses", "Face"), wears=("purple", .1, .47, 180))
    w.tool((-.5, .5, .26), R=(0, 0, 0)).loose("PT_MW_01", (tube(5), "wood_dark", (0, -.08, 0), (.016, .36, .012)), (belongings.STAR, "gold", (0, .34, 0), .09))

    def idle(t):
        """Looks it up on page nine, which has flown away; then she will have to guess."""
        think, idea = way(t, (.4, 0), (.8, 1), (2.6, 1), (3.0, 0)), way(t, (2.8, 0), (3.0, 1), (3.8, 1), (4.2, 0))
        return {**w.hold((0, 0, wave(t / .7, 8) * think), (0, .3 * idea, 0)), **hand("L", (.2, .68, .46), think), ROOT: {"move": (0, hop(t, 2.85, .35, .18), 0)}, BODY: {**squash(wave(t / 2.2, .02) + landed(t, 3.2))},
                HEAD: {"turn": (-8 * think, 20 * wave(t / 2.4) * think, 10 * think)}, "Eyes": SHUT if idea > .3 else blink(t, 1.4, 2.2), **feel(0, 0, 30 * idea - 14 * think)}

    def gather(t):
        """Wider and wider circles over the hat, until there is enough of it."""
        on, a = ease(t, .1, .6) * (1 - ease(t, 2.5, 2.9)), 2 * math.pi * t * (.7 + .25 * t)
        wide = .06 + .05 * t
        return {**w.hold((0, 0, 14 * math.cos(a) * on), ((.06 + wide * math.cos(a)) * on, (.5 + .04 * t) * on, wide * math.sin(a) * on)), **hand("L", (.66, .8, .2), on), ROOT: {"move": (0, .05 * t * on, 0)},
                BODY: {"turn": (-5 * on, 7 * math.cos(a) * on, 0), **squash(-.03 * t * on)}, HEAD: {"turn": (-10 * on, 0, 7 * math.cos(a) * on)}, "Eyes": SHUT if .6 < t < 2.5 else OPEN, **feel(0, 0, 30 * on)}

    def pointing(share):
        """Where the spell goes."""
        return {**w.hold((62 * share, 0, 0), (.08 * share, .14 * share, .14 * share)), BODY: {"turn": (11 * share, 0, 0)}, HEAD: {"turn": (-6 * share, 0, 0)}, "Arm_L": {"turn": (0, 0, 74 * share)}}

    def cast(t):
        """Far back, a leap, and there it goes. What comes of it is seen when the wand has stopped."""
        wind, flick = way(t, (0, 0), (.8, 1), (1.0, 0)), way(t, (.85, 0), (1.05, 1))
        return {**pointing(flick), **w.hold((62 * flick - 40 * wind, 0, 0), (.08 * flick, .14 * flick + .36 * wind, .14 * flick - .1 * wind)), ROOT: {"move": (0, hop(t, .75, .35, .22), 0)}, BODY: {"turn": (11 * flick - 12 * wind, -14 * wind, 0), **squash(landed(t, 1.1))},
                "Eyes": {"size": 1 + .25 * flick} if flick else SHUT, **feel(0, 0, 30 * flick)}

    def clap(t):
        """It worked! It really worked!"""
        start, on = 1 - ease(t, 0, .3), ease(t, .15, .4) * (1 - ease(t, 2.6, 3.0))
        close = .5 + .5 * wave(t / .5)
        return {**w.hold((62 * start, 0, -20 * on), ((.08 + 0) * start + (.1 + .16 * close) * on, .14 * start + .3 * on, .14 * start + .16 * on)), "Arm_L": {"turn": (0, 0, 74 * start)} if t < .15 else reach("L", np.array((.46, .42, .1)) * (1 - on) + np.array((.5 - .26 * close, .78, .46)) * on),
                ROOT: {"move": (0, sum(hop(t, at, .42, .3) for at in (.3, .8, 1.3, 1.8)), 0), "turn": (0, 360 * ease(t, 1.3, 2.2), 0)}, BODY: {"turn": (11 * start, 0, 0), **squash(landed(t, .72, 1.22, 1.72, 2.22))}, HEAD: {"turn": (-6 * start, 0, wave(t, 7) * on)}, "Eyes": SHUT if on > .3 else OPEN, **feel(0, 0, 28 * on)}

    def oops(t):
        """Shakes the wand, looks into it, and lets the hat hang. At least no frogs were harmed."""
        start, peer, sad = 1 - ease(t, .3, .7), way(t, (.4, 0), (.8, 1), (1.7, 1), (2.0, 0)), way(t, (1.8, 0), (2.3, 1), (3.4, 1), (3.9, 0))
        shake = wave(t * 4) * peer * (t < 1.4)
        return {**w.hold((62 * start - 30 * peer, 0, 20 * shake), (.08 * start + .14 * peer, .14 * start + .2 * peer - .06 * sad, .14 * start + .16 * peer)), "Arm_L": {"turn": (0, 0, 74 * start)}, ROOT: {"move": (0, 0, 0)}, BODY: {"turn": (11 * start + 16 * sad, 0, 0), **squash(.09 * sad)},
                HEAD: {"turn": (-6 * start + 6 * peer + 20 * sad, -14 * peer + wave(t / .9, 12) * sad, 0)}, "Eyes": {"size": 1.25} if peer > .3 else SHUT if sad > .3 else OPEN, **feel(34 * sad, 0, -40 * sad)}
    return w.does("NP_WI_00_Gather", 3, gather, ("MN_BS_00_Idle", 4.4, idle), ("NP_WI_00_Magic", 1.4, cast), ("MN_BS_00_Clap", 3.1, clap), ("NP_WI_00_Disappointmen", 4, oops))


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

    def inspect(t):
        """Bends over the floor until she sees herself in it, to the left and to the right, and gives herself a nod."""
        down, side = ease(t, .2, .9) * (1 - ease(t, 3.5, 4.1)), way(t, (.9, 0), (1.3, 1), (1.9, 1), (2.3, -1), (2.9, -1), (3.2, 0))
        return {**w.hold((-18 * down, 0, -14 * down), (-.04 * down, .05 * down, 0)), BODY: {"turn": (30 * down, 0, 7 * side), **squash(.05 * down)}, HEAD: {"turn": (12 * down + 9 * way(t, (3.0, 0), (3.15, 1), (3.3, 0)), 14 * side, 0)},
                "Arm_L": {"turn": (-34 * down, 0, 26 * down)}, "Eyes": {"size": 1 + .2 * down} if t < 3 else blink(t, 3.1), **feel(-10 * down, 10 * side, 12 * down)}

    def light(t):
        """Up goes the flower to fetch some sun, once around, and down to the floor with it."""
        up, pour = way(t, (.2, 0), (.9, 1), (2.2, 1), (2.7, 0)), way(t, (2.4, 0), (2.9, 1), (3.8, 1), (4.4, 0))
        return {**w.hold((-10 * up + 62 * pour, 0, 16 * wave(t / .9) * up), (.12 * up + .1 * pour, .36 * up + .1 * pour, .1 * pour)), ROOT: {"turn": (0, 360 * ease(t, 1.0, 2.1), 0), "move": (0, hop(t, .7, .4, .16), 0)}, BODY: {"turn": (-9 * up + 14 * pour, 0, 0), **squash(-.06 * up + landed(t, 1.1))},
                HEAD: {"turn": (-14 * up + 12 * pour, 0, 0)}, "Arm_L": {"turn": (0, 0, 96 * up + 40 * pour)}, "Eyes": SHUT if .5 < t < 2.4 else OPEN, **feel(0, 0, 28 * up)}

    def polish(t):
        """The flower upside down makes a fine mop: round and round, until the light can be seen in it."""
        on, a = ease(t, .1, .7) * (1 - ease(t, 4.2, 4.8)), 2 * math.pi * t / .8
        x, z = .2 * math.cos(a) * on, .14 * math.sin(a) * on
        return {**w.hold((152 * on, 0, 10 * math.cos(a) * on), (.34 * on + x, .31 * on, .26 * on + z)), **hand("L", (.06 + x, .5, .46 + z), on), ROOT: {"move": (.04 * math.cos(a) * on, 0, 0)},
                BODY: {"turn": (13 * on, -9 * math.cos(a) * on, 4 * math.cos(a) * on), **squash(.03 * on * math.sin(a))}, HEAD: {"turn": (7 * on, 6 * math.cos(a) * on, 0)}, "Eyes": blink(t, 1.2, 3.1), **feel(0, 14 * math.cos(a) * on, 10)}
    return w.does("MN_BS_00_Idle", 6, follow, ("NP_CL_00_Idle", 6, follow), ("NP_CL_00_Walk", .8, w.holding(stride(1, .8, .13, 4, 30)), True), ("NP_CL_00_LookBottom", 4.2, inspect), ("NP_CL_00_Lighting", 4.6, light), ("NP_CL_00_Cleaning", 5, polish))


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
        """Nobody here yet: a little dance, the tray under her arm, and a look to both sides."""
        dance, look = ease(t, .1, .5) * (1 - ease(t, 2.7, 3.1)), way(t, (2.9, 0), (3.2, 1), (3.9, 1), (4.2, -1), (4.9, -1), (5.3, 0))
        side, beat = wave(t / 1.3) * dance, abs(wave(t / 1.3)) * dance
        return {ROOT: {"move": (.07 * side, .1 * beat + .05 * abs(look), 0), "turn": (0, 0, -9 * side)}, BODY: {"turn": (0, 12 * side, 0), **squash(.07 * (dance - beat) + wave(t / 2.8, .02))}, HEAD: {"turn": (0, 32 * look, 8 * side + 7 * abs(look))},
                **w.hold((0, 0, 80), (-.02, -.37, -.08)), "Arm_L": {"turn": (0, 0, 60 * dance + 26 * side), "size": 1 + .3 * dance}, "Eyes": SHUT if .5 < t < 2.7 else blink(t, 3.5, 4.6), **feel(0, 0, 20 * max(dance, abs(look)))}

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
                **hand("L", (.2, .4, .62), down), "Eyes": {"size": 1 + .2 * hope}, **feel(0, 0, 26 * hope)}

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
        """Waters, and looks away: the shy one won't open while anybody watches. One peep!"""
        pour = way(t, (.2, 0), (.7, 1), (3.2, 1), (3.6, 0))
        away, peep = way(t, (.8, 0), (1.1, 1), (2.2, 1), (2.4, .1), (2.7, .1), (2.9, 1), (3.4, 0)), way(t, (2.2, 0), (2.4, 1), (2.7, 1), (2.9, 0))
        glad = way(t, (3.5, 0), (3.7, 1), (4.3, 1), (4.6, 0))
        return {**w.hold((42 * pour, 10 * wave(t / 1.3) * pour, 0), (.08 * pour, .12 * pour, .04 * pour)), ROOT: {"move": (0, hop(t, 3.55, .4, .22), 0)}, BODY: {"turn": (8 * pour, 14 * away, 0), **squash(landed(t, 3.95))}, HEAD: {"turn": (4, 40 * away, 6 * away)},
                "Arm_L": {"turn": (0, 0, 30 * pour + 70 * glad)}, "Eyes": {"size": 1.2} if peep > .5 else SHUT if away > .4 or glad > .3 else OPEN, **feel(0, 0, 26 * glad)}

    def plant(t):
        """Down on her knees, a hole, the seed, and three pats: good night."""
        down, pat = way(t, (.1, 0), (.6, 1), (3.4, 1), (3.9, 0)), abs(wave(t * 1.3)) * ease(t, 1.8, 2.0) * (1 - ease(t, 3.1, 3.3))
        dig = wave(t * 1.6) * ease(t, .6, .8) * (1 - ease(t, 1.6, 1.8))
        return {**w.hold((0, 0, 0), (-.04 * down, -.02 * down, 0)), ROOT: {"move": (0, -.08 * down, 0), "turn": (12 * down, 0, 0)}, BODY: {"turn": (26 * down, 0, 4 * dig), **squash(.1 * down)}, HEAD: {"turn": (-10 * down, 0, 10 * down * ease(t, 2, 2.4))},
                "Foot_L": {"move": (0, .03 * down, -.1 * down), "turn": (30 * down, 0, 0)}, "Foot_R": {"move": (0, .03 * down, -.1 * down), "turn": (30 * down, 0, 0)}, **hand("L", (.12 + .06 * dig, .14 + .14 * pat, .66), down), "Eyes": SHUT if 2.1 < t < 3.3 else OPEN}

    def chase(t):
        """After the butterfly, on one leg and on none. It sits down on her nose."""
        jumps = ((.2, .5), (.75, .5), (1.3, .6))
        up = ease(t, .1, .3) * (1 - ease(t, 1.9, 2.2))
        nose = way(t, (2.2, 0), (2.5, 1), (3.6, 1), (3.8, 0))
        return {**w.hold((0, 0, -14 * up), (0, .08 * up, 0)), ROOT: {"move": (0, sum(hop(t, at, long, .34) for at, long in jumps), 0), "turn": (0, 360 * ease(t, .5, 1.9), 0)}, BODY: {"turn": (-7 * up, 0, 0), **squash(landed(t, .7, 1.25, 1.9))},
                HEAD: {"turn": (-14 * up + 3 * nose, 0, 9 * nose)}, **hand("L", (.5, 1.12, .3), up), "Eyes": {"size": (.75, 1.1, 1)} if nose > .4 else SHUT if t > 3.7 and t < 3.95 else OPEN, **feel(0, 0, 26 * max(up, nose))}

    def wipe(t):
        """Phew. Mud is a kind of hug."""
        brow, breathe = way(t, (.2, 0), (.6, 1), (1.7, 1), (2.1, 0)), way(t, (2.0, 0), (2.5, 1), (3.2, 1), (3.7, 0))
        return {**w.hold((0, 0, 0), (0, .03 * breathe, 0)), **hand("L", (.22 + .1 * wave(t * 1.3), .9, .4), brow), BODY: {"turn": (-5 * breathe, 0, 0), **squash(.05 * brow - .08 * breathe)}, HEAD: {"turn": (6 * brow - 8 * breathe, 0, 8 * brow)}, "Eyes": SHUT if brow > .4 or breathe > .3 else OPEN, **feel(0, 0, 24 * breathe)}
    return w.does("NP_GD_00_Wipe", 3.8, wipe, ("NP_GD_00_Watering", 4.7, water, (.7, 0)), ("NP_GD_00_Plant", 4, plant), ("NP_GD_00_Chase", 4, chase))


STRIKES = 2.8, 3.85, 4.9


def rocky():
    """Asks the stone, and then strikes."""
    w = Worker("Rocky", "cloud", ("MinerHelmet", "Head"), wears=("orange", .1, .47, 180), sprout=False)
    w.tool((-.46, .5, .26), R=(0, -.02, 0)).loose("PT_PX_01", pole("wood", -.26, .5, .026), (hose([(0, -.06, -.27), (0, .03, -.14), (0, .06, 0), (0, .03, .14), (0, -.06, .27)], (.008, .03, .042, .03, .008), 5), "iron", (0, .44, 0), 1))

    def strike(t):
        """Tap, tap: who is there? He never takes one that is asleep. This one says come in."""
        ask, hear = way(t, (.2, 0), (.6, 1), (1.5, 1), (1.8, 0)), way(t, (1.4, 0), (1.8, 1), (2.5, 1), (2.8, 0))
        knock = abs(wave(t * 1.6)) * ask
        up = sum(way(t, (at, 0), (at + .5, 1), (at + .6, 1), (at + .78, 0)) for at in STRIKES)
        hit = sum(way(t, (at + .62, 0), (at + .78, 1), (at + 1.05, 0)) for at in STRIKES)
        return {**w.hold((-34 * up + 66 * hit, 0, 0), (.04, .26 * up - .02 * hit, .04 * hit)), BODY: {"turn": (16 * ask + 20 * hear - 9 * up + 16 * hit, 0, 0), **squash(.1 * hit - .04 * up)}, ROOT: {"move": (0, .05 * up, 0)}, HEAD: {"turn": (4, 40 * hear, -8 * hear)},
                **hand("L", (.2, .42 + .1 * knock, .56 + .06 * knock), max(ask, 0)), "Eyes": SHUT if hit > .2 or hear > .3 else OPEN, **feel(0, 0, 20 * hear)}

    return w.does("MN_BS_00_Stretching", 4.8, empty_handed(stretch), ("NP_MI_00_Break", 6.4, strike, *((at + .78, 0) for at in STRIKES)), ("MN_BS_00_Walk", .8, empty_handed(stride(1, .8, .13, 4, 30)), True), ("MN_BS_00_TurnStep", .7, empty_handed(turn), True))


def steamy():
    """Tests the water, and it is just right, as always."""
    w = Worker("Steamy", "peach", ("TowelTurban", "Head"), wears=("white", .1, .47, 180), sprout=False)
    w.tool((-.3, .4, .5), R=(-.07, .05, -.02)).loose("Cup", (turned([(0, 0), (.08, 0), (.095, .15), (.08, .135), (0, .12)], 9), "plank", (0, 0, 0), 1), (turned([(.088, 0), (.092, .025)], 9), "gold", (0, .05, 0), 1.04))

    def drink(t):
        """Toes first. Perfect! One more test. And a sip to that."""
        dip, ah = sum(way(t, (at, 0), (at + .3, 1), (at + .7, 1), (at + .9, 0)) for at in (.3, 1.8)), way(t, (.6, 0), (.8, 1), (1.4, 1), (1.6, 0))
        sip, joy = way(t, (3.0, 0), (3.5, 1), (4.3, 1), (4.8, 0)), way(t, (4.6, 0), (4.9, 1), (5.6, 1), (6.0, 0))
        pose = sit(0)
        return {**pose, **w.hold((-40 * sip, 0, 0), (.14 * sip, .3 * sip, -.06 * sip)), "Foot_R": {"move": (-.03, .07 - .07 * dip, .27 + .16 * dip), "turn": (-58 + 50 * dip, 0, 0)}, ROOT: {"move": (0, -.07, 0), "turn": (0, 0, wave(t / 3, 3))},
                BODY: {"turn": (-4 + 5 * dip - 8 * sip, 0, 0), **squash(-.07 * max(ah, joy))}, HEAD: {"turn": (10 * dip - 12 * sip - 6 * joy, 0, 10 * joy + 8 * ah)}, "Arm_L": {"turn": (-12, 8, 40 * max(ah, joy))}, "Eyes": SHUT if max(ah, joy, sip) > .4 else OPEN}

    def down(t):
        share = ease(t, .07, .63)
        return {**partly(sit(0), share), ROOT: {"move": (0, -.07 * share + .08 * math.sin(math.pi * t / .7), 0)}, **AWAY}

    def push(t):
        """Looks about, whistles, and oops. He can hardly keep from laughing."""
        shove, laugh = way(t, (0, 0), (.14, 1), (.5, 1), (.8, 0)), way(t, (.7, 0), (1.0, 1), (2.4, 1), (2.8, 0))
        shake = abs(wave(t * 2.2)) * laugh
        return {ROOT: {"move": (0, .06 * shake, .16 * shove)}, BODY: {"turn": (20 * shove + 10 * laugh, 0, 0), **squash(.05 * shake)}, HEAD: {"turn": (-8 * shove, 0, wave(t * 1.1, 7) * laugh)},
                **hand("L", np.array((.2, .66, .7)) * (t < .75) + np.array((.1, .62, .48)) * (t >= .75), max(shove, laugh)), **hand("R", np.array((-.2, .66, .7)) * (t < .75) + np.array((-.1, .62, .48)) * (t >= .75), max(shove, laugh)), "Eyes": SHUT if laugh > .3 else OPEN, **AWAY}
    return w.does("NP_HS_00_Drink", 6.2, drink, ("NP_HS_00_Run", .5, empty_handed(stride(2.2, .5, .12, 12, 60)), True), ("NP_HS_00_stand", .7, lambda t: down(.7 - t)), ("NP_HS_00_sit", .7, down), ("NP_HS_00_Push", 2.9, push),
                  ("MN_BS_00_Walk", .8, empty_handed(stride(1, .8, .13, 4, 30)), True), ("MN_BS_00_TurnStep", .7, empty_handed(turn), True))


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

    def idle(t):
        """Taps the baton on the stand. Ears, please."""
        tap = abs(wave(t * 2)) * ease(t, .4, .6) * (1 - ease(t, 1.4, 1.6))
        look = way(t, (1.5, 0), (1.8, 1), (2.2, 1), (2.5, -1), (2.9, -1), (3.2, 0))
        return {**w.hold((40 * ease(t, .2, .5) * (1 - ease(t, 1.4, 1.7)) - 20 * tap, 0, 0), (.06, .06 * tap, .04)), BODY: squash(wave(t / 1.7, .02)), HEAD: {"turn": (0, 32 * look, 5 * look)}, "Eyes": blink(t, .7, 2.3)}

    def write(t):
        """A line of notes, hummed and tried out with a finger; one of them is a gull's."""
        on, hum = way(t, (.1, 0), (.5, 1), (2.3, 1), (2.7, 0), (3.9, 0), (4.2, 1), (4.9, 1), (5.3, 0)), way(t, (2.5, 0), (2.8, 1), (3.7, 1), (4.0, 0))
        dot = wave(t * 2.3) * on
        return {**w.hold((52 * on, 0, 10 * dot), ((.2 + .1 * wave(t / 2)) * on, .16 * on + .02 * dot, .22 * on)), BODY: {"turn": (10 * on, 0, 5 * wave(t / .6) * hum), **squash(.03 * on)}, HEAD: {"turn": (8 * on - 8 * hum, 0, 10 * wave(t / .6) * hum)},
                **hand("L", (.58, .86 + .08 * wave(t / .6), .3), hum), ROOT: {"move": (0, abs(wave(t / .6, .06)) * hum, 0)}, "Eyes": SHUT if hum > .3 else OPEN, **feel(0, 0, 24 * hum)}

    def agony(t):
        """The triangle! It was late! Again!"""
        hold, shake = way(t, (.2, 0), (.5, 1), (2.6, 1), (3.0, 0)), wave(t * 2.4) * ease(t, .5, .8) * (1 - ease(t, 2.0, 2.4))
        up = way(t, (3.0, 0), (3.2, 1), (3.8, 1), (4.2, 0))
        return {**w.hold((-30 * hold, 0, 0), (.06 * hold, .46 * hold + .3 * up, .04 * hold)), **hand("L", (.38, .98, .18), hold), BODY: {"turn": (20 * hold, 8 * shake, 0), **squash(.1 * hold - .06 * up)}, HEAD: {"turn": (10 * hold, 20 * shake, 0)},
                ROOT: {"move": (0, hop(t, 3.0, .35, .2), 0)}, "Eyes": SHUT if hold > .3 else {"size": 1 + .2 * up}, **feel(30 * hold, 0, 30 * up - 40 * hold)}
    return w.does("NP_MU_00_Command", 5.6, conduct, ("MN_BS_00_Idle", 3.4, idle), ("NP_MU_00_Write", 5.4, write), ("NP_MU_00_Agony", 4.3, agony))


def paige():
    """Reads, turns the page, and gasps."""
    w = Worker("Paige", "mint", ("ReadingCap", "Head"), ("RoundGlasses", "Face"), wears=("rose", .1, .47, 180))
    w.tool((0, .42, .54), *belongings.pair(box(), "white", .105, .0, .012, (.2, .26, .03), (0, 14, 0)), *belongings.pair(box(), "blue", .11, .0, .036, (.23, .29, .02), (0, 14, 0)), L=(.2, -.04, .02), R=(-.2, -.04, .02))

    def read(t):
        line = way(t, (0, 1), (1.3, -1), (1.5, 1), (2.8, -1), (3.0, 0))
        gasp = way(t, (3.2, 0), (3.4, 1), (4.6, 1), (5.0, 0))
        return {**w.hold((-30, 0, 0), (0, .03 * gasp, 0)), BODY: {"turn": (3 - 6 * gasp, 0, 0), **squash(-.06 * gasp)}, HEAD: {"turn": (12 - 14 * gasp, -12 * line, 0)}, ROOT: {"move": (0, hop(t, 3.2, .3, .12), 0)},
                "Eyes": {"size": 1.25} if gasp > .2 else blink(t, 1.4, 2.9), **feel(0, 0, 34 * gasp, 1 + .2 * gasp)}

    def sits(t):
        """The same on the ground, knees up, and so deep in it that her feet play along."""
        tap = max(0, wave(t / .65)) * ease(t, 3.2, 3.4) * (1 - ease(t, 4.6, 5.0))
        pose = {key: value for key, value in sit(0).items() if not key.startswith("Arm")}
        return {**pose, **{key: value for key, value in read(t).items() if key not in (ROOT,)}, "Foot_R": {**pose["Foot_R"], "turn": (-58, 0, -26 * tap)}, "Foot_L": {**pose["Foot_L"], "turn": (-58, 0, 26 * tap)}}

    def down(t):
        share = ease(t, .07, .63)
        return {**partly(sit(0), share), **w.hold((-30, 0, 0)), ROOT: {"move": (0, -.07 * share + .08 * math.sin(math.pi * t / .7), 0)}, "Eyes": OPEN}

    def stroll(t):
        """Reads on the way, too. She knows it by heart."""
        return {**stride(1, .8, .08, 5, 0)(t), **w.hold((-30 + wave(t / .4, 2), 0, 0)), HEAD: {"turn": (12, 0, 0)}}

    def shelve(t):
        """On tiptoe: it goes beside its brother, who tells the same from the other side."""
        up, nod = way(t, (.2, 0), (.9, 1), (2.0, 1), (2.6, 0)), way(t, (2.5, 0), (2.8, 1), (3.2, 1), (3.6, 0))
        return {**w.hold((-30 + 30 * up, 0, 0), (0, .56 * up, .02 * up)), ROOT: {"move": (0, .12 * up, 0)}, BODY: squash(-.1 * up), HEAD: {"turn": (12 - 24 * up, 0, 12 * nod)}, "Eyes": SHUT if nod > .3 else OPEN, **feel(0, 0, 26 * nod)}
    return w.does("MN_BS_00_SitIdle", 5.2, sits, ("MN_BS_00_Idle", 5.2, read), ("MN_BS_00_Sit", .7, down), ("MN_BS_00_Stand", .7, lambda t: down(.7 - t)), ("MN_BS_00_Walk", .8, stroll, True), ("NP_LI_00_Shelve", 3.7, shelve))


# The four keepers. On their ladders the game lifts them by RISE a second, and their clips add what they do with it: a clip
# as long as two rungs. Before them, as far as their hands reach, is always a rung.
RUNG, RISE = 1.4, .16


def rungs(left=0.0, right=0.0):
    """Both hands on the ladder, a little higher or lower."""
    return {**reach("L", (.15, .84 + left, .34)), **reach("R", (-.15, .84 + right, .34))}


def step(t):
    """Hand over hand: how high each hand and the other foot are, while everything sinks below who climbs."""
    high = RISE * RUNG / 2
    left = way(t, (0, high), (RUNG, -high), (RUNG + .45, high), (2 * RUNG, high * .4))
    return left, -left


def keeper(w, up, down, scatter, hold=lambda t: AWAY, idle=()):
    """What all four of them do, in the ways that are theirs. `hold` is what becomes of their tool on the ladder."""
    def clings(pose):
        return lambda t: {**rungs(), **hold(t), **pose(t)}

    def greet(t):
        lift = way(t, (.1, 0), (.5, 1), (2.1, 1), (2.5, 0))
        return {**reach("L", np.array((.15, .84, .34)) * (1 - lift) + np.array((.52 + .1 * wave(t * 1.6), 1.0, .1)) * lift), BODY: {"turn": (0, 22 * lift, 6 * lift)}, HEAD: {"turn": (0, 34 * lift, 6 * lift)}, "Eyes": SHUT if .8 < t < 1.7 else OPEN}

    def sky(t):
        high = way(t, (.2, 0), (.8, 1), (2.5, 1), (3.1, 0))
        return {BODY: {"turn": (-9 * high, 0, 0)}, HEAD: {"turn": (-24 * high, 26 * wave((t - .8) / 1.8) * high, 0)}, "Eyes": {"size": 1.15} if 1 < t < 2.4 else blink(t, .4, 2.8)}

    def whisper(t):
        near = way(t, (.2, 0), (.7, 1), (2.6, 1), (3.1, 0))
        return {BODY: {"turn": (13 * near, 0, 8 * near)}, HEAD: {"turn": (6 * near, 14 * near, 14 * near + 5 * wave(t * 1.4) * near)}, **reach("L", np.array((.15, .84, .34)) * (1 - near) + np.array((.2, .8, .38)) * near), "Eyes": SHUT if 1.2 < t < 2.2 else OPEN}

    def look_up(t):
        high = way(t, (.3, 0), (1.0, 1), (3.0, 1), (3.7, 0))
        return {BODY: {"turn": (-8 * high, 0, 0), **squash(-.06 * high)}, HEAD: {"turn": (-20 * high, 40 * wave((t - 1) / 2) * high, 0)}, "Eyes": {"size": 1.15} if 1.1 < t < 2.9 else blink(t, .5, 3.3)}

    return w.does("MN_BS_00_Idle", *idle, ("MN_BS_00_LookSky", 4.0, w.holding(look_up)), ("MN_BS_00_Stretching", 4.8, empty_handed(stretch)),
                  ("NP_FD_01_LadderUp", 2 * RUNG, clings(up), True), ("NP_FD_01_LadderDown", 2 * RUNG, clings(down), True), ("NP_FD_01_Feeder", 4.4, clings(scatter)),
                  ("NP_FD_01_HandWig", 2.6, clings(greet)), ("NP_FD_01_Look sky", 3.3, clings(sky)), ("NP_FD_01_Whispers", 3.3, clings(whisper)))


def throw(t, *moments, side="R"):
    """A handful out of the bag, and over the feeder."""
    back = sum(way(t, (at - .5, 0), (at - .15, 1), (at, 0)) for at in moments)
    fling = sum(way(t, (at - .15, 0), (at + .08, 1), (at + .45, 0)) for at in moments)
    s = 1 if side == "L" else -1
    return reach(side, np.array((s * .15, .84, .34)) * (1 - back - fling) + np.array((s * .5, .5, -.1)) * back + np.array((s * .34, 1.12, .44)) * fling)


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

    def hops(t, way_up=1):
        """Stays on a rung, darts a look, and is on the next."""
        p = t % RUNG
        leap = ease(p, RUNG - .3, RUNG)
        rest = RISE * (RUNG / 2 - p + RUNG * leap) * way_up
        dart = 0 if p > 1 else (34, -30)[int(t >= RUNG)] * way(p, (.15, 0), (.25, 1), (.7, 1), (.8, 0))
        return {ROOT: {"move": (0, rest + hop(p, RUNG - .3, .3, .12), 0)}, BODY: squash(way(p, (0, .16), (.2, 0), (RUNG - .45, 0), (RUNG - .3, .16), (RUNG - .1, -.12), (RUNG, .16))),
                HEAD: {"turn": (0, dart, .2 * dart)}, "Eyes": blink(p, .5), **feel(0, 0, 16)}

    def peck(t):
        nod = sum(way(t, (at - .12, 0), (at, 1), (at + .14, 0)) for at in (3.0, 3.3, 3.6))
        return {**throw(t, .8, 1.6, 2.4), BODY: {"turn": (15 * nod, 0, 0)}, HEAD: {"turn": (16 * nod, 0, 0)}, "Eyes": blink(t, .3, 2.7)}
    return keeper(w, hops, lambda t: hops(t, -1), peck, idle=(5.4, look))


def olivia():
    """Lifts her lantern, and asks who is there."""
    w = Worker("Olivia", "lavender", ("StarPin", "Head"), wears=("navy", .1, .47, 180))
    w.tool((-.54, .52, .28), (ring(1, .16, 8, 4), "iron", (0, 0, 0), .05, (90, 0, 0)), (turned([(.1, 0), (.06, .07), (0, .09)], 6), "iron", (0, -.13, 0), 1), (turned([(.07, 0), (.085, .08), (.07, .16)], 6), "glow", (0, -.29, 0), 1), (turned([(0, 0), (.1, 0), (.08, .04)], 6), "iron", (0, -.32, 0), 1), R=(0, .03, 0))

    def who(t):
        lift, look = way(t, (.5, 0), (1.0, 1), (3.9, 1), (4.5, 0)), way(t, (1.0, 0), (1.5, 1), (2.2, 1), (2.8, -1), (3.5, -1), (4.1, 0))
        return {**w.hold((wave(t / 1.1, 7), 0, wave(t / 1.3, 6)), (.03 * look, .34 * lift, .06 * lift)), BODY: {"turn": (0, 16 * look, 0)}, HEAD: {"turn": (0, 30 * look, 10 * look)}, "Arm_L": {"turn": (0, 0, 24 * lift)},
                "Eyes": {"size": 1.15} if .8 < t < 4 and not 2.3 < t < 2.45 else blink(t, 4.9), **feel(0, 0, 16 * lift)}

    light = lambda t: w.hold((wave(t / RUNG, 9), 0, 0), (.04, .2, .12))

    def creeps(t):
        """Slowly and without a sound, and her head goes almost all the way round."""
        left, _ = step(t)
        look = way(t, (.1, 0), (.8, 1), (1.3, 1), (2.1, -1), (2.5, -1), (2.8, 0))
        return {**reach("L", (.15, .84 + left, .34)), "Foot_L": {"move": (0, .5 * left + .04, 0)}, "Foot_R": {"move": (0, .04 - .5 * left, 0)}, BODY: {"turn": (3, 0, 4 * wave(t / 2 / RUNG))},
                HEAD: {"turn": (0, 100 * look, 0)}, "Eyes": {"size": 1.2}}

    def lays(t):
        near = way(t, (.4, 0), (1.2, 1), (3.2, 1), (4.0, 0))
        return {**throw(t, 1.5, 2.6, side="L"), BODY: {"turn": (9 * near, 0, 0)}, HEAD: {"turn": (4 * near, 0, 18 * wave((t - 1.2) / 2) * near)}, "Eyes": {"size": 1.2} if 1 < t < 3.4 else blink(t, .5)}
    return keeper(w, creeps, lambda t: creeps(2 * RUNG - t), lays, light, (5.6, who))


def polly():
    """Says it loudly, and hears it again."""
    w = Worker("Polly", "mint", ("StrawberryCap", "Head"), ("ButterflyWings", "Back"), wears=("yellow", .1, .47, 180))
    w.tool((-.44, .48, .36), (turned([(.035, 0), (.05, .1), (.13, .3), (.11, .28), (0, .2)], 9), "teal", (0, 0, -.08), 1, (90, 0, 0)), (turned([(.128, 0), (.14, .03)], 9), "white", (0, 0, .2), 1, (90, 0, 0)), (box(), "ink", (0, -.07, 0), (.03, .09, .04)), R=(0, -.08, 0))

    def call(t):
        shout = way(t, (.5, 0), (.9, 1), (1.9, 1), (2.3, 0))
        hear = way(t, (2.6, 0), (3.0, 1), (4.2, 1), (4.6, 0))
        beat = abs(wave(t / .5)) * shout
        return {**w.hold((-12 * shout, -6 * shout, 0), (.34 * shout, .13 * shout, .12 * shout)), BODY: {"turn": (-7 * shout, 0, 7 * hear), "size": 1 + .04 * beat}, HEAD: {"turn": (-6 * shout, -20 * hear, 12 * hear)},
                **hand("L", (.42, .76, .14), hear), "Eyes": SHUT if shout > .5 else {"size": 1.15} if hear > .5 else OPEN}

    def swings(t):
        """From side to side, one hand in the air, and never quiet."""
        side = wave(t / 2 / RUNG)
        free = "L" if side > 0 else "R"
        held, loose = way(abs(side), (0, 0), (.5, 1)), 1 if free == "L" else -1
        return {**reach(free, np.array((loose * .15, .84, .34)) * (1 - held) + np.array((loose * .62, .95 + .06 * wave(t * 2), 0)) * held), ROOT: {"turn": (0, 0, -17 * side), "move": (.1 * side, .03 * abs(wave(t / RUNG)), 0)},
                BODY: {"turn": (0, 14 * side, 0), **squash(.06 * wave(t / RUNG * 2))}, HEAD: {"turn": (0, 22 * side, 12 * side)}, "Foot_L": {"move": (0, .1 * max(0, side), 0)}, "Foot_R": {"move": (0, .1 * max(0, -side), 0)}, **feel(0, 20 * side, 10)}

    def shower(t):
        joy = ease(t, 2.7, 2.9) * (1 - ease(t, 3.8, 4.1))
        return {**throw(t, .7, 1.7), **throw(t, 1.2, 2.2, side="L"), HEAD: {"turn": (-10 * joy, 0, 16 * wave(t * 1.8) * joy)}, BODY: squash(.08 * abs(wave(t * 1.8)) * joy), "Eyes": SHUT if joy > .5 else OPEN}
    return keeper(w, swings, swings, shower, idle=(5, call))


def swanhild():
    """Turns her parasol. That will do for today."""
    w = Worker("Swanhild", "cloud", ("AngelWings", "Back"), wears=("white", .1, .47, 180))
    w.tool((-.5, .5, .2), pole("gold", -.12, 1.02, .014), (turned([(1, 0), (.62, .62), (0, 1)], 9), [c for c in ("white", "pink") * 40][:45], (0, .8, 0), (.44, .22, .44)), R=(0, 0, 0))

    def stroll(t):
        slow = wave(t / 7)
        return {**w.hold((-26, 30 * slow, 4 * slow - 8), (0, .02 * slow, 0)), ROOT: {"turn": (0, 0, 3 * slow)}, HEAD: {"turn": (-5, 16 * wave(t / 7, 1, .1), 4 * slow)}, "Arm_L": {"turn": (0, 0, 34 + 14 * slow)},
                "Eyes": SHUT if 1 < t < 3.2 else blink(t, 5), **feel(0, 14 * slow, 8)}

    shade = lambda t: w.hold((-8, 60 * wave(t / 2 / RUNG), 6 * wave(t / 2 / RUNG)), (.06, .2, .04))

    def glides(t):
        """One hand on the ladder would be too much: two fingers, on tiptoe, under the parasol."""
        slow = wave(t / 2 / RUNG)
        return {**reach("L", (.3, .74 + .05 * slow, .36)), ROOT: {"move": (0, .04 * wave(t / RUNG), 0), "turn": (0, 0, 4 * slow)}, "Foot_L": {"turn": (36, 0, 0), "move": (0, .05 + .05 * slow, -.02)}, "Foot_R": {"turn": (36, 0, 0), "move": (0, .05 - .05 * slow, -.02)},
                BODY: {"turn": (-4, 0, 0)}, HEAD: {"turn": (-12, 10 * slow, 4 * slow)}, "Eyes": SHUT, **feel(0, 10 * slow, 8)}

    def strews(t):
        bow = way(t, (2.7, 0), (3.2, 1), (3.6, 1), (4.1, 0))
        return {**throw(t, 1.1, 2.2, side="L"), BODY: {"turn": (20 * bow, 0, 0)}, HEAD: {"turn": (8 * bow - 6, 0, 0)}, "Eyes": SHUT if bow > .4 else OPEN}
    return keeper(w, glides, glides, strews, shade, (7, stroll))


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


def bucket_fish():
    """Whom Otto has caught and can't bring himself to cook. It has learned some tricks."""
    fish = Thing("BucketFish").joint(ROOT, (0, 0, 0)).joint("Tail", (0, -.04, 0), ROOT)  # its middle; it looks up
    fish.add(turned([(0, -.1), (.05, -.03), (.075, .05), (.05, .13), (0, .17)], 7), "orange", size=(1, 1, .8), joint=ROOT)
    for side in (1, -1):
        fish.add(ball(0), "ink", at=(.055 * side, .1, .025), size=.014, joint=ROOT, shade=0), fish.add(wing([(0, 0, .02, -.02, .01), (.09, -.04, .03, -.03, .005)]), "coral", at=(.06 * side, .03, 0), turn=(0, 0 if side > 0 else 180, 0), joint=ROOT)
    fish.add(wing([(0, 0, .02, -.02, .012), (.06, 0, .08, -.08, .01)]), "coral", at=(0, -.09, 0), turn=(0, 0, -90), joint="Tail")
    low = .17  # so that it just looks out of the bucket

    def wags(t, times=2):
        return {"Tail": {"turn": (0, 0, wave(t * times, 26))}}

    def peep(t):
        """Round and round, and a look at the weather."""
        return {ROOT: {"move": (.06 * math.sin(math.pi * t), low + .05 * wave(t / 2) ** 2, .06 * math.cos(math.pi * t)), "turn": (0, 90 * t, 0)}, **wags(t)}

    def leap(turns):
        def pose(t):
            up = hop(t, .25, .75, .75)
            return {ROOT: {"move": (0, low - .1 * landed(t, .25, 1.0) + up, .06), "turn": (0, 0, 360 * turns * ease(t, .3, .95))}, **wags(t, 5)}
        return pose

    def bob(t):
        """Blows bubbles, with its whole body."""
        beat = abs(wave(t))
        return {ROOT: {"move": (0, low + .1 * beat, .06), "turn": (0, 0, wave(t / 2, 14)), "size": (1.1 - .15 * beat, .9 + .2 * beat, 1.1 - .15 * beat)}, **wags(t, 1)}

    for clip in complete((name, seconds, lambda p, pose=pose, seconds=seconds: pose(p * seconds), 30) for name, seconds, pose in (("Idle", 4, peep), ("jump01", 1.3, leap(1)), ("jump02", 1.3, leap(-2)), ("PocoPoco", 3, bob))):
        fish.clip(*clip)
    fish.save(os.path.join(MODELS, "Workers"))


def belongings_left():
    """What two of them leave standing when they take a break."""
    bucket = Thing("Bucket")
    bucket.add(turned([(0, 0), (.14, 0), (.19, .26), (.165, .24), (0, .2)], 10), "teal").add(hose([(-.18, .25, 0), (-.12, .38, .03), (.12, .38, .03), (.18, .25, 0)], .012, 4), "iron")
    bucket.add(turned([(.175, 0), (0, .01)], 10), "drop", at=(0, .2, 0), shade=0)
    toys = Thing("Toys")
    for x, y, z, t, colour in ((0, 0, 0, 12, "sky"), (.27, 0, .06, -20, "yellow"), (.12, .22, .02, 34, "rose")):
        toys.add(box(.12), colour, at=(x, y + .11, z), size=.22, turn=(0, t, 0))
    rod = Thing("SpareRod").add(hose([(0, 0, 0), (.2, .68, .4), (.3, 1.08, .85), (.3, 1.18, 1.25)], (.05, .04, .03, .02), 5), "wood_dark")
    rod.add(hose([(.3, 1.18, 1.25), (.25, -.22, 1.3)], .012, 3), "white", shade=0).add(ball(0), "red", at=(.25, -.22, 1.3), size=.11, shade=0)
    for thing in (bucket, toys, rod):
        thing.save(os.path.join(MODELS, "Workers"))


if __name__ == "__main__":
    for shapes.coarse in (True, False):
        folk.resident(), folk.sprout(), belongings.hats(), belongings.faces(), belongings.backs()
        for make in (otto, hilda, bruno, mimi, sully, aria, finn, wanda, sunny, coco, flora, rocky, steamy, melody, paige, robin, olivia, polly, swanhild):
            make()
    dandelion(), bucket_fish(), belongings_left()
