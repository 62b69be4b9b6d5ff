"""Blender's part of the films and of the small pictures. film.py and items.py start it.

The light is simple, so that few samples give clean pictures.
"""
import csv
import json
import math
import os
import random
import sys

import bpy
import numpy
from mathutils import Matrix, Vector

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
sys.dont_write_bytecode = True
import preview  # noqa: E402
from kit.island_shape import height  # noqa: E402
from kit.palette import linear  # noqa: E402

PACE = 16  # pictures a second
PORTRAIT = -.13, -1, .05  # from where one looks at a face
with open(os.path.join(preview.MODELS, "..", "tables", "Character_Prop.csv"), encoding="utf-8-sig") as table:
    CLOTHES = list(csv.DictReader(table))


def clean(scene, samples, glow=.45):
    """One hard sun, and a soft glow of everything's own colour in place of the sky's light: no noise."""
    sun = bpy.data.lights.new("sun", "SUN")
    sun.energy, sun.color, sun.angle = 2.3, (1, .92, .78), 0
    holder = bpy.data.objects.new("sun", sun)
    holder.rotation_euler = [math.radians(a) for a in (46, 6, -35)]
    scene.collection.objects.link(holder)
    for o in [o for o in bpy.data.objects if o.type == "MESH"]:
        o.visible_diffuse = o.visible_glossy = False  # their glow on each other would be all noise
    cycles = scene.cycles
    scene.render.engine = "CYCLES"
    cycles.samples, cycles.use_denoising, cycles.max_bounces, cycles.diffuse_bounces = samples, False, 0, 0
    cycles.transparent_max_bounces, cycles.use_adaptive_sampling = 16, False
    scene.render.use_persistent_data = True
    scene.view_settings.view_transform = "Standard"
    for paint in bpy.data.materials:
        tree = paint.node_tree
        surface = tree and tree.nodes.get("Principled BSDF")
        if not surface:
            continue
        paint.cycles.sample_as_light = False
        surface.inputs["Specular"].default_value = 0
        # From above comes more light than from below.
        side, split, height = (tree.nodes.new(n) for n in ("ShaderNodeNewGeometry", "ShaderNodeSeparateXYZ", "ShaderNodeMath"))
        height.operation, height.inputs[1].default_value, height.inputs[2].default_value = "MULTIPLY_ADD", .12, glow
        tree.links.new(side.outputs["Normal"], split.inputs[0])
        tree.links.new(split.outputs["Z"], height.inputs[0])
        tree.links.new(height.outputs[0], surface.inputs["Emission Strength"])
        colour = surface.inputs["Base Color"]
        if colour.is_linked:
            tree.links.new(colour.links[0].from_socket, surface.inputs["Emission"])
        else:
            surface.inputs["Emission"].default_value = colour.default_value
    preview.one_sided()
    preview.clear_where("ShaderNodeLightPath", "Is Shadow Ray", preview.glass())


def fasten(skeleton, joint, model, *moment, size=1):
    """Hangs a model on a joint, as it is now."""
    bpy.context.view_layer.update()
    bone = skeleton.pose.bones[joint]
    world, rest = skeleton.matrix_world, bone.bone.matrix_local
    moved = world @ bone.matrix @ rest.inverted() @ world.inverted() @ Matrix.Translation(world @ rest.translation)
    top, new = preview.load(model, *moment)
    top.matrix_world = moved @ Matrix.Scale(size, 4) @ top.matrix_world
    return new


def dress(skeleton, clothes, clip, second, sprout=1):
    """Fastens clothes where the game's table says, and the sprout unless something covers it."""
    new, bare = [], False
    for prop in clothes:
        kind, covers = next((row["Type"], row["DisableAntenna"]) for row in CLOTHES if row["Model"] == "Prefab/Props/" + prop)
        bare = bare or covers == "1"
        for joint in {"head": ["Head"], "face": ["Face"], "back": ["Back"], "hand_r": ["Hand_R"], "foot": ["Foot_L", "Foot_R"]}[kind]:
            new += fasten(skeleton, "Prop_" + joint, "Props/" + prop)
    return new if bare else new + fasten(skeleton, "Prop_Head", "Sprout", clip, second, size=sprout)


def pictures(orders):
    """Small pictures on a clear ground: [file, "model", model[:clip:second], view] or [file, "folk", figure, colour, clip:second, clothes …].
    "pose", "behind" and "face" are like "folk": a short sprout leaves the picture to the others, and a face comes close.
    "portrait" has the eyes of everybody at the same place; a "layer" is what is worn there, without who wears it."""
    for path, kind, name, *rest in json.load(open(orders)):
        bpy.ops.wm.read_factory_settings(use_empty=True)
        scene = bpy.context.scene
        away = Vector({"front": (-.1, -1, .12), "side": (-1, -.5, .2), "back": (-.4, -1, .4)}.get((rest or [""])[0], (-.5, -1, .55)))
        if kind in ("folk", "pose", "behind", "face", "portrait", "layer"):
            away = Vector({"behind": (-.5, 1, .15), "face": (0, -1, 0), "portrait": PORTRAIT, "layer": PORTRAIT}.get(kind, (-.16, -1, .1)))
            paint, moment, *clothes = rest
            paint, *frame = paint.split(":")
            clip, second = moment.split(":")
            _, objects = preview.load(name, clip, float(second))
            skeleton = next(o for o in objects if o.type == "ARMATURE")
            for slot in [s for o in objects if o.type == "MESH" for s in o.material_slots]:
                if slot.material and slot.material.name.startswith("Skin") and paint != "plain":
                    recolour(slot.material, linear(paint))
            if kind == "layer":
                for o in objects:
                    o.is_holdout = True
            if name in ("Resident", "Otter"):
                objects += dress(skeleton, clothes, clip, float(second), sprout={"folk": 1, "layer": 0}.get(kind, .5))
            face = skeleton.matrix_world @ skeleton.data.bones["Prop_Face"].matrix_local.translation
        else:
            model, clip, second = (name.split(":") + [None, 0])[:3]
            top, objects = preview.load(model, clip, float(second))
            if kind == "facility":
                preview.as_built(objects)
            if rest == ["back"]:
                top.matrix_world = Matrix.Rotation(math.pi, 4, "Z") @ top.matrix_world
            if any(row["Model"] == "Prefab/" + name and row["Type"] == "foot" for row in CLOTHES):  # shoes come in pairs
                other, new = preview.load(name)
                other.location.x += 1.15 * (preview.bounds(objects)[1] - preview.bounds(objects)[0]).x
                objects += new
        low, high = preview.bounds(objects)
        look = (low + high) / 2
        eye = preview.camera(scene, look + away.normalized() * (high - low).length * 3, look, 85)
        eye.data.type = "ORTHO"
        # As near as the picture allows.
        across = eye.rotation_euler.to_matrix()
        spots = [across.transposed() @ (o.matrix_world @ v.co - look) for o in objects if o.type == "MESH" and not o.hide_render
                 for v in o.data.vertices]
        x, y = ([s[k] for s in spots] for k in (0, 1))
        eye.location += across @ Vector(((max(x) + min(x)) / 2, (max(y) + min(y)) / 2, 0))
        eye.data.ortho_scale = 1.05 * max(max(x) - min(x), max(y) - min(y))
        if kind in ("portrait", "layer"):
            wide, up = (float(v) for v in frame or (1.25, .33))
            eye.location = face + Vector((0, 0, (.5 - up) * wide)) + away.normalized() * 9
            eye.data.ortho_scale = wide
        if kind == "face":
            eye.location.x, eye.location.z, eye.data.ortho_scale = 0, .67, .58
        scene.render.film_transparent = True
        clean(scene, 200 if preview.glass() else 24)  # with few, glass is grainy
        if kind == "behind":
            bpy.data.objects["sun"].rotation_euler.z += math.pi
        scene.render.resolution_x = scene.render.resolution_y = 384 if kind in ("large", "facility", "portrait", "layer") or "/Packages/" in path else 192
        scene.render.filepath = path
        bpy.ops.render.render(write_still=True)


def ease(t, start, end):
    t = min(1, max(0, (t - start) / (end - start)))
    return t * t * (3 - 2 * t)


def play(objects, clip):
    """Lets a clip run on through the film."""
    for o in objects:
        for data in (o, o.data.shape_keys if o.type == "MESH" and o.data.shape_keys else None):
            if not data or not data.animation_data:
                continue
            for track in list(data.animation_data.nla_tracks):
                if not preview.is_clip(track, clip):
                    data.animation_data.nla_tracks.remove(track)
                    continue
                strip = track.strips[0]
                track.mute, strip.mute = False, False
                strip.frame_start = 0
                strip.repeat = 40
            data.animation_data.action = None


class Sea:
    """The game's water: turquoise facets, deeper and paler far out, with foam along the whale and streaks that pass by it."""
    FLOW = 4.0  # metres a second, past the whale

    def __init__(self, scene):
        dice = numpy.random.default_rng(3)
        near = numpy.arange(-104, 105, 8.0)
        out = 104 * 1.16 ** numpy.arange(1, 24)
        steps = numpy.concatenate([-out[::-1], near, out])
        n = len(steps)
        self.places = numpy.stack(numpy.meshgrid(steps, steps), 2).reshape(-1, 2)
        self.places += dice.uniform(-.25, .25, self.places.shape) * numpy.gradient(steps)[numpy.arange(n * n) % n][:, None]
        faces = [f for y in range(n - 1) for x in range(n - 1) for i in [y * n + x]
                 for f in (((i, i + 1, i + n + 1), (i, i + n + 1, i + n)) if (x + y) % 2 else ((i, i + 1, i + n), (i + 1, i + n + 1, i + n)))]
        self.water = self.mesh(scene, "sea", self.places, faces)

        # Where the whale's skin meets the water, as a distance from the middle for each direction.
        whale = next(o for o in bpy.data.objects if o.type == "MESH" and o.name.startswith("Whale"))
        body = whale.evaluated_get(bpy.context.evaluated_depsgraph_get())
        points = numpy.array([whale.matrix_world @ v.co for v in body.data.vertices])
        edges = numpy.array([e.vertices[:] for e in body.data.edges])
        a, b = points[edges[:, 0]], points[edges[:, 1]]
        cut = a[:, 2] * b[:, 2] < 0
        share = (a[cut, 2] / (a[cut, 2] - b[cut, 2]))[:, None]
        rim = (a[cut] + (b[cut] - a[cut]) * share)[:, :2]
        turns = numpy.arctan2(rim[:, 1], rim[:, 0])
        self.turns = numpy.linspace(-math.pi, math.pi, 241)
        reach = numpy.array([max((numpy.linalg.norm(rim[near], axis=1) if (near := abs(numpy.angle(numpy.exp(1j * (turns - t)))) < .07).any()
                                  else numpy.zeros(1))) for t in self.turns])
        known = reach > 0
        self.reach = numpy.interp(self.turns, self.turns[known], reach[known])
        ribbon = lambda count: [(i, i + 1, i + count + 1, i + count) for i in range(count - 1)]
        self.foam = [self.mesh(scene, name, numpy.zeros((482, 2)), ribbon(241)) for name in ("foam", "foam far")]

        self.streaks = dice.uniform((0, -1, .5, 0), (1, 1, 1.6, 6.28), (150, 4))  # way along the whale, side, size, turn
        self.patches = self.mesh(scene, "streaks", numpy.zeros((900, 2)), [tuple(range(k, k + 6)) for k in range(0, 900, 6)])

    @staticmethod
    def mesh(scene, name, places, faces):
        data = bpy.data.meshes.new(name)
        data.from_pydata([(x, y, 0) for x, y in places], [], faces)
        thing = bpy.data.objects.new(name, data)
        thing.visible_shadow = False
        scene.collection.objects.link(thing)
        return thing

    def paint(self):
        """Colours that shine by themselves as much as everything else does, and go over into the sky."""
        for thing in (self.water, *self.foam, self.patches):
            paint = bpy.data.materials.new(thing.name)
            paint.use_nodes = True
            paint.cycles.sample_as_light = False
            tree = paint.node_tree
            tree.nodes.clear()
            new, link = tree.nodes.new, tree.links.new
            where, deep, matt, glow, both, out = (new("ShaderNode" + n) for n in ("CameraData", "ValToRGB", "BsdfDiffuse", "Emission", "AddShader", "OutputMaterial"))
            scaled, air, haze, mixed = (new("ShaderNode" + n) for n in ("Math", "MapRange", "Emission", "MixShader"))
            scaled.operation, scaled.inputs[1].default_value = "DIVIDE", 420
            link(where.outputs["View Distance"], scaled.inputs[0])
            link(scaled.outputs[0], deep.inputs[0])
            low, high = deep.color_ramp.elements
            low.color, high.color = ((*linear(c), 1) for c in (("#74d3dc", "#3f9dc6") if thing == self.water else ("foam", "foam")))
            low.position = .2
            for node in (matt, glow):
                link(deep.outputs[0], node.inputs["Color"])
            glow.inputs["Strength"].default_value = .52
            link(matt.outputs[0], both.inputs[0]), link(glow.outputs[0], both.inputs[1])
            air.inputs["From Min"].default_value, air.inputs["From Max"].default_value = 350, 1900
            air.interpolation_type = "SMOOTHSTEP"
            link(where.outputs["View Distance"], air.inputs[0])
            haze.inputs["Color"].default_value = (1, .86, .70, 1)
            link(air.outputs[0], mixed.inputs[0]), link(both.outputs[0], mixed.inputs[1]), link(haze.outputs[0], mixed.inputs[2])
            link(mixed.outputs[0], out.inputs[0])
            thing.data.materials.append(paint)

    def height(self, x, y, t):
        y = y - self.FLOW * t
        return (.5 * numpy.sin(x * .13 + y * .21 + t * .5) + .35 * numpy.sin(-x * .17 + y * .15 + t * .6) + .2 * numpy.sin(x * .31 - y * .26 + t * .8)) * 1.2

    def shape(self, thing, places, t, above=0.0):
        high = self.height(places[:, 0], places[:, 1], t) * numpy.exp(-numpy.linalg.norm(places, axis=1) * .004) + above
        thing.data.vertices.foreach_set("co", numpy.column_stack([places, high]).ravel())
        thing.data.update()

    def move(self, t):
        self.shape(self.water, self.places, t)
        way = numpy.column_stack([numpy.cos(self.turns), numpy.sin(self.turns)])
        lap = numpy.sin(self.turns * 13 + t * 1.1) * .5 + numpy.sin(self.turns * 22 - t * .8) * .3
        for thing, inner, outer in ((self.foam[0], -2 + lap * 0, 1.5 + .6 * lap), (self.foam[1], 2.9 + .7 * lap, 3.3 + .9 * lap)):
            self.shape(thing, numpy.concatenate([way * (self.reach + r)[:, None] for r in (outer, inner)]), t, .3)
        along = (self.streaks[:, 0] + t * self.FLOW / 130) % 1
        side, fade = self.streaks[:, 1], numpy.sin(along * math.pi) ** .5
        y = -46 + 130 * along  # from the head, which looks to −y, to behind the tail
        width = numpy.interp(y, (-50, -25, 0, 30, 50, 90), (4, 17, 20, 13, 7, 9))
        x = numpy.sign(side) * (width + 2 + abs(side) ** 2 * (3 + 9 * along))
        corner = numpy.arange(6) * math.pi / 3 + self.streaks[:, 3:]
        size = (self.streaks[:, 2] * fade)[:, None]
        places = numpy.stack([x[:, None] + .55 * size * numpy.cos(corner), y[:, None] + 1.25 * size * numpy.sin(corner)], 2)
        self.shape(self.patches, places.reshape(-1, 2), t, .25)


# The ways of the camera: second, eye, what it looks at.
WAYS = {
    # Among the folk, up over the roofs, out to the whole whale.
    "opening": [(0, (.9, 18.9, 14.0), (.2, 19.2, 8)), (3.2, (.5, 20.6, 14.0), (.2, 19.1, 7)), (6.0, (24, 38, 44), (0, 15, 0)),
                (8.6, (84, 62, 100), (0, 13, 2)), (12, (92, 58, 112), (0, 14, 3))],
    # Beside the whale, at its pace.
    "calm": [(0, (62, 18, 57), (-1, 17.5, 4)), (7, (52, 15, 69), (0, 17, 8))],
}


def film(which, folder, first, last):
    bpy.ops.wm.read_factory_settings(use_empty=True)
    scene = bpy.context.scene
    scene.render.fps = PACE
    dice = random.Random(4)

    def bring(name, clip=None, at=(0, 0, 0), turn=0):
        """Clips need their tracks, so this imports on its own."""
        before = set(bpy.data.objects)
        bpy.ops.import_scene.gltf(filepath=os.path.join(preview.MODELS, name + ".glb"))
        new = [o for o in bpy.data.objects if o not in before]
        for o in new:
            if o.type == "ARMATURE" or "Icosphere" in o.name:
                o.hide_render = True
        if clip:
            play(new, clip)
        holder = bpy.data.objects.new(name, None)
        scene.collection.objects.link(holder)
        for o in new:
            if o.parent is None:
                o.parent = holder
        holder.location, holder.rotation_euler = (at[0], -at[2], at[1]), (0, 0, math.radians(turn))
        return holder, new

    def grow(skeleton, plant, parts):
        """The sprout goes along with the head."""
        bone = skeleton.data.bones["Prop_Head"]
        plant.parent, plant.parent_type, plant.parent_bone = skeleton, "BONE", bone.name
        plant.matrix_parent_inverse = (bone.matrix_local @ Matrix.Translation((0, bone.length, 0))).inverted()
        plant.location = bone.matrix_local.translation

    bring("Whale", "Idle")
    _, island = bring("Island")
    bring("IslandScenery")
    for plot in [o for o in island if o.name.startswith("Plot_")]:
        holder, _ = bring(plot.name[5:])
        bpy.context.view_layer.update()
        holder.matrix_world = plot.matrix_world

    folk = [("Resident", "MN_BS_00_HandWigWag", .5, 9.6, 8), ("Resident", "MN_BS_00_Cheer", -1.0, 8.4, -12), ("Child", "MN_BS_00_Cheer", -.25, 10.3, 0),
            ("Otter", "MN_BS_00_HandWigWag", 1.5, 8.3, 18), ("Resident", "MN_BS_00_Clap", .7, 6.6, 10), ("Resident", "MN_BS_00_Idle", -1.8, 6.9, -16),
            ("Child", "MN_BS_00_Clap", 1.2, 10.1, 12)]
    paints = ["#ffeba2", "#aedcf5", "petal", None, "#d3c0f2", "#b8e8c8", "oat"]
    for (name, clip, x, z, turn), paint in zip(folk, paints):
        _, new = bring(name, clip, (x, height(x, z), z), turn)
        if name != "Child":
            grow(next(o for o in new if o.type == "ARMATURE"), *bring("Sprout", clip))
        for o in new:
            if o.type == "MESH" and paint:
                for slot in o.material_slots:
                    if slot.material.name.startswith("Skin"):
                        recolour(slot.material, linear(paint))
    clouds = [bring(dice.choice(("CloudLong", "CloudRound", "CloudSmall")), None,
                    (dice.uniform(-210, 210), dice.uniform(26, 75), dice.uniform(-330, -90)))[0] for _ in range(16)]
    for o in [o for c in clouds for o in c.children_recursive]:
        o.visible_shadow = False  # it would lie on the sea like oil
    for c in clouds:
        c.scale = (dice.uniform(5, 10),) * 3
    skies = [c.location.copy() for c in clouds]
    birds = [bring("Bird", "Fly", (dice.uniform(-12, 12), dice.uniform(24, 31), dice.uniform(-14, 18)), 35)[0] for _ in range(7)]
    homes = [b.location.copy() for b in birds]
    for b in birds:
        b.scale = (2.2,) * 3

    sea = Sea(scene)
    drops = []
    for k in range(70):
        bpy.ops.mesh.primitive_ico_sphere_add(subdivisions=1, radius=1)
        drops.append((bpy.context.object, dice.uniform(0, 6.28), dice.random(), dice.uniform(.5, 1)))
        bpy.context.object.data.materials.append(colour("drop", (.72, .92, 1)))
    clean(scene, 6, .6)
    sea.paint()
    world = bpy.data.worlds.new("sky")
    scene.world = world
    world.use_nodes = True
    tree = world.node_tree
    ramp, where, split = (tree.nodes.new(n) for n in ("ShaderNodeValToRGB", "ShaderNodeTexCoord", "ShaderNodeSeparateXYZ"))
    tree.links.new(where.outputs["Generated"], split.inputs[0])
    tree.links.new(split.outputs["Z"], ramp.inputs[0])
    tree.links.new(ramp.outputs[0], tree.nodes["Background"].inputs[0])
    a, b = ramp.color_ramp.elements
    a.color, b.color, b.position = (1, .86, .70, 1), (.30, .62, .90, 1), .5
    ramp.color_ramp.elements.new(.14).color = (.70, .88, .97, 1)
    world.cycles_visibility.diffuse = False
    world.cycles.sampling_method = "NONE"
    eye = preview.camera(scene, Vector((0, -30, 20)), Vector((0, 0, 18)), 34)
    scene.render.resolution_x, scene.render.resolution_y = 540, 960

    path = WAYS[which]
    for frame in range(first, last + 1):
        t = frame / PACE
        scene.frame_set(frame)
        k = max(i for i in range(len(path) - 1) if path[i][0] <= t)
        (t0, e0, l0), (t1, e1, l1) = path[k], path[k + 1]
        s = ease(t, t0, t1)
        place, look = (Vector(p).lerp(Vector(q), s) for p, q in ((e0, e1), (l0, l1)))
        eye.location = (place.x, -place.z, place.y)
        eye.rotation_euler = (Vector((look.x, -look.z, look.y)) - eye.location).to_track_quat("-Z", "Y").to_euler()
        sea.move(t)
        for c, home in zip(clouds, skies):
            c.location.x = home.x + 1.2 * t
        for b, home in zip(birds, homes):
            b.location = home + Vector((math.sin(t * .8 + home.x) * 3, -t * 1.3, math.sin(t * 1.3 + home.y) * .6))
        blow = ease(t, 7.6, 8.2) * (1 - ease(t, 10.8, 11.6))
        for drop, turn, late, size in drops:
            q = (t * .75 + late) % 1
            r = .4 + 6.5 * q * q
            drop.location = (r * math.sin(turn), -27 + r * math.cos(turn), 13.6 + 30 * q - 24 * q * q * (1 + .3 * size))
            drop.scale = (size * (.35 + .55 * q) * blow + .0001,) * 3
        scene.render.filepath = os.path.join(folder, f"{frame:04}.png")
        bpy.ops.render.render(write_still=True)


def colour(name, light):
    paint = bpy.data.materials.get(name)
    if not paint:
        paint = bpy.data.materials.new(name)
        paint.use_nodes = True
        paint.node_tree.nodes["Principled BSDF"].inputs["Base Color"].default_value = (*light, 1)
    return paint


def recolour(paint, light):
    """The factor that the importer multiplies the points' own colours with."""
    for node in paint.node_tree.nodes:
        for plug in node.inputs:
            if plug.type == "RGBA" and not plug.is_linked and node.type in ("MIX_RGB", "MIX"):
                plug.default_value = (*light, 1)


if __name__ == "__main__":
    what, *rest = sys.argv[sys.argv.index("--") + 1:]
    pictures(rest[0]) if what == "pictures" else film(what, rest[0], int(rest[1]), int(rest[2]))
