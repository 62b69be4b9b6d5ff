"""The outer shape of the whale's body, which its face and its island lean on. The sea stands at y = 0."""
import numpy as np

from .shapes import smooth_line

# z, half width, half height, height of the middle, height where the white belly begins
STATIONS = smooth_line([
    (-53, 1.3, 1.2, 9.4, 8.6), (-46, 2.6, 2.5, 7.4, 5.8), (-38, 5.4, 4.9, 5.0, 2.0), (-30, 9.6, 8.0, 3.2, -1.0),
    (-20, 14.2, 10.8, 2.3, -2.0), (-8, 17.6, 12.4, 2.0, -1.5), (4, 19.0, 13.0, 2.0, -.8), (15, 19.0, 13.0, 1.9, .0),
    (25, 17.4, 12.0, 1.6, 1.1), (33, 13.8, 9.7, 1.3, 1.7), (38.5, 9.4, 6.8, 1.2, 1.6), (41.6, 5.0, 3.8, 1.2, 1.4),
    (42.9, .1, .1, 1.2, 1.2)], 6) + (0, 0, 0, 1.8, 1.8)
POWER = 2.35


def station(z):
    """Half width, half height, middle and belly line at a place along the body."""
    return [np.interp(z, STATIONS[:, 0], STATIONS[:, k]) for k in (1, 2, 3, 4)]


def side(z, y):
    """How far the flank stands from the middle at that height."""
    w, h, c, _ = station(z)
    return w * max(0.0, 1 - min(1.0, abs((y - c) / h)) ** POWER) ** (1 / POWER)


def top(x, z):
    """The height of the back."""
    w, h, c, _ = station(z)
    return c + h * max(0.0, 1 - min(1.0, abs(x / w)) ** POWER) ** (1 / POWER)


def onto(p):
    """The place of the skin that a point near it belongs to."""
    w, h, c, _ = station(p[2])
    far = (abs(p[0] / w) ** POWER + abs((p[1] - c) / h) ** POWER) ** (1 / POWER)
    return np.array([p[0] / far, c + (p[1] - c) / far, p[2]])


def around(z, degrees):
    """A place of the skin: 0 is the left flank, 90 the middle of the back, 180 the right flank."""
    w, h, c, _ = station(z)
    a = np.radians(degrees)
    return onto(np.array([w * np.cos(a), c + h * np.sin(a), z]))


def ring(z, above, below):
    """The points around the body at z: `above` pieces of back from left to right, then `below` pieces of belly."""
    w, h, c, belly = station(z)
    s = np.clip((belly - c) / h, -.9, .9)
    edge = np.arcsin(np.sign(s) * abs(s) ** (POWER / 2))
    angles = np.concatenate([np.linspace(edge, np.pi - edge, above + 1)[:-1],
                             np.linspace(np.pi - edge, 2 * np.pi + edge, below + 1)[:-1]])
    cos, sin = np.cos(angles), np.sin(angles)
    return np.stack([w * np.sign(cos) * abs(cos) ** (2 / POWER), c + h * np.sign(sin) * abs(sin) ** (2 / POWER),
                     np.full(len(angles), z)], 1)


def outwards(z, y):
    """The direction that the left flank faces."""
    x, e = side(z, y), .05
    along = np.array([side(z + e, y) - x, 0, e])
    up = np.array([side(z, y + e) - x, e, 0])
    normal = np.cross(along, up)
    normal *= np.sign(normal[0]) or 1
    return normal / np.linalg.norm(normal)
