"""All frames of clips in a row, in a second: to see how somebody moves.

    /usr/bin/python3 art/sheet.py OUT.png Resident:MN_BS_00_Walk Snail:Snail_Happy …     a row for each clip

Below each row stands what is left of it at twenty pixels, as the player sees it from afar. --frames 12, --side turns the
figures, --with Sprout@Prop_Head hangs another model, in the same clip, on all who have that joint.
"""
import argparse
import json
import os
import struct

import numpy as np
from PIL import Image, ImageDraw

MODELS = os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "assets", "Model")
SIZE, FINE, TINY = 150, 2, 20


class Body:
    """A .glb file that can take a pose."""

    def __init__(self, name):
        data = open(os.path.join(MODELS, name + ".glb"), "rb").read()
        length = struct.unpack_from("<I", data, 12)[0]
        self.file, self.blob = json.loads(data[20:20 + length]), data[28 + length:]
        self.nodes = self.file["nodes"]
        self.parents = {c: i for i, n in enumerate(self.nodes) for c in n.get("children", [])}
        self.names = {n["name"]: i for i, n in enumerate(self.nodes)}

    def read(self, number):
        a = self.file["accessors"][number]
        view = self.file["bufferViews"][a["bufferView"]]
        wide = {"SCALAR": 1, "VEC3": 3, "VEC4": 4, "MAT4": 16}[a["type"]]
        kind = {5126: "<f4", 5123: "<u2", 5125: "<u4", 5121: "u1"}[a["componentType"]]
        return np.frombuffer(self.blob, kind, a["count"] * wide, view["byteOffset"]).reshape(a["count"], wide)

    def clip(self, name):
        return next(c for c in self.file.get("animations", []) if c["name"] == name)

    def seconds(self, name):
        return max(self.read(s["input"]).max() for s in self.clip(name)["samplers"])

    def pose(self, name, second):
        """Where every node is in the model."""
        moved = {}
        clip = self.clip(name)
        for channel in clip["channels"]:
            sampler = clip["samplers"][channel["sampler"]]
            times, values = self.read(sampler["input"])[:, 0], self.read(sampler["output"])
            if channel["target"]["path"] != "weights":
                moved[channel["target"]["node"], channel["target"]["path"]] = [
                    np.interp(second, times, values[:, k]) for k in range(values.shape[1])]
        places = {}

        def place(i):
            if i not in places:
                get = lambda path, rest: np.array(moved.get((i, path), self.nodes[i].get(path, rest)), float)
                x, y, z, w = get("rotation", (0, 0, 0, 1)) / np.linalg.norm(get("rotation", (0, 0, 0, 1)))
                turn = np.array([[1 - 2 * (y * y + z * z), 2 * (x * y - z * w), 2 * (x * z + y * w)],
                                 [2 * (x * y + z * w), 1 - 2 * (x * x + z * z), 2 * (y * z - x * w)],
                                 [2 * (x * z - y * w), 2 * (y * z + x * w), 1 - 2 * (x * x + y * y)]])
                here = np.eye(4)
                here[:3, :3], here[:3, 3] = turn * get("scale", (1, 1, 1)), get("translation", (0, 0, 0))
                places[i] = place(self.parents[i]) @ here if i in self.parents else here
            return places[i]
        return [place(i) for i in range(len(self.nodes))]

    def triangles(self, name, second):
        """Corners and colour of every triangle at that moment."""
        places = self.pose(name, second)
        for i, node in enumerate(self.nodes):
            if "mesh" not in node:
                continue
            for part in self.file["meshes"][node["mesh"]]["primitives"]:
                has = part["attributes"]
                points = np.hstack([self.read(has["POSITION"]), np.ones((self.file["accessors"][has["POSITION"]]["count"], 1))])
                if "skin" in node:
                    skin = self.file["skins"][node["skin"]]
                    binds = self.read(skin["inverseBindMatrices"]).reshape(-1, 4, 4).transpose(0, 2, 1)
                    bones = np.array([places[j] for j in skin["joints"]]) @ binds
                    moves = (bones[self.read(has["JOINTS_0"])] * self.read(has["WEIGHTS_0"])[:, :, None, None]).sum(1)
                    points = (moves @ points[:, :, None])[:, :, 0]
                else:
                    points = points @ places[i].T
                paint = self.file["materials"][part["material"]]["pbrMetallicRoughness"]["baseColorFactor"][:3]
                faces = self.read(part["indices"]).reshape(-1, 3)
                yield points[faces, :3], (self.read(has["COLOR_0"])[faces, :3].mean(1) * paint) ** (1 / 2.2)


def draw(parts, turn, tall, size):
    """A figure in the light, `tall` metres filling the height."""
    corners, colours = (np.concatenate([p[k] for p in parts]) for k in (0, 1))
    a, b = np.radians(turn), np.radians(20)
    corners = corners @ np.array([[np.cos(a), 0, np.sin(a)], [0, 1, 0], [-np.sin(a), 0, np.cos(a)]]).T
    corners = corners @ np.array([[1, 0, 0], [0, np.cos(b), -np.sin(b)], [0, np.sin(b), np.cos(b)]]).T
    normals = np.cross(corners[:, 1] - corners[:, 0], corners[:, 2] - corners[:, 0])
    normals /= np.maximum(np.linalg.norm(normals, axis=1), 1e-9)[:, None]
    light = .72 + .28 * normals @ (.4, .8, .45)
    picture = Image.new("RGB", (size * FINE, size * FINE), "#a9d977")
    pen, scale = ImageDraw.Draw(picture), size * FINE / tall
    floor = size * FINE * .86
    pen.ellipse([size * FINE / 2 - .36 * scale, floor - .12 * scale, size * FINE / 2 + .36 * scale, floor + .12 * scale], "#8fbf66")
    for i in np.argsort(corners[:, :, 2].mean(1)):
        if normals[i, 2] > 0:
            pen.polygon([(size * FINE / 2 + x * scale, floor - y * scale) for x, y, _ in corners[i]],
                        tuple(int(255 * min(1, c * light[i])) for c in colours[i]))
    return picture.resize((size, size), Image.LANCZOS)


def main():
    ask = argparse.ArgumentParser()
    ask.add_argument("out"), ask.add_argument("clips", nargs="+")
    ask.add_argument("--frames", type=int, default=12), ask.add_argument("--turn", type=float, default=-30)
    ask.add_argument("--side", action="store_const", const=-90, dest="turn")
    ask.add_argument("--tall", type=float, default=1.9), ask.add_argument("--with", dest="extra")
    order = ask.parse_args()
    high = SIZE + 30
    sheet = Image.new("RGB", (order.frames * SIZE, len(order.clips) * high), "#a9d977")
    extra, joint = order.extra.split("@") if order.extra else (None, None)
    extra = extra and Body(extra)
    for row, text in enumerate(order.clips):
        name, clip = text.split(":")
        body = Body(name)
        seconds = body.seconds(clip)
        for k in range(order.frames):
            second = seconds * k / (order.frames - 1)
            parts = list(body.triangles(clip, second))
            if extra and joint in body.names:
                base = body.pose(clip, second)[body.names[joint]]
                parts += [(p @ base[:3, :3].T + base[:3, 3], c) for p, c in extra.triangles(clip, second)]
            picture = draw(parts, order.turn, order.tall, SIZE)
            sheet.paste(picture, (k * SIZE, row * high))
            tiny = draw(parts, order.turn, order.tall, int(TINY * order.tall / 1.35))
            sheet.paste(tiny, (k * SIZE + SIZE // 2 - tiny.width // 2, row * high + SIZE))
        ImageDraw.Draw(sheet).text((4, row * high + 2), f"{clip} {seconds:.1f} s", "#2b3547")
    sheet.save(order.out)


if __name__ == "__main__":
    main()
