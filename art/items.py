"""Small pictures for everything that can be owned: drawn from the Noto colour emoji font as items.txt says, a path and what
to draw on a line. `folk 🌱` is a resident with a badge, `grey ⭐` a picture without colour, `letter A` a stone letter, and
`banner 🧺` a wide one for the shop. Where something better is drawn by hand, its line goes."""
from pathlib import Path
from PIL import Image, ImageDraw, ImageFilter, ImageFont, ImageOps

HERE = Path(__file__).parent
SPRITES = HERE.parent / "assets/Sprites"
EMOJI = ImageFont.truetype("/usr/share/fonts/truetype/noto/NotoColorEmoji.ttf", 109)  # the size its pictures have
SIZE = 128


def emoji(text, size=SIZE):
    picture = Image.new("RGBA", (136, 128))
    ImageDraw.Draw(picture).text((0, 0), text, font=EMOJI, embedded_color=True)
    picture = picture.crop(picture.getbbox())
    return ImageOps.pad(picture, (size, size), Image.LANCZOS) if picture.width and picture.height else picture


def folk(badge):
    """A resident, and what it is known for in the corner."""
    picture = Image.open(SPRITES / "Models/Resident.png").convert("RGBA").resize((SIZE, SIZE), Image.LANCZOS)
    small = emoji(badge, 56)
    rim = Image.new("RGBA", (SIZE, SIZE))
    rim.paste((255, 255, 255, 255), (SIZE - 60, SIZE - 60), small.getchannel("A"))
    picture.alpha_composite(rim.filter(ImageFilter.GaussianBlur(2.5)))
    picture.alpha_composite(small, (SIZE - 60, SIZE - 60))
    return picture


def letter(which):
    picture = Image.new("RGBA", (SIZE, SIZE))
    draw = ImageDraw.Draw(picture)
    draw.rounded_rectangle((8, 12, 120, 122), 26, "#b98f63")
    draw.rounded_rectangle((8, 6, 120, 114), 26, "#f6deb0")
    font = ImageFont.truetype("/usr/share/fonts/truetype/noto/NotoSans-Bold.ttf", 84)
    draw.text((64, 58), which, "#7a5638", font, anchor="mm")
    return picture


def banner(what):
    """A soft sky with the thing in the middle of its smaller likes."""
    picture = Image.new("RGBA", (1000, 360))
    for y in range(360):
        t = y / 359
        picture.paste(tuple(int(a + (b - a) * t) for a, b in zip((142, 214, 232, 255), (253, 232, 196, 255))), (0, y, 1000, y + 1))
    for x, y, size in ((70, 60, 96), (210, 200, 120), (700, 190, 120), (850, 50, 96)):
        ghost = emoji(what, size)
        ghost.putalpha(ghost.getchannel("A").point(lambda a: a * 2 // 5))
        picture.alpha_composite(ghost, (x, y))
    picture.alpha_composite(emoji(what, 280), (360, 40))
    return picture


def grey(what):
    picture = emoji(what)
    plain = ImageOps.grayscale(picture.convert("RGB")).convert("RGBA")
    plain.putalpha(picture.getchannel("A").point(lambda a: a * 3 // 5))
    return plain


KINDS = {"folk": folk, "letter": letter, "banner": banner, "grey": grey}
for line in (HERE / "items.txt").read_text().splitlines():
    path, _, what = line.partition(" ")
    kind, _, rest = what.partition(" ")
    picture = KINDS[kind](rest) if rest else emoji(what)
    file = SPRITES / f"{path}.png"
    file.parent.mkdir(parents=True, exist_ok=True)
    if kind == "banner":  # the sky would show its steps
        sky = picture.convert("RGB")
        small = sky.quantize(palette=sky.quantize(255), dither=Image.Dither.FLOYDSTEINBERG)
    else:
        small = picture.quantize(255, Image.Quantize.FASTOCTREE)
    small.save(file, optimize=True)
