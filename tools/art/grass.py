"""Small plants as they grow from the ground, drawn: grass, clover, flowers. For ground.py and wild.py."""
import math, random
from PIL import Image, ImageDraw

FINE = 4  # Drawn that much larger.
ZOOM = 1  # For what is seen close up.


def rgb(color):
    return tuple(int(color[i : i + 2], 16) for i in (0, 2, 4))


def mixed(one, other, part):
    return tuple(round(a + (b - a) * part) for a, b in zip(rgb(one), rgb(other)))


class Sketch:
    """A picture whose (0, 0) is where the plant stands."""

    def __init__(self, width, up, down=4, right=0):
        self.anchor = -width // 2, -up
        self.size = width + right, up + down
        self.image = Image.new("RGBA", [side * FINE for side in self.size])
        self.draw = ImageDraw.Draw(self.image)

    def at(self, x, y):
        return (x - self.anchor[0]) * FINE, (y - self.anchor[1]) * FINE

    def blade(self, x, y, dx, height, thick, foot, tip):
        """Bends towards its tip, and grows paler."""
        steps = 7
        spine = [
            (x + dx * t * t, y - height * t * (1 - 0.12 * abs(dx) / height * t))
            for t in (i / steps for i in range(steps + 1))
        ]
        for i in range(steps):
            (x0, y0), (x1, y1) = spine[i : i + 2]
            w0, w1 = (thick / 2 * (1 - (k / steps) ** 1.6) for k in (i, i + 1))
            self.draw.polygon(
                [self.at(x0 - w0, y0 + 0.3), self.at(x0 + w0, y0 + 0.3), self.at(x1 + w1, y1), self.at(x1 - w1, y1)],
                fill=mixed(foot, tip, i / (steps - 1)) + (255,),
            )

    def dot(self, x, y, radius, color, alpha=255, flat=1):
        (left, top), (right, bottom) = self.at(x - radius, y - radius * flat), self.at(x + radius, y + radius * flat)
        self.draw.ellipse((left, top, right, bottom), fill=rgb(color) + (alpha,))

    def done(self):
        """The picture and its place, as ground.py keeps sprites."""
        return self.image.resize([round(side * ZOOM) for side in self.size], Image.LANCZOS), *(
            round(place * ZOOM) for place in self.anchor
        )


def clump(seed, width, height, count, foot, tips, thick=3, ears=None):
    """Grass that stands close. Ears are the colour of its seeds."""
    dice, sketch = random.Random(seed), Sketch(int(width + height), int(height * 1.25), 6)
    blades = sorted((dice.gauss(0, 0.16) * width, dice.uniform(-0.1, 0.1) * width * 0.5) for _ in range(count))
    for x, y in sorted(blades, key=lambda blade: blade[1]):
        high, lean = (
            height * dice.uniform(0.6, 1.1) * (1 - abs(x) / width),
            x * 0.45 + dice.uniform(-0.16, 0.16) * height,
        )
        sketch.blade(x, y, lean, high, thick, foot, dice.choice(tips))
        if ears and dice.random() < 0.3:
            for k in range(4):
                sketch.dot(x + lean * (1 - 0.06 * k), y - high * (1.04 - 0.07 * k), 1.9 - 0.2 * k, ears, flat=1.3)
    return sketch.done()


def clover(seed, blooms):
    """A few leaves of three, and perhaps a white head."""
    dice, sketch = random.Random(seed), Sketch(30, 16, 8)
    for _ in range(5):
        x, y, turn, size = dice.uniform(-10, 10), dice.uniform(-6, 4), dice.uniform(0, 2), dice.uniform(2, 2.8)
        for k in range(3):
            angle = turn + k * math.tau / 3
            sketch.dot(
                x + math.cos(angle) * size * 0.95, y + math.sin(angle) * size * 0.6 + 0.8, size, "4E9C4C", flat=0.7
            )
        for k in range(3):
            angle = turn + k * math.tau / 3
            sketch.dot(
                x + math.cos(angle) * size * 0.95,
                y + math.sin(angle) * size * 0.6,
                size,
                ("74C763", "68BB5A", "82D06C")[k],
                flat=0.7,
            )
    if blooms:
        x, y = dice.uniform(-6, 6), dice.uniform(-8, -5)
        sketch.blade(x, y + 6, 0, 6, 1.4, "5DA83F", "7CC25B")
        sketch.dot(x, y + 0.7, 3.2, "E3C9DC"), sketch.dot(x, y, 2.9, "FFF6F2"), sketch.dot(
            x - 0.8, y - 0.9, 1.2, "FFFFFF"
        )
    return sketch.done()


def blossom(seed, petals, heart):
    """One flower on its stem, seen from above and before."""
    dice, sketch = random.Random(seed), Sketch(20, 26, 4)
    high, lean = dice.uniform(9, 15), dice.uniform(-2, 2)
    sketch.blade(0, 1, lean, high, 1.8, "4F9A45", "6DB348")
    sketch.blade(0.4, 1, 4, 5, 2.2, "4F9A45", "7CC25B")
    size = dice.uniform(2.1, 2.7)
    for shade, drop in ((mixed(petals, "8F6AC8", 0.25), 0.9), (rgb(petals), 0)):
        for k in range(5):
            angle = k * math.tau / 5 + 0.3
            sketch.dot(
                lean + math.cos(angle) * size,
                1 - high + math.sin(angle) * size * 0.7 + drop,
                size * 0.78,
                "%02X%02X%02X" % shade,
                flat=0.8,
            )
    sketch.dot(lean, 1 - high, size * 0.62, heart, flat=0.8)
    return sketch.done()


def molehill():
    sketch = Sketch(64, 30, 14)
    for x, y, radius, color, flat in (
        (7, 3, 22, "5F8F45", 0.36),
        (0, 0, 17, "7B4B32", 0.62),
        (-1, -2, 15.5, "8A5A3C", 0.62),
        (-4, -5, 10, "A06E49", 0.6),
        (-6, -7, 4.5, "B98660", 0.6),
        (17, 5, 3.4, "7B4B32", 0.7),
        (16, 4, 3, "96653F", 0.7),
        (-17, 4, 2.6, "7B4B32", 0.7),
        (-17.5, 3.4, 2.2, "9C6B46", 0.7),
        (6, 4, 2.6, "6E4430", 0.7),
        (3, -6, 2.2, "6E4430", 0.7),
    ):
        sketch.dot(x, y, radius, color, 110 if color == "5F8F45" else 255, flat)
    return sketch.done()
