"""The whale that carries the world: round, blue and glad."""
import copy

from kit import *
from kit import island_shape as land
from kit import whale_shape as shape
from kit.thing import rotation

ABOVE, BELOW = 20, 10
whale = Thing("Whale")
SHADE = .8  # of most of its skin, and all the same grey, so that the whale can wear any colour
whale.materials["Skin"] = tuple(c / SHADE for c in rgb("skin"))


def tint(colour):
    return tuple(min(1, a / b) for a, b in zip(rgb(colour), whale.materials["Skin"]))


whale.joint("Root", (0, 0, 0)).joint("Back", (0, 16, -5), "Root")
whale.joint("Head", (0, 2, 21), "Root").joint("Blowhole", (0, shape.top(0, 27) + .1, 27), "Head")
whale.joint("Tail_1", (0, 5, -27), "Root").joint("Tail_2", (0, 7.3, -39), "Tail_1").joint("Tail_3", (0, 10.8, -50), "Tail_2")
for name, s in (("Fin_L", 1), ("Fin_R", -1)):
    whale.joint(name, (s * 16.5, -2.5, 14), "Root")
EYE, HINGE = (35, 8.0), 26.5  # how far along the body, and how high


def facing(z, y, s):
    """Where the skin faces there, and how that turns what lies flat in it."""
    normal = shape.outwards(z, y) * (s, 1, 1)
    return normal, (-math.degrees(math.asin(normal[1])), math.degrees(math.atan2(normal[0], normal[2])), 0)


for name, s in (("Eye_L", 1), ("Eye_R", -1)):
    whale.joint(name, (s * shape.side(*EYE), EYE[1], EYE[0]), "Head", lean=facing(*EYE, s)[1])
whale.joint("Jaw", (0, shape.station(HINGE)[3], HINGE), "Head")


def along(p):
    """The body bends like a chain: still under the island, soft towards head and tail."""
    z, chain = p[2], [("Head", 29, 21), ("Root", -22, -31), ("Tail_1", -34, -43), ("Tail_2", -46, -51)]
    if z > 21:
        share = min(1, (z - 21) / 9)
        return {"Head": share, "Root": 1 - share}
    for (joint, start, end), after in zip(chain[1:], ("Tail_1", "Tail_2", "Tail_3")):
        if z > end:
            share = float(np.clip((start - z) / (start - end), 0, 1))
            return {joint: 1 - share, after: share}
    return {"Tail_3": 1}


def jaw(p):
    """The belly's front goes with the lower jaw."""
    joints = along(p)
    share = float(np.clip((p[2] - HINGE) / 4, 0, 1))
    if share:
        head = joints["Head"]
        joints["Head"], joints["Jaw"] = head * (1 - share), head * share
    return joints


# Body: back and belly meet in a clean line, which becomes the mouth at the front.
places = np.concatenate([np.linspace(-53, -20, 10)[:-1], np.linspace(-20, 25, 9)[:-1],
                         (21, 22.8, 25, 29.5, 33, 36, 38.5, 40.4, 41.4, 42.15, 42.6, 42.8)])
rings = np.concatenate([shape.ring(z, ABOVE, BELOW) for z in places])
width = ABOVE + BELOW
back, belly = [], []
for k in range(len(places) - 1):
    for i in range(width):
        j = (i + 1) % width
        face = (k * width + i, k * width + j, (k + 1) * width + j, (k + 1) * width + i)
        (back if i < ABOVE else belly).append(face)
nose = len(rings)
rings = np.vstack([rings, (0, 3, 42.9)])
for i in range(width):
    (back if i < ABOVE else belly).append((nose, (len(places) - 1) * width + i, (len(places) - 1) * width + (i + 1) % width))


# Paler patches, few and uneven: a calm giant, no pattern. (Place along the body, degrees around it, radius) of the drops
# that run into one another.
DROPS = [(*shape.around(z, a), r) for z, a, r in
         ((27, 50, 1), (25.1, 52.5, .75), (28.7, 47, .7), (21.6, 46, .65),
          (25, 124, .9), (26.8, 127, .65), (-21.5, 20, .9), (-23.2, 23, .7), (-24, 158, .9), (-25.8, 156, .6))]


def patch(p):
    """More than 0 inside a patch, about as many radii from its edge; and the radius of the nearest drop."""
    near = [(r / max(.01, math.hypot(p[0] - x, p[1] - y, p[2] - z)), r) for x, y, z, r in DROPS]
    return 1 - sum(share ** 3 for share, _ in near) ** (-1 / 3), max(near)[1]


def near_patches(a, b):
    """Smaller faces there, or their edges would have corners; but none that rise through the sand."""
    middle = (a + b) / 2
    if land.inland(middle[0], middle[2]) < 1.12:
        return None
    far = np.linalg.norm(b - a)
    edge, r = min((abs(edge), r) for edge, r in (patch(a), patch(b), patch(middle)))
    return shape.onto(middle) if far > .62 * r and edge * r < .5 * far else None


def at_patches(a, b):
    u, v = patch(a)[0], patch(b)[0]
    return a + (b - a) * u / (u - v) if u * v < 0 else None


upper = (rings, back)
for cut in (near_patches, near_patches, near_patches, at_patches):
    upper = split(upper, cut)
hill = lambda x: math.exp(-x * x)


def tones(p, middle):
    """Darker towards the water, and a wet gleam where the brow and the shoulders are round."""
    x, y, z = p
    w, h, c, _ = shape.station(z)
    around = math.degrees(math.atan2(abs(x) / w, max(0, y - c) / h))
    gleam = .5 * hill((around - 38) / 13) * hill((z - 27) / 11)
    if y > 9 and z > 5:  # sand has made it paler before the beach
        gleam = max(gleam, .5 * np.clip((1.17 - land.inland(x, z)) * 9, 0, 1))
    colour = mix(mix("skin", "navy", .22 * np.clip((8 - y) / 10, 0, 1)), "skin_pale", gleam)
    return tint(mix(colour, "skin_pale", .22) if patch(middle)[0] > 0 else colour)


whale.add(upper, tones, smooth=True, shade=0, joint=along, material="Skin", blend=True)


whale.add((rings, belly), "belly", smooth=True, shade=0, joint=jaw)

# Inside of the mouth: palate and floor lie on each other until it opens.
inside = [(z, shape.station(z)[3]) for z in np.linspace(HINGE - 1, 42.3, 9)]
floor = [(x * (shape.side(z, y) - .15), y, z) for z, y in inside for x in np.linspace(1, -1, 7)]
tiles = [(k * 7 + i, k * 7 + i + 1, k * 7 + i + 8, k * 7 + i + 7) for k in range(8) for i in range(6)]
whale.add((np.array(floor) - (0, .12, 0), [tile[::-1] for tile in tiles]), "#a8505f", smooth=True, shade=0, joint=jaw)
whale.add((np.array(floor) + (0, .12, 0), tiles), "#a8505f", smooth=True, shade=0, joint=along)
whale.add(ball(2), "coral", at=(0, shape.station(35)[3] - .3, 34.5), size=(6, 1.1, 6), smooth=True, shade=.2, joint=jaw)


# Face.
def mouth(z, lift):
    y = shape.station(z)[3] + lift * np.clip((39 - z) / 11, 0, 1) ** 2.2
    return np.array([shape.side(z, y) + .06, y, z])


def smile(lift):
    left = [mouth(z, lift) for z in (28, 30, 32.2, 34.4, 36.5, 38.5, 40.4, 41.4, 42.15, 42.6, 42.8)]
    return np.array(left + [(0, 3, 42.98)] + [p * (-1, 1, 1) for p in left[::-1]])


line, sides = smile(2.6), 4
whale.add(hose(line, [.1] + [.24] * (len(line) - 2) + [.1], sides), "navy", smooth=True, shade=0, joint="Head", morph={
    "Happy": lambda p: p + np.repeat(smile(4.4) - line, sides, 0),
    "Sad": lambda p: p + np.repeat(smile(-2.6) - line, sides, 0)})

def front(shape):
    """What of a ball can be seen when it lies in the skin."""
    points, faces = shape
    return points, [face for face in faces if points[list(face), 2].mean() > -.25]


for s in (1, -1):
    z, y = EYE
    eye = "Eye_L" if s > 0 else "Eye_R"
    normal, turn = facing(z, y, s)
    middle = np.array([s * shape.side(z, y), y, z])
    across = np.array([normal[2], 0, -normal[0]])
    across /= np.linalg.norm(across)
    upward = np.cross(normal, across)
    upward *= np.sign(upward[1])

    def lids(change):
        """Squeezes an eye: change(x towards the nose, y) answers the new height, both from -1 to 1."""
        def move(points):
            local = points - middle
            x, y = local @ across / 1.5 * (-s), local @ upward / 2
            return points + np.outer((change(x, y) - y) * 2, upward)
        return move

    moods = {"Happy": lids(lambda x, y: y * .2 + .55 * (1 - x * x) - .15),
             "Sad": lids(lambda x, y: np.minimum(y, .30 + .42 * x)),
             "Blink": lids(lambda x, y: y * .1 - .25 * (1 - x * x))}
    whale.add(front(ball(2)), "ink", at=middle, turn=turn, size=(1.5, 2, .6), smooth=True, shade=0, joint=eye, morph=moods)
    for across_by, up_by, r in ((.5, .75, .5), (-.5, -.7, .24)):
        spot = middle + across * across_by * -s + upward * up_by + normal * .48
        whale.add(front(ball(1)), "white", at=spot, turn=turn, size=(r, r * 1.1, .14), smooth=True, shade=0, joint=eye, morph=moods)
    z, y = 30, 5.7
    _, turn = facing(z, y, s)
    whale.add(front(ball(1)), "blush", at=(s * (shape.side(z, y) - .06), y, z), turn=turn, size=(1.4, .9, .2), smooth=True, shade=0,
              joint="Head", morph={"Happy": lambda p, s=s: p + (-.25 * s, 1.5, .3)})

# Blowhole: a dark dimple with plump lips, which pucker and puff when somebody tickles them.
x, y, z = whale.joints["Blowhole"][1]
tilt = math.degrees(math.atan2(shape.top(0, 26) - shape.top(0, 28), 2))
hole, upward = whale.part("Hole", "Blowhole"), rotation((tilt, 0, 0)) @ (0, 1, 0)


def lips(change):
    """Moves them: change(distance from the middle, height) answers both anew."""
    def move(points):
        high = points @ upward
        flat = points - np.outer(high, upward)
        far = np.maximum(np.linalg.norm(flat, axis=1), 1e-6)
        wide, up = change(far, high)
        return flat * (wide / far)[:, None] + np.outer(up, upward)
    return move


hole.add(ring(1.5, .5, 16, 8), lambda p: tint("skin_pale" if math.hypot(p[0], p[2]) < 1.6 else mix("skin", "skin_pale", .35)),
         turn=(tilt, 0, 0), size=(1, .9, 1.15), smooth=True, shade=0, material="Skin", morph={
             "Pucker": lips(lambda r, h: (.62 + (r - 1.5) * .95, h * 1.35 + .55 - .3 * (r - 1.5))),
             "Puff": lips(lambda r, h: (1.68 + (r - 1.5) * 1.6, h * 1.7 + .3))})
hole.add(turned([(1.4, .05), (0, -.05)], 16), "navy", turn=(tilt, 0, 0), size=(1, 1, 1.15), shade=0, morph={
    "Pucker": lips(lambda r, h: (r * .42, h + .55)), "Puff": lips(lambda r, h: (r * 1.12, h + .15))})

# Fins and tail.
for s, name in ((1, "Fin_L"), (-1, "Fin_R")):
    fin = wing([(-2, 0, 4.0, -3.4, 2.6), (2, .1, 3.6, -3.2, 2.2), (7, -.4, 2.2, -3.6, 1.5), (12, -1.4, -.4, -5.0, 1.0),
                (15.4, -2.4, -3.4, -6.2, .6), (16.6, -2.8, -5.2, -6.2, .2)])
    whale.add(fin, tint("skin"), at=whale.joints[name][1], turn=(0, 0, s * -16), size=(s, 1, 1), smooth=True,
              shade=.2, joint=name, material="Skin")
    fluke = wing([(-.6, 0, 4.5, -3.0, 2.0), (2, .1, 3.4, -4.0, 1.8), (5, .4, 1.6, -5.6, 1.4), (8.6, 1.0, -1.2, -7.4, 1.0),
                  (11.4, 1.6, -4.4, -8.8, .6), (12.6, 1.9, -7.2, -9.2, .2)])
    whale.add(fluke, tint("skin"), at=(0, 11.4, -53.5), turn=(0, 0, s * 14), size=(s * 1.2, 1.2, 1.2), smooth=True, shade=.2,
              joint="Tail_3", material="Skin")

calf = copy.deepcopy(whale)


def barnacles(body, crowds):
    """Small crowds of them: where along the body, how far around it, how many."""
    for z, degrees, many in crowds:
        for k in range(many):
            r = .62 * (1 - .09 * k)
            turn, far = 2.4 * k, .6 * math.sqrt(k)
            place = shape.around(z + far * math.sin(turn), degrees + 4.2 * far * math.cos(turn))
            up = shape.outwards(place[2], place[1]) if place[0] > 0 else shape.outwards(place[2], place[1]) * (-1, 1, 1)
            body.add(turned([(1, -.1), (.5, .5), (0, .3)], 7), [tint(mix("skin", "skin_pale", .7))] * 7 + [tint("skin")] * 7,
                      at=place, size=r, shade=.1, joint=along, material="Skin",
                      turn=(math.degrees(math.asin(up[2])), 0, math.degrees(math.atan2(-up[0], up[1]))))


barnacles(whale, ((19.5, 31, 7), (21.5, 149, 5), (-34, 62, 4), (-19, 28, 5)))

wave = lambda p, size, late=0.0: size * math.sin(2 * math.pi * (p - late))
bump = lambda p, at, wide: max(0.0, 1 - ((p - at) / wide) ** 2)


def swim(strong):
    return lambda p: {
        "Tail_1": {"turn": (wave(p, 4 * strong), 0, 0)}, "Tail_2": {"turn": (wave(p, 6 * strong, .13), 0, 0)},
        "Tail_3": {"turn": (wave(p, 11 * strong, .28), 0, 0)}, "Head": {"turn": (wave(p, 1.1 * strong, .5), 0, 0)},
        "Fin_L": {"turn": (0, wave(p, 4, .2), wave(p, 7 * strong))},
        "Fin_R": {"turn": (0, -wave(p, 4, .2), -wave(p, 7 * strong))},
        "Blink": bump(p, .72, .05) if strong < 1.2 else 0.0}


def spout(p):
    """A deep breath, a blow, a happy face."""
    breath, blow = bump(p, .25, .22), bump(p, .55, .2)
    return {"Head": {"turn": (3.5 * breath - 4 * blow, 0, 0)},
            "Hole": {"Pucker": breath, "Puff": blow},
            "Tail_1": {"turn": (5 * blow, 0, 0)}, "Tail_2": {"turn": (9 * blow, 0, 0)}, "Tail_3": {"turn": (14 * blow, 0, 0)},
            "Fin_L": {"turn": (0, 0, 14 * blow - 6 * breath)}, "Fin_R": {"turn": (0, 0, 6 * breath - 14 * blow)},
            "Blink": breath, "Happy": min(1, 1.6 * bump(p, .66, .32))}


def steer(p):
    lean = math.sin(math.pi * p) ** 2
    return {"Head": {"turn": (0, 6 * lean, 0)}, "Tail_1": {"turn": (wave(p, 3), 7 * lean, 0)},
            "Tail_2": {"turn": (wave(p, 5, .13), 10 * lean, 0)}, "Tail_3": {"turn": (wave(p, 9, .28), 8 * lean, -10 * lean)},
            "Fin_L": {"turn": (0, 0, -10 * lean)}, "Fin_R": {"turn": (0, 0, -16 * lean)}}


def mood(name, nod):
    return lambda p: {name: min(1, 4 * math.sin(math.pi * p)), "Head": {"turn": (nod * math.sin(math.pi * p), 0, 0)},
                      "Fin_L": {"turn": (0, 0, wave(2 * p, -nod))}, "Fin_R": {"turn": (0, 0, wave(2 * p, nod))}}


whale.clip("Idle", 5, swim(1), 24)
whale.clip("Swim", 2.4, swim(1.9), 16)
whale.clip("Spout", 3, spout, 30)
whale.clip("Turn", 5, steer, 24)
whale.clip("Happy", 3, mood("Happy", -3), 24)
whale.clip("Sad", 3, mood("Sad", 4), 24)
whale.mark("Pivot", (0, 8, 0))
whale.save()


# As one meets it at sea: a calf, a grown one, and one that has seen every sea. The back with the island is the same.
# These clips leave "Happy" and "Sad" to the game, which makes the face.
def reshape(body, where, change):
    """Moves the corners, and the joints, for which where(place, joints) holds."""
    for material, rows in body.corners.items():
        for n, (p, normal, colour, joints, morphs) in enumerate(rows):
            names = {name for name, _ in joints}
            if where(names):
                moved = {name: change(p + way) - change(p) for name, way in morphs.items()}
                rows[n] = (change(p), normal, colour, joints, moved)
    for name, (parent, place) in body.joints.items():
        if where({name}):
            body.joints[name] = (parent, change(place))


def about(place, size):
    return lambda p: np.array(place) + (p - place) * size


def grow(body, head, tail, fins, flukes, eyes):
    """How long the head and the tail are, and how large the fins, the flukes and the eyes."""
    for name, s in (("Fin_L", 1), ("Fin_R", -1)):
        reshape(body, lambda names: name in names, about(body.joints[name][1], fins))
        eye = name.replace("Fin", "Eye")
        reshape(body, lambda names: eye in names, about(body.joints[eye][1], eyes))
    reshape(body, lambda names: names == {"Tail_3"}, lambda p: about((0, 11.4, -53.5), flukes)(p) if p[2] < -49 else p)
    reshape(body, lambda names: True, lambda p: p + (0, 0, (head - 1) * max(0, p[2] - 24) + (tail - 1) * min(0, p[2] + 32)))


def chew(p):
    """Opens wide, and then chews with small bites and its cheeks full."""
    wide, bite = bump(p, .17, .17), max(0, math.sin(2 * math.pi * 4 * p)) * (.33 < p < .95)
    return {"Head": {"turn": (-13 * wide - 2.5 * bite, 0, 0)}, "Jaw": {"turn": (27 * wide + 9 * bite, 0, 0)}}


def slap(p):
    """Up, and down onto the water, twice."""
    high = np.interp(p, (0, .14, .28, .42, .52, .62, .74, .86, 1), (0, .7, 1, .4, -1, .2, .7, -.9, 0))
    return {name: {"turn": (turn * (high if high > 0 else .7 * high), 0, 0)} for name, turn in (("Tail_1", 12), ("Tail_2", 18), ("Tail_3", 24))}


def paddle(p):
    lift = math.sin(math.pi * p) ** .5 * (34 + wave(3 * p, 20))
    return {"Fin_L": {"turn": (0, 0, lift)}, "Fin_R": {"turn": (0, 0, -lift)}, "Head": {"turn": (-3 * math.sin(math.pi * p), 0, 0)}}


def shut(p):
    """Squeezes the eyes to lines that lie flat on the head, so that none stands off it where one sees it from the side."""
    how = min(1, 5 * math.sin(math.pi * p))
    return {name: {"size": (1, 1 - .88 * how, 1 - .7 * how)} for name in ("Eye_L", "Eye_R")}


def giggle(p):
    return {"Jaw": {"turn": (9 * abs(math.sin(3 * math.pi * p)), 0, 0)}, "Head": {"turn": (-4 * math.sin(math.pi * p), 0, 0)}}


def at_sea(body, name):
    body.name = name
    body.clips = []
    body.clip("Idle", 5, lambda p: {joint: pose for joint, pose in swim(1.15)(p).items() if joint != "Blink"}, 24)
    for clip, seconds, pose, keys, *splashes in (  # by their number among the effects of its template
            ("TailMove", 2.4, slap, 50, (.3, 0), (1.22, 1), (2.04, 1)), ("HandMove", 2.4, paddle, 30, (.3, 0), (.7, 2), (1.5, 2)),
            ("EyeClose", 1.4, shut, 20), ("Lib", 1.6, giggle, 24), ("Eat", 2, chew, 40)):
        body.clip(clip, seconds, pose, keys, calls=[(at, "Spawn", which) for at, which in splashes])
    body.save()


grown, old = copy.deepcopy(whale), copy.deepcopy(whale)
grow(calf, head=.9, tail=.72, fins=.8, flukes=.8, eyes=1.35)
calf.materials["Skin"] = rgb("#6bb5e9")
at_sea(calf, "WhaleCalf")
at_sea(grown, "WhaleGrown")

# Brows and a moustache, white with age, and what has settled on it in all those waters.
barnacles(old, ((26, 40, 9), (31, 118, 8), (33.5, 66, 6), (28.5, 160, 7), (-25, 80, 8), (-40, 100, 7), (-30, 30, 6)))
for s in (1, -1):
    def tuft(path):
        """White hair along the head: how far along, how high, how far from the skin, how thick."""
        line = smooth_line([(s * (shape.side(z, y) + out), y, z, thick) for z, y, out, thick in path], 4)
        return hose(line[:, :3], line[:, 3], 7)

    old.add(tuft([(31.4, 9.4, .2, .2), (32.6, 10.7, .3, .8), (34.4, 11.3, .35, 1.05), (36.3, 10.7, .3, .8), (37.6, 9.5, .2, .2)]),
            "white", smooth=True, shade=.25, joint="Head", morph={
                "Happy": lambda p: p + (0, .9, 0), "Sad": lambda p: p + np.outer((p[:, 2] - 34.5) * .3, (0, 1, 0))})
    whiskers = [(42.3, 3.2, .2, .4), (41, 3.5, .8, 1.15), (38.6, 3.2, 1.3, 1.4), (35.8, 2.7, 1.8, 1.25)]
    curled = tuft([*whiskers, (33.2, 3.5, 2.3, .8), (31.8, 5.2, 2.5, .4), (31.9, 6.3, 2.3, .1)])
    hanging, _ = tuft([*whiskers, (32.6, 2.3, 1.7, 1.15), (29.6, 1.4, 1.2, .9), (26.8, .4, .7, .2)])  # with the corners of the mouth
    old.add(curled, "white", smooth=True, shade=.3, joint="Head", morph={"Sad": lambda p: hanging})
grow(old, head=1.05, tail=1.1, fins=1.25, flukes=1.2, eyes=.85)
old.materials["Skin"] = rgb("#528abb")
at_sea(old, "WhaleOld")
