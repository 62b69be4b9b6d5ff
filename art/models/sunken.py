"""What decorates the bowls: a hand high and wide, on the sand at height 0. Some of it moves by its clip Idle, shines, or lets light through."""
import os

from kit import *
from kit.building import *
from kit.posing import ease, wave
from kit.thing import MODELS, rotation


def hinged(at, *turn):
    """The pose of a part that turns about a place of the thing. What doesn't move itself stays out of it, and costs next to nothing."""
    return {"turn": turn, "move": np.array(at) - rotation(turn) @ np.array(at)}


def save(thing):
    return thing.save(os.path.join(MODELS, "Aquarium"))


def coral():
    """A little reef: branches, a fan, and an anemone that sways."""
    t = Thing("Coral")
    fan_, soft = t.part("Fan"), t.part("Soft")
    t.add(ball(1), "#c79a8c", at=(0, .012, 0), size=(.13, .05, .11), jitter=.008, shade=.3)
    for foot, bend, tip, r in (((.03, .03, -.02), (.05, .14, -.03), (.03, .25, -.05), .022), ((.05, .12, -.03), (.1, .17, -.02), (.12, .24, .0), .016),
                               ((.045, .1, -.03), (0, .16, -.05), (-.01, .22, -.1), .014), ((.04, .17, -.04), (.075, .23, -.06), (.08, .3, -.07), .012)):
        t.add(hose(smooth_line([foot, bend, tip], 2), (r, r * .95, r * .9, r * .85, r * .95), 6), lambda p, _: mix("#f0627a", "#ffc2b4", min(1, max(0, (p[1] - .1) / .17))), blend=True, smooth=True, shade=0)
    fan = [(0, 0, 0)] + [(.14 * math.sin(a) * (1 if k % 2 else .86), .05 + .15 * math.cos(a) * (1 if k % 2 else .88), .012 * math.sin(3 * a)) for k, a in enumerate(np.linspace(-1.25, 1.25, 11))]
    fan_.add(two_sided((fan, [(0, k + 1, k) for k in range(1, 11)]), .006), lambda p, _: mix("#7a5bc4", "#d9b8ff", min(1, max(0, p[1] / .2))), blend=True, at=(-.06, .03, -.03), turn=(0, 16, 8), shade=0)
    for k in range(9):
        a, r = 2.4 * k, .012 * k ** .5
        foot, tip = np.array((.07 + r * math.sin(a), .045, .07 + r * math.cos(a))), np.array((.07 + 2.4 * r * math.sin(a), .115 - .6 * r, .07 + 2.4 * r * math.cos(a)))
        soft.add(hose([foot, (foot + tip) / 2 + (0, .012, 0), tip], (.007, .007, .009), 4), lambda p, _: mix("#2fa79a", "#d6ffb0", min(1, max(0, (p[1] - .06) / .05))), blend=True, smooth=True, shade=0)
    t.clip("Idle", 5, lambda p: {"Fan": hinged((-.06, .04, -.03), 5 * wave(p), 0, 5 * wave(p + .2)), "Soft": hinged((.07, .05, .07), 12 * wave(p), 0, 12 * wave(p + .3))}, 16)
    save(t)


def sunken_chest():
    """It opens a hand wide now and then, and lets its gold be seen."""
    t = Thing("SunkenChest")
    top = t.part("Lid")
    tilt = (5, 14, -6)
    t.add(box(.06), "#8a5836", at=(0, .055, 0), turn=tilt, size=(.24, .12, .16), shade=.3)
    for x in (-.09, .09):
        t.add(box(.06), "gold", at=(x, .056 + x * .1, -x * .24), turn=tilt, size=(.024, .126, .168), shade=.2)
    lid = [(math.sin(a) * .08, math.cos(a) * .065) for a in np.linspace(-math.pi / 2, math.pi / 2, 7)]
    for paint, x, wide, more in (("#a46b40", 0, .24, 1), ("gold", -.09, .024, 1.05), ("gold", .09, .024, 1.05)):
        top.add(slab([(z * more, y * more) for z, y in lid][::-1], wide), paint, at=(x, .115 + x * .1, -x * .24), turn=(0, 104, -6), shade=.15)
    t.add(ball(1), "#ffd25a", at=(0, .108, 0), turn=tilt, size=(.1, .028, .065), jitter=.006, shade=0, material="Gold", glow=.45)
    for k, (x, z) in enumerate(((.15, .07), (.175, .03), (.12, .11), (-.15, .09))):
        t.add(turned([(0, 0), (.018, 0), (.018, .006), (0, .006)], 8), "#ffd25a", at=(x, .002 + .004 * (k % 2), z), turn=(10 * k, 0, 12), shade=0, material="Gold", glow=.45)
    t.add(box(.1), "#ffe58f", at=(.018, .1, .085), turn=tilt, size=(.034, .04, .016), shade=.1)
    top.add(star(.034, .016), "coral", at=(-.1, .175, -.01), turn=(-70, 20, 0), shade=0)
    t.clip("Idle", 9, lambda p: {"Lid": hinged((0, .115, -.075), -34 * (ease(p, .55, .62) - ease(p, .85, .9)) - 3 * abs(wave(2 * p)), 0, 0)}, 72)
    save(t)


def little_castle():
    """Somebody is at home: its windows are lit."""
    t = Thing("LittleCastle")
    stone = lambda p, _: mix("#8f9cc0", "#d8d5e6", min(1, max(0, p[1] / .2)))
    t.add(ball(1), "#7f8a8f", at=(0, 0, 0), size=(.165, .035, .13), jitter=.01, shade=.3)
    t.add(box(.04), stone, blend=True, at=(0, .075, .01), size=(.2, .13, .11), shade=0)
    for x, z, r, h in ((-.105, .03, .038, .17), (.105, .03, .038, .15), (0, -.01, .048, .23)):
        t.add(turned([(r * 1.12, .01), (r, .03), (r * .94, h), (r * 1.2, h + .012), (r * 1.2, h + .034), (r, h + .034)], 9), stone, blend=True, at=(x, 0, z), shade=0)
        t.add(turned([(r * 1.3, 0), (r * .62, r * 1.1), (0, r * 2.4)], 9), "#e4748a" if x else "#7d6cc9", at=(x, h + .03, z), shade=.25)
    for x in (-.045, -.015, .015, .045):
        t.add(box(), "#d8d5e6", at=(x, .15, .055), size=(.018, .022, .018), shade=0)
    gate = [(-.026, 0), (.026, 0), (.026, .045), (.016, .066), (0, .074), (-.016, .066), (-.026, .045)]
    t.add(slab(gate, .012), "#3c3350", at=(0, .012, .064), shade=0)
    for x, y, z, turn in ((0, .17, .038, 0), (-.105, .115, .069, 0), (.105, .1, .069, 0), (-.055, .1, .066, 0), (.055, .1, .066, 0), (.04, .185, -.03, 110), (-.04, .185, -.03, -110)):
        t.add(slab([(px * .36, py * .36) for px, py in gate], .008), "#ffd678", at=(x, y, z), turn=(0, turn, 0), shade=0, material="Lit", glow=.9)
    t.add(tube(4), "#8a6a58", at=(0, .33, -.01), size=(.003, .07, .003))
    t.part("Flag").add(two_sided(([(0, .068, 0), (0, .036, 0), (.052, .052, 0)], [(0, 1, 2)]), .004), "#ffcf5e", at=(0, .33, -.01), shade=0)
    t.clip("Idle", 4, lambda p: {"Flag": hinged((0, .33, -.01), 0, 24 * wave(p) + 10 * wave(3 * p), 0)}, 24)
    save(t)


def anchor():
    """It has held many a ship, and now holds a starfish. Its rope still moves with the water."""
    t = Thing("Anchor")
    lean = (-8, 18, -13)
    iron = lambda p, _: mix("#4d6f7d", "#7fa6ac", min(1, max(0, p[1] / .25)))
    t.add(ball(1), "#cda878", at=(0, 0, 0), size=(.14, .03, .1), jitter=.008, shade=.2)
    holder = Thing("Iron")
    holder.add(turned([(.015, .0), (.013, .25), (.016, .262), (0, .268)], 7), iron, blend=True, shade=0, smooth=True)
    holder.add(hose([(-.115, .1, 0), (-.085, .045, 0), (-.04, .012, 0), (0, .0, 0), (.04, .012, 0), (.085, .045, 0), (.115, .1, 0)], (.005, .014, .017, .018, .017, .014, .005), 7), iron, blend=True, smooth=True, shade=0)
    for s in (1, -1):
        holder.add(slab([(-.03, -.012), (.022, -.016), (.004, .038)], .022), "#7fa6ac", at=(s * .1, .082, 0), turn=(0, 0, -s * 24), size=(s, 1, 1), shade=0)
    holder.add(hose([(-.07, .21, 0), (.07, .21, 0)], .011, 6), "#9b6a45", shade=0), holder.add(ring(.024, .007, 10, 5), "#7fa6ac", at=(0, .285, 0), turn=(90, 0, 0), smooth=True, shade=0)
    t.put(holder, at=(-.01, .015, 0), turn=lean)
    rope = smooth_line([(.052, .285, 0), (.03, .25, .02), (.075, .235, .025), (.1, .3, .01), (.085, .36, 0), (.11, .4, .01)], 2)
    t.part("Rope").add(hose(rope, .0075, 5), "#e8cf98", smooth=True, shade=0)
    t.add(star(.045, .02), "#ff9a5c", at=(-.078, .045, .075), turn=(-62, -20, 10), shade=0)
    for x, z, size in ((.09, .06, .03), (.11, .02, .019), (-.1, -.05, .026)):
        t.add(ball(0), "#a9b7b0", at=(x, size * .4, z), size=size, shade=.25)
    t.clip("Idle", 5, lambda p: {"Rope": hinged((.04, .24, .02), 7 * wave(p), 0, 8 * wave(p, late=.2))}, 16)
    save(t)


def sea_grass():
    """Long blades that the water combs."""
    t = Thing("SeaGrass").joint("Root", (0, 0, 0))
    for k in range(3):
        t.joint(f"Low_{k}", (0, .0, 0), "Root").joint(f"High_{k}", (0, .16, 0), f"Low_{k}")
    t.add(ball(1), "#d9b67f", at=(0, -.004, 0), size=(.11, .022, .09), jitter=.005, shade=.2, joint="Root")
    for k in range(13):
        a, r, high = 2.4 * k, .018 * k ** .5 + .004, (.36, .27, .31, .22, .33)[k % 5]
        foot, lean = np.array((r * math.sin(a), 0, r * math.cos(a))), np.array((math.sin(a), 0, math.cos(a))) * (.05 + r * .5)
        side = np.array((math.cos(1.7 * k), 0, math.sin(1.7 * k)))
        points = []
        for share, wide in ((0, .007), (.35, .012), (.7, .0105)):
            middle = foot + (0, high * share, 0) + lean * share ** 2 + side[[2, 1, 0]] * .012 * math.sin(5 * share + k)
            points += [middle - side * wide, middle + side * wide]
        points.append(foot + (0, high, 0) + lean)
        paint = ("#2f9a76", "#5cc07c", "#8ed66f")[k % 3]
        t.add(two_sided((points, [(0, 1, 3, 2), (2, 3, 5, 4), (4, 5, 6)]), .003), lambda p, _, paint=paint: mix("#1f6b63", mix(paint, "#f2ffa8", max(0, p[1] - .2) * 2.4), min(1, max(0, p[1] / .14))), blend=True, shade=0,
              joint=lambda p, k=k: {f"Low_{k % 3}": 1 - min(1, max(0, (p[1] - .1) / .12)), f"High_{k % 3}": min(1, max(0, (p[1] - .1) / .12))})
    t.clip("Idle", 6, lambda p: {name: {"turn": (size * wave(p, late=.12 * k + late + .2), 0, 1.5 * size * wave(p, late=.12 * k + late))} for k in range(3) for name, size, late in ((f"Low_{k}", 6, 0), (f"High_{k}", 11, .17))}, 20)
    save(t)


def diving_bell():
    """Of old brass, with a lamp behind thick windows."""
    t = Thing("DivingBell")
    t.add(ball(1), "#8c8f86", at=(0, -.003, 0), size=(.15, .03, .13), jitter=.009, shade=.25)
    brass = lambda p, _: mix("#a8622f", "#ffcf73", min(1, max(0, (p[1] - .03) / .2)))
    t.add(turned([(.098, .03), (.112, .035), (.112, .05), (.1, .056), (.094, .15), (.082, .2), (.05, .236), (.02, .25), (0, .25)], 14), brass, blend=True, smooth=True, shade=0)
    for y, r in ((.115, .098), (.185, .089)):
        t.add(ring(r, .0055, 14, 4), "#8a4f2c", at=(0, y, 0), shade=0)
    for a in (0, 90, 180, 270):
        s, c = math.sin(math.radians(a)), math.cos(math.radians(a))
        t.add(ring(.032, .008, 12, 5), "#ffe0a0", at=(.094 * s, .15, .094 * c), turn=(90, a, 0), smooth=True, shade=0)
        t.add(turned([(.03, 0), (0, .01)], 10), "#ffe9ac", at=(.097 * s, .15, .097 * c), turn=(90, a, 0), shade=0, material="Lit", glow=.8)
        t.add(turned([(.03, 0), (.022, .012), (0, .017)], 8), "#c8f4ff", at=(.1 * s, .15, .1 * c), turn=(90, a, 0), smooth=True, shade=0, material="Glass", opacity=.2)
    t.add(ring(.02, .006, 9, 4), "#8a4f2c", at=(0, .268, 0), turn=(90, 0, 0), smooth=True, shade=0)
    t.add(hose(smooth_line([(0, .28, 0), (.03, .31, 0), (.09, .27, -.03), (.13, .12, -.05), (.14, .005, -.02), (.1, .005, .07)], 2), .0065, 5), "#e56f5b", smooth=True, shade=0)
    save(t)


def shell_throne():
    """An open shell with a pearl that shines, for whoever comes first."""
    t = Thing("ShellThrone")

    def valve(hollow):
        ribs, points = 9, [(0, 0, 0)]
        for ring_, out in enumerate((.5, .86, 1)):
            for k in range(2 * ribs + 1):
                a = math.radians(-78 + 156 * k / (2 * ribs))
                r = .165 * out * (1 if k % 2 else .93) * (1 - .1 * abs(math.sin(a)))
                points.append((r * math.sin(a), r * math.cos(a), hollow * (1 - out ** 2) + (.007 if k % 2 else 0)))
        n = 2 * ribs + 1
        faces = [(0, 2 + k, 1 + k) for k in range(n - 1)]
        for row in (0, 1):
            faces += [(1 + row * n + k, 2 + row * n + k, 2 + (row + 1) * n + k, 1 + (row + 1) * n + k) for k in range(n - 1)]
        return two_sided((points, faces), .012)
    tint = lambda p, _: mix("#ff9fae", "#fff0e0", min(1, max(0, math.hypot(p[0], p[1] - .05, p[2] + .05) / .16)))
    t.add(ball(1), "#b9a58c", at=(0, -.004, 0), size=(.15, .028, .12), jitter=.008, shade=.2)
    t.part("Back").add(valve(-.04), tint, blend=True, at=(0, .045, -.05), turn=(-14, 0, 0), shade=0)
    t.add(valve(-.045), tint, blend=True, at=(0, .04, -.055), turn=(82, 0, 0), shade=0)
    t.add(ball(1), "#f58aa6", at=(0, .05, .01), size=(.07, .024, .055), smooth=True, shade=.1)
    t.add(ball(2), "#fff4fb", at=(0, .093, .012), size=.034, smooth=True, shade=0, material="Pearl", glow=.38)
    t.clip("Idle", 7, lambda p: {"Back": hinged((0, .045, -.05), 26 * (ease(p, .6, .74) - ease(p, .8, .97)) + 2 * wave(2 * p), 0, 0)}, 42)
    save(t)


def bubble_stone():
    """Three stones with a spring of air between them. Some of it clings to them."""
    t = Thing("BubbleStone")
    for x, z, r, high, paint in ((-.055, -.01, .075, .075, "#6f6a9c"), (.06, -.02, .062, .1, "#7d7fb0"), (.01, .06, .055, .05, "#5f8f9f")):
        t.add(ball(1), lambda p, _, paint=paint: mix(paint, "#7fc4a0", max(0, min(.8, (p[1] - .05) / .07))), blend=True, at=(x, high * .45, z), size=(r, high, r * .9), jitter=.008, shade=.25)
    t.add(turned([(.03, 0), (.024, .02), (.017, .022), (.012, .008), (0, .006)], 9), "#5f6b8c", at=(0, .045, .005), shade=.2)
    for k in range(9):  # moss
        a = 2.4 * k
        t.add(cone(3), "#5cc07c", at=(.085 * math.sin(a), .004, .02 + .075 * math.cos(a)), turn=(16 * math.cos(a), 0, -16 * math.sin(a)), size=(.007, .04 + .012 * (k % 3), .007), shade=.3)
    for x, y, z, size in ((-.036, .108, .05, .017), (.014, .102, .06, .012), (-.085, .1, .045, .009), (.1, .09, .035, .011), (.04, .156, .02, .009), (.0, .108, .02, .015)):
        t.add(ball(1), "#e2fcff", at=(x, y, z), size=size, smooth=True, shade=0, material="Glass", opacity=.24)
    save(t)


THINGS = (coral, sunken_chest, little_castle, anchor, sea_grass, diving_bell, shell_throne, bubble_stone)

if __name__ == "__main__":
    for make in THINGS:
        make()
