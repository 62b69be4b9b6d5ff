"""Drawings of things that have no model: food, sea creatures, weather, parcels. items.txt says where they are used."""
import icons  # noqa: F401  what it draws can be part of a drawing
from icons import DROP, HEART
from kit.icons import *

new = Icon


# The sky.
(new("Sun").line("".join(f"M{64 + 44 * math.sin(a):.1f} {64 - 44 * math.cos(a):.1f}L{64 + 55 * math.sin(a):.1f} {64 - 55 * math.cos(a):.1f}" for a in
                         [math.pi * k / 6 for k in range(12)]), "orange", 11).solid(circle(64, 65, 38), "gold", 6).face(64, 59, 13, .9))
(new("Moon").solid("M84 14A52 52 0 1 0 114 84A44 44 0 0 1 84 14z", "honey", 8, 6).flat(circle(38, 62, 6), mix("honey", "orange", .3), .6)
 .flat(circle(56, 90, 8), mix("honey", "orange", .3), .6).solid(star(96, 44, 15), "honey", 2, 4))
CLOUD = "M34 102A25 25 0 0 1 30 53A32 32 0 0 1 90 43A30 30 0 0 1 98 102z"
new("Cloud").solid(CLOUD, "white", 9, 4).flat(circle(52, 52, 12, 7), mix("white", "sky", .2), .5)
new("RainCloud").put("Water", 36, 104, 34).put("Water", 66, 110, 34).put("Water", 96, 104, 34).solid("M34 86A25 25 0 0 1 30 37A32 32 0 0 1 90 27A30 30 0 0 1 98 86z", "cloud", 8, 4)
new("TwoPresents").put("Gift", 46, 50, 78, -8).put("Gift", 78, 76, 98, 6)
new("NewQuests").put("Quest", 54, 64, 104).put("Refresh", 96, 96, 62)
new("SunCloud").put("Sun", 48, 46, 92).put("Cloud", 76, 82, 88)
(new("Rainbow").line("M18 96A46 46 0 0 1 110 96", "coral", 13).line("M31 96A33 33 0 0 1 97 96", "honey", 13).line("M44 96A20 20 0 0 1 84 96", "sky", 13)
 .put("Cloud", 24, 92, 48).put("Cloud", 104, 92, 48))
new("Snowflake")
for depth, colour in ((6, mix("sky", "navy", .3)), (0, mix("sky", "white", .25))):
    for turn in (0, 60, 120):
        Icon.known["Snowflake"].line(f"M64 {14 + depth}V{114 + depth}M50 {24 + depth}L64 {38 + depth}L78 {24 + depth}M50 {104 + depth}L64 {90 + depth}L78 {104 + depth}", colour, 10, turn)
new("Sparkles").solid(star(54, 72, 44, 4, .34), "gold", 5, 6).solid(star(98, 34, 24, 4, .34), "honey", 4, 4).solid(star(100, 100, 16, 4, .34), "honey", 3, 4)
(new("Wave").solid("M10 104C6 60 34 22 74 24C104 26 118 48 114 66C106 50 88 50 82 62C76 78 92 92 118 88V104A10 10 0 0 1 108 114H20A10 10 0 0 1 10 104z", "sea", 7, 4)
 .line("M28 76C32 56 46 42 66 40M40 96C38 84 42 72 50 64", "white", 7, opacity=.85).flat(circle(100, 34, 6), "drop").flat(circle(114, 46, 4), "drop"))

# Plants.
leaflet = "M0 0C6 -24 30 -30 46 -22C44 -4 24 10 0 0z"
leaves = new("Leaf").line("M30 114C44 84 62 52 92 24", "moss", 8)
for x, y, turn, size in ((46, 86, 18, .95), (44, 88, -118, .8), (62, 60, 14, .95), (60, 62, -122, .85), (84, 32, -30, .9)):
    leaves.body.append(f'<g transform="translate({x} {y}) rotate({turn}) scale({size})"><path d="{leaflet}" fill="{css("leaf_dark")}" transform="translate(0 5)"/>'
                       f'<path d="{leaflet}" fill="{css("green")}"/><path d="M4 -2L30 -14" stroke="{css("meadow")}" stroke-width="4" stroke-linecap="round"/></g>')
(new("Bouquet").line("M64 74L40 40M64 74V36M64 74L90 42", "moss", 7).put("Flower", 34, 40, 52).put("Flower", 94, 42, 52).put("Flower", 64, 28, 56)
 .solid("M28 62C50 74 78 74 100 62L74 116H54z", "sky", 6, 6).solid(bar(44, 88, 40, 13, 6), "coral", 3))
new("Seaweed").line("M40 114C22 92 56 76 38 54C28 40 36 26 42 16", "leaf_dark", 17).line("M66 114C52 88 86 70 68 44", "green", 17).line("M92 114C80 96 106 84 94 62", "moss", 16).line("M68 106C58 88 86 72 70 48M42 108C28 92 58 76 40 52", "meadow", 4, opacity=.7)
(new("Feather").solid("M20 112C24 60 52 18 110 14C114 60 84 96 34 98z", "white", 7, 4).line("M18 116C40 80 66 52 92 32", "wall_shade", 6).line("M54 68L44 48M72 50L66 34M56 72L78 76M74 54L94 56", "wall_shade", 4))

# What the whale eats.
BOWL = "M10 60H118C118 92 98 114 64 114C30 114 10 92 10 60z"


def bowl(name, colour, soup):
    return (new(name).solid(BOWL, colour, 8, 2).flat(circle(64, 60, 54, 17), mix(colour, "white", .45)).flat(circle(64, 61, 46, 12), soup))


(bowl("GreenSoup", "wall", "moss").flat(circle(48, 61, 13, 5), "meadow").line("M84 60L112 18", "wood", 9).flat(circle(70, 64, 6, 3), "lime").put("Leaf", 40, 46, 40, -10)
 .line("M20 82Q64 104 108 82", "teal", 6))
(new("Rice").solid("M18 62C18 34 40 20 64 20C88 20 110 34 110 62z", "white", 4, 4).line("M42 42L48 38M62 32H69M84 42L89 47M54 52L60 50M74 52L80 54", "wall_shade", 5).solid(BOWL, "sky", 8, 2)
 .line("M20 80Q64 102 108 80", "white", 6))
(bowl("SquidNoodles", "coral", "honey").line("M26 60C34 44 50 46 54 58C60 42 78 42 80 58C88 46 100 50 102 60", "honey", 9).line("M34 62C44 52 62 54 66 64M70 62C78 52 90 54 96 62", "yellow", 7)
 .line("M56 38A11 9 0 1 0 78 38A11 9 0 1 0 56 38z", "white", 8).flat(circle(40, 48, 6), "green"))
(new("PearlStew").line("M14 66H4M114 66H124", "iron", 12).solid("M12 56H116V86A28 28 0 0 1 88 114H40A28 28 0 0 1 12 86z", "iron", 8, 3).flat(circle(64, 56, 53, 18), "navy").flat(circle(64, 57, 45, 13), "orange")
 .flat(circle(46, 54, 9), "white").flat(circle(68, 60, 10), "white").flat(circle(86, 52, 8), "white").flat(circle(65, 57, 3), "shell").flat(circle(58, 48, 6, 3), "green").line("M46 32C40 24 52 20 46 10M76 32C70 24 82 20 76 10", "white", 6, opacity=.8))
(new("HoneyCake").solid("M12 62L92 34L118 56V102L12 112z", "peach", 7, 6).flat("M12 76L118 68V78L12 88z", "white").flat("M12 96L118 88V93L12 101z", "honey")
 .solid("M10 60L90 30L120 54V62L10 70z", "white", 3, 6).solid("M60 46C44 36 44 16 60 14C76 12 86 28 74 44C70 48 64 48 60 46z", "red", 4, 3).line("M60 14L52 8M62 14L68 6M62 14V6", "green", 6).flat(circle(58, 28, 2), "honey").flat(circle(68, 32, 2), "honey"))
comb = lambda x, y: "M" + "L".join(f"{x + 25 * math.sin(math.pi * k / 3):.1f} {y - 25 * math.cos(math.pi * k / 3):.1f}" for k in range(6)) + "z"
new("Honeycomb")
for x, y in ((64, 32), (40, 74), (88, 74)):
    Icon.known["Honeycomb"].solid(comb(x, y), "yellow", 7, 5).flat(comb(x, y - 3).replace("M", "M"), "yellow").flat(circle(x, y - 3, 13), "orange").flat(circle(x - 4, y - 7, 4), "honey")
Icon.known["Honeycomb"].solid("M82 92C90 100 96 106 94 112A8 8 0 0 1 78 112C78 106 80 98 82 92z", "orange", 3)
(new("Lemon").solid("M12 72C14 66 18 64 22 58C34 34 76 22 98 44C104 44 112 42 116 46C118 52 114 58 112 62C112 92 66 112 36 94C28 92 12 82 12 72z", "yellow", 8, 3).shine(46, 54, 14, 7)
 .solid("M88 38C86 18 104 10 120 14C120 30 108 40 88 38z", "green", 3))
(new("Lemonade").line("M74 50L88 8L104 12", "coral", 8).solid("M26 34H102L92 110A8 8 0 0 1 84 117H44A8 8 0 0 1 36 110z", "glass", 5, 4).flat("M31 54H97L90 106A5 5 0 0 1 85 110H43A5 5 0 0 1 38 106z", "honey")
 .flat(bar(44, 62, 20, 20, 5), "white", .7).flat(bar(64, 78, 20, 20, 5), "white", .55).flat(circle(100, 38, 20), "yellow").flat(circle(100, 38, 15), "white").line("M100 26V50M88 38H112M92 30L108 46M108 30L92 46", "yellow", 3))
(new("PearlOnion").line("M64 34C60 22 52 16 46 10M64 34C64 20 66 14 70 6M65 34C72 24 80 22 86 16", "moss", 8).solid("M64 28C74 44 110 48 110 78C110 102 88 114 64 114C40 114 18 102 18 78C18 48 54 44 64 28z", "white", 8, 3)
 .line("M64 40C46 56 42 88 56 108M64 40C82 56 86 88 72 108", "lilac", 5, opacity=.8).line("M56 116L52 122M64 116V124M72 116L76 122", "wood", 4))
(new("Plankton").line("M44 34C40 22 32 18 26 20M84 34C88 22 96 18 102 20M24 70L8 64M24 86L10 92M104 70L120 64M104 86L118 92", "leaf", 7).solid(circle(64, 74, 44, 40), "lime", 8).flat(circle(40, 52, 7), "meadow").flat(circle(84, 48, 5), "meadow").face(64, 70, 16))
(new("Salmon").solid("M88 66L120 40C116 58 116 76 120 94z", "rose", 5, 5).solid("M50 40C58 22 78 28 80 44z", "rose", 3, 4).solid("M8 70C22 36 74 32 100 66C74 102 22 102 8 70z", "coral", 7)
 .flat("M12 78C34 92 66 92 88 78C66 102 28 102 12 78z", "shell").line("M40 50C48 62 48 76 40 88", "rose", 5).flat(circle(27, 62, 5.5), "ink").flat(circle(25.500, 60, 2), "white").flat(circle(60, 58, 3), "rose").flat(circle(74, 64, 3), "rose"))
(new("SaltyCracker").solid(circle(64, 66, 50), "peach", 9).flat(circle(64, 60, 40), mix("peach", "honey", .5)).solid("M44 40H84V110H44z", "navy", 5, 4)
 .flat(circle(28, 52, 3.500), "white").flat(circle(100, 46, 3.500), "white").flat(circle(30, 76, 3.500), "white").flat(circle(98, 74, 3.500), "white").flat(circle(52, 24, 3.500), "white").flat(circle(78, 26, 3.500), "white"))
(new("SeaweedCrisps").solid("M26 14L58 6L66 60L34 66z", "leaf_dark", 5, 4).solid("M60 22L94 12L100 64L64 70z", "moss", 5, 4).solid("M84 36L114 34L106 78L78 74z", "leaf_dark", 5, 4).line("M40 22L44 38M76 30L80 46M98 48L96 60", "meadow", 5)
 .flat(circle(50, 30, 3), "white").flat(circle(88, 34, 3), "white").flat(circle(72, 52, 3), "white").solid("M12 58H116L102 108A10 10 0 0 1 92 116H36A10 10 0 0 1 26 108z", "honey", 8, 4).line("M24 78H104M30 96H98", "white", 6))
(new("PlanktonPudding").solid("M6 96H122C118 110 104 116 64 116C24 116 10 110 6 96z", "sky", 5, 3).solid("M34 40H94L108 92C108 104 20 104 20 92z", "lime", 8, 3).flat("M34 40H94L98 56C88 68 82 52 72 58C62 66 54 54 46 60C38 66 32 58 30 56z", "leaf_dark")
 .flat(circle(64, 40, 30, 9), "green").solid(circle(64, 24, 11), "red", 4, 4).line("M66 14L74 6", "moss", 4).face(64, 76, 13))
skewered = new("ShrimpSkewer").line("M10 118L116 12", "wood", 7)
for x, y in ((38, 86), (64, 60), (90, 34)):
    skewered.solid(f"M{x - 20} {y - 8}C{x - 16} {y - 26} {x + 18} {y - 24} {x + 22} {y + 2}C{x + 24} {y + 18} {x + 10} {y + 26} {x} {y + 20}C{x + 8} {y + 10} {x + 4} {y + 2} {x - 6} {y + 4}C{x - 16} {y + 6} {x - 22} {y} {x - 20} {y - 8}z", "coral", 5, 4)
    skewered.line(f"M{x - 2} {y - 17}L{x} {y - 6}M{x + 13} {y - 8}L{x + 8} {y + 2}", "rose", 4)
stack = new("SeaPancakes").solid("M4 98H124C120 112 104 118 64 118C24 118 8 112 4 98z", "white", 5, 3)
for y in (90, 74, 58):
    stack.solid(circle(64, y, 50, 17), "peach", 7, 3).flat(circle(64, y - 4, 45, 12), mix("peach", "honey", .5))
stack.flat("M30 52C40 42 90 42 100 54C100 74 92 76 90 64C86 58 80 62 78 74C76 88 66 84 66 70C60 60 48 66 44 62C36 60 32 58 30 52z", "honey").solid(bar(52, 34, 26, 18, 5), "yellow", 4, 4)
(new("RiceBall").solid("M64 12C78 12 88 26 102 52C118 82 122 110 98 112C76 114 52 114 30 112C6 110 10 82 26 52C40 26 50 12 64 12z", "white", 7, 4).solid("M44 78H84V112H44z", "leaf_dark", 4, 4).line("M54 88V98M74 86V100", "moss", 5).face(64, 54, 15))
(new("LemonTart").solid("M8 62L20 104C22 112 106 112 108 104L120 62z", "peach", 7, 3).line("M28 72L34 100M46 76L49 104M64 77V105M82 76L79 104M100 72L94 100", "wood", 4, opacity=.6).solid(circle(64, 58, 57, 22), "peach", 5, 3).flat(circle(64, 56, 49, 17), "yellow")
 .solid("M40 50C36 40 48 36 50 28C58 22 60 34 68 32C80 30 76 40 88 42C98 50 84 58 64 58C50 58 42 56 40 50z", "white", 4, 3).put("Leaf", 88, 34, 34, 20))
(new("SeaSalt").solid("M38 44H90L98 106A10 10 0 0 1 88 117H40A10 10 0 0 1 30 106z", "glass", 6, 3).flat("M36 70H92L96 104A6 6 0 0 1 90 110H38A6 6 0 0 1 32 104z", "white").solid("M36 46V34A28 24 0 0 1 92 34V46z", "iron", 6, 5)
 .flat(circle(52, 28, 3.500), "ink").flat(circle(64, 23, 3.500), "ink").flat(circle(76, 28, 3.500), "ink").put("Wave", 64, 88, 36))
prawn = "M34 34C72 12 116 36 114 74C112 104 80 116 58 104C74 98 84 88 82 74C80 58 58 62 36 58C22 54 22 40 34 34z"
(new("Shrimp").line("M28 40C14 36 8 26 8 14M30 38C20 28 18 18 22 8", "rose", 5).solid("M62 96L30 92C36 104 34 114 28 120C46 122 62 116 68 106z", "rose", 4, 4).solid(prawn, "coral", 7, 4).line("M66 28C62 40 62 50 68 58M88 36C80 46 78 54 80 62M104 56C94 60 88 64 84 70M108 84C98 84 90 84 84 82", "rose", 5)
 .flat(circle(42, 42, 5), "ink").flat(circle(40.500, 40, 1.800), "white"))
(new("ShrimpRoll").solid("M32 88L10 78C14 92 12 104 4 112C22 118 38 112 44 102z", "red", 4, 5).solid("M28 84C30 52 60 20 94 18C116 18 122 40 112 56C96 84 70 106 44 108C32 106 27 96 28 84z", "yellow", 8, 5)
 .line("M52 74L58 70M70 52L78 48M92 38L98 34M74 78L80 74M92 58L98 54M54 92L60 90", "orange", 7).line("M60 60L64 55M84 66L88 62M84 32L88 30", "wall", 6))
(new("Squid").line("M42 82C34 100 40 108 28 118M56 86C50 104 56 110 48 120M72 86C78 104 72 110 80 120M86 82C94 100 88 108 100 118", "rose", 10).solid("M64 8C82 20 90 30 92 44L110 52L92 62C94 80 86 92 64 92C42 92 34 80 36 62L18 52L36 44C38 30 46 20 64 8z", "petal", 7, 5).face(64, 64, 14, .9))
(new("StarFruit").solid(star(64, 68, 52), "lime", 8, 16).flat(star(64, 62, 38), mix("lime", "honey", .6)).line("M64 62V36M64 62L88 54M64 62L79 84M64 62L49 84M64 62L40 54", "lime", 5).flat(circle(64, 62, 5), "moss"))
(new("StarSundae").solid(bar(42, 106, 44, 12, 6), "glass", 3).line("M64 88V106", "glass", 11).solid(circle(42, 46, 22), "pink", 4).solid(circle(86, 46, 22), "mint", 4).solid(circle(64, 32, 22), "wall", 4)
 .solid("M18 52H110C108 78 90 94 64 94C38 94 20 78 18 52z", "glass", 6, 4).flat("M28 60H100C96 76 82 86 64 86C46 86 32 76 28 60z", "coral", .55).solid(star(64, 18, 17), "gold", 3, 5))


def nigiri(icon, x, y, top):
    icon.solid(bar(x - 26, y, 52, 28, 13), "white", 5).solid(f"M{x - 30} {y + 8}C{x - 28} {y - 20} {x + 22} {y - 22} {x + 30} {y + 6}C{x + 14} {y - 1} {x - 14} {y} {x - 30} {y + 8}z", top, 3, 5)
    return icon.line(f"M{x - 12} {y - 8}L{x - 7} {y}M{x + 5} {y - 10}L{x + 10} {y - 3}", "white", 4, opacity=.8)


nigiri(nigiri(new("SushiPlate").solid(bar(6, 84, 116, 18, 7), "wood", 6).line("M24 108V112M104 108V112", "wood_dark", 9), 36, 58, "coral"), 92, 58, "orange").solid(circle(64, 42, 15), "leaf_dark", 5).flat(circle(64, 38, 10), "white").flat(circle(64, 38, 4), "orange")

# Who lives in the sea.
(new("Octopus").line("M34 78C30 100 18 98 14 106M48 86C46 106 38 108 36 116M80 86C82 106 90 108 92 116M94 78C98 100 110 98 114 106", "lilac", 15).solid("M64 12C94 12 108 36 104 60C102 82 90 96 64 96C38 96 26 82 24 60C20 36 34 12 64 12z", "lilac", 7).flat(circle(44, 34, 6), "lavender").flat(circle(58, 26, 4), "lavender").face(64, 62, 18))
(new("Turtle").solid("M26 94L20 114H40L44 98zM84 98L88 114H108L100 92z", "moss", 4, 5).solid("M92 62C92 44 122 42 122 62C122 76 110 84 98 82z", "moss", 5, 3).solid("M10 92C10 54 34 30 58 30C84 30 104 54 104 92C104 100 10 100 10 92z", "leaf_dark", 6, 4)
 .flat("M40 48L58 40L76 48L74 68H42zM22 74L38 74L44 88H18zM80 74L94 74L98 88H76zM46 76H70L72 88H44z", "green").flat(circle(110, 60, 4, 5), "ink").flat(circle(111, 58.500, 1.500), "white").flat(circle(104, 69, 4, 3), "blush"))
(new("Dolphin").solid("M62 34C68 20 80 14 90 14C86 24 86 34 88 44z", "blue", 3, 4).solid("M6 74L22 64C34 34 84 24 104 60C112 76 112 90 108 100L122 112C108 116 94 112 88 106C92 92 84 84 72 84C54 86 30 88 22 80z", "sky", 7, 4)
 .flat("M22 78C40 84 60 74 78 78C64 88 34 90 22 78z", "white").solid("M56 80L56 102L74 84z", "blue", 3, 4).flat(circle(38, 60, 5, 6), "ink").flat(circle(36.500, 58, 1.800), "white").flat(circle(48, 69, 5, 3.500), "blush"))
(new("Goldfish").solid("M82 66C96 36 112 30 122 36C114 52 114 80 122 98C108 102 94 94 82 66z", "orange", 5, 4).solid("M44 38C56 14 76 22 80 42z", "orange", 3, 4).solid(circle(52, 68, 44, 36), "yellow", 7).line("M62 52C72 60 72 74 62 84", "orange", 5).flat(circle(30, 60, 7, 8.500), "ink").flat(circle(27.500, 56.500, 2.500), "white").flat(circle(40, 76, 6, 4), "blush"))


def clam(name, shell, pearl):
    return (new(name).solid("M14 66C4 34 36 10 64 10C92 10 124 34 114 66z", shell, 5, 4).line("M64 60V20M48 60L34 26M80 60L94 26M34 62L18 44M94 62L110 44", mix(shell, "bark", .22), 5)
            .flat(circle(64, 70, 46, 12), mix(shell, "bark", .4)).solid(circle(64, 62, 15), pearl, 4).shine(59, 54, 5, 3).solid("M12 70C36 86 92 86 116 70C116 98 94 114 64 114C34 114 12 98 12 70z", shell, 8, 4))


clam("Clam", "petal", "white"), clam("GoldenClam", "gold", "cloud")

# What things come in.
WEAVE = "M30 80V108M47 80V112M64 80V112M81 80V112M98 80V108"


def basket(name, *inside):
    i = new(name).line("M26 70C26 8 102 8 102 70", "wood_dark", 9)
    for what in inside:
        i.put(*what)
    return i.solid("M12 66H116L104 108A10 10 0 0 1 94 116H34A10 10 0 0 1 24 108z", "plank", 7, 4).line(WEAVE, "wood", 6).line("M20 90H108", "wood", 6).solid(bar(6, 60, 116, 16, 8), "wood", 5)


basket("Basket", ("Foodstuff", 40, 50, 46), ("Flower", 86, 50, 46), ("Lemon", 64, 44, 42)), basket("HeartBasket", ("Heart", 36, 52, 44), ("Heart", 92, 52, 44), ("Heart", 64, 44, 48))
(new("HeartCart").put("Heart", 56, 34, 40).put("Heart", 86, 34, 40).put("Heart", 70, 20, 42).line("M6 26H22L38 84H102", "navy", 9).solid("M28 42H118L106 80H38z", "sky", 6, 6).line("M54 50L58 70M74 50V70M94 50L90 70", "white", 5, opacity=.8).solid(circle(48, 104, 12), "navy", 4).solid(circle(94, 104, 12), "navy", 4).flat(circle(48, 102, 4), "white").flat(circle(94, 102, 4), "white"))
(new("GoldSack").solid("M44 38C30 24 36 12 48 16C56 8 72 8 80 16C92 12 98 24 84 38z", "plank", 4, 3).solid("M44 40H84C108 60 118 82 112 100C108 112 96 116 64 116C32 116 20 112 16 100C10 82 20 60 44 40z", "plank", 8, 3).solid(bar(38, 34, 52, 12, 6), "coral", 4).put("Gold", 64, 80, 56))


def chest(name, inside, count=5):
    i = new(name).solid("M16 52V38A26 26 0 0 1 42 12H86A26 26 0 0 1 112 38V52z", "wood_dark", 4, 3).flat("M24 52V40A20 20 0 0 1 44 20H84A20 20 0 0 1 104 40V52z", mix("wood_dark", "ink", .45))
    for k in range(count):
        i.put(inside, 34 + 60 * k / (count - 1), 50 - 9 * (k % 2), 40)
    return i.solid(bar(10, 56, 108, 58, 10), "wood", 8).line("M30 62V104M98 62V104", "wood_dark", 9).solid(bar(52, 50, 24, 28, 7), "gold", 5).flat(circle(64, 62, 4), "bark")


chest("GoldChest", "Gold"), chest("SurpriseChest", "Star")
(new("Parcel").solid(bar(14, 28, 100, 86, 10), "plank", 8).flat(bar(50, 28, 28, 36, 3), "wall").line("M14 50H50M78 50H114", "wood", 5).put("Heart", 92, 88, 30).line("M28 88H56M28 98H46", "wood_dark", 5))
(new("Letter").put("Mail", 64, 68, 118).put("Heart", 64, 82, 36))
(new("BottlePost").solid("M46 36C46 50 26 54 26 74V102A14 14 0 0 0 40 116H88A14 14 0 0 0 102 102V74C102 54 82 50 82 36V24H46z", "glass", 6, 3, 24).solid(bar(46, 66, 36, 40, 8), "wall", 5, turn=24).flat(bar(58, 66, 10, 34, 0), "coral", turn=24).solid(bar(48, 6, 32, 22, 6), "wood", 5, turn=24).line("M38 74V98", "white", 7, 24, .8))
(new("HoneyPot").line("M78 34L104 6", "wood", 10).solid("M30 34H98C118 52 118 92 100 116H28C10 92 10 52 30 34z", "orange", 8, 4).flat(bar(26, 24, 76, 18, 9), "honey").flat("M30 34H98V54A8 8 0 0 1 82 54V48A6 6 0 0 0 70 48V68A9 9 0 0 1 52 68V50A6 6 0 0 0 42 50V56A6 6 0 0 1 30 56z", "honey").put("Flower", 64, 90, 30))
(new("Sandwich").solid("M14 70L66 92L118 66V84L66 110L14 88z", "plank", 5, 8).solid("M10 62L66 86L120 58V68L66 96L10 72z", "green", 3, 8).solid("M12 56L66 78L118 52V60L66 86L12 64z", "coral", 2, 6).flat("M14 50L66 74L116 46V54L66 80L14 58z", "honey").solid("M60 16L116 40L66 70L12 46z", "plank", 4, 9).flat("M60 22L104 41L66 63L24 45z", "wall"))
(new("Cake").solid(bar(18, 62, 92, 50, 12), "petal", 8).flat("M18 74A12 12 0 0 1 30 60H98A12 12 0 0 1 110 74V78A9 9 0 0 1 92 78A9 9 0 0 1 74 80A9 9 0 0 1 56 80A9 9 0 0 1 37 78A9 9 0 0 1 18 78z", "white").line("M42 58V42M64 58V38M86 58V42", "sky", 8)
 .flat("M42 36C34 28 42 22 42 18C42 22 50 28 42 36zM64 32C56 24 64 18 64 14C64 18 72 24 64 32zM86 36C78 28 86 22 86 18C86 22 94 28 86 36z", "orange").solid(bar(6, 106, 116, 12, 6), "sky", 4))
(new("Popper").solid("M12 116L38 42C58 46 82 70 86 90z", "purple", 6, 6).line("M30 70L58 98M40 52L76 88", "honey", 6).line("M60 46C58 30 70 28 66 12M84 68C96 62 102 72 116 64M72 56C84 46 88 44 96 26", "coral", 7).flat(circle(44, 22, 6), "sky").flat(circle(108, 40, 6), "honey").flat(circle(108, 90, 6), "green").flat(star(88, 16, 11), "gold").flat(circle(118, 18, 5), "pink"))
(new("Balloon").line("M64 90C56 102 72 108 64 122", "iron", 4).solid("M64 96L54 90L74 90z", "rose", 0, 6).solid("M64 8C88 8 102 26 102 48C102 72 82 92 64 92C46 92 26 72 26 48C26 26 40 8 64 8z", "coral", 7).shine(46, 32, 9, 14, 25))

# Things in a pocket.
clock = (new("AlarmClock").line("M34 108L26 118M94 108L102 118", "navy", 9).solid(circle(30, 28, 18), "coral", 4).solid(circle(98, 28, 18), "coral", 4).solid(circle(64, 68, 47), "red", 7).flat(circle(64, 63, 35), "white").line("M64 42V65L78 74", "navy", 7).flat(circle(64, 36, 2), "navy"))
(new("Key").line("M52 66L104 112M88 98L100 86M76 88L86 78", mix("coral", "bark", .35), 14).line("M52 60L104 106M88 92L100 80M76 82L86 72", "coral", 13).solid("M40 8C54 4 72 16 74 34C80 54 64 72 44 72C22 74 8 58 12 40C12 24 24 10 40 8z", "coral", 7, 3).flat(circle(42, 36, 13), "white").flat(circle(42, 36, 13), "shell"))
(new("Hourglass").flat("M32 22H96C96 48 76 54 72 64C76 74 96 80 96 106H32C32 80 52 74 56 64C52 54 32 48 32 22z", "glass").flat("M42 40H86C80 50 70 54 66 62V90C80 94 88 100 88 106H40C40 100 48 94 62 90V62C58 54 48 50 42 40z", "honey").solid(bar(20, 8, 88, 18, 8), "wood", 5).solid(bar(20, 102, 88, 18, 8), "wood", 5))
(new("NameTag").line("M30 40C14 26 20 8 40 10", "coral", 6).solid("M24 34L54 20L116 66A8 8 0 0 1 118 77L92 112A8 8 0 0 1 81 114L20 68z", "honey", 7, 5).flat(circle(38, 42, 8), "white").line("M60 54L92 78M54 70L76 86", "wood_dark", 7))
(new("SkipTicket").solid("M12 34H116V52A13 13 0 0 0 116 78V96H12V78A13 13 0 0 0 12 52z", "green", 8, 6, turn=-14).line("M38 46L56 62L38 78M64 46L82 62L64 78", "white", 10, -14))
(new("Scroll").solid("M24 22H100V92H24z", "wall", 4, 4).solid(bar(10, 12, 108, 20, 10), "honey", 5).solid(bar(10, 90, 108, 20, 10), "honey", 5).line("M40 46H88M40 60H88M40 74H70", "wood", 6))
(new("Wand").line("M18 114L76 50", "wood_dark", 13).line("M18 112L30 99", "honey", 13).solid(star(86, 40, 34), "gold", 5, 8).flat(star(30, 40, 11, 4, .3), "lilac").flat(star(108, 92, 13, 4, .3), "pink").flat(star(40, 14, 8, 4, .3), "sky"))
(new("Reel").solid(circle(64, 64, 52), "iron", 7).flat(circle(64, 59, 40), mix("iron", "white", .3)).flat("".join(circle(64 + 24 * math.sin(k * 1.2566), 59 - 24 * math.cos(k * 1.2566), 10) for k in range(5)), "navy").flat(circle(64, 59, 6), "white"))
for name, what in (("GoldReel", "Gold"), ("HeartReel", "Heart"), ("StoneReel", "Stone"), ("GiftReel", "Gift")):
    new(name).put("Reel", 56, 56, 108).put(what, 90, 90, 68)
(new("Cradle").line("M18 96C34 120 94 120 110 96", "wood", 9).solid("M12 58H116L102 100H26z", "plank", 6, 5).flat("M20 62H108L104 74H24z", "sky").solid(circle(64, 46, 25), "petal", 5).line("M50 46Q55 51 60 46M68 46Q73 51 78 46", "ink", 4).flat(circle(46, 54, 4, 3), "blush").flat(circle(82, 54, 4, 3), "blush").line("M64 22C64 14 68 12 70 10", "moss", 5)
 .solid("M20 62C44 54 84 54 108 62L104 84C84 76 44 76 24 84z", "sky", 4, 3).put("Music", 106, 26, 38))
new("Tickle").put("Feather", 70, 58, 100, 10).put("Heart", 30, 98, 46)
(new("Fountain").line("M64 64V30M64 34C52 14 34 22 30 42M64 34C76 14 94 22 98 42", "drop", 10).solid("M8 76H120C116 100 98 112 64 112C30 112 12 100 8 76z", "stone", 7, 5).flat(circle(64, 76, 52, 13), "white").flat(circle(64, 77, 44, 9), "sea").flat(circle(64, 74, 12, 4), "drop"))
new("Dot").solid(circle(64, 64, 30), "teal", 6)
# Homes for fish.
(new("RoundBowl").solid("M34 22H94C116 36 124 58 118 80C112 104 94 116 64 116C34 116 16 104 10 80C4 58 12 36 34 22z", "glass", 6, 3).flat("M14 54H114C118 78 108 106 64 108C20 106 10 78 14 54z", "#8fd3e6")
 .flat("M22 90C44 82 84 82 106 90C98 104 82 108 64 108C46 108 30 104 22 90z", "sand").line("M88 92C82 80 94 74 88 62", "leaf", 7).put("Goldfish", 52, 70, 40).line("M24 44C20 52 18 58 18 66", "white", 7, opacity=.9).solid(bar(28, 12, 72, 13, 6), "drop", 4))
(new("BigTank").solid(bar(6, 22, 116, 88, 8), "wood", 6).flat(bar(14, 30, 100, 68, 4), "glass").flat(bar(14, 42, 100, 56, 4), "#8fd3e6").flat("M14 86Q40 78 64 84T114 82V98H14z", "sand").line("M98 86C92 74 104 68 98 56M28 88C24 78 32 72 28 64", "leaf", 7)
 .put("Goldfish", 54, 62, 34).put("Salmon", 82, 72, 26).line("M22 38V56", "white", 6, opacity=.9))


def nest(name, *eggs):
    i = new(name)
    for x, colour in zip((38, 90, 64), eggs):
        i.solid(f"M{x} 22C{x + 16} 22 {x + 22} 48 {x + 20} 64H{x - 20}C{x - 22} 48 {x - 16} 22 {x} 22z", colour, 4).shine(x - 6, 38, 4, 7, 20)
    return i.solid("M6 62C40 74 88 74 122 62C120 94 98 114 64 114C30 114 8 94 6 62z", "wood", 7, 4).line("M14 72L52 82M40 76L92 84M84 80L114 70M26 90L66 98M62 92L104 88M44 104L80 106", "plank", 6).line("M8 66L2 56M120 66L126 54", "wood_dark", 5)


nest("RobinNest", "sky", "sky", "cloud"), nest("OwlNest", "wall", "plank", "white"), nest("ParrotNest", "coral", "green", "honey"), nest("SwanNest", "white", "cloud", "white")

# Colours: a drop of each, some with a pattern.
DROP_LIGHT = "M42 82A22 22 0 0 0 58 101"
for name, colour in (("Plain", "#f7f7f7"), ("Rose", "#f7a8b4")):  # the game gives the plain one its colour
    new("Drop" + name).solid(DROP, colour, 9).line(DROP_LIGHT, "#ffffff", 7, opacity=.8)


def patterned(name, ground, draw):
    i = new("Drop" + name).solid(DROP, ground, 9)
    i.defs.append(f'<clipPath id="{name}All"><path d="{DROP}"/></clipPath><clipPath id="{name}" clip-path="url(#{name}All)"><path d="{DROP}" transform="translate(0 -9)"/></clipPath>')
    start = len(i.body)
    draw(i)
    i.body[start:] = [f'<g clip-path="url(#{name})">{"".join(i.body[start:])}</g>']
    return i.line(DROP_LIGHT, "white", 7, opacity=.7)


patterned("Rainbow", "purple", lambda i: [i.flat(f"M0 {y}Q64 {y + 16} 128 {y}V128H0z", c) for y, c in ((-20, "coral"), (44, "honey"), (60, "lime"), (76, "sky"), (92, "lilac"))])
patterned("Watermelon", "leaf", lambda i: [i.flat("M0 0H128V84Q64 102 0 84z", "white"), i.flat("M0 0H128V78Q64 96 0 78z", "coral"), *[i.flat(circle(x, y, 3, 5), "ink") for x, y in ((50, 62), (66, 72), (80, 58), (64, 46))]])
patterned("Galaxy", "#5b4b9a", lambda i: [i.flat(circle(84, 88, 30), "purple", .8), i.flat(circle(50, 60, 24), "#8f6fd0", .7), *[i.flat(star(x, y, r, 4, .3), "white") for x, y, r in ((60, 44, 8), (80, 70, 10), (50, 78, 6), (68, 92, 7))]])

# Lights of the day, seen through a round window; and discs with the sounds of the sea.
def window(name, above, below, sea, *sights):
    i = new(name).solid(circle(64, 66, 54), "white", 7)
    i.defs.append(f'<linearGradient id="{name}" x2="0" y2="1"><stop stop-color="{css(above)}"/><stop offset=".65" stop-color="{css(below)}"/></linearGradient><clipPath id="{name}C"><circle cx="64" cy="60" r="45"/></clipPath>')
    i.body.append(f'<circle cx="64" cy="60" r="45" fill="url(#{name})"/>')
    start = len(i.body)
    for sight in sights:
        i.put(*sight)
    i.flat("M0 82Q16 76 32 82T64 82T96 82T128 82V128H0z", sea)
    i.body[start:] = [f'<g clip-path="url(#{name}C)">{"".join(i.body[start:])}</g>']
    return i


window("CherryWind", "petal", "white", "teal", ("Flower", 42, 42, 32, 20), ("Flower", 80, 56, 26), ("Flower", 74, 28, 20), ("Flower", 48, 70, 18))
window("ClearDay", "sky", "white", "sea", ("Sun", 50, 42, 44), ("Cloud", 82, 58, 44))
window("StarryNight", "#3a3a7e", "#8c86d8", "#3d5f9a", ("Moon", 50, 46, 44), ("Star", 82, 38, 16), ("Star", 74, 62, 12), ("Star", 92, 56, 10))
window("Sunset", "coral", "honey", "purple", ("Sun", 64, 74, 56))
for name, colour, what in (("DeepBlue", "blue", "Whale"), ("GentleWaves", "sky", "Wave"), ("MusicBox", "honey", "Music"), ("RainOnGlass", "lilac", "Water")):
    (new(name).solid(circle(64, 66, 54), "navy", 7).line("M64 14A46 46 0 0 1 108 50M64 106A46 46 0 0 1 20 72M64 24A36 36 0 0 1 98 50M64 96A36 36 0 0 1 30 72", mix("navy", "white", .3), 3).flat(circle(64, 60, 29), mix(colour, "white", .5)).put(what, 64, 60, 44))


# Moonstones by the handful, and what carries more of them.
def heap(name, rows, low=112, size=42, begun=None):
    i = begun or new(name)
    for row in range(rows[0], rows[1] - 1, -1):
        for k in range(row):
            i.put("Stone", 64 + (k - (row - 1) / 2) * size * .74, low - size * .42 - (rows[0] - row) * size * .52, size)
    return i


heap("Stones1", (3, 2), 108, 54), heap("Stones2", (4, 2), 106, 39), heap("Stones3", (5, 2), 108, 32)
boat = (new("Stones5").line("M64 90V8", "wood", 6).flat("M68 12C92 30 100 50 102 62H68z", "honey").flat("M59 20C44 36 36 50 34 62H59z", "white"))
heap("", (4, 3), 94, 36, boat).solid("M6 80C40 90 88 90 122 80C114 104 104 114 90 116H38C24 114 14 104 6 80z", "red", 6, 4)
chest("Stones4", "Stone")

# What small friends grow on.
CRUST = mix("honey", "bark", .22)
(new("Crumbs").solid("M14 92C10 74 24 62 40 68C52 74 54 96 42 106C28 112 16 106 14 92z", CRUST, 8, 6).solid("M62 88C58 72 74 60 92 66C110 70 116 90 106 104C92 114 66 108 62 88z", CRUST, 8, 6)
 .solid("M36 44C36 26 54 16 72 22C88 28 90 48 78 58C62 66 40 62 36 44z", CRUST, 8, 6).solid(circle(104, 42, 10), CRUST, 4).solid(circle(18, 48, 8), CRUST, 3)
 .shine(54, 32, 7, 4).shine(82, 76, 7, 4).shine(26, 78, 6, 4))
(new("ShinyButton").solid(circle(64, 64, 50), "sky", 9).flat(circle(64, 60, 36), mix("sky", "sea", .35), .6)
 .flat("".join(circle(x, y, 7) for x in (52, 76) for y in (48, 72)), "ink", .75).shine(38, 36, 12, 7).solid(star(104, 24, 17, 4, .36), "honey", 2, 4))
(new("Lettuce").solid("M64 116C54 108 44 110 38 100C26 102 22 90 26 80C14 74 16 60 26 54C20 42 30 32 42 34C44 20 56 12 64 18C72 12 84 20 86 34C98 32 108 42 102 54C112 60 114 74 102 80C106 90 102 102 90 100C84 110 74 108 64 116z", "green", 9, 6)
 .line("M64 106V44M64 88L44 74M64 88L84 74M64 68L48 54M64 68L80 54", mix("green", "white", .6), 6))
(new("RedApple").line("M66 38C64 26 68 18 74 12", "bark", 8).solid("M64 36C44 22 16 36 18 68C20 96 42 120 64 110C86 120 108 96 110 68C112 36 84 22 64 36z", "coral", 9, 4)
 .shine(38, 58, 8, 13, 20).solid("M76 28C82 10 104 6 116 14C112 32 92 40 76 28z", "green", 4, 3))
(new("MorningDew").put("Leaf", 56, 78, 112).put("Water", 84, 44, 66).put("Water", 36, 60, 36))
