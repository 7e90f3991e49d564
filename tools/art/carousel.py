"""The carousel, whose cows, roof and floor go round: content/puppets/carousel.puppet says how. Its axis
stands at 0, 0, and each piece is modelled where it is nearest to us."""
from iso import *
from sparkle import halo

FLOOR, RIM, BEND, TOP = 0.24, 2.25, 2.62, 3.37  # How high they are.
OUTER, INNER, CROWN = 1.45, 0.85, 0.1  # How far from the axis the roof ends, bends and begins.
GORES = 12
BERRY, GOLD = "E84F86", "FFC23A"
NEAR = math.radians(-45)


def at(radius, turn, z):
    """A point around the axis; 0 is nearest to us."""
    return radius * math.cos(NEAR + turn), radius * math.sin(NEAR + turn), z


def ring(radius, z, thick, color, **look):
    bpy.ops.mesh.primitive_torus_add(location=(0, 0, z), major_radius=radius, minor_radius=thick, major_segments=64)
    return fin(bpy.context.object, color, bevel=0, **look)


def shade():
    """What the roof keeps from the sun."""
    roof = cyl(0, 0, RIM, OUTER, TOP - RIM, "white", r2=CROWN)
    roof.visible_camera = False


def platform():
    studio()
    shade()
    cyl(0, 0, 0, 1.45, 0.06, "cream")
    cyl(0, 0, 0.05, 1.38, 0.16, BERRY)
    cyl(0, 0, 0.2, 1.42, FLOOR - 0.2, "FFE6BC")
    ring(1.42, FLOOR - 0.02, 0.035, GOLD, metal=1, rough=0.25)
    for i in range(24):
        ball(*at(1.385, i * math.tau / 24, 0.125), 0.045, "FFF3C4", emit=0.5)


def plank():
    """One of the darker pieces of the floor."""
    half = math.pi / GORES
    points = [at(0.4, -half, 0), at(1.33, -half, 0), at(1.36, 0, 0), at(1.33, half, 0), at(0.4, half, 0)]
    mesh(points, [range(5)], "F0B77E", bevel=0)


def organ():
    """Stands still in the middle, and its panels glow."""
    studio()
    shade()
    cyl(0, 0, FLOOR, 0.42, 0.16, BERRY, seg=8)
    cyl(0, 0, FLOOR + 0.16, 0.34, RIM - FLOOR - 0.1, "F6A6C1", seg=8, emit=0.15)
    for z in FLOOR + 0.18, 1.25, RIM - 0.1:
        ring(0.37, z, 0.035, GOLD, metal=1, rough=0.25)
    for side in range(-3, 4):
        turn = math.radians(45 * side)
        x, y, _ = at(0.33, turn, 0)
        for z in 0.52, 1.34:
            glass = box(-0.01, -0.085, 0, 0.03, 0.17, 0.62, "FFF1C9", 0.02, emit=0.3)
            glass.location, glass.rotation_euler = (x, y, z), (0, 0, NEAR + turn)


def gore(low, high, radius, to, color):
    """One stripe of the roof. It lies a little under the next ones, so that nothing shines through."""
    half = math.pi / GORES * 1.03
    points = [at(radius, -half, low), at(radius, half, low), at(to, half, high), at(to, -half, high)]
    mesh(points, [(0, 1, 2, 3)], color, bevel=0)


def upper(color):
    gore(BEND - 0.012, TOP, INNER + 0.012, CROWN, color)
    half = math.pi / GORES
    stick(at(INNER, -half, BEND), at(INNER, half, BEND), 0.02, GOLD)


def lower(color):
    gore(RIM, BEND, OUTER, INNER, color)


def scallop(color):
    """Hangs from the rim, in the shade: so it is a little brighter than the roof."""
    half = math.pi / GORES * 1.02
    left, right = Vector(at(OUTER, -half, RIM)), Vector(at(OUTER, half, RIM))
    hem = [right.lerp(left, n / 12) - Vector((0, 0, 0.1 + 0.15 * math.sin(n / 12 * math.pi))) for n in range(13)]
    mesh([left, right, *hem], [range(15)], color, bevel=0, emit=0.3)
    out = Vector(at(0.02, 0, 0))
    for a, b in (left, right), *zip(hem, hem[1:]):
        stick(a + out, b + out, 0.022, GOLD)


def bulb(isLit):
    ball(0, 0, 0, 0.062, "FFF6D0" if isLit else "F0B54A", emit=1 if isLit else 0.1)
    if isLit:
        halo(0.17, "FFE9A0", 0.75, turned=(60, 0, 45), core=0.3)


def pennant():
    cloth = [
        (0, 0, 0.42),
        (0.26, 0, 0.37),
        (0.55, 0, 0.4),
        (0.42, 0, 0.27),
        (0.55, 0, 0.13),
        (0.26, 0, 0.1),
        (0, 0, 0.12),
    ]
    cloth = mesh(cloth, [range(7)], "teal", bevel=0, emit=0.15)
    cloth.rotation_euler = 0, 0, math.radians(45)


def across(model):
    """What is modelled from the left to the right, x."""
    put(model, size=1.3, turn=45)


def hen():
    """Wants to go to the left, and the roof does not."""
    ball(0, 0, 0.17, 0.13, "C2703C", (1.25, 0.9, 1))
    for lift, size in (0.3, 0.07), (0.24, 0.075), (0.18, 0.07):
        ball(0.17, 0, lift, size, "8A4A2E", (0.9, 0.5, 1))
    ball(-0.12, 0, 0.32, 0.09, "D68648")
    for x, z, size in (-0.15, 0.41, 0.034), (-0.105, 0.43, 0.038), (-0.06, 0.41, 0.032):
        ball(x, 0, z, size, "E5332D")
    ball(-0.22, -0.01, 0.31, 0.04, "yellow", (1.5, 0.8, 0.7))
    ball(-0.19, -0.02, 0.25, 0.03, "E5332D")
    ball(-0.15, -0.07, 0.345, 0.026, "black")


def wing():
    ball(0.07, 0, 0.02, 0.1, "8A4A2E", (1.15, 0.35, 0.7))


def foot():
    stick((0, 0, 0.09), (0, 0, 0.01), 0.015, "orange")
    ball(-0.03, 0, 0.005, 0.026, "orange", (1.6, 1, 0.5))


def crown():
    studio()
    cyl(0, 0, TOP - 0.1, 0.17, 0.09, GOLD, r2=0.12, metal=1, rough=0.2)
    ball(0, 0, TOP + 0.1, 0.15, GOLD, metal=1, rough=0.2)


def mast():
    studio()
    stick((0, 0, TOP + 0.2), (0, 0, TOP + 0.72), 0.022, GOLD, metal=1, rough=0.2)


def pole():
    studio()
    cyl(0, 0, 0.2, 0.03, 2.05, "FFC93F", metal=1, rough=0.25)


COATS = dict(
    milk=("FFFFFF", "4A4252", "E5533D"),
    toffee=("C9814E", "FFF1D6", "36A79A"),
)


def cow(coat):
    """Gallops along x, with a saddle and a plume."""
    skin, patch, saddle = COATS[coat]
    ball(0, 0, 0.62, 0.27, skin, (1.35, 0.92, 0.95))
    for x, y, z, size in (
        (0.2, 0.16, 0.68, 0.13),
        (-0.24, -0.13, 0.66, 0.14),
        (0.2, -0.17, 0.58, 0.1),
        (-0.25, 0.15, 0.58, 0.12),
    ):
        ball(x, y, z, size, patch, (1, 0.75, 1))
    ball(-0.02, 0, 0.64, 0.285, "yellow", (0.72, 0.95, 0.94))  # Saddle
    ball(-0.02, 0, 0.65, 0.295, saddle, (0.58, 0.95, 0.95))
    for side in -1, 1:
        stick((0.2, side * 0.13, 0.5), (0.36, side * 0.13, 0.36 + side * 0.04), 0.068, skin)
        stick((0.36, side * 0.13, 0.36 + side * 0.04), (0.3, side * 0.13, 0.22 + side * 0.05), 0.06, skin)
        ball(0.3, side * 0.13, 0.2 + side * 0.05, 0.075, "black", (1, 1, 0.7))
        stick((-0.22, side * 0.13, 0.5), (-0.36, side * 0.13, 0.33 - side * 0.03), 0.068, skin)
        stick((-0.36, side * 0.13, 0.33 - side * 0.03), (-0.5, side * 0.13, 0.28 - side * 0.03), 0.06, skin)
        ball(-0.52, side * 0.13, 0.27 - side * 0.03, 0.075, "black", (0.8, 1, 0.9))
    stick((-0.34, 0, 0.74), (-0.48, 0, 0.8), 0.026, skin)
    ball(-0.53, 0, 0.83, 0.07, patch, (1.2, 0.8, 0.8))
    ball(0.42, 0, 0.88, 0.23, skin, (1, 1, 1))  # Head
    ball(0.6, 0, 0.79, 0.16, "pink", (0.8, 1.1, 0.8))
    ball(0.38, 0.1, 1.0, 0.14, patch, (1, 0.9, 0.9))
    for side in -1, 1:
        ball(0.715, side * 0.06, 0.82, 0.025, "C2587C")
        ball(0.565, side * 0.135, 0.955, 0.07, "black", (0.7, 0.8, 1.2))
        ball(0.605, side * 0.145, 0.985, 0.024, "white")
        ear = ball(0.36, side * 0.26, 0.93, 0.09, patch, (0.6, 1.25, 0.55))
        ear.rotation_euler = side * 0.4, 0, 0
        stick((0.4, side * 0.1, 1.06), (0.42, side * 0.15, 1.17), 0.032, GOLD)
    ball(0.4, 0, 1.16, 0.075, saddle, (0.8, 0.8, 1.3))  # Plume
    ball(0.35, 0, 1.27, 0.06, "yellow", (0.9, 0.7, 1.1))
    ball(0.36, 0, 0.6, 0.07, GOLD, rough=0.2)  # Bell


def rider(coat, i):
    """The cow as it is seen in the i-th of twelve stretches of its way past us, from the left to the right."""
    put(lambda: cow(coat), size=0.84, turn=15 * i - 7.5 - 45)
