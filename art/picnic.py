"""The picnic of the cards: its blanket on the meadow, and the back of a card."""
import icons  # noqa: F401  what it draws can be part of a drawing
from kit.icons import *
from kit.palette import mix

WIDE, HIGH = 1056, 1056


def blanket():
    """A cloth with a wide check and fringes, on grass that it presses down a little."""
    left, top, count = 12, 40, 10
    right, low = left + WIDE - 24, top + HIGH - 80
    cloth = (f"M{left} {top + 20}Q{left} {top} {left + 20} {top}Q{WIDE / 2} {top + 8} {right - 20} {top}Q{right} {top} {right} {top + 20}"
             f"Q{right - 7} {HIGH / 2} {right} {low - 20}Q{right} {low} {right - 20} {low}Q{WIDE / 2} {low - 8} {left + 20} {low}Q{left} {low} {left} {low - 20}"
             f"Q{left + 7} {HIGH / 2} {left} {top + 20}z")
    red, pale = css("coral"), css("wall")
    wide, high = (right - left) / (2 * count + 1), (low - top) / (2 * count + 1)
    check = "".join(f'<path d="{"".join(lines)}" fill="{red}" opacity=".3"/>' for lines in (
        [bar(left + (2 * k + 1) * wide, 0, wide, HIGH, 0) for k in range(count)], [bar(0, top + (2 * k + 1) * high, WIDE, high, 0) for k in range(count)]))
    threads = "".join(f"M{left + 16 + k * 16} {y}q{(k * 7 % 5) - 2} {s * 14} {(k * 5 % 9) - 4} {s * 24}" for k in range(int((right - left - 16) / 16)) for y, s in ((top + 6, -1), (low - 6, 1)))
    return (f'<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 {WIDE} {HIGH}"><defs><clipPath id="cloth"><path d="{cloth}"/></clipPath>'
            f'<filter id="soft" x="-5%" y="-5%" width="110%" height="112%"><feGaussianBlur stdDeviation="7"/></filter></defs>'
            f'<path d="{cloth}" fill="#2f5a35" opacity=".34" transform="translate(0 13)" filter="url(#soft)"/>'
            f'<path d="{threads}" fill="none" stroke="{css(mix("wall", "coral", .22))}" stroke-width="6" stroke-linecap="round"/>'
            f'<g clip-path="url(#cloth)"><rect width="{WIDE}" height="{HIGH}" fill="{pale}"/>{check}</g>'
            f'<path d="{cloth}" fill="none" stroke="{css(mix("coral", "white", .25))}" stroke-width="8"/>'
            f'<path d="{cloth}" fill="none" stroke="#fffdf6" stroke-width="4" stroke-dasharray="14 12" transform="translate({WIDE * .014} {HIGH * .014}) scale(.972)" opacity=".9"/></svg>')


# All cards look alike from behind: the whale, on water.
back = Icon("CardBack").flat(bar(0, 0, 100, 128, 11), mix("teal", "white", .08))
for row in range(9):
    for k in range(-1, 7):
        x, y = 16 * k + 8 * (row % 2) + 10, 16 * row
        back.line(f"M{x - 8} {y}A8 8 0 0 0 {x + 8} {y}", mix("teal", "white", .5), 1.7, opacity=.55)
back.flat(circle(50, 64, 36), "white").flat(circle(50, 64, 31), mix("teal", "white", .6)).put("Whale", 50, 62, 50)
draw(back.svg(100), "Picnic/CardBack", 320)
draw(blanket(), "Picnic/Blanket", HIGH)
