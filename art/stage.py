"""Blender's part of the films and of the facilities' pictures. film.py starts it.

The light is simple, so that few samples give clean pictures.
"""
import math
import os
import random
import sys

import bpy
from mathutils import Vector

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
sys.dont_write_bytecode = True
import preview  # noqa: E402
from kit.island_shape import height  # noqa: E402
from kit.palette import linear  # noqa: E402

PACE = 16  # pictures a second
SPRITES = os.path.join(preview.MODELS, "..", "Sprites")


def clean(scene, samples):
    """One hard sun, and a soft glow of everything's own colour in place of the sky's light: no noise."""
    sun = bpy.data.lights.new("sun", "SUN")
    sun.energy, sun.color, sun.angle = 2.3, (1, .92, .78), 0
    holder = bpy.data.objects.new("sun", sun)
    holder.rotation_euler = [math.radians(a) for a in (46, 6, -35)]
    scene.collection.objects.link(holder)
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
        height.operation, height.inputs[1].default_value, height.inputs[2].default_value = "MULTIPLY_ADD", .12, .40
        tree.links.new(side.outputs["Normal"], split.inputs[0])
        tree.links.new(split.outputs["Z"], height.inputs[0])
        tree.links.new(height.outputs[0], surface.inputs["Emission Strength"])
        colour = surface.inputs["Base Color"]
        if colour.is_linked:
            tree.links.new(colour.links[0].from_socket, surface.inputs["Emission"])
        else:
            surface.inputs["Emission"].default_value = colour.default_value
    preview.one_sided()


def icons():
    """A picture of every facility on a clear ground, for the lists and buttons."""
    names = sorted(n[:-4] for n in os.listdir(preview.MODELS))
    wanted = [n for n in names if n in (
        "Altar Aquarium BotanicalGarden Cafe FishingHole Hatchery HotSpring Landmark Library MagicSchool Nest Nursery "
        "PhotosynthesisSquare Quarry Restaurant SoundHall Statue Store Resident Child Otter Bird FishClown FishTang FishPuffer "
        "FishLantern Boat HouseRed HouseBlue HouseYellow HousePurple TreePink TreePine Whale").split()]
    for name in wanted:
        bpy.ops.wm.read_factory_settings(use_empty=True)
        scene = bpy.context.scene
        top, objects = preview.load(name)
        low, high = preview.bounds(objects)
        look, away = (low + high) / 2, Vector((-.5, -1, .55)).normalized()
        if name.startswith("Fish") and name != "FishingHole":
            away = Vector((-1, -.5, .2)).normalized()
        eye = preview.camera(scene, look + away * (high - low).length * 3, look, 85)
        eye.data.type = "ORTHO"
        # As near as the picture allows.
        across = eye.rotation_euler.to_matrix()
        spots = [across.transposed() @ (o.matrix_world @ v.co - look) for o in objects if o.type == "MESH" and not o.hide_render
                 for v in o.data.vertices]
        x, y = ([s[k] for s in spots] for k in (0, 1))
        eye.location += across @ Vector(((max(x) + min(x)) / 2, (max(y) + min(y)) / 2, 0))
        eye.data.ortho_scale = 1.05 * max(max(x) - min(x), max(y) - min(y))
        scene.render.film_transparent = True
        clean(scene, 24)
        scene.render.resolution_x = scene.render.resolution_y = 192
        scene.render.filepath = os.path.join(SPRITES, "Models", name + ".png")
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
                if track.name.split(".")[0].split("_")[0] != clip:
                    data.animation_data.nla_tracks.remove(track)
                    continue
                strip = track.strips[0]
                track.mute, strip.mute = False, False
                strip.frame_start = 0
                strip.repeat = 40
            data.animation_data.action = None


def opening(folder, first, last):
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

    bring("Whale", "Idle")
    _, island = bring("Island")
    bring("IslandScenery")
    for plot in [o for o in island if o.name.startswith("Plot_")]:
        holder, _ = bring("Nest" if "Nest" in plot.name else plot.name[5:])
        bpy.context.view_layer.update()
        holder.matrix_world = plot.matrix_world

    folk = [("Resident", "WigWag", .5, 9.6, 8), ("Resident", "Cheer", -1.0, 8.4, -12), ("Child", "Cheer", -.25, 10.3, 0),
            ("Otter", "WigWag", 1.5, 8.3, 18), ("Resident", "Clap", .7, 6.6, 10), ("Resident", "Idle", -1.8, 6.9, -16),
            ("Child", "Clap", 1.2, 10.1, 12)]
    paints = ["oat", "#aedcf5", "petal", None, "#d3c0f2", "#b8e8c8", "oat"]
    for (name, clip, x, z, turn), paint in zip(folk, paints):
        _, new = bring(name, clip, (x, height(x, z), z), turn)
        for o in new:
            if o.type == "MESH" and paint:
                for slot in o.material_slots:
                    if slot.material.name.startswith("Skin"):
                        recolour(slot.material, linear(paint))
    clouds = [bring(dice.choice(("CloudLong", "CloudRound", "CloudSmall")), None,
                    (dice.uniform(-210, 210), dice.uniform(26, 75), dice.uniform(-330, -90)))[0] for _ in range(16)]
    for c in clouds:
        c.scale = (dice.uniform(5, 10),) * 3
    skies = [c.location.copy() for c in clouds]
    birds = [bring("Bird", "Fly", (dice.uniform(-12, 12), dice.uniform(24, 31), dice.uniform(-14, 18)), 35)[0] for _ in range(7)]
    homes = [b.location.copy() for b in birds]
    for b in birds:
        b.scale = (2.2,) * 3

    # Sea: flat facets that rise and fall, a little foam along the whale.
    bpy.ops.mesh.primitive_grid_add(x_subdivisions=130, y_subdivisions=130, size=900)
    sea = bpy.context.object
    sea.data.materials.append(colour("sea", (.10, .45, .64)))
    sea.data.materials.append(colour("sea light", (.14, .52, .69)))
    for face in sea.data.polygons:
        face.material_index = dice.random() < .3
    still = [v.co.copy() for v in sea.data.vertices]
    drops = []
    for k in range(70):
        bpy.ops.mesh.primitive_ico_sphere_add(subdivisions=1, radius=1)
        drops.append((bpy.context.object, dice.uniform(0, 6.28), dice.random(), dice.uniform(.5, 1)))
        bpy.context.object.data.materials.append(colour("drop", (.72, .92, 1)))
    clean(scene, 5)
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
    scene.render.resolution_x, scene.render.resolution_y = 432, 768

    # The camera: among the folk, up over the roofs, out to the whole whale.
    path = [(0, (.9, 18.9, 14.0), (.2, 19.2, 8)), (3.2, (.5, 20.6, 14.0), (.2, 19.1, 7)), (6.0, (24, 38, 44), (0, 15, 0)),
            (8.6, (84, 62, 100), (0, 13, 2)), (12, (92, 58, 112), (0, 14, 3))]
    for frame in range(first, last + 1):
        t = frame / PACE
        scene.frame_set(frame)
        k = max(i for i in range(len(path) - 1) if path[i][0] <= t)
        (t0, e0, l0), (t1, e1, l1) = path[k], path[k + 1]
        s = ease(t, t0, t1)
        place, look = (Vector(p).lerp(Vector(q), s) for p, q in ((e0, e1), (l0, l1)))
        eye.location = (place.x, -place.z, place.y)
        eye.rotation_euler = (Vector((look.x, -look.z, look.y)) - eye.location).to_track_quat("-Z", "Y").to_euler()
        for v, p in zip(sea.data.vertices, still):
            v.co.z = .55 * math.sin(p.x * .11 + t * 1.3) + .45 * math.sin(p.y * .17 - t * 1.7 + p.x * .05)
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
    icons() if what == "icons" else opening(rest[0], int(rest[1]), int(rest[2]))
