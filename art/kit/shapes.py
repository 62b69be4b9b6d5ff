"""Plain shapes for low-poly things: points and faces, one metre or so in size, y up, front towards +z.

Each function answers (points, faces); faces are tuples of point numbers, counter-clockwise seen from outside.
"""
import math

import numpy as np

coarse = False  # makes everything with far fewer faces, to be seen from afar


def box(round=0.0):
    """A cube from -0.5 to 0.5; `round` cuts the edges off by that much, which makes it look like a toy block."""
    if not round or coarse:
        points = [(x, y, z) for x in (-.5, .5) for y in (-.5, .5) for z in (-.5, .5)]
        return np.array(points), [(0, 1, 3, 2), (4, 6, 7, 5), (0, 4, 5, 1), (2, 3, 7, 6), (0, 2, 6, 4), (1, 5, 7, 3)]
    inner, points, number = .5 - round, [], {}
    for corner in [(x, y, z) for x in (-1, 1) for y in (-1, 1) for z in (-1, 1)]:
        for axis in range(3):
            number[corner, axis] = len(points)
            points.append([s * (.5 if i == axis else inner) for i, s in enumerate(corner)])
    faces = []
    for axis in range(3):
        u, v = [i for i in range(3) if i != axis]
        for side in (-1, 1):
            loop = []
            for a, b in ((-1, -1), (1, -1), (1, 1), (-1, 1)):
                corner = [0, 0, 0]
                corner[axis], corner[u], corner[v] = side, a, b
                loop.append(number[tuple(corner), axis])
            faces.append(tuple(loop))
        for a in (-1, 1):
            for b in (-1, 1):
                low, high = [0, 0, 0], [0, 0, 0]
                low[axis], high[axis] = -1, 1
                low[u] = high[u] = a
                low[v] = high[v] = b
                low, high = tuple(low), tuple(high)
                faces.append((number[low, u], number[high, u], number[high, v], number[low, v]))
    faces += [tuple(number[c, i] for i in range(3)) for c in {c for c, _ in number}]
    return outward(np.array(points), faces)


def outward(points, faces):
    """Turns the faces of a body around its origin so that all look outwards."""
    out = []
    for face in faces:
        p = points[list(face)]
        normal = np.cross(p[1] - p[0], p[2] - p[0])
        out.append(face if normal @ p.mean(0) >= 0 else face[::-1])
    return points, out


def ball(detail=1):
    """A round thing of radius 1 from 20 · 4^detail triangles."""
    detail = 0 if coarse else detail
    g = (1 + 5 ** .5) / 2
    points = [np.array(p) / math.hypot(1, g) for p in
              [(-1, g, 0), (1, g, 0), (-1, -g, 0), (1, -g, 0), (0, -1, g), (0, 1, g), (0, -1, -g), (0, 1, -g),
               (g, 0, -1), (g, 0, 1), (-g, 0, -1), (-g, 0, 1)]]
    faces = [(0, 11, 5), (0, 5, 1), (0, 1, 7), (0, 7, 10), (0, 10, 11), (1, 5, 9), (5, 11, 4), (11, 10, 2), (10, 7, 6),
             (7, 1, 8), (3, 9, 4), (3, 4, 2), (3, 2, 6), (3, 6, 8), (3, 8, 9), (4, 9, 5), (2, 4, 11), (6, 2, 10),
             (8, 6, 7), (9, 8, 1)]
    for _ in range(detail):
        middles, finer = {}, []

        def middle(a, b):
            key = (min(a, b), max(a, b))
            if key not in middles:
                p = points[a] + points[b]
                middles[key] = len(points)
                points.append(p / np.linalg.norm(p))
            return middles[key]
        for a, b, c in faces:
            ab, bc, ca = middle(a, b), middle(b, c), middle(c, a)
            finer += [(a, ab, ca), (b, bc, ab), (c, ca, bc), (ab, bc, ca)]
        faces = finer
    return np.array(points), faces


def turned(profile, sides=8, start=0.0):
    """What a lathe makes of (radius, height) pairs, listed from the bottom up. Radius 0 closes an end."""
    sides = min(sides, 8) if coarse else sides
    points, rows = [], []
    for radius, height in profile:
        if radius == 0:
            rows.append([len(points)] * sides)
            points.append((0, height, 0))
        else:
            rows.append(list(range(len(points), len(points) + sides)))
            points += [(radius * math.sin(start + 2 * math.pi * i / sides), height,
                        radius * math.cos(start + 2 * math.pi * i / sides)) for i in range(sides)]
    return np.array(points, float), skin(rows)


def skin(rows, closed=True):
    """The faces between rows of point numbers (each row counter-clockwise seen from above, rows from the bottom up)."""
    faces = []
    for low, high in zip(rows, rows[1:]):
        for i in range(len(low) if closed else len(low) - 1):
            j = (i + 1) % len(low)
            face = tuple(dict.fromkeys((low[i], low[j], high[j], high[i])))
            if len(face) > 2:
                faces.append(face)
    return faces


def gleam(radius, around, low, high, wide):
    """A streak of light on what a lathe made, so many degrees around it; `radius` says how wide that is at a height."""
    rows, points = [], []
    for k, y in enumerate(np.linspace(low, high, 7)):
        half, r = wide * math.sin(math.pi * (k + .35) / 6.7) ** .6, radius(y)
        rows.append([len(points), len(points) + 1])
        points += [(r * math.sin(a), y, r * math.cos(a)) for a in (math.radians(around) - half, math.radians(around) + half)]
    return points, skin(rows, closed=False)


def cone(sides=7, top=0.0):
    """Radius 1 at the foot, height 1, `top` is the radius at the top."""
    return turned([(0, 0), (1, 0), (top, 1)] + ([(0, 1)] if top else []), sides)


def tube(sides=8, top=1.0):
    return cone(sides, top)


def slab(outline, thickness=1.0, round=0.0):
    """A flat plate: the (x, y) outline, counter-clockwise seen from the front, pushed back and forth along z."""
    flat, round = np.array(outline, float), 0 if coarse else round
    n, half = len(flat), thickness / 2
    layers = [(flat, -half), (flat, half)]
    if round:
        inner = flat.mean(0) + (flat - flat.mean(0)) * (1 - round)
        layers = [(inner, -half), (flat, -half * .4), (flat, half * .4), (inner, half)]
    points = np.array([(x, y, z) for layer, z in layers for x, y in layer])
    rows = [list(range(k * n, k * n + n)) for k in range(len(layers))]
    faces = [(a[i], a[(i + 1) % n], b[(i + 1) % n], b[i]) for a, b in zip(rows, rows[1:]) for i in range(n)]
    ahead, behind = np.roll(flat, -1, 0) - flat, flat - np.roll(flat, 1, 0)
    if (behind[:, 0] * ahead[:, 1] - behind[:, 1] * ahead[:, 0]).min() > -1e-9:
        return points, faces + [tuple(rows[-1]), tuple(rows[0][::-1])]
    # An outline with dents, like a star's, is filled from its middle.
    hubs = [(*flat.mean(0), -half), (*flat.mean(0), half)]
    low, high = len(points), len(points) + 1
    faces += [(high, rows[-1][i], rows[-1][(i + 1) % n]) for i in range(n)]
    faces += [(low, rows[0][(i + 1) % n], rows[0][i]) for i in range(n)]
    return np.vstack([points, hubs]), faces


def prism(width=1.0, height=1.0, depth=1.0, overhang=0.0):
    """A saddle roof standing on y = 0, its ridge along z."""
    w, d = width / 2, depth / 2
    return slab([(-w, 0), (w, 0), (overhang, height), (-overhang, height)] if overhang else
                [(-w, 0), (w, 0), (0, height)], depth)


def hose(path, radius, sides=6):
    """A round bar along a path of points; `radius` is a number or one for each point."""
    sides = min(sides, 3) if coarse else sides
    path = np.array(path, float)
    radii = [radius] * len(path) if np.isscalar(radius) else radius
    points, rows = [], []
    side = None
    for i, (p, r) in enumerate(zip(path, radii)):
        ahead = path[min(i + 1, len(path) - 1)] - path[max(i - 1, 0)]
        ahead /= np.linalg.norm(ahead)
        if side is None:
            side = np.cross(ahead, (0, 0, 1) if abs(ahead[2]) < .9 else (1, 0, 0))
        side = side - ahead * (side @ ahead)
        side /= np.linalg.norm(side)
        up = np.cross(ahead, side)
        rows.append(list(range(len(points), len(points) + sides)))
        points += [p + r * (side * math.cos(a) + up * math.sin(a)) for a in np.arange(sides) * 2 * math.pi / sides]
    return np.array(points), skin(rows) + [tuple(rows[0][::-1]), tuple(rows[-1])]


def ring(radius=1.0, thickness=.2, sides=12, section=6):
    """A lying ring."""
    sides, section = (min(sides, 7), 3) if coarse else (sides, section)
    points, rows = [], []
    for i in range(sides):
        a = 2 * math.pi * i / sides
        rows.append(list(range(len(points), len(points) + section)))
        for k in range(section):
            b = 2 * math.pi * k / section
            r = radius + thickness * math.cos(b)
            points.append((r * math.sin(a), thickness * math.sin(b), r * math.cos(a)))
    return np.array(points), skin([r[::-1] for r in rows] + [rows[0][::-1]])


def wing(sections):
    """A fin, leaf or wing that grows along x. A section is (x, y, front z, back z, thickness), from the root out."""
    points, rows = [], []
    outline = ((0, 0), (.5, -.45), (1, 0), (.5, .45)) if coarse else ((0, 0), (.3, -.5), (.7, -.34), (1, 0), (.7, .34), (.3, .5))
    for x, y, front, back, thick in sections[::2] + sections[-1:] if coarse and len(sections) == 4 else sections:
        rows.append(list(range(len(points), len(points) + len(outline))))
        for share, up in outline:
            points.append((x, y + up * thick, front + (back - front) * share))
    return np.array(points, float), skin(rows) + [tuple(rows[0][::-1]), tuple(rows[-1])]


def smooth_line(points, steps):
    """A curve through the points (Catmull-Rom), `steps` pieces between each two."""
    p = np.array(points, float)
    p = np.vstack([2 * p[0] - p[1], p, 2 * p[-1] - p[-2]])
    out = []
    for a, b, c, d in zip(p, p[1:], p[2:], p[3:]):
        for t in np.arange(steps) / steps:
            out.append(.5 * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t ** 2 + (3 * b - a - 3 * c + d) * t ** 3))
    return np.array(out + [p[-2]])


def split(shape, between):
    """Puts a point on every edge for which between(a, b) answers one, and cuts the faces there. No gaps open."""
    points, known, out = [np.array(p, float) for p in shape[0]], {}, []

    def middle(i, j):
        key = (min(i, j), max(i, j))
        if key not in known:
            new = between(points[key[0]], points[key[1]])
            known[key] = None if new is None else len(points)
            if new is not None:
                points.append(np.array(new, float))
        return known[key]

    for face in shape[1]:
        for k in range(1, len(face) - 1):
            a, b, c = face[0], face[k], face[k + 1]
            cut = lambda turn: [middle(*turn[:2]) is not None, middle(*turn[1:]) is not None]
            a, b, c = max(((a, b, c), (b, c, a), (c, a, b)), key=cut)  # the edges that are cut come first
            ab, bc, ca = middle(a, b), middle(b, c), middle(c, a)
            if ab is None:
                out.append((a, b, c))
            elif bc is None:
                out += [(a, ab, c), (ab, b, c)]
            elif ca is None:
                out += [(ab, b, bc), (a, ab, bc), (a, bc, c)]
            else:
                out += [(a, ab, ca), (ab, b, bc), (bc, c, ca), (ab, bc, ca)]
    return np.array(points), out


def two_sided(shape, thick=.015):
    """Gives an open sheet a back, a little behind its front, so that it can be seen from both sides."""
    points, faces = np.array(shape[0], float), list(shape[1])
    normals = np.zeros_like(points)
    for face in faces:
        p = points[list(face)]
        for i in face:
            normals[i] += np.cross(p[1] - p[0], p[2] - p[0])
    normals /= np.maximum(np.linalg.norm(normals, axis=1), 1e-9)[:, None]
    n = len(points)
    return np.vstack([points, points - normals * thick]), faces + [tuple(n + i for i in (f[0], *f[:0:-1])) for f in faces]
