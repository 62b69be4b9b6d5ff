"""What residents show when they are tapped: one idea each, that is understood within a second.

They stand as rows in the table Character_Animation, with a voice (sounds.py) and some with an effect.
"""
from .posing import *


def greeting(t):
    """With both arms and the whole body, as one waves to a ship."""
    up = ease(t, .05, .35) * (1 - ease(t, 1.9, 2.3))
    sway = wave((t - .3) / .7) * up
    return {ROOT: {"turn": (0, 0, -13 * sway), "move": (0, .1 * abs(sway), 0)}, BODY: {"turn": (0, 0, -8 * sway), **squash(-.06 * up)}, HEAD: {"turn": (0, 0, 8 * sway)},
            **arms((0, 0, 112 * up - 34 * sway), (0, 0, -112 * up - 34 * sway), 1 + .8 * up), "Eyes": SHUT if .5 < t < 1.8 else OPEN, **feel(0, 0, 24 * up)}


def applause(t):
    """To the left, to the right, and once for all with a jump."""
    on = ease(t, .05, .25) * (1 - ease(t, 1.7, 2.0))
    claps = (.4, .62, .96, 1.18, 1.6)
    close = max(way(t, (at - .11, 0), (at, 1), (at + .11, 0)) for at in claps)
    aside = way(t, (.1, 0), (.3, 1), (.7, 1), (.88, -1), (1.24, -1), (1.42, 0))
    return {ROOT: {"move": (0, .08 * close + hop(t, 1.4, .4, .36), 0), "turn": (0, 34 * aside, 0)}, BODY: {"turn": (6 * close, 0, 7 * aside), **squash(.05 * (1 - close) * on + landed(t, 1.8))},
            **arms((-70 * on, (46 - 108 * close) * on, 0), (-70 * on, (108 * close - 46) * on, 0), 1 + .6 * on), "Eyes": SHUT if 1.35 < t < 1.9 else OPEN, **feel(0, 0, 16 * on)}


def somersault(t):
    """Crouches, flies, turns over in the air, and stands."""
    proud = ease(t, 1.2, 1.35) * (1 - ease(t, 1.9, 2.2))
    curl = ease(t, .5, .65) * (1 - ease(t, 1.05, 1.15))
    roll = rolled(360 * ease(t, .48, 1.12))
    return {ROOT: {"turn": roll["turn"], "move": roll["move"] + (0, hop(t, .45, .72, .95), 0)}, BODY: squash(crouch(t, .45, .4) + .10 * curl + landed(t, 1.17)),
            **both(50 * way(t, (.1, 0), (.35, 1), (.5, 0)), 110 * max(proud, way(t, (.4, 0), (.5, 1), (.62, 0))), 0, 1 + .5 * proud),
            "Foot_L": {"move": (0, .12 * curl, .08 * curl)}, "Foot_R": {"move": (0, .12 * curl, .08 * curl)}, "Eyes": SHUT if 1.25 < t < 2.0 else OPEN, **feel(0, 0, 28 * proud)}


def dance(t):
    """One arm to the sky and the hip the other way, back and forth, and once round."""
    on, last = ease(t, .05, .2) * (1 - ease(t, 1.6, 1.75)), ease(t, 2.2, 2.35) * (1 - ease(t, 2.7, 3.0))
    side = way(t, (0, 0), (.2, 1), (.4, 1), (.55, -1), (.8, -1), (.95, 1), (1.2, 1), (1.35, -1), (1.6, -1), (1.75, 0))
    beat = abs(wave(t / .8)) * on
    left, right = max(0, side), max(0, -side)
    spin = ease(t, 1.7, 2.25)
    both_up = ease(t, 1.7, 1.85) * (1 - ease(t, 2.15, 2.3))
    return {ROOT: {"move": (-.09 * side, .07 * beat + hop(t, 1.72, .5, .3), 0), "turn": (0, 360 * spin, 15 * side - 12 * last)}, BODY: {"turn": (0, 0, -24 * side + 14 * last), **squash(.08 * (on - beat) + landed(t, 2.24))},
            HEAD: {"turn": (0, 0, 10 * side)}, "Arm_L": {"turn": (0, 0, 118 * left - 16 * right + 110 * both_up + 20 * last), "size": 1 + .8 * left + .4 * both_up},
            "Arm_R": {"turn": (0, 0, -118 * max(right, last) + 16 * left - 110 * both_up), "size": 1 + .8 * max(right, last) + .4 * both_up},
            "Foot_L": {"move": (.10 * right, .07 * right, 0)}, "Foot_R": {"move": (-.10 * left, .07 * left, 0)}, "Eyes": SHUT if 1.7 < t < 2.8 else OPEN, **feel(0, 0, 20 * on + 20 * last)}


def hug(t):
    """Arms wide open, then around itself, tight, and rocks in bliss."""
    wide, tight = ease(t, .05, .35) * (1 - ease(t, .5, .68)), ease(t, .5, .7) * (1 - ease(t, 2.1, 2.4))
    rock = wave((t - .7) / .9) * tight
    return {ROOT: {"turn": (0, 0, 15 * rock), "move": (0, .05 * abs(rock), 0)}, BODY: {"turn": (-12 * wide + 5 * tight, 0, 5 * rock), "size": (1 - .14 * tight + .06 * wide, 1 + .10 * tight, 1 - .05 * tight)},
            HEAD: {"turn": (8 * tight - 8 * wide, 0, 8 * rock), "size": 1 + .05 * tight}, **arms((-44 * tight, -66 * tight, 74 * wide), (-44 * tight, 66 * tight, -74 * wide), 1 + .8 * wide + .5 * tight),
            "Eyes": SHUT if .5 < t < 2.3 else OPEN, **feel(0, 0, 28 * tight, 1 + .1 * tight)}


def nap(t):
    """Topples over as it stands, sleeps for a moment, and is up again as if nothing had been."""
    down = way(t, (.15, 0), (.35, -7), (.8, 84), (3.0, 84), (3.35, 0))
    lies = math.sin(math.radians(max(0, down)))
    asleep = ease(t, 1.0, 1.3) * (1 - ease(t, 2.9, 3.0))
    breath = wave((t - 1.1) / 1.0, .09) * asleep
    a = math.radians(down)
    return {ROOT: {"turn": (0, 0, down), "move": (.5 * math.sin(a), .33 * lies + hop(t, .8, .24, .1) + hop(t, 3.0, .42, .34), 0)}, BODY: {"size": (1 + breath, 1, 1 + breath)}, HEAD: {"turn": (12 * asleep, 0, 0)},
            **both(0, 110 * ease(t, 3.0, 3.1) * (1 - ease(t, 3.4, 3.7)), 0, 1 + .4 * ease(t, 3.0, 3.1) * (1 - ease(t, 3.4, 3.7))),
            "Foot_R": {"turn": (30 * asleep, 0, 0)}, "Eyes": SHUT if .2 < t < 3.0 else {"size": 1.2} if 3.0 < t < 3.5 else OPEN, **feel(30 * asleep, 0, -34 * asleep + 36 * (3.0 < t < 3.5))}


def aria(t):
    """Takes a deep breath, and gives all of it, to the last seat."""
    breath = way(t, (0, 0), (.45, 1), (.6, 0))
    sing = ease(t, .45, .65) * (1 - ease(t, 2.5, 2.8))
    high = way(t, (1.5, 0), (1.8, 1), (2.45, 1), (2.7, 0))
    side = way(t, (.5, 0), (.8, 1), (1.15, -1), (1.55, 0))
    swell = wave(t * 5.5, .025) * sing
    return {ROOT: {"turn": (0, 0, 9 * side), "move": (0, .09 * high, 0)}, BODY: {"turn": (-7 * sing, 26 * side, 0), "size": (1 + .16 * breath + .03 * sing + swell, 1 + .07 * breath + .12 * high - swell, 1 + .16 * breath)},
            HEAD: {"turn": (-10 * sing - 8 * high, 0, 0), "size": (1 - .05 * sing, 1 + .08 * sing + swell, 1)},
            **arms((-60 * sing, 0, 76 * max(side, high, 0) * sing), (-60 * sing, 0, -76 * max(-side, high, 0) * sing), 1 + .8 * sing),
            "Eyes": SHUT if .1 < t < 2.6 else OPEN, "Foot_L": {"turn": (24 * high, 0, 0)}, "Foot_R": {"turn": (24 * high, 0, 0)}, **feel(-14 * sing, 0, 24 * sing, 1 + .25 * high)}


def star_jumps(t):
    """Arms and legs flung wide, three times: hooray!"""
    starts = (.25, .75, 1.25)
    star = max(way(t, (at, 0), (at + .14, 1), (at + .26, 1), (at + .4, 0)) for at in starts)
    on = ease(t, .1, .3) * (1 - ease(t, 1.7, 2.0))
    lean = way(t, (.2, 0), (.4, 12), (.65, 0), (.9, -12), (1.15, 0))
    return {ROOT: {"move": (0, sum(hop(t, at, .4, high) for at, high in zip(starts, (.34, .34, .6))), 0), "turn": (0, 0, lean)}, BODY: squash(crouch(t, .25, .2) - .06 * star + landed(t, .65, 1.15, 1.65)),
            **both(0, 70 * on + 34 * star, 0, 1 + .3 * on + .6 * star), "Foot_L": {"move": (.16 * star, .04 * star, 0), "turn": (0, 0, 40 * star)}, "Foot_R": {"move": (-.16 * star, .04 * star, 0), "turn": (0, 0, -40 * star)},
            "Eyes": SHUT if .25 < t < 1.8 else OPEN, **feel(0, 0, 28 * on)}


def catch(t):
    """Tosses a treat over its head, waits for it with open arms, and has it. The treat is that of Prefab/FX/Snack."""
    wind, wait = way(t, (0, 0), (.25, 1), (.4, 0)), way(t, (.35, 0), (.5, 1), (1.12, 1), (1.25, 0))
    full = way(t, (1.2, 0), (1.3, 1), (1.9, 1), (2.0, 0))
    round_ = way(t, (1.9, 0), (2.05, 1), (2.5, .9), (2.75, 0))
    chew = wave(t / .24) * full
    return {ROOT: {"move": (0, hop(t, 1.05, .28, .16), 0)}, BODY: {"turn": (6 * wind - 9 * wait, 0, 0), "size": (1 + .30 * round_ + .10 * wind, 1 - .14 * wind + .04 * wait - .05 * round_, 1 + .30 * round_ + .10 * wind)},
            HEAD: {"turn": (-22 * wait, 0, 4 * chew), "size": (1 + .20 * full, 1 - .06 * abs(chew), 1 + .08 * full)}, **both(-70 * wind - 60 * wait, 40 * wait + 24 * round_, 20 * wind, 1 + .4 * max(wind, wait)),
            "Eyes": SHUT if 1.2 < t < 2.6 else OPEN, **feel(0, 0, 22 * wait + 26 * round_)}


MOVES = [("Move_" + name, seconds, pose, keys, False) for name, seconds, pose, keys in (
    ("Wave", 2.5, greeting, 15), ("Clap", 2.1, applause, 20), ("Jump", 2.3, somersault, 24), ("Dance", 3.1, dance, 18), ("Hug", 2.6, hug, 14),
    ("Sleep", 4.0, nap, 15), ("Sing", 3.0, aria, 20), ("Cheer", 2.1, star_jumps, 20), ("Eat", 3.0, catch, 16))]
