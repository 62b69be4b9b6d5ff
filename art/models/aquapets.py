"""Who lives in the bowls: at most a quarter of them long, and known by the outline alone. Swimmers have their middle at the origin and a
clip Swim; the jellyfish hangs over it; walkers stand on it."""
import os

from kit import *
from kit.posing import ease, wave
from kit.thing import MODELS


def loft(sections, sides=8):
    """A smooth body along z, from its tail on: (z, half its width, half its height, height of its middle)."""
    points, rows = [], []
    for z, wide, high, y in sections:
        rows.append(list(range(len(points), len(points) + sides)))
        points += [(wide * math.sin(2 * math.pi * k / sides), y + high * math.cos(2 * math.pi * k / sides), z) for k in range(sides)]
    return np.array(points), [f[::-1] for f in skin(rows)] + [tuple(rows[0]), tuple(rows[-1][::-1])]


def sheet(points, faces, thick=.004):
    return two_sided((points, faces), thick)


def eyes(pet, x, y, z, size, joint, turn=62, white=1.5):
    """Large dark eyes with a glint, that look a little ahead."""
    for s in (1, -1):
        a = math.radians(turn)
        out = np.array((s * math.sin(a), .1, math.cos(a)))
        at = np.array((s * x, y, z))
        pet.add(ball(1), "white", at=at, size=size * white, smooth=True, shade=0, joint=joint)
        pupil = turned([(1, 0), (.78, .6), (0, .92)], 8)
        pet.add(pupil, "ink", at=at + out * size * (white - .62), turn=(84, s * turn, 0), size=size, smooth=True, shade=0, joint=joint)
        pet.add(ball(0), "white", at=at + out * size * (white + .2) + (0, size * .42, 0), size=size * .3, shade=0, joint=joint)


def along(*stops):
    """Which joint carries a place, by its z, each running into the next: (z, joint) from the head on."""
    def joint(p):
        for (a, first), (b, second) in zip(stops, stops[1:]):
            if p[2] > b:
                share = min(1, max(0, (a - p[2]) / (a - b)))
                return {first: 1 - share, second: share}
        return {stops[-1][1]: 1}
    return joint


def save(pet):
    return pet.save(os.path.join(MODELS, "Aquarium"))


def swimming(size, late=.15, more=None):
    """The body bends from the head to the tail, and fins row."""
    def pose(p):
        steps = {"Root": {"turn": (0, 4 * size * wave(p), 0)}, "Tail_1": {"turn": (0, 15 * size * wave(p, late=late), 0)},
                 "Tail_2": {"turn": (0, 27 * size * wave(p, late=2 * late), 0)},
                 "Fin_L": {"turn": (0, 0, 22 * wave(2 * p))}, "Fin_R": {"turn": (0, 0, -22 * wave(2 * p))}}
        return {**steps, **(more(p) if more else {})}
    return pose


def swimmer(name, tail_1, tail_2, fins):
    pet = Thing(name).joint("Root", (0, 0, 0))
    pet.joint("Tail_1", (0, 0, tail_1), "Root").joint("Tail_2", (0, 0, tail_2), "Tail_1")
    return pet.joint("Fin_L", fins, "Root").joint("Fin_R", (-fins[0], *fins[1:]), "Root")


def goldfish():
    """Plump, with a tail like two veils."""
    t = swimmer("Goldfish", -.03, -.085, (.05, -.025, .045))
    spine = along((-.02, "Root"), (-.05, "Tail_1"), (-.1, "Tail_2"))
    body = loft([(-.1, .008, .016, .012), (-.07, .024, .032, .008), (-.02, .052, .06, 0), (.035, .062, .068, 0), (.08, .05, .054, .002), (.108, .026, .03, 0), (.118, .008, .01, -.002)], 10)
    t.add(body, lambda p, _: mix("#ffe7b0", "#ff8a3c", min(1, max(0, (p[1] + .05) / .06))), blend=True, smooth=True, shade=0, joint=spine)
    for s in (1, -1):
        veil = [(0, .012, -.09), (s * .022, .085, -.135), (s * .04, .062, -.19), (s * .035, .0, -.175), (s * .045, -.06, -.185), (s * .02, -.066, -.13), (0, .0, -.09)]
        t.add(sheet(veil, [(0, 1, 3), (1, 2, 3), (6, 3, 5), (3, 4, 5)]), lambda p, _: mix("#ff9a4a", "#ffe6bf", min(1, (-.09 - p[2]) / .09)), blend=True, shade=0, joint="Tail_2")
        fin = [(0, 0, .012), (0, -.004, -.018), (s * .05, -.04, -.05), (s * .058, -.03, -.015)]
        t.add(sheet(fin, [(0, 1, 2, 3) if s < 0 else (0, 3, 2, 1)]), "#ffc08a", at=(s * .05, -.025, .045), shade=0, joint="Fin_L" if s > 0 else "Fin_R")
    crest = [(0, .058, .05), (0, .115, .01), (0, .1, -.05), (0, .04, -.05)]
    t.add(sheet(crest, [(0, 1, 2, 3)]), lambda p, _: mix("#ff8a3c", "#ffdba8", max(0, (p[1] - .06) / .05)), blend=True, shade=0, joint="Root")
    eyes(t, .044, .014, .08, .0125, "Root")
    t.clip("Swim", 1.0, swimming(1), 12)
    save(t)


def puffer():
    """A ball that takes a deep breath now and then, and shows its spines."""
    t = swimmer("Puffer", -.05, -.085, (.082, -.005, .03)).joint("Ball", (0, 0, 0), "Root")
    round_ = loft([(-.1, .012, .014, .012), (-.08, .038, .04, .008), (-.035, .08, .078, 0), (.02, .092, .088, -.004), (.066, .072, .07, -.004), (.095, .036, .036, -.006), (.102, .012, .012, -.008)], 12)

    def paint(p, _):
        spot = math.sin(52 * p[0] + 8) * math.sin(48 * p[2]) > .55 and p[1] > .03
        return "#b5762c" if spot else mix("#fff6df", "#f7c04e", min(1, max(0, (p[1] + .03) / .05)))
    t.add(round_, paint, blend=True, smooth=True, shade=0, joint="Ball")
    for k in range(26):
        up, around = 1 - 2 * (k + .5) / 26, 2.4 * k
        out = np.array((math.sqrt(1 - up * up) * math.sin(around), up, math.sqrt(1 - up * up) * math.cos(around)))
        if out[2] > .72 or out[2] < -.8 or abs(out[0]) > .9:
            continue
        at = out * (.088, .084, .082)
        t.add(cone(3), "#fff1cf", at=at, turn=(math.degrees(math.atan2(math.hypot(out[0], out[2]), out[1])), math.degrees(math.atan2(out[0], out[2])), 0), size=(.007, .026, .007), shade=0, joint="Ball")
    for s in (1, -1):
        fin = [(0, .016, .01), (0, -.016, .01), (s * .05, -.03, -.02), (s * .062, 0, -.026), (s * .05, .024, -.02)]
        t.add(sheet(fin, [(0, 1, 2, 3, 4) if s > 0 else (0, 4, 3, 2, 1)]), "#ffdf9a", at=(s * .082, -.005, .03), shade=0, joint="Fin_L" if s > 0 else "Fin_R")
    t.add(sheet([(0, .01, -.09), (0, .045, -.14), (0, 0, -.15), (0, -.035, -.138), (0, -.004, -.09)], [(0, 1, 2, 3, 4)]), "#f4a63c", shade=0, joint="Tail_2")
    t.add(sheet([(0, .078, -.03), (0, .112, -.07), (0, .07, -.075)], [(0, 1, 2)]), "#f4a63c", shade=0, joint="Root")
    t.add(ring(.011, .005, 8, 4), "#e88c74", at=(0, -.012, .102), turn=(90, 0, 0), shade=0, smooth=True, joint="Root")
    eyes(t, .056, .026, .066, .016, "Root", 50)

    def more(p):
        breath = ease(p, .5, .62) - ease(p, .8, .95)
        return {"Ball": {"size": 1 + .2 * breath}, "Tail_1": {"turn": (0, 14 * wave(6 * p), 0)}, "Tail_2": {"turn": (0, 22 * wave(6 * p, late=.15), 0)}, "Root": {"turn": (0, 3 * wave(6 * p), 0)},
                "Fin_L": {"turn": (0, 26 * wave(12 * p), 0)}, "Fin_R": {"turn": (0, -26 * wave(12 * p), 0)}}
    t.clip("Swim", 7, more, 96)
    save(t)


def tiny_shark():
    """A great hunter, thirty centimetres long."""
    t = swimmer("TinyShark", -.03, -.1, (.045, -.02, .035))
    spine = along((-.01, "Root"), (-.06, "Tail_1"), (-.12, "Tail_2"))
    body = loft([(-.15, .006, .009, .008), (-.12, .014, .017, .006), (-.06, .033, .037, .002), (.01, .05, .052, 0), (.07, .05, .048, 0), (.12, .034, .03, .004), (.15, .012, .012, .008)], 10)
    t.add(body, lambda p, _: "#f3f7f4" if p[1] < -.012 - .1 * max(0, -p[2]) else mix("#6f9fc4", "#477aa6", min(1, p[1] / .05)), blend=True, smooth=True, shade=0, joint=spine)
    t.add(sheet([(0, .04, .035), (0, .108, -.025), (0, .1, -.04), (0, .038, -.03)], [(0, 1, 2, 3)], .007), "#477aa6", shade=0, joint="Root")
    t.add(sheet([(0, .01, -.135), (0, .085, -.2), (0, .028, -.168), (0, -.045, -.185), (0, -.002, -.135)], [(0, 1, 2), (0, 2, 4), (2, 3, 4)], .006), "#477aa6", shade=0, joint="Tail_2")
    for s in (1, -1):
        fin = [(0, 0, .02), (0, -.004, -.022), (s * .085, -.035, -.045), (s * .075, -.028, -.02)]
        t.add(sheet(fin, [(0, 1, 2, 3) if s < 0 else (0, 3, 2, 1)], .006), "#5a8cb5", at=(s * .04, -.02, .035), shade=0, joint="Fin_L" if s > 0 else "Fin_R")
        for k in range(3):  # gills
            t.add(box(), "#2f5f88", at=(s * .0495, .004, .045 - .011 * k), turn=(0, 0, s * -6), size=(.003, .026, .003), shade=0, joint="Root")
    smile = [(x, -.012 + 16 * x * x, .131 - 9 * x * x) for x in np.linspace(-.027, .027, 7)]
    t.add(hose(smile, .0028, 3), "#2b4a66", shade=0, joint="Root")
    for x in (-.012, .012):  # what it is proud of
        t.add(cone(3), "white", at=(x, -.011, .132), turn=(180, 0, 0), size=(.005, .011, .004), shade=0, joint="Root")
    eyes(t, .034, .018, .108, .0105, "Root", 60, 1.35)
    t.clip("Swim", 1.3, swimming(1.1, .13, lambda p: {"Fin_L": {"turn": (0, 0, 7 * wave(p))}, "Fin_R": {"turn": (0, 0, 7 * wave(p))}}), 12)
    save(t)


def seahorse():
    """Upright, with a curled tail and a fin that never rests."""
    t = Thing("Seahorse").joint("Root", (0, 0, 0)).joint("Head", (0, .075, .012), "Root").joint("Tail_1", (0, -.07, 0), "Root").joint("Tail_2", (0, -.115, .004), "Tail_1").joint("Fin", (0, .01, -.036), "Root")
    line = smooth_line([(0, .1, .0), (0, .06, -.004), (0, .01, .006), (0, -.045, .0), (0, -.09, -.014), (0, -.13, -.004), (0, -.147, .028), (0, -.125, .05), (0, -.1, .036), (0, -.112, .02)], 2)
    radii = np.interp(np.linspace(0, 1, len(line)), (0, .12, .25, .4, .55, .75, 1), (.022, .027, .04, .032, .021, .014, .006)) * np.array([1.0 if k % 2 else 1.09 for k in range(len(line))])

    def joint(p):
        low = min(1, max(0, (-.05 - p[1]) / .04))
        end = min(1, max(0, (-.1 - p[1]) / .03 + max(0, p[2] - .012) * 60))
        return {"Root": 1 - low, "Tail_1": low * (1 - end), "Tail_2": low * end}
    paint = lambda p, _: mix("#ffe3c4", mix("#f0708f", "#b8569c", min(1, max(0, -p[1] / .14))), min(1, max(0, (.034 - p[2]) / .02)))
    t.add(hose(line, radii, 8), paint, blend=True, smooth=True, shade=0, joint=joint)
    t.add(ball(1), "#f0708f", at=(0, .115, .012), size=(.03, .033, .036), smooth=True, shade=0, joint="Head")
    t.add(hose([(0, .11, .035), (0, .1, .066), (0, .095, .086)], (.014, .009, .012), 7), "#f58ba2", smooth=True, shade=0, joint="Head")
    for k, (y, z) in enumerate(((.158, .006), (.153, -.014), (.136, -.03))):  # a little crown
        t.add(cone(4), "#b8569c", at=(0, y - .022, z), turn=(-24 - 28 * k, 0, 0), size=(.008, .03, .008), shade=0, joint="Head")
    for k in range(5):
        t.add(cone(4), "#b8569c", at=(0, .07 - .032 * k, -.026 - (.008, .012, .016, .004, .002)[k]), turn=(-96, 0, 0), size=(.006, .014, .006), shade=0, joint="Root")
    fan = [(0, .022, 0), (0, .036, -.034), (0, .012, -.05), (0, -.014, -.046), (0, -.024, -.004)]
    t.add(sheet(fan, [(0, 1, 2), (0, 2, 3, 4)]), "#ffd0dc", at=(0, .01, -.03), shade=0, joint="Fin")
    for s in (1, -1):
        t.add(sheet([(0, 0, 0), (s * .02, .014, -.02), (s * .016, -.014, -.02)], [(0, 1, 2) if s < 0 else (0, 2, 1)]), "#ffd0dc", at=(s * .026, .1, -.006), shade=0, joint="Head")
    eyes(t, .024, .122, .026, .0085, "Head", 70, 1.4)
    t.clip("Swim", 3, lambda p: {"Root": {"move": (0, .012 * wave(p), 0), "turn": (6 + 3 * wave(p), 0, 0)}, "Head": {"turn": (5 * wave(p, late=.2), 8 * wave(p), 0)},
                                 "Tail_1": {"turn": (9 * wave(p, late=.1), 0, 0)}, "Tail_2": {"turn": (14 * wave(p, late=.25), 0, 0)}, "Fin": {"turn": (0, 30 * wave(9 * p), 0)}}, 72)
    save(t)


def turtle():
    """It flies through the water, slowly."""
    t = Thing("Turtle").joint("Root", (0, 0, 0)).joint("Head", (0, .008, .085), "Root")
    for s, side in ((1, "L"), (-1, "R")):
        t.joint("Fin_" + side, (s * .07, -.004, .05), "Root").joint("Tip_" + side, (s * .125, -.008, .03), "Fin_" + side).joint("Foot_" + side, (s * .055, -.006, -.07), "Root")
    points, faces = turned([(1, 0), (.94, .26), (.72, .62), (.38, .9), (0, 1)], 12)
    shell = [((min(int(i // 12), 3) + i % 12 // 2) % 2) for i in range(len(faces))]
    t.add((points, faces), ["#3f8f6d" if odd else "#69b77c" for odd in shell], at=(0, .004, -.005), size=(.088, .058, .105), shade=.1, joint="Root")
    t.add(turned([(0, -.5), (.8, -.36), (1.06, -.02), (1.02, .12), (.9, .16)], 12), lambda p: "#e9d79a" if p[1] < -.006 else "#2f7257", at=(0, .0, -.005), size=(.09, .05, .108), smooth=True, shade=0, joint="Root")
    t.add(loft([(.07, .022, .02, 0), (.1, .027, .026, .006), (.13, .034, .033, .014), (.158, .028, .026, .014), (.17, .01, .012, .01)], 9), lambda p, _: mix("#f2e6b0", "#a6d07a", min(1, max(0, p[1] / .016))), blend=True, smooth=True, shade=0, joint="Head")
    eyes(t, .026, .022, .142, .0095, "Head", 62, 1.3)
    for s, side in ((1, "L"), (-1, "R")):
        flap = wing([(0, 0, .024, -.024, .02), (.055, -.004, .018, -.03, .015), (.11, -.006, -.012, -.05, .01), (.15, -.004, -.055, -.07, .004)])
        t.add(flap, lambda p: "#8fc26d" if abs(p[0]) < .16 else "#b9dd8a", at=(s * .065, -.004, .05), size=(s, 1, 1), smooth=True, shade=0, joint=lambda p, s=s, side=side: {"Fin_" + side: 1 - min(1, max(0, (abs(p[0]) - .11) / .03)), "Tip_" + side: min(1, max(0, (abs(p[0]) - .11) / .03))})
        t.add(wing([(0, 0, .018, -.018, .014), (.04, -.004, 0, -.04, .009), (.055, -.004, -.03, -.05, .004)]), "#8fc26d", at=(s * .05, -.006, -.07), size=(s, 1, 1), turn=(0, s * 34, 0), smooth=True, shade=0, joint="Foot_" + side)
    t.add(cone(4), "#8fc26d", at=(0, -.004, -.1), turn=(-90, 0, 0), size=(.012, .03, .008), shade=0, joint="Root")

    def swim(p):
        beat = wave(p)
        steps = {"Root": {"move": (0, -.008 * wave(p, late=.2), 0), "turn": (4 * wave(p, late=.25), 0, 0)}, "Head": {"turn": (-4 * wave(p, late=.25), 6 * wave(p), 0)}}
        for s, side in ((1, "L"), (-1, "R")):
            steps["Fin_" + side] = {"turn": (12 * wave(p, late=.25), 0, s * (28 * beat + 4))}
            steps["Tip_" + side] = {"turn": (0, 0, s * 24 * wave(p, late=.18))}
            steps["Foot_" + side] = {"turn": (0, s * 12 * wave(p), s * 10 * wave(p, late=.4))}
        return steps
    t.clip("Swim", 3.2, swim, 24)
    save(t)


def jellyfish():
    """A lantern of water. At rest it sits on the sand, its skirt around it; its origin is where its arms end."""
    t = Thing("Jellyfish").joint("Root", (0, .14, 0)).joint("Bell", (0, .16, 0), "Root").joint("Arms_1", (0, .15, 0), "Root").joint("Arms_2", (0, .08, 0), "Arms_1")
    dome = turned([(.86, -.12), (1, .06), (.97, .36), (.78, .7), (.42, .93), (0, 1)], 14)
    t.add(dome, lambda p, _: mix("#f6a9dc", "#c9c4ff", min(1, max(0, (p[1] - .15) / .09))), blend=True, at=(0, .16, 0), size=(.1, .095, .1), smooth=True, shade=0, material="Jelly", opacity=.55, joint="Bell")
    t.add(turned([(0, .02), (.6, 0), (.72, .2), (.5, .55), (0, .7)], 10), lambda p, _: mix("#ff8fc7", "#fff0fb", min(1, max(0, (p[1] - .16) / .06))), blend=True, at=(0, .16, 0), size=(.085, .095, .085), smooth=True, shade=0, joint="Bell")
    for k in range(14):  # the hem
        a = 2 * math.pi * k / 14
        t.add(ball(0), "#ffd9f3", at=(.088 * math.sin(a), .149, .088 * math.cos(a)), size=.0105, smooth=True, shade=0, joint="Bell")
    arms = lambda p: {"Arms_1": min(1, max(0, (p[1] - .05) / .06)), "Arms_2": 1 - min(1, max(0, (p[1] - .05) / .06))}
    for k in range(7):
        a, r = 2 * math.pi * k / 7, .05 if k % 2 else .034
        curl = [(r * math.sin(a + .25 * j) * (1 + .1 * j), .16 - .032 * j, r * math.cos(a + .25 * j) * (1 + .1 * j)) for j in range(6)]
        t.add(hose(curl, (.009, .008, .0075, .006, .005, .003), 4), lambda p, _: mix("#ffe6f8", "#f59ad2", min(1, max(0, p[1] / .15))), blend=True, smooth=True, shade=0, joint=arms)
    pulse = lambda p, size: {"Bell": {"size": (1 - size * wave(p), 1 + .8 * size * wave(p), 1 - size * wave(p)), "move": (0, .02 * size / .12 * wave(p, late=.2), 0)}}
    rest = {"Root": {"move": (0, -.08, 0)}, "Arms_1": {"size": (1.7, .5, 1.7)}, "Arms_2": {"size": (1.15, .6, 1.15)}}
    t.clip("Idle", 5, lambda p: {**pulse(p, .035), **rest, "Arms_2": {"size": (1.15, .6, 1.15), "turn": (0, 5 * wave(p), 0)}}, 20)
    t.clip("Uprise", 1, lambda p: {**pulse(p, .15), "Arms_1": {"size": (.8, 1.1, .8)}, "Arms_2": {"size": (.7, 1.15, .7)}}, 14)
    t.clip("UpStay", 3.4, lambda p: {**pulse(p, .085), "Root": {"turn": (5 * wave(p), 0, 5 * wave(p, late=.25)), "move": (0, .012 * wave(p), 0)},
                                     "Arms_1": {"turn": (7 * wave(p, late=.2), 0, 7 * wave(p, late=.45))}, "Arms_2": {"turn": (12 * wave(p, late=.35), 0, 12 * wave(p, late=.6))}}, 20)
    save(t)


def octopus():
    """A thoughtful head on eight arms, which walk two by two."""
    t = Thing("Octopus").joint("Root", (0, 0, 0)).joint("Head", (0, .06, 0), "Root")
    skin_ = lambda p, _: mix("#ffd0b8", "#e8695f", min(1, max(0, (p[1] - .004) / .04)))
    head = turned([(.6, .0), (.72, .3), (.9, .74), (1, 1.12), (.8, 1.5), (.42, 1.72), (0, 1.78)], 10)
    t.add(head, lambda p, _: "#c94e52" if math.sin(60 * p[0] + 2) * math.sin(44 * p[1]) * math.cos(30 * p[2]) > .5 and p[2] < .03 else "#ee7a68", blend=True, at=(0, .05, -.006), turn=(-12, 0, 0), size=(.062, .062, .064), smooth=True, shade=0, joint="Head")
    for k in range(8):
        a, name = 2 * math.pi * (k + .5) / 8, "Arm_" + str(k + 1)
        t.joint(name, (.035 * math.sin(a), .05, .035 * math.cos(a)), "Root").joint(name + "_Tip", (.088 * math.sin(a), .014, .088 * math.cos(a)), name)
        line = [(r * math.sin(a + twist), y, r * math.cos(a + twist)) for r, y, twist in ((.02, .062, 0), (.052, .046, 0), (.088, .014, 0), (.118, .012, .12), (.134, .024, .3))]
        t.add(hose(line, (.024, .021, .015, .01, .005), 5), skin_, blend=True, smooth=True, shade=0, joint=lambda p, n=name: {n: 1 - min(1, max(0, (math.hypot(p[0], p[2]) - .075) / .025)), n + "_Tip": min(1, max(0, (math.hypot(p[0], p[2]) - .075) / .025))})
    eyes(t, .036, .085, .034, .0125, "Head", 40, 1.45)
    t.add(ring(.007, .0035, 7, 4), "#b8434a", at=(0, .062, .05), turn=(84, 0, 0), smooth=True, shade=0, joint="Head")

    def walk(size, calm):
        def pose(p):
            steps = {"Root": {"move": (0, .006 * size * abs(wave(p)), 0)}, "Head": {"turn": (6 * wave(p, late=.1) * calm, 5 * wave(p), 4 * wave(p)), "size": (1 + .03 * wave(p), 1 - .04 * wave(p), 1 + .03 * wave(p))}}
            for k in range(8):
                late, name = k * .375 % 1, "Arm_" + str(k + 1)
                steps[name] = {"turn": (10 * size * wave(p, late=late), 13 * size * wave(p, late=late + .25), 0)}
                steps[name + "_Tip"] = {"turn": (0, (16 * size + 8) * wave(p, late=late + .1), 0)}
            return steps
        return pose
    t.clip("Walk", 2, walk(1, .6), 20).clip("Idle", 4, walk(.18, 1), 20)
    save(t)


def lobster():
    """Claws first."""
    t = Thing("Lobster").joint("Root", (0, 0, 0)).joint("Tail_1", (0, .035, -.045), "Root").joint("Tail_2", (0, .03, -.095), "Tail_1")
    red = lambda p, _: mix("#ffb08a", "#d8433d", min(1, max(0, (p[1] - .012) / .025)))
    t.add(loft([(-.05, .034, .026, .036), (-.02, .041, .032, .038), (.03, .038, .031, .04), (.065, .024, .022, .042), (.088, .005, .006, .048)], 9), red, blend=True, smooth=True, shade=0, joint="Root")
    for k in range(4):
        z, joint = -.058 - .021 * k, "Tail_1" if k < 2 else "Tail_2"
        wide = .035 - .0045 * k
        t.add(loft([(z - .016, wide * .86, wide * .62, .032), (z, wide * 1.06, wide * .8, .032), (z + .012, wide * .8, wide * .6, .032)], 8), red, blend=True, smooth=True, shade=0, joint=joint)
    for a in (-46, -23, 0, 23, 46):
        t.add(turned([(.3, 0), (1, .75), (0, 1.08)], 5), "#e2574b", at=(0, .028, -.136), turn=(-96, 0, 0) if not a else (-96, a, 0), size=(.013, .042, .006), shade=0, joint="Tail_2")
    for s, side in ((1, "L"), (-1, "R")):
        t.joint("Arm_" + side, (s * .033, .036, .05), "Root").joint("Claw_" + side, (s * .075, .034, .088), "Arm_" + side).joint("Pinch_" + side, (s * .072, .038, .104), "Claw_" + side).joint("Feeler_" + side, (s * .012, .05, .078), "Root")
        t.add(hose([(s * .03, .034, .045), (s * .068, .04, .054), (s * .075, .036, .09)], (.011, .01, .012), 6), "#d8433d", smooth=True, shade=0, joint="Arm_" + side)
        big = 1.16 if s > 0 else .94
        t.add(loft([(0, .008, .01, 0), (.02, .02, .015, 0), (.05, .021, .014, 0), (.078, .009, .008, 0), (.094, .002, .003, 0)], 7), red, blend=True, at=(s * .08, .034, .086), turn=(0, -s * 8, 0), size=big, smooth=True, shade=0, joint="Claw_" + side)
        t.add(loft([(0, .006, .008, 0), (.022, .0095, .009, 0), (.05, .003, .004, 0)], 6), "#ee7056", at=(s * .058, .036, .108), turn=(0, s * 12, 0), size=big, smooth=True, shade=0, joint="Pinch_" + side)
        t.add(hose([(s * .012, .05, .078), (s * .04, .085, .11), (s * .075, .1, .085), (s * .1, .096, .035)], (.004, .003, .0025, .0015), 3), "#ee7056", shade=0, joint="Feeler_" + side)
        t.add(hose([(s * .014, .052, .062), (s * .019, .066, .07)], .0045, 5), "#d8433d", shade=0, joint="Root")
        t.add(ball(1), "ink", at=(s * .02, .071, .072), size=.0095, smooth=True, shade=0, joint="Root"), t.add(ball(0), "white", at=(s * .022, .076, .079), size=.0034, shade=0, joint="Root")
        for k in range(3):
            z, name = .028 - .028 * k, f"Leg_{side}{k + 1}"
            t.joint(name, (s * .032, .03, z), "Root")
            t.add(hose([(s * .03, .03, z), (s * .062, .04, z - .004 * k), (s * .08, 0, z - .008 * k)], (.006, .005, .003), 4), "#e2574b", smooth=True, shade=0, joint=name)

    def walk(size):
        def pose(p):
            steps = {"Root": {"move": (0, .003 * size * wave(2 * p), 0)}, "Tail_1": {"turn": (4 + 5 * wave(p), 3 * wave(p), 0)}, "Tail_2": {"turn": (6 + 8 * wave(p, late=.15), 0, 0)}}
            for s, side in ((1, "L"), (-1, "R")):
                snap = max(0, wave(p, late=.1 if s > 0 else .6)) ** 6
                steps["Arm_" + side] = {"turn": (-5 * snap, s * 5 * wave(p, late=.2), 0)}
                steps["Claw_" + side] = {"turn": (-12 * snap, 0, 0)}
                steps["Pinch_" + side] = {"turn": (0, -s * 24 * snap, 0)}
                steps["Feeler_" + side] = {"turn": (9 * wave(p, late=.3 * s), s * 9 * wave(2 * p), 0)}
                for k in range(3):
                    late = (k + (s < 0)) * .5 % 1 + .08 * k
                    steps[f"Leg_{side}{k + 1}"] = {"turn": (0, 16 * size * wave(2 * p, late=late), s * 9 * size * max(0, wave(2 * p, late=late + .25)))}
            return steps
        return pose
    t.clip("Walk", 2, walk(1), 32).clip("Idle", 4, walk(0), 32)
    save(t)


def axolotl():
    """Pink, with six feathers and a smile that never ends."""
    t = Thing("Axolotl").joint("Root", (0, 0, 0)).joint("Head", (0, .042, .06), "Root").joint("Tail_1", (0, .036, -.05), "Root").joint("Tail_2", (0, .036, -.105), "Tail_1")
    pink = lambda p, _: mix("#fff0ee", "#f9b3bf", min(1, max(0, (p[1] - .02) / .03)))
    spine = along((-.03, "Root"), (-.08, "Tail_1"), (-.12, "Tail_2"))
    t.add(loft([(-.165, .003, .008, .04), (-.12, .009, .021, .038), (-.07, .019, .025, .036), (-.02, .03, .029, .036), (.03, .031, .028, .038), (.07, .024, .022, .04)], 9), pink, blend=True, smooth=True, shade=0, joint=spine)
    t.add(sheet([(0, .058, -.02), (0, .077, -.08), (0, .068, -.14), (0, .04, -.175), (0, .04, -.1)], [(0, 1, 4), (1, 2, 4), (2, 3, 4)]), "#fbd0d6", shade=0, joint=spine)
    t.add(loft([(.055, .028, .024, .044), (.08, .05, .035, .046), (.11, .052, .034, .046), (.135, .038, .025, .043), (.147, .014, .012, .04)], 10), pink, blend=True, smooth=True, shade=0, joint="Head")
    for s, side in ((1, "L"), (-1, "R")):
        t.joint("Gill_" + side, (s * .04, .058, .078), "Head")
        for k, (up, back) in enumerate(((.055, -.012), (.028, -.026), (.0, -.03))):
            foot, tip = np.array((s * .042, .056 - .007 * k, .08 - .004 * k)), np.array((s * (.085 + .006 * (k == 1)), .062 + up, .08 + back))
            t.add(hose([foot, (foot + tip) / 2 + (0, .006, 0), tip], (.006, .005, .003), 4), "#f0708f", smooth=True, shade=0, joint="Gill_" + side)
            for j in (.35, .6, .85):
                at = foot + (tip - foot) * j + (0, .004, 0)
                t.add(sheet([at, at + (s * .002, .016, -.002), at + (s * .012, .005, 0)], [(0, 1, 2) if s < 0 else (0, 2, 1)], .003), "#e8517a", shade=0, joint="Gill_" + side)
        t.add(ball(1), "ink", at=(s * .04, .056, .123), size=.0085, smooth=True, shade=0, joint="Head"), t.add(ball(0), "white", at=(s * .042, .061, .13), size=.003, shade=0, joint="Head")
        t.add(ball(0), "#f58ca0", at=(s * .037, .043, .131), size=(.008, .005, .004), smooth=True, shade=0, joint="Head")
        for k, z in enumerate((.035, -.035)):
            name = f"Leg_{side}{k + 1}"
            t.joint(name, (s * .025, .03, z), "Root")
            t.add(hose([(s * .02, .03, z), (s * .045, .02, z + .004), (s * .055, .004, z + .014)], (.011, .009, .007), 6), "#f9b3bf", smooth=True, shade=0, joint=name)
            for toe in (-1, 0, 1):
                t.add(cone(4), "#f58ca0", at=(s * (.053 + .003 * (toe == 0)), .003, z + .018 + .008 * toe), turn=(0, 0, -s * 90), size=(.003, .012, .004), shade=0, joint=name)
    smile = [(x, .033 + 7 * x * x, .1445 - 12 * x * x) for x in np.linspace(-.026, .026, 7)]
    t.add(hose(smile, .0018, 3), "#b9546c", shade=0, joint="Head")

    def walk(size, slow):
        def pose(p):
            steps = {"Root": {"turn": (0, 5 * size * wave(p), 0)}, "Head": {"turn": (3 * wave(p, late=.3), -6 * size * wave(p) + 7 * slow * wave(p), 0)},
                     "Tail_1": {"turn": (0, (13 * size + 8) * wave(p, late=.15), 0)}, "Tail_2": {"turn": (0, (18 * size + 12) * wave(p, late=.3), 0)}}
            for s, side in ((1, "L"), (-1, "R")):
                steps["Gill_" + side] = {"turn": (7 * wave(2 * p), s * 8 * wave(2 * p, late=.1), s * 7 * wave(p, late=.2))}
                for k in range(2):
                    late = .5 * ((s > 0) != (k > 0))
                    steps[f"Leg_{side}{k + 1}"] = {"turn": (0, -s * 0 + 22 * size * wave(p, late=late), s * 14 * size * max(0, wave(p, late=late + .25)))}
            return steps
        return pose
    t.clip("Walk", 1.8, walk(1, 0), 20).clip("Idle", 4, walk(0, 1), 20)
    save(t)


PETS = (goldfish, puffer, tiny_shark, seahorse, turtle, jellyfish, octopus, lobster, axolotl)

if __name__ == "__main__":
    for make in PETS:
        make()
