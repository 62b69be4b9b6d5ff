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
        if white:
            pet.add(ball(1), "white", at=at, size=size * white, smooth=True, shade=0, joint=joint)
        pet.add(ball(1), "ink", at=at + out * size * (white - .62 if white else 0), size=size, smooth=True, shade=0, joint=joint)
        pet.add(ball(0), "white", at=at + out * size * (white + .22 if white else .8) + (0, size * .42, 0), size=size * .3, shade=0, joint=joint)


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


PETS = (goldfish,)

if __name__ == "__main__":
    for make in PETS:
        make()
