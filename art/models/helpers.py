"""The small helpers who potter about on the whale: chick, crab, snail, hedgehog and cloud.

All have the joints Root, Body, Head and Eyes, and a Treat that is hidden in the belly until somebody tosses it. Their
clips are named after them. Whatever they do begins and ends on their feet.
"""
from kit import *
from kit import shapes
from kit.posing import complete, ease, hop, squash, wave, way


def helper(name, head, eyes):
    thing = Thing(name)
    thing.joint("Root", (0, 0, 0)).joint("Body", (0, .05, 0), "Root").joint("Head", head, "Body").joint("Eyes", eyes, "Head")
    thing.joint("Treat", (0, head[1] * .8, 0), "Root")
    return thing.put(TREAT, at=(0, head[1] * .8, 0), joint="Treat")


def both(thing, shape, colour, at, size=1, turn=(0, 0, 0), joint=None, **more):
    """The same on both sides; joints are those with _L and _R."""
    for s, side in ((1, "_L"), (-1, "_R")):
        thing.add(shape, colour, at=(s * at[0], *at[1:]), size=size, turn=(turn[0], s * turn[1], s * turn[2]),
                  joint=joint + side if joint and joint + side in thing.joints else joint, **more)


def wink(t, *moments):
    return {"size": (1, .12, 1) if any(0 <= t - at < .12 for at in moments) else 1}


# What they share.

def idle(t):
    look = way(t, (.9, 0), (1.2, 30), (2.0, 30), (2.3, -22), (2.8, -22), (3.1, 0))
    return {"Body": squash(.05 * wave(t / 1.6)), "Head": {"turn": (0, look, 0)}, "Eyes": wink(t, .4, 2.1)}


def happy(t):
    jump = sum(hop(t, at, .38, .2) for at in (.2, .62, 1.04))
    land = sum(way(t, (at - .02, 0), (at + .03, .16), (at + .16, 0)) for at in (.58, 1.0, 1.42))
    spin = 360 * ease(t, .62, 1.0)
    return {"Root": {"move": (0, jump, 0), "turn": (0, spin, 0)}, "Body": squash(land - .3 * jump), "Eyes": wink(t, 1.5)}


def look(t):
    """Up to whoever looks at it, the head to one side and to the other."""
    up = ease(t, 0, .4) * (1 - ease(t, 2.6, 3.0))
    return {"Head": {"turn": (-18 * up, 0, way(t, (.5, 0), (.8, 20), (1.5, 20), (1.8, -20), (2.4, -20), (2.8, 0)))},
            "Body": {"turn": (-6 * up, 0, 0), **squash(.04 * wave(t / 1.5))}, "Eyes": wink(t, 1.6)}


def eat(mouth):
    """Watches a treat come down, jumps for it, chews and is happy."""
    def pose(t):
        up = ease(t, .5, .9) * (1 - ease(t, 1.95, 2.15))
        jump = hop(t, 1.66, .46, .22) + hop(t, 3.3, .36, .16) + hop(t, 3.7, .36, .16)
        chew = abs(wave(t * 1.9, .13)) * ease(t, 2.15, 2.3) * (1 - ease(t, 3.1, 3.25))
        fall = min(1, max(0, (t - 1.3) / .6))
        there = 1.25 < t < 1.92
        treat = (0, 2.2 * (1 - fall ** 2) + mouth * .2, mouth * .5) if there else (0, 0, 0)
        return {"Root": {"move": (0, jump, 0)}, "Body": {"turn": (-12 * up, 0, 0), **squash(chew - .12 * up)},
                "Head": {"turn": (-24 * up, 0, 0)}, "Treat": {"move": treat, "size": 1.5 if there else 1}, "Eyes": wink(t, 2.0, 2.5, 3.0)}
    return pose


def bound(speed, seconds, high):
    """In small jumps: on the ground it stands, and so goes back under the way as fast as that goes on."""
    reach = speed * seconds * .4 / 2

    def pose(t):
        p = t / seconds
        fly = max(0, (p - .4) / .6)
        return {"Root": {"move": (0, 4 * high * fly * (1 - fly), reach * (1 - 5 * p if p < .4 else 2 * fly - 1))},
                "Body": {**squash(.16 * math.sin(math.pi * p / .4) if p < .4 else -.08 * math.sin(math.pi * fly)), "turn": (10 * math.sin(math.pi * fly), 0, 0)}}
    return pose


def bump(t):
    """Runs into something that nobody sees, falls on its back, and rolls up again."""
    ahead = way(t, (.2, 0), (.3, -.04), (.5, .3), (.95, 0))
    back = way(t, (.5, 0), (.95, -100), (2.2, -94), (2.55, -110), (3.0, 8), (3.2, 0))
    lies = math.sin(math.radians(min(90, abs(back))))
    kick = wave(t * 2.6, 16) * ease(t, 1.0, 1.2) * (1 - ease(t, 2.1, 2.3))
    dizzy = wave(t * 1.1, 14) * ease(t, 3.2, 3.4) * (1 - ease(t, 3.9, 4.2))
    return {"Root": {"move": (0, .2 * lies + hop(t, .5, .45, .16) + hop(t, 2.6, .4, .1), ahead), "turn": (back, 0, kick)},
            "Body": {"size": (1, 1, 1 - .3 * way(t, (.46, 0), (.5, 1), (.62, 0))), "turn": (0, 0, dizzy)}, "Eyes": wink(t, .5, .62, .74, 3.3)}


def getup(t):
    """Sits down to think about it, jumps up and shakes itself."""
    down = way(t, (.1, 0), (.35, 1), (1.5, 1), (1.75, 0))
    shake = wave(t * 5, 24) * ease(t, 2.1, 2.25) * (1 - ease(t, 2.7, 2.9))
    return {"Root": {"turn": (-24 * down, 0, 0), "move": (0, hop(t, 1.6, .45, .26), 0)},
            "Body": {**squash(.14 * down + way(t, (2.02, 0), (2.08, .2), (2.25, 0))), "turn": (0, shake, 0)},
            "Head": {"turn": (way(t, (.5, 0), (.7, 14), (1.4, 14), (1.6, 0)), wave(t * .8, 20) * down, 0)}, "Eyes": wink(t, .6, 1.2, 2.2, 2.4)}


def play(thing, quirk, move, mouth, *more, limbs=lambda name, t: {}):
    """Gives it the clips: seconds and pose of what only it does, of its way, and of others with their names. `limbs` has
    the joints that the others lack."""
    own = [("Idle01", 3.4, idle, 12), ("Idle02", *quirk, 15), ("Happy", 1.9, happy, 20), ("Look", 3.0, look, 12), ("Move", *move, 25),
           ("Eat", 4.4, eat(mouth), 15), *((*each, 15) for each in more)]
    for clip in complete((f"{thing.name}_{name}", seconds, lambda p, s=seconds, name=name, pose=pose: {**limbs(name, p * s), **pose(p * s)}, max(8, round(seconds * keys)))
                         for name, seconds, pose, keys in own):
        thing.clip(*clip)
    thing.save()


def chick():
    """Round and yellow. Bumps into things."""
    thing = helper("Chick", (0, .30, 0), (0, .40, .16))
    for side, s in (("_L", 1), ("_R", -1)):
        thing.joint("Wing" + side, (s * .2, .27, 0), "Body")
    thing.add(ROUND, "honey", at=(0, .24, 0), size=(.23, .21, .22), smooth=True, shade=.2, joint="Body")
    thing.add(ROUND, "honey", at=(0, .42, .02), size=(.17, .16, .165), smooth=True, shade=.05, joint="Head")
    thing.add(cone(4), "orange", at=(0, .395, .165), turn=(90, 0, 0), size=(.045, .1, .03), joint="Head", shade=0)
    for x, turn in ((0, 8), (.03, -28), (-.03, 34)):
        thing.add(cone(4), "orange", at=(x, .565, 0), turn=(-12, 0, turn), size=(.022, .1, .022), joint="Head", shade=0)
    both(thing, DOT, "ink", (.085, .445, .145), (.024, .032, .018), joint="Eyes", smooth=True, shade=0)
    both(thing, DOT, "blush", (.125, .395, .115), (.028, .018, .014), joint="Head", shade=0)
    for s, side in ((1, "_L"), (-1, "_R")):
        thing.add(wing([(0, .03, .09, -.09, .05), (.08, -.02, .07, -.12, .04), (.15, -.09, 0, -.12, .02)]), "yellow", at=(s * .2, .27, 0), size=(s, 1, 1), joint="Wing" + side)
    both(thing, SMALL, "orange", (.08, .025, .03), (.055, .025, .08), joint="Root", shade=0)
    both(thing, tube(4), "orange", (.08, .02, 0), (.014, .07, .014), joint="Root", shade=0)

    def peck(t):
        down = sum(way(t, (at, 0), (at + .13, 1), (at + .3, 0)) for at in (.7, 1.05, 1.9, 2.25))
        return {"Body": {"turn": (48 * down, way(t, (1.3, 0), (1.6, 30), (2.6, 30), (3.0, 0)), 0), "move": (0, .03 * down, 0)}, "Head": {"turn": (34 * down, 0, 0)}, "Eyes": wink(t, 1.6)}

    def wings(name, t):
        busy = {"Happy": ease(t, .1, .2) * (1 - ease(t, 1.4, 1.6)), "Move": .6, "Bump": ease(t, .4, .5) * (1 - ease(t, 2.8, 3.1)),
                "Eat": ease(t, 1.6, 1.7) * (1 - ease(t, 2.1, 2.2)) + ease(t, 3.2, 3.3) * (1 - ease(t, 4.0, 4.2))}.get(name, 0)
        lift = busy * (50 + 40 * wave(t / .2))
        return {"Wing_L": {"turn": (0, 0, lift), "size": 1 + .5 * busy}, "Wing_R": {"turn": (0, 0, -lift), "size": 1 + .5 * busy}}

    play(thing, (3.4, peck), (.4, bound(1.1, .4, .12)), .4, ("Bump", 4.4, bump), ("Getup", 3.2, getup), limbs=wings)


def hedgehog():
    """A nose under a heap of spines. Bumps into things, too."""
    thing = helper("Hedgehog", (0, .17, .1), (0, .23, .25))
    thing.add(ROUND, "sand", at=(0, .17, .05), size=(.19, .15, .25), smooth=True, shade=.15, joint="Body")
    thing.add(ROUND, "sand", at=(0, .17, .22), size=(.12, .1, .14), smooth=True, shade=.05, joint="Head")
    thing.add(SMALL, "ink", at=(0, .185, .36), size=.035, smooth=True, shade=0, joint="Head")
    both(thing, DOT, "ink", (.065, .225, .31), (.022, .028, .018), joint="Eyes", smooth=True, shade=0)
    both(thing, DOT, "blush", (.1, .165, .28), (.022, .016, .02), joint="Head", shade=0)
    both(thing, SMALL, "sand", (.1, .28, .17), (.035, .04, .02), joint="Head", shade=0)
    thing.add(ROUND, "wood_dark", at=(0, .23, -.06), size=(.25, .22, .26), smooth=True, shade=.25, joint="Body")
    for rise in (.1, .55, 1.0):
        for a in np.linspace(-2.2, 2.2, (9, 8, 5)[int(rise * 2)]):
            out = np.array((math.sin(a) * math.cos(rise), math.sin(rise), -math.cos(a) * math.cos(rise)))
            thing.add(cone(4), "bark", at=out * (.23, .2, .24) + (0, .23, -.06), size=(.045, .12, .045), shade=0, joint="Body",
                      turn=(math.degrees(math.atan2(out[2], math.hypot(out[1], out[0]))), 0, math.degrees(-math.atan2(out[0], out[1]))))
    for z in (-.1, .14):
        both(thing, DOT, "peach", (.11, .03, z), (.045, .035, .06), joint="Root", shade=0)

    def sniff(t):
        about = way(t, (.3, 0), (.7, 26), (1.3, 26), (1.8, -26), (2.6, -26), (3.1, 0))
        return {"Body": {"turn": (0, about * .6, 0), **squash(.03 * wave(t / .6))}, "Head": {"turn": (-14 * ease(t, .3, .6) * (1 - ease(t, 2.8, 3.2)) + wave(t * 4, 5) * ease(t, .6, .8) * (1 - ease(t, 2.6, 2.8)), about * .6, 0)}, "Eyes": wink(t, 1.4)}

    play(thing, (3.4, sniff), (.4, bound(.7, .4, .07)), .2, ("Bump", 4.4, bump), ("Getup", 3.2, getup))


def crab():
    """Walks sideways, claws first."""
    thing = helper("Crab", (0, .2, .05), (0, .42, .1))
    thing.joint("Claw_L", (.24, .2, .1), "Body").joint("Claw_R", (-.24, .2, .1), "Body")
    for name in ("Legs_A", "Legs_B"):
        thing.joint(name, (0, .12, 0), "Root")
    thing.add(ROUND, "coral", at=(0, .2, 0), size=(.27, .15, .19), smooth=True, shade=.2, joint="Body")
    both(thing, tube(5), "coral", (.09, .3, .08), (.02, .12, .02), joint="Head", shade=0)
    both(thing, SMALL, "white", (.09, .44, .08), .055, joint="Head", smooth=True, shade=0)
    both(thing, DOT, "ink", (.09, .445, .12), (.028, .034, .024), joint="Eyes", smooth=True, shade=0)
    both(thing, DOT, "blush", (.15, .2, .165), (.03, .02, .012), joint="Body", shade=0)
    for s, side in ((1, "_L"), (-1, "_R")):
        thing.add(hose([(s * .24, .2, .1), (s * .36, .24, .17), (s * .38, .32, .19)], (.04, .035, .04), 5), "coral", joint="Claw" + side, shade=0)
        thing.add(SMALL, "red", at=(s * .385, .42, .2), size=(.085, .11, .06), smooth=True, shade=.1, joint="Claw" + side)
        thing.add(cone(4), "red", at=(s * .33, .48, .2), turn=(0, 0, s * 12), size=(.035, .12, .035), shade=0, joint="Claw" + side)
        for k, z in enumerate((-.12, 0, .12)):
            leg = hose([(s * .2, .15, z * .8), (s * .34, .2, z * 1.2), (s * .4, 0, z * 1.5)], (.03, .026, .014), 4)
            thing.add(leg, "red", shade=0, joint="Legs_A" if (k + (s > 0)) % 2 else "Legs_B")

    def sidle(t, speed=.6, seconds=.5):
        reach = speed * seconds / 4

        def legs(p):
            p %= 1
            return {"move": (reach * (1 - 4 * p), 0, 0) if p < .5 else (reach * (4 * p - 3), .09 * math.sin(2 * math.pi * (p - .5)), 0)}
        return {"Root": {"turn": (0, -90, 0)}, "Body": {"move": (0, .03 * abs(wave(t / seconds)), 0), "turn": (0, 0, wave(t / seconds, 7))},
                "Legs_A": legs(t / seconds), "Legs_B": legs(t / seconds + .5)}

    def snap(t):
        return {"Body": {"turn": (0, way(t, (.3, 0), (.7, 18), (1.6, 18), (2.1, -18), (2.9, -18), (3.2, 0)), 0)}, "Eyes": wink(t, 1.8)}

    def lift(t):
        """Feels for something with its legs, half of them after the other half."""
        a, b = (ease(t, s, s + .3) * (1 - ease(t, s + 1.1, s + 1.4)) for s in (.2, 1.5))
        return {"Legs_A": {"move": (0, .16 * a, 0), "turn": (0, wave(t * 2, 14) * a, 0)}, "Legs_B": {"move": (0, .16 * b, 0), "turn": (0, wave(t * 2, 14) * b, 0)},
                "Body": {"turn": (0, 0, 12 * a - 12 * b), "move": (0, .05 * (a + b), 0)}, "Eyes": wink(t, 1.4)}

    def stamp(t):
        """Rises on all of them, and drops with a bump."""
        up = way(t, (.2, 0), (1.1, 1), (1.6, 1), (1.72, -.4), (2.0, 0))
        return {"Body": {"move": (0, .16 * up, 0), **squash(max(0, -up) * .6)}, "Legs_A": {"size": (1 - .25 * max(0, up), 1 + max(0, up), 1)}, "Legs_B": {"size": (1 - .25 * max(0, up), 1 + max(0, up), 1)},
                "Head": {"size": (1, 1 + .25 * max(0, up), 1)}, "Eyes": wink(t, 1.72, 1.84)}

    def claws(name, t):
        up = {"Happy": ease(t, .1, .3) * (1 - ease(t, 1.4, 1.7)), "Idle02": ease(t, .3, .6) * (1 - ease(t, 2.8, 3.2)), "Move": .5,
              "FootDown": ease(t, .3, .9) * (1 - ease(t, 1.6, 1.8)), "Eat": ease(t, 1.4, 1.7) * (1 - ease(t, 2.0, 2.3))}.get(name, 0)
        nip = up * wave(t * (2.4 if name != "Move" else 2), 18)
        return {"Claw_L": {"turn": (0, 0, 22 * up + nip), "size": 1 + .35 * up}, "Claw_R": {"turn": (0, 0, -22 * up + nip), "size": 1 + .35 * up}}

    play(thing, (3.4, snap), (.5, sidle), .25, ("FootUp", 3.2, lift), ("FootDown", 2.4, stamp), limbs=claws)


def snail():
    """Late for everything."""
    thing = helper("Snail", (0, .12, .2), (0, .46, .28))
    thing.joint("Shell", (0, .12, -.04), "Body")
    thing.add(ROUND, "cream", at=(0, .06, .02), size=(.13, .07, .36), smooth=True, shade=.1, joint="Body")
    thing.add(hose([(0, .07, .16), (0, .16, .24), (0, .27, .27)], (.09, .085, .095), 7), "cream", smooth=True, shade=.05, joint="Head")
    both(thing, tube(4), "cream", (.05, .33, .28), (.016, .13, .016), joint="Head", shade=0)
    both(thing, DOT, "white", (.05, .47, .28), .042, joint="Head", smooth=True, shade=0)
    both(thing, DOT, "ink", (.05, .475, .312), (.02, .026, .016), joint="Eyes", smooth=True, shade=0)
    both(thing, DOT, "blush", (.06, .255, .34), (.022, .014, .014), joint="Head", shade=0)
    for radius, thick, colour in ((.15, .1, "peach"), (.07, .085, "rose")):
        thing.add(ring(radius, thick, 14, 7), colour, at=(0, .27, -.07), turn=(0, 0, 90), smooth=True, shade=.15, joint="Shell")

    def hide(t):
        """Goes in, and looks out again whether it was worth it."""
        gone = way(t, (.3, 0), (.9, 1), (2.2, 1), (2.7, .45), (3.4, .45), (4.0, 0))
        return {"Head": {"size": 1 - .93 * gone, "move": (0, .06 * gone, -.16 * gone)}, "Body": {"size": (1, 1, 1 - .3 * gone)},
                "Shell": {"turn": (0, 0, wave(t * 2, 7) * ease(t, .9, 1.1) * (1 - ease(t, 1.4, 1.7)))}, "Eyes": wink(t, 3.0)}

    def glide(t):
        reach = wave(t / 1.6, .12)
        return {"Body": {"size": (1 - reach * .4, 1 - reach * .4, 1 + reach)}, "Head": {"turn": (10 + 70 * reach, 0, wave(t / 3.2, 6)), "move": (0, 0, .1 * reach)}, "Shell": {"turn": (-90 * reach, 0, 0)}}

    play(thing, (4.4, hide), (3.2, glide), .3)


def cloud():
    """Hangs about and rains a little."""
    thing = helper("Cloud", (0, .55, 0), (0, .57, .2))
    thing.joint("Rain", (0, .42, 0), "Body")
    thing.add(ROUND, "white", at=(0, .55, 0), size=(.27, .2, .2), smooth=True, shade=.25, joint="Body")
    for x, y, z, r in ((.24, .5, 0, .15), (-.25, .51, .01, .16), (.09, .68, -.03, .15), (-.1, .66, 0, .12)):
        thing.add(SMALL, "white", at=(x, y, z), size=r, smooth=True, shade=.2, joint="Body")
    both(thing, DOT, "ink", (.08, .57, .19), (.025, .034, .018), joint="Eyes", smooth=True, shade=0)
    both(thing, DOT, "blush", (.14, .515, .175), (.032, .02, .016), joint="Body", shade=0)
    for x, y, z in ((-.14, .03, 0), (.02, -.02, .05), (.15, .02, -.02), (-.05, .05, -.08), (.09, .06, .08)):
        thing.add(DOT, "drop", at=(x, .46 + y, z), size=(.02, .045, .02), shade=0, joint="Rain")

    def drizzle(t):
        """Puffs itself up until it drips."""
        puff = way(t, (.2, 0), (1.0, 1), (2.6, .3), (3.2, 0))
        share = max(0, t - 1.0) / .42 % 1 if 1.0 < t < 2.68 else 0
        return {"Body": {"size": 1 + .22 * puff, "turn": (0, 0, wave(t * 3, 4) * puff)}, "Rain": {"move": (0, -.46 * share, 0)}, "Eyes": SHUT_SMALL if .6 < t < 2.4 else wink(t)}

    def drift(t):
        return {"Body": {"move": (0, wave(t / 2, .07), 0), "turn": (8, wave(t / 2, 6), wave(t / 2, 7, .2)), **squash(wave(t / 1, .05))}}

    play(thing, (3.4, drizzle), (2.0, drift), .55)


SHUT_SMALL = {"size": (1, .12, 1)}

for shapes.coarse in (True, False):
    ROUND, SMALL, DOT = ball(2), ball(1), ball(0)
    TREAT = Thing("Treat").add(SMALL, "red", size=.045, shade=.15, smooth=True).add(cone(4), "leaf", at=(0, .04, 0), size=(.012, .03, .012), shade=0).save()
    for make in (chick, hedgehog, crab, snail, cloud):
        make()
