"""Renders the parts of puppets, each alone: what parts.json in the folder OUT asks for. tools/puppet writes it.
blender -b -noaudio --python parts.py"""
import json, os, sys, traceback

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
import iso, props, sparkle
from iso import *

MARGIN = {"shadow": 18}  # Points around a part; 4 around others.


def build(part, names):
    """Runs the lines of a model. An error in them tells the line of the description."""
    known = {**vars(iso), **vars(props), **vars(sparkle), "R": props.Random, **names, "i": part["number"]}
    for lines in (*part["shapes"], part["model"]):
        if lines:
            indent = min(line["indent"] for line in lines)
            source, at = "", 1
            for line in lines:
                source += "\n" * (line["number"] - at) + " " * (line["indent"] - indent) + line["text"]
                at = line["number"]
            exec(compile(source, lines[0]["file"], "exec"), known)


def corners(objects):
    """Of the boxes around them."""
    graph = bpy.context.evaluated_depsgraph_get()
    return [o.matrix_world @ Vector(corner) for o in objects for corner in o.evaluated_get(graph).bound_box]


def picture(name, kind, view, pivot, points):
    """Everything that there is, framed by these points. Gives the place of the pivot in the finished picture."""
    above, around, scale = view
    scene = bpy.context.scene
    size = scale * SS
    turnLights(lightFrom(around))
    o = addCamera(above, around)
    seen = o.rotation_euler.to_matrix()
    across, up = seen @ Vector((1, 0, 0)), seen @ Vector((0, 1, 0))
    margin = MARGIN.get(kind, 4) / scale
    left, right = min(p @ across for p in points) - margin, max(p @ across for p in points) + margin
    low, high = min(p @ up for p in points) - margin, max(p @ up for p in points) + margin
    width, height = (int(math.ceil(length * size / SS)) * SS for length in (right - left, high - low))
    right, low = left + width / size, high - height / size
    o.data.ortho_scale = max(width, height) / size
    o.location = across * (left + right) / 2 + up * (low + high) / 2 + seen @ Vector((0, 0, 50))
    scene.render.resolution_x, scene.render.resolution_y = width, height
    scene.render.filepath = os.path.join(OUT, name + ".png")
    bpy.ops.render.render(write_still=True)
    return [(pivot @ across - left) * scale, (high - pivot @ up) * scale]


def shadow(figure):
    """What the whole figure throws on the ground, without the figure."""
    for part in figure["parts"]:
        before = set(bpy.context.scene.objects)
        build(part, figure["values"])
        for o in set(bpy.context.scene.objects) - before:
            o.location += Vector(part["at"])
            o.visible_camera = False
    bpy.context.view_layer.update()
    bodies = [o for o in bpy.context.scene.objects if o.type == "MESH"]
    light = lightFrom(figure["view"][1])
    ground = [Vector((p.x - light.x * p.z / light.z, p.y - light.y * p.z / light.z, 0)) for p in corners(bodies)]
    bpy.ops.mesh.primitive_plane_add(size=40, location=(0, 0, 0))
    bpy.context.object.is_shadow_catcher = True
    return ground


def main():
    wanted = json.load(open(os.path.join(OUT, "parts.json")))
    pivots = {}
    for figure in wanted:
        for part in figure["wanted"]:
            reset()
            if part["kind"] == "shadow":
                points = shadow(figure)
            else:
                build(part, figure["values"])
                bpy.context.view_layer.update()
                points = corners([o for o in bpy.context.scene.objects if o.type == "MESH" and not o.is_holdout])
            if not points:
                raise SystemExit(
                    f'PROBLEM {part["file"]}:{part["line"]}: There is nothing in the part "{part["name"]}".'
                )
            pivots[part["picture"]] = picture(
                part["picture"], part["kind"], figure["view"], Vector(part["joint"]), points
            )
            print("RENDERED", part["picture"], flush=True)
    json.dump(pivots, open(os.path.join(OUT, "pivots.json"), "w"))


if __name__ == "__main__":
    try:
        main()
    except Exception as error:
        place = [frame for frame in traceback.extract_tb(error.__traceback__) if frame.filename.endswith(".puppet")]
        place = f"{place[-1].filename}:{place[-1].lineno}: " if place else ""
        if isinstance(error, SyntaxError):
            place, error = f"{error.filename}:{error.lineno}: ", error.msg
        if not place:
            traceback.print_exc()
        print(f"PROBLEM {place}{error}", flush=True)
        sys.exit(1)
