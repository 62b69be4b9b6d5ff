"""What a clip is made of: ways from moment to moment, poses, and a sprout that swings by itself."""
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


def landed(t, *moments):
    """How much it gives way when it comes down at these moments."""
    return sum(way(t, (at - .04, 0), (at + .04, .2), (at + .2, 0)) for at in moments)


def crouch(t, leap, seconds=.3):
    """Down before it leaps, as a spring does, and taller as it flies off."""
    return way(t, (leap - seconds, 0), (leap - .06, .24), (leap + .06, -.16), (leap + .3, 0))


def rolled(degrees, middle=.52):
    """Rolled forward about its middle, and not about its feet."""
    a = math.radians(degrees)
    return {"turn": (degrees, 0, 0), "move": np.array((0, middle * (1 - math.cos(a)), -middle * math.sin(a)))}


def partly(pose, share):
    """The way from standing to a pose."""
    rest = lambda way: 1 if way == "size" else 0
    return {joint: {way: rest(way) + (np.array(value) - rest(way)) * share for way, value in part.items()} for joint, part in pose.items()}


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
