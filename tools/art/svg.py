"""Drawing with SVG. A shape is a text; shapes are joined with +, and later ones lie on top. Colours are RRGGBB.

    from svg import *
    piece = Atlas('upgrade')
    piece('upgrade_plate', 96, 52, rect(2, 2, 92, 48, 14, down('CF925A', 'B97A47'), 4))
    piece.sticker('mark_saw', ':carpentry-saw')
"""
import base64, io, json, math, random, subprocess
from functools import cache
from PIL import Image, ImageChops
import clover as clovers
from sprites import NEWS, TILES, cropped, fitted, from_package, load, save, wanted

INK = "4A2C3F"
# Light, dark and lip of a control
COLORS = dict(
    green=("9BE05B", "4FAE45", "2F7F3C"),
    orange=("FFC25A", "F28A2E", "B9591E"),
    red=("FF8C7A", "E5533D", "A6342E"),
    blue=("7CC8F5", "3F8FDB", "2A61A3"),
    grey=("DAD6DF", "AFA9BA", "7D7690"),
    purple=("C6A3F0", "8F6AC8", "5F4197"),
    teal=("5CCDBB", "36A79A", "2A857C"),
    gold=("FFE27A", "FFB92E", "D9822B"),
)
gradients = {}


class Atlas:
    """Saves sprites into one folder of content/sprites."""

    def __init__(self, name):
        self.name = name

    def __call__(self, name, width, height, body):
        if wanted(name):
            save(self.name, name, rasterise(width, height, body))

    def emoji(self, name, emoji, size=128):
        """An icon of the emoji set as it is: emoji('cheese', 'cheese-wedge')"""
        if wanted(name):
            save(self.name, name, fitted(emoji_picture(emoji, size * 3 // 2), size))

    def sticker(self, name, source, size=112, edge=4):
        """A picture with the outline and lip of a control. For `source` see picture()."""
        if wanted(name):
            save(self.name, name, outlined(source, size, edge))


def rasterise(width, height, body, box=None):
    """`box`: the size of the coordinates, where it is not that of the picture."""
    blurs = "".join(
        f'<filter id="blur{n}" filterUnits="userSpaceOnUse" x="-200" y="-200" width="{width + 400}" height="{height + 400}">'
        f'<feGaussianBlur stdDeviation="{n}"/></filter>'
        for n in (3, 6, 12)
    )
    fills = "".join(text for key, text in gradients.items() if f"#{key})" in body)
    svg = (
        f'<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" width="{width}" height="{height}" '
        f'viewBox="0 0 {box or f"{width} {height}"}"><defs>{blurs}{fills}</defs>{body}</svg>'
    )
    png = subprocess.run(["rsvg-convert"], input=svg.encode(), stdout=subprocess.PIPE, check=True).stdout
    return Image.open(io.BytesIO(png)).convert("RGBA")


# Fills


def gradient(kind, more, stops):
    """A stop is RRGGBB or RRGGBB/opacity, and may end in @place."""
    key, text = f"g{len(gradients)}", ""
    for n, stop in enumerate(stops):
        stop, _, at = stop.partition("@")
        color, _, opacity = stop.partition("/")
        text += f'<stop offset="{at or n / (len(stops) - 1)}" stop-color="#{color}" stop-opacity="{opacity or 1}"/>'
    gradients[key] = f'<{kind} id="{key}" {more}>{text}</{kind}>'
    return f"url(#{key})"


def down(*stops):
    return gradient("linearGradient", 'x2="0" y2="1"', stops)


def across(*stops):
    return gradient("linearGradient", "", stops)


def radial(*stops, at=""):
    return gradient("radialGradient", at, stops)


def paint(color):
    return color if color == "none" or color.startswith("url") else "#" + color


def style(fill, line=0, ink=INK, o=1, blur=0, dash=""):
    """What every shape takes after its own numbers: fill, width and colour of the outline, opacity, a blur of 3, 6 or 12."""
    return (
        f'fill="{paint(fill)}" opacity="{o}"'
        + f' stroke="{paint(ink)}" stroke-width="{line}" stroke-linejoin="round" stroke-linecap="round"' * bool(line)
        + f' filter="url(#blur{blur})"' * bool(blur)
        + f' stroke-dasharray="{dash}"' * bool(dash)
    )


# Shapes


def rect(x, y, w, h, r, *a, **k):
    return f'<rect x="{x}" y="{y}" width="{w}" height="{h}" rx="{r}" {style(*a, **k)}/>'


def oval(x, y, rx, ry, *a, **k):
    return f'<ellipse cx="{x}" cy="{y}" rx="{rx}" ry="{ry}" {style(*a, **k)}/>'


def disc(x, y, r, *a, **k):
    return oval(x, y, r, r, *a, **k)


def path(d, *a, **k):
    return f'<path d="{d}" {style(*a, **k)}/>'


def line(d, color, width, **k):
    return path(d, "none", width, color, **k)


def moved(how, body):
    return f'<g transform="{how}">{body}</g>'


def sign(d, width=9, color="FFF"):
    """A line with an outline."""
    return line(d, INK, width + 8) + line(d, color, width)


def inside(shape, body):
    key = f"c{abs(hash(shape))}"
    return f'<clipPath id="{key}">{shape}</clipPath><g clip-path="url(#{key})">{body}</g>'


def star(x, y, outer, inner, n=5):
    """For path()."""
    corners = (((outer, inner)[i % 2], i * math.pi / n) for i in range(2 * n))
    return "M" + "L".join(f"{x + r * math.sin(turn):.1f} {y - r * math.cos(turn):.1f}" for r, turn in corners) + "Z"


def leaf(x, y, turn, size, color, **k):
    d = f"M0 0C{-size * .4} {-size * .3} {-size * .36} {-size * .7} 0 {-size}C{size * .36} {-size * .7} {size * .4} {-size * .3} 0 0Z"
    return moved(f"translate({x} {y}) rotate({turn})", path(d, color, **k))


def clover(x, y, size, color):
    """The mark of coins; `size` from its middle to its edge."""

    def points(of):
        return " ".join(f"{x + size * a:.1f},{y - size * b:.1f}" for a, b in of)

    return line(f"M{points(clovers.STEM)}", color, size * 0.16) + "".join(
        path(f"M{points(leaf)}Z", color, size * 0.04, color) for leaf in clovers.LEAVES
    )


def rays(x, y, r, n, fill, **k):
    ray = path(f"M{x} {y}l{-r * 1.6 / n} {-r}h{r * 3.2 / n}Z", fill, **k)
    return "".join(moved(f"rotate({i * 360 / n} {x} {y})", ray) for i in range(n))


def button(width, height, color, sunk=0, mark=""):
    light, dark, lip = COLORS[color]
    r = 24 + (height - 88) // 4
    face = rect(5, 5, width - 10, height - 19, r - 3, down(light, dark)) + rect(
        14, 10, width - 28, height * 0.23, height * 0.115, "FFF", o=0.35
    )
    return rect(2, 2 + sunk, width - 4, height - 4 - sunk, r, lip, 4) + moved(f"translate(0 {sunk})", face + mark)


def knob(size, color, mark=""):
    """A round button."""
    light, dark, lip = COLORS[color]
    m = size / 2
    return (
        disc(m, m, m - 2, lip, 4)
        + oval(m, m - size * 0.04, m - 5, m - 5 - size * 0.03, down(light, dark))
        + oval(m, size * 0.25, size * 0.25, size * 0.11, "FFF", o=0.4)
        + mark
    )


# Pictures


@cache
def emoji_set():
    return json.loads(from_package("@iconify-json/fluent-emoji", "1.2.7", "icons.json").read_text())


def emoji_picture(name, size):
    name = emoji_set()["aliases"].get(name, {}).get("parent", name)
    return rasterise(size, size, emoji_set()["icons"][name]["body"], "32 32")


def picture(source, size):
    """Without its empty edges. `source` is a PIL image, the name of a sprite, or a colon and the name of an emoji."""
    if isinstance(source, str):
        source = emoji_picture(source[1:], 384) if source.startswith(":") else load(source)
    return fitted(cropped(source), size)


def stand(source, x, y, size, turn=0):
    """A picture as a shape, with the middle of its lower edge at x, y."""
    image, data = picture(source, size), io.BytesIO()
    image.save(data, "png")
    return moved(
        f"rotate({turn} {x} {y - image.height / 2})",
        f'<image x="{x - image.width / 2}" y="{y - image.height}" width="{image.width}" height="{image.height}" '
        f'xlink:href="data:image/png;base64,{base64.b64encode(data.getvalue()).decode()}"/>',
    )


def outlined(source, size, edge):
    image, whole = picture(source, 2 * (size - 2 * edge - 6)), Image.new("RGBA", (2 * size,) * 2)
    whole.alpha_composite(image, (size - image.width // 2, size - image.height // 2 - 3))
    shape, outline = whole.getchannel("A").point(lambda v: min(255, v * 2)), Image.new("L", whole.size)
    for lip in 0, 5:
        for turn in (n * math.tau / 24 for n in range(24)):
            shifted = ImageChops.offset(shape, round(2 * edge * math.cos(turn)), lip + round(2 * edge * math.sin(turn)))
            outline = ImageChops.lighter(outline, shifted)
    ink = Image.new("RGBA", whole.size, "#" + INK)
    ink.putalpha(outline)
    return Image.alpha_composite(ink, whole).resize((size, size), Image.LANCZOS)
