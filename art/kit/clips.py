"""The clips of all folk: each a function from its phase (0 to 1) to a pose.

They turn the joints that every folk model has, so a new character gets all of them for free. Looping clips end where
they began.
"""
import math


def wave(phase, size=1.0, late=0.0):
    return size * math.sin(2 * math.pi * (phase - late))


def ease(phase, start, end):
    """From 0 to 1 between two moments, softly."""
    t = min(1.0, max(0.0, (phase - start) / (end - start)))
    return t * t * (3 - 2 * t)


def held(phase, inn=.2, out=.8):
    """Up, stay, and back down."""
    return ease(phase, 0, inn) * (1 - ease(phase, out, 1))


# The eyes draw back into the head, and leave the two arcs that lie behind them.
SHUT = {"size": (.6, .05, .1)}


def blink(phase, at):
    return SHUT if abs(phase - at) < .02 else {"size": 1}


def sprout(phase, sway=7.0, perk=0.0, late=.15):
    """The sprout shows how its owner feels: it perks up or hangs, and always lags a little behind."""
    return {"Sprout": {"turn": (wave(phase, sway * .5, late), 0, wave(phase, sway, late))},
            "Leaf_L": {"turn": (0, 0, perk + wave(phase, sway, late + .1))},
            "Leaf_R": {"turn": (0, 0, -perk + wave(phase, sway, late + .1))}}


def arms(left, right):
    return {"Arm_L": {"turn": left}, "Arm_R": {"turn": right}}


def idle(p):
    breath = wave(p, .02)
    return {"Body": {"size": (1 - breath, 1 + breath, 1 - breath)}, "Head": {"turn": (0, wave(p, 5, .2), wave(p, 2))},
            "Eyes": blink(p, .62), **arms((0, 0, wave(p, 4)), (0, 0, -wave(p, 4))), **sprout(p, 4)}


def stride(swing, hop, lean, arm):
    def pose(p):
        left, right = wave(p), wave(p, 1, .5)
        lift = abs(wave(p))
        return {"Body": {"move": (0, hop * lift, 0), "turn": (lean, wave(p, 6), wave(p, 5, .25)),
                         "size": (1 - .04 * lift + .02, 1 + .06 * lift - .03, 1 - .04 * lift + .02)},
                "Foot_L": {"move": (0, max(0, -wave(p, hop * 2, .25)), swing * left), "turn": (-20 * left, 0, 0)},
                "Foot_R": {"move": (0, max(0, wave(p, hop * 2, .25)), swing * right), "turn": (-20 * right, 0, 0)},
                **arms((arm * left, 0, 8), (arm * right, 0, -8)), **sprout(2 * p, 9, 4)}
    return pose


def turn(p):
    """Little steps on the spot."""
    left, right = max(0, wave(2 * p)), max(0, -wave(2 * p))
    return {"Foot_L": {"move": (0, .07 * left, 0)}, "Foot_R": {"move": (0, .07 * right, 0)},
            "Body": {"turn": (0, 0, wave(2 * p, 5)), "move": (0, .02 * (left + right), 0)}, **sprout(2 * p, 8)}


def greet(p):
    """The right hand waves."""
    up = held(p)
    return {"Arm_R": {"turn": (0, 0, -up * (118 + 20 * wave(3 * p)))}, "Arm_L": {"turn": (0, 0, 6 * up)},
            "Head": {"turn": (0, 0, -8 * up)}, "Body": {"turn": (0, 0, 4 * up)}, **sprout(3 * p, 6 * up, 14 * up)}


def work(p):
    """Both hands up, then down with a thump."""
    up = ease(p, 0, .5) * (1 - ease(p, .55, .72))
    thump = max(0, 1 - abs(p - .74) / .1)
    return {**arms((-115 * up - 20, 0, -14), (-115 * up - 20, 0, 14)),
            "Body": {"turn": (-9 * up + 13 * thump, 0, 0), "size": (1 + .04 * thump, 1 - .06 * thump, 1 + .04 * thump)},
            **sprout(p, 9)}


def cheer(p):
    """A jump for joy."""
    hop = max(0, wave(2 * p))
    squash = max(0, -wave(2 * p)) * .08
    return {"Root": {"move": (0, .26 * hop, 0)}, "Body": {"size": (1 + squash, 1 - squash, 1 + squash)},
            **arms((0, 0, 125 + 14 * wave(4 * p)), (0, 0, -125 - 14 * wave(4 * p))),
            "Eyes": SHUT, **sprout(2 * p, 10, 22)}


def clap(p):
    close = .5 + .5 * wave(2 * p)
    return {**arms((-62, -18 - 38 * close, 0), (-62, 18 + 38 * close, 0)), "Head": {"turn": (4 * close, 0, 0)},
            "Body": {"turn": (0, 0, wave(p, 3))}, **sprout(2 * p, 7, 12)}


def sit(p):
    """On the ground, feet forward, looking about. Loops."""
    return {"Root": {"move": (0, -.07, 0)}, "Foot_L": {"move": (.03, .07, .27), "turn": (-58, 0, 0)},
            "Foot_R": {"move": (-.03, .07, .27), "turn": (-58, 0, 0)}, "Body": {"turn": (-4, 0, wave(p, 2))},
            "Head": {"turn": (0, wave(p, 12), 0)}, **arms((-12, 0, -8), (-12, 0, 8)), "Eyes": blink(p, .4), **sprout(p, 5)}


def sit_down(p):
    end, s = sit(0), ease(p, .1, .9)
    blend = {j: {k: tuple(v * s for v in value) for k, value in pose.items() if k != "size"} for j, pose in end.items()}
    blend["Root"] = {"move": (0, -.07 * s + .08 * math.sin(math.pi * p), 0)}
    return blend


def eat(p):
    bite = .5 + .5 * wave(2 * p)
    return {**arms((-78 - 22 * bite, -36, 0), (-78 - 22 * bite, 36, 0)), "Head": {"turn": (8 * bite, 0, 0)},
            "Body": {"size": (1 + .02 * bite, 1 - .02 * bite, 1 + .02 * bite)}, **sprout(2 * p, 5, 8)}


def drowse(p):
    """Asleep on its feet; the sprout hangs."""
    nod = 8 + wave(p, 4)
    return {"Head": {"turn": (nod, 0, wave(p, 2))}, "Eyes": SHUT,
            "Body": {"size": (1 + wave(p, .025), 1 - wave(p, .02), 1 + wave(p, .025))}, **sprout(p, 3, -24)}


def photosynthesis(p):
    """Leaves to the sun, eyes closed, swaying."""
    return {**arms((0, 0, 62 + wave(p, 8)), (0, 0, -62 + wave(p, 8))), "Body": {"turn": (-5, 0, wave(p, 6))},
            "Eyes": SHUT, "Head": {"turn": (-8, 0, 0)}, **sprout(p, 8, 16)}


def swim(p):
    """Face down in the water, paddling. The swimmer moves at its own height."""
    return {"Root": {"turn": (68, 0, 0), "move": (0, .1 + wave(p, .03), -.4)}, "Head": {"turn": (-48, 0, 0)},
            **arms((-150 + wave(p, 40), 0, 0), (-150 - wave(p, 40), 0, 0)),
            "Foot_L": {"turn": (wave(2 * p, 26), 0, 0)}, "Foot_R": {"turn": (-wave(2 * p, 26), 0, 0)}, **sprout(2 * p, 8)}


def floating(p):
    """On the back, looking at the clouds."""
    return {"Root": {"turn": (-82, 0, wave(p, 4)), "move": (0, .3 + wave(p, .03), .5)},
            **arms((0, 0, 72 + wave(p, 10)), (0, 0, -72 - wave(p, 10))), "Eyes": SHUT, **sprout(p, 6)}


def sad(p):
    return {"Head": {"turn": (14, wave(p, 6), 0)}, "Body": {"size": (1.02, .96, 1.02)},
            **arms((-6, 0, -10), (-6, 0, 10)), **sprout(p, 3, -38)}


# Name, seconds, pose, number of keys.
FOLK = [
    ("Idle", 3.2, idle, 50), ("Walk", .72, stride(.13, .035, 4, 34), 12), ("Run", .46, stride(.2, .07, 12, 62), 12),
    ("Turn", .8, turn, 12), ("WigWag", 2.0, greet, 30), ("Work", 1.3, work, 20), ("Clap", .9, clap, 12),
    ("Cheer", 1.2, cheer, 20), ("Sit", .7, sit_down, 8), ("Sit_Idle", 3.6, sit, 50), ("Eat", 1.2, eat, 12),
    ("Drowse", 3.0, drowse, 12), ("GroupPhotosynthesis", 3.0, photosynthesis, 16), ("Swimming", 1.2, swim, 14),
    ("Floating", 3.4, floating, 12), ("Sad", 2.8, sad, 12),
]
