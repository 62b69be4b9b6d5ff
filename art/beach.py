"""The beach of the screens about treasures, seen from above, and the wave that runs up on it."""
import math
import random

from kit.icons import draw

WIDTH, HEIGHT = 1080, 620
SEA, SAND, WET = "#8ed8e4", "#fdeec8", "#f3dba6"


def line(y, high, long, shift):
    """The edge of a wave across the picture."""
    return " ".join(f"{x:.0f},{y + high * math.sin(x / long + shift) + high * .4 * math.sin(x / long * 2.3 + 1):.0f}" for x in range(-20, WIDTH + 40, 20))


def below(y, high, long, shift, colour, to=HEIGHT, opacity=1.0):
    return f'<polygon points="{line(y, high, long, shift)} {WIDTH + 20},{to} -20,{to}" fill="{colour}" opacity="{opacity}"/>'


def shell(x, y, size, turn, colour, edge):
    ribs = "".join(f'<path d="M0 26L{18 * k} -22" stroke="{edge}" stroke-width="4" stroke-linecap="round"/>' for k in (-1, 0, 1))
    return f'<g transform="translate({x} {y}) rotate({turn}) scale({size})"><path d="M0 30L-34 -8A34 30 0 0 1 34 -8Z" fill="{colour}"/>{ribs}</g>'


def starfish(x, y, size, turn):
    arms = " ".join(f"{(34 if k % 2 == 0 else 15) * math.sin(math.pi * k / 5):.1f},{(34 if k % 2 == 0 else 15) * math.cos(math.pi * k / 5):.1f}" for k in range(10))
    return f'<polygon transform="translate({x} {y}) rotate({turn}) scale({size})" points="{arms}" fill="#f58b8b" stroke="#f58b8b" stroke-width="10" stroke-linejoin="round"/>'


def picture(*shapes):
    return f'<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 {WIDTH} {HEIGHT}"><clipPath id="c"><path d="M0 {HEIGHT}V64A64 64 0 0 1 64 0H{WIDTH - 64}A64 64 0 0 1 {WIDTH} 64V{HEIGHT}z"/></clipPath><g clip-path="url(#c)">{"".join(shapes)}</g></svg>'


dice = random.Random(4)
grains = "".join(f'<circle cx="{dice.uniform(0, WIDTH):.0f}" cy="{dice.uniform(370, HEIGHT - 14):.0f}" r="{dice.uniform(2, 4):.1f}" fill="#ecd199"/>' for _ in range(90))
glints = "".join(f'<path d="M{x} {y}q{w / 2} -12 {w} 0" stroke="#d5f3f5" stroke-width="8" stroke-linecap="round" fill="none"/>' for x, y, w in ((90, 150, 70), (770, 60, 60), (930, 170, 80), (360, 200, 60), (640, 190, 44), (190, 60, 50)))
draw(picture(f'<rect width="{WIDTH}" height="{HEIGHT}" fill="{SEA}"/>', below(120, 12, 150, 0, "#a3e1e8"), below(215, 14, 170, 2, "#bcebed"), glints,
             below(325, 16, 190, 1, WET), below(378, 16, 190, 1.2, SAND), grains,
             shell(962, 470, .9, 24, "#fbd0c2", "#ef9f8d"), shell(70, 560, .7, -30, "#fff8ea", "#e2cfa4"), starfish(120, 430, .95, 14), starfish(1010, 585, .6, 50)),
     "Beach/Beach", HEIGHT)
sea = f'<polygon points="{line(318, 16, 190, 1)} {WIDTH + 20},250 -20,250" fill="#bcebed"/>'  # which comes along
edges = "".join(f'<polyline points="{line(y, 16, 190, 1)}" fill="none" stroke="#ffffff" stroke-width="{wide}" opacity="{opacity}"/>' for y, wide, opacity in ((318, 26, 1), (286, 9, .7)))
draw(picture(sea, edges), "Beach/Foam", HEIGHT)
