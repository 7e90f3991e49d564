"""What whole scenes are put together with: the pages of the intro, and the pictures of the start screens."""
import buildings, icons, portraits, props, scenery
from iso import *


def daylight():
    """Faces that are seen from so near need more light than the map has."""
    sky = bpy.context.scene.world.node_tree.nodes["Background"]
    sky.inputs[0].default_value, sky.inputs[1].default_value = (0.92, 0.88, 1, 1), 0.74


def only_face(model):
    """What faces.py has drawn of a model. The rest only hides what lies behind it."""
    for o in made(model):
        o.is_holdout = "face" not in o


def only(model, wanted):
    """Those pieces of a model for whose middle and colour `wanted` says so."""
    for o in made(model):
        middle = o.matrix_world @ (sum(map(Vector, o.bound_box), Vector()) / 8)
        if not wanted(middle, o.data.materials[0].name):
            bpy.data.objects.remove(o)


def painted(points, top, bottom=None):
    """An upright shape from its corners (x, z), in colours that no light changes."""
    o = mesh([(x, 0, z) for x, z in points], [range(len(points))], top, bevel=0, smooth=False)
    material = bpy.data.materials.new("paint")
    material.use_nodes = True
    nodes, link = material.node_tree.nodes, material.node_tree.links.new
    place, height, ramp = (
        nodes.new(kind) for kind in ("ShaderNodeTexCoord", "ShaderNodeSeparateXYZ", "ShaderNodeValToRGB")
    )
    for stop, color in zip(ramp.color_ramp.elements, (bottom or top, top)):
        stop.color = srgb(PAL.get(color, color))
    link(place.outputs["Generated"], height.inputs[0])
    link(height.outputs["Z"], ramp.inputs[0])
    link(ramp.outputs[0], nodes["Material Output"].inputs[0])
    o.data.materials[0] = material
    bpy.context.scene.render.dither_intensity = 0
    return o


def sheet(width, low, high, top, bottom=None):
    return painted([(-width / 2, low), (width / 2, low), (width / 2, high), (-width / 2, high)], top, bottom)


def hills(width, low, swing, waves, start, top, bottom):
    line = [(width * (0.5 - n / 80), swing * math.sin(start + n / 80 * waves * math.tau)) for n in range(81)]
    return painted([(-width / 2, low), (width / 2, low), *line], top, bottom)


def oval(wide, high, color):
    return painted([(wide * math.cos(n * math.tau / 48), high * math.sin(n * math.tau / 48)) for n in range(48)], color)


def rays(length, color, count=12):
    for n in range(count):
        painted(
            [(0, 0)]
            + [
                (length * math.cos(turn), length * math.sin(turn))
                for turn in ((n + k) * math.tau / count for k in (0, 0.5))
            ],
            color,
        )


def sparkle(length, color, count=12):
    painted(
        [
            (
                (length, length * 0.6)[n % 2] * math.cos(n * math.pi / count),
                (length, length * 0.6)[n % 2] * math.sin(n * math.pi / count),
            )
            for n in range(2 * count)
        ],
        color,
    )


def cloud(color="white", size=1, emit=0.35):
    for x, z, r in (-0.2, 0, 0.1), (-0.08, 0.06, 0.14), (0.09, 0.04, 0.12), (0.21, -0.01, 0.085), (0, -0.02, 0.11):
        ball(x * size, 0, z * size, r * size, color, (1.1, 0.8, 0.9), emit=emit)


def envelope(size=1):
    """Upright, sealed with a heart."""

    def model():
        box(-0.25, 0, -0.16, 0.5, 0.03, 0.32, "cream", 0.015, emit=0.25)
        for side in -1, 1:
            icons.bent([(side * 0.235, 0, 0.145), (side * 0.12, 0, 0.06), (0, 0, -0.03)], 0.007, "D9B98A")
        heart(0, -0.02, -0.02, 0.07)

    put(model, size=size)


def heart(x, y, z, size, color="red"):
    for side in -1, 1:
        ball(x + side * size * 0.3, y, z, size * 0.8, color, (0.66, 0.4, 1), emit=0.15).rotation_euler = (
            0,
            side * 0.66,
            0,
        )


def potted(plant, lift=0.42, size=0.62):
    """One of the plants of the icons, in its pot."""
    props.pot()
    put(plant, 0, 0, lift, size)
