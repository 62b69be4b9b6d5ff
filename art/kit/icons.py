"""Icons in one hand: soft shapes with a darker lower edge and a touch of light, drawn on a field of 128 × 128."""
import math
import os
import subprocess
import tempfile

from .palette import mix, rgb

SPRITES = os.path.join(os.path.dirname(__file__), "..", "..", "assets", "Sprites")


def css(colour):
    return "#" + "".join(f"{round(c * 255):02x}" for c in rgb(colour))


def circle(x, y, r, ry=None):
    ry = ry or r
    return f"M{x - r} {y}a{r} {ry} 0 1 0 {2 * r} 0a{r} {ry} 0 1 0 {-2 * r} 0z"


def bar(x, y, w, h, r=8):
    """A rounded rectangle from its upper left corner."""
    r = min(r, w / 2, h / 2)
    return (f"M{x + r} {y}h{w - 2 * r}a{r} {r} 0 0 1 {r} {r}v{h - 2 * r}a{r} {r} 0 0 1 {-r} {r}h{2 * r - w}"
            f"a{r} {r} 0 0 1 {-r} {-r}v{2 * r - h}a{r} {r} 0 0 1 {r} {-r}z")


def star(x, y, r, points=5, inner=.52, round=0):
    corner = [(x + q * math.sin(math.pi * k / points), y - q * math.cos(math.pi * k / points))
              for k, q in enumerate([r, r * inner] * points)]
    return "M" + "L".join(f"{a:.1f} {b:.1f}" for a, b in corner) + "z"


class Icon:
    """Collects shapes, then writes them as a picture with a clear background."""
    count = 0
    known = {}  # by name, so that one picture can be part of another

    def __init__(self, name, size=128):
        self.name, self.size, self.body, self.defs = name, size, [], []
        Icon.known[name] = self

    def solid(self, path, colour, depth=7, round=0, turn=0, light=False):
        """A toy-like piece: its lower edge is darker by `depth`, `round` softens its corners."""
        Icon.count += 1
        n = f"c{Icon.count}"
        edge = f' stroke-width="{round}" stroke-linejoin="round"' if round else ""
        dark = css(mix(mix(colour, "ink", .16), "bark", .18))
        spin = f' transform="rotate({turn} 64 64)"' if turn else ""
        stroke = lambda c: f' stroke="{c}"{edge}' if round else ""
        self.defs.append(f'<mask id="{n}"><path d="{path}" fill="#fff"{stroke("#fff")}/></mask>')
        piece = (f'<path d="{path}" fill="{dark}"{stroke(dark)}/>'
                 f'<g mask="url(#{n})"><path d="{path}" fill="{css(colour)}"{stroke(css(colour))} transform="translate(0 {-depth})"/>')
        if light:
            piece += f'<path d="{path}" fill="#fff" opacity=".28" transform="translate(-9 {-depth - 12}) scale(.98)"/>' \
                     f'<path d="{path}" fill="{css(colour)}" transform="translate(0 {-depth + 3})"/>'
        self.body.append(f"<g{spin}>{piece}</g></g>")
        return self

    def flat(self, path, colour, opacity=1, turn=0):
        spin = f' transform="rotate({turn} 64 64)"' if turn else ""
        self.body.append(f'<path d="{path}" fill="{css(colour)}" opacity="{opacity}"{spin}/>')
        return self

    def line(self, path, colour, width=9, turn=0, opacity=1):
        spin = f' transform="rotate({turn} 64 64)"' if turn else ""
        self.body.append(f'<path d="{path}" fill="none" stroke="{css(colour)}" stroke-width="{width}" stroke-linecap="round" '
                         f'stroke-linejoin="round" opacity="{opacity}"{spin}/>')
        return self

    def glow(self, x, y, r, colour, opacity=.8):
        """A soft light around what follows."""
        Icon.count += 1
        stops = "".join(f'<stop offset="{at}" stop-color="{css(colour)}" stop-opacity="{share * opacity}"/>'
                        for at, share in ((.55, 1), (.78, .35), (1, 0)))
        self.defs.append(f'<radialGradient id="g{Icon.count}">{stops}</radialGradient>')
        self.body.append(f'<circle cx="{x}" cy="{y}" r="{r}" fill="url(#g{Icon.count})"/>')
        return self

    def shine(self, x, y, rx=11, ry=7, turn=-35, opacity=.65):
        self.body.append(f'<ellipse cx="{x}" cy="{y}" rx="{rx}" ry="{ry}" fill="#fff" opacity="{opacity}" '
                         f'transform="rotate({turn} {x} {y})"/>')
        return self

    def put(self, name, x, y, size, turn=0, opacity=1):
        """Another icon, as small as `size`, its middle at x, y."""
        other, scale = Icon.known[name], size / 128
        self.defs += [d for d in other.defs if d not in self.defs]
        self.body.append(f'<g transform="translate({x} {y}) rotate({turn}) scale({scale:.3f}) translate(-64 -64)" opacity="{opacity}">{"".join(other.body)}</g>')
        return self

    def face(self, x, y, apart=18, size=1.0, mouth="smile"):
        """Eyes, cheeks and a small mouth, the way all folk have them."""
        for s in (-1, 1):
            self.flat(circle(x + s * apart, y, 5.5 * size, 7 * size), "ink").flat(circle(x + s * apart + 1.8 * size, y - 2.6 * size, 2 * size), "white")
            self.flat(circle(x + s * (apart + 11 * size), y + 11 * size, 6 * size, 4 * size), "blush")
        if mouth == "smile":
            self.line(f"M{x - 6 * size} {y + 9 * size}Q{x} {y + 15 * size} {x + 6 * size} {y + 9 * size}", "ink", 4 * size)
        return self

    def svg(self, width=None):
        return (f'<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 {width or self.size} {self.size}">'
                f'<defs>{"".join(self.defs)}</defs>{"".join(self.body)}</svg>')

    def save(self, folder="Icons", pixels=192):
        draw(self.svg(), os.path.join(folder, self.name), pixels)
        return self


def draw(svg, name, height):
    path = os.path.join(SPRITES, name + ".png")
    os.makedirs(os.path.dirname(path), exist_ok=True)
    with tempfile.NamedTemporaryFile("w", suffix=".svg") as file:
        file.write(svg)
        file.flush()
        subprocess.run(["rsvg-convert", "-h", str(height), "-o", path, file.name], check=True)
