"""The special visitors. From the island's start view one is twenty pixels high, so each has an outline and a gait of its own:
a lance, a roof, a heart, a tower and a disc; one marches, glides, skips, waddles and scurries.

They have the joints of all folk, and all in one material. What sways on their heads follows the joints of a sprout.
"""
import os

import folk
from belongings import FEATHER, HEART, STAR, pair
from kit import *
from kit import shapes
from kit.clips import bask, drowse, greet, jump, jump_twice, turn
from kit.posing import *
from kit.thing import MODELS
from workers import HAND, SHOULDER, Worker, pole


def along(*poses):
    """Poses on top of each other: turns and moves add up, sizes multiply."""
    whole = {}
    for pose in poses:
        for joint, part in pose.items():
            if joint == "Sprout":
                whole[joint] = part
                continue
            known = whole.setdefault(joint, {})
            for way_, value in part.items():
                value = triple(value)
                known[way_] = value if way_ not in known else known[way_] * value if way_ == "size" else known[way_] + value
    return whole


# What all of them do now and then.

def yawn(t):
    """In, and in, and out. A hand comes too late."""
    breath, out = way(t, (.2, 0), (1.5, 1), (1.8, 1), (2.3, 0)), way(t, (1.9, 0), (2.3, 1), (2.9, 1), (3.6, 0))
    late = way(t, (2.2, 0), (2.6, 1), (3.0, 1), (3.5, 0))
    return {BODY: {**squash(.10 * out - .16 * breath), "turn": (-8 * breath + 6 * out, 0, 0)}, HEAD: {"turn": (-20 * breath + 8 * out, 0, 8 * late)},
            **arms((0, 0, 112 * breath), (-96 * late, 46 * late, -112 * breath), 1 + .4 * max(breath, late)), "Eyes": SHUT if .7 < t < 3.2 else blink(t, 3.4), **feel(0, 0, 30 * breath)}


def gift(t):
    """It must be here somewhere. No … there! And up with all of it, two and a half seconds after the search began."""
    seek, fling = way(t, (.1, 0), (.5, 1), (2.0, 1), (2.25, 0)), way(t, (2.38, 0), (2.55, 1), (3.2, 1), (3.7, 0))
    side, dig = way(t, (.3, 0), (.6, 1), (1.0, 1), (1.3, -1), (2.0, -1), (2.2, 0)), abs(wave(t / .5)) * seek
    return {ROOT: {"move": (0, hop(t, 2.45, .5, .45), 0)}, BODY: {"turn": (16 * seek - 10 * fling, 26 * side, 0), **squash(.08 * dig + crouch(t, 2.45, .3) + landed(t, 2.95))},
            HEAD: {"turn": (12 * seek - 18 * fling, 18 * side, 0)}, **arms((34 * seek - 40 * fling, 0, 20 * dig + 100 * fling), (34 * seek - 40 * fling, 0, -20 * dig - 100 * fling), 1 + .5 * fling),
            "Eyes": SHUT if 2.6 < t < 3.5 else blink(t, 1.1), **feel(0, 0, 24 * fling)}


def kisses(t):
    """One for you, one for you, one for you, one for you; and one for everybody."""
    ones = [(at, way(t, (at - .3, 0), (at - .05, 1), (at + .12, 0))) for at in (.7, 1.1, 1.5, 1.9)]
    left, right = ones[0][1] + ones[2][1], ones[1][1] + ones[3][1]
    hold, give = way(t, (2.2, 0), (2.8, 1), (3.3, 1), (3.5, 0)), way(t, (3.35, 0), (3.55, 1), (4.1, 1), (4.6, 0))
    return {ROOT: {"move": (0, hop(t, 3.45, .5, .45), 0), "turn": (0, 22 * (left - right), 0)}, BODY: {"size": 1 + .12 * hold * abs(wave(t / .5)), "turn": (8 * (left + right) - 5 * hold, 0, 8 * (right - left))}, HEAD: {"turn": (0, 0, 10 * (left - right))},
            **arms((-100 * left - 50 * hold - 60 * give, -62 * hold, 20 * left + 70 * give), (-100 * right - 50 * hold - 60 * give, 62 * hold, -20 * right - 70 * give), 1 + .4 * max(left, right, hold) + .6 * give),
            "Eyes": SHUT if left + right > .3 or hold > .2 or give > .2 else OPEN, **feel(0, 0, 24 * give)}


def look(t):
    """A hand over the eyes: from one end of the sea to the other."""
    hold, round_ = ease(t, .1, .5) * (1 - ease(t, 3.1, 3.6)), way(t, (.5, 0), (1.0, 1), (1.6, 1), (2.4, -1), (3.0, -1), (3.5, 0))
    return {ROOT: {"turn": (0, 30 * round_, 0), "move": (0, .05 * hold, 0)}, BODY: {"turn": (10 * hold, 20 * round_, 0)}, HEAD: {"turn": (-4 * hold, 24 * round_, 0)},
            "Arm_R": {"turn": (-120 * hold, 30 * hold, 0), "size": 1 + .5 * hold}, "Arm_L": {"turn": (0, 0, 20 * hold)}, "Eyes": blink(t, .3, 2.0)}


def look_sky(t):
    """Follows a cloud until it is behind."""
    up, over = ease(t, .1, .7) * (1 - ease(t, 3.3, 3.8)), way(t, (.7, -1), (3.0, 1))
    back = way(t, (2.6, 0), (3.0, 1), (3.2, 1), (3.5, 0))
    return {BODY: {"turn": (-14 * up - 8 * back, 18 * over * up, 0), **squash(-.08 * up)}, HEAD: {"turn": (-22 * up, 24 * over * up, 0)}, **both(14 * up, 26 * up + 60 * back, 0, 1 + .3 * back),
            "Eyes": {"size": 1 + .15 * up} if not .4 < t - 1.5 < .52 else SHUT}


def restless(t):
    """From foot to foot: is it time? Is it time now?"""
    on = ease(t, 0, .3) * (1 - ease(t, 3.0, 3.4))
    tap, peer = wave(t / .4), way(t, (1.0, 0), (1.2, 1), (1.9, 1), (2.1, 0))
    return {ROOT: {"turn": (0, 0, 7 * tap * on)}, BODY: {"turn": (8 * peer, 16 * wave(t / 1.6) * on * (1 - peer), 0)}, HEAD: {"turn": (10 * peer, 20 * peer, -6 * tap * on)},
            "Foot_L": {"move": (0, .08 * max(0, tap) * on, 0)}, "Foot_R": {"move": (0, .08 * max(0, -tap) * on, 0)}, **arms((-70 * peer, -30 * peer, 16 * on), (0, 0, -16 * on), 1 + .3 * peer), "Eyes": blink(t, .6, 2.3)}


class Visitor(Worker):
    def __init__(self, name, profile, colour, tall=1.0, wide=1.0, eyes=.70, soft=(.38, .58), feet="ink"):
        """A body from (radius, height) pairs, its face at the height `eyes`. `tall` and `wide` place the joints."""
        Thing.__init__(self, name)
        radius = lambda y: float(np.interp(y, [h for _, h in profile], [r for r, _ in profile]))
        folk.skeleton(self, tall, wide, eyes / tall, radius(eyes) / wide)
        self.shoulder, self.radius, self.sway = SHOULDER * (wide, tall, wide), radius, 1
        self.face = folk.Face(self, profile)
        self.add(turned(profile, folk.SIDES), colour, smooth=True, shade=.2, joint=folk.soft(*soft))
        self.feet(feet, wide)

    def top(self, height, long=.2):
        """Where something grows out of the head, and where it bends."""
        folk.stem(self, (0, height, 0), (0, height + long, 0), "Prop_Head")

    def feet(self, colour, wide):
        for s, side in ((1, "L"), (-1, "R")):
            self.add(ball(1), colour, at=(s * .15 * wide, .075, .04), size=(.115, .075, .15), smooth=True, shade=.2, joint=f"Foot_{side}")

    def arms(self, colour, thick=1.0):
        for s, side in ((1, "L"), (-1, "R")):
            points = [self.shoulder * (s, 1, 1) + np.array(p) * (s, 1, 1) for p in ((-.02, .02, -.01), (.08, -.05, .02), (.14, -.14, .05), HAND)]
            self.add(hose(points, [thick * r for r in (.06, .065, .06, .03)], 6), colour, smooth=True, shade=.1, joint=f"Arm_{side}")

    def looks(self, y, apart=.135, size=.066, cheeks=1.0, smile=.045, blush="blush"):
        for s in (1, -1):
            self.face.eye(s * apart, y, size)
            self.face.spot(blush, s * apart * 1.6, y - .085, .052 * cheeks, .032 * cheeks, .008)
        self.face.line([(smile * x, y - .06 - .024 * d) for x, d in ((-1, 0), (-.53, .75), (0, 1), (.53, .75), (1, 0))], .014)

    def wears(self, joint, *parts):
        """Parts like those of a tool, in the model's own metres."""
        for shape, colour, at, size, *turned_ in parts:
            self.add(shape, colour, at=at, size=size, turn=turned_[0] if turned_ else (0, 0, 0), joint=joint)
        return self

    def swings(self, seconds, pose, loops):
        """What it has on its head is heavier than a sprout."""
        whole = springy(seconds, pose, loops)

        def calmed(p):
            result = whole(p)
            for joint in ("Sprout", "Bone043"):
                result[joint] = {**result[joint], "turn": np.array(result[joint]["turn"]) * self.sway}
            return result
        return calmed

    def moves(self, walk, idle, greeting, always=lambda pose: pose):
        """`walk`, `idle` and `greeting` are theirs, each of seconds and a pose; all else is common. `always` changes every pose."""
        if shapes.coarse:
            return self.save()
        common = (("Drowse", 7.6, drowse), ("Yawn", 3.8, yawn), ("Throw", 4.0, gift), ("Heart", 4.8, kisses), ("Jump01", 1.1, jump), ("Jump02", 1.9, jump_twice),
                  ("Look", 3.8, look), ("LookSky", 4.0, look_sky), ("Restless", 3.5, restless), ("Photosynthesis", 3.0, bask), ("HandWigWag", 2.7, greet), ("Idle", *idle))
        clips = [("MN_BS_00_" + name, seconds, pose, False) for name, seconds, pose in common]
        clips += [("MN_BS_00_TurnStep", .7, turn, True), ("Welcome", *greeting, False), ("MN_BS_00_Walk", *walk, True), ("MN_BS_00_Walk02", *walk, True)]
        for clip in complete((name, seconds, self.swings(seconds, lambda t, pose=pose: always(pose(t)), loops), round(seconds * (25 if seconds < 1.3 else 12)))
                             for name, seconds, pose, loops in clips):
            self.clip(*clip, [] if clip[0] == "Welcome" else None)
        return self.save(os.path.join(MODELS, "Visitors"))


def sparkle():
    """A knight without a dragon, but with a duster. His mail is made of sequins, and he knows how many there are."""
    profile = [(0, .10), (.17, .13), (.25, .30), (.275, .55), (.27, .74), (.285, .92), (.27, 1.06), (.2, 1.2), (.1, 1.28), (0, 1.3)]
    v = Visitor("SirSparkle", profile, "cream", 1.28, .8, .98, (.62, .80), "iron")
    v.looks(.98, .105, .056)
    mail = [(0, .09), (.19, .11), (.255, .20), (.295, .30), (.31, .40), (.315, .50), (.312, .59), (.30, .68), (.278, .77), (.25, .84)]
    v.add(turned(mail, 14), [c for c in ("white", "#c3d6e8", "cloud", "#a9bfd6", "foam", "#e9d9f5", "#b7cbe0", "white", "#d3e2f0", "#fbe9c9", "#b1c6dc") * 40][:14 * 9], shade=.1, joint=folk.soft(.66, .84))
    # The helmet leaves the face free.
    edge = [(62, .84, .30), (64, .96, .31), (56, 1.08, .29), (38, 1.17, .235), (0, 1.25, .16)]
    rows = [[(r * math.sin(a), y, r * math.cos(a)) for a in np.radians(np.linspace(gap, 360 - gap, 11))] for gap, y, r in edge]
    v.add(skinned(rows + [[(0, 1.34, 0)] * 11]), "#aebfd4", shade=.1, joint=HEAD)
    v.add(hose([row[0] for row in rows] + [row[-1] for row in rows[-2::-1]], .02, 5), "gold", joint=HEAD)
    v.top(1.32, .16)
    v.wears("Sprout", (ball(0), "gold", (0, 1.33, 0), .05))
    v.add(hose(smooth_line([(0, 1.33, .02), (0, 1.56, .03), (0, 1.68, -.12), (0, 1.58, -.32), (0, 1.4, -.42)], 2), (.03, .06, .1, .12, .125, .12, .1, .07, .02), 6), "rose", smooth=True, shade=.2,
          joint=lambda p: {"Sprout": 1} if p[1] < 1.45 and p[2] > -.1 else {"Bone043": 1})
    v.arms("#aebfd4", .9)
    v.tool((-.47, .62, .16), pole("gold", -.55, 1.35, .026), (ball(0), "gold", (0, -.55, 0), .045), *((ball(1), c, (.09 * math.sin(a), 1.34 + h, .09 * math.cos(a)), r) for a, h, r, c in (
        (0, 0, .15, "pink"), (2.1, .02, .15, "petal"), (4.2, .04, .15, "pink"), (0, .17, .14, "petal"), (0, -.12, .1, "rose"))), R=(0, 0, .02))

    def march(t):
        """Knees up, and a look down to both sides of the way: one never knows where a sequin lies."""
        p = t / 1.0
        lift = {side: max(0, wave(p, 1, late)) for side, late in (("L", 0), ("R", .5))}
        reach_ = {side: -.2 * math.cos(2 * math.pi * (p - late)) for side, late in (("L", 0), ("R", .5))}
        return {BODY: {"move": (0, .05 * abs(wave(p)), 0), "turn": (-5, 5 * wave(p), 0)}, HEAD: {"turn": (4, 14 * wave(p), 0)}, "Arm_L": {"turn": (-62 * wave(p), 0, 10), "size": 1.2},
                **{f"Foot_{side}": {"move": (0, .26 * lift[side], reach_[side] + .1 * lift[side]), "turn": (-24 * lift[side], 0, 0)} for side in "LR"}, **v.hold((3 * wave(p), 0, 0), (0, .05 * abs(wave(2 * p)), 0))}

    def polish(t):
        """Dusts the air before him, holds it against the light, and it will do."""
        work, done = ease(t, .4, .9) * (1 - ease(t, 3.0, 3.5)), way(t, (3.4, 0), (3.7, 1), (4.4, 1), (4.8, 0))
        rub = wave(t / .5) * work
        return {BODY: {"turn": (8 * work, 0, 5 * rub)}, HEAD: {"turn": (12 * done - 10 * work, 0, 10 * done)}, "Arm_L": {"turn": (0, 0, 22 * work + 40 * done)},
                **v.hold((46 * work, 0, 18 * rub), (.16 * work, .16 * work, .16 * work)), "Eyes": SHUT if done > .4 else blink(t, .3, 2.0)}

    def bow(t):
        """So deep that the plume sweeps the floor."""
        down = way(t, (.7, 0), (1.1, 1), (1.5, 1), (2.0, 0))
        return {ROOT: {"move": (0, hop(t, .05, .5, .5), 0)}, BODY: {"turn": (40 * down, 0, 0), **squash(landed(t, .55))}, HEAD: {"turn": (14 * down, 0, 0)}, "Arm_L": {"turn": (-70 * down, -60 * down, 0), "size": 1 + .3 * down},
                **v.hold((-40 * down, 0, -20 * down), (-.1 * down, .04, -.1 * down)), "Eyes": SHUT if down > .5 else OPEN}
    v.sway = .8
    return v.moves((1.0, march), (5.2, polish), (3.0, bow), lambda pose: pose if "Tool" in pose else {**pose, **v.hold()})


def skinned(rows):
    """A sheet with two sides through rows of places, from the bottom up."""
    wide = len(rows[0])
    return two_sided((np.concatenate(rows), shapes.skin([list(range(k * wide, (k + 1) * wide)) for k in range(len(rows))], closed=False)), .015)


def ledger():
    """Carries her accounts where nobody else can look into them. They never shake, and so neither does she."""
    profile = [(0, .05), (.56, .055), (.575, .09), (.49, .24), (.36, .44), (.235, .62), (.215, .70), (.28, .80), (.315, .93), (.29, 1.08), (.17, 1.2), (0, 1.24)]
    v = Visitor("MadameLedger", profile, lambda m: "teal" if m[1] < .14 else "navy" if m[1] < .70 else "cream", 1.2, .85, .97, (.66, .80), "red")
    v.looks(.97, .115, .056, smile=.035)
    hair = [[(r_ * math.sin(a), y, r_ * math.cos(a)) for a in np.radians(np.linspace(gap, 360 - gap, 9))] for gap, y, r_ in ((80, .80, .295), (72, .93, .33), (58, 1.08, .305), (30, 1.2, .18))]
    v.add(skinned(hair), "wood_dark", smooth=True, joint=HEAD)
    for s in (1, -1):  # her glasses
        v.add(ring(1, .14, 12, 4), "gold", at=(s * .115, .97, v.radius(.97) - .005), size=.082, turn=(76, s * 21, 0), joint=HEAD)
    v.add(tube(4), "gold", at=(-.04, .975, .325), size=(.009, .08, .009), turn=(0, 0, -90), joint=HEAD)
    v.add(ring(1, .16, 14, 5), "white", at=(0, .715, 0), size=.225, joint="Bip001 Spine2")
    v.wears("Bip001 Spine2", (ball(0), "red", (0, .70, .245), (.05, .05, .03)), *((ball(0), "gold", (0, y, r), .026) for y, r in ((.58, .27), (.48, .345), (.38, .41))))
    v.arms("navy", .85)
    # The book lies on her head like a roof, the pages down, and a pen marks the place.
    v.top(1.24, .14)
    for s in (1, -1):
        v.wears("Prop_Head", (box(.04), "red", (s * .27, 1.235, 0), (.60, .045, .66), (0, 0, -s * 22)), (box(.02), "white", (s * .25, 1.185, 0), (.50, .07, .59), (0, 0, -s * 22)),
                (box(.02), "gold", (s * .50, 1.145, .25), (.13, .055, .17), (0, 0, -s * 22)), (box(.02), "gold", (s * .50, 1.145, -.25), (.13, .055, .17), (0, 0, -s * 22)))
    v.wears("Prop_Head", (tube(8), "red", (0, 1.335, -.33), (.05, .66, .05), (90, 0, 0)))
    v.wears("Sprout", (FEATHER, "white", (.02, 1.34, -.06), (.62, .95, 1.2), (0, 0, 68)), (tube(4), "honey", (.02, 1.28, -.06), (.014, .3, .014), (0, 0, -22)))

    def glide(t):
        """As if on wheels. Only the hem knows that there are feet."""
        p = t / 1.2
        return {BODY: {"turn": (0, 9 * wave(p), 0), "size": (1 + .03 * wave(2 * p), 1, 1 - .03 * wave(2 * p))}, HEAD: {"turn": (0, -9 * wave(p), 0)}, **arms((-14, 0, 34 + 6 * wave(p)), (-14, 0, -34 + 6 * wave(p)), 1.1),
                "Foot_L": {"move": (0, 0, .30 + .22 * wave(p))}, "Foot_R": {"move": (0, 0, .30 - .22 * wave(p))}}

    def reckon(t):
        """Counts on her fingers, arrives at a smile, and straightens the book."""
        count, glad, set_ = ease(t, .3, .6) * (1 - ease(t, 2.4, 2.7)), way(t, (2.6, 0), (2.9, 1), (3.3, 1), (3.6, 0)), way(t, (3.6, 0), (4.0, 1), (4.5, 1), (4.9, 0))
        tick = abs(wave(t / .8)) * count
        return {BODY: {"turn": (0, 0, 4 * glad)}, HEAD: {"turn": (6 * count, 8 * count, 0)}, **arms((-70 * count, -24 * count, 120 * set_), (-70 * count - 26 * tick, 24 * count, -120 * set_), 1 + .2 * count + .6 * set_),
                "Eyes": SHUT if glad > .3 else blink(t, .9, 1.8, 4.2)}

    def curtsy(t):
        """The skirt goes down, the book stays level."""
        down = way(t, (.6, 0), (1.1, 1), (1.9, 1), (2.4, 0))
        return {ROOT: {"turn": (0, 360 * ease(t, 0, .7), 0)}, BODY: {**squash(.20 * down)}, HEAD: {"size": (1 / (1 + .12 * down), 1 / (1 - .2 * down), 1 / (1 + .12 * down))},
                **both(-10 * down, 58 * down, 0, 1 + .3 * down), "Eyes": SHUT if down > .5 else OPEN}
    v.sway = .5
    return v.moves((1.2, glide), (5.2, reckon), (2.8, curtsy))


LETTER = (box(.04), "white", (0, 0, 0), (.24, .17, .025)), (HEART, "red", (0, 0, .02), (.04, .04, .05))


def rosy():
    """Everybody's cousin. Her heart is as large as she is, and it is not hidden."""
    profile = [(0, .07), (.25, .10), (.40, .24), (.46, .43), (.45, .58), (.40, .74), (.29, .90), (.13, 1.0), (0, 1.02)]
    v = Visitor("CousinRosy", profile, "pink", 1, 1.2, .64, (.30, .46), "rose")
    v.looks(.64, .15, .07, 1.75, .05, "#f0566f")
    v.arms("pink")
    v.top(1.0, .22)
    v.add(hose([(0, .97, 0), (.012, 1.1, 0), (0, 1.24, 0)], (.04, .034, .03), 6), "leaf", smooth=True, joint="Sprout")
    v.wears("Sprout", *((wing([(0, 0, .02, -.02, .015), (.1, .05, .08, -.08, .03), (.24, .04, .01, -.01, .01)]), "leaf", (0, 1.1, 0), (s, 1, 1)) for s in (1, -1)))
    lobes = [(0, -1), (.42, -.62), (.80, -.18), (1, .22), (.94, .58), (.68, .80), (.36, .78), (.1, .58), (0, .44)]
    outline = lobes + [(-x, y) for x, y in lobes[-2:0:-1]]
    v.add(slab(outline, .55, .22), "rose", at=(0, 1.66, 0), size=(.52, .50, .52), smooth=True, shade=.18, joint="Bone043")
    v.wears("Bone043", (ball(1), "petal", (-.27, 1.84, .13), (.10, .07, .03), (0, 0, 35)))
    # A bag for her letters, and one of them is just being delivered.
    strap = [(.45, .60, .08), (.38, .49, .28), (.22, .40, .42), (0, .33, .455), (-.27, .28, .36), (-.43, .28, .1)]
    v.add(hose(strap, .024, 5), "red", joint="Bip001 Spine2")
    v.wears("Bip001 Spine2", (box(.12), "red", (-.47, .27, .06), (.15, .26, .30)), (box(.05), "white", (-.47, .41, .02), (.03, .16, .2), (0, 0, 10)), (box(.05), "cream", (-.44, .43, .1), (.03, .14, .2), (0, 0, -8)))
    v.tool((.60, .42, .22), *LETTER, L=(-.05, -.03, -.02))

    def skip(t):
        """Twice on each foot, and the heart comes after."""
        p = t / 1.2
        beat = 2 * p % 1
        high = .26 * math.sin(math.pi * min(1, beat / .62)) if beat < .62 else .09 * math.sin(math.pi * (beat - .62) / .38)
        left = p % 1 < .5
        knee = math.sin(math.pi * min(1, beat / .62)) if beat < .62 else 0
        raised, other = ("L", "R") if left else ("R", "L")
        side = wave(p)
        return {ROOT: {"move": (0, high, 0)}, BODY: {"turn": (5, 14 * side, 8 * side), **squash(.10 * (1 - min(1, high / .1)) - .03)}, HEAD: {"turn": (-6, -8 * side, 0)},
                f"Foot_{raised}": {"move": (0, .16 * knee, .18 * knee)}, f"Foot_{other}": {"move": (0, 0, -.12 * knee), "turn": (36 * knee, 0, 0)}, **arms((-66 * side, 0, 30), (66 * side, 0, -30), 1.2)}

    def blush(t):
        """Somebody has been embarrassed somewhere. She takes it on, and peeps out from behind her hands."""
        hide, peep = ease(t, .5, .9) * (1 - ease(t, 3.6, 4.1)), way(t, (1.9, 0), (2.1, 1), (2.7, 1), (2.9, 0))
        twist = wave(t / .9) * hide
        return {ROOT: {"turn": (0, 16 * twist, 0)}, BODY: {"turn": (10 * hide, 0, 5 * twist), **squash(.06 * hide)}, HEAD: {"turn": (8 * hide, 0, 6 * twist)},
                **arms((-92 * hide, -40 * hide + 42 * peep, 0), (-92 * hide, 40 * hide, 0), 1 + .7 * hide), "Eyes": OPEN if peep > .2 or hide < .3 else SHUT}

    def meant(t):
        """You! Yes, you."""
        up, give = way(t, (.1, 0), (.4, 1), (1.2, 1), (1.5, 0)), way(t, (1.3, 0), (1.7, 1), (2.6, 1), (3.0, 0))
        return {ROOT: {"move": (0, hop(t, .05, .5, .55) + hop(t, .65, .4, .24), 0)}, BODY: {"turn": (12 * give, 0, 0), **squash(landed(t, .55, 1.05))}, HEAD: {"turn": (-6 * give, 0, 12 * give)},
                **arms((-70 * give, 0, 110 * up + 20 * give), (-70 * give, 0, -110 * up - 20 * give), 1 + .5 * max(up, give)), "Eyes": SHUT if .3 < t < 1.4 or give > .6 else OPEN}

    def letter(pose):
        """The letter is in her left hand, wherever that is."""
        arm = pose.get("Arm_L", {})
        spin, long = rotation(arm.get("turn", (0, 0, 0))), np.array(triple(arm.get("size", 1)))
        grip = np.array((.05, .03, .02))
        hand_ = v.shoulder + arm.get("move", 0) + spin @ (long * HAND)
        return {**pose, "Tool": {"move": hand_ + grip - v.at, "turn": (0, 0, 0)}}
    v.sway = .55
    return v.moves((1.2, skip), (4.8, blush), (3.2, meant), letter)


def velvet():
    """Eleven pillows, and the twelfth is whoever stands still long enough."""
    profile = [(0, .06), (.40, .08), (.60, .22), (.655, .40), (.60, .56), (.46, .70), (.38, .82), (.30, .95), (.15, 1.05), (0, 1.07)]
    v = Visitor("BaronVelvet", profile, lambda m: "purple" if m[1] < .60 else "lavender", 1, 1.7, .80, (.50, .66), "navy")
    v.looks(.80, .12, .052, 1, .001)
    v.wears(HEAD, *pair(hose([(0, .004, .012), (.07, -.016, .006), (.16, -.006, -.03), (.24, .07, -.08)], (.03, .055, .036, .004), 6), "white", 0, .705, .465, 1), (ball(1), "rose", (0, .745, .475), (.052, .042, .04)))
    collar = [(r * math.sin(a), .60 + .02 * math.cos(a), r * math.cos(a)) for a, r in ((a, .555) for a in np.linspace(0, 2 * math.pi, 17))]
    v.add(hose(collar, .075, 6), "white", smooth=True, joint="Bip001 Spine2")
    v.add(hose([(0, .56, .60), (0, .40, .67), (0, .22, .62), (0, .12, .50)], (.06, .06, .06, .05), 6), "white", smooth=True, joint=BODY)
    v.wears("Bip001 Spine2", (STAR, "gold", (0, .50, .665), .085), *((ball(0), "ink", (.60 * math.sin(a), .62, .60 * math.cos(a)), .022) for a in np.arange(.4, 6.2, .72)))
    v.arms("purple", 1.3)
    v.top(1.05, .6)
    dice, high, tower = random.Random(11), 1.06, lambda p: {"Sprout": float(np.clip(1.25 - (p[1] - 1.0) / 1.4, 0, 1)), "Bone043": float(np.clip((p[1] - 1.0) / 1.4 - .25, 0, 1))}
    soft, faces = turned([(0, -1), (.66, -.92), (1, 0), (.66, .92), (0, 1)], 8)
    corner = np.hypot(soft[:, 0], soft[:, 2]) > .9  # the seam, which is drawn out to four corners
    pillow = np.where((corner & (np.abs(soft[:, 0] * soft[:, 2]) > .3))[:, None], soft * (1.2, 1, 1.2), soft), faces
    for k, colour in enumerate(("rose", "cream", "teal", "lilac", "honey", "white", "coral", "sky", "peach", "mint", "red")):
        wide = .42 - .015 * k
        v.add(pillow, colour, at=(dice.uniform(-.05, .05), high + .07, dice.uniform(-.04, .04)), size=(wide, .092, wide * .9), turn=(dice.uniform(-4, 4), dice.uniform(-26, 26), dice.uniform(-5, 5)), smooth=True, shade=.3, joint=tower)
        high += .135

    def waddle(t):
        """First one half of him, then the other, and the tower last."""
        p = t / 1.5
        side, foot = wave(p), lambda late: {"move": (0, .12 * max(0, wave(p, 1, late)), -.26 * math.cos(2 * math.pi * (p - late)))}
        return {ROOT: {"turn": (0, 0, -11 * side)}, BODY: {"turn": (0, 16 * wave(p, 1, .1), 0), **squash(.06 * wave(2 * p, 1, .1))}, HEAD: {"turn": (0, -10 * side, 6 * side)}, **arms((-12, 0, 34 + 16 * side), (-12, 0, -34 + 16 * side), 1.1),
                "Foot_L": foot(0), "Foot_R": foot(.5)}

    def balance(t):
        """The ninth one slips. It always is the ninth."""
        slip, hold = way(t, (.6, 0), (1.1, 1), (1.7, -.9), (2.3, .6), (2.9, -.3), (3.4, 0)), ease(t, .6, .9) * (1 - ease(t, 3.2, 3.7))
        sigh = way(t, (3.5, 0), (3.9, 1), (4.4, 1), (4.8, 0))
        return {ROOT: {"move": (.12 * slip, 0, 0), "turn": (0, 0, -7 * slip)}, BODY: {"turn": (-4 * hold, 0, 0), **squash(.08 * sigh)}, HEAD: {"turn": (-8 * hold, 0, 8 * slip)}, **both(0, 84 * hold, 0, 1 + .5 * hold),
                "Eyes": {"size": 1 + .2 * hold} if hold > .2 else SHUT if sigh > .3 else OPEN, "Foot_L": {"move": (0, .1 * max(0, slip), 0)}, "Foot_R": {"move": (0, .1 * max(0, -slip), 0)}, "Sprout": (0, -9 * slip, 0, 1)}

    def at_home(t):
        """Arms wide: he has arrived, and would like to lie down."""
        open_, nod = ease(t, .6, 1.0) * (1 - ease(t, 2.4, 2.9)), way(t, (1.3, 0), (1.6, 1), (1.9, 1), (2.2, 0))
        return {ROOT: {"move": (0, hop(t, .05, .5, .25), 0)}, BODY: {"turn": (14 * nod, 0, 0), **squash(1.2 * landed(t, .55))}, HEAD: {"turn": (-6 * nod, 0, 0)}, **both(-20 * open_, 80 * open_, 0, 1 + .5 * open_), "Eyes": SHUT if open_ > .5 else OPEN}
    v.sway = .16
    return v.moves((1.5, waddle), (5.2, balance), (3.2, at_home))


def tick():
    """Carries the time on her back, and there is always some left."""
    profile = [(0, .07), (.24, .09), (.34, .22), (.345, .36), (.32, .48), (.305, .60), (.24, .74), (.11, .83), (0, .85)]
    v = Visitor("GrannyTick", profile, lambda m: "coral" if m[1] < .42 else "cream", .8, .92, .575, (.32, .46), "wood_dark")
    v.looks(.575, .115, .05, 1.1, .04)
    for s in (1, -1):
        v.add(ring(1, .16, 12, 4), "ink", at=(s * .115, .575, .305), size=.078, turn=(76, s * 21, 0), joint=HEAD)
    v.add(tube(4), "ink", at=(-.04, .58, .318), size=(.009, .08, .009), turn=(0, 0, -90), joint=HEAD)
    v.add(turned([(.30, .69), (.33, .62), (.29, .75), (.2, .85), (.08, .90), (0, .91)][2:], 12), "white", at=(0, .005, -.03), size=(1, 1, 1.02), smooth=True, joint=HEAD)
    v.top(.88, .08)
    v.wears("Sprout", (ball(1), "white", (0, .97, -.05), (.155, .13, .155)), (tube(4), "teal", (-.24, .93, -.05), (.014, .48, .014), (0, 0, -80)))
    # A shawl, and on it the clock.
    shawl = [(.40 * math.sin(a), .43 - .05 * math.cos(a), .385 * math.cos(a)) for a in np.linspace(0, 2 * math.pi, 17)]
    v.add(hose(shawl, .06, 6), "lilac", smooth=True, joint="Bip001 Spine2")
    v.wears("Bip001 Spine2", (ball(0), "gold", (0, .385, .44), .045))
    v.arms("coral", .9)
    back = np.array((0, .62, -.46))

    def on_clock(shape, colour, x, y, out, size, spin=0, joint="Bip001 Spine2"):
        """Upright on the face that looks back: x to the right of who reads it."""
        place = back + rotation((12, 0, 0)) @ np.array((-x, y, -out))
        v.add(shape, colour, at=place, size=size, turn=(12, 0, spin), joint=joint)
    disc = lambda r, thick: slab([(r * math.sin(a), r * math.cos(a)) for a in np.arange(18) * -2 * math.pi / 18], thick, .06)
    on_clock(disc(.56, .17), "gold", 0, 0, 0, 1)
    on_clock(disc(.47, .05), "white", 0, 0, .085, 1)
    for k in range(12):
        a = math.pi * k / 6
        on_clock(box(), "red" if k % 3 == 0 else "ink", .39 * math.sin(a), .39 * math.cos(a), .115, (.03, .09 if k % 3 == 0 else .05, .02), 30 * k)
    on_clock(box(), "ink", .09, .05, .125, (.045, .22, .02), 60)
    v.joint("Hand", back + rotation((12, 0, 0)) @ np.array((0, 0, -.14)), "Bip001 Spine2")
    on_clock(slab([(-.02, -.08), (.02, -.08), (.012, .36), (-.012, .36)], .02), "red", 0, 0, .14, 1, 0, "Hand")
    for s in (1, -1):  # bells: it is an alarm clock, but she has never set it
        on_clock(ball(1), "red", s * .25, .60, 0, (.15, .12, .12), s * 24)
    on_clock(tube(5), "iron", 0, .54, 0, (.02, .16, .02))
    v.tool((-.44, .26, .22), pole("wood", -.26, .26, .022), (hose([(0, .25, 0), (0, .32, .02), (0, .34, .07), (0, .29, .10)], .022, 5), "wood", (0, 0, 0), 1), R=(0, .2, .02))

    def scurry(t):
        """Tick to the left, tock to the right, and nobody can keep up."""
        p = t / .5
        side, foot = max(-1, min(1, 1.6 * wave(p))), lambda late: {"move": (0, .09 * max(0, wave(p, 1, late)), -.2 * math.cos(2 * math.pi * (p - late)))}
        return {ROOT: {"turn": (0, 0, -15 * side)}, BODY: {"turn": (8, 0, 0)}, HEAD: {"turn": (0, 0, 10 * side)}, "Arm_L": {"turn": (-50 * side, 0, 20), "size": 1.1}, "Foot_L": foot(0), "Foot_R": foot(.5), **v.hold((26 * side, 0, 0), (0, .06 + .05 * side, .06 * side))}

    def spare(t):
        """Looks over her shoulder what time it is. Plenty."""
        turned_, glad = way(t, (.4, 0), (.9, 1), (2.2, 1), (2.7, 0)), way(t, (2.8, 0), (3.1, 1), (4.0, 1), (4.4, 0))
        return {ROOT: {"turn": (0, 20 * turned_, 0)}, BODY: {"turn": (-6 * turned_, 24 * turned_, 0)}, HEAD: {"turn": (-8 * turned_, 52 * turned_, 12 * wave(t / .8) * glad)}, "Arm_L": {"turn": (0, 0, 40 * glad), "size": 1 + .2 * glad},
                "Eyes": SHUT if glad > .3 else blink(t, .4, 1.6)}

    def come(t):
        """Waves with the stick: sit down, there is time."""
        lift = way(t, (.6, 0), (1.0, 1), (2.4, 1), (2.9, 0))
        return {ROOT: {"move": (0, hop(t, .05, .5, .4), 0)}, BODY: {"turn": (-10 * lift, 0, 6 * lift), **squash(landed(t, .55))}, HEAD: {"turn": (-6 * lift, 0, 10 * wave(t / .9) * lift)}, "Arm_L": {"turn": (0, 0, 60 * lift), "size": 1 + .4 * lift},
                **v.hold((0, 0, (50 + 22 * wave(t / .6)) * lift), (-.14 * lift, .52 * lift, 0)), "Eyes": SHUT if 1.0 < t < 2.3 else OPEN}

    def bent(pose):
        """Her back isn't what it was."""
        pose = pose if "Tool" in pose else {**pose, **v.hold()}
        return along(pose, {BODY: {"turn": (15, 0, 0)}, HEAD: {"turn": (-15, 0, 0)}})
    v.sway = .3
    return v.moves((.5, scurry), (4.8, spare), (3.2, come), bent)


def handful(name, count, make, dice):
    """What flies out of both hands, comes down around them, hops once more and is gone."""
    thing = Thing(name)
    ways = []
    for k in range(count):
        thing.joint(f"Piece_{k}", (0, 0, 0))
        make(thing, f"Piece_{k}", k)
        a, far = 2 * math.pi * k / count + dice.uniform(-.3, .3), dice.uniform(.9, 1.7)
        ways.append((a, far, dice.uniform(1.5, 2.5), dice.uniform(-500, 500), dice.uniform(0, .16)))

    def fly(t):
        pose = {}
        for k, (a, far, high, spin, late) in enumerate(ways):
            u = t - 2.5 - late
            fall = 2 * math.sqrt(high / 9) + .35  # seconds until the ground, about a metre below the hands
            ground = -.95
            share = min(1, max(0, u / fall))
            y = ground * share ** 2 + 4 * high * share * (1 - share) * .8 + hop(u, fall, .4, .3)
            out = far * share + .25 * min(1, max(0, (u - fall) / .4))
            size = 0 if u < 0 else way(u, (0, .3), (.15, 1), (fall + .8, 1), (fall + 1.05, 0))
            pose[f"Piece_{k}"] = {"move": (out * math.sin(a), y, out * math.cos(a)), "turn": (spin * min(u, fall + .4), 0, 0) if u > 0 else (0, 0, 0), "size": max(size, .001)}
        return pose
    thing.clip("Fly", 5, lambda p: fly(5 * p), 120, [])
    thing.save(os.path.join(MODELS, "Visitors"))


def gifts():
    letter = Thing("LoveLetter")
    for shape, colour, at, size in LETTER:
        letter.add(shape, colour, at=at, size=size)
    letter.save(os.path.join(MODELS, "Visitors"))

    def moonstone(thing, joint, k):
        thing.add(turned([(0, -1), (.8, -.25), (.8, .2), (.45, .7), (0, .7)], 6), ("sky", "lavender", "#a9c8f5")[k % 3], size=(.13, .14, .13), joint=joint, shade=.3)

    def coin(thing, joint, k):
        thing.add(tube(10), "gold", at=(0, -.02, 0), size=(.14, .045, .14), joint=joint, shade=.1)
        thing.add(tube(8), "honey", at=(0, -.03, 0), size=(.095, .065, .095), joint=joint, shade=0)
    handful("Moonstones", 11, moonstone, random.Random(5)), handful("Coins", 13, coin, random.Random(8))


def dandelion():
    """As large as a house, and somebody is in it: comes down, stands, is knocked at from within, and cannot hold it any longer."""
    seed = Thing("GreatDandelion")
    seed.joint(ROOT, (0, 0, 0)).joint(BODY, (0, .05, 0), ROOT).joint(HEAD, (0, 1.4, 0), BODY).joint("Eyes", (0, 1.3, .9), HEAD).joint("Parachute", (0, 2.75, 0), BODY)
    profile = [(0, 0), (.55, .10), (1.0, .55), (1.16, 1.15), (1.02, 1.8), (.62, 2.4), (.24, 2.75), (0, 2.8)]
    seed.add(turned(profile, folk.SIDES), "oat", smooth=True, shade=.25, joint=BODY)
    for k in range(7):  # ribs
        a = 2 * math.pi * (k + .5) / 7
        seed.add(hose([((r - .02) * math.sin(a), y, (r - .02) * math.cos(a)) for r, y in profile[1:-1]], (.03, .06, .07, .07, .06, .03), 5), "honey", joint=BODY, shade=.2)
    seed.add(turned([(.86, 2.13), (.68, 2.4), (.29, 2.78), (0, 2.86)], 9), "leaf", shade=.1, joint=BODY)
    face = folk.Face(seed, profile)
    for s in (1, -1):
        face.line([(s * .36 + x, y) for x, y in ((-.15, 1.22), (-.08, 1.15), (0, 1.13), (.08, 1.15), (.15, 1.22))], .055, .02)
        face.spot("blush", s * .58, .98, .15, .09, .03)
    face.line([(-.1, .98), (0, .93), (.1, .98)], .05, .02)
    seed.add(hose([(0, 2.7, 0), (.05, 3.6, 0), (0, 4.7, 0)], (.09, .065, .05), 6), "white", joint="Parachute", shade=.1)
    for ring_, (count, wide, up, size) in enumerate(((13, 3.1, 1.15, .42), (9, 2.15, 1.75, .40), (5, 1.05, 2.15, .38))):
        for k in range(count):
            a = 2 * math.pi * (k + .5 * ring_) / count
            x, z, high = wide * math.sin(a), wide * math.cos(a), 4.7 + up + .14 * (k % 2)
            seed.add(hose([(0, 4.7, 0), (x * .5, 4.7 + up * .72, z * .5), (x, high, z)], (.035, .028, .02), 3), "white", joint="Parachute", shade=0)
            for b in range(11):  # a tuft of down at its end
                c, flat = 2 * math.pi * b / 7 + k, 74 if b < 7 else 36
                seed.add(cone(3), "white" if b % 2 else "foam", at=(x, high - .05, z), turn=(flat * math.cos(c), 0, -flat * math.sin(c)), size=(size * .09, size * (2.1 if b < 7 else 1.7), size * .09), joint="Parachute", shade=0)
            seed.add(ball(0), "white", at=(x, high, z), size=size * .3, joint="Parachute", shade=.05)

    def arrive(t):
        down = ease(t, -2.4, 3.2)
        swing = wave(t / 2.6, 1 - ease(t, 2.2, 3.2))
        knocks = [way(t, (at - .03, 0), (at + .03, 1), (at + .2, 0)) for at in (3.75, 3.97, 4.25)]
        full = way(t, (4.35, 0), (4.8, 1), (4.9, 1.6))
        side = knocks[0] - knocks[1]
        gone = 1 - ease(t, 4.86, 4.98)
        return {ROOT: {"move": (1.6 * swing, 30 * (1 - down), 0), "turn": (0, 40 * (1 - down), 9 * swing)},
                BODY: {"size": np.array((1 + .10 * landed(t, 3.2) * 3 + .22 * full, 1 - .8 * landed(t, 3.2) - .10 * full, 1 + .10 * landed(t, 3.2) * 3 + .22 * full)) * max(gone, .01), "turn": (5 * knocks[2], 0, 7 * side + wave(t * 9, 2.5) * min(1, full))},
                "Parachute": {"turn": (0, 0, -7 * swing - 5 * side), "size": (1 + .05 * wave(t / 1.3) + .1 * full, 1 - .06 * full, 1 + .05 * wave(t / 1.3) + .1 * full)}}
    for name, seconds, pose, keys in complete([("Arrive", 5, lambda p: arrive(5 * p), 125)]):
        seed.clip(name, seconds, pose, keys, [(0, "PlaySFX", 0), (3.15, "PlaySFX", 1), (3.75, "PlaySFX", 2), (4.85, "PlaySFX", 3), (3.2, "Spawn", 0), (4.86, "Spawn", 1)])
    seed.save(os.path.join(MODELS, "Visitors"))


if __name__ == "__main__":
    for shapes.coarse in (True, False):
        for make in (sparkle, ledger, rosy, velvet, tick):
            make()
    gifts(), dandelion()
