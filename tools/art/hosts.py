"""Who looks over the top of a dialog: the farmer in his moods, and the raccoon that has been at the cable. Like the
customers they stand on the lower edge of their pictures. dialogs.py packs them."""
import os, sys

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
import buildings
from iso import *
from icons import FRONT, Face, bent, picture
from portraits import HEAD, brows, person

SIZE, FRAME = 260, (0, 0.36, 1.3)
SKIN, SHIRT = "FFCFA3", "teal"


def worker():
    face = person(SKIN, SHIRT, "darkwood")
    for side in -1, 1:
        box(side * 0.17 - 0.04, -0.27, 0.3, 0.08, 0.07, 0.36, "navy", 0.02)
        ball(side * 0.17, -0.3, 0.54, 0.03, "yellow")
    box(-0.21, -0.29, 0.3, 0.42, 0.08, 0.2, "navy", 0.03)
    return face


def straw_hat(tilt=0):
    for z, r, r2, height, color in (
        (0, 0.46, None, 0.045, "straw"),
        (0.02, 0.28, 0.23, 0.2, "straw"),
        (0.04, 0.285, 0.27, 0.06, "red"),
    ):
        o = cyl(0, 0, 0, r, height, color, r2=r2)
        up = z + height / 2
        o.location, o.rotation_euler = (up * math.sin(tilt), 0.02, 1.17 + up * math.cos(tilt)), (-0.12, tilt, 0)


def arm(side, hand, color=SHIRT, skin=SKIN):
    bent([(side * 0.33, -0.03, 0.5), (side * 0.52, -0.08, 0.55), hand], 0.085, color, 0.07)
    ball(hand[0], hand[1] - 0.02, hand[2] + 0.05, 0.09, skin)


def farmer():
    face = worker()
    straw_hat(-0.08)
    face.dots()
    brows(face, "darkwood", 0.4)
    face.line(0, -0.36, 0.34, 0.22, color="maroon")
    arm(1, (0.52, -0.14, 0.82))
    for n in range(4):
        ball(0.45 + 0.045 * n, -0.16, 0.97 - 0.012 * (n - 1.5) ** 2, 0.03, SKIN, (1, 1, 1.7))


def oops():
    face = worker()
    straw_hat(0.2)
    face.eyes(0.37, 0.08, 0.23)
    brows(face, "darkwood", 0.5, 0.07)
    face.mouth(-0.52, 0.15)
    for side in -1, 1:
        arm(side, (side * 0.27, -0.22, 0.76))
    ball(-0.4, -0.2, 1.02, 0.045, "7CC8F5", rough=0.15)
    cyl(-0.4, -0.2, 1.04, 0.04, 0.08, "7CC8F5", r2=0.002, bevel=0, rough=0.15)


def builder():
    face = worker()
    face.dots()
    brows(face, "darkwood", 0.36, 0.04)
    face.line(0, -0.38, 0.3, 0.17, color="maroon")
    ball(0, 0.02, 1.17, 0.31, "yellow", (1.04, 1, 0.72), rough=0.3)
    cyl(0, -0.05, 1.13, 0.37, 0.04, "yellow", rough=0.3)
    ball(0, 0.02, 1.19, 0.32, "orange", (0.2, 1, 0.72), rough=0.3)
    arm(1, (0.5, -0.18, 0.68))
    cyl(0.5, -0.22, 0.6, 0.03, 0.48, "wood")
    box(0.38, -0.28, 1.03, 0.25, 0.12, 0.13, "slate", 0.03, rough=0.3)


def parcel():
    face = worker()
    straw_hat(-0.1)
    face.closed(bend=-0.12)
    face.mouth(-0.42, 0.22)
    box(-0.27, -0.62, 0.36, 0.54, 0.3, 0.3, "D9A066", 0.02)
    box(-0.29, -0.64, 0.62, 0.58, 0.34, 0.08, "E6B77F", 0.02)
    box(-0.045, -0.65, 0.36, 0.09, 0.36, 0.35, "red", 0.01)
    for side in -1, 1:
        ball(side * 0.07, -0.52, 0.74, 0.06, "red", (1.3, 0.7, 0.7))
        ball(side * 0.31, -0.5, 0.54, 0.09, SKIN)


def sweeper():
    face = worker()
    straw_hat(0.06)
    face.dots()
    brows(face, "darkwood", 0.42, 0.04)
    face.line(0, -0.42, 0.22, 0.1, color="maroon")
    arm(-1, (-0.48, -0.2, 0.6))
    cyl(-0.5, -0.26, 0.3, 0.026, 0.72, "wood")
    cyl(-0.5, -0.26, 0.98, 0.06, 0.3, "straw", r2=0.14)
    cyl(-0.5, -0.26, 1, 0.075, 0.05, "red")


def sleepy():
    face = worker()
    face.closed()
    face.mouth(-0.48, 0.16)
    bent([(0, 0.02, 1.16), (0.02, 0.02, 1.42), (0.3, 0, 1.46), (0.43, -0.06, 1.2)], 0.25, "blue", 0.05)
    ball(0.45, -0.08, 1.13, 0.08, "white")
    for n in range(20):
        ball(0.28 * math.cos(n * 0.314), 0.02 + 0.27 * math.sin(n * 0.314), 1.17, 0.065, "white")
    arm(-1, (-0.2, -0.32, 0.68))


def raccoon():
    ball(0, 0.02, 0.42, 0.34, "stone", (1, 0.75, 1.05))
    ball(0, -0.1, 0.42, 0.22, "white", (1, 0.8, 1.1))
    ball(*HEAD[0], 0.33, "stone", (1.12, 0.9, 0.92))
    for side in -1, 1:
        ball(side * 0.26, 0.02, 1.26, 0.11, "slate", (1, 0.6, 1.1))
        ball(side * 0.26, -0.04, 1.26, 0.065, "pink", (1, 0.5, 1.1))
        ball(side * 0.15, -0.2, 1.01, 0.14, "black", (1.2, 0.7, 0.85))
        ball(side * 0.29, -0.1, 0.88, 0.11, "white", (1.2, 0.8, 0.75))
        arm(side, (side * 0.4, -0.28, 0.66), "stone", "black")
        bent(
            [
                (side * 0.62, -0.25, 0.3),
                (side * 0.52, -0.34, 0.55),
                (side * 0.38, -0.36, 0.76),
                (side * 0.16, -0.38, 0.74),
            ],
            0.035,
            "orange",
        )
        for n in -1, 0, 1:
            bent(
                [
                    (side * 0.16, -0.38, 0.74),
                    (side * 0.11, -0.39, 0.74 + n * 0.01),
                    (side * 0.06, -0.39, 0.74 + n * 0.045),
                ],
                0.01,
                ("red", "yellow", "blue")[n],
            )
    Face((0, 0, 0.98), (0.36, 0.31, 0.3)).eyes(0.4, 0.1, 0.19, look=(0.05, 0.05))
    ball(0, -0.26, 0.89, 0.12, "white", (1.15, 0.9, 0.75))
    ball(0, -0.375, 0.92, 0.042, "black", (1.2, 1, 0.85))
    for side in -1, 1:
        box(side * 0.022 - 0.018, -0.37, 0.8, 0.036, 0.02, 0.05, "white", 0.008)


ALL = farmer, oops, builder, parcel, sweeper, sleepy, raccoon
if __name__ == "__main__":
    for model in ALL:
        if sprites.wanted(model.__name__):
            reset()
            model()
            picture("hosts/" + model.__name__, FRONT, SIZE, frame=FRAME)  # For dialogs.py
