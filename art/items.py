"""Small pictures for everything that can be owned, as items.txt says: a path and what it shows on a line.

    Leaf                                  a drawing, from icons.py or drawings.py
    model Props/SunHat front              a model; seen from the "front", "side" or "back", or else a little from above
    model Workers/Sully:MN_BS_00_Idle:4.8 front        … at a moment of a clip
    large Boxes/PearlShell                a model, twice as large
    facility Cafe                         a facility as it is when it is new, twice as large
    folk Resident mint MN_BS_00_Clap:.3 SunHat     somebody of that colour, at a moment of a clip, in these clothes; "+ Heart" adds a badge
    pose Resident cream Move_Cheer:.43             the same with a short sprout, so that the pose fills the picture
    behind Resident cream MN_BS_00_Idle:0 Cape     that from behind
    face Resident cream MN_BS_00_Idle:0 Freckles   only the face, in a round picture
    portrait sky Resident mint SunHat + Sun        who somebody is: the head before a disc of that colour, and an emblem
    portrait petal Visitors/CousinRosy plain:2.02:.22 + Heart    … how many metres it shows, and how high in it the eyes are
    layer RoundGlasses                             what lies on a portrait when its owner wears it on the face
    sticker Leaf · grey Leaf · banner dusk Leaf · copy Workers/Otto

Names after it make only those: items.py Items/Props Items/Moves/Wave
"""
import io
import json
import subprocess
import sys
import tempfile
import warnings
from concurrent.futures import ThreadPoolExecutor
from pathlib import Path

import numpy
from PIL import Image, ImageChops, ImageDraw, ImageFilter, ImageOps
from scipy.cluster.vq import kmeans2

import drawings  # noqa: F401
from kit.icons import Icon
from kit.palette import rgb

HERE = Path(__file__).parent
SPRITES = HERE.parent / "assets/Sprites"
SIZE = 192
PORTRAIT = 256
STILL = "MN_BS_00_Idle:0"
rendered = {}  # path → picture, as Blender left it


def drawn(name, size=SIZE):
    if name in rendered:
        return rendered[name].resize((size, size), Image.LANCZOS)
    svg = Icon.known[name].svg().encode()
    return Image.open(io.BytesIO(subprocess.run(["rsvg-convert", "-h", str(size)], input=svg, capture_output=True, check=True).stdout)).convert("RGBA")


def sticker(what):
    """With the white rim of paper that it was cut from."""
    picture = Image.new("RGBA", (SIZE, SIZE))
    picture.alpha_composite(drawn(what, SIZE - 24), (12, 10))
    edge = picture.getchannel("A").filter(ImageFilter.MaxFilter(15)).filter(ImageFilter.GaussianBlur(1.5))
    paper, shade = (Image.new("RGBA", (SIZE, SIZE), c) for c in ("#fffdf6", "#b9a98a"))
    paper.putalpha(edge)
    shade.putalpha(ImageChops.offset(edge, 0, 4).point(lambda a: a // 2))
    return Image.alpha_composite(Image.alpha_composite(shade, paper), picture)


def grey(what):
    picture = sticker(what)
    plain = ImageOps.grayscale(picture.convert("RGB")).convert("RGBA")
    plain.putalpha(picture.getchannel("A").point(lambda a: a * 3 // 5))
    return plain


SKIES = {"morning": ("#9fdcec", "#fdf1cf"), "dusk": ("#cbbcf0", "#fde6d2"), "petal": ("#f8c3cd", "#fff1d8"), "noon": ("#ffd98a", "#fff6dc"), "meadow": ("#b4e2bd", "#fbf6d0")}


def banner(what):
    """The thing stands at the right, over the sea; the left is for words."""
    sky, what = what.split()
    above, below = SKIES[sky]
    wave = '<path d="M-20 {}' + "q40 -16 80 0t80 0" * 7 + 'V560H-20z" fill="{}"/>'
    back = Icon("").svg().replace('viewBox="0 0 128 128"', 'viewBox="0 0 912 560" width="912" height="560"').replace("</svg>", (
        f'<defs><linearGradient id="s" x2="0" y2="1"><stop stop-color="{above}"/><stop offset="1" stop-color="{below}"/></linearGradient><radialGradient id="l">'
        '<stop stop-color="#fffdf6"/><stop offset="1" stop-color="#fffdf6" stop-opacity="0"/></radialGradient></defs><rect width="912" height="560" fill="url(#s)"/>'
        '<circle cx="690" cy="230" r="330" fill="url(#l)"/>' + "".join(f'<path d="M{x} {y}a{r} {r} 0 0 1 {r * 1.4} {-r * .9}a{r} {r} 0 0 1 {r * 1.9} 0a{r} {r} 0 0 1 {r * 1.4} {r * .9}z" fill="#fffdf6" opacity=".7"/>'
        for x, y, r in ((400, 70, 24), (800, 150, 30))) + wave.format(470, "#a9dfe9") + wave.format(506, "#7fcbdd") + "</svg>"))
    picture = Image.open(io.BytesIO(subprocess.run(["rsvg-convert"], input=back.encode(), capture_output=True, check=True).stdout)).convert("RGBA")
    picture.alpha_composite(drawn(what, 400), (490, 40))
    return picture


def badge(picture, what):
    """A small drawing in the corner, on a clear rim."""
    rim = Image.new("RGBA", picture.size)
    mark = drawn(what, 76)
    corner = picture.width - 78, picture.width - 78
    rim.paste("#fffdf6", corner, mark)
    picture.alpha_composite(rim.filter(ImageFilter.GaussianBlur(3)))
    picture.alpha_composite(mark, corner)
    return picture


def portrait(picture, colour):
    """The head looks out of a round window: hats stand out over its upper rim, the body ends at the lower one."""
    fine = 4 * PORTRAIT

    def disc(radius):
        shape = Image.new("L", (fine, fine))
        ImageDraw.Draw(shape).ellipse([fine * (c + s * radius) for s in (-1, 1) for c in (.5, .575)], fill=255)
        return shape
    inside, rim = disc(.385), disc(.42)
    window = inside.copy()
    if not picture.getchannel("A").crop((0, 0, picture.width, 1)).getbbox():  # who is taller than the picture stays inside
        window.paste(255, (0, 0, fine, int(fine * .575)))
    whole = Image.new("RGBA", (fine, fine))
    whole.paste("#fffdf6", mask=rim)
    whole.paste("#" + "".join(f"{round(255 * c):02x}" for c in rgb(colour)), mask=inside)
    who = picture.resize((fine, fine), Image.LANCZOS)
    who.putalpha(ImageChops.multiply(who.getchannel("A"), window))
    whole.alpha_composite(who)
    return whole.resize((PORTRAIT, PORTRAIT), Image.LANCZOS)


def render(lines):
    """Lets Blender make the pictures of models and folk, three at a time."""
    with tempfile.TemporaryDirectory() as folder:
        orders = [[f"{folder}/{path}.png", *what.split(" + ")[0].split()] for path, what in lines]
        for order in orders:
            if order[1] == "portrait":
                order[2:] = [order[3], order[4], STILL, *order[5:]]
            if order[1] == "layer":
                order[2:] = ["Resident", "plain", STILL, *order[2:]]

        def part(k):
            file = Path(folder, f"{k}.json")
            file.write_text(json.dumps(orders[k::3]))
            subprocess.run(["blender", "-b", "-t", "1", "--python-exit-code", "1", "-P", HERE / "stage.py", "--", "pictures", file], check=True, stdout=subprocess.DEVNULL)

        with ThreadPoolExecutor(3) as pool:
            list(pool.map(part, range(3)))
        for (path, what), order in zip(lines, orders):
            rendered[path] = Image.open(order[0]).convert("RGBA")
            if order[1] == "face":
                disc = Image.new("L", (4 * SIZE, 4 * SIZE))
                ImageDraw.Draw(disc).ellipse((8, 8, 4 * SIZE - 8, 4 * SIZE - 8), fill=255)
                rendered[path].putalpha(disc.resize((SIZE, SIZE), Image.LANCZOS))


def small(picture):
    """With 255 colours and a clear one, chosen so that soft shades stay soft."""
    points = numpy.array(picture).reshape(-1, 4)
    seen = points[:, 3] > 0
    colours, places = numpy.unique(points[seen], axis=0, return_inverse=True)
    seed = colours[numpy.linspace(0, len(colours) - 1, min(255, len(colours))).astype(int)]
    with warnings.catch_warnings(action="ignore"):  # about seeds that nothing is near to
        best, nearest = kmeans2(colours.astype(float), seed.astype(float), iter=12, minit="matrix")
    indices = numpy.zeros(len(points), numpy.uint8)
    indices[seen] = nearest[places] + 1
    result = Image.fromarray(indices.reshape(picture.size[::-1]), "P")
    result.putpalette(bytes(4) + best.round().clip(0, 255).astype(numpy.uint8).tobytes(), "RGBA")
    return result


SIZES = {"large": 2 * SIZE, "facility": 2 * SIZE, "layer": PORTRAIT, "portrait": 4 * PORTRAIT}
KINDS = {"sticker": sticker, "grey": grey, "banner": banner, "copy": drawn}
wanted = [line.split(" ", 1) for line in (HERE / "items.txt").read_text().splitlines()]
wanted = [(path, what) for path, what in wanted if not sys.argv[1:] or path.startswith(tuple(sys.argv[1:]))]
render([(path, what) for path, what in wanted if what.split()[0] in ("model", "large", "facility", "folk", "pose", "behind", "face", "portrait", "layer")])
for path, what in wanted:
    kind, _, rest = what.partition(" ")
    usual = 2 * SIZE if path.startswith(("Packages/", "Season/")) else SIZE  # shown at large
    picture = KINDS[kind](rest) if kind in KINDS else drawn(path if rest else what, SIZES.get(kind, usual))
    if kind == "portrait":
        picture = portrait(picture, rest.split()[0])
    if " + " in what:
        picture = badge(picture, what.split(" + ")[1])
    file = SPRITES / f"{path}.png"
    file.parent.mkdir(parents=True, exist_ok=True)
    if kind == "banner":  # its sky would show steps, or grain
        picture.convert("RGB").save(file.with_suffix(".jpg"), quality=88, subsampling=0, optimize=True)
    else:
        small(picture).save(file, optimize=True)
