"""Land that is still for sale: a meadow of tall pale grass under mist, which repeats, and a sheet from which the game cuts
the tufts at its border and the rope around it."""
import math
import numpy as np
from PIL import Image, ImageDraw, ImageFilter
from grass import FINE, Sketch, blossom, clump, mixed, rgb
from sprites import CONTENT, save, wanted

PALE = "CBDE84", "D8E69A", "BAD576", "DFE9AC"
FLOWERS = ("F8A8C8", "FFCB45"), ("FFFFFF", "FFCB45"), ("B9A6F2", "FFF1D6")
WIDTH, HEIGHT = 800, 400  # Of the meadow. Whatever grows beyond one edge comes in at the other.


def waves(seed):
    """Soft noise from -1 to 1 that repeats with the meadow."""
    dice = np.random.default_rng(seed)
    y, x = np.mgrid[0:HEIGHT, 0:WIDTH]
    total = sum(
        np.sin((x * across / WIDTH + y * down / HEIGHT) * math.tau + start)
        for across, down, start in zip(dice.integers(-2, 3, 9), dice.integers(-2, 3, 9), dice.uniform(0, 7, 9))
    )
    return total / np.abs(total).max()


def meadow():
    dice, high, beds = np.random.default_rng(3), waves(11), waves(5)
    grass = [
        [clump(n, 24, size + n % 7, 12, "8ABF5C", PALE, 3.3, "EBD38C" if n % 3 == 0 else None) for n in range(24)]
        for size in (20, 27, 34)
    ]
    flowers = [[blossom(n * 7 + kind, *colors) for n in range(4)] for kind, colors in enumerate(FLOWERS)]
    things = []
    for y in np.arange(0, HEIGHT, 12.5):
        for x in np.arange(0, WIDTH, 16):
            left, top = x + dice.uniform(-9, 9), y + dice.uniform(-6, 6)
            here = int(top) % HEIGHT, int(left) % WIDTH
            things.append((top, left, grass[round(1 + 1.2 * high[here])][dice.integers(24)]))
            if abs(beds[here]) > 0.2 and dice.uniform() < 0.4:
                kind = 1 if beds[here] < 0 else 0 if high[here] > 0 else 2
                things.append((top + 1, left + 4, raised(flowers[kind][dice.integers(4)], 17 + 7 * high[here])))
    page = Image.new("RGB", (WIDTH, HEIGHT), rgb("84BC59"))
    copies = [
        (y + down, x + across, thing)
        for y, x, thing in things
        for across in (-WIDTH, 0, WIDTH)
        for down in (-HEIGHT, 0, HEIGHT)
    ]
    for y, x, (plant, left, top) in sorted(copies, key=lambda copy: copy[0]):
        page.paste(plant, (round(x + left), round(y + top)), plant)
    mist = np.clip(0.28 + 0.26 * waves(9), 0.08, 1)[..., None]
    return Image.fromarray((np.asarray(page) * (1 - mist) + np.array(rgb("FFFDEB")) * mist).astype(np.uint8))


def raised(sprite, height):
    plant, left, top = sprite
    return plant, left, top - height


def tuft(seed):
    """Grass of about two cells. Flowers look out of some."""
    dice = np.random.default_rng(seed)
    page = Image.new("RGBA", (180, 110))
    shadow = Image.new("L", page.size)
    ImageDraw.Draw(shadow).ellipse((26, 58, 154, 98), fill=52)
    page.paste(rgb("5C8F52"), (0, 0), shadow.filter(ImageFilter.GaussianBlur(8)))
    spots = []
    while len(spots) < 26:
        across, along = dice.uniform(-1, 1, 2)
        if abs(across) + abs(along) < 1.02:
            spots.append((along * 24, across * 66))
    for n, (y, x) in enumerate(sorted(spots)):
        plant, left, top = clump(
            seed * 50 + n, 24, dice.uniform(26, 38), 12, "86B959", PALE, 3.3, "EBD38C" if n % 4 == 0 else None
        )
        page.alpha_composite(plant, (max(0, int(90 + x + left)), max(0, int(76 + y + top))))
        if seed > 2 and n % 4 == 1:
            flower, left, top = blossom(n, *FLOWERS[seed - 3])
            page.alpha_composite(flower, (int(90 + x + left), int(62 + y + top)))
    return page


def post(sketch, x, y):
    """Of wood, with a bright left side and a light top."""
    sketch.dot(x + 7, y + 1, 10, "4B3350", 60, 0.4)
    for step in range(9):
        left = x - 4.5 + step
        tone = "%02X%02X%02X" % mixed("D29A64", "7B4B32", step / 8)
        (x0, y0), (x1, y1) = sketch.at(left, y - 30), sketch.at(left + 1.1, y + 1.4 * (1 - abs(step - 4) / 4))
        sketch.draw.rectangle((x0, y0, x1, y1), fill=rgb(tone) + (255,))
    sketch.dot(x, y - 30, 4.8, "E9BD88", flat=0.5)


def rope(slope):
    """A post, and the rope that hangs from it to the next one, two cells to the right: up along rows, down along columns."""
    sketch = Sketch(24, 92 if slope < 0 else 40, 12 if slope < 0 else 64, right=106)
    for tone, drop, thick in (("9C7448", 1.2, 3.4), ("E8C88F", 0, 2.6), ("FFF1D6", -0.7, 0.9)):
        points = [
            (100 * t, slope * 50 * t - 24 + 15 * 4 * t * (1 - t) * 0.8 + drop) for t in (k / 40 for k in range(41))
        ]
        sketch.draw.line(
            [sketch.at(*point) for point in points], fill=rgb(tone) + (255,), width=int(thick * FINE), joint="curve"
        )
    for t in (0.3, 0.5, 0.7):  # Ribbons, so that one sees it from afar.
        x, y = 100 * t, slope * 50 * t - 24 + 48 * t * (1 - t)
        color = "E5533D" if t == 0.5 else "FFF1D6"
        sketch.draw.polygon(
            [sketch.at(x - 5, y - slope * 2.5), sketch.at(x + 5, y + slope * 2.5), sketch.at(x + 0.5, y + 12)],
            fill=rgb(color) + (255,),
        )
    post(sketch, 0, 0)
    return sketch.image.resize(sketch.size, Image.LANCZOS)


# Where the pieces lie on the sheet, and the point of each that stands on the ground: see LockedLand.cpp.
if __name__ == "__main__":
    if wanted("meadow"):
        meadow().save(CONTENT / "assets/textures/mobile/landscape/meadow.jpg", quality=85, optimize=True)
    sheet = Image.new("RGBA", (540, 324))
    for number in range(6):
        sheet.paste(tuft(number), (number % 3 * 180, number // 3 * 110))
    sheet.paste(rope(-1), (130, 220))
    sheet.paste(rope(1), (260, 220))
    only = Sketch(40, 40, 12)
    post(only, 0, 0)
    sheet.paste(only.image.resize(only.size, Image.LANCZOS), (390, 220))
    save("scenery", "wildLand", sheet)
