"""Those who live on the whale: round folk with a sprout on the head, their children, and an otter."""
from kit import *
from kit import shapes
from kit.clips import BODY, CHILD, FOLK, HEAD, ROOT


def skeleton(body, tall=1.0, wide=1.0, eyes=.70, face=.34):
    """The joints that all folk share. Props hang on the joints whose names begin with Prop; `eyes` is the height of the eyes,
    and `face` how far in front of the middle glasses sit."""
    at = lambda x, y, z: (x * wide, y * tall, z * wide)
    chest, neck = "Bip001 Spine2", "Bip001 Neck"
    for name, place, parent in (
            (ROOT, (0, 0, 0), None), (BODY, (0, .22, 0), ROOT), (chest, (0, .44, 0), BODY), (neck, (0, .56, 0), chest),
            (HEAD, (0, .62, 0), neck), ("Eyes", (0, eyes, .20), HEAD), ("Arm_L", (.33, .58, .03), chest), ("Arm_R", (-.33, .58, .03), chest),
            ("Foot_L", (.15, .12, 0), ROOT), ("Foot_R", (-.15, .12, 0), ROOT),
            ("Prop_Head", (0, 1.04, 0), HEAD), ("Prop_Face", (0, eyes, face), HEAD), ("Prop_Back", (0, .5, -.34), chest),
            ("Prop_Hand_L", (.50, .42, .08), "Arm_L"), ("Prop_Hand_R", (-.50, .42, .08), "Arm_R"),
            ("Prop_Foot_L", (.15, .0, .05), "Foot_L"), ("Prop_Foot_R", (-.15, .0, .05), "Foot_R")):
        body.joint(name, at(*place), parent)


def stem(body, low, high, parent=None):
    """The joints of a sprout; where it ends, things float over its owner."""
    body.joint("Sprout", low, parent).joint("Bone043", high, "Sprout")
    body.joint("Point001", high, "Bone043").joint("Point002", high, "Bone043")


def soft(low, high):
    """Between body and head there is no neck, only a soft middle. It ends below the cheeks, at a ring of the body, or mouth
    and cheeks would sink in when the head nods."""
    return lambda p: (lambda s: {HEAD: s, BODY: 1 - s})(float(np.clip((p[1] - low) / (high - low), 0, 1)))


SIDES = 20
GROWN = [(0, .08), (.22, .11), (.345, .27), (.38, .47), (.363, .58), (.345, .70), (.25, .91), (.11, 1.03), (0, 1.06)]  # radius and height


def rounded(profile):
    """The same without corners, for those whom one sees from near by."""
    return profile if shapes.coarse else [tuple(place) for place in shapes.smooth_line(profile, 2)]


class Face:
    """Draws on the front of a body that `turned` made of the profile. What is drawn lies close on it, so that from the
    side nothing sticks out."""

    def __init__(self, folk, profile):
        self.folk, self.heights, self.radii = folk, [h for _, h in profile], [r for r, _ in profile]

    def at(self, x, y, lift):
        """The place of the body behind (x, y), lifted off it."""
        sides = min(SIDES, 8) if shapes.coarse else SIDES
        radius, z = np.interp(y, self.heights, self.radii), 0
        for _ in range(4):
            angle = math.atan2(x, z) if z else 0
            side = 2 * math.pi / sides
            flat = radius * math.cos(side / 2) / math.cos(angle % side - side / 2)
            z = math.sqrt(max(flat ** 2 - x ** 2, 0))
        return x + lift * x / radius, y, z + lift * z / radius

    def spot(self, colour, x, y, wide, high, lift, sides=8, joint=HEAD, edge=.2):
        """An oval that rises to `lift` in its middle, and to the share `edge` of that at its edge."""
        if shapes.coarse:  # flat, and clear of the edges of the body
            sides, lift, edge = min(sides, 6), lift + .02, 1
        rings = [[self.at(x + share * wide * math.sin(a), y + share * high * math.cos(a), lift * height)
                  for a in np.arange(sides) * -2 * math.pi / sides] for share, height in ((1, edge), (.7, .85))]
        if shapes.coarse:
            self.folk.add((np.array(rings[0]), [tuple(range(sides))]), colour, shade=0, joint=joint)
            return
        rows = [list(range(k * sides, (k + 1) * sides)) for k in range(2)]
        shape = np.array([*rings[0], *rings[1], self.at(x, y, lift)]), skin(rows + [[2 * sides] * sides])
        self.folk.add(shape, colour, smooth=True, shade=0, joint=joint)

    def eye(self, x, y, size):
        """An eye with a gleam, and the arc that is left of it when it shuts."""
        self.spot("ink", x, y, .73 * size, size, .24 * size, 12, "Eyes")
        self.spot("white", x + .22 * size, y + .41 * size, .27 * size, .3 * size, .35 * size, 6, "Eyes")
        self.line([(x + a * size, y + b * size) for a, b in ((-.55, -.2), (-.32, .12), (0, .24), (.32, .12), (.55, -.2))], .2 * size, .004)

    def line(self, places, width, lift=.006):
        """A stroke through the (x, y) places, from the left to the right of the picture."""
        places = places[::len(places) // 2] if shapes.coarse else places
        points = [self.at(x, y + side * width / 2, lift) for x, y in places for side in (-1, 1)]
        self.folk.add((points, [(k, k + 2, k + 3, k + 1) for k in range(0, len(points) - 2, 2)]), "ink", smooth=True, shade=0, joint=HEAD)


def resident():
    folk = Thing("Resident")
    skeleton(folk)
    profile = rounded(GROWN)
    face = Face(folk, profile)
    folk.add(turned(profile, SIDES), "oat", smooth=True, shade=.08, joint=soft(.38, .58), material="Skin")
    for s, side in ((1, "L"), (-1, "R")):
        face.eye(s * .135, .70, .066)
        face.spot("blush", s * .215, .615, .052, .032, .008)
        folk.add(ball(1), (.97, .95, .94), at=(s * .15, .075, .04), size=(.115, .075, .15), smooth=True, shade=.2,
                 joint=f"Foot_{side}", material="Skin")
        arm = hose([(s * .31, .60, .02), (s * .41, .53, .05), (s * .47, .44, .08), (s * .485, .41, .09)], (.06, .065, .06, .03), 6)
        folk.add(arm, (1, 1, 1), smooth=True, shade=.1, joint=f"Arm_{side}", material="Skin")
    face.line([(-.045, .640), (-.024, .622), (0, .616), (.024, .622), (.045, .640)], .014)
    for clip in FOLK:
        folk.clip(*clip)
    return folk.save()


def sprout():
    """Grows on the head of a resident, and moves in clips of the same names. It stands on its origin. The game colours it by how
    much sun its owner has had."""
    plant = Thing("Sprout")
    stem(plant, (0, 0, 0), (0, .2, 0))
    plant.add(hose([(0, -.03, 0), (.015, .09, 0), (0, .22, 0)], (.034, .028, .024), 5), "leaf", smooth=True, shade=.2,
              joint=lambda p: {"Sprout": 1} if p[1] < .15 else {"Bone043": 1}, material="Leaf")
    for s, joint in ((1, "Point001"), (-1, "Point002")):
        leaf = wing([(0, 0, .02, -.02, .015), (.1, .08, .09, -.09, .03), (.23, .10, .085, -.085, .03), (.34, .03, .01, -.01, .01)])
        plant.add(leaf, (1, 1, 1) if s > 0 else (.93, .93, .93), at=(0, .2, 0), size=(s, 1, 1), smooth=True, shade=.25, joint=joint, material="Leaf")
    for clip in FOLK:
        plant.clip(*clip)
    return plant.save()


def child():
    """Smaller, rounder, with a bud where a sprout will be."""
    folk = Thing("Child")
    skeleton(folk, .62, .68, .65)
    stem(folk, (0, .62, 0), (.008, .70, 0), HEAD)
    profile = rounded([(0, .05), (.17, .075), (.255, .20), (.260, .30), (.262, .34), (.215, .49), (.12, .60), (0, .64)])
    face = Face(folk, profile)
    folk.add(turned(profile, SIDES), "petal", smooth=True, shade=.08, joint=soft(.16, .30), material="Skin")
    for s, side in ((1, "L"), (-1, "R")):
        face.eye(s * .098, .40, .057)
        face.spot("blush", s * .158, .328, .038, .024, .007)
        folk.add(ball(0), (.97, .95, .94), at=(s * .10, .045, .03), size=(.078, .048, .1), smooth=True, shade=.2, joint=f"Foot_{side}", material="Skin")
        arm = hose([(s * .21, .38, .01), (s * .28, .33, .04), (s * .32, .28, .055)], (.042, .046, .03), 5)
        folk.add(arm, (1, 1, 1), smooth=True, shade=.1, joint=f"Arm_{side}", material="Skin")
    face.line([(-.03, .352), (0, .338), (.03, .352)], .012)
    folk.add(hose([(0, .62, 0), (.008, .70, 0)], .018, 5), "leaf", smooth=True, shade=0, joint="Sprout")
    folk.add(turned([(0, 0), (.05, .05), (.038, .10), (0, .15)], 7), "pink", at=(.008, .69, 0), smooth=True, joint="Bone043", material="Bud")
    for clip in FOLK + CHILD:
        folk.clip(*clip)
    return folk.save()


def otter():
    """Marlo the postman of the beaches: long, brown, with a pale face and a tail."""
    folk = Thing("Otter")
    skeleton(folk, eyes=.87, face=.30)
    folk.joint("Tail", (0, .2, -.3), BODY)
    fur, pale = "#a9795a", "#f3dcc0"
    profile = rounded([(0, .06), (.24, .09), (.33, .26), (.325, .46), (.28, .62), (.32, .75), (.315, .86), (.2, .99), (0, 1.06)])
    face = Face(folk, profile)
    folk.add(turned(profile, SIDES), fur, smooth=True, shade=.1, joint=soft(.5, .66), material="Skin")
    face.spot(pale, 0, .35, .20, .21, .022, 14, soft(.5, .66), edge=.7)
    folk.add(ball(1), pale, at=(0, .755, .25), size=(.15, .085, .10), smooth=True, shade=.1, joint=HEAD)
    folk.add(ball(0), "ink", at=(0, .80, .335), size=(.045, .032, .03), smooth=True, shade=0, joint=HEAD)
    for s, side in ((1, "L"), (-1, "R")):
        face.eye(s * .13, .87, .056)
        folk.add(ball(1), fur, at=(s * .26, .965, .0), size=(.075, .075, .04), smooth=True, shade=.1, joint=HEAD, material="Skin")
        folk.add(ball(1), fur, at=(s * .15, .07, .06), size=(.11, .07, .17), smooth=True, shade=.2, joint=f"Foot_{side}", material="Skin")
        arm = hose([(s * .28, .59, .02), (s * .39, .52, .06), (s * .46, .42, .1)], (.065, .065, .05), 6)
        folk.add(arm, fur, smooth=True, shade=.1, joint=f"Arm_{side}", material="Skin")
    folk.add(hose([(0, .2, -.26), (0, .13, -.5), (0, .12, -.72), (0, .17, -.9)], (.12, .1, .07, .03), 7), fur, smooth=True, shade=.2, joint="Tail", material="Skin")
    folk.add(ring(.285, .05, 12, 5), "teal", at=(0, .62, 0), smooth=True, joint=BODY)
    lies = lambda pose: min(0, pose[ROOT]["turn"][0])  # on its back, and so not on its tail
    for name, seconds, pose, keys in FOLK:
        wag = lambda p, pose=pose, turns=max(1, round(seconds / .8)): {
            **pose(p), "Tail": {"turn": (lies(pose(p)), 14 * math.sin(2 * math.pi * p * turns), 0)}}
        folk.clip(name, seconds, wag, keys)
    return folk.save()


if __name__ == "__main__":
    for shapes.coarse in (True, False):
        resident(), sprout(), child(), otter()
