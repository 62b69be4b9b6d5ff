"""What the sea leaves on the island. From the start view one tells by colour and outline what it is: a slim blue bottle, a round red
barrel, a wide golden chest."""
import os

from kit import *
from kit.building import *
from kit.posing import wave
from kit.thing import MODELS, rotation

FOLDER = os.path.join(MODELS, "Treasures")


def washed_up(name, wide):
    """On a heap of sand with a wet rim, which holds still."""
    t = Thing(name).joint("Root", (0, 0, 0)).joint("Find", (0, .1, 0), "Root")
    t.add(turned([(1, -.12), (.9, .05), (.55, .17), (0, .2)], 11), "sand", size=(wide, 1, wide * .86), smooth=True, shade=.1, joint="Root")
    t.add(turned([(1.12, -.12), (1.0, .035), (0, .04)], 11), "foam", size=(wide, 1, wide * .86), shade=0, joint="Root")
    t.add(star(.17, .08), "coral", at=(wide * .62, .15, wide * .42), turn=(-72, 20, 0), shade=0, joint="Root")
    return t


def save(t, lean=7):
    """Now and then it shakes, as if it called."""
    def pose(p):
        awake = math.sin(math.pi * min(1, p / .3)) if p < .3 else 0
        return {"Find": {"turn": (0, 0, lean * awake * wave(p * 10)), "move": (0, .16 * awake * abs(wave(p * 5)), 0),
                         "size": (1 + .03 * wave(p), 1 + .03 * wave(p + .5), 1 + .03 * wave(p))}}
    t.clip("Idle", 3.2, pose, 64)
    os.makedirs(FOLDER, exist_ok=True)
    t.save(FOLDER)


def bottle(t, at, size, turn=(0, 0, 0), glass="blue", letter=True):
    more = {"at": at, "turn": turn, "size": size, "joint": "Find"}
    t.add(turned([(0, 0), (.36, 0), (.42, .08), (.42, .86), (.32, 1.1), (.15, 1.28), (.15, 1.58)], 10), glass, smooth=True, shade=.2, **more)
    t.add(turned([(.15, 1.54), (.21, 1.54), (.21, 1.66), (.15, 1.66)], 10), mix(glass, "white", .35), shade=0, **more)
    t.add(turned([(.13, 1.6), (.16, 1.84), (0, 1.86)], 8), "plank", shade=.1, **more)
    if letter:
        t.add(turned([(.435, .26), (.435, .72)], 10), "wall", shade=0, **more)
        t.add(ball(0), "red", at=np.array(at) + rotation(turn) @ (0, .49 * size, .44 * size), turn=turn, size=(.13 * size, .13 * size, .05 * size), shade=0, joint="Find")
    t.add(hose([(-.27, .8, .33), (-.25, .95, .29), (-.17, 1.08, .24)], .035, 4), "white", shade=0, **more)


t = washed_up("Bottle", .85)
bottle(t, (.06, .0, 0), 1.16, (8, 0, -13))
save(t, 9)

t = washed_up("Barrel", 1.1)
t.add(turned([(0, 0), (.58, 0), (.72, .36), (.74, .62), (.7, .9), (.6, 1.18), (.52, 1.18), (.5, 1.04), (0, 1.04)], 14),
      lambda p: "wood_dark" if p[1] > 1.1 and math.hypot(p[0], p[2]) < .56 else "red", at=(0, .04, 0), shade=.16, joint="Find")
for y, r in ((.22, .67), (.98, .685)):
    t.add(ring(r, .055, 14, 4), "white", at=(0, y, 0), size=(1, 1.5, 1), shade=0, joint="Find")
for x, z, turn, paint in ((-.24, .08, (6, 0, 15), "sky"), (.22, .12, (9, 0, -13), "teal"), (.0, -.2, (-8, 0, 3), "blue")):
    bottle(t, (x, .72, z), .66, turn, paint, letter=False)
t.add(hose([(-.75, .62, .05), (-.5, .5, .58), (0, .45, .78), (.5, .52, .58), (.75, .66, .05)], .05, 5), "honey", shade=0, joint="Find")
save(t, 6)

t = washed_up("Chest", 1.3)
t.joint("Lid", (0, .86, -.5), "Find")
block(t, "gold", (1.7, .8, 1.06), (0, .06, 0), round=.06, joint="Find")
t.add(box(), "glow", at=(0, .86, 0), size=(1.56, .06, .92), shade=0, joint="Find")
for x in (-.7, .7):
    block(t, "orange", (.17, .84, 1.12), (x, .05, 0), round=.03, joint="Find")
block(t, "white", (.36, .4, .1), (0, .44, .53), round=.05, joint="Find")
t.add(ball(1), "navy", at=(0, .68, .59), size=(.07, .09, .03), shade=0, joint="Find")
arc = [(-.53 * math.cos(math.pi * k / 6), .42 * math.sin(math.pi * k / 6)) for k in range(7)][::-1]
for x, wide, grown, paint in ((0, 1.7, 1, "honey"), (-.7, .17, 1.07, "orange"), (.7, .17, 1.07, "orange")):
    points, faces = slab(arc, wide)
    lid = (points * (grown, grown, 1)) @ rotation((0, 90, 0)).T + (0, 0, .53)
    t.add((lid @ rotation((-62, 0, 0)).T, faces), paint, at=(x, .86, -.5), shade=.12, joint="Lid")
for x, z, turn, paint in ((-.42, .02, (12, 0, 22), "sky"), (.0, -.1, (4, 0, -4), "teal"), (.42, .04, (10, 0, -20), "blue")):
    bottle(t, (x, .5, z), .62, turn, paint, letter=False)
for k in range(7):
    t.add(turned([(.14, 0), (.14, .05), (0, .05)], 7), "honey", at=(.22 * (k - 3), .88 + .02 * (k % 2), .3 - .06 * (k % 3)), turn=(20 * (k % 3), 0, 15 - 10 * (k % 4)), shade=.05, joint="Find")
save(t, 4)
