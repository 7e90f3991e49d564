"""The customers, down to the waist: they stand on the lower edge of their pictures. All have the same size."""
import os, random, sys

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
import buildings
from iso import *
from icons import Face, FRONT, bent, blade, picture, ring, star

SIZE, FRAME = 240, (0, 0.36, 1.3)  # The frame: the middle, its lower edge, its height
HEAD = (0, 0, 0.98), (0.3, 0.276, 0.285)


def person(skin, shirt, hair=None, nose="E89F73", long=False):
    """Head and shoulders, like those of the workers. What is on the head comes from the caller."""
    ball(0, 0.02, 0.4, 0.37, shirt, (1, 0.72, 1.02))
    for side in -1, 1:
        ball(side * 0.36, 0, 0.4, 0.13, shirt, (0.9, 1, 1.8))
        ball(side * 0.29, 0, 0.97, 0.06, skin)
    cyl(0, 0, 0.68, 0.1, 0.12, skin)
    ball(*HEAD[0], 0.3, skin, (1, 0.92, 0.95))
    if hair:
        ball(0, 0.05, 1.02, 0.31, hair, (1, 0.95, 0.95))
        if long:
            ball(0, 0.12, 0.86, 0.33, hair, (1.05, 0.7, 1.15))
    if nose:
        ball(0, -0.29, 0.93, 0.045, nose)
    face = Face(*HEAD)
    face.cheeks(0.62, -0.22, 0.15)
    return face


def brows(face, color, v=0.38, lean=0, wide=0.14, thick=0.05):
    for side in -1, 1:
        face.line(side * 0.37, v, wide, -0.04, thick, color, lean=-side * lean)


def moustache(color, size=1, droop=0.5):
    for side in -1, 1:
        for n in range(3):
            ball(
                side * (0.04 + 0.055 * n) * size,
                -0.29 + 0.02 * n,
                0.885 - 0.016 * n * n * droop,
                (0.05 - 0.009 * n) * size,
                color,
                (1.2, 0.7, 0.9),
            )


def beard(color, length=0.2):
    for n in range(9):
        turn = math.pi * (n / 8 - 0.5) * 1.25
        ball(
            0.23 * math.sin(turn),
            -0.13 - 0.06 * math.cos(turn),
            0.84 - length * 0.7 * math.cos(turn) ** 2,
            0.105,
            color,
            (1, 0.9, 1.1),
        )
    ball(0, -0.16, 0.82 - length * 0.4, 0.17, color, (1.2, 0.7, 1))


def glasses(face, color, size=0.24, lens=None, apart=0.37):
    for side in -1, 1:
        x, y, z = face.point(side * apart, 0.06, 0.12)
        if lens:
            o = cyl(0, 0, 0, size * 0.3, 0.02, lens, rot=(90, 0, 0), rough=0.1)
            o.location = x, y, z
            ball(x - 0.02, y - 0.015, z + 0.025, 0.014, "white")
        o = ring(0, 0, 0, size * 0.3, size * 0.3 + 0.018, 0.025, color)
        o.location = x, y + 0.01, z
        o.rotation_euler = math.pi / 2, 0, 0
    box(-0.045, face.point(0, 0.06, 0.12)[1] + 0.02, z, 0.09, 0.02, 0.018, color, 0.005)


def lapels(color, shirt="white", tie=None):
    """A jacket over a shirt."""
    for side in -1, 1:
        o = box(-0.05, -0.02, -0.17, 0.1, 0.04, 0.34, color, 0.015)
        o.location = side * 0.11, -0.25, 0.55
        o.rotation_euler = -0.28, side * 0.42, 0
    ball(0, -0.1, 0.55, 0.16, shirt, (0.7, 1, 1.1))
    if tie:
        ball(0, -0.27, 0.6, 0.035, tie, (1.1, 0.8, 0.9))
        ball(0, -0.285, 0.47, 0.04, tie, (0.9, 0.5, 2.4))


def granny_olga():
    face = person("F7CBA4", "F48FB1", "E9E6F2")
    face.dots(0.37, 0.06, 0.14)
    glasses(face, "purple")
    face.line(0, -0.38, 0.26, 0.14)
    ball(0, 0.08, 1.36, 0.15, "E9E6F2", (1.1, 1, 0.9))
    for side in -1, 1:
        for n in range(4):
            ball(
                side * (0.1 + 0.07 * n),
                -0.17 + 0.045 * n,
                1.22 - 0.035 * n * n * 0.6,
                0.085,
                "white" if n % 2 else "E9E6F2",
            )
        o = cyl(0, 0, 0, 0.014, 0.5, "wood")
        o.location = side * 0.02, 0.02, 1.4
        o.rotation_euler = 0, side * 1.0, 0
        ball(side * 0.24, 0.02, 1.54, 0.03, "red")
    for n in range(9):  # Her shawl
        turn = math.pi * n / 8
        ball(
            0.3 * math.cos(turn),
            -0.2 * math.sin(turn),
            0.62 - 0.1 * math.sin(turn),
            0.075,
            "purple" if n % 2 else "A98ADB",
        )
    ball(0, -0.29, 0.5, 0.045, "yellow")


def baker_bruno():
    face = person("F2B98A", "white", "darkwood")
    face.dots(0.36, 0.1)
    brows(face, "darkwood", 0.42)
    moustache("darkwood", 1.45)
    face.line(0, -0.6, 0.15, 0.08)
    cyl(0, 0.02, 1.14, 0.29, 0.2, "white", bevel=0.03)
    ball(0, 0.02, 1.44, 0.27, "white", (1, 1, 0.6))
    for n in range(8):
        ball(0.25 * math.cos(n * 0.785), 0.02 + 0.25 * math.sin(n * 0.785), 1.41, 0.15, "white")
    ring(0, 0, 0.64, 0.1, 0.2, 0.08, "red")
    ball(0, -0.22, 0.62, 0.05, "red")
    ball(-0.05, -0.25, 0.55, 0.045, "red", (0.8, 0.5, 1.4))
    ball(0.05, -0.25, 0.55, 0.045, "red", (0.8, 0.5, 1.4))
    for x, z in (-0.1, 0.5), (0.1, 0.5), (-0.1, 0.4), (0.1, 0.4):
        ball(x, -0.27, z, 0.022, "slate")
    ball(0.2, -0.24, 0.5, 0.05, "FFF1D6", (1, 0.4, 0.8))


def farmer_finn():
    face = person("F7C9A0", "red", "F08A3C")
    face.dots()
    brows(face, "D9692A", 0.38)
    face.line(0, -0.36, 0.36, 0.2)
    for side in -1, 1:
        for u, v in (0.5, -0.1), (0.62, -0.02), (0.64, -0.18):
            face.spot(side * u, v, 0.03, "D98A5A", (1, 0.4, 1))
        box(side * 0.17 - 0.04, -0.27, 0.3, 0.08, 0.07, 0.36, "blue", 0.02)
        ball(side * 0.17, -0.3, 0.54, 0.03, "yellow")
        for n in range(3):
            ball(side * (0.12 + 0.08 * n), -0.2 + 0.05 * n, 1.14 - 0.02 * n, 0.07, "F08A3C")
    box(-0.21, -0.29, 0.3, 0.42, 0.08, 0.2, "blue", 0.03)
    cyl(0, 0, 1.14, 0.48, 0.045, "straw")
    cyl(0, 0, 1.16, 0.28, 0.2, "straw", r2=0.23)
    cyl(0, 0, 1.18, 0.285, 0.06, "leaf", r2=0.27)
    bent([(0.08, -0.28, 0.86), (0.2, -0.38, 0.88), (0.33, -0.42, 0.95)], 0.012, "C4BE55")
    for n in range(4):
        ball(0.3 + 0.035 * n, -0.42, 0.93 + 0.025 * n, 0.028, "yellow", (1.2, 0.8, 0.8))


def chef_carlotta():
    face = person("E0A070", "white", "3A2430", long=True)
    face.dots(0.37, 0.06, 0.17)
    brows(face, "3A2430", 0.4, 0.1, 0.15, 0.05)
    for side in -1, 1:
        for n in range(2):
            face.line(side * (0.56 + 0.05 * n), 0.2 - 0.1 * n, 0.06, 0, 0.03, lean=side * 0.05)
        ball(side * 0.31, -0.05, 0.86, 0.035, "yellow")
        ball(side * 0.31, -0.05, 0.79, 0.05, "yellow", rough=0.3)
        ball(side * 0.3, -0.06, 0.66, 0.13, "3A2430")
    face.mouth(-0.42, 0.2)
    face.line(0, -0.27, 0.2, -0.05, 0.045, "C2184B")
    face.line(0, -0.55, 0.2, 0.1, 0.05, "C2184B")
    cyl(0.03, 0.03, 1.16, 0.27, 0.13, "red", bevel=0.03)
    o = ball(0.1, 0.03, 1.36, 0.3, "white", (1.1, 1, 0.6))
    o.rotation_euler = 0, 0.2, 0
    for n in range(8):
        ball(0.09 + 0.25 * math.cos(n * 0.785), 0.03 + 0.25 * math.sin(n * 0.785), 1.31, 0.12, "white")
    for n in range(9):
        turn = math.pi * n / 8
        ball(0.22 * math.cos(turn), -0.2 * math.sin(turn), 0.64 - 0.03 * math.sin(turn), 0.06, "red")
    for x in -0.11, 0.11:
        for z in 0.5, 0.4:
            ball(x, -0.27, z, 0.025, "red")


def mayor_mumble():
    face = person("F2B98A", "4A4668", "C9C6D6")
    face.dots(0.36, 0.08, 0.14)
    brows(face, "white", 0.4, -0.04, 0.17, 0.07)
    lapels("5E5A80", "white", "red")
    moustache("white", 1.75, 1.1)
    for side in -1, 1:
        for n in range(4):
            ball(
                side * (0.28 - 0.012 * n * n), -0.08 - 0.02 * n, 0.95 - 0.055 * n, 0.08, "white" if n % 2 else "C9C6D6"
            )
    x, y, z = face.point(0.36, 0.08, 0.12)
    o = ring(0, 0, 0, 0.07, 0.09, 0.025, "yellow")
    o.location = x, y, z
    o.rotation_euler = math.pi / 2, 0, 0
    bent([(x + 0.07, y, z - 0.04), (x + 0.12, y + 0.08, 0.75), (0.2, -0.27, 0.62)], 0.009, "yellow")
    cyl(0, 0.02, 1.15, 0.38, 0.045, "3A3650")
    cyl(0, 0.02, 1.18, 0.24, 0.32, "3A3650", r2=0.27)
    cyl(0, 0.02, 1.19, 0.246, 0.07, "red", r2=0.25)
    for n in range(11):
        turn = math.pi * n / 10
        ball(
            0.3 * math.cos(turn), -0.29 * math.sin(turn) ** 0.5, 0.62 - 0.2 * math.sin(turn), 0.04, "yellow", rough=0.25
        )
    ball(0, -0.33, 0.4, 0.075, "yellow", (1, 0.5, 1), rough=0.25)


def doctor_doze():
    face = person("C98A5E", "white", "3A3344", "B5744A")
    face.eyes(0.36, 0.08, 0.2, (0, -0.07), lid="B5744A")
    brows(face, "3A3344", 0.46, 0.1)
    for side in -1, 1:
        face.line(side * 0.36, -0.12, 0.14, 0.05, 0.022, "A8683F")
    face.spot(0, -0.42, 0.13, "7A2438", (1, 0.4, 1.25))
    lapels("EDEAF5", "sky")
    bent(
        [(-0.2, -0.12, 0.7), (-0.19, -0.33, 0.5), (0, -0.36, 0.38), (0.19, -0.33, 0.5), (0.2, -0.12, 0.7)],
        0.022,
        "slate",
    )
    ball(0, -0.37, 0.42, 0.05, "metal", (1, 0.6, 1), rough=0.2)
    ring(0, 0.03, 1.14, 0.28, 0.315, 0.06, "navy")  # The mirror of a doctor who looks at nothing
    o = cyl(0, 0, 0, 0.1, 0.03, "metal", rough=0.1)
    o.location = 0.1, -0.31, 1.19
    o.rotation_euler = 1.35, 0, 0
    o = cyl(0, 0, 0, 0.03, 0.04, "slate")
    o.location = 0.1, -0.32, 1.19
    o.rotation_euler = 1.35, 0, 0
    for x, z in (-0.2, 1.3), (-0.05, 1.36), (0.12, 1.33), (0.24, 1.24):
        ball(x, 0.05, z, 0.1, "3A3344")
    for x, z, size in (0.4, 1.17, 0.032), (0.49, 1.3, 0.045), (0.57, 1.47, 0.06):  # He sleeps most of the time.
        bent([(x - size, -0.1, z + size), (x + size, -0.1, z + size)], size * 0.26, "blue")
        bent([(x + size, -0.1, z + size), (x - size, -0.1, z - size)], size * 0.26, "blue")
        bent([(x - size, -0.1, z - size), (x + size, -0.1, z - size)], size * 0.26, "blue")


def dj_turnip():
    ball(0, 0.02, 0.4, 0.37, "3B3A55", (1, 0.72, 1.02))
    for side in -1, 1:
        ball(side * 0.36, 0, 0.4, 0.13, "3B3A55", (0.9, 1, 1.8))
    box(-0.13, -0.29, 0.42, 0.26, 0.04, 0.05, "lime", 0.01)
    box(-0.13, -0.3, 0.5, 0.17, 0.04, 0.05, "pink", 0.01)
    ball(0, 0, 0.95, 0.35, "FFF6EC", (1, 0.92, 0.9))
    ball(0, 0.01, 1.06, 0.342, "B25FA8", (1, 0.93, 0.72))
    cyl(0, 0, 0.56, 0.03, 0.14, "FFF6EC", r2=0.12)
    for roll, length in (-52, 0.36), (-18, 0.42), (18, 0.42), (52, 0.36):
        blade(0, 0.05, 1.25, length, roll, "green" if abs(roll) > 20 else "leaf", 0.28)
    face = Face((0, 0, 0.97), (0.35, 0.32, 0.32))
    for side in -1, 1:  # Star-shaped glasses
        x, y, z = face.point(side * 0.36, 0.08, 0.1)
        star(x, y, z, 0.14, "yellow", 0.3)
        star(x, y - 0.022, z, 0.095, "3B2250", 0.3)
        ball(side * 0.36, 0, 1.0, 0.13, "lime", (0.55, 1, 1))
        ball(side * 0.4, 0, 1.0, 0.09, "3A3344", (0.6, 1, 1))
    box(-0.06, -0.35, 1.0, 0.12, 0.03, 0.03, "yellow", 0.01)
    bent([(-0.38, 0, 1.0), (-0.4, 0.02, 1.36), (0, 0.02, 1.47), (0.4, 0.02, 1.36), (0.38, 0, 1.0)], 0.035, "3A3344")
    face.line(0.04, -0.36, 0.32, 0.14, 0.045, "7A2438", lean=0.05)
    face.cheeks(0.68, -0.2, 0.13, "F29AC0")


def inspector_itch():
    face = person("F7D0B0", "B59A6A", "6B4A35")
    face.eyes(0.36, 0.06, 0.19, (0.09, 0), lid="F7D0B0", lean=0.25)
    brows(face, "4A3326", 0.36, -0.1, 0.16, 0.045)
    moustache("4A3326", 0.8, 0)
    face.line(0.04, -0.5, 0.14, -0.04, lean=0.03)
    for u, v in (-0.6, 0.2), (-0.7, -0.05), (0.3, -0.62):
        face.spot(u, v, 0.055, "E5533D", (1, 0.4, 1))  # Mosquitoes love him.
    lapels("9C8253", "white", "3B5A8C")
    for side in -1, 1:
        o = box(-0.09, -0.03, -0.08, 0.18, 0.06, 0.2, "C9AE7C", 0.02)
        o.location = side * 0.2, -0.17, 0.7
        o.rotation_euler = -0.2, side * 0.5, 0
    cyl(0, 0.01, 1.13, 0.42, 0.04, "8A7048")
    cyl(0, 0.01, 1.15, 0.27, 0.24, "8A7048", r2=0.22, bevel=0.06)
    cyl(0, 0.01, 1.16, 0.275, 0.06, "4A3326", r2=0.265)
    o = ring(0, 0, 0, 0.1, 0.125, 0.03, "yellow")
    o.location = 0.36, -0.4, 0.72
    o.rotation_euler = math.pi / 2, 0, 0
    o = cyl(0, 0, 0, 0.1, 0.015, "C9EEFC", rough=0.05)
    o.location = 0.36, -0.4, 0.72
    o.rotation_euler = math.pi / 2, 0, 0
    bent([(0.36, -0.41, 0.6), (0.36, -0.41, 0.42)], 0.025, "darkwood")
    ball(0.37, -0.36, 0.46, 0.08, "F7D0B0")
    ball(0.33, -0.45, 0.76, 0.016, "white")


def captain_crumb():
    face = person("E8A577", "navy", "8A4B2A")
    beard("8A4B2A", 0.22)
    face.dots(0.37, 0.12, 0.15)
    brows(face, "8A4B2A", 0.42, 0.02, 0.17, 0.07)
    moustache("9C5832", 1.5, 0.8)
    r = random.Random(5)
    for n in range(9):
        ball(r.uniform(-0.16, 0.16), -0.34, r.uniform(0.6, 0.8), 0.018, "FFE08A", (1.2, 1, 1))
    cyl(0, 0.02, 1.13, 0.3, 0.1, "navy")
    ball(0, 0.03, 1.28, 0.36, "white", (1.02, 1, 0.34))
    o = ball(0, -0.22, 1.12, 0.22, "2A2A40", (1, 0.8, 0.16))
    o.rotation_euler = 0.3, 0, 0
    ring(0, 0.02, 1.17, 0.29, 0.312, 0.035, "yellow", rough=0.25)
    star(0, -0.34, 1.28, 0.075, "yellow")
    for side in -1, 1:
        ball(side * 0.35, -0.02, 0.62, 0.1, "yellow", (1.1, 1, 0.45), rough=0.3)
        for z in 0.5, 0.4:
            ball(side * 0.14, -0.26, z, 0.028, "yellow", rough=0.25)


def zodav():
    """The neighbour, who has everything and is in no hurry."""
    face = person("B87A50", "A4D65E", "5A3A2A", "A0663E", long=True)
    beard("5A3A2A", 0.12)
    glasses(face, "yellow", 0.27, "F48FB1")
    brows(face, "5A3A2A", 0.46, 0.05)
    ball(0, 0.04, 1.15, 0.32, "teal", (1, 0.98, 0.66))
    ring(0, 0.02, 1.1, 0.29, 0.335, 0.09, "2C8A7F")
    ball(0, 0.04, 1.4, 0.09, "yellow")
    bent([(-0.11, -0.31, 0.86), (0, -0.34, 0.8), (0.11, -0.31, 0.86)], 0.016, "FFB3A0")
    clover(0, -0.31, 0.49, 0.1, "leaf")


def voriz():
    """Presents what is only there for a short time."""
    face = person("F7C9A0", "purple", "F0559A", long=True)
    face.dots(0.37, 0.08, 0.17)
    brows(face, "C2387A", 0.44, 0.05)
    face.mouth(-0.4, 0.24)
    for side in -1, 1:
        for n in range(3):
            face.line(side * (0.56 + 0.05 * n), 0.24 - 0.09 * n, 0.05, 0, 0.028, lean=side * 0.05)
        ball(side * 0.31, 0, 0.74, 0.13, "F0559A")
        ball(side * 0.35, 0.0, 0.62, 0.1, "FF7DB4")
        star(side * 0.31, -0.1, 0.86, 0.06, "yellow")
    for x, y, z, size in (
        (-0.2, -0.12, 1.2, 0.15),
        (0, -0.13, 1.27, 0.17),
        (0.2, -0.08, 1.22, 0.16),
        (0.08, 0.02, 1.4, 0.16),
    ):
        ball(x, y, z, size, "F0559A" if x else "FF7DB4")
    star(-0.2, -0.27, 1.27, 0.1, "yellow")
    lapels("A98ADB", "FFF1D6", "yellow")
    for x, z in (-0.26, 0.5), (0.27, 0.52), (-0.2, 0.42), (0.2, 0.4), (-0.3, 0.4):
        ball(x, -0.22, z, 0.02, "yellow", emit=0.3)
    bent([(0.32, -0.36, 0.4), (0.3, -0.42, 0.62)], 0.03, "3A3344")
    ball(0.3, -0.43, 0.68, 0.065, "metal", rough=0.25)
    ball(0.33, -0.36, 0.46, 0.08, "F7C9A0")


ALL = (
    granny_olga,
    baker_bruno,
    farmer_finn,
    chef_carlotta,
    mayor_mumble,
    doctor_doze,
    dj_turnip,
    inspector_itch,
    captain_crumb,
    zodav,
    voriz,
)
if __name__ == "__main__":
    for model in ALL:
        icon_sprite("characters", "character_" + model.__name__, model, FRONT, SIZE, frame=FRAME)
