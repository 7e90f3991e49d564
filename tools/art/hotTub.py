"""A gnome's day off: content/puppets/hot_tub.puppet lets him have it. The tub stands on 2 by 2 cells, its middle at 1, 1."""
from iso import *
from sparkle import halo

WATER, WALL = 0.5, 0.66  # How high they are.
SIZE = 1.17  # Of the gnome.
GOLD = "FFC23A"
SKIN = "F7C9A0"
POSTS = (0.16, 0.16, 1.5), (0.16, 1.84, 1.75), (1.84, 1.84, 1.5)


def facing(model):
    """What looks at us, modelled in the tub: x goes to the right, y away from us."""
    put(model, 1, 1, WATER * (1 - SIZE), SIZE, turn=45)


def sunk(model):
    """Only what is above the water."""
    facing(model)
    water = box(-1, -1, WATER - 0.1, 4, 4, 0.1, "white", 0)
    water.is_holdout = True


def tub():
    for i in range(8):  # A deck of planks
        box(0.05, 0.05 + i * 0.2375, 0, 1.9, 0.225, 0.07, ("E3B27C", "D9A56D")[i % 2], 0.015)
    staves = 22
    for i in range(staves):
        turn = i * math.tau / staves
        wide = math.tau * 0.8 / staves
        plank = box(-wide / 2, -0.05, 0, wide, 0.1, WALL - 0.05, ("C98A55", "B97A47", "D0935E")[i % 3], 0.02)
        plank.location = 1 + 0.76 * math.sin(turn), 1 - 0.76 * math.cos(turn), 0.05
        plank.rotation_euler = 0, 0, turn
    cyl(1, 1, 0.1, 0.74, WATER - 0.1, "62C9E6", rough=0.08)
    for radius, z, thick, color in (0.815, 0.2, 0.028, GOLD), (0.815, 0.46, 0.028, GOLD), (0.765, WALL, 0.07, "E0AC74"):
        bpy.ops.mesh.primitive_torus_add(location=(1, 1, z), major_radius=radius, minor_radius=thick, major_segments=64)
        fin(bpy.context.object, color, bevel=0, rough=0.25)
    for i in range(26):  # Foam along the wall
        turn, size = i * math.tau / 26, (0.075, 0.05, 0.09)[i % 3]
        ball(1 + 0.66 * math.cos(turn), 1 + 0.66 * math.sin(turn), WATER, size, "F4FCFF", (1, 1, 0.6), emit=0.1)
    for side in -1, 1:  # His boots
        x, y = 1.72 + side * 0.07, 0.26 + side * 0.07
        cyl(x, y, 0.07, 0.06, 0.17, "7B4B32")
        ball(x + 0.03, y - 0.05, 0.11, 0.07, "7B4B32", (1, 1.3, 0.75))
        cyl(x, y, 0.22, 0.068, 0.04, "F3E3C8")


def post(x, y, high):
    cyl(x, y, 0.06, 0.045, high - 0.06, "darkwood")
    ball(x, y, high, 0.06, GOLD, rough=0.2)


def hatstand():
    """Where the hat hangs today."""
    from faces import bent

    x, y, high = POSTS[0]
    post(x, y, high)
    cyl(x, y, high - 0.1, 0.2, 0.06, "red", r2=0.18, bevel=0.02)
    bent(
        [
            (x + a * 0.7, y + a * 0.7, high + z)
            for a, z in ((0, -0.08), (0, 0.1), (0.03, 0.27), (0.16, 0.32), (0.22, 0.19))
        ],
        0.155,
        "red",
        0.035,
    )


def wire():
    """And its posts, as far as the tub does not hide them."""
    for piece in made(tub):
        piece.is_holdout = True
    for x, y, high in POSTS[1:]:
        post(x, y, high)
    for (x, y, high), (to, along, end) in zip(POSTS, POSTS[1:]):
        points = [
            (x + (to - x) * t, y + (along - y) * t, high + (end - high) * t - t * (1 - t) - 0.05)
            for t in (n / 12 for n in range(13))
        ]
        for a, b in zip(points, points[1:]):
            stick(a, b, 0.012, "black")


def bulb(i):
    color = ("FFD76B", "FF8FB0", "8FE3FF", "B5F08A")[int(i) % 4]
    ball(0, 0, 0, 0.06, color, (1, 1, 1.2), emit=0.8)
    halo(0.16, color, 0.5, turned=(60, 0, 45), core=0.3)


def bather():
    """Shoulders, and arms on the rim with a coconut at hand."""
    ball(0, 0.32, 0.53, 0.27, SKIN, (1.15, 0.8, 0.8))
    for side in -1, 1:
        stick((side * 0.22, 0.34, 0.6), (side * 0.46, 0.4, 0.74), 0.075, SKIN)
        stick((side * 0.46, 0.4, 0.74), (side * 0.63, 0.3, 0.78), 0.07, SKIN)
        ball(side * 0.66, 0.27, 0.78, 0.088, SKIN)
    ball(0.72, 0.2, 0.9, 0.12, "8A5A3C")
    cyl(0.72, 0.2, 0.97, 0.09, 0.03, "FFF6E4")
    stick((0.72, 0.2, 0.95), (0.82, 0.2, 1.18), 0.014, "red")
    cyl(0.64, 0.18, 1.12, 0.13, 0.07, "pink", r2=0.01, seg=10)
    stick((0.66, 0.18, 0.95), (0.64, 0.18, 1.17), 0.009, "wood")


def head():
    """His towel cannot forget what it replaces."""
    from faces import bent

    ball(0, 0.24, 0.93, 0.24, SKIN, (1, 0.95, 0.95))
    ball(0, 0.13, 0.68, 0.2, "white", (1.1, 0.75, 1.05))
    ball(0, -0.03, 0.52, 0.19, "white", (1.05, 1.1, 0.22))
    for side in -1, 1:
        ball(side * 0.085, 0.0, 0.815, 0.09, "white", (1.3, 0.7, 0.7))
        ball(side * 0.09, 0.022, 0.97, 0.07, "white", (1, 0.5, 1.1))
        ball(side * 0.085, -0.006, 0.99, 0.036, "black", (1, 0.5, 1.1))
        ball(side * 0.24, 0.25, 0.92, 0.06, SKIN)
    towel = (
        (0, 1.1, 0.27, "8FD6F2"),
        (0.005, 1.2, 0.235, "white"),
        (0.02, 1.3, 0.195, "8FD6F2"),
        (0.05, 1.39, 0.155, "white"),
    )
    for x, z, size, color in towel:
        ball(x, 0.26, z, size, color, (1, 1, 0.48))
    bent([(0.07, 0.26, 1.44), (0.12, 0.26, 1.54), (0.22, 0.26, 1.55), (0.28, 0.26, 1.45)], 0.1, "8FD6F2", 0.05)


def nose():
    ball(0, -0.03, 0.89, 0.062, "F2907A")


def glasses():
    for side in -1, 1:
        ball(side * 0.105, 0.0, 0.965, 0.095, "2B2430", (1.1, 0.35, 0.85), rough=0.1)
        ball(side * 0.1 - 0.03, -0.028, 0.99, 0.024, "white", (1.3, 0.4, 0.7), emit=0.6)
    stick((-0.05, -0.025, 0.985), (0.05, -0.025, 0.985), 0.018, "2B2430")


def foot():
    """Its sole, and toes that have nothing to do."""
    ball(0, 0, 0.56, 0.085, SKIN, (0.9, 0.5, 1.35))
    ball(0, -0.035, 0.57, 0.06, "F6B0A0", (0.9, 0.3, 1.2))
    for toe in range(4):
        ball(-0.06 + toe * 0.042, -0.01, 0.68 - 0.008 * abs(toe - 1), 0.03 if toe else 0.037, SKIN)


def duck():
    """Swims to the left."""
    ball(0, 0, WATER + 0.05, 0.12, "yellow", (1.25, 0.95, 0.8), rough=0.3)
    ball(0.14, 0, WATER + 0.12, 0.045, "yellow", (1, 0.8, 1), rough=0.3)
    ball(-0.08, 0, WATER + 0.2, 0.09, "yellow", rough=0.3)
    ball(-0.175, -0.01, WATER + 0.19, 0.038, "orange", (1.3, 1.1, 0.55), rough=0.3)
    ball(-0.11, -0.078, WATER + 0.23, 0.02, "black")
    ball(0.02, -0.1, WATER + 0.07, 0.06, "F2B52F", (1.3, 0.4, 0.8), rough=0.3)


def ripple():
    bpy.ops.mesh.primitive_torus_add(location=(0, 0, 0), major_radius=0.15, minor_radius=0.012)
    fin(bpy.context.object, "E9FAFF", bevel=0, emit=0.2).scale = 1, 1, 0.2


def steam():
    halo(0.2, "FFFFFF", 0.8, turned=(60, 0, 45), core=0.25)
