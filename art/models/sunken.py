"""What decorates the bowls: a hand high and wide, on the sand at height 0. Some of it moves by its clip Idle, shines, or lets light through."""
import os

from kit import *
from kit.building import *
from kit.posing import ease, wave
from kit.thing import MODELS


def save(thing):
    return thing.save(os.path.join(MODELS, "Aquarium"))


def coral():
    """A little reef: branches, a fan, and an anemone that sways."""
    t = Thing("Coral").joint("Root", (0, 0, 0)).joint("Fan", (-.06, .04, -.03), "Root").joint("Soft", (.07, .05, .07), "Root")
    t.add(ball(1), "#c79a8c", at=(0, .012, 0), size=(.13, .05, .11), jitter=.008, shade=.3, joint="Root")
    for foot, bend, tip, r in (((.03, .03, -.02), (.05, .14, -.03), (.03, .25, -.05), .022), ((.05, .12, -.03), (.1, .17, -.02), (.12, .24, .0), .016),
                               ((.045, .1, -.03), (0, .16, -.05), (-.01, .22, -.1), .014), ((.04, .17, -.04), (.075, .23, -.06), (.08, .3, -.07), .012)):
        t.add(hose(smooth_line([foot, bend, tip], 2), (r, r * .95, r * .9, r * .85, r * .95), 6), lambda p, _: mix("#f0627a", "#ffc2b4", min(1, max(0, (p[1] - .1) / .17))), blend=True, smooth=True, shade=0, joint="Root")
    fan = [(0, 0, 0)] + [(.14 * math.sin(a) * (1 if k % 2 else .86), .05 + .15 * math.cos(a) * (1 if k % 2 else .88), .012 * math.sin(3 * a)) for k, a in enumerate(np.linspace(-1.25, 1.25, 11))]
    t.add(two_sided((fan, [(0, k + 1, k) for k in range(1, 11)]), .006), lambda p, _: mix("#7a5bc4", "#d9b8ff", min(1, max(0, p[1] / .2))), blend=True, at=(-.06, .03, -.03), turn=(0, 16, 8), shade=0, joint="Fan")
    for k in range(9):
        a, r = 2.4 * k, .012 * k ** .5
        foot, tip = np.array((.07 + r * math.sin(a), .045, .07 + r * math.cos(a))), np.array((.07 + 2.4 * r * math.sin(a), .115 - .6 * r, .07 + 2.4 * r * math.cos(a)))
        t.add(hose([foot, (foot + tip) / 2 + (0, .012, 0), tip], (.007, .007, .009), 4), lambda p, _: mix("#2fa79a", "#d6ffb0", min(1, max(0, (p[1] - .06) / .05))), blend=True, smooth=True, shade=0, joint="Soft")
    t.clip("Idle", 5, lambda p: {"Fan": {"turn": (5 * wave(p), 0, 5 * wave(p + .2))}, "Soft": {"turn": (12 * wave(p), 0, 12 * wave(p + .3))}}, 16)
    save(t)


THINGS = (coral,)

if __name__ == "__main__":
    for make in THINGS:
        make()
