"""What flashes and glitters, upright and seen from the front. For the models of puppets."""
from iso import *


def flat(points, color, y=0, emit=1):
    """A figure without thickness that shines by itself."""
    return mesh([(x, y, z) for x, z in points], [tuple(range(len(points)))], color, bevel=0, smooth=False, emit=emit)


def twinkle(size, color="FFF3C4", waist=0.26, rays=4):
    turns = [math.pi * n / rays for n in range(2 * rays)]
    return flat(
        [
            ((waist if n % 2 else 1) * size * math.sin(turn), (waist if n % 2 else 1) * size * math.cos(turn))
            for n, turn in enumerate(turns)
        ],
        color,
    )


def halo(size, color="FFDB6B", strength=0.6, y=0, turned=(90, 0, 0), core=0.34):
    """Soft light that fades outwards. For what is seen like the map, it is `turned` by (60, 0, 45)."""
    bpy.ops.mesh.primitive_circle_add(
        vertices=48,
        radius=size,
        fill_type="NGON",
        location=(0, y, 0),
        rotation=[math.radians(angle) for angle in turned],
    )
    material = bpy.data.materials.new("halo")
    material.use_nodes = True
    nodes, links = material.node_tree.nodes, material.node_tree.links
    nodes.clear()
    place, far, fade, clear, light, mix, out = (
        nodes.new("ShaderNode" + name)
        for name in ("TexCoord", "VectorMath", "MapRange", "BsdfTransparent", "Emission", "MixShader", "OutputMaterial")
    )
    far.operation, fade.interpolation_type = "LENGTH", "SMOOTHSTEP"
    fade.inputs["From Min"].default_value, fade.inputs["From Max"].default_value = size * core, size * 0.97
    fade.inputs["To Min"].default_value, fade.inputs["To Max"].default_value = strength, 0
    light.inputs["Color"].default_value = srgb(color)
    for source, target in (
        (place.outputs["Object"], far.inputs[0]),
        (far.outputs["Value"], fade.inputs["Value"]),
        (fade.outputs["Result"], mix.inputs[0]),
        (clear.outputs[0], mix.inputs[1]),
        (light.outputs[0], mix.inputs[2]),
        (mix.outputs[0], out.inputs["Surface"]),
    ):
        links.new(source, target)
    bpy.context.object.data.materials.append(material)


def gold(size):
    """A round star, lit from the upper left, in a soft glow."""
    rim = [
        (math.sin(a) * r, math.cos(a) * r)
        for a in (math.tau * k / 60 for k in range(60))
        for r in [size * (0.83 + 0.17 * math.cos(5 * a) + 0.03 * math.cos(10 * a))]
    ]
    rings = [(s, -size * 0.3 * math.sqrt(max(0, 1 - s**4))) for s in (1, 0.97, 0.9, 0.8, 0.66, 0.5, 0.32, 0.14)]
    points = [(x * s, y, z * s) for s, y in rings for x, z in rim] + [(0, -size * 0.3, 0)]
    faces = [
        (n * 60 + k, n * 60 + (k + 1) % 60, n * 60 + 60 + (k + 1) % 60, n * 60 + 60 + k)
        for n in range(len(rings) - 1)
        for k in range(60)
    ]
    last = 60 * (len(rings) - 1)
    mesh(
        points,
        faces + [(last + k, last + (k + 1) % 60, len(points) - 1) for k in range(60)],
        "FFC93C",
        bevel=0,
        rough=0.45,
        emit=0.42,
    )
    ball(-size * 0.25, -size * 0.3, size * 0.30, size * 0.1, "white", (1.3, 0.3, 0.8), emit=1)
    halo(size * 1.75, y=size * 0.5)
