"""What stands on the dispensary's shelves where nothing is for sale."""
from svg import *

piece = Atlas("trade")


def shade(x, size):
    return oval(x + 6, 134, size * 0.42, size * 0.07, "3A2438", o=0.4, blur=3)


def row(name, *things):
    """Each thing is a sprite or ':emoji', the place of its foot, and its height."""
    piece(name, 620, 144, "".join(shade(x, size) + stand(thing, x, 136, size) for thing, x, size in things))


row(
    "shelf_props1",
    (":crystal-ball", 74, 96),
    (":books", 186, 92),
    ("DecorationIcon", 318, 112),
    (":radio", 444, 96),
    ("seedling", 556, 82),
)
row(
    "shelf_props2",
    ("basket", 76, 100),
    (":teapot", 204, 92),
    (":potted-plant", 330, 124),
    (":framed-picture", 448, 92),
    (":jar", 556, 96),
)
row(
    "shelf_props3",
    (":teddy-bear", 72, 104),
    (":mantelpiece-clock", 196, 96),
    (":cactus", 318, 112),
    (":toolbox", 438, 88),
    (":nesting-dolls", 556, 104),
)
row(
    "shelf_props4",
    (":top-hat", 72, 84),
    (":telescope", 196, 108),
    (":candle", 316, 100),
    (":teacup-without-handle", 432, 76),
    (":magic-wand", 552, 104),
)
