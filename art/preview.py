"""Pictures of finished models, to look at while working on them.

    blender -b -t 3 -P art/preview.py -- OUT.png Resident TreeRound HouseRed          side by side
    blender -b -t 3 -P art/preview.py -- OUT.png Resident:MN_BS_00_Cheer:0.4 Chick:Chick_Eat:1     at a moment of a clip
    blender -b -t 3 -P art/preview.py -- OUT.png --world --eye 60,50,90 --look 0,8,0 Whale Island

Options: --eye x,y,z and --look x,y,z (in the game's metres, y up), --lens, --size WxH, --samples N, --sea, --clear (no
sky, transparent), --morph Happy. With --world nothing is moved apart;
--plots stands the facilities on the island's plots.
"""
import argparse
import math
import os
import sys

import bpy
import numpy
from mathutils import Vector

numpy.bool = bool  # Blender 3.4's importer still asks for the old name

MODELS = os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "assets", "Model")


def place(text):
    x, y, z = (float(v) for v in text.split(","))
    return Vector((x, -z, y))


def as_built(objects):
    """Leaves out what later grades add to a facility."""
    for o in objects:
        if o.name.startswith("Grade_"):
            o.hide_render = True


def is_clip(track, clip):
    """The importer adds numbers to names that were there already."""
    return track.name.split(".")[0] == clip


def load(name, clip=None, second=0.0, morph=None):
    """Brings a model in and answers its top object."""
    before = set(bpy.data.objects)
    known = set(bpy.data.actions)
    bpy.ops.import_scene.gltf(filepath=os.path.join(MODELS, name + ".glb"))
    new = [o for o in bpy.data.objects if o not in before]
    for o in new:
        for data in (o, o.data.shape_keys if o.type == "MESH" and o.data.shape_keys else None):
            if data is None or not data.animation_data:
                continue
            data.animation_data.action = None
            for track in list(data.animation_data.nla_tracks):
                wanted = clip and is_clip(track, clip)
                if wanted:
                    data.animation_data.action = track.strips[0].action
                data.animation_data.nla_tracks.remove(track)
        if o.type == "MESH" and o.data.shape_keys:
            for block in o.data.shape_keys.key_blocks:  # clips have left them somewhere
                block.value = block.name == morph
    if clip:
        frame = 1 + second * bpy.context.scene.render.fps
        bpy.context.scene.frame_set(int(frame), subframe=frame % 1)
        bpy.context.view_layer.update()
        # Freeze the pose: the next model may need another moment.
        graph = bpy.context.evaluated_depsgraph_get()
        for o in [o for o in new if o.type == "MESH"]:
            still = bpy.data.meshes.new_from_object(o.evaluated_get(graph))
            matrix = o.matrix_world.copy()
            o.modifiers.clear()
            if o.data.shape_keys:
                o.shape_key_clear()
            o.data = still
            o.parent = None
            o.matrix_world = matrix
    for o in new:
        if o.type == "ARMATURE":
            o.hide_render = True
        if "Icosphere" in o.name:
            o.hide_render = True
    tops = [o for o in new if o.parent is None]
    if len(tops) == 1:
        return tops[0], new
    holder = bpy.data.objects.new(name, None)
    bpy.context.scene.collection.objects.link(holder)
    for o in tops:
        o.parent = holder
    return holder, new


def clear_where(kind, output, paints):
    """Lets these materials not be there where a node of that kind says so."""
    for paint in paints:
        tree = paint.node_tree
        out = next((n for n in tree.nodes if n.type == "OUTPUT_MATERIAL"), None) if tree else None
        if not out or not out.inputs["Surface"].is_linked:
            continue
        look = out.inputs["Surface"].links[0].from_socket
        where, clear, mix = (tree.nodes.new(n) for n in (kind, "ShaderNodeBsdfTransparent", "ShaderNodeMixShader"))
        tree.links.new(where.outputs[output], mix.inputs[0])
        tree.links.new(look, mix.inputs[1])
        tree.links.new(clear.outputs[0], mix.inputs[2])
        tree.links.new(mix.outputs[0], out.inputs["Surface"])


def one_sided():
    """Hides the backs of faces, as the game does."""
    clear_where("ShaderNodeNewGeometry", "Backfacing", bpy.data.materials)


def glass():
    """The materials that one sees through."""
    return [paint for paint in bpy.data.materials if paint.blend_method == "BLEND"]


def bounds(objects):
    bpy.context.view_layer.update()
    points = [o.matrix_world @ Vector(c) for o in objects if o.type == "MESH" and not o.hide_render for c in o.bound_box]
    return Vector(map(min, *points)), Vector(map(max, *points))


def light(scene, clear, strength=1.0):
    world = bpy.data.worlds.new("sky")
    scene.world = world
    world.use_nodes = True
    tree = world.node_tree
    ramp, where, split = (tree.nodes.new(n) for n in
                          ("ShaderNodeValToRGB", "ShaderNodeTexCoord", "ShaderNodeSeparateXYZ"))
    tree.links.new(where.outputs["Generated"], split.inputs[0])
    tree.links.new(split.outputs["Z"], ramp.inputs[0])
    tree.links.new(ramp.outputs[0], tree.nodes["Background"].inputs[0])
    low, high = ramp.color_ramp.elements
    low.color, high.color, high.position = (1, .83, .68, 1), (.28, .56, .86, 1), .6
    ramp.color_ramp.elements.new(.18).color = (.72, .87, .95, 1)
    tree.nodes["Background"].inputs[1].default_value = .8 * strength
    sun = bpy.data.lights.new("sun", "SUN")
    sun.energy, sun.color, sun.angle = 2.6 * strength, (1, .91, .76), .08
    holder = bpy.data.objects.new("sun", sun)
    holder.rotation_euler = (math.radians(48), math.radians(6), math.radians(-35))
    scene.collection.objects.link(holder)
    scene.render.film_transparent = clear
    scene.view_settings.view_transform = "Standard"


def camera(scene, eye, look, lens):
    data = bpy.data.cameras.new("eye")
    data.lens, data.clip_end = lens, 5000
    holder = bpy.data.objects.new("eye", data)
    holder.location = eye
    holder.rotation_euler = (look - eye).to_track_quat("-Z", "Y").to_euler()
    scene.collection.objects.link(holder)
    scene.camera = holder
    return holder


def floor(height, colour, rough):
    bpy.ops.mesh.primitive_plane_add(size=3000, location=(0, 0, height))
    paint = bpy.data.materials.new("floor")
    paint.use_nodes = True
    surface = paint.node_tree.nodes["Principled BSDF"]
    surface.inputs["Base Color"].default_value = (*colour, 1)
    surface.inputs["Roughness"].default_value = rough
    bpy.context.object.data.materials.append(paint)


def render(scene, out, size, samples):
    scene.render.engine = "CYCLES"
    scene.cycles.samples, scene.cycles.use_denoising, scene.cycles.max_bounces = samples, False, 3
    scene.cycles.transparent_max_bounces = 16
    scene.render.resolution_x, scene.render.resolution_y = (int(v) for v in size.split("x"))
    scene.render.filepath = os.path.abspath(out)
    bpy.ops.render.render(write_still=True)


def main():
    ask = argparse.ArgumentParser()
    ask.add_argument("out")
    ask.add_argument("models", nargs="+")
    ask.add_argument("--eye"), ask.add_argument("--look", default="0,0,0")
    ask.add_argument("--lens", type=float, default=50), ask.add_argument("--size", default="1200x700")
    ask.add_argument("--samples", type=int, default=24), ask.add_argument("--morph")
    ask.add_argument("--turn", type=float, default=0)
    for flag in ("--plots", "--world", "--sea", "--clear"):
        ask.add_argument(flag, action="store_true")
    order = ask.parse_args(sys.argv[sys.argv.index("--") + 1:])
    bpy.ops.wm.read_factory_settings(use_empty=True)
    scene = bpy.context.scene
    edge, every = 0.0, []
    for text in order.models:
        name, clip, second = (text.split(":") + [None, 0])[:3]
        top, objects = load(name, clip, float(second or 0), order.morph)
        every += objects
        if order.turn:
            top.rotation_mode = "XYZ"
            top.rotation_euler.z += math.radians(order.turn)
        if not order.world:
            low, high = bounds(objects)
            gap = .12 * (high.x - low.x) + .05
            top.location.x += edge + gap - low.x
            edge += high.x - low.x + 2 * gap
    if order.plots:
        for plot in [o for o in bpy.data.objects if o.name.startswith("Plot_")]:
            top, objects = load(plot.name[5:])
            top.matrix_world = plot.matrix_world
            every += objects
    one_sided()
    low, high = bounds(every)
    light(scene, order.clear)
    if order.sea:
        floor(0, (.10, .44, .62), .15)
    elif not order.clear:
        floor(min(low.z, 0) - .001, (.62, .80, .45), 1)
    wide, tall = (int(v) for v in order.size.split("x"))
    if order.eye:
        eye, look = place(order.eye), place(order.look)
    else:
        look = (low + high) / 2
        half = max((high.x - low.x) / 2, (high.z - low.z) / 2 * wide / tall)
        eye = look + Vector((-.12, -1, .42)).normalized() * (half * 1.12 * order.lens / 18 + (high.y - low.y) / 2)
    camera(scene, eye, look, order.lens)
    render(scene, order.out, order.size, order.samples)


if __name__ == "__main__":
    main()
