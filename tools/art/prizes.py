"""What is won, modelled: suitcases, baskets and cups."""
import os, random, sys

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
import buildings, icons, sprites
from icons import bent, blade, star
from iso import *

FRONTAL = 17, 24  # As chests are seen.
GOLD = dict(metal=1, rough=0.2)


def placed(model, x, y, z, size, roll=0, turn=0):
    """Another model as a part of this one."""
    before = set(bpy.context.scene.objects)
    model()
    holder = bpy.data.objects.new("placed", None)
    bpy.context.collection.objects.link(holder)
    for o in set(bpy.context.scene.objects) - before - {holder}:
        if not o.parent:
            o.parent = holder
    holder.location, holder.scale = (x, y, z), (size, size, size)
    holder.rotation_euler = 0, math.radians(roll), math.radians(turn)
    return holder


def turned(profile, color, x=0, y=0, z=0, seg=64, **kw):
    """A body that was turned on a lathe: (radius, height), from below."""
    points = [
        (x + r * math.cos(n * math.tau / seg), y + r * math.sin(n * math.tau / seg), z + up)
        for r, up in profile
        for n in range(seg)
    ]
    faces = [
        (k * seg + n, k * seg + (n + 1) % seg, (k + 1) * seg + (n + 1) % seg, (k + 1) * seg + n)
        for k in range(len(profile) - 1)
        for n in range(seg)
    ]
    return mesh(points, faces, color, bevel=0, **kw)


def gem(x, y, z, size, turn=0, lean=0):
    """Cut, with a flat top."""
    sides = 8
    rings = (0.55, 0.34), (1, 0)
    points = [
        (r * math.cos((n + k / 2) * math.tau / sides), r * math.sin((n + k / 2) * math.tau / sides), up)
        for k, (r, up) in enumerate(rings)
        for n in range(sides)
    ]
    o = mesh(points + [(0, 0, -0.95)], [tuple(range(sides))], "7BF0DC", bevel=0, smooth=False, rough=0.1)
    o.data.materials.append(mat("1FC7AE", rough=0.1))
    o.data.materials.append(mat("12A391", rough=0.1))
    faces = []
    for n in range(sides):
        m = (n + 1) % sides
        faces += [(n, sides + n, m), (m, sides + n, sides + m), (sides + n, 2 * sides, sides + m)]
    data = bpy.data.meshes.new("gem")
    data.from_pydata(points + [(0, 0, -0.95)], [], [tuple(range(sides))] + faces)
    for material in o.data.materials:
        data.materials.append(material)
    for n, face in enumerate(data.polygons):
        face.material_index = 0 if n == 0 else 1 + n % 2
    o.data = data
    o.location, o.scale, o.rotation_euler = (x, y, z), (size, size, size), (math.radians(lean), 0, math.radians(turn))


def coins(count, wide, deep, z, seed=5):
    dice = random.Random(seed)
    for n in range(count):
        x, y = dice.uniform(-wide, wide), dice.uniform(-deep, deep)
        cyl(
            x,
            y,
            z - 0.28 * (x / wide) ** 2 * wide,
            0.14,
            0.045,
            "FFC845",
            rot=(dice.uniform(15, 80), dice.uniform(-30, 30), 0),
            bevel=0.012,
            **GOLD,
        )


# ---- the suitcase of the daily rewards
CASES = (
    ("F0533D", "A6342E"),
    ("F79A3B", "B5602A"),
    ("5DB84A", "2F7F3C"),
    ("36A79A", "1F6F67"),
    ("4A9BE0", "2A61A3"),
    ("F48FB1", "B84E7C"),
    ("8F6AC8", "5F4197"),
)


def case(color, dark, opened=0):
    """With straps and golden locks. `opened` in degrees: from 10 on one sees what is in it."""
    wide, deep, low, up = 1.6, 0.62, 0.74, 0.34
    strap = dict(bevel=0.03, rough=0.5)

    def edge(z):
        box(-wide / 2 - 0.015, -deep / 2 - 0.015, z, wide + 0.03, deep + 0.03, 0.065, dark, 0.02, rough=0.4)

    box(-wide / 2, -deep / 2, 0, wide, deep, low, color, 0.1, rough=0.45)
    edge(low - 0.07)
    for side in -1, 1:
        box(side * 0.5 - 0.09, -deep / 2 - 0.025, -0.01, 0.18, deep + 0.05, low - 0.05, "8A5A3C", **strap)
        for z in 0.06, low - 0.1:
            ball(side * 0.74, -deep / 2, z, 0.075, "FFC03A", (1, 0.7, 1), **GOLD)
    cyl(0, -deep / 2 - 0.01, 0.33, 0.2, 0.05, "FFF1D6", rot=(90, 0, 0), bevel=0.02)
    clover(0, -deep / 2 - 0.07, 0.34, 0.145, "leaf")

    before = set(bpy.context.scene.objects)
    box(-wide / 2, -deep / 2, low, wide, deep, up, color, 0.1, rough=0.45)
    edge(low + 0.005)
    for side in -1, 1:
        box(side * 0.5 - 0.09, -deep / 2 - 0.025, low + 0.02, 0.18, deep + 0.05, up + 0.005, "8A5A3C", **strap)
        box(side * 0.5 - 0.13, -deep / 2 - 0.07, low - 0.09, 0.26, 0.07, 0.2, "FFC03A", 0.035, **GOLD)
        box(side * 0.5 - 0.05, -deep / 2 - 0.1, low - 0.03, 0.1, 0.05, 0.08, "FFD873", 0.02, **GOLD)
        ball(side * 0.3, 0, low + up + 0.01, 0.085, "FFC03A", (1, 1, 0.5), **GOLD)
    top = low + up
    bent(
        [
            (-0.3, 0, top - 0.02),
            (-0.3, 0, top + 0.17),
            (-0.2, 0, top + 0.25),
            (0.2, 0, top + 0.25),
            (0.3, 0, top + 0.17),
            (0.3, 0, top - 0.02),
        ],
        0.055,
        "7B4B32",
    )
    if not opened:
        return
    box(-wide / 2 + 0.06, -deep / 2 + 0.05, low - 0.01, wide - 0.12, deep - 0.1, 0.04, "8C2B4C", 0.01)
    hinge = bpy.data.objects.new("hinge", None)
    bpy.context.collection.objects.link(hinge)
    for o in set(bpy.context.scene.objects) - before - {hinge}:
        o.location -= Vector((0, deep / 2, low))
        o.parent = hinge
    hinge.location, hinge.rotation_euler = (0, deep / 2, low), (math.radians(-opened), 0, 0)
    box(-wide / 2 + 0.07, -deep / 2 + 0.07, low - 0.05, wide - 0.14, deep - 0.14, 0.06, "5A1830", 0.01)
    if opened < 60:  # Light comes out of it.
        box(-wide / 2 + 0.09, -deep / 2 + 0.09, low, wide - 0.18, deep - 0.18, 0.02, "FFE08A", 0, emit=1.1)
        coins(9, 0.6, 0.18, low + 0.06)
        return
    ball(0, 0, low - 0.02, 0.42, "FFB92E", (1.6, 0.6, 0.5), **GOLD)
    coins(18, 0.62, 0.18, low + 0.2)
    for x, y, z, size, turn in (
        (-0.44, -0.17, 0.2, 0.16, 10),
        (0, -0.19, 0.3, 0.2, 30),
        (0.44, -0.17, 0.2, 0.16, -10),
        (-0.22, 0.02, 0.42, 0.16, 50),
        (0.24, 0.02, 0.4, 0.17, 0),
    ):
        gem(x, y, low + z, size, turn, 58)


# ---- the pipe from which zizazuvi roll
def pipe():
    """Out of the wall at the upper right, with gems under its mouth."""
    copper = dict(metal=1, rough=0.26)
    bent([(0.8, 0, 1.74), (0.5, 0, 1.74), (0.16, 0, 1.7), (0, 0, 1.54), (0, 0, 1.3)], 0.25, "E08A50", **copper)
    for x, z, r, upright in (0, 1.2, 0.34, True), (0.5, 1.74, 0.34, False), (1.0, 1.74, 0.46, False):
        o = cyl(0, 0, 0, r, 0.17, "F3A36B", bevel=0.04, **copper)
        o.location, o.rotation_euler = (x, 0, z), (0, 0 if upright else math.pi / 2, 0)
    for x, y, z, size, turn in (
        (0, -0.05, 0.98, 0.25, 22),
        (-0.3, 0.16, 0.42, 0.3, 0),
        (0.34, 0.16, 0.42, 0.3, 22),
        (-0.62, -0.12, 0.3, 0.29, 10),
        (0, -0.2, 0.36, 0.36, 22),
        (0.66, -0.12, 0.3, 0.29, 30),
    ):
        gem(x, y, z, size, turn, 26)


# ---- the stash: a basket for each level, larger and fuller
def basket(wide, high, color="C98B4E", dark="A2683A"):
    """Woven, and open at the top."""
    rows, strands = max(4, round(high / 0.11)), 26
    for row in range(rows):
        r = wide * (0.80 + 0.2 * row / rows)
        for n in range(strands):
            turn = (n + row % 2 / 2) * math.tau / strands
            o = ball(
                r * math.cos(turn),
                r * math.sin(turn),
                high * (row + 0.5) / rows,
                high / rows * 0.68,
                color if (n + row) % 2 else "D9A066",
                (0.5, 1.45 * wide * 0.26 / (high / rows), 0.82),
            )
            o.rotation_euler = 0, 0, turn
    cyl(0, 0, 0, wide * 0.78, high * 0.98, dark, r2=wide * 0.95, bevel=0)
    bpy.ops.mesh.primitive_torus_add(location=(0, 0, high), major_radius=wide, minor_radius=0.065, major_segments=64)
    fin(bpy.context.object, dark, bevel=0)


def handle(wide, high, up):
    bent(
        [
            (-wide, 0, high - 0.05),
            (-wide * 1.02, 0, high + up * 0.55),
            (-wide * 0.55, 0, high + up),
            (wide * 0.55, 0, high + up),
            (wide * 1.02, 0, high + up * 0.55),
            (wide, 0, high - 0.05),
        ],
        0.06,
        "A2683A",
    )


HARVEST = (
    icons.giggle_mint,
    icons.wheatever,
    icons.bossy_basil,
    icons.bragflower,
    icons.diva_chilli,
    icons.night_lavender,
    icons.piggybank_sage,
)

# Who looks out of it: across and to the back, in parts of its width.
PLACES = (
    ((0, -0.3),),
    ((-0.44, -0.25), (0.44, -0.25)),
    ((-0.5, -0.2), (0.5, -0.2), (0, 0.35)),
    ((-0.55, -0.1), (0, -0.45), (0.55, -0.1), (-0.3, 0.4)),
    ((-0.6, -0.1), (0, -0.45), (0.6, -0.1), (-0.36, 0.4), (0.36, 0.4)),
    ((-0.62, -0.2), (-0.02, -0.45), (0.6, -0.2), (-0.6, 0.35), (0.6, 0.35), (0, 0.4)),
    ((-0.64, -0.2), (-0.22, -0.5), (0.24, -0.5), (0.66, -0.2), (-0.55, 0.4), (0.55, 0.4), (0, 0.3)),
)


def stash(level):
    wide, high, up = ((0.54, 0.44, 0.52), (0.66, 0.54, 0.54), (0.82, 0.66, 0))[(level - 1) // 3]
    basket(wide, high)
    if up:
        handle(wide, high, up)
    else:
        for side in -1, 1:
            bent(
                [
                    (side * wide, -0.18, high - 0.04),
                    (side * (wide + 0.16), -0.1, high + 0.06),
                    (side * (wide + 0.16), 0.1, high + 0.06),
                    (side * wide, 0.18, high - 0.04),
                ],
                0.05,
                "A2683A",
            )
    ball(0, 0, high - 0.05, wide * 0.9, "leaf", (1, 1, 0.34), lump=0.05)
    places = PLACES[min(level, 7) - 1]
    for n, (x, y) in enumerate(places):
        placed(
            HARVEST[(level + n) % len(HARVEST)],
            x * wide,
            y * wide,
            high + (0.02 if y < 0 else 0.16) + 0.1 * (len(places) > 5 and y > 0),
            0.44,
            16 * x,
        )


# ---- cups
CUPS = dict(
    Bronze=("E08A50", "F3A36B"), Silver=("E3E9F2", "FFFFFF"), Gold=("FFC03A", "FFD873"), Emerald=("2FBF86", "7FE3B0")
)


def heart(x, y, z, size, color, **kw):
    """Upright, standing on its tip; a cushion."""
    edge, rings = [clovers.heart(n / 48) for n in range(48)], (
        (1, 0),
        (0.94, 0.5),
        (0.75, 0.85),
        (0.4, 1),
        (0.01, 1.05),
    )
    points = [
        (size * a * wide, -0.2 * size * thick, size * (0.56 + (b - 0.56) * wide))
        for wide, thick in rings
        for a, b in edge
    ]
    faces = [
        (k * 48 + n, k * 48 + (n + 1) % 48, (k + 1) * 48 + (n + 1) % 48, (k + 1) * 48 + n)
        for k in range(len(rings) - 1)
        for n in range(48)
    ]
    mesh(points, faces, color, bevel=0, **kw).location = x, y, z


def cup(color, light, mark=star):
    shine = dict(metal=1, rough=0.24) if color != "2FBF86" else dict(rough=0.12)
    turned(
        [
            (0.0, 0.34),
            (0.3, 0.34),
            (0.3, 0.40),
            (0.12, 0.46),
            (0.09, 0.62),
            (0.16, 0.7),
            (0.44, 0.86),
            (0.58, 1.12),
            (0.62, 1.45),
            (0.66, 1.49),
            (0.62, 1.52),
            (0.56, 1.45),
            (0.5, 1.1),
            (0, 0.95),
        ],
        color,
        **shine,
    )
    for side in -1, 1:
        bent(
            [
                (side * 0.58, 0, 1.36),
                (side * 0.9, 0, 1.42),
                (side * 0.98, 0, 1.12),
                (side * 0.74, 0, 0.9),
                (side * 0.46, 0, 0.9),
            ],
            0.065,
            color,
            **shine,
        )
    box(-0.34, -0.34, 0, 0.68, 0.68, 0.34, "7B4B32", 0.05)
    box(-0.2, -0.37, 0.1, 0.4, 0.05, 0.14, light, 0.02, **shine)
    mark(0, -0.6, 1.16, 0.27, light, 0.18)


def trophy(color, light):
    """The cup of the karma contests: on a high foot, and with a heart."""
    box(-0.5, -0.42, 0, 1, 0.84, 0.22, "5E3A28", 0.05)
    placed(lambda: cup(color, light, lambda *_: heart(0, -0.56, 0.93, 0.5, "E5533D", rough=0.25)), 0, 0, 0.21, 1)


def case_sprite(name, day, opened, size):
    icon_sprite(
        "rewards", name, lambda: (studio(), case(*CASES[day - 1], opened)), FRONTAL, size, frame=(0.05, -0.22, 2.08)
    )


if __name__ == "__main__":
    for day in range(1, 7):
        case_sprite(f"pack_case{day}", day, 0, 160)
        case_sprite(f"pack_case_ajar{day}", day, 26, 160)
    case_sprite("pack_case_full", 7, 98, 200)
    case_sprite("BriefcaseFront", 1, 0, 400)
    case_sprite("BriefcaseStuffed", 1, 98, 400)
    icon_sprite("rewards", "pack_pipe", lambda: (studio(), pipe()), FRONTAL, 256)
    for level in range(1, 9):
        icon_sprite(
            "upgrades",
            f"StashLvl{level}Icon",
            lambda: stash(level),
            (20, 0),
            frame=(0, -0.36 + 0.1 * (level < 4), (1.52, 1.8, 2.06)[(level - 1) // 3]),
        )
    for tier, colors in CUPS.items():
        large = f"{tier.lower()}Trophy"
        icon_sprite("karma", large, lambda: (studio(), trophy(*colors)), (10, 0), 384, frame=(0, -0.12, 2.14))
        sprites.save("karma", large + "Small", sprites.fitted(sprites.load(large), 224))
        icon_sprite("conditions", f"Trophy{tier}_Icon", lambda: (studio(), cup(*colors)), (10, 0))
