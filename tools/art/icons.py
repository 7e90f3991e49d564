"""Icons that are modelled: plants, goods, buildings and what else fits in a square. Each fills its picture; nothing lies
on the ground."""
import os, sys
from functools import partial

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
import buildings, faces, props, scenery
from faces import Face, bent
from iso import *
from props import pot


def blade(x, y, z, length, roll, color, wide=0.34, tilt=-12):
    """A pointed leaf with a fold along its middle."""
    rows, points, faces = 12, [], []
    for n in range(rows + 1):
        t = n / rows
        half = wide * length * math.sin(math.pi * t**0.8) ** 0.8 + 0.004
        points += [
            (
                side * half,
                -0.12 * length * (abs(side) * half / (wide * length)) ** 1.5 - 0.18 * length * t * t,
                t * length,
            )
            for side in (-1, -0.5, 0, 0.5, 1)
        ]
    for n in range(rows):
        for k in range(4):
            faces.append((n * 5 + k, n * 5 + k + 1, n * 5 + k + 6, n * 5 + k + 5))
    o = mesh(points, faces, color, bevel=0)
    o.modifiers.new("s", "SOLIDIFY").thickness = 0.045 * length
    o.location = x, y, z
    o.rotation_euler = math.radians(tilt), math.radians(roll), 0
    return o


def ring(x, y, z, inner, outer, height, color, seg=48, **kw):
    """A flat ring that lies on the ground."""
    points = [
        (x + r * math.cos(n * math.tau / seg), y + r * math.sin(n * math.tau / seg), z + h)
        for r, h in ((outer, 0), (outer, height), (inner, height), (inner, 0))
        for n in range(seg)
    ]
    faces = [
        (k * seg + n, k * seg + (n + 1) % seg, (k + 1) % 4 * seg + (n + 1) % seg, (k + 1) % 4 * seg + n)
        for k in range(4)
        for n in range(seg)
    ]
    return mesh(points, faces, color, bevel=0.012, **kw)


def coin(x, y, z, size, turn=0):
    """Upright; seen from the front."""
    for r, out, color in (1, 0, "yellow"), (0.78, 0.1, "FFE08A"):
        o = cyl(0, 0, 0, size * r, size * 0.26, color, rot=(90, 0, turn), rough=0.3, bevel=0.02 * size)
        o.location = x, y - out * size, z
    clover(x, y - 0.25 * size, z, size * 0.54, "F2A327", turn)


# ---- plants: what is harvested, with the plant's character. Its `mood` is one of those in faces.py, or None for no face.
def giggle_mint(mood="waits"):
    for roll, color in (
        (-112, "leaf"),
        (112, "leaf"),
        (-88, "green"),
        (88, "green"),
        (-62, "leaf"),
        (62, "leaf"),
        (-36, "green"),
        (36, "green"),
        (-12, "leaf"),
        (12, "leaf"),
    ):
        blade(0, 0.3, 0.3, 0.86, roll, color, 0.3)
    for n in range(15):
        turn = n * math.tau / 15
        ball(
            0.43 * math.cos(turn),
            0.06,
            0.46 + 0.49 * math.sin(turn),
            0.14,
            "C9EE8A" if n % 2 else "lime",
            (1, 0.8, 1.2),
        )
    ball(0, 0, 0.46, 0.46, "lime", (1, 0.85, 1.1))
    if mood:
        faces.giggle_mint(mood)


def wheatever(mood="waits"):
    for side in -1, 1:  # A shrug
        bent([(side * 0.25, 0.05, 0.1), (side * 0.58, 0.03, 0.02), (side * 0.72, 0, 0.3)], 0.05, "C4BE55")
        for roll in -28, 10, 48:
            blade(side * 0.72, 0, 0.27, 0.32, side * roll, "D9CC68", 0.2)
    for roll in -34, -17, 0, 17, 34:
        o = cyl(0, 0, 0, 0.035, 0.5, "E9C163", r2=0.008, seg=8, bevel=0)
        o.location = 0.95 * math.sin(math.radians(roll)), 0.1, 0.25 + 0.95 * math.cos(math.radians(roll))
        o.rotation_euler = 0, math.radians(roll), 0
    for row in range(6):
        for side in -1, 1:
            o = ball(
                side * (0.33 - 0.035 * abs(row - 1.5)),
                0.02,
                -0.02 + 0.2 * row,
                0.17,
                "straw" if row % 2 else "yellow",
                (0.72, 0.8, 1.25),
            )
            o.rotation_euler = 0, side * 0.45, 0
    ball(0, 0.02, 1.18, 0.17, "yellow", (0.8, 0.8, 1.3))
    ball(0, 0, 0.46, 0.36, "straw", (1, 0.85, 1.6))
    if mood:
        faces.wheatever(mood)


def clumsy_clover(mood="waits"):
    lean = 0.32
    bent([(0.04, 0.1, -0.1), (0.02, 0.1, -0.6), (0.14, 0.1, -0.86), (0.4, 0.1, -0.92)], 0.065, "2E7F46", 0.055)
    for n in range(4):
        turn = math.pi / 4 + n * math.pi / 2 - lean
        out, across = Vector((math.cos(turn), 0, math.sin(turn))), Vector((-math.sin(turn), 0, math.cos(turn)))
        color = "green" if n % 2 else "4CAF50"
        for side in -1, 1:
            o = ball(*(out * 0.5 + across * side * 0.135), 0.29, color, (1.2, 0.42, 0.72))
            o.rotation_euler = 0, -turn - side * 0.3, 0
        for side in -1, 1:
            o = ball(*(out * 0.5 + across * side * 0.07 + Vector((0, -0.115, 0))), 0.17, "8FD67A", (1, 0.12, 0.3))
            o.rotation_euler = 0, -turn - side * 0.5, 0
    ball(0, -0.08, 0, 0.33, "green", (1, 0.65, 1))
    if mood:
        faces.clumsy_clover(mood)
    turn = math.pi / 4 - lean  # A plaster
    for wide, high, out, color in (0.34, 0.13, 0, "F7C9A0"), (0.12, 0.12, 0.015, "white"):
        o = box(-wide / 2, -0.03, -high / 2, wide, 0.04, high, color, 0.02)
        o.location = 0.52 * math.cos(turn), -0.17 - out, 0.52 * math.sin(turn)
        o.rotation_euler = 0, 0.6, 0


def bossy_basil(mood="waits"):
    for side in -1, 1:
        for roll, length, color in (112, 0.62, "2F7D3C"), (72, 0.78, "43A047"), (38, 0.8, "2F7D3C"):
            blade(side * 0.12, 0.2, 0.12, length, side * roll, color, 0.36)
    ball(0, 0, 0.48, 0.42, "66BF4F", (1, 0.7, 1.2))
    for side in -1, 1:
        blade(side * 0.1, -0.02, 0.02, 0.5, side * 58, "43A047", 0.36, 10)
    if mood:
        faces.bossy_basil(mood)
    cyl(0, 0, 0.9, 0.25, 0.16, "purple", r2=0.3)
    for n in range(5):
        turn = n * math.tau / 5 - math.pi / 2
        cyl(0.24 * math.cos(turn), 0.24 * math.sin(turn), 1.02, 0.1, 0.26, "purple", r2=0.01)
        ball(0.25 * math.cos(turn), 0.25 * math.sin(turn), 1.29, 0.055, "yellow", rough=0.3)
    ball(0, -0.29, 0.98, 0.05, "yellow", rough=0.3)


def bragflower(mood="waits"):
    cyl(0, 0.1, -0.85, 0.06, 0.7, "leaf")
    for side in -1, 1:
        blade(0, 0.05, -0.78, 0.55, side * 62, "green", 0.34)
    for layer, color in enumerate(("orange", "yellow")):
        for n in range(13):
            turn = (n + layer / 2) * math.tau / 13
            o = ball(0.52 * math.cos(turn), 0.1 - 0.08 * layer, 0.52 * math.sin(turn), 0.25, color, (1.1, 0.3, 0.55))
            o.rotation_euler = 0, -turn, 0
    ball(0, -0.02, 0, 0.42, "8A5635", (1, 0.5, 1))
    if mood:
        faces.bragflower(mood)


def night_lavender(mood="waits"):
    for side in -1, 1:
        for roll, color in (74, "5E8F86"), (48, "7FB09A"), (22, "9CCBAE"):
            blade(side * 0.04, 0.16, -0.22, 0.62, side * roll, color, 0.15)
    for row in range(7):
        for n in range(9):
            turn, out = n * math.tau / 9 + row * 0.35, 0.36 - 0.03 * max(0, row - 2)
            if 0 < row < 5 and abs(math.cos(turn)) < 0.75 and math.sin(turn) < 0:
                continue  # Here is its face.
            ball(
                out * math.cos(turn),
                out * math.sin(turn) * 0.8,
                0.02 + 0.15 * row,
                0.115,
                "purple" if (n + row) % 2 else "B79BE8",
            )
    ball(0, 0, 0.42, 0.33, "B79BE8", (1, 1.12, 1.1))
    if mood:
        faces.night_lavender(mood)
    cyl(0, 0, 0.84, 0.38, 0.15, "white", r2=0.36, bevel=0.06)  # Its nightcap
    bent([(0, 0, 0.98), (0.06, 0, 1.22), (0.3, -0.02, 1.3), (0.52, -0.05, 1.05)], 0.33, "navy", 0.07)
    for x, z in (-0.14, 1.08), (0.1, 1.2), (0.2, 1.0):
        ball(x, -0.33 + 0.1 * (z > 1.1), z, 0.04, "yellow", emit=0.3)
    ball(0.54, -0.06, 0.95, 0.12, "white")


def diva_chilli(mood="waits"):
    bent(
        [(0, 0, 0.55), (-0.02, 0, 0.25), (0.1, 0, -0.05), (0.36, 0, -0.26), (0.78, 0, -0.3)],
        0.46,
        "red",
        0.04,
        rough=0.18,
    )
    for n in range(6):
        turn = n * math.tau / 6 - 0.5
        o = ball(0.25 * math.cos(turn), 0.25 * math.sin(turn), 0.92, 0.18, "leaf", (1.4, 0.8, 0.5))
        o.rotation_euler = 0, 0.5, turn
    bent([(0, 0, 0.92), (0.02, 0, 1.12), (0.16, 0, 1.22)], 0.08, "green", 0.07)
    if mood:
        faces.diva_chilli(mood)
    for n in range(9):  # Pearls
        turn = math.pi * (1.04 + 0.115 * n)
        ball(
            0.06 + 0.41 * math.cos(turn),
            0.4 * math.sin(turn),
            0.13 - 0.09 * math.sin(turn) ** 2,
            0.07,
            "white",
            rough=0.15,
        )


def piggybank_sage(mood="waits"):
    for side in -1, 1:
        for roll, length, color in (104, 0.72, "6F9A86"), (72, 0.82, "8FB89E"), (42, 0.82, "AFD2B4"):
            blade(side * 0.1, 0.25, 0.1, length, side * roll, color, 0.24)
    ball(0, 0, 0.42, 0.46, "pink", (1.06, 0.9, 0.95))
    for side in -1, 1:
        o = ball(side * 0.33, -0.05, 0.8, 0.15, "pink", (1, 0.5, 1.2))
        o.rotation_euler = 0, side * 0.5, 0
        o = ball(side * 0.33, -0.11, 0.79, 0.09, "E8699A", (1, 0.4, 1.2))
        o.rotation_euler = 0, side * 0.5, 0
        ball(side * 0.22, -0.2, 0, 0.12, "E57FA3", (1, 1, 0.9))
    if mood:
        faces.piggybank_sage(mood)
    ball(0, -0.4, 0.38, 0.17, "F7B6CB", (1.2, 0.6, 0.9))
    for side in -1, 1:
        ball(side * 0.07, -0.5, 0.39, 0.035, "A3456B", (1, 0.5, 1.4))
    coin(0, 0, 1.0, 0.24)
    box(-0.17, -0.1, 0.8, 0.34, 0.2, 0.06, "A3456B", 0.02)


def mystery_seed():
    bent([(0, 0.02, 0.8), (0, 0.02, 1.0)], 0.045, "green")
    for side in -1, 1:
        blade(0, 0, 0.98, 0.46, side * 62, "lime" if side < 0 else "green", 0.36)
    bent([(0, 0, 0.3), (0, 0, 0.56), (0, 0, 0.84)], 0.46, "7560B0", 0.12)
    for x, z, size in (-0.3, 0.5, 0.05), (0.32, 0.08, 0.06), (-0.26, 0.0, 0.04), (0.27, 0.55, 0.035):
        ball(x, -0.36, z, size, "C9B4F5")
    o = text("?", 0, -0.52, 0.33, 0.78, "yellow", font=buildings.FONT, depth=0.05)
    o.data.bevel_depth = 0.02
    for x, z, size in (-0.48, 0.74, 0.11), (0.46, 0.78, 0.08), (-0.5, 1.24, 0.07):
        star(x, 0, z, size, "yellow")


def disco_fern(mood="waits"):
    for side in -1, 1:
        for roll, color in (100, "2A6B5E"), (62, "2F9C78"), (24, "4FC795"):
            turn = math.radians(roll * side)
            along, across = Vector((math.sin(turn), 0, math.cos(turn))), Vector((math.cos(turn), 0, -math.sin(turn)))
            for n in range(8):
                for leaning in -1, 1:
                    size = 0.15 - 0.013 * n
                    at = Vector((0, 0.25, 0.34)) + along * (0.3 + 0.065 * n) + across * leaning * size * 0.75
                    o = ball(*at, size, color, (0.36, 0.25, 1))
                    o.rotation_euler = 0, turn + leaning * 0.95, 0
    tints, r = ("metal", "sky", "white", "C9B4F5", "metal", "pink", "9FD8F5", "FFE08A"), props.Random(4)
    ball(0, 0, 0.4, 0.43, "slate")
    for row in range(-5, 6):
        up = row * math.pi / 12.5
        count = max(4, round(24 * math.cos(up)))
        for n in range(count):
            turn = n * math.tau / count + 0.1
            if math.sin(turn) > 0.2:
                continue
            o = box(-0.01, -0.046, -0.046, 0.03, 0.092, 0.092, r.choice(tints), 0.01, rough=0.12)
            o.location = (
                0.43 * math.cos(turn) * math.cos(up),
                0.43 * math.sin(turn) * math.cos(up),
                0.4 + 0.43 * math.sin(up),
            )
            o.rotation_euler = 0, -up, turn
    if mood:
        faces.disco_fern(mood)


def humble_orchid(mood="waits"):
    bent([(-0.1, 0.1, -1.05), (-0.42, 0.1, -0.5), (-0.38, 0.1, 0.3), (0, 0.1, 0.62)], 0.04, "3B8050")
    for roll, length in (-68, 0.7), (58, 0.75), (12, 0.5):
        blade(-0.1, 0.12, -1.1, length, roll, "55A566", 0.2)
    for turn, out, size, color, y in (
        (0, 0.42, 0.3, "FBDDE8", 0.06),
        (2.2, 0.42, 0.3, "FBDDE8", 0.06),
        (4.08, 0.42, 0.3, "FBDDE8", 0.06),
        (1.2, 0.42, 0.36, "F7B3CC", 0),
        (5.08, 0.42, 0.36, "F7B3CC", 0),
    ):
        o = ball(out * math.sin(turn), y, out * math.cos(turn), size, color, (0.88, 0.28, 1.1))
        o.rotation_euler = 0, turn, 0
    ball(0, -0.1, 0.02, 0.34, "white", (1, 0.68, 0.97))
    if mood:
        faces.humble_orchid(mood)
    for side in -1, 1:
        ball(side * 0.09, -0.18, -0.36, 0.14, "purple", (1, 0.6, 1.1))
    ball(0, -0.28, -0.32, 0.06, "yellow")


def coin_cactus(mood="waits"):
    bent([(0, 0, 0.2), (0, 0, 0.85)], 0.34, "3FA56B")
    for n in -2, -1, 1, 2:
        bent([(0.15 * n, -0.31 + 0.05 * abs(n), 0.15), (0.13 * n, -0.31 + 0.05 * abs(n), 0.9)], 0.035, "5CBF7F")
    bent([(-0.3, 0, 0.38), (-0.62, 0, 0.4), (-0.64, 0, 0.72)], 0.13, "3FA56B", 0.12)
    bent([(0.3, 0, 0.24), (0.6, 0, 0.28), (0.62, 0, 0.5)], 0.13, "3FA56B", 0.12)
    ball(0, -0.02, 0.55, 0.33, "4DB37A", (1, 1, 1.05))
    if mood:
        faces.coin_cactus(mood)
    for x, z in (-0.3, 1.0), (0.3, 1.0), (-0.28, 0.1), (0.28, 0.08), (-0.62, 0.66), (0.6, 0.44), (0, 0.06):
        ball(x, -0.2, z, 0.018, "white", (1, 1, 2))
    coin(0, -0.02, 1.36, 0.2)
    coin(-0.64, -0.04, 1.0, 0.18)
    coin(0.62, -0.04, 0.78, 0.18)


def gem(x, y, z, size, color="teal", top="5CCBBD"):
    for low, high, r, r2, shade in (-0.6, 0.18, 0.04, 0.56, color), (0.18, 0.52, 0.56, 0.32, top):
        o = cyl(
            0,
            0,
            0,
            size * r,
            size * (high - low),
            shade,
            r2=size * r2,
            seg=8,
            bevel=0.01 * size,
            smooth=False,
            rough=0.08,
        )
        o.location = x, y, z + size * (low + high) / 2
        o.rotation_euler = 0, 0, 0.39


def gemranium():
    bent([(0, 0.1, -0.9), (0, 0.1, -0.2)], 0.05, "2E7A52")
    for x, z, size, color in (
        (-0.5, -0.62, 0.34, "46A062"),
        (0.52, -0.55, 0.36, "2E7A52"),
        (0.08, -0.72, 0.26, "70BF70"),
    ):
        for n in range(7):
            ball(
                x + size * 0.55 * math.cos(n * 0.9),
                0,
                z + size * 0.5 * math.sin(n * 0.9),
                size * 0.5,
                color,
                (1, 0.3, 1),
            )
        ball(x, -0.03, z, size * 0.5, color, (1, 0.3, 1))
        blade(x, -0.2, z - size * 0.4, size * 0.9, 0, color, 0.2, 0)
    for n in range(10):
        turn = n * math.tau / 10
        ball(0.44 * math.cos(turn), 0.08, 0.18 + 0.42 * math.sin(turn), 0.2, "F0557A" if n % 2 else "pink", (1, 0.5, 1))
    for x, z, size in (-0.3, 0.36, 0.5), (0.3, 0.36, 0.5), (-0.3, -0.06, 0.5), (0.3, -0.06, 0.5):
        gem(x, -0.12, z, size, "8F6AC8" if x * z > 0 else "4A9BE0", "C6A3F0" if x * z > 0 else "9FD8F5")
    gem(0, -0.34, 0.2, 0.82)
    ball(-0.14, -0.72, 0.36, 0.04, "white", emit=0.6)


# ---- goods and materials
def sack(color, tie, neck=None):
    ball(0, 0, 0.42, 0.45, color, (1, 0.85, 1), lump=0.05)
    cyl(0, 0, 0.02, 0.4, 0.2, color, r2=0.44, bevel=0.08)
    ring(0, 0, 0.82, 0.1, 0.2, 0.09, tie)
    cyl(0, 0, 0.78, 0.17, 0.14, tie)
    cyl(0, 0, 0.88, 0.13, 0.2, neck or color, r2=0.3)


def flour():
    sack("FFF6E3", "brick")
    ball(0, 0, 1.08, 0.25, "white", (1, 1, 0.45), lump=0.04)
    for side in -1, 1:
        for n in range(3):
            o = ball(side * 0.085, -0.41 + 0.015 * n, 0.32 + 0.13 * n, 0.075, "F2B63C", (0.62, 0.4, 1.15))
            o.rotation_euler = 0, side * 0.5, 0
    ball(0, -0.37, 0.72, 0.07, "F2B63C", (0.62, 0.4, 1.2))
    cyl(0, -0.41, 0.16, 0.018, 0.5, "F2B63C")
    for x, y, size in (0.42, -0.35, 0.14), (0.58, -0.2, 0.09), (-0.5, -0.3, 0.08):
        ball(x, y, 0.02, size, "white", (1.2, 1, 0.6))


def raccoon_sack():
    bent([(0.3, 0.2, 0.1), (0.75, 0.1, 0.12), (0.82, 0.1, 0.55)], 0.13, "stone", 0.1)  # Somebody is still in there.
    for at in (0.62, 0.1, 0.13), (0.82, 0.1, 0.34), (0.82, 0.1, 0.56):
        ball(*at, 0.135, "black")
    sack("B0834F", "red", "C99B63")
    o = box(-0.15, -0.04, -0.13, 0.3, 0.05, 0.26, "E0B877", 0.02)
    o.location = -0.12, -0.37, 0.36
    o.rotation_euler = 0.05, 0.2, -0.25
    for x, z in (-0.26, 0.28), (-0.02, 0.24), (-0.24, 0.48), (0.0, 0.45):
        ball(x, -0.43, z, 0.022, "darkwood")
    coin(0.05, 0.02, 1.12, 0.16, 15)
    coin(-0.14, 0.08, 1.1, 0.14, -20)


def cow_muesli():
    r = props.Random(3)
    cyl(0, 0, 0, 0.25, 0.08, "white")
    cyl(0, 0, 0.06, 0.3, 0.42, "white", r2=0.62, bevel=0.04)
    for turn, up, size in (
        (-2.2, 0.3, 0.15),
        (-1.45, 0.22, 0.12),
        (-0.8, 0.34, 0.14),
        (-1.2, 0.42, 0.07),
        (-2.7, 0.2, 0.1),
    ):
        out = 0.3 + 0.32 * (up - 0.06) / 0.42
        o = ball(out * math.cos(turn), out * math.sin(turn), up, size, "black", (0.18, 1.1, 0.8))
        o.rotation_euler = 0, 0.65, turn
    cyl(0, 0, 0.44, 0.54, 0.05, "FFF6E3")
    for n in range(46):
        turn, out = r.uniform(0, math.tau), 0.5 * math.sqrt(r.random())
        ball(
            out * math.cos(turn),
            out * math.sin(turn),
            0.5 + 0.12 * (1 - out / 0.5),
            r.uniform(0.06, 0.09),
            r.choice(("straw", "wood", "E3AE48", "red", "D98E4A")),
            (1, 1, 0.6),
        )
    o = cyl(0, 0, 0, 0.035, 0.8, "metal", rough=0.2)
    o.location = 0.42, 0.1, 0.84
    o.rotation_euler = 0, 0.6, 0
    ball(0.68, 0.1, 1.2, 0.07, "metal", rough=0.2)


def ice_cream():
    cyl(0, 0, -0.95, 0.03, 0.95, "E3A75B", r2=0.36, bevel=0.01)
    for n in range(4):
        for side in -1, 1:
            bent(
                [
                    (side * (-0.3 + 0.2 * n), -0.3 + 0.13 * abs(n - 1.5), -0.08),
                    (side * (-0.3 + 0.2 * n) * 0.2 + 0.06 * side, -0.13, -0.62),
                ],
                0.012,
                "B97A47",
            )
    cyl(0, 0, -0.06, 0.4, 0.12, "F0BE78")
    for z, size in (0.16, 0.42), (0.42, 0.34), (0.66, 0.25), (0.86, 0.15):
        ball(0, 0, z, size, "B79BE8", (1, 1, 0.6))
    bent([(0, 0, 0.9), (0.03, 0, 1.06), (0.1, 0, 1.1)], 0.09, "B79BE8", 0.03)
    for x, z in (-0.2, 0.2), (0.14, 0.1), (0.22, 0.42), (-0.08, 0.46), (-0.14, 0.68), (0.08, 0.7):
        ball(x, -0.42 + 0.28 * z, z, 0.035, "purple" if x > 0 else "white")


def bottle(glass, cap, label):
    cyl(0, 0, 0, 0.34, 0.72, glass, bevel=0.07, rough=0.12)
    ball(0, 0, 0.7, 0.34, glass, (1, 1, 0.62), rough=0.12)
    cyl(0, 0, 0.8, 0.14, 0.34, glass, r2=0.12, rough=0.12)
    cyl(0, 0, 1.1, 0.16, 0.2, cap, bevel=0.03)
    cyl(0, 0, 0.16, 0.35, 0.46, label, bevel=0.01)
    bent([(-0.2, -0.29, 0.74), (-0.12, -0.24, 0.86)], 0.03, "white")


def flower_oil():
    bottle("F7C13A", "wood", "FFF6E3")
    for n in range(9):
        o = ball(
            0.12 * math.cos(n * 0.698),
            -0.38,
            0.39 + 0.12 * math.sin(n * 0.698),
            0.07,
            "yellow" if n % 2 else "orange",
            (1.2, 0.3, 0.8),
        )
        o.rotation_euler = 0, -n * 0.698, 0
    ball(0, -0.4, 0.39, 0.085, "darkwood", (1, 0.4, 1))


def drama_sauce():
    bottle("D9302F", "green", "FFE08A")
    for z, size, color in (0.36, 0.14, "red"), (0.34, 0.085, "orange"), (0.32, 0.045, "yellow"):
        bent(
            [(0, -0.36 - 0.1 * (0.14 - size), z), (0.02, -0.36 - 0.1 * (0.14 - size), z + size * 1.6)],
            size,
            color,
            0.01,
        )


def plank():
    for n, (x, color) in enumerate(((0.08, "wood"), (-0.05, "C98A55"), (0.04, "DDA066"))):
        box(x, 0, 0.2 * n, 1.7, 0.5, 0.17, color, 0.03)
        for y in 0.12, 0.3:
            box(x + 0.05, y, 0.2 * n + 0.165, 1.5 - 0.3 * (y > 0.2), 0.02, 0.012, "A2683A", 0.004)
        for k in 0.12, 1.55:
            ball(x + k, 0.25, 0.2 * n + 0.17, 0.045, "slate", (1, 1, 0.5))


def nail():
    o = cyl(0, 0, 0, 0.3, 0.12, "metal", rough=0.25, bevel=0.04)
    o.location = -0.55, 0, 0.62
    o.rotation_euler = 0, -0.8, 0
    bent([(-0.5, 0, 0.58), (-0.1, 0, 0.2), (0.3, 0, 0.1), (0.26, 0, -0.5)], 0.13, "A9B4C6", 0.12, rough=0.25)
    o = cyl(0, 0, 0, 0.12, 0.3, "A9B4C6", r2=0.005, rough=0.25, bevel=0)
    o.location = 0.255, 0, -0.64
    o.rotation_euler = math.pi, 0, 0


def duct_tape():
    ring(0, 0, 0, 0.34, 0.62, 0.42, "A4AEBD", rough=0.3)
    ring(0, 0, -0.01, 0.29, 0.36, 0.44, "D9A066")
    ring(0, 0, 0.415, 0.44, 0.5, 0.01, "C6CFDB")
    box(0.1, -0.64, 0.012, 0.72, 0.035, 0.4, "C6CFDB", 0.008, rough=0.3)


def brick():
    for x, y, z, color in (0, 0, 0, "brick"), (0.66, 0, 0, "C9673C"), (0.3, 0, 0.31, "E5855A"):
        box(x, y, z, 0.63, 0.42, 0.29, color, 0.045)
    for x in 0.44, 0.615, 0.79:
        cyl(x, 0.21, 0.596, 0.06, 0.012, "8F4326", bevel=0)


def copper_pipe():
    def collar(x, z, upright):
        o = cyl(0, 0, 0, 0.2, 0.14, "F0A06A", rough=0.2, bevel=0.03)
        o.location = x, 0, z
        o.rotation_euler = 0, 0 if upright else math.pi / 2, 0

    o = cyl(0, 0, 0, 0.15, 0.7, "D9774A", rough=0.2)
    o.location = 0, 0, 0.3
    o = cyl(0, 0, 0, 0.15, 0.7, "D9774A", rough=0.2, rot=(0, 90, 0))
    o.location = 0.62, 0, 0.92
    bent([(0, 0, 0.6), (0.03, 0, 0.76), (0.12, 0, 0.88), (0.3, 0, 0.92)], 0.15, "D9774A", rough=0.2)
    collar(0, 0.56, True)
    collar(0.34, 0.92, False)
    collar(0, -0.02, True)
    collar(0.94, 0.92, False)


def wheat():
    """A sheaf that one still knows when it is small."""
    for turn, up, wide in (-26, -0.12, 0.15), (26, -0.12, 0.15), (0, 0.1, 0.19):
        lean = math.radians(turn)
        along, across = Vector((math.sin(lean), 0, math.cos(lean))), Vector((math.cos(lean), 0, -math.sin(lean)))
        depth = 0.1 if turn else -0.06
        bent(
            [(0, depth, -0.95), tuple(along * 0.1 + Vector((0, depth, 0))), tuple(along * 0.6 + Vector((0, depth, 0)))],
            0.055,
            "D9A03A",
        )
        for row in range(4):
            for side in -1, 1:
                at = along * (0.42 + up + 0.2 * row) + across * side * wide * (1 - 0.13 * row)
                o = ball(at.x, depth - 0.04, at.z, 0.155, "FFCB45" if row % 2 else "F7B733", (0.78, 0.8, 1.3))
                o.rotation_euler = 0, lean + side * 0.45, 0
        at = along * (1.26 + up)
        o = ball(at.x, depth - 0.04, at.z, 0.14, "FFCB45", (0.75, 0.8, 1.35))
        o.rotation_euler = 0, lean, 0
    for side in -1, 1:
        bent([(side * 0.03, 0, -0.2), (side * 0.2, 0, -0.6), (side * 0.34, 0, -1.0)], 0.06, "D9A03A", 0.04)
    blade(0.02, 0.12, -0.5, 0.75, 64, "green", 0.16)
    blade(-0.02, 0.12, -0.5, 0.75, -64, "leaf", 0.16)
    cyl(0, 0, -0.34, 0.17, 0.16, "red", bevel=0.04)


def star(x, y, z, size, color, depth=0.35):
    """Upright and round at its points."""
    points, faces = [], []
    for out in -1, 1:
        for n in range(10):
            turn, r = math.pi / 2 + n * math.pi / 5, size * (1 if n % 2 == 0 else 0.55)
            points.append((x + r * math.cos(turn), y + out * size * depth / 2, z + r * math.sin(turn)))
    points += [(x, y - size * depth, z), (x, y + size * depth, z)]
    for n in range(10):
        m = (n + 1) % 10
        faces += [(n, m, 20), (10 + m, 10 + n, 21), (m, n, 10 + n, 10 + m)]
    o = mesh(points, faces, color, bevel=0)
    b = o.modifiers.new("b", "BEVEL")
    b.width, b.segments = size * 0.1, 4
    return o


def xpLeaf():
    star(0, 0, 0, 0.8, "yellow", 0.3)
    clover(0, -0.32, -0.02, 0.32, "leaf")


# ---- equipment and vehicles
def light(level):
    props.light(level)
    for o in [o for o in bpy.context.scene.objects if o.type == "MESH" and o.location.z > 1.2]:
        o.location.z -= 0.24
        o.scale = 4, 4, 0.5


def wheel(x, y, r=0.17, wide=0.12, hub="metal"):
    cyl(x, y, r, r, wide, "black", rot=(90, 0, 0), bevel=0.03)
    cyl(x, y - 0.02, r, r * 0.5, wide, hub, rot=(90, 0, 0))


def scooter():
    wheel(0.2, 0.35, 0.2)
    wheel(1.3, 0.35, 0.2)
    box(0.35, 0.22, 0.2, 0.75, 0.26, 0.1, "red", 0.04)
    box(0.05, 0.17, 0.34, 0.55, 0.36, 0.28, "red", 0.12)
    box(0.08, 0.2, 0.6, 0.52, 0.3, 0.1, "darkwood", 0.05)
    bent([(1.3, 0.35, 0.42), (1.12, 0.35, 0.75), (1.02, 0.35, 1.05)], 0.05, "metal")
    o = box(-0.04, -0.19, -0.3, 0.08, 0.38, 0.62, "red", 0.04)
    o.location = 1.08, 0.35, 0.6
    o.rotation_euler = 0, -0.32, 0
    bent([(1.0, 0.05, 1.04), (1.02, 0.35, 1.08), (1.0, 0.65, 1.04)], 0.035, "black")
    ball(1.14, 0.35, 0.96, 0.11, "FFE9A0", (0.8, 1, 1), emit=0.4)
    box(-0.12, 0.14, 0.72, 0.42, 0.42, 0.36, "wood", 0.03)
    box(-0.13, 0.32, 0.72, 0.44, 0.06, 0.37, "yellow", 0.01)


def iceCreamTruck():
    props.van("pink", "cream", marked=False)
    box(0.35, 0.13, 0.58, 0.7, 0.06, 0.28, "sky", 0.02, rough=0.1)
    awning(0.3, 0.17, 0.98, 0.8, 0.24, 0.1, "pink", "white", 6)
    cyl(0.7, 0.5, 0.98, 0.05, 0.45, "E3A75B", r2=0.21)
    for z, size, color in (1.5, 0.27, "pink"), (1.78, 0.22, "white"), (1.98, 0.14, "B79BE8"):
        ball(0.7, 0.5, z, size, color, (1, 1, 0.8))
    ball(0.7, 0.5, 2.14, 0.07, "red")


def lambo():
    wheel(1.75, 0.12, 0.19, 0.16, "yellow")
    wheel(1.75, 0.88, 0.19, 0.16, "yellow")
    profile = (0.1, 0.2), (2.15, 0.2), (2.2, 0.3), (1.6, 0.5), (1.15, 0.74), (0.65, 0.76), (0.1, 0.58)
    for low, high, shape, color, inset in (0.12, 0.88, profile, "orange", 0), (
        0.2,
        0.8,
        ((0.72, 0.6), (1.62, 0.5), (1.2, 0.8), (0.72, 0.82)),
        "3B3A55",
        0,
    ):
        count = len(shape)
        points = [(x, y, z) for y in (low, high) for x, z in shape]
        faces = [tuple(range(count)), tuple(range(2 * count - 1, count - 1, -1))] + [
            (n, n + count, (n + 1) % count + count, (n + 1) % count) for n in range(count)
        ]
        mesh(points, faces, color, bevel=0.04, rough=0.15)
    for y in 0.02, 0.98:
        wheel(0.5, y, 0.34, 0.24, "yellow")  # It does know what a field is.
    for y in 0.2, 0.74:
        box(0.02, y, 0.6, 0.06, 0.06, 0.24, "black", 0.01)
    box(-0.08, 0.05, 0.82, 0.3, 0.9, 0.05, "black", 0.02)
    for y in 0.24, 0.76:
        ball(2.08, y, 0.36, 0.07, "FFF1C0", (1, 1.2, 0.6), emit=0.5)


def emptyShop():
    """It has seen better days."""
    buildings.pad(3, 3)
    box(0.35, 0.6, 0.07, 2.3, 2.0, 1.45, "B9C7A0")
    box(0.28, 0.53, 1.5, 2.44, 2.14, 0.16, "stone")
    box(1.25, 0.55, 0.07, 0.5, 0.06, 0.9, "darkwood", 0.01)
    for x, turn in (0.42, 0.12), (1.2, -0.3), (1.85, -0.1):
        for k in 0, 1:
            o = box(-0.35, -0.03, -0.06, 0.72, 0.06, 0.13, "wood" if k else "C98A55", 0.01)
            o.location = x + 0.34, 0.54 - 0.03 * k, 0.62 + 0.2 * k
            o.rotation_euler = 0, turn * (1 - 2 * k), 0
    for y in 0.95, 1.75:
        box(2.63, y, 0.5, 0.06, 0.5, 0.5, "slate", 0.01)
        box(2.68, y - 0.06, 0.68, 0.04, 0.62, 0.12, "wood", 0.01)
    scenery.tuft(0.3, 0.3, 2.4)
    scenery.tuft(2.6, 0.25, 2)
    scenery.tuft(2.85, 1.7, 2)


def raccoonHead():
    props.worker("stone", skin="stone", pants="stone", raccoon=True)
    for o in [o for o in bpy.context.scene.objects if o.type == "MESH" and o.location.z < 0.8]:
        bpy.data.objects.remove(o)


def weeds():
    """Bad hair."""
    r = props.Random(6)
    for n in range(21):
        out = r.uniform(-1, 1)
        blade(
            0.3 * out,
            r.uniform(-0.15, 0.15),
            0,
            r.uniform(0.55, 0.95) - 0.15 * abs(out),
            48 * out + r.uniform(-14, 14),
            ("green", "leaf", "6CC557")[n % 3],
            0.1,
            r.uniform(-25, 15),
        )
    ball(0, 0, 0, 0.4, "leaf", (1, 0.7, 0.3), lump=0.05)


PLANTS = (
    giggle_mint,
    wheatever,
    clumsy_clover,
    bossy_basil,
    bragflower,
    night_lavender,
    diva_chilli,
    piggybank_sage,
    mystery_seed,
    disco_fern,
    humble_orchid,
    coin_cactus,
    gemranium,
)
OBSTACLES = dict(
    bush2="bush2",
    bush3="bush3",
    oak1="stump",
    oak2="oak2",
    oak3="oak3",
    pine1="pine",
    pine2="pine2",
    pine3="pine3",
    rock1="rock",
    rock2="rock2",
    rock3="rock3",
)

# One table for each atlas: how an icon is made, and from where it is seen.
ICONS = {f.__name__: (f, FRONT) for f in (*PLANTS, nail, copper_pipe, wheat, xpLeaf)}
ICONS |= {
    f.__name__: (f, ABOVE) for f in (flour, raccoon_sack, cow_muesli, ice_cream, flower_oil, drama_sauce, duct_tape)
}
ICONS |= dict(plank=(plank, MAP), brick=(brick, MAP), WorkerRaccoon=(raccoonHead, FRONT))
UPGRADES = dict(
    Decoration=(props.gnome, (12, 20)),
    Pot=(pot, (20, 0)),
    GoldenPot=(props.goldenPot, (20, 0)),
    Van=(props.van, MAP),
    Scooter=(scooter, MAP),
    IceCreamTruck=(iceCreamTruck, MAP),
    Lambo=(lambo, MAP),
    BusStop=(buildings.busstop, MAP),
    DispensaryLvl0=(emptyShop, MAP),
    **{f"DispensaryLvl{level}": (partial(buildings.dispensary, level), MAP) for level in range(1, 4)},
    **{f"StorageLvl{level}": (partial(buildings.storage, level), MAP) for level in range(1, 6)},
    bush1=(weeds, FRONT),
    **{name: ((scenery.ON_MAP.get(model) or props.ON_MAP[model])[0], MAP) for name, model in OBSTACLES.items()},
)
# What a building makes on each of its levels
PRODUCTS = dict(
    bakery="bread croissant pizza cake",
    mill="flour cow_muesli flower_oil drama_sauce",
    dairy="butter cheese ice_cream",
    pasture="milk egg honey",
)


def level_icons(building):
    """The building, with its newest product in the lower right corner. Dialogs show it large."""
    for level, product in enumerate(PRODUCTS[building].split(), 1):
        name = f"{building}Lvl{level}Icon"
        if not sprites.wanted(name):
            continue
        reset()
        getattr(buildings, building)(level)
        picture(building, MAP)
        whole = Image.new("RGBA", (192, 192))
        whole.alpha_composite(sprites.fitted(Image.open(f"{OUT}/{building}.png"), 176))
        whole.alpha_composite(sprites.fitted(sprites.load(product), 88), (104, 104))
        sprites.save("upgrades", name, whole)


if __name__ == "__main__":
    for name, (model, view) in ICONS.items():
        icon_sprite("icons", name, model, view)
    for name, (model, view) in UPGRADES.items():
        icon_sprite("upgrades", name + "Icon", model, view)
    for building in PRODUCTS:
        level_icons(building)
