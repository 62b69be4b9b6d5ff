"""The clips of all folk: each a function from its second to a pose.

They turn the joints that every folk model has, so a new character gets all of them for free. Looping clips end where
they began; all others begin and end in the same standing pose, so that any of them may follow any other. The sprout
moves by itself: it follows the head as a springy stem does, around how its owner feels.

Somebody is twenty pixels high most of the time. What shall be seen then has to change the outline: a jump, a bow, an arm
beside the head and not before the belly.
"""
import math

import numpy as np

from .thing import rotation, triple

ROOT, BODY, HEAD = "Bip001", "Bip001 Spine1", "Bip001 Head"


def wave(phase, size=1.0, late=0.0):
    return size * math.sin(2 * math.pi * (phase - late))


def ease(t, start, end):
    """From 0 to 1 between two moments, softly."""
    t = min(1.0, max(0.0, (t - start) / (end - start)))
    return t * t * (3 - 2 * t)


def way(t, *stops):
    """Softly from stop to stop, each a moment and a value."""
    for (start, a), (end, b) in zip(stops, stops[1:]):
        if t < end:
            return a + (b - a) * ease(t, start, end)
    return stops[-1][1]


def hop(t, start, seconds, high):
    """Thrown up and fallen down again."""
    share = (t - start) / seconds
    return 4 * high * share * (1 - share) if 0 < share < 1 else 0


def squash(amount):
    """Lower and wider, or with less than 0 taller and slimmer."""
    return {"size": (1 + amount * .6, 1 - amount, 1 + amount * .6)}


def arms(left, right, long=1):
    """Turned about x, y and z. Longer arms are seen from farther away."""
    return {"Arm_L": {"turn": left, "size": long}, "Arm_R": {"turn": right, "size": long}}


def both(forward, up, inward=0, long=1):
    """The same with both arms: 100 is beside the head, where it is seen from afar."""
    return arms((forward, -inward, up), (forward, inward, -up), long)


# The eyes draw back into the head, and leave the two arcs that lie behind them.
SHUT = {"size": (.6, .05, .1)}
OPEN = {"size": 1}


def blink(t, *moments):
    return SHUT if any(0 <= t - at < .12 for at in moments) else OPEN


def feel(nod=0, aside=0, perk=0, tall=1):
    """How the sprout stands when it has come to rest: bent forward, to the left, its leaves up, its stem longer."""
    return {"Sprout": (nod, aside, perk, tall)}


def springy(seconds, pose, loops):
    """The same pose with the sprout, whose joints swing after the head: a weight on a springy stem."""
    step, long, pull, drag = 1 / 120, .3, 13.0 ** 2, 5.5
    count = round(seconds / step)
    places, rests, heads = [], [], []
    for k in range(count + 1):
        now = pose(seconds * k / count)
        here = np.eye(4)
        for joint, rise in ((ROOT, 0), (BODY, .22), (HEAD, .40)):
            part, moved = now.get(joint, {}), np.eye(4)
            moved[:3, :3] = rotation(part.get("turn", (0, 0, 0))) * triple(part.get("size", 1))
            moved[:3, 3] = triple(part.get("move", (0, 0, 0))) + (0, rise, 0)
            here = here @ moved
        places.append((here @ (0, .42 + long, 0, 1))[:3])
        heads.append(here[:3, :3])
        rests.append(now.get("Sprout", (0, 0, 0, 1)))
    places, rests = np.array(places), np.array(rests, float)
    if loops:
        speed = (np.roll(places[:-1], -1, 0) - np.roll(places[:-1], 1, 0)) / (2 * step)
        push = (np.roll(speed, -1, 0) - np.roll(speed, 1, 0)) / (2 * step)
        push = np.vstack([push, push[:1]])
    else:
        push = np.gradient(np.gradient(places, step, axis=0), step, axis=0)
    push = np.clip([h.T @ a for h, a in zip(heads, push)], -25, 25)

    swing, speed, path = rests[0, :3].copy(), np.zeros(3), []
    for _ in range(5 if loops else 1):
        path = []
        for k in range(count + 1):
            path.append(swing.copy())
            force = np.array((-push[k, 2], push[k, 0], -.6 * push[k, 1])) / long
            speed += step * (pull * (rests[k, :3] - swing) - drag * speed + .8 * np.degrees(force))
            swing = np.clip(swing + step * speed, -75, 75)
    path = np.array(path)
    if not loops:  # what still swings at the end comes to rest
        calm = np.array([ease(k * step, seconds - .7, seconds) for k in range(count + 1)])[:, None]
        path = path * (1 - calm) + rests[:, :3] * calm

    def whole(p):
        k = round(p * count)
        late = k - round(.06 / step)
        nod, aside, perk = path[k]
        nod2, aside2, _ = path[late % count if loops else max(late, 0)]
        return {**pose(p * seconds), "Sprout": {"turn": (.6 * nod, 0, .6 * aside), "size": (1, rests[k, 3], 1)},
                "Bone043": {"turn": (.6 * nod2, 0, .6 * aside2)},
                "Point001": {"turn": (0, 0, perk)}, "Point002": {"turn": (0, 0, -perk)}}
    return whole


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


def bask_begin(t):
    up = way(t, (0, 0), (.3, -.15), (1.0, 1.12), (1.4, 1))
    return {**both(0, 78 * up, 0, 1 + .25 * up), BODY: {"turn": (-6 * up, 0, 0), **squash(-.04 * up)}, HEAD: {"turn": (-8 * up, 0, 0)},
            "Eyes": SHUT if t > .6 else OPEN, **feel(0, 0, 26 * ease(t, .6, 1.4), 1 + .15 * ease(t, .6, 1.4))}


def bask_end(t):
    up = way(t, (.15, 1), (.45, 1.5), (.9, 0))
    return {ROOT: {"move": (0, hop(t, .3, .5, .32), 0)}, **both(0, 78 * up, 0, 1 + .25 * up), BODY: {"turn": (-6 * min(1, up), 0, 0),
            **squash(-.04 * min(1, up) + way(t, (0, 0), (.25, .16), (.35, 0), (.76, 0), (.84, .15), (1.1, 0)))}, HEAD: {"turn": (-8 * min(1, up), 0, 0)},
            "Eyes": SHUT if t < .3 else OPEN, **feel(0, 0, 26 * (1 - ease(t, .8, 1.4)), 1 + .15 * (1 - ease(t, .3, .8)))}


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
    blend = {joint: {k: tuple(v * share for v in value) for k, value in pose.items() if k != "size"} for joint, pose in sit(0).items()}
    return {**blend, ROOT: {"move": (0, -.07 * share + .08 * math.sin(math.pi * t / .7), 0)}}


def eat(t):
    bite = .5 + .5 * wave(t / .6)
    return {**arms((-78 - 22 * bite, -36, 0), (-78 - 22 * bite, 36, 0)), HEAD: {"turn": (8 * bite, 0, 0)}, BODY: squash(.02 * bite), **feel(0, 0, 8)}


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


def complete(clips):
    """Has each clip move whatever any of them moves, or else an interrupted one would leave its pose behind."""
    clips = [(name, seconds, [pose(k / keys) for k in range(keys + 1)], keys) for name, seconds, pose, keys in clips]
    moved = {(joint, way) for _, _, poses, _ in clips for pose in poses for joint, part in pose.items() for way in part}
    for name, seconds, poses, keys in clips:
        whole = [{joint: {} for joint, _ in sorted(moved)} for _ in poses]
        for target, pose in zip(whole, poses):
            for joint, way in moved:
                target[joint][way] = pose.get(joint, {}).get(way, 1 if way == "size" else (0, 0, 0))
        yield name, seconds, (lambda p, whole=whole, keys=keys: whole[round(p * keys)]), keys


CARRIES = both(-150, 8, 0, 1.3)  # something large, over the head

# Name, seconds, pose, keys a second, and whether it loops.
FOLK = list(complete((name, seconds, springy(seconds, pose, loops), round(seconds * keys)) for name, seconds, pose, keys, loops in (
    ("MN_BS_00_Idle", 4.8, idle, 10, False), ("MN_BS_00_Stretching", 4.8, stretch, 12, False), ("MN_BS_00_Drowse", 7.6, drowse, 15, False),
    ("MN_BS_00_FallDown", 7.4, fall, 15, False), ("MN_BS_00_HandWigWag", 2.7, greet, 14, False), ("MN_BS_00_Feeding", 3.8, feed, 15, False),
    ("MN_BS_00_Walk", .8, stride(1, .8, .13, 4, 30), 25, True), ("MN_BS_00_WaterDroplets", .8, stride(1, .8, .07, -3, 0, CARRIES), 25, True),
    ("MN_BS_00_TurnStep", .7, turn, 17, True), ("MN_BS_00_ChargeStart", 1.4, bask_begin, 12, False), ("MN_BS_00_Charging", 3.0, bask, 5, True),
    ("MN_BS_00_ChargeEnd", 1.4, bask_end, 15, False), ("MN_BS_00_Photosynthesis", 3.0, bask, 5, True), ("MN_BS_00_Clap", .9, clap, 14, True),
    ("MN_BS_00_Sit", .7, sit_down, 12, False), ("MN_BS_00_SitIdle", 3.6, sit, 10, True), ("MN_BS_00_Swim", 1.2, swim, 12, True),
    ("MN_BS_00_Float", 3.4, floating, 4, True), ("Run", .5, stride(2.2, .5, .12, 12, 60), 40, True), ("Cheer", 1.2, cheer, 17, True),
    ("Work", 1.3, work, 15, True), ("Eat", 1.2, eat, 10, True))))
