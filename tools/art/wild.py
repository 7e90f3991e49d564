"""Land that is still for sale: tall pale grass, mist above it, and a rope around it. One sheet, from which the game cuts."""
import numpy as np
from PIL import Image, ImageDraw, ImageFilter
from grass import FINE, Sketch, blossom, clump, mixed, rgb
from sprites import save

PALE = 'CBDE84', 'D8E69A', 'BAD576', 'DFE9AC'
FLOWERS = ('F8A8C8', 'FFCB45'), ('FFFFFF', 'FFCB45'), ('B9A6F2', 'FFF1D6')


def meadow(seed):
    """Grass of about two cells. Flowers look out of some."""
    dice = np.random.default_rng(seed)
    page = Image.new('RGBA', (180, 110))
    shadow = Image.new('L', page.size)
    ImageDraw.Draw(shadow).ellipse((26, 58, 154, 98), fill=52)
    page.paste(rgb('5C8F52'), (0, 0), shadow.filter(ImageFilter.GaussianBlur(8)))
    spots = []
    while len(spots) < 26:
        across, along = dice.uniform(-1, 1, 2)
        if abs(across) + abs(along) < 1.02:
            spots.append((along * 24, across * 66))
    for n, (y, x) in enumerate(sorted(spots)):
        plant, left, top = clump(seed * 50 + n, 24, dice.uniform(26, 38), 12, '86B959', PALE, 3.3, 'EBD38C' if n % 4 == 0 else None)
        page.alpha_composite(plant, (max(0, int(90 + x + left)), max(0, int(76 + y + top))))
        if seed > 2 and n % 4 == 1:
            flower, left, top = blossom(n, *FLOWERS[seed - 3])
            page.alpha_composite(flower, (int(90 + x + left), int(62 + y + top)))
    return page


def mist():
    """Soft on all sides; it is shown several times as large."""
    y, x = np.mgrid[-1:1:64j, -1:1:128j]
    away = np.clip(1 - np.hypot(x, y), 0, 1)
    alpha = Image.fromarray((away * away * (3 - 2 * away) * 255).astype(np.uint8))
    page = Image.new('RGBA', alpha.size, (255, 255, 255, 0))
    page.putalpha(alpha)
    return page


def post(sketch, x, y):
    """Of wood, with a bright left side and a light top."""
    sketch.dot(x + 7, y + 1, 10, '4B3350', 60, .4)
    for step in range(9):
        left = x - 4.5 + step
        tone = '%02X%02X%02X' % mixed('D29A64', '7B4B32', step / 8)
        (x0, y0), (x1, y1) = sketch.at(left, y - 30), sketch.at(left + 1.1, y + 1.4 * (1 - abs(step - 4) / 4))
        sketch.draw.rectangle((x0, y0, x1, y1), fill=rgb(tone) + (255,))
    sketch.dot(x, y - 30, 4.8, 'E9BD88', flat=.5)


def rope(slope):
    """A post, and the rope that hangs from it to the next one, two cells to the right: up along rows, down along columns."""
    sketch = Sketch(24, 92 if slope < 0 else 40, 12 if slope < 0 else 64, right=106)
    for tone, drop, thick in (('9C7448', 1.2, 3.4), ('E8C88F', 0, 2.6), ('FFF1D6', -.7, .9)):
        points = [(100 * t, slope * 50 * t - 24 + 15 * 4 * t * (1 - t) * .8 + drop) for t in (k / 40 for k in range(41))]
        sketch.draw.line([sketch.at(*point) for point in points], fill=rgb(tone) + (255,), width=int(thick * FINE), joint='curve')
    for t in (.3, .5, .7):  # Ribbons, so that one sees it from afar.
        x, y = 100 * t, slope * 50 * t - 24 + 48 * t * (1 - t)
        color = 'E5533D' if t == .5 else 'FFF1D6'
        sketch.draw.polygon([sketch.at(x - 5, y - slope * 2.5), sketch.at(x + 5, y + slope * 2.5), sketch.at(x + .5, y + 12)], fill=rgb(color) + (255,))
    post(sketch, 0, 0)
    return sketch.image.resize(sketch.size, Image.LANCZOS)


# Where the pieces lie on the sheet, and the point of each that stands on the ground: see LockedLand.cpp.
if __name__ == '__main__':
    sheet = Image.new('RGBA', (540, 324))
    for number in range(6):
        sheet.paste(meadow(number), (number % 3 * 180, number // 3 * 110))
    sheet.paste(mist(), (0, 220))
    sheet.paste(rope(-1), (130, 220))
    sheet.paste(rope(1), (260, 220))
    only = Sketch(40, 40, 12)
    post(only, 0, 0)
    sheet.paste(only.image.resize(only.size, Image.LANCZOS), (390, 220))
    save('scenery', 'wildLand', sheet)
