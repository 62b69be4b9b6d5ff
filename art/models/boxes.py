"""The boxes of the shop and the presents on the beach, each known by its outline. The first clip opens them: the lid flies up, and what
is inside peeps out."""
import os

from kit import *
from kit.building import *
from kit.thing import MODELS

FOLDER, PRESENTS = os.path.join(MODELS, "Boxes"), os.path.join(MODELS, "Gifts")


def box_of(name, hinge):
    """`hinge` is the place of the lid's rear edge. What is on the joint Inside shows once it is open."""
    t = Thing(name)
    return t.joint("Root", (0, 0, 0)).joint("Lid", hinge, "Root").joint("Inside", (0, hinge[1] * .6, 0), "Root")


def opens(t, angle=112, folder=FOLDER):
    """It ducks, and bursts open."""
    def pose(p):
        duck = math.sin(math.pi * min(1, p / .08)) if p < .08 else 0
        up = max(0, min(1, (p - .06) / .14))
        swing = math.exp(-7 * max(0, p - .2)) * math.cos(26 * (p - .2)) if p > .2 else 1
        leap = math.sin(math.pi * min(1, max(0, p - .06) / .3)) if p < .36 else 0
        turn = angle * (up ** .7 if p <= .2 else 1 + .12 * (swing - 1) * (p < .99))
        peep = max(0, min(1, (p - .1) / .2))
        return {"Root": {"size": (1 + .1 * duck - .05 * leap, 1 - .16 * duck + .1 * leap, 1 + .1 * duck - .05 * leap),
                         "move": (0, .1 * leap, 0)},
                "Lid": {"turn": (-turn, 0, 0)},
                "Inside": {"size": max(.01, peep + .25 * math.sin(math.pi * peep))},
                **({"Handle": {"turn": (104 * min(1, p / .1), 0, 0)}} if "Handle" in t.joints else {})}
    t.clip("Open", 1.2, pose, 48, [])
    os.makedirs(folder, exist_ok=True)
    t.save(folder)


def case(t, colour, w, h, d, wall=.08, **more):
    """Four walls, and light up to their rim."""
    for x, z, along, deep in ((0, d / 2 - wall / 2, w, wall), (0, wall / 2 - d / 2, w, wall), (w / 2 - wall / 2, 0, wall, d), (wall / 2 - w / 2, 0, wall, d)):
        block(t, colour, (along, h, deep), (x, 0, z), round=.03, joint="Root", **more)
    t.add(box(), "glow", at=(0, h * .8, 0), size=(w - wall, .02, d - wall), shade=0, joint="Root")


def vault(w, d, rise, steps=7):
    """A lid like half a barrel, its ridge along x."""
    arc = [(-d / 2 * math.cos(math.pi * k / steps), rise * math.sin(math.pi * k / steps)) for k in range(steps + 1)]
    return slab(arc[::-1], w)


# Clothes: a travelling trunk with straps, brass corners, and a star from somewhere far away.
t = box_of("WardrobeBox", (0, .78, -.4))
case(t, "rose", 1.3, .78, .84)
block(t, "rose", (1.34, .24, .88), (0, .78, 0), round=.07, joint="Lid")
block(t, "wall", (1.36, .06, .9), (0, .76, 0), round=.02, joint="Lid")
for s in (-1, 1):
    block(t, "wood", (.14, .79, .89), (s * .36, 0, 0), round=.02, joint="Root")
    block(t, "wood", (.14, .27, .93), (s * .36, .775, 0), round=.03, joint="Lid")
    block(t, "gold", (.2, .17, .06), (s * .36, .64, .45), round=.03, joint="Lid")
    for z in (-.4, .4):
        block(t, "gold", (.18, .16, .18), (s * .6, -.01, z), round=.04, joint="Root")
        block(t, "gold", (.17, .14, .17), (s * .6, .9, z), round=.04, joint="Lid")
t.add(slab([(.17 * (1 if k % 2 else .5) * math.sin(k * math.pi / 5), -.17 * (1 if k % 2 else .5) * math.cos(k * math.pi / 5)) for k in range(10)], .05),
      "honey", at=(0, .38, .44), shade=0, joint="Root")
t.add(hose([(-.2, 1.02, 0), (-.14, 1.14, 0), (.14, 1.14, 0), (.2, 1.02, 0)], .045), "wood_dark", joint="Lid")
t.add(turned([(0, 0), (.4, 0), (.38, .05), (.21, .06), (.17, .24), (0, .29)], 14), lambda p: "red" if .83 < p[1] < .93 and abs(p[0]) < .35 else "honey",
      at=(.12, .8, .05), turn=(24, 0, -14), smooth=False, shade=.1, joint="Inside")
for k, colour in enumerate(("sky", "white", "mint")):
    block(t, colour, (.5, .1, .52), (-.33, .62 + .1 * k, 0), 4 * k, round=.045, joint="Inside")
opens(t)

# Pets: a tub that was pulled up in its net, with corks along the rim.
t = box_of("FishingNet", (0, .72, -.56))
t.add(turned([(0, 0), (.48, 0), (.6, .36), (.62, .72), (.53, .72), (.5, .6)], 14), "teal", joint="Root")
t.add(turned([(.55, .58), (0, .6)], 14), "drop", shade=0, joint="Root")
for y, r in ((.12, .53), (.56, .625)):
    t.add(ring(r, .03, 14, 5), "wood", at=(0, y, 0), joint="Root")
for k in range(14):
    a = math.pi * k / 7
    for way in (-1, 1):
        path = [(r * math.sin(a + way * b), y, r * math.cos(a + way * b)) for r, y, b in ((.505, .02, 0), (.585, .28, .23), (.63, .5, .45), (.64, .7, .6))]
        t.add(hose(path, .014, 3), "wall", shade=0, joint="Root")
t.add(turned([(0, .72), (.6, .7), (.66, .74), (.62, .86), (.34, 1.0), (0, 1.04)], 14), lambda p: "plank" if p[1] < .88 else "wood", joint="Lid")
for k in range(7):
    a = 2 * math.pi * (k + .5) / 7
    t.add(ball(1), ("red", "white")[k % 2] if k < 6 else "honey", at=(.62 * math.sin(a), .8, .62 * math.cos(a)), size=(.1, .09, .1), smooth=True, joint="Lid")
t.add(slab([(.2 * (1 if k % 2 else .52) * math.sin(k * math.pi / 5), -.2 * (1 if k % 2 else .52) * math.cos(k * math.pi / 5)) for k in range(10)], .08, .2),
      "coral", at=(.08, 1.03, .18), turn=(-70, 0, 14), shade=.1, joint="Lid")
for s, colour in ((-1, "orange"), (1, "yellow")):
    t.add(ball(1), colour, at=(s * .2, .68, .02), size=(.12, .26, .12), turn=(0, 0, s * -16), smooth=True, joint="Inside")
    t.add(slab([(0, 0), (.17, .2), (0, .13), (-.17, .2)], .05), colour, at=(s * .27, .9, .02), turn=(0, 0, s * -16), shade=.05, joint="Inside")
opens(t, 104)

# Decorations: a crate that has begun to sprout.
t = box_of("GardenCrate", (0, .74, -.44))
case(t, "wood_dark", 1.2, .7, .86)
for y in (.03, .27, .51):
    for z in (-.45, .45):
        block(t, "mint", (1.26, .19, .06), (0, y, z), round=.025, joint="Root")
    for s in (-1, 1):
        block(t, "mint", (.06, .19, .9), (s * .62, y, 0), round=.025, joint="Root")
for s in (-1, 1):
    for z in (-.46, .46):
        block(t, "wood", (.14, .75, .09), (s * .55, 0, z), round=.025, joint="Root")
for x in (-.47, -.157, .157, .47):
    block(t, "plank", (.29, .08, 1.02), (x, .75, 0), round=.025, joint="Lid")
for z in (-.32, .32):
    block(t, "wood", (1.3, .07, .14), (0, .82, z), round=.025, joint="Lid")
for x, z, r in ((.42, .2, .2), (.22, .34, .13), (.52, -.06, .13)):
    t.add(ball(1), "moss", at=(x, .87, z), size=(r, r * .55, r), smooth=True, joint="Lid")
for x, z, h, petals in ((.42, .2, .27, "pink"), (.24, .33, .17, "white"), (.55, .02, .16, "honey")):
    t.add(hose([(x, .9, z), (x + .02, .92 + h, z)], .018, 4), "leaf", joint="Lid")
    for k in range(5):
        a = k * 1.257
        t.add(ball(0), petals, at=(x + .02 + .065 * math.sin(a), .94 + h, z + .065 * math.cos(a)), size=(.055, .035, .055), shade=.05, joint="Lid")
    t.add(ball(0), "yellow", at=(x + .02, .96 + h, z), size=.04, shade=0, joint="Lid")
for s in (-1, 1):
    t.add(slab([(0, 0), (.13, .12), (.11, .3), (0, .46), (-.11, .3), (-.13, .12)], .04), ("leaf", "moss")[s > 0], at=(0, .2, .49), turn=(0, 0, s * -38), shade=.1, joint="Root")
for x, turn, colour in ((-.34, 24, "leaf"), (-.12, 6, "lime"), (.14, -10, "leaf"), (.36, -26, "lime")):
    t.add(wing([(0, 0, .07, -.07, .05), (.22, .05, .14, -.14, .05), (.5, .02, .02, -.02, .02)]), colour, at=(x, .55, 0), turn=(0, 0, 90 + turn), joint="Inside")
opens(t)

# A surprise: a chest that rattles.
t = box_of("SurpriseChest", (0, .58, -.42))
case(t, "purple", 1.3, .58, .88)
t.add(vault(1.3, .9, .4), "purple", at=(0, .58, 0), turn=(0, 90, 0), joint="Lid")
for x in (-.6, 0, .6):
    block(t, "gold", (.13, .59, .93), (x, 0, 0), round=.02, joint="Root")
    t.add(vault(.13, .97, .44), "gold", at=(x, .58, 0), turn=(0, 90, 0), joint="Lid")
for y, joint in ((.5, "Root"), (.58, "Lid")):
    block(t, "gold", (1.36, .09, .95), (0, y, 0), round=.02, joint=joint)
block(t, "honey", (.3, .3, .09), (0, .4, .47), round=.04, joint="Lid")
t.add(ball(1), "navy", at=(0, .58, .52), size=(.055, .055, .03), shade=0, joint="Lid")
t.add(box(), "navy", at=(0, .51, .52), size=(.045, .12, .03), shade=0, joint="Lid")
for x, z, colour in ((-.35, .05, "sky"), (0, .1, "honey"), (.34, 0, "rose"), (-.15, -.15, "mint"), (.2, -.16, "lilac")):
    t.add(turned([(0, -.18), (.17, 0), (.11, .12), (0, .12)], 7), colour, at=(x, .62, z), turn=(18 * x, 0, -40 * x), shade=.1, joint="Inside")
opens(t)

# Rare things: a shell that opens for a ticket, with a pearl like a small moon.
t = box_of("PearlShell", (0, .36, -.5))


def half_shell(height):
    """A folded fan whose ribs come together near the hinge."""
    outside = [(1, 0), (.99, .22), (.86, .5), (.6, .8), (.3, .96), (0, 1)]
    points, faces = turned([(r * .9, y * .84) for r, y in outside[:0:-1]] + outside, 28)
    ridge = np.arange(len(points)) % 2 * .11 * np.hypot(points[:, 0], points[:, 2])
    points = points * (1 + ridge)[:, None]
    points[:, 2] = .86 * points[:, 2] - .52 * points[:, 1] ** 1.5
    return points * (.74, height, .66), faces


def shell(t, dark, light, hinge="honey"):
    """A clam whose ribs run from dark to light."""
    upper = half_shell(.42)
    fan = lambda p: mix(dark, light, min(1, max(0, .5 + .75 * p[2])))
    t.add(upper, fan, at=(0, .38, .04), shade=.05, joint="Lid")
    t.add(upper, fan, at=(0, .36, .04), size=(1, -.86, 1), shade=.2, joint="Root")
    t.add(turned([(.5, .3), (.62, .36), (0, .4)], 14), "shell", at=(0, 0, .04), size=(1, 1, .86), shade=0, joint="Root")
    for x in (-.17, 0, .17):
        t.add(ball(1), hinge, at=(x, .37, -.52), size=(.11, .11, .1), smooth=True, joint="Root")


def pearl(t, colour, size=.25, at=(0, .56, .12)):
    t.add(ball(2), colour, at=at, size=size, smooth=True, shade=.15, joint="Inside")


shell(t, "purple", "lavender")
pearl(t, "white")
opens(t, 66)

# What helpers grow on: a picnic basket with a chequered cloth.
t = box_of("TreatBasket", (0, .6, -.4)).joint("Handle", (0, .56, 0), "Root")
for y in range(5):
    w, d = 1.12 + .03 * y, .74 + .03 * y
    for s in (-1, 1):
        for k in range(8):
            t.add(box(), ("plank", "wood")[(k + y) % 2], at=((k - 3.5) * w / 8, .12 * y + .06, s * (d / 2 + .02 * ((k + y) % 2))), size=(w / 8, .12, .08), shade=.2, joint="Root")
        for k in range(5):
            t.add(box(), ("plank", "wood")[(k + y + 1) % 2], at=(s * (w / 2 + .02 * ((k + y + 1) % 2)), .12 * y + .06, (k - 2) * d / 5), size=(.08, .12, d / 5), shade=.2, joint="Root")
t.add(box(), "glow", at=(0, .5, 0), size=(1.16, .03, .8), shade=0, joint="Root")
for s in (-1, 1):
    block(t, "wood_dark", (.1, .08, .96), (s * .63, .58, 0), round=.03, joint="Root")
    block(t, "wood_dark", (1.34, .08, .1), (0, .58, s * .45), round=.03, joint="Root")
for k in range(9):
    for j in range(6):
        t.add(box(), ("white", "coral", "red")[k % 2 + j % 2], at=((k - 4) * .15, .68, (j - 2.5) * .165), size=(.15, .08, .165), shade=0, joint="Lid")
    t.add(slab([(-.075, 0), (0, -.15), (.075, 0)], .03), ("white", "coral")[k % 2], at=((k - 4) * .15, .68, .5), shade=0, joint="Lid")
t.add(hose([(-.68, .5, 0), (-.66, .92, 0), (-.42, 1.2, 0), (0, 1.29, 0), (.42, 1.2, 0), (.66, .92, 0), (.68, .5, 0)], .05), "wood_dark", joint="Handle")
t.add(ball(1), "red", at=(-.27, .74, .08), size=(.23, .22, .23), smooth=True, joint="Inside")
t.add(hose([(-.27, .92, .08), (-.24, 1.06, .08)], .025, 4), "bark", joint="Inside")
for k in range(6):
    t.add(ball(1), ("lime", "leaf")[k % 2], at=(.2 + .13 * math.sin(k * 1.3), .72 + .035 * k, .05 + .13 * math.cos(k * 1.3)), size=(.17, .13, .17), smooth=True, joint="Inside")
opens(t, 100)

# What the diver brings: a clam from the tide pools, a parcel that the sea has carried, and once in a while a golden clam.
t = box_of("Clam", (0, .36, -.5))
shell(t, "coral", "petal", "white")
pearl(t, "white")
opens(t, 66, PRESENTS)

t = box_of("Parcel", (0, .62, -.42))
case(t, "plank", 1.1, .62, .84)
block(t, "plank", (1.16, .2, .9), (0, .6, 0), round=.04, joint="Lid")
for size, high, joint in (((.14, .64, .88), -.01, "Root"), ((1.13, .64, .14), -.01, "Root"), ((.14, .22, .94), .6, "Lid"), ((1.2, .22, .14), .6, "Lid")):
    block(t, "teal", size, (0, high, 0), round=.02, joint=joint)
for s in (-1, 1):
    t.add(hose([(0, .82, 0), (s * .16, .98, .04), (s * .34, .96, .06), (s * .3, .84, .04), (0, .83, 0)], .05, 5), "teal", joint="Lid")
t.add(ball(1), "teal", at=(0, .85, 0), size=.09, joint="Lid")
t.add(star(.17, .05), "coral", at=(.33, .34, .43), shade=0, joint="Root")
for x, z, colour in ((-.26, .06, "honey"), (.04, .12, "sky"), (.28, 0, "rose")):
    t.add(turned([(0, -.2), (.17, -.05), (.15, .1), (0, .2)], 9), colour, at=(x, .66, z), turn=(0, 0, -40 * x), smooth=True, shade=.1, joint="Inside")
opens(t, 108, PRESENTS)

t = box_of("GoldenClam", (0, .36, -.5))
shell(t, "orange", "gold", "white")
pearl(t, "cloud", .22, (0, .62, .1))
for s in (-1, 1):
    pearl(t, ("rose", "honey")[s > 0], .13, (s * .29, .48, .2))
opens(t, 66, PRESENTS)
