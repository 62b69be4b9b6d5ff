"""Where the surprise chest lies: the bottom of the sea, a coral on which its keys grow, and one of them. Far away all turns
into the water that its screens paint behind it."""
import os

from kit import *
from kit.building import *
from kit.posing import wave
from kit.thing import MODELS

FOLDER = os.path.join(MODELS, "SeaFloor")
WATER = "#46a6c4"  # what is far away


def dune(x, z):
    return .16 * math.sin(.9 * x + .5 * z) * math.sin(.45 * z - .3 * x) + .035 * math.sin(3.1 * z + 1.2 * math.sin(1.3 * x)) - .004 * z * abs(x) ** .5


def floor():
    """It begins at the feet of whoever looks, and ends in the blue."""
    t = Thing("SeaFloor")
    xs, zs = np.linspace(-13, 13, 53), 12 - 52 * np.linspace(0, 1, 60) ** 1.6
    points = [(x, dune(x, z), z) for z in zs for x in xs]
    n = len(xs)
    t.add((points, [(r * n + k, (r + 1) * n + k, (r + 1) * n + k + 1, r * n + k + 1)[::-1] for r in range(len(zs) - 1) for k in range(n - 1)]),
          lambda p, _: mix(mix("#f8e3b4", "#dcb980", .5 - 3 * (p[1] - .05)), WATER, min(1, max(0, (2 - p[2]) / 26)) ** .7), blend=True, smooth=True, shade=0)

    # Rocks, each the bluer the farther away.
    for x, z, wide, high in ((-7, -16, 3.2, 4.6), (-4.6, -22, 2.6, 6.5), (6.4, -19, 3, 5.2), (9, -12, 2.6, 3.4), (4.2, -25, 2.4, 4.2), (-3.1, -3.4, .9, .7), (3.6, -2.2, .8, .62), (2.9, -6, 1.1, 1.1)):
        far = min(.92, max(.12, (1 - z) / 26))
        t.add(ball(1), lambda p, _, high=high, far=far: mix(mix("#6b6a98", "#86b99c", max(0, min(1, p[1] / high))), WATER, far), blend=True,
              at=(x, high * .3, z), turn=(0, 40 * x, 0), size=(wide * .62, high * .7, wide * .55), jitter=.12, shade=0)
    for x, z, r in ((-1.5, 2.2, .07), (1.75, 1.7, .1), (1.3, 3.0, .05), (-2.2, 1.1, .12), (.6, 2.6, .045)):
        t.add(ball(1), "#a9b3b8", at=(x, dune(x, z) + r * .3, z), size=(r * 1.3, r, r), jitter=.01, shade=.25)
    t.add(star(.17, .07), "#ff9a5c", at=(1.25, dune(1.25, 2.1) + .04, 2.1), turn=(-84, 0, 24), shade=.05)
    t.save(FOLDER)


def key(thing, at=(0, 0, 0), turn=(0, 0, 0), size=1, joint=None):
    """It hangs by its head, and is half a metre long."""
    one = Thing("Key")
    tint = lambda p, _: mix("#ff8f86", "#ffd0bd", min(1, max(0, (p[1] + .3) / .3)))
    one.add(ring(.1, .042, 10, 5), tint, blend=True, at=(0, -.12, 0), turn=(90, 0, 0), smooth=True, shade=0)
    one.add(hose([(0, -.25, 0), (0, -.52, 0)], (.036, .034), 7), tint, blend=True, smooth=True, shade=0)
    one.add(ball(0), "#ff8f86", at=(0, -.53, 0), size=.04, smooth=True, shade=0)
    one.add(ball(0), "#ffd0bd", at=(0, -.255, 0), size=(.06, .034, .05), smooth=True, shade=0)
    for y, long in ((-.4, .12), (-.49, .15)):
        one.add(hose([(0, y, 0), (long, y, 0)], (.03, .034), 6), "#ff8f86", smooth=True, shade=0)
        one.add(ball(0), "#ff8f86", at=(long, y, 0), size=.036, smooth=True, shade=0)
    return thing.put(one, at, turn, size, joint)


def key_coral():
    """Ripe ones hang at the tips of its branches, and ring against each other when the water moves."""
    t = Thing("KeyCoral").joint("Root", (0, 0, 0))
    paint = lambda p, _: mix("#b04a86", "#ff9fb0", min(1, max(0, p[1] / 1.9)))
    t.add(ball(1), "#8f7f96", at=(0, .02, 0), size=(.62, .17, .5), jitter=.035, shade=.3)
    limbs = (((0, .05, 0), (.04, .5, 0), (-.03, .95, .02), (.03, 1.55, 0), (0, 1.85, .02)),
             ((.02, .42, 0), (.32, .72, .08), (.5, 1.15, .1), (.82, 1.4, .14)),
             ((-.02, .58, 0), (-.34, .9, .06), (-.48, 1.35, .08), (-.8, 1.62, .1)),
             ((.4, .85, .08), (.72, .9, .18), (1.0, 1.08, .2)),
             ((-.38, 1.0, .06), (-.7, 1.0, .16), (-.98, 1.18, .18)),
             ((0, 1.15, .01), (.26, 1.5, .1), (.4, 1.86, .1)),
             ((0, 1.3, 0), (-.24, 1.62, .04), (-.3, 1.98, .06)))
    for k, limb in enumerate(limbs):
        line = smooth_line(limb, 4)
        thick = .115 if k == 0 else .075 if k < 3 else .058
        t.add(hose(line, [thick * (1 - .45 * s) for s in np.linspace(0, 1, len(line))], 8), paint, blend=True, smooth=True, shade=0, joint="Root")
        t.add(ball(1), "#ffd9cf", at=limb[-1], size=thick * .8, smooth=True, shade=0, joint="Root")
    tips = ((.86, 1.36, .2, 1), (-.84, 1.58, .18, .95), (1.0, 1.02, .28, .8), (-.98, 1.12, .26, .85), (.4, 1.8, .2, .8), (-.3, 1.92, .16, .75), (.46, 1.02, .24, .9), (-.44, 1.2, .2, .85))
    for k, (x, y, z, size) in enumerate(tips):
        t.joint(f"Key_{k}", (x, y, z), "Root")
        key(t, (x, y, z), (0, 30 * math.sin(2.4 * k), 0), size, f"Key_{k}")
    t.clip("Idle", 6, lambda p: {"Root": {"turn": (0, 0, 1.6 * wave(p))}, **{f"Key_{k}": {"turn": (6 * wave(p, late=.13 * k), 0, 11 * wave(p, late=.17 * k + .1))} for k in range(len(tips))}}, 24)
    t.save(FOLDER)


def coral_key():
    """As it goes into a lock: its teeth are at the origin, its head is towards whoever turns it."""
    t = Thing("CoralKey")
    key(t, (0, 0, .52), (90, 0, 0))
    t.save(FOLDER)


for make in (floor, key_coral, coral_key):
    make()
