"""What lies about: rocks, fences, lamps, a boat, gifts, clouds, birds and fish."""
import os

from kit import *
from kit.building import *
from kit.posing import way
from kit.thing import MODELS

rock = Thing("Rock")
rocks(rock, [(0, 0, 0, .5), (.45, 0, .2, .27)])
rock.save()

small = Thing("RockSmall")
rocks(small, [(0, 0, 0, .24)])
small.save()

fence = Thing("Fence")
for x in (-.75, -.25, .25, .75):
    fence.add(turned([(.08, 0), (.08, .56), (0, .68)], 4, math.pi / 4), "white", at=(x, 0, 0), shade=.2)
for y in (.2, .44):
    fence.add(box(), "white", at=(0, y, 0), size=(2, .08, .05))
fence.save()

lamp = Thing("Lamp")
lamp.add(turned([(.14, 0), (.07, .14), (.045, .3), (.045, 1.7)], 6), "navy")
lamp.add(turned([(.1, 0), (.19, .12), (.15, .38), (0, .38)], 6), "glow", at=(0, 1.68, 0), shade=0, material="Light")
lamp.add(turned([(.22, 0), (0, .2)], 6), "navy", at=(0, 2.04, 0))
lamp.mark("LightPoint", (0, 1.85, 0)).save()

bench = Thing("Bench")
for z, y, tilt in ((.1, .38, 0), (-.12, .38, 0), (-.27, .62, 75), (-.31, .84, 75)):
    bench.add(box(), "plank", at=(0, y, z), turn=(tilt, 0, 0), size=(1.3, .06, .19))
for s in (-1, 1):
    bench.add(box(), "navy", at=(s * .5, .18, 0), size=(.07, .36, .36))
    bench.add(box(), "navy", at=(s * .5, .6, -.31), turn=(-12, 0, 0), size=(.07, .56, .05))
bench.mark("SitPoint_L", (.32, .4, .0)).mark("SitPoint_R", (-.32, .4, .0)).save()

boat = Thing("Boat")
hull = wing([(-1.5, .3, .12, -.12, .2), (-1.1, .08, .5, -.5, .5), (0, 0, .68, -.68, .64), (1.1, .1, .5, -.5, .5), (1.65, .42, .06, -.06, .2)])
boat.add(hull, lambda p: "red" if p[1] > .0 else "white", at=(0, .12, 0), turn=(0, -90, 0), shade=.1)
boat.add(tube(6, .7), "wood", at=(0, .2, .1), size=(.05, 2.3, .05))
boat.add(two_sided(([(0, .55, 0), (0, .55, -1.25), (0, 2.35, -.04)], [(0, 1, 2)])), "white", at=(0, 0, .02), shade=.1)
boat.add(two_sided(([(0, .65, 0), (0, 2.2, .04), (0, .65, .85)], [(0, 1, 2)])), "honey", at=(0, 0, .17), shade=.1)
boat.add(two_sided(([(0, 0, 0), (0, .22, 0), (0, .11, -.34)], [(0, 1, 2)])), "red", at=(0, 2.3, .08), shade=0)
boat.mark("SeatPoint", (0, .3, -.6)).save()

rowing = Thing("RowBoat")
ribs = []
for z, half, keel, top in ((-1.15, .42, .1, .5), (-.5, .56, 0, .44), (.35, .54, 0, .46), (1.0, .3, .06, .58), (1.4, .04, .34, .72)):
    ribs.append([(half, top, z), (half * .6, keel, z), (-half * .6, keel, z), (-half, top, z),
                 (-half * .84, top, z), (-half * .5, keel + .12, z), (half * .5, keel + .12, z), (half * .84, top, z)])
hull = [f[::-1] for f in skin([list(range(8 * k, 8 * k + 8)) for k in range(5)])] + [(0, 1, 2, 3), (4, 5, 6, 7)]
rowing.add((np.concatenate(ribs), hull), ["teal", "teal", "teal", "white", "plank", "wood", "plank", "white"] * 4 + ["teal", "plank"], shade=.1)
for z in (-.55, .4):
    rowing.add(box(), "plank", at=(0, .34, z), size=(.94, .05, .22))
for s in (-1, 1):
    rowing.add(box(), "wood", at=(s * .28, .42, 0), turn=(-6, s * -8, 0), size=(.05, .05, 1.7))
    rowing.add(box(), "white", at=(s * .15, .52, .95), turn=(-6, s * -8, 0), size=(.15, .04, .4))
rowing.save()

parasol_on_sand = Thing("Parasol")
parasol(parasol_on_sand, "rose", (0, -.2, 0), 1.25, 2.2)
parasol_on_sand.save()

ball_on_sand = Thing("BeachBall")
ball_on_sand.add(turned([(0, -1), (.72, -.7), (1, 0), (.72, .7), (0, 1)], 8), [("red", "white", "yellow", "white")[k // 2 % 4] for k in range(8)] * 4,
                 at=(0, .32, 0), turn=(25, 0, 20), size=.34, smooth=True, shade=.2)
ball_on_sand.save()

board = Thing("SurfBoard")
board.add(turned([(.26, -.2), (.42, .6), (.36, 1.4), (.2, 1.9), (0, 2.1)], 8), ["white", "yellow", "yellow", "white"] * 8, turn=(-10, 0, 6),
          size=(1, 1, .16), shade=.1)
board.save()

castle = Thing("SandCastle")
for x, z, r, h in ((-.42, -.32, .2, .62), (.42, -.32, .2, .62), (-.42, .36, .18, .44), (.42, .36, .18, .44), (0, -.1, .26, .86)):
    castle.add(turned([(r * 1.1, -.1), (r, h), (0, h + r * 1.5)], 6), "wet_sand", at=(x, 0, z), shade=.2)
for x, z, w, d in ((0, -.32, .8, .12), (0, .36, .8, .12), (-.42, 0, .12, .7), (.42, 0, .12, .7)):
    castle.add(box(), "wet_sand", at=(x, .1, z), size=(w, .4, d), shade=.2)
castle.add(two_sided(([(0, 1.5, 0), (0, 1.2, 0), (.32, 1.36, 0)], [(0, 1, 2)])), "red", at=(0, 0, -.1), shade=0)
castle.add(tube(4), "wood", at=(0, 1.1, -.1), size=(.02, .42, .02))
castle.add(turned([(.13, 0), (.18, .28), (0, .1)], 6), "red", at=(.85, 0, .3))
castle.save()

clock = Thing("AlarmClock")
clock.joint("Root", (0, 0, 0)).joint("Hand", (0, 1.45, .36), "Root").joint("Hammer", (0, 2.3, 0), "Root")
clock.add(turned([(0, -.3), (.9, -.3), (1.05, -.16), (1.05, .2), (.95, .34), (.8, .34), (.78, .27), (0, .27)], 16),
          lambda p: "white" if p[2] > .25 and math.hypot(p[0], p[1] - 1.45) < .79 else "red", at=(0, 1.45, 0), turn=(90, 0, 0), shade=.15, joint="Root")
for k in range(12):
    a = math.radians(30 * k)
    clock.add(box(), "iron", at=(.66 * math.sin(a), 1.45 + .66 * math.cos(a), .28), turn=(0, 0, -30 * k),
              size=(.07, .14, .04) if k % 3 == 0 else (.05, .06, .04), shade=0, joint="Root")
clock.add(box(), "navy", at=(.17, 1.35, .32), turn=(0, 0, 60), size=(.12, .46, .05), shade=0, joint="Root")
clock.add(box(), "navy", at=(0, 1.7, .36), size=(.09, .6, .05), shade=0, joint="Hand")
clock.add(turned([(.11, 0), (.11, .1), (0, .1)], 8), "gold", at=(0, 1.45, .32), turn=(90, 0, 0), shade=0, joint="Root")
for s in (-1, 1):
    clock.add(turned([(.16, 0), (.12, .62), (0, .62)], 6), "navy", at=(s * .8, 0, 0), turn=(0, 0, s * 32), joint="Root")
    clock.add(turned([(.05, 0), (.05, .3)], 5), "navy", at=(s * .52, 2.34, 0), turn=(0, 0, s * -32), joint="Root")
    clock.add(turned([(0, -.02), (.44, 0), (.4, .18), (.25, .34), (0, .4)], 10), "rose", at=(s * .66, 2.52, 0), turn=(0, 0, s * -32), joint="Root")
    clock.add(ball(0), "gold", at=(s * .89, 2.9, 0), size=.09, shade=0, joint="Root")
clock.add(turned([(.04, 0), (.04, .42)], 5), "navy", at=(0, 2.4, 0), joint="Hammer")
clock.add(ball(1), "gold", at=(0, 2.86, 0), size=(.15, .13, .13), shade=.05, joint="Hammer")


def ringing(p):
    """It rings and hops for a while, then takes a breath."""
    force = max(0.0, math.sin(math.pi * min(1, p / .6)))
    beat = math.sin(6.283 * 14 * p)
    return {"Root": {"turn": (0, 0, 5 * force * beat), "move": (0, .22 * force * abs(math.sin(6.283 * 3.5 * p)), 0)},
            "Hammer": {"turn": (0, 0, 34 * min(1, 2 * force) * beat)}}


clock.clip("Idle", 24, lambda p: {"Hand": {"turn": (0, 0, -360 * p)}}, 8).clip("Ring", 2, ringing, 56)
clock.mark("UITarget", (0, 3.1, 0)).save()

gift = Thing("GiftBox")
gift.joint("Root", (0, 0, 0)).joint("Lid", (0, .62, -.4), "Root")
block(gift, "sky", (.8, .62, .8), joint="Root"), block(gift, "blue", (.92, .2, .92), (0, .6, 0), joint="Lid")
for turn in (0, 90):
    gift.add(box(), "honey", at=(0, .31, 0), turn=(0, turn, 0), size=(.16, .62, .83), joint="Root")
    gift.add(box(), "honey", at=(0, .71, 0), turn=(0, turn, 0), size=(.16, .21, .95), joint="Lid")
for s in (-1, 1):
    gift.add(wing([(0, 0, .05, -.05, .06), (.14, .14, .12, -.12, .1), (.3, .18, .1, -.1, .1), (.34, .08, .04, -.04, .04)]), "yellow",
             at=(0, .8, 0), size=(s, 1, 1), joint="Lid")
gift.add(ball(0), "yellow", at=(0, .86, 0), size=.09, joint="Lid")
gift.clip("Idle", 1.6, lambda p: {"Root": {"size": (1 + .05 * math.sin(6.283 * p), 1 - .06 * math.sin(6.283 * p), 1 + .05 * math.sin(6.283 * p)),
                                           "turn": (0, 0, 4 * math.sin(12.566 * p))}}, 16)
gift.clip("Open", .8, lambda p: {"Lid": {"turn": (-118 * min(1, 1.15 * p) ** .6 if p else 0, 0, 0), "move": (0, .5 * math.sin(math.pi * min(1, p)), 0)},
                                 "Root": {"size": 1 + .16 * math.sin(math.pi * p)}}, 12)
gift.save()

for name, puffs in (("CloudLong", ((0, 0, 1.5), (1.7, -.2, 1.1), (-1.8, -.15, 1.2), (3.0, -.4, .7), (-3.2, -.4, .75), (.8, .5, 1.0))),
                    ("CloudRound", ((0, 0, 1.4), (1.3, -.3, 1.0), (-1.3, -.25, 1.05), (.3, .7, 1.0))),
                    ("CloudSmall", ((0, 0, .9), (.95, -.15, .6), (-.9, -.12, .65)))):
    cloud = Thing(name)
    for x, y, r in puffs:
        cloud.add(ball(1), "white", at=(x, y, .3 * math.sin(5 * x)), size=(r, r * .72, r * .85), smooth=True, shade=.16)
    cloud.save()

Thing("Moon").add(ball(2), "white", smooth=True, shade=0, material="Moon").save()

bird = Thing("Bird")
bird.joint("Root", (0, 0, 0)).joint("Wing_L", (.1, .05, .02), "Root").joint("Wing_R", (-.1, .05, .02), "Root")
bird.add(ball(1), "white", size=(.15, .14, .26), smooth=True, shade=.2, joint="Root")
bird.add(ball(1), "white", at=(0, .09, .23), size=(.11, .11, .115), smooth=True, shade=.05, joint="Root")
bird.add(cone(4), "orange", at=(0, .08, .32), turn=(90, 0, 0), size=(.035, .11, .03), joint="Root")
for s, side in ((1, "Wing_L"), (-1, "Wing_R")):
    bird.add(turned([(0, -1), (1, 0), (0, 1)], 4), "ink", at=(s * .078, .12, .30), size=.02, shade=0, joint="Root")
    bird.add(wing([(0, 0, .11, -.11, .05), (.28, .05, .09, -.10, .035), (.5, .02, -.02, -.14, .02), (.62, -.02, -.12, -.17, .01)]),
             lambda p: "iron" if abs(p[0]) > .5 else "white", at=(s * .08, .05, .02), size=(s, 1, 1), joint=side)
bird.add(wing([(-.08, 0, .06, -.06, .03), (0, .01, .07, -.12, .02), (.08, 0, .06, -.06, .03)]), "white", at=(0, .02, -.28), joint="Root")
flap = lambda size, lift: lambda p: {
    "Wing_L": {"turn": (0, 0, lift + size * math.sin(6.283 * p))}, "Wing_R": {"turn": (0, 0, -lift - size * math.sin(6.283 * p))},
    "Root": {"move": (0, -.05 * size / 40 * math.sin(6.283 * p - .6), 0)}}
bird.clip("Fly", .5, flap(42, 6), 10).clip("Glide", 2.2, flap(4, 10), 8).clip("Idle", 6, lambda p: {
    "Wing_L": {"turn": (14, 84, 0), "size": (.72, 1, .9)}, "Wing_R": {"turn": (14, -84, 0), "size": (.72, 1, .9)},
    "Root": {"turn": (12 * max(0, math.sin(12.566 * p)) ** 6, 16 * math.sin(6.283 * p) ** 3, 0)}}, 30)
bird.save()


def guest(name, coat, breast, wings, tips, beak="orange", plump=1.0, eye=.022, neck=0.0, crest=None):
    """Somebody who lives in a nest, as long as an arm. Swans have a `neck`."""
    bird = Thing(name)
    bird.joint("Root", (0, 0, 0)).joint("Wing_L", (.1, .05, .02), "Root").joint("Wing_R", (-.1, .05, .02), "Root")
    head = np.array((0, .12 + neck, .19 + .3 * neck))
    bird.add(ball(1), coat, size=(.15 * plump, .15 * plump, .24), smooth=True, shade=.2, joint="Root")
    bird.add(ball(1), breast, at=(0, -.02, .07), size=(.125 * plump, .125 * plump, .19), smooth=True, shade=.1, joint="Root")
    bird.add(ball(1), coat, at=head, size=.115 * plump, smooth=True, shade=.05, joint="Root")
    if neck:
        bird.add(hose([(0, .04, .16), (0, neck * .6, .27), head], (.07, .05, .05), 6), coat, joint="Root")
    bird.add(cone(4), beak, at=head + (0, -.01, .1 * plump), turn=(90, 0, 0), size=(.035, .1, .03), joint="Root", shade=0)
    if crest:
        bird.add(cone(4), crest, at=head + (0, .09, -.02), turn=(-30, 0, 0), size=(.03, .13, .05), joint="Root", shade=0)
    for s, side in ((1, "Wing_L"), (-1, "Wing_R")):
        if eye > .03:
            bird.add(ball(0), "white", at=head + (s * .055, .02, .085), size=(eye * 1.5, eye * 1.5, .02), shade=0, joint="Root")
        bird.add(ball(0), "ink", at=head + (s * .058 * plump, .025, .1 * plump), size=eye, shade=0, joint="Root")
        bird.add(wing([(0, 0, .11, -.11, .05), (.28, .05, .09, -.10, .035), (.46, .02, -.02, -.14, .02), (.54, -.02, -.1, -.15, .01)]),
                 lambda p: tips if abs(p[0]) > .36 else wings, at=(s * .08, .05, .02), size=(s, 1, 1), joint=side)
    bird.add(wing([(-.08, 0, .06, -.06, .03), (0, .01, .07, -.14, .02), (.08, 0, .06, -.06, .03)]), tips, at=(0, .02, -.26), joint="Root")
    bird.clip("Fly", .4, flap(46, 8), 10).save(os.path.join(MODELS, "Birds"))


guest("Robin", "wood", "red", "wood", "wood_dark", "honey")
guest("Owl", "plank", "wall", "wood", "bark", "honey", plump=1.2, eye=.042)
guest("Parrot", "green", "yellow", "coral", "blue", "ink", crest="coral")
guest("Swan", "white", "white", "white", "cloud", neck=.26)


pond = Thing("Pond")
pool(pond, (0, .1, 0), 1.36, "rock", "sky", 15)
pond.add(turned([(1.66, -.5), (1.66, .12)], 15), "rock")
for x, z, size in ((-1.0, .55, .2), (-.75, .85, .15), (.5, -1.08, .18)):
    pond.add(turned([(size, 0), (0, .02)], 7), "leaf", at=(x, .27, z), shade=0)
pond.add(star(.12, .08, 6), "pink", at=(-1.0, .34, .55), turn=(-70, 0, 0), shade=0)
pond.save()

# What a tickled whale pays: a coin in a bubble.
coin = Thing("Charge")
coin.add(turned([(0, -.09), (.42, -.09), (.42, .09), (0, .09)], 10), "gold", turn=(90, 0, 0), shade=.1, joint=None)
coin.add(turned([(0, -.12), (.26, -.12), (.26, .12), (0, .12)], 8), mix("gold", "orange", .55), turn=(90, 0, 0), shade=0)
coin.add(ball(1), "white", at=(-.3, .52, .36), size=(.16, .1, .1), shade=0)
coin.add(ball(2), "drop", size=.78, smooth=True, shade=0, material="Film", opacity=.38)
coin.save()

# Under whoever is shown on a screen: a round piece of the island, one metre wide.
stage = Thing("Stage")
stage.add(turned([(0, -.3), (.34, -.22), (.47, -.09), (.5, -.045)], 24), "earth", shade=.2, smooth=True)
stage.add(turned([(.5, -.045), (.5, -.012), (.485, 0), (0, 0)], 24), "grass", shade=0)
stage.add(turned([(.17, .002), (0, .003)], 20), "moss", shade=0)  # the shadow of whoever stands there
for k in range(9):
    a, r = 2.4 * k, .455 - .02 * (k % 3)
    stage.add(ball(0), ("white", "pink", "yellow")[k % 3], at=(r * math.sin(a), .012, r * math.cos(a)), size=.014, shade=0)
stage.save()

# What is left of a shower: a bow out of the sea, over the whole island and back into it.
bow = Thing("Rainbow")
for k, colour in enumerate(("coral", "orange", "yellow", "green", "sky", "lilac")):
    outer, steps = 36 - 1.5 * k, 40
    points = [(r * math.cos(math.pi * i / steps), r * math.sin(math.pi * i / steps), 0) for i in range(steps + 1) for r in (outer, outer - 1.5)]
    faces = [(2 * i, 2 * i + 2, 2 * i + 3, 2 * i + 1) for i in range(steps)]
    bow.add((np.array(points), faces), colour, shade=0, material=f"Band{k}", opacity=.62)
bow.save()

# In which a child becomes a grown-up. "Open" ends with an empty shell, as it lies there until the next one comes.
cradle = Thing("GrowthShell")
cradle.joint("Root", (0, 0, 0)).joint("Lid", (0, .16, -.5), "Root").joint("Glow", (0, .2, 0), "Root")


def half_shell(joint, colours, high, low):
    """Ribs from the hinge to a scalloped rim: a bowl, or a lid."""
    points = []
    for k in range(17):
        a = math.pi * k / 16
        rim, deep = .62 if k % 2 else .56, high * math.sin(a) ** .7
        for r, y in ((.1, 0), (.5, .9), (.85, .75), (1, 0)):
            points.append((r * rim * math.cos(a) * 1.08, deep * y + low, -.5 + r * rim * 1.8 * math.sin(a)))
    ribs = skin([[4 * k + i for i in range(4)] for k in range(17)], closed=False)
    cradle.add(two_sided((points, ribs), .035), [colours[k // 6 % 2] for k in range(len(ribs))] * 2, shade=.1, joint=joint)


half_shell("Root", ("rose", "pink"), -.24, .18)
half_shell("Lid", ("pink", "rose"), .72, .2)
cradle.add(turned([(.42, 0), (.4, .05), (0, .06)], 12), "lavender", at=(0, .04, .02), size=(.95, 1, .95), joint="Root")
for k in range(5):
    cradle.add(ball(0), "white", at=(.3 * math.cos(k * 1.26), .1, .02 + .3 * math.sin(k * 1.26)), size=.05, shade=0, joint="Root")
cradle.add(ball(1), "#fff6c8", at=(0, .26, 0), size=(.36, .3, .36), shade=0, material="Light", joint="Glow")


def shell_opens(p):
    """Somebody stirs inside, light comes out, and the lid flies up."""
    t = p * 2.4
    stir = math.exp(-5 * (t % .42)) * math.sin(34 * (t % .42)) * (t < .84)
    lid = way(t, (0, 0), (.85, 0), (1.15, 112), (1.35, 92), (1.55, 102), (1.8, 98))
    return {"Root": {"turn": (0, 0, 3.5 * stir)}, "Lid": {"turn": (-lid - 3 * abs(stir), 0, 0)}, "Glow": {"size": max(.001, way(t, (.6, .2), (1.1, 1.25), (1.7, 1), (2.4, 0)))}}


def shell_stirs(p):
    """Now and then it can't lie still."""
    t = p * 3
    stir = sum(math.exp(-6 * (t - at)) * math.sin(34 * (t - at)) for at in (.2, .7) if t > at)
    return {"Root": {"turn": (0, 0, 5 * stir)}, "Lid": {"turn": (-6 * abs(stir), 0, 0)}, "Glow": {"size": .2}}


cradle.clip("Open", 2.4, shell_opens, 48).clip("Stir", 3, shell_stirs, 48).save()

slide = Thing("Slide")
for s in (-1, 1):
    slide.add(hose([(s * .2, 0, -.75), (s * .2, 1.05, -.55)], .035, 5), "teal")
    slide.add(hose([(s * .2, 1.1, -.35), (s * .22, .6, .2), (s * .22, .16, .75), (s * .22, .1, 1.0)], .045, 5), "coral")
    slide.add(tube(5), "teal", at=(s * .18, .5, -.3), size=(.03, 1, .03))
for k in range(4):
    slide.add(tube(5), "white", at=(0, .2 + .24 * k, -.71 + .045 * k), turn=(0, 0, 90), size=(.025, .4, .025))
slide.add(box(.05), "yellow", at=(0, 1.02, -.42), size=(.42, .06, .32))
bed = [(x, y, z) for y, z in ((1.04, -.3), (.55, .2), (.1, .75), (.06, 1.0)) for x in (-.2, .2)]
slide.add(two_sided((bed, [(0, 2, 3, 1), (2, 4, 5, 3), (4, 6, 7, 5)]), .03), "yellow", shade=0)
slide.save()
