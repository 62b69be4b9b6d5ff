"""The clips of all folk: each a function from its second to a pose.

They turn the joints that every folk model has, so a new character gets all of them for free. Looping clips end where
they began; all others begin and end in the same standing pose, so that any of them may follow any other. The sprout
moves by itself: it follows the head as a springy stem does, around how its owner feels.

Somebody is twenty pixels high most of the time. What shall be seen then has to change the outline: a jump, a bow, an arm
beside the head and not before the belly.
"""
from .group_poses import POSES
from .moves import MOVES
from .posing import *


# Alone, from standing to standing.

def idle(t):
    """Breathes, blinks and glances aside."""
    breath = wave(t / 2.4, .025)
    look = way(t, (1.0, 0), (1.35, 34), (2.5, 34), (2.8, -6), (3.0, 0))
    return {BODY: {**squash(-breath), "turn": (0, look * .3, 0)},
            HEAD: {"turn": (0, look * .7, way(t, (1.1, 0), (1.5, 6), (2.4, 6), (2.9, 0)))},
            "Eyes": blink(t, .5, 1.2, 2.6, 4.0), **both(0, 5 * wave(t / 2.4) ** 2)}


def stretch(t):
    """On tiptoe as tall as it gets, and the sprout last."""
    up = way(t, (0, 0), (.5, -.5), (1.3, 1), (3.3, 1), (3.8, -.4), (4.2, 0))
    tip = max(0, up)
    tremble = wave(t * 7, 1.5 * ease(t, 1.6, 2.6) * (1 - ease(t, 2.9, 3.2)))
    return {BODY: {**squash(-.16 * up), "move": (0, .10 * tip, 0), "turn": (-4 * tip, 0, tremble)}, HEAD: {"turn": (-10 * tip, 0, 0)},
            "Foot_L": {"turn": (38 * tip, 0, 0), "move": (0, .05 * tip, 0)}, "Foot_R": {"turn": (38 * tip, 0, 0), "move": (0, .05 * tip, 0)},
            **both(0, 112 * tip, 0, 1 + .5 * tip), "Eyes": SHUT if .9 < t < 3.4 else OPEN,
            **feel(way(t, (.6, 0), (1.2, 40), (1.9, 40), (2.3, 0)), 0, way(t, (.6, 0), (1.2, -30), (1.9, -30), (2.4, 38), (3.5, 38), (4.2, 0)),
                   way(t, (1.9, 1), (2.4, 1.6), (3.6, 1.6), (3.9, .85), (4.2, 1)))}


def drowse(t):
    """Nods off, wakes with a start, and looks whether anybody saw."""
    nod = way(t, (.3, 0), (1.1, 16), (1.4, 4), (2.4, 30), (4.6, 32), (4.7, -8), (5.0, 0))
    tilt = way(t, (1.2, 0), (2.6, 9), (4.0, 17), (4.6, 20), (4.72, 0))
    start = hop(t, 4.66, .42, .3)
    look = way(t, (5.4, 0), (5.6, 48), (6.1, 48), (6.35, -48), (6.9, -48), (7.2, 0))
    asleep = 2.0 < t < 4.66
    landed = way(t, (4.9, 0), (5.08, 0), (5.16, .16), (5.4, 0))
    return {ROOT: {"turn": (0, 0, tilt), "move": (0, start, 0)},
            BODY: {**squash((.05 + wave(t / 1.3, .03) if asleep else 0) + landed - .5 * start), "turn": (nod * .4, look * .3, 0)},
            HEAD: {"turn": (nod * .6, look * .7, 0)}, **both(0, 115 * min(1, start * 5), 0, 1 + start),
            "Eyes": SHUT if asleep or .9 < t < 1.3 else {"size": 1.25} if 4.66 < t < 5.5 else blink(t, 6.3, 7.0),
            **feel(way(t, (.8, 0), (2.6, 62), (4.66, 62), (4.7, 0)), 0, way(t, (.8, 0), (2.6, -45), (4.66, -45), (4.75, 45), (5.6, 30), (6.8, 0)),
                   way(t, (4.66, 1), (4.78, 1.45), (5.5, 1))) }


def fall(t):
    """Over its own feet, flat on the face; then it dusts itself off."""
    down = way(t, (.35, 0), (.45, 8), (.95, 86), (2.9, 86), (3.7, 0))
    bounce = hop(t, .95, .28, .12) + hop(t, 3.5, .4, .12)
    flat = way(t, (.9, 0), (1.0, .2), (1.3, .07), (2.9, .07), (3.3, 0))
    lies = math.sin(math.radians(down))
    lift = way(t, (1.7, 0), (2.0, -24), (2.3, -24), (2.42, 0))  # it looks up, and lets its head drop again
    flail = ease(t, .4, .6) * (1 - ease(t, 2.8, 3.4))
    dust = ease(t, 4.1, 4.3) * (1 - ease(t, 5.8, 6.1))
    pat = wave(t * 2.2)
    side = wave((t - 4.2) / 1.8, 14 * dust)
    shake = wave(t * 3.4, 26) * ease(t, 6.1, 6.2) * (1 - ease(t, 6.7, 7.0))
    kick = way(t, (.9, 0), (1.05, 70), (1.5, 0))
    pats = both(0, 0) if not dust else arms((-40 * dust, 0, dust * (22 + 34 * pat)), (-40 * dust, 0, -dust * (22 - 34 * pat)), 1 + .3 * dust)
    return {ROOT: {"turn": (down, 0, 0), "move": (0, .34 * lies + bounce, -.1 * lies)},
            BODY: {"size": (1 + flat * .5, 1 + flat * .3, 1 - flat), "turn": (8 * dust, side, side * .4)},
            HEAD: {"turn": (lift + 12 * dust, shake, 0)}, **(both(0, 118 * flail, 0, 1 + .4 * flail) if t < 4 else pats),
            "Foot_L": {"turn": (kick, 0, 0), "move": (0, 0, way(t, (0, 0), (.3, .16), (.7, 0)))},
            "Foot_R": {"turn": (kick, 0, 0), "move": (0, way(t, (.2, 0), (.4, .08), (.7, 0)), way(t, (.2, 0), (.45, .2), (.8, 0)))},
            "Eyes": SHUT if .9 < t < 1.75 or 2.42 < t < 3.6 or shake else OPEN,
            **feel(way(t, (.9, 0), (1.1, 45), (2.9, 45), (3.7, 0)), 0, way(t, (.9, 0), (1.1, -30), (3.2, -30), (3.9, 0)))}


def greet(t):
    """A wide wave beside the head, on tiptoe."""
    up = ease(t, .1, .45) * (1 - ease(t, 2.2, 2.6))
    swing = wave((t - .45) * 1.75, 1) * up
    bob = abs(wave((t - .45) * .875, .09)) * up
    return {"Arm_R": {"turn": (0, 0, -up * 104 - 32 * swing), "size": 1 + .6 * up}, "Arm_L": {"turn": (0, 0, 20 * up)},
            ROOT: {"move": (0, bob, 0), "turn": (0, 0, 5 * up - 4 * swing)}, HEAD: {"turn": (0, 0, 5 * up + 4 * swing)},
            "Eyes": SHUT if 1.1 < t < 2.0 else OPEN, **feel(0, 0, 24 * up)}


def feed(t):
    """Tosses a treat high up, watches it, and is happy that it was caught."""
    wind = way(t, (.2, 0), (.75, 1), (.95, 0))
    throw = way(t, (.75, 0), (.95, 1), (1.5, 1), (1.9, 0))
    joy = ease(t, 2.0, 2.2) * (1 - ease(t, 3.1, 3.4))
    jump = hop(t, 2.1, .45, .26) + hop(t, 2.62, .45, .26)
    land = sum(way(t, (at - .03, 0), (at, .12), (at + .12, 0)) for at in (2.58, 3.1))
    return {ROOT: {"move": (0, jump + hop(t, .8, .3, .1), 0)},
            BODY: {**squash(.14 * wind - .08 * throw + land), "turn": (10 * wind - 6 * throw, -24 * wind + 16 * throw, 0)},
            HEAD: {"turn": (way(t, (.9, 0), (1.2, -22), (1.7, -14), (2.0, 0)), 0, 0)},
            "Arm_R": {"turn": (70 * wind - 165 * throw, 0, -102 * joy), "size": 1 + .6 * max(wind, throw) + .5 * joy},
            "Arm_L": {"turn": (0, 0, 30 * wind + 102 * joy), "size": 1 + .5 * joy},
            "Eyes": SHUT if 2.05 < t < 3.2 else OPEN, **feel(0, 0, 26 * joy)}


# On the way.

def stride(speed, seconds, high, lean, swing, hands=None):
    """A hop from foot to foot. For two fifths of the round each foot stands, and so goes back under the body as fast as
    that goes forward; the rest it flies."""
    reach = speed * seconds * .4 / 2

    def foot(p):
        p %= 1
        if p < .4:
            return {"move": (0, 0, reach * (1 - 5 * p))}
        fly = (p - .4) / .6
        return {"move": (0, (high * .8 + .03) * math.sin(math.pi * fly), reach * (2 * ease(fly, 0, 1) - 1)), "turn": (50 * math.sin(math.pi * fly) * (1 - 1.6 * fly), 0, 0)}

    def pose(t):
        p = t / seconds
        beat = (p - .2) * 2 % 1  # from the middle of a step to that of the next
        rise = math.sin(math.pi * beat) ** 1.2
        side = wave(p, 1, -.05)  # over the foot that stands
        return {BODY: {"move": (0, high * rise, 0), "turn": (lean, 8 * wave(p, 1, .2), 9 * side), **squash(.12 * (1 - rise) - .05)},
                "Foot_L": foot(p), "Foot_R": foot(p + .5),
                **(hands or arms((-swing * wave(p, 1, .2), 0, 18 + 10 * rise), (swing * wave(p, 1, .2), 0, -18 - 10 * rise), 1.15)), **feel(14 * wave(2 * p), 24 * wave(p, 1, .1), 8)}
    return pose


def turn(t):
    """Little steps on the spot."""
    left, right = max(0, wave(t / .7)), max(0, -wave(t / .7))
    return {"Foot_L": {"move": (0, .09 * left, 0)}, "Foot_R": {"move": (0, .09 * right, 0)},
            BODY: {"turn": (0, 0, wave(t / .7, -8)), "move": (0, .05 * (left + right), 0)}, **both(0, 14)}


# In the sun: lifts its leaves and arms, stays so, and comes back with a jump.

def bask(t):
    return {**both(0, 78 + wave(t / 3, 6), 0, 1.25), BODY: {"turn": (-6, 0, wave(t / 3, 5)), **squash(-.04)}, HEAD: {"turn": (-8, 0, 0)},
            "Eyes": SHUT, **feel(0, 0, 26, 1.15)}


def sit_basking(t):
    return {**sit(0), **bask(t), ROOT: {"move": (0, -.07, 0)}, BODY: {"turn": (-9, 0, wave(t / 3, 4)), **squash(-.03)}}


def bask_begin(t):
    """Too tired to stand: down it goes, and up go the arms."""
    down, up = ease(t, .1, .6), way(t, (.5, 0), (1.1, 1.1), (1.4, 1))
    return {**partly(sit(0), down), ROOT: {"move": (0, -.07 * down + hop(t, .1, .45, .08), 0)}, **both(0, 78 * up, 0, 1 + .25 * up),
            BODY: {"turn": (-9 * up, 0, 0), **squash(-.03 * up + way(t, (.5, 0), (.6, .14), (.8, 0)))}, HEAD: {"turn": (-8 * up, 0, 0)},
            "Eyes": SHUT if t > .7 else OPEN, **feel(0, 0, 26 * ease(t, .6, 1.4), 1 + .15 * ease(t, .6, 1.4))}


def bask_end(t):
    """Up with a leap, full of sun."""
    down, up = 1 - ease(t, .2, .5), way(t, (.15, 1), (.45, 1.5), (.9, 0))
    return {**partly(sit(0), down), ROOT: {"move": (0, -.07 * down + hop(t, .3, .5, .32), 0)}, **both(0, 78 * up, 0, 1 + .25 * up),
            BODY: {"turn": (-9 * min(1, up), 0, 0), **squash(-.03 * min(1, up) + way(t, (0, 0), (.25, .16), (.35, 0), (.76, 0), (.84, .15), (1.1, 0)))},
            HEAD: {"turn": (-8 * min(1, up), 0, 0)}, "Eyes": SHUT if t < .3 else OPEN,
            **feel(0, 0, 26 * (1 - ease(t, .8, 1.4)), 1 + .15 * (1 - ease(t, .3, .8)))}


# With others.

def clap(t):
    """Wide open and together, with a bob for each."""
    close = .5 + .5 * wave(t / .45)
    return {ROOT: {"move": (0, .07 * close, 0)}, **arms((-64, 34 - 92 * close, 0), (-64, -34 + 92 * close, 0), 1.35),
            BODY: {"turn": (0, 0, wave(t / .9, 7)), **squash(.05 * (1 - close))}, **feel(0, 0, 12)}


def cheer(t):
    """A jump for joy."""
    up, down = max(0, wave(t / .6)), max(0, -wave(t / .6))
    return {ROOT: {"move": (0, .26 * up, 0)}, BODY: squash(.08 * down), **both(0, 100 + 14 * wave(t / .3), 0, 1.45), "Eyes": SHUT, **feel(0, 0, 22)}


def work(t):
    """Both hands up, then down with a thump."""
    up = ease(t, 0, .65) * (1 - ease(t, .7, .95))
    thump = max(0, 1 - abs(t - .97) / .13)
    return {**both(-115 * up - 20, -14), BODY: {"turn": (-9 * up + 13 * thump, 0, 0), **squash(.06 * thump)}}


def sit(t):
    """On the ground, feet forward, looking about."""
    return {ROOT: {"move": (0, -.07, 0)}, "Foot_L": {"move": (.03, .07, .27), "turn": (-58, 0, 0)}, "Foot_R": {"move": (-.03, .07, .27), "turn": (-58, 0, 0)},
            BODY: {"turn": (-4, 0, wave(t / 3.6, 2))}, HEAD: {"turn": (0, wave(t / 3.6, 16), 0)}, **both(-12, -8), "Eyes": blink(t, 1.4)}


def sit_down(t):
    share = ease(t, .07, .63)
    return {**partly(sit(0), share), ROOT: {"move": (0, -.07 * share + .08 * math.sin(math.pi * t / .7), 0)}}


def sit_drink(t):
    """A cup that is good to the last drop: the head goes back with it, farther each time."""
    sip = way(t, (.3, 0), (.7, .6), (1.0, .6), (1.2, .2), (1.6, 1), (2.2, 1), (2.5, 0))
    ah = way(t, (2.4, 0), (2.6, 1), (3.0, 1), (3.3, 0))
    pose = sit(0)
    return {**pose, BODY: {"turn": (-4 - 10 * sip, 0, 0), **squash(-.08 * ah)}, HEAD: {"turn": (-20 * sip, 0, 0)},
            "Arm_R": {"turn": (-12 - 86 * sip, 8 + 34 * sip, 0), "size": 1 + .3 * sip}, "Eyes": SHUT if sip > .5 or ah > .5 else OPEN, **feel(-20 * sip, 0, 24 * ah)}


# Children sit.

def child_idle(t):
    """Rocks from side to side, and its feet beat time."""
    side, tap = wave(t / 1.5), abs(wave(t / 1.5)) * ease(t, 0, .3) * (1 - ease(t, 2.7, 3))
    pose = sit(0)
    return {**pose, BODY: {"turn": (-4, 0, 11 * side)}, HEAD: {"turn": (0, 0, -5 * side)}, **both(-12, 22 * tap - 8, 0, 1 + .2 * tap), "Eyes": blink(t, 1.0, 2.2),
            "Foot_L": {**pose["Foot_L"], "turn": (-58, 0, -24 * max(0, side))}, "Foot_R": {**pose["Foot_R"], "turn": (-58, 0, -24 * min(0, side))}}


def child_look(t):
    """Something flies by: up, over, and it topples after it, nearly."""
    up, round_ = way(t, (.2, 0), (.6, 1), (2.2, 1), (2.7, 0)), way(t, (.4, 0), (.8, -1), (2.0, 1), (2.3, 1), (2.8, 0))
    return {**sit(0), BODY: {"turn": (-4 - 14 * up, 24 * round_, -14 * round_ * up)}, HEAD: {"turn": (-16 * up, 26 * round_, 0)}, "Eyes": {"size": 1 + .15 * up} if not .1 < t - 2.7 < .25 else SHUT,
            **both(-12 - 20 * up, 64 * up - 8, 0, 1 + .4 * up)}


def child_roll(t):
    """Head over heels on the spot, and then the world goes round a little longer."""
    over = 360 * ease(t, .5, 1.4)
    tuck, dizzy = way(t, (.1, 0), (.5, 1), (1.3, 1), (1.6, 0)), way(t, (1.4, 0), (1.7, 1), (2.9, .4), (3.4, 0))
    roll = rolled(over, .3)
    return {**sit(0), ROOT: {"turn": roll["turn"], "move": roll["move"] + (0, -.07 + .10 * math.sin(math.radians(over / 2)), 0)},
            BODY: {"turn": (-4 + 22 * tuck, 0, 16 * wave(t / .75) * dizzy), **squash(.10 * tuck + landed(t, 1.42))}, HEAD: {"turn": (14 * tuck, 0, 14 * wave(t / .75, 1, .2) * dizzy)},
            **both(-12 - 40 * tuck, 60 * dizzy - 8, 0, 1 + .4 * dizzy), "Eyes": SHUT if .4 < t < 1.9 else blink(t, 2.4, 2.6)}


def child_crawl(t):
    """On all fours, bottom up, and in no hurry. Half a metre a second."""
    p = t / .9
    roll, step = rolled(64, .3), wave(p)
    return {ROOT: {"turn": (64, 0, 7 * step), "move": roll["move"] + (0, -.03 + abs(wave(p, .03)), 0)}, BODY: {"turn": (0, 10 * step, 0), **squash(.05 * wave(2 * p))},
            HEAD: {"turn": (-44, 0, -9 * step)}, **arms((-92 + 38 * step, 0, 6), (-92 - 38 * step, 0, -6), 1.45),
            "Foot_L": {"turn": (-20, 0, 0), "move": (0, .05, .09 - .10 * step)}, "Foot_R": {"turn": (-20, 0, 0), "move": (0, .05, .09 + .10 * step)}, "Eyes": OPEN}


def child_get_up(t):
    """Up … and down. Up … and down. Up! Now it only mustn't look at its feet."""
    up = way(t, (.2, 0), (.7, .5), (.95, 0), (1.3, 0), (1.9, .75), (2.2, 0), (2.5, 0), (3.1, 1))
    sway = wave(t / .5) * (ease(t, 1.5, 1.8) * (1 - ease(t, 1.9, 2.2)) + ease(t, 2.8, 3.1) * (1 - ease(t, 3.4, 3.8)))
    return {**partly(sit(0), 1 - up), ROOT: {"move": (0, -.07 * (1 - up), 0), "turn": (12 * math.sin(math.pi * up), 0, 9 * sway)}, BODY: {"turn": (14 * math.sin(math.pi * up), 0, -6 * sway), **squash(landed(t, .95, 2.2))},
            **both(-12 * (1 - up), 84 * up, 0, 1 + .3 * up), "Eyes": SHUT if .92 < t < 1.2 or 2.17 < t < 2.45 else {"size": 1 + .15 * ease(t, 3, 3.2)}}


def child_sit_down(t):
    """Legs are gone all of a sudden, and it sits."""
    down = way(t, (.15, 0), (.45, 1.1), (.6, 1))
    return {**partly(sit(0), down), ROOT: {"move": (0, -.07 * down + hop(t, .48, .3, .06), 0)}, BODY: {"turn": (-4 * down, 0, 0), **squash(landed(t, .46, .78))}, **both(-12 * down, 84 * (1 - ease(t, .4, .9)), 0, 1.3 - .3 * ease(t, .4, .9)),
            "Eyes": SHUT if .42 < t < .8 else OPEN}


def child_cry(t):
    """Takes a deep breath, and lets the whole island know."""
    breath, howl = way(t, (0, 0), (.5, 1), (.7, 0)), ease(t, .5, .7) * (1 - ease(t, 3.1, 3.5))
    sob = wave(t / .32) * howl
    return {**sit(0), BODY: {"turn": (-4 - 10 * breath - 8 * howl, 0, 6 * wave(t / .64) * howl), **squash(-.14 * breath + .08 * sob)}, HEAD: {"turn": (-18 * howl, 10 * wave(t / .64) * howl, 0)},
            **arms((-20, 0, (64 + 44 * wave(t / .32)) * howl), (-20, 0, -(64 - 44 * wave(t / .32)) * howl), 1 + .5 * howl), "Eyes": SHUT if .15 < t < 3.4 else OPEN}


# Before others, or a guest.

def jump(t):
    """A hop for joy."""
    up = ease(t, .2, .35) * (1 - ease(t, .6, .85))
    return {ROOT: {"move": (0, hop(t, .3, .42, .42), 0)}, BODY: squash(crouch(t, .3, .25) + landed(t, .72)), **both(0, 108 * up, 0, 1 + .5 * up),
            "Eyes": SHUT if .25 < t < .85 else OPEN, **feel(0, 0, 24 * up)}


def jump_twice(t):
    """Here, and there it is: two hops, and once round in the second."""
    up = ease(t, .2, .35) * (1 - ease(t, 1.5, 1.8))
    return {ROOT: {"move": (0, hop(t, .3, .36, .28) + hop(t, .8, .56, .62), 0), "turn": (0, 360 * ease(t, .8, 1.34), 0)},
            BODY: squash(crouch(t, .3, .25) + landed(t, .66) + crouch(t, .8, .1) + landed(t, 1.36)), **both(0, 108 * up, 0, 1 + .5 * up),
            "Eyes": SHUT if .9 < t < 1.7 else OPEN, **feel(0, 0, 24 * up)}


def throw(t):
    """Both hands full behind the head, and all of it over the crowd."""
    wind, fling = way(t, (0, 0), (.45, 1), (.6, 0)), way(t, (.45, 0), (.62, 1), (1.0, 1), (1.4, 0))
    return {ROOT: {"move": (0, hop(t, .5, .3, .16), 0)}, BODY: {**squash(.12 * wind + landed(t, .8)), "turn": (-20 * wind + 20 * fling, 0, 0)},
            HEAD: {"turn": (-6 * wind - 14 * fling, 0, 0)}, **both(-190 * wind - 105 * fling, 0, 24 * fling, 1 + .5 * max(wind, fling)), "Eyes": blink(t, .5), **feel(0, 0, 24 * fling)}


def ask_hug(t):
    """Arms wide, up on its toes and down again: come here!"""
    open_ = ease(t, .1, .4) * (1 - ease(t, 2.3, 2.7))
    beg = abs(wave((t - .4) / .8)) * open_
    return {ROOT: {"move": (0, .10 * beg, 0), "turn": (7 * open_, 0, 0)}, BODY: squash(.08 * open_ * (1 - beg) - .05 * beg), HEAD: {"turn": (-12 * open_, 0, 10 * open_)},
            **both(-34 * open_, 62 * open_ + 16 * beg, 0, 1 + .6 * open_), "Eyes": blink(t, 1.0, 1.2), **feel(0, 0, 20 * open_)}


def smile(t):
    """Beams, and leans to one side and the other with it."""
    glad = ease(t, .05, .3) * (1 - ease(t, 1.6, 1.95))
    return {ROOT: {"turn": (0, 0, 8 * wave(t / 1.6) * glad), "move": (0, abs(wave(t / 1.6, .07)) * glad, 0)}, HEAD: {"turn": (-5 * glad, 0, 9 * wave(t / 1.6) * glad)},
            **both(0, 34 * glad, 0, 1 + .2 * glad), "Eyes": SHUT if .15 < t < 1.75 else OPEN, **feel(0, 0, 26 * glad)}


def eye_close(t):
    """On top of any other clip: so it only draws the eyes into the head, which does no harm when they are shut already."""
    return {"Eyes": {"move": (0, 0, -.09 * (.08 < t < .9))}}


def show_off(t):
    """New clothes? It looks down at itself, turns about once, and waits for applause."""
    look, pose = way(t, (.1, 0), (.4, 1), (.8, 1), (1.0, 0)), ease(t, 2.0, 2.15) * (1 - ease(t, 2.8, 3.1))
    hops = sum(hop(t, 1.0 + .25 * k, .25, .12) for k in range(4))
    return {ROOT: {"move": (0, hops, 0), "turn": (0, 360 * ease(t, .95, 2.05), -8 * pose)}, BODY: {"turn": (12 * look, 22 * wave((t - .1) / .8) * look, 0), **squash(landed(t, 2.04))},
            HEAD: {"turn": (16 * look, 0, 8 * pose)}, "Arm_L": {"turn": (0, 0, 30 * look + 46 * (1.0 < t < 2.05) * ease(t, 1, 1.2) + 40 * pose)},
            "Arm_R": {"turn": (0, 0, -30 * look - 108 * pose), "size": 1 + .5 * pose}, "Eyes": SHUT if pose > .3 else OPEN, **feel(0, 0, 24 * pose)}


def drink(t):
    """To the last drop, and it was good."""
    sip, ah = way(t, (0, 0), (.3, 1), (1.1, 1), (1.35, 0)), way(t, (1.2, 0), (1.4, 1), (1.55, 1), (1.9, 0))
    gulp = max(0, wave(t / .36)) * sip
    return {BODY: {"turn": (-15 * sip, 0, 0), **squash(.07 * gulp - .10 * ah)}, HEAD: {"turn": (-22 * sip, 0, 0)}, "Arm_R": {"turn": (-100 * sip, 40 * sip, -40 * ah), "size": 1 + .35 * sip},
            "Arm_L": {"turn": (0, 0, 30 * sip + 20 * ah)}, "Eyes": SHUT if .2 < t < 1.7 else OPEN, **feel(-20 * sip, 0, 26 * ah)}


def dine(t):
    """Three bites, cheeks full, and down with it."""
    bite = sum(way(t, (at, 0), (at + .14, 1), (at + .34, 0)) for at in (.3, .75, 1.2))
    full, down = way(t, (.4, 0), (1.4, 1), (2.3, 1), (2.45, 0)), way(t, (2.35, 0), (2.5, 1), (2.8, 0))
    hold = ease(t, .05, .3) * (1 - ease(t, 1.5, 1.7))
    joy = way(t, (2.5, 0), (2.7, 1), (2.9, 1), (3.2, 0))
    chew = wave(t / .28) * ease(t, 1.5, 1.6) * (1 - ease(t, 2.2, 2.3))
    return {ROOT: {"move": (0, hop(t, 2.55, .36, .14), 0)}, BODY: {"turn": (12 * bite, 0, 0), **squash(.16 * down)}, HEAD: {"turn": (12 * bite, 0, 3 * chew), "size": (1 + .14 * full, 1 - .05 * chew, 1 + .06 * full)},
            **arms((-80 * hold - 22 * bite, -36 * hold, 80 * joy), (-80 * hold - 22 * bite, 36 * hold, -80 * joy), 1 + .2 * hold + .3 * joy),
            "Eyes": SHUT if 1.4 < t < 3.0 else OPEN, **feel(0, 0, 22 * joy)}


def heart(t):
    """Its heart beats for somebody, twice, and flies out to them."""
    hold, give = ease(t, .05, .35) * (1 - ease(t, 1.5, 1.7)), ease(t, 1.5, 1.75) * (1 - ease(t, 2.3, 2.7))
    beat = sum(way(t, (at, 0), (at + .08, high), (at + .3, 0)) for at, high in ((.5, .7), (.68, 1), (1.1, .7), (1.28, 1)))
    return {ROOT: {"move": (0, .07 * beat + hop(t, 1.5, .4, .24), 0), "turn": (0, 0, 6 * hold)}, BODY: {"size": 1 + .13 * beat, "turn": (-5 * hold + 8 * give, 0, 0)}, HEAD: {"turn": (0, 0, 10 * hold)},
            **arms((-44 * hold - 70 * give, -62 * hold, 40 * give), (-44 * hold - 70 * give, 62 * hold, -40 * give), 1 + .4 * hold + .6 * give),
            "Eyes": SHUT if .2 < t < 2.3 else OPEN, **feel(0, 0, 30 * hold + 20 * give)}


# Into the water: pushed from a board, which carries it, or of its own free will and by itself.

def tumbling(t):
    """In the air, and not on purpose."""
    spin = 360 * t / .6
    return {ROOT: {"turn": (24 + wave(t / .6, 10), 0, 0)}, **arms((spin, 0, 60), (spin + 180, 0, -60), 1.5), "Eyes": {"size": 1.25},
            "Foot_L": {"turn": (wave(t / .3, 40), 0, 0), "move": (0, 0, wave(t / .3, .08))}, "Foot_R": {"turn": (-wave(t / .3, 40), 0, 0), "move": (0, 0, -wave(t / .3, .08))}, **feel(-40, 0, 40)}


def pushed(t):
    """Off its balance, and past it."""
    off = way(t, (0, 0), (.15, 1), (.45, -.5), (.8, 1))
    return {**partly({k: v for k, v in tumbling(t - .8).items() if k != "Sprout"}, ease(t, .05, .5)), ROOT: {"turn": (24 * off, 0, 0)}, **feel(-40 * ease(t, .1, .8), 0, 40 * ease(t, .1, .8))}


def splash(t):
    """Under, up again, and the water out of its ears."""
    down = way(t, (0, 0), (.3, -1.1), (.55, -1.1), (.95, .1), (1.15, 0))
    shake = wave(t * 3.6, 30) * ease(t, 1.2, 1.3) * (1 - ease(t, 1.7, 1.9))
    gone = 1 - ease(t, .3, .7)
    return {**partly({k: v for k, v in tumbling(0).items() if k != "Sprout"}, gone), ROOT: {"turn": (24 * gone, 0, 0), "move": (0, down, 0)}, BODY: {"turn": (0, shake * .5, 0), **squash(landed(t, 1.15))},
            HEAD: {"turn": (0, shake, 0)}, "Eyes": SHUT if .2 < t < 1.95 else OPEN, **feel(-40 * gone, 0, 40 * gone)}


HEADER = 150  # degrees: the head is first, the feet are last
EDGE = (0, .1906854, -.05429117)  # where the feet are when it meets the water


def header(t):
    return {ROOT: {"turn": (HEADER, 0, 0), "move": EDGE}, **both(0, 140, 0, 1.4), "Eyes": SHUT,
            "Foot_L": {"turn": (30 + wave(t / .4, 12), 0, 0)}, "Foot_R": {"turn": (30 - wave(t / .4, 12), 0, 0)}}


def dive(t):
    """Takes aim, and goes in head first, two metres on."""
    fly = ease(t, .6, 1.45)
    share = min(1.2, max(0, (t - .6) / .9))
    pose = partly(header(t), fly)
    up = ease(t, .05, .4)
    return {**pose, ROOT: {"turn": (HEADER * fly, 0, 0), "move": (0, 3.0 * share * (1 - share) + .35 * share * share, 2.0 * share)}, BODY: squash(crouch(t, .62, .45)),
            **both(0, 140 * up, 0, 1 + .4 * up)}


def dive_in(t):
    """Under in an arc, and up where it swims on."""
    under, up = ease(t, 0, .55), ease(t, .45, 1.5)
    pose = swim(0)
    turn = HEADER + (95 - HEADER) * under + (pose[ROOT]["turn"][0] - 95) * up
    place = np.array(EDGE) * (1 - up) + np.array(pose[ROOT]["move"]) * up + (0, -.9 * math.sin(math.pi * min(1, t / 1.4)), 0)
    start, end = partly(header(0), 1 - up), partly(pose, up)
    return {**{joint: {way: value + end[joint][way] - (way == "size") if joint in end and way in end[joint] else value for way, value in part.items()} for joint, part in start.items()},
            HEAD: end[HEAD], ROOT: {"turn": (turn, 0, 0), "move": place}, "Eyes": SHUT if t < 1.1 else OPEN}


# A break: on its back, hands behind the head.

def rest(t):
    breath = wave(t / 3.2, .03)
    tap = max(0, wave(t / .8))
    return {ROOT: {"turn": (-74, 0, 0), "move": (0, .27, .42)}, BODY: squash(-breath), HEAD: {"turn": (14, 0, 0)}, **both(20, 108, 0, 1.1), "Eyes": SHUT,
            "Foot_L": {"turn": (20, 0, 0)}, "Foot_R": {"turn": (-30 * tap, 0, 0), "move": (.1, .06, .12)}}


def rest_down(t):
    """Stretches once, and lets itself drop."""
    up, back = way(t, (0, 0), (.4, 1), (.7, 1), (.9, 0)), way(t, (.6, 0), (1.1, 1), (1.25, .94), (1.4, 1))
    pose = partly(rest(0), back)
    return {**pose, BODY: squash(-.12 * up + landed(t, 1.1)), **both(20 * back, 112 * max(up, back), 0, 1 + .3 * up + .1 * back), "Eyes": SHUT if t > .3 else OPEN}


def rest_up(t):
    """Rocks back, and is on its feet."""
    back = way(t, (0, 1), (.25, 1.15), (.7, 0))
    return {**partly(rest(0), back), ROOT: {"turn": (-74 * back, 0, 0), "move": (0, .27 * back + hop(t, .35, .5, .22), .42 * back)}, BODY: squash(landed(t, .85)), "Eyes": SHUT if t < .3 else OPEN}


def swim(t):
    """Face down in the water, paddling. The swimmer moves at its own height."""
    p = t / 1.2
    return {ROOT: {"turn": (68, 0, 0), "move": (0, .1 + wave(p, .03), -.4)}, HEAD: {"turn": (-48, 0, 0)},
            **arms((-150 + wave(p, 40), 0, 0), (-150 - wave(p, 40), 0, 0)),
            "Foot_L": {"turn": (wave(2 * p, 26), 0, 0)}, "Foot_R": {"turn": (-wave(2 * p, 26), 0, 0)}}


def floating(t):
    """On the back, looking at the clouds."""
    p = t / 3.4
    return {ROOT: {"turn": (-82, 0, wave(p, 4)), "move": (0, .3 + wave(p, .03), .5)}, **arms((0, 0, 72 + wave(p, 10)), (0, 0, -72 - wave(p, 10))), "Eyes": SHUT}


CARRIES = both(-150, 8, 0, 1.3)  # something large, over the head

# Name, seconds, pose, keys a second, and whether it loops.
ALL = list(complete((name, seconds, springy(seconds, pose, loops), round(seconds * keys)) for name, seconds, pose, keys, loops in (
    ("MN_BS_00_Idle", 4.8, idle, 10, False), ("MN_BS_00_Stretching", 4.8, stretch, 12, False), ("MN_BS_00_Drowse", 7.6, drowse, 15, False),
    ("MN_BS_00_FallDown", 7.4, fall, 15, False), ("MN_BS_00_HandWigWag", 2.7, greet, 14, False), ("MN_BS_00_Feeding", 3.8, feed, 15, False),
    ("MN_BS_00_Walk", .8, stride(1, .8, .13, 4, 30), 25, True), ("MN_BS_00_WaterDroplets", .8, stride(1, .8, .07, -3, 0, CARRIES), 25, True),
    ("MN_BS_00_TurnStep", .7, turn, 17, True), ("MN_BS_00_ChargeStart", 1.4, bask_begin, 12, False), ("MN_BS_00_Charging", 3.0, sit_basking, 5, True),
    ("MN_BS_00_ChargeEnd", 1.4, bask_end, 15, False), ("MN_BS_00_Photosynthesis", 3.0, bask, 5, True), ("MN_BS_00_Clap", .9, clap, 14, True),
    ("MN_BS_00_Sit", .7, sit_down, 12, False), ("MN_BS_00_SitIdle", 3.6, sit, 10, True), ("MN_BS_00_Swim", 1.2, swim, 12, True),
    ("MN_BS_00_Float", 3.4, floating, 4, True), ("NP_NA_00_Move", .5, stride(2.2, .5, .12, 12, 60), 40, True), ("MN_BS_00_Cheer", 1.2, cheer, 17, True),
    ("Work", 1.3, work, 15, True),
    ("MN_BS_00_Stand", .7, lambda t: sit_down(.7 - t), 12, False), ("NP_HS_00_Drink", 3.5, sit_drink, 12, False), ("MN_BS_00_Drink", 1.967, drink, 15, False),
    ("MN_BS_00_Eat", 3.3133, dine, 15, False), ("MN_BS_00_Jump01", 1.1, jump, 18, False), ("MN_BS_00_Jump02", 1.9, jump_twice, 20, False),
    ("MN_BS_00_Throw", 1.5, throw, 18, False), ("MN_BS_00_Givemehug", 2.8, ask_hug, 12, False), ("MN_BS_00_Smile", 2.0, smile, 12, False),
    ("MN_BS_00_EyeClose", 1.0, eye_close, 20, False), ("MN_BS_00_Event5", 3.2, show_off, 18, False), ("MN_BS_00_Heart", 2.8, heart, 16, False),
    ("MN_BS_00_Diving01_1", .8, pushed, 20, False), ("MN_BS_00_Diving01_2", .6, tumbling, 30, True), ("MN_BS_00_Diving01_3", 2.1, splash, 16, False),
    ("MN_BS_00_Diving02_1", 1.7, dive, 20, False), ("MN_BS_00_Diving02_2", .8, header, 15, True), ("MN_BS_00_Diving02_3", 1.6, dive_in, 18, False),
    ("MN_BS_RestDown", 1.5, rest_down, 16, False), ("MN_BS_Rest", 3.2, rest, 10, True), ("MN_BS_RestUp", 1.1, rest_up, 16, False),
    ("MN_BB_00_Idle", 3.0, child_idle, 12, False), ("MN_BB_00_Look", 3.2, child_look, 12, False),
    ("MN_BB_00_Rollover", 3.4, child_roll, 16, False), ("MN_BB_00_Crawl", .9, child_crawl, 16, True), ("MN_BB_00_Getup", 3.833, child_get_up, 12, False),
    ("MN_BB_00_Walk", .5, stride(1.2, .5, .05, 6, 0, both(0, 84, 0, 1.3)), 30, True), ("MN_BB_00_Sitdown", 1.0, child_sit_down, 16, False), ("MN_BB_00_Cry", 3.5, child_cry, 16, False), *MOVES, *POSES)))
CHILD = [clip for clip in ALL if clip[0].startswith("MN_BB")]
FOLK = [clip for clip in ALL if clip not in CHILD]
