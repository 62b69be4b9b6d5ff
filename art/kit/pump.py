"""The pump of the diver's pool: models/passers_by.py builds it, and models/workers.py has him work it, at the same pace."""
import math

from .posing import ease

SECONDS = 6.4          # that he pumps
PLACE = (0, .98, 3.5)  # where the lever turns, in the pool
LONG = .62             # from there to the handle
STANDS = (0, .16, 2.28)  # where he does, looking at it
LARGE = 1.3            # he is larger than others


def stroke(t):
    """How far the lever is raised, in degrees: eight times down and up, harder and harder."""
    work = ease(t, .5, 1.0) * (1 - ease(t, 5.5, 5.9))
    return 4 + work * (4 + 15 * math.cos(2 * math.pi * (t - .5) / .62)) * (.75 + .05 * t)


def handle(t):
    """Where he sees the handle."""
    a = math.radians(stroke(t))
    y, z = PLACE[1] + LONG * math.sin(a), PLACE[2] - LONG * math.cos(a)
    return (y - STANDS[1]) / LARGE, (z - STANDS[2]) / LARGE
