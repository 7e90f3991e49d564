import sys, os
from random import Random

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from iso import *
from buildings import bush, millhouse, sails
from props import gnome


# ---- what makes the farm a place to live in; all of one cell unless noted
def fence(arms):
    """a post in the middle of the cell, and rails to its edges: c and C to lower and higher columns, r and R to rows"""
    ends = dict(c=(-1, 0), C=(1, 0), r=(0, -1), R=(0, 1))
    for arm in arms:
        dx, dy = ends[arm]
        for z in (0.17, 0.33):
            x0, x1 = sorted((0.5, 0.5 + dx * 0.505))
            y0, y1 = sorted((0.5, 0.5 + dy * 0.505))
            half = 0.025
            box(
                x0 - (half if dy else 0),
                y0 - (half if dx else 0),
                z,
                max(x1 - x0, 2 * half),
                max(y1 - y0, 2 * half),
                0.075,
                "white",
                0.012,
            )
    box(0.44, 0.44, 0, 0.12, 0.12, 0.46, "white", 0.03)
    ball(0.5, 0.5, 0.47, 0.065, "white", (1, 1, 0.8))


def hedge(color="green", dots=None, seed=1, size=1):
    chance = Random(seed)
    bush(0.5, 0.5, size, color)
    if dots:
        for i in range(16):
            turn = chance.uniform(-2.6, 0.9)
            height = chance.uniform(0.1, 0.46) * size
            radius = 0.36 * size * (1 - 0.5 * height)
            ball(0.5 + radius * math.cos(turn), 0.46 + radius * math.sin(turn), height, 0.042, dots)


def roundtree(color, shade, height=1, blossom=None, seed=2):
    chance = Random(seed)
    cyl(0.5, 0.5, 0, 0.1, 0.65 * height, "darkwood", r2=0.065)
    for x, y, z, radius, tint in (
        (0.5, 0.5, 1.15, 0.46, color),
        (0.24, 0.36, 0.92, 0.27, shade),
        (0.78, 0.4, 0.95, 0.28, color),
        (0.5, 0.3, 0.86, 0.26, shade),
        (0.42, 0.4, 1.48, 0.28, color),
    ):
        ball(x, y, z * height, radius, tint, lump=0.06)
    if blossom:
        for i in range(26):
            turn = chance.uniform(-2.4, 0.8)
            rise = chance.uniform(-0.3, 1.1)
            radius = 0.47
            ball(
                0.5 + radius * math.cos(turn) * math.cos(rise),
                0.46 + radius * math.sin(turn) * math.cos(rise),
                (1.15 + radius * math.sin(rise) * 1.15) * height,
                0.05,
                blossom,
            )


def spruce(tiers=4, color="2F8552", shade="3E9B63", width=0.42):
    cyl(0.5, 0.5, 0, 0.08, 0.3, "darkwood")
    for i in range(tiers):
        cyl(
            0.5,
            0.5,
            0.2 + i * 0.36,
            width * (1 - 0.17 * i),
            0.56,
            color if i % 2 else shade,
            r2=0.03,
            seg=24,
            bevel=0.04,
        )


def stones(moss=True, seed=7, big=0.36):
    chance = Random(seed)
    for x, y, size in ((0.46, 0.56, big), (0.75, 0.34, 0.2), (0.3, 0.27, 0.15)):
        bpy.ops.mesh.primitive_ico_sphere_add(subdivisions=2, radius=size, location=(x, y, size * 0.45))
        stone = bpy.context.object
        stone.scale = (1, 1.05, 0.95)
        for vertex in stone.data.vertices:
            vertex.co *= chance.uniform(0.86, 1.1)
        fin(stone, "stone" if size != 0.2 else "A7A3B8", bevel=0.03, smooth=False)
    if moss:
        ball(0.44, 0.5, big * 1.18, 0.16, "6FBF52", (1.2, 1.1, 0.4), lump=0.03)
        bush(0.56, 0.16, 0.3)


def reeds():
    chance = Random(6)
    for i in range(13):
        x, y = chance.uniform(0.25, 0.75), chance.uniform(0.25, 0.75)
        height = chance.uniform(0.45, 0.8)
        stalk = cyl(0, 0, 0, 0.02, height, "leaf" if i % 3 else "6FBF52", r2=0.006, seg=8, bevel=0)
        stalk.location = (x, y, height / 2 - 0.03)
        stalk.rotation_euler = (chance.uniform(-0.2, 0.2), chance.uniform(-0.2, 0.2), 0)
        if i % 3 == 0:
            cyl(x, y, height * 0.72, 0.035, 0.17, "7B4B32", seg=14)


def lilies():
    for x, y, radius in ((0.32, 0.55, 0.17), (0.66, 0.7, 0.13), (0.62, 0.3, 0.19)):
        cyl(x, y, 0, radius, 0.025, "4FAE62", bevel=0.01)
    for petal in range(6):
        ball(0.62 + 0.07 * math.cos(petal * 1.05), 0.3 + 0.07 * math.sin(petal * 1.05), 0.07, 0.05, "pink", (1, 1, 1.2))
    ball(0.62, 0.3, 0.09, 0.035, "yellow")


def duck():
    ball(0.5, 0.5, 0.12, 0.19, "white", (1.35, 0.9, 0.8))
    ball(0.73, 0.5, 0.2, 0.07, "white", (1.2, 0.8, 0.9))
    ball(0.3, 0.48, 0.36, 0.125, "white")
    cyl(0.33, 0.49, 0.14, 0.07, 0.2, "white")
    ball(0.17, 0.44, 0.34, 0.05, "orange", (1.5, 1, 0.5))
    ball(0.23, 0.365, 0.4, 0.02, "black")
    ball(0.55, 0.36, 0.15, 0.1, "F2EEE6", (1.4, 0.5, 0.8))


def hay():
    part = cyl(0, 0, 0, 0.3, 0.62, "straw", rot=(90, 0, 0))
    part.location = (0.5, 0.5, 0.3)
    for y in (0.3, 0.7):
        part = cyl(0, 0, 0, 0.307, 0.05, "D9A441", rot=(90, 0, 0))
        part.location = (0.5, y, 0.3)
    for radius in (0.21, 0.12):
        part = cyl(0, 0, 0, radius, 0.85 - radius, "E3B04C" if radius > 0.2 else "straw", rot=(90, 0, 0))
        part.location = (0.5, 0.49, 0.3)


def beehive():
    for x in (0.28, 0.62):
        box(x, 0.32, 0, 0.08, 0.36, 0.16, "darkwood", 0.01)
    box(0.24, 0.28, 0.14, 0.52, 0.44, 0.3, "yellow", 0.03)
    box(0.24, 0.28, 0.45, 0.52, 0.44, 0.2, "FFE08A", 0.03)
    gable(0.24, 0.28, 0.66, 0.52, 0.44, 0.2, "brick", over=0.06, strips=2, wall="FFE08A")
    box(0.4, 0.265, 0.19, 0.2, 0.03, 0.05, "black", 0.01)
    for x, y, z in ((0.2, 0.1, 0.6), (0.55, 0.05, 0.75), (0.9, 0.2, 0.55)):
        ball(x, y, z, 0.03, "yellow", (1.4, 1, 1))
        ball(x + 0.02, y, z + 0.03, 0.022, "white")


def sleepingbag():
    box(0.12, 0.25, 0, 0.8, 0.45, 0.1, "purple", 0.05)
    box(0.14, 0.27, 0.09, 0.5, 0.41, 0.05, "A98ADB", 0.03)
    ball(0.8, 0.47, 0.13, 0.16, "white", (0.7, 1.1, 0.5))


def landsign():
    box(0.45, 0.47, 0, 0.1, 0.08, 0.7, "darkwood", 0.02)
    box(0.12, 0.42, 0.42, 0.76, 0.07, 0.4, "wood", 0.03)
    box(0.17, 0.395, 0.47, 0.66, 0.04, 0.3, "sand", 0.02)
    box(0.47, 0.37, 0.53, 0.06, 0.03, 0.18, "leaf", 0.01)
    box(0.41, 0.37, 0.59, 0.18, 0.03, 0.06, "leaf", 0.01)
    ball(0.3, 0.3, 0.05, 0.08, "green")


def stall():
    """2 by 2: a booth for offers"""
    box(0.35, 0.7, 0, 1.3, 0.55, 0.5, "wood", 0.03)
    box(0.3, 0.62, 0.5, 1.4, 0.68, 0.07, "sand", 0.02)
    for x in (0.33, 1.59):
        box(x, 0.66, 0.5, 0.07, 0.07, 0.85, "white", 0.015)
        box(x, 1.2, 0.0, 0.07, 0.07, 1.5, "white", 0.015)
    awning(0.2, 1.28, 1.55, 1.6, 0.85, 0.25, "purple", "white", 7)
    for x, color in ((0.55, "red"), (0.8, "orange"), (1.05, "lime"), (1.3, "yellow")):
        box(x - 0.1, 0.75, 0.56, 0.2, 0.3, 0.08, "darkwood", 0.01)
        for i in range(6):
            ball(x - 0.04 + 0.08 * (i % 2), 0.82 + 0.09 * (i // 2), 0.67, 0.05, color)
    box(1.62, 0.3, 0, 0.3, 0.3, 0.26, "wood", 0.02)
    ball(1.77, 0.45, 0.3, 0.11, "leaf")


def wildflowers(seed=1, colors=("white", "yellow")):
    chance = Random(seed)
    for i in range(7):
        x, y = chance.uniform(0.15, 0.85), chance.uniform(0.15, 0.85)
        color = colors[i % len(colors)]
        cyl(x, y, 0, 0.012, 0.13, "green", bevel=0)
        for petal in range(5):
            ball(
                x + 0.035 * math.cos(petal * 1.257),
                y + 0.035 * math.sin(petal * 1.257),
                0.14,
                0.027,
                color,
                (1, 1, 0.6),
            )
        ball(x, y, 0.155, 0.02, "orange")
    tuft(chance.uniform(0.3, 0.7), chance.uniform(0.3, 0.7))


def tuft(x, y, size=1):
    for lean in (-2, -1, 0, 1, 2):
        blade = cyl(
            0,
            0,
            0,
            0.02 * size,
            0.16 * size - 0.02 * abs(lean),
            "6DB348" if lean % 2 else "5DA83F",
            r2=0.003,
            seg=6,
            bevel=0,
        )
        blade.location = (x + lean * 0.026 * size, y + lean * 0.026 * size, 0.06 * size)
        blade.rotation_euler = (lean * -0.12, lean * 0.2, 0)


def tufts():
    tuft(0.5, 0.5, 1.1)
    tuft(0.68, 0.38, 0.7)


def mushrooms():
    for x, y, size in ((0.45, 0.5, 1), (0.66, 0.4, 0.7), (0.55, 0.28, 0.55)):
        cyl(x, y, 0, 0.04 * size, 0.15 * size, "cream")
        ball(x, y, 0.17 * size, 0.11 * size, "red", (1, 1, 0.7))
        for dx, z in ((-0.05, 0.2), (0.04, 0.22), (0.0, 0.17)):
            ball(x + dx * size, y - 0.07 * size, z * size, 0.02 * size, "white")


def rail(x):
    for i in range(4):
        box(x, 0.06 + i * 0.93, 0.05, 0.08, 0.08, 0.5, "darkwood", 0.02)
    for z in (0.3, 0.47):
        box(x + 0.01, 0.06, z, 0.06, 2.87, 0.06, "wood", 0.02)


def bridge():
    """2 columns by 3 rows: planks over a brook that runs along a column, and the rail behind; rail(1.82) is the one in front"""
    for i in range(15):
        box(
            0.06,
            0.02 + i * 0.198,
            0.05 + 0.05 * math.sin(math.pi * (i + 0.5) / 15),
            1.88,
            0.18,
            0.06,
            "wood" if i % 2 else "C98A55",
            0.012,
        )
    rail(0.1)


def bed(plant, seed=1, rows=3):
    """a cell of a field: ridges of soil along the columns, and plants on them"""
    box(-0.01, -0.01, -0.05, 1.02, 1.02, 0.07, "8A5A3C", 0)
    chance = Random(seed)
    for i in range(rows):
        y = (i + 0.5) / rows
        ridge = cyl(0, 0, 0, 0.36 / rows, 1.0, "9C6846", rot=(0, 90, 0), bevel=0)
        ridge.location = (0.5, y, 0.0)
        ridge.scale = (0.75, 1, 1)
        for column in range(rows):
            plant((column + 0.5) / rows + chance.uniform(-0.02, 0.02), y + chance.uniform(-0.02, 0.02), 0.07, chance)


def cabbage(x, y, z, chance):
    ball(x, y, z + 0.06, 0.085, "A4D65E", (1, 1, 0.85))
    for leaf in range(5):
        turn = leaf * 1.257 + chance.uniform(0, 1)
        ball(
            x + 0.085 * math.cos(turn),
            y + 0.085 * math.sin(turn),
            z + 0.03,
            0.07,
            "5DB84A" if leaf % 2 else "6CC557",
            (1, 1, 0.45),
        )


def carrot(x, y, z, chance):
    ball(x, y, z, 0.045, "orange")
    for i in range(5):
        turn = i * 1.257
        leaf = cyl(0, 0, 0, 0.022, 0.2, "green" if i % 2 else "leaf", r2=0.004, seg=8, bevel=0)
        leaf.location = (x + 0.03 * math.cos(turn), y + 0.03 * math.sin(turn), z + 0.1)
        leaf.rotation_euler = (-0.35 * math.sin(turn), 0.35 * math.cos(turn), 0)


def pumpkin(x, y, z, chance):
    for rib in range(6):
        turn = rib * 1.047
        ball(x + 0.05 * math.cos(turn), y + 0.05 * math.sin(turn), z + 0.08, 0.085, "orange", (1, 1, 1.0))
    cyl(x, y, z + 0.13, 0.018, 0.07, "leaf")
    ball(x + 0.15, y - 0.08, z + 0.02, 0.06, "green", (1.2, 1, 0.4))


def corn(x, y, z, chance):
    height = chance.uniform(0.5, 0.6)
    cyl(x, y, z, 0.022, height, "5DB84A", r2=0.012, seg=10)
    for i in range(4):
        turn = i * 1.57 + chance.uniform(-0.3, 0.3)
        leaf = ball(
            x + 0.07 * math.cos(turn),
            y + 0.07 * math.sin(turn),
            z + 0.12 + i * 0.09,
            0.1,
            "6CC557" if i % 2 else "green",
            (1, 0.3, 0.28),
        )
        leaf.rotation_euler = (0, -0.5, turn)
    ball(x + 0.03, y - 0.04, z + height * 0.62, 0.04, "yellow", (1, 1, 2.1))
    ball(x, y, z + height + 0.02, 0.03, "E8C766", (1, 1, 2))


def scarecrow():
    cyl(0.5, 0.5, 0, 0.035, 1.0, "wood")
    part = cyl(0, 0, 0, 0.03, 0.9, "wood", rot=(0, 90, 0))
    part.location = (0.5, 0.5, 0.72)
    ball(0.5, 0.5, 0.6, 0.17, "blue", (1, 0.7, 1.25))
    for side in (-1, 1):
        part = cyl(0, 0, 0, 0.07, 0.3, "blue", rot=(0, 90, 0))
        part.location = (0.5 + side * 0.24, 0.5, 0.72)
        ball(0.5 + side * 0.43, 0.5, 0.72, 0.05, "straw", (1.4, 1, 1))
    ball(0.5, 0.48, 0.98, 0.15, "F0D9A8")
    ball(0.45, 0.35, 1.0, 0.018, "black")
    ball(0.55, 0.35, 1.0, 0.018, "black")
    ball(0.5, 0.33, 0.95, 0.025, "orange", (1, 2, 1))
    cyl(0.5, 0.5, 1.06, 0.25, 0.03, "straw")
    cyl(0.5, 0.5, 1.08, 0.14, 0.14, "straw", r2=0.1)
    box(0.42, 0.38, 0.55, 0.1, 0.02, 0.1, "red", 0.005)


def well():
    cyl(0.5, 0.5, 0, 0.36, 0.34, "stone", seg=14, bevel=0.04)
    cyl(0.5, 0.5, 0.335, 0.27, 0.02, "slate")
    cyl(0.5, 0.5, 0.35, 0.24, 0.012, "blue", rough=0.1)
    for x in (0.14, 0.8):
        box(x, 0.47, 0.2, 0.06, 0.06, 0.75, "darkwood", 0.015)
    beam = cyl(0, 0, 0, 0.03, 0.66, "wood", rot=(0, 90, 0))
    beam.location = (0.5, 0.5, 0.78)
    gable(0.08, 0.2, 0.92, 0.84, 0.6, 0.28, "red", over=0.05, strips=2)
    cyl(0.5, 0.5, 0.5, 0.07, 0.11, "wood", r2=0.085)


def butterfly(color):
    for side in (-1, 1):
        ball(side * 0.09, 0, 0.14, 0.1, color, (1, 0.25, 1.1))
        ball(side * 0.07, 0, 0, 0.07, color, (1, 0.25, 1))
        ball(side * 0.1, -0.03, 0.14, 0.04, "white", (1, 0.3, 1))
    ball(0, -0.02, 0.07, 0.028, "black", (1, 1, 4))


def plot():
    """3 by 3: here something will be built"""
    box(0.15, 0.15, 0, 2.7, 2.7, 0.05, "sand", 0.04)
    box(0.5, 0.6, 0.04, 2.0, 1.9, 0.03, "D9B57C", 0.02)
    for x in (0.25, 2.65):
        for y in (0.25, 2.65):
            box(x, y, 0, 0.1, 0.1, 0.45, "wood", 0.02)
    for y in (0.28, 2.68):
        box(0.3, y, 0.33, 2.4, 0.03, 0.03, "white", 0.01)
    for x in (0.28, 2.68):
        box(x, 0.3, 0.33, 0.03, 2.4, 0.03, "white", 0.01)
    for i in range(4):
        box(0.7 + 0.06 * i, 1.5, 0.06 + 0.08 * i, 1.4, 0.2, 0.07, "wood" if i % 2 else "C98A55", 0.015)
    for i in range(5):
        box(1.0 + 0.26 * (i % 3) + 0.12 * (i // 3), 0.8, 0.06 + 0.13 * (i // 3), 0.23, 0.16, 0.12, "brick", 0.015)


def goldengnome():
    cyl(0.5, 0.5, 0, 0.27, 0.07, "white")
    cyl(0.5, 0.5, 0.07, 0.235, 0.04, "stone")
    put(
        lambda: gnome("F2A327", "yellow", "FFF6DC", "FFD266", "F2A327", rough=0.2, metal=1),
        0.5,
        0.5,
        0.11,
        1.15,
        middle=(0.5, 0.5),
    )


# ---- gizmos
def brochizmo():
    box(0.16, 0.16, 0, 0.68, 0.68, 0.1, "slate")
    box(0.22, 0.22, 0.1, 0.56, 0.56, 0.5, "teal", 0.08)
    ball(0.5, 0.5, 0.6, 0.22, "sky", rough=0.1)
    cyl(0.5, 0.5, 0.8, 0.02, 0.22, "metal")
    ball(0.5, 0.5, 1.04, 0.06, "red")
    for x in (0.38, 0.62):
        ball(x, 0.22, 0.44, 0.075, "white", (1, 0.4, 1))
        ball(x, 0.19, 0.44, 0.035, "black", (1, 0.4, 1))
    box(0.36, 0.2, 0.22, 0.28, 0.04, 0.06, "black", 0.01)
    cyl(0.8, 0.5, 0.36, 0.14, 0.05, "yellow", rot=(0, 90, 0), seg=8)
    for i in range(3):
        cyl(0.5 + 0.02 * (i % 2), 0.08, 0.045 * i, 0.08, 0.04, "yellow", rough=0.3)


def compost():
    box(0.25, 0.4, 0, 1.5, 1.2, 0.08, "slate")
    for x in (0.42, 1.42):
        box(x, 0.8, 0.05, 0.12, 0.4, 0.55, "darkwood")
    cyl(0.98, 1, 0.68, 0.48, 0.9, "green", rot=(0, 90, 0), bevel=0.08)
    for x in (0.66, 1.3):
        cyl(x, 1, 0.68, 0.495, 0.07, "yellow", rot=(0, 90, 0))
    cyl(0.98, 1, 1.1, 0.1, 0.3, "metal", r2=0.28)
    ball(0.98, 1, 1.4, 0.2, "lime", (1, 1, 0.6), lump=0.05)
    cyl(1.6, 1, 0.68, 0.24, 0.06, "red", rot=(0, 90, 0), seg=10)
    cyl(1.7, 0.86, 0.8, 0.035, 0.2, "wood", rot=(0, 90, 0))
    cyl(0.98, 0.36, 0, 0.17, 0.24, "metal", r2=0.21)
    ball(0.98, 0.36, 0.25, 0.16, "soil", (1, 1, 0.7), lump=0.04)


def nailprinter():
    box(0.3, 0.55, 0, 1.4, 1.1, 0.42, "orange", 0.07)
    box(0.5, 0.7, 0.41, 1, 0.8, 0.04, "black", 0.01)
    for x in (0.36, 1.5):
        box(x, 1.02, 0.4, 0.14, 0.16, 0.85, "navy")
    box(0.33, 1, 1.2, 1.34, 0.2, 0.15, "navy")
    box(0.82, 0.92, 1.0, 0.36, 0.34, 0.3, "yellow", 0.05)
    cyl(1, 1.08, 0.88, 0.02, 0.14, "red", r2=0.1)
    cyl(1, 1.08, 0.45, 0.09, 0.04, "metal")
    cyl(1, 1.08, 0.47, 0.04, 0.34, "metal", r2=0.01)
    box(0.45, 0.52, 0.14, 0.45, 0.05, 0.18, "sky", 0.015)
    ball(1.2, 0.54, 0.23, 0.06, "red")
    ball(1.42, 0.54, 0.23, 0.06, "green")
    box(1.0, 0.14, 0, 0.6, 0.3, 0.12, "wood")
    for i in range(4):
        cyl(1.1 + 0.13 * i, 0.29, 0.1, 0.018, 0.14 + 0.04 * (i % 2), "metal")
        cyl(1.1 + 0.13 * i, 0.29, 0.24 + 0.04 * (i % 2), 0.045, 0.025, "metal")


def idealamp():
    cyl(0.5, 0.5, 0, 0.32, 0.14, "purple", bevel=0.04)
    cyl(0.5, 0.5, 0.14, 0.2, 0.16, "purple", r2=0.13)
    ball(0.5, 0.2, 0.14, 0.05, "red")
    for i in range(3):
        cyl(0.5, 0.5, 0.3 + 0.07 * i, 0.14, 0.06, "metal")
    cyl(0.5, 0.5, 0.51, 0.13, 0.2, "FFE08A", r2=0.23, emit=0.35)
    ball(0.5, 0.5, 0.86, 0.29, "FFE08A", emit=0.35, rough=0.15)


def unicornmower():
    box(0.35, 0.55, 0.16, 1.3, 0.9, 0.26, "pink", 0.1)
    box(1.15, 0.75, 0.4, 0.4, 0.5, 0.14, "purple", 0.06)
    box(1.48, 0.75, 0.45, 0.12, 0.5, 0.36, "purple", 0.05)
    for x in (0.6, 1.4):
        for y in (0.52, 1.48):
            cyl(x, y, 0.22, 0.22, 0.14, "black", rot=(90, 0, 0), bevel=0.04)
            cyl(x, y, 0.22, 0.11, 0.16, "yellow", rot=(90, 0, 0))
    cyl(0.66, 1, 0.4, 0.24, 0.45, "white", r2=0.17)
    ball(0.62, 0.96, 0.98, 0.26, "white")
    ball(0.58, 0.72, 0.9, 0.17, "FBD9E5", (1, 1.2, 0.9))
    cyl(0.62, 0.9, 1.18, 0.07, 0.42, "yellow", r2=0.005)
    for side in (-1, 1):
        ball(0.62 + side * 0.17, 0.78, 1.06, 0.04, "black")
        cyl(0.62 + side * 0.17, 1.04, 1.14, 0.06, 0.18, "white", r2=0.01)
    for i, color in enumerate(("red", "orange", "yellow", "green", "blue")):
        ball(0.72 + 0.05 * i, 1.14, 1.14 - 0.15 * i, 0.12, color)


def walker(frame, quarters, shirt, hat, skin, pants, hair):
    """someone in the middle of a step, down to the left or some quarter turns from that; twelve frames make two steps"""
    phase = frame / 12 * math.tau
    bob = 0.035 * abs(math.cos(phase))
    for side in (-1, 1):
        y = -0.15 * math.sin(phase) * side
        up = max(0, math.cos(phase) * side) * 0.09
        part = cyl(0, 0, 0, 0.085, 0.32, pants)
        part.location = (side * 0.12, y * 0.5, 0.22 + up * 0.6 + bob)
        part.rotation_euler = (y * 1.6, 0, 0)
        ball(side * 0.12, y - 0.05, 0.07 + up, 0.11, "darkwood", (0.95, 1.35, 0.7))
        part = cyl(0, 0, 0, 0.07, 0.34, shirt)
        part.location = (side * 0.27, -y * 0.5, 0.53 + bob)
        part.rotation_euler = (-y * 2.2, math.radians(-side * 18), 0)
        ball(side * 0.33, -y * 1.35 - 0.02, 0.37 + bob + abs(y) * 0.15, 0.08, skin)
    ball(0, 0, 0.5 + bob, 0.22, shirt, (1, 0.8, 1.15))
    box(-0.12, -0.2, 0.36 + bob, 0.24, 0.06, 0.24, pants, 0.03)
    ball(0, 0, 0.98 + bob, 0.3, skin, (1, 0.92, 0.95))
    for side in (-1, 1):
        ball(side * 0.11, -0.272, 1.0 + bob, 0.05, "black", (1, 0.5, 1.2))
        ball(side * 0.1, -0.30, 1.02 + bob, 0.015, "white")
        ball(side * 0.29, 0, 0.97 + bob, 0.06, skin)
        ball(side * 0.17, -0.225, 0.9 + bob, 0.045, "F2907A", (1, 0.4, 0.7))
    ball(0, -0.285, 0.94 + bob, 0.04, "E89F73")
    ball(0, 0.05, 1.02 + bob, 0.31, hair, (1, 0.95, 0.95))
    for i in range(9):
        angle = (i / 8 - 0.5) * 1.7
        ball(0.1 * math.sin(angle), -0.262 + 0.02 * abs(angle), 0.90 - 0.075 * math.cos(angle) + bob, 0.013, "maroon")
    cyl(0, 0, 1.13 + bob, 0.46, 0.05, hat)
    cyl(0, 0, 1.15 + bob, 0.27, 0.2, hat, r2=0.22)
    cyl(0, 0, 1.17 + bob, 0.275, 0.06, "red" if hat != "red" else "white", r2=0.262)
    figure = bpy.data.objects.new("e", None)
    bpy.context.collection.objects.link(figure)
    figure.location = (0.5, 0.5, 0)
    figure.scale = (1.12,) * 3
    figure.rotation_euler = (0, 0, quarters * math.pi / 2)
    for part in bpy.context.scene.objects:
        if part.type == "MESH":
            part.parent = figure


PEOPLE = dict(
    walker=("teal", "straw", "F2B98A", "navy", "darkwood"),
    gardener=("pink", "red", "8A5A3C", "purple", "black"),
    baker=("orange", "white", "F7C9A0", "slate", "wood"),
)
ON_MAP = dict(
    fenceColumn=(lambda: fence("cC"), 1, 1, 0.5),
    fenceRow=(lambda: fence("rR"), 1, 1, 0.5),
    fenceLeft=(lambda: fence("CR"), 1, 1, 0.5),
    fenceBottom=(lambda: fence("cR"), 1, 1, 0.5),
    fenceEnd=(lambda: fence("r"), 1, 1, 0.5),
    bush1=(lambda: hedge(), 1, 1, 0.7),
    bush2=(lambda: hedge("6CC557", "red", 3), 1, 1, 0.7),
    bush3=(lambda: hedge("leaf", "pink", 5, 1.1), 1, 1, 0.75),
    oak2=(lambda: roundtree("6CC557", "green"), 1, 1, 1.8),
    oak3=(lambda: roundtree("leaf", "2F8552", 1.1), 1, 1, 2.0),
    blossom=(lambda: roundtree("F7B7CF", "F48FB1", 0.95, "white"), 1, 1, 1.8),
    pine2=(lambda: spruce(), 1, 1, 1.85),
    pine3=(lambda: spruce(5, "2A7A5A", "36916B", 0.46), 1, 1, 2.2),
    rock2=(lambda: stones(), 1, 1, 0.65),
    rock3=(lambda: stones(True, 11, 0.42), 1, 1, 0.75),
    reeds=(reeds, 1, 1, 0.9),
    lilies=(lilies, 1, 1, 0.2),
    duck=(duck, 1, 1, 0.55),
    hay=(hay, 1, 1, 0.65),
    beehive=(beehive, 1, 1, 0.95),
    sleepingbag=(sleepingbag, 1, 1, 0.3),
    landsign=(landsign, 1, 1, 0.9),
    stall=(stall, 2, 2, 1.7),
    daisies=(lambda: wildflowers(1), 1, 1, 0.25),
    poppies=(lambda: wildflowers(4, ("red", "F48FB1")), 1, 1, 0.25),
    bluebells=(lambda: wildflowers(9, ("8FB4FF", "C9B4F5")), 1, 1, 0.25),
    tufts=(tufts, 1, 1, 0.25),
    mushrooms=(mushrooms, 1, 1, 0.3),
    bridge=(bridge, 2, 3, 0.8),
    bridgeRail=(lambda: rail(1.82), 2, 3, 0.8),
    plot=(plot, 3, 3, 0.6),
    millhouse=(millhouse, 3, 3, 3.0),
    cabbages=(lambda: bed(cabbage), 1, 1, 0.4),
    carrots=(lambda: bed(carrot, 2), 1, 1, 0.4),
    pumpkins=(lambda: bed(pumpkin, 3, 2), 1, 1, 0.4),
    corn=(lambda: bed(corn, 4), 1, 1, 0.9),
    scarecrow=(scarecrow, 1, 1, 1.3),
    well=(well, 1, 1, 1.35),
    goldengnome=(goldengnome, 1, 1, 1.25),
    brochizmo=(brochizmo, 1, 1, 1.15),
    compost=(compost, 2, 2, 1.5),
    nailprinter=(nailprinter, 2, 2, 1.4),
    idealamp=(idealamp, 1, 1, 1.2),
    unicornmower=(unicornmower, 2, 2, 1.6),
)
for who, look in PEOPLE.items():
    for i in range(12):
        for quarters, way in enumerate(("SW", "SE", "NE", "NW")):
            ON_MAP[f"{who}{way}{i}"] = ((lambda i=i, q=quarters, look=look: walker(i, q, *look)), 1, 1, 2.0)
# seen from the front
UPRIGHT = dict(
    sails=(lambda: sails((0, 0, 1.18)), 2.6, 2.6),
    butterfly1=(lambda: butterfly("orange"), 0.6, 0.6),
    butterfly2=(lambda: butterfly("blue"), 0.6, 0.6),
)
if __name__ == "__main__":
    for name, entry in ON_MAP.items():
        map_sprite("scenery", name, *entry)
    for name, entry in UPRIGHT.items():
        upright_sprite("scenery", name, *entry, elev=0, shadow=False)
