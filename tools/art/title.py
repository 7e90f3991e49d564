"""What the logo and the loading screen show: the game's name, and the farm on an island. tools/art/embedded.py packs them."""
import os, sys

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from scenes import *

FONT = sprites.bold_font()
INK = "4A2C3F"


def letter(sign, color, grown, depth):
    bpy.ops.object.text_add(rotation=(math.pi / 2, 0, 0))
    o = bpy.context.object
    o.data.body, o.data.font, o.data.align_x = sign, bpy.data.fonts.load(FONT), "CENTER"
    o.data.extrude, o.data.bevel_depth, o.data.bevel_resolution = depth, grown, 6
    o.data.materials.append(mat(color, rough=0.35, emit=0.22))
    bpy.context.view_layer.update()
    return o


def logo():
    """Giggle Mint looks over the letters, which dance a little."""
    put(icons.giggle_mint, 0, 0.5, 0.56, 0.95)
    for side in -1, 1:
        for roll, length, color in (58, 1.1, "leaf"), (76, 1.25, "green"):
            icons.blade(side * 0.45, 0.9, 0.3, length, side * roll, color, 0.22)
    letters = [(letter(sign, "FFC233", 0.005, 0.06), letter(sign, INK, 0.062, 0)) for sign in "Zezuvuro"]
    widths = [face.dimensions.x + 0.032 for face, _ in letters]
    size = 4.3 / sum(widths)
    for n, (face, rim) in enumerate(letters):
        x = (sum(widths[:n]) + widths[n] / 2) * size - 2.15
        for o, y in (face, -0.16), (rim, 0):
            o.location, o.scale = (x, y, -0.045 * x * x + 0.025 * (n % 2)), (size, size * 1.12, size)
            o.rotation_euler.y = 0.085 * x + 0.04 * (1 - n % 2 * 2)
    view("logo", 4.9, 2.25, elev=8, px=150, shadow=False, z0=-0.3)


def island():
    cyl(0, 0, -0.3, 4.3, 0.3, "grass", seg=96, bevel=0.14)
    cyl(0, 0, -0.95, 3.75, 0.7, "soil", r2=4.2, seg=96, bevel=0.2)
    for n in range(15):
        turn = -0.15 - n * 0.205
        ball(
            4.02 * math.cos(turn),
            4.02 * math.sin(turn),
            -0.55 - 0.1 * (n % 2),
            0.1 + 0.03 * (n % 3),
            "wood" if n % 2 else "darkwood",
            (1.4, 1.4, 0.8),
        )
    for n in range(40):
        t = n / 39
        cyl(0.1 + 0.55 * math.sin(t * 5), 0.9 - 4.45 * t, 0, 0.42 + 0.2 * t, 0.012 + n * 0.0004, "sand", bevel=0)
    put(buildings.growop, -1.75, 1.35, 0, 0.95, -28, (2, 1.5))
    put(buildings.mill, 1.8, 2.1, 0, 1.15, -14, (1.5, 1.5))
    put(props.van, 3.05, 0.05, 0, 0.9, -55, (1, 0.5))
    for model, x, y, size in (
        (scenery.spruce, -0.35, 3.5, 1.7),
        (scenery.spruce, -1.4, 3.5, 1.35),
        (scenery.spruce, 3.3, 1.8, 1.3),
        (props.apple, -3.55, -0.45, 1.2),
        (lambda: scenery.hedge("leaf", "pink"), 3.4, -1.6, 1),
        (props.gnome, -3.15, -1.45, 1),
        (scenery.mushrooms, -2.75, -2.7, 1.2),
        (scenery.wildflowers, -1.35, -3.4, 1.3),
        (lambda: scenery.wildflowers(4, ("red", "pink")), 1.2, -3.5, 1.2),
    ):
        put(model, x, y, 0, size, -20, (0.5, 0.5))
    put(lambda: potted(icons.bossy_basil, 0.5), -2, -2.3, 0, 1.15, 10, tilt=-8)
    put(lambda: potted(icons.bragflower, 1, 0.62), 2.1, -2.65, 0, 1.05, -10, tilt=-8)
    put(props.worker, -0.65, -2.4, 0, 1.65, 8, tilt=-12)
    put(lambda: props.worker("stone", skin="stone", pants="stone", raccoon=True), 0.9, -2.6, 0, 1.25, -12, tilt=-12)
    view("island", 8.9, 7.2, elev=24, px=86, shadow=False, z0=-2.7)


def skyCloud():
    cloud(size=4, emit=0.17)
    view("cloud", 2.8, 1.5, px=90, shadow=False, z0=-0.5)


MODELS = {"logo": logo, "island": island, "cloud": skyCloud}
for name in sys.argv[sys.argv.index("--") + 1 :] or MODELS:
    reset()
    daylight()
    MODELS[name]()
