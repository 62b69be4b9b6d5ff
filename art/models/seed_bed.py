"""Where children come from: a seed in its bed before the hatchery, and the fire that keeps it warm."""
from kit import *
from kit.building import *

bed = Thing("SeedBed")
bed.add(turned([(.74, -.1), (.70, .10), (.56, .15), (.30, .07), (0, .05)], 12), "earth", shade=.25)
for k in range(9):
    a = math.radians(40 * k + 8)
    bed.add(ball(0), ("shell", "white", "stone")[k % 3], at=(.74 * math.sin(a), .05, .74 * math.cos(a)), turn=(0, 40 * k, 0), size=(.17, .12 + .02 * (k % 2), .13), shade=.2)
for a, tall in ((150, .34), (185, .42), (222, .30)):
    x, z = .5 * math.sin(math.radians(a)), .5 * math.cos(math.radians(a))
    bed.add(hose([(x, .05, z), (x * 1.1, .1 + tall * .6, z * 1.1), (x * 1.5, .1 + tall, z * 1.5)], (.035, .05, .008), 4), "lime")
bed.save()

# It stands on its tip, as round as somebody who has grown too large for it.
seed = Thing("Seed")
seed.add(turned([(0, 0), (.16, .05), (.335, .28), (.36, .46), (.29, .66), (.13, .80), (0, .83)], 12),
         [("honey", "honey", "cream")[k % 3] for k in range(12)] * 6, smooth=True, shade=.2)
seed.add(turned([(.30, -.06), (.245, .06), (.10, .15), (0, .17)], 8), "coral", at=(0, .68, 0), smooth=True, shade=.2)
for s in (-1, 1):
    leaf = wing([(0, 0, .02, -.02, .015), (.09, .07, .08, -.08, .03), (.20, .08, .07, -.07, .03), (.29, .02, .01, -.01, .01)])
    seed.add(leaf, "leaf" if s > 0 else "moss", at=(0, .90, 0), size=(s, 1, 1), smooth=True, shade=.2)
seed.add(hose([(0, .82, 0), (0, .92, 0)], .022, 5), "leaf")
seed.save()

fire = Thing("FireBowl")
fire.add(turned([(.20, 0), (.14, .08), (.16, .16), (.36, .30), (.38, .36), (.30, .32), (0, .27)], 9), "iron")
for k in range(3):
    fire.add(tube(5), "bark", at=(0, .33, 0), turn=(78, 60 * k, 0), size=(.05, .26, .05))
fire.add(turned([(.13, 0), (.16, .10), (.08, .24), (0, .37)], 6), "orange", at=(0, .32, 0), shade=0, material="Light")
fire.add(turned([(.07, 0), (.09, .06), (.04, .15), (0, .24)], 5), "glow", at=(.02, .33, .09), shade=0, material="Light")
fire.save()

# What grows beside the bud of a child, by the nature of its kind: two sunny leaves, one in the breeze, a cosy tuft.
sunny = Thing("LeafSunny")
for s in (-1, 1):
    sunny.add(wing([(0, 0, .015, -.015, .012), (.07, .05, .065, -.065, .025), (.15, .06, .055, -.055, .025), (.21, .02, .01, -.01, .01)]),
              "lime" if s > 0 else "leaf", size=(s, 1, 1), smooth=True, shade=.2)
sunny.save()
breezy = Thing("LeafBreezy")
breezy.add(hose([(0, 0, 0), (.09, .13, 0), (.22, .17, 0), (.29, .08, 0), (.23, .02, 0), (.19, .07, 0)], (.028, .05, .055, .04, .028, .012), 5), "teal", smooth=True, shade=.2)
breezy.save()
cosy = Thing("LeafCosy")
for k in range(5):
    a = math.radians(72 * k)
    cosy.add(ball(0), ("leaf_dark", "moss")[k % 2], at=(.075 * math.sin(a), .015, .075 * math.cos(a)), size=(.06, .045, .06), smooth=True, shade=.2)
cosy.save()
