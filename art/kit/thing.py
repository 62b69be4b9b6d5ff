"""A low-poly thing with its colours, its joints and its clips, written as one .glb file.

    lamp = Thing("Lamp")
    lamp.add(tube(6), "wood", size=(.06, 1.6, .06))
    lamp.add(ball(1), "glow", at=(0, 1.7, 0), size=.18)
    lamp.save()

Metres, y up, the front looks towards +z, the left hand is at +x.
"""
import json
import math
import os
import struct

import numpy as np

from . import shapes
from .palette import linear, mix, rgb

MODELS = os.path.join(os.path.dirname(__file__), "..", "..", "assets", "Model")


def quaternion(degrees):
    """From turns about x, then y, then z."""
    x, y, z = (math.radians(d) / 2 for d in degrees)
    cx, sx, cy, sy, cz, sz = math.cos(x), math.sin(x), math.cos(y), math.sin(y), math.cos(z), math.sin(z)
    return (sx * cy * cz - cx * sy * sz, cx * sy * cz + sx * cy * sz,
            cx * cy * sz - sx * sy * cz, cx * cy * cz + sx * sy * sz)


def rotation(degrees):
    x, y, z = (math.radians(d) for d in degrees)
    rx = np.array([[1, 0, 0], [0, math.cos(x), -math.sin(x)], [0, math.sin(x), math.cos(x)]])
    ry = np.array([[math.cos(y), 0, math.sin(y)], [0, 1, 0], [-math.sin(y), 0, math.cos(y)]])
    rz = np.array([[math.cos(z), -math.sin(z), 0], [math.sin(z), math.cos(z), 0], [0, 0, 1]])
    return rz @ ry @ rx


def triple(value):
    return np.array([value] * 3 if np.isscalar(value) else value, float)


class Thing:
    made = {}    # every thing that was saved in this run, by name, to be put on others
    simple = {}  # what was made of them while shapes were coarse

    def __init__(self, name):
        self.name = name
        self.corners = {}    # material name: rows of corners (position, normal, colour, joints, weights, morphs)
        self.materials = {}  # material name: its own colour, which the game may change
        self.opacity = {}    # material name: how much of what is behind it is hidden, for those that one sees through
        self.glow = {}       # material name: how much light it gives by itself, from 0 to 1
        self.joints = {}     # joint name: (parent or None, place)
        self.leans = {}      # joint name: its turn, of those that don't stand upright
        self.marks = []      # named places: (name, place, turn about y, scale)
        self.clips = []
        self.from_afar = None  # the same with fewer triangles, for when it is small in the picture
        self.morphs = []     # names of the blend shapes
        self.parts = []      # shapes of their own that can be switched off: (thing, name of the node that holds them)
        self.pieces = {}     # piece name: (where it springs from or None, its corners)
        self.current = None  # the piece that is being added to

    def add(self, shape, colour, at=(0, 0, 0), turn=(0, 0, 0), size=1, smooth=False, shade=.12, joint=None,
            material="Paint", morph=None, jitter=0, blend=False, opacity=1, glow=0):
        """Adds a shape.

        colour    by name, or a function from the middle of a face to a colour, or a list with one for each face
        blend     the function gets a corner and the middle of its face, so that colours can run into each other
        smooth    rounds the shading, or a share of it; without it every face stands out
        shade     how much darker the foot is than the top: cheap and makes things sit on the ground
        joint     the joint that carries it, or a function from a point to {joint: weight}
        material  "Paint" shows the colours as they are; another name makes a material of that name and colour, which
                  the game can recolour. What is added to it with a colour of three numbers is a shade of that colour
        morph     {blend shape: function from the placed points to where they go}
        opacity   of the material, for glass and bubbles: less than 1 is seen through
        glow      of the material: how much light it gives by itself
        jitter    moves the points about by that much, for rocks and leaves
        """
        points, faces = shape
        points = np.array(points, float)
        if jitter:
            points = points + np.random.default_rng(len(points)).uniform(-jitter, jitter, points.shape)
        scale = triple(size)
        points = (points * scale) @ rotation(turn).T + triple(at)
        if shapes.coarse and np.ptp(points, axis=0).max() < .07:
            return self
        if np.prod(scale) < 0:
            faces = [f[::-1] for f in faces]

        normals = np.zeros_like(points)
        flat = []
        for face in faces:
            p = points[list(face)]
            normal = sum(np.cross(p[i] - p[0], p[i + 1] - p[0]) for i in range(1, len(face) - 1))
            flat.append(normal / (np.linalg.norm(normal) or 1))
            for i in face:
                normals[i] += normal
        normals /= np.maximum(np.linalg.norm(normals, axis=1), 1e-9)[:, None]

        low, high = points[:, 1].min(), points[:, 1].max()
        lift = (points[:, 1] - low) / max(high - low, 1e-6)
        own = material != "Paint"
        if own:
            self.materials.setdefault(material, rgb(colour) if isinstance(colour, str) else (1, 1, 1))
            if opacity < 1:
                self.opacity[material] = opacity
            if glow:
                self.glow[material] = glow
        targets = {name: move(points) for name, move in (morph or {}).items()}
        for name in targets:
            if name not in self.morphs:
                self.morphs.append(name)
        rows = self.corners.setdefault(material, [])
        for number, (face, normal) in enumerate(zip(faces, flat)):
            middle = points[list(face)].mean(0)
            paints = [colour(points[i], middle) for i in face] if blend else \
                [colour(middle) if callable(colour) else colour[number] if isinstance(colour, list) else colour] * len(face)
            paints = [(1, 1, 1) if own and isinstance(paint, str) else rgb(paint) for paint in paints]
            ring = [(i, linear(mix(paint, mix(paint, (.25, .2, .45), .55), shade * (1 - lift[i]))))
                    for i, paint in zip(face, paints)]
            for k in range(1, len(face) - 1):
                for i, tint in (ring[0], ring[k], ring[k + 1]):
                    rows.append((points[i], normal + (normals[i] - normal) * smooth, tint, self.weights(joint, points[i]),
                                 {n: t[i] - points[i] for n, t in targets.items()}))
                    self.claim(rows[-1])
        return self

    def part(self, name, holder=None):
        """A shape of its own below this thing, one of its joints or an earlier part, to be filled like any other. The game can
        switch it off, and clips move it."""
        self.parts.append((Thing(name), holder))
        return self.parts[-1][0]

    def piece(self, name, spot=None):
        """What is added from now on springs up as one: a blend shape of that name draws it together to a spot, the middle
        of its foot unless told otherwise. See grow() in building.py."""
        self.current = name
        self.pieces.setdefault(name, (spot, []))
        return self

    def claim(self, row):
        if self.current:
            self.pieces[self.current][1].append(row)

    def settle(self):
        """Now that the pieces are whole, it is clear where they spring from."""
        for name, (spot, rows) in self.pieces.items():
            points = np.array([row[0] for row in rows])
            low, high = points.min(0), points.max(0)
            spot = ((low[0] + high[0]) / 2, low[1], (low[2] + high[2]) / 2) if spot is None else spot
            for point, *_, morphs in rows:
                morphs[name] = triple(spot) - point
        self.morphs += [name for name in self.pieces if name not in self.morphs]

    def weights(self, joint, point):
        chosen = joint(point) if callable(joint) else {joint: 1.0} if joint else {}
        return tuple(sorted(((n, w) for n, w in chosen.items() if w > .004), key=lambda e: -e[1])[:4])

    def put(self, other, at=(0, 0, 0), turn=0, size=1, joint=None):
        """Stands another thing on this one, so that both are drawn as one. `turn` is about y, or about all three."""
        spin, scale = rotation((0, turn, 0) if np.isscalar(turn) else turn), triple(size)
        for material, rows in other.corners.items():
            if material != "Paint" and material not in self.materials:
                self.materials[material] = other.materials[material]
            placed = [(spin @ (p * scale) + triple(at), spin @ n, c, self.weights(joint, p), {}) for p, n, c, w, m in rows]
            self.corners.setdefault(material, []).extend(placed)
            for row in placed:
                self.claim(row)
        return self

    def joint(self, name, at, parent=None, lean=None):
        """Joints stand unturned at their place (in the model, not from the parent), so that clips fit other bodies.
        Only one at the end of its chain may lean, so that clips can squeeze it along the skin it lies in; they don't turn it."""
        self.joints[name] = (parent, triple(at))
        if lean:
            self.leans[name] = lean
        return self

    def mark(self, name, at, turn=0, size=1):
        """A named place without a picture: where something stands, or a camera looks."""
        self.marks.append((name, triple(at), turn, size))
        return self

    def clip(self, name, seconds, pose, keys=12, calls=None):
        """A clip from a function: pose(phase 0..1) answers {joint: {"turn": degrees, "move": metres, "size": scale}}
        and {"blend shape": weight} for the blend shapes; for a part both, {part: {"size": scale, "blend shape": weight}}.
        A looping clip must come back to its start at 1. With `calls`, a list of (second, operation, argument) that may be
        empty, it plays once."""
        self.clips.append((name, seconds, [pose(k / keys) for k in range(keys + 1)], calls))
        return self

    def triangles(self):
        return sum(len(rows) for rows in self.corners.values()) // 3 + sum(part.triangles() for part, _ in self.parts)

    def save(self, folder=MODELS):
        """Writes its file. What is coarse has none: it goes into that of the fine one, if that has joints."""
        Thing.made[self.name] = self
        if shapes.coarse:
            Thing.simple[self.name] = self
            return self
        if self.joints:
            self.from_afar = Thing.simple.get(self.name)
        os.makedirs(folder, exist_ok=True)
        path = os.path.join(folder, self.name + ".glb")
        Writer(self).write(path)
        print(f"{self.name:24} {self.triangles():6} triangles {os.path.getsize(path) // 1024:5} KB")
        return self


class Writer:
    """Lays a thing out as binary glTF 2.0."""

    def __init__(self, thing):
        self.thing, self.blob, self.views, self.accessors = thing, bytearray(), [], []
        self.keys = {}  # many joints rest in many clips, in the same way

    def accessor(self, rows, kind, component=5126, bounds=False, target=None):
        dtype = {5126: "<f4", 5123: "<u2", 5125: "<u4", 5121: "u1"}[component]
        data = np.ascontiguousarray(rows, dtype)
        self.blob += b"\0" * (-len(self.blob) % 4)
        view = {"buffer": 0, "byteOffset": len(self.blob), "byteLength": data.nbytes}
        if target:
            view["target"] = target
        self.blob += data.tobytes()
        self.views.append(view)
        entry = {"bufferView": len(self.views) - 1, "componentType": component, "count": len(data), "type": kind}
        if bounds:
            flat = data.reshape(len(data), -1)
            entry["min"], entry["max"] = flat.min(0).tolist(), flat.max(0).tolist()
        self.accessors.append(entry)
        return len(self.accessors) - 1

    def primitive(self, t, rows, number):
        names = list(t.joints)
        table = np.zeros((len(rows), 9 + 8 + 3 * len(t.morphs)))
        for r, (p, n, c, w, m) in zip(table, rows):
            r[:3], r[3:6], r[6:9] = p, n, c
            total = sum(x for _, x in w) or 1
            for k, (joint, weight) in enumerate(w):
                r[9 + k], r[13 + k] = names.index(joint), weight / total
            if names and not w:
                r[13] = 1
            for k, morph in enumerate(t.morphs):
                if morph in m:
                    r[17 + 3 * k:20 + 3 * k] = m[morph]
        table, index = np.unique(np.round(table, 4), axis=0, return_inverse=True)
        colours = np.hstack([table[:, 6:9], np.ones((len(table), 1))])
        attributes = {"POSITION": self.accessor(table[:, :3], "VEC3", bounds=True, target=34962),
                      "NORMAL": self.accessor(table[:, 3:6], "VEC3", target=34962),
                      "COLOR_0": self.accessor(colours, "VEC4", target=34962)}
        if names:
            attributes["JOINTS_0"] = self.accessor(table[:, 9:13], "VEC4", 5121, target=34962)
            attributes["WEIGHTS_0"] = self.accessor(table[:, 13:17], "VEC4", target=34962)
        wide = 5125 if len(table) > 65535 else 5123
        result = {"attributes": attributes, "material": number,
                  "indices": self.accessor(index.reshape(-1), "SCALAR", wide, target=34963)}
        if t.morphs:
            result["targets"] = [{"POSITION": self.pulls(table[:, 17 + 3 * k:20 + 3 * k])} for k in range(len(t.morphs))]
        return result

    def pulls(self, rows):
        """How far a blend shape moves each point. Most of them stay where they are, and are left out."""
        moved = np.flatnonzero(np.abs(rows).max(1) > 1e-5)
        if len(moved) * 2 > len(rows) or not len(moved):
            return self.accessor(rows, "VEC3", bounds=True, target=34962)
        wide = 5125 if len(rows) > 65535 else 5123
        where, what = self.accessors[self.accessor(moved, "SCALAR", wide)], self.accessors[self.accessor(rows[moved], "VEC3")]
        del self.accessors[-2:]
        self.accessors.append({"componentType": 5126, "count": len(rows), "type": "VEC3",
                               "min": rows.min(0).tolist(), "max": rows.max(0).tolist(), "sparse": {
                                   "count": len(moved), "values": {"bufferView": what["bufferView"]},
                                   "indices": {"bufferView": where["bufferView"], "componentType": wide}}})
        return len(self.accessors) - 1

    def shape(self, t, materials):
        """The mesh of a thing or of one of its parts."""
        order = sorted(t.corners)
        mesh = {"name": t.name, "primitives": [self.primitive(t, t.corners[m], materials.index(m)) for m in order]}
        if t.morphs:
            mesh["extras"], mesh["weights"] = {"targetNames": t.morphs}, [0] * len(t.morphs)
        return mesh

    def shared(self, rows, kind, bounds=False):
        """An accessor for all who have the same values."""
        rows = np.ascontiguousarray(rows, "<f4")
        if (rows.tobytes(), kind, bounds) not in self.keys:
            self.keys[rows.tobytes(), kind, bounds] = self.accessor(rows, kind, bounds=bounds)
        return self.keys[rows.tobytes(), kind, bounds]

    def animation(self, name, seconds, poses, calls, numbers, body):
        channels, samplers = [], []
        times = self.shared(np.linspace(0, seconds, len(poses)), "SCALAR", bounds=True)

        def track(node, path, values, kind):
            if np.ptp(values, axis=0).max() < 1e-5:
                values, key = values[:1], self.shared([0.0], "SCALAR", bounds=True)
            else:
                key = times
            samplers.append({"input": key, "interpolation": "LINEAR", "output": self.shared(values, kind)})
            channels.append({"sampler": len(samplers) - 1, "target": {"node": node, "path": path}})

        def weights(node, morphs, steps):
            values = np.array([[step.get(m, 0.0) for m in morphs] for step in steps])
            samplers.append({"input": times, "interpolation": "LINEAR", "output": self.shared(values.reshape(-1), "SCALAR")})
            channels.append({"sampler": len(samplers) - 1, "target": {"node": node, "path": "weights"}})

        joints = {joint: place - (self.thing.joints[parent][1] if parent else 0)
                  for joint, (parent, place) in self.thing.joints.items()}
        for joint, rest in {**joints, **{part.name: triple(0) for part, _ in self.thing.parts}}.items():
            steps = [p.get(joint, {}) for p in poses]
            if any("turn" in s for s in steps):
                track(numbers[joint], "rotation", np.array([quaternion(s.get("turn", (0, 0, 0))) for s in steps]), "VEC4")
            if any("move" in s for s in steps):
                track(numbers[joint], "translation", np.array([rest + s.get("move", (0, 0, 0)) for s in steps]), "VEC3")
            if any("size" in s for s in steps):
                track(numbers[joint], "scale", np.array([triple(s.get("size", 1)) for s in steps]), "VEC3")
        if any(m in p for p in poses for m in self.thing.morphs):
            weights(body, self.thing.morphs, poses)
        for part, _ in self.thing.parts:
            steps = [p.get(part.name, {}) for p in poses]
            if any(m in s for s in steps for m in part.morphs):
                weights(numbers[part.name], part.morphs, steps)
        clip = {"name": name, "channels": channels, "samplers": samplers}
        if calls is not None:
            clip["extras"] = {"once": True, "calls": [{"time": at, "operation": what, "argument": str(how)} for at, what, how in calls]}
        return clip

    def write(self, path):
        t = self.thing
        shapes = [t] + [part for part, _ in t.parts]
        order = sorted({name for each in shapes for name in each.corners})
        materials = []
        for name in order:
            colour = next((each.materials[name] for each in shapes if name in each.materials), (1, 1, 1))
            opacity = next((each.opacity[name] for each in shapes if name in each.opacity), 1)
            materials.append({"name": name, "pbrMetallicRoughness": {
                "baseColorFactor": [*linear(colour), opacity], "metallicFactor": 0, "roughnessFactor": .85}})
            if opacity < 1:
                materials[-1]["alphaMode"] = "BLEND"
            glow = next((each.glow[name] for each in shapes if name in each.glow), 0)
            if glow:
                brightest = max(linear(colour))
                materials[-1]["emissiveFactor"] = [part / brightest * glow for part in linear(colour)]
        nodes, numbers = [{"name": t.name}], {}
        gltf = {"asset": {"version": "2.0", "generator": "Brinefold art kit"}, "scene": 0,
                "scenes": [{"name": t.name, "nodes": [0]}], "nodes": nodes, "materials": materials}
        children = []
        for each in shapes:
            each.settle()
        if order:
            gltf["meshes"] = []
        if t.corners:
            gltf["meshes"].append(self.shape(t, order))
            if t.from_afar:
                gltf["meshes"].append(self.shape(t.from_afar, order))
                gltf["meshes"][0].setdefault("extras", {})["fromAfar"] = 1
            children.append(len(nodes))
            nodes.append({"name": "Body", "mesh": 0})
        body = len(nodes) - 1
        for name, (parent, place) in t.joints.items():
            numbers[name] = len(nodes)
            nodes.append({"name": name, "translation": (place - (t.joints[parent][1] if parent else 0)).tolist()})
            if name in t.leans:
                nodes[-1]["rotation"] = quaternion(t.leans[name])
            (nodes[numbers[parent]].setdefault("children", []) if parent else children).append(numbers[name])
        joints = list(numbers.values())
        for part, holder in t.parts:
            if holder and holder not in numbers:
                numbers[holder] = len(nodes)
                children.append(len(nodes))
                nodes.append({"name": holder})
            numbers[part.name] = len(nodes)
            (nodes[numbers[holder]].setdefault("children", []) if holder else children).append(len(nodes))
            nodes.append({"name": part.name})
            if part.corners:
                nodes[-1]["mesh"] = len(gltf["meshes"])
                gltf["meshes"].append(self.shape(part, order))
        if t.joints:
            binds = np.tile(np.eye(4), (len(t.joints), 1, 1))
            for matrix, (name, (_, place)) in zip(binds, t.joints.items()):
                matrix[3, :3] = -place  # stored column by column
                if name in t.leans:
                    matrix[:, :3] = matrix[:, :3] @ rotation(t.leans[name])
            gltf["skins"] = [{"name": t.name, "joints": joints,
                              "inverseBindMatrices": self.accessor(binds.reshape(-1, 16), "MAT4")}]
            nodes[body]["skin"] = 0
        for name, place, turn, size in t.marks:
            children.append(len(nodes))
            node = {"name": name, "translation": place.tolist()}
            if turn:
                node["rotation"] = quaternion((0, turn, 0))
            if size != 1:
                node["scale"] = triple(size).tolist()
            nodes.append(node)
        if children:
            nodes[0]["children"] = children
        if t.clips:
            gltf["animations"] = [self.animation(*clip, numbers, body) for clip in t.clips]
        gltf["accessors"], gltf["bufferViews"] = self.accessors, self.views
        self.blob += b"\0" * (-len(self.blob) % 4)
        gltf["buffers"] = [{"byteLength": len(self.blob)}]
        text = json.dumps(gltf, separators=(",", ":")).encode()
        text += b" " * (-len(text) % 4)
        with open(path, "wb") as file:
            file.write(struct.pack("<III", 0x46546C67, 2, 28 + len(text) + len(self.blob)))
            file.write(struct.pack("<II", len(text), 0x4E4F534A) + text)
            file.write(struct.pack("<II", len(self.blob), 0x004E4942) + self.blob)
