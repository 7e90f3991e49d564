"""What lies around the pasture while its dialog shows it close up: the map's meadow would be blurred there."""
import os, sys

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
import numpy as np
from PIL import ImageDraw, ImageFilter
import grass, props, scenery
from iso import *

WIDTH, HEIGHT = 980, 1210
MIDDLE = 490, 890  # Of the pasture, whose fence reaches 370 points to each side.
grass.ZOOM = 2.3
dice = np.random.default_rng(6)
rows, columns = np.mgrid[0:HEIGHT, 0:WIDTH].astype(np.float32)


def hills(size, seed):
    """Soft noise from -1 to 1."""
    small = (
        np.random.default_rng(seed)
        .uniform(0, 255, (int(HEIGHT / size * 2) + 4, int(WIDTH / size) + 4))
        .astype(np.uint8)
    )
    return np.asarray(Image.fromarray(small).resize((WIDTH, HEIGHT), Image.BICUBIC), np.float32) / 127.5 - 1


def smooth(low, high, value):
    part = np.clip((value - low) / (high - low), 0, 1)
    return part * part * (3 - 2 * part)


def color(text):
    return np.array([int(text[n : n + 2], 16) for n in (0, 2, 4)], np.float32)


# A trodden path runs along the fence and leaves to the right.
across, down = columns - MIDDLE[0], rows - MIDDLE[1]
path = np.abs(down - across / 2 - 262 + 14 * hills(260, 8)) / 34 + 0.25 * hills(60, 9)
inside = np.abs(across) / 370 + np.abs(down) / 185
clover, flowers = smooth(0.25, 0.45, hills(520, 3)), smooth(0.12, 0.34, hills(440, 4)) * smooth(1.05, 1.25, inside)


def paint():
    page = np.empty((HEIGHT, WIDTH, 3), np.float32)
    page[:] = color("9AD569")

    def put(mask, paint):
        page[:] += (color(paint) - page) * mask[..., None]

    put(np.clip(hills(700, 1), 0, 1) * 0.42, "ACDE70")
    put(np.clip(-hills(700, 1), 0, 1) * 0.4, "86C85F")
    put(clover * 0.45, "7CC462")
    put(flowers * 0.25, "B5E27C")
    put(smooth(1.7, 1.0, path) * 0.45, "79B954")
    put(smooth(1.12, 0.9, path), "D9BC82")
    put(smooth(0.9, 0.55, path) * 0.6, "E8CF9B")
    put(smooth(0.62, 0.72, hills(22, 12)) * smooth(1, 0.8, path) * 0.6, "F6E3BC")
    return page


def trees():
    """Behind the fence; the highest stage sees a wood."""
    kinds = dict(
        pine=(props.pine, 290),
        oak=(scenery.ON_MAP["oak2"][0], 270),
        dark=(scenery.ON_MAP["oak3"][0], 290),
        blossom=(scenery.ON_MAP["blossom"][0], 260),
        bush=(scenery.ON_MAP["bush1"][0], 120),
        rose=(scenery.ON_MAP["bush3"][0], 120),
        hay=(scenery.hay, 150),
    )
    pictures = {}
    for name, (model, size) in kinds.items():
        reset()
        model()
        picture(name, MAP, size, margin=2)
        pictures[name] = sprites.cropped(
            Image.open(f"{OUT}/{name}.png").convert("RGBA").resize((size, size), Image.LANCZOS)
        )
    places = [
        (70, 640, "blossom"),
        (905, 655, "oak"),
        (200, 560, "bush"),
        (770, 545, "rose"),
        (940, 800, "bush"),
        (30, 900, "rose"),
        (845, 470, "dark"),
        (120, 450, "pine"),
        (640, 470, "hay"),
    ]
    for y in range(40, 420, 62):
        for x in range(-20 + y % 3 * 40, WIDTH + 60, 118):
            places.append(
                (
                    x + dice.uniform(-34, 34),
                    y + dice.uniform(-16, 16),
                    dice.choice(["pine", "oak", "dark", "pine", "dark", "bush", "blossom"]),
                )
            )
    return [(y, x, pictures[kind]) for x, y, kind in places]


def plants():
    things = []
    tufts = [grass.clump(n, 14, 11, 6, "62AE49", ("94D05C", "A5DA66"), 2.4) for n in range(5)]
    leaves = [grass.clover(n, n > 5) for n in range(9)]
    blossoms = [
        [grass.blossom(n, petals, heart) for n in range(4)]
        for petals, heart in (("FFFFFF", "FFCB45"), ("F8A8C8", "FFE066"), ("FFE066", "F79A3B"), ("8FA8FF", "FFF1D6"))
    ]
    for y in np.arange(0, HEIGHT, 19.0):
        for x in np.arange(0, WIDTH, 38.0):
            left, top, chance = x + dice.uniform(-18, 18), y + dice.uniform(-9, 9), dice.uniform()
            here = int(np.clip(top, 0, HEIGHT - 1)), int(np.clip(left, 0, WIDTH - 1))
            if path[here] < 1.2 or inside[here] < 1.02:
                continue
            if chance < clover[here] * 0.9:
                kind = leaves[dice.integers(9)]
            elif chance < flowers[here] * 0.5:
                kind = blossoms[int(here[1] / WIDTH * 3.99)][dice.integers(4)]
            elif chance > 0.86:
                kind = tufts[dice.integers(5)]
            else:
                continue
            things.append((top, left, kind))
    return things


if __name__ == "__main__" and sprites.wanted("yard"):
    page, wood = paint(), trees()
    shade = Image.new("L", (WIDTH, HEIGHT))
    pen = ImageDraw.Draw(shade)
    for y, x, tree in wood:
        pen.ellipse((x - tree.width * 0.3, y - 26, x + tree.width * 0.55, y + 16), fill=150)
    shadow = np.asarray(shade.filter(ImageFilter.GaussianBlur(12)), np.float32)[..., None] / 255 * 0.75
    page += (color("3F7F5A") - page) * shadow
    page = Image.fromarray(page.clip(0, 255).astype(np.uint8)).convert("RGBA")
    things = [(y, x + left, y + top, plant) for y, x, (plant, left, top) in plants()]
    things += [(y, x - tree.width / 2, y - tree.height + 8, tree) for y, x, tree in wood]
    for _, x, y, thing in sorted(things, key=lambda thing: thing[0]):
        page.paste(thing, (round(x), round(y)), thing)
    page.convert("RGB").save(sprites.CONTENT / "assets/textures/mobile/landscape/yard.jpg", quality=84, optimize=True)
