"""The pictures of the shared widgets: the buttons of the value selector, and the pie timer."""
from svg import *

piece = Atlas("controls")

for name, color, strokes in (
    ("minus", "blue", "M28 40H60"),
    ("plus", "blue", "M28 40H60M44 24V56"),
    ("minimum", "teal", "M29 26V54M58 25L43 40L58 55"),
    ("maximum", "teal", "M59 26V54M30 25L45 40L30 55"),
):
    piece(f"selector_{name}", 88, 88, button(88, 88, color, 0, sign(strokes)))
    piece(f"selector_{name}_down", 88, 88, button(88, 88, color, 6, sign(strokes)))

# Slices are white, to be tinted. The thin one is wider than 6 degrees, so that no seams show between them.
piece("pie_back", 96, 96, disc(48, 48, 45.5, "FFF1D6", 5) + disc(48, 48, 37, "6A4A5E"))
piece("pie_slice6", 8, 38, path("M0 38V0A38 38 0 0 1 6.6 .6L1 38Z", "FFF"))
piece("pie_slice90", 39, 39, path("M0 39V0A39 39 0 0 1 39 39Z", "FFF"))
piece(
    "pie_gloss",
    96,
    96,
    disc(48, 48, 39.5, "none", 5, "FFF1D6")
    + line("M24 36Q30 24 42 21", "FFF", 5, o=0.6)
    + disc(48, 48, 6, "FFF1D6", 3),
)
