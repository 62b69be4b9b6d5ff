"""All icons of the game, the interface's panels and buttons, and the pictures that float through the air."""
from kit.icons import *

HEART = "M64 112C20 80 10 58 14 40C18 20 46 14 64 38C82 14 110 20 114 40C118 58 108 80 64 112z"
DROP = "M64 12C82 42 102 60 102 82A38 36 0 0 1 26 82C26 60 46 42 64 12z"
LEAF = "M64 66C58 34 80 20 112 22C114 52 96 70 64 66z"


def coin(name, face, mark):
    i = Icon(name).solid(circle(64, 66, 50), mix(face, "orange", .28), 8).flat(circle(64, 60, 38), mix(face, "white", .28))
    mark(i)
    return i.shine(42, 36).save()


# Currencies.
coin("Gold", "gold", lambda i: i.flat("M57 90L60 76C56 64 38 64 28 46C46 36 60 44 64 55C68 44 82 36 100 46C90 64 72 64 68 76L71 90z", mix("gold", "orange", .75)))
Icon("Heart").solid(HEART, "coral", 9).shine(38, 42, 13, 8).save()
Icon("Water").solid(DROP, "#6cc3ee", 9).flat("M44 84A22 22 0 0 0 62 104", "white", 0).line("M42 82A22 22 0 0 0 58 101", "white", 7, opacity=.7).save()
(Icon("Shellfish").solid("M64 112L18 60C12 28 40 14 64 14C88 14 116 28 110 60z", "pink", 8, 8)
 .line("M64 100L64 26M58 100L40 34M70 100L88 34M54 98L24 56M74 98L104 56", "rose", 5).solid(bar(46, 100, 36, 18, 8), "rose", 5).save())
(Icon("Gem").solid("M34 22L94 22L116 52L64 114L12 52z", "lilac", 0, 6).flat("M34 22L94 22L82 50L46 50z", mix("lilac", "white", .55))
 .flat("M46 50L82 50L64 112z", mix("lilac", "white", .25)).flat("M94 22L116 52L82 50z", mix("lilac", "purple", .35))
 .flat("M82 50L116 52L64 113z", mix("lilac", "purple", .6)).shine(38, 36, 8, 5).save())
(Icon("Foodstuff").solid("M64 40C88 22 112 40 108 70C104 100 82 118 64 110C46 118 24 100 20 70C16 40 40 22 64 40z", "red", 9)
 .line("M64 40C64 28 68 20 76 14", "bark", 8).solid("M68 30C80 10 98 12 104 16C98 32 84 36 68 30z", "green", 3).shine(38, 58, 8, 14, 20).save())
for name, colour in (("TicketGold", "gold"), ("TicketPink", "pink"), ("TicketBlue", "sky")):
    (Icon(name).solid("M12 34H116V52A13 13 0 0 0 116 78V96H12V78A13 13 0 0 0 12 52z", colour, 8, 6, turn=-14)
     .line("M86 40V88", "white", 5, turn=-14, opacity=.8).solid(star(50, 62, 21), "white", 3, 5, turn=-14).save())
# The moonstone: cut like a jewel, with the moon in it.
gem = lambda r: [(64 + r * math.sin(math.pi * (k + .5) / 4), 62 - r * math.cos(math.pi * (k + .5) / 4)) for k in range(8)]
rim, table = gem(47), gem(28)
stone = Icon("Stone").glow(64, 62, 64, "#8fd0ff").solid("M" + "L".join(f"{x:.1f} {y:.1f}" for x, y in rim) + "z", "#7fa4f4", 6, 12)
for k, light in enumerate((.45, .05, -.12, -.3, -.34, -.1, .25, .7)):  # from the right of the top onwards
    (a, b), (c, d) = (rim[k - 1], rim[k]), (table[k], table[k - 1])
    stone.flat("M" + "L".join(f"{x:.1f} {y - 3:.1f}" for x, y in (a, b, c, d)) + "z", mix("#86abf7", "white" if light > 0 else "#3f4fc0", abs(light)))
(stone.flat("M" + "L".join(f"{x:.1f} {y - 3:.1f}" for x, y in table) + "z", "#cfe6ff")
 .flat("M71 40A20 20 0 1 0 85 67A17 17 0 0 1 71 40z", "white").flat(star(98, 28, 17, 4, .26), "white").save())
(Icon("Energy").solid("M72 8L22 72H58L50 120L106 50H70z", "yellow", 8, 8).save())

# Marks.
Icon("Star").solid(star(64, 68, 52), "gold", 8, 14).shine(50, 44, 8, 5).save()
Icon("StarEmpty").solid(star(64, 68, 52), "wall_shade", 8, 14).save()
(Icon("Lock").line("M40 58V42A24 24 0 0 1 88 42V58", "iron", 13).solid(bar(22, 54, 84, 62, 18), "gold", 9).flat(circle(64, 78, 9), "bark")
 .line("M64 80V94", "bark", 8).save())
(Icon("Unlock").line("M40 58V38A24 24 0 0 1 86 30", "iron", 13).solid(bar(22, 54, 84, 62, 18), "green", 9).flat(circle(64, 78, 9), "navy")
 .line("M64 80V94", "navy", 8).save())
Icon("Check").line("M22 70L52 98L106 38", mix("green", "navy", .3), 22).line("M22 64L52 92L106 32", "green", 22).save()
Icon("Cross").line("M32 38L96 102M96 38L32 102", mix("red", "bark", .4), 22).line("M32 31L96 95M96 31L32 95", "red", 22).save()
Icon("Plus").line("M64 30V106M26 68H102", mix("green", "navy", .3), 22).line("M64 24V100M26 62H102", "green", 22).save()
Icon("Minus").line("M26 68H102", mix("coral", "bark", .4), 22).line("M26 62H102", "coral", 22).save()
for name, turn in (("ArrowRight", 0), ("ArrowDown", 90), ("ArrowLeft", 180), ("ArrowUp", 270)):
    Icon(name).line("M46 26L86 64L46 102", "white", 20, turn).save()
# Drags something about, and turns it: round like a top, to and fro, and from side to side.
Icon("Move").line("M64 14V114M14 64H114M46 30L64 12L82 30M46 98L64 116L82 98M30 46L12 64L30 82M98 46L116 64L98 82", "white", 12).save()
for name, turn in (("Spin", 0), ("Nod", 90)):
    Icon(name).line("M30 52C8 62 12 92 64 92S120 62 98 52M64 14V64M101 74L98 52L119 47", "white", 11, turn).save()
Icon("Lean").line("M16 70A50 50 0 0 1 112 70M12 50L16 71L36 65M116 50L112 71L92 65M64 58V114", "white", 11).save()
# Fills as time goes by.
Icon("Ring").line("M64 12A52 52 0 0 1 64 116A52 52 0 0 1 64 12z", "white", 20).save()
# The hand of the guides, whose finger ends at 56, 12.
POINTING = "M43 66V25A13 13 0 0 1 69 25V52L94 57C104 59 110 66 108 76L102 102C100 111 94 116 85 116H60C52 116 47 113 43 107L20 75C13 64 26 52 37 61z"
Icon("Pointing").line(POINTING, "navy", 15).solid(POINTING, "white", 6, 2).save()
# On buttons: it rises, and it is done.
Icon("Rise").flat("M64 20L22 64H49V106H79V64H106z", "white").line("M64 20L22 64H49V106H79V64H106z", "white", 9).save()
Icon("Tick").flat(circle(64, 64, 62), "white").flat(circle(64, 64, 53), "#4fa978").line("M40 66L57 83L89 48", "white", 15).save()
for name, turn in (("BackArrow", 0),):
    Icon(name).line("M60 28L24 64L60 100M28 64H106", "navy", 17, turn).save()
Icon("Disc").flat(circle(64, 64, 64), "white").save()
Icon("Info").solid(circle(64, 66, 50), "sky", 8).flat(circle(64, 38, 8), "white").line("M64 60V90", "white", 14).save()
Icon("Question").solid(circle(64, 66, 50), "lilac", 8).line("M48 50A17 17 0 1 1 66 68V74", "white", 13).flat(circle(66, 94, 8), "white").save()
Icon("Alert").solid(circle(64, 66, 50), "red", 8).line("M64 36V66", "white", 15).flat(circle(64, 90, 8.5), "white").save()

# Menu.
(Icon("Clock").solid(circle(64, 66, 50), "blue", 8).flat(circle(64, 60, 37), "white").line("M64 38V62L80 72", "navy", 8).save())
(Icon("Gift").solid(bar(20, 52, 88, 62, 12), "sky", 8).solid(bar(12, 36, 104, 26, 9), "blue", 5).flat(bar(54, 36, 20, 70, 2), "honey")
 .line("M64 36C40 38 34 14 48 14C60 14 64 30 64 36C64 30 68 14 80 14C94 14 88 38 64 36", "yellow", 9).save())
# A present of the album in two layers, so that its lid can open.
Icon("PresentBox").solid(bar(20, 54, 88, 62, 12), "pink", 8).flat(bar(54, 54, 20, 54, 0), "honey").save()
(Icon("PresentLid").solid(bar(12, 38, 104, 28, 9), "coral", 6).flat(bar(54, 38, 20, 22, 0), "honey")
 .line("M64 36C40 38 34 12 48 12C60 12 64 30 64 36C64 30 68 12 80 12C94 12 88 38 64 36", "yellow", 9).save())
(Icon("Mail").solid(bar(12, 28, 104, 78, 14), mix("sky", "white", .55), 8).line("M22 40L64 72L106 40", "blue", 9).save())
gear = " ".join(["M"] + [f"{64 + r * math.sin(a):.1f} {64 - r * math.cos(a):.1f}{'L' if k < 31 else 'z'}" for k, (a, r) in enumerate(
    (math.pi * (t + d) / 4, r) for t in range(8) for d, r in ((-.27, 52), (.27, 52), (.38, 40), (.62, 40)))])
Icon("Gear").solid(gear, "iron", 7, 8).flat(circle(64, 60, 17), "white").save()
(Icon("Camera").solid(bar(42, 22, 44, 30, 10), "navy", 0).solid(bar(10, 36, 108, 74, 18), "peach", 8).flat(circle(64, 70, 27), "white")
 .flat(circle(64, 70, 19), "navy").flat(circle(57, 63, 6), "white", .8).flat(circle(100, 52, 5), "white").save())
(Icon("Book").solid("M64 34C46 20 24 20 12 26V100C28 94 48 96 64 108C80 96 100 94 116 100V26C104 20 82 20 64 34z", "blue", 8, 4)
 .flat("M62 36C48 26 32 26 20 30V88C34 86 50 88 62 96z", "white").flat("M66 36C80 26 96 26 108 30V88C94 86 78 88 66 96z", "wall")
 .line("M30 46C38 45 46 47 52 50M30 62C38 61 46 63 52 66", "sky", 5).line("M98 46C90 45 82 47 76 50M98 62C90 61 82 63 76 66", "sky", 5).save())
(Icon("Bag").line("M44 46V36A20 20 0 0 1 84 36V46", "bark", 9).solid("M24 42H104L114 108A8 8 0 0 1 106 116H22A8 8 0 0 1 14 108z", "orange", 9, 4)
 .solid(star(64, 76, 19), "white", 2, 4).save())
(Icon("Backpack").line("M48 30A16 16 0 0 1 80 30", "bark", 9).solid(bar(24, 26, 80, 90, 28), "green", 9).solid(bar(36, 66, 56, 40, 12), mix("green", "white", .3), 5)
 .flat(bar(56, 62, 16, 14, 4), "honey").save())
(Icon("Home").solid(bar(26, 52, 76, 60, 8), "wall", 7).solid("M64 16L116 62H12z", "red", 6, 12).solid("M52 106V84A12 12 0 0 1 76 84V106z", "wood_dark", 0).save())
(Icon("Friends").line("M64 108C62 84 64 70 64 58", "moss", 11).solid(LEAF, "green", 6, 4)
 .solid("M64 70C70 44 48 28 16 32C14 60 34 74 64 70z", "leaf", 6, 4).flat("M24 108Q64 92 104 108Q100 118 64 118Q28 118 24 108z", "earth").save())
draw(Icon.known["Friends"].svg(), "../Icon/Character/icon_character_population", 192)
(Icon("Whale").solid("M12 70C12 44 36 36 60 38C84 40 92 62 100 60C104 52 94 46 92 34C102 34 108 40 110 46C114 40 120 38 126 40C126 54 118 58 116 68C112 94 88 108 60 108C28 108 12 92 12 70z", "skin", 0)
 .flat("M13 76C36 90 72 88 92 92C84 102 72 108 60 108C30 108 14 94 13 76z", "belly").flat(circle(36, 66, 5.5), "ink").flat(circle(34.5, 64, 1.8), "white")
 .flat(circle(49, 74, 5, 3.4), "blush").line("M52 26C50 16 40 14 36 20M56 26C58 14 70 12 74 20M54 32V24", "drop", 6).save())
fish = lambda name, body, fin: (Icon(name).solid("M86 64L116 38V92z", fin, 5, 8).solid("M52 34C62 14 82 20 84 36z", fin, 0, 6)
                                .solid("M10 66C20 34 70 26 96 64C70 104 20 98 10 66z", body, 8).flat("M54 38C62 54 62 76 54 92C62 92 70 88 76 84C80 70 80 58 76 46C70 42 62 38 54 38z", "white", .85)
                                .flat(circle(34, 60, 9), "white").flat(circle(33, 60, 5.5), "ink").save())
fish("Aquarium", "orange", "peach")
(Icon("Shop").solid(bar(20, 52, 88, 60, 8), "wall", 7).flat(bar(30, 72, 28, 32, 5), "wood_dark").flat(bar(66, 72, 32, 20, 5), "glass")
 .solid("M20 20H108L118 50A13 13 0 0 1 92 52A14 14 0 0 1 64 52A14 14 0 0 1 36 52A13 13 0 0 1 10 50z", "coral", 4, 3)
 .flat("M44 20H64V52A14 14 0 0 1 36 52z", "white").flat("M84 20H108L118 50A13 13 0 0 1 92 52z", "white").save())
(Icon("Quest").solid(bar(26, 16, 78, 98, 12), "cloud", 7).solid(bar(18, 12, 92, 20, 10), "honey", 5).line("M58 52H88M58 72H88M58 92H78", "wood", 7)
 .line("M38 52L42 56L49 47M38 72L42 76L49 67", "green", 6).save())
(Icon("Calendar").solid(bar(14, 22, 100, 92, 16), "white", 8).solid("M14 52V38A16 16 0 0 1 30 22H98A16 16 0 0 1 114 38V52z", "coral", 0).line("M40 14V32M88 14V32", "navy", 9)
 .solid(star(64, 78, 20), "gold", 2, 4).save())
# Two cards of a pair: one still lies face down.
(Icon("Cards").solid(bar(14, 18, 62, 88, 12), "teal", 7, turn=-14).flat(circle(45, 58, 19), mix("teal", "white", .45), turn=-14)
 .put("Whale", 44, 63, 30, -14).solid(bar(50, 26, 64, 90, 12), mix("honey", "white", .45), 7, turn=10).put("Heart", 81, 66, 44, 10).save())
# What the sea has left in the sand.
(Icon("Beach").solid("M50 22V36C50 48 34 52 34 70V106H94V70C94 52 78 48 78 36V22z", mix("glass", "sky", .35), 0, 6, turn=16)
 .solid(bar(48, 4, 32, 22, 6), "wood", 5, turn=16).solid(bar(50, 60, 30, 40, 7), "wall", 4, turn=16).flat(bar(60, 60, 9, 36, 0), "coral", turn=16)
 .line("M44 72V88", "white", 7, 16, .8).solid("M6 102C20 80 40 94 60 88C82 80 108 82 122 102C126 114 116 120 104 120H24C10 120 2 114 6 102z", "honey", 7)
 .solid(star(98, 94, 19), "coral", 4, 7).save())
(Icon("Crown").solid("M18 96L10 38L40 60L64 20L88 60L118 38L110 96z", "gold", 8, 9).flat(circle(64, 74, 8), "coral").flat(circle(38, 78, 5), "sky").flat(circle(90, 78, 5), "sky").save())
(Icon("Trophy").line("M34 34H14C14 60 28 68 40 68M94 34H114C114 60 100 68 88 68", "orange", 9).solid("M30 18H98C98 62 86 80 64 80C42 80 30 62 30 18z", "gold", 6, 4)
 .solid(bar(56, 76, 16, 22, 2), "orange", 0).solid(bar(36, 94, 56, 20, 8), "wood_dark", 5).save())
(Icon("Medal").solid("M28 8H58L72 62L46 72z", "coral", 0, 4).solid("M100 8H70L56 62L82 72z", "red", 0, 4).solid(circle(64, 84, 38), "gold", 7)
 .flat(circle(64, 80, 28), mix("gold", "white", .35)).solid(star(64, 82, 21), "orange", 3, 5).shine(46, 62, 9, 5).save())
(Icon("Play").solid(circle(64, 66, 50), "teal", 8).solid("M52 38L88 60L52 82z", "white", 0, 8).save())
(Icon("Pause").solid(circle(64, 66, 50), "teal", 8).line("M50 42V78M78 42V78", "white", 13).save())
(Icon("Video").solid(bar(8, 28, 82, 76, 16), "purple", 8).solid("M88 56L120 38V94L88 76z", "lilac", 5, 5).solid("M40 46L66 62L40 78z", "white", 0, 6).save())
speaker = lambda name: Icon(name).solid("M14 48H36L64 24V108L36 84H14z", "navy", 6, 8)
speaker("SoundOn").line("M82 48A24 24 0 0 1 82 82M96 32A46 46 0 0 1 96 98", "teal", 9).save()
speaker("SoundOff").line("M84 50L112 80M112 50L84 80", "red", 10).save()
(Icon("Music").line("M46 90V30L100 20V80", "purple", 10).solid(circle(34, 92, 17, 14), "purple", 4).solid(circle(88, 82, 17, 14), "purple", 4).save())
Icon("Refresh").line("M104 62A40 40 0 1 1 88 32", "teal", 13).solid("M76 12L104 30L76 52z", "teal", 0, 6).save()
(Icon("Trash").solid("M26 40H102L94 112A8 8 0 0 1 86 118H42A8 8 0 0 1 34 112z", "iron", 7, 3).solid(bar(14, 24, 100, 18, 8), "navy", 4).line("M50 56V98M78 56V98", "white", 7, opacity=.7).save())
(Icon("Edit").solid("M26 76L82 20L108 46L52 102L18 110z", "honey", 0, 6).flat("M82 20L108 46L98 56L72 30z", "coral").flat("M18 110L24 84L44 104z", "shell").flat("M18 110L21 98L30 107z", "ink").save())
(Icon("Search").line("M82 82L110 110", "wood_dark", 17).flat(circle(54, 54, 42), "navy").flat(circle(54, 54, 30), "glass").shine(44, 42, 10, 6).save())
(Icon("Bell").solid(circle(64, 106, 13), "orange", 4).solid("M64 16C92 16 96 42 98 68C100 84 110 88 110 98H18C18 88 28 84 30 68C32 42 36 16 64 16z", "gold", 8, 3).shine(48, 40, 7, 13, 15).save())
(Icon("Hammer").line("M60 56L28 112", "wood", 16).solid("M28 34C46 14 76 14 92 30L110 40L96 66L80 54L64 62L38 46z", "iron", 6, 6).save())
(Icon("Pot").line("M46 30Q38 20 46 8M66 30Q58 20 66 8M86 30Q78 20 86 8", "iron", 7, opacity=.45).solid(bar(4, 56, 120, 20, 10), "iron", 5)
 .solid("M16 50H112V84A30 30 0 0 1 82 114H46A30 30 0 0 1 16 84z", "coral", 9, 6).solid(bar(8, 38, 112, 20, 10), "red", 5).shine(32, 74, 5, 12, 10).save())
(Icon("Flower").solid("".join(circle(64 + 30 * math.sin(a), 60 - 30 * math.cos(a), 21) for a in [k * 1.2566 for k in range(5)]), "pink", 7).solid(circle(64, 62, 17), "honey", 4).save())
(Icon("Egg").solid("M64 12C88 12 106 50 106 76A42 40 0 0 1 22 76C22 50 40 12 64 12z", "oat", 9).flat(circle(48, 60, 9), "coral").flat(circle(80, 78, 11), "coral").flat(circle(76, 42, 6), "coral").save())
# The same cracked, and the nest around it, large enough to fill a screen.
for side, edge in (("Top", "V0H0V74"), ("Bottom", "V128H0V72")):
    half = Icon("Egg" + side).put("Egg", 64, 64, 128)
    half.defs.append(f'<clipPath id="{side}"><path d="M0 74L22 70L36 58L50 73L64 58L78 73L92 58L106 70L128 74{edge}z"/></clipPath>')
    half.body = [f'<g clip-path="url(#{side})">{"".join(half.body)}</g>']
    half.save("Nests", 384)
Icon("Hollow").flat(circle(64, 64, 60, 17), "wood_dark").flat(circle(64, 67, 54, 13), mix("wood_dark", "ink", .3)).save("Nests", 384)
(Icon("Bowl").solid("M4 62C40 82 88 82 124 62C122 96 98 118 64 118C30 118 6 96 4 62z", "wood", 7, 4).line("M14 76L52 88M40 82L92 90M84 86L114 74M24 92L66 102M62 96L106 90M42 107L82 109M52 100L90 103", "plank", 5)
 .line("M8 68L0 56M120 68L128 54M16 74L12 62", "wood_dark", 4).save("Nests", 384))
(Icon("Worker").solid("M64 34C94 34 104 62 104 82C104 104 88 116 64 116C40 116 24 104 24 82C24 62 34 34 64 34z", "sky", 8).flat(circle(50, 78, 6, 8), "ink").flat(circle(78, 78, 6, 8), "ink")
 .solid("M28 58A36 38 0 0 1 100 58z", "yellow", 5, 4).solid(bar(16, 52, 96, 13, 6), "yellow", 4).save())
(Icon("Chat").solid("M20 18H108A12 12 0 0 1 120 30V80A12 12 0 0 1 108 92H62L36 116V92H20A12 12 0 0 1 8 80V30A12 12 0 0 1 20 18z", "teal", 7)
 .flat(circle(38, 52, 8), "white").flat(circle(64, 52, 8), "white").flat(circle(90, 52, 8), "white").save())
(Icon("Brush").solid("M104 12C114 6 124 16 118 26L78 80L56 62z", "yellow", 5, 3).solid("M54 58L80 78L70 92L44 72z", "wall_shade", 4, 3)
 .solid("M42 70C62 72 72 86 64 98C54 114 26 118 8 110C22 104 22 74 42 70z", "rose", 6, 3).shine(98, 30, 4, 13, 36).save())
(Icon("Eye").flat("M4 66C22 34 42 24 64 24S106 34 124 66C106 98 86 108 64 108S22 98 4 66z", "navy").flat("M16 66C32 42 46 35 64 35S96 42 112 66C96 90 82 97 64 97S32 90 16 66z", "white")
 .flat(circle(64, 66, 26), "teal").flat(circle(64, 66, 13), "navy").flat(circle(72, 58, 6), "white").save())
(Icon("Shirt").solid("M42 16L8 38L22 66L36 58V114H92V58L106 66L120 38L86 16C80 28 48 28 42 16z", "sky", 7, 5).solid(star(64, 70, 18), "honey", 3, 4).save())
Icon("Bookmark").solid("M30 14H98V114L64 88L30 114z", "red", 7, 9).save()
Icon("BookmarkOff").solid("M30 14H98V114L64 88L30 114z", "wall_shade", 7, 9).save()
Icon("Sort").line("M16 32H86M16 64H62M16 96H42", "teal", 14).line("M98 56V104M80 88L98 106L116 88", mix("teal", "navy", .35), 13).save()
(Icon("All").solid(bar(14, 14, 44, 44, 12), "teal", 6).solid(bar(70, 14, 44, 44, 12), "honey", 6).solid(bar(14, 70, 44, 44, 12), "honey", 6).solid(bar(70, 70, 44, 44, 12), "teal", 6).save())
(Icon("Centre").line("M16 42V30A14 14 0 0 1 30 16H42M86 16H98A14 14 0 0 1 112 30V42M112 86V98A14 14 0 0 1 98 112H86M42 112H30A14 14 0 0 1 16 98V86", "navy", 13).solid(circle(64, 64, 21), "teal", 5).save())
(Icon("Map").solid("M12 34L46 20L82 34L116 20V94L82 108L46 94L12 108z", "meadow", 7, 6).flat("M46 20L82 34V102L46 88z", "grass").line("M26 78Q46 48 62 66T92 62", "white", 6)
 .solid("M92 62C78 46 78 26 92 26C106 26 106 46 92 62z", "red", 0, 4).flat(circle(92, 40, 5), "white").save())

(Icon("Globe").solid(circle(64, 64, 52), "sky", 8).line("M64 14C36 40 36 84 64 110C92 84 92 40 64 14zM16 46H112M16 80H112", "white", 6, opacity=.85).save())
(Icon("Copy").solid(bar(38, 12, 74, 82, 14), "teal", 7).solid(bar(14, 34, 74, 82, 14), "white", 7).line("M32 60H70M32 80H56", "navy", 8).save())

# Photographs.
for name, way in (("Share", "M64 82V22M40 44L64 20L88 44"), ("Save", "M64 20V80M40 58L64 82L88 58")):
    Icon(name).line("M20 78V96A14 14 0 0 0 34 110H94A14 14 0 0 0 108 96V78", "navy", 13).line(way, "teal", 14).save()
(Icon("Sticker").solid("M28 14H100A14 14 0 0 1 114 28V74L74 114H28A14 14 0 0 1 14 100V28A14 14 0 0 1 28 14z", "honey", 7)
 .solid("M114 66L66 107C78 102 80 92 78 76C96 80 108 78 114 66z", "white", 0, 3).face(56, 48, 17, .95).save())
Icon("Undo").line("M30 46H78A30 30 0 0 1 78 106H46", "navy", 14).line("M50 22L26 46L50 70", "navy", 14).save()
stamp = lambda name, colour: (Icon(name).solid("M50 14H78C92 14 90 34 82 44C78 52 80 60 82 66H46C48 60 50 52 46 44C38 34 36 14 50 14z", colour, 4, 3)
                              .solid(bar(22, 62, 84, 28, 9), colour, 7).line("M26 106H102", "navy", 10))
stamp("Stamp", "coral").save()
stamp("StampOff", "wall_shade").line("M20 22L108 104", "red", 11).save()
# Whether the folk are in the picture.
for name, colour in (("off", "mint"), ("on", "wall_shade")):
    folk = (Icon("UI_Camera_menu_hide_" + name).solid(LEAF, "green", 4, 3, turn=-22)
            .solid(circle(64, 78, 44, 40), colour, 8).face(64, 74, 19, 1.1))
    (folk.line("M22 26L108 112", "red", 11) if name == "on" else folk).save("../UI/Character/Resources")
# How they stand for a picture together: in a half circle, at a picnic, in the air, as a band, among blossom, in a circus.
def group(number, *folk):
    icon = Icon(f"UI_Camera_menu_party_motion_{number}")
    for x, y, size, colour in folk:
        icon.solid(circle(x, y, size, size * 1.16), colour, 5).flat(circle(x - size * .34, y - size * .2, size * .12), "ink").flat(circle(x + size * .34, y - size * .2, size * .12), "ink")
    return icon


PARTY = "../UI/Character/Resources"
group(0, (64, 44, 20, "mint"), (32, 60, 20, "cloud"), (96, 60, 20, "petal"), (18, 92, 19, "oat"), (110, 92, 19, "lavender")).save(PARTY)
(group(1, (42, 70, 20, "mint"), (86, 70, 20, "petal")).line("M64 100V20", "wood", 6).solid("M10 46C16 18 42 8 64 8S112 18 118 46z", "coral", 5, 4).flat("M46 43C46 24 56 10 64 10S82 24 82 43z", "white")
 .solid(circle(64, 106, 56, 14), "green", 4).flat(bar(34, 98, 60, 12, 4), "white").flat(bar(44, 98, 10, 12, 0), "coral").flat(bar(74, 98, 10, 12, 0), "coral").save(PARTY))
(group(2, (64, 46, 22, "oat"), (26, 66, 18, "cloud"), (102, 66, 18, "petal")).line("M12 112H40M50 104H78M88 112H116", "teal", 8).flat(star(24, 22, 13), "gold").flat(star(104, 22, 13), "coral").save(PARTY))
(group(3, (44, 82, 28, "mint")).line("M82 62V16L112 10V52", "purple", 8).solid(circle(73, 66, 12, 10), "purple", 3).solid(circle(103, 56, 12, 10), "purple", 3).flat(circle(47, 90, 7, 9), "bark").save(PARTY))
group(4).solid(HEART, "rose", 8).solid(circle(46, 62, 19, 22), "cream", 4).face(46, 58, 9, .8).solid(circle(82, 62, 19, 22), "cloud", 4).face(82, 58, 9, .8).save(PARTY)
group(5, (64, 30, 20, "oat"), (42, 66, 20, "cloud"), (86, 66, 20, "petal"), (20, 102, 20, "mint"), (64, 102, 20, "lavender"), (108, 102, 20, "cream")).save(PARTY)
# What flies to a resident's hearts.
Icon("UI_Character_affection_heart").solid(HEART, "coral", 9).shine(38, 42, 13, 8).save(PARTY)

# What a price lacks, shown at large: a handful of it.
for k, name in enumerate(("Stone", "Gold", "Heart")):
    (Icon(f"UI_Common_noti_image_{k + 1}").put(name, 30, 84, 52, -16).put(name, 98, 84, 52, 16).put(name, 64, 56, 92)
     .save("../UI/Common/Resources", 384))

# What a special visitor is good for: three currencies, longer rests, lower prices.
Icon("Price").line("M64 30L64 8", "bark", 7).solid("M64 14L106 50V106A10 10 0 0 1 96 116H32A10 10 0 0 1 22 106V50z", "green", 7, 7).flat(circle(64, 40, 8), "white").line("M64 60V94M48 80L64 96L80 80", "white", 12).save()
for kind, name in (("gold", "Gold"), ("heart", "Heart"), ("stone", "Stone"), ("time", "Clock"), ("business", "Price")):
    Icon("UI_Main_moneysection_" + kind).put(name, 64, 64, 128).save("../UI/Header/Resources")

# The gauge over the blowhole: hearts that redden as they fill, what they fill, and the one that is full.
ROUND_HEART = "M64 106C24 78 16 58 20 43C24 26 48 22 64 44C80 22 104 26 108 43C112 58 104 78 64 106z"
for name, colour in (("1", "#fba3ad"), ("2", "#f67585"), ("3", "#ec4a63")):
    Icon("UI_Blowhole_heart_" + name).solid(ROUND_HEART, colour, 7).shine(42, 47, 12, 7).save("../UI/Common/Resources")
(Icon("UI_Blowhole_heart_bg").line(ROUND_HEART, mix("sand", "bark", .25), 20).line(ROUND_HEART, "white", 15)
 .solid(ROUND_HEART, "#fbd6d6", 7).shine(42, 47, 12, 7).save("../UI/Common/Resources"))
(Icon("UI_Blowhole_heart_max").glow(64, 64, 64, "honey", .9).line(ROUND_HEART, mix("gold", "orange", .5), 18).line(ROUND_HEART, "gold", 12)
 .solid(ROUND_HEART, "#ec4a63", 7).shine(42, 47, 12, 7).shine(86, 40, 5, 3).save("../UI/Common/Resources"))
# What residents leave: a heart, and two in a golden line.
(Icon("UI_Common_icon_heart").line(ROUND_HEART, "white", 16).solid(ROUND_HEART, "#ec4a63", 7).shine(42, 47, 12, 7).save("../UI/Common/Resources"))
(Icon("UI_Common_icon_heart2").put("UI_Common_icon_heart", 88, 46, 72, 14).line(ROUND_HEART, mix("gold", "orange", .5), 20).line(ROUND_HEART, "gold", 15)
 .solid(ROUND_HEART, "#ec4a63", 7).shine(42, 47, 12, 7).save("../UI/Common/Resources"))
# The days of the bottle, as seals, and what calls to it: a ship that wants to get out.
DIGITS = {1: "M54 46L68 34V94", 2: "M46 48Q50 33 65 33Q83 33 83 50Q83 61 46 94H85", 3: "M46 36H82L62 58Q84 58 84 76Q84 95 64 95Q50 95 44 85"}
for day, stroke in DIGITS.items():
    (Icon(f"UI_AttendanceRelay_Day{day}").solid(star(64, 66, 62, 14, .88), "coral", 6, 5).line(circle(64, 64, 43), "shell", 4).line(stroke, "white", 13)
     .save("../UI/Attendance/Resources"))
(Icon("UI_3days_1").solid("M14 42H78L92 54H114V82H92L78 94H14A10 10 0 0 1 4 84V52A10 10 0 0 1 14 42z", "glass", 5, 4).solid(bar(108, 50, 17, 36, 5), "wood", 4)
 .flat("M14 78Q22 72 30 78T46 78T62 78T78 78V88H14z", "sea").solid("M18 68H74L64 82H28z", "red", 4, 3).flat("M44 64V46L22 64z", "white").flat("M49 64V46L68 64z", "yellow")
 .save("../UI/Common/Resources"))
(Icon("Fountain").solid("M64 88C56 88 56 74 53 64C49 50 34 50 18 56C16 36 32 20 49 26C54 8 74 8 79 26C96 20 112 36 110 56C94 50 79 50 75 64C72 74 72 88 64 88z", mix("drop", "sea", .45), 5, 4)
 .line("M64 78V26M57 62C54 44 44 36 30 40M71 62C74 44 84 36 98 40", "white", 5, opacity=.8)
 .solid("M12 84H116C112 108 94 116 64 116C34 116 16 108 12 84z", mix("stone", "bark", .3), 6, 5).flat("M22 84H106C100 93 28 93 22 84z", "sea").save())

# Moods of the folk and of the whale.
def mood(name, colour, draw_face):
    i = Icon(name).line("M64 26C62 18 64 12 66 8", "moss", 6).solid(circle(64, 72, 46, 44), colour, 8)
    draw_face(i)
    i.save("Moods")


eyes = lambda i: i.flat(circle(46, 66, 6, 8), "ink").flat(circle(82, 66, 6, 8), "ink").flat(circle(48, 63, 2.2), "white").flat(circle(84, 63, 2.2), "white")
cheeks = lambda i: i.flat(circle(33, 80, 8, 5), "blush").flat(circle(95, 80, 8, 5), "blush")
mood("Happy", "cream", lambda i: cheeks(i).line("M38 68Q46 56 54 68M74 68Q82 56 90 68", "ink", 6).flat("M50 80H78C78 98 50 98 50 80z", "red"))
mood("Normal", "cream", lambda i: cheeks(eyes(i)).line("M54 84Q64 92 74 84", "ink", 5))
mood("Sad", "cloud", lambda i: eyes(i).line("M54 92Q64 82 74 92", "ink", 5).flat("M94 74C100 84 104 88 100 94A8 8 0 0 1 88 90C88 86 92 80 94 74z", "sky"))
mood("Angry", "coral", lambda i: eyes(i).line("M34 50L54 58M94 50L74 58", "ink", 6).line("M54 92Q64 82 74 92", "ink", 5))
mood("Sleepy", "lavender", lambda i: cheeks(i).line("M38 68H54M74 68H90", "ink", 6).flat(circle(64, 88, 7), "ink", .8).line("M96 22H112L96 38H112", "purple", 5))
mood("Love", "petal", lambda i: cheeks(i).body.extend(
    f'<path d="{HEART}" fill="{css("red")}" transform="translate({x} 52) scale(.19)"/>' for x in (33, 70)) or i.line("M54 86Q64 96 74 86", "ink", 5))
mood("Hungry", "honey", lambda i: eyes(i).flat(circle(64, 88, 10, 8), "red").flat("M74 88C80 98 82 102 78 106A6 6 0 0 1 70 102z", "sky"))
mood("Thoughtful", "cloud", lambda i: cheeks(eyes(i)).line("M56 90H72", "ink", 5).line("M38 50L52 47M78 44L92 50", "ink", 5))
mood("Surprised", "mint", lambda i: cheeks(eyes(i)).flat(circle(64, 90, 7, 9), "ink"))

# What the whale feels, on a ground of its own colour, so that one knows each at the size of a fingernail. Over the head stands why.
def feeling(name, ground, skin="skin"):
    return (Icon(name).flat(circle(64, 64, 62), ground)
            .solid("M15 101C11 62 34 42 64 42S117 62 113 101C100 118 84 126 64 126S28 118 15 101z", skin, 0)
            .flat("M19 106C34 94 48 92 64 92S94 94 109 106C97 119 82 126 64 126S31 119 19 106z", "belly"))


def eyes_of_whale(i, r=9, look=(0, 0), white=0):
    for x in (37, 91):
        if white: i.flat(circle(x, 76, white), "white")
        i.flat(circle(x + look[0], 76 + look[1], r, r * 1.15), "ink").flat(circle(x + look[0] + r * .35, 76 + look[1] - r * .4, r * .36), "white")
    return i


heart = lambda i, x, y, size, colour="red": i.body.append(f'<path d="{HEART}" fill="{css(colour)}" transform="translate({x - 64 * size} {y - 64 * size}) scale({size})"/>') or i
blushes = lambda i: i.flat(circle(22, 91, 8, 5), "blush").flat(circle(106, 91, 8, 5), "blush")
spout = lambda i, colour="foam": i.line("M64 40V24M64 26C62 12 48 10 42 20M64 26C66 12 80 10 86 20", colour, 8)

(blushes(spout(feeling("Happy", "gold"))).line("M26 80Q37 62 48 80M80 80Q91 62 102 80", "ink", 8)
 .flat("M44 90H84C84 118 44 118 44 90z", "ink").flat("M52 106Q64 96 76 106Q64 116 52 106z", "coral").save("Emotions"))
loving = heart(heart(heart(blushes(feeling("Loving", "pink")), 64, 24, .36), 37, 76, .28), 91, 76, .28)
loving.line("M50 98Q64 112 78 98", "ink", 7).save("Emotions")
(blushes(feeling("Amazed", "mint")).flat(star(64, 22, 18), "yellow").flat(star(28, 34, 10), "white").flat(star(100, 34, 10), "white")
 .flat(circle(37, 74, 17), "white").flat(circle(91, 74, 17), "white").flat(star(37, 75, 15), "orange").flat(star(91, 75, 15), "orange")
 .flat(circle(64, 106, 10, 12), "ink").save("Emotions"))

(eyes_of_whale(blushes(spout(feeling("Calm", "sky")))).line("M46 98Q64 112 82 98", "ink", 7).save("Emotions"))
(eyes_of_whale(feeling("Hungry", "peach"), 8, (0, -6), 14).solid("M36 22C46 4 70 4 80 18L94 8V36L80 26C70 40 46 40 36 22z", "orange", 4, 3).flat(circle(49, 19, 3), "ink").line("M42 98Q64 108 86 98", "ink", 7)
 .flat("M62 102H84C86 122 62 124 62 102z", "red").line("M73 105V112", "rose", 3).save("Emotions"))
(eyes_of_whale(feeling("Curious", "lilac"), 8, (5, -5), 14).line("M24 58Q36 52 48 58M80 52Q92 42 104 50", "ink", 6)
 .line("M52 17C54 5 76 5 75 18C74 26 64 25 64 33", "white", 8).flat(circle(64, 43, 5), "white").line("M56 102H74", "ink", 7).save("Emotions"))

(eyes_of_whale(feeling("Sad", "rock")).line("M24 62L46 54M104 62L82 54", "ink", 6).line("M48 108Q64 94 80 108", "ink", 7)
 .flat("M42 34A10 10 0 0 1 45 14A18 14 0 0 1 78 13A11 11 0 0 1 86 34z", "white").line("M48 40L45 46M64 40L61 46M80 40L77 46", "drop", 5)
 .flat("M37 86C47 98 49 102 45 109A10 10 0 0 1 29 109C25 102 27 98 37 86z", "drop").save("Emotions"))
(feeling("Sleepy", "navy", mix("skin", "navy", .25)).line("M26 74Q37 86 48 74M80 74Q91 86 102 74", "ink", 8).flat(circle(64, 104, 9, 10), "ink")
 .line("M44 12H62L44 32H62M74 22H86L74 36H86", "glow", 7).save("Emotions"))
(feeling("Grumpy", "red", "rose").flat(circle(37, 80, 8, 9), "ink").flat(circle(91, 80, 8, 9), "ink").line("M22 60L49 71M106 60L79 71", "ink", 9)
 .line("M46 110Q64 94 82 110", "ink", 8).flat("M38 34A10 10 0 0 1 42 14A19 14 0 0 1 80 13A11 11 0 0 1 90 34z", "ink")
 .flat("M66 18L52 37H63L57 52L78 32H66L73 18z", "gold").save("Emotions"))

# The grounds of both, with a tip towards the eye; the second says that there is something to hear.
Icon("Bubble").flat(circle(64, 64, 62), "white").flat("M84 112L128 128L114 90z", "white").save("Emotions")
(Icon("Message").solid("M64 6C100 6 124 26 124 56S100 106 64 106C56 106 48 105 42 103L14 124L20 92C10 83 4 71 4 56C4 26 28 6 64 6z", "white", 7).save("Emotions"))
Icon("Dots").flat(circle(36, 54, 11), "skin").flat(circle(64, 54, 11), "skin").flat(circle(92, 54, 11), "skin").save("Emotions")

# Places for clothes, and what else can be chosen for somebody: white, to be tinted; the small ones stand on a disc of their own.
def sign(name, shapes, holes, small=""):
    stroke = lambda colour, width: f'fill="none" stroke="{colour}" stroke-width="{width}" stroke-linecap="round" stroke-linejoin="round"'
    paint = lambda shape, colour: f'<path d="{shape[0]}" {stroke(colour, shape[1])}/>' if isinstance(shape, tuple) else f'<path d="{shape}" fill="{colour}"/>'
    glyph = (f'<mask id="m"><rect width="128" height="128"/>{"".join(paint(s, "#fff") for s in shapes)}{"".join(paint(h, "#000") for h in holes)}</mask>'
             '<rect width="128" height="128" fill="#fff" mask="url(#m)"/>')
    head = '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 128 128">'
    draw(f"{head}{glyph}</svg>", f"Icons/Places/{name}", 192)
    if small:
        draw(f'{head}<circle cx="64" cy="64" r="62" fill="{css("white")}"/><circle cx="64" cy="64" r="54" fill="{css("teal")}"/><g transform="translate(25 25) scale(.61)">{glyph}</g></svg>',
             f"../UI/Character/Resources/UI_CharacterInfo_Menu_{small}_s", 96)


sign("Head", ["M32 78C32 44 44 24 64 24S96 44 96 78z", circle(64, 84, 56, 19)], [("M30 70Q64 86 98 70", 7)], "Head")
sign("Face", [(circle(34, 66, 22), 11), (circle(94, 66, 22), 11), ("M55 60Q64 52 73 60", 10)], [], "Face")
sign("Back", [bar(26, 28, 76, 88, 24), ("M50 28V22A14 12 0 0 1 78 22V28", 9), bar(12, 62, 12, 42, 6), bar(104, 62, 12, 42, 6)], [("M40 76H88V100H40zM58 76V84", 6), ("M38 52H90", 6)], "Body")
sign("Foot", ["M38 14H78A6 6 0 0 1 84 20V60C96 64 116 68 116 90V96H32V20A6 6 0 0 1 38 14z", bar(28, 102, 92, 14, 6)], [("M34 32H82", 6)], "Foot")
sign("Skin", [DROP], [("M42 82A22 22 0 0 0 58 101", 7)], "Skin")
sign("Move", ["M64 38C86 38 96 64 96 86C96 104 82 112 64 112S32 104 32 86C32 64 42 38 64 38z", ("M38 66L16 42M90 66L112 42M50 112V116M78 112V116", 13), ("M64 38V26M64 26C60 16 50 14 42 18M64 26C68 16 78 14 86 18", 7)],
     [circle(53, 72, 5, 6), circle(75, 72, 5, 6), ("M57 84Q64 91 71 84", 5)])
sign("Friend", [circle(52, 62, 38), "M8 106C8 96 20 92 34 92H82C92 92 92 76 94 56H112C116 84 110 112 88 112H16C10 112 8 110 8 106z", ("M97 56L92 36M109 56L116 38", 7)],
     [("M52 62A8 8 0 0 1 66 66A17 17 0 0 1 34 66A22 22 0 0 1 74 50", 7), ("M12 101C20 94 40 103 58 102C76 102 84 98 88 88", 5)])

# Letters. The ground of a stamp; an envelope, as wide as a row of the list; and the box while it is empty.
teeth = lambda turn: "".join(f'<circle cx="{12.5 + 20.6 * k}" cy="2" r="6" transform="rotate({turn} 64 64)"/>' for k in range(6))
draw(f'<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 128 128"><mask id="m"><rect x="2" y="2" width="124" height="124" rx="3" fill="#fff"/>'
     f'{"".join(teeth(turn) for turn in (0, 90, 180, 270))}</mask><g mask="url(#m)"><rect width="128" height="128" fill="{css("wall_shade")}"/>'
     f'<rect width="128" height="123" fill="#fff"/></g><rect x="14" y="14" width="100" height="100" rx="8" fill="#dff0f4"/></svg>', "Letters/Stamp", 256)
stripes = "".join(f'<path d="M{x} -10h34l-360 360h-34z" fill="{css(mix(("coral", "sky")[k % 2], "white", .3))}"/>' for k, x in enumerate(range(0, 1400, 68)))
draw(f'<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 1000 342"><defs><clipPath id="all"><rect width="1000" height="330" rx="36"/></clipPath></defs>'
     f'<rect y="12" width="1000" height="330" rx="36" fill="#d2be94"/><g clip-path="url(#all)"><rect width="1000" height="330" fill="#fffdf8"/>{stripes}</g>'
     '<rect x="14" y="14" width="972" height="302" rx="24" fill="#f7ebcf"/><path d="M650 84q18 -16 36 0t36 0t36 0t36 0M650 112q18 -16 36 0t36 0t36 0t36 0M650 140q18 -16 36 0t36 0t36 0t36 0" fill="none" stroke="#cdc9bd" stroke-width="7" stroke-linecap="round"/></svg>', "Letters/Envelope", 342)
(Icon("EmptyMailBox").flat(circle(64, 62, 60), "#dff0f4").flat(circle(26, 34, 12, 5), "white").flat(circle(36, 30, 11, 7), "white").flat(circle(102, 46, 11, 4), "white")
 .solid("M8 100Q34 84 64 90T120 100Q104 122 64 122T8 100z", "grass", 4).solid(bar(57, 74, 14, 36, 4), "wood", 3)
 .solid("M30 54A22 22 0 0 1 52 32H82A22 22 0 0 1 104 54V80H30z", "blue", 6, 5).solid("M28 54A20 20 0 0 1 68 54V80H28z", mix("blue", "white", .35), 5, 5)
 .line("M36 56Q40 60 44 56M54 56Q58 60 62 56", "ink", 2.6).line("M46 64Q49 67 52 64", "ink", 2.4).flat(circle(37, 63, 3.4, 2.2), "blush").flat(circle(61, 63, 3.4, 2.2), "blush")
 .line("M88 62H104", "coral", 5).solid(bar(98, 56, 14, 10, 3), "coral", 2)
 .solid("M66 30C66 18 78 14 84 18C88 12 98 14 98 21L104 23L98 26C96 34 88 36 78 36C72 36 67 34 60 30z", "white", 4, 2).line("M91 21Q93 23 95 21", "ink", 1.8).flat("M98 21L105 23L98 26z", "orange")
 .line("M108 16H114L108 24H114M116 6H121L116 12H121", mix("blue", "white", .2), 2.2).flat(circle(20, 99, 3), "pink").flat(circle(106, 103, 3), "honey").save("Letters", 640))

# What floats through the air: white or nearly so, to be tinted.
soft = lambda inner, extra="": f'<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 64 64"><defs><radialGradient id="g">{inner}</radialGradient></defs>{extra}</svg>'
glow = '<stop offset="0" stop-color="#fff"/><stop offset=".35" stop-color="#fff" stop-opacity=".75"/><stop offset="1" stop-color="#fff" stop-opacity="0"/>'
draw(soft(glow, '<circle cx="32" cy="32" r="32" fill="url(#g)"/>'), "Particles/Glow", 64)
draw(soft(glow, '<path d="M32 0Q34 30 64 32Q34 34 32 64Q30 34 0 32Q30 30 32 0z" fill="#fff"/><circle cx="32" cy="32" r="15" fill="url(#g)"/>'), "Particles/Sparkle", 64)
draw(soft(glow, '<path d="M32 4C54 14 58 40 34 60C32 52 30 50 26 58C6 40 10 14 32 4z" fill="#fff"/><path d="M32 10Q36 30 32 46" stroke="#e9c3cb" stroke-width="2" fill="none"/>'), "Particles/Petal", 64)
draw(soft('<stop offset="0" stop-color="#fff"/><stop offset=".6" stop-color="#fff"/><stop offset="1" stop-color="#fff" stop-opacity="0"/>', '<circle cx="32" cy="32" r="28" fill="url(#g)"/>'), "Particles/Snow", 64)
draw(soft('<stop offset=".7" stop-color="#fff" stop-opacity=".12"/><stop offset=".92" stop-color="#fff" stop-opacity=".85"/><stop offset="1" stop-color="#fff" stop-opacity="0"/>',
          '<circle cx="32" cy="32" r="30" fill="url(#g)"/><ellipse cx="22" cy="20" rx="7" ry="4" fill="#fff" transform="rotate(-40 22 20)"/>'), "Particles/Bubble", 64)
draw(soft(glow, '<path d="M32 3C42 22 50 32 50 43A18 18 0 0 1 14 43C14 32 22 22 32 3z" fill="#fff"/><ellipse cx="25" cy="42" rx="4" ry="7" fill="#cfeaf7"/>'), "Particles/Drop", 64)
draw(soft('<stop offset="0" stop-color="#fff" stop-opacity=".9"/><stop offset="1" stop-color="#fff" stop-opacity="0"/>', '<ellipse cx="32" cy="32" rx="3" ry="31" fill="url(#g)"/>'), "Particles/Rain", 64)
draw(soft(glow, f'<path d="{HEART}" fill="#fff" transform="scale(.5)"/>'), "Particles/Heart", 64)
draw(soft(glow, f'<path d="{star(32, 34, 26)}" fill="#fff" stroke="#fff" stroke-width="6" stroke-linejoin="round"/>'), "Particles/Star", 64)
draw(soft(glow, '<path d="M10 54C8 22 30 8 56 8C58 34 42 58 10 54z" fill="#fff"/><path d="M12 53Q30 36 46 18" stroke="#cfd8c8" stroke-width="2.5" fill="none"/>'), "Particles/Leaf", 64)
# Light that bursts from a box.
rays = "".join(f'<path d="M32 32L{32 + 40 * math.sin(a - w):.2f} {32 - 40 * math.cos(a - w):.2f}L{32 + 40 * math.sin(a + w):.2f} {32 - 40 * math.cos(a + w):.2f}z"/>'
               for k in range(14) for a, w in [(k * math.pi / 7, (.07, .13)[k % 2])])
draw(soft('<stop offset="0" stop-color="#fff"/><stop offset=".3" stop-color="#fff" stop-opacity=".7"/><stop offset="1" stop-color="#fff" stop-opacity="0"/>',
          f'<clipPath id="c"><circle cx="32" cy="32" r="32"/></clipPath><g fill="url(#r)" clip-path="url(#c)">{rays}</g>').replace(
    '</defs>', '<radialGradient id="r" gradientUnits="userSpaceOnUse" cx="32" cy="32" r="32"><stop stop-color="#fff"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></radialGradient></defs>'),
     "Particles/Rays", 512)

# The season's way to the sun: from one level to the next it swings out and back. Dim, and where the player has been.
swing = "M" + "L".join(f"{190 + 128 * math.sin(math.pi * k / 40):.1f} {272 - 5.9 * k:.1f}" for k in range(41))
way = lambda lines: (f'<svg xmlns="http://www.w3.org/2000/svg" viewBox="150 0 210 308">' + "".join(
    f'<path d="{swing}" fill="none" stroke="{css(c)}" stroke-width="{w}" stroke-linecap="round" opacity="{o}" {more}/>' for c, w, o, more in lines) + "</svg>")
draw(way([("white", 70, .5, ""), ("#fff3cc", 52, .8, ""), ("white", 9, 1, 'stroke-dasharray="1 31"')]), "Season/Way", 308)
draw(way([("#fff6dc", 70, 1, ""), ("#f5b23e", 54, 1, ""), ("#ffd678", 44, 1, ""), ("#fff6dc", 9, 1, 'stroke-dasharray="1 31"')]), "Season/WayLit", 308)

# What lies on a present behind glass.
draw('<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 96 96"><clipPath id="c"><rect width="96" height="96" rx="17"/></clipPath><g clip-path="url(#c)" fill="#fff">'
     '<path d="M-4 62L62 -4H88L-4 88z" opacity=".5"/><path d="M8 100L100 8V18L18 100z" opacity=".42"/></g></svg>', "Season/Glass", 192)

# The title: the name in fat round letters, the whale with its island above it.
(Icon("Island").flat("M44 24V36", "bark").line("M59 12V30", "bark", 4).solid(circle(59, 11, 11, 10), "pink", 4).solid(circle(74, 21, 8), "green", 3)
 .solid("M38 20H50V36H38z", "honey", 2).solid("M34 22L44 11L54 22z", "red", 2, 4).solid("M24 46C34 24 82 22 92 50C76 40 40 38 24 46z", "sand", 3, 3).solid("M30 39C42 25 74 25 85 41C70 34 46 33 30 39z", "grass", 3, 3)
 .solid("M12 72C12 46 36 38 60 40C84 42 92 64 100 62C104 54 94 48 92 36C102 36 108 42 110 48C114 42 120 40 126 42C126 56 118 60 116 70C112 96 88 110 60 110C28 110 12 94 12 72z", "skin", 0)
 .flat("M13 78C36 92 72 90 95 92C86 104 74 110 60 110C30 110 14 96 13 78z", "belly").flat("M17 90C40 102 70 102 90 97C82 106 72 110 60 110C38 110 24 102 17 90z", "groove").flat(circle(36, 67, 6, 7.5), "ink").flat(circle(38, 64, 2.2), "white").flat(circle(50, 76, 6, 4), "blush")
 .line("M66 52C76 54 82 60 86 66", mix("skin", "white", .25), 5))
island = Icon.known["Island"]
whale_art = f'<defs>{"".join(island.defs)}</defs>{"".join(island.body)}'


def letters(fill, width, dy):
    """Wide rims are drawn in steps, or else they leave gaps in small letters."""
    return "".join(f'<text x="400" y="{330 + dy}" text-anchor="middle" font-family="Quicksand" font-weight="700" font-size="150" letter-spacing="2" '
                   f'fill="{fill}" stroke="{fill}" stroke-width="{w}" stroke-linejoin="round">Brinefold</text>' for w in (width, width * .6, width * .3))


title = ('<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 800 400"><defs><linearGradient id="t" x2="0" y2="1"><stop offset=".3" stop-color="#fffdf6"/>'
         '<stop offset="1" stop-color="#ffe3a3"/></linearGradient><filter id="rim">'
         '<feMorphology in="SourceAlpha" operator="dilate" radius="4"/><feGaussianBlur stdDeviation="1"/><feComponentTransfer result="r"><feFuncA type="linear" slope="3"/></feComponentTransfer>'
         '<feFlood flood-color="#fffdf6"/><feComposite in2="r" operator="in"/><feMerge><feMergeNode/><feMergeNode in="SourceGraphic"/></feMerge></filter></defs>'
         f'<g filter="url(#rim)"><g transform="translate(284 8) scale(1.660)">{whale_art}</g></g>' + letters(css("navy"), 50, 9) + letters(css("blue"), 50, 0)
         + letters(css(mix("blue", "navy", .55)), 5, 5) + letters("url(#t)", 3, 0) + '</svg>')
draw(title, "Title", 800)
draw(f'<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 128 128"><defs><linearGradient id="sky" x2="0" y2="1"><stop stop-color="#8fd0ee"/><stop offset="1" stop-color="#fdf0d8"/></linearGradient>'
     f'<clipPath id="all"><rect width="128" height="128" rx="30"/></clipPath></defs><g clip-path="url(#all)"><rect width="128" height="128" fill="url(#sky)"/><circle cx="100" cy="28" r="13" fill="{css("honey")}"/>'
     f'<path d="M0 86Q16 78 32 86T64 86T96 86T128 86V128H0z" fill="{css("sea")}"/><g transform="translate(7 14) scale(.860)">{whale_art}</g>'
     f'<path d="M-8 106Q8 98 24 106T56 106T88 106T120 106T152 106V128H-8z" fill="{css("drop")}"/><path d="M-8 112Q8 104 24 112T56 112T88 112T120 112T152 112V128H-8z" fill="{css("sea")}"/></g></svg>', "AppIcon", 256)
