"""How somebody stands still for a picture with others: the arrangements in Prefab/CeremonyPreset name these clips, and moments
of all others. They look ahead, where the camera is.
"""
from .posing import *

SEAT = {ROOT: {"move": (0, -.07, 0)}, "Foot_L": {"move": (.03, .07, .27), "turn": (-58, 0, 0)}, "Foot_R": {"move": (-.03, .07, .27), "turn": (-58, 0, 0)}}


def flying(high, turn=(0, 0, 0)):
    """In the air, turned about its middle."""
    return {ROOT: {"move": (0, high, 0), "turn": turn}}


def feet(left, right, kick=(0, 0)):
    return {"Foot_L": {"move": left, "turn": (kick[0], 0, 0)}, "Foot_R": {"move": right, "turn": (kick[1], 0, 0)}}


STILL = {
    # On a blanket.
    "Toast": {**SEAT, BODY: {"turn": (-6, 0, 0), **squash(-.04)}, HEAD: {"turn": (-6, 0, 0)}, **both(-20, 108, 0, 1.5), "Eyes": SHUT, **feel(0, 0, 26)},
    "Lounge": {**SEAT, BODY: {"turn": (-24, 0, 0)}, HEAD: {"turn": (6, 0, 10)}, **both(46, 22, 0, 1.4), "Eyes": SHUT, **feel(-14, 0, 16)},
    "Giggle": {**SEAT, BODY: {"turn": (2, 0, 15), **squash(.05)}, HEAD: {"turn": (-10, 0, 12)}, **arms((-78, 58, 0), (0, 0, -64), 1.5), "Eyes": SHUT, **feel(0, 24, 24)},
    "Belly": {ROOT: {"turn": (80, 0, 0), "move": (0, .34, -.36)}, HEAD: {"turn": (-62, 0, 8)}, **both(-128, 14, 0, 1.3), "Eyes": OPEN, **feet((0, .05, -.10), (0, .10, -.17), (70, 95)), **feel(-24, 0, 18)},
    # All at once.
    "Star": {**flying(.62), BODY: squash(-.08), **both(0, 112, 0, 1.9), **feet((.17, .05, 0), (-.17, .05, 0)), "Eyes": SHUT, **feel(0, 0, 34, 1.1)},
    "Hooray": {**flying(.42, (0, 0, 9)), BODY: squash(-.1), **arms((-30, 0, 28), (0, 0, -126), 1.8), **feet((.03, .2, .07), (0, 0, -.06), (-30, 60)), "Eyes": SHUT, **feel(0, -26, 30)},
    "Splits": {**flying(.36, (0, 0, -8)), BODY: squash(-.05), **both(0, 84, 0, 1.9), **feet((.26, .17, .02), (-.26, .17, .02)), "Eyes": OPEN, **feel(0, 22, 30)},
    "Cannonball": {**flying(1.42, (10, 0, -16)), BODY: squash(.14), **both(-62, -6, 26, 1.5), **feet((0, .19, .17), (0, .19, .17), (-50, -50)), "Eyes": SHUT, **feel(40, 30, 34)},
    "Upside": {**flying(2.42, (0, 0, 172)), **both(0, 60, 0, 1.6), **feet((.14, .06, .04), (-.14, .02, -.04), (30, -20)), "Eyes": {"size": 1.2}, **feel(0, 12, -20)},
    # With instruments before them.
    "Drum": {BODY: {"turn": (8, 12, 0)}, HEAD: {"turn": (0, 0, -12)}, **arms((-74, 16, 0), (-132, 0, -36), 1.7), "Eyes": SHUT, **feel(14, 24, 22)},
    "Keys": {BODY: {"turn": (8, -14, -7)}, HEAD: {"turn": (-8, 0, -12)}, **arms((-62, 8, 10), (-76, 0, -22), 1.6), "Eyes": SHUT, **feel(-10, -26, 20)},
    "Shake": {ROOT: {"turn": (0, 0, 10), "move": (0, .06, 0)}, BODY: {"turn": (0, 0, -16)}, HEAD: {"turn": (0, 0, 10)}, **arms((-20, 0, 116), (-30, 0, -58), 1.7), **feet((0, 0, 0), (-.05, .1, 0)), "Eyes": SHUT, **feel(0, 26, 28)},
    # Close together.
    "Dream": {BODY: {"turn": (-3, 0, 11)}, HEAD: {"turn": (0, 0, 9), "size": (1.03, .98, 1.03)}, **arms((-122, 46, 0), (-122, -46, 0), 1.35), "Eyes": SHUT, **feel(0, 18, 22)},
    "Snuggle": {BODY: {"turn": (0, 0, -13)}, HEAD: {"turn": (0, 0, -9)}, **arms((0, 0, 34), (-34, 0, -74), 1.5), "Eyes": SHUT, **feel(0, -20, 24)},
    # One on the other.
    "Carry": {BODY: squash(.06), **both(0, 124, 0, 1.5), **feet((.05, 0, 0), (-.05, 0, 0)), "Eyes": OPEN, **feel(-12, 0, -14, .8)},
    "Balance": {**flying(.86, (0, 0, 8)), BODY: squash(-.05), **both(0, 88, 0, 1.9), **feet((0, 0, 0), (-.20, .15, 0)), "Eyes": SHUT, **feel(0, 18, 30)},
    "Handstand": {**flying(1.98, (0, 0, 180)), BODY: squash(-.05), **both(0, 152, 0, 1.8), **feet((.12, .02, 0), (-.12, .02, 0)), "Eyes": OPEN, **feel(0, 0, -30)},
}
POSES = [("Pose_" + name, .2, lambda t, pose=pose: pose, 5, False) for name, pose in STILL.items()]
